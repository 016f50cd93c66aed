"""Draws what stands around the results: the town's fireworks, the flower for what is reached, lanterns, ribbons."""
import math
import random

import cairo

import motifs
from make_home import crow
from make_story import eyes
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, SERIF, SUMI, WHITE, dark, light, rgb
from photos import full_screen, save_photo
from scenery import gradient, pagoda, ridge, stars, town
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text
from suns import GOLDEN, clouds, pearl, sun
from things import THINGS

FOLDER = "pictures/results"
BURSTS = ((150, 74, 92, "#FFC85A"), (872, 78, 100, "#FF8E7A"), (512, 46, 120, "#FFE08A"), (318, 44, 50, "#8FD8F2"),
          (714, 40, 54, "#C8A2FF"), (30, 190, 50, "#FF9EC0"), (1004, 200, 56, "#9BE0C0"))


def burst(c, x, y, r, color, seed):
    dice = random.Random(seed)
    glow(c, x, y, r * 1.25, color, 0.34)
    for part, count in ((1, 26), (0.68, 18), (0.36, 11)):
        tone = light(color, 0.55 if part < 0.5 else 0.15)
        for i in range(count):
            angle = i * 2 * math.pi / count + part * 2
            far = r * part * dice.uniform(0.93, 1.04)
            from_, to = ((x + math.cos(angle) * far * k, y + math.sin(angle) * far * k) for k in (0.62, 1))
            paint = cairo.LinearGradient(*from_, *to)
            paint.add_color_stop_rgba(0, *tone, 0)
            paint.add_color_stop_rgba(1, *tone, 1)
            c.move_to(*from_)
            c.line_to(*to)
            c.set_source(paint)
            c.set_line_width(max(1.6, r * 0.022))
            c.stroke()
            c.arc(*to, max(1.4, r * 0.024), 0, 7)
            fill(c, light(tone, 0.5))


def firework(color):
    surface, c = canvas(240, 240, 2)
    burst(c, 120, 120, 92, rgb(color), 4)
    return surface


def festival(c):
    gradient(c, ((0, "#141B48"), (0.3, "#2B2A6B"), (0.62, "#5C3D82"), (0.86, "#B8607C"), (1, "#F0A070")))
    stars(c, 120, 300, 5)
    c.push_group()  # what is left of those before; new ones burst over them
    for seed, (x, y, r, color) in enumerate(BURSTS):
        burst(c, x, y, r, rgb(color), seed)
    c.pop_group_to_source()
    c.paint_with_alpha(0.6)
    ridge(c, 500, 90, "#54407E", 30)
    asleep = rgb("#43376A")  # lit windows would look out between the panels like specks
    pagoda(c, 640, 540, 90, 5, rgb("#33295A"), asleep)
    town(c, 548, 5, rgb("#2C2450"), asleep)


def flower():
    """What a teacher draws around a good answer."""
    surface, c = canvas(40, 40, 2)
    color, r = rgb("#FF6E5C"), 15
    c.translate(20, 20)
    c.rotate(-0.2)
    c.new_path()
    for i in range(8):
        a, b = i * math.pi / 4, (i + 1) * math.pi / 4
        if i == 0:
            c.move_to(math.cos(a) * r * 0.74, math.sin(a) * r * 0.74)
        c.curve_to(math.cos(a) * r * 1.16, math.sin(a) * r * 1.16, math.cos(b) * r * 1.16, math.sin(b) * r * 1.16,
                   math.cos(b) * r * 0.74, math.sin(b) * r * 0.74)
    c.close_path()
    c.set_source_rgba(*color, 0.22)
    c.fill_preserve()
    stroke(c, color, r * 0.15)
    c.new_path()
    for i in range(60):
        a = i / 60 * 4.4 * math.pi
        c.line_to(math.cos(a) * r * 0.62 * i / 60, math.sin(a) * r * 0.62 * i / 60)
    stroke(c, color, r * 0.15)
    return surface


def lantern(lit):
    surface, c = canvas(24, 28, 2)
    motifs.lantern(Pen(c), 12, 2, 0.48, "#FFB84A" if lit else "#39426F", halo=25 if lit else 0)
    return surface


RIBBONS = {"level_up": ("Lv アップ！", "#F2B83C"), "level_max": ("Lv 最大", "#9A6BD0"), "promotion": ("昇格できる", "#4FB08A"),
           "tired": ("出撃できない", "#5D678F")}


def ribbon(words, tone):
    surface, c = canvas(164, 40, 2)
    tone = rgb(tone)
    p = Pen(c)
    for side in (1, -1):
        points = [[82 - side * 62, 12], [82 - side * 80, 12], [82 - side * 72, 24], [82 - side * 80, 36], [82 - side * 56, 36]]
        p.shape(points, dark(tone, 0.35), line=1.5)
    box(c, 12, 3, 140, 28, 4)
    fill(c, slope(light(tone, 0.35), tone, 3, 31))
    box(c, 12.75, 3.75, 138.5, 26.5, 3.5)
    stroke(c, dark(tone, 0.4), 1.5)
    text(c, words, 82, 16, 17, SUMI if tone[0] > 0.7 else WHITE, 0.5, True, SERIF)
    return surface


KINDS = {"quest": ("討伐", "#B5392F"), "expedition": ("遠征", "#2F62A8")}


def kind(words, tone):
    surface, c = canvas(104, 60, 2)
    c.translate(52, 30)
    c.rotate(-0.07)
    box(c, -46, -24, 92, 48, 6)
    fill(c, slope(light(rgb(tone), 0.12), dark(rgb(tone), 0.2), -24, 24))
    box(c, -42, -20, 84, 40, 4)
    stroke(c, GOLD_PALE, 1.5)
    text(c, words, 0, 0, 32, WHITE, 0.5, True, SERIF)
    return surface


def bar(tone):
    surface, c = canvas(85, 8, 2)
    box(c, 0, 0, 85, 8, 3)
    fill(c, rgb(tone))
    return surface


def level_up():
    """The sun over a gate: the player has grown."""
    surface, c = canvas(432, 136, 2)
    c.rectangle(0, 0, 432, 136)
    fill(c, slope(rgb("#5A2A6E"), rgb("#F0A070"), 0, 136))
    c.save()
    c.translate(216, 120)
    for i in range(18):
        a = i * math.pi / 9
        c.move_to(0, 0)
        c.line_to(300 * math.cos(a - 0.08), 300 * math.sin(a - 0.08))
        c.line_to(300 * math.cos(a + 0.08), 300 * math.sin(a + 0.08))
        c.close_path()
        fill(c, GOLD_PALE, 0.3)
    c.restore()
    glow(c, 216, 110, 100, GOLD, 0.9)
    Pen(c).oval(216, 112, 46, 46, light(GOLD, 0.5))
    land = dark(rgb("#5A2A6E"), 0.55)
    Pen(c).shape([[-6, 114], (110, 106), (216, 110), (330, 104), [438, 112], [438, 142], [-6, 142]], land)
    motifs.torii(Pen(c), 216, 112, 84, land)
    return surface


def first():
    """Morning over the next road: something has been won for the first time."""
    wide, high = 496, 148
    surface, c = canvas(wide, high, 2)
    box(c, 0, 0, wide, high, 10)
    c.clip()
    c.save()
    c.translate(248 - 512, 78 - 262)
    sun(c, 512, 262, GOLDEN, 6, 420)
    c.restore()
    clouds(c, rgb("#8E2440"), rgb("#F7CB62"), ((70, 150, 26), (426, 150, 26), (14, 140, 40), (482, 140, 40)))
    box(c, 1, 1, wide - 2, high - 2, 9)
    stroke(c, slope(GOLD_PALE, GOLD_DEEP, 0, high), 2)
    return surface


def lost():
    """A quiet evening after a defeat: the navigator has tea and dumplings ready."""
    wide, high = 496, 124
    surface, c = canvas(wide, high, 2)
    box(c, 0, 0, wide, high, 10)
    c.clip()
    c.save()
    c.translate(0, -356)
    gradient(c, ((0, "#171B4C"), (0.62, "#3A3474"), (0.83, "#8A5A92")))
    ridge(c, 462, 50, "#40346E", 12)
    town(c, 462, 5, rgb("#2A2454"), rgb("#FFD98A"))
    c.restore()
    c.rectangle(0, 100, wide, 24)
    fill(c, slope(rgb("#9A6250"), rgb("#4A2E40"), 100, 124))
    glow(c, 248, 70, 130, rgb("#FFC56B"), 0.55)
    motifs.lantern(Pen(c), 96, 18, 0.9, cord=18)
    for draw, x, y, size in ((crow(), 196, 6, 0.46), (eyes("sorrow"), 196, 6, 0.46)):
        c.save()
        c.translate(x, y)
        c.scale(size, size)
        c.set_source_surface(draw)
        c.paint()
        c.restore()
    for thing, x, tone in (("tea", 310, "#8FB85A"), ("dango", 362, "#F4B8C8")):
        c.save()
        c.translate(x, 56)
        c.scale(0.5, 0.5)
        THINGS[thing](Pen(c), rgb(tone))
        c.restore()
    box(c, 1, 1, wide - 2, high - 2, 9)
    stroke(c, slope(GOLD_PALE, GOLD_DEEP, 0, high), 2)
    return surface


def beads():
    """The string that arrives, its largest bead below."""
    surface, c = canvas(150, 150, 2)
    c.translate(75, 66)
    glow(c, 0, 0, 74, rgb("#FFF6D8"), 1)
    c.new_path()
    c.arc(0, 0, 44, 0, 7)
    stroke(c, rgb("#6A3A1A"), 4)
    for i in range(1, 12):
        angle = math.pi + math.tau * i / 12
        gem(c, 44 * math.sin(angle), -44 * math.cos(angle), 11.5)
    gem(c, 0, 48, 17)
    for side in (-1, 1):  # its tassel
        Pen(c).shape([[0, 62], (side * 4, 68), [side * 9, 78], [side * 1, 78]], rgb("#E2503E"), line=1.4)
    return surface


def gem(c, x, y, r):
    Pen(c).oval(x, y, r + 1.8, r + 1.8, rgb("#3A1760"))
    pearl(c, x, y, r, ("#F6E4FF", "#B478F0", "#6A2FB0"), 0)


def reached():
    """Behind a target that has just been reached."""
    surface, c = canvas(584, 40, 2)
    paint = cairo.LinearGradient(0, 0, 584, 0)
    for at, alpha in ((0, 0.25), (0.1, 0.6), (0.5, 0.38), (1, 0)):
        paint.add_color_stop_rgba(at, *rgb("#E8912A"), alpha)
    c.rectangle(0, 0, 584, 40)
    c.set_source(paint)
    c.fill()
    c.rectangle(0, 0, 5, 40)
    fill(c, GOLD)
    return surface


def jobs():
    return {"festival": None, "marks": None}


def make(out, name, _):
    if name == "festival":
        return save_photo(full_screen(festival), out / FOLDER / "festival.png")
    pictures = {"flower": flower(), "reached": reached(), "bet_on": lantern(True), "bet_off": lantern(False), "level": level_up(),
                "first": first(), "lost": lost(), "beads": beads()}
    pictures |= {f"firework_{i}": firework(color) for i, color in enumerate(("#FFC85A", "#FF9EC0", "#8FD8F2"), 1)}
    pictures |= {key: ribbon(*what) for key, what in RIBBONS.items()}
    pictures |= {f"kind_{key}": kind(*what) for key, what in KINDS.items()}
    pictures |= {f"bar_{i}": bar(tone) for i, tone in enumerate(("#E2564C", "#F2C14E", "#57B884"), 1)}
    for file, surface in pictures.items():
        save(surface, out / FOLDER / f"{file}.png", twice=True)
