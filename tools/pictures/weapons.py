"""What the heroes hold, drawn around the hand, pointing up."""
import math

import cairo

from palette import GOLD, WHITE, dark, light, rgb

GRIP = {"sword": 38, "spear": 130, "staff": 120, "club": 44, "pillar": 60, "pillow": 44, "stick": 40,
        "drumstick": 40}  # of the left hand, below the right one
PULL = 210  # of the bow string
CARRY = {"sword": 42, "spear": 7, "staff": 9, "bow": 16, "club": 34, "pillar": 26, "pillow": 40, "stick": 42,
         "drumstick": 60}  # usual angle
REACH = {"sword": 372, "club": 330, "spear": 440, "staff": 350, "bow": 200, "pillar": 440, "pillow": 320,
         "stick": 360, "drumstick": 220}
BLADE = {"sword": (-60, -330), "spear": (-330, -420)}  # what shines when charged
STEEL, WOOD = rgb("#DCE6F0"), rgb("#7A4B2E")


def draw_weapon(figure):
    DRAW[figure.hero.weapon](figure, figure.pen, figure.c, figure.hero)


def sword(figure, p, c, h):
    p.shape([[-9, -26], [9, -26], (14, -200), (4, -330), [-10, -372], (-14, -200)], STEEL, shade=0.3)
    p.line([(3, -40), (7, -200), (-3, -330)], light(STEEL, 0.8), 5)
    p.shape([(-30, -30), (0, -38), (30, -30), (0, -20)], GOLD, line=4)
    p.shape([[-8, -22], [8, -22], [9, 58], [-9, 58]], dark(h.trim, 0.45), line=4)
    for y in (-6, 12, 30, 48):
        p.line([(-6, y), (6, y - 8)], light(h.trim, 0.5), 4)


def spear(figure, p, c, h):
    sway = figure.sway
    p.shape([[-7, -330], [7, -330], [7, 290], [-7, 290]], WOOD, line=4)
    p.shape([[-12, -322], (-24, -372), [0, -446], (24, -372), [12, -322]], STEEL, shade=0.3)
    p.line([(0, -334), (0, -424)], light(STEEL, 0.8), 5)
    p.shape([(-15, -326), (0, -334), (15, -326), (0, -310)], GOLD, line=4)
    p.shape([[-9, -306], (-40, -270 + 6 * sway), [-30, -226 + 8 * sway], (-12, -262), [0, -290]], h.trim,
            line=4)


def staff(figure, p, c, h):
    p.shape([[-8, -250], [8, -250], [7, 290], [-7, 290]], WOOD, line=4)
    for color, width in ((dark(GOLD, 0.5), 23), (GOLD, 14)):
        c.new_path()
        c.arc(0, -304, 50, math.radians(130), math.radians(410))
        p.stroke(color, width)
    shine(c, 0, -304, 62, h.eyes, 0.9)
    p.shape([(0, -332), (22, -304), (0, -274), (-22, -304)], light(h.eyes, 0.25), line=4)
    p.line([(-8, -310), (0, -322)], WHITE, 5)
    if (charge := figure.pose["charge"]) > 0:
        shine(c, 0, -304, 70 + 80 * charge, light(h.eyes, 0.4), 0.9)


def bow(figure, p, c, h):
    pull = figure.pose["charge"]
    nock, end = 26 + PULL * pull, (28 + 22 * pull, 262 - 16 * pull)
    stave = [(end[0], -end[1]), (-18, -140), (0, 0), (-18, 140), end]
    p.line([[end[0], -end[1]], [nock, 0], list(end)], light(STEEL, 0.3), 4)
    p.line(stave, dark(WOOD, 0.6), 19)
    p.line(stave, WOOD, 11)
    for y in (-30, 30):
        p.line([(-5, y - 8), (-5, y + 8)], h.trim, 17)
    flies = 330 if figure.pose["trail"] > 200 else 0
    if flies:
        p.line([(nock - flies, 0), (nock - flies + 240, 0)], (0.93, 0.97, 1), 10, 0.5)
    if pull > 0.1 or flies:
        nock -= flies
        tip = nock - 270
        p.line([(nock, 0), (tip, 0)], dark(WOOD, 0.3), 8)
        p.shape([[tip + 8, -12], [tip - 34, 0], [tip + 8, 12]], STEEL, line=3)
        for y in (-10, 10):
            p.line([(nock - 12, 0), (nock + 6, y)], h.trim, 7)


def club(figure, p, c, h):
    iron = rgb("#5A6078")
    p.shape([[-9, -10], [9, -10], [9, 70], [-9, 70]], rgb("#8C5A3C"), line=4)
    p.shape([[-14, -8], [14, -8], (34, -190), [30, -302], (0, -318), [-30, -302], (-34, -190)], iron,
            shade=0.3)
    for row in range(6):
        for x in (-18, 0, 18) if row % 2 else (-10, 10):
            p.oval(x * (0.8 + row * 0.08), -50 - row * 45, 8, 8, dark(iron, 0.6))
            p.oval(x * (0.8 + row * 0.08), -53 - row * 45, 5, 5, light(iron, 0.6))


def pillar(figure, p, c, h):
    """Of a temple. He had counted up to this one."""
    red, stone = rgb("#B8452F"), rgb("#A8AEB8")
    p.shape([[-40, 96], [40, 96], [36, -372], [-36, -372]], red, shade=0.25, line=6)
    for y in (-330, 40):
        p.shape([[-41, y - 18], [41, y - 18], [41, y + 18], [-41, y + 18]], GOLD, line=5)
    p.shape([[-66, -366], [66, -366], (58, -410), [44, -430], [-44, -430], (-58, -410)], stone, shade=0.3, line=6)
    for x, y in ((-14, -280), (-14, -180)):  # five strokes each, as one counts
        for a, b in (((0, 0), (30, 0)), ((15, 0), (15, 56)), ((15, 28), (30, 28)), ((2, 24), (2, 56)),
                     ((-6, 56), (36, 56))):
            p.line([(x + a[0], y + a[1]), (x + b[0], y + b[1])], rgb("#FBF3DF"), 6)


def pillow(figure, p, c, h):
    """Tied around a club, so that it wakes nobody."""
    cloth = rgb("#F6EEDC")
    p.shape([[-9, -60], [9, -60], [9, 70], [-9, 70]], rgb("#8C5A3C"), line=4)
    p.shape([[-26, -56], [26, -56], (72, -110), (66, -190), (76, -270), (40, -312), (0, -300), (-40, -312),
             (-76, -270),
             (-66, -190), (-72, -110)], cloth, shade=0.25, line=6)
    for y in (-110, -258):
        p.line([(-66, y), (0, y + 12), (66, y)], rgb("#C8463C"), 12)


def stick(figure, p, c, h):
    """Of bamboo, for practice."""
    tone = rgb("#D9C27A")
    p.shape([[-10, -20], [10, -20], (12, -200), [8, -352], [-8, -352], (-12, -200)], tone, shade=0.25)
    for y in (-110, -210, -300):
        p.line([(-11, y), (11, y)], dark(tone, 0.45), 6)
    p.shape([(-26, -24), (0, -30), (26, -24), (0, -16)], rgb("#8C5A3C"), line=4)
    p.shape([[-9, -18], [9, -18], [9, 72], [-9, 72]], rgb("#F4F1FA"), line=4)


def drumstick(figure, p, c, h):
    p.shape([[-8, -140], [8, -140], [8, 66], [-8, 66]], WOOD, line=4)
    p.shape([(-40, -170), (0, -210), (40, -170), (0, -130)], rgb("#F6EEDC"), shade=0.2, line=5)


DRAW = {"sword": sword, "spear": spear, "staff": staff, "bow": bow, "club": club, "pillar": pillar, "pillow": pillow,
        "stick": stick, "drumstick": drumstick}


def shine(c, x, y, reach, color, alpha):
    paint = cairo.RadialGradient(x, y, 0, x, y, reach)
    paint.add_color_stop_rgba(0, *light(color, 0.7), alpha)
    paint.add_color_stop_rgba(0.4, *color, alpha * 0.45)
    paint.add_color_stop_rgba(1, *color, 0)
    c.set_source(paint)
    c.new_path()
    c.arc(x, y, reach, 0, 2 * math.pi)
    c.fill()
