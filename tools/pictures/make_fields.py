"""Draws the fields of the battles, "AnimateBG/field_<place>/field_<place>.png" on 1024 x 576: the sky, the trees and
the lights of the stories' scenery, and before them open ground whose joints follow the grid of the fight."""
import random

import buildings as b
from floors import FAR, LEFT, NEAR, RIGHT, Wall, boards, edge, line, mats, place, pool, quad, slabs, trodden
from make_backgrounds import RED, air, bamboo, boat, bow, cave, reeds, trunk
from motifs import lantern, torii
from palette import GOLD, INK, WHITE, dark, light, rgb
from photos import full_screen, save_photo
from places import WIDE, Place, stand
from scenery import gradient, pagoda
from shapes import Pen, fill, glow, slope, text
from things import THINGS

SKYLINE = 196  # higher than in the stories: the camera looks down


class Rainy(Place):
    """Without a sun, and with light in the windows."""

    def __init__(self, c, season):
        super().__init__(c, season)
        self.tint, self.lamps = ("#A4B0CC", "#7C8CB4"), 0.7

    def sky(self, *_):
        gradient(self.c, ((0, "#56668E"), (0.3, "#8090B0"), (0.46, "#A4B0C4")))
        for i, x in enumerate(range(-40, 1100, 90)):
            y = 62 + i * 37 % 50
            self.p.oval(x, y, 110, 30, rgb("#6A7A9E" if i % 2 else "#5C6C92"), 0.5)


def outside(land, floor, season="spring", hour="day", moon=(392, 116), after=None):
    """`land` lies behind the field, `floor` is the field with what stands on it. The moon keeps to where the battle
    has no panel."""
    def draw(c):
        spot = Rainy(c, season) if hour == "rain" else Place(c, season, hour)
        c.save()
        c.translate(0, -44)
        spot.sky(moon)
        c.restore()
        for part in (land, floor):
            with spot.land():
                part(spot)
            spot.shine()
        pool(c, 2.6, 7, 440, *(("#FFC27A", 0.42) if spot.dark() else ("#FFFFFF", 0.22)))
        if after:
            after(c)
    return draw


def standing_lantern(spot, x, z, size=2.0):
    x, y = place(x, z)
    b.shadow(spot.c, x, y, 17 * size, 5 * size, 0.4)
    spot.lantern(x, y, size)


# --- town, by day and by night

def town_land(spot):
    spot.mountains(12, SKYLINE)
    for x in range(20, 1024, 74):
        spot.tree(x + x % 31, SKYLINE + 2, 34, x)
    spot.houses(SKYLINE + 12, 5, 1.35)
    spot.ground(SKYLINE + 6)
    spot.houses(SKYLINE + 50, 8, 1.9)


def street(spot):
    edge(spot.c, "#D8CDB8")
    slabs(spot.c, ("#D9C5A0", "#C6B190"), "#8E7A66")
    for z in (14, 8, 2, -4):
        standing_lantern(spot, FAR + 1, z, 1.7)


# --- shrine

def shrine_land(spot):
    spot.mountains(12, SKYLINE)
    pagoda(spot.c, 730, SKYLINE + 4, 84, 5, rgb("#8A4A4A"), rgb("#FFE9B0"))
    spot.wood(SKYLINE + 4, 24, 3)
    spot.wood(SKYLINE + 16, 32, 8, "#3F8060")
    spot.ground(SKYLINE + 10)
    torii(spot.p, 470, SKYLINE + 34, 176)
    spot.tree(990, 306, 120, 5)


def approach(spot):
    edge(spot.c, "#C9C2D0")
    slabs(spot.c, ("#B9B3C0", "#9C98AC"), "#5E5874", 7, worn=0.12)
    for z in (15, 5, -2):
        standing_lantern(spot, FAR + 1, z, 1.9)


# --- mist

def misty_land(spot):
    spot.mountains(4, SKYLINE - 30)
    spot.wood(SKYLINE - 20, 18, 3, "#7FA598")
    spot.veil(90, 230, 0.8)
    spot.houses(SKYLINE + 10, 21, 1.0)
    spot.ground(SKYLINE + 6, 160)
    for row in range(3):
        for i in range(6):
            x, y, s = 420 + i * 130 - row * 26, SKYLINE + 24 + row * 18, 1 + row * 0.16
            spot.p.shape([[x, y], [x + 96 * s, y], [x + 86 * s, y + 12 * s], [x - 14 * s, y + 12 * s]],
                         rgb("#BFE0E4"), line=1.4)
    for i, x in enumerate((24, 60, 100, 900, 944, 990)):
        bamboo(spot.p, x, 330 - i % 3 * 24, 360)


def meadow(spot):
    trodden(spot.c, "#D9CCA0", "#7FA878", 3)


def haze(c):
    spot = Place(c)
    spot.veil(90, 260, 0.5)
    spot.veil(440, 640, 0.3)


# --- eight lanterns, and a ninth a little apart

def lantern_land(spot):
    spot.mountains(30, SKYLINE)
    spot.wood(SKYLINE + 4, 26, 12)
    spot.ground(SKYLINE + 8)
    spot.p.shape([(700, SKYLINE + 10), (900, SKYLINE + 10), (950, SKYLINE + 46), (1030, SKYLINE + 110), (1030, 400),
                  (640, 400), (690, SKYLINE + 60)], rgb("#8CBFD8"), line=2)
    for x, y, wide in ((716, 22, 60), (800, 34, 80), (740, 52, 90), (860, 60, 70), (800, 80, 110)):
        spot.p.line([(x, SKYLINE + y), (x + wide / 2, SKYLINE + y - 2), (x + wide, SKYLINE + y)], WHITE, 2, 0.6)
    bow(spot.p, 800, SKYLINE + 30, 280, 40)
    spot.tree(1010, 330, 100, 9)


def row_of_lanterns(spot):
    trodden(spot.c, "#D9CBB0", "#6FB36A", 8)
    for i in range(8):
        standing_lantern(spot, FAR + 0.9, 16.4 - i * 2.2, 1.25 + i * 0.07)
    standing_lantern(spot, NEAR - 1.9, 11.4, 2.5)


# --- river

def river_land(spot):
    spot.mountains(20, SKYLINE)
    spot.houses(SKYLINE, 9, 0.9)
    spot.wood(SKYLINE + 6, 16, 4)
    spot.water(SKYLINE + 4, "#CFE6EC", "#5A9AC6")
    bow(spot.p, 760, SKYLINE + 30, 420, 56)
    boat(spot.p, 960, 322, 1.1)


def landing(spot):
    """Planks on posts above the water."""
    c, p = spot.c, spot.p
    for z in range(RIGHT, LEFT + 2, 4):
        x, y = place(NEAR - 0.5, z)
        b.rect(p, x - 8, y, 16, 70, rgb("#6E4A34"), 2)
        p.line([(x - 26, y + 66), (x, y + 72), (x + 30, y + 66)], WHITE, 2, 0.6)
    edge(c, "#A87A50", 0.34, stones=False)
    boards(c, "#C4935E")
    for x in (NEAR - 0.5, FAR):
        quad(c, x, RIGHT, x + 0.5, LEFT, rgb("#8C5A3A"))
        line(c, (x + 0.5, RIGHT), (x + 0.5, LEFT), light(rgb("#8C5A3A"), 0.4), 1.6)
    ends = [place(FAR + 0.25, z) for z in range(LEFT, RIGHT, -4)]
    for (x, y), (x2, y2) in zip(ends, ends[1:]):
        p.line([(x, y - 26), ((x + x2) / 2, (y + y2) / 2 - 12), (x2, y2 - 26)], rgb("#7A5A3A"), 5)
        p.line([(x, y - 27), ((x + x2) / 2, (y + y2) / 2 - 13), (x2, y2 - 27)], rgb("#E0C08A"), 3)
    for x, y in ends:
        b.rect(p, x - 6, y - 34, 12, 36, rgb("#8C5A3A"), 2)
        p.oval(x, y - 34, 6.5, 3.4, light(rgb("#8C5A3A"), 0.35))
    standing_lantern(spot, FAR + 0.2, 7, 1.6)
    reeds(p, (24, 92, 170, 250), 560)


# --- hill

def hill_land(spot):
    spot.mountains(8, SKYLINE)
    spot.houses(SKYLINE - 2, 3, 0.5)
    spot.ground(SKYLINE, 200)
    dice = random.Random(8)
    for row in range(7):
        tone = rgb(("#F58AAE", "#FFD75E", "#B793E6", "#FFFFFF", "#F27A6A", "#8FA6E8", "#F58AAE")[row])
        for _ in range(90):
            x, y, s = dice.uniform(0, WIDE), SKYLINE + 12 + row * 16 + dice.uniform(-5, 5), 2 + row * 0.4
            spot.p.oval(x, y, s, s * 0.8, tone)
    spot.tree(900, 280, 110, 5)


def flowery(spot):
    trodden(spot.c, "#B9CE88", "#6FB36A", 11)
    dice = random.Random(4)
    for _ in range(240):  # along the near edge
        z, off = dice.uniform(RIGHT, LEFT), dice.uniform(0.3, 4)
        x, y = place(NEAR - 0.8 - off, z)
        s = dice.uniform(3, 5)
        spot.p.oval(x, y, s, s * 0.8, rgb(dice.choice(("#F58AAE", "#FFD75E", "#B793E6", "#FFFFFF", "#F27A6A"))))


# --- forest

def forest_land(spot):
    spot.wood(SKYLINE - 30, 44, 3, "#8FC49A")
    spot.wood(SKYLINE - 6, 52, 8, "#5FA476")
    spot.ground(SKYLINE - 4, 200, "#9CCB84", "#3F7F52")
    for x, wide in ((30, 50), (190, 26), (430, 26), (600, 32), (770, 30), (900, 46), (1030, 74)):
        spot.c.save()
        spot.c.translate(0, -44 + wide * 0.5)
        trunk(spot.p, x, wide)
        spot.c.restore()
    for i, x in enumerate((520, 700, 850, 970)):
        b.bush(spot.p, x, SKYLINE + 40 + i * 18, 26, rgb("#58A860"), rgb("#F7F0D0"), i)


def clearing(spot):
    trodden(spot.c, "#C9B586", "#4F9A5C", 6)


def beams(c):
    for i in range(5):
        c.move_to(420 + i * 70, -10)
        for x, y in ((470 + i * 70, -10), (330 + i * 110, 420), (220 + i * 110, 420)):
            c.line_to(x, y)
        fill(c, slope((1, 1, 0.8, 0.22), (1, 1, 0.8, 0), 0, 420))


# --- on the red bridge

def stream(spot):
    spot.mountains(20, SKYLINE)
    spot.houses(SKYLINE, 9, 0.9)
    spot.wood(SKYLINE + 6, 16, 4)
    spot.water(SKYLINE + 4, "#CFE6EC", "#5A9AC6")


def bridge(spot):
    c, p = spot.c, spot.p
    edge(c, "#A63A34", 0.8, stones=False)
    boards(c, "#E8BE8E", 9)
    quad(c, NEAR - 0.5, RIGHT, NEAR, LEFT, RED)
    line(c, (NEAR, RIGHT), (NEAR, LEFT), dark(RED, 0.5), 2)
    quad(c, FAR, RIGHT, FAR + 0.5, LEFT, RED)
    for up, wide in ((1.5, 9), (0.75, 6)):
        for tone, more in ((dark(RED, 0.55), 3.4), (RED, 0)):
            line(c, (FAR + 0.25, RIGHT, up), (FAR + 0.25, LEFT + 0.4, up), tone, wide + more)
        line(c, (FAR + 0.25, RIGHT, up + 0.06), (FAR + 0.25, LEFT + 0.4, up + 0.06), light(RED, 0.35), 1.6, 0.7)
    for z in range(LEFT, RIGHT, -2):
        (x, y), (_, top) = place(FAR + 0.25, z), place(FAR + 0.25, z, 2 if z % 4 == 1 else 1.4)
        b.rect(p, x - 5, top, 10, y - top + 2, RED, 2)
        if z % 4 == 1:
            p.oval(x, top - 3, 8, 7, dark(GOLD, 0.55))
            p.oval(x, top - 3, 6.4, 5.6, GOLD)
    for z in (13, 5, -3):
        x, y = place(FAR + 0.25, z, 2.2)
        p.line([(x, y - 4), (x, y - 44)], dark(b.WOOD, 0.4), 4)
        lantern(p, x, y - 44, 0.58)
        spot.lights.append((x, y - 32, 80))


def lamplit(c):
    for z in (13, 5, -3):
        pool(c, FAR - 1, z, 230, alpha=0.4)


# --- inside

class Room:
    """Two walls of wood and a floor that runs on towards the viewer."""

    def __init__(self, c, wall, wood, bays="paper", lit="#FFF6DF"):
        self.c, self.p, self.wood = c, Pen(c), rgb(wood)
        self.long, self.end = Wall(c), Wall(c, True)
        fill_all(c, dark(rgb(wall), 0.5))
        for side, shade in ((self.end, 0.16), (self.long, 0)):
            side.part(0, 0, side.long, 9, dark(rgb(wall), shade))
            for a in range(0, side.long, 4):
                if bays == "paper":
                    self.screen(side, a + 0.2, a + 3.8, dark(rgb(lit), shade))
            for low, high in ((0, 0.35), (4.1, 4.6), (7.2, 7.6)):
                side.part(0, low, side.long, high, dark(self.wood, 0.2 + shade), 1.6)
            for a in range(0, side.long + 1, 4):
                side.part(a - 0.22, 0, a + 0.22, 9, dark(self.wood, 0.1 + shade), 1.8)

    def screen(self, side, a, z, paper):
        side.part(a, 0.35, z, 4.1, paper, 1.8)
        side.part(a, 0.35, z, 1.2, dark(self.wood, 0.05), 1.4)
        for k in range(1, 6):
            x = a + (z - a) * k / 6
            side.line(x, 1.2, x, 4.1, self.wood, 3.4 if k == 3 else 1.6)
        for k in range(1, 4):
            side.line(a, 1.2 + k * 0.72, z, 1.2 + k * 0.72, self.wood, 1.6)

    def foot(self):
        """Where the walls meet the floor it is darker."""
        for deep in (0.3, 0.7, 1.2):
            quad(self.c, FAR - deep, RIGHT, FAR, LEFT, INK, 0.12)
            quad(self.c, -8, LEFT - deep, FAR, LEFT, INK, 0.12)

    def lamp(self, along, up=5.6, size=1.9):
        x, y = self.long.at(along, up)
        glow(self.c, x, y + 16, 130, rgb("#FFC56B"), 0.7)
        lantern(self.p, x, y, 0.36 * size)


def fill_all(c, color):
    c.set_source_rgb(*color)
    c.paint()


def at_wall(c, name, tone, z, size, x=FAR - 0.9):
    stand(c, name, tone, *place(x, z), size)


def dojo(c):
    room = Room(c, "#D9B98A", "#8A5A3A")
    boards(c, "#C48A56", 4, -8, FAR, 0.05)
    room.foot()
    wall = room.long
    for first in (8, 16):  # weapons between the screens
        wall.part(first + 0.22, 0.35, first + 3.78, 4.1, rgb("#E7CDA0"), 1.6)
        for up in (1.1, 3.1):
            wall.part(first + 0.5, up, first + 3.5, up + 0.22, dark(b.WOOD, 0.2), 1.2)
        for i in range(5):
            a = first + 0.8 + i * 0.6
            wall.line(a, 0.6, a, 3.8 - i % 2 * 0.3, dark(b.WOOD, 0.6), 8)
            wall.line(a, 0.6, a, 3.8 - i % 2 * 0.3, rgb(("#D9A86A", "#C98A4A")[i % 2]), 5)
            wall.line(a - 0.16, 1.5, a + 0.16, 1.5, INK, 3)
    wall.part(12.5, 0.6, 15.5, 4.0, rgb("#FBF3DF"), 2)
    for i, sign in enumerate("灯心"):
        text(c, sign, *wall.at(14, 3.15 - i * 1.6), 48, rgb("#2B1607"), 0.5, True, "Noto Serif CJK JP")
    at_wall(c, "drum", "#C4392F", 13.4, 84)
    at_wall(c, "armour", "#3A4675", -3.4, 130)
    pool(c, 2.6, 7, 420, "#FFF3D0", 0.3)


def drawers(wall, first, wide, rows, tone):
    """A chest that stands against a wall, two drawers to a row."""
    high = 0.75 * rows + 0.2
    wall.part(first - 0.12, 0, first + wide + 0.12, high + 0.14, dark(tone, 0.45), 3)
    wall.part(first, 0.08, first + wide, high, tone, 2)
    for row in range(rows):
        for left in (first + 0.14, first + 0.14 + wide / 2):
            up = 0.2 + row * 0.75
            wall.part(left, up, left + wide / 2 - 0.28, up + 0.58, light(tone, 0.16), 1.6)
            wall.c.arc(*wall.at(left + wide / 4 - 0.14, up + 0.3), 4.5, 0, 7)
            fill(wall.c, GOLD)


def vault(c):
    room = Room(c, "#8A5E46", "#5E3A2A", "")
    for side in (room.end, room.long):
        for a in range(0, side.long, 4):
            for k in range(1, 8):
                side.line(a + k / 2, 0.35, a + k / 2, 4.1, dark(rgb("#8A5E46"), 0.4), 1.6)
    boards(c, "#A8744A", 6, -8, FAR)
    room.foot()
    for first, wide, rows, tone in ((1.2, 3.4, 3, "#8A4B32"), (5.2, 2.4, 2, "#B5734A"), (8.4, 3.6, 4, "#A0603A"),
                                    (12.6, 2.6, 2, "#8A4B32"), (15.8, 3.4, 3, "#B5734A"), (19.8, 3.4, 4, "#A0603A")):
        drawers(room.long, first, wide, rows, rgb(tone))
    for z, size in ((11.9, 26), (7.6, 32), (3.2, 38), (-0.6, 42)):
        at_wall(c, "coin", "#F2C14E", z, size, FAR - 1.2)
    for along in (2, 10, 18):
        room.lamp(along)
    pool(c, 2.6, 7, 460, "#FFC56B", 0.4)


def studio(c):
    room = Room(c, "#C9A98A", "#7A5038")
    wall = room.long
    for first in (4, 12, 20):
        wall.part(first + 0.22, 0.35, first + 3.78, 4.1, rgb("#5A3A2C"), 2)
        for row in range(3):
            up = 0.5 + row * 1.2
            wall.part(first + 0.22, up - 0.12, first + 3.78, up, rgb("#A87850"), 1)
            for i in range(5):
                x, y = wall.at(first + 0.7 + i * 0.66, up)
                size = 0.22 + first * 0.006
                c.save()
                c.translate(x - 50 * size, y - 96 * size)
                c.scale(size, size)
                THINGS[("stone", "powder")[(row + i) % 2]](
                    Pen(c), rgb(("#C8B8A0", "#C4392F", "#F2C14E", "#8E6BF0")[(i + row + first) % 4]))
                c.restore()
    boards(c, "#B07A50", 8, -8, FAR)
    room.foot()
    at_wall(c, "desk", "#8A4B32", 10, 96)
    at_wall(c, "bench", "#A0603A", -2.4, 130)
    pool(c, 2.6, 7, 420, "#FFF3D0", 0.3)


def castle(c):
    """Golden walls with old pines."""
    room = Room(c, "#E8C878", "#3A2230", "")
    for side, shade in ((room.end, 0.2), (room.long, 0)):
        for a in range(0, side.long, 4):
            for half in (0, 1):
                x = a + 0.22 + half * 1.78
                side.part(x, 0.35, x + 1.78, 4.1, dark(rgb("#F0CB6E"), shade), 2)
                side.part(x + 0.12, 0.5, x + 1.66, 3.95, dark(rgb("#F7DC92"), shade))
                px, py = side.at(x + (1.5 if half == 0 else 0.28), 2.1)
                for tone, r in ((dark(rgb("#8A2F38"), 0.3), 4.4), (GOLD, 3)):
                    room.p.oval(px, py, r, r * 1.15, tone)
            if side is room.long:
                pine(room, a)
    mats(c, "#CFC988", "#2F5A4A", -10, FAR)
    room.foot()
    for along in (4, 12, 20):
        room.lamp(along, 5.9, 1.7)
    pool(c, 2.6, 7, 460, "#FFE0A0", 0.35)


def pine(room, first):
    """Across two sliding doors."""
    wall, p, dice = room.long, room.p, random.Random(first)
    stem = [wall.at(first + 0.7, 0.5), wall.at(first + 1.1, 1.5), wall.at(first + 1.9, 2.1), wall.at(first + 2.9, 2.8)]
    p.line(stem, dark(rgb("#7A4A34"), 0.3), 8)
    p.line(stem, rgb("#8A5A3E"), 5)
    for along, up in ((0.9, 2.7), (1.5, 3.3), (2.5, 3.4), (3.1, 2.9), (2.3, 1.8), (0.8, 1.8)):
        x, y = wall.at(first + along + dice.uniform(-0.1, 0.1), up)
        for dx, dy, r in ((-9, 3, 10), (9, 4, 10), (0, -2, 13)):
            p.oval(x + dx, y + dy, r, r * 0.56, dark(rgb("#3F7F62"), 0.35))
        for dx, dy, r in ((-9, 1, 9), (9, 2, 9), (0, -4, 12)):
            p.oval(x + dx, y + dy, r, r * 0.5, rgb("#4F9A72"))


# --- below the ground

def mine(c):
    c.save()
    c.translate(0, -40)
    cave(c, "#8A6A52", "#A8845E", [("ore", "#F2C14E", 820, 290, 80), ("ore", "#8FB0DE", 900, 304, 60)], "#FFC98A")
    c.restore()
    p, wood = Pen(c), rgb("#8C5A38")
    x, y = place(FAR + 0.8, 7)
    p.shape([[x - 74, y + 20], [x - 66, y - 108], (x, y - 128), [x + 66, y - 108], [x + 74, y + 40]], rgb("#2A1C20"), line=2)
    trodden(c, "#B08C66", "#6E5444", 12)
    for z in (6.3, 7.7):  # a way for the carts, between the two sides
        for at in range(-14, 18):
            if z < 7:
                quad(c, at / 2, 5.7, at / 2 + 0.22, 8.3, dark(wood, 0.2))
        line(c, (-9, z), (FAR + 0.8, z), INK, 7)
        line(c, (-9, z), (FAR + 0.8, z), rgb("#AEB6C8"), 4)
    for side in (-1, 1):
        b.rect(p, x + side * 74 - 8, y - 118 + side * 10, 16, 136, wood, 2)
    p.shape([[x - 98, y - 138], [x + 98, y - 118], [x + 98, y - 100], [x - 98, y - 120]], light(wood, 0.1), line=2)
    for dx in (-150, 170):
        glow(c, x + dx, 96, 120, rgb("#FFC56B"), 0.7)
        lantern(p, x + dx, 78, 0.65)
    at_wall(c, "ore", "#F2C14E", -3.6, 100, FAR + 0.3)
    pool(c, 2.6, 7, 460, "#FFC98A", 0.35)


def vein(c, z, size, tones, x=FAR + 0.6):
    """Crystals that grow out of a rock, the tallest in its middle."""
    at, ground = place(x, z)
    p, stone, dice = Pen(c), rgb("#5C5A92"), random.Random(round(z * 10))
    b.shadow(c, at, ground + 2, size * 0.95, size * 0.2, 0.5)
    glow(c, at, ground - size * 0.6, size * 1.5, light(rgb(tones[0]), 0.2), 0.45)
    for i, lean in sorted(enumerate((-0.62, 0.58, -0.3, 0.28, 0)), key=lambda one: -abs(one[1])):
        c.save()
        c.translate(at + lean * size * 0.8, ground - size * 0.16)
        c.rotate(lean * 0.9)
        tall = size * (1.25 - abs(lean) * 0.9) * dice.uniform(0.9, 1.1) / 100
        c.scale(tall * 0.8, tall)
        c.translate(-50, -92)
        THINGS["crystal"](p, rgb(tones[i % len(tones)]))
        c.restore()
    rock = [[at - size, ground + 4], (at - size * 0.8, ground - size * 0.3), (at - size * 0.4, ground - size * 0.2),
            (at - size * 0.05, ground - size * 0.38), (at + size * 0.35, ground - size * 0.18),
            (at + size * 0.75, ground - size * 0.3), [at + size, ground + 5], (at, ground + size * 0.14)]
    p.shape(rock, stone, line=2.4)
    p.line([(at - size * 0.7, ground - size * 0.2), (at - size * 0.4, ground - size * 0.1),
            (at - size * 0.05, ground - size * 0.27)], light(stone, 0.35), 2.4, 0.8)


def crystals(c):
    c.save()
    c.translate(0, -40)
    cave(c, "#5A5A9A", "#7A7AB8", [], "#8FC8FF")
    c.restore()
    dice = random.Random(3)
    rubble = [[(x, y + dice.uniform(-8, 8)) for x in range(120, 1080, 46)] for y in (SKYLINE, SKYLINE + 34)]
    Pen(c).shape([[60, SKYLINE + 26], *rubble[0], *reversed(rubble[1])], rgb("#57568C"), line=2.2)
    blue, violet, pale = "#58B7E8", "#8E6BF0", "#B48CF0"
    trodden(c, "#8484BE", "#4A4A7E", 12)
    for z, size, tones in ((13.6, 50, (violet, pale)), (8.8, 62, (blue, violet)), (4.6, 46, (pale, violet)),
                           (0.4, 78, (blue, pale)), (-4.4, 88, (violet, blue))):
        vein(c, z, size, tones)
    pool(c, 2.6, 7, 460, "#8FC8FF", 0.4)


FIELDS = {
    "field_town": outside(town_land, street),
    "field_night": outside(town_land, street, hour="night"),
    "field_red": outside(town_land, street, hour="red night"),
    "field_moonless": outside(town_land, street, hour="no moon"),
    "field_shrine": outside(shrine_land, approach, hour="dusk", moon=(296, 116)),
    "field_mist": outside(misty_land, meadow, "summer", "mist", after=haze),
    "field_lantern": outside(lantern_land, row_of_lanterns, hour="night"),
    "field_river": outside(river_land, landing, "summer", "evening"),
    "field_bridge": outside(stream, bridge, "summer", "night", after=lamplit),
    "field_hill": outside(hill_land, flowery),
    "field_forest": outside(forest_land, clearing, "summer", after=beams),
    "field_town_evening": outside(town_land, street, hour="evening"),
    "field_town_rain": outside(town_land, street, hour="rain"),
    "field_mist_night": outside(misty_land, meadow, "summer", "night", after=haze),
    "field_mist_rain": outside(misty_land, meadow, "summer", "rain", after=haze),
    "field_river_night": outside(river_land, landing, "summer", "night"),
    "field_forest_rain": outside(forest_land, clearing, "summer", "rain"),
    "field_dojo": dojo, "field_vault": vault, "field_studio": studio, "field_castle": castle, "field_mine": mine,
    "field_cave": crystals,
}
AIR = {"field_town": "petal", "field_night": "petal", "field_red": "petal", "field_shrine": "petal",
       "field_hill": "petal", "field_lantern": "firefly", "field_river": "firefly", "field_forest": "firefly",
       "field_cave": "firefly", "field_town_evening": "petal", "field_river_night": "firefly",
       "field_town_rain": "rain", "field_mist_rain": "rain", "field_forest_rain": "rain"}


def jobs():
    return dict.fromkeys(FIELDS)


def make(out, name, _):
    folder = out / f"bundles/AnimateBG/{name}"
    save_photo(full_screen(FIELDS[name]), folder / f"{name}.png")
    if name in AIR:
        air(folder, name, AIR[name])
