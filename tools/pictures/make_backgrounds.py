"""Draws the places of the stories; battles are fought there too, so the ground lies open in front.

"AnimateBG/<name>/<name>.png" on 1024 x 576; what stands before heroes is "Foreground/<name>/<name>.png".
The scrolls that can be hung in the home hall are "Backgrounds/<id>/<id>.png"; make_town.py has the town's.
"""
import json
import math
import random

import buildings as b
from carps import carp
from make_home import crow
from make_scenes import floating
from make_title import falling, petal
from motifs import firefly, lantern, torii
from palette import GOLD, INK, WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import HIGH, HORIZON, WIDE, Place, fireflies, size_at, stand
from scenery import blossoms, pagoda
from shapes import Pen, canvas, fill, glow, save, slope, text
from things import THINGS

RED = b.RED


# --- outside

def town(c, season="spring", hour="day", lit=range(8)):
    """The street by the lanterns; the gate of the shrine closes it. `lit`: which of the eight, from afar."""
    place = Place(c, season, hour)
    place.sky()
    with place.land():
        place.mountains()
        for x in range(20, 1024, 74):
            place.tree(x + x % 31, 240, 34, x)
        place.houses(246, 5, 1.35)
        place.ground()
        place.road([(512, 242, 90), (512, 300, 250), (512, 400, 620), (512, 590, 1500)])
        torii(place.p, 512, 252, 92)
        for x, y, s in ((60, 286, 76), (964, 286, 76)):
            place.tree(x, y, s, x)
        for i, (x, y) in enumerate(((404, 262), (362, 280), (306, 304), (232, 336))):
            for j, side in enumerate((x, 1024 - x)):
                place.lantern(side, y, 0.8 + i * 0.28, i * 2 + j in lit)
    place.shine()


def shrine(c):
    """A paved way and stone steps lead up to the gate at dusk."""
    place = Place(c, "spring", "dusk")
    place.sky((600, 132))
    with place.land():
        place.mountains()
        pagoda(c, 720, 240, 80, 5, rgb("#8A4A4A"), rgb("#FFE9B0"))
        place.wood(240, 24, 3)
        place.wood(250, 32, 8, "#3F8060")
        place.ground()
        paved(place)
        steps(place, 206, 300, (84, 193))
        for x, y, s in ((24, 300, 96), (1000, 300, 96)):
            place.tree(x, y, s, x)
        torii(place.p, 512, 212, 132)
        for i, (x, y) in enumerate(((346, 268), (284, 304), (190, 350))):
            for side in (x, 1024 - x):
                place.lantern(side, y, 1 + i * 0.4)
    place.lights += [(690 + i * 30, 214, 16) for i in range(3)]
    place.shine()


def steps(place, top, foot, half, count=8):
    """Up a hill; `half` as wide above and below."""
    p, rise = place.p, foot - top
    p.shape([[512 - half[1] - 130, foot], (512 - half[0] - 90, top + rise * 0.36), (512 - half[0], top - 2),
             (512, top - 5), (512 + half[0], top - 2), (512 + half[0] + 90, top + rise * 0.36),
             [512 + half[1] + 130, foot]], mix(rgb(place.high), rgb(place.low), 0.3), outline=0.25, line=1.6)
    for i in range(count):
        part, below = (i / count) ** 1.3, ((i + 1) / count) ** 1.3
        wide, y, high = half[0] + (half[1] - half[0]) * below, top + rise * part, rise * (below - part)
        b.rect(p, 512 - wide, y, 2 * wide, high, rgb("#8E889C"), 1.4)  # what faces the viewer
        b.rect(p, 512 - wide, y, 2 * wide, high * 0.42, rgb("#DAD5DC"), 1)


def paved(place, far=HORIZON + 8, half=(60, 900)):
    """Slabs that run towards the viewer."""
    c, dice = place.c, random.Random(6)
    rows = [far + (HIGH + 30 - far) * (i / 13) ** 1.9 for i in range(14)]

    def across(part, y):
        return 512 + part * (half[0] + (half[1] - half[0]) * (y - far) / (HIGH - far))
    place.p.shape([[across(-1.06, rows[0]), rows[0]], [across(1.06, rows[0]), rows[0]],
                   [across(1.06, rows[-1]), rows[-1]], [across(-1.06, rows[-1]), rows[-1]]], rgb("#D8D2D6"),
                  line=2)
    for i, (above, below) in enumerate(zip(rows, rows[1:])):
        edges = [-1] + [part / 3.5 + (i % 2) * 0.14 + dice.uniform(-0.04, 0.04) - 0.08
                        for part in range(-3, 4)] + [1]
        for left, right in zip(edges, edges[1:]):
            gap = 0.006
            for part, y in ((left + gap, above + 1), (right - gap, above + 1), (right - gap, below - 1),
                            (left + gap, below - 1)):
                c.line_to(across(part, y), y)
            c.close_path()
            fill(c, mix(rgb("#B9B3C0"), rgb("#9C98AC"), dice.random()))


def river(c, hour="evening"):
    """The ferry's landing, before the red bridge."""
    place = Place(c, "summer", hour)
    place.sky((720, 120), 40)
    with place.land():
        place.mountains(20)
        place.houses(240, 9, 0.9)
        place.wood(246, 16, 4)
        c.save()
        c.rectangle(0, 0, WIDE, 372)
        c.clip()
        place.water(HORIZON + 2, "#CFE6EC", "#5A9AC6")
        c.restore()
        bow(place.p, 700, 268, 430, 56)
        boat(place.p, 250, 330, 1.1)
        place.p.shape([[-20, 352], (200, 340), (500, 352), (800, 340), [1044, 354], [1044, 600], [-20, 600]],
                      rgb("#D8C79A"), line=2)
        c.rectangle(0, 366, WIDE, 210)
        b.grad(c, 0, 346, 0, HIGH, (0, rgb(place.high), 0), (0.12, place.high), (1, place.low))
        c.fill()
        place.grass(384, 200)
        for x, y, s in ((30, 400, 16), (96, 380, 12), (990, 398, 17), (920, 380, 12)):
            b.bush(place.p, x, y, s * 1.6, rgb("#6FB868"), seed=x)
        reeds(place.p, (12, 60, 150, 880, 960, 1012), 372)
        for x in (150, 874):
            place.lantern(x, 392, 1.9)
    place.lights += [(250, 300, 40)]
    place.shine()
    if hour != "day":
        fireflies(c, 26, 250, 420)


def carp_pole(c):
    """By day. The largest carp has swum away."""
    river(c, "day")
    p = Pen(c)
    p.line([(448, 428), (448, 52)], dark(rgb("#9A6A3A"), 0.1), 8)
    p.oval(448, 52, 10, 10, rgb("#F2C14E"))
    b.bush(p, 448, 432, 22, rgb("#6FB868"), seed=4)
    carp(p, 454, 148, 122, rgb("#D9483B"))
    carp(p, 454, 202, 96, rgb("#3F8FC8"))


def on_the_bridge(c):
    """At night, between the red rails; the town's lights lie on the water."""
    place = Place(c, "summer", "night")
    place.sky((300, 104), 42)
    with place.land():
        place.mountains(20)
        place.houses(242, 9, 0.9)
        place.wood(248, 15, 4)
        place.water(HORIZON + 6, "#CFE6EC", "#5A9AC6")
    dice = random.Random(3)
    for _ in range(70):
        x, y = dice.uniform(0, WIDE), dice.uniform(254, 420)
        place.p.oval(x, y, dice.uniform(6, 20), 1.4, rgb("#FFC56B"), dice.uniform(0.15, 0.5))
    place.shine()
    with place.land():
        deck(place)
    place.shine()
    for y, reach in ((300, 150), (380, 330), (520, 520)):  # lamplight on the planks
        c.save()
        c.translate(512, y)
        c.scale(1, 0.3)
        glow(c, 0, 0, reach, rgb("#FFC27A"), 0.34)
        c.restore()


def deck(place):
    """Rises a little and comes down towards the viewer."""
    c, p, wood = place.c, place.p, rgb("#E0B080")

    def across(part, y):
        return 512 + part * (96 + (y - 262) * 2.5)
    rows = [262 + 330 * (i / 15) ** 1.7 for i in range(16)]
    p.shape([[across(-1.06, 262), 262], (512, 254), [across(1.06, 262), 262], [across(1.06, 600), 600],
             [across(-1.06, 600), 600]], dark(RED, 0.2), line=2)
    for i, (above, below) in enumerate(zip(rows, rows[1:])):
        p.shape([[across(-1, above), above], [across(1, above), above], [across(1, below), below],
                 [across(-1, below), below]], mix(wood, dark(wood, 0.2), i % 3 / 2), line=1.6, shade=0.1)
        for side in (-0.9, 0.9):
            p.oval(across(side, (above + below) / 2), (above + below) / 2, 1 + i * 0.2, 0.8 + i * 0.12, dark(wood, 0.7))
    posts = [262 + 330 * (i / 6) ** 1.9 for i in range(7)]
    for side in (-1, 1):
        for up, wide in ((0.34, 0.05), (0.19, 0.035)):
            ends = [(across(side, y), y - up * (96 + (y - 262) * 1.3), wide * (96 + (y - 262) * 1.3))
                    for y in (262, 620)]
            (x1, y1, w1), (x2, y2, w2) = ends
            p.shape([[x1, y1 - w1], [x2, y2 - w2], [x2, y2 + w2], [x1, y1 + w1]], RED, line=2)
            p.line([(x1, y1 - w1 * 0.5), (x2, y2 - w2 * 0.5)], light(RED, 0.35), 1.6, 0.6)
        for i, y in enumerate(posts):
            size = 96 + (y - 262) * 1.3
            x = across(side, y)
            b.rect(p, x - size * 0.045, y - size * 0.42, size * 0.09, size * 0.44, RED, 2)
            p.oval(x, y - size * 0.45, size * 0.07, size * 0.065, dark(GOLD, 0.55))
            p.oval(x, y - size * 0.45, size * 0.056, size * 0.052, GOLD)
            if i in (0, 2, 4):
                lamp = size * 0.011
                p.line([(x, y - size * 0.5), (x, y - size * 0.72)], dark(b.WOOD, 0.4), size * 0.03)
                lantern(p, x, y - size * 0.72 - 8 * lamp, 0.36 * lamp)
                place.lights.append((x, y - size * 0.72, size * 0.62))


def reeds(p, xs, y):
    for i, x in enumerate(xs):
        for k in range(7):
            high = 44 + (i * 7 + k * 11) % 26
            p.line([(x + k * 6 - 18, y + 14), (x + k * 8 - 24, y - high * 0.5), (x + k * 10 - 32, y - high)],
                   rgb("#5F9A5A"), 3)


def bow(p, x, y, wide, high):
    """A red bridge seen from the side."""
    def arch(part, up):
        return x + wide * (part - 0.5), y - high * math.sin(math.pi * part) * 0.8 - up
    steps = [i / 10 for i in range(11)]
    for part in (0.2, 0.4, 0.6, 0.8):
        ax, ay = arch(part, 0)
        b.rect(p, ax - 5, ay, 10, y + 30 - ay, dark(RED, 0.3), 1.6)
    p.shape([*(arch(s, 0) for s in steps), *((ax, ay + 12) for ax,
                                             ay in (arch(s, 0) for s in reversed(steps)))],
            RED, line=2)
    for up in (26, 14):
        p.line([arch(s, up) for s in steps], dark(RED, 0.5), 6)
        p.line([arch(s, up) for s in steps], RED, 4)
    for s in steps:
        ax, ay = arch(s, 0)
        b.rect(p, ax - 3.5, ay - 32, 7, 34, RED, 1.4)
        p.oval(ax, ay - 34, 4.5, 4, GOLD)


def boat(p, x, y, s):
    p.c.save()
    p.c.translate(x, y)
    p.c.scale(s, s)
    p.line([(58, -6), (74, -70)], rgb("#8A5A3A"), 4)
    lantern(p, 74, -66, 0.5)
    p.shape([[-78, -12], (-30, -2), (30, -2), [82, -16], (60, 14), (-50, 14)], rgb("#9A6238"), line=2.4)
    p.line([(-70, -8), (-30, 2), (30, 2), (74, -10)], light(rgb("#9A6238"), 0.4), 3)
    p.c.restore()


def lanterns(c):
    """Eight lanterns burn by the bridge. A ninth stands a little apart."""
    place = Place(c, "spring", "night")
    place.sky((210, 110), 38)
    with place.land():
        place.mountains(30)
        place.wood(244, 26, 12)
        place.ground()
        place.road([(800, 242, 70), (804, 290, 130), (850, 390, 190), (1000, 590, 330)], "#8FB4C0")  # a brook
        place.road([(640, 242, 40), (630, 290, 100), (540, 390, 280), (380, 590, 860)], "#D9CBB0")
        bow(place.p, 800, 262, 250, 34)
        for x, y, s in ((40, 300, 96), (980, 316, 88)):
            place.tree(x, y, s, x)
        for i in range(8):
            place.lantern(150 + i * 62, 262 + (i % 2) * 10 + i * 2, 1.25)
        place.lantern(920, 350, 2.3)
    place.shine()
    fireflies(c, 10, 260, 400)


def hill(c):
    """Flowers to the horizon, and the town below."""
    place = Place(c, "spring", "day")
    place.sky()
    with place.land():
        place.mountains(8)
        place.houses(238, 3, 0.5)
        place.water(HORIZON - 4, "#CFEAF2", "#7FC0DC")
        place.p.shape([[-20, 262], (200, 244), (512, 252), (820, 238), [1044, 258], [1044, 600], [-20, 600]],
                      rgb(place.high), line=2)
        place.ground(262, 320)
        dice = random.Random(8)
        for row in range(6):
            y = 274 + row * 14 + row * row * 2
            for i in range(70 - row * 6):
                x, s = dice.uniform(0, WIDE), size_at(y) * dice.uniform(2, 3.2)
                if abs(x - 512) > 90 + row * 40:
                    place.p.oval(x, y + dice.uniform(-4, 4), s, s * 0.8,
                                 rgb(("#F58AAE", "#FFD75E", "#B793E6", "#FFFFFF", "#F27A6A", "#8FA6E8")[row]))
        place.tree(880, 300, 110, 5)
        place.tree(96, 290, 80, 7)


def misty(c):
    """A valley between two ridges; somewhere a bell rings."""
    place = Place(c, "summer", "mist")
    place.sky()
    with place.land():
        place.mountains(4, 200)
        place.wood(216, 18, 3, "#7FA598")
    place.veil(150, 250, 0.8)
    with place.land():
        place.houses(250, 21, 1.0)
        place.ground(246, 160)
        for row in range(3):
            for i in range(8):
                x, y, s = 60 + i * 130 - row * 26, 268 + row * 17, 1 + row * 0.16
                place.p.shape([[x, y], [x + 96 * s, y], [x + 86 * s, y + 12 * s], [x - 14 * s, y + 12 * s]],
                              rgb("#BFE0E4"), line=1.4)
        for i, x in enumerate((20, 52, 84, 940, 972, 1006)):
            bamboo(place.p, x, 420 - i % 3 * 30, 330)
    place.veil(220, 340, 0.5)
    place.veil(400, 620, 0.35)


def bamboo(p, x, y, high):
    tone = rgb("#7FB068")
    for k in range(8):
        top = y - high * (k + 1) / 8
        b.rect(p, x - 6, top, 12, high / 8 - 2, mix(tone, rgb("#A8CC7A"), k / 8), 1.6)
    for k in range(3, 8):
        for side in (-1, 1):
            at = y - high * k / 8
            p.shape([[x, at], (x + side * 22, at - 14), [x + side * 50, at + 4], (x + side * 22, at - 2)],
                    tone, line=1.2)


def forest(c):
    place = Place(c, "summer", "day")
    place.sky()
    with place.land():
        place.wood(236, 44, 3, "#8FC49A")
        place.wood(250, 52, 8, "#5FA476")
        place.ground(244, 300, "#9CCB84", "#3F7F52")
        place.road([(540, 246, 40), (500, 290, 110), (530, 380, 320), (512, 590, 880)], "#D6C08E")
        for x, wide in ((-6, 70), (120, 44), (222, 28), (800, 30), (906, 46), (1030, 74)):
            trunk(place.p, x, wide)
        for i, x in enumerate((60, 180, 300, 740, 850, 970)):
            b.bush(place.p, x, 300 + i % 3 * 22, 26, rgb("#58A860"), rgb("#F7F0D0"), i)
    for i in range(5):
        c.move_to(420 + i * 70, -10)
        for x, y in ((470 + i * 70, -10), (330 + i * 110, 420), (220 + i * 110, 420)):
            c.line_to(x, y)
        fill(c, slope((1, 1, 0.8, 0.22), (1, 1, 0.8, 0), 0, 420))


def trunk(p, x, wide):
    foot = 250 + wide * 1.6
    p.shape([[x - wide * 0.5, -10], (x - wide * 0.42, 150), [x - wide * 0.8, foot], (x, foot - 8),
             [x + wide * 0.8, foot],
             (x + wide * 0.42, 150), [x + wide * 0.5, -10]], rgb("#7A5440"), line=2.4)
    for k in (-0.2, 0.1):
        p.line([(x + wide * k, 10), (x + wide * (k + 0.06), 120), (x + wide * k, foot - 20)],
               dark(rgb("#7A5440"), 0.4),
               2, 0.6)
    blossoms(p.c, x, -6, wide * 2.4, int(x), rgb("#58A860"))


# --- below the ground

def cave(c, stone, ground, things, light_color):
    """Walls of rock around an open floor; `things` are (name, tone, x, y, size)."""
    p, dice = Pen(c), random.Random(7)
    b.grad(c, 0, 0, 0, HIGH, (0, dark(rgb(stone), 0.75)), (0.42, dark(rgb(stone), 0.35)),
           (1, dark(rgb(stone), 0.6)))
    c.paint()
    glow(c, 512, 220, 420, rgb(light_color), 0.5)
    for depth, (high, tone) in enumerate(((210, 0.3), (130, 0.5), (50, 0.68))):
        points = [[-20, -20], [1044, -20]]
        inner = []
        for i in range(17):
            part = i / 16
            x = 1044 - part * 1064
            y = high * (0.35 + abs(part - 0.5) ** 2 * 5) + dice.uniform(-16, 16)
            inner.append((x, y + (26 if i % 3 == 0 else 0)))
        p.shape(points + inner, dark(rgb(stone), tone), line=2.4)
    c.rectangle(0, HORIZON + 6, WIDE, HIGH)
    b.grad(c, 0, HORIZON, 0, HIGH, (0, dark(rgb(ground), 0.1)), (1, dark(rgb(ground), 0.5)))
    c.fill()
    for _ in range(90):
        x, y = dice.uniform(0, WIDE), HORIZON + 12 + (HIGH - HORIZON) * dice.random()
        s = size_at(y) * dice.uniform(3, 9)
        p.oval(x, y, s * 1.6, s * 0.6, mix(rgb(ground), dark(rgb(stone), 0.4), dice.random()), 0.5)
    for side in (0, 1):
        edge = [[-20, 200], (60, 214), (130, 250), (170, 300), (110, 360), (40, 420), [-20, 470]]
        p.shape([type(q)((1024 - q[0] if side else q[0], q[1])) for q in edge], dark(rgb(stone), 0.45),
                line=2.4)
    for name, tone, x, y, size in things:
        glow(c, x, y - size * 0.4, size * 1.3, light(rgb(tone), 0.2), 0.45)
        c.save()
        c.translate(x - size / 2, y - size)
        c.scale(size / 100, size / 100)
        THINGS[name](p, rgb(tone))
        c.restore()


def mine(c):
    cave(c, "#8A6A52", "#A8845E", [("ore", "#F2C14E", 96, 330, 100), ("ore", "#8FB0DE", 176, 300, 66),
                                  ("ore", "#F2C14E", 930, 336, 110), ("ingot", "#6C98F0", 850, 300, 54)],
         "#FFC98A")
    p, wood = Pen(c), rgb("#8C5A38")
    for wide, high, y in ((150, 130, 250), (330, 230, 300)):
        for side in (-1, 1):
            b.rect(p, 512 + side * wide - 9, y - high, 18, high, wood, 2)
        b.rect(p, 512 - wide - 24, y - high - 14, wide * 2 + 48, 18, light(wood, 0.1), 2)
    for side in (-1, 1):  # rails
        for tone, width in ((INK, 9), (rgb("#AEB6C8"), 5)):
            p.line([(512 + side * 12, 250), (512 + side * 190, 590)], tone, width)
    for i in range(9):
        y = 262 + i * i * 4.4
        half = 20 + (y - 250) * 0.64
        p.line([(512 - half, y), (512 + half, y)], dark(wood, 0.2), 4 + i)
    for side in (-1, 1):
        glow(c, 512 + side * 330, 110, 120, rgb("#FFC56B"), 0.7)
        lantern(p, 512 + side * 330, 92, 0.68)


def crystals(c):
    cave(c, "#5A5A9A", "#7A7AB8", [("crystal", "#58B7E8", 90, 340, 130), ("crystal", "#8E6BF0", 180, 310, 90),
                                  ("crystal", "#58B7E8", 940, 346, 140), ("crystal", "#B48CF0", 850, 306, 84),
                                  ("crystal", "#8E6BF0", 400, 250, 46), ("crystal", "#58B7E8", 640, 250, 50)],
         "#8FC8FF")


# --- inside

def room(c, wall, floor, hour="day"):
    """A wide hall of wood with paper screens, and boards that run towards the viewer."""
    p = Pen(c)
    b.rect(p, -10, -10, 1044, 270, rgb(wall), 0, 0.2, 0)
    for i in range(8):
        x = 22 + i * 124
        b.rect(p, x, 62, 112, 176, b.LIT if hour != "day" else rgb("#FFF6DF"), 2, 0.1)
        for k in range(1, 4):
            p.line([(x + k * 28, 62), (x + k * 28, 238)], b.WOOD, 2)
        for k in range(1, 5):
            p.line([(x, 62 + k * 35), (x + 112, 62 + k * 35)], b.WOOD, 2)
    b.rect(p, -10, 44, 1044, 18, dark(b.WOOD, 0.15), 2)
    b.rect(p, -10, 236, 1044, 12, dark(b.WOOD, 0.25), 2)
    for i in range(5):
        b.rect(p, i * 248 + 6, -10, 20, 262, dark(b.WOOD, 0.1), 2.2)
    c.rectangle(0, 248, WIDE, HIGH)
    b.grad(c, 0, 248, 0, HIGH, (0, dark(rgb(floor), 0.2)), (0.2, floor), (1, dark(rgb(floor), 0.3)))
    c.fill()
    for i in range(-30, 31):
        p.line([(512 + i * 34, 248), (512 + i * 118, 590)], dark(rgb(floor), 0.45), 1.6, 0.5)
    for i in range(8):  # light that falls through the screens
        x = 78 + i * 124
        for point in ((x - 50, 249), (x + 50, 249), (512 + (x + 62 - 512) * 1.9, 430),
                      (512 + (x - 62 - 512) * 1.9, 430)):
            c.line_to(*point)
        c.close_path()
        fill(c, slope((1, 0.96, 0.8, 0.16), (1, 0.96, 0.8, 0), 249, 430))
    return p


def dojo(c):
    p = room(c, "#D9B98A", "#C48A56")
    b.rect(p, 430, 70, 164, 150, rgb("#FBF3DF"), 2.4)
    for i, sign in enumerate("灯心"):
        text(c, sign, 512, 112 + i * 66, 58, rgb("#2B1607"), 0.5, True, "Noto Serif CJK JP")
    for side in (-1, 1):  # weapons on the wall
        x = 512 + side * 246
        b.rect(p, x - 66, 200, 132, 10, b.WOOD, 2)
        for i in range(5):
            a = x - 52 + i * 26
            p.line([(a, 216), (a, 92 + i % 2 * 14)], dark(b.WOOD, 0.5), 8)
            p.line([(a, 216), (a, 92 + i % 2 * 14)], rgb(("#D9A86A", "#C98A4A")[i % 2]), 5)
            p.line([(a - 5, 178), (a + 5, 178)], INK, 3)
    stand(c, "drum", "#C4392F", 90, 330, 130)
    stand(c, "armour", "#3A4675", 938, 330, 130)


def vault(c):
    p = room(c, "#B98A6A", "#A8744A", "night")
    glow(c, 512, 160, 460, rgb("#FFC56B"), 0.35)
    for side in (-1, 1):
        for i, (x, y, size) in enumerate(((250, 268, 74), (330, 286, 96), (440, 326, 130))):
            stand(c, "chest", ("#A0603A", "#8A4B32", "#B5734A")[i], 512 + side * x, y, size)
    for x, y, size in ((180, 352, 60), (130, 372, 48), (850, 350, 60), (904, 376, 50)):
        stand(c, "coin", "#F2C14E", x, y, size)
    for x in (300, 724):
        glow(c, x, 70, 110, rgb("#FFC56B"), 0.7)
        lantern(p, x, 54, 0.72)


def studio(c):
    p = room(c, "#C9A98A", "#B07A50")
    for side in (-1, 1):
        x = 512 + side * 330
        b.rect(p, x - 120, 90, 240, 146, dark(b.WOOD, 0.2), 2.4)
        for row in range(3):
            b.rect(p, x - 112, 98 + row * 46, 224, 38, rgb("#5A3A2C"), 1.4)
            for i in range(6):
                c.save()
                c.translate(x - 108 + i * 37, 98 + row * 46)
                c.scale(0.36, 0.36)
                THINGS[("stone", "powder")[(row + i) % 2]](p,
                                                           rgb(("#C8B8A0", "#C4392F", "#F2C14E",
                                                                "#8E6BF0")[(i + row) % 4]))
                c.restore()
    stand(c, "desk", "#8A4B32", 120, 346, 150)
    stand(c, "bench", "#A0603A", 900, 346, 150)


def castle(c):
    """The lord's hall: mats up to the raised place before golden walls."""
    p, lacquer, gold = Pen(c), rgb("#3A2230"), rgb("#F0CB6E")
    b.rect(p, -10, -10, 1044, 290, dark(gold, 0.1), 0, 0.2, 0)
    for i in range(-4, 5):  # the coffered ceiling
        p.line([(512 + i * 150, 46), (512 + i * 260, -20)], lacquer, 7)
    b.rect(p, -10, 0, 1044, 8, lacquer, 0)
    b.rect(p, -10, 42, 1044, 18, lacquer, 2)
    for i in range(10):
        x = 6 + i * 102.4
        b.rect(p, x, 60, 99, 186, gold, 2, 0.1)
        b.rect(p, x + 6, 68, 87, 170, light(gold, 0.3), 1, 0.12)
        p.oval(x + (86 if i % 2 == 0 else 14), 164, 5, 6, dark(rgb("#8A2F38"), 0.2))
        p.oval(x + (86 if i % 2 == 0 else 14), 164, 3.4, 4.4, GOLD)
    old_pine(p, 512, 238)
    for x in (0, 150, 874, 1024):
        b.rect(p, x - 8, -10, 16, 258, lacquer, 2)
    b.rect(p, 150, 236, 724, 26, lacquer, 2)  # the raised place
    b.rect(p, 150, 232, 724, 8, rgb("#CFC988"), 1.6)
    mats(c)
    stand(c, "armour", "#A63A44", 224, 246, 112)
    stand(c, "armour", "#3A4675", 800, 246, 112)
    for x in (92, 932):
        glow(c, x, 196, 150, rgb("#FFC56B"), 0.6)
        b.rect(p, x - 3, 214, 6, 92, lacquer, 1.6)
        b.rect(p, x - 24, 304, 48, 7, lacquer, 1.6)
        b.rect(p, x - 17, 160, 34, 56, b.LIT, 2)
        for y in (178, 197):
            p.line([(x - 17, y), (x + 17, y)], lacquer, 1.6)


def old_pine(p, x, y):
    """Painted over the doors."""
    bark, leaves = rgb("#8A5A3E"), rgb("#4F9A72")
    for branch, wide in (([(-40, 0), (-14, -50), (-34, -92), (0, -130)], 17), ([(-26, -84), (-120, -96), (-214, -76)], 9),
                         ([(-16, -58), (90, -72), (206, -58)], 9), ([(-8, -120), (90, -136), (160, -126)], 7)):
        points = [(x + dx, y + dy) for dx, dy in branch]
        p.line(points, dark(bark, 0.5), wide + 3)
        p.line(points, bark, wide)
    for dx, dy, s in ((-214, -86, 1.2), (-140, -108, 1.3), (-60, -142, 1.2), (20, -154, 1.4), (110, -148, 1.2), (170, -134, 1),
                      (96, -84, 1.2), (200, -70, 1.3), (-250, -66, 0.9)):
        for tone, off in ((dark(leaves, 0.4), 3), (leaves, 0), (light(leaves, 0.3), -5)):
            for ox, r in ((-20, 17), (20, 17), (0, 24)):
                less = 0.7 if off < 0 else 1
                p.oval(x + dx + ox * s * less, y + dy + off, r * s * less, r * 0.5 * s * less, tone)


def mats(c):
    """They run towards the viewer."""
    p, straw, cloth = Pen(c), rgb("#CFC988"), rgb("#2F5A4A")
    rows = [262 + 330 * (i / 6) ** 1.5 for i in range(7)]

    def across(part, y):
        return 512 + part * (170 + (y - 262) * 0.62)
    for i, (above, below) in enumerate(zip(rows, rows[1:])):
        for k in range(-5, 5):
            tone = mix(straw, dark(straw, 0.09), (i + k) % 2)
            corners = [[across(k, above), above], [across(k + 1, above), above], [across(k + 1, below), below],
                       [across(k, below), below]]
            p.shape(corners, tone, line=1.4, shade=0.08)
            for part in (k + 0.03, k + 0.97):
                p.line([(across(part, above), above), (across(part, below), below)], cloth, 3 + i)
            for n in range(1, 9):
                y = above + (below - above) * n / 9
                p.line([(across(k + 0.06, y), y), (across(k + 0.94, y), y)], dark(tone, 0.25), 0.8, 0.5)


SCENES = {
    "bg_town": town, "bg_shrine": shrine, "bg_river": river, "bg_lantern": lanterns, "bg_hill": hill,
    "bg_mist": misty, "bg_forest": forest, "bg_mine": mine, "bg_cave": crystals, "bg_dojo": dojo,
    "bg_vault": vault, "bg_studio": studio,
    "bg_night": lambda c: town(c, hour="night"), "bg_red": lambda c: town(c, hour="red night", lit=(2, 5, 6)),
    "bg_moonless": lambda c: town(c, hour="no moon", lit=()), "bg_starry": lambda c: town(c, hour="no moon"),
    "bg_carps": carp_pole, "bg_bridge": on_the_bridge, "bg_castle": castle,
}


# --- what moves in the air: the movie "<name>/<name>" with the clips "<name>_under" and "<name>_over"

AIR = {"bg_town": "petal", "bg_shrine": "petal", "bg_night": "petal", "bg_red": "petal", "bg_hill": "petal",
       "bg_lantern": "firefly",
       "bg_river": "firefly", "bg_forest": "firefly", "bg_cave": "firefly"}


def spark():
    surface, c = canvas(48, 48)
    firefly(c, 24, 24, 24, 2.4)
    return surface


def glimmer(dice):
    """A firefly lights up and goes out."""
    frames, x, y = dice.randint(150, 330), dice.uniform(-490, 490), dice.uniform(-60, 200)
    keys = {1: 0, frames // 4: 0.9, frames // 2: 0.5, frames * 3 // 4: 0.9, frames: 0}
    path = {str(frame): {"at": [round(x + dice.uniform(-26, 26), 1), round(y + dice.uniform(-20, 14), 1)],
                         "alpha": alpha} for frame, alpha in keys.items()}
    return {"frames": frames, "parts": [{"picture": "firefly.png", "blend": "add", "keys": path}]}


def drop():
    surface, c = canvas(8, 64)
    c.rectangle(3, 0, 2, 64)
    fill(c, slope((0.86, 0.93, 1, 0), (0.86, 0.93, 1, 0.9), 0, 64))
    return surface


def pouring(dice):
    """A drop that has begun to fall before one looks, and falls again and again."""
    top, bottom, frames, x = -330, 330, dice.randint(20, 32), round(dice.uniform(-500, 560))
    seen = dice.randint(3, frames - 3)  # frames until it is below for the first time
    way = (bottom - top) / (frames - 1)
    keys = {1: bottom - way * (seen - 1), seen: bottom, seen + 1: top, frames: top + way * (frames - seen - 1)}
    path = {str(frame): {"at": [x, round(y, 1)], "alpha": 0.6} for frame, y in keys.items()}
    return {"frames": frames, "parts": [{"picture": "rain.png", "keys": path}]}


def air(folder, name, kind):
    dice = random.Random(name)
    one, count = {"petal": (falling, 16), "firefly": (glimmer, 20), "rain": (pouring, 80)}[kind]
    clips = {f"{kind}{i}": one(dice) for i in range(count)}
    clips[f"{name}_over"] = {"frames": 1, "parts": [{"clip": clip} for clip in clips]}
    clips[f"{name}_under"] = {"frames": 1, "parts": []}
    save({"petal": petal, "firefly": spark, "rain": drop}[kind](), folder / f"{kind}.png")
    movie = {"frames": 1, "clips": clips, "parts": []}
    (folder / f"{name}.bytes").write_text(json.dumps(movie, indent=1) + "\n")


# --- scrolls for the home hall

def view(season, hour):
    """The town's shrine; the middle is free for a hero."""
    def draw(c):
        place = Place(c, season, hour)
        place.sky((640, 110), 46)
        with place.land():
            place.mountains(12)
            pagoda(c, 250, 262, 136, 5, rgb("#B5493A"), rgb("#FFF0C0"))
            place.houses(246, 7, 0.8)
            place.ground(244, 220)
            place.road([(560, 246, 60), (540, 300, 170), (512, 400, 420), (512, 590, 1100)])
            torii(place.p, 560, 262, 130)
            for x, y, s in ((60, 330, 120), (964, 330, 128), (850, 268, 70), (400, 262, 54)):
                place.tree(x, y, s, x)
            for x, y, size in ((470, 280, 1.0), (650, 280, 1.0), (330, 330, 1.5), (740, 330, 1.5)):
                place.lantern(x, y, size)
        place.lights += [(250 + dx, 250 - dy, 26) for dx,
                         dy in ((-27, 4), (0, 4), (27, 4), (0, 44), (0, 80))]
        place.shine()
        if season == "summer":
            fireflies(c, 16, 260)
        place.fall(40)
    return draw


def lanterns_adrift(c):
    river(c, "dusk")
    for x, y, size in ((420, 316, 0.7), (520, 330, 0.8), (620, 318, 0.7), (360, 344, 1), (580, 350, 1.05),
                       (800, 340, 0.9), (700, 356, 1.1)):
        floating(c, x, y, size)


SCROLLS = {"32010001": view("spring", "night"), "3203004": lanterns_adrift}


# --- before the heroes

def light_dots():
    surface, c = canvas(1024, 400, 2)
    fireflies(c, 46, 20, 380)
    return surface


def oil_can():
    surface, c = canvas(300, 300, 2)
    glow(c, 150, 150, 150, rgb("#FFE9B0"), 0.85)
    p, tin = Pen(c), rgb("#C98A3A")
    p.line([(196, 142), (244, 150), (204, 204)], dark(tin, 0.55), 13)
    p.line([(196, 142), (244, 150), (204, 204)], tin, 8)
    p.shape([[112, 160], [60, 96], [50, 102], [100, 206]], tin, line=4)
    p.shape([[104, 132], (150, 120), [200, 132], [212, 224], (150, 238), [92, 224]], tin, line=4)
    p.shape([[126, 124], (150, 92), [176, 124], (150, 130)], light(tin, 0.2), line=4)
    p.oval(150, 96, 8, 8, GOLD)
    p.line([(108, 160), (150, 170), (200, 160)], WHITE, 5, 0.5)
    p.oval(46, 122, 6, 9, rgb("#FFD75E"))
    return surface


def navigator():
    """The same bird that guides the player."""
    surface, c = canvas(300, 300, 2)
    glow(c, 150, 150, 150, rgb("#FFE9B0"), 0.85)
    c.translate(34, 38)
    c.scale(0.5, 0.5)
    c.set_source_surface(crow(2))
    c.paint()
    return surface


def other_navigator():
    """That of the town beyond the gate: every inch a crow."""
    surface, c = canvas(300, 300, 2)
    glow(c, 150, 150, 150, rgb("#FFE9B0"), 0.85)
    p, coat, scarf = Pen(c), rgb("#343B52"), rgb("#3F7FB5")
    for x in (146, 172):
        p.line([(x, 222), (x - 2, 252), (x - 16, 256)], rgb("#5A5F73"), 6)
        p.line([(x - 2, 252), (x + 10, 257)], rgb("#5A5F73"), 5)
    p.shape([(196, 168), [266, 226], [246, 234], [252, 246], [224, 238], (176, 208)], dark(coat, 0.25), line=4)  # the tail
    p.shape([(118, 108), (158, 96), (204, 138), (214, 196), (172, 230), (126, 214), (108, 160)], coat, line=4)
    p.shape([(150, 140), (196, 146), (226, 190), [236, 222], [208, 216], [196, 226], (156, 194)], dark(coat, 0.25), line=4)
    p.shape([(104, 72), (136, 50), (168, 72), (168, 112), (134, 126), (102, 106)], coat, line=4)
    p.shape([[134, 54], [144, 34], [150, 50], [164, 40], [162, 64]], coat, line=3)
    p.shape([[108, 74], (74, 80), [40, 104], [72, 102], [106, 104]], rgb("#565C70"), line=4)
    p.line([[48, 101], (78, 92), [106, 90]], INK, 2.5)
    p.oval(130, 82, 11, 12, INK)
    p.oval(130, 82, 9, 10, WHITE)
    p.oval(127, 83, 5, 7, INK)
    p.oval(125, 80, 2, 2, WHITE)
    p.shape([[106, 112], (138, 126), [172, 108], [174, 122], (138, 142), [106, 126]], scarf, line=3)
    p.shape([[152, 130], [168, 126], [178, 162], [160, 166]], scarf, line=3)
    return surface


FORES = {"fore_fireflies": light_dots, "fore_kaakun": navigator, "fore_karasu": other_navigator,
         "fore_oilcan": oil_can}


def jobs():
    return dict.fromkeys([*SCENES, *FORES, *SCROLLS])


def make(out, name, _):
    if name in SCENES:
        folder = out / f"bundles/AnimateBG/{name}"
        save_photo(full_screen(SCENES[name]), folder / f"{name}.png")
        if name in AIR:
            air(folder, name, AIR[name])
    elif name in SCROLLS:
        save_photo(full_screen(SCROLLS[name]), out / f"bundles/Backgrounds-{name}/{name}.png")
    else:
        save(FORES[name](), out / f"bundles/Foreground/{name}/{name}.png", twice=True)
