"""Draws the parts that every screen is made of: windows, buttons, rows, fields, gauges, round buttons.

Most are nine-slice pictures. parts.json tells the edges that keep their size and how far a picture reaches
beyond the box that it is drawn for (shadows, light); both are counted in layout units. The states of a control
end in _hover, _pressed, _asleep and _chosen.
"""
import json
import math

import cairo

from make_home import crow, wing
from palette import (ALARM, AMBER, CREAM, GOLD, GOLD_DEEP, GOLD_PALE, INK, LACQUER, NIGHT, PAPER, SHADE, SKY,
                     SUMI, VERMILION, WHITE, dark, light, rgb)
from shapes import Pen, box, canvas, fill, glow, medallion, notched, save, slope, star_path, stroke

DENSITY = 2  # pixels for one layout unit


# --- raised, pressed, flat

def halo(c, x, y, w, h, radius):
    """Lantern light around what the mouse points at."""
    for ring in range(8, 0, -1):
        box(c, x - ring, y - ring, w + 2 * ring, h + 2 * ring, radius + ring)
        fill(c, GOLD, 0.055)


def raised(above, below, edge, lip, shine=0.28, plaque=False, lit=False):
    """Light from above, a lip below: press me."""
    def draw(c, x, y, w, h):
        if lit:
            halo(c, x, y, w, h, 10)
        box(c, x - 1, y - 1, w + 2, h + 2, 11)
        fill(c, INK, 0.75)
        box(c, x, y, w, h, 10)
        fill(c, lip)
        box(c, x, y, w, h - 3, 10)
        fill(c, edge)
        box(c, x + 1.5, y + 1.5, w - 3, h - 6, 8.5)
        fill(c, slope(above, below, y + 12, y + h - 14))
        c.save()
        box(c, x + 1.5, y + 1.5, w - 3, h - 6, 8.5)
        c.clip()
        box(c, x + 1.5, y + 2.5, w - 3, h, 8.5)
        c.rectangle(x, y, w, h)
        c.set_fill_rule(cairo.FILL_RULE_EVEN_ODD)
        fill(c, WHITE, shine)
        c.restore()
        if plaque:
            notched(c, x + 5, y + 5, w - 10, h - 13, 4)
            stroke(c, lip, 1, 0.42)
    return sliced(40, (12, 12, 12, 14), draw, 8 if lit else 2)


def pressed(above, below, edge):
    def draw(c, x, y, w, h):
        box(c, x - 1, y + 1, w + 2, h, 11)
        fill(c, INK, 0.75)
        box(c, x, y + 2, w, h - 2, 10)
        fill(c, edge)
        box(c, x + 1.5, y + 3.5, w - 3, h - 5, 8.5)
        fill(c, slope(above, below, y + 14, y + h - 14))
    return sliced(40, (12, 14, 12, 12), draw, 2)


def flat(above, below, edge, radius=10, line=1, alpha=1, corners=(1, 1, 1, 1), size=36):
    def draw(c, x, y, w, h):
        box(c, x, y, w, h, radius, corners)
        fill(c, edge)
        c.set_operator(cairo.OPERATOR_SOURCE)
        box(c, x + line, y + line, w - 2 * line, h - 2 * line, radius - line, corners)
        fill(c, slope((*above, alpha), (*below, alpha), y + radius + 2, y + h - radius - 2))
    return sliced(size, radius + 2, draw)


def sunk(radius):
    """Chosen: it glows from within, so that it never stands out like a button."""
    def draw(c, x, y, w, h):
        box(c, x, y, w, h, radius)
        fill(c, rgb("#B98A3C"))
        box(c, x + 1, y + 1, w - 2, h - 2, radius - 1)
        fill(c, rgb("#3A1F1C"))
        box(c, x + 1, y + 3, w - 2, h - 4, radius - 1)
        fill(c, slope(rgb("#5E3026"), rgb("#93551C"), y + radius + 2, y + h - radius - 2))
    return sliced(36, radius + 2, draw)


# --- frames

def window(c, x, y, w, h):
    for ring in range(8, 0, -1):
        box(c, x - ring, y - ring + 2, w + 2 * ring, h + 2 * ring - 2, 14 + ring)
        fill(c, SHADE, 0.07)
    box(c, x - 1, y - 1, w + 2, h + 2, 15)
    fill(c, INK)
    box(c, x, y, w, h, 14)
    fill(c, slope(GOLD_PALE, GOLD_DEEP, y, y + h))
    box(c, x + 2, y + 2, w - 4, h - 4, 12)
    fill(c, INK)
    box(c, x + 3, y + 3, w - 6, h - 6, 11)
    fill(c, slope(NIGHT, LACQUER, y + 36, y + h - 36))
    box(c, x + 3, y + 3, w - 6, 31, 11, (1, 0, 0, 1))
    fill(c, slope((*rgb("#7F8FE0"), 0.20), (*rgb("#7F8FE0"), 0), y + 3, y + 34))
    notched(c, x + 8.5, y + 8.5, w - 17, h - 17, 9)
    stroke(c, GOLD, 1, 0.34)
    for cx, cy in ((x + 11, y + 11), (x + w - 11, y + 11), (x + 11, y + h - 11), (x + w - 11, y + h - 11)):
        c.arc(cx, cy, 1.8, 0, 7)
        fill(c, GOLD, 0.8)


def plate(c, x, y, w, h):
    box(c, x - 1, y, w + 2, h + 3, h / 2 + 1)
    fill(c, SHADE, 0.55)
    box(c, x, y, w, h, h / 2)
    fill(c, slope(GOLD_PALE, GOLD_DEEP, y, y + h))
    box(c, x + 2, y + 2, w - 4, h - 4, h / 2 - 2)
    fill(c, slope(rgb("#2A2350"), rgb("#14112A"), y, y + h))
    for cx in (x + 15, x + w - 15):
        c.move_to(cx - 4, y + h / 2)
        for dx, dy in ((0, -4), (4, 0), (0, 4)):
            c.line_to(cx + dx, y + h / 2 + dy)
        c.close_path()
        fill(c, GOLD)


def plaque(c, x, y, w, h):
    """The name below a round picture: lacquer that any background bears."""
    box(c, x - 1, y, w + 2, h + 2, h / 2 + 1)
    fill(c, SHADE, 0.5)
    box(c, x, y, w, h, h / 2)
    fill(c, slope(GOLD, GOLD_DEEP, y, y + h))
    box(c, x + 1.25, y + 1.25, w - 2.5, h - 2.5, h / 2 - 1.25)
    fill(c, slope(rgb("#2A2350"), rgb("#14112A"), y, y + h))


def sign(color):
    """An event's sign, of enamel."""
    def draw(c, x, y, w, h):
        box(c, x - 1, y - 1, w + 2, h + 2, h / 2 + 1)
        fill(c, INK, 0.8)
        box(c, x, y, w, h, h / 2)
        fill(c, slope(GOLD_PALE, GOLD_DEEP, y, y + h))
        box(c, x + 1.5, y + 1.5, w - 3, h - 3, h / 2 - 1.5)
        fill(c, slope(light(color, 0.15), dark(color, 0.25), y, y + h))
    return sliced(22, 10.5, draw, 1)


def header(c, x, y, w, h):
    c.rectangle(x, y, w, h)
    fill(c, slope(rgb("#1B2148"), rgb("#0A0D1E"), y, y + h))
    c.rectangle(x, y + h - 2, w, 2)
    fill(c, slope(GOLD, GOLD_DEEP, y + h - 2, y + h))


def chosen_tab(c, x, y, w, h):
    box(c, x, y, w, h, 10, (1, 0, 0, 1))
    fill(c, slope(rgb("#8A6126"), GOLD, y, y + h))
    box(c, x + 1, y + 1, w - 2, h - 3, 9, (1, 0, 0, 1))
    fill(c, slope(rgb("#432A44"), rgb("#93551C"), y + 8, y + h - 8))


def paper(edge, line):
    def draw(c, x, y, w, h):
        box(c, x, y, w, h, 8)
        fill(c, edge)
        box(c, x + line, y + line, w - 2 * line, h - 2 * line, 8 - line)
        fill(c, PAPER)
        c.save()
        box(c, x + line, y + line, w - 2 * line, h - 2 * line, 8 - line)
        c.clip()
        c.rectangle(x, y, w, line + 2)
        fill(c, SUMI, 0.14)
        c.restore()
    return sliced(32, 12, draw)


def story(above=PAPER, below=PAPER):
    """Paper to read from, larger than a hint."""
    def draw(c, x, y, w, h):
        box(c, x - 1, y + 1, w + 2, h + 2, 11)
        fill(c, SHADE, 0.5)
        box(c, x, y, w, h, 10)
        fill(c, slope(GOLD, GOLD_DEEP, y, y + h))
        box(c, x + 2, y + 2, w - 4, h - 4, 8)
        fill(c, slope(above, below, y + 16, y + h - 16))
        notched(c, x + 7.5, y + 7.5, w - 15, h - 15, 5)
        stroke(c, GOLD_DEEP, 1, 0.5)
    return sliced(48, 16, draw, 3)


# --- thin things

def tube(color, edge=None):
    def draw(c, x, y, w, h):
        box(c, x, y, w, h, h / 2)
        fill(c, edge or color)
        if edge:
            box(c, x + 1, y + 1, w - 2, h - 2, h / 2 - 1)
            fill(c, color)
        else:
            box(c, x, y, w, h, h / 2)
            fill(c, slope((1, 1, 1, 0.35), (*SHADE, 0.2), y, y + h))
    return draw


def bar(color):
    def draw(c, x, y, w, h):
        box(c, x, y, w, h, min(w, h) / 2)
        fill(c, color)
    return sliced((8, 8), 3.5, draw)


def divider(c, x, y, w, h):
    paint = cairo.LinearGradient(x, 0, x + w, 0)
    for at, alpha in ((0, 0), (0.45, 0.55), (0.55, 0.55), (1, 0)):
        paint.add_color_stop_rgba(at, *GOLD, alpha)
    c.rectangle(x, y, w, h)
    fill(c, paint)


def badge(c, x, y, w, h):
    """A number on red; it grows with it."""
    box(c, x - 0.5, y + 1, w + 1, h + 0.5, h / 2 + 0.5)
    fill(c, SHADE, 0.45)
    box(c, x, y, w, h, h / 2)
    fill(c, WHITE)
    box(c, x + 2, y + 2, w - 4, h - 4, h / 2 - 2)
    fill(c, slope(rgb("#E8564A"), rgb("#C22F2A"), y, y + h))


def outline(c, x, y, w, h):
    """The edge of a chosen tile alone, to lie on a picture."""
    box(c, x + 1.5, y + 1.5, w - 3, h - 3, 8.5)
    stroke(c, GOLD_PALE, 3)


def stamp(c, x, y, w, h):
    box(c, x + 1, y + 1, w - 2, h - 2, 6)
    stroke(c, ALARM, 2, 0.85)


def sliced(size, border, draw, out=0):
    """A part of that size without what reaches beyond it; border: left, top, right, bottom."""
    size = size if isinstance(size, tuple) else (size, size)
    return size, border if isinstance(border, tuple) else (border,) * 4, out, draw


# above, below, edge, lip
BUTTONS = {
    "main": ("#FFDD82", "#EDA437", "#FFF0C4", "#8A4F14"),
    "normal": ("#3C52B0", "#2B3D8C", "#7385D4", "#131B47"),
    "entry": ("#33407F", "#232C62", "#5869B4", "#0C102B"),
    "quiet": ("#272E5C", "#191F42", "#B08D50", "#5A4426"),
    "danger": ("#C2433A", "#932822", "#F0A08C", "#3C0D10"),
    "choice_white": ("#FFFDF4", "#F3E5C2", "#FFFFFF", "#A8762C"),
    "choice_blue": ("#4A66D4", "#2C46A4", "#A9BCFF", "#131B47"),
    "choice_red": ("#D8544A", "#A02A22", "#F8BCAA", "#3C0D10"),
}


def buttons():
    parts = {}
    for name, colors in BUTTONS.items():
        above, below, edge, lip = (rgb(color) for color in colors)
        shine, plaque = {"main": (0.5, True), "quiet": (0.1, False), "entry": (0.14, False)}.get(
            name, (0.28, name.startswith("choice")))
        parts[name] = raised(above, below, edge, lip, shine, plaque)
        hover = [light(color, 0.3) if name in ("main", "choice_white") else bright(color, 1.25) for color in (above, below)]
        parts[name + "_hover"] = raised(*hover, light(edge, 0.4), lip, shine + 0.05, plaque, lit=True)
        # The dark text on gold has to stay readable.
        strength = 0.88 if name in ("main", "choice_white") else 0.62
        parts[name + "_pressed"] = pressed(*(bright(color, strength) for color in (below, above, edge)))
        parts[name + "_asleep"] = flat(rgb("#1E2446"), rgb("#1E2446"), rgb("#353D6B"))
    return parts


def bright(color, strength):
    return tuple(min(1, part * strength) for part in color)


PARTS = buttons() | {
    "window": sliced(100, 34, window, 8),
    "plate": sliced((82, 40), (27, 19.5, 27, 19.5), plate, 3),
    "plaque": sliced((24, 24), (11.5, 11.5, 11.5, 11.5), plaque, 2),
    "sign_red": sign(rgb("#C8463C")),
    "sign_blue": sign(rgb("#3E8FD0")),
    "sign_amber": sign(rgb("#C27420")),
    "header": sliced((8, 58), (2, 0, 2, 3), header),
    "cell": flat(rgb("#0B0E20"), rgb("#12173A"), rgb("#2B3566"), 7, size=24),
    "row": flat(rgb("#232B58"), rgb("#191F43"), rgb("#39437A")),
    "row_hover": flat(rgb("#323D7C"), rgb("#222A5A"), rgb("#7385D4")),
    "row_ready": flat(rgb("#323D7C"), rgb("#222A5A"), rgb("#D9A646"), line=1.5),
    "row_chosen": sunk(10),
    "row_enemy": flat(rgb("#5A2A4C"), rgb("#3C1A38"), rgb("#9A5268")),
    "row_enemy_hover": flat(rgb("#7A3A64"), rgb("#54264C"), rgb("#D07A90")),
    "row_asleep": flat(rgb("#161B3A"), rgb("#161B3A"), rgb("#272E58")),
    "well": flat(INK, INK, rgb("#333B6B"), alpha=0.72),
    "banner": flat(rgb("#1A2049"), rgb("#0C0F24"), rgb("#8A6B34"), 8, alpha=0.9, size=32),
    "banner_enemy": flat(rgb("#4A1C34"), rgb("#220C1E"), rgb("#8A6B34"), 8, alpha=0.9, size=32),
    "tab": flat(rgb("#232B58"), rgb("#171D40"), rgb("#3C477F"), corners=(1, 0, 0, 1)),
    "tab_hover": flat(rgb("#323D7C"), rgb("#222A5A"), rgb("#7385D4"), corners=(1, 0, 0, 1)),
    "tab_chosen": sliced(36, 12, chosen_tab),
    "half_on": sunk(8),
    "half_off": flat(rgb("#39426F"), rgb("#39426F"), rgb("#5D679A"), 8, size=32),
    "tile": flat(INK, INK, rgb("#8A6B34"), line=2),
    "tile_chosen": flat(INK, INK, GOLD_PALE, line=3),
    "tile_frame": sliced(36, 12, outline),
    "tile_low": flat(rgb("#7182AC"), rgb("#4A577E"), rgb("#A3B2DA"), line=2),
    "tile_middle": flat(rgb("#B98A38"), rgb("#6A481C"), rgb("#F8D78E"), line=2),
    "tile_high": flat(rgb("#8A4FAE"), rgb("#3E2070"), rgb("#DDB2F4"), line=2),
    "halo": sliced(36, 12, lambda c, x, y, w, h: hollow(c, x, y, w, h, 10), 8),
    "track": sliced((16, 12), (6, 5.5, 6, 5.5), tube(INK, rgb("#3C477F"))),
    "gauge": sliced((12, 8), (4, 3.5, 4, 3.5), tube(SKY)),
    "gauge_full": sliced((12, 8), (4, 3.5, 4, 3.5), tube(AMBER)),
    "gauge_enemy": sliced((12, 8), (4, 3.5, 4, 3.5), tube(rgb("#E8718A"))),
    "scroll": bar(INK),
    "scroll_knob": bar(rgb("#9A7F4E")),
    "field": paper(GOLD_DEEP, 1),
    "field_active": paper(GOLD, 2),
    "hint": paper(GOLD_DEEP, 1.5),
    "paper": story(),
    "paper_hover": story(rgb("#FFF0B4"), rgb("#FFD772")),
    "check": flat(INK, INK, rgb("#7A84B8"), 7, 1.5, size=28),
    "divider": sliced((128, 1), (60, 0, 60, 0), divider),
    "badge": sliced((24, 24), (11.5, 11.5, 11.5, 11.5), badge, 2),
    "stamp": sliced((40, 34), (12, 12, 12, 12), stamp),
}


def hollow(c, x, y, w, h, radius):
    halo(c, x, y, w, h, radius)
    c.set_operator(cairo.OPERATOR_CLEAR)
    box(c, x + 1, y + 1, w - 2, h - 2, radius - 1)
    c.fill()


# --- round buttons; their signs are drawn on 100 × 100

def strokes(*lines, width=11):
    def draw(p):
        for points in lines:
            p.line(points, CREAM, width)
    return draw


def house(p):
    p.shape([[50, 16], [88, 50], [12, 50]], CREAM, outline=0)
    p.shape([[24, 48], [76, 48], [76, 84], [24, 84]], CREAM, outline=0)
    p.shape([[42, 60], [58, 60], [58, 84], [42, 84]], rgb("#2B3566"), outline=0)


def information(p):
    p.oval(50, 22, 8, 8, CREAM)
    p.line([[50, 42], [50, 80]], CREAM, 13)


def question(p):
    p.line([(30, 34), (36, 20), (52, 15), (68, 24), (68, 40), (52, 52), (50, 62)], CREAM, 12)
    p.oval(50, 84, 7.5, 7.5, CREAM)


SIGNS = {
    "back": strokes([[64, 22], [34, 50], [64, 78]], width=12),
    "next": strokes([[36, 22], [66, 50], [36, 78]], width=12),
    "up": strokes([[22, 62], [50, 34], [78, 62]], width=12),
    "down": strokes([[22, 38], [50, 66], [78, 38]], width=12),
    "close": strokes([[26, 26], [74, 74]], [[74, 26], [26, 74]], width=10),
    "plus": strokes([[50, 20], [50, 80]], [[20, 50], [80, 50]]),
    "minus": strokes([[20, 50], [80, 50]]),
    "home": house,
    "info": information,
    "help": question,
}
SCALES = {"home": 0.56, "info": 0.5, "help": 0.5, "close": 0.46}
ROUND_SIZE = 48
STATES = {"": rgb("#2B3566"), "_hover": rgb("#4A5FB8"), "_pressed": rgb("#191F45")}


def round_button(name, state):
    """`empty` has no sign: a screen puts its own there."""
    drawn = medallion(SIGNS.get(name, lambda p: None), 92, STATES[state], SCALES.get(name, 0.5))
    surface, c = canvas(ROUND_SIZE, ROUND_SIZE, DENSITY)
    c.scale(ROUND_SIZE / drawn.get_width(), ROUND_SIZE / drawn.get_height())
    c.set_source_surface(drawn)
    c.get_source().set_filter(cairo.FILTER_BEST)
    c.paint()
    return surface


# --- pictures in their own size

def star(color):
    def draw(c):
        for reach, tone in ((9.6, INK), (8, color)):
            star_path(c, 10, 10.5, reach)
            fill(c, tone)
    return 20, 20, draw


def knob(c):
    drawn = medallion(lambda p: p.oval(50, 50, 16, 16, GOLD_PALE), 92, rgb("#2B3566"), 0.6)
    c.scale(32 / drawn.get_width(), 32 / drawn.get_height())
    c.set_source_surface(drawn)
    c.get_source().set_filter(cairo.FILTER_BEST)
    c.paint()


def warning(color, sign):
    def draw(c):
        c.arc(10, 10, 9, 0, 7)
        fill(c, color)
        c.rectangle(8.6, 4.5, 2.8, 7.5)
        fill(c, sign)
        c.arc(10, 14.6, 1.6, 0, 7)
        fill(c, sign)
    return 20, 20, draw


def leave(c):
    pen = Pen(c)
    pen.line([[11, 3], [3, 3], [3, 17], [11, 17]], GOLD, 2.4)
    pen.line([[7, 10], [17, 10]], GOLD, 2.4)
    pen.line([[13, 5.5], [17.5, 10], [13, 14.5]], GOLD, 2.4)


def forward(*starts):
    def draw(c):
        for x in starts:
            Pen(c).shape([[x, 3.5], [x + 9, 10], [x, 16.5]], GOLD, outline=0)
    return draw


def closed_eye(c):
    pen = Pen(c)
    pen.line([(1.5, 10), (6, 5), (10, 4), (14, 5), (18.5, 10), (14, 15), (10, 16), (6, 15), (1.5, 10)], GOLD, 2)
    pen.oval(10, 10, 3, 3, GOLD)
    pen.line([[3, 17.5], [17, 2.5]], INK, 5)
    pen.line([[3, 17.5], [17, 2.5]], GOLD, 2.2)


def turn(c):
    for start in (0.5, 3.64):
        c.new_path()
        c.arc(10, 10, 6.4, start, start + 2.3)
        stroke(c, CREAM, 2.2)
        x, y = 10 + 6.4 * math.cos(start + 2.3), 10 + 6.4 * math.sin(start + 2.3)
        c.arc(x, y, 2.6, 0, 7)
        fill(c, CREAM)


PICTURES = {
    "turn": (20, 20, turn),
    "leave": (20, 20, leave),
    "play": (20, 20, forward(6)),
    "fast": (20, 20, forward(1, 10)),
    "hide": (20, 20, closed_eye),
    "back": (20, 20, lambda c: Pen(c).line([[13, 3.5], [6.5, 10], [13, 16.5]], GOLD, 2.6)),
    "forth": (20, 20, lambda c: Pen(c).line([[7, 3.5], [13.5, 10], [7, 16.5]], GOLD, 2.6)),
    "go_on": (28, 22, lambda c: Pen(c).shape([[2, 2], [26, 2], [14, 20]], VERMILION, line=2)),
    "empty": (1, 1, lambda c: None),
    "star": star(GOLD),
    "star_off": star(rgb("#4A5080")),
    "knob": (32, 32, knob),
    "warning": warning(CREAM, VERMILION),
    "check_on": (28, 28, lambda c: Pen(c).line([[7, 14], [12, 20], [21, 8]], GOLD, 3.6)),
    "arrow": (20, 20, lambda c: Pen(c).line([[5, 7.5], [10, 13], [15, 7.5]], GOLD, 2.4)),
}


def draw_waves(c, width, height):
    """Lantern light from the title, in which a pattern of waves shows."""
    c.push_group()
    reach = 20
    for line in range(height // 10 + 3, -1, -1):
        for place in range(-1, width // (2 * reach) + 2):
            x, y = place * 2 * reach + (line % 2) * reach, line * 10
            for r in (20, 14.5, 9, 3.5):
                c.arc(x, y, r, 0, 7)
                c.set_operator(cairo.OPERATOR_CLEAR)
                c.fill_preserve()
                c.set_operator(cairo.OPERATOR_OVER)
                stroke(c, GOLD_PALE, 0.9)
    pattern = c.pop_group()
    for source, strength in ((pattern, 0.20), (cairo.SolidPattern(*rgb("#FFB65C")), 0.17)):
        mask = cairo.RadialGradient(0, 0, 0, 0, 0, 1)
        for step in range(11):
            mask.add_color_stop_rgba(step / 10, 0, 0, 0, strength * (0.5 + 0.5 * math.cos(math.pi * step / 10)))
        mask.set_matrix(cairo.Matrix(2 / width, 0, 0, 1 / height, -1, 0))
        c.set_source(source)
        c.mask(mask)


def ground(c, width, height):
    """Behind full screens: night above, lacquer below."""
    c.rectangle(0, 0, width, height)
    fill(c, slope(NIGHT, LACQUER, 58, 360))
    c.translate(0, 58)
    draw_waves(c, width, 224)


# --- moving an account: from phone to phone, and between phone and computer

def device(c, x, y, w, h, lit):
    screen = rgb("#FFDD82" if lit else "#8FA5C8")
    box(c, x, y, w, h, 7)
    fill(c, INK)
    box(c, x + 1.5, y + 1.5, w - 3, h - 3, 6)
    fill(c, slope(rgb("#4A5690"), rgb("#232B58"), y, y + h))
    box(c, x + 5, y + 7, w - 10, h - 16 if h > w else h - 14, 3)
    fill(c, slope(light(screen, 0.4), screen, y, y + h))


def computer(c, x, y):
    c.rectangle(x + 48, y + 68, 16, 10)
    fill(c, rgb("#232B58"))
    box(c, x + 30, y + 76, 52, 6, 3)
    fill(c, INK)
    device(c, x, y, 112, 72, True)


def flame(c, x, y):
    """What moves: the light itself."""
    glow(c, x, y, 34, rgb("#FFB65C"), 0.75)
    for size, color in ((0.9, "#F0803C"), (0.52, "#FFE9B0")):
        Pen(c).shape([(x + dx * size, y + dy * size) for dx, dy in
                      ((0, 15), (-11, 5), (-6, -6), (1, -19), (9, -3), (11, 7))], rgb(color), outline=0)


def arrow(c, start, end, y, both):
    pen = Pen(c)
    pen.line([(start, y), (end, y)], GOLD, 3)
    for at, side in ((end, -7), (start, 7))[:1 + both]:
        pen.line([[at + side, y - 7], [at, y], [at + side, y + 7]], GOLD, 3)


def linking(to_computer):
    """The upper part of a row."""
    def draw(c):
        box(c, 0, 0, 334, 104, 9, (1, 0, 0, 1))
        c.clip()
        c.rectangle(0, 0, 334, 104)
        fill(c, slope(rgb("#10142F"), NIGHT, 0, 104))
        glow(c, 167, 52, 160, rgb("#FFB65C"), 0.3)
        if to_computer:
            device(c, 47, 12, 48, 80, True)
            arrow(c, 107, 169, 52, True)
            flame(c, 137, 50)
            computer(c, 181, 12)
        else:
            device(c, 63, 12, 48, 80, False)
            arrow(c, 123, 209, 52, False)
            flame(c, 167, 50)
            device(c, 223, 12, 48, 80, True)
    return 334, 104, draw


PICTURES |= {"change_phone": linking(False), "link_desk": linking(True)}


# --- the maker

def jobs():
    return {"parts": None, "rounds": None, "ground": None, "guide": None, "waves_400": [400, 92]}


def make(out, name, size):
    folder = out / "pictures/look"
    folder.mkdir(parents=True)
    if name == "parts":
        make_parts(folder)
    elif name == "rounds":
        for sign in (*SIGNS, "empty"):
            for state in STATES:
                save(round_button(sign, state), folder / f"round_{sign}{state}.png")
    elif name == "guide":  # the navigator, who tells things in windows
        surface = crow(DENSITY)
        c = cairo.Context(surface)
        c.set_source_surface(wing(DENSITY), DENSITY, 105 * DENSITY)
        c.paint()
        save(surface, folder / "guide.png")
    elif name == "ground":
        surface, c = canvas(1024, 576, 1.875)
        ground(c, 1024, 576)
        save(surface, folder / "ground.png")
    else:
        surface, c = canvas(*size, DENSITY)
        draw_waves(c, *size)
        save(surface, folder / f"{name}.png")


def make_parts(folder):
    told = {f"round_{sign}{state}": {} for sign in (*SIGNS, "empty") for state in STATES}
    for part, ((width, height), border, out, draw) in PARTS.items():
        surface, c = canvas(width + 2 * out, height + 2 * out, DENSITY)
        draw(c, out, out, width, height)
        save(surface, folder / f"{part}.png")
        told[part] = {"border": border, "out": out}
    for name, (width, height, draw) in PICTURES.items():
        surface, c = canvas(width, height, DENSITY)
        draw(c)
        save(surface, folder / f"{name}.png")
    (folder / "parts.json").write_text(json.dumps(told, indent=1))
