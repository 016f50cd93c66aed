"""Draws the pictures of the header and the menus."""
from held import HELD
from make_home import INK, NAVY, RED, tower
from make_title import gear, lock
from palette import GOLD, dark, light, rgb
from shapes import Pen, canvas, medallion, save

PICTURES = "pictures/menu"


# --- what the player holds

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
