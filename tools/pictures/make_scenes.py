"""Draws what events, the castle and the prologue show behind their words, on 1024 x 576.

pictures/scenes/
    firefly_evening                 the summer's event
    welcome_1 to _4                 the stair of the town's opening, so many lanterns lit; 320 wide
    prologue_1 to _3, _5 and _6     peace, the red night, the last stand, the ember, the morning
"""
import math
import random

import cairo

from figure import Hero
from hero import sitter
from make_heroes import jobs as heroes
from motifs import firefly, lantern, stone_lantern, torii
from palette import CREAM, SERIF, SUMI, WHITE, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, mist, petals
from scenery import blossoms, gradient, hill, moon, pagoda, ridge, stars, town
from shapes import Pen, canvas, fill, glow, slope, text
from suns import rays


# The stair to the castle: middle, ground and size of the four lanterns beside it.
LAMPS = ((44, 462, 1.24), (276, 402, 1.08), (72, 336, 0.9), (222, 284, 0.74))

# Where the founders stand: four behind, four in front.
PLACES = [(196 + i * 156, 470, 264) for i in range(4)] + [(96, 604, 296), (266, 612, 296), (436, 622, 296), (596, 612, 296)]


def reed(c, x, ground, h, bend, color):
    p = Pen(c)
    p.shape([[x - 3, ground], (x + bend * 0.3, ground - h * 0.55), [x + bend, ground - h],
             (x + bend * 0.4 + 4, ground - h * 0.5), [x + 3, ground]], color, outline=0, shade=0.3)


def floating(c, x, y, k):
    """A paper lantern on the stream."""
    p = Pen(c)
    glow(c, x, y - 16 * k, 78 * k, rgb("#FFB84A"), 0.6)
    for i in range(7):
        w = (30 - i * 3) * k
        c.rectangle(x - w / 2 + (i % 2 * 2 - 1) * 2 * k, y + 5 * k + i * 4.6 * k, w, 2 * k)
        fill(c, rgb("#FFC870"), 0.6 - i * 0.075)
    p.shape([[x - 20 * k, y - 2 * k], [x + 20 * k, y - 2 * k], [x + 16 * k, y + 4 * k],
             [x - 16 * k, y + 4 * k]], rgb("#6A4030"), line=1.5 * k)
    p.shape([[x - 14 * k, y - 34 * k], [x + 14 * k, y - 34 * k], [x + 15 * k, y - 2 * k],
             [x - 15 * k, y - 2 * k]], rgb("#FFDF9A"), line=2 * k)
    g = cairo.RadialGradient(x, y - 12 * k, 0, x, y - 14 * k, 18 * k)
    g.add_color_stop_rgba(0, 1, 1, 0.88, 0.95)
    g.add_color_stop_rgba(1, 1, 0.7, 0.3, 0.15)
    c.rectangle(x - 13 * k, y - 33 * k, 26 * k, 30 * k)
    c.set_source(g)
    c.fill()
    p.line([(x, y - 34 * k), (x, y - 2 * k)], rgb("#A86F24"), 1.4 * k, 0.7)


def firefly_evening(c):
    gradient(c, ((0, "#0A1030"), (0.3, "#142A56"), (0.52, "#2A5574"), (0.64, "#5E8A86"), (0.7, "#8AA88A")))
    stars(c, 220, 330, 5)
    moon(c, 404, 92, 44)
    ridge(c, 384, 130, "#24486A", 12)
    ridge(c, 402, 64, "#1B3852", 30)
    pagoda(c, 560, 404, 70, 5, rgb("#16283E"), rgb("#FFD98A"))
    town(c, 408, 5, rgb("#152A3C"), rgb("#FFD98A"))
    mist(c, 512, 404, 620, 26, rgb("#BFE0C8"), 0.35)
    # the stream
    c.rectangle(0, 404, WIDE, 172)
    fill(c, slope(rgb("#3E7284"), rgb("#0E2038"), 404, 576))
    dice = random.Random(3)
    for _ in range(90):
        y = 408 + 168 * dice.random() ** 1.5
        x = dice.uniform(0, WIDE)
        w = dice.uniform(10, 60) * (y - 380) / 100
        c.rectangle(x, y, w, 1.4)
        fill(c, rgb("#BFE6E0"), dice.uniform(0.05, 0.22))
    for i in range(16):
        w = 46 - i * 1.5 + dice.uniform(-12, 12)
        c.rectangle(404 - w / 2 + dice.uniform(-6, 6), 412 + i * 9, w, 2.6)
        fill(c, rgb("#FFE9C0"), 0.5 - i * 0.025)
    # banks
    hill(c, 470, (200, 500, 420, 590), 640, 460, "#1E4A3E", "#0C1E26")
    c.new_path()
    c.move_to(WIDE, HIGH)
    c.line_to(WIDE, 470)
    c.curve_to(980, 484, 930, 530, 870, HIGH)
    c.close_path()
    fill(c, slope(rgb("#1E4A3E"), rgb("#0A1A22"), 452, HIGH))
    stone_lantern(Pen(c), 52, 486, 2.1)
    for _ in range(70):
        side = dice.random() < 0.5
        x = dice.uniform(0, 190) if side else dice.uniform(890, WIDE)
        reed(c, x, HIGH + 6, dice.uniform(40, 130), dice.uniform(-30, 30),
             dice.choice((rgb("#24604A"), rgb("#1A4A40"), rgb("#153A38"))))
    for x, y, k in ((408, 440, 0.5), (372, 472, 0.62), (424, 516, 0.9), (664, 528, 0.72), (840, 532, 0.7),
                    (548, 546, 1.02), (744, 560, 1.15)):
        floating(c, x, y, k)
    for _ in range(54):
        x, y, size = dice.uniform(10, 1014), 180 + 390 * dice.random() ** 0.7, dice.choice((1.4, 1.8, 2.4, 3.2))
        firefly(c, x, y, 5 * size, size)


def gate_morning(c):
    """The town's gate on a bright morning; four landings lead up to the castle."""
    gradient(c, ((0, "#5FA6E0"), (0.4, "#A9D8EE"), (0.62, "#FFEBC8"), (1, "#FFD0A0")))
    glow(c, 150, 150, 300, rgb("#FFF6D8"), 0.9)
    ridge(c, 330, 80, "#9DB8DA", 12)
    ridge(c, 350, 44, "#86B8A4", 30)
    pagoda(c, 152, 216, 62, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    mist(c, 150, 216, 190, 16, WHITE, 0.85)
    hill(c, 236, (150, 190, 420, 236), 420, 230, "#BFE29A", "#6FAE6C")
    c.rectangle(0, 228, WIDE, HIGH)
    fill(c, slope(rgb("#9CCB80"), rgb("#4E8A5C"), 228, HIGH))
    for x, y, r, s in ((16, 250, 44, 1), (286, 262, 40, 2), (8, 380, 38, 3), (300, 400, 36, 4)):
        blossoms(c, x, y, r, s)


def lamp_post(c, x, ground, k, on, n):
    p = Pen(c)
    tone = rgb("#F7A93E") if on else rgb("#8C93AE")
    if on:
        glow(c, x, ground - 40 * k, 82 * k, rgb("#FFD27A"), 1)
    p.shape([[x - 17 * k, ground], [x + 17 * k, ground], [x + 13 * k, ground - 8 * k],
             [x - 13 * k, ground - 8 * k]], rgb("#7A7F96"), line=2)
    p.shape([[x - 5 * k, ground - 8 * k], [x + 5 * k, ground - 8 * k], [x + 5 * k, ground - 24 * k],
             [x - 5 * k, ground - 24 * k]], rgb("#8C92AA"), line=2)
    p.shape([[x - 15 * k, ground - 24 * k], [x + 15 * k, ground - 24 * k], [x + 17 * k, ground - 56 * k],
             [x - 17 * k, ground - 56 * k]], tone, line=2.4)
    p.shape([[x - 27 * k, ground - 54 * k], (x - 12 * k, ground - 62 * k), (x, ground - 74 * k),
             (x + 12 * k, ground - 62 * k), [x + 27 * k, ground - 54 * k]], rgb("#3E4A78"), line=2.4)
    text(c, "一二三四"[n], x, ground - 40 * k, 25 * k, SUMI if on else CREAM, 0.5, True, SERIF)


def stairs(c, now):
    p = Pen(c)
    top, low, n = 226, 486, 15
    
    def edge(y):
        """Middle and half the width."""
        return 152 + (y - top) * 0.04, 30 + (y - top) ** 1.02 * 0.34
    for side in (-1, 1):   # walls
        (xa, wa), (xb, wb) = edge(top), edge(low)
        p.shape([[xa + side * wa, top], [xa + side * (wa + 7), top], [xb + side * (wb + 20), low],
                 [xb + side * wb, low]], rgb("#B9AF9E"), line=2)
    for i in range(n):
        a, b = (i / n) ** 1.5, ((i + 1) / n) ** 1.5
        ya, yb = top + (low - top) * a, top + (low - top) * b
        (xa, wa), (xb, wb) = edge(ya), edge(yb)
        mid = ya + (yb - ya) * 0.55
        p.shape([[xa - wa, ya], [xa + wa, ya], [xb + wb, mid], [xb - wb, mid]], rgb("#F4ECDB"), line=0,
                outline=0)
        p.shape([[xb - wb, mid], [xb + wb, mid], [xb + wb, yb], [xb - wb, yb]], rgb("#BDB09A"), line=0,
                outline=0)
    for i in (3, 2, 1, 0):
        x, y, k = LAMPS[i]
        lamp_post(c, x, y, k, i + 1 == now, i)


def peace(c):
    """1: the town under its eight lights. It grows by 1.39 behind four lines on the right."""
    gradient(c, ((0, "#141A4E"), (0.4, "#3A3C86"), (0.66, "#A8628F"), (0.82, "#F2A27C"), (1, "#FFD39A")))
    stars(c, 150, 260, 4)
    moon(c, 425, 300, 74)
    ridge(c, 430, 130, "#5F5690", 41)
    ridge(c, 444, 70, "#443F7A", 30)
    for i in range(8):   # the eight lights
        a = math.pi * (0.1 + i * 0.8 / 7)
        x, y = 425 - 210 * math.cos(a), 396 - 190 * math.sin(a)
        p = Pen(c)
        lantern(p, x, y - 22, 0.88)
        p.line([(x, y + 22), (x, y + 34)], rgb("#D8503F"), 3)
    pagoda(c, 425, 474, 104, 5, rgb("#2E2A5E"), rgb("#FFD98A"))
    town(c, 492, 5, rgb("#2A2756"), rgb("#FFD98A"))
    c.rectangle(0, 490, WIDE, 90)
    fill(c, slope(rgb("#2A2756"), rgb("#121233"), 490, 576))
    mist(c, 512, 486, 560, 26, rgb("#FFC9A8"), 0.35)


def ogre(c, x, ground, k, lean=0):
    """A shape of the night; only its eyes burn."""
    c.save()
    c.translate(x, ground)
    c.rotate(lean)
    c.scale(k, k)
    tone = rgb("#14060F")
    for pts in ([[-62, 10], (-70, -60), (-52, -112), (-30, -128), (-30, -160), (0, -178), (30, -160),
                 (30, -128), (52, -112), (70, -60), [62, 10]],
                [[-34, -140], [-46, -160], [-30, -160], [-34, -182], [-14, -172], [0, -188], [14, -172],
                 [34, -182], [30, -160], [46, -160], [34, -140]],
                [[58, -40], [84, -178], (98, -192), [112, -174], [72, -34]]):
        Pen(c).shape(pts, tone, line=0, outline=0)
    for side in (-1, 1):
        Pen(c).shape([[side * 12, -174], (side * 20, -192), [side * 40, -206], (side * 34, -184),
                      [side * 25, -168]], rgb("#B0703A"), line=0, outline=0)
    for side in (-1, 1):
        glow(c, side * 12, -146, 17, rgb("#FF3A2A"), 0.95)
        c.new_path()
        c.move_to(side * 4, -142)
        c.line_to(side * 20, -152)
        c.line_to(side * 17, -142)
        c.close_path()
        fill(c, rgb("#FFE08A"))
    c.restore()


def red_night(c):
    gradient(c, ((0, "#12040F"), (0.4, "#4A0F22"), (0.72, "#A8302A"), (1, "#F0743A")))
    glow(c, 512, 210, 420, rgb("#FF5A3A"), 0.6)
    c.arc(512, 196, 118, 0, 7)
    fill(c, slope(rgb("#FF7A52"), rgb("#B0201E"), 78, 314))
    for dx, dy, r in ((-40, -30, 20), (36, 24, 28), (-18, 54, 14), (52, -46, 12)):
        c.arc(512 + dx, 196 + dy, r, 0, 7)
        fill(c, rgb("#8A1418"), 0.35)
    ridge(c, 470, 110, "#3A0F20", 9)
    dice = random.Random(3)
    for x, y, k in ((150, 520, 0.8), (310, 500, 0.62), (444, 496, 0.54), (600, 498, 0.6), (752, 508, 0.72),
                    (900, 526, 0.9)):
        ogre(c, x, y, k, dice.uniform(-0.08, 0.08))
    for x, y, k in ((40, 610, 1.35), (236, 600, 1.1), (812, 604, 1.15), (1000, 614, 1.45)):
        ogre(c, x, y, k, dice.uniform(-0.06, 0.06))
    torii(Pen(c), 512, 566, 330, rgb("#2A0A18"))
    for _ in range(70):
        x, y = dice.uniform(0, WIDE), dice.uniform(40, 560)
        c.arc(x, y, dice.uniform(0.8, 2.4), 0, 7)
        fill(c, rgb("#FFB04A"), 0.85)


def fighter(c, hero, x, y, size):
    """Stands on y."""
    figure = sitter(hero)
    c.save()
    c.translate(x, y)
    c.scale(size / 900, size / 900)
    c.translate(-300, -856)
    figure.draw(c, {**figure.calm, "face": "anger"}, "all")
    c.restore()


def last_stand(c, looks):
    gradient(c, ((0, "#0E0A26"), (0.5, "#4A2450"), (0.8, "#C0503E"), (1, "#F2A04E")))
    ridge(c, 430, 90, "#2A1838", 17)
    for x, y, r in ((160, 430, 190), (860, 420, 230), (512, 440, 160)):
        glow(c, x, y, r, rgb("#FF7A2E"), 0.7)
    town(c, 470, 9, rgb("#1C1030"), rgb("#FF8A3A"))
    c.rectangle(0, 466, WIDE, 120)
    fill(c, slope(rgb("#2A1430"), rgb("#0E0818"), 466, 576))
    for (x, y, size), look in zip(PLACES, looks):
        fighter(c, Hero.of(look), x, y, size)
    dice = random.Random(5)
    for _ in range(90):
        c.arc(dice.uniform(0, WIDE), dice.uniform(20, 560), dice.uniform(0.8, 2.6), 0, 7)
        fill(c, rgb("#FFC05A"), 0.85)


def ember(c):
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#05060F"), rgb("#14122E"), 0, HIGH))
    glow(c, 512, 352, 420, rgb("#FF9A3E"), 0.5)
    glow(c, 512, 352, 150, rgb("#FFD27A"), 0.9)
    p = Pen(c)
    p.shape([[452, 424], (470, 452), (512, 462), (554, 452), [572, 424], (512, 434)], rgb("#8A4A34"), line=3)
    p.shape([(512, 300), (536, 350), (540, 388), (512, 418), (484, 388), (490, 350)], rgb("#FF9A2E"), line=0,
            outline=0)
    p.shape([(514, 338), (528, 372), (524, 398), (512, 412), (500, 398), (498, 372)], rgb("#FFF1B0"), line=0,
            outline=0)


def dawn(c):
    gradient(c, ((0, "#3E6FC0"), (0.35, "#8FC4EA"), (0.62, "#FFE3BC"), (0.8, "#FFBE8A"), (1, "#FFD9A0")))
    sx, sy = 512, 420
    rays(c, sx, sy, 720, (1, 0.97, 0.78), 0.6, 24)
    glow(c, sx, sy, 420, rgb("#FFF6D0"), 0.95)
    c.arc(sx, sy, 96, 0, 7)
    fill(c, slope(rgb("#FFF8D0"), rgb("#FFC46A"), sy - 96, sy + 60))
    ridge(c, 452, 70, "#8FA6CC", 12)
    ridge(c, 470, 40, "#6F9A90", 30)
    for x, y, rx in ((180, 446, 300), (840, 446, 320), (512, 470, 520)):
        mist(c, x, y, rx, 24, WHITE, 0.7)
    town(c, 512, 5, rgb("#4A5A86"), rgb("#FFF3C8"))
    c.rectangle(0, 508, WIDE, 80)
    fill(c, slope(rgb("#4A5A86"), rgb("#2A3560"), 508, 576))
    petals(c, 46, 5)


SCENES = {"firefly_evening": firefly_evening, "prologue_1": peace, "prologue_2": red_night, "prologue_5": ember, "prologue_6": dawn}
WITH_FOUNDERS = {"prologue_3": last_stand}


def stair(lit):
    """Up to which lantern one has come."""
    surface, c = canvas(320, HIGH, 2)
    gate_morning(c)
    stairs(c, lit)
    return surface


def jobs():
    founders = [hero["look"] for name, hero in heroes().items() if name[3:] == "15001"]
    return dict.fromkeys([*SCENES, "welcome"]) | dict.fromkeys(WITH_FOUNDERS, founders)


def make(out, name, founders):
    folder = out / "pictures/scenes"
    if name == "welcome":
        for lit in range(1, 5):
            save_photo(stair(lit), folder / f"welcome_{lit}.png")
    elif founders:
        save_photo(full_screen(lambda c: WITH_FOUNDERS[name](c, founders)), folder / f"{name}.png")
    else:
        save_photo(full_screen(SCENES[name]), folder / f"{name}.png")
