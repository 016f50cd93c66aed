"""Draws the pictures of the header, the menus and the presents."""
import math

from furnishings import gate
from make_home import INK, NAVY, tower
from make_title import gear, lock
from motifs import chest
from palette import GOLD, GOLD_DEEP, GOLD_PALE, dark, light, rgb
from shapes import Pen, box, canvas, fill, glow, medallion, save, slope, star_path, stroke

PICTURES = "pictures/menu"


# --- a gauge, and one that runs over

def gauge(color):
    surface, c = canvas(24, 12)
    c.rectangle(0, 0, 24, 12)
    Pen(c).fill(rgb(color), shade=0.35, outline=0)
    return surface


# --- the tab at the side menu's edge

def tab(opens):
    surface, c = canvas(72, 224)
    p = Pen(c)
    p.shape([[0, 4], [40, 4], (66, 30), [68, 60], [68, 164], (66, 194), [40, 220], [0, 220]], dark(GOLD, 0.25), line=3)
    p.shape([[0, 12], [38, 12], (58, 34), [60, 62], [60, 162], (58, 190), [38, 212], [0, 212]], NAVY, line=2)
    side = 1 if opens else -1
    for shift in (-9, 9):
        x = 30 + shift
        p.line([[x - 6 * side, 94], [x + 6 * side, 112], [x - 6 * side, 130]], GOLD, 7)
    return surface


# --- the chest of presents

def trunk(p, wood):
    """Without its lid; stands on 0, 0."""
    p.shape([[-42, -46], [42, -46], [38, -2], [-38, -2]], wood, line=3)
    p.shape([[-46, -50], [46, -50], [45, -40], [-45, -40]], light(wood, 0.2), line=3)
    for x in (-30, 22):
        p.shape([[x, -50], [x + 8, -50], [x + 8, -2], [x, -2]], GOLD, line=2)
    p.shape([[-10, -46], [10, -46], [10, -24], [-10, -24]], GOLD, line=3)
    p.oval(0, -35, 3.6, 4.6, INK)


def closed(p):
    wood = rgb("#A0622F")
    p.oval(0, -2, 50, 7, INK, 0.4)
    trunk(p, wood)
    p.shape([[-47, -46], (-48, -68), [-38, -80], [38, -80], (48, -68), [47, -46]], light(wood, 0.12), line=3)
    for y in (-68, -58):
        p.line([(-44, y), (44, y)], dark(wood, 0.3), 1.4, 0.7)
    for x in (-30, 22):
        p.shape([[x, -80], [x + 8, -80], [x + 8, -46], [x, -46]], GOLD, line=2)
    p.shape([[-8, -58], [8, -58], [8, -38], [-8, -38]], light(GOLD, 0.2), line=2.4)


def opened(p):
    """What it brings shines out of it."""
    wood = rgb("#A0622F")
    p.shape([[-44, -46], (-46, -78), [-34, -88], [34, -88], (46, -78), [44, -46]], dark(wood, 0.35), line=3)
    p.shape([[-36, -48], (-38, -72), [-30, -80], [30, -80], (38, -72), [36, -48]], dark(wood, 0.62), line=2)
    for x in (-28, 20):
        p.shape([[x, -88], [x + 8, -88], [x + 8, -48], [x, -48]], dark(GOLD, 0.15), line=2)
    glow(p.c, 0, -48, 56, rgb("#FFE6A0"), 0.95)
    for x, y, size, tone in ((-23, -50, 9, "#F2C14E"), (-5, -54, 11, "#A85BE8"), (15, -51, 10, "#6CC7E8"),
                             (29, -48, 7, "#F2C14E"), (-34, -47, 6, "#F2685A")):
        p.oval(x, y, size + 1.6, size + 1.6, dark(rgb(tone), 0.55))
        p.oval(x, y, size, size, rgb(tone))
        p.oval(x - size * 0.3, y - size * 0.35, size * 0.32, size * 0.22, (1, 1, 1), 0.9)
    trunk(p, wood)
    for x, y, size in ((40, -82, 9), (-46, -70, 7), (48, -28, 6), (-50, -14, 5)):
        star_path(p.c, x, y, size, 0.22)
        fill(p.c, rgb("#FFF6DC"))


def presents(draw):
    surface, c = canvas(240, 240, 2)
    c.translate(120, 206)
    c.scale(2, 2)
    draw(Pen(c))
    return surface


def ring():
    """Around a round button that something waits behind."""
    surface, c = canvas(260, 260)
    glow(c, 130, 130, 130, rgb("#FFD760"), 0.95)
    for width, tone, alpha in ((66, "#FFD760", 0.2), (48, "#FFD760", 0.35), (24, "#D9791E", 1),
                               (16, "#FFD760", 1), (6, "#FFFBE8", 1)):
        c.new_path()
        c.arc(130, 130, 92, 0, 2 * math.pi)
        stroke(c, rgb(tone), width, alpha)
    return surface


# --- the scroll on which the player's deeds are written

def roller():
    surface, c = canvas(28, 568, 2)
    for x, y, w, h, tones in ((6, 14, 16, 540, ("#8A5038", "#3E2028")), (3, 2, 22, 16, (GOLD_PALE, GOLD_DEEP)),
                              (3, 550, 22, 16, (GOLD_PALE, GOLD_DEEP)), (5, 22, 18, 5, (GOLD_PALE, GOLD_DEEP)),
                              (5, 541, 18, 5, (GOLD_PALE, GOLD_DEEP))):
        box(c, x - 1.5, y - 1.5, w + 3, h + 3, 5)
        fill(c, INK)
        box(c, x, y, w, h, 4)
        above, below = (rgb(tone) if isinstance(tone, str) else tone for tone in tones)
        fill(c, slope(above, below, y, y + h))
        box(c, x + w * 0.2, y + 1, w * 0.2, h - 2, 2)
        fill(c, (1, 1, 1), 0.28)
    return surface


def weave():
    """The border of its cloth."""
    surface, c = canvas(944, 18, 2)
    c.rectangle(0, 0, 944, 18)
    fill(c, slope(rgb("#3F5AA8"), rgb("#24346E"), 0, 18))
    for x in range(9, 944, 18):
        c.new_path()
        for dx, dy in ((0, -5), (7, 0), (0, 5), (-7, 0)):
            c.line_to(x + dx, 9 + dy)
        c.close_path()
        stroke(c, GOLD_PALE, 1.2, 0.6)
    for y in (0, 15.5):
        c.rectangle(0, y, 944, 2.5)
        fill(c, GOLD)
    return surface


def menus(out):
    save(presents(opened), out / PICTURES / "presents.png", twice=True)
    save(presents(closed), out / PICTURES / "presents_closed.png", twice=True)
    save(ring(), out / PICTURES / "ring.png")
    save(roller(), out / PICTURES / "roller.png", twice=True)
    save(weave(), out / PICTURES / "weave.png", twice=True)
    for name, motif, scale in (("tool", lambda p: chest(p, rgb("#A0622F"), GOLD), 0.62), ("setting", gear, 0.7),
                                ("home", lambda p: gate(p, rgb("#C8463C")), 0.72)):
        save(medallion(motif, 92, NAVY, scale, 0.04), out / PICTURES / f"{name}.png")
    save(medallion(tower, 92, rgb("#5A6270"), 0.64, 0.08), out / PICTURES / "castle_closed.png")
    surface, c = canvas(72, 72)
    c.translate(4, 2)
    c.scale(0.64, 0.68)
    lock(Pen(c))
    save(surface, out / PICTURES / "lock.png")
    save(gauge("#6CC7E8"), out / PICTURES / "gauge.png")
    save(gauge("#F2994A"), out / PICTURES / "gauge_full.png")
    save(tab(True), out / PICTURES / "tab_closed.png")
    save(tab(False), out / PICTURES / "tab_open.png")


def jobs():
    return {"menus": None}


def make(out, name, _):
    menus(out)
