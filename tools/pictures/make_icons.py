"""Draws the icons that many screens show."""
import math

import cairo

from palette import SANS, dark, rgb
from shapes import Pen, box, canvas, save, write
from things import bell, crystal, fan, leaf, ore, potion, purse, scroll

BUNDLES = "bundles"


def items(out):
    for number, draw in enumerate((potion, crystal, purse, scroll, leaf, ore, bell, fan), 1):
        surface, c = canvas(96, 96)
        c.scale(0.96, 0.96)
        draw(Pen(c))
        save(surface, out / f"bundles/Icons/ItemImages/Raw/{number}.png")


# --- what the movies in Lwf show

def badge(out, name, text, color):
    surface, c = canvas(104, 44)
    box(c, 4, 4, 96, 36, 17)
    Pen(c).fill(color, shade=0.25, outline=0.6, line=4)
    box(c, 7, 7, 90, 30, 14)
    c.set_source_rgba(1, 1, 1, 0.75)
    c.set_line_width(1.5)
    c.stroke()
    c.select_font_face(SANS, cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
    c.set_font_size(22)
    extents = c.text_extents(text)
    c.move_to(52 - extents.x_bearing - extents.width / 2, 22 - extents.y_bearing - extents.height / 2)
    c.text_path(text)
    c.set_source_rgb(*dark(color, 0.7))
    c.set_line_width(4)
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    c.stroke_preserve()
    c.set_source_rgb(1, 1, 1)
    c.fill()
    save(surface, out / f"bundles/Lwf/badge/{name}.png")


def sparkle(size):
    surface, c = canvas(size, size)
    middle = size / 2
    glow = cairo.RadialGradient(middle, middle, 0, middle, middle, middle)
    glow.add_color_stop_rgba(0, 1, 1, 1, 0.8)
    glow.add_color_stop_rgba(0.35, 1, 1, 1, 0.22)
    glow.add_color_stop_rgba(1, 1, 1, 1, 0)
    c.set_source(glow)
    c.paint()
    for turn in range(4):
        c.save()
        c.translate(middle, middle)
        c.rotate(turn * math.pi / 2)
        c.move_to(0, -middle * 0.95)
        c.curve_to(middle * 0.06, -middle * 0.2, middle * 0.06, -middle * 0.2, middle * 0.16, -middle * 0.16)
        c.line_to(0, 0)
        c.line_to(-middle * 0.16, -middle * 0.16)
        c.curve_to(-middle * 0.06, -middle * 0.2, -middle * 0.06, -middle * 0.2, 0, -middle * 0.95)
        c.set_source_rgb(1, 1, 1)
        c.fill()
        c.restore()
    return surface


def movies(out):
    badge(out, "new", "NEW", rgb("#E4574C"))
    badge(out, "success", "クリア", rgb("#3F8F6B"))
    badge(out, "great", "大成功", rgb("#E8A32E"))
    for folder in ("badge", "rarity"):
        save(sparkle(48), out / f"bundles/Lwf/{folder}/sparkle.png")


JOBS = {"items": items, "badges": movies}


def jobs():
    return dict.fromkeys(JOBS)


def make(out, name, _):
    JOBS[name](out)
