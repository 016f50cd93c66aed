"""The ground of the battles as their camera sees it: a grid of cells, turned and seen from above.

x runs away from the viewer to the right, z to the left. Fighters stand on odd x and even z, two cells apart, so
joints lie on even x and odd z. All is measured in cells; the camera is that of BattleCamera.json.
"""
import math
import random

from palette import dark, light, mix, rgb
from shapes import Pen, fill, glow, stroke

CAMERA = (-16.474, 12.96, -1.88)
YAW, PITCH = math.radians(66), math.radians(29)
LENS = 288 / 1.08 / math.tan(math.radians(20.89 / 2))  # a field is a little larger than the screen
NEAR, FAR = -2, 6    # the edges along z
RIGHT, LEFT = -9, 17  # and along x


def place(x, z, up=0.0):
    """Where that lies in the picture."""
    x, z, up = x - CAMERA[0], z - CAMERA[2], up - CAMERA[1]
    side = x * math.cos(YAW) - z * math.sin(YAW)
    deep = x * math.sin(YAW) + z * math.cos(YAW)
    away = deep * math.cos(PITCH) - up * math.sin(PITCH)
    return 512 + LENS * side / away, 288 - LENS * (up * math.cos(PITCH) + deep * math.sin(PITCH)) / away


def path(c, points):
    c.new_path()
    for point in points:
        c.line_to(*place(*point))
    c.close_path()


def quad(c, x1, z1, x2, z2, color, alpha=1):
    path(c, ((x1, z1), (x2, z1), (x2, z2), (x1, z2)))
    fill(c, color, alpha)


def line(c, a, b, color, width, alpha=1):
    c.new_path()
    c.move_to(*place(*a))
    c.line_to(*place(*b))
    stroke(c, color, width, alpha)


def stone(c, x1, z1, x2, z2, tone, joint, gap=0.05):
    """One slab; light comes from behind."""
    quad(c, x1, z1, x2, z2, joint)
    x1, z1, x2, z2 = x1 + gap, z1 + gap, x2 - gap, z2 - gap
    quad(c, x1, z1, x2, z2, tone)
    line(c, (x2, z1), (x2, z2), light(tone, 0.45), 1.6, 0.7)
    line(c, (x1, z2), (x2, z2), light(tone, 0.35), 1.2, 0.5)
    line(c, (x1, z1), (x1, z2), dark(tone, 0.3), 1.6, 0.5)


def edge(c, tone, deep=0.7, near=NEAR, far=FAR, stones=True):
    """Kerbs along both long sides and the left end, and how high the ground lies above the land."""
    tone = rgb(tone)
    path(c, ((near - 0.5, RIGHT), (near - 0.5, LEFT + 0.5), (near - 0.5, LEFT + 0.5, -deep), (near - 0.5, RIGHT, -deep)))
    fill(c, dark(tone, 0.45))
    joint = dark(tone, 0.5)
    z = RIGHT
    while stones and z < LEFT:
        line(c, (near - 0.5, z), (near - 0.5, z, -deep), dark(tone, 0.65), 1.6)
        for x in (near - 0.5, far):
            stone(c, x, z, x + 0.5, z + 2, tone, joint, 0.03)
        z += 2
    for x in range(near, far, 2) if stones else ():
        stone(c, x, LEFT, x + 2, LEFT + 0.5, tone, joint, 0.03)


def slabs(c, tones, joint, seed=4, near=NEAR, far=FAR, worn=0.0):
    """Stones of one or two places; `worn` of them are broken and green."""
    dice, tones, joint = random.Random(seed), [rgb(tone) for tone in tones], rgb(joint)
    for x in range(near, far, 2):
        z = RIGHT
        while z < LEFT:
            long = min(dice.choice((2, 2, 4)), LEFT - z)
            tone = mix(*tones, dice.random())
            stone(c, x, z, x + 2, z + long, tone, joint)
            for _ in range(3 * long):  # grain
                at = place(dice.uniform(x + 0.3, x + 1.7), dice.uniform(z + 0.3, z + long - 0.3))
                Pen(c).oval(*at, dice.uniform(1, 4), dice.uniform(0.6, 1.4), dark(tone, 0.25), 0.4)
            if dice.random() < worn:
                a, b = dice.uniform(0.4, 1.6), dice.uniform(0.4, 1.6)
                points = [place(x + 0.05, z + a), place(x + 0.8, z + (a + b) / 2 + 0.3), place(x + 1.2, z + b - 0.1),
                          place(x + 1.95, z + b)]
                Pen(c).line(points, joint, 1.8, 0.8)
                for _ in range(8):
                    at = place(x + dice.choice((0.1, 1.9)), dice.uniform(z, z + long))
                    Pen(c).oval(*at, dice.uniform(4, 9), dice.uniform(2, 4), rgb("#7FA86A"), 0.75)
            z += long


def boards(c, tone, seed=4, near=NEAR, far=FAR, shine=0.0):
    """Planks along the long side; fighters stand in their middle."""
    dice, tone = random.Random(seed), rgb(tone)
    x = near
    while x < far:
        wide = 0.5 if x == near else 1
        wide = min(wide, far - x)
        z = RIGHT - dice.choice((0, 2, 4))
        while z < LEFT:
            long = min(dice.choice((6, 8, 10)), LEFT - z)
            one = mix(dark(tone, 0.12), light(tone, 0.12), dice.random())
            stone(c, x, z, x + wide, z + long, one, dark(tone, 0.6), 0.03)
            for _ in range(2):  # grain
                at = x + wide * dice.uniform(0.2, 0.8)
                start = dice.uniform(z, z + long * 0.5)
                line(c, (at, start), (at, min(start + dice.uniform(1, 4), z + long)), dark(one, 0.3), 1, 0.5)
            for end in (z + 0.18, z + long - 0.18):
                for side in (0.25, 0.75):
                    Pen(c).oval(*place(x + wide * side, end), 1.5, 1, dark(tone, 0.75))
            z += long
        x += wide
    for z in range(RIGHT, LEFT, 4) if shine else ():  # polished
        quad(c, near, z + 0.4, far, z + 1.8, (1, 0.97, 0.86), shine)


def mats(c, straw, cloth, near=NEAR, far=FAR):
    """Two lie side by side, the next two across them."""
    straw, cloth = rgb(straw), rgb(cloth)
    for row, x in enumerate(range(near, far, 4)):
        for column, z in enumerate(range(RIGHT, LEFT + 2, 4)):
            for half in (0, 2):
                along = (row + column) % 2 == 0
                x1, z1 = (x + half, z) if along else (x, z + half)
                x2, z2 = (x1 + 2, z1 + 4) if along else (x1 + 4, z1 + 2)
                x2, z2 = min(x2, far), min(z2, LEFT)
                tone = mix(straw, light(straw, 0.2) if along else dark(straw, 0.12), 0.8)
                quad(c, x1, z1, x2, z2, dark(cloth, 0.5))
                quad(c, x1 + 0.03, z1 + 0.03, x2 - 0.03, z2 - 0.03, tone)
                for k in range(1, 16):  # the weave runs across the mat
                    if along:
                        at = z1 + (z2 - z1) * k / 16
                        line(c, (x1, at), (x2, at), dark(tone, 0.2), 0.8, 0.5)
                    else:
                        at = x1 + (x2 - x1) * k / 16
                        line(c, (at, z1), (at, z2), dark(tone, 0.2), 0.8, 0.5)
                for side in (0, 1):  # hems on the long sides
                    if along:
                        at = (x1 + 0.03, x2 - 0.21)[side]
                        quad(c, at, z1 + 0.03, at + 0.18, z2 - 0.03, cloth)
                        line(c, (at + 0.09, z1), (at + 0.09, z2), light(cloth, 0.4), 1, 0.6)
                    else:
                        at = (z1 + 0.03, z2 - 0.21)[side]
                        quad(c, x1 + 0.03, at, x2 - 0.03, at + 0.18, cloth)
                        line(c, (x1, at + 0.09), (x2, at + 0.09), light(cloth, 0.4), 1, 0.6)


def trodden(c, tone, grass, seed=5, near=NEAR - 0.6, far=FAR):
    """Bare ground where many feet went, grass growing over its edge."""
    dice, p, tone, grass = random.Random(seed), Pen(c), rgb(tone), rgb(grass)
    rim = [(near, z) for z in range(RIGHT, LEFT, 2)] + [(x, LEFT) for x in range(round(near) + 1, round(far), 2)]
    rim += [(far, z) for z in range(LEFT, RIGHT, -2)]
    rim = [(x + dice.uniform(-0.35, 0.35), z + dice.uniform(-0.4, 0.4)) for x, z in rim]
    for grow, color in ((1.05, dark(grass, 0.22)), (1, dark(tone, 0.14)), (0.955, tone)):
        p.smooth([place(3 + (x - 3) * grow, 4 + (z - 4) * grow) for x, z in rim])
        fill(c, color)
    for _ in range(240):
        x, z, size = dice.uniform(near + 0.8, far - 0.8), dice.uniform(RIGHT, LEFT - 1), dice.uniform(2, 13)
        p.oval(*place(x, z), size * 1.5, size * 0.5, dice.choice((light(tone, 0.3), dark(tone, 0.14))), 0.4)
    for _ in range(26):  # pebbles
        x, y = place(dice.uniform(near + 0.8, far - 0.8), dice.uniform(RIGHT, LEFT - 1))
        size = dice.uniform(2, 4.4)
        p.oval(x, y + 1, size * 1.3, size * 0.8, dark(tone, 0.45))
        p.oval(x, y, size * 1.2, size * 0.66, mix(light(tone, 0.4), rgb("#B9BDC8"), 0.4))
    for (x1, z1), (x2, z2) in zip(rim, rim[1:]):
        for _ in range(9):
            part, off = dice.random(), dice.uniform(-0.25, 0.25)
            tuft(p, *place(x1 + (x2 - x1) * part + off, z1 + (z2 - z1) * part + off), dice.uniform(0.8, 1.5), grass)


def tuft(p, x, y, size, tone):
    for lean in (-3, -1, 1, 3):
        p.line([(x + lean, y + 2), (x + lean * 1.5 * size, y - 5 * size), (x + lean * 2.4 * size, y - (10 - abs(lean)) * size)],
               dark(tone, 0.1 + 0.06 * abs(lean)), 1.8 * size)


def pool(c, x, z, reach, tone="#FFC27A", alpha=0.4):
    """Lamplight on the ground."""
    c.save()
    c.translate(*place(x, z))
    c.scale(1, 0.45)
    glow(c, 0, 0, reach, rgb(tone), alpha)
    c.restore()


# --- walls that stand on the far side and at the left end

class Wall:
    """Along the far side from the corner (`along` grows to the right), or along the left end towards the viewer."""

    def __init__(self, c, end=False, far=FAR, left=LEFT):
        self.c, self.end, self.far, self.left = c, end, far, left
        self.long = far + 6 if end else left - RIGHT

    def at(self, along, up):
        return place(self.far - along, self.left, up) if self.end else place(self.far, self.left - along, up)

    def part(self, a, low, b, high, color, edge=0.0, alpha=1):
        """From `a` to `b`, between two heights."""
        self.c.new_path()
        for point in ((a, low), (b, low), (b, high), (a, high)):
            self.c.line_to(*self.at(*point))
        self.c.close_path()
        if edge:
            self.c.set_source_rgba(*color, alpha)
            self.c.fill_preserve()
            stroke(self.c, dark(color, 0.55), edge)
        else:
            fill(self.c, color, alpha)

    def line(self, a, low, b, high, color, width, alpha=1):
        self.c.new_path()
        self.c.move_to(*self.at(a, low))
        self.c.line_to(*self.at(b, high))
        stroke(self.c, color, width, alpha)
