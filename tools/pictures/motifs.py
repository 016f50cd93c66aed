"""Motifs that many pictures share. Each is drawn here once; whoever needs it says where, how large and in what
tone.

What a player holds stands in things.py, furniture in furnishings.py, land and gates in scenery.py, buildings in
buildings.py, rays and flowers of light in suns.py."""
import math

from palette import GOLD, INK, WHITE, dark, light, rgb
from shapes import Pen, glow

PINK = rgb("#E8507A")


def heart_at(x, y, size):
    """Its outline; the tip lies `size` below its middle."""
    half = [(-1.02, 0.06), (-1, -0.72), (-0.36, -0.9)]
    points = [[0, 1], *half, [0, -0.42], *((-dx, dy) for dx, dy in reversed(half))]
    return [type(at)((x + at[0] * size, y + at[1] * size)) for at in points]


def heart(p, x, y, size, tone=PINK):
    p.shape(heart_at(x, y, size), tone, line=max(2, size / 8))
    p.line([(x + dx * size, y + dy * size) for dx, dy in ((-0.68, -0.18), (-0.62, -0.44), (-0.4, -0.56))], WHITE,
           size * 0.16, 0.85)


def blossom(p, x, y, size, tone, turn=0.0):
    """A cherry's: five notched petals around a golden middle."""
    for petal in range(5):
        angle = math.tau * petal / 5 + turn
        out, side = (math.sin(angle), -math.cos(angle)), (math.cos(angle), math.sin(angle))
        point = lambda far, off: (x + (out[0] * far + side[0] * off) * size, y + (out[1] * far + side[1] * off) * size)
        p.shape([[*point(0.08, 0)], point(0.62, -0.44), [*point(1, -0.16)], [*point(0.86, 0)], [*point(1, 0.16)],
                 point(0.62, 0.44)], tone, line=max(1, size * 0.09), outline=0.35)
    p.oval(x, y, size * 0.2, size * 0.2, GOLD)


def lantern(p, x, y, size=1.0, tone="#F6A94A", cord=0.0, halo=66.0):
    """Of paper, 40 × 50; it hangs on its cord above x, y. Without a halo it is out."""
    c, tone = p.c, rgb(tone)
    if halo:
        glow(c, x, y + 25 * size, halo * size, light(tone, 0.3), 0.6)
    c.save()
    c.translate(x, y)
    c.scale(size, size)
    if cord:
        p.line([(0, -cord), (0, 0)], INK, 2)
    p.shape([[-12, 3], (-20, 25), [-12, 47], [12, 47], (20, 25), [12, 3]], tone, line=2.5)
    if halo:
        glow(c, 0, 25, 19, rgb("#FFF6C8"), 0.8)
    for rib in (11, 18, 25, 32, 39):
        p.line([(-16, rib), (16, rib)], dark(tone, 0.3), 1.2)
    for edge in (0, 45):
        p.shape([[-12, edge], [12, edge], [12, edge + 5], [-12, edge + 5]], INK if halo else light(tone, 0.25), line=1)
    c.restore()


def stone_lantern(p, x, y, size=1.0, lit=True, by_night=False):
    """Stands at x, y, 37 high. Places that darken everything by themselves need none `by_night`."""
    s, line, stone = size, max(1.3, 0.8 * size), rgb("#8D90AC" if by_night else "#A9B2BC")
    if lit:
        glow(p.c, x, y - 23 * s, (30 if by_night else 18) * s, rgb("#FFC56B"), 0.7 if by_night else 0.5)
    p.shape([[x - 6 * s, y], [x - 4 * s, y - 17 * s], [x + 4 * s, y - 17 * s], [x + 6 * s, y]], stone, line=line)
    p.shape([[x - 8 * s, y - 28 * s], [x + 8 * s, y - 28 * s], [x + 8 * s, y - 17 * s], [x - 8 * s, y - 17 * s]], stone,
            shade=0.14, line=line)
    p.oval(x, y - 22.5 * s, 4 * s, 4 * s, rgb("#FFE2A0") if lit else INK)
    p.shape([[x - 13 * s, y - 27 * s], (x - 5 * s, y - 33 * s), [x, y - 37 * s], (x + 5 * s, y - 33 * s),
             [x + 13 * s, y - 27 * s]], stone, line=line)


def chest(p, tone, band, plate=GOLD):
    """Closed, on 100 × 100; its bands are of metal."""
    p.shape([[8, 44], [92, 44], [88, 90], [12, 90]], tone, line=4)
    p.shape([[6, 46], (10, 20), [26, 10], [74, 10], (90, 20), [94, 46]], light(tone, 0.16), line=4)
    for x in (24, 76):
        p.shape([[x - 5, 11], [x + 5, 11], [x + 5, 89], [x - 5, 89]], band, line=2.5)
    p.shape([[7, 42], [93, 42], [92, 51], [8, 51]], band, line=2.5)
    p.shape([[39, 36], [61, 36], [61, 62], [39, 62]], plate, line=4)
    p.oval(50, 49, 5, 6, INK)


def sparkle(p, x, y, r, waist=0.2, tone=WHITE):
    """Four points; `waist`: how far its inner corners lie from the middle."""
    inner = r * waist
    p.shape([[x, y - r], [x + inner, y - inner], [x + r, y], [x + inner, y + inner], [x, y + r], [x - inner, y + inner],
             [x - r, y], [x - inner, y - inner]], tone, outline=0)


def firefly(c, x, y, halo, size=2.0):
    glow(c, x, y, halo, rgb("#E8FF9A"), 0.85)
    Pen(c).oval(x, y, size, size, rgb("#FBFFD8"))


def torii(p, x, ground, size, color=rgb("#C8463C")):
    """The gate before a shrine, `size` high; a dark one is only seen against the light."""
    line = max(1.2, size * 0.012)
    is_lit = max(color) > 0.5

    def part(*points, tone=color):
        p.shape([type(at)((x + at[0] * size, ground - at[1] * size)) for at in points], tone, line=line)

    for side in (-1, 1):
        part([side * 0.36 - 0.045, 0], [side * 0.32 - 0.04, 0.92], [side * 0.32 + 0.04, 0.92], [side * 0.36 + 0.045, 0])
        if is_lit:
            part([side * 0.36 - 0.055, 0], [side * 0.36 - 0.052, 0.06], [side * 0.36 + 0.052, 0.06],
                 [side * 0.36 + 0.055, 0], tone=dark(color, 0.8))
    part([-0.44, 0.67], [0.44, 0.67], [0.44, 0.75], [-0.44, 0.75])
    if is_lit:
        part([-0.05, 0.74], [0.05, 0.74], [0.05, 0.9], [-0.05, 0.9], tone=GOLD)
    part([-0.6, 1.06], (0, 0.97), [0.6, 1.06], [0.54, 0.92], (0, 0.86), [-0.54, 0.92])
    p.line([(x - 0.59 * size, ground - 1.05 * size), (x, ground - 0.965 * size), (x + 0.59 * size, ground - 1.05 * size)],
           dark(color, 0.8), size * 0.05)
