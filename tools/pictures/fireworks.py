"""Fireworks over a dark land."""
import math
import random

import cairo

from palette import light
from shapes import fill, glow


def firework(c, x, y, r, color, seed, alpha=1):
    dice = random.Random(seed)
    glow(c, x, y, r * 1.25, color, 0.34 * alpha)
    rings = ((1, 26), (0.68, 18), (0.36, 11))
    for part, count in rings:
        for i in range(count):
            angle = i * 2 * math.pi / count + part * 2
            far = r * part * dice.uniform(0.93, 1.04)
            tone = light(color, 0.55 if part < 0.5 else 0.15)
            paint = cairo.LinearGradient(x + math.cos(angle) * far * 0.62, y + math.sin(angle) * far * 0.62,
                                         x + math.cos(angle) * far, y + math.sin(angle) * far + r * 0.05)
            paint.add_color_stop_rgba(0, *tone, 0)
            paint.add_color_stop_rgba(1, *tone, alpha)
            c.move_to(x + math.cos(angle) * far * 0.62, y + math.sin(angle) * far * 0.62)
            c.line_to(x + math.cos(angle) * far, y + math.sin(angle) * far + r * 0.05)
            c.set_source(paint)
            c.set_line_width(max(1.6, r * 0.022))
            c.set_line_cap(cairo.LINE_CAP_ROUND)
            c.stroke()
            c.arc(x + math.cos(angle) * far, y + math.sin(angle) * far + r * 0.05, max(1.4, r * 0.024), 0, 7)
            fill(c, light(tone, 0.5), alpha)
