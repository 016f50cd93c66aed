"""How heroes and spirits move: (frames, pictures, easing, numbers that change) for every key pose."""
import math

from figure import POSE

EASE = {
    "even": lambda t: t,
    "in": lambda t: t * t,                              # gathers speed
    "out": lambda t: 1 - (1 - t) ** 2,                  # comes to rest
    "both": lambda t: t * t * (3 - 2 * t),
    "over": lambda t: 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2,  # beyond, and back
}

REST = None  # the pose the figure stands in

# How heroes stand while they wait, also with nothing in their hands.
STANCES = {
    "ready": dict(right_arm=(10, 24), left_arm=(-8, 20)),
    "hip": dict(hip=239, lean=-3, right_arm=(12, 26), left_arm=(-66, 128), right_leg=(74, 0), left_leg=(-36, 0)),
    "shouldered": dict(hip=236, lean=-5, head=2, right_arm=(-14, 128), left_arm=(-30, 20), weapon=-88, slide=90,
                       right_leg=(70, 0), left_leg=(-50, 0)),
    "folded": dict(hip=240, lean=-2, right_arm=(26, -112), left_arm=(-26, 112), weapon=-52, slide=30,
                   right_leg=(48, 0), left_leg=(-48, 0)),
    "sheathed": dict(hip=238, lean=-2, right_arm=(26, -112), left_arm=(-26, 112), weapon=-122,
                     right_leg=(56, 0), left_leg=(-48, 0)),
    "perch": dict(hip=240, lean=-4, right_arm=(12, 30), left_arm=(-58, -30), weapon=-18, right_leg=(62, 0),
                  left_leg=(-52, 0)),  # something sits on the left hand
    "leaning": dict(hip=222, lean=14, head=-5, right_arm=(20, 34), left_arm=(-44, 96), right_leg=(76, 0),
                    left_leg=(-70, 0)),
    "dancer": dict(hip=238, lean=-3, head=4, right_arm=(14, 26), left_arm=(-14, 116), right_leg=(44, 0),
                   left_leg=(-56, 0)),
}


def step(near, far, near_arm, far_arm):
    """Half a run: contact, weight, push, flight."""
    return (
        (2, 1, "even", {near: (126, 0), far: (-128, 70), "hip": 212, "lift": 0, "squash": 0, "lean": 20,
                        "wind": 30, near_arm: (-50, 66), far_arm: (56, 70)}),
        (2, 1, "even", {near: (36, 0), far: (-88, 120), "hip": 192, "squash": 0.06, "lean": 24,
                        near_arm: (-24, 60), far_arm: (30, 60)}),
        (2, 1, "even", {near: (-104, 6), far: (72, 110), "hip": 232, "squash": -0.03, "lean": 21,
                        near_arm: (24, 60), far_arm: (-24, 60)}),
        (2, 1, "even", {near: (-150, 58), far: (142, 50), "hip": 232, "lift": 46, "squash": -0.06, "lean": 17,
                        near_arm: (56, 70), far_arm: (-50, 66)}))


MOTIONS = {
    "rest": {},
    # Everybody grows impatient in a way of their own.
    "idle_action": {
        "round": (  # a hop
            (6, 2, "out", dict(hip=196, lean=14, squash=0.06, right_arm=(-8, 40), left_arm=(-40, 30),
                               weapon=10)),
            (4, 2, "out", dict(hip=244, lean=-4, lift=60, squash=-0.06, right_arm=(146, 12),
                               left_arm=(-62, 10), slide=-150, right_leg=(40, 22), left_leg=(-30, 40),
                               face="joy")),
            (4, 2, "in", dict(lift=0, right_leg=(52, 0), left_leg=(-48, 0), squash=-0.03)),
            (3, 1, "out", dict(hip=198, squash=0.09, lean=10, right_arm=(128, 20), left_arm=(-40, 40))),
            (5, 2, "over", dict(hip=238, squash=0, lean=2, right_arm=(138, 14), left_arm=(-30, 70))),
            (8, 3, "both", REST)),
        "keen": (  # points the weapon at the enemy
            (7, 3, "out", dict(hip=216, lean=-10, head=4, right_arm=(40, 100), left_arm=(-40, 100),
                               weapon=-50)),
            (4, 2, "over", dict(hip=220, lean=14, head=-6, turn=1, right_arm=(92, 0), weapon=86, slide=-60,
                                right_leg=(96, 0))),
            (9, 2, "both", dict(lean=10, weapon=82)),
            (10, 4, "both", REST)),
        "gentle": (  # a bow
            (9, 4, "both", dict(lean=34, head=8, hip=230, left_arm=(44, 92), right_arm=(-6, 20),
                                face="close")),
            (6, 1, "even", dict(lean=36)),
            (15, 5, "both", REST)),
        "sleepy": (  # a yawn
            (9, 4, "both", dict(hip=242, lean=-9, head=14, left_arm=(-136, -34), squash=-0.03,
                                face="special6")),
            (8, 2, "both", dict(lean=-12, head=18, left_arm=(-150, -22))),
            (5, 2, "in", dict(hip=226, lean=8, head=-14, left_arm=(-20, 20), squash=0.02, face="close")),
            (8, 3, "both", REST))},
    "run": step("right_leg", "left_leg", "right_arm", "left_arm")
           + step("left_leg", "right_leg", "left_arm", "right_arm"),
    "damage": (
        (2, 1, "even", dict(ahead=-34, hip=222, lean=-24, head=-16, turn=0.4, squash=-0.04,
                            right_arm=(62, 30), left_arm=(48, 40), weapon=-30, right_leg=(40, 14),
                            left_leg=(-62, 0), face="lose")),
        (4, 2, "out", dict(ahead=-46, hip=206, lean=-30, head=4, squash=0.03, right_arm=(40, 40),
                           left_arm=(20, 50), right_leg=(30, 0))),
        (6, 2, "both", REST)),
    "death": (
        (3, 1, "even", dict(ahead=-20, hip=226, lean=-22, head=-20, turn=0.4, right_arm=(80, 30),
                            left_arm=(60, 40), weapon=-20, face="lose", squash=-0.04)),
        (5, 2, "both", dict(ahead=0, hip=170, lean=6, head=14, right_arm=(14, 20), left_arm=(-6, 20),
                            weapon=70, right_leg=(70, 0), left_leg=(-50, 0), squash=0.03)),
        (6, 3, "in", dict(ahead=84, hip=58, lean=-72, head=-34, right_arm=(30, 50), left_arm=(-60, -30),
                          weapon=80, right_leg=(256, 26), left_leg=(230, 10), squash=0, face="close")),
        (2, 1, "even", dict(ahead=112, hip=52, lean=-80, head=-42, squash=0.1, right_arm=(-20, 70),
                            left_arm=(-96, -10), weapon=90)),
        (2, 1, "out", dict(hip=66, lean=-74, squash=-0.02, lift=8, right_leg=(280, 46))),
        (3, 1, "in", dict(hip=56, lean=-79, squash=0.03, lift=0, right_leg=(284, 8))),
        (9, 1, "out", dict(squash=0))),
    "backjump_in": (
        (4, 2, "out", dict(hip=178, lean=22, squash=0.07, right_arm=(-20, 40), left_arm=(-50, 30),
                           weapon=-10)),
        (3, 1, "out", dict(hip=172, squash=0.09)),
        (3, 2, "out", dict(hip=244, lean=-14, squash=-0.08, right_arm=(70, 20), left_arm=(84, 10),
                           right_leg=(110, 40), left_leg=(60, 30)))),
    "backjump_loop": ((2, 1, "even", {}),),
    "backjump_out": (
        (3, 1, "even", dict(hip=236, lean=2, squash=-0.03, right_leg=(64, 20), left_leg=(-64, 10),
                            right_arm=(76, 20), left_arm=(40, 30))),
        (2, 1, "even", dict(hip=168, lean=30, squash=0.1, right_leg=(104, 0), left_leg=(-72, 0),
                            right_arm=(30, 30), left_arm=(-50, 30))),
        (7, 3, "out", dict(hip=176, lean=34, squash=0.03, right_leg=(112, 0), left_arm=(-70, 20))),
        (12, 4, "both", REST)),
    "victory": {
        "round": (  # jumps for joy
            (4, 1, "out", dict(hip=200, squash=0.07, lean=6, right_arm=(120, 40), left_arm=(20, 90),
                               face="joy")),
            (5, 2, "out", dict(hip=244, lift=64, squash=-0.06, lean=-2, right_arm=(146, 10),
                               left_arm=(-150, 10), slide=-150, right_leg=(50, 34), left_leg=(-40, 50),
                               turn=0.2)),
            (5, 2, "in", dict(lift=0, right_leg=(46, 0), left_leg=(-40, 0), squash=-0.02)),
            (3, 1, "out", dict(hip=204, squash=0.08, left_arm=(-130, 30))),
            (13, 4, "over", dict(hip=236, squash=0, right_arm=(146, 10), left_arm=(-34, 96), head=6))),
        "keen": (  # the weapon to the sky
            (6, 2, "out", dict(hip=206, lean=10, right_arm=(30, 90), left_arm=(-40, 100), weapon=-20,
                               face="joy", squash=0.04)),
            (5, 2, "over", dict(hip=244, lean=-8, head=8, right_arm=(160, 8), weapon=-6, slide=-130,
                                squash=-0.03)),
            (10, 3, "both", dict(hip=238, lean=-5, squash=0)),
            (9, 3, "both", dict(hip=232, lean=-2, head=4, right_arm=(150, 14)))),
        "gentle": (  # sways with a hand on the heart
            (8, 3, "both", dict(hip=230, lean=10, head=-12, left_arm=(42, 104), face="joy")),
            (7, 2, "both", dict(hip=238, lean=3)),
            (8, 3, "both", dict(hip=230, lean=-5, head=10)),
            (7, 2, "both", dict(hip=238, lean=3, head=0))),
        "sleepy": (  # waves, and that is plenty
            (8, 3, "both", dict(lean=-2, head=10, left_arm=(-112, -66), face="joy")),
            (7, 3, "both", dict(hip=232, left_arm=(-118, -20))),
            (8, 3, "both", dict(hip=236, left_arm=(-112, -66))),
            (7, 3, "both", dict(hip=232, left_arm=(-118, -20))))},
    # One for each weapon: wind up, hit, recover.
    "attack": {
        "sword": (
            (8, 3, "out", dict(ahead=-96, hip=190, lean=-20, head=12, turn=0.5, squash=0.05,
                               right_arm=(190, 26), left_arm=(66, 20), weapon=-108, left_leg=(-156, 0),
                               right_leg=(0, 0), face="anger")),
            (4, 1, "even", dict(ahead=-110, hip=180, lean=-25, weapon=-118)),
            (2, 1, "even", dict(ahead=-24, hip=212, lean=20, head=0, turn=0.9, squash=-0.05,
                                right_arm=(116, 4), left_arm=(-60, 20), weapon=14, right_leg=(92, 30),
                                left_leg=(-160, 0), trail=130)),
            (2, 1, "even", dict(ahead=-28, hip=166, lean=36, head=-8, squash=0.07, right_arm=(42, 0),
                                left_arm=(-86, 10), weapon=130, right_leg=(100, 0), left_leg=(-164, 0),
                                trail=84)),
            (5, 2, "out", dict(ahead=-14, hip=174, lean=32, squash=0.02, right_arm=(40, 4), weapon=132,
                               trail=0)),
            (11, 4, "both", REST)),
        "spear": (
            (8, 3, "out", dict(ahead=-110, hip=190, lean=-12, head=6, squash=0.05, right_arm=(-30, 84),
                               left_arm=(60, 30),
                               weapon=90, slide=-120, both=1, left_leg=(-176, 0), right_leg=(-30, 0),
                               face="anger")),
            (4, 1, "even", dict(ahead=-122, hip=182, lean=-16, slide=-140)),
            (2, 1, "even", dict(ahead=-20, hip=196, lean=26, head=-4, turn=1, squash=-0.05, right_arm=(80, 8),
                                slide=-150, right_leg=(90, 16), left_leg=(-180, 0))),
            (4, 2, "out", dict(ahead=-22, hip=176, lean=29, squash=0.04, right_leg=(100, 0))),
            (3, 1, "even", dict(ahead=-20)),
            (11, 4, "both", REST)),
        "bow": (
            (3, 1, "out", dict(ahead=-16, hip=222, lean=-2, turn=1, right_arm=(84, 4), left_arm=(60, 60),
                               weapon=-46, charge=0.15, right_leg=(70, 0), left_leg=(-70, 0), face="anger")),
            (6, 3, "out", dict(ahead=-30, hip=212, lean=-10, head=4, charge=1, squash=0.03)),
            (3, 1, "even", dict(lean=-12, hip=210)),
            (2, 1, "even", dict(lean=2, ahead=-4, hip=224, charge=0, left_arm=(-96, 10), squash=-0.03,
                                weapon=4, trail=300)),
            (6, 2, "out", dict(trail=0, lean=-4, left_arm=(-110, 24), weapon=-2, squash=0)),
            (12, 4, "both", REST)),
        "staff": (
            (8, 3, "out", dict(ahead=-80, hip=200, lean=-16, head=8, squash=0.04, right_arm=(168, 20),
                               left_arm=(40, 50),
                               weapon=-42, slide=-60, charge=0.6, left_leg=(-130, 0), right_leg=(10, 0),
                               face="anger")),
            (4, 1, "even", dict(ahead=-88, hip=192, charge=0.9, lean=-20)),
            (2, 1, "even", dict(ahead=-16, hip=216, lean=18, head=0, turn=1, squash=-0.04, right_arm=(104, 0),
                                left_arm=(-60, 20), weapon=36, slide=-110, charge=1, right_leg=(84, 16),
                                left_leg=(-136, 0), trail=70)),
            (6, 2, "out", dict(ahead=-4, hip=190, lean=25, squash=0.04, right_arm=(88, 0), weapon=62,
                               charge=0.5, right_leg=(90, 0), trail=0)),
            (12, 4, "both", REST))},
    "skill": (
        (7, 2, "out", dict(ahead=-20, hip=186, lean=16, head=-8, squash=0.06, right_arm=(6, 50),
                           left_arm=(14, 70), face="close")),
        (5, 1, "even", dict(hip=178, charge=0.3)),
        (3, 1, "out", dict(ahead=-40, hip=246, lean=-8, head=10, lift=22, squash=-0.07, right_arm=(138, 10),
                           left_arm=(-70, 20), weapon=-14, slide=-110, charge=0.8, face="anger",
                           right_leg=(20, 6), left_leg=(-74, 16))),
        (10, 3, "both", dict(lift=36, charge=1, left_arm=(-84, 10))),
        (3, 1, "in", dict(ahead=-76, lift=0, hip=186, lean=22, squash=0.09, right_arm=(88, 0), weapon=56,
                          turn=1, charge=0.4, right_leg=(30, 0), left_leg=(-156, 0))),
        (12, 4, "both", REST)),
}
# In frames, alike for everybody. "attack" hits at 12, "skill" at 25; of "damage" a hit shows the first 6; a
# leap back leaves the ground at 7 and lands at 13; the dead lie still from 21.
LENGTHS = {"idle": 30, "idle_action": 30, "run": 16, "damage": 12, "death": 30, "backjump_in": 10,
           "backjump_loop": 2, "backjump_out": 24, "attack": 32, "skill": 40, "victory": 30}
LOOPS = {"idle", "run", "victory"}
AFTER = {"backjump_loop": "backjump_in", "backjump_out": "backjump_in"}  # begins as the other ends


# They rush at the enemy and leap back alike.
FLOATING = {
    "backjump_in": (
        (5, 2, "out", dict(lift=14, lean=16, squash=0.1, right_arm=(10, 0), left_arm=(-10, 0))),
        (2, 1, "even", dict(squash=0.12)),
        (3, 2, "out", dict(lift=40, lean=26, squash=-0.08, right_arm=(110, 0), left_arm=(-70, 0)))),
    "backjump_loop": ((2, 1, "even", {}),),
    "backjump_out": (
        (3, 1, "even", dict(lean=12, squash=-0.04)),
        (3, 1, "even", dict(lift=8, lean=-10, squash=0.1, right_arm=(30, 0), left_arm=(-30, 0))),
        (6, 3, "out", dict(lift=50, lean=-6, squash=-0.02)),
        (12, 4, "both", REST)),
}
FOX = {
    **FLOATING,
    "rest": dict(lean=0, lift=30, right_arm=(34, 0), left_arm=(-34, 0)),
    "idle": (
        (15, 5, "both", dict(lift=50, lean=3, head=-6, right_arm=(44, 0), left_arm=(-44, 0))),
        (15, 5, "both", REST)),
    "idle_action": (
        (6, 2, "out", dict(lift=12, squash=0.06, lean=8, right_arm=(12, 0), left_arm=(-12, 0), head=16)),
        (6, 3, "over", dict(lift=96, squash=-0.05, lean=-4, right_arm=(104, 0), left_arm=(-104, 0), head=-14,
                            charge=0.6)),
        (8, 2, "both", dict(lift=84, head=10)),
        (10, 4, "both", REST)),
    "run": (
        (8, 4, "both", dict(lean=34, lift=56, head=-18, right_arm=(-26, 0), left_arm=(-74, 0), wind=44,
                            charge=0.2)),
        (8, 4, "both", dict(lean=28, lift=30, head=-12, right_arm=(-10, 0), left_arm=(-58, 0), wind=56,
                            charge=0))),
    "attack": (
        (8, 3, "out", dict(ahead=-70, lift=70, lean=-20, head=12, squash=0.05, right_arm=(150, 0),
                           left_arm=(-140, 0), charge=0.7)),
        (4, 1, "even", dict(ahead=-80, lift=76, lean=-24, charge=0.9)),
        (2, 1, "even", dict(ahead=110, lift=24, lean=38, head=-20, squash=-0.08, right_arm=(104, 0),
                            left_arm=(20, 0), charge=1.2)),
        (3, 1, "even", dict(ahead=136, lift=10, lean=46, squash=0.06, right_arm=(52, 0), left_arm=(40, 0),
                            charge=0.6)),
        (4, 2, "out", dict(ahead=128, lift=20, lean=34, charge=0.1)),
        (11, 4, "both", REST)),
    "skill": (
        (8, 3, "out", dict(lift=10, lean=10, squash=0.07, head=14, right_arm=(4, 0), left_arm=(-4, 0),
                           charge=-0.5)),
        (4, 2, "over", dict(lift=104, lean=-10, squash=-0.06, head=-10, right_arm=(128, 0),
                            left_arm=(-128, 0), charge=1)),
        (13, 3, "both", dict(lift=116, charge=1.5)),
        (3, 1, "in", dict(lift=40, lean=24, right_arm=(84, 0), left_arm=(-50, 0), squash=0.05, charge=0.5)),
        (12, 4, "both", REST)),
    "damage": (
        (2, 1, "even", dict(ahead=-40, lean=-26, head=-24, squash=-0.04, right_arm=(90, 0), left_arm=(10, 0),
                            face="lose", charge=-0.5)),
        (4, 2, "out", dict(ahead=-54, lean=-30, head=10, squash=0.05, right_arm=(60, 0))),
        (6, 2, "both", REST)),
    "death": (
        (3, 1, "even", dict(ahead=-30, lean=-22, head=-30, lift=40, right_arm=(100, 0), left_arm=(-90, 0),
                            face="lose", charge=-0.6)),
        (5, 2, "out", dict(ahead=-20, lean=0, head=16, lift=70, right_arm=(130, 0), left_arm=(-130, 0),
                           charge=-1)),
        (6, 3, "in", dict(lift=0, hip=66, head=40, right_arm=(76, 0), left_arm=(-76, 0))),  # it is empty
        (2, 1, "even", dict(hip=36, head=66, squash=0.06, right_arm=(84, 0), left_arm=(-84, 0))),
        (2, 1, "out", dict(hip=52, head=84, squash=0)),
        (3, 1, "in", dict(hip=38, head=78)),
        (9, 1, "even", {})),
}
LANTERN = {
    **FLOATING,
    "rest": dict(lean=0, lift=44, right_arm=(80, 0), left_arm=(-80, 0)),
    "idle": (  # swings as if it still hung
        (8, 3, "both", dict(lean=6, lift=56, right_arm=(92, 0), left_arm=(-70, 0))),
        (7, 2, "both", dict(lean=0, lift=44, squash=0.02)),
        (8, 3, "both", dict(lean=-6, lift=56, squash=0, right_arm=(70, 0), left_arm=(-92, 0))),
        (7, 2, "both", REST)),
    "idle_action": (
        (6, 2, "out", dict(lift=16, squash=0.12, face="close")),
        (5, 2, "over", dict(lift=110, squash=-0.08, charge=0.8, face="normal", right_arm=(130, 0),
                            left_arm=(-130, 0))),
        (4, 2, "both", dict(lean=12, right_arm=(100, 0))),
        (4, 2, "both", dict(lean=-12, right_arm=(130, 0))),
        (11, 4, "both", REST)),
    "run": (  # hops
        (4, 2, "out", dict(lean=24, lift=96, squash=-0.06, right_arm=(40, 0), left_arm=(-120, 0), wind=24)),
        (5, 2, "in", dict(lean=14, lift=6, squash=-0.02, right_arm=(80, 0), left_arm=(-80, 0))),
        (3, 2, "out", dict(lean=8, lift=0, squash=0.14, right_arm=(110, 0), left_arm=(-50, 0))),
        (4, 2, "in", dict(lean=20, lift=24, squash=-0.04))),
    "attack": (  # a bite
        (8, 3, "out", dict(ahead=-60, lift=50, lean=-16, squash=0.08, face="anger", right_arm=(120, 0),
                           left_arm=(-120, 0), charge=0.2)),
        (4, 1, "even", dict(ahead=-72, lean=-20, charge=0.4)),
        (2, 1, "even", dict(ahead=90, lift=60, lean=22, squash=-0.08, charge=1.2, right_arm=(50, 0),
                            left_arm=(-60, 0))),
        (2, 1, "even", dict(ahead=130, lift=34, lean=30, squash=0.1, charge=0)),
        (3, 1, "even", dict(ahead=126, squash=0.02, lean=24, charge=0.15)),
        (13, 5, "both", REST)),
    "skill": (
        (8, 3, "out", dict(lift=20, squash=0.12, lean=-6, face="close", charge=0)),
        (4, 2, "over", dict(lift=70, squash=-0.08, lean=10, face="anger", charge=1.3, right_arm=(130, 0),
                            left_arm=(-130, 0))),
        (7, 2, "even", dict(lean=14, charge=1.1)),
        (6, 2, "even", dict(lean=10, charge=1.3)),
        (15, 4, "both", REST)),
    "damage": (
        (2, 1, "even", dict(ahead=-40, lean=-24, squash=-0.06, face="lose", right_arm=(130, 0),
                            left_arm=(-40, 0), charge=-0.5)),
        (4, 2, "out", dict(ahead=-52, lean=-14, squash=0.08)),
        (6, 2, "both", REST)),
    "death": (
        (3, 1, "even", dict(ahead=-30, lean=-24, squash=-0.06, face="lose", charge=-0.4)),
        (4, 2, "out", dict(lean=8, lift=74, squash=0, charge=-0.8, right_arm=(130, 0), left_arm=(-130, 0))),
        (5, 2, "in", dict(lean=0, lift=-16, charge=-1)),
        (2, 1, "even", dict(hip=56, face="close", right_arm=(90, 0), left_arm=(-90, 0))),  # folds up
        (3, 1, "out", dict(hip=116, lift=10, lean=-4)),
        (3, 1, "in", dict(hip=70, lift=-10, lean=0)),
        (10, 1, "even", {})),
}
ONI = {
    **MOTIONS,
    "rest": dict(hip=222, lean=8, right_leg=(78, 0), left_leg=(-66, 0), right_arm=(30, 40),
                 left_arm=(-30, 40), face="anger"),
    "run": step("right_leg", "left_leg", "right_arm", "left_arm")
           + step("left_leg", "right_leg", "left_arm", "right_arm"),
    "idle": (  # the whole back heaves
        (17, 5, "both", dict(hip=206, lean=14, head=-8, squash=0.02, right_arm=(38, 40), left_arm=(-22, 48))),
        (13, 5, "both", REST)),
    "idle_action": (  # stamps, as wrestlers do
        (7, 3, "out", dict(hip=214, lean=-14, head=8, right_leg=(110, 130), right_arm=(96, 20),
                           left_arm=(-80, 30), weapon=10, face="anger")),
        (4, 1, "even", dict(right_leg=(116, 142), lean=-17)),
        (2, 1, "even", dict(hip=178, lean=16, head=0, squash=0.1, right_leg=(116, 0), left_leg=(-90, 0),
                            right_arm=(40, 30), left_arm=(-30, 60))),
        (7, 3, "over", dict(hip=196, squash=0)),
        (10, 3, "both", REST)),
    "death": (  # down on the club first, then over
        (3, 1, "even", dict(ahead=-20, lean=-24, head=-20, squash=-0.04, right_arm=(80, 30),
                            left_arm=(50, 40), face="lose")),
        (5, 3, "both", dict(ahead=10, hip=128, lean=24, head=16, squash=0.04, right_arm=(36, 10),
                            left_arm=(10, 40), weapon=126, right_leg=(96, 0),
                            left_leg=(-90, 0)))) + MOTIONS["death"][2:],
    "attack": (  # over the head with both hands, and into the ground
        (7, 3, "out", dict(ahead=-100, hip=206, lean=-18, head=10, right_arm=(176, 16), weapon=-66, both=1,
                           squash=0.03, left_leg=(-170, 0), right_leg=(0, 0), face="anger")),
        (3, 1, "out", dict(ahead=-112, hip=232, lean=-24, lift=16, squash=-0.05, weapon=-80)),
        (2, 1, "even", dict(ahead=-50, hip=226, lift=40, lean=18, head=-6, right_arm=(126, 0), weapon=20,
                            trail=100, right_leg=(50, 20), left_leg=(-170, 40))),
        (2, 1, "even", dict(ahead=-80, hip=154, lift=0, lean=42, squash=0.12, right_arm=(46, 0), weapon=116,
                            trail=90, right_leg=(74, 0), left_leg=(-180, 0))),
        (2, 1, "out", dict(hip=176, squash=0, lean=36, weapon=108, trail=0)),
        (4, 1, "in", dict(hip=168, weapon=112)),
        (12, 4, "both", REST)),
}


def standing(stance):
    """The heroes' motions, for one who waits like that: breathes, and blinks once."""
    rest = {**POSE, **STANCES[stance]}
    (right, bend), (left, turn) = rest["right_arm"], rest["left_arm"]
    return {**MOTIONS, "rest": STANCES[stance], "idle": (
        (15, 5, "both", dict(hip=rest["hip"] - 11, lean=rest["lean"] + 2, head=rest["head"] - 3,
                             right_arm=(right + 5, bend), left_arm=(left + 5, turn + 4),
                             weapon=rest["weapon"] - 4, squash=0.012)),
        (3, 1, "even", dict(face="close")),
        (12, 4, "both", REST))}


def waiting(motions, own):
    """The same motions, for one who rests in a pose of his own, which has come as a job's argument."""
    own = {key: tuple(value) if isinstance(value, list) else value for key, value in own.items()}
    idle = tuple((*how, numbers and {key: value for key, value in numbers.items() if key not in own})
                 for *how, numbers in motions["idle"])
    return {**motions, "rest": {**motions["rest"], **own}, "idle": idle}


# --- from tables to pictures

def blend(a, b, part):
    if isinstance(a, tuple):
        return tuple(blend(x, y, part) for x, y in zip(a, b))
    return (b if part > 0 else a) if isinstance(a, str) else a + (b - a) * part


def table(motions, name, kinds):
    """Some motions differ by weapon, others by temper."""
    keys = motions[name]
    return next(keys[kind] for kind in kinds if kind in keys) if isinstance(keys, dict) else keys


def last(motions, name, kinds):
    """The pose in which a motion ends."""
    pose = rest = {**POSE, **motions["rest"]}
    for *_, numbers in table(motions, name, kinds) if name else ():
        pose = rest if numbers is REST else {**pose, **numbers}
    return pose


def pictures(motions, name, kinds):
    """(frames it is held, pose, lag of hair and cloth) for every picture of a motion."""
    keys = table(motions, name, kinds)
    loops = name in LOOPS
    pose = last(motions, name if loops else AFTER.get(name), kinds)
    found, rope = [], None
    for again in range(3 if loops else 1):  # until the hair swings as it did a round before
        found = []
        for frames, count, ease, numbers in keys:
            goal = last(motions, None, kinds) if numbers is REST else {**pose, **numbers}
            shown = 0
            for i in range(1, count + 1):
                part = EASE[ease](i / count)
                now = {key: blend(pose[key], goal[key], part) for key in goal}
                held = round(frames * i / count) - shown
                shown += held
                # Hair and cloth hang on a spring from the neck.
                lean = math.radians(now["lean"])
                neck = -now["ahead"] - 250 * math.sin(lean), -now["lift"] - now["hip"] - 250 * math.cos(lean)
                rope = rope or [neck, (0, 0)]
                for _ in range(held):
                    speed = tuple((v + (n - r) * 0.22) * 0.66 for r, v, n in zip(rope[0], rope[1], neck))
                    rope = [tuple(r + v for r, v in zip(rope[0], speed)), speed]
                lag = tuple(max(-70, min(70, r - n)) for r, n in zip(rope[0], neck))
                found.append((held, now, (lag[0] + now["wind"], lag[1])))
            pose = goal
    return found
