"""Draws the storehouse, and the beads that are sold for money.

pictures/halls/storehouse   behind the inventory, 1024 x 576: its drawers hold a page of items
pictures/halls/shop_1 to 4  the shelves of the shop's tabs
pictures/halls/beads        the treasury, dark where the beads are offered
img/magic/1 to 7            what the beads' shop shows of each amount, 176 x 120; the server names them
"""
import random

import cairo

from held import HELD
from make_halls import shop, treasury
from palette import GOLD, INK, SERIF, SHADE, dark, light, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text

BRASS = rgb("#C8963C")


def shelf(c, y, dice, wood):
    p = Pen(c)
    tones = [rgb(t) for t in ("#8A4A3C", "#4C5F8E", "#5E7F66", "#9A7440", "#6E4C7E", "#7A5A48")]
    c.rectangle(400, y - 86, 640, 86)
    fill(c, slope((*INK, 0.5), (*INK, 0.1), y - 86, y))
    x = 416
    while x < WIDE + 10:
        w, h, tone = dice.uniform(44, 78), dice.uniform(34, 62), dice.choice(tones)
        if dice.random() < 0.6:  # a box
            p.shape([[x, y - h], [x + w, y - h], [x + w, y], [x, y]], tone, line=2.5)
            c.rectangle(x, y - h * 0.7, w, 3)
            fill(c, dark(tone, 0.5), 0.8)
            p.oval(x + w / 2, y - h * 0.7 + 2, 4, 4, GOLD)
        else:  # rolls
            for k in range(3):
                for r, color in ((11, dark(tone, 0.5)), (8.5, light(tone, 0.5)), (3, tone)):
                    p.oval(x + 12 + k * 20, y - 11, r, r, color)
            w = 62
        x += w + dice.uniform(6, 16)
    c.rectangle(400, y, 640, 10)
    fill(c, slope(light(wood, 0.3), dark(wood, 0.3), y, y + 10))
    c.rectangle(400, y + 10, 640, 4)
    fill(c, INK, 0.5)


def stand(c):
    """On it lies what is looked at."""
    p = Pen(c)
    lacquer = rgb("#8E2F34")
    p.shape([[532, 190], [892, 190], [910, 210], [514, 210]], light(lacquer, 0.1), line=4)
    p.shape([[540, 210], [884, 210], [872, 424], [552, 424]], dark(lacquer, 0.35), line=4)
    for y in (250, 384):
        p.line([[560, y], [864, y]], GOLD, 3)
    p.oval(712, 318, 40, 40, GOLD)
    p.oval(712, 318, 32, 32, dark(lacquer, 0.35))
    text(c, "蔵", 712, 318, 34, GOLD, 0.5, True, SERIF)
    p.shape([[592, 182], [832, 182], [858, 199], (800, 206), (712, 202), (624, 206), [566, 199]],
            rgb("#6A4C9E"), line=3)
    for x in (574, 850):
        p.line([(x, 200), (x, 213)], GOLD, 4)
        p.oval(x, 216, 4, 5, GOLD)


def chest(c):
    p = Pen(c)
    wood = rgb("#7A4630")
    box(c, 18, 70, 396, 434, 10)
    fill(c, SHADE, 0.5)
    box(c, 22, 68, 388, 428, 8)
    fill(c, dark(wood, 0.7))
    box(c, 24, 70, 384, 424, 7)
    fill(c, slope(light(wood, 0.12), dark(wood, 0.35), 70, 496))
    dice = random.Random(2)
    for _ in range(24):  # its grain
        y = dice.uniform(76, 490)
        c.move_to(28, y)
        c.curve_to(150, y + dice.uniform(-5, 5), 280, y + dice.uniform(-5, 5), 404, y)
        stroke(c, dark(wood, 0.5), 1.2, 0.35)
    box(c, 33, 117, 366, 368, 8)
    fill(c, INK, 0.85)
    for x, y, a, b in ((24, 70, 1, 1), (408, 70, -1, 1), (24, 494, 1, -1), (408, 494, -1, -1)):
        p.shape([[x, y], [x + a * 24, y], [x + a * 19, y + b * 6], [x + a * 6, y + b * 6],
                 [x + a * 6, y + b * 19], [x, y + b * 24]], BRASS, line=1.6)


def storehouse(c):
    """At night, by the light of one lamp."""
    wood = rgb("#5A3830")
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#241A38"), rgb("#5B3A38"), 0, 420))
    for x in range(6, WIDE, 58):
        c.rectangle(x, 0, 2, 460)
        fill(c, INK, 0.32)
    dice = random.Random(5)
    for y in (150, 262):
        shelf(c, y, dice, wood)
    c.rectangle(0, 440, WIDE, 140)
    fill(c, slope(rgb("#6E4638"), rgb("#241826"), 440, 576))
    c.rectangle(0, 436, WIDE, 6)
    fill(c, dark(wood, 0.5))
    for board in range(-20, 40):
        c.move_to(520 + board * 60, 442)
        c.line_to(520 + board * 110, HIGH)
        stroke(c, INK, 1.4, 0.35)
    c.rectangle(0, 0, WIDE, 120)
    fill(c, slope((*SHADE, 0.75), (*SHADE, 0), 0, 120))
    glow(c, 712, 150, 330, rgb("#FFC56B"), 0.55)
    glow(c, 712, 120, 150, rgb("#FFE2A0"), 0.5)
    stand(c)
    chest(c)


# --- beads

def beads(c):
    treasury(c)
    c.rectangle(300, 0, WIDE - 300, HIGH)
    veil = cairo.LinearGradient(300, 0, 380, 0)
    veil.add_color_stop_rgba(0, *SHADE, 0)
    veil.add_color_stop_rgba(1, *SHADE, 0.45)
    c.set_source(veil)
    c.fill()


STRANDS = {1: ((0, 0, 58),), 2: ((-18, 4, 50), (18, -2, 54)), 3: ((-28, 6, 46), (28, 6, 46), (0, -8, 54)),
           4: ((-30, 10, 46), (30, 10, 46), (-14, -10, 46), (16, -10, 46), (0, 8, 52)),
           5: ((-36, 10, 46), (36, 10, 46), (-20, -10, 46), (20, -10, 46), (0, -20, 44), (0, 10, 54)),
           6: ((-26, -8, 42), (26, -8, 42), (0, -16, 50)),
           7: ((-30, -10, 44), (30, -10, 44), (-12, -26, 42), (14, -26, 42), (0, -8, 52))}  # x, y, size


def treasure(c, amount):
    p = Pen(c)
    c.translate(88, 64)
    glow(c, 0, 0, 62, rgb("#D9A0FF"), 0.6)
    in_chest = amount > 5
    if in_chest:
        p.shape([[-50, 4], [50, 4], [44, 36], [-44, 36]], rgb("#8E3B34"), line=3)
    for x, y, size in STRANDS[amount]:
        c.save()
        c.translate(x - size / 2, y - size / 2)
        c.scale(size / 100, size / 100)
        HELD["magic"](p)
        c.restore()
    if in_chest:
        p.shape([[-50, 12], [50, 12], [44, 38], [-44, 38]], rgb("#A5463C"), line=3)
        p.line([(-47, 20), (47, 20)], GOLD, 3)
        p.oval(0, 22, 6, 6, GOLD)


SHELVES = {1: (0, 0, 0, 2), 2: (0, 1, 1), 3: (2, 2, 2, 0), 4: (3, 3, 3, 2)}


def jobs():
    return dict.fromkeys(["storehouse", "beads", *(f"shop_{tab}" for tab in SHELVES), *(f"magic_{amount}" for amount in STRANDS)])


def make(out, name, _):
    halls = {"storehouse": storehouse, "beads": beads}
    if name in halls:
        return save_photo(full_screen(halls[name]), out / f"pictures/halls/{name}.png")
    kind, number = name.split("_")
    if kind == "shop":
        return save_photo(full_screen(lambda c: shop(c, SHELVES[int(number)])), out / f"pictures/halls/{name}.png")
    amount = int(number)
    surface, c = canvas(176, 120, 2)
    treasure(c, amount)
    save(surface, out / f"img/magic/{amount}.png", twice=True)
