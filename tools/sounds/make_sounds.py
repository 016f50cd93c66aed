"""Plays the effects: see score.py."""
from performance import ring_out
from score import EFFECTS

TOGETHER = 12  # in one job


def jobs():
    names = sorted(EFFECTS)
    return {f"{at // TOGETHER + 1}": names[at:at + TOGETHER] for at in range(0, len(names), TOGETHER)}


def make(out, _, names):
    for name in names:
        ring_out(out / f"bundles/{name}.wav", *EFFECTS[name][1:])
