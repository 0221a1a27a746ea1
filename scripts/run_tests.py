#!/usr/bin/python3
"""Runs a test program's tests side by side, as many as there are cores, and shows what the failed ones print.

    run_tests.py PROGRAM [--gtest_filter=…]

A handful of tests runs in one process and shows everything.
"""

import os
import re
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor

HANDFUL = 10
LONGEST = 600 # seconds for a process; then its test hangs
RESULT = re.compile(r"\[ +(OK|FAILED|SKIPPED) +\] ([^ ,]+).* \(\d+ ms\)$", re.MULTILINE)


def names(program, arguments):
    """Of the tests that will run. Suites stand at the margin, their tests are indented."""
    listed = subprocess.run([program, *arguments, "--gtest_list_tests"], check=True, capture_output=True, text=True)
    suite, found = "", []
    for line in listed.stdout.splitlines():
        name = line.split("#")[0].strip()
        if not line.startswith(" "):
            suite = name
        elif "DISABLED_" not in suite + name:
            found.append(suite + name)
    return found


def in_groups(tests):
    """Those with a parameter may take long, many are programs of their own: they come first, each by itself."""
    alone = [[test] for test in tests if "/" in test]
    rest = [test for test in tests if "/" not in test]
    return alone + [rest[i : i + HANDFUL] for i in range(0, len(rest), HANDFUL)]


def run(program, tests, shows_all=False):
    """Gives the result of each test."""
    command = ["timeout", "--foreground", str(LONGEST), program, "--gtest_filter=" + ":".join(tests)]
    text = ""
    with subprocess.Popen(command, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, errors="replace") as process:
        for line in process.stdout:
            text += line
            if shows_all:
                print(line, end="", flush=True)
    results, read = {}, 0
    for result in RESULT.finditer(text):
        if result[1] == "FAILED" and not shows_all:
            print(text[read : result.end()].strip(), flush=True)
        results[result[2]] = result[1]
        read = result.end()
    left = [test for test in tests if test not in results]
    if left or process.returncode and "FAILED" not in results.values():
        culprit = left[0] if left else tests[-1]
        said = "" if shows_all else text[read:].strip() + "\n"
        print(f"{said}[  FAILED  ] {culprit} ended the program with code {process.returncode}", flush=True)
        results[culprit] = "FAILED"
    return results | (run(program, left[1:], shows_all) if left[1:] else {})


def run_side_by_side(program, tests):
    cores = len(os.sched_getaffinity(0))
    print(f"Running {len(tests)} tests, {cores} side by side", flush=True)
    results = {}
    with ThreadPoolExecutor(cores) as workers:
        for some in workers.map(lambda group: run(program, group), in_groups(tests)):
            results |= some
    return results


def main():
    program, arguments = sys.argv[1], sys.argv[2:]
    if not all(argument.startswith("--gtest_filter=") for argument in arguments):
        os.execv(program, [program, *arguments])
    tests = names(program, arguments)
    results = run_side_by_side(program, tests) if len(tests) > HANDFUL else run(program, tests, shows_all=True)
    failed = [test for test, result in results.items() if result == "FAILED"]
    if failed:
        print("\nWhat failed runs alone with")
    for test in failed:
        print(f"    ./test --gtest_filter={test}")
    skipped = list(results.values()).count("SKIPPED")
    print(f"{len(results) - len(failed) - skipped} passed, {len(failed)} failed" + f", {skipped} skipped" * bool(skipped))
    sys.exit(bool(failed))


if __name__ == "__main__":
    main()
