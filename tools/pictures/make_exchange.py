"""Draws where charms are handed out for what one has earned, and the medals of the castle's best climbers.

pictures/halls/charms          the castle's counter
pictures/halls/shop_fox        who keeps it, 340 x 440
pictures/halls/firefly_stall   a stall at the river, on the evening of the fireflies
pictures/halls/shop_archer     who helps out there, 240 x 316
img/banner/icon_exchange       the stall's button on the home screen
pictures/tower/medal_1 to 3    56 x 64
pictures/tower/rank_1 to 3     their rows in the ranking, 584 x 72; rank_own, 232 x 440
"""
import math
import random

import cairo

from furnishings import Doll
from hero import HEROES
from make_halls import on
from make_home import place_button
from make_scenes import firefly_evening
from motifs import lantern
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, SERIF, SHADE, dark, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, mist
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text

TONES = ("#C8463C", "#3F62A8", "#3F8F6B", "#8A5AB0", "#D9983A", "#C4587C")
CLOTH = rgb("#F7EBD0")


def charm(c, x, y, k, tone):
    """Hangs from x, y."""
    tone, p = rgb(tone), Pen(c)
    p.line([(x, y), (x, y + 12 * k)], CLOTH, 1.6)
    p.shape([[x - 9 * k, y + 12 * k], [x + 9 * k, y + 12 * k], [x + 15 * k, y + 19 * k], [x + 14 * k, y + 46 * k],
             [x - 14 * k, y + 46 * k], [x - 15 * k, y + 19 * k]], tone, line=1.8)
    box(c, x - 7 * k, y + 21 * k, 14 * k, 20 * k, 2)
    fill(c, CLOTH)
    for i in range(3):
        c.rectangle(x - (4 - i % 2) * k, y + (25 + i * 5) * k, (8 - i % 2 * 2) * k, 2 * k)
        fill(c, tone)
    p.oval(x, y + 12 * k, 3 * k, 3 * k, GOLD)


def plaque(c, x, y, k):
    """With a wish on it."""
    p = Pen(c)
    p.line([(x - 8 * k, y + 10 * k), (x, y), (x + 8 * k, y + 10 * k)], rgb("#C8463C"), 1.6)
    p.shape([[x, y + 7 * k], [x + 26 * k, y + 17 * k], [x + 26 * k, y + 44 * k], [x - 26 * k, y + 44 * k],
             [x - 26 * k, y + 17 * k]], rgb("#E9C48C"), line=1.8)
    p.oval(x, y + 28 * k, 9 * k, 9 * k, rgb("#C8463C"))


def fox(c):
    """The keeper of the counter."""
    c.translate(0, 40)
    p = Pen(c)
    white, red, black = rgb("#FBF6EC"), rgb("#C8463C"), rgb("#2A2030")
    p.shape([(214, 372), (284, 366), (326, 296), (318, 214), [286, 148], (262, 206), (270, 268), (236, 312)], white,
            line=7)
    p.shape([(318, 214), [286, 148], (262, 206), (276, 226), (290, 212), (304, 230)], rgb("#F3B45E"), line=4)
    p.shape([(54, 384), (40, 318), (74, 226), (150, 204), (226, 226), (260, 318), (246, 384), (150, 392)], white,
            line=7)
    for f in (-1, 1):
        p.shape([(150 + f * 20, 388), (150 + f * 30, 358), (150 + f * 70, 352), (150 + f * 90, 374),
                 (150 + f * 82, 392)], white, line=6)
        p.shape([[150 + f * 34, 60], (150 + f * 62, 8), [150 + f * 92, -36], (150 + f * 112, 20),
                 [150 + f * 106, 92]], white, line=7)
        p.shape([[150 + f * 58, 54], (150 + f * 74, 14), [150 + f * 90, -10], (150 + f * 100, 30),
                 [150 + f * 94, 74]], red, line=3)
    p.shape([(150, 40), (218, 54), (252, 104), [284, 150], (232, 178), (192, 206), (150, 222), (108, 206), (68, 178),
             [16, 150], (48, 104), (82, 54)], white, line=7)
    p.shape([(150, 54), (164, 74), (150, 98), (136, 74)], red, line=3)
    for f in (-1, 1):
        x = 150 + f * 52
        p.line([(x - f * 26, 140), (x - f * 6, 122), (x + f * 16, 122), [x + f * 32, 130]], black, 9)
        p.line([(x - f * 8, 106), (x + f * 12, 98), [x + f * 30, 100]], red, 7)
        p.oval(150 + f * 82, 158, 15, 9, rgb("#F09A9A"), 0.75)
    p.shape([(150, 178), (137, 166), (163, 166)], black, line=3)
    p.line([(128, 182), (138, 192), (150, 182), (162, 192), (172, 182)], black, 5)
    p.shape([(82, 214), (150, 232), (218, 214), (224, 262), (150, 304), (76, 262)], red, line=6)
    p.line([(90, 256), (150, 290), (210, 256)], CLOTH, 4)
    p.oval(150, 240, 19, 19, dark(GOLD, 0.6))
    p.oval(150, 239, 15, 15, GOLD)
    p.oval(150, 244, 4, 4, INK)
    charm(c, 150, 262, 1.7, "#3F62A8")
    for f in (-1, 1):
        p.shape([(150 + f * 92, 262), (150 + f * 74, 312), (150 + f * 36, 330), (150 + f * 18, 318),
                 (150 + f * 28, 296), (150 + f * 62, 272)], white, line=6)


def archer(c):
    """Down to where the counter begins."""
    c.translate(120, 4)
    c.scale(0.58, 0.58)
    c.translate(-300, -20)
    Doll(c, HEROES[1], {"face": "joy"}).draw()


def shaded(c, start, strength):
    """The goods lie over it."""
    shade = cairo.LinearGradient(start, 0, start + 150, 0)
    shade.add_color_stop_rgba(0, *SHADE, 0)
    shade.add_color_stop_rgba(1, *SHADE, strength)
    c.rectangle(start, 0, WIDE - start, HIGH)
    c.set_source(shade)
    c.fill()


def beam(c, y, high=7):
    c.rectangle(0, y, WIDE, high)
    fill(c, slope(rgb("#E0A865"), rgb("#6E412A"), y, y + high))


def charms(c):
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#1E1838"), rgb("#6A3646"), 0, 480))
    for x in range(0, WIDE, 40):
        c.rectangle(x, 0, 2, HIGH)
        fill(c, INK, 0.3)
    glow(c, 152, 210, 330, rgb("#FFC56B"), 0.55)
    for y, turn in ((112, 0), (300, 2)):
        beam(c, y)
        for i, x in enumerate(range(30, WIDE, 44)):
            charm(c, x, y + 5, 1.15, TONES[(i * 5 + turn) % 6])
    beam(c, 206)
    for x in range(40, WIDE, 70):
        plaque(c, x, 211, 1.1)
    p = Pen(c)
    for x in (10, 296):
        p.shape([[x - 11, -10], [x + 11, -10], [x + 12, 500], [x - 12, 500]], rgb("#B5423A"), line=2.4)
    shaded(c, 250, 0.7)
    c.rectangle(0, 496, WIDE, 80)
    fill(c, slope(rgb("#B5423A"), rgb("#4A1A24"), 496, 576))
    beam(c, 488, 12)
    for x in (60, 244):
        lantern(p, x, 60, cord=60)
    mist(c, 152, 522, 150, 18, rgb("#2A0812"), 0.7)


def firefly_stall(c):
    firefly_evening(c)
    shaded(c, 290, 0.45)
    p, wood = Pen(c), rgb("#8C5238")
    c.rectangle(20, 96, 256, 410)
    fill(c, slope(rgb("#3A2238"), rgb("#7A4634"), 96, 500))
    glow(c, 152, 230, 230, rgb("#FFC56B"), 0.75)
    dice = random.Random(4)
    for y in (186, 262, 338):
        c.rectangle(20, y, 256, 6)
        fill(c, slope(rgb("#E0A865"), rgb("#6E412A"), y, y + 6))
        for x in (46, 84, 220, 254):
            charm(c, x, y + 4, 0.9, dice.choice(TONES))
    for x in (20, 276):
        p.shape([[x - 8, 80], [x + 8, 80], [x + 9, 560], [x - 9, 560]], wood, line=2.2)
    p.shape([[4, 452], [292, 452], [292, 470], [4, 470]], rgb("#D99A58"), line=2.2)
    p.shape([[12, 470], [284, 470], [284, 572], [12, 572]], rgb("#A8422F"), line=2.2)
    for i, sign in enumerate("蛍灯屋"):
        p.oval(58 + i * 90, 520, 26, 26, CLOTH)
        text(c, sign, 58 + i * 90, 519, 30, rgb("#A8422F"), 0.5, True, SERIF)
    for i in range(9):
        left, right = -4 + i * 33.6, 29.6 + i * 33.6
        p.shape([[left + 6, 64], [right + 2, 64], [right, 112], (left + 16.8, 132), [left, 112]],
                rgb("#C8463C") if i % 2 == 0 else CLOTH, line=1.8)
    p.shape([[-4, 58], [300, 58], [300, 68], [-4, 68]], wood, line=2)


METALS = {1: ("#FFF0B0", "#E0A02C", "#7A4A10"), 2: ("#FBFDFF", "#A9B6CC", "#4A5670"), 3: ("#FFD9B0", "#C47A44", "#6A3414")}
ROWS = {1: ("#8A6420", "#4A2E14", "#FFE08A"), 2: ("#5C6A8C", "#2A3250", "#E4ECFA"), 3: ("#7E4A2C", "#3C2018", "#F0B488")}


def medal(rank):
    """A chrysanthemum of metal on a red ribbon."""
    surface, c = canvas(56, 64, 2)
    above, below, edge = (rgb(tone) for tone in METALS[rank])
    x, y, r = 28, 27, 21
    for side in (-1, 1):
        Pen(c).shape([[x + side * 2, y + r * 0.5], [x + side * r * 0.72, y + r * 0.4], [x + side * r * 0.84, y + r * 1.42],
                      [x + side * r * 0.46, y + r * 1.2], [x + side * r * 0.16, y + r * 1.46]], rgb("#C43C32"), line=1.4)
    for grow, color in ((1.5, edge), (0, slope(above, below, y - r, y + r))):
        c.new_path()
        for i in range(12):
            turn = i * math.pi / 6
            c.new_sub_path()
            c.arc(x + math.cos(turn) * r * 0.74, y + math.sin(turn) * r * 0.74, r * 0.26 + grow, 0, 7)
        c.new_sub_path()
        c.arc(x, y, r * 0.8 + grow, 0, 7)
        fill(c, color)
    c.arc(x, y, r * 0.66, 0, 7)
    fill(c, slope(below, above, y - r, y + r))
    c.arc(x, y, r * 0.66, 0, 7)
    stroke(c, edge, 1.2, 0.7)
    text(c, str(rank), x, y - 0.5, r * 1.05, edge, 0.5, True, SERIF)
    return surface


def row(rank):
    surface, c = canvas(584, 72, 2)
    above, below, edge = (rgb(tone) for tone in ROWS[rank])
    box(c, 0, 0, 584, 72, 10)
    fill(c, slope(edge, dark(edge, 0.5), 0, 72))
    box(c, 1.5, 1.5, 581, 69, 8.5)
    sheen = cairo.LinearGradient(0, 0, 584, 0)
    sheen.add_color_stop_rgb(0, *above)
    sheen.add_color_stop_rgb(0.75, *below)
    c.set_source(sheen)
    c.fill()
    return surface


def own():
    surface, c = canvas(232, 440, 2)
    box(c, 0, 0, 232, 440, 12)
    fill(c, slope(GOLD_PALE, GOLD_DEEP, 0, 440))
    box(c, 1.5, 1.5, 229, 437, 10.5)
    fill(c, slope(rgb("#5A2A2C"), rgb("#2A1428"), 0, 440))
    glow(c, 116, 108, 112, rgb("#FFC56B"), 0.4)
    return surface


def stall(p):
    """An awning over a counter."""
    for x in (20, 76):
        p.shape([[x, 40], [x + 6, 40], [x + 6, 84], [x, 84]], rgb("#D99A58"), line=2)
    p.shape([[12, 64], [90, 64], [90, 86], [12, 86]], rgb("#A8422F"), line=3)
    p.oval(51, 52, 9, 9, rgb("#E6F27A"))
    for i in range(5):
        x = 8 + i * 17.2
        p.shape([[x, 18], [x + 17.2, 18], [x + 17.2, 38], (x + 8.6, 46), [x, 38]],
                rgb("#C8463C") if i % 2 == 0 else CLOTH, line=2)


HALLS = {"charms": charms, "firefly_stall": firefly_stall}


def jobs():
    return dict.fromkeys([*HALLS, "shop_fox", "shop_archer", "ranks"])


def make(out, name, _):
    if name in HALLS:
        return save_photo(full_screen(HALLS[name]), out / f"pictures/halls/{name}.png")
    if name == "shop_fox":
        return save(on(340, 440, fox), out / "pictures/halls/shop_fox.png", twice=True)
    if name == "shop_archer":
        return save(on(240, 316, archer), out / "pictures/halls/shop_archer.png", twice=True)
    for rank in METALS:
        save(medal(rank), out / f"pictures/tower/medal_{rank}.png", twice=True)
        save(row(rank), out / f"pictures/tower/rank_{rank}.png", twice=True)
    save(place_button(stall, "#3A4A8A", "交換所"), out / "img/banner/icon_exchange.png", twice=True)
    save(own(), out / "pictures/tower/rank_own.png", twice=True)
