"""Buildings and gardens of the town, seen from the front. x is their middle, y the ground they stand on."""
import random

import cairo

from motifs import lantern
from palette import GOLD, WHITE, dark, light, mix, rgb
from scenery import blossoms
from shapes import box, glow

RED, WOOD, PLASTER = rgb("#C8463C"), rgb("#8A5A3A"), rgb("#FBF0DA")
STONE, LIT = rgb("#B3B9C2"), rgb("#FFE2A0")


def grad(c, x0, y0, x1, y1, *stops):
    paint = cairo.LinearGradient(x0, y0, x1, y1)
    for at, color, *alpha in stops:
        color = rgb(color) if isinstance(color, str) else color
        paint.add_color_stop_rgba(at, *color, *(alpha or (1,)))
    c.set_source(paint)
    return paint


def rect(p, x, y, w, h, color, line=1.6, shade=0.14, outline=0.55):
    p.shape([[x, y], [x + w, y], [x + w, y + h], [x, y + h]], color, shade=shade, outline=outline, line=line)


def shadow(c, x, y, rx, ry, alpha=0.28):
    c.save()
    c.translate(x, y)
    c.scale(rx, ry)
    paint = cairo.RadialGradient(0, 0, 0.3, 0, 0, 1)
    paint.add_color_stop_rgba(0, 0.10, 0.16, 0.20, alpha)
    paint.add_color_stop_rgba(1, 0.10, 0.16, 0.20, 0)
    c.set_source(paint)
    c.arc(0, 0, 1, 0, 7)
    c.fill()
    c.restore()


def roof(p, x, y, w, h, top, tone, bar=GOLD, lift=7, tiles=True):
    """Eaves at y, turned up at their ends; a ridge as wide as `top`."""
    c = p.c
    half = w / 2
    outline = [[x - half, y - lift], (x - half * 0.72, y - h * 0.24),
               (x - (half + top / 2) / 2 * 0.96, y - h * 0.55),
               [x - top / 2, y - h], [x + top / 2, y - h], (x + (half + top / 2) / 2 * 0.96, y - h * 0.55),
               (x + half * 0.72, y - h * 0.24), [x + half, y - lift], (x + half * 0.8, y - 0.5), (x, y + 3),
               (x - half * 0.8, y - 0.5)]
    p.shape(outline, tone, shade=0.26, outline=0.6, line=2)

    def inner():
        c.rectangle(x - half, y - h, w, h * 0.5)
        grad(c, 0, y - h, 0, y - h * 0.5, (0, WHITE, 0.22), (1, WHITE, 0))
        c.fill()
        if tiles:
            n = max(8, round(w / 11))
            for i in range(1, n):
                part = i / n * 2 - 1
                p.line([(x + part * top / 2, y - h), (x + part * (half + top / 2) / 2 * 0.93, y - h * 0.5),
                        (x + part * half, y + 3)],
                       dark(tone, 0.42), 1.1, 0.55)
        p.line([(x - half, y - lift + 1), (x - half * 0.8, y - 2.5), (x, y + 0.5), (x + half * 0.8, y - 2.5),
                (x + half, y - lift + 1)],
               light(tone, 0.42), 2.6)
    p.inside(outline, inner)
    c.new_path()
    box(c, x - top / 2 - 5, y - h - 4, top + 10, 7, 3)
    p.fill(dark(tone, 0.25), line=1.6)
    if bar:
        for side in (-1, 1):
            p.shape([[x + side * (top / 2 + 6), y - h + 3], (x + side * (top / 2 + 10), y - h - 5),
                     [x + side * (top / 2 + 4), y - h - 11],
                     (x + side * (top / 2 + 1), y - h - 4)], bar, line=1.3)


def gable(p, x, y, w, h, tone, face=PLASTER):
    """A small gable in front of a roof."""
    p.shape([[x - w * 0.38, y], [x, y - h * 0.84], [x + w * 0.38, y]], face, line=1.4)
    p.shape([[x, y - h * 0.66], (x + 5, y - h * 0.4), [x, y - h * 0.2], (x - 5, y - h * 0.4)], GOLD, line=1.1)
    for side in (-1, 1):
        p.shape([[x, y - h - 2], (x + side * w * 0.22, y - h * 0.46), [x + side * w / 2, y - 3],
                 [x + side * w * 0.42, y + 4],
                 (x + side * w * 0.16, y - h * 0.34), [x, y - h * 0.72]], tone, line=1.5)
    p.oval(x, y - h - 1, 3.4, 3.4, dark(GOLD, 0.5))
    p.oval(x, y - h - 1, 2.4, 2.4, GOLD)


def wall(p, x, y, w, h, bays, post=WOOD, plaster=PLASTER):
    """Standing on y; `bays` tells what is between the posts."""
    c = p.c
    left, wide = x - w / 2, w / len(bays)
    rect(p, left, y - h, w, h, plaster, 1.8)
    for i, kind in enumerate(bays):
        a = left + i * wide
        if kind == "s":      # paper screens with light behind them
            rect(p, a + 3, y - h * 0.84, wide - 6, h * 0.8, LIT, 1.2, 0.1)
            for k in range(1, 3):
                p.line([(a + 3 + (wide - 6) * k / 3, y - h * 0.84),
                        (a + 3 + (wide - 6) * k / 3, y - h * 0.04)], post, 1)
            for k in (0.58, 0.32):
                p.line([(a + 3, y - h * k), (a + wide - 3, y - h * k)], post, 1)
        elif kind == "d":    # a door
            rect(p, a + 2, y - h * 0.86, wide - 4, h * 0.86, dark(WOOD, 0.2), 1.3)
            p.line([(a + wide / 2, y - h * 0.86), (a + wide / 2, y)], dark(WOOD, 0.6), 1.2)
            for side in (-3.5, 3.5):
                p.oval(a + wide / 2 + side, y - h * 0.4, 1.6, 1.6, GOLD)
        elif kind == "w":    # a latticed window
            rect(p, a + 4, y - h * 0.72, wide - 8, h * 0.36, rgb("#6B4A38"), 1.1)
            for k in range(1, 5):
                p.line([(a + 4 + (wide - 8) * k / 5, y - h * 0.72),
                        (a + 4 + (wide - 8) * k / 5, y - h * 0.36)], LIT, 1.1)
        elif kind == "o":    # open, dark inside
            c.rectangle(a, y - h, wide, h)
            grad(c, 0, y - h, 0, y, (0, "#3A2530"), (1, "#6E4434"))
            c.fill()
    for i in range(len(bays) + 1):
        a = left + i * wide
        rect(p, a - 2.4, y - h, 4.8, h, post, 1.2)
    rect(p, left - 3, y - h, w + 6, 4, post, 1.2)


def base(p, x, y, w, h=8, steps=0):
    rect(p, x - w / 2, y, w, h, STONE, 1.6)
    for i in range(int(w // 22)):
        p.line([(x - w / 2 + 11 + i * 22, y + 1), (x - w / 2 + 11 + i * 22, y + h - 1)], dark(STONE, 0.3), 1,
               0.6)
    for i in range(steps):
        rect(p, x - 20 - i * 3, y + 1 + i * 4, 40 + i * 6, 4.6, light(STONE, 0.3), 1.1)


def banner(p, x, y, h, tone, crest=PLASTER):
    p.line([(x, y), (x, y - h)], dark(WOOD, 0.2), 2.4)
    p.shape([[x + 1, y - h + 2], [x + 15, y - h + 2], (x + 13.5, y - h * 0.6), [x + 15, y - h * 0.28],
             [x + 1, y - h * 0.28]], tone, line=1.3)
    p.oval(x + 8, y - h * 0.66, 4, 4, crest)


def bush(p, x, y, size, tone=rgb("#5FA765"), flowers=None, seed=1):
    dice = random.Random(seed)
    for shade in (0.3, 0.08):
        for i in range(7):
            p.oval(x + dice.uniform(-1, 1) * size, y - size * (0.35 if shade > 0.2
                                                               else 0.55) + dice.uniform(-0.2, 0.2) * size,
                   size * 0.45, size * 0.38, dark(tone, shade))
    if flowers:
        for i in range(9):
            p.oval(x + dice.uniform(-1.2, 1.2) * size, y - size * dice.uniform(0.15, 0.9), size * 0.13,
                   size * 0.13, flowers)


def tree(p, x, y, size, seed, leaves=rgb("#FFC9DA")):
    shadow(p.c, x, y, size * 0.9, size * 0.2)
    p.shape([[x - size * 0.11, y], (x - size * 0.05, y - size * 0.5), [x - size * 0.3, y - size * 1.0],
             (x, y - size * 0.72),
             [x + size * 0.3, y - size * 1.0], (x + size * 0.07, y - size * 0.5), [x + size * 0.13, y]],
            rgb("#7A4B3E"), line=1.8)
    for dx, dy, r, s in ((-0.42, -1.05, 0.55, 1), (0.44, -1.08, 0.52, 2), (0, -1.42, 0.66, 3)):
        blossoms(p.c, x + dx * size, y + dy * size, r * size, seed * 7 + s, leaves)


def pine(p, x, y, size):
    p.line([(x, y), (x + size * 0.05, y - size * 0.9)], rgb("#6E4434"), size * 0.09)
    for dx, dy, r in ((-0.26, -0.55, 0.34), (0.24, -0.72, 0.34), (-0.04, -1.02, 0.36)):
        for shade, up in ((0.34, 0), (0.1, 0.07)):
            p.oval(x + dx * size, y + (dy - up) * size, r * size, r * size * 0.42,
                   dark(rgb("#4E9068"), shade))


def cottage(p, x, y, s, tone):
    """A neighbour's house."""
    c = p.c
    c.save()
    c.translate(x, y)
    c.scale(s, s)
    rect(p, -22, -18, 44, 18, PLASTER, 1.6)
    rect(p, -6, -14, 12, 14, WOOD, 1.2)
    for dx in (-17, 9):
        rect(p, dx, -14, 8, 8, LIT, 1.2)
    roof(p, 0, -16, 62, 20, 34, tone, None, 4)
    c.restore()


# --- the seven buildings

def worship(p, x, y):
    shadow(p.c, x, y + 8, 150, 16)
    base(p, x, y - 2, 214, 10)
    wall(p, x, y - 2, 186, 40, "sssdsss", RED)
    p.line([(x - 104, y - 8), (x + 104, y - 8)], RED, 3)
    for i in range(13):
        if abs(i - 6) > 1:
            p.line([(x - 102 + i * 17, y - 14), (x - 102 + i * 17, y)], RED, 2.2)
    p.line([(x - 104, y - 14), (x - 34, y - 14)], GOLD, 2)
    p.line([(x + 34, y - 14), (x + 104, y - 14)], GOLD, 2)
    tone = rgb("#3F8E8B")
    roof(p, x, y - 38, 252, 38, 150, tone, None)
    wall(p, x, y - 72, 116, 22, "sssss", RED)
    roof(p, x, y - 90, 172, 42, 84, tone)
    gable(p, x, y - 94, 66, 30, dark(tone, 0.2))
    # a thick straw rope with paper above the door
    p.line([(x - 28, y - 33), (x, y - 28), (x + 28, y - 33)], rgb("#EBD08A"), 4)
    for dx in (-16, 0, 16):
        p.shape([[x + dx - 2, y - 29], [x + dx + 3, y - 29], [x + dx + 1, y - 23], [x + dx + 5, y - 18],
                 [x + dx - 1, y - 18], [x + dx - 3, y - 24]], WHITE, line=0.8, outline=0.3)
    for dx in (-70, 70):
        lantern(p, x + dx, y - 36, 0.29)


def history(p, x, y):
    """Where the deeds are kept: shelves of scrolls, a stone with an inscription."""
    shadow(p.c, x, y + 4, 80, 11)
    base(p, x, y - 2, 118, 7)
    wall(p, x, y - 2, 100, 34, "wodow", dark(WOOD, 0.1))
    for bay in (-1, 1):
        for shelf in range(3):
            for i in range(4):
                p.oval(x + bay * 20 - 6 + i * 4, y - 27 + shelf * 9, 1.8, 2.6,
                       (PLASTER, rgb("#E9C46A"), rgb("#D98A7A"))[(i + shelf) % 3])
            p.line([(x + bay * 20 - 8, y - 23 + shelf * 9), (x + bay * 20 + 8, y - 23 + shelf * 9)], WOOD,
                   1.3)
    tone = rgb("#A5553F")
    roof(p, x, y - 33, 144, 24, 92, tone, None)
    wall(p, x, y - 54, 72, 18, "wsw", dark(WOOD, 0.1))
    roof(p, x, y - 70, 112, 30, 50, tone)
    rect(p, x + 63, y - 24, 15, 28, STONE, 1.5)
    for i in range(3):
        p.line([(x + 70.5, y - 19 + i * 6), (x + 70.5, y - 16 + i * 6)], dark(STONE, 0.55), 1.6)


def pavilion(p, x, y):
    """Where heroes rest: violet curtains, warm lamps."""
    shadow(p.c, x, y + 6, 118, 13)
    base(p, x, y - 2, 184, 9, 2)
    wall(p, x, y - 2, 164, 36, "ososo", rgb("#7A5A8C"))
    for i in (0, 2, 4):
        a = x - 82 + i * 32.8
        rect(p, a + 4, y - 12, 25, 8, rgb("#F3E9F6"), 1.1)   # a bed
        p.oval(a + 9, y - 13, 4, 2.6, WHITE)
        for side in (0, 1):
            edge = a + 3 + side * 27
            p.shape([[edge, y - 37], [a + 16.4, y - 37], (edge + (6 if side == 0 else -6), y - 24),
                     [edge + (3 if side == 0 else -3), y - 6], [edge, y - 6]],
                    rgb("#A98BD0"), line=1.1)
    tone = rgb("#7C62A8")
    roof(p, x, y - 35, 218, 46, 104, tone)
    gable(p, x, y - 40, 58, 28, dark(tone, 0.15))
    for dx in (-49, 49):
        lantern(p, x + dx, y - 33, 0.29, "#F7C7DA")


def garden(p, x, y):
    """A corridor of flowers: glass, wisteria, beds in front."""
    c = p.c
    shadow(c, x, y + 4, 128, 13)
    glass = rgb("#BFE6E2")
    rect(p, x - 100, y - 46, 200, 46, glass, 1.8, 0.1)
    dice = random.Random(5)
    for i in range(46):
        p.oval(x - 94 + dice.uniform(0, 188), y - dice.uniform(3, 24), dice.uniform(3, 6), dice.uniform(3, 5),
               dark(rgb("#6DB36F"), dice.uniform(0, 0.25)))
    for i in range(40):
        p.oval(x - 94 + dice.uniform(0, 188), y - dice.uniform(6, 30), 2.4, 2.4,
               dice.choice((rgb("#F7A8BE"), rgb("#FFE08A"), rgb("#F27A6A"), WHITE)))
    for i in range(9):
        a = x - 100 + i * 25
        rect(p, a - 2, y - 46, 4, 46, light(WOOD, 0.12), 1.1)
    p.line([(x - 100, y - 26), (x + 100, y - 26)], light(WOOD, 0.12), 2.2)
    rect(p, x - 17, y - 40, 34, 40, dark(WOOD, 0.1), 1.4)
    rect(p, x - 13, y - 36, 12, 34, glass, 1)
    rect(p, x + 1, y - 36, 12, 34, glass, 1)
    tone = rgb("#5B9E63")
    roof(p, x, y - 44, 236, 36, 150, tone)
    rect(p, x - 40, y - 94, 80, 14, glass, 1.4, 0.1)
    for i in range(1, 6):
        p.line([(x - 40 + i * 13.3, y - 93), (x - 40 + i * 13.3, y - 81)], light(WOOD, 0.12), 1.6)
    roof(p, x, y - 92, 104, 16, 62, tone)
    # wisteria along the eaves
    for i in range(20):
        a = x - 108 + i * 11.4
        if abs(a - x) < 18:
            continue
        long = 5 + dice.randint(0, 3)
        for k in range(long):
            p.oval(a + dice.uniform(-1, 1), y - 43 + k * 3.4, 4.2 * (1 - k / long * 0.7), 2.6,
                   mix(rgb("#A77FD6"), rgb("#E3CDF6"), k / long))


def strategy(p, x, y, building=True):
    """War banners and a map room; with scaffolding while it grows."""
    shadow(p.c, x, y + 4, 104, 12)
    base(p, x, y - 2, 156, 8, 2)
    wall(p, x, y - 2, 136, 40, "wsdsw", rgb("#4A4F6E"))
    tone = rgb("#3F5C92")
    roof(p, x, y - 39, 184, 32, 112, tone, None)
    wall(p, x, y - 67, 84, 24, "wsw", rgb("#4A4F6E"))
    roof(p, x, y - 88, 132, 36, 62, tone)
    gable(p, x, y - 40, 54, 24, dark(tone, 0.2))
    for i, t in enumerate((RED, rgb("#2F5DA8"))):
        banner(p, x - 100 + i * 182, y + 4, 62, t)
    if building:
        scaffold(p, x, y, 80, 118)


def scaffold(p, x, y, half, high):
    bamboo = rgb("#D9BE6A")

    def pole(a, b, width=3):
        p.line([a, b], dark(bamboo, 0.6), width + 1.8)
        p.line([a, b], bamboo, width)
    for level in (34, 74, 108):
        pole((x - half - 4, y - level), (x + half + 4, y - level), 2.6)
    for i in range(4):
        a = x - half + i * half * 2 / 3
        pole((a, y + 4), (a, y - high))
    pole((x - half, y - 34), (x - half / 3, y - 74), 2.4)
    pole((x + half, y - 34), (x + half / 3, y - 74), 2.4)
    # planks, a cloth, and a bucket
    rect(p, x - half - 6, y - 78, half * 1.2, 5, rgb("#C58F5A"), 1.3)
    rect(p, x + 4, y - 38, half + 2, 5, rgb("#C58F5A"), 1.3)
    cloth = [[x + half / 3 - 1, y - 108], [x + half + 1, y - 108], (x + half - 1, y - 92),
             [x + half + 1, y - 75], (x + half * 0.66, y - 71),
             [x + half / 3 - 1, y - 75]]
    p.shape(cloth, rgb("#F4EAD2"), line=1.5)
    for k in (0.5, 0.72):
        p.line([(x + half * k, y - 106), (x + half * k - 2, y - 74)], dark(rgb("#F4EAD2"), 0.25), 1.2)
    rect(p, x - half + 6, y - 88, 10, 10, rgb("#B98A5A"), 1.2)
    rect(p, x + half - 22, y - 47, 13, 9, rgb("#B98A5A"), 1.2)


def smithy(p, x, y):
    """A furnace whose light falls out of the door."""
    c = p.c
    shadow(c, x, y + 4, 112, 12)
    brick = rgb("#A8604C")
    # chimney and smoke
    for i, (dx, dy, r, a) in enumerate(((0, -136, 7, 0.85), (5, -146, 9, 0.6), (13, -156, 11, 0.35))):
        p.oval(x + 56 + dx, y + dy + 12, r, r * 0.8, (1, 0.97, 0.94), a)
    rect(p, x + 44, y - 116, 24, 70, brick, 1.8)
    for i in range(6):
        p.line([(x + 45, y - 108 + i * 10), (x + 67, y - 108 + i * 10)], dark(brick, 0.35), 1)
    rect(p, x + 40, y - 120, 32, 8, dark(brick, 0.15), 1.5)
    base(p, x, y - 2, 172, 8)
    wall(p, x, y - 2, 152, 42, "wsoow", dark(WOOD, 0.25), rgb("#E9D5B4"))
    # the open forge
    fx = x + 15
    glow(c, fx, y - 14, 52, rgb("#FF9A3C"), 0.75)
    p.shape([[fx - 15, y - 3], [fx - 15, y - 18], (fx, y - 32), [fx + 15, y - 18], [fx + 15, y - 3]], brick,
            line=1.5)
    p.shape([[fx - 9, y - 4], [fx - 9, y - 14], (fx, y - 23), [fx + 9, y - 14], [fx + 9, y - 4]],
            rgb("#FFB03A"), line=1.2)
    p.shape([[fx - 4, y - 4], (fx, y - 16), [fx + 5, y - 4]], rgb("#FFF2B8"), outline=0)
    tone = rgb("#7A4038")
    roof(p, x, y - 40, 204, 46, 110, tone)
    gable(p, x - 22, y - 44, 56, 28, dark(tone, 0.15))
    # an anvil in front
    iron = rgb("#6E7890")
    rect(p, x - 86, y - 1, 16, 10, WOOD, 1.3)
    p.shape([[x - 96, y - 10], [x - 66, y - 10], [x - 68, y - 4], (x - 74, y - 1), [x - 84, y - 1],
             (x - 90, y - 4)], iron, line=1.4)


def storage(p, x, y):
    """White plaster, black lattice, straw bales."""
    shadow(p.c, x, y + 4, 84, 11)
    white, slate = rgb("#FDF7EC"), rgb("#4E566E")
    base(p, x, y - 2, 124, 7)
    rect(p, x - 55, y - 64, 110, 62, white, 1.8, 0.1)
    rect(p, x - 55, y - 24, 110, 22, slate, 1.4)

    def lattice():
        for i in range(-3, 14):
            p.line([(x - 55 + i * 11, y - 24), (x - 33 + i * 11, y - 2)], white, 1.8)
            p.line([(x - 33 + i * 11, y - 24), (x - 55 + i * 11, y - 2)], white, 1.8)
    p.inside([[x - 54, y - 23], [x + 54, y - 23], [x + 54, y - 3], [x - 54, y - 3]], lattice)
    rect(p, x - 15, y - 40, 30, 38, slate, 1.6)
    rect(p, x - 10, y - 35, 20, 33, dark(WOOD, 0.15), 1.3)
    p.oval(x, y - 18, 3, 3, GOLD)
    for dx in (-36, 36):
        rect(p, x + dx - 8, y - 52, 16, 16, slate, 1.4)
        rect(p, x + dx - 5, y - 49, 10, 10, rgb("#2F3550"), 1)
    roof(p, x, y - 62, 150, 40, 74, rgb("#565F7C"))
    straw = rgb("#E3C27A")
    for dx, dy in ((62, 4), (80, 4), (71, -9)):
        p.oval(x + dx, y + dy - 5, 10, 8, dark(straw, 0.55))
        p.oval(x + dx, y + dy - 5, 8.6, 6.6, straw)
        p.oval(x + dx, y + dy - 5, 3.4, 2.6, dark(straw, 0.25))


def bridge(p, x, y, w):
    """Across the river, seen from the side of the town."""
    deck = [[x - w / 2, y + 4], (x, y - 13), [x + w / 2, y + 4], [x + w / 2 + 10, y + 52], (x, y + 36),
            [x - w / 2 - 10, y + 52]]
    p.shape(deck, rgb("#C99A68"), line=1.8)
    for i in range(1, 9):
        yy = y + 4 + i * 5.4
        s = w / 2 + i * 1.1
        p.line([(x - s, yy), (x, yy - 17), (x + s, yy)], dark(rgb("#C99A68"), 0.35), 1.1, 0.7)
    for side in (-1, 1):
        a, b = (x + side * w / 2, y + 4), (x + side * (w / 2 + 10), y + 52)
        for k in range(4):
            px, py = a[0] + (b[0] - a[0]) * k / 3, a[1] + (b[1] - a[1]) * k / 3
            rect(p, px - 3, py - 20, 6, 22, RED, 1.4)
            p.oval(px, py - 22, 4.4, 4, dark(GOLD, 0.5))
            p.oval(px, py - 22, 3.3, 3, GOLD)
        for up in (14, 6):
            p.line([(a[0], a[1] - up), (b[0], b[1] - up)], dark(RED, 0.45), 4.4)
            p.line([(a[0], a[1] - up), (b[0], b[1] - up)], RED, 2.8)


def at(p, draw, x, y, size, *more):
    """A building in another size."""
    p.c.save()
    p.c.translate(x, y)
    p.c.scale(size, size)
    draw(p, 0, 0, *more)
    p.c.restore()
