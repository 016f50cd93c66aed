"""Draws what lies on the quest map: the flag at the chosen stage, the beam that plaques hang from."""
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, VERMILION, WHITE, dark, rgb
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke

FOLDER = "pictures/quest"


def flag():
    surface, c = canvas(80, 100, 2)
    glow(c, 34, 88, 30, rgb("#FFF3B0"), 0.8)
    for reach in (22, 14):
        c.save()
        c.translate(34, 88)
        c.scale(1, 0.36)
        c.arc(0, 0, reach, 0, 7)
        c.restore()
        stroke(c, VERMILION, 2.2)
    p = Pen(c)
    p.line([[34, 8], [34, 88]], INK, 5)
    p.line([[34, 8], [34, 88]], GOLD, 2.6)
    p.oval(34, 6, 4, 4, GOLD_PALE)
    p.shape([[36, 12], (52, 16), [72, 11], [70, 44], (54, 48), [36, 45]], VERMILION, line=2.4)
    for reach, tone in ((10, WHITE), (6.6, VERMILION), (3.4, WHITE)):
        c.arc(54, 29, reach, 0, 7)
        fill(c, tone)
    return surface


def beam():
    surface, c = canvas(96, 24, 2)
    box(c, 8, 5, 80, 15, 3)
    fill(c, INK)
    box(c, 9, 6, 78, 12, 2)
    fill(c, slope(rgb("#5A3350"), rgb("#2C1830"), 6, 18))
    for x in (1, 79):
        box(c, x, 1, 16, 22, 4)
        fill(c, INK)
        box(c, x + 1, 2, 14, 20, 3)
        fill(c, slope(GOLD_PALE, GOLD_DEEP, 2, 22))
        box(c, x + 4, 5, 8, 14, 2)
        stroke(c, dark(GOLD_DEEP, 0.2), 1.2)
    return surface


def strings():
    """Two cords from the beam to a plaque."""
    surface, c = canvas(72, 14, 2)
    for x in (20, 52):
        c.rectangle(x - 1.5, 0, 3, 14)
        fill(c, INK)
        c.rectangle(x - 0.8, 0, 1.6, 14)
        fill(c, VERMILION)
    return surface


PICTURES = {"flag": flag, "beam": beam, "strings": strings}


def jobs():
    return dict.fromkeys(PICTURES)


def make(out, name, _):
    save(PICTURES[name](), out / f"{FOLDER}/{name}.png", twice=True)
