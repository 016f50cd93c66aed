"""Draws where heroes gather, the sea over which they come home, and who reads what became of it.

pictures/journeys/
    camp                    where decks are made up; 1024 x 576, with the eye on its left half
    sea_1, sea_2, sea_3     behind a ship after a failure, a success and a great one; 1024 x 576
    reader                  the navigator on a pile of old stories; 352 x 528
"""
import math
import random

import cairo

from fireworks import firework
from make_home import crow
from palette import GOLD, GOLD_DEEP, INK, PAPER, WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE
from scenery import gradient, pagoda, ridge, stars
from shapes import Pen, canvas, fill, glow, save, slope, stroke

CLOTH, CREST = rgb("#F1E2C0"), rgb("#C8463C")


# --- the camp

def camp(c):
    """At nightfall, with an open floor before the curtain."""
    horizon, eye = 262, 304
    gradient(c, ((0, "#161B45"), (0.16, "#3A3672"), (0.3, "#8A5590"), (0.42, "#EBA27C"), (1, "#EBA27C")))
    stars(c, 90, 120, 4)
    ridge(c, 214, 70, "#6A4B82", 12)
    pagoda(c, 66, 222, 64, 4, rgb("#3A2F5C"), rgb("#FFD98A"))
    floor = cairo.LinearGradient(0, horizon, 0, HIGH)
    for at, color in ((0, "#8C5A48"), (0.35, "#6A4348"), (1, "#241B38")):
        floor.add_color_stop_rgb(at, *rgb(color))
    c.rectangle(0, horizon, WIDE, HIGH - horizon)
    fill(c, floor)
    for board in range(-10, 18):
        c.move_to(eye + board * 46, horizon)
        c.line_to(eye + board * 92, HIGH)
    stroke(c, rgb("#1B1430"), 1.4, 0.34)
    curtain(c, -20, WIDE + 20, 148, 272)
    glow(c, eye, 330, 340, rgb("#FFC070"), 0.3)
    fire(c, 44, 300)


def curtain(c, left, right, top, bottom, step=132):
    """Cloth with the town's crest, hung between poles."""
    poles = range(left, right + step, step)

    def hem():
        c.new_path()
        c.move_to(left, top)
        for x in poles:
            c.curve_to(x + step * 0.3, top + 11, x + step * 0.7, top + 11, x + step, top)
    hem()
    c.line_to(right + step, bottom)
    c.line_to(left, bottom)
    c.close_path()
    c.save()
    c.clip()
    c.rectangle(left, top, right - left, bottom - top)
    fill(c, slope(mix(CLOTH, rgb("#E9A86A"), 0.25), mix(CLOTH, rgb("#8A5590"), 0.45), top, bottom))
    for y, high in ((top + 34, 12), (bottom - 22, 9)):
        c.rectangle(left, y, right - left, high)
        fill(c, rgb("#3B4A86"), 0.8)
    for x in poles:
        fold = cairo.LinearGradient(x - 24, 0, x + 24, 0)
        for at, alpha in ((0, 0), (0.5, 0.34), (0.52, 0.05), (1, 0)):
            fold.add_color_stop_rgba(at, *rgb("#3A2350"), alpha)
        c.rectangle(x - 24, top, 48, bottom - top)
        fill(c, fold)
        crest(c, x + step / 2, top + 74, 21)
    c.restore()
    p = Pen(c)
    for x in poles:
        p.shape([[x - 3.5, top - 14], [x + 3.5, top - 14], [x + 3.5, bottom + 4], [x - 3.5, bottom + 4]],
                rgb("#3A2A3E"), line=1.6)
        p.oval(x, top - 14, 5, 5, GOLD)
    hem()
    stroke(c, CREST, 3.2)


def crest(c, x, y, r):
    """A flame in a ring."""
    c.new_path()
    c.arc(x, y, r, 0, 7)
    stroke(c, CREST, 3.4, 0.75)
    p = Pen(c)
    p.smooth([[x, y - r * 0.62], (x + r * 0.42, y), (x + r * 0.3, y + r * 0.5), (x, y + r * 0.6),
              (x - r * 0.3, y + r * 0.5), (x - r * 0.42, y)])
    fill(c, CREST, 0.75)
    p.smooth([[x, y - r * 0.1], (x + r * 0.16, y + r * 0.24), (x, y + r * 0.42), (x - r * 0.16, y + r * 0.24)])
    fill(c, CLOTH)


def fire(c, x, y):
    """In an iron basket."""
    p = Pen(c)
    iron = rgb("#3A3350")
    for dx in (-20, 0, 20):
        p.line([(x + dx, y), (x + dx * 0.1, y - 46)], iron, 4)
    glow(c, x, y - 86, 120, rgb("#FFB04A"), 0.55)
    p.shape([(x, y - 134), (x + 8, y - 112), (x + 20, y - 96), (x + 16, y - 70), (x, y - 62), (x - 16, y - 70),
             (x - 21, y - 94), (x - 8, y - 106)], rgb("#F08A3C"), line=2.4)
    p.shape([(x + 1, y - 112), (x + 11, y - 88), (x + 8, y - 70), (x - 8, y - 70), (x - 11, y - 86)],
            rgb("#FFD66E"), outline=0)
    p.shape([[x - 24, y - 74], [x + 24, y - 74], (x + 17, y - 50), [x + 10, y - 42], [x - 10, y - 42],
             (x - 17, y - 50)], iron, line=2.4)
    for dx in (-12, 0, 12):
        p.line([(x + dx, y - 72), (x + dx * 0.7, y - 45)], light(iron, 0.25), 2)


# --- the sea

SKIES = {1: ("#1B2448", "#33456E", "#8496B0"), 2: ("#2A3272", "#8A5E9E", "#F4B49C"),
         3: ("#232A6E", "#7A4F96", "#F8B48C")}


def sea(result):
    horizon, sail = 392, 314

    def draw(c):
        above, middle, low = SKIES[result]
        gradient(c, ((0, above), (0.4, middle), (0.68, low), (1, low)))
        stars(c, 90, 240, 8)
        if result == 3:
            for turn in range(24):
                c.move_to(sail, 350)
                c.arc(sail, 350, 900, turn * math.pi / 12, turn * math.pi / 12 + 0.12)
                fill(c, rgb("#FFE9B0"), 0.16)
            for x, y, r, tone, seed in ((70, 84, 78, "#FFD66E", 1), (560, 98, 72, "#FF9E8A", 2),
                                        (900, 60, 60, "#9FD8F2", 3)):
                firework(c, x, y, r, rgb(tone), seed)
        if result > 1:
            glow(c, 560, horizon, 300, rgb("#FFE0A0"), 0.75)
        ridge(c, horizon, 110, "#4A5878" if result == 1 else "#8A6494", 12)
        ridge(c, horizon, 60, "#384664" if result == 1 else "#6A4E84", 31)
        c.rectangle(0, horizon, WIDE, HIGH - horizon)
        fill(c, slope(mix(rgb(low), rgb("#3A4A80"), 0.3), dark(rgb(above), 0.1), horizon, 500))
        dice = random.Random(5)
        for _ in range(90):
            y = dice.uniform(horizon + 4, HIGH)
            wide = (y - horizon) * 0.5 + dice.uniform(10, 30)
            c.rectangle(dice.uniform(-20, WIDE), y, wide, 1 + (y - horizon) / 90)
            fill(c, WHITE if result == 1 else rgb("#FFE3B8"), dice.uniform(0.08, 0.3))
    return draw


# --- who reads

def reader():
    surface, c = canvas(352, 528, 2)
    p = Pen(c)
    c.save()
    c.translate(176, 478)
    c.scale(1, 0.13)
    glow(c, 0, 0, 160, INK, 0.8)
    c.restore()
    for x, y, wide, high, tone in ((84, 440, 190, 30, "#7A3A44"), (96, 412, 172, 28, "#2F5DA8"),
                                   (90, 386, 160, 26, "#B07A24"), (108, 362, 138, 24, "#3F7A5C")):
        p.shape([[x, y], [x + wide, y], [x + wide, y + high], [x, y + high]], rgb(tone), shade=0.25, line=3)
        p.shape([[x + wide - 26, y + 5], [x + wide + 1, y + 5], [x + wide + 1, y + high - 5],
                 [x + wide - 26, y + high - 5]], rgb("#F3E4C4"), line=2)
        c.rectangle(x + 20, y + 2, 5, high - 4)
        fill(c, GOLD)
    bird = crow(2)
    c.save()
    c.translate(100, 222)
    c.scale(0.325, 0.325)
    c.set_source_surface(bird)
    bird.set_device_scale(1, 1)
    c.paint()
    c.restore()
    # An open scroll before him, and a light to read by.
    p.shape([[60, 448], (120, 440), [230, 448], [242, 484], (140, 476), [50, 484]], PAPER, line=3)
    for k in range(7):
        p.line([(82 + k * 22, 453), (78 + k * 23, 474)], rgb("#75603F"), 2.4)
    for x in (54, 238):
        p.shape([[x - 7, 442], [x + 7, 442], [x + 9, 490], [x - 9, 490]], rgb("#B5392F"), line=3)
    glow(c, 304, 380, 46, rgb("#FFC56B"), 0.6)
    p.shape([[284, 470], [324, 470], [328, 478], [280, 478]], rgb("#3A2230"), line=2.4)
    for x in (287, 321):
        p.line([(x, 472), (x, 338)], rgb("#3A2230"), 4)
    p.shape([[288, 344], [320, 344], [320, 418], [288, 418]], rgb("#FFE2A0"), shade=0.25, line=2.4)
    for y in (369, 394):
        p.line([(288, y), (320, y)], GOLD_DEEP, 1.6)
    return surface


PHOTOS = {"camp": camp} | {f"sea_{result}": sea(result) for result in SKIES}


def jobs():
    return dict.fromkeys([*PHOTOS, "reader"])


def make(out, name, _):
    file = out / f"pictures/journeys/{name}.png"
    if name in PHOTOS:
        save_photo(full_screen(PHOTOS[name]), file)
    else:
        save(reader(), file, twice=True)
