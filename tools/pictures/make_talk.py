"""Draws what storms over the stage of a story: fire, rain, fog, smoke, a splash."""
import math
import random

import cairo

from palette import GOLD_PALE, WHITE, rgb
from shapes import Pen, canvas, fill, glow, save

FOLDER = "pictures/talk"


def fire():
    surface, c = canvas(1024, 576)
    for x, y, reach, tone, strength in ((512, 620, 520, "#E2503F", 0.75), (220, 600, 300, "#F0803C", 0.7),
                                        (820, 610, 320, "#F0803C", 0.7), (512, 600, 300, "#FFC56B", 0.6)):
        glow(c, x, y, reach, rgb(tone), strength)
    return surface


def spark():
    surface, c = canvas(64, 64)
    glow(c, 32, 32, 32, rgb("#FFB65C"), 0.9)
    Pen(c).oval(32, 32, 4, 4, GOLD_PALE)
    return surface


def drop(width, height, lean):
    surface, c = canvas(width + abs(lean), height)
    paint = cairo.LinearGradient(0, 0, 0, height)
    paint.add_color_stop_rgba(0, *WHITE, 0)
    paint.add_color_stop_rgba(1, *rgb("#CFE4FF"), 0.75)
    c.set_source(paint)
    c.set_line_width(width)
    c.move_to(width / 2 + max(lean, 0), 0)
    c.line_to(width / 2, height)
    c.stroke()
    return surface


def cloud(seed, width, height, tone, strength, fills=False, size=0.46):
    """It fades out inside its picture, unless it `fills` the screen."""
    surface, c = canvas(width, height)
    dice = random.Random(seed)
    for _ in range(22):
        reach = dice.uniform(size / 2, size) * height
        edge = reach / 1.6 if fills else reach
        glow(c, dice.uniform(reach, width - reach), dice.uniform(edge, height - edge), reach, rgb(tone), strength)
    return surface


def splash(frame):
    """Red ink, for stories that children read too: it bursts out in arms, throws drops, and runs down."""
    surface, c = canvas(1024, 576)
    dice, pen = random.Random(7), Pen(c)
    grown = 1 - (1 - min(1, (frame + 1) / 8)) ** 2
    run = max(0, frame - 7) / 12
    middle, arms, contour, drops, drips = (512, 252), 17, [], [], []

    def at(angle, reach):
        return middle[0] + math.cos(angle) * reach * grown, middle[1] + math.sin(angle) * reach * grown * 0.62

    for arm in range(arms):
        angle = math.tau * (arm + dice.uniform(-0.28, 0.28)) / arms
        reach, wide = dice.choice((150, 210, 300, 380)) * dice.uniform(0.85, 1.1), dice.uniform(0.035, 0.06)
        contour += [at(angle - math.pi / arms, 118), at(angle - wide, reach * 0.72), at(angle - wide * 0.9, reach),
                    at(angle, reach * 1.05), at(angle + wide * 0.9, reach), at(angle + wide, reach * 0.72)]
        far = reach * 1.05
        for _ in range(dice.randint(1, 3)):
            far += dice.uniform(30, 62)
            drops.append((*at(angle + dice.uniform(-0.05, 0.05), far), dice.uniform(4, 13) * grown, angle))
        if math.sin(angle) > 0.1:
            drips.append((*at(angle, reach * 0.9), dice.uniform(50, 150) * run, dice.uniform(8, 15)))
    for color, more in ((rgb("#6E100E"), 7), (rgb("#B3241E"), 0)):
        pen.smooth(contour)
        fill(c, color) if not more else pen.stroke(color, 2 * more)
        for x, y, size, angle in drops:
            pen.line([(x - math.cos(angle) * size * 1.6, y - math.sin(angle) * size), (x, y)], color, size + more)
            pen.oval(x, y, size + more / 2, size + more / 2, color)
        for x, y, length, wide in drips:
            if length:
                pen.line([(x, y), (x, y + length)], color, wide + more)
                pen.oval(x, y + length, wide * 0.75 + more / 2, wide * 0.9 + more / 2, color)
    for x, y, width in ((-62, -34, 46), (18, -48, 22), (52, -30, 12)):  # it is wet
        pen.line([(512 + (x - width / 2) * grown, 252 + y * grown), (512 + (x + width / 2) * grown, 252 + (y - 7) * grown)],
                 rgb("#F07A66"), 9 * grown, 0.8)
    return surface


def veil():
    """Through which one still sees who speaks."""
    surface, c = canvas(16, 9)
    c.set_source_rgba(*rgb("#0A0B18"), 0.5)
    c.paint()
    return surface


PICTURES = {"fire": fire, "spark": spark, "rain": lambda: drop(3, 90, 0), "heavy_rain": lambda: drop(3, 130, 48),
            "fog_1": lambda: cloud(1, 900, 420, "#0A0B18", 0.1), "fog_2": lambda: cloud(2, 760, 360, "#1B1730", 0.1),
            "fog_3": veil,
            "smoke": lambda: cloud(3, 1024, 576, "#14121C", 0.18, True),
            "plume": lambda: cloud(5, 420, 420, "#0C0B12", 0.3, size=0.3)}
SPLASHES = 20


def jobs():
    return dict.fromkeys([*PICTURES, *(f"splash_{frame}" for frame in range(SPLASHES))])


def make(out, name, _):
    drawn = PICTURES[name]() if name in PICTURES else splash(int(name.removeprefix("splash_")))
    save(drawn, out / f"{FOLDER}/{name}.png")
