"""Draws the game's small marks.

A mark is the picture marks/SET_KEY, 96 pixels high: marks/tribe_1, marks/word_new, marks/effect_buff_attack. The
sets and their keys stand in marks.py. A basic job is put together from three: marks/job_ring_frame, over it
marks/job_ring_holy and marks/job_ring_dark, as bright as the way is far, and marks/job_basis_KEY.
"""
from marks import SETS, picture
from shapes import save


def jobs():
    return {name: list(keys) for name, (_, keys) in SETS.items()}


def make(out, name, keys):
    for key in keys:
        save(picture(name, key), out / f"pictures/marks/{name}_{key}.png", twice=True)
