"""Draws the castle of a hundred floors: its storeys by night, the roofs from which one looks back, the digits of a
floor that is won."""
import math
import random

import cairo

from figure import Figure, Hero
from foxes import fox
from make_bonds import sky_lamp
from make_enemies import jobs as spirits
from make_halls import castle
from make_lettering import lettering
from motions import FOX, LANTERN, ONI
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, SERIF, dark, light, rgb
from places import mist
from scenery import HIGH, WIDE, gradient, moon, pagoda, ridge, stars
from shapes import Pen, box, canvas, ellipse, fill, glow, save, slope, stroke, text
from spirits import Lantern
from suns import rays

MIDDLE, TOP, PITCH, REACH = 224, 92, 72, 176  # where the storeys stand on the screen
AHEAD, NOW, CLEARED = 0, 1, 2


def wall(c, top, state):
    half = 132
    above, bottom = top + 20, top + PITCH
    base = (rgb("#8490C4"), rgb("#C98A4A"), rgb("#6C6E7C"))[state]
    c.rectangle(MIDDLE - half, above, 2 * half, bottom - above)
    fill(c, slope(dark(base, 0.62), base, above - 4, bottom))
    if state == NOW:
        c.rectangle(MIDDLE - half, above, 2 * half, bottom - above)
        fill(c, slope((1, 0.78, 0.38, 0.25), (1, 0.72, 0.3, 0.6), above, bottom))
    shade = cairo.LinearGradient(MIDDLE - half, 0, MIDDLE + half, 0)
    for at, color in ((0, (0, 0, 0.08, 0.35)), (0.5, (0, 0, 0.08, 0)), (1, (1, 0.9, 0.72, 0.16))):
        shade.add_color_stop_rgba(at, *color)
    c.rectangle(MIDDLE - half, above, 2 * half, bottom - above)
    fill(c, shade)
    glass = (("#1A2148", "#141A3A"), ("#FFF2B8", "#FFB84A"), ("#8A7A6A", "#6A5A52"))[state]
    for x in (-119, -92, 72, 99):
        x += MIDDLE
        c.rectangle(x - 1, above + 12, 22, 28)
        fill(c, INK, 0.8)
        c.rectangle(x, above + 13, 20, 26)
        fill(c, slope(rgb(glass[0]), rgb(glass[1]), above + 12, above + 40))
        for bar in (5, 10, 15):
            c.rectangle(x + bar - 0.6, above + 13, 1.2, 26)
        c.rectangle(x, above + 25, 20, 1.2)
        fill(c, INK, 0.55)
    wood = dark(rgb("#8A3A36"), 0.2 if state == NOW else 0.5)
    for x, y, wide, high in ((-half, above, 8, bottom - above), (half - 8, above, 8, bottom - above),
                             (-half - 8, bottom - 5, 2 * half + 16, 5)):
        c.rectangle(MIDDLE + x, y, wide, high)
        fill(c, wood)


def eaves(c, top, state):
    high, y = 28, top + 22
    above, below = (("#34508A", "#182548"), ("#4A74B4", "#22386C"), ("#3A4468", "#1C2238"))[state]
    left, right = MIDDLE - REACH, MIDDLE + REACH
    c.new_path()
    c.move_to(left - 4, y - 10)
    c.curve_to(left + 16, y - 3, MIDDLE - 150, y - 10, MIDDLE - 128, y - high)
    c.line_to(MIDDLE + 128, y - high)
    c.curve_to(MIDDLE + 150, y - 10, right - 16, y - 3, right + 4, y - 10)
    c.curve_to(right - 14, y + 5, right - 40, y + 5, MIDDLE + 120, y + 4)
    c.line_to(MIDDLE - 120, y + 4)
    c.curve_to(left + 40, y + 5, left + 14, y + 5, left - 4, y - 10)
    c.close_path()
    c.set_source(slope(rgb(above), rgb(below), y - high, y + 4))
    c.fill_preserve()
    stroke(c, rgb("#0C1230"), 2)
    c.save()
    c.rectangle(left, y - high, REACH * 2, high)
    c.clip()
    for i in range(-14, 15):
        c.move_to(MIDDLE + i * 9.4, y - high + 1)
        c.line_to(MIDDLE + i * 12, y + 1)
        stroke(c, rgb("#0C1230"), 1, 0.35)
    c.restore()
    c.new_path()
    c.move_to(left + 2, y - 5)
    c.curve_to(left + 22, y + 2, MIDDLE - 130, y + 1, MIDDLE - 110, y + 1)
    c.line_to(MIDDLE + 110, y + 1)
    c.curve_to(MIDDLE + 130, y + 1, right - 22, y + 2, right - 2, y - 5)
    stroke(c, GOLD if state == NOW else rgb("#8A7448"), 2, 0.95 if state == NOW else 0.7)
    for x in (left + 10, right - 10):
        c.move_to(x, y + 1)
        c.line_to(x, y + 8)
        stroke(c, INK, 1.4)
        if state == NOW:
            glow(c, x, y + 18, 26, rgb("#FFC56B"), 0.8)
        Pen(c).shape([(x, y + 8), (x + 8, y + 17), (x, y + 27), (x - 8, y + 17)],
                     rgb(("#4A4A68", "#FFB650", "#C9843C")[state]), line=1.6)


def storey(state):
    surface, c = canvas(368, 84, 2)
    c.translate(184 - MIDDLE, 8 - TOP)
    wall(c, TOP, state)
    eaves(c, TOP, state)
    return surface


def night():
    """Where the castle stands. It goes on above and below the storeys that a list shows."""
    surface, c = canvas(WIDE, HIGH, 2)
    gradient(c, ((0, "#070A20"), (0.35, "#141C4C"), (0.66, "#343A7C"), (0.86, "#6A5A96"), (1, "#8A6E9E")))
    stars(c, 230, 420, 7)
    moon(c, 452, 176, 92)
    ridge(c, 520, 120, "#4A4A8A", 9)
    ridge(c, 552, 70, "#34376E", 21)
    for x, ground, wide, floors, tone in ((456, 552, 84, 4, "#141838"), (526, 562, 62, 3, "#12152F")):
        pagoda(c, x, ground, wide, floors, rgb(tone), rgb("#FFD98A"))
    for x, y, rx, ry, alpha in ((380, 214, 150, 12, 0.5), (510, 238, 90, 9, 0.45), (540, 120, 70, 7, 0.3)):
        mist(c, x, y, rx, ry, rgb("#C9B8E0"), alpha)
    for at in range(-2, 8):
        wall(c, TOP + at * PITCH, AHEAD)
    for at in range(7, -3, -1):
        eaves(c, TOP + at * PITCH, AHEAD)
    return surface


def clouds():
    surface, c = canvas(WIDE, 96)
    for x, y, rx, ry, alpha in ((60, 100, 340, 60, 0.75), (330, 106, 380, 60, 0.8), (620, 106, 420, 54, 0.7),
                                (950, 106, 300, 54, 0.7)):
        mist(c, x, y, rx, ry, rgb("#7C78B4"), alpha)
    return surface


def roof(c, x, y, wide, high):
    half = wide / 2
    c.new_path()
    c.move_to(x - half, y + 20)
    c.curve_to(x - half * 0.6, y - high * 0.36, x - half * 0.42, y - high * 0.9, x - half * 0.34, y - high)
    c.line_to(x + half * 0.34, y - high)
    c.curve_to(x + half * 0.42, y - high * 0.9, x + half * 0.6, y - high * 0.36, x + half, y + 20)
    c.close_path()
    c.set_source(slope(rgb("#42609C"), rgb("#18224C"), y - high, y + 10))
    c.fill_preserve()
    c.save()
    c.clip()
    for i in range(-34, 35):
        c.move_to(x + i * 13, y - high)
        c.line_to(x + i * 30, y + 20)
        stroke(c, rgb("#0C1230"), 2.4, 0.4)
    c.restore()


# The higher one comes, the later the night: at the top it is morning.
SKIES = {1: ("#0C1238", "#232A6A", "#4A4690", "#8A6AA0", "#C89AA8"),
         2: ("#0E1644", "#2C3A7C", "#5C4C98", "#B06A98", "#F0A8A0"),
         3: ("#121A4E", "#3A3C86", "#A0648E", "#F0A27C", "#FFD9A0"),
         4: ("#2A4A9E", "#5A7CC8", "#E0A0A8", "#FFD08A", "#FFF0C0")}
HALLS = {1: None, 2: "#8E9CFF", 3: "#FFB8C8", 4: "#FFE0A8"}


def hall(hour):
    surface, c = canvas(WIDE, HIGH, 2)
    castle(c)
    if HALLS[hour]:
        c.set_operator(cairo.OPERATOR_MULTIPLY)
        c.set_source_rgb(*rgb(HALLS[hour]))
        c.paint()
    return surface


def heights(hour):
    """Above the clouds, seen from the roof of the storey that was just won."""
    surface, c = canvas(WIDE, HIGH, 2)
    gradient(c, tuple(zip((0, 0.3, 0.55, 0.74, 1), SKIES[hour])))
    stars(c, 170 if hour < 4 else 30, 230, 11)
    rays(c, 512, 132, 620, rgb("#FFE4A0"), 0.34)
    glow(c, 512, 140, 380, rgb("#FFD27A"), 0.55)
    for x, y, rx, ry, alpha in ((120, 300, 260, 30, 0.5), (900, 280, 280, 34, 0.5), (60, 390, 240, 36, 0.6),
                                (980, 380, 260, 40, 0.6)):
        mist(c, x, y, rx, ry, rgb("#FFE0C8"), alpha)
    for x, ground, wide, floors in ((930, 424, 62, 4), (112, 420, 50, 3)):
        pagoda(c, x, ground, wide, floors, rgb("#4A3468"), rgb("#FFE6A8"))
    for x, y, rx, ry, alpha in ((220, 430, 300, 34, 0.75), (790, 424, 320, 32, 0.75), (512, 450, 520, 40, 0.6)):
        mist(c, x, y, rx, ry, rgb("#FFD9C2"), alpha)
    roof(c, 512, 566, 1500, 78)
    return surface


def amulet(p):
    red, cream = rgb("#C8463C"), rgb("#F7EBD0")
    p.line([(50, 2), (38, 14), (50, 24), (62, 14), (50, 2)], cream, 6)
    p.shape([[30, 26], [70, 26], [84, 42], [82, 92], [18, 92], [16, 42]], red, line=4)
    p.shape([[34, 44], [66, 44], [66, 84], [34, 84]], cream, line=3)
    p.line([(50, 50), (50, 78)], red, 6)
    for y in (58, 70):
        p.line([(40, y), (60, y)], red, 5)
    for x in (26, 74):
        p.oval(x, 36, 4, 4, GOLD)


def thing(motif, size=128):
    surface, c = canvas(100, 100, size / 100)
    motif(Pen(c))
    return surface


def banner(words):
    surface, c = canvas(260, 64, 2)
    p, red, x, y, wide, high = Pen(c), rgb("#C43C32"), 130, 28, 168, 46
    for side in (-1, 1):
        at = x + side * wide / 2
        p.shape([[at - side * 22, y - high / 2 + 9], [at + side * 34, y - high / 2 + 9], [at + side * 18, y + 9],
                 [at + side * 34, y + high / 2 + 9], [at - side * 22, y + high / 2 + 9]], dark(red, 0.35), line=2)
    for grow, paint in ((1.5, INK), (0, slope(GOLD_PALE, GOLD_DEEP, y - high / 2, y + high / 2)),
                        (-2, slope(light(red, 0.12), dark(red, 0.3), y - high / 2, y + high / 2))):
        box(c, x - wide / 2 - grow, y - high / 2 - grow, wide + 2 * grow, high + 2 * grow, 6 + grow / 2)
        fill(c, paint)
    text(c, words, x, y - 1, 30, (1, 0.98, 0.9), 0.5, True, SERIF)
    return surface


def gate():
    """Shut for tonight."""
    surface, c = canvas(448, 152, 2)
    box(c, 1, 1, 446, 150, 10)
    c.clip()
    c.rectangle(0, 0, 448, 152)
    fill(c, slope(rgb("#141C4C"), rgb("#4A4C8E"), 0, 152))
    glow(c, 82, 50, 70, rgb("#FFE9C0"), 0.5)
    Pen(c).oval(82, 50, 22, 22, rgb("#FFF3D0"))
    c.rectangle(0, 92, 448, 60)
    fill(c, slope(rgb("#D8D4E4"), rgb("#8E8CB4"), 92, 152))
    p = Pen(c)
    p.shape([[112, 46], [152, 14], [296, 14], [336, 46], [300, 52], [148, 52]], rgb("#34568A"), line=3)
    p.shape([[150, 52], [298, 52], [298, 142], [150, 142]], rgb("#8E2F2C"), line=3)
    for x in (160, 227):
        p.shape([[x, 60], [x + 62, 60], [x + 62, 142], [x, 142]], rgb("#B5443A"), line=3)
        for row in range(4):
            for column in range(4):
                p.oval(x + 10 + column * 14, 72 + row * 18, 2.6, 2.6, GOLD)
    p.shape([[176, 96], [272, 96], [272, 106], [176, 106]], GOLD, line=2)
    for x in (128, 320):
        glow(c, x, 84, 34, rgb("#FFC56B"), 0.8)
        p.shape([[x - 9, 72], [x + 9, 72], [x + 7, 96], [x - 7, 96]], rgb("#FFDB8A"), line=2)
    return surface


def framed(c, wide, high):
    box(c, 1, 1, wide - 2, high - 2, 10)
    stroke(c, GOLD_DEEP, 1.5)


def dawn():
    """The crew is well again."""
    surface, c = canvas(416, 152, 2)
    box(c, 1, 1, 414, 150, 10)
    c.clip()
    gradient(c, ((0, "#5A8FD0"), (0.55, "#FFD9A8"), (1, "#FFB98A")), 152)
    rays(c, 208, 152, 300, rgb("#FFFAD0"), 0.75, 20)
    glow(c, 208, 152, 170, rgb("#FFF3C0"), 1)
    pagoda(c, 84, 172, 32, 3, rgb("#C08A8E"), rgb("#FFF3C8"))
    pagoda(c, 208, 162, 64, 5, rgb("#B5493A"), rgb("#FFF3C8"))
    for x, y, rx in ((66, 144, 125), (333, 149, 140), (208, 155, 208)):
        mist(c, x, y, rx, 20, rgb("#FFF2F5"), 0.85)
    c.reset_clip()
    framed(c, 416, 152)
    return surface


def climb(page):
    """What the castle's rules tell: from storey to storey, the storeys' powers, a new week."""
    surface, c = canvas(264, 344, 2)
    box(c, 1, 1, 262, 342, 8)
    c.clip()
    high = (("#1A2258", "#7A5AA0"), ("#141C4C", "#4A4C8E"), ("#5A8FD0", "#FFD9A8"))[page - 1]
    gradient(c, ((0, high[0]), (1, high[1])), 344)
    p = Pen(c)
    if page == 3:
        rays(c, 132, 300, 380, rgb("#FFFAD0"), 0.6, 20)
        glow(c, 132, 300, 200, rgb("#FFF3C0"), 0.9)
        pagoda(c, 132, 322, 150, 7, rgb("#B5493A"), rgb("#FFF3C8"))
        for x, y, rx in ((40, 316, 130), (230, 322, 130), (132, 336, 190)):
            mist(c, x, y, rx, 32, rgb("#FFF2F5"), 0.9)
    else:
        stars(c, 40, 160, 4)
        moon(c, 212, 52, 28)
        for at in range(3):
            top, lit = 14 + at * 116, at > 0 or page == 2
            p.shape([[52, top + 26], [212, top + 26], [212, top + 116], [52, top + 116]],
                    rgb("#A83C36" if lit else "#5A3A5A"), line=3)
            p.shape([[22, top + 26], (60, top + 18), [74, top], [190, top], (204, top + 18), [242, top + 26]],
                    rgb("#34508A"), line=3)
            p.shape([[64, top + 38], [200, top + 38], [200, top + 106], [64, top + 106]],
                    rgb("#FFE2A0" if lit else "#4A3A66"), line=2)
            for bar in (98, 132, 166):
                c.rectangle(bar - 1, top + 38, 2, 68)
                fill(c, INK, 0.25)
            if page == 2:
                tone = (rgb("#E2553C"), rgb("#3E8FD0"), rgb("#4FA36B"))[at]
                glow(c, 132, top + 72, 58, tone, 0.8)
                p.shape([(132, top + 42), (156, top + 78), (132, top + 100), (108, top + 78)], tone, line=3)
                p.shape([(132, top + 62), (144, top + 82), (132, top + 94), (120, top + 82)], light(tone, 0.55), line=0)
            elif at:
                p.shape([[222, top + 88], [222, top + 46], [208, top + 46], [231, top + 18], [254, top + 46],
                         [240, top + 46], [240, top + 88]], GOLD, line=2.5)
    c.reset_clip()
    framed(c, 264, 344)
    return surface


def beams():
    """Behind what was won; only light."""
    surface, c = canvas(616, 240)
    rays(c, 308, 0, 420, rgb("#FFE4A0"), 0.22, 30)
    return surface


FOES = ("30111001", Figure, ONI), ("30212002", Lantern, LANTERN), ("30312002", fox, FOX)


def foe(number, shape, motions):
    """Somebody who is in the way."""
    surface, c = canvas(900, 900, 0.48)
    c.translate(194, 0)  # figures stand further left
    look = spirits()[number]["look"]
    shape(c, Hero.of(look) if shape is Figure else look, motions["rest"], (0, 0)).draw("all")
    return surface


def stairs():
    """One leap in place of many steps."""
    surface, c = canvas(448, 168, 2)
    for i in range(10):
        high, x = 12 + i * 11, 20 + i * 40
        c.rectangle(x, 162 - high, 40, high)
        c.set_source(slope(GOLD_PALE, GOLD_DEEP, 162 - high, 162) if i == 9 else
                     slope(rgb("#6C84E0"), rgb("#2B3D8C"), 162 - high, 162))
        c.fill_preserve()
        stroke(c, INK, 2)
    c.set_line_cap(cairo.LINE_CAP_ROUND)
    c.set_dash((0.1, 11))
    c.move_to(40, 132)
    c.curve_to(120, 6, 290, -10, 386, 34)
    stroke(c, GOLD_PALE, 5)
    c.set_dash(())
    p = Pen(c)
    p.shape([[378, 22], [396, 40], [372, 46]], GOLD_PALE, line=2)
    p.line([(404, 42), (404, 8)], rgb("#8A5A34"), 4)
    p.shape([[406, 8], [434, 16], [406, 26]], rgb("#C8463C"), line=2)
    return surface


def lamp():
    """Rises past the castle."""
    surface, c = canvas(120, 120, 2)
    sky_lamp(c, 60, 60, 1)
    return surface


def ascent():
    """The castle's wall, rushing past; it fits onto itself, above and below."""
    storey = HIGH // 2
    wall, c = canvas(WIDE, storey)
    c.rectangle(0, 0, WIDE, storey)
    fill(c, rgb("#1E1C50"))
    p = Pen(c)
    c.rectangle(0, 70, WIDE, storey - 70)
    fill(c, rgb("#8E343A"))
    for x in range(-47, WIDE, 160):
        p.shape([[x, 132], [x + 134, 132], [x + 134, 256], [x, 256]], rgb("#FFE09A"), line=3)
    c.rectangle(0, 14, WIDE, 82)
    fill(c, slope(rgb("#5468A8"), rgb("#27336A"), 14, 96))
    for x in range(-10, WIDE, 36):  # tiles
        c.rectangle(x, 14, 5, 76)
        fill(c, INK, 0.35)
    c.rectangle(0, 88, WIDE, 12)
    fill(c, rgb("#F2C14E"))
    # so fast that only its colours are left
    surface, c = canvas(WIDE, HIGH)
    pattern = cairo.SurfacePattern(wall)
    pattern.set_extend(cairo.EXTEND_REPEAT)
    for step in range(18):
        pattern.set_matrix(cairo.Matrix(y0=step * 2.4))
        c.set_source(pattern)
        c.paint_with_alpha(1 / (step + 1))
    return surface


def rush():
    """Light ahead, and streaks that run together in it."""
    surface, c = canvas(WIDE, HIGH)
    c.set_source_rgba(*rgb("#1A1240"), 0.3)
    c.paint()
    glow(c, 512, 210, 440, rgb("#FFD27A"), 0.65)
    dice = random.Random(6)
    for _ in range(70):
        turn, near, far = dice.uniform(0.12, math.pi - 0.12), dice.uniform(330, 620), dice.uniform(120, 300)
        thick = dice.uniform(2, 7)
        across, down = math.cos(turn), math.sin(turn)
        if abs(across) < 0.12:
            continue
        start, end = (512 + across * near, down * near - 220), (512 + across * (near + far), down * (near + far) - 220)
        paint = cairo.LinearGradient(*start, *end)
        paint.add_color_stop_rgba(0, 1, 0.97, 0.85, 0)
        paint.add_color_stop_rgba(1, 1, 0.97, 0.85, 0.55)
        c.move_to(*start)
        c.line_to(end[0] - down * thick, end[1] + across * thick)
        c.line_to(end[0] + down * thick, end[1] - across * thick)
        c.close_path()
        c.set_source(paint)
        c.fill()
    return surface


def cloud():
    """It carries the crew."""
    surface, c = canvas(800, 150)
    puffs = ((76, 88, 40), (136, 74, 56), (214, 80, 64), (300, 74, 68), (388, 80, 72), (476, 76, 70), (562, 72, 66),
             (642, 78, 58), (712, 86, 44))
    for more, color in ((3, rgb("#8A6A9A")), (0, slope(rgb("#FFFDF4"), rgb("#E9B3B4"), 40, 136))):
        for x, y, reach in puffs:
            ellipse(c, x, y, reach + more, (reach + more) * 0.78)
            fill(c, color)
    return surface


GOLDEN = (rgb("#FFF6C8"), rgb("#E89A2C")), ((20, rgb("#4A1E24")), (8, rgb("#FFF8E0")))


def jobs():
    return {"scenes": None, "things": None}


def make(out, name, _):
    def put(surface, file, twice=True):
        save(surface, out / f"pictures/tower/{file}.png", twice=twice)
    if name == "scenes":
        put(night(), "night")
        put(clouds(), "clouds", twice=False)
        put(lamp(), "lamp")
        for hour in SKIES:
            put(heights(hour), f"heights_{hour}")
            put(hall(hour), f"hall_{hour}")
        put(gate(), "gate")
        for at, who in enumerate(FOES):
            put(foe(*who), f"foe_{at}")
        put(dawn(), "dawn")
        put(beams(), "rays", twice=False)
        for page in (1, 2, 3):
            put(climb(page), f"climb_{page}")
        put(stairs(), "stairs")
        put(ascent(), "ascent", twice=False)
        put(rush(), "rush", twice=False)
        put(cloud(), "cloud", twice=False)
        return
    for state in (AHEAD, NOW, CLEARED):
        put(storey(state), f"storey_{state}")
    for digit in range(10):
        put(lettering(str(digit), 132, *GOLDEN), f"digit_{digit}")
        put(lettering(str(digit), 32, (GOLD_PALE, GOLD), ((5, INK),)), f"floor_{digit}")
    put(lettering("階", 68, *GOLDEN), "floor")
    put(banner("突破！"), "won")
    put(banner("制覇！"), "won_all")
    put(thing(amulet), "amulet", twice=False)
    save(thing(amulet), out / "bundles/Icons/ItemImages/Raw/60040001.png")
