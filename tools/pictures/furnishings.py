"""Furniture as icons on 100 × 100, each in a tone of its own."""
from equipment import drum, plate
from figure import FLOOR as SOLES
from figure import Figure
from hero import HEROES
from palette import CREAM, GOLD, GOLD_PALE, INK, PAPER, SUMI, WHITE, dark, light, rgb
from shapes import glow
from things import GREEN, RED, WOOD, ball, blossom, dango


def legs(p, xs, top, bottom, tone=WOOD):
    for x in xs:
        p.shape([[x - 5, top], [x + 5, top], [x + 4, bottom], [x - 4, bottom]], tone, line=3)


def screen(p, t):
    """Folds in four; a pine stands before the sun."""
    tops = (14, 22, 14, 22, 14)
    for i in range(4):
        x = 6 + i * 22
        p.shape([[x, tops[i]], [x + 22, tops[i + 1]], [x + 22, tops[i + 1] + 66], [x, tops[i] + 74]],
                light(t, 0.25) if i % 2 else t, line=3.5)
    ball(p, 66, 38, 11, RED, shine=False)
    p.line([(24, 84), (30, 62), (22, 50), (34, 38)], WOOD, 5)
    for x, y in ((20, 52), (38, 40), (36, 62)):
        p.shape([(x - 14, y + 3), (x, y - 7), (x + 14, y + 3), (x, y + 6)], dark(GREEN, 0.25), line=2.5)


def armour(p, t):
    legs(p, (34, 66), 80, 96)
    p.c.save()
    p.c.translate(14, 26)
    p.c.scale(0.72, 0.66)
    plate(p, t)
    p.c.restore()
    p.shape([[30, 26], (34, 10), (50, 4), (66, 10), [70, 26], (50, 20)], dark(t, 0.15), line=3)
    p.shape([[50, 18], (38, 12), [32, -2], (44, 8), [50, 12], (56, 8), [68, -2], (62, 12)], GOLD, line=2.5)


def kotatsu(p, t):
    """A warm table with a quilt."""
    p.shape([[20, 48], [80, 48], (92, 70), [99, 88], (50, 95), [1, 88], (8, 70)], rgb("#C4503F"), line=3.5)
    for x, y in ((20, 74), (42, 82), (64, 74), (84, 82)):
        p.oval(x, y, 5, 5, CREAM)
    p.shape([[10, 40], [90, 40], [90, 52], [10, 52]], WOOD, line=3.5)
    for x, y in ((38, 30), (60, 30), (49, 18)):
        ball(p, x, y, 11, t)
        p.oval(x, y - 9, 3, 2, GREEN)


def gramophone(p, t):
    p.shape([[16, 64], [70, 64], [76, 94], [10, 94]], WOOD, line=3.5)
    p.oval(43, 64, 25, 8, INK)
    p.oval(43, 64, 7, 3, RED)
    p.line([(58, 64), (64, 48), (56, 38)], dark(t, 0.4), 9)
    p.shape([[54, 42], (44, 26), [16, 12], (40, 2), (72, 2), [98, 20], (78, 32), [62, 42]], t, line=3.5)
    p.shape([[16, 12], (40, 2), (72, 2), [98, 20], (60, 20)], dark(t, 0.45), line=2.5)


def lamp(p, t):
    glow(p.c, 50, 46, 50, rgb("#FFC56B"), 0.8)
    p.shape([[24, 14], [76, 14], [72, 80], [28, 80]], light(t, 0.35), line=3)
    p.shape([[40, 44], (50, 30), [60, 44], (58, 62), (42, 62)], rgb("#FFE28A"), outline=0)
    for points in ([(24, 14), (28, 92)], [(76, 14), (72, 92)], [(50, 14), (50, 80)], [(25, 36), (75, 36)],
                   [(27, 58), (73, 58)]):
        p.line(points, dark(WOOD, 0.35), 4)
    for y in (10, 78):
        p.shape([[18, y], [82, y], [80, y + 8], [20, y + 8]], WOOD, line=3)


def brazier(p, t):
    p.shape([[10, 38], [90, 38], (88, 70), [70, 92], [30, 92], (12, 70)], t, line=3.5)
    p.oval(50, 38, 41, 13, dark(t, 0.5))
    p.oval(50, 39, 36, 9.5, rgb("#D9D2C4"))
    glow(p.c, 50, 34, 30, rgb("#FF8A3C"), 0.9)
    for x, y in ((38, 36), (52, 32), (62, 38)):
        p.shape([[x - 9, y], [x, y - 7], [x + 9, y - 2], [x + 5, y + 6]], rgb("#E8502E"), line=2.5)
    p.line([(20, 60), (35, 70), (50, 60), (65, 70), (80, 60)], light(t, 0.7), 5)


def bamboo(p, t):
    """Stands before a window."""
    for x in range(14, 90, 12):
        p.shape([[x, 16], [x + 10, 16], [x + 10, 84], [x, 84]], t, line=3)
        for y in (34 + x % 5 * 4, 62 - x % 7 * 2):
            p.line([(x + 1, y), (x + 9, y)], dark(t, 0.45), 3)
    for y in (10, 80):
        p.shape([[6, y], [94, y], [94, y + 9], [6, y + 9]], WOOD, line=3)
    legs(p, (16, 84), 89, 97)


def gate(p, t):
    legs(p, (26, 74), 24, 95, t)
    p.shape([[14, 42], [86, 42], [86, 52], [14, 52]], t, line=3)
    p.shape([[45, 28], [55, 28], [55, 43], [45, 43]], GOLD, line=2.5)
    p.shape([[2, 8], (50, 17), [98, 8], [92, 26], (50, 31), [8, 26]], t, line=3.5)
    p.line([(4, 10), (50, 18), (96, 10)], INK, 5)


def tub(p, t):
    p.shape([[10, 40], [90, 40], [80, 92], [20, 92]], rgb("#C98F52"), line=3.5)
    for y in (58, 78):
        p.line([(14 + (y - 40) * 0.2, y), (86 - (y - 40) * 0.2, y)], dark(WOOD, 0.3), 5)
    p.oval(50, 40, 41, 14, dark(WOOD, 0.5))
    p.oval(50, 40, 36, 10.5, t)
    for x, y, m in ((36, 40, 1), (60, 37, -1)):
        p.shape([(x - 9 * m, y), (x, y - 5), (x + 8 * m, y), [x + 16 * m, y - 5], [x + 16 * m, y + 5],
                 (x, y + 5)],
                rgb("#F0622E"), line=2)


def altar(p, t):
    """A shelf for the gods."""
    p.shape([[2, 78], [98, 78], [98, 89], [2, 89]], t, line=3.5)
    for x in (24, 50, 76):
        p.shape([[x - 12, 38], [x + 12, 38], [x + 12, 78], [x - 12, 78]], light(t, 0.5), line=3)
        p.shape([[x - 6, 48], [x + 6, 48], [x + 6, 76], [x - 6, 76]], dark(t, 0.5), line=2.5)
    p.shape([[4, 40], (24, 32), [34, 16], [66, 16], (76, 32), [96, 40]], dark(t, 0.15), line=3.5)
    p.line([(12, 42), (30, 50), (50, 43), (70, 50), (88, 42)], CREAM, 6)


def chest(p, t):
    p.shape([[14, 8], [86, 8], [86, 92], [14, 92]], t, line=3.5)
    for y in (14, 40, 66):
        for x in (20, 52):
            p.shape([[x, y], [x + 28, y], [x + 28, y + 20], [x, y + 20]], light(t, 0.25), line=2.5)
            p.line([(x + 10, y + 10), (x + 18, y + 10)], INK, 5)


def pot(p, x, y, tone):
    p.shape([(x - 15, y), (x, y - 11), (x + 15, y), (x + 11, y + 14), (x - 11, y + 14)], tone, line=3)
    p.shape([[x + 13, y - 2], [x + 25, y - 8], [x + 17, y + 6]], tone, line=3)
    p.line([(x - 9, y - 9), (x, y - 20), (x + 9, y - 9)], dark(tone, 0.5), 4)


def table(p, t):
    legs(p, (20, 80), 60, 92, t)
    p.shape([[4, 50], [96, 50], [94, 63], [6, 63]], t, line=3.5)
    p.line([(9, 53.5), (91, 53.5)], GOLD, 3)
    pot(p, 40, 34, rgb("#4E6E8C"))
    p.shape([[70, 36], [86, 36], (84, 48), [72, 48]], PAPER, line=3)


def desk(p, t):
    legs(p, (18, 82), 58, 92, t)
    p.shape([[4, 48], [96, 48], [92, 61], [8, 61]], t, line=3.5)
    p.shape([[18, 30], [58, 30], [64, 48], [14, 48]], PAPER, line=3)
    for x in (28, 38, 48):
        p.line([(x, 35), (x - 1, 43)], SUMI, 3)
    p.line([(74, 44), (84, 12)], WOOD, 6)
    p.shape([[70, 48], (71, 38), [77, 40]], SUMI, line=2)


def bench(p, t):
    legs(p, (20, 80), 56, 90)
    p.shape([[2, 46], [98, 46], [98, 58], [2, 58]], WOOD, line=3.5)
    p.shape([[16, 44], [84, 44], [84, 74], [16, 74]], t, line=3.5)
    p.line([(18, 67), (82, 67)], GOLD, 4)
    p.line([(88, 46), (88, 20)], WOOD, 5)
    p.shape([[62, 22], (88, 2), [99, 20], (80, 20)], RED, line=3)
    p.shape([[30, 32], [46, 32], (44, 44), [32, 44]], rgb("#6FA85A"), line=3)


# --- on the floor, seen from above

FLOOR = ([50, 16], [98, 52], [50, 88], [2, 52])


def inset(part):
    return [[50 + (x - 50) * part, 52 + (y - 52) * part] for x, y in FLOOR]


def carpet(p, t):
    p.shape(list(FLOOR), t, line=3.5)
    p.smooth(inset(0.8))
    p.stroke(GOLD_PALE, 4)
    for x, y in ((50, 36), (71, 52), (50, 68), (29, 52)):
        blossom(p, x, y, 8, light(t, 0.6))


def tatami(p, t):
    p.shape(list(FLOOR), t, line=3.5)
    for part in (0.25, 0.5, 0.75):
        p.line([(50 - 48 * part, 16 + 36 * part), (98 - 48 * part, 52 + 36 * part)], dark(t, 0.2), 2.5)
    p.line([(74, 34), (26, 70)], dark(GREEN, 0.5), 6)
    p.smooth(inset(0.93))
    p.stroke(dark(GREEN, 0.5), 6)


def mat(p, t):
    p.shape(list(FLOOR), light(t, 0.3), line=3.5)
    for part in (0.15, 0.38, 0.62, 0.85):
        p.line([(50 - 48 * part, 16 + 36 * part), (98 - 48 * part, 52 + 36 * part)], t, 7)
    p.smooth(inset(0.94))
    p.stroke(dark(t, 0.4), 4)


def cushion(p, t):
    p.shape([(50, 20), [88, 40], (90, 54), [94, 66], (50, 92), [6, 66], (10, 54), [12, 40]], dark(t, 0.25),
            line=3.5)
    p.shape([[50, 14], (76, 30), [96, 46], (74, 62), [50, 78], (26, 62), [4, 46], (24, 30)], t, line=3.5)
    for x, y in ((4, 46), (96, 46), (50, 79)):
        p.line([(x, y), (x, y + 12)], GOLD, 6)
    ball(p, 50, 46, 6, GOLD, shine=False)


# --- stands on another piece

def bonsai(p, t):
    p.line([(50, 70), (40, 54), (56, 42), (46, 24)], dark(WOOD, 0.45), 12)
    p.line([(50, 70), (40, 54), (56, 42), (46, 24)], WOOD, 8)
    for x, y, w in ((44, 18, 25), (74, 38, 20), (22, 46, 19)):
        p.shape([(x - w, y + 6), (x - w * 0.6, y - 7), (x, y - 13), (x + w * 0.6, y - 7), (x + w, y + 6),
                 (x, y + 9)], t,
                line=3.5)
        p.line([(x - w * 0.4, y - 4), (x + w * 0.1, y - 7)], light(t, 0.5), 4)
    p.shape([[14, 70], [86, 70], (82, 86), [76, 94], [24, 94], (18, 86)], rgb("#4E6E8C"), line=3.5)


def vase(p, t):
    p.line([(50, 48), (42, 28), (24, 10)], WOOD, 6)
    p.line([(48, 40), (62, 24), (78, 18)], WOOD, 5)
    for x, y, r in ((22, 12, 12), (42, 26, 12), (64, 24, 12), (82, 14, 11)):
        blossom(p, x, y, r, rgb("#E8507A"))
    p.shape([[38, 44], [62, 44], (58, 54), (80, 72), [66, 95], [34, 95], (20, 72), (42, 54)], t, line=3.5)
    p.line([(30, 70), (36, 62)], WHITE, 5, 0.9)
    p.line([(28, 80), (50, 86), (72, 80)], PAPER, 5)


def cups(p, t):
    """Nine of them; one steams."""
    p.line([(50, 26), (45, 18), (53, 11), (48, 3)], WHITE, 4.5, 0.85)
    for row, y in enumerate((30, 50, 70)):
        for i in range(3):
            x = 22 + i * 28
            tone = light(RED, 0.2) if (row, i) == (0, 1) else t
            p.shape([[x - 12, y], [x + 12, y], (x + 10, y + 16), [x + 7, y + 22], [x - 7, y + 22],
                     (x - 10, y + 16)], tone,
                    line=3)
            p.oval(x, y, 11, 3.6, dark(tone, 0.6))


def dumplings(p, t):
    p.c.save()
    p.c.translate(20, 0)
    p.c.scale(0.66, 0.66)
    dango(p, t)
    p.c.restore()
    p.oval(50, 76, 45, 18, dark(rgb("#4E6E8C"), 0.5))
    p.oval(50, 74, 42, 15, rgb("#7FA3C2"))
    for x, tone in ((28, t), (50, PAPER), (72, rgb("#8FBF6A"))):
        ball(p, x, 68, 13, tone)


def daruma(p, t):
    p.shape([(50, 4), (84, 22), (94, 62), (74, 95), (26, 95), (6, 62), (16, 22)], t, line=4)
    p.shape([(50, 20), (78, 30), (78, 54), (50, 62), (22, 54), (22, 30)], rgb("#FBE7D2"), line=3)
    for x in (37, 63):
        p.oval(x, 41, 9, 9, INK)
        p.oval(x, 41, 7.5, 7.5, WHITE)
    p.oval(37, 41, 4.5, 4.5, INK)
    for m in (-1, 1):
        p.line([(50 + m * 6, 29), (50 + m * 16, 24), (50 + m * 26, 30)], SUMI, 6)
        p.line([(50 + m * 20, 74), (50 + m * 32, 66)], GOLD, 5)
    p.line([(42, 55), (50, 52), (58, 55)], SUMI, 4)
    p.line([(50, 72), (50, 88)], GOLD, 6)


# --- moves about

def cat(p, t):
    p.shape([(74, 42), [84, 10], (94, 10), (94, 30), (84, 58)], t, line=3.5)
    p.shape([(28, 54), (72, 54), (84, 78), [78, 96], [22, 96], (16, 78)], t, line=3.5)
    p.shape([[18, 4], [36, 14], (50, 12), [64, 14], [82, 4], (86, 34), (68, 58), (32, 58), (14, 34)], t,
            line=3.5)
    for m in (-1, 1):
        p.shape([[50 + m * 27, 10], [50 + m * 19, 16], [50 + m * 30, 22]], rgb("#F2A0A0"), outline=0)
        p.line([(50 + m * 21, 34), (50 + m * 15, 29), (50 + m * 9, 34)], INK, 4)
    p.line([(44, 42), (50, 45), (56, 42)], RED, 4)
    p.line([(26, 58), (50, 65), (74, 58)], RED, 8)
    ball(p, 50, 68, 8, GOLD, shine=False)
    p.shape([(50, 74), (62, 84), (50, 95), (38, 84)], GOLD, line=3)


def crow(p, t):
    for x in (42, 58):
        p.line([(x, 84), (x, 94), (x + 9, 95)], rgb("#D98A2B"), 6)
    p.shape([[6, 76], (24, 60), (26, 30), (50, 8), (76, 22), (82, 54), (66, 84), (34, 86)], t, line=4)
    p.shape([[78, 32], (98, 38), [80, 48]], rgb("#F2A93B"), line=3)
    p.oval(64, 32, 10, 11, INK)
    p.oval(64, 32, 8, 9, WHITE)
    p.oval(66, 33, 4.5, 6, INK)
    p.shape([(26, 52), (50, 50), [54, 62], (42, 78), [20, 76]], dark(t, 0.35), line=3)
    p.line([(36, 50), (58, 58), (80, 50)], RED, 8)


def rainy_crow(p, t):
    """In an oilskin with a hood, and out of the wet."""
    crow(p, rgb("#2B2F4A"))
    p.shape([(22, 50), (56, 44), (72, 56), [70, 82], (46, 92), [16, 82]], t, line=4)
    p.shape([(24, 44), [24, 12], (48, -2), [78, 8], (74, 18), [54, 18], [50, 46], (38, 52)], t, line=4)
    p.line([(52, 54), (54, 86)], dark(t, 0.35), 3)
    for y in (62, 74):
        p.oval(60, y, 3, 3, WHITE)


def lantern(p, t):
    """Lost its way and looks about."""
    p.line([(50, 2), (50, 12)], INK, 5)
    p.shape([[32, 16], (10, 48), [32, 82], [68, 82], (90, 48), [68, 16]], t, line=4)
    for y, w in ((28, 30), (40, 37), (66, 34)):
        p.line([(50 - w, y), (50, y + 4), (50 + w, y)], dark(t, 0.3), 2.5)
    for y in (11, 79):
        p.shape([[30, y], [70, y], [68, y + 9], [32, y + 9]], INK, line=3)
    p.oval(50, 42, 15, 15, INK)
    p.oval(50, 42, 13, 13, WHITE)
    p.oval(54, 43, 6, 7, INK)
    p.shape([[34, 62], (50, 68), [66, 62], (60, 76), (40, 76)], dark(RED, 0.4), line=3)
    p.shape([[44, 70], (50, 90), [58, 70]], rgb("#F2808A"), line=3)


def plush(p, t):
    """A soft one with wings and feelers, its belly in its colour."""
    for m in (-1, 1):
        p.oval(50 + m * 32, 50, 13, 17, rgb("#D5E2F4"))
        p.line([(50 + m * 8, 20), (50 + m * 12, 7), (50 + m * 22, 6)], INK, 4)
        p.oval(50 + m * 24, 6, 5, 5, RED)
    p.shape([(28, 62), (50, 54), (72, 62), (72, 84), (50, 96), (28, 84)], t, line=3.5)
    p.shape([(22, 38), (32, 18), (50, 14), (68, 18), (78, 38), (68, 58), (50, 62), (32, 58)], rgb("#4A4566"), line=3.5)
    p.shape([(29, 42), (36, 30), (64, 30), (71, 42), (62, 55), (38, 55)], rgb("#FBE3CF"), line=2)
    for m in (-1, 1):
        p.oval(50 + m * 11, 41, 3.5, 5, INK)
        p.oval(50 + m * 17, 48, 4, 2.5, rgb("#F2A0A0"))
    p.line([(46, 47), (50, 50), (54, 47)], RED, 2.5)
    p.shape([[36, 61], (50, 68), [64, 61], [64, 69], (50, 76), [36, 69]], RED, line=2.5)


class Doll(Figure):
    """A hero off duty: nothing in his hands, and a little shorter."""

    def weapon(self):
        pass


def doll(which):
    def draw(p, t):
        c, scale = p.c, 0.118
        c.save()
        c.translate(50 + 300 * scale, 92 - SOLES * scale)
        c.scale(-scale, scale)
        pose = dict(face="joy", hip=190, lean=0, turn=0.5, right_leg=(26, 0), left_leg=(-26, 0))
        Doll(c, HEROES[which], pose).draw()
        c.restore()
    return draw


DOLLS = {"swordsman": doll(0), "archer": doll(1), "dreamer": doll(2), "lancer": doll(3)}
FURNISHINGS = {
    "screen": screen, "drum": drum, "armour": armour, "kotatsu": kotatsu, "gramophone": gramophone,
    "lamp": lamp,
    "brazier": brazier, "bamboo": bamboo, "gate": gate, "tub": tub, "altar": altar, "chest": chest,
    "table": table,
    "desk": desk, "bench": bench, "carpet": carpet, "tatami": tatami, "mat": mat, "cushion": cushion,
    "bonsai": bonsai,
    "vase": vase, "cups": cups, "dango": dumplings, "daruma": daruma, "cat": cat, "crow": crow,
    "rainy_crow": rainy_crow,
    "lantern": lantern, "plush": plush, **DOLLS,
}
