"""Draws the rooms in which screens are set, on 1024 x 576.

pictures/halls/
    smithy, strategy, pavilion                  buildings from inside; veranda at sunrise
    library, study                              where collections and stories are kept
    birth, birth_cherry, lotus                  the ponds of both generations, and their altar
    harbour                                     where expeditions leave
    bed_1 to _3, blanket_1 to _3, bed_rolled    by rank; heroes lie between bed and blanket. 180 x 140
    shop_cat                                    300 x 400
    plaque, plaque_next, rope, disc, stamp      the days of a month and today's gift
    palace, palace_sky                          floor and walls without a ground, and a sky to lie behind them
"""
import math
import random

import cairo

from buildings import RED, cottage, grad, rect, shadow
from isometric import Room
from motifs import lantern, stone_lantern
from palette import CREAM, GOLD, GOLD_DEEP, GOLD_PALE, INK, SERIF, SHADE, WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, mist, petals
from scenery import blossoms, gradient, hill, moon, pagoda, ridge, stars
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text

PILLARS = (28, 236, 600)  # of the castle


def smithy(c):
    """The hall where things are made: furnace, anvil, and what hangs on the wall."""
    p = Pen(c)
    wood = rgb("#4A2F3A")
    c.rectangle(0, 0, WIDE, 430)
    fill(c, slope(rgb("#20193A"), rgb("#4B2E3C"), 0, 430))
    for x in range(-10, WIDE, 64):
        c.rectangle(x, 0, 2, 430)
        fill(c, INK, 0.35)
    for y in (96, 300):
        c.rectangle(0, y, WIDE, 14)
        fill(c, slope(rgb("#6B4240"), rgb("#3A2430"), y, y + 14))
    # floor of packed earth and stone
    c.rectangle(0, 424, WIDE, 160)
    fill(c, slope(rgb("#5A3F44"), rgb("#20172A"), 424, HIGH))
    dice = random.Random(3)
    for _ in range(40):
        x, y = dice.uniform(0, WIDE), dice.uniform(440, HIGH)
        c.save()
        c.translate(x, y)
        c.scale(1, 0.32)
        c.new_path()
        c.arc(0, 0, dice.uniform(16, 46), 0, 7)
        c.restore()
        fill(c, (1, 0.85, 0.75), 0.05)
    # a round window with the moon
    c.save()
    c.translate(12, 160)
    c.new_path()
    c.arc(118, 200, 62, 0, 7)
    c.clip()
    c.rectangle(50, 130, 140, 140)
    fill(c, slope(rgb("#1B2458"), rgb("#6B5A9A"), 138, 262))
    moon(c, 136, 186, 26)
    p.shape([[50, 262], (90, 226), (130, 240), (190, 216), [190, 270]], rgb("#2F3566"), outline=0)
    c.restore()
    for w, k in ((12, dark(wood, 0.6)), (7, rgb("#8A5A48"))):
        c.new_path()
        c.arc(130, 360, 62, 0, 7)
        stroke(c, k, w)
    for a in ((130, 298, 130, 422), (68, 360, 192, 360)):
        p.line([a[:2], a[2:]], rgb("#8A5A48"), 4)
    # the furnace
    x = 420
    glow(c, x, 330, 380, rgb("#FF9A3C"), 0.7)
    p.shape([[x - 150, 430], (x - 150, 250), [x - 104, 178], [x - 66, 150], [x - 60, -10], [x + 60, -10],
             [x + 66, 150], [x + 104, 178], (x + 150, 250), [x + 150, 430]], rgb("#5E5A70"), line=4)
    for r, y in enumerate(range(176, 430, 32)):
        p.line([(x - 140 + max(0, 210 - y) * 0.9, y), (x + 140 - max(0, 210 - y) * 0.9, y)], rgb("#37344A"),
               2.5, 0.7)
        for i in range(-3, 4):
            bx = x + i * 44 + (r % 2) * 22
            if abs(bx - x) < 132 - max(0, 230 - y) * 0.7:
                p.line([(bx, y), (bx, y + 32)], rgb("#37344A"), 2.5, 0.7)
    mouth = [[x - 84, 424], (x - 84, 320), (x, 252), (x + 84, 320), [x + 84, 424]]
    p.shape(mouth, rgb("#3A1A1E"), line=9)
    def fire():
        glow(c, x, 400, 150, rgb("#FFB648"), 1)
        glow(c, x, 420, 90, rgb("#FFF3B0"), 1)
        for dx, h, k in ((-50, 70, "#F2792E"), (40, 82, "#F2792E"), (-12, 116, "#F2792E"),
                         (-30, 56, "#FFC14E"), (22, 70, "#FFC14E"), (0, 52, "#FFF0B0")):
            p.shape([[x + dx - 28, 426], (x + dx - 24, 426 - h * 0.5), [x + dx + 6, 426 - h],
                     (x + dx + 24, 426 - h * 0.45), [x + dx + 28, 426]], rgb(k), outline=0)
    p.inside(mouth, fire)
    # an old sign of protection over the fire
    p.line([(x - 96, 232), (x, 246), (x + 96, 232)], rgb("#E8D5A0"), 7)
    for i in (-66, -24, 24, 66):
        for k in range(3):
            sx, sy = x + i - 7 + (k % 2) * 6, 240 + 6 * (1 - abs(i) / 96) + k * 9
            p.shape([[sx, sy], [sx + 12, sy], [sx + 12, sy + 11], [sx, sy + 11]], rgb("#FBF3DF"), line=1.5)
    # anvil on its block
    ax = 420
    p.shape([[ax - 46, 540], [ax - 40, 486], [ax + 40, 486], [ax + 46, 540]], rgb("#7A4B2E"), line=4)
    p.shape([[ax - 84, 452], [ax + 60, 448], [ax + 60, 464], (ax + 30, 474), [ax + 34, 490], [ax - 34, 490],
             (ax - 30, 474), (ax - 60, 470)], rgb("#6E7A92"), line=4)
    p.line([(ax - 70, 453), (ax + 56, 450)], rgb("#FFD9A0"), 3)
    p.shape([[ax - 40, 444], [ax + 92, 436], [ax + 100, 441], [ax - 38, 452]], rgb("#FFB04A"), line=2)
    glow(c, ax + 30, 444, 60, rgb("#FFC860"), 0.8)
    dice = random.Random(8)
    for _ in range(60):
        a, r = dice.uniform(-2.9, -0.2), dice.uniform(20, 260)
        sx, sy = ax + 20 + r * math.cos(a), 440 + r * math.sin(a) * 0.9
        Pen(c).oval(sx, sy, 1.8, 1.8, rgb("#FFE08A"), dice.uniform(0.3, 1))
        glow(c, sx, sy, 6, rgb("#FFB04A"), 0.5)
    lantern(Pen(c), 586, 20, 1.5, cord=13)


def armour(p, x, y, s, tone):
    """On its stand, as in the smithy."""
    c = p.c
    c.save()
    c.translate(x, y)
    c.scale(s, s)
    c.translate(-50, 0)
    rect(p, 40, 92, 20, 40, rgb("#3A2430"), 1.5)
    rect(p, 14, 128, 72, 12, rgb("#5B3C3A"), 2)
    p.shape([[26, 60], (38, 68), (50, 70), (62, 68), [74, 60], (76, 84), [72, 102], (50, 106), [28, 102],
             (24, 84)], tone, line=2.4)
    for a in (80, 91):
        p.line([(27, a), (50, a + 4), (73, a)], GOLD, 2.6)
    for a in (24, 41, 58):
        p.shape([[a, 104], [a + 17, 104], [a + 19, 130], [a - 2, 130]], dark(tone, 0.15), line=2.4)
        p.line([(a + 1, 117), (a + 16, 117)], GOLD, 2.2)
    for m in (1, -1):
        p.shape([[50 + m * 24, 60], [50 + m * 44, 66], [50 + m * 42, 96], [50 + m * 27, 88]], dark(tone, 0.1),
                line=2.4)
        p.line([(50 + m * 27, 76), (50 + m * 42, 81)], GOLD, 2.2)
    p.shape([(30, 50), (50, 60), (70, 50), (66, 64), (50, 70), (34, 64)], rgb("#2A2338"), line=2)
    p.shape([[18, 50], (20, 26), (50, 8), (80, 26), [82, 50], (50, 40)], tone, line=2.4)
    p.shape([[12, 49], (50, 37), [88, 49], [84, 62], (50, 50), [16, 62]], dark(tone, 0.25), line=2.4)
    p.shape([[50, 32], (26, 16), [22, -10], (36, 12), [50, 20], (64, 12), [78, -10], (74, 16)], GOLD,
            line=2.4)
    p.oval(50, 30, 5, 5, rgb("#C8463C"))
    c.restore()


def gold_screen(p, x, y, w, h):
    """A gilded screen: sun, clouds, a pine."""
    c = p.c
    n = 6
    wide = w / n
    for i in range(n):
        a = x + i * wide
        shape = [[a, y + (0 if i % 2 == 0 else 8)], [a + wide, y + (8 if i % 2 == 0 else 0)],
                 [a + wide, y + h + (8 if i % 2 == 0 else 0)], [a, y + h + (0 if i % 2 == 0 else 8)]]
        p.shape(shape, rgb("#E9BE62") if i % 2 else rgb("#F4D07C"), line=3, shade=0.16)

        def inner():
            paint = cairo.LinearGradient(a, 0, a + wide, 0)
            paint.add_color_stop_rgba(0, 0.3, 0.12, 0.05, 0.22 if i % 2 else 0)
            paint.add_color_stop_rgba(1, 0.3, 0.12, 0.05, 0 if i % 2 else 0.22)
            for gx in range(5):     # leaves of gold
                for gy in range(7):
                    c.rectangle(a + gx * 20, y + gy * 26, 20, 26)
                    c.set_source_rgba(0.5, 0.28, 0.08, 0.1)
                    c.set_line_width(1)
                    c.stroke()
            # the picture runs over all panels
            p.oval(x + w * 0.73, y + h * 0.34, 30, 30, rgb("#D9553C"))
            p.smooth([[x - 9, y + h + 12], [x - 9, y + h * 0.74], (x + w * 0.2, y + h * 0.56),
                      (x + w * 0.42, y + h * 0.76), (x + w * 0.66, y + h * 0.62),
                      (x + w * 0.85, y + h * 0.78), [x + w + 9, y + h * 0.7], [x + w + 9, y + h + 12]])
            fill(c, rgb("#4C7A78"))
            p.smooth([[x - 9, y + h + 12], [x - 9, y + h * 0.88], (x + w * 0.3, y + h * 0.82),
                      (x + w * 0.55, y + h * 0.92), (x + w * 0.8, y + h * 0.84), [x + w + 9, y + h * 0.9],
                      [x + w + 9, y + h + 12]])
            fill(c, rgb("#2F5560"))
            trunk = [(x + w * 0.06, y + h + 10), (x + w * 0.13, y + h * 0.66),
                     (x + w * 0.09, y + h * 0.45), (x + w * 0.2, y + h * 0.26)]
            p.line(trunk, rgb("#4A2A24"), 13)
            p.line([(x + w * 0.115, y + h * 0.55), (x + w * 0.24, y + h * 0.48),
                    (x + w * 0.33, y + h * 0.5)], rgb("#4A2A24"), 8)
            for dx, dy, r in ((0.2, 0.2, 40), (0.07, 0.36, 30), (0.34, 0.46, 34), (0.3, 0.28, 28)):
                for k in range(3):
                    p.oval(x + w * dx + (k - 1) * r * 0.6, y + h * dy - (k == 1) * 7, r * 0.62, r * 0.36,
                           (rgb("#2E5E46"), rgb("#3A7052"), rgb("#2E5E46"))[k])
            for dx, dy, r in ((0.54, 0.2, 26), (0.62, 0.5, 30), (0.92, 0.16, 24), (0.44, 0.08, 18)):
                for k in range(4):
                    p.oval(x + w * dx + (k - 1.5) * r * 0.8, y + h * dy + (k % 2) * 5, r * 0.7, r * 0.28,
                           rgb("#FBE7B0"), 0.95)
            c.rectangle(a, y - 4, wide, h + 20)
            c.set_source(paint)
            c.fill()
        p.inside(shape, inner)
        p.smooth(shape)
        p.stroke(rgb("#4A2430"), 5)
        p.smooth(shape)
        p.stroke(GOLD, 1.6)


def piece(p, x, y, s, tone, letter):
    """Shaped like a chessman; stands for a troop."""
    shadow(p.c, x + 3, y + 1, 14 * s, 5 * s, 0.4)
    p.shape([[x - 11 * s, y], [x - 8 * s, y - 22 * s], [x, y - 29 * s], [x + 8 * s, y - 22 * s],
             [x + 11 * s, y]], tone, line=1.8, shade=0.16)
    text(p.c, letter, x, y - 10.5 * s, 13 * s, CREAM, 0.5, True, SERIF)


def table(p):
    c = p.c
    m = 280
    shadow(c, m, 452, 268, 26, 0.5)
    wood = rgb("#6B3A30")
    for x in (62, 478):
        rect(p, x, 404, 22, 46, dark(wood, 0.2), 2)
    rect(p, 34, 392, 492, 24, wood, 2.2)
    p.line([(40, 404), (520, 404)], GOLD, 1.6, 0.8)
    p.shape([[96, 268], [464, 268], [526, 394], [34, 394]], light(wood, 0.15), line=2.4)
    land_ = [[110, 275], [450, 275], [507, 387], [53, 387]]
    p.shape(land_, rgb("#F1DFB0"), line=1.8, shade=0.1)

    def terrain():
        for shape, tone in (([(90, 262), (210, 270), (236, 310), (170, 346), (60, 352), (30, 300)],
                             "#A9CB86"), ([(330, 262), (480, 262), (540, 330), (470, 372), (372, 352),
                                           (326, 304)], "#A9CB86"),
                            ([(190, 372), (260, 352), (330, 370), (340, 400), (180, 400)], "#C2D69A")):
            p.smooth(shape)
            fill(c, rgb(tone))
        river_ = [(300, 262), (270, 296), (296, 326), (252, 352), (150, 368), (120, 400)]
        p.line(river_, rgb("#5D9FC4"), 17)
        p.line(river_, rgb("#8CCBEA"), 12)
        for x, y, s in ((140, 308, 1.0), (178, 298, 1.25), (112, 330, 0.8), (440, 300, 1.1),
                        (470, 326, 0.85)):
            p.shape([[x - 26 * s, y], (x - 9 * s, y - 21 * s), [x, y - 28 * s], (x + 10 * s, y - 20 * s),
                     [x + 26 * s, y]], rgb("#7E9C8E"), line=1.6, shade=0.2)
            p.shape([[x - 8 * s, y - 20 * s], [x, y - 28 * s], [x + 8 * s, y - 20 * s],
                     (x + 3 * s, y - 17 * s), (x - 3 * s, y - 18 * s)], WHITE, outline=0)
    p.inside(land_, terrain)
    # a castle to be taken, and the plan
    cottage(p, 372, 312, 0.95, rgb("#B5392F"))
    cottage(p, 372, 300, 0.62, rgb("#B5392F"))
    c.save()
    c.set_dash((9, 7))
    for way in ([(168, 366), (230, 330), (318, 318)], [(312, 382), (372, 366), (392, 330)]):
        p.smooth(way, closed=False)
        c.set_source_rgb(*rgb("#C8463C"))
        c.set_line_width(4.5)
        c.stroke()
    c.restore()
    p.shape([[316, 308], [336, 315], [318, 326]], rgb("#C8463C"), outline=0)
    p.shape([[382, 332], [396, 316], [402, 336]], rgb("#C8463C"), outline=0)
    piece(p, 146, 374, 1.25, rgb("#2F5DA8"), "剣")
    piece(p, 112, 352, 1.1, rgb("#2F5DA8"), "弓")
    piece(p, 292, 390, 1.3, rgb("#2F5DA8"), "槍")
    piece(p, 424, 352, 1.1, rgb("#A63F38"), "鬼")
    piece(p, 452, 372, 1.2, rgb("#A63F38"), "鬼")


def candle(p, x, y):
    c = p.c
    glow(c, x, y - 70, 120, rgb("#FFC56B"), 0.55)
    shadow(c, x, y, 26, 6, 0.5)
    rect(p, x - 3, y - 52, 6, 52, rgb("#2A2338"), 1.5)
    rect(p, x - 18, y - 4, 36, 7, rgb("#2A2338"), 1.6)
    p.shape([[x - 18, y - 98], [x + 18, y - 98], [x + 14, y - 50], [x - 14, y - 50]], rgb("#FFDFA0"), line=2)
    for a in (-7, 7):
        p.line([(x + a, y - 97), (x + a * 0.8, y - 51)], rgb("#B07A4A"), 1.4)


def strategy(c):
    p = Pen(c)
    c.rectangle(0, 0, 1024, 400)
    grad(c, 0, 0, 0, 330, (0, "#1F2348"), (1, "#46406E"))
    c.fill()
    for i in range(9):
        rect(p, -6 + i * 128, 0, 12, 300, rgb("#3A2A3E"), 2)
    for y in (58, 246):
        rect(p, -6, y, 1040, 12, rgb("#4E3648"), 2)
    # sliding doors of paper on both sides of the screen
    for x in (0, 512, 640, 768, 896):
        rect(p, x + 10, 74, 108, 168, rgb("#D9B98A") if x else rgb("#C9A57C"), 1.8, 0.2)
        for k in (1, 2):
            p.line([(x + 10 + k * 36, 76), (x + 10 + k * 36, 241)], rgb("#7A5648"), 1.6)
        for k in (1, 2, 3):
            p.line([(x + 11, 74 + k * 42), (x + 117, 74 + k * 42)], rgb("#7A5648"), 1.6)
    c.rectangle(0, 256, 1024, 330)
    grad(c, 0, 256, 0, 576, (0, "#8E9A62"), (1, "#5A6844"))
    c.fill()
    for i in range(-6, 7):
        p.line([(280 + i * 96, 256), (280 + i * 210, 590)], rgb("#3F4A34"), 3, 0.8)
    for y in (330, 452):
        p.line([(0, y), (1024, y)], rgb("#3F4A34"), 3, 0.7)
    shadow(c, 280, 262, 230, 14, 0.5)
    gold_screen(p, 118, 92, 324, 164)
    armour(p, 60, 128, 1.05, rgb("#A63F38"))
    armour(p, 500, 128, 1.05, rgb("#2F5DA8"))
    glow(c, 280, 300, 360, rgb("#FFC56B"), 0.35)
    table(p)
    candle(p, 28, 420)
    candle(p, 536, 420)
    c.rectangle(0, 0, 1024, 120)
    fill(c, slope((*SHADE, 0.6), (*SHADE, 0), 0, 120))
    c.rectangle(0, 420, 1024, 156)
    fill(c, slope((*SHADE, 0), (*SHADE, 0.55), 420, 576))


def interior(c, x, y, w, h):
    """A quiet room: paper screens, curtains, straw mats."""
    c.save()
    box(c, x, y, w, h, 10, (0, 1, 1, 0))
    c.clip()
    p = Pen(c)
    floor = y + h * 0.46
    c.rectangle(x, y, w, h)
    grad(c, 0, y, 0, floor, (0, "#4A3A66"), (1, "#8A6A8E"))
    c.fill()
    for i in range(4):
        a = x + 10 + i * (w - 20) / 4
        wide = (w - 20) / 4 - 6
        rect(p, a + 3, y + 14, wide, floor - y - 18, rgb("#FFE3AE"), 1.6, 0.14)
        for k in range(1, 4):
            p.line([(a + 3 + wide * k / 4, y + 14), (a + 3 + wide * k / 4, floor - 4)], rgb("#9A7458"), 1.2)
        for k in range(1, 4):
            p.line([(a + 3, y + 14 + k * (floor - y - 18) / 4),
                    (a + 3 + wide, y + 14 + k * (floor - y - 18) / 4)], rgb("#9A7458"), 1.2)
    rect(p, x - 4, y, w + 8, 9, rgb("#5B3C3A"), 1.4)
    rect(p, x - 4, floor - 6, w + 8, 7, rgb("#5B3C3A"), 1.4)
    c.rectangle(x, floor, w, h)
    grad(c, 0, floor, 0, y + h, (0, "#A9B878"), (1, "#7E9460"))
    c.fill()
    for i in range(-5, 6):
        p.line([(x + w / 2 + i * 62, floor), (x + w / 2 + i * 92, y + h)], rgb("#5C6B45"), 2.2, 0.7)
    p.line([(x, floor + 62), (x + w, floor + 62)], rgb("#5C6B45"), 2.2, 0.7)
    for side in (0, 1):
        edge, s = (x, 1) if side == 0 else (x + w, -1)
        p.shape([[edge, y], [edge + 46 * s, y], (edge + 36 * s, y + h * 0.3), [edge + 13 * s, y + h * 0.52],
                 [edge + 15 * s, y + h * 0.72], [edge, y + h * 0.72]], rgb("#9A7CC4"), line=1.8)
        for k in (14, 27):
            p.line([(edge + k * s, y), (edge + k * 0.8 * s, y + h * 0.3),
                    (edge + k * 0.36 * s, y + h * 0.52)], rgb("#6E5296"), 1.4, 0.8)
        p.line([(edge, y + h * 0.52), (edge + 15 * s, y + h * 0.525)], GOLD, 5)
    c.rectangle(x, y, w, h)
    fill(c, rgb("#241A48"), 0.16)
    c.restore()


def pavilion(c):
    """Four rooms behind curtains; heroes rest in them."""
    p = Pen(c)
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#4A3560"), rgb("#2A1E40"), 0, 200))
    for i in range(4):
        c.save()
        c.rectangle(8 + i * 252, 84, 252, 416)
        c.clip()
        interior(c, 8 + i * 252, -70, 252, 570)
        c.restore()
    c.rectangle(0, 500, WIDE, 76)
    fill(c, slope(rgb("#8A5A48"), rgb("#3A2430"), 500, HIGH))
    for i in range(5):
        rect(p, 2 + i * 252, 60, 14, 444, rgb("#6E4A7E"), 2)
    rect(p, -6, 66, 1036, 20, rgb("#7A5640"), 2)
    rect(p, -6, 498, 1036, 10, rgb("#7A5640"), 2)
    for x in (512 - 252, 512, 512 + 252):
        lantern(p, x, 8, tone="#F7B7CC", cord=12)


def jar(c, x, base, w, h, color, kind):
    p = Pen(c)
    if kind == 0:  # a jar with a cloth
        p.shape([[x - w * 0.32, base - h * 0.8], (x - w * 0.5, base - h * 0.5), (x - w * 0.4, base - 4),
                 [x - w * 0.3, base], [x + w * 0.3, base], (x + w * 0.4, base - 4),
                 (x + w * 0.5, base - h * 0.5), [x + w * 0.32, base - h * 0.8]], color, line=2.5)
        p.shape([[x - w * 0.4, base - h * 0.74], (x - w * 0.34, base - h * 0.96), (x, base - h),
                 (x + w * 0.34, base - h * 0.96), [x + w * 0.4, base - h * 0.74]], rgb("#E9DDC4"), line=2.5)
    elif kind == 1:  # a bottle
        p.shape([[x - w * 0.12, base - h], [x + w * 0.12, base - h], [x + w * 0.12, base - h * 0.62],
                 (x + w * 0.38, base - h * 0.4), [x + w * 0.36, base], [x - w * 0.36, base],
                 (x - w * 0.38, base - h * 0.4), [x - w * 0.12, base - h * 0.62]], color, line=2.5)
        p.shape([[x - w * 0.24, base - h * 0.34], [x + w * 0.24, base - h * 0.34],
                 [x + w * 0.24, base - h * 0.1], [x - w * 0.24, base - h * 0.1]], rgb("#F3E9D2"), line=1.5)
    elif kind == 3:  # scrolls, one on the other
        for row, count in ((0, 3), (1, 2)):
            for k in range(count):
                at, y = x + (k - (count - 1) / 2) * w * 0.42, base - 8 - row * 14
                p.oval(at, y, w * 0.21, 8, dark(color, 0.4))
                p.oval(at, y, w * 0.16, 6, rgb("#F1E4C6"))
                p.oval(at, y, w * 0.06, 2.5, color)
    else:  # a box with a ribbon
        p.shape([[x - w * 0.45, base - h * 0.6], [x + w * 0.45, base - h * 0.6], [x + w * 0.45, base],
                 [x - w * 0.45, base]], color, line=2.5)
        c.rectangle(x - 3, base - h * 0.6, 6, h * 0.6)
        fill(c, GOLD)


def shop(c, wares=(0, 0, 1, 1, 2)):
    """`wares`: how often each kind of `jar` stands there."""
    wood = rgb("#6E412A")
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#3A2024"), rgb("#7A4830"), 0, 470))
    for x in range(0, WIDE, 32):
        c.rectangle(x, 0, 1.6, HIGH)
        fill(c, INK, 0.25)
    dice = random.Random(11)
    tones = [rgb(t) for t in ("#3F8F6B", "#C8553D", "#4F74B8", "#8A5AB0", "#D99A3A", "#B5603C", "#5E8FA0")]
    for y in (212, 300, 388):
        c.rectangle(0, y - 74, WIDE, 74)
        fill(c, slope((*INK, 0.5), (*INK, 0.12), y - 74, y))
        x = 22
        while x < WIDE:
            w, h = dice.uniform(28, 44), dice.uniform(40, 60)
            jar(c, x, y, w, h, dice.choice(tones), dice.choice(wares))
            x += w + dice.uniform(4, 12)
        c.rectangle(0, y, WIDE, 11)
        fill(c, slope(light(wood, 0.3), dark(wood, 0.3), y, y + 11))
        c.rectangle(0, y + 11, WIDE, 3)
        fill(c, INK, 0.5)
    # light of the lanterns
    glow(c, 150, 180, 330, rgb("#FFC56B"), 0.5)
    # the counter
    c.rectangle(0, 496, WIDE, 80)
    fill(c, slope(rgb("#B5763F"), rgb("#5E341E"), 496, 576))
    c.rectangle(0, 490, WIDE, 10)
    fill(c, slope(rgb("#E0A865"), rgb("#A8683A"), 490, 500))
    c.rectangle(0, 500, WIDE, 3)
    fill(c, INK, 0.4)


def library(c):
    """A summer shop of fans: a wall of old wood, lamps, a long counter."""
    wood = rgb("#7A4638")
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#2A1E48"), rgb("#5A3358"), 40, 460))
    for x in range(0, WIDE, 64):
        c.rectangle(x, 0, 1.5, HIGH)
        fill(c, INK, 0.35)
        c.rectangle(x + 1.5, 0, 1, HIGH)
        fill(c, rgb("#A87090"), 0.2)
    c.save()
    c.translate(512, 270)
    c.scale(1.7, 0.8)
    glow(c, 0, 0, 380, rgb("#FFB65C"), 0.7)
    c.restore()
    # cords with lamps between the fans
    for x in (512, 754):
        lantern(Pen(c), x, 69, 0.86, cord=13)
    # the counter
    c.rectangle(0, 508, WIDE, 70)
    fill(c, slope(dark(wood, 0.1), dark(wood, 0.65), 508, 576))
    c.rectangle(0, 484, WIDE, 24)
    fill(c, slope(rgb("#B5764E"), rgb("#D99A66"), 484, 508))
    c.rectangle(0, 507, WIDE, 2)
    fill(c, dark(wood, 0.7))
    c.rectangle(0, 509, WIDE, 10)
    fill(c, slope((*INK, 0.5), (*INK, 0), 509, 519))
    for x in range(0, WIDE + 1, 128):
        c.rectangle(x - 1, 520, 2, 60)
        fill(c, INK, 0.35)
    for i in range(8):
        x = i * 128
        box(c, x + 12, 532, 104, 60, 6)
        stroke(c, light(wood, 0.25), 1.2, 0.35)


def study(c):
    """A night room with a round window."""
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#3B2A4E"), rgb("#231936"), 58, 500))
    for x in range(-4, WIDE, 86):
        c.rectangle(x, 58, 5, 420)
        fill(c, slope(rgb("#5A3640"), rgb("#3A2230"), 58, 470))
    c.rectangle(0, 58, WIDE, 10)
    fill(c, rgb("#4A2A30"))
    x, y, r = 184, 268, 150
    glow(c, x, y, 330, rgb("#8FA2F0"), 0.3)
    for grow, color in ((14, INK), (12, rgb("#6E3E34")), (4, rgb("#3E2028")), (1.5, GOLD_DEEP)):
        c.new_path()
        c.arc(x, y, r + grow, 0, 7)
        fill(c, color)
    c.save()
    c.new_path()
    c.arc(x, y, r, 0, 7)
    c.clip()
    c.rectangle(x - r, y - r, 2 * r, 2 * r)
    fill(c, slope(rgb("#141B48"), rgb("#6A5AA0"), y - r, y + r))
    c.save()
    c.translate(x - r, y - r)
    c.scale(0.6, 0.6)
    stars(c, 150, 300, 5)
    c.restore()
    moon(c, x - 56, y - 70, 42)
    c.save()
    c.translate(0, y + 76)
    c.scale(0.5, 0.5)
    ridge(c, 0, 110, "#3E3A76", 12)
    ridge(c, 60, 70, "#2A2A5A", 30)
    c.restore()
    p = Pen(c)
    p.line([(x + r + 10, y + 30), (x + 70, y - 10), (x + 44, y - 60), (x + 64, y - 96)], rgb("#3A2436"), 13)
    p.line([(x + 74, y - 8), (x + 20, y + 2)], rgb("#3A2436"), 7)
    for bx, by, bw in ((x + 66, y - 104, 50), (x + 18, y - 4, 40), (x + 104, y - 50, 46),
                       (x + 118, y + 8, 36)):
        p.shape([(bx - bw, by + 6), (bx - bw * 0.5, by - 14), (bx, by - 20), (bx + bw * 0.5, by - 14),
                 (bx + bw, by + 6), (bx, by + 10)], rgb("#2F6B5A"), shade=0.3, line=2)
    c.restore()
    # tatami
    c.rectangle(0, 470, WIDE, 110)
    fill(c, slope(rgb("#8A8450"), rgb("#3E3A34"), 470, HIGH))
    c.rectangle(0, 466, WIDE, 8)
    fill(c, slope(rgb("#6E3E34"), rgb("#2A1720"), 466, 474))
    for a, low in ((-200, -420), (130, 20), (460, 460), (790, 900), (1120, 1340)):
        c.move_to(a, 474)
        c.line_to(a + 8, 474)
        c.line_to(low + 16, HIGH)
        c.line_to(low, HIGH)
        c.close_path()
        fill(c, rgb("#2B2A4E"))
    c.save()
    c.translate(184, 540)
    c.scale(1, 0.28)
    glow(c, 0, 0, 240, rgb("#FFD98A"), 0.5)
    c.restore()


def treasury(c):
    """Where the jewels are kept: violet curtains, the moon, and the sea of clouds."""
    p = Pen(c)
    gradient(c, ((0, "#17123F"), (0.4, "#3B2A78"), (0.66, "#8A5AB4"), (0.86, "#E7A7C0")))
    stars(c, 160, 330, 9)
    glow(c, 186, 330, 420, rgb("#E9C8FF"), 0.55)
    moon(c, 186, 322, 146)
    dice = random.Random(6)
    for y, tone in ((372, "#6B55A8"), (398, "#8E74C4"), (424, "#B79BDC")):
        for x in range(-30, WIDE + 60, 58):
            r = dice.uniform(28, 54)
            p.oval(x + dice.uniform(-14, 14), y + 20, r * 1.5, r * 0.7, rgb(tone))
        c.rectangle(0, y + 22, WIDE, 200)
        fill(c, rgb(tone))
    red = rgb("#A2343C")
    c.rectangle(0, 448, WIDE, 140)
    fill(c, slope(light(red, 0.12), dark(red, 0.55), 448, 576))
    c.rectangle(0, 442, WIDE, 7)
    fill(c, slope(GOLD_PALE, GOLD_DEEP, 442, 449))
    c.set_line_width(1.4)
    for b in range(-20, 30):
        c.move_to(186 + b * 56, 449)
        c.line_to(186 + b * 104, HIGH)
        c.set_source_rgba(*INK, 0.28)
        c.stroke()
    for _ in range(90):
        x, y = dice.uniform(0, WIDE), dice.uniform(20, 430)
        p.oval(x, y, 1.5, 1.5, rgb("#FFE9FF"), dice.uniform(0.3, 0.9))
    # curtains
    v = rgb("#5B2E86")
    p.shape([[-10, -10], [1034, -10], [1034, 34], (900, 62), (768, 40), (640, 62), (512, 40), (384, 62),
             (256, 40), (128, 62), [-10, 34]], v, line=4)


def veranda(c):
    gradient(c, ((0, "#6FAFE0"), (0.3, "#A9D6EC"), (0.52, "#FFE3BC"), (0.66, "#FFC79A"), (0.75, "#FFB58C")))
    sx, sy = 180, 392
    glow(c, sx, sy, 620, rgb("#FFF3C8"), 0.9)
    c.save()
    for ray in range(20):
        a = math.radians(ray * 18 + 4)
        g = cairo.RadialGradient(sx, sy, 70, sx, sy, 640)
        g.add_color_stop_rgba(0, 1, 0.97, 0.8, 0.42)
        g.add_color_stop_rgba(1, 1, 0.97, 0.8, 0)
        c.move_to(sx, sy)
        c.arc(sx, sy, 640, a, a + math.radians(8))
        c.close_path()
        c.set_source(g)
        c.fill()
    c.restore()
    Pen(c).oval(sx, sy, 176, 176, rgb("#FFF8DC"), 0.55)
    Pen(c).oval(sx, sy, 160, 160, rgb("#FFF4C6"))
    g = cairo.LinearGradient(0, sy - 150, 0, sy + 30)
    g.add_color_stop_rgb(0, *rgb("#FFE68E"))
    g.add_color_stop_rgb(1, *rgb("#FFAE6E"))
    c.arc(sx, sy, 150, 0, 7)
    c.set_source(g)
    c.fill()
    ridge(c, 404, 70, "#9CB4D8", 12)
    ridge(c, 416, 36, "#86B3A6", 30)
    mist(c, 300, 396, 420, 24, WHITE, 0.7)
    pagoda(c, 310, 424, 76, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    hill(c, 414, (260, 396, 700, 430), 420, 404, "#B8DC92", "#6FAE6C")
    # the veranda in the sun
    wood = rgb("#B9793F")
    c.rectangle(0, 462, WIDE, HIGH - 462)
    fill(c, slope(light(wood, 0.45), dark(wood, 0.2), 462, HIGH))
    for board in range(-26, 30):
        c.move_to(300 + board * 46, 464)
        c.line_to(300 + board * 84, HIGH)
        stroke(c, dark(wood, 0.6), 1.6, 0.3)
    c.rectangle(0, 456, WIDE, 9)
    fill(c, dark(wood, 0.35))
    mist(c, 190, 500, 330, 60, rgb("#FFF3C8"), 0.7)
    for x, w in ((-10, 34), (998, 36)):
        g = cairo.LinearGradient(x, 0, x + w, 0)
        for at, col in ((0, dark(RED, 0.45)), (0.35, RED), (1, dark(RED, 0.5))):
            g.add_color_stop_rgb(at, *col)
        c.rectangle(x, 0, w, 470)
        c.set_source(g)
        c.fill()
        c.rectangle(x - 3, 460, w + 6, 12)
        fill(c, dark(GOLD, 0.25))
    # a branch of the cherry tree
    p = Pen(c)
    p.shape([[24, 4], (120, 24), (230, 16), (330, 34), [392, 30], (330, 44), (226, 30), (120, 40), [24, 26]],
            rgb("#7A4B3E"), line=3)
    for x, y, reach, seed in ((60, 22, 62, 1), (160, 8, 66, 2), (262, 22, 54, 3), (350, 22, 40, 4)):
        blossoms(c, x, y, reach, seed)
    petals(c, 34, 4, 60, 560)


def castle(c, left=0, right=WIDE, eye=480, floor=286, top=0):
    """Pillars, a beam with lanterns, an open wall over the clouds, boards."""
    c.save()
    c.rectangle(left, 0, right - left, HIGH)
    c.clip()
    g = cairo.LinearGradient(0, 0, 0, floor)
    for at, tone in ((0, "#0A1030"), (0.5, "#202C6A"), (0.8, "#5A5496"), (1, "#A77E9E")):
        g.add_color_stop_rgb(at, *rgb(tone))
    c.rectangle(left, 0, right - left, floor)
    c.set_source(g)
    c.fill()
    stars(c, 160, 220, 8)
    moon(c, eye + 8, 158, 46)
    ridge(c, floor - 6, 60, "#4A4A8A", 9)
    pagoda(c, eye - 190, floor + 10, 62, 4, rgb("#20265A"), rgb("#FFD98A"))
    for x, y, rx, a in ((eye - 190, floor - 14, 220, 0.6), (eye + 120, floor - 8, 280, 0.66),
                        (eye + 20, 176, 130, 0.3)):
        mist(c, x, y, rx, 18, rgb("#D9C6E6"), a)
    # The floor, lit by the lanterns.
    g = cairo.LinearGradient(0, floor, 0, HIGH)
    for at, tone in ((0, "#9A5E44"), (0.3, "#6E4248"), (1, "#20193A")):
        g.add_color_stop_rgb(at, *rgb(tone))
    c.rectangle(left, floor, right - left, HIGH - floor)
    c.set_source(g)
    c.fill()
    for board in range(-24, 25):
        c.move_to(eye + board * 46, floor)
        c.line_to(eye + board * 96, HIGH)
        stroke(c, rgb("#1B1430"), 1.4, 0.34)
    # A railing before the night.
    red = rgb("#B5423A")
    for y, h in ((floor - 44, 7), (floor - 22, 4)):
        c.rectangle(left, y, right - left, h)
        fill(c, slope(light(red, 0.2), dark(red, 0.35), y, y + h))
        c.rectangle(left, y + h, right - left, 1.5)
        fill(c, INK, 0.6)
    for x in range(int(left) - 40, int(right) + 40, 44):
        c.rectangle(x, floor - 44, 5, 44)
        fill(c, slope(red, dark(red, 0.5), floor - 44, floor))
    c.rectangle(left, floor - 5, right - left, 9)
    fill(c, slope(rgb("#8A3A36"), rgb("#3A1C28"), floor - 5, floor + 4))
    p = Pen(c)
    for x in PILLARS:
        p.shape([[x - 12, top - 10], [x + 12, top - 10], [x + 13, floor + 14], [x - 13, floor + 14]],
                rgb("#A83C36"), line=2.4)
        p.line([(x - 6, top), (x - 6, floor + 8)], rgb("#F0A08C"), 2.4, 0.35)
        p.shape([[x - 17, floor + 6], [x + 17, floor + 6], [x + 19, floor + 18], [x - 19, floor + 18]],
                rgb("#3A2A3E"), line=2)
        p.shape([[x - 15, floor - 70], [x + 15, floor - 70], [x + 15, floor - 62], [x - 15, floor - 62]],
                GOLD, line=1.6)
    c.restore()


def harbour(c):
    gradient(c, ((0, "#1B2358"), (0.2, "#4A4A92"), (0.38, "#B0709E"), (0.52, "#F4B68A"), (1, "#F4B68A")))
    stars(c, 70, 130, 6)
    glow(c, 540, 256, 330, rgb("#FFE3A8"), 0.75)
    ridge(c, 262, 70, "#8B6496", 12)
    c.rectangle(0, 262, WIDE, 320)
    fill(c, slope(rgb("#E8B08E"), rgb("#2A4478"), 262, HIGH))
    dice = random.Random(9)
    for _ in range(80):
        y = 266 + dice.random() ** 1.6 * 120
        w = 8 + (y - 262) * 0.4
        c.rectangle(dice.uniform(-10, 650), y, w, 1.4)
        fill(c, rgb("#FFE9C8"), dice.uniform(0.25, 0.7))
    ship(c, 880, 330, 4.2)
    # planks
    c.move_to(-10, 292)
    c.line_to(470, 292)
    c.line_to(560, 410)
    c.line_to(690, HIGH)
    c.line_to(-10, HIGH)
    c.close_path()
    fill(c, slope(rgb("#C49A7A"), rgb("#4A3450"), 292, HIGH))
    for y in (292, 303, 316, 331, 349, 370, 394, 422, 454, 490, 530):
        c.move_to(-10, y)
        c.line_to(470 + (y - 292) * 0.763, y)
    stroke(c, rgb("#4A2F3E"), 1.6, 0.5)
    c.move_to(470, 292)
    c.line_to(560, 410)
    c.line_to(560, 424)
    c.line_to(470, 300)
    c.close_path()
    fill(c, rgb("#4A2F3E"))
    for x, y, s in ((452, 298, 0.62), (30, 300, 0.62)):
        stone_lantern(Pen(c), x, y, 2.6 * s)


def ship(c, x, y, k):
    c.save()
    c.translate(x, y)
    c.scale(k, k)
    p = Pen(c)
    p.shape([[-26, 0], (-30, -9), [-22, -5], [22, -5], [31, -10], (24, 10), (-19, 11)], rgb("#A8643C"),
            line=1.2)
    p.line([(-24, 2), (26, 2)], rgb("#6B3A28"), 1)
    p.shape([[8, -5], [20, -5], [20, -13], [8, -13]], rgb("#F3E2C0"), line=1)
    p.shape([[5, -12], [23, -12], [20, -17], [8, -17]], rgb("#34325A"), line=1)
    p.line([(-3, -4), (-3, -52)], rgb("#6B4634"), 2.2)
    p.shape([[-20, -12], (-17, -30), [-20, -47], [13, -47], (17, -30), [13, -12]], rgb("#FBF3DF"), shade=0.14,
            line=1.2)
    for y_ in (-38, -21):
        p.line([(-18, y_), (15, y_)], rgb("#C8B48A"), 0.7)
    p.oval(-2, -30, 7.5, 7.5, rgb("#C8463C"))
    c.restore()


def lily(c, x, y, w, tone="#3F7F6A"):
    p = Pen(c)
    p.shape([(x - w, y), (x - w * 0.5, y - w * 0.26), (x + w * 0.5, y - w * 0.26), (x + w, y),
             (x + w * 0.5, y + w * 0.26), [x + w * 0.1, y + w * 0.28], [x, y + w * 0.05],
             [x - w * 0.2, y + w * 0.28]], rgb(tone), line=2)


def lotus(c, x, y, size, lit=1):
    """The altar: a flower on the water, with light in its middle."""
    glow(c, x, y - size * 0.5, size * 2.4, rgb("#FFE6A8"), 0.5 * lit)
    c.save()
    c.translate(x, y)
    c.scale(1, 0.16)
    glow(c, 0, 0, size * 1.7, rgb("#FFE6A8"), 0.6 * lit)
    c.restore()
    c.save()
    c.translate(x - size, y - size * 1.8)
    c.scale(size / 50, size / 50)
    p = Pen(c)
    pink = rgb("#E98FB0")
    for s in (1, -1):
        f = lambda *pts: [type(q)((50 + s * q[0], q[1])) for q in pts]
        p.shape(f([2, 88], (40, 86), [56, 60], (30, 62)), mix(pink, rgb("#7A4690"), 0.35), line=1.2)
        p.shape(f([2, 88], (36, 72), [42, 38], (14, 52)), mix(pink, rgb("#7A4690"), 0.2), line=1.2)
    p.shape([[50, 88], (30, 54), [50, 18], (70, 54)], mix(pink, rgb("#7A4690"), 0.15), line=1.2)
    glow(c, 50, 42, 30, (1, 0.97, 0.82), 1)
    p.oval(50, 42, 11, 11, rgb("#FFF9E2"))
    for s in (1, -1):
        f = lambda *pts: [type(q)((50 + s * q[0], q[1])) for q in pts]
        p.shape(f([0, 90], (32, 80), [38, 52], (10, 64)), light(pink, 0.25), line=1.2)
        p.shape(f([0, 91], (18, 78), [20, 48], (2, 62)), light(pink, 0.42), line=1.2)
    p.shape([[50, 92], (38, 76), [50, 54], (62, 76)], light(pink, 0.58), line=1.2)
    c.restore()


def pond(c, lit=1):
    """Where heroes are born: a pond below the mountains, at night."""
    paint = cairo.LinearGradient(0, 0, 0, 400)
    for at, col in ((0, "#0E1233"), (0.45, "#27306B"), (0.8, "#6A5A9A"), (1, "#D79AA8")):
        paint.add_color_stop_rgb(at, *rgb(col))
    c.set_source(paint)
    c.rectangle(0, 0, 1024, 576)
    c.fill()
    stars(c, 150, 300, 4)
    ridge(c, 380, 120, "#4A4F8E", 12)
    ridge(c, 396, 60, "#343A70", 30)
    paint = cairo.LinearGradient(0, 380, 0, 576)
    for at, col in ((0, "#7C6AA6"), (0.25, "#3B4488"), (1, "#141A44")):
        paint.add_color_stop_rgb(at, *rgb(col))
    c.rectangle(0, 384, 1024, 192)
    c.set_source(paint)
    c.fill()
    dice = random.Random(3)
    for _ in range(46):
        y = 392 + 180 * dice.random() ** 1.3
        x, w = dice.uniform(-20, 1040), (y - 370) * dice.uniform(0.2, 0.7)
        c.set_source_rgba(1, 0.9, 0.8, dice.uniform(0.05, 0.2))
        c.set_line_width(1.6)
        c.move_to(x - w, y)
        c.line_to(x + w, y)
        c.stroke()


def cherry_pond(c):
    """The same night, under blossoms: where the second generation is born."""
    pond(c)
    p = Pen(c)
    for points, wide in (([(-20, 150), (120, 84), (300, 60), (430, 74)], 15),
                         ([(1044, 130), (920, 78), (760, 58), (640, 70)], 15),
                         ([(170, 74), (230, 110), (300, 124)], 8),
                         ([(870, 66), (800, 108), (730, 120)], 8)):
        p.line(points, rgb("#2E2148"), wide)
    for x, y, r, s in ((40, 96, 62, 3), (150, 50, 64, 4), (270, 40, 56, 5), (380, 54, 44, 6),
                       (990, 84, 66, 7),
                       (880, 44, 62, 8), (760, 40, 52, 9), (656, 58, 38, 2), (296, 122, 26, 5),
                       (728, 120, 26, 6)):
        blossoms(c, x, y, r, s)
    lilies(c)
    petals(c, 34, 5, 40)


def lotus_pond(c):
    pond(c)
    moon(c, 512, 60, 34)
    lilies(c)


def lilies(c):
    for x, y, wide in ((310, 556, 40), (720, 552, 44), (500, 566, 36), (40, 562, 40), (990, 560, 40)):
        lily(c, x, y, wide)


def palace(c):
    """The floor and walls of the gods' palace. Furniture stands on its 12 x 14 cells."""
    r, wide, deep, high = Room(c, 548, 81), 12, 14, 150
    r.front(0, wide, deep, -30, 0, rgb("#B8463E"), line=2)
    r.side(wide, 0, deep, -30, 0, dark(rgb("#B8463E"), 0.25), line=2)
    for i in range(0, deep + 1, 2):
        for corner, tone in (((min(i, wide), deep), GOLD), ((wide, i), GOLD_DEEP)):
            x, y = r.at(*corner)
            c.rectangle(x - 3, y + 8, 6, 8)
            fill(c, tone)
    r.floor(0, 0, wide, deep, rgb("#B98050"), 0, line=2, shade=0.2)
    dice = random.Random(2)
    for i in range(wide * 2):
        tone = (1, 0.93, 0.8) if i % 2 else (0.3, 0.12, 0.05)
        for x, y in ((i / 2, 0), (i / 2 + 0.5, 0), (i / 2 + 0.5, deep), (i / 2, deep)):
            c.line_to(*r.at(x, y))
        c.close_path()
        fill(c, tone, dice.uniform(0.02, 0.09))
        r.line(((i / 2, 0, 0), (i / 2, deep, 0)), (0.3, 0.14, 0.08), 1, 0.35)
        for y in (dice.uniform(0, deep), dice.uniform(0, deep)):
            r.line(((i / 2, y, 0), (i / 2 + 0.5, y, 0)), (0.3, 0.14, 0.08), 1, 0.35)
    for y in (2, 6, 10):  # sun through the paper
        for x, dy in ((0, 0), (0, 2.6), (8, 5.6), (8, 3)):
            c.line_to(*r.at(x, min(y + dy, deep)))
        c.close_path()
        light_ = cairo.LinearGradient(*r.at(0, y), *r.at(8, y + 4))
        light_.add_color_stop_rgba(0, 1, 0.95, 0.75, 0.3)
        light_.add_color_stop_rgba(1, 1, 0.95, 0.75, 0)
        fill(c, light_)
    wood = rgb("#A86C40")
    r.side(0, 0, deep, 0, high, rgb("#F6ECD2"), line=2)
    for y in range(deep):
        for low, top in ((30, 66), (66, 102), (102, 132)):
            r.side(0, y, y + 1, low, top, rgb("#FBF3DF"), line=1.4, outline=0.35, shade=0.05)
    r.side(0, 0, deep, 0, 28, dark(wood, 0.25))
    r.side(0, 0, deep, 132, high, dark(wood, 0.35))
    golden = [r.at(0, 0), r.at(wide, 0), r.at(wide, 0, high), r.at(0, 0, high)]
    r.p.shape(golden, rgb("#EBC474"), line=2)

    def mountains():
        for x, z, k in ((1.6, 100, 1), (3.4, 62, 0.9), (5.4, 104, 1.1), (8.6, 96, 1), (9.6, 54, 0.8),
                        (11.2, 108, 0.9)):
            for dx, dy, reach in ((-22, -6, 20), (2, -2, 26), (26, 10, 20)):
                left, top = r.at(x, 0, z)
                r.p.oval(left + dx * k, top + dy * k, reach * k, reach * 0.42 * k, rgb("#FBE9B4"), 0.9)
        for x in (3.8, 7.3, 10.6):
            left, top = r.at(x, 0, 44)
            for dx, dy, reach in ((-12, 0, 13), (4, -8, 15), (16, 4, 12)):
                r.p.oval(left + dx, top + dy, reach, reach * 0.6, rgb("#4C7F58"))
    r.p.inside(golden, mountains)
    r.front(0, wide, 0, 0, 24, dark(wood, 0.35))
    r.front(0, wide, 0, 132, high, dark(wood, 0.45))
    for corner, tone in [((x, 0), dark(RED, 0.1)) for x in range(0, 13, 3)] + [((0, y), RED)
                                                                               for y in (3.5, 7, 10.5, 14)]:
        x, y = r.at(*corner)
        rect(r.p, x - 5.5, y - high - 4, 11, high + 6, tone)


# The sky from above down to the clouds, and the clouds below and above.
PALACE_SKIES = {
    "day": ("#5CA6DA", "#A9D8EC", "#F6E7D2", "#C4D6EC", "#FBFDFF"),
    "evening": ("#4B3F86", "#D9786F", "#FBD08A", "#C07E92", "#FBDCC4"),
    "night": ("#0D1434", "#26346E", "#5A659E", "#2E3870", "#6A77B0"),
    "morning": ("#86A0DC", "#F2BCCB", "#FDEAC6", "#DFB2CC", "#FFF4F2"),
    "mist": ("#5FA8A4", "#BFE0CC", "#F6EFCF", "#A9CDBE", "#F7FBEE"),
    "snow": ("#6F81AC", "#B4C1DC", "#ECF0F7", "#AAB8D4", "#FFFFFF"),
}


def palace_sky(c, hour="day"):
    """The palace floats over the clouds."""
    high, middle, low, shade, cloud = PALACE_SKIES[hour]
    gradient(c, ((0, high), (0.45, middle), (1, low)))
    if hour == "night":
        stars(c, 160, 420, 5)
        moon(c, 90, 130, 46)
    p = Pen(c)
    for x, y, k in ((120, 300, 0.8), (960, 250, 0.8), (70, 440, 1), (250, 520, 1.3), (760, 540, 1.4),
                    (960, 440, 1.1),
                    (30, 560, 1.2), (1000, 570, 1.2), (560, 590, 1.2)):
        for tone, low in ((rgb(shade), 6), (rgb(cloud), 0)):
            for dx, dy, rx, ry in ((-70, 6, 60, 24), (0, -10, 72, 38), (66, 4, 62, 28), (120, 12, 44, 16),
                                   (-118, 14, 40, 14)):
                p.oval(x + dx * k, y + (dy + low) * k, rx * k, ry * k, tone, 0.95)
    dice = random.Random(8)
    for _ in range(130 if hour == "snow" else 0):
        size = dice.uniform(1.4, 4)
        p.oval(dice.uniform(0, WIDE), dice.uniform(0, HIGH), size, size, WHITE, 0.85)


def cat(c):
    """It beckons guests in. 300 x 390."""
    p = Pen(c)
    white, red = rgb("#FBF6EC"), rgb("#C8463C")
    p.shape([(236, 330), (286, 320), (290, 262), (264, 270), (258, 300), (226, 306)], rgb("#E8B070"), line=6)
    p.shape([(50, 384), (34, 310), (72, 222), (150, 204), (228, 222), (266, 310), (250, 384), (150, 392)],
            white, line=7)
    p.shape([(196, 226), (238, 246), (262, 300), (226, 300)], rgb("#E8B070"), outline=0)
    for f in (-1, 1):
        p.shape([(150 + f * 24, 386), (150 + f * 34, 356), (150 + f * 74, 352), (150 + f * 92, 374),
                 (150 + f * 84, 392)], white, line=6)
    # the raised paw
    p.shape([(60, 262), (24, 190), (16, 108), (34, 72), (66, 74), (80, 108), (82, 180), (104, 240)], white,
            line=7)
    p.shape([(22, 104), (34, 72), (66, 74), (78, 106), (50, 116)], white, line=5)
    for x in (40, 54):
        p.line([(x, 78), (x, 92)], dark(white, 0.5), 4)
    # head
    for f in (-1, 1):
        p.shape([[150 + f * 40, 50], (150 + f * 70, 14), [150 + f * 96, 0], (150 + f * 104, 40),
                 [150 + f * 98, 92]], white if f < 0 else rgb("#E8B070"), line=7)
        p.shape([[150 + f * 60, 52], (150 + f * 76, 26), [150 + f * 90, 18], (150 + f * 94, 46),
                 [150 + f * 88, 74]], rgb("#F2A0A0"), outline=0)
    p.shape([(150, 40), (224, 58), (258, 126), (232, 186), (150, 206), (68, 186), (42, 126), (76, 58)], white,
            line=7)
    p.inside([(150, 44), (222, 61), (254, 126), (230, 182), (150, 202), (70, 182), (46, 126), (78, 61)],
             lambda: p.oval(236, 66, 46, 40, rgb("#E8B070")))
    for f in (-1, 1):
        x = 150 + f * 48
        p.line([(x - 22, 126), (x - 10, 112), (x + 10, 112), (x + 22, 126)], rgb("#2A2030"), 9)
        p.oval(150 + f * 76, 148, 17, 11, rgb("#F09A9A"), 0.75)
        for k in (0, 1):
            p.line([(150 + f * 92, 138 + k * 16), (150 + f * 126, 132 + k * 22)], dark(white, 0.55), 4)
    p.shape([(150, 148), (140, 138), (160, 138)], rgb("#E87A7A"), line=4)
    p.line([(126, 154), (134, 166), (150, 154), (166, 166), (174, 154)], rgb("#2A2030"), 6)
    # collar, bell and coin
    p.shape([(78, 196), (150, 216), (222, 196), (228, 212), (150, 234), (72, 212)], red, line=5)
    p.oval(150, 232, 20, 20, dark(GOLD, 0.6))
    p.oval(150, 231, 16, 16, GOLD)
    p.oval(150, 236, 4, 4, INK)
    p.line([(150, 238), (150, 246)], INK, 3)
    p.shape([(158, 262), (204, 280), (208, 326), (180, 366), (140, 356), (120, 316), (130, 276)], GOLD,
            line=6)
    c.save()
    c.translate(164, 314)
    c.rotate(0.12)
    for i, w in enumerate("千両"):
        text(c, w, 0, -18 + i * 36, 32, dark(GOLD, 0.65), 0.5, True, SERIF)
    c.restore()
    p.shape([(236, 262), (214, 290), (186, 300), (178, 324), (204, 336), (240, 320), (262, 290)], white,
            line=6)
    for y in (310, 320):
        p.line([(184, y), (196, y - 2)], dark(white, 0.5), 3.5)


def futon(p, x, y, w, level, over=False):
    """Seen from its foot; `over` draws only the blanket."""
    tone, pale = (rgb(color) for color in BEDS[level])
    if not over:
        shadow(p.c, x, y + 62, w * 0.6, 12, 0.45)
        p.shape([[x - w * 0.44, y - 34], [x + w * 0.44, y - 34], [x + w * 0.52, y + 62],
                 [x - w * 0.52, y + 62]], WHITE, line=1.8, shade=0.2)
        p.shape([[x - w * 0.26, y - 44], (x, y - 49), [x + w * 0.26, y - 44], (x + w * 0.28, y - 30),
                 [x + w * 0.26, y - 22], (x, y - 19), [x - w * 0.26, y - 22], (x - w * 0.28, y - 30)], pale,
                line=1.8)
        return
    blanket = [[x - w * 0.485, y], (x, y - 5), [x + w * 0.485, y], [x + w * 0.54, y + 56], (x, y + 62),
               [x - w * 0.54, y + 56]]
    p.shape(blanket, tone, line=2, shade=0.2)

    def pattern():
        for row in range(4):
            for i in range(-5, 6):
                a, b = x + (i + (row % 2) / 2) * 24, y + 24 + row * 13
                for r in (9, 5):
                    p.c.new_path()
                    p.c.arc(a, b, r, math.pi, 2 * math.pi)
                    p.stroke(light(tone, 0.55), 1.3, 0.8)
    p.inside(blanket, pattern)
    p.shape([[x - w * 0.49, y - 2], (x, y - 8), [x + w * 0.49, y - 2], [x + w * 0.5, y + 13], (x, y + 9),
             [x - w * 0.5, y + 13]], pale, line=1.8, shade=0.1)


def rolled(c, x, y):
    """Not bought yet."""
    p = Pen(c)
    shadow(c, x, y + 148, 78, 12, 0.45)
    p.shape([(x - 66, y + 112), [x - 52, y + 82], [x + 52, y + 82], (x + 66, y + 112), [x + 52, y + 146],
             [x - 52, y + 146]], rgb("#8C93A8"), line=2)
    for dx in (-34, 34):
        p.line([(x + dx, y + 83), (x + dx + 4, y + 114), (x + dx, y + 145)], rgb("#C8463C"), 6)


HALLS = {"smithy": smithy, "strategy": strategy, "pavilion": pavilion, "library": library,
         "study": study,
         "veranda": veranda, "harbour": harbour, "birth": lotus_pond,
         "birth_cherry": cherry_pond, "palace_sky": palace_sky}


def cut_out(draw):
    """With nothing behind it."""
    surface, c = canvas(WIDE, HIGH, 2)
    draw(c)
    return surface


def flower():
    surface, c = canvas(300, 260, 2)
    lotus(c, 150, 220, 84, lit=0)  # its light would end at the edges
    return surface


def on(wide, high, draw):
    surface, c = canvas(wide, high, 2)
    draw(c)
    return surface


def plaque(c, chosen):
    """A wooden tablet for a wish, hung up by its roof."""
    p, wood = Pen(c), rgb("#F0C98A" if chosen else "#D9AE78")
    p.line([(68, 0), (68, 10)], dark(GOLD, 0.2), 4)
    p.shape([[10, 34], [68, 14], [126, 34], [126, 136], [10, 136]], wood, line=2)
    for y in (58, 96, 118):
        c.move_to(14, y)
        c.line_to(122, y)
        stroke(c, dark(wood, 0.5), 1.2, 0.25)
    box(c, 27, 54, 82, 76, 8)
    fill(c, rgb("#FFF0B8" if chosen else "#FFF6E0"))
    box(c, 27, 54, 82, 76, 8)
    stroke(c, dark(wood, 0.4), 1.6)
    if chosen:
        glow(c, 68, 92, 40, rgb("#FFD45E"), 0.9)
    p.shape([[2, 36], [68, 8], [134, 36], [134, 46], [68, 19], [2, 46]], RED, line=2)


def stamp(c):
    """A blossom for each day that has come."""
    c.translate(28, 29)
    p, petals = Pen(c), []
    for turn in range(5):
        a = math.radians(turn * 72 - 90)
        for far, aside in ((17, -0.62), (25, -0.36), (26, -0.15)):
            petals.append((far * math.cos(a + aside), far * math.sin(a + aside)))
        petals.append([23 * math.cos(a), 23 * math.sin(a)])
        for far, aside in ((26, 0.15), (25, 0.36)):
            petals.append((far * math.cos(a + aside), far * math.sin(a + aside)))
    p.smooth(petals)
    c.set_source_rgb(*rgb("#7E1F1B"))
    c.set_line_width(4)
    c.stroke_preserve()
    fill(c, slope(rgb("#EE6A58"), rgb("#C2352C"), -26, 26))
    c.scale(0.84, 0.84)
    p.smooth(petals)
    stroke(c, rgb("#FFE3D2"), 1.6, 0.9)


def rope(c):
    """Two strands, on which the tablets hang."""
    c.rectangle(0, 1, WIDE, 10)
    fill(c, rgb("#D9B25C"))
    for x in range(-10, WIDE, 13):
        c.move_to(x, 11)
        c.line_to(x + 11, 1)
        stroke(c, rgb("#7E5A24"), 2.2)
    for y in (1, 11):
        c.move_to(0, y)
        c.line_to(WIDE, y)
        stroke(c, rgb("#6A4A1E"), 1.4)


def disc(c):
    """Where today's gift lies."""
    for radius, tone in ((98, GOLD), (93, dark(GOLD, 0.55)), (90, rgb("#1F1C48"))):
        c.arc(100, 100, radius, 0, 7)
        fill(c, tone)
    for ray in range(16):
        a = math.radians(ray * 22.5)
        c.move_to(100, 100)
        c.arc(100, 100, 89, a, a + math.radians(11))
        c.close_path()
        fill(c, rgb("#FFE9A8"), 0.2)


BEDS = {1: ("#6F8FC4", "#EDF1F8"), 2: ("#B9C3D4", "#F7F9FD"), 3: ("#E9B84E", "#FFF3D0")}  # blanket and pillow
THINGS = {"palace": lambda: cut_out(palace), "lotus": flower, "shop_cat": lambda: on(300, 400, cat),
          "plaque": lambda: on(136, 140, lambda c: plaque(c, False)),
          "plaque_next": lambda: on(136, 140, lambda c: plaque(c, True)),
          "rope": lambda: on(WIDE, 12, rope), "disc": lambda: on(200, 200, disc),
          "stamp": lambda: on(56, 56, stamp),
          "bed_rolled": lambda: on(180, 180, lambda c: rolled(c, 90, 0))}
THINGS |= {f"{part}_{level}": (lambda level=level, part=part: on(180, 140, lambda c: futon(
    Pen(c), 90, 56, 148, level, part == "blanket"))) for level in BEDS for part in ("bed", "blanket")}


def jobs():
    return dict.fromkeys([*HALLS, *THINGS])


def make(out, name, _):
    file = out / f"pictures/halls/{name}.png"
    if name in HALLS:
        save_photo(full_screen(HALLS[name]), file)
    else:
        save(THINGS[name](), file, twice=True)
