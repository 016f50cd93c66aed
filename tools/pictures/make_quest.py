"""Draws what lies on the quest map: the flag at the chosen stage, the beam that plaques hang from."""
import math
import random

from make_lettering import lettering
from marks import picture
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, VERMILION, WHITE, dark, rgb
from shapes import Pen, box, canvas, ellipse, fill, glow, save, slope, stroke

FOLDER = "pictures/quest"


def flag():
    surface, c = canvas(80, 100, 2)
    c.save()
    c.translate(34, 88)
    c.scale(1, 0.36)
    glow(c, 0, 0, 32, rgb("#FFF3B0"), 0.8)
    c.restore()
    for reach in (22, 14):
        ellipse(c, 34, 88, reach, reach * 0.36)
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


def place(top="#1D2660"):
    """Where a hero of the deck stands."""
    def draw():
        surface, c = canvas(102, 46, 2)
        c.scale(1, 0.4)
        for drop, reach, tone in ((14, 50, INK), (10, 49, GOLD_DEEP), (0, 49, GOLD_DEEP), (0, 45, rgb(top))):
            c.arc(51, 51 + drop, reach, 0, 7)
            fill(c, tone)
        return surface
    return draw


def place_light():
    surface, c = canvas(118, 54, 2)
    c.scale(1, 0.42)
    for ring in range(8):
        c.arc(59, 59, 57 - ring, 0, 7)
        stroke(c, rgb("#9FE0FF"), 2, 0.12 + 0.06 * ring)
    return surface


def fire():
    """Behind the button that sends a deck off; highest in its middle."""
    surface, c = canvas(320, 56, 2)
    p = Pen(c)
    for tone, tall, wide in (("#B8321F", 1, 1), ("#E8682E", 0.74, 0.8), ("#FFA940", 0.5, 0.62), ("#FFE6A0", 0.28, 0.44)):
        dice = random.Random(5)
        for i in range(13):
            x = 10 + i * 25 + dice.uniform(-5, 5)
            high = 56 * (1 - abs(x - 160) / 290) * dice.uniform(0.62, 1) * tall
            half, lean = dice.uniform(29, 36) * wide, dice.uniform(-7, 9) * tall
            p.shape([[x - half, 64], (x - half * 0.92, 56 - high * 0.16), (x - half * 0.24 + lean * 0.3, 56 - high * 0.52),
                     [x + lean, 56 - high], (x + half * 0.48 + lean * 0.4, 56 - high * 0.5),
                     (x + half * 0.92, 56 - high * 0.14), [x + half, 64]], rgb(tone), outline=0)
    for _ in range(18):
        c.arc(dice.uniform(20, 300), dice.uniform(2, 24), dice.uniform(0.7, 1.7), 0, 7)
        fill(c, GOLD_PALE, 0.9)
    return surface


def boat():
    surface, c = canvas(24, 24, 2)
    c.scale(0.24, 0.24)
    p = Pen(c)
    p.line([[50, 10], [50, 70]], GOLD_PALE, 6)
    p.shape([[54, 14], (78, 34), [80, 58], [54, 58]], rgb("#F7F4EC"), line=4)
    p.shape([[10, 66], [90, 66], (74, 88), (26, 88)], rgb("#B5734A"), line=4)
    return surface


def ship_sail():
    """What stands on the deck of the ship that comes home, behind the crew."""
    surface, c = canvas(540, 360, 2)
    p = Pen(c)
    for foot in (38, 502):
        p.line([[270, 20], [foot, 352]], INK, 2.4)
    p.shape([[258, 4], [282, 4], [282, 352], [258, 352]], rgb("#5C3A2C"), line=3)
    p.shape([[104, 36], [436, 36], (452, 150), [440, 296], (270, 274), [100, 296], (88, 150)], rgb("#F3EBD8"), line=3)
    p.shape([[100, 262], (270, 240), [440, 262], [440, 296], (270, 274), [100, 296]], VERMILION, line=3)
    for x in range(150, 430, 48):
        p.line([[x, 40], [x + (x - 270) * 0.03, 256]], rgb("#D9CDB2"), 2)
    p.shape([[92, 24], [448, 24], [448, 40], [92, 40]], rgb("#7A4B34"), line=3)
    return surface


def ship_hull():
    surface, c = canvas(560, 170, 2)
    p = Pen(c)
    p.shape([[10, 4], (36, 62), [70, 70], [490, 70], (524, 62), [550, 4], (540, 112), [488, 152], [72, 152], (20, 112)],
            rgb("#8A5138"), line=4)
    p.shape([[26, 84], [534, 84], [530, 102], [30, 102]], VERMILION, line=2)
    for y in (84, 102):
        p.line([[28, y], [532, y]], GOLD, 3)
    for x in range(70, 520, 60):
        p.oval(x, 93, 5, 5, GOLD_PALE)
    p.line([[48, 126], [512, 126]], rgb("#6B3A28"), 3)
    for x in range(40, 530, 34):
        p.oval(x, 154 + x % 3 * 2, 22, 8, rgb("#EEF4FF"))
    return surface


def stake():
    surface, c = canvas(48, 48, 2)
    for reach, tone in ((23, INK), (22, GOLD), (19, INK)):
        c.arc(24, 24, reach, 0, 7)
        fill(c, tone)
    jewel = picture("jewel", "2", 96)
    c.translate(7, 7)
    c.scale(34 / jewel.get_width(), 34 / jewel.get_height())
    c.set_source_surface(jewel)
    c.paint()
    return surface


def burst():
    """Tells that somebody of the deck helps more than usual."""
    surface, c = canvas(120, 108, 2)
    glow(c, 60, 54, 60, GOLD, 0.5)
    points = []
    for k in range(36):
        far = 1 if k % 2 else 0.86
        points.append([60 + 56 * far * math.cos(k * math.pi / 18), 54 + 50 * far * math.sin(k * math.pi / 18)])
    Pen(c).shape(points, rgb("#F7C56B"), line=2.6)
    return surface


def result(words, edge, *tones):
    """How an expedition went."""
    def draw():
        surface, c = canvas(460, 200, 2)
        drawn = lettering(words, 112, tuple(map(rgb, tones)), ((34, rgb("#FFF4DC")), (22, rgb(edge))), slant=0.1)
        wide, high = drawn.get_width(), drawn.get_height()
        c.translate(230, 100)
        c.rotate(-0.05)
        size = min(0.5, 456 / wide, 196 / high)
        c.scale(size, size)
        c.set_source_surface(drawn, -wide / 2, -high / 2)
        c.paint()
        return surface
    return draw


PICTURES = {"result_1": result("失敗", "#26325E", "#E6EEFF", "#7F93C4"), "result_2": result("成功", "#7A2E12", "#FFF3C4", "#F0A23A"),
            "result_3": result("大成功", "#9E1F1C", "#FFF3C4", "#F2B23A"), "flag": flag, "beam": beam, "strings": strings, "place": place(), "place_chosen": place("#9A5E1E"),
            "place_barred": place("#7A2330"),
            "place_light": place_light, "fire": fire, "boat": boat, "ship_sail": ship_sail,
            "ship_hull": ship_hull,
            "stake": stake, "burst": burst}


def jobs():
    return dict.fromkeys(PICTURES)


def make(out, name, _):
    save(PICTURES[name](), out / f"{FOLDER}/{name}.png", twice=True)
