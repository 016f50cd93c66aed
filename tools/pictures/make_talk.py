"""Draws what storms over the stage of a story: fire, rain, fog, smoke, a splash."""
import random

import cairo

from palette import GOLD_PALE, WHITE, rgb
from shapes import Pen, canvas, glow, save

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
    """Red ink, for stories that children read too."""
    surface, c = canvas(512, 288)
    dice, grown = random.Random(4), min(1, (frame + 1) / 9)
    for _ in range(46):
        angle, reach, size = dice.uniform(0, 6.28), dice.random() ** 0.6, dice.uniform(3, 17)
        direction = cairo.Matrix.init_rotate(angle).transform_distance(reach * 230 * grown, 0)
        run = max(0, frame - 8) * size * 0.12
        Pen(c).oval(256 + direction[0], 130 + direction[1] * 0.55 + run / 2, size * grown, size * grown + run / 2,
                    rgb("#B3241E"))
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
