"""Draws what is pressed to go somewhere.

pictures/ways/
    terrace                                     the place before the gates, 1024 x 576
    crossing, quay                              where a deck leaves, for a quest and by ship; 1024 x 576
    gate_quest, _expedition, _lore              300 x 440, their ground 20 from below
    fan_heroes, _gifts, _bonds, _tales          the collections; 260 x 370
    book_main, _heroes, _festivals, _bonds      the stories; 228 x 400
"""
import math
import random

import cairo

from fireworks import firework
from held import crossed
from hero import HEROES, sitter
from make_halls import ship
from make_quest_maps import chapter, cloud, town as town_map
from make_title import petal
from motifs import heart, stone_lantern, torii
from palette import GOLD_DEEP, GOLD_PALE, INK, PAPER, SUMI, VERMILION, WHITE, dark, light, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE
from scenery import gradient, moon, pagoda, ridge, stars, town
from shapes import Pen, box, canvas, ellipse, fill, glow, medallion, save, slope, stroke, upright
from suns import sunburst


def outline(c, x, y, w, h):
    """The leaf of a round fan; x, y: where it meets the handle."""
    c.new_path()
    c.move_to(x - w * 0.17, y)
    c.curve_to(x - w * 0.42, y - h * 0.05, x - w * 0.53, y - h * 0.34, x - w * 0.5, y - h * 0.58)
    c.curve_to(x - w * 0.47, y - h * 0.9, x - w * 0.24, y - h, x, y - h)
    c.curve_to(x + w * 0.24, y - h, x + w * 0.47, y - h * 0.9, x + w * 0.5, y - h * 0.58)
    c.curve_to(x + w * 0.53, y - h * 0.34, x + w * 0.42, y - h * 0.05, x + w * 0.17, y)
    c.close_path()


def fan(c, x, y, w, h, art, tone):
    """A paper fan: handle, picture, ribs. x, y: the foot of its leaf."""
    p = Pen(c)
    tone = rgb(tone)
    c.save()
    c.translate(x, y)
    for r in range(10, 0, -1):
        outline(c, 0, 5, w + r * 1.6, h + r * 1.2)
        fill(c, INK, 0.05)
    bamboo = rgb("#E2B060")
    p.shape([[-7, -24], [7, -24], [6, 66], [-6, 66]], bamboo, line=2.6)
    outline(c, 0, 2, w + 12, h + 10)
    fill(c, dark(tone, 0.72))
    outline(c, 0, 1, w + 8, h + 6)
    fill(c, slope(light(tone, 0.35), dark(tone, 0.1), -h, 0))
    outline(c, 0, 0, w, h)
    c.save()
    c.clip()
    art(c, -w / 2, -h, w, h)
    for i in range(-14, 15):  # ribs shine through the paper
        a = i * 0.105
        c.move_to(0, 26)
        c.line_to(math.sin(a) * h * 1.2, 26 - math.cos(a) * h * 1.2)
    stroke(c, WHITE, 1.1, 0.17)
    g = cairo.LinearGradient(-w / 2, -h, w / 2, 0)
    g.add_color_stop_rgba(0, 1, 1, 1, 0.2)
    g.add_color_stop_rgba(0.45, 1, 1, 1, 0)
    g.add_color_stop_rgba(1, *INK, 0.16)
    c.set_source(g)
    c.paint()
    c.restore()
    outline(c, 0, 0, w, h)
    stroke(c, dark(tone, 0.7), 2)
    p.shape([(-w * 0.2, -1), (0, -13), (w * 0.2, -1), (w * 0.14, 9), (0, 12), (-w * 0.14, 9)], tone, line=2.4)
    c.restore()


def parcel(c, x, y, w, h, tone, ribbon, kind=0):
    p = Pen(c)
    t, r = rgb(tone), rgb(ribbon)
    if kind == 0:  # a box with a cord
        p.shape([[x - w / 2, y - h * 0.72], [x + w / 2, y - h * 0.72], [x + w / 2, y], [x - w / 2, y]], t,
                line=2.6)
        p.shape([[x - w * 0.55, y - h], [x + w * 0.55, y - h], [x + w * 0.55, y - h * 0.7],
                 [x - w * 0.55, y - h * 0.7]], light(t, 0.12), line=2.6)
        p.shape([[x - w * 0.08, y - h], [x + w * 0.08, y - h], [x + w * 0.08, y], [x - w * 0.08, y]], r,
                line=1.6)
        for m in (-1, 1):
            p.shape([[x, y - h], (x + m * w * 0.12, y - h * 1.34), (x + m * w * 0.4, y - h * 1.34),
                     (x + m * w * 0.34, y - h * 1.04)], r, line=2.2)
        p.oval(x, y - h * 1.03, w * 0.08, w * 0.08, dark(r, 0.2))
    else:  # a wrapping cloth
        p.shape([(x - w * 0.5, y - h * 0.5), (x - w * 0.42, y - 2), [x - w * 0.34, y], [x + w * 0.34, y],
                 (x + w * 0.42, y - 2), (x + w * 0.5, y - h * 0.5), (x + w * 0.2, y - h * 0.84),
                 (x - w * 0.2, y - h * 0.84)], t, line=2.6)
        for m in (-1, 1):
            p.shape([[x, y - h * 0.8], (x + m * w * 0.16, y - h * 1.2), [x + m * w * 0.5, y - h * 1.22],
                     (x + m * w * 0.42, y - h * 0.9)], light(t, 0.12), line=2.2)
        p.oval(x, y - h * 0.82, w * 0.13, h * 0.12, r)
        for dx, dy in ((-0.24, 0.4), (0.04, 0.3), (0.26, 0.46), (-0.06, 0.58)):
            p.oval(x + dx * w, y - h * dy, 3.4, 3.4, light(t, 0.6), 0.8)


def book(c, x, y, w, h, cloth, words, art):
    """A bound book, its thread on the right; its thickness below is the lip that says: press me."""
    for ring in range(10, 0, -1):
        box(c, x - ring * 0.6, y + 6, w + ring * 1.2, h + 2, 6 + ring)
        fill(c, INK, 0.05)
    tone = rgb(cloth)
    box(c, x - 1.5, y - 1.5, w + 3, h + 3, 7)
    fill(c, dark(tone, 0.75))
    box(c, x, y + h - 24, w, 24, 6)
    fill(c, rgb("#F3E4C4"))
    for k in range(3):
        c.rectangle(x + 3, y + h - 7 + k * 2.2, w - 6, 0.8)
        fill(c, rgb("#A98A5C"), 0.8)
    box(c, x, y, w, h - 9, 6)
    fill(c, slope(light(tone, 0.16), dark(tone, 0.22), y, y + h))
    box(c, x + 1, y + 1, w - 2, h - 11, 5)
    stroke(c, light(tone, 0.5), 1.2, 0.6)
    # Woven pattern.
    c.save()
    box(c, x + 2, y + 2, w - 4, h - 13, 5)
    c.clip()
    for i in range(-30, 60):
        for k in (1, -1):
            c.move_to(x + i * 16, y if k > 0 else y + h)
            c.line_to(x + i * 16 + h, y + h if k > 0 else y)
    stroke(c, light(tone, 0.4), 0.8, 0.16)
    c.restore()
    # The picture set into the cover.
    ax, ay, aw, ah = x + 12, y + 14, w - 44, h - 37
    box(c, ax - 2, ay - 2, aw + 4, ah + 4, 8)
    fill(c, slope(GOLD_PALE, GOLD_DEEP, ay, ay + ah))
    c.save()
    box(c, ax, ay, aw, ah, 6)
    c.clip()
    art(c, ax, ay, aw, ah)
    c.restore()
    box(c, ax, ay, aw, ah, 6)
    stroke(c, INK, 1.5, 0.6)
    # Thread.
    for k in range(5):
        ty = y + 18 + k * (h - 45) / 4
        c.rectangle(x + w - 20, ty - 1.5, 20, 3)
        fill(c, rgb("#FFF1CF"))
    c.rectangle(x + w - 21.5, y, 2.6, h - 9)
    fill(c, rgb("#FFF1CF"))
    # The title's slip.
    n = len(words)
    size = 30 if n <= 4 else 24
    sh = n * size * 1.14 + 28
    sx, sy = ax + 10, ay + 10
    box(c, sx - 1, sy + 1, 46, sh + 1, 3)
    fill(c, INK, 0.5)
    box(c, sx, sy, 44, sh, 3)
    fill(c, PAPER)
    box(c, sx + 3, sy + 3, 38, sh - 6, 2)
    stroke(c, VERMILION, 1.2, 0.8)
    upright(c, words, sx + 22, sy + 13, size, SUMI, pitch=1.14)


def gateway(c, x, ground, w, h, world):
    """A gate that opens into another land; w is the lintel's width."""
    red = rgb("#D24A3E")
    half = w * 0.37
    top = ground - h
    p = Pen(c)
    c.save()
    c.translate(x, ground + 4)
    c.scale(1, 0.16)
    glow(c, 0, 0, w * 0.7, rgb("#FFD98A"), 0.6)
    c.restore()
    for grow, y, tall, tone in ((16, ground - 8, 18, "#8D90AC"), (26, ground + 4, 16, "#6E7194")):
        p.shape([[x - half - grow, y], [x + half + grow, y], [x + half + grow, y + tall],
                 [x - half - grow, y + tall]], rgb(tone), shade=0.3, line=2.6)
    ox, oy, ow, oh = x - half, top + h * 0.17, 2 * half, h * 0.83 - 8
    c.save()
    c.rectangle(ox, oy, ow, oh)
    c.clip()
    c.translate(ox, oy)
    world(c, ow, oh)
    c.restore()
    c.rectangle(ox, oy, ow, 34)
    fill(c, slope((*INK, 0.5), (*INK, 0), oy, oy + 34))
    c.rectangle(ox, oy + oh - 150, ow, 150)
    fill(c, slope((*INK, 0), (*INK, 0.8), oy + oh - 150, oy + oh - 20))
    for side in (-1, 1):
        a = x + side * half
        p.shape([[a - 9, top + 26], [a + 9, top + 26], [a + 10, ground - 6], [a - 10, ground - 6]], red,
                shade=0.3, line=2.8)
        p.shape([[a - 13, ground - 30], [a + 13, ground - 30], [a + 13, ground - 4], [a - 13, ground - 4]],
                rgb("#2E2C4E"), shade=0.2, line=2.6)
    y = top + h * 0.155
    p.shape([[x - half - 22, y], [x + half + 22, y], [x + half + 22, y + 15], [x - half - 22, y + 15]], red,
            shade=0.3, line=2.8)
    p.shape([[x - w * 0.47, top + 16], (x, top + 23), [x + w * 0.47, top + 16], [x + w * 0.45, top + 34],
             (x, top + 39), [x - w * 0.45, top + 34]], red, shade=0.3, line=2.8)
    p.shape([[x - w * 0.5, top - 1], (x, top + 11), [x + w * 0.5, top - 1], [x + w * 0.475, top + 18],
             (x, top + 25), [x - w * 0.475, top + 18]], rgb("#34325A"), shade=0.3, line=2.8)


def terrace(c):
    """Before the gates, at first light."""
    gradient(c, ((0, "#232C6A"), (0.24, "#5A529E"), (0.48, "#C07C9E"), (0.66, "#F6C098"), (1, "#F6C098")))
    stars(c, 70, 150, 6)
    glow(c, 508, 330, 460, rgb("#FFE3A8"), 0.7)
    ridge(c, 380, 150, "#8B6CA6", 12)
    ridge(c, 420, 80, "#64548C", 30)
    cloud(c, ((-40, 208, 150, 16), (-40, 222, 90, 18)))
    cloud(c, ((930, 250, 160, 16), (880, 264, 180, 18)))
    c.rectangle(0, 440, WIDE, 140)
    fill(c, slope(rgb("#A88AA0"), rgb("#3A3358"), 440, HIGH))
    for i in range(-14, 16):  # paving
        c.move_to(508 + i * 58, 440)
        c.line_to(508 + i * 120, HIGH)
    for y in (452, 470, 496, 532):
        c.move_to(0, y)
        c.line_to(WIDE, y)
    stroke(c, rgb("#2E2850"), 1.6, 0.32)
    c.rectangle(0, 437, WIDE, 4)
    fill(c, rgb("#4A4070"), 0.7)
    for x in (96, 930):
        stone_lantern(Pen(c), x, 470, 2.2)


def dusk(c):
    gradient(c, ((0, "#2A3272"), (0.2, "#6A5AA2"), (0.4, "#D98CA0"), (0.5, "#F4B49C"), (1, "#F4B49C")))
    stars(c, 60, 120, 9)
    glow(c, 470, 270, 300, rgb("#FFE0B0"), 0.6)
    ridge(c, 276, 96, "#9A6FA4", 12)
    ridge(c, 286, 44, "#6E5590", 30)


def bank(c, left, bend, right, tones):
    """Land from this line down to the lower edge."""
    c.move_to(0, left)
    c.curve_to(220, bend, 440, bend, WIDE, right)
    c.line_to(WIDE, HIGH)
    c.line_to(0, HIGH)
    c.close_path()
    fill(c, slope(rgb(tones[0]), rgb(tones[1]), min(left, bend, right), HIGH))


def crossing(c):
    """Where a deck sets out: trodden sand before a gate."""
    dusk(c)
    bank(c, 276, 262, 292, ("#7A9470", "#3E5A5E"))
    ellipse(c, 270, 440, 350, 161)
    fill(c, slope(rgb("#E8C496"), rgb("#8E6A78"), 280, HIGH))
    dice = random.Random(4)
    for _ in range(34):
        x, y = dice.uniform(10, 560), dice.uniform(316, 560)
        c.save()
        c.translate(x, y)
        c.scale(1, 0.34)
        c.arc(0, 0, dice.uniform(5, 11), 0, 7)
        c.restore()
        fill(c, rgb("#8A6474"), 0.35)
    p = Pen(c)
    torii(p, 560, 292, 130)
    for x in (486, 634):
        glow(c, x, 272, 44, rgb("#FFE08A"), 0.6)
        stone_lantern(p, x, 300, 1.5)


def quay(c):
    """Where a deck goes on board."""
    dusk(c)
    c.rectangle(0, 284, WIDE, HIGH)
    fill(c, slope(rgb("#E0A88E"), rgb("#2C3E78"), 284, 470))
    for y, x, w in ((300, 560, 70), (318, 610, 44), (352, 600, 60), (392, 620, 50)):
        c.rectangle(x, y, w, 2)
        fill(c, WHITE, 0.4)
    ship(c, 566, 318, 2.7)
    c.move_to(0, 296)
    for x, y in ((468, 296), (580, 420), (700, HIGH), (0, HIGH)):
        c.line_to(x, y)
    c.close_path()
    fill(c, slope(rgb("#B98466"), rgb("#5E4058"), 296, HIGH))
    for y in (312, 332, 358, 392, 436, 494):
        c.move_to(0, y)
        c.line_to(468 + (y - 296) * 0.87, y)
    stroke(c, rgb("#4A2E48"), 1.6, 0.5)
    p = Pen(c)
    for x in (30, 452):
        glow(c, x, 276, 44, rgb("#FFE08A"), 0.6)
        stone_lantern(p, x, 304, 1.5)


def festival(c):
    """The town greets who comes home: fireworks over lit roofs."""
    gradient(c, ((0, "#141B48"), (0.3, "#2B2A6B"), (0.62, "#5C3D82"), (0.86, "#B8607C"), (1, "#F0A070")))
    stars(c, 120, 300, 5)
    for x, y, r, color, seed in ((150, 74, 92, "#FFC85A", 1), (872, 78, 100, "#FF8E7A", 2),
                                 (512, 46, 120, "#FFE08A", 3),
                                 (318, 44, 50, "#8FD8F2", 4), (714, 40, 54, "#C8A2FF", 5),
                                 (30, 190, 50, "#FF9EC0", 6), (1004, 200, 56, "#9BE0C0", 7)):
        firework(c, x, y, r, rgb(color), seed)
    ridge(c, 500, 90, "#54407E", 30)
    lit = rgb("#FFD98A")
    pagoda(c, 640, 540, 90, 5, rgb("#33295A"), lit)
    town(c, 548, 5, rgb("#2C2450"), lit)


# --- what they show; each fills a box

def burst(c, x, y, w, h, above, below):
    """Rays of light behind something."""
    c.rectangle(x, y, w, h)
    fill(c, slope(rgb(above), rgb(below), y, y + h))
    sunburst(c, x + w / 2, y + h * 0.6, h, 16, WHITE, 0.12)



def laughing(c, who, x, top, scale):
    """One of the four from the title; x is the head's middle, `top` its upper end."""
    figure = sitter(HEROES[who])
    c.save()
    c.translate(x, top)
    c.scale(scale, scale)
    c.translate(-300, -70)
    figure.draw(c, {**figure.calm, "face": "joy"}, "all")
    c.restore()


def people(above, below, *who):
    """Of (hero, how far across, how far down, scale)."""
    def draw(c, x, y, w, h):
        burst(c, x, y, w, h, above, below)
        for hero, across, down, scale in who:
            laughing(c, hero, x + w * across, y + h * down, scale)
    return draw


def presents(c, x, y, w, h):
    burst(c, x, y, w, h, "#FFC2CF", "#E8708E")
    glow(c, x + w / 2, y + h * 0.55, 110, rgb("#FFF3D8"), 0.9)
    parcel(c, x + w * 0.26, y + h * 0.8, 62, 56, "#4E8FC8", "#F7EBD0", 1)
    parcel(c, x + w * 0.77, y + h * 0.81, 60, 52, "#8A62C0", "#F2C14E")
    parcel(c, x + w * 0.5, y + h * 0.9, 100, 92, "#D8503F", "#F2C14E")
    for across, down, size in ((0.2, 0.33, 12), (0.81, 0.45, 11), (0.5, 0.17, 17), (0.34, 0.2, 7),
                               (0.67, 0.19, 8)):
        heart(Pen(c), x + w * across, y + h * down, size)


def bond(c, x, y, w, h):
    people("#F7E3B0", "#B58AC0", (3, 0.27, 0.36, 0.32), (1, 0.74, 0.38, 0.31))(c, x, y, w, h)
    for dx, dy, size in ((14, -8, 17), (0, 0, 20)):
        heart(Pen(c), x + w / 2 + dx, y + h * 0.22 + dy, size)


def dusk_gate(c, x, y, w, h):
    """Where the main story begins."""
    c.save()
    c.translate(x, y)
    c.rectangle(0, 0, w, h)
    fill(c, slope(rgb("#2A2F6E"), rgb("#F2A27C"), 0, h * 0.7))
    moon(c, w * 0.55, h * 0.26, w * 0.24)
    c.translate(0, h * 0.68)
    c.scale(0.5, 0.5)
    ridge(c, 0, 70, "#6A4B82", 5)
    c.scale(2, 2)
    c.rectangle(0, 0, w, h)
    fill(c, slope(rgb("#D98A86"), rgb("#2B3170"), 0, h * 0.3))
    torii(Pen(c), w / 2, h * 0.14, w * 0.72)
    c.restore()


def tales(c, x, y, w, h):
    """An open book from which the tale rises."""
    dusk_gate(c, x, y, w, h)
    p, middle, low = Pen(c), x + w / 2, y + h * 0.93
    glow(c, middle, low - 34, 92, rgb("#FFE9A8"), 0.9)
    for s in (-1, 1):
        for tone, rise, reach in (("#A8362F", 0, 76), ("#FFF6E0", 5, 70)):
            p.shape([[middle, low - 32 - rise], (middle + s * 33, low - 50 - rise),
                     [middle + s * reach, low - 40 - rise],
                     [middle + s * reach, low - 2 - rise], (middle + s * 33, low - 12 - rise),
                     [middle, low + 4 - rise]],
                    rgb(tone), line=2.4)
        for k in range(3):
            p.line([(middle + s * 12, low - 32 + k * 8), (middle + s * 34, low - 42 + k * 8),
                    (middle + s * 60, low - 36 + k * 8)], rgb("#C9A878"), 2)


def part_of(draw, left, top, wide):
    """A piece of a whole screen."""
    def art(c, x, y, w, h):
        c.save()
        c.translate(x, y)
        c.scale(w / wide, w / wide)
        c.translate(-left, -top)
        draw(c)
        c.restore()
    return art


def sea(c, x, y, w, h):
    c.rectangle(x, y, w, h)
    fill(c, slope(rgb("#FBE3C4"), rgb("#F6B98A"), y, y + h * 0.36))
    glow(c, x + w * 0.7, y + h * 0.3, 70, rgb("#FFF6D8"), 0.9)
    c.rectangle(x, y + h * 0.4, w, h)
    fill(c, slope(rgb("#8CCBE0"), rgb("#2F6FA6"), y + h * 0.4, y + h))
    dice = random.Random(4)
    for _ in range(40):
        a, top = dice.uniform(x, x + w), y + dice.uniform(h * 0.42, h)
        Pen(c).line([(a, top), (a + 8, top - 2), (a + 16, top)], WHITE, 1.4, 0.55)
    ship(c, x + w * 0.5, y + h * 0.64, 2.6)


GATES = {"quest": part_of(chapter("spring", "day", town_map), 180, 120, 240), "expedition": sea,
         "lore": people("#2A2560", "#8A5A96", (2, 0.72, 0.2, 0.31), (0, 0.36, 0.24, 0.34))}
FANS = {"heroes": ("#2F5DA8", people("#6FB4E8", "#3A5AA8", (3, 0.18, 0.34, 0.3), (2, 0.82, 0.32, 0.3),
                                     (0, 0.5, 0.4, 0.36))),
        "gifts": ("#C23A6B", presents), "bonds": ("#8A4E9E", bond), "tales": ("#A8362F", tales)}
BOOKS = {"main": ("#A8362F", "本編", dusk_gate),
         "heroes": ("#2F5DA8", "英傑", people("#8FC8F0", "#3A6AB8", (0, 0.5, 0.45, 0.42))),
         "festivals": ("#B5762A", "祭事", part_of(festival, 500, 0, 268)),
         "bonds": ("#4A3F7A", "絆", people("#D9A8C8", "#6A4C93", (3, 0.3, 0.5, 0.34), (1, 0.7, 0.54, 0.33)))}


PLACES = {"terrace": terrace, "crossing": crossing, "quay": quay}


def jobs():
    return dict.fromkeys(["blossom", *PLACES, *(f"gate_{name}" for name in GATES), *(f"fan_{name}" for name in FANS),
                          *(f"book_{name}" for name in BOOKS)])


def make(out, name, _):
    file = out / f"pictures/ways/{name}.png"
    if name == "blossom":
        return save(petal(2), file, twice=True)
    if name in PLACES:
        save_photo(full_screen(PLACES[name]), file)
        return
    kind, which = name.split("_", 1)
    surface, c = canvas(*{"gate": (300, 440), "fan": (260, 370), "book": (228, 400)}[kind], 2)
    if kind == "gate":
        gateway(c, 150, 420, 268, 400, lambda c, w, h: GATES[which](c, 0, 0, w, h))
        if which == "quest":
            sign = medallion(crossed, 104, rgb("#A63F38"), 0.72, 0.04)
            c.translate(150, 283)
            c.scale(0.5, 0.5)
            c.set_source_surface(sign, -sign.get_width() / 2, -sign.get_height() / 2)
            c.paint()
    elif kind == "fan":
        tone, art = FANS[which]
        fan(c, 130, 296, 228, 274, art, tone)
    else:
        cloth, words, art = BOOKS[which]
        book(c, 10, 6, 208, 384, cloth, words, art)
    save(surface, file, twice=True)
