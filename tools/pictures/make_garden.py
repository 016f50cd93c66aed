"""Draws the garden: pictures/garden/

    spring, summer, autumn, winter      the court, 1024 x 576, under its wisteria
    bed, bed_locked                     without a seed, and not yet bought; 420 x 210
    bed_<seed>_1, _2, _3                sown, growing and in bloom, by the seed's icon
    bed_1, _2, _3                       the same for any other seed
The beds' middles stand at (264, 280), (760, 280), (240, 464) and (784, 464); the upper two are 0.88 as large.
"""
import math
import random

import cairo

from buildings import PLASTER, bush, grad, rect, shadow
from make_title import lock
from motifs import blossom, sparkle, stone_lantern
from palette import GOLD, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import Place, petals
from shapes import Pen, canvas, glow, save
from world import table

SOIL = rgb("#7A5038")


def bed(p, x, back, front, wb, wf, draw, board=26, wood=rgb("#B27B4E"), soil=SOIL):
    """A wooden frame full of earth; `draw` gets a function that turns how far across (-1 to 1) and how deep
    (0 to 1) something stands into its place and size."""
    c = p.c
    shadow(c, x, front + board + 3, wf * 0.58, 17, 0.35)
    e = 9
    rim = [[x - wb / 2 - e, back - 5], [x + wb / 2 + e, back - 5], [x + wf / 2 + e, front + 4],
           [x - wf / 2 - e, front + 4]]
    p.shape(rim, light(wood, 0.2), line=2)
    earth = [[x - wb / 2, back], [x + wb / 2, back], [x + wf / 2, front], [x - wf / 2, front]]
    p.shape(earth, soil, shade=0.3, line=1.6)

    def place(across, deep):
        y = back + (front - back) * deep
        return x + across * (wb + (wf - wb) * deep) / 2, y, 0.78 + 0.34 * deep

    def furrows():
        c.rectangle(x - wf / 2, back, wf, 9)
        grad(c, 0, back, 0, back + 9, (0, (0.1, 0.05, 0.08), 0.5), (1, (0.1, 0.05, 0.08), 0))
        c.fill()
        for k in range(1, 5):
            y = back + (front - back) * (k - 0.35) / 4.2
            for shade, dy, width in ((dark(soil, 0.4), 3.5, 5), (light(soil, 0.28), 0, 3)):
                p.line([(x - wf / 2, y + dy), (x - wf / 6, y + dy + 1.5), (x + wf / 6, y + dy - 1),
                        (x + wf / 2, y + dy)], shade, width, 0.7)
    p.inside(earth, furrows)
    draw(p, place)
    rect(p, x - wf / 2 - e, front + 2, wf + 2 * e, board, wood, 2, 0.2)
    p.line([(x - wf / 2 - e + 4, front + 2 + board * 0.52), (x + wf / 2 + e - 4, front + 2 + board * 0.52)],
           dark(wood, 0.4), 1.3, 0.7)
    for side in (-1, 1):
        rect(p, x + side * (wf / 2 + e) - 6, front - 5, 12, board + 12, light(wood, 0.12), 2)
        p.oval(x + side * (wf / 2 + e), front + 4, 1.8, 1.8, GOLD)


def leafy(p, x, y, s, tone=rgb("#5DAE5C")):
    for side in (-1, 1):
        p.shape([[x, y], (x + side * 6 * s, y - 9 * s), [x + side * 14 * s, y - 10 * s],
                 (x + side * 9 * s, y - 2 * s)], tone, line=1.2)


def sprout(p, x, y, s, bud=None):
    stem = rgb("#4F9A4E")
    p.line([(x, y), (x + 1 * s, y - 12 * s), (x, y - 22 * s)], dark(stem, 0.4), 3.4 * s)
    p.line([(x, y), (x + 1 * s, y - 12 * s), (x, y - 22 * s)], stem, 2 * s)
    leafy(p, x, y - 6 * s, s * 0.8)
    leafy(p, x, y - 14 * s, s * 0.62, rgb("#79C46B"))
    if bud:
        p.shape([[x, y - 31 * s], (x + 5 * s, y - 24 * s), (x, y - 19 * s), (x - 5 * s, y - 24 * s)], bud,
                line=1.2)


def sown(p, place, _):
    """Nothing to see but the first tips."""
    for k in range(3):
        for i in range(8):
            x, y, s = place(-0.86 + i * 0.246, 0.24 + k * 0.28)
            p.oval(x, y + 1, 9 * s, 3.6 * s, dark(SOIL, 0.5))
            if (i + k) % 2:
                leafy(p, x, y, 0.42 * s, rgb("#8FD07A"))


def growing(p, place, bud):
    for k in range(4):
        for i in range(7):
            x, y, s = place(-0.84 + i * 0.28 + (k % 2) * 0.03, 0.16 + k * 0.25)
            sprout(p, x, y, s * (1.05 + (i * 5 + k * 3) % 4 * 0.07), bud if (i + k) % 3 == 0 else None)


def grown(p, place, tone):
    dice = random.Random(9)
    tones = (tone, light(tone, 0.75), light(tone, 0.4), tone, rgb("#FFD98A"))
    x, y, s = place(0, 0.5)
    p.c.save()
    p.c.translate(x, y - 30)
    p.c.scale(1, 0.42)
    for ray in range(18):
        turn = ray * math.pi / 9 + 0.2
        paint = cairo.RadialGradient(0, 0, 60, 0, 0, 205)
        paint.add_color_stop_rgba(0, 1, 0.95, 0.66, 0.42)
        paint.add_color_stop_rgba(1, 1, 0.95, 0.66, 0)
        p.c.move_to(0, 0)
        p.c.arc(0, 0, 205, turn, turn + 0.17)
        p.c.set_source(paint)
        p.c.fill()
    glow(p.c, 0, 0, 205, rgb("#FFE27A"), 0.95)
    p.c.restore()
    for k in range(4):
        for i in range(8):
            x, y, s = place(-0.88 + i * 0.246 + (k % 2) * 0.05, 0.1 + k * 0.27)
            s *= 1.12
            for j in range(3):
                leafy(p, x + dice.uniform(-8, 8), y - j * 11 * s, s * 1.25,
                      dark(rgb("#5DAE5C"), dice.uniform(0, 0.2)))
            high = (38 + dice.uniform(-5, 7)) * s
            p.line([(x, y), (x + 2, y - high)], rgb("#3F8A48"), 3 * s)
            blossom(p, x + 2, y - high, 17 * s * dice.uniform(0.86, 1.08), tones[(i * 2 + k) % 5])
    for a, d, up, r in ((-0.9, 0.2, 62, 9), (0.3, 0.1, 74, 12), (0.86, 0.5, 66, 10), (-0.4, 0.4, 84, 7),
                        (0.62, 0, 86, 7)):
        x, y, s = place(a, d)
        glow(p.c, x, y - up, r * 1.6, rgb("#FFF3B0"), 0.8)
        sparkle(p, x, y - up, r, 0.16)


def empty(p, place):
    """A watering can waits there."""
    x, y, s = place(0.64, 0.66)
    s *= 1.12
    tin = rgb("#7FB3CC")
    p.shape([[x - 42 * s, y - 34 * s], [x - 36 * s, y - 38 * s], [x - 12 * s, y - 14 * s],
             [x - 14 * s, y - 4 * s]], tin, line=1.8)
    p.shape([[x - 46 * s, y - 31 * s], [x - 32 * s, y - 43 * s], (x - 35 * s, y - 34 * s)], light(tin, 0.3),
            line=1.6)
    p.line([(x + 12 * s, y - 32 * s), (x + 32 * s, y - 27 * s), (x + 16 * s, y - 6 * s)], dark(tin, 0.55),
           6 * s)
    p.line([(x + 12 * s, y - 32 * s), (x + 32 * s, y - 27 * s), (x + 16 * s, y - 6 * s)], tin, 3.4 * s)
    p.shape([[x - 16 * s, y - 32 * s], (x, y - 36 * s), [x + 16 * s, y - 32 * s], [x + 18 * s, y],
             (x, y + 4 * s), [x - 18 * s, y]], tin, line=1.8)
    p.line([(x - 16 * s, y - 22 * s), (x, y - 19 * s), (x + 16 * s, y - 22 * s)], GOLD, 3 * s)
    for i in range(8):
        x, y, s = place(-0.8 + i % 4 * 0.28, 0.3 + i // 4 * 0.42)
        p.oval(x, y, 11 * s, 5 * s, light(SOIL, 0.25))
        p.oval(x, y + 0.6, 9 * s, 3.8 * s, dark(SOIL, 0.7))


def locked(p, place):
    c = p.c
    dice = random.Random(12)
    for i in range(34):
        x, y, s = place(dice.uniform(-0.95, 0.95), dice.uniform(0.05, 0.98))
        for k in (-1, 0, 1):
            p.line([(x, y), (x + k * 5 * s, y - dice.uniform(8, 17) * s)], rgb("#7E8F78"), 2.2 * s, 0.9)
    for a, d, r in ((-0.7, 0.7, 11), (0.74, 0.5, 13), (0.5, 0.85, 8), (-0.4, 0.3, 8)):
        x, y, s = place(a, d)
        p.shape([(x - r, y), (x - r * 0.5, y - r * 0.8), (x + r * 0.5, y - r * 0.75), (x + r, y),
                 (x, y + r * 0.3)], rgb("#9AA1AD"), line=1.5)
    posts = [place(a, 0.9) for a in (-0.97, -0.36, 0.36, 0.97)]
    for x, y, s in posts:
        rect(p, x - 4, y - 46, 8, 50, rgb("#A98A6C"), 1.7)
    for (x1, y1, _), (x2, y2, _) in zip(posts, posts[1:]):
        rope = [(x1, y1 - 36), ((x1 + x2) / 2, y1 - 24), (x2, y2 - 36)]
        p.line(rope, dark(rgb("#D9B46A"), 0.55), 6)
        p.line(rope, rgb("#E5C885"), 3.8)
    x, y, s = place(0, 0.9)
    rect(p, x - 31, y - 74, 62, 54, rgb("#C79C6B"), 2)
    rect(p, x - 26, y - 69, 52, 44, light(rgb("#C79C6B"), 0.25), 1)
    c.save()
    c.translate(x - 18, y - 67)
    c.scale(0.36, 0.36)
    lock(p)
    c.restore()


def court(c, season):
    c.save()
    c.translate(0, -74)
    place = Place(c, season)
    p = place.p
    place.sky()
    place.mountains(12, 232)
    place.ground(224, 0)
    for x, y, s in ((130, 262, 66), (330, 256, 56), (516, 258, 62), (700, 256, 56), (890, 262, 68)):
        place.tree(x, y, s, x)
    c.restore()
    # the garden's wall
    rect(p, -10, 168, 1044, 34, PLASTER, 1.8, 0.1)
    for i in range(9):
        rect(p, 20 + i * 122, 164, 9, 40, rgb("#9A6238"), 1.5)
    c.rectangle(-10, 158, 1044, 13)
    grad(c, 0, 158, 0, 171, (0, "#7C8CA8"), (1, "#4E5B78"))
    c.fill()
    for i in range(88):
        p.line([(i * 12, 159), (i * 12, 171)], dark(rgb("#4E5B78"), 0.4), 1.2, 0.7)
    p.line([(-10, 157), (1034, 157)], rgb("#3F4A66"), 5)
    # lawn and stone slabs
    c.rectangle(0, 200, 1024, 376)
    grad(c, 0, 200, 0, 576, (0, place.high), (1, place.low))
    c.fill()
    c.rectangle(0, 200, 1024, 12)
    grad(c, 0, 200, 0, 212, (0, (0.1, 0.2, 0.15), 0.3), (1, (0.1, 0.2, 0.15), 0))
    c.fill()
    dice = random.Random(3)
    for i in range(190):
        x, y = dice.uniform(0, 1024), dice.uniform(210, 572)
        s = 0.6 + (y - 200) / 330
        for k in (-2, 0, 2):
            p.line([(x + k * s, y), (x + k * 1.7 * s, y - 5 * s)], dark(rgb(place.low), 0.12), 1.2 * s, 0.5)
    for line, color in ((7, dark(rgb(place.low), 0.05)), (0, None)):
        p.smooth([[488, 203], (480, 380), [462, 590], [562, 590], (544, 380), [536, 203]])
        if line:
            c.set_source_rgb(*color)
            c.set_line_width(line)
            c.stroke()
        else:
            grad(c, 0, 203, 0, 576, (0, "#F6E8C8"), (1, "#E4CD9E"))
            c.fill()
    for i in range(120):
        y = dice.uniform(208, 574)
        x = 512 + dice.uniform(-1, 1) * (22 + (y - 203) * 0.06)
        p.oval(x, y, 2.2, 1.2, rgb("#CBB282"), 0.7)
    slab = rgb("#D9D6D0")
    for i, (y, dx) in enumerate(((222, 4), (252, -6), (286, 6), (326, -7), (370, 8), (420, -9), (474, 9),
                                 (534, -10))):
        s = 0.72 + i * 0.075
        x, w, h = 512 + dx, 19 * s, 9 * s
        p.shape([(x - w, y), (x - w * 0.55, y - h), (x + w * 0.6, y - h * 0.9), (x + w, y + 1),
                 (x + w * 0.5, y + h), (x - w * 0.6, y + h * 0.95)], slab, line=1.5)
    for i in range(17):
        x = 40 + i * 59 + dice.uniform(-8, 8)
        if abs(x - 512) > 40:
            bush(p, x, 213, dice.uniform(13, 19), rgb(place.low),
                 dice.choice((rgb("#8FA6E8"), rgb("#F7A8BE"), rgb("#FFF3F0"), rgb("#B793E6"))), i)
    for x in (464, 560):
        stone_lantern(p, x, 236, 0.95)
    for i in range(60):
        x, y = dice.uniform(40, 990), dice.uniform(226, 570)
        if abs(x - 512) > 60:
            for k in range(3):
                p.oval(x + dice.uniform(-7, 7), y + dice.uniform(-2, 2), 1.9, 1.5,
                       dice.choice((rgb("#FFF6D8"), rgb("#FFD6E2"), rgb("#FFE27A"))))
    return p


def pergola(p):
    """Wisteria over the whole width."""
    wood = rgb("#8A5A3A")
    for x in (-6, 1002):
        rect(p, x, 60, 28, 520, wood, 2.2, 0.1)
    rect(p, -10, 46, 1044, 15, light(wood, 0.1), 2)
    rect(p, -10, 18, 1044, 12, wood, 2)
    for i in range(15):
        rect(p, 20 + i * 70, 6, 11, 60, light(wood, 0.2), 1.8)
    dice = random.Random(7)
    for i in range(150):
        x = dice.uniform(-10, 1034)
        p.oval(x, dice.uniform(6, 62), dice.uniform(9, 17), dice.uniform(6, 10),
               dark(rgb("#6FB868"), dice.uniform(0, 0.35)))
    for i in range(62):
        x = -6 + i * 16.8 + dice.uniform(-4, 4)
        side = abs(x - 512) / 512
        long = int(6 + 15 * side ** 1.7 + dice.uniform(0, 5))
        for k in range(long):
            part = k / long
            r = 6.6 * (1 - part * 0.72)
            y = 58 + k * 4.6
            p.oval(x + dice.uniform(-1.4, 1.4), y, r, 4.2,
                   dark(mix(rgb("#9C74D0"), rgb("#E6D3F8"), part), 0.12))
            p.oval(x - 1.2 + dice.uniform(-1.4, 1.4), y - 1, r * 0.62, 2.6,
                   mix(rgb("#B793E6"), rgb("#F6ECFF"), part))


def garden(season):
    def draw(c):
        pergola(court(c, season))
        if season == "spring":
            petals(c, 34, 14, 120)
    return draw


def bed_picture(draw, **wood):
    surface, c = canvas(420, 210, 2)
    bed(Pen(c), 210, 78, 160, 342, 376, draw, 32, **wood)
    return surface


SEASONS = ("spring", "summer", "autumn", "winter")
STAGES = (sown, growing, grown)


def jobs():
    return dict.fromkeys([*SEASONS, "beds"]) | {seed["icon_id"]: seed["colour"] for seed in table("seeds")}


def make(out, name, colour):
    folder = out / "pictures/garden"
    if name in SEASONS:
        save_photo(full_screen(garden(name)), folder / f"{name}.png")
    elif name == "beds":
        save(bed_picture(empty), folder / "bed.png", twice=True)
        save(bed_picture(locked, wood=rgb("#9C8670"), soil=rgb("#6E6258")), folder / "bed_locked.png",
             twice=True)
        grow(folder, "bed", "#F7E3A0")
    else:
        grow(folder, f"bed_{name}", colour)


def grow(folder, name, colour):
    for number, stage in enumerate(STAGES, 1):
        def plant(p, place):
            stage(p, place, rgb(colour))
        save(bed_picture(plant), folder / f"{name}_{number}.png", twice=True)
