"""Draws all the heroes side by side, for those who have no room for another one."""
from hero import Hero, sitter
from make_heroes import jobs as heroes
from palette import GOLD, GOLD_PALE, rgb
from shapes import box, canvas, fill, save, slope, stroke

WIDE, HIGH, ROWS = 440, 104, 2


def crowd(looks):
    surface, c = canvas(WIDE, HIGH, 2)
    box(c, 2, 2, WIDE - 4, HIGH - 4, 10)
    fill(c, slope(rgb("#F7C98B"), rgb("#D9786E"), 0, HIGH))
    c.save()
    box(c, 2, 2, WIDE - 4, HIGH - 4, 10)
    c.clip()
    each = (len(looks) + ROWS - 1) // ROWS
    for at, look in enumerate(looks):
        row, column = divmod(at, each)
        who = sitter(Hero.of(look))
        c.save()
        c.translate((column + 0.25 + row * 0.5) * WIDE / each, 5 + row * 42)
        c.scale(0.155, 0.155)
        c.translate(-300, -70)
        who.draw(c, {**who.calm, "face": "joy"}, "all")
        c.restore()
    c.restore()
    for width, tone in ((4, GOLD), (1.4, GOLD_PALE)):
        box(c, 2, 2, WIDE - 4, HIGH - 4, 10)
        stroke(c, tone, width)
    return surface


def jobs():
    return {"crowd": [hero["look"] for name, hero in heroes().items() if "name" in hero]}


def make(out, name, looks):
    save(crowd(looks), out / "pictures/birth/crowd.png", twice=True)
