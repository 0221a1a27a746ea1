#!/usr/bin/python3
"""Draws everything anew, and names each program as it finishes. What nobody has changed comes out as it was."""

import os
import subprocess
import sys
import time
from concurrent.futures import ThreadPoolExecutor

from sheets import ASSETS

PROGRAMS = ASSETS.parent / "art"
LAST = "make_menu_bands.py"  # shows the stages that others draw


def run(name):
    """-> whether it worked"""
    began = time.time()
    program = subprocess.run([PROGRAMS / name], stdout=subprocess.DEVNULL, stderr=subprocess.PIPE, text=True)
    took = f"{time.time() - began:.0f} s"
    print(f"{name:28} {'has failed:' if program.returncode else took}\n{program.stderr}", end="", flush=True)
    return program.returncode == 0


if __name__ == "__main__":
    names = sorted({path.name for path in PROGRAMS.glob("make_*.py")} - {"make_all.py", LAST})
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        worked = [*pool.map(run, names), run(LAST)]
    sys.exit(not all(worked))
