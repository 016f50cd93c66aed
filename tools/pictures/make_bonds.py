"""Draws where heroes come closer, and the book that tells of them.

pictures/bonds/
    parlour, bridge, heaven         presents, pairs, farewells; 1024 x 576
    album, album_page               the open book: a list, and one hero; 1024 x 576
    founder_101 to _108             a panel of the golden screen in it; 106 x 400
    letter, lamp_on, lamp_off       208 x 264; 40 x 48
    heart                           behind who is delighted; 520 x 480
    pair                            a bond has grown; 144 x 144
    frame                           fine gold around a large picture; 96 x 96, its edges 32
    thread                          red, from hand to hand; 480 x 264
    glory                           the light around a portrait in the book, and around the whole figure; 1024 x 576
    festival_1 to _3                what a festival of presents is known by; 112 x 112
"""
import math
import random

import cairo

from figure import POSE, Hero
from hero import sitter
from make_heroes import jobs as heroes
from marks import picture
from motifs import heart_at, lantern
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, SERIF, VERMILION, WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, petals
from scenery import blossoms, gradient, moon, pagoda, ridge, stars, town
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text
from suns import Light, dust, sun

PINK, ROSE = rgb("#FF86A8"), rgb("#C23A6B")


def parlour(c):
    """The round window behind the hero's head; a board below it."""
    wall, wood = rgb("#6B3A55"), rgb("#7A4638")
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#4A2C52"), rgb("#8C4C5A"), 0, 470))
    glow(c, 212, 250, 420, rgb("#FFC890"), 0.55)
    x, y, r = 212, 236, 172
    c.save()
    c.arc(x, y, r, 0, 7)
    c.clip()
    gradient(c, ((0, "#7FB8E6"), (0.3, "#CBE4EE"), (0.5, "#FFE6CC"), (1, "#F7B7A6")))
    ridge(c, 340, 74, "#9CB6D2", 12)
    ridge(c, 352, 44, "#7F9CB8", 31)
    pagoda(c, 98, 366, 58, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    c.rectangle(0, 358, WIDE, 60)
    fill(c, slope(rgb("#9CCB86"), rgb("#6FA86A"), 358, 410))
    p = Pen(c)
    p.line([(400, 420), (366, 340), (372, 250), (330, 180), (250, 120)], rgb("#6A3F48"), 17)
    for a, b, size, seed in ((372, 118, 64, 3), (318, 118, 58, 4), (254, 104, 50, 5), (196, 92, 36, 9),
                             (384, 214, 44, 6), (320, 190, 26, 8)):
        blossoms(c, a, b, size, seed)
    c.restore()
    for wide, tone in ((24, dark(wall, 0.7)), (18, rgb("#7A4A38")), (12, rgb("#A4694A")), (3, rgb("#E2A878"))):
        c.new_path()
        c.arc(x, y, r + 4, 0, 7)
        stroke(c, tone, wide)
    c.rectangle(0, 452, WIDE, 130)
    fill(c, slope(light(wood, 0.25), dark(wood, 0.45), 452, HIGH))
    c.rectangle(0, 446, WIDE, 7)
    fill(c, rgb("#D49A68"))
    petals(c, 16, 4)


def bridge(c):
    """Two banks, one arched bridge, at the hour when the lamps are lit."""
    gradient(c, ((0, "#4A3F8C"), (0.22, "#9A62A8"), (0.42, "#EE96A4"), (0.58, "#FFD2A8"), (0.7, "#FFE6C0")))
    stars(c, 50, 130, 9)
    moon(c, 512, 158, 118)
    ridge(c, 380, 120, "#C58AB0", 12)
    ridge(c, 392, 66, "#9A6FA8", 31)
    c.save()
    c.rectangle(0, 0, WIDE, 396)
    c.clip()
    town(c, 394, 5, rgb("#7A5088"), rgb("#FFE3A0"))
    c.restore()
    c.rectangle(0, 392, WIDE, 190)
    fill(c, slope(rgb("#F3B0A4"), rgb("#4E4A8C"), 392, 560))
    dice = random.Random(4)
    for i in range(70):
        wide, x = dice.uniform(20, 90), dice.gauss(512, 70) if i < 30 else dice.uniform(0, WIDE)
        box(c, x - wide / 2, 396 + dice.random() ** 1.4 * 170, wide, 2.2, 1.1)
        fill(c, rgb("#FFF3D0"), 0.45 if i < 30 else 0.18)
    p, red, across = Pen(c), rgb("#C8463C"), [-60 + i * 24 for i in range(49)]

    def arch(x, up):
        return x, 438 - up - 74 * math.cos((x - 512) / 560 * math.pi / 2)
    p.line([arch(x, -22) for x in across], dark(red, 0.55), 38)
    p.line([arch(x, -22) for x in across], dark(red, 0.2), 32)
    for x in range(-40, 1080, 56):
        p.line([arch(x, -4), arch(x, 34)], dark(red, 0.6), 9)
        p.line([arch(x, -4), arch(x, 34)], red, 6)
        p.oval(*arch(x, 38), 5, 6, GOLD)
    for up, wide in ((26, 8), (12, 5)):
        p.line([arch(x, up) for x in across], dark(red, 0.62), wide + 3)
        p.line([arch(x, up) for x in across], light(red, 0.08), wide)
    for edge, side in ((0, 1), (WIDE, -1)):
        for dx, dy, size, seed in ((10, 60, 70, 3), (86, 40, 66, 4), (166, 26, 58, 5), (244, 34, 40, 6)):
            blossoms(c, edge + side * dx, dy, size, seed)
    petals(c, 40, 6)


def sky_lamp(c, x, y, k):
    """A paper lamp that rises."""
    glow(c, x, y, 62 * k, rgb("#FFB65C"), 0.55)
    c.save()
    c.translate(x, y)
    c.scale(k, k)
    p, tone = Pen(c), rgb("#F29A45")
    p.shape([[-17, 22], (-25, -6), (-20, -26), (0, -33), (20, -26), (25, -6), [17, 22]], tone, line=2.2)
    glow(c, 0, 4, 20, rgb("#FFF3B8"), 0.9)
    for m in (-1, 0, 1):
        p.line([(m * 8, -30 + abs(m) * 3), (m * 13, -6), (m * 9, 22)], dark(tone, 0.35), 1.4)
    c.restore()


def heaven(c):
    """Where heroes go: lamps rise through the clouds to the light."""
    gradient(c, ((0, "#FFE9B8"), (0.09, "#E9B48E"), (0.24, "#8A68A8"), (0.5, "#343A80"), (1, "#0F1438")))
    stars(c, 130, 500, 6)
    glow(c, 512, -20, 620, rgb("#FFE9B0"), 1)
    for x, y, wide, tone, seed in ((30, 96, 80, "#C98FA6", 3), (960, 100, 90, "#B884AE", 4),
                                   (-10, 300, 90, "#5A5A9E", 8), (1000, 330, 110, "#53579E", 9),
                                   (90, 560, 150, "#39427F", 5), (400, 590, 170, "#333B78", 6),
                                   (700, 580, 150, "#39427F", 7), (980, 580, 190, "#2C3468", 10)):
        dice = random.Random(seed)
        for _ in range(34):
            turn, far = dice.uniform(0, 7), dice.random() ** 0.6 * wide
            c.arc(x + math.cos(turn) * far, y + math.sin(turn) * far * 0.36, wide * dice.uniform(0.16, 0.34), 0, 7)
            fill(c, mix(rgb(tone), light(rgb(tone), 0.45), dice.random()), 0.9)
    for x, y, size in ((60, 420, 1.3), (150, 250, 0.9), (112, 130, 0.55), (232, 92, 0.42), (890, 236, 1),
                       (968, 430, 1.4), (930, 118, 0.56), (800, 84, 0.42), (40, 250, 0.6), (986, 210, 0.6),
                       (330, 70, 0.34), (700, 66, 0.36), (520, 480, 0.8), (640, 300, 0.5), (400, 330, 0.6)):
        sky_lamp(c, x, y, size)


def faint_town(c, x, y, w, h):
    """In thin ink below what is glued in."""
    ink, paper = rgb("#6A3A28"), rgb("#F0DFBC")
    c.save()
    box(c, x, y, w, h, 6)
    c.clip()
    c.push_group()
    ridge(c, 470, 90, "#C9A27A", 12)
    c.new_path()
    pagoda(c, 800, 500, 110, 5, ink, paper)
    town(c, 504, 5, ink, paper)
    c.arc(640, 250, 46, 0, 7)
    fill(c, ink, 0.7)
    c.pop_group_to_source()
    c.paint_with_alpha(0.22)
    c.restore()


def album(c, x, y, w, h, townscape=False):
    """Open on a reader's desk at night; its pages are what is read."""
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#2A1B3E"), rgb("#120E22"), 0, HIGH))
    for line in range(0, HIGH, 72):
        c.rectangle(0, line, WIDE, 1.5)
        fill(c, INK, 0.5)
    glow(c, 512, 60, 620, rgb("#FFB65C"), 0.5)
    for ring in range(14, 0, -1):
        box(c, x - ring, y - ring + 8, w + 2 * ring, h + 2 * ring - 4, 12 + ring)
        fill(c, INK, 0.06)
    box(c, x - 10, y - 6, w + 20, h + 14, 12)
    fill(c, rgb("#3A1220"))
    box(c, x - 9, y - 5, w + 18, h + 12, 11)
    fill(c, slope(rgb("#A8362F"), rgb("#6E1F24"), y, y + h))
    box(c, x - 6, y - 2, w + 12, h + 6, 9)
    stroke(c, GOLD, 1.4, 0.8)
    box(c, x, y, w, h, 6)
    fill(c, slope(rgb("#FFF8E8"), rgb("#F0DFBC"), y, y + h))
    if townscape:
        faint_town(c, x, y, w, h)
    middle = x + w / 2
    for side in (-1, 1):
        paint = cairo.LinearGradient(middle, 0, middle + side * 46, 0)
        for at, alpha in ((0, 0.5), (0.25, 0.16), (1, 0)):
            paint.add_color_stop_rgba(at, *rgb("#6A4A2A"), alpha)
        c.rectangle(min(middle, middle + side * 46), y, 46, h)
        c.set_source(paint)
        c.fill()


def founder(look, number):
    surface, c = canvas(106, 400, 2)
    box(c, 0, 0, 106, 400, 6)
    fill(c, rgb("#5A3418"))
    box(c, 2, 2, 102, 394, 5)
    c.save()
    c.clip()
    c.rectangle(0, 0, 106, 400)
    fill(c, slope(rgb("#F6D88A"), rgb("#D9A444"), 0, 400))
    for row in range(16):
        for column in range(5):
            c.rectangle(column * 27, row * 27, 27, 27)
            stroke(c, rgb("#A8742A"), 0.7, 0.3)
    dice = random.Random(number)
    for _ in range(4):
        x, y, r = dice.uniform(0, 106), dice.uniform(0, 400), dice.uniform(26, 44)
        for k in range(4):
            box(c, x - r + k * 7, y + k * 10 - 20, 2 * r - dice.uniform(0, 20), 9, 4.5)
            fill(c, rgb("#FFF3C8"), 0.5)
    who = sitter(Hero.of(look))
    c.translate(53, 250)
    c.scale(0.46, 0.46)
    c.translate(-300, -who.head - 150)
    # Whoever leans would have half a face here.
    who.draw(c, {**who.calm, "hip": POSE["hip"], "lean": 2}, "all")
    c.restore()
    box(c, 2, 2, 102, 394, 5)
    stroke(c, GOLD_PALE, 1.4, 0.8)
    return surface


def letter():
    surface, c = canvas(208, 264, 2)
    box(c, 1, 1, 206, 262, 11)
    fill(c, rgb("#A8763A"))
    box(c, 2, 2, 204, 256, 10)
    fill(c, slope(rgb("#FFFAEC"), rgb("#F3E4C4"), 0, 264))
    c.save()
    box(c, 2, 2, 204, 256, 10)
    c.clip()
    c.new_path()
    for at in ((2, 2), (104, 50), (206, 2)):
        c.line_to(*at)
    c.close_path()
    fill(c, rgb("#F2C8B4"), 0.75)
    Pen(c).line([[2, 2], [104, 50], [206, 2]], rgb("#C07A5A"), 1.6, 0.8)
    glow(c, 104, 126, 84, rgb("#FFC98A"), 0.8)
    c.restore()
    c.arc(104, 48, 12, 0, 7)
    fill(c, VERMILION)
    c.rectangle(20, 188, 168, 1)
    fill(c, GOLD_DEEP, 0.5)
    return surface


def heart():
    surface, c = canvas(520, 480, 2)
    p = Pen(c)
    for size, tone, line in ((226, "#E8507A", 6), (201, "#F58AA8", 3)):
        p.shape(heart_at(260, 226, size), rgb(tone), line=line)
    return surface


def thread():
    surface, c = canvas(480, 264, 2)
    p, red = Pen(c), rgb("#E8453F")
    for side in (-1, 1):
        way = [(240 + side * x, y) for x, y in ((20, 26), (92, 30), (140, 78), (166, 152), (196, 216), (238, 250))]
        for tone, wide in ((dark(red, 0.5), 7), (red, 4.6), (light(red, 0.5), 1.4)):
            p.line(way, tone, wide)
    return surface


def frame():
    surface, c = canvas(96, 96, 2)
    box(c, 1.5, 1.5, 93, 93, 10)
    stroke(c, GOLD, 2, 0.9)
    c.new_path()
    for x, y, turn in ((9, 9, 0), (87, 9, 1), (87, 87, 2), (9, 87, 3)):  # its corners curve inwards
        c.arc_negative(x, y, 8, (turn + 1) * math.pi / 2, turn * math.pi / 2)
    c.close_path()
    stroke(c, GOLD_PALE, 1, 0.7)
    return surface


def glory(c):
    """Warm in the middle, night at the edges."""
    sun(c, 512, 288, Light("#FFE3A0", (0, "#FFE9B8"), (0.2, "#E2A884"), (0.46, "#8A4E9A"), (0.76, "#46247A"),
                           (1, "#24124E")), 5)
    dust(c, 512, 288, 60, "#FFE9B0", 4)


def lamp(lit):
    surface, c = canvas(40, 48, 2)
    lantern(Pen(c), 20, 7, 0.68, "#F6A94A" if lit else "#B9A98C", halo=29 if lit else 0)
    return surface


def festival(number):
    """A flower around the word for presents, in another colour each time."""
    tone, words = ((rgb("#F9A8BE"), "花贈り祭"), (rgb("#9CC8F0"), "星贈り祭"), (rgb("#F2C878"), "月贈り祭"))[number - 1]
    surface, c = canvas(112, 112, 2)
    p = Pen(c)
    glow(c, 56, 48, 54, mix(tone, PINK, 0.3), 0.5)
    for i in range(5):
        c.save()
        c.translate(56, 48)
        c.rotate(i * 2 * math.pi / 5)
        p.shape([[0, 0], (-26, -16), (-20, -40), [-5, -42], [0, -36], [5, -42], (20, -40), (26, -16)], tone, line=2.4)
        c.restore()
    c.new_path()
    c.arc(56, 48, 22, 0, 7)
    fill(c, slope(light(ROSE, 0.15), dark(ROSE, 0.2), 27, 69))
    text(c, "贈", 56, 48, 26, WHITE, 0.5, True, SERIF)
    box(c, 10, 82, 92, 24, 12)
    fill(c, dark(ROSE, 0.5))
    box(c, 11, 83, 90, 22, 11)
    fill(c, slope(light(ROSE, 0.18), dark(ROSE, 0.18), 83, 105))
    text(c, words, 56, 94, 15, WHITE, 0.5, True)
    return surface


PLACES = {"parlour": parlour, "bridge": bridge, "heaven": heaven, "glory": glory, "album": lambda c: album(c, 32, 72, 960, 480, True),
          "album_page": lambda c: album(c, 56, 32, 912, 504)}
THINGS = {"letter": letter, "heart": heart, "pair": lambda: picture("heart", "pair", 288), "thread": thread,
          "frame": frame, "lamp_on": lambda: lamp(True), "lamp_off": lambda: lamp(False),
          **{f"festival_{number}": lambda number=number: festival(number) for number in (1, 2, 3)}}


def jobs():
    looks = heroes()
    founders = {f"founder_{job}": looks[f"10{job - 100}15001"]["look"] for job in range(101, 109)}
    return dict.fromkeys([*PLACES, *THINGS]) | founders


def make(out, name, look):
    file = out / f"pictures/bonds/{name}.png"
    if name in PLACES:
        save_photo(full_screen(PLACES[name]), file)
    elif name in THINGS:
        save(THINGS[name](), file, twice=True)
    else:
        save(founder(look, int(name[-3:])), file, twice=True)
