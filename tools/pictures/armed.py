"""Heroes with what they were given to fight with, or with bare hands."""
from dataclasses import replace

import cairo

from figure import Figure
from weapons import DRAW

SHAPES = {"club": "club", "hammer": "club", "bow": "bow", "knife": "sword", "spear": "spear"}  # else as the hero usually fights


class Armed(Figure):
    """`arm`: its shape, its tone and how rare it is; nothing for bare hands."""

    def __init__(self, context, hero, arm, pose, lag):
        super().__init__(context, hero, pose, lag)
        self.arm = arm

    def weapon(self):
        if not self.arm:
            return
        shape, tone, rarity = self.arm
        usual, c = self.hero, self.c
        kind = SHAPES.get(shape, usual.weapon)
        c.push_group()
        self.hero = replace(usual, trim=tone, eyes=tone)
        if kind == usual.weapon:
            super().weapon()
        else:  # held by its end, whatever the hands were used to
            x, y = self.palm("right")
            c.save()
            c.transform(cairo.Matrix(self.held.xx, self.held.yx, self.held.xy, self.held.yy, x, y))
            c.scale(*2 * [0.6 if shape == "knife" else 0.8])
            DRAW[kind](self, self.pen, c, self.hero)
            c.restore()
        self.hero = usual
        drawn = c.pop_group()
        c.set_source(drawn)
        c.paint()
        c.set_source_rgba(*tone, 0.12 + 0.07 * rarity)
        c.mask(drawn)
