"""Draws the maps on which quests are chosen: "QuestMaps/<name>/<name>.png", on 1024 x 576, and the movie of the
same name with what moves above it.

The stages stand along the road, from 220 to the left of the middle to 220 to its right. Below and to the
right the land is calm, for scrolls and windows lie there.
"""
import json
import math
import random

import cairo

import buildings as b
from fireworks import firework
from make_backgrounds import glimmer, spark
from make_home import house
from make_title import falling, petal
from motifs import stone_lantern, torii
from palette import WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, Place, stand
from scenery import moon, pagoda, stars
from shapes import Pen, box, canvas, fill, save, slope

GOLDS = (rgb("#FFF0BE"), rgb("#F3CD73"), rgb("#B9802F"))
GREENS, CHERRY = ("#5FA46B", "#4E9360", "#76B574"), ("#FFC0D4", "#F7A9C4", "#FFD3E0")
MAPLE, GREY = ("#E0703A", "#E89A4A", "#C8503A"), ("#7FA598", "#8FB0A4", "#6F978C")
WATER = rgb("#7FC3DC")

ROAD = [(30, 330), (120, 316), (210, 312), (292, 302), (402, 282), (512, 254), (622, 244), (700, 284),
        (732, 322),
        (680, 372), (560, 400), (420, 440), (380, 600)]


# --- what stands on a map

def cloud(c, bars):
    """Golden clouds of the old picture maps: bars (x, y, width, height) that run into each other."""
    top, bottom = min(bar[1] for bar in bars), max(bar[1] + bar[3] for bar in bars)
    for grow, color in ((2.6, dark(GOLDS[2], 0.35)), (1.2, GOLDS[0]), (0, None)):
        for x, y, w, h in bars:
            box(c, x - grow, y - grow, w + 2 * grow, h + 2 * grow, h / 2 + grow)
            fill(c, color or slope(GOLDS[0], mix(GOLDS[1], GOLDS[2], 0.4), top, bottom))
    for x, y, w, h in bars:  # quiet inner lines
        Pen(c).line([(x + h * 0.5, y + h * 0.72), (x + w - h * 0.8, y + h * 0.72)], GOLDS[0], 1.1, 0.55)


def peak(c, x, y, w, h, color, snow=False):
    p = Pen(c)
    outline = [[x - w / 2, y], (x - w * 0.28, y - h * 0.42), (x - w * 0.12, y - h * 0.86), (x, y - h),
               (x + w * 0.12, y - h * 0.84), (x + w * 0.3, y - h * 0.4), [x + w / 2, y], (x, y + h * 0.05)]
    p.shape(outline, color, shade=0.26, line=1.8)

    def lit():
        p.shape([[x - w / 2, y], (x - w * 0.28, y - h * 0.42), (x - w * 0.1, y - h * 0.9), [x - 1, y - h],
                 (x - w * 0.08, y - h * 0.5), [x - w * 0.2, y]], light(color, 0.25), outline=0)
        if snow:
            p.shape([[x - w * 0.3, y - h * 0.66], (x, y - h * 1.2), [x + w * 0.3, y - h * 0.66],
                     [x + w * 0.1, y - h * 0.72], [x + w * 0.04, y - h * 0.56], [x - w * 0.04, y - h * 0.72],
                     [x - w * 0.1, y - h * 0.58]], rgb("#F6F4EC"), outline=0)
    p.inside(outline, lit)
    p.smooth(outline)
    p.stroke(dark(color, 0.55), 1.8)


def tree(c, x, y, s, color):
    p = Pen(c)
    p.line([(x, y), (x, y - s * 0.4)], rgb("#6B4634"), s * 0.16)
    p.shape([(x - s * 0.42, y - s * 0.5), (x - s * 0.3, y - s * 0.95), (x, y - s * 1.18),
             (x + s * 0.3, y - s * 0.95),
             (x + s * 0.42, y - s * 0.5), (x, y - s * 0.3)], color, shade=0.3, line=1.4)
    p.oval(x - s * 0.12, y - s * 0.86, s * 0.13, s * 0.09, light(color, 0.45), 0.8)


def pine(c, x, y, s, color):
    p = Pen(c)
    p.line([(x, y), (x, y - s * 0.3)], rgb("#6B4634"), s * 0.14)
    for w, t in ((0.46, 0.25), (0.36, 0.58), (0.25, 0.9)):
        p.shape([[x - s * w, y - s * t], (x, y - s * (t - 0.05)), [x + s * w, y - s * t],
                 [x, y - s * (t + 0.5)]],
                color, shade=0.3, line=1.3)


def wood(c, x, y, w, h, count, seed, colors, kind=tree, size=(16, 23)):
    dice = random.Random(seed)
    for a, deep in sorted(((dice.uniform(-1, 1), dice.uniform(-1, 1)) for _ in range(count)),
                          key=lambda at: at[1]):
        if a * a + deep * deep < 1.1:
            kind(c, x + a * w, y + deep * h, dice.uniform(*size), rgb(dice.choice(colors)))


def village(c, *spots):
    for x, y, size in spots:
        c.save()
        c.translate(x - size / 2, y - size * 0.84)
        c.scale(size / 100, size / 100)
        house(Pen(c))
        c.restore()


def red_gate(c, x, y, size):
    c.push_group()
    torii(Pen(c), x, y, size, dark(rgb("#C8463C"), 0.6))
    edge = c.pop_group()
    for dx, dy in ((-1.3, 0), (1.3, 0), (0, -1.3), (0, 1.3), (-0.9, -0.9), (0.9, 0.9), (-0.9, 0.9),
                   (0.9, -0.9)):
        c.save()
        c.translate(dx, dy)
        c.set_source(edge)
        c.paint()
        c.restore()
    torii(Pen(c), x, y, size, rgb("#D0503F"))


def tower(c, x, y, size):
    pagoda(c, x, y, size, 5, rgb("#B5493A"), rgb("#FFF0C0"))


def road(c, points, wide=10):
    p = Pen(c)
    p.line(points, dark(rgb("#E9CF9A"), 0.42), wide + 2.6)
    p.line(points, rgb("#EFD9A8"), wide)


def waves(c, spots, alpha=0.6):
    for x, y, w in spots:
        Pen(c).line([(x, y), (x + w * 0.25, y - 2.4), (x + w * 0.5, y), (x + w * 0.75, y - 2.4), (x + w, y)],
                    WHITE, 1.3,
                    alpha)


def river(c, points, wide=18):
    for more, color in ((8, dark(rgb("#6DB2CF"), 0.4)), (4, rgb("#D8F1F5")), (0, WATER)):
        Pen(c).line(points, color, wide + more)


def lake(c, x, y, wide, high):
    for more, color in ((4, dark(rgb("#6DB2CF"), 0.4)), (2.4, rgb("#D8F1F5")), (0, WATER)):
        Pen(c).oval(x, y, wide + more, high + more * 0.85, color)
    waves(c, ((x - wide * 0.5, y - high * 0.3, 26), (x + wide * 0.1, y + high * 0.3, 24),
              (x - wide * 0.2, y, 18)))


def crossing(c, x, y, wide=58):
    """A small red bridge."""
    p = Pen(c)
    for up in (0, 7):
        p.line([(x - wide / 2, y - up), (x, y - 10 - up), (x + wide / 2, y - up)], dark(b.RED, 0.55), 9 - up)
        p.line([(x - wide / 2, y - up), (x, y - 10 - up), (x + wide / 2, y - up)], b.RED, 6 - up * 0.6)


def fields(c, x, y, colors=("#E7D57A", "#BFDD7E", "#D7E08A")):
    for row in range(3):
        for column in range(3):
            a, deep = x + column * 30 - row * 9, y + row * 13
            Pen(c).shape([[a, deep], [a + 27, deep], [a + 20, deep + 11], [a - 8, deep + 11]],
                         rgb(colors[(row + column) % 3]), line=1.2)


def ship(c, x, y):
    p = Pen(c)
    p.shape([[x - 17, y], [x + 17, y], (x + 10, y + 9), (x - 10, y + 9)], rgb("#8A5A3C"), line=1.6)
    p.shape([[x - 9, y - 4], [x - 9, y - 26], (x + 2, y - 24), [x + 11, y - 25], (x + 8, y - 14),
             [x + 11, y - 4]],
            rgb("#FBF3DF"), line=1.6)
    p.oval(x + 1, y - 15, 4, 4, rgb("#C8463C"))


# --- the land of a chapter

def land(place, far="#7C9CBB", near="#7FB08C", snow=True):
    """Meadows before two rows of mountains."""
    c, dice = place.c, random.Random(5)
    c.rectangle(0, 140, WIDE, HIGH)
    fill(c, slope(light(rgb(place.high), 0.1), rgb(place.low), 140, 430))
    for _ in range(60):
        x, y = dice.uniform(0, WIDE), dice.uniform(176, HIGH)
        Pen(c).oval(x, y, dice.uniform(26, 80), dice.uniform(7, 18),
                    dice.choice((light(rgb(place.high), 0.3), rgb(place.low))), 0.35)
    for i, (x, y, w, h) in enumerate(((60, 150, 130, 64), (150, 146, 150, 84), (262, 142, 130, 58),
                                      (352, 140, 140, 50),
                                      (470, 146, 170, 78), (596, 150, 150, 64), (690, 156, 140, 58),
                                      (820, 160, 200, 86), (960, 158, 160, 70))):
        peak(c, x, y, w, h, light(rgb(far), 0.12 * (i % 2)), snow and h > 55)
    for x, y, w, h in ((24, 178, 120, 44), (108, 174, 110, 38), (214, 168, 120, 36), (398, 170, 132, 40),
                       (560, 172, 120, 38), (640, 182, 130, 46), (740, 186, 130, 44), (900, 190, 170, 50)):
        peak(c, x, y, w, h, rgb(near))


def front(c, colors, kind=tree):
    """Woods where nothing is chosen."""
    for i, (x, y, w, h, count) in enumerate(((60, 452, 60, 22, 14), (250, 500, 90, 26, 14),
                                             (660, 450, 50, 30, 14),
                                             (870, 380, 120, 60, 30), (560, 540, 90, 20, 12))):
        wood(c, x, y, w, h, count, 21 + i, colors, kind, (21, 30))


def town(place):
    c = place.c
    land(place)
    river(c, [(404, 140), (440, 190), (470, 216), (560, 300), (600, 400), (560, 576)])
    wood(c, 90, 240, 70, 20, 18, 3, GREENS, pine)
    wood(c, 330, 210, 60, 10, 12, 8, CHERRY)
    road(c, ROAD)
    crossing(c, 556, 253)
    crossing(c, 598, 398, 64)
    tower(c, 220, 262, 60)
    village(c, (330, 276, 34), (366, 262, 30), (430, 254, 34), (470, 238, 28), (650, 226, 34), (690, 240, 30),
            (260, 336, 32), (330, 340, 34), (460, 322, 34), (630, 296, 30))
    for i in range(8):
        stone_lantern(place.p, 380 + i * 26, 318 - i * 7, 0.5)
        place.lights.append((380 + i * 26, 307 - i * 7, 16))
    fields(c, 110, 360)
    front(c, CHERRY)


def shrine(place):
    c = place.c
    land(place, near="#8C86A8")
    wood(c, 110, 250, 90, 24, 26, 3, MAPLE)
    wood(c, 640, 206, 120, 14, 26, 8, MAPLE)
    road(c, ROAD)
    for i in range(7):
        red_gate(c, 250 + i * 66, 300 - i * 11 + (i == 0) * 4, 40)
    red_gate(c, 512, 238, 84)
    tower(c, 640, 222, 54)
    for x, y in ((210, 300), (340, 284), (580, 240), (700, 268)):
        stone_lantern(place.p, x, y, 0.8)
        place.lights.append((x, y - 18, 26))
    front(c, MAPLE)


def mist(place):
    c = place.c
    land(place, "#9DB3BE", "#7F9AA0", False)
    wood(c, 110, 256, 90, 24, 26, 3, GREY, pine)
    for x in range(610, 720, 12):
        place.p.line([(x, 232), (x + 2, 190 + x % 5 * 6)], rgb("#8FB87A"), 4)
    road(c, ROAD)
    fields(c, 330, 306, ("#BFE0E4", "#CFE4D0", "#B4D4DC"))
    village(c, (300, 282, 32), (340, 272, 30), (446, 246, 32))
    stand(c, "bell", "#E8B64A", 596, 234, 44)
    front(c, GREY, pine)
    for top, bottom, alpha in ((130, 216, 0.8), (214, 262, 0.45), (330, 420, 0.6), (430, 560, 0.4)):
        place.veil(top, bottom, alpha)


def lanterns(place):
    c = place.c
    land(place, near="#6A7AA0")
    lake(c, 640, 300, 90, 24)
    wood(c, 110, 250, 90, 24, 26, 3, GREENS, pine)
    road(c, ROAD)
    for i in range(8):
        x, y = 262 + i * 46, 296 - i * 7
        stone_lantern(place.p, x, y, 0.95)
        place.lights.append((x, y - 22, 30))
    stone_lantern(place.p, 742, 300, 1.5)
    place.lights.append((742, 266, 70))
    red_gate(c, 512, 226, 54)
    front(c, GREENS)


def ferry(place):
    c = place.c
    land(place)
    river(c, [(404, 140), (380, 190), (440, 222), (560, 236), (800, 300), (1060, 330)], 40)
    lake(c, 640, 262, 120, 34)
    river(c, [(620, 280), (560, 340), (600, 430), (540, 600)], 34)
    wood(c, 110, 250, 90, 24, 22, 3, GREENS)
    road(c, ROAD[:6] + [(560, 320), (650, 340), (732, 322), (800, 330)])
    crossing(c, 574, 328, 76)
    village(c, (250, 288, 32), (296, 276, 30), (420, 262, 32), (730, 300, 30))
    stand(c, "sandal", "#C4392F", 470, 336, 26)
    ship(c, 640, 258)
    for x, y in ((520, 262), (700, 300)):
        stone_lantern(place.p, x, y, 0.8)
        place.lights.append((x, y - 18, 26))
    front(c, GREENS)


def fair(place):
    """A festival by the river: lanterns along the road, fireworks above."""
    ferry(place)
    red_gate(place.c, 512, 232, 54)
    for i in range(9):
        x, y = 150 + i * 44, 318 - i * 5
        place.lights.append((x, y - 16, 30))
        place.p.oval(x, y - 16, 6, 8, rgb("#FFB65C"))


def no_moon(place):
    c = place.c
    land(place, "#5A6490", "#4A5A80", False)
    wood(c, 110, 250, 90, 24, 26, 3, GREENS, pine)
    road(c, ROAD)
    village(c, (300, 282, 32), (346, 270, 30), (446, 246, 32), (590, 226, 30), (640, 224, 34))
    tower(c, 220, 262, 60)
    for i in range(8):
        x, y = 262 + i * 60, 312 - i * 8
        stone_lantern(place.p, x, y, 0.95)
        if i in (0, 3, 7):  # the others have gone out
            place.lights.append((x, y - 22, 40))
    front(c, GREENS, pine)


def resort(colors, kind, *things, season_hills="#7FB08C", extra=None):
    """Where one thing is won again and again."""
    def draw(place):
        c = place.c
        land(place, near=season_hills)
        wood(c, 110, 250, 90, 24, 26, 3, colors, kind)
        wood(c, 660, 214, 90, 14, 20, 8, colors, kind)
        road(c, ROAD)
        if extra:
            extra(place)
        for name, tone, x, y, size in things:
            stand(c, name, tone, x, y, size)
        front(c, colors, kind)
    return draw


def pit(place):
    """The mouth of a mine or a cave."""
    c, p = place.c, place.p
    for x, y, s in ((292, 292, 1), (520, 238, 1.3)):
        peak(c, x, y, 190 * s, 92 * s, rgb("#9A8A86"))
        p.shape([[x - 24 * s, y], (x - 20 * s, y - 32 * s), (x, y - 44 * s), (x + 20 * s, y - 32 * s),
                 [x + 24 * s, y]],
                rgb("#1E1626"), line=3)
        for side in (-1, 1):
            b.rect(p, x + side * 24 * s - 4, y - 40 * s, 8, 40 * s, rgb("#A0683E"), 1.6)
        b.rect(p, x - 34 * s, y - 46 * s, 68 * s, 8, rgb("#B5784A"), 1.6)


def halls(place):
    p = place.p
    for x, y, size, draw in ((300, 290, 0.62, b.strategy), (520, 240, 0.6, b.history)):
        b.at(p, draw, x, y, size)


def stores(place):
    for x, y, size in ((300, 290, 0.62), (430, 262, 0.5), (540, 238, 0.62)):
        b.at(place.p, b.storage, x, y, size)


def flowers(place):
    dice = random.Random(4)
    for row, tone in enumerate(("#F58AAE", "#FFD75E", "#B793E6", "#FFFFFF", "#F27A6A")):
        for _ in range(90):
            x = dice.uniform(200, 720)
            y = 330 + row * 9 - (x - 200) * 0.13 + dice.uniform(-4, 4)
            place.p.oval(x, y, 3.4, 2.8, rgb(tone))


def smithies(place):
    for x, y, size in ((300, 290, 0.62), (520, 238, 0.62)):
        b.at(place.p, b.smithy, x, y, size)


# --- the whole country, for expeditions

ISLES = (
    [(58, 292), (44, 262), (62, 236), (92, 226), (116, 244), (112, 276), (96, 304), (76, 312)],
    [(132, 296), (146, 274), (176, 268), (200, 280), (190, 304), (158, 312)],
    [(128, 236), (150, 214), (196, 216), (236, 210), (276, 196), (312, 206), (344, 186), (372, 150),
     (392, 118),
     (416, 112), (428, 138), (420, 172), (416, 204), (392, 228), (352, 244), (318, 252), (290, 250),
     (268, 278),
     (246, 266), (226, 240), (180, 246), (146, 250)],
    [(420, 92), (446, 74), (470, 84), (512, 72), (548, 90), (528, 112), (496, 124), (470, 134), (446, 118)],
)


def country(c):
    """All the islands, seen from above the sea."""
    fill_all(c, "#8CCBE0", "#3F86B6")
    dice, p = random.Random(3), Pen(c)
    for _ in range(150):
        waves(c, ((dice.uniform(-20, WIDE), dice.uniform(70, HIGH), dice.uniform(16, 34)),),
              dice.uniform(0.12, 0.4))

    def at(x, y):
        return 56 + (x - 44) * 1.04, 120 + (y - 72) * 0.66
    isles = [[at(*point) for point in isle] for isle in ISLES]
    for isle in isles:
        p.smooth(isle)
        p.stroke(rgb("#DDF3F6"), 14, 0.5)
    for isle in isles:
        p.smooth(isle)
        p.stroke(rgb("#F3E2B4"), 7)
        p.shape(isle, rgb("#8CC57E"), shade=0.2, line=1.8)
    for x, y, w, h, color, snow in ((484, 110, 46, 26, "#8AA7C0", 1), (404, 148, 30, 20, "#7FA98C", 0),
                                    (388, 182, 36, 24, "#7FA98C", 0), (350, 214, 40, 22, "#7FA98C", 0),
                                    (300, 232, 58, 40, "#7C9CBB", 1), (204, 234, 34, 16, "#7FA98C", 0),
                                    (80, 268, 36, 22, "#7FA98C", 0), (168, 296, 30, 14, "#7FA98C", 0)):
        peak(c, *at(x, y), w, h, rgb(color), snow)
    village(c, *((*at(x, y), 17) for x, y in ((260, 232), (150, 236), (396, 212), (94, 290))))
    red_gate(c, *at(408, 184), 18)
    pagoda(c, *at(236, 232), 18, 3, rgb("#B5493A"), rgb("#FFF0C0"))
    for x, y in ((494, 224), (232, 150), (392, 268)):
        ship(c, x, y)


def fill_all(c, above, below):
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb(above), rgb(below), 80, 520))


# By name: season, hour and what is drawn.
MAPS = {
    "bg_town": ("spring", "day", town),
    "bg_shrine": ("autumn", "evening", shrine),
    "bg_mist": ("summer", "mist", mist),
    "bg_lantern": ("spring", "dusk", lanterns),
    "bg_river": ("summer", "evening", ferry),
    "bg_festival": ("summer", "night", fair),
    "bg_night": ("summer", "no moon", no_moon),
    "bg_dojo": ("spring", "day", resort(CHERRY, tree, extra=halls)),
    "bg_mine": ("autumn", "day", resort(MAPLE, tree, ("ore", "#F2C14E", 390, 292, 40),
                                        ("ore", "#F2C14E", 650, 250, 46),
                                        season_hills="#A89A8C", extra=pit)),
    "bg_cave": ("summer", "dusk", resort(GREENS, pine, ("crystal", "#58B7E8", 390, 296, 46),
                                         ("crystal", "#B48CF0", 650, 252, 52), season_hills="#8C86A8",
                                         extra=pit)),
    "bg_forest": ("summer", "day", resort(GREENS, tree, ("leaf", "#67B85B", 300, 294, 48),
                                          ("bottle", "#C4392F", 520, 246, 50))),
    "bg_vault": ("autumn", "day", resort(MAPLE, tree, ("coin", "#F2C14E", 380, 300, 34),
                                         ("coin", "#F2C14E", 640, 256, 38),
                                         extra=stores)),
    "bg_hill": ("spring", "day", resort(CHERRY, tree, ("flower", "#F7C52E", 300, 294, 52),
                                        ("flower", "#F58AAE", 520, 246, 54), extra=flowers)),
    "bg_studio": ("winter", "day", resort(("#EEF4FC", "#DDE8F6", "#F8FBFF"), pine,
                                          ("stone", "#C8B8A0", 400, 294, 34),
                                          ("stone", "#B48CF0", 640, 252, 36), season_hills="#C6D4EA",
                                          extra=smithies)),
}


def chapter(season, hour, draw):
    def all_of_it(c):
        place = Place(c, season, hour)
        sky(place)
        if draw is fair:
            for at, (x, y, size, tone) in enumerate(((120, 104, 60, "#FFC85A"), (262, 88, 44, "#8FD8F2"),
                                                     (420, 96, 54, "#FF8E7A"), (680, 92, 48, "#C8A2FF"))):
                firework(c, x, y, size, rgb(tone), at)
        with place.land():
            draw(place)
        place.shine()
    return all_of_it


def sky(place):
    """Lower than in open places: the land reaches up to 140."""
    c = place.c
    paint = cairo.LinearGradient(0, 0, 0, 330)
    for at, color in place.stops:
        paint.add_color_stop_rgb(at, *rgb(color))
    c.set_source(paint)
    c.paint()
    if place.dark():
        stars(c, 160, 130, 4)
        if place.hour != "no moon":
            moon(c, 560, 84, 24)


# --- what moves above it

CLOUDS = (((-100, 124, 220, 14), (-100, 134, 160, 14)), ((600, 92, 120, 14), (640, 102, 480, 22)),
          ((-100, 206, 144, 16), (-100, 218, 120, 16)), ((804, 214, 150, 16), (850, 226, 300, 18)))
FAR_CLOUDS = (((-100, 132, 220, 16), (-100, 144, 160, 16)), ((530, 236, 160, 16), (570, 248, 120, 16)))


def drift(picture, x, y, at):
    """Slowly to and fro, each in its own time."""
    frames, steps, reach = 1260 + 210 * at, 16, 44 * (-1) ** at
    keys = {str(1 + step * (frames - 1) // steps): {"at": [round(x + reach * math.sin(math.tau * step / steps), 1), y]}
            for step in range(steps + 1)}
    return {"frames": frames, "parts": [{"picture": picture, "scale": 0.5, "keys": keys}]}


def bands(folder, bars_of_all, is_dark):
    """Golden clouds, dimmer by night."""
    clips = {}
    for at, bars in enumerate(bars_of_all):
        left, top = min(bar[0] for bar in bars) - 4, min(bar[1] for bar in bars) - 4
        wide, high = max(bar[0] + bar[2] for bar in bars) + 4 - left, max(bar[1] + bar[3] for bar in bars) + 4 - top
        surface, c = canvas(wide, high, 2)
        c.translate(-left, -top)
        cloud(c, bars)
        if is_dark:
            c.set_operator(cairo.OPERATOR_ATOP)
            c.set_source_rgba(*rgb("#341A20"), 0.42)
            c.paint()
        save(surface, folder / f"cloud{at + 1}.png")
        clips[f"cloud{at + 1}"] = drift(f"cloud{at + 1}.png", left + wide / 2 - WIDE / 2, top + high / 2 - HIGH / 2, at)
    return clips


def leaf():
    surface, c = canvas(28, 28)
    Pen(c).shape([[14, 2], (21, 11), [14, 26], (7, 11)], rgb("#EE8A52"), outline=0.3, line=1)
    return surface


def flake():
    surface, c = canvas(28, 28)
    Pen(c).oval(14, 14, 5, 5, WHITE, 0.9)
    return surface


def in_the_air(folder, name, place):
    """Petals, leaves or snow; fireflies on summer evenings."""
    kind = place.falls or ("firefly" if place.hour == "evening" else "")
    if not kind:
        return {}
    save({"petal": petal, "leaf": leaf, "snow": flake, "firefly": spark}[kind](), folder / f"{kind}.png")
    dice, clips = random.Random(name), {}
    for at in range(16):
        clip = glimmer(dice) if kind == "firefly" else falling(dice)
        clip["parts"][0]["picture"] = f"{kind}.png"
        clips[f"{kind}{at + 1}"] = clip
    return clips


def jobs():
    return dict.fromkeys([*MAPS, "bg_japan"])


def make(out, name, _):
    folder = out / f"bundles/QuestMaps-{name}"
    season, hour, draw = MAPS.get(name, ("summer", "day", None))
    save_photo(full_screen(chapter(season, hour, draw) if draw else country), folder / f"{name}.png")

    place = Place(None, season, hour)
    clips = bands(folder, CLOUDS if draw else FAR_CLOUDS, place.dark()) | in_the_air(folder, name, place)
    movie = {"frames": 1, "clips": clips, "parts": [{"clip": clip} for clip in clips]}
    (folder / f"{name}.bytes").write_text(json.dumps(movie, indent=1) + "\n")
