"""The great lights behind great moments, their middle where a hero stands."""
import math
import random

import cairo

from palette import GOLD, WHITE, dark, light, rgb
from scenery import WIDE
from shapes import Pen, fill, glow, stroke


def beams(c, x, y, reach, color, alpha, count, seed, part=0.5):
    """Rays of uneven width with soft edges; they fade outwards. `part` of the circle is light."""
    dice, step = random.Random(seed), math.tau / count
    paint = cairo.RadialGradient(x, y, 0, x, y, reach)
    for at, full in ((0, 0.3), (0.12, 1), (0.5, 0.6), (1, 0)):
        paint.add_color_stop_rgba(at, *color, alpha * full / 3)
    for ray in range(count):
        middle, half = (ray + dice.uniform(-0.16, 0.16)) * step, step * part * dice.uniform(0.3, 0.72)
        for soft in (1.16, 1, 0.84):
            c.move_to(x, y)
            c.arc(x, y, reach, middle - half * soft, middle + half * soft)
            fill(c, paint)


def rays(c, x, y, reach, color, alpha, count=28):
    """Long and short ones in turn; they fade outwards."""
    for ray in range(count):
        middle, half = ray * math.tau / count, math.pi / count * (0.62 if ray % 2 else 0.36)
        far = reach * (1 if ray % 2 else 0.78)
        paint = cairo.RadialGradient(x, y, 40, x, y, far)
        paint.add_color_stop_rgba(0, *color, alpha)
        paint.add_color_stop_rgba(1, *color, 0)
        c.new_path()
        c.move_to(x, y)
        c.line_to(x + math.cos(middle - half) * far, y + math.sin(middle - half) * far)
        c.line_to(x + math.cos(middle + half) * far, y + math.sin(middle + half) * far)
        c.close_path()
        fill(c, paint)


def sunburst(c, x, y, reach, count, color, alpha=1.0):
    """As many equal rays as gaps between them."""
    for ray in range(count):
        angle = ray * math.tau / count
        c.new_path()
        c.move_to(x, y)
        c.arc(x, y, reach, angle, angle + math.pi / count)
        fill(c, color, alpha)


class Light:
    """The tone of its rays; then the ground's tones from the middle outwards."""
    def __init__(self, rays, *tones):
        self.rays, self.tones = rgb(rays), tones


GOLDEN = Light("#FFF0B4", (0, "#FFFEF2"), (0.14, "#FFEBA6"), (0.36, "#F6A93E"), (0.62, "#CC3A34"), (0.84, "#7E1734"),
               (1, "#360A28"))
ROSY = Light("#FFF0F2", (0, "#FFFBF4"), (0.16, "#FFDDE0"), (0.4, "#F48FAE"), (0.72, "#A03C86"), (1, "#3C1656"))


def sun(c, x, y, how, seed=1, reach=660):
    """Light over the whole picture."""
    paint = cairo.RadialGradient(x, y, 0, x, y, reach)
    for at, tone in how.tones:
        paint.add_color_stop_rgb(at, *rgb(tone))
    c.set_source(paint)
    c.paint()
    beams(c, x, y, 900, how.rays, 0.5, 22, seed)
    beams(c, x, y, 620, light(how.rays, 0.6), 0.4, 17, seed + 1, 0.34)


def dust(c, x, y, count, tone, seed, near=150, far=600):
    """Sparks that fly outwards, larger the nearer they come."""
    dice = random.Random(seed)
    for _ in range(count):
        angle, part = dice.uniform(0, math.tau), dice.random()
        r, size = near + (far - near) * part, 0.8 + 2.6 * part * dice.random()
        at = x + r * math.cos(angle), y + r * 0.72 * math.sin(angle)
        glow(c, *at, size * 5, rgb(tone), 0.8)
        Pen(c).oval(*at, size * 0.7, size * 0.7, WHITE)


def curl(c, x, y, size, tone, edge, turn=1):
    """One round of a lucky cloud: a disc with a spiral."""
    c.new_path()
    c.arc(x, y, size, 0, 7)
    c.set_source(cairo.LinearGradient(0, y - size, 0, y + size))
    c.get_source().add_color_stop_rgb(0, *light(tone, 0.2))
    c.get_source().add_color_stop_rgb(1, *dark(tone, 0.22))
    c.fill()
    c.set_line_cap(cairo.LINE_CAP_ROUND)
    c.new_path()
    c.arc(x, y, size - 1, 0, 7)
    stroke(c, edge, max(1.4, size * 0.05))
    c.new_path()
    for step in range(40):
        part = step / 39
        angle = turn * (part * 8.6 + 0.6)
        c.line_to(x + size * (0.8 - 0.66 * part) * math.cos(angle), y + size * (0.8 - 0.66 * part) * math.sin(angle))
    stroke(c, edge, max(1.2, size * 0.04), 0.75)


def clouds(c, tone, edge, places):
    """Banks of lucky clouds; places are (x, y, size), the hindmost first."""
    for x, y, size in places:
        turn = 1 if x < WIDE / 2 else -1
        for dx, dy, part in ((-1.25, 0.34, 0.62), (1.3, 0.36, 0.58), (-0.62, 0.06, 0.82), (0.66, 0.1, 0.76), (0, 0, 1)):
            curl(c, x + turn * dx * size, y + dy * size, size * part, tone, edge, turn)


CORNERS = ((190, 596, 58), (846, 600, 62), (20, 560, 84), (1006, 566, 88), (180, -22, 40), (850, -26, 42), (24, -6, 62),
           (1000, -10, 66))


def ring(c, beads=24, petals=16, r=232):
    """What turns around a newborn: the beads that were given, and petals of the flower that opened."""
    p = Pen(c)
    for radius, wide, alpha in ((r, 9, 0.16), (r, 2.4, 0.9), (r - 34, 1.4, 0.6), (r + 62, 1.4, 0.5)):
        c.new_path()
        c.arc(0, 0, radius, 0, 7)
        stroke(c, rgb("#FFF6D6"), wide, alpha)
    for petal in range(petals):
        c.save()
        c.rotate(math.tau * petal / petals)
        c.translate(0, -(r + 34))
        p.shape([[0, 22], (12, 4), [0, -24], (-12, 4)], rgb("#FFD9E4") if petal % 2 else rgb("#FFF1CF"),
                line=1.6, outline=0.3)
        p.line([(0, 16), (0, -12)], WHITE, 1.2, 0.8)
        c.restore()
    for bead in range(beads):
        angle = math.tau * bead / beads
        pearl(c, r * math.sin(angle), -r * math.cos(angle), 8.4 if bead % 3 == 0 else 5.6)


def pearl(c, x, y, r, tones=("#FFFDF0", "#FFD772", "#C67F24"), shine=0.7):
    glow(c, x, y, r * 2.6, rgb("#FFE9A8"), shine)
    paint = cairo.RadialGradient(x - r * 0.3, y - r * 0.4, 0, x, y, r)
    for at, tone in zip((0, 0.5, 1), tones):
        paint.add_color_stop_rgb(at, *rgb(tone))
    c.new_path()
    c.arc(x, y, r, 0, 7)
    fill(c, paint)
    Pen(c).oval(x - r * 0.32, y - r * 0.42, r * 0.26, r * 0.18, WHITE, 0.9)


def bloom(p, x, y, size, tone, turn=0.0, petals=6):
    """A garden flower with round petals, lighter towards its heart."""
    for petal in range(petals):
        angle = math.tau * petal / petals + turn
        out, side = (math.sin(angle), -math.cos(angle)), (math.cos(angle), math.sin(angle))
        at = lambda far, off: (x + (out[0] * far + side[0] * off) * size, y + (out[1] * far + side[1] * off) * size)
        p.shape([[*at(0.06, 0)], at(0.56, -0.42), at(0.96, -0.22), at(0.9, 0), at(0.96, 0.22), at(0.56, 0.42)], tone,
                line=max(1.2, size * 0.07), outline=0.32)
        p.line([at(0.3, 0), at(0.66, 0)], light(tone, 0.6), size * 0.08, 0.7)
    p.oval(x, y, size * 0.25, size * 0.25, dark(GOLD, 0.35))
    p.oval(x, y, size * 0.2, size * 0.2, rgb("#FFD966"))


def sprig(p, x, y, size, turn, tone=rgb("#7FBF6A")):
    """Three leaves that look out from between flowers."""
    for lean, far in ((-0.6, 0.8), (0.6, 0.8), (0, 1.1)):
        angle = turn + lean
        tip = x + math.sin(angle) * size * far, y - math.cos(angle) * size * far
        side = math.cos(angle) * size * 0.24, math.sin(angle) * size * 0.24
        half = (x + tip[0]) / 2, (y + tip[1]) / 2
        p.shape([[x, y], (half[0] + side[0], half[1] + side[1]), [*tip], (half[0] - side[0], half[1] - side[1])], tone,
                line=max(1.2, size * 0.05), outline=0.4)
        p.line([(x, y), half], light(tone, 0.5), max(1, size * 0.04), 0.7)
