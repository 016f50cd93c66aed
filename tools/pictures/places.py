"""Open places at every season and hour, on 1024 x 576. The ground in front is free for talks and battles."""
import contextlib
import math
import random

import cairo

import buildings as b
from equipment import CHARMS
from furnishings import FURNISHINGS
from motifs import firefly, stone_lantern
from palette import WHITE, dark, light, rgb
from scenery import HIGH, PALE_MOON, RED_MOON, WIDE, gradient, moon, ridge, stars
from shapes import Pen, glow
from things import THINGS

# Grass above and below, leaves, bushes' flowers, mountains far and near, and what falls.
SEASONS = {
    "spring": ("#A9D88F", "#6FB36A", "#FFC9DA", "#F7A8BE", ("#A9C8E0", "#8FBFA8"), "petal"),
    "summer": ("#93D67C", "#4F9F58", "#66B85E", "#8FA6E8", ("#8FB8DC", "#6FAE8A"), ""),
    "autumn": ("#D9C27A", "#A98A4A", "#E8703A", "#F2C14E", ("#B5A6BC", "#B98A66"), "leaf"),
    "winter": ("#FFFFFF", "#CBD9EC", "#EEF4FC", "#D8483E", ("#A9BCDC", "#C6D4EA"), "snow"),
}

# The sky, by what the land is multiplied, above and below, and how bright lamps are.
HOURS = {
    "day": (((0, "#7FC0E6"), (0.25, "#C9E8F1"), (0.42, "#FCEFD2")), None, 0),
    "mist": (((0, "#9DB4C4"), (0.3, "#D3E0E4"), (0.45, "#E9F0EC")), ("#DDE8EA", "#B9CCCB"), 0.3),
    "evening": (((0, "#3E4F9A"), (0.2, "#A8689A"), (0.33, "#F0946E"), (0.44, "#FBD48E")),
                ("#FFCDB2", "#BC9CC2"), 0.7),
    "dusk": (((0, "#10153A"), (0.16, "#2A2A63"), (0.28, "#65407F"), (0.38, "#B8627F"), (0.46, "#EBA07A")),
             ("#9A7CA8", "#56609C"), 1),
    "night": (((0, "#0A0F2C"), (0.25, "#1E2860"), (0.46, "#4A5A9E")), ("#6474B4", "#38447E"), 1),
    "red night": (((0, "#1A0614"), (0.2, "#4A0E24"), (0.36, "#96242E"), (0.46, "#E0603A")), ("#B06478", "#5E3A68"), 1),
    "no moon": (((0, "#05060F"), (0.3, "#10163A"), (0.46, "#2B3468")), ("#6474B0", "#3A4888"), 1.1),
}
HORIZON = 240


class Place:
    def __init__(self, c, season="spring", hour="day"):
        self.c, self.p, self.hour, self.season = c, Pen(c), hour, season
        self.high, self.low, self.leaves, self.flowers, self.hills, self.falls = SEASONS[season]
        self.stops, self.tint, self.lamps = HOURS[hour]
        self.lights = []

    def dark(self):
        return self.hour in ("dusk", "night", "red night", "no moon")

    def sky(self, moon_at=(620, 120), size=44):
        c, dice = self.c, random.Random(3)
        gradient(c, self.stops)
        if self.dark():
            stars(c, 260 if self.hour == "no moon" else 150, 210, 4)
            if self.hour != "no moon":
                moon(c, *moon_at, size, RED_MOON if self.hour == "red night" else PALE_MOON)
        else:
            if self.hour == "evening":
                glow(c, 330, HORIZON, 460, rgb("#FFE0A8"), 0.8)
            else:
                glow(c, 300, 80, 380, (1, 1, 0.92), 0.75)
            for _ in range(5):
                x, y, s = dice.uniform(40, 980), dice.uniform(40, 150), dice.uniform(0.7, 1.2)
                for dx, dy, r in ((-34, 4, 13), (-14, -3, 18), (10, -5, 20), (32, 3, 14)):
                    self.p.oval(x + dx * s, y + dy * s, r * s * 1.25, r * s * 0.6, WHITE,
                                0.25 if self.hour == "evening" else 0.55)

    @contextlib.contextmanager
    def land(self):
        """What is drawn inside takes the light of the hour."""
        c = self.c
        c.push_group()
        yield self
        drawn = c.pop_group()
        c.set_source(drawn)
        c.paint()
        if self.tint:
            paint = cairo.LinearGradient(0, HORIZON - 40, 0, HIGH)
            for at, color in enumerate(self.tint):
                paint.add_color_stop_rgb(at, *rgb(color))
            c.save()
            c.set_operator(cairo.OPERATOR_MULTIPLY)
            c.set_source(paint)
            c.mask(drawn)
            c.restore()

    def mountains(self, seed=12, top=HORIZON):
        ridge(self.c, top - 14, 100, self.hills[0], seed)
        ridge(self.c, top - 2, 54, self.hills[1], seed + 18)

    def ground(self, top=HORIZON, tufts=180, high=None, low=None):
        c, high, low = self.c, high or self.high, low or self.low
        c.rectangle(0, top, WIDE, HIGH - top)
        b.grad(c, 0, top, 0, HIGH, (0, high), (1, low))
        c.fill()
        self.grass(top, tufts)

    def grass(self, top, tufts):
        """Tufts and flowers."""
        p, dice, low = self.p, random.Random(6), rgb(self.low)
        for _ in range(tufts):
            x, y = dice.uniform(0, WIDE), top + 8 + (HIGH - top) * dice.random() ** 0.8
            s = size_at(y)
            for k in (-2, 0, 2):
                p.line([(x + k * s, y), (x + k * 1.8 * s, y - 6 * s)], dark(low, 0.14), 1.3 * s, 0.6)
            if dice.random() < 0.4 and self.season != "winter":
                tone = dice.choice((rgb("#FFF6D8"), rgb(self.flowers), rgb("#FFE27A")))
                for _ in range(3):
                    p.oval(x + dice.uniform(-9, 9) * s, y + dice.uniform(-2, 2) * s, 1.8 * s, 1.4 * s, tone)

    def tree(self, x, y, size, seed):
        b.tree(self.p, x, y, size, seed, rgb(self.leaves))

    def wood(self, base, size, seed, tone="#4E9068"):
        """A dark row of trees far behind."""
        dice, tone, x = random.Random(seed), rgb(tone), -40
        while x < WIDE + 60:
            r = size * dice.uniform(0.7, 1.3)
            y = base - r * 0.5
            self.c.set_source(b.grad(self.c, 0, y - r, 0, base + 10, (0, light(tone, 0.14)),
                                     (1, dark(tone, 0.3))))
            for dx, dy, k in ((0, 0, 1), (-0.6, 0.3, 0.7), (0.6, 0.3, 0.7), (0.1, -0.5, 0.66)):
                self.c.arc(x + dx * r, y + dy * r, r * k, 0, 7)
                self.c.fill()
            self.c.rectangle(x - r, y + r * 0.3, 2 * r, base - y + 12)
            self.c.fill()
            x += r * dice.uniform(1.0, 1.5)

    def road(self, points, tone=None):
        """Of (x, y, width), from far to near."""
        tone = tone or ("#EEF2F9" if self.season == "winter" else "#EBD6A8")
        left = [(x - w / 2, y) for x, y, w in points]
        right = [(x + w / 2, y) for x, y, w in reversed(points)]
        shape = [list(left[0]), *left[1:-1], list(left[-1]), list(right[0]), *right[1:-1], list(right[-1])]
        self.p.smooth(shape)
        self.p.stroke(dark(rgb(tone), 0.2), 6, 0.6)
        self.p.smooth(shape)
        b.grad(self.c, 0, points[0][1], 0, points[-1][1], (0, light(rgb(tone), 0.25)),
               (1, dark(rgb(tone), 0.08)))
        self.c.fill()
        dice = random.Random(9)
        for _ in range(130):
            (x, y, w), (x1, y1, w1) = dice.choice(list(zip(points, points[1:])))
            part = dice.random()
            x, y, w = x + (x1 - x) * part, y + (y1 - y) * part, w + (w1 - w) * part
            size = size_at(y) * dice.uniform(1.5, 4)
            self.p.oval(x + dice.uniform(-0.46, 0.46) * w, y, size * 1.7, size * 0.6, dark(rgb(tone), 0.16),
                        0.5)

    def water(self, top, high="#B4E2EC", low="#4C93C2", seed=2):
        c, dice = self.c, random.Random(seed)
        c.rectangle(0, top, WIDE, HIGH - top)
        b.grad(c, 0, top, 0, HIGH, (0, high), (1, low))
        c.fill()
        for _ in range(44):
            y = top + 6 + (HIGH - top) * dice.random()
            x, w = dice.uniform(0, WIDE), dice.uniform(14, 50) * size_at(y)
            self.p.line([(x, y), (x + w / 2, y - 1.4), (x + w, y)], WHITE, 1.6, dice.uniform(0.2, 0.55))

    def lantern(self, x, y, size=1.0, lit=True):
        """Of stone."""
        stone_lantern(self.p, x, y, size)
        if lit:
            self.lights.append((x, y - 23 * size, 44 * size))

    def houses(self, base, seed, size=1.5, tones=("#8A6A5C", "#6F86A0", "#7C93A8", "#A0705C")):
        dice, x = random.Random(seed), -10
        while x < WIDE + 40:
            s = size * dice.uniform(0.85, 1.2)
            b.cottage(self.p, x, base, s, rgb(dice.choice(tones)))
            for dx in (-13, 13):
                self.lights.append((x + dx * s, base - 10 * s, 15 * s))
            x += 62 * s * dice.uniform(0.82, 1.25)

    def shine(self, color="#FFC56B"):
        """Lamps light up what is around them."""
        for x, y, reach in self.lights:
            glow(self.c, x, y, reach, rgb(color), 0.75 * self.lamps)
            glow(self.c, x, y, reach * 0.35, rgb("#FFF0C0"), 0.8 * self.lamps)
        self.lights.clear()

    def fall(self, count=34, seed=14):
        """Petals, leaves or snow in the air."""
        dice = random.Random(seed)
        for _ in range(count if self.falls else 0):
            x, y, s = dice.uniform(10, 1014), dice.uniform(30, 560), dice.uniform(0.6, 1.3)
            if self.falls == "snow":
                self.p.oval(x, y, 2.6 * s, 2.6 * s, WHITE, 0.85)
                continue
            tone = rgb(self.leaves)
            self.c.save()
            self.c.translate(x, y)
            self.c.rotate(dice.uniform(0, 6))
            self.p.shape([[0, -5 * s], (4 * s, 0), [0, 5 * s], (-3 * s, 0)], light(tone, 0.2), line=0.8,
                         outline=0.3)
            self.c.restore()

    def veil(self, top, bottom, alpha=0.7, color=WHITE):
        """Mist between two heights."""
        middle = (top + bottom) / 2
        paint = cairo.LinearGradient(0, top, 0, bottom)
        for at, part in ((0, 0), ((middle - top) / (bottom - top), alpha), (1, 0)):
            paint.add_color_stop_rgba(at, *color, part)
        self.c.rectangle(0, top, WIDE, bottom - top)
        self.c.set_source(paint)
        self.c.fill()


def size_at(y):
    """How large things are that stand at a height of the picture."""
    return 0.45 + (y - HORIZON) / 330


def fireflies(c, count, top, bottom=HIGH, seed=6):
    dice = random.Random(seed)
    for _ in range(count):
        x, y = dice.uniform(10, WIDE - 10), dice.uniform(top, bottom)
        firefly(c, x, y, dice.uniform(12, 24))



def mist(c, x, y, rx, ry, color, alpha):
    """Soft at all its edges."""
    c.save()
    c.translate(x, y)
    c.scale(rx, ry)
    paint = cairo.RadialGradient(0, 0, 0, 0, 0, 1)
    for i in range(9):
        paint.add_color_stop_rgba(i / 8, *color, alpha * (0.5 + 0.5 * math.cos(math.pi * i / 8)))
    c.set_source(paint)
    c.arc(0, 0, 1, 0, 7)
    c.fill()
    c.restore()


def petals(c, count, seed, top=0, bottom=HIGH):
    dice = random.Random(seed)
    for _ in range(count):
        c.save()
        c.translate(dice.uniform(0, WIDE), dice.uniform(top, bottom))
        c.rotate(dice.uniform(0, 6))
        size = dice.uniform(0.8, 1.6)
        Pen(c).shape([[0, -5 * size], (4 * size, 0), [0, 5 * size], (-3 * size, 0)], rgb("#FFD3E0"), line=0.8,
                     outline=0.3)
        c.restore()


def stand(c, name, tone, x, y, size):
    """A thing on the ground, with its shadow."""
    b.shadow(c, x, y, size * 0.5, size * 0.1, 0.4)
    c.save()
    c.translate(x - size / 2, y - size * 0.96)
    c.scale(size / 100, size / 100)
    (CHARMS | THINGS | FURNISHINGS)[name](Pen(c), rgb(tone))
    c.restore()
