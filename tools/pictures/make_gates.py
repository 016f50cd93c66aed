"""Draws where heroes are born.

pictures/birth/shore            the lake at night, with stone under the gates
pictures/birth/gate             300 x 440: the first generation's gate, with two founders
pictures/birth/gate_cherry      the second one's, under blossoms
img/banner/gate                 what the server hangs into the first gate
"""

from figure import Hero
from hero import sitter
from make_halls import lilies, lotus, pond
from make_heroes import jobs as heroes
from motifs import blossom
from palette import GOLD, INK, dark, rgb
from photos import full_screen, save_photo
from scenery import blossoms, moon
from shapes import Pen, canvas, ellipse, fill, glow, save, slope, stroke
from suns import GOLDEN, ROSY, sun


def parent(c, look, x, top, scale, pose):
    """x is the head's middle, `top` its upper end."""
    figure = sitter(Hero.of(look))
    c.save()
    c.translate(x, top)
    c.scale(scale / figure.zoom, scale / figure.zoom)
    c.translate(-300, 140 - figure.head)
    figure.draw(c, {**figure.calm, **pose}, "all")
    c.restore()


def view(c, light, flowers, one, two):
    """What is seen through a gate: light, and two who may become parents."""
    c.save()
    c.scale(0.5, 0.5)
    sun(c, 232, 330, light, 5, 560)
    c.restore()
    for x, y, reach, seed in ((6, 24, 40, 3), (64, 2, 34, 4), (228, 26, 42, 5), (172, 0, 32, 6)) if flowers else ():
        blossoms(c, x, y, reach, seed)
    parent(c, two, 163, 70, 0.43, {"face": "joy", "head": -6})  # his weapon stays behind the other
    parent(c, one, 80, 108, 0.43, {"face": "joy", "head": 6})
    c.rectangle(0, 190, 240, 170)
    fill(c, slope((*INK, 0), (*INK, 0.88), 212, 322))


def gate(light, flowers, one, two):
    """Everything stands on 300 x 440; the ground is 20 from below."""
    surface, c = canvas(300, 440, 2)
    p, red, black = Pen(c), rgb("#D8483A"), rgb("#2B2850")
    c.save()
    c.translate(150, 424)
    c.scale(1, 0.16)
    glow(c, 0, 0, 148, rgb("#FFF0C0"), 0.9)
    c.restore()
    for left, y, tone in ((20, 410, "#9C9FBA"), (10, 421, "#72769A")):
        p.shape([[left, y], [300 - left, y], [300 - left, y + 15], [left, y + 15]], rgb(tone), shade=0.3, line=2.4)
    c.save()
    c.rectangle(32, 62, 236, 349)
    c.clip()
    c.translate(32, 62)
    view(c, light, flowers, one, two)
    c.restore()
    c.rectangle(32, 78, 236, 22)
    fill(c, slope((*INK, 0.5), (*INK, 0), 78, 100))
    for side in (-1, 1):
        x = 150 + side * 119
        p.shape([[x - 9, 30], [x + 9, 30], [x + 11, 412], [x - 11, 412]], red, shade=0.32, line=2.6)
        p.shape([[x - 13, 382], [x + 13, 382], [x + 14, 413], [x - 14, 413]], black, shade=0.2, line=2.4)
        for y in (96, 374):
            p.shape([[x - 11.5, y], [x + 11.5, y], [x + 11.5, y + 8], [x - 11.5, y + 8]], GOLD, line=1.8)
    p.shape([[14, 62], [286, 62], [286, 78], [14, 78]], red, shade=0.32, line=2.6)
    for x in (14, 276):
        p.shape([[x, 61], [x + 10, 61], [x + 10, 79], [x, 79]], GOLD, line=1.8)
    p.shape([[9, 20], (150, 31), [291, 20], [286, 44], (150, 50), [14, 44]], red, shade=0.32, line=2.6)
    p.shape([[2, 2], (150, 16), [298, 2], [291, 24], (150, 33), [9, 24]], black, shade=0.3, line=2.6)
    p.line([[3, 3], (150, 16.5), [297, 3]], GOLD, 2.4)
    p.shape([[129, 26], [171, 26], [168, 70], [132, 70]], black, line=2.4)
    p.shape([[133, 30], [167, 30], [164.5, 66], [135.5, 66]], GOLD, line=1.4)
    if flowers:
        blossom(p, 150, 48, 15, rgb("#FFD3E0"))
        for x, y, size in ((30, 84, 15), (48, 70, 12), (20, 66, 11), (38, 102, 9), (270, 84, 15), (252, 70, 12),
                           (281, 66, 11), (262, 102, 9), (24, 390, 11), (278, 392, 12)):
            blossom(p, x, y, size, rgb("#FFC2D6" if (x + y) % 3 else "#FFE6EE"), x)
    else:
        c.new_path()
        c.arc(150, 48, 9, 0, 7)
        fill(c, rgb("#D8483A"))
        rope(p)
    return surface


def rope(p):
    """Twisted straw with paper strips: behind it begins what is holy."""
    high = lambda x: 84 + 15 * (1 - ((x - 150) / 112) ** 2)
    straw = rgb("#E9CB8A")
    p.line([(x, high(x)) for x in range(38, 263, 16)], dark(straw, 0.6), 13)
    p.line([(x, high(x)) for x in range(38, 263, 16)], straw, 9.6)
    for x in range(44, 262, 10):
        p.line([(x - 3, high(x) + 4), (x + 4, high(x) - 4)], dark(straw, 0.35), 1.6)
    for x in (78, 126, 174, 222):
        y = high(x) + 4
        p.shape([[x - 4, y], [x + 5, y], [x + 5, y + 11], [x + 10, y + 11], [x + 10, y + 23], [x + 4, y + 23],
                 [x + 4, y + 34], [x - 5, y + 31], [x - 5, y + 20], [x, y + 20], [x, y + 11], [x - 4, y + 11]],
                rgb("#FFFDF4"), line=1.4, shade=0.08, outline=0.45)


# Light, whether it blooms, and who stands there.
GATES = {"gate": (GOLDEN, False, 10115001, 10715001),
         "gate_cherry": (ROSY, True, 10723001, 10524001),
         "feast": (GOLDEN, False, 10615001, 10415001)}


def shore(c):
    """The lake at night: the altar on the water, and stone under the gates."""
    pond(c)
    moon(c, 398, 58, 28)
    glow(c, 210, 470, 250, rgb("#FFE2A0"), 0.5)
    for r, alpha in ((210, 0.2), (150, 0.28), (96, 0.36)):
        ellipse(c, 204, 500, r, r * 0.2)
        stroke(c, rgb("#FFE9B0"), 1.8, alpha)
    lilies(c)
    lotus(c, 204, 500, 62)
    c.move_to(440, 470)
    for x, y in ((1024, 462), (1024, 576), (392, 576)):
        c.line_to(x, y)
    c.close_path()
    fill(c, slope(rgb("#7A76A4"), rgb("#2C2A58"), 462, 576))
    c.save()
    c.move_to(440, 470)
    for x, y in ((1024, 462), (1024, 576), (392, 576)):
        c.line_to(x, y)
    c.close_path()
    c.clip()
    for x in (576, 864):  # the gates' light lies on the stone
        c.save()
        c.translate(x, 486)
        c.scale(1, 0.4)
        glow(c, 0, 0, 190, rgb("#FFD9A0"), 0.75)
        c.restore()
    for step in range(-6, 14):
        c.move_to(720 + step * 62, 460)
        c.line_to(720 + step * 96, 576)
    for y in (484, 510, 544):
        c.move_to(380, y + 2)
        c.line_to(1024, y - 3)
    stroke(c, rgb("#1E1C44"), 1.8, 0.4)
    c.restore()
    for shift, tone, wide in ((0, "#C9C2E0", 2.4), (5, "#1E1C44", 5)):
        c.move_to(440 - shift, 470 + shift * 0.4)
        c.line_to(392 - shift, 576)
        stroke(c, rgb(tone), wide, 0.7)


def jobs():
    """With the looks of those who stand there."""
    looks = heroes()
    return {"shore": None} | {name: [looks[str(who)]["look"] for who in parents]
                              for name, (_, _, *parents) in GATES.items()}


def make(out, name, parents):
    if name == "shore":
        return save_photo(full_screen(shore), out / "pictures/birth/shore.png")
    light, flowers, *_ = GATES[name]
    surface = gate(light, flowers, *parents)
    if name == "feast":
        return save(surface, out / "img/banner/gate.png")
    save(surface, out / f"pictures/birth/{name}.png", twice=True)
