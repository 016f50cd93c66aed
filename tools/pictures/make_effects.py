"""Draws the light that lies over figures: on fine weapons, and on heroes whose rank was raised.

The game asks for "….jpg" and looks at the content: these are PNG files, for light needs transparency.
"""
import random

import cairo

from palette import GOLD_PALE, WHITE, rgb
from shapes import canvas, glow, save

SIZE = 256


def gleam():
    """Bands of light across a blade."""
    surface, c = canvas(SIZE, SIZE)
    c.rotate(0.5)
    for at, wide, strength in ((20, 26, 0.9), (70, 10, 0.5), (130, 40, 1), (200, 14, 0.6), (250, 30, 0.8)):
        band = cairo.LinearGradient(at - wide, 0, at + wide, 0)
        for part, alpha in ((0, 0), (0.5, strength), (1, 0)):
            band.add_color_stop_rgba(part, *WHITE, alpha)
        c.rectangle(at - wide, -SIZE, 2 * wide, 3 * SIZE)
        c.set_source(band)
        c.fill()
    return surface


def aura(tone, seed):
    """Sparks that rise; more of them below."""
    surface, c = canvas(SIZE, SIZE)
    mist = cairo.LinearGradient(0, 0, 0, SIZE)
    mist.add_color_stop_rgba(0.3, *tone, 0)
    mist.add_color_stop_rgba(1, *tone, 0.7)
    c.set_source(mist)
    c.paint()
    dice = random.Random(seed)
    for _ in range(70):
        glow(c, dice.uniform(0, SIZE), SIZE * dice.random() ** 0.6, dice.uniform(5, 20), tone, 0.9)
    return surface


EFFECTS = {"weapon_effect": gleam, "rarity_effect_3": lambda: aura(rgb("#BFE0FF"), 3),
           "rarity_effect_5": lambda: aura(GOLD_PALE, 5)}


def jobs():
    return {"lights": None}


def make(out, _, __):
    for name, draw in EFFECTS.items():
        save(draw(), out / f"bundles/Common/Images/{name}.jpg")
