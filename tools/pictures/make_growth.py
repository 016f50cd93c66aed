"""Draws where heroes grow: the wheel of rebirth, the gates of light and dark, the flower of awakening, and the words
that are called out there."""
import math
import random

import cairo

from furnishings import gate
from make_halls import lotus
from make_lettering import lettering
from palette import GOLD, GOLD_PALE, dark, light, rgb
from photos import full_screen, save_photo
from scenery import blossoms, gradient, hill, moon, pagoda, ridge, stars
from shapes import Pen, canvas, ellipse, fill, glow, save, slope, stroke
from suns import rays

FOLDER = "pictures/growth"
CX = 512  # layouts move the place under the hero


def sparks(c, count, tone, seed, below=560):
    dice = random.Random(seed)
    for _ in range(count):
        x, y = dice.uniform(0, 1024), dice.uniform(20, below)
        glow(c, x, y, dice.uniform(5, 14), rgb(tone), 0.8)
        Pen(c).oval(x, y, 1.5, 1.5, (1, 1, 1))


def lake(c):
    gradient(c, ((0, "#0F1338"), (0.4, "#2A2A6E"), (0.66, "#6A4C93"), (0.8, "#2C3A6C")))
    stars(c, 140, 330, 9)
    ridge(c, 392, 74, "#3A3A7A", 21)
    ridge(c, 404, 36, "#2B2F62", 8)
    c.rectangle(0, 396, 1024, 190)
    fill(c, slope(rgb("#8A6BB0"), rgb("#141A3E"), 396, 540))
    sparks(c, 40, "#FFE08A", 3)


def evening(c):
    """The veranda where a hero is looked at, under the moon."""
    gradient(c, ((0, "#1E2050"), (0.3, "#4B3F86"), (0.56, "#A8709E"), (0.74, "#F0B49A")))
    stars(c, 90, 220, 9)
    glow(c, 400, 170, 420, rgb("#FFE3B0"), 0.5)
    moon(c, 400, 170, 92)
    rays(c, 240, 250, 560, rgb("#FFE9C0"), 0.22)
    ridge(c, 404, 70, "#6A548E", 12)
    ridge(c, 416, 36, "#4F4478", 30)
    pagoda(c, 92, 424, 70, 5, rgb("#4A3268"), rgb("#FFD98A"))
    for x, y, reach, seed in ((530, 236, 66, 3), (580, 290, 70, 4), (500, 304, 44, 5), (620, 220, 60, 6),
                              (980, 60, 80, 7), (900, 20, 60, 8)):
        blossoms(c, x, y, reach, seed)
    wood = rgb("#5A3A4E")
    c.rectangle(0, 462, 1024, 120)
    fill(c, slope(light(wood, 0.25), dark(wood, 0.5), 462, 576))
    for board in range(-26, 30):
        c.move_to(300 + board * 46, 464)
        c.line_to(300 + board * 84, 576)
        stroke(c, dark(wood, 0.6), 1.6, 0.35)
    c.rectangle(0, 456, 1024, 9)
    fill(c, dark(wood, 0.5))
    sparks(c, 24, "#FFD0DC", 5)


def shade():
    """Grows dark towards the bottom, for words that stand on a picture."""
    surface, c = canvas(8, 192)
    c.rectangle(0, 0, 8, 192)
    fill(c, slope((*rgb("#0C0F24"), 0), (*rgb("#0C0F24"), 0.9), 0, 110))
    return surface


def heaven(tones, sun, gate_tone, seed, night):
    def draw(c):
        gradient(c, tones)
        if night:
            stars(c, 130, 330, 9)
        glow(c, CX, 212, 330, rgb(sun), 0.9)
        Pen(c).oval(CX, 212, 132, 132, rgb("#1A0E30") if night else light(rgb(sun), 0.5))
        rays(c, CX, 212, 700, rgb(sun), 0.25)
        ridge(c, 430, 80, tones[-1][1], seed)
        earth, path = (("#3A2A5E", "#15102E"), "#6E5490") if night else (("#7FA08A", "#4A6A6A"), "#E8C8A8")
        hill(c, 500, (CX - 260, 468, CX + 260, 468), 500, 470, *earth)
        c.move_to(CX - 92, 486)
        c.curve_to(CX - 120, 516, CX - 190, 548, CX - 260, 576)
        c.line_to(CX + 260, 576)
        c.curve_to(CX + 190, 548, CX + 120, 516, CX + 92, 486)
        c.close_path()
        fill(c, slope(rgb(path), dark(rgb(path), 0.35), 486, 576))
        c.save()
        c.translate(CX - 250, 62)
        c.scale(5, 4.6)
        gate(Pen(c), rgb(gate_tone))
        c.restore()
        sparks(c, 46, sun, seed)
    return draw


DAWN = heaven(((0, "#3A5AA8"), (0.3, "#7E9BD8"), (0.6, "#F7C9A0"), (1, "#C9A0B8")), "#FFD98A", "#D2503E", 12, False)
DUSK = heaven(((0, "#0B0A20"), (0.35, "#2A1748"), (0.6, "#5B2A6E"), (1, "#33204F")), "#C48BFF", "#7A2F4E", 12, True)


def awakening(sky, beam, petals):
    """A flower opens on dark water, and light rises from it."""
    def draw(c):
        gradient(c, ((0, sky[0]), (0.45, sky[1]), (0.78, sky[2])))
        stars(c, 170, 380, 5)
        ridge(c, 430, 80, sky[1], 21)
        c.rectangle(0, 426, 1024, 160)
        fill(c, slope(rgb(sky[2]), rgb(sky[0]), 420, 560))
        for wide, alpha in ((230, 0.26), (150, 0.3), (74, 0.4)):
            paint = cairo.LinearGradient(CX - wide, 0, CX + wide, 0)
            for at, full in ((0, 0), (0.5, alpha), (1, 0)):
                paint.add_color_stop_rgba(at, *rgb(beam), full)
            c.move_to(CX - wide * 0.55, 470)
            for x, y in ((CX + wide * 0.55, 470), (CX + wide, 0), (CX - wide, 0)):
                c.line_to(x, y)
            c.close_path()
            c.set_source(paint)
            c.fill()
        glow(c, CX, 400, 330, rgb(beam), 0.7)
        lotus(c, CX, 500, 190)
        sparks(c, 60, petals, 8)
    return draw


def wheel():
    """Twelve flames on a ring of gold, two by two."""
    surface, c = canvas(320, 320, 4)
    c.translate(160, 160)
    for r, width, tone in ((124, 13, dark(GOLD, 0.6)), (124, 10, GOLD), (124, 2, light(GOLD, 0.7)),
                           (98, 3, dark(GOLD, 0.3)), (98, 1.5, light(GOLD, 0.4))):
        c.new_path()
        c.arc(0, 0, r, 0, 7)
        stroke(c, tone, width)
    for i in range(12):
        angle = i * math.pi / 6 + 0.26
        c.save()
        c.translate(124 * math.sin(angle), -124 * math.cos(angle))
        c.rotate(angle)
        Pen(c).shape([[0, -17], (8, -4), [0, 9], (-8, -4)], rgb("#C8463C") if i % 2 else rgb("#F7EBD0"), line=1.4)
        c.restore()
        c.move_to(60 * math.sin(angle), -60 * math.cos(angle))
        c.line_to(97 * math.sin(angle), -97 * math.cos(angle))
        stroke(c, GOLD, 1.8, 0.8)
    return surface


def paper():
    """A strip that falls; layouts colour it."""
    surface, c = canvas(16, 16, 2)
    c.rectangle(1, 5, 14, 6)
    fill(c, (1, 1, 1))
    return surface


def ring():
    """The light and the shade under someone who has just come."""
    surface, c = canvas(220, 60, 2)
    pen = Pen(c)
    pen.oval(110, 30, 54, 15, (0.1, 0.08, 0.16), alpha=0.45)
    for wide, alpha in ((100, 0.5), (84, 0.9)):
        ellipse(c, 110, 30, wide, wide * 0.27)
        stroke(c, GOLD_PALE, 1.6, alpha)
    return surface


def petals():
    """Lies where nobody gives himself yet."""
    surface, c = canvas(56, 28, 2)
    pen = Pen(c)
    for side in (1, -1):
        at = lambda x, y: (28 + side * x, y)
        pen.shape([[*at(2, 26)], at(24, 22), [*at(26, 10)], at(8, 14)], rgb("#565C86"), line=1)
        pen.shape([[*at(1, 26)], at(14, 20), [*at(15, 6)], at(4, 12)], rgb("#747BA8"), line=1)
    pen.shape([[28, 27], (20, 16), [28, 2], (36, 16)], rgb("#A2A9CE"), line=1)
    return surface


SCENES = {"lake": lake, "evening": evening, "dawn": DAWN, "dusk": DUSK,
          "awakening_0": awakening(("#10163F", "#27306B", "#4C5C9C"), "#B8C6F0", "#8FA2DC"),
          "awakening_1": awakening(("#0E1740", "#2B3F86", "#8FA8DC"), "#EAF4FF", "#C9D9F4"),
          "awakening_2": awakening(("#2A1240", "#7A2F5A", "#E69A5A"), "#FFF0BE", "#FFC65A")}
GOLDEN = (rgb("#FFFBE6"), rgb("#FFC33A")), rgb("#6A2A12")
ROSY = (rgb("#FFFFFF"), rgb("#FFB0C8")), rgb("#7A1F4A")
VIOLET = (rgb("#FFFFFF"), rgb("#C9A6FF")), rgb("#3A1A66")
CALLS = {"level_up": ("Lvアップ！", *GOLDEN), "skill_up": ("奥義上達", *GOLDEN), "release": ("奥義解放", *ROSY),
         "light": ("陽転身", *GOLDEN), "dark": ("陰転身", *VIOLET), "awakened": ("覚醒", *GOLDEN),
         "farewell": ("昇天", *VIOLET)}


def jobs():
    return dict.fromkeys(SCENES) | {"things": None}


def make(out, name, _):
    if name in SCENES:
        return save_photo(full_screen(SCENES[name]), out / FOLDER / f"{name}.png")
    save(wheel(), out / FOLDER / "wheel.png", twice=True)
    save(paper(), out / FOLDER / "paper.png", twice=True)
    save(petals(), out / FOLDER / "petals.png", twice=True)
    save(ring(), out / FOLDER / "ring.png", twice=True)
    save(shade(), out / FOLDER / "shade.png")
    for key, (words, tones, ink) in CALLS.items():
        save(lettering(words, 72, tones, ((22, rgb("#FFF6DC")), (14, ink)), slant=0.12),
             out / FOLDER / f"call_{key}.png", twice=True)
