"""Draws the town: its land in four seasons, and its seven buildings.

bundles/Backgrounds-<scroll>/<scroll>   the land, 1024 x 576, without buildings: the scroll that hangs there
pictures/town/
    <building>_1, _2, _3                small, grown, splendid; 320 x 240, their ground 16 from below
    <building>_work                     under scaffolding
    ..._snow                            each of them in winter
    bell                                something waits in that building
    hours                               night turns into day: time that need not be waited for; 456 x 112
Buildings are history, worship, pavilion, garden, strategy, smithy and storage. SPOTS tells where each one's
ground lies on the land.
"""
import math
import random

import cairo

import buildings as b
from motifs import sparkle, stone_lantern, torii
from palette import GOLD, WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import WIDE, Place
from shapes import Pen, box, canvas, ellipse, fill, glow, save, stroke

SPOTS = {"worship": (512, 240), "history": (206, 276), "pavilion": (826, 280), "garden": (164, 458),
         "strategy": (396, 436), "smithy": (664, 438), "storage": (894, 456)}
SIZES = {"worship": 1.1, "history": 1.16, "pavilion": 1.06, "garden": 1.02, "strategy": 1, "smithy": 1.1,
         "storage": 1.16}
WIDE_HOUSE, HIGH_HOUSE, BELOW = 320, 240, 16
LANDS = {"32020001": "spring", "32020000": "summer", "32020002": "autumn", "32020003": "winter"}


# --- the land

SQUARES = ((514, 344, 80, 22), (524, 490, 104, 34))
UP, FLAT = True, False  # how a road runs, so that its width is measured across
ROADS = (
    ([(512, 270), (512, 310), (514, 370), (522, 440), (524, 540)],
     [(50, UP), (54, UP), (62, UP), (76, UP), (92, UP)]),
    ([(206, 288), (236, 316), (330, 334), (512, 344)], [(-40, UP), (-34, UP), (22, FLAT), (26, FLAT)]),
    ([(826, 296), (790, 322), (690, 338), (512, 346)], [(44, UP), (36, UP), (22, FLAT), (26, FLAT)]),
    ([(164, 484), (260, 497), (400, 499), (524, 492)], [(20, FLAT), (30, FLAT), (30, FLAT), (36, FLAT)]),
    ([(894, 484), (800, 497), (650, 499), (524, 492)], [(20, FLAT), (30, FLAT), (30, FLAT), (36, FLAT)]),
)


def paths(place):
    """All edges first, so that the roads run into each other."""
    c, p = place.c, place.p
    edge = dark(rgb(place.low), 0.12)
    sand = ("#FFFFFF", "#E2E8F2") if place.season == "winter" else ("#F4E3BC", "#E5CB98")
    shapes = []
    for points, widths in ROADS:
        left = [(x - w / 2, y) if up else (x, y - w / 2) for (x, y), (w, up) in zip(points, widths)]
        right = [(x + w / 2, y) if up else (x, y + w / 2) for (x, y), (w, up) in zip(points, widths)]
        shapes.append([list(left[0]), *left[1:-1], list(left[-1]), list(right[-1]), *right[1:-1][::-1],
                       list(right[0])])
    for x, y, rx, ry in SQUARES:
        p.oval(x, y, rx + 3, ry + 3, edge)
    for shape in shapes:
        p.smooth(shape)
        p.stroke(edge, 6)
    for shape in shapes:
        p.smooth(shape)
        b.grad(c, 0, 260, 0, 530, (0, sand[0]), (1, sand[1]))
        c.fill()
    for x, y, rx, ry in SQUARES:
        ellipse(c, x, y, rx, ry)
        b.grad(c, 0, 260, 0, 530, (0, sand[0]), (1, sand[1]))
        c.fill()
    dice = random.Random(8)
    for _ in range(90):
        p.oval(dice.uniform(484, 560), dice.uniform(300, 510), 2.4, 1.3, dark(rgb(sand[1]), 0.2), 0.6)


def river(place):
    c, p, dice = place.c, place.p, random.Random(2)
    p.smooth([[-10, 528], (160, 521), (380, 531), (560, 526), (760, 532), (900, 523), [1034, 528],
              [1034, 590],
              [-10, 590]])
    c.set_source_rgb(*rgb("#D8C79A"))
    c.set_line_width(9)
    c.stroke_preserve()
    b.grad(c, 0, 520, 0, 576, (0, "#B4E2EC"), (0.4, "#7AC2DD"), (1, "#4C93C2"))
    c.fill()
    for _ in range(30):
        x, y, w = dice.uniform(0, WIDE), dice.uniform(540, 574), dice.uniform(12, 44)
        p.line([(x, y), (x + w / 2, y - 1.2), (x + w, y)], WHITE, 1.5, dice.uniform(0.25, 0.6))
    for _ in range(70):
        x, r = dice.uniform(0, WIDE), dice.uniform(3, 9)
        if abs(x - 524) > 64:
            p.oval(x, 527 + dice.uniform(-5, 4), r, r * 0.6,
                   mix(rgb("#B7BEC8"), rgb("#7C8793"), dice.random()))
    if place.season == "winter":
        return
    for x, y, tone in ((252, 556, "#F27A4A"), (286, 565, "#FFFFFF"), (770, 558, "#F27A4A"),
                       (806, 549, "#F8B25A")):
        p.shape([(x - 9, y), (x, y - 3.4), (x + 8, y), [x + 14, y - 4], [x + 13, y + 4], (x + 7, y + 1),
                 (x, y + 3.4)],
                rgb(tone), line=1, outline=0.3)
    for x, y, r in ((108, 556, 11), (130, 563, 8), (664, 562, 10), (648, 552, 7), (930, 552, 12),
                    (954, 561, 8)):
        p.oval(x, y, r, r * 0.45, dark(rgb("#6DBB74"), 0.3))
        p.oval(x, y - 1, r * 0.92, r * 0.4, rgb("#7CC67D"))
    for x, y in ((114, 551), (935, 547)) if place.season == "summer" else ():
        p.shape([[x, y + 3], (x - 8, y - 2), [x - 6, y - 6], (x - 2, y - 3), [x, y - 9], (x + 2, y - 3),
                 [x + 6, y - 6],
                 (x + 8, y - 2)], rgb("#F9B6CB"), line=1)


def land(season):
    def draw(c):
        place = Place(c, season)
        p = place.p
        place.sky()
        place.mountains(12, 232)
        dice = random.Random(11)
        for _ in range(90):  # wooded slopes far away
            x, r = dice.uniform(0, WIDE), dice.uniform(7, 15)
            tone = dice.choice((rgb(place.leaves), dark(rgb(place.leaves), 0.08), rgb(place.low),
                                rgb(place.high)))
            p.oval(x, 226 - dice.uniform(0, 14), r, r * 0.75, tone)
        place.ground(224, 240)
        for i, (x, y, s) in enumerate(((30, 238, 0.7), (96, 232, 0.55), (318, 232, 0.62), (352, 236, 0.5),
                                       (662, 234, 0.6),
                                       (700, 231, 0.5), (944, 234, 0.62), (996, 240, 0.72))):
            b.cottage(p, x, y, s, rgb(("#8A6A5C", "#6F86A0", "#7C93A8", "#A0705C")[i % 4]))
        p.smooth([[314, 282], (392, 232), (512, 218), (632, 232), [710, 282]])
        b.grad(c, 0, 214, 0, 282, (0, light(rgb(place.high), 0.2)), (1, rgb(place.high)))
        c.fill()
        for x, y, s in ((352, 252, 44), (678, 252, 44), (46, 270, 54), (986, 272, 52), (112, 256, 36),
                        (918, 254, 34)):
            place.tree(x, y, s, x)
        for x in (388, 640):
            b.pine(p, x, 262, 40)
        paths(place)
        for i in range(9):  # up to the palace
            wide = 116 + i * 3
            b.rect(p, 512 - wide / 2, 248 + i * 4.6, wide, 5.2, light(b.STONE, 0.42 - i * 0.03), 1.1)
        for side in (-1, 1):
            stone_lantern(p, 512 + side * 86, 300, 0.85)
        torii(p, 512, 352, 66)
        for x, y, s in ((300, 300, 15), (700, 300, 15), (326, 296, 11), (676, 296, 11), (108, 296, 14),
                        (950, 300, 16),
                        (290, 460, 13), (792, 456, 15), (30, 470, 16), (1004, 470, 16)):
            b.bush(p, x, y, s, rgb(place.low) if season != "winter" else rgb("#DCE8F4"), rgb(place.flowers),
                   x)
        for x, y, s in ((20, 386, 62), (1004, 384, 62)):
            place.tree(x, y, s, x)
        river(place)
        b.bridge(p, 524, 520, 84)
        for x, y, r, s in ((-16, 566, 62, 21), (44, 590, 50, 22), (1040, 566, 60, 23), (984, 592, 46, 24)):
            b.blossoms(c, x, y, r, s, rgb(place.leaves))
        place.fall(46)
    return draw


# --- the buildings

class WinterPen(Pen):
    """Leaves snow on each roof, and hoarfrost where flowers hung."""

    def inside(self, points, draw):
        super().inside(points, draw)
        if len(points) > 4:  # no wall
            super().inside(points, lambda: self.snow(points))

    def snow(self, points):
        xs, ys = [x for x, _ in points], [y for _, y in points]
        left, wide, top, high = min(xs), max(xs) - min(xs), min(ys), max(ys) - min(ys)
        edge, count = [], max(5, round(wide / 22))
        for i in range(count * 2 + 1):
            edge.append((left + wide * i / count / 2, top + high * (0.86 if i % 2 else 0.62)))
        cover = [[left - 9, top - 9], [left - 9, edge[0][1]], *edge, [left + wide + 9, edge[-1][1]],
                 [left + wide + 9, top - 9]]
        self.c.save()
        self.c.translate(0, 2.6)
        self.shape(cover, rgb("#A9BCDC"), outline=0, line=0.01)
        self.c.restore()
        self.shape(cover, rgb("#F6FAFF"), shade=0.08, outline=0, line=0.01)

    def oval(self, x, y, rx, ry, color, alpha=1):
        super().oval(x, y, rx, ry, mix(color, rgb("#F1F6FF"), 0.72), alpha)


def house(name, grade, pen=Pen):
    """A first one is smaller; a splendid one has lamps, flags and more gold."""
    surface, c = canvas(WIDE_HOUSE, HIGH_HOUSE, 2)
    p, size = pen(c), SIZES[name] * (0.84, 0.93, 1)[grade - 1 if grade else 1]
    x, y = WIDE_HOUSE / 2, HIGH_HOUSE - BELOW
    half = HALF[name] * size
    if grade == 3:
        c.save()
        c.translate(x, y - 84)
        c.scale(1.6, 1)
        glow(c, 0, 0, 98, rgb("#FFE9A0"), 0.7)
        c.restore()
        for side, tone in ((-1, "#C8463C"), (1, "#2F5DA8")):
            b.banner(p, x + side * (half + 2) - (8 if side > 0 else 6), y + 4, 76, rgb(tone), GOLD)
    b.at(p, getattr(b, name), x, y, size, *((False,) if name == "strategy" else ()))
    if grade == 3:
        for side in (-1, 1):
            stone_lantern(p, x + side * half * 0.72, y + 12, 0.9)
        for ray in range(5):
            turn = math.pi * (1.2 + ray * 0.15)
            sparkle(p, x + math.cos(turn) * half * 0.8, y - 92 + math.sin(turn) * 40, 5 + ray % 2 * 3, tone=rgb("#FFF6CC"))
    if grade == 0:
        b.scaffold(p, x, y, half * 0.8, 118)
    return surface


HALF = {"worship": 112, "history": 64, "pavilion": 96, "garden": 104, "strategy": 80, "smithy": 88,
        "storage": 66}


def bell():
    """Something waits there."""
    surface, c = canvas(56, 68, 2)
    p = Pen(c)
    glow(c, 28, 30, 30, rgb("#FFE9A0"), 0.5)
    p.shape([[28, 64], (18, 50), (5, 28), (28, 5), (51, 28), (38, 50)], rgb("#FFFDF4"), line=2)
    p.shape([[28, 14], (24, 9), [28, 6], (32, 9)], rgb("#D8443C"), line=1.5)
    p.oval(28, 28, 14, 14, rgb("#F2C14E"))
    p.smooth([(28, 14), (42, 28), (28, 42), (14, 28)])
    p.stroke(dark(rgb("#F2C14E"), 0.55), 2)
    p.smooth([[14, 27], (28, 30), [42, 27]], closed=False)
    p.stroke(dark(rgb("#F2C14E"), 0.45), 2.4)
    p.oval(28, 34, 3, 3, dark(rgb("#A86F24"), 0.4))
    p.smooth([[28, 35], (28, 38), [28, 41]], closed=False)
    p.stroke(dark(rgb("#A86F24"), 0.4), 2)
    p.oval(22, 21, 3.4, 2.2, WHITE)
    return surface


def hours():
    """The moon goes down on one side of the roofs, the sun comes up on the other."""
    w, h = 456, 112
    surface, c = canvas(w, h, 2)
    box(c, 0, 0, w, h, 10)
    c.clip()
    sky = cairo.LinearGradient(0, 0, w, 0)
    for at, tone in ((0, "#141A44"), (0.3, "#3A3F88"), (0.52, "#B0729E"), (0.7, "#F4B083"), (0.85, "#BFE0EE"),
                     (1, "#8CCBEA")):
        sky.add_color_stop_rgb(at, *rgb(tone))
    c.set_source(sky)
    c.paint()
    p, dice = Pen(c), random.Random(5)
    for _ in range(46):
        at = dice.random() ** 1.5 * 0.52
        p.oval(at * w, dice.uniform(4, h * 0.7), 1.1, 1.1, WHITE, 0.9 * (1 - at / 0.55))
    middle, r = (w / 2, h + 96), h + 72
    c.set_dash((2, 9))
    c.new_path()
    c.arc(*middle, r, math.radians(218), math.radians(322))
    stroke(c, rgb("#FFF2CC"), 3, 0.85)
    c.set_dash(())
    (moon, moon_y), (sun, sun_y) = ((middle[0] + r * math.cos(math.radians(turn)),
                                     middle[1] + r * math.sin(math.radians(turn))) for turn in (236, 304))
    glow(c, moon, moon_y, 52, rgb("#FFF3C8"), 0.7)
    c.save()
    c.new_path()
    c.arc(moon + 9, moon_y - 6, 16, 0, 2 * math.pi)
    c.rectangle(moon - 30, moon_y - 30, 60, 60)
    c.set_fill_rule(cairo.FILL_RULE_EVEN_ODD)
    c.clip()
    p.oval(moon, moon_y, 19, 19, rgb("#FFF3D0"))
    c.restore()
    glow(c, sun, sun_y, 74, rgb("#FFE27A"), 0.95)
    for ray in range(12):
        x, y = math.cos(ray * math.pi / 6), math.sin(ray * math.pi / 6)
        p.line([(sun + 24 * x, sun_y + 24 * y), (sun + 30 * x, sun_y + 30 * y)], rgb("#FFF0A8"), 4)
    p.oval(sun, sun_y, 19, 19, rgb("#F2A93B"))
    p.oval(sun, sun_y, 17, 17, rgb("#FFD75E"))
    for high, tone in ((16, "#32305F"), (0, "#211F47")):
        p.smooth([[-4, h + 6], [-4, h - 14 - high], (w * 0.15, h - 22 - high), (w * 0.34, h - 8 - high),
                  (w * 0.56, h - 18 - high), (w * 0.8, h - 8 - high), [w + 4, h - 20 - high], [w + 4, h + 6]])
        fill(c, rgb(tone), 0.85)
    for at, size, tone in ((0.1, 0.8, "#4A4A86"), (0.22, 0.62, "#3F3F76"), (0.76, 0.6, "#7A5A72"),
                           (0.9, 0.85, "#8A5A4A")):
        b.cottage(p, at * w, h - 4, size, rgb(tone))
    return surface


SMALL = {"bell": bell, "hours": hours}


def jobs():
    return dict.fromkeys((*LANDS, *SMALL, *SPOTS))


def make(out, name, _):
    folder = out / "pictures/town"
    if name in SMALL:
        save(SMALL[name](), folder / f"{name}.png", twice=True)
        return
    if name in LANDS:
        save_photo(full_screen(land(LANDS[name])), out / f"bundles/Backgrounds-{name}/{name}.png")
        return
    for state, grade in (("1", 1), ("2", 2), ("3", 3), ("work", 0)):
        save(house(name, grade), folder / f"{name}_{state}.png", twice=True)
        save(house(name, grade, WinterPen), folder / f"{name}_{state}_snow.png", twice=True)
