"""The band on the pier, which plays for everybody in the first week: squeezebox, guitar, a round bass, small drums."""

from song import Layer

ONCE = "x" + "." * 127

WALK = Layer("bass", bass="1---5---8-5-3-<-", level=-2)
BOUNCE = Layer("bass", bass="1--1--5.8--5..<.", level=-2)
SLOW = Layer("bass", bass="1-----5-1---5-<-", level=-3)
ENGINE = Layer("deep_bass", bass="1.1.1.8.1.1.5.7.", level=1.5, ducked=0.35)
PULL = Layer("deep_bass", bass="1..1..8.1..1.5.7", level=0.5, ducked=0.5)

GUITAR = Layer("guitar", chords="x..o..x...x..o..", level=-7, side=-0.4)
OFFBEATS = Layer("accordion", chords="..x...x...x...x.", level=-10, side=0.35, shorten=0.6)
PIANO = Layer("keys", chords="x--x--x---x-----", level=-8, side=0.3)
AIR = Layer("pad", chords="x---------------", level=-13, ducked=0.5)

SWAY = dict(kick="x.......x.......", rim="....x.......x...", shaker="x.o.x.o.x.o.x.o.")
STEPS = dict(kick="x.......x.......", rim="x...o.x.x...o.x.", shaker="..x...x...x...x.")
GROOVE = dict(kick="x.....x.x.......", snare="....x.......x...", hat="x.o.x.o.x.o.x.oo", shaker="o.x.o.x.o.x.o.x.")
FLOOR = dict(kick="x...x...x...x...", clap="....x.......x...", open_hat="..x...x...x...x.", shaker="xooxxooxxooxxoox")
STORM = dict(kick="x..x..x...x..x..", snare="....x..o.o..x..o", ride="x.x.x.x.x.x.x.x.", tambourine="..x...x...x...x.")

ROLL = dict(kick="x...x...x...x...", snare="x.x.xx.xx.x.xxxx")
TOMS = dict(kick="x...x...x...x...", snare="....x...........", high_tom="......xx........", mid_tom="........xx.x....",
            low_tom="............x.xx")
