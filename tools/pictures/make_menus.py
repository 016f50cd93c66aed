"""Draws the pictures of the header and the menus."""
from make_home import INK, NAVY, RED, crossed, tower
from make_title import gear, lock
from palette import GOLD, dark, light, rgb
from shapes import Pen, canvas, medallion, save
from things import crystal

PICTURES = "pictures/menu"


# --- what the player holds: motifs on 100 x 100

def coin(p, tone):
    p.oval(50, 50, 45, 45, dark(tone, 0.65))
    p.oval(50, 50, 40, 40, tone)
    p.oval(50, 50, 32, 32, dark(tone, 0.25))
    p.oval(50, 50, 29, 29, light(tone, 0.25))


def money(p):
    coin(p, GOLD)
    p.shape([[38, 38], [62, 38], [62, 62], [38, 62]], dark(GOLD, 0.65), outline=0.7, line=4)
    for x, y, width, height in ((50, 27, 5, 8), (50, 73, 5, 8), (27, 50, 8, 5), (73, 50, 8, 5)):
        p.oval(x, y, width / 2, height / 2, dark(GOLD, 0.5))


def battle_coin(p):
    coin(p, rgb("#C3CEDB"))
    p.c.save()
    p.c.translate(50, 51)
    p.c.scale(0.56, 0.56)
    p.c.translate(-50, -50)
    crossed(p)
    p.c.restore()


def magic(p):
    """Beads on a string."""
    p.line([(50, 12), (20, 34), (22, 74), (50, 90), (78, 74), (80, 34), (50, 12)], rgb("#EAD7FF"), 4)
    for x, y, size in ((50, 14, 12), (18, 36, 14), (82, 36, 14), (20, 72, 15), (80, 72, 15), (50, 82, 19)):
        tone = rgb("#A45BE8")
        p.oval(x, y, size + 2, size + 2, dark(tone, 0.6))
        p.oval(x, y, size - 1, size - 1, tone)
        p.oval(x, y + size * 0.35, size * 0.6, size * 0.4, light(tone, 0.35), 0.8)
        p.oval(x - size * 0.3, y - size * 0.35, size * 0.28, size * 0.2, (1, 1, 1), 0.95)


def mochi(p):
    white = rgb("#FBF8F0")
    p.shape([(50, 54), (90, 68), (84, 90), (16, 90), (10, 68)], white, shade=0.2, line=5)
    p.shape([(50, 28), (80, 42), (74, 62), (26, 62), (20, 42)], white, shade=0.2, line=5)
    p.oval(50, 24, 14, 13, dark(rgb("#F08A3C"), 0.5))
    p.oval(50, 24, 10, 9, rgb("#F08A3C"))
    p.line([(52, 14), (62, 8)], rgb("#4FA36B"), 6)


def sake(p):
    clay = rgb("#F1E7D6")
    p.shape([[30, 8], [50, 8], (48, 26), (68, 52), (64, 84), [54, 94], [26, 94], (16, 84), (12, 52), (32, 26)], clay,
            line=5)
    p.line([(14, 56), (40, 62), (66, 56)], rgb("#3E6FA8"), 7)
    p.shape([[66, 70], [96, 70], (92, 92), [84, 95], [76, 95], (70, 92)], clay, line=5)


def dog(p):
    """A toy dog of paper."""
    white = rgb("#FBF8F0")
    p.shape([[24, 92], (22, 62), (40, 46), (72, 48), (86, 62), [86, 92], [70, 92], (62, 80), (48, 80), [42, 92]], white,
            line=5)
    p.line([(84, 58), (94, 46), (86, 38)], dark(white, 0.55), 6)
    p.shape([[16, 10], (28, 8), (38, 16), (50, 8), [62, 10], (62, 40), (38, 58), (14, 40)], white, line=5)
    for x in (29, 48):
        p.oval(x, 33, 4.5, 5.5, INK)
    p.oval(38, 43, 4, 3, INK)
    p.line([(24, 58), (40, 64), (58, 58)], RED, 9)
    p.oval(41, 68, 7, 7, GOLD)


HELD = {"money": money, "battle_coin": battle_coin, "magic": magic, "resource_1": mochi, "resource_2": sake,
        "resource_3": crystal, "resource_4": dog}


def held(out):
    for name, motif in HELD.items():
        surface, c = canvas(64, 64)
        c.translate(2, 2)
        c.scale(0.6, 0.6)
        motif(Pen(c))
        save(surface, out / PICTURES / f"{name}.png")


# --- medallions beside those of the home screen

def chest(p):
    wood = rgb("#A0622F")
    p.shape([[10, 44], [90, 44], [86, 88], [14, 88]], wood, line=3)
    p.shape([[8, 46], (14, 20), [30, 12], [70, 12], (86, 20), [92, 46]], light(wood, 0.15), line=3)
    for x in (20, 72):
        p.shape([[x, 13], [x + 8, 13], [x + 8, 87], [x, 87]], GOLD, line=2)
    p.shape([[40, 36], [60, 36], [60, 60], [40, 60]], GOLD, line=3)
    p.oval(50, 48, 4, 5, INK)


def shrine(p):
    for x in (24, 66):
        p.shape([[x + 1, 34], [x + 9, 34], [x + 10, 90], [x, 90]], RED, line=3)
    p.shape([[14, 46], [86, 46], [86, 55], [14, 55]], RED, line=3)
    p.shape([[45, 34], [55, 34], [55, 47], [45, 47]], GOLD, line=2)
    p.shape([[2, 14], (50, 22), [98, 14], [92, 34], (50, 37), [8, 34]], RED, line=3)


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


def menus(out):
    held(out)
    for name, motif, scale in (("tool", chest, 0.62), ("setting", gear, 0.7), ("home", shrine, 0.72)):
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
