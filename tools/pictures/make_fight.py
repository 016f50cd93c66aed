"""Draws what stands over a battle: its buttons, the power for special skills, the book of elements."""
import math

import cairo

from hero import Hero, sitter
from make_heroes import jobs as heroes
from marks import picture
from palette import CREAM, GOLD, GOLD_DEEP, GOLD_PALE, INK, NIGHT, PAPER, SERIF, SKY, SUMI, WHITE, dark, rgb
from shapes import Pen, box, canvas, fill, glow, medallion, save, slope, stroke, text

FOLDER = "pictures/battle"


def fast(p):
    for x in (20, 50):
        p.shape([[x, 20], [x + 34, 50], [x, 80]], GOLD_PALE, outline=0.5, line=3)


def flag(p):
    p.line([(26, 10), (26, 92)], rgb("#B98A5A"), 8)
    p.shape([[30, 14], (50, 10), (66, 18), [86, 14], [84, 54], (66, 58), (50, 50), [30, 54]], rgb("#F7F4EC"), line=4)


def lit():
    """Light around a round button that is switched on; it lies over it."""
    surface, c = canvas(112, 112, 2)
    paint = cairo.RadialGradient(56, 56, 31, 56, 56, 56)
    for at, alpha in ((0, 0.95), (0.3, 0.45), (1, 0)):
        paint.add_color_stop_rgba(at, *rgb("#FFD97A"), alpha)
    c.arc(56, 56, 56, 0, 7)
    c.arc_negative(56, 56, 31, 7, 0)
    c.set_source(paint)
    c.fill()
    c.arc(56, 56, 31, 0, 7)
    stroke(c, rgb("#FFF0C0"), 2.5)
    return surface


def shadow():
    surface, c = canvas(128, 128)
    paint = cairo.RadialGradient(64, 64, 10, 64, 64, 64)
    paint.add_color_stop_rgba(0, 0.03, 0.02, 0.08, 0.55)
    paint.add_color_stop_rgba(1, 0.03, 0.02, 0.08, 0)
    c.set_source(paint)
    c.paint()
    return surface


def power():
    """The glass that the power rises in; the movie lies over it."""
    surface, c = canvas(112, 112, 2)
    c.translate(56, 56)
    p = Pen(c)
    glow(c, 0, 0, 56, SKY, 0.4)
    p.oval(0, 0, 50, 50, INK)
    for r, above, below in ((48.5, GOLD_PALE, GOLD_DEEP), (44, INK, INK), (42.5, rgb("#2E5A94"), rgb("#0C0F24"))):
        c.arc(0, 0, r, 0, 7)
        fill(c, slope(above, below, -r, r))
    glow(c, 0, -26, 36, WHITE, 0.35)
    return surface


def element(c, name, x, y, size):
    mark = picture("element", name, 128)
    c.save()
    c.translate(x - size / 2, y - size / 2)
    c.scale(size / mark.get_width(), size / mark.get_height())
    c.set_source_surface(mark, 0, 0)
    c.paint()
    c.restore()


def arrow(c, x, y, angle, size=10):
    c.save()
    c.translate(x, y)
    c.rotate(angle)
    c.new_path()
    for dx, dy in ((size, 0), (-size * 0.7, -size), (-size * 0.7, size)):
        c.line_to(dx, dy)
    c.close_path()
    fill(c, rgb("#8A6B34"))
    c.restore()


def page(c, words):
    box(c, 0, 0, 432, 344, 10)
    fill(c, GOLD_DEEP)
    box(c, 1.5, 1.5, 429, 341, 8.5)
    fill(c, PAPER)
    text(c, words, 216, 28, 20, SUMI, 0.5, True, SERIF)


def strengths(c):
    """Fire over thunder over wind over earth over water over fire; light and dark over each other."""
    page(c, "強さのめぐり")
    x, y, r = 156, 192, 104
    ring = ("fire", "thunder", "wind", "earth", "water")
    step = 2 * math.pi / len(ring)
    for i, name in enumerate(ring):
        at = -math.pi / 2 + i * step
        c.new_path()
        c.arc(x, y, r, at + step * 0.34, at + step * 0.6)
        stroke(c, rgb("#8A6B34"), 6)
        tip = at + step * 0.64
        arrow(c, x + r * math.cos(tip), y + r * math.sin(tip), tip + math.pi / 2)
        element(c, name, x + r * math.cos(at), y + r * math.sin(at), 56)
    text(c, "矢印の先に", x, y - 12, 17, SUMI, 0.5, True)
    text(c, "強い", x, y + 14, 20, rgb("#A8322A"), 0.5, True)
    for name, at in (("holy", 136), ("dark", 248)):
        element(c, name, 356, at, 56)
    c.new_path()
    c.move_to(356, 178)
    c.line_to(356, 206)
    stroke(c, rgb("#8A6B34"), 6)
    arrow(c, 356, 172, -math.pi / 2)
    arrow(c, 356, 212, math.pi / 2)


def book():
    surface, c = canvas(432, 344, 2)
    strengths(c)
    return surface


def lesson():
    """The same over the whole screen, with room for the guide on the right."""
    surface, c = canvas(1024, 576, 2)
    c.translate(40, 64)
    c.scale(1.3, 1.3)
    strengths(c)
    return surface


def states():
    """What the small marks below a fighter mean."""
    surface, c = canvas(432, 344, 2)
    page(c, "しるしの読み方")
    rows = (("buff_attack", "上向きの矢印", "力が上がっている"), ("debuff_defence", "下向きの矢印", "力が下がっている"),
            ("state_poison", "紫のしるし", "悪い状態にある"))
    for i, (key, sign, words) in enumerate(rows):
        y = 92 + i * 76
        mark = picture("effect", key, 128)
        c.save()
        c.translate(48, y - 24)
        c.scale(48 / mark.get_width(), 48 / mark.get_height())
        c.set_source_surface(mark, 0, 0)
        c.paint()
        c.restore()
        text(c, sign, 120, y - 12, 16, rgb("#75603F"))
        text(c, words, 120, y + 12, 20, SUMI, 0, True)
    return surface


def arrows():
    """From what one has to what is left."""
    surface, c = canvas(60, 28, 2)
    for i in range(3):
        c.new_path()
        for x, y in ((4, 3), (14, 14), (4, 25)):
            c.line_to(x + i * 17, y)
        stroke(c, GOLD, 5, 0.4 + i * 0.3)
    return surface


def filled():
    """Behind the power as it is and as it would be: rays, and arrows between the two."""
    surface, c = canvas(496, 124, 2)
    c.rectangle(0, 0, 496, 124)
    fill(c, slope(rgb("#1F2A7A"), rgb("#4A2C6E"), 0, 124))
    for i in range(22):
        c.new_path()
        c.move_to(248, 62)
        for side in (-0.07, 0.07):
            turn = i * math.pi / 11 + side
            c.line_to(248 + 300 * math.cos(turn), 62 + 300 * math.sin(turn))
        c.close_path()
        fill(c, rgb("#A48AD8"), 0.5)
    glow(c, 388, 62, 110, rgb("#FFC56B"), 0.7)
    for i in range(3):
        c.new_path()
        for x, y in ((0, -16), (16, 0), (0, 16)):
            c.line_to(208 + i * 24 + x, 62 + y)
        c.set_line_cap(cairo.LINE_CAP_ROUND)
        stroke(c, GOLD, 7, 0.5 + i * 0.25)
    return surface


def lantern(c, x, y, size):
    p = Pen(c)
    glow(c, x, y - size * 0.5, size * 2.4, rgb("#FFB65C"), 0.6)
    p.shape([[x - size * 0.3, y - size], [x + size * 0.3, y - size], [x + size * 0.24, y], [x - size * 0.24, y]],
            rgb("#FFDB8A"), shade=0.3, line=2)
    for top in (y - size, y):
        p.shape([[x - size * 0.4, top - 4], [x + size * 0.4, top - 4], [x + size * 0.36, top + 4],
                 [x - size * 0.36, top + 4]], rgb("#2A2438"), line=2)


def rest(looks):
    """Three who can hardly go on, between lanterns of which some have gone out."""
    surface, c = canvas(496, 124, 2)
    c.rectangle(0, 0, 496, 124)
    fill(c, slope(rgb("#1B1F52"), rgb("#5A4684"), 0, 124))
    for i in range(26):
        Pen(c).oval((i * 97) % 490 + 3, (i * 53) % 70 + 4, 1, 1, CREAM, 0.7)
    c.rectangle(0, 96, 496, 28)
    fill(c, slope(rgb("#3B3266"), dark(NIGHT, 0.4), 96, 124))
    for x, size in ((24, 26), (168, 34), (328, 34), (472, 26)):
        lantern(c, x, 102, size)
    places = ((96, 76, 0.28, "lose"), (400, 76, 0.28, "lose"), (248, 62, 0.32, "sorrow"))
    for look, (x, y, size, face) in zip(looks, places):
        who = sitter(Hero.of(look))
        c.save()
        c.translate(x, y)
        c.scale(size, size)
        c.translate(-300, -who.head)
        who.draw(c, {**who.calm, "face": face}, "all")
        c.restore()
    return surface


def jobs():
    return {"fight": [heroes()[name]["look"] for name in ("10224001", "10424001", "10125002")]}


def make(out, _, looks):
    def put(surface, name):
        save(surface, out / FOLDER / f"{name}.png", twice=True)
    put(medallion(fast, 60, rgb("#A8601C"), 0.56), "fast")
    put(medallion(flag, 60, rgb("#2B3566"), 0.56), "flag")
    put(lit(), "lit")
    put(shadow(), "shadow")
    put(power(), "power")
    put(book(), "book_1")
    for device in ("", "_SP"):
        save(lesson(), out / f"bundles/TutorialImages{device}/32/elements.png", twice=True)
    put(states(), "book_2")
    put(arrows(), "arrows")
    put(rest(looks), "continue")
    put(filled(), "recovery")
