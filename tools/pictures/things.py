"""What players hold: things on 100 × 100, each in a tone of its own."""
import math
from contextlib import contextmanager

from palette import CREAM, GOLD, GOLD_PALE, INK, PAPER, SERIF, SUMI, WHITE, dark, light, rgb
from shapes import glow, text

RED, WOOD, STEEL, GREEN = rgb("#C8463C"), rgb("#8C5A3C"), rgb("#DCE6F0"), rgb("#4FA36B")


@contextmanager
def turned(p, degrees, x=50, y=50):
    """Drawn around (0, 0), which lies at x, y."""
    p.c.save()
    p.c.translate(x, y)
    p.c.rotate(math.radians(degrees))
    yield
    p.c.restore()


def around(count, radius, x=50, y=50, first=0.0):
    """Points on a circle, clockwise from the top."""
    return [(x + radius * math.sin(first + i * 2 * math.pi / count),
             y - radius * math.cos(first + i * 2 * math.pi / count)) for i in range(count)]


def ball(p, x, y, r, tone, shine=True):
    p.oval(x, y, r, r, dark(tone, 0.55))
    p.oval(x, y, r - 2.5, r - 2.5, tone)
    p.oval(x, y + r * 0.3, r * 0.6, r * 0.42, light(tone, 0.35), 0.6)
    if shine:
        p.oval(x - r * 0.3, y - r * 0.35, r * 0.26, r * 0.18, WHITE, 0.9)


def blossom(p, x, y, r, tone, heart=GOLD):
    for size, color in ((0.62, dark(tone, 0.5)), (0.5, tone)):
        for px, py in around(5, r * 0.55, x, y):
            p.oval(px, py, r * size, r * size, color)
    p.oval(x, y, r * 0.28, r * 0.28, heart)


# --- what the earth and the garden give

def drop(p, t):
    p.shape([[50, 4], (68, 34), (80, 62), (50, 94), (20, 62), (32, 34)], t, line=3)
    p.oval(50, 72, 18, 11, light(t, 0.6), 0.8)
    p.line([(32, 62), (38, 46)], WHITE, 6, 0.9)


def bean(p, t):
    for x, y, turn in ((36, 34, -30), (66, 62, 20)):
        with turned(p, turn, x, y):
            p.shape([(-26, -4), (-14, -20), (12, -18), (27, 2), (16, 18), (2, 10), (-14, 16)], t, line=3)
            p.line([(-14, -6), (-4, -12)], WHITE, 4.5, 0.9)


def coin(p, t):
    for x, y in ((62, 62), (40, 40)):
        ball(p, x, y, 32, t, shine=False)
        p.oval(x, y, 23, 23, dark(t, 0.3))
        p.oval(x, y, 20.5, 20.5, light(t, 0.2))
        p.shape([[x - 7, y - 7], [x + 7, y - 7], [x + 7, y + 7], [x - 7, y + 7]], dark(t, 0.75), outline=0)


def ingot(p, t):
    p.shape([[8, 66], [26, 38], [82, 32], [94, 58], [76, 86], [18, 92]], t, line=3)
    p.shape([[26, 38], [82, 32], [70, 56], [30, 62]], light(t, 0.55), line=2.5)
    p.line([[30, 62], [18, 90]], dark(t, 0.4), 2.5)
    p.line([[70, 56], [76, 84]], dark(t, 0.4), 2.5)


def powder(p, t):
    p.shape([(20, 48), (34, 26), (50, 14), (66, 26), (80, 48), (50, 58)], t, line=3)
    for x, y in ((42, 34), (56, 28), (60, 42), (46, 46)):
        p.oval(x, y, 3, 3, light(t, 0.7))
    p.shape([[12, 46], (50, 58), [88, 46], (84, 76), [66, 92], [34, 92], (16, 76)], rgb("#F4EEE2"), line=3)
    p.line([(19, 66), (50, 76), (81, 66)], rgb("#3C6BB8"), 5)


def ore(p, t=GOLD):
    stone = rgb("#7C8798")
    p.shape([[28, 30], [52, 14], [80, 28], [90, 62], [68, 90], [28, 88], [10, 60]], stone, line=3)
    p.shape([[28, 30], [52, 14], [58, 44], [34, 58]], light(stone, 0.35), outline=0)
    for x, y, r in ((62, 60, 10), (40, 72, 8), (70, 38, 7)):
        p.shape([[x, y - r], [x + r, y], [x, y + r], [x - r, y]], t, line=2)


def branch(p, t):
    for points, wide in (([(14, 92), (34, 64), (58, 44), (84, 12)], 9), ([(40, 58), (42, 36), (34, 20)], 6),
                         ([(56, 46), (76, 48), (90, 58)], 6)):
        p.line(points, dark(WOOD, 0.5), wide + 4)
        p.line(points, WOOD, wide)
    for x, y, r in ((34, 22, 15), (76, 22, 17), (84, 58, 14), (52, 50, 15), (24, 74, 12)):
        blossom(p, x, y, r, t)


def scale(p, t):
    p.shape([[50, 6], (78, 18), (88, 48), [50, 96], (12, 48), (22, 18)], t, line=3.5)
    for part in (0.78, 0.56, 0.34):
        w = 38 * part
        p.line([(50 - w, 44), (50 - w * 0.7, 44 + 30 * part), [50, 44 + 48 * part],
                (50 + w * 0.7, 44 + 30 * part),
                (50 + w, 44)], dark(t, 0.35), 3)
    p.line([(26, 36), (32, 24), (42, 17)], WHITE, 5, 0.9)


def feather(p, t):
    p.shape([[24, 88], (26, 52), (52, 18), [86, 6], (86, 40), (62, 70), (36, 82)], t, line=3)
    p.line([(14, 96), (46, 56), (82, 12)], dark(t, 0.4), 3.5)
    for a, b in (((44, 58), (64, 60)), ((57, 42), (76, 44)), ((38, 64), (34, 48)), ((52, 47), (50, 30))):
        p.line([a, b], dark(t, 0.3), 2.5)


def berry(p, t):
    p.line([(50, 30), (56, 14), (70, 6)], dark(GREEN, 0.3), 5)
    p.shape([[56, 16], (70, 20), [92, 12], (84, 32), (66, 32)], GREEN, line=3)
    for x, y, r in ((32, 62, 23), (68, 66, 22), (50, 46, 18)):
        ball(p, x, y, r, t)


def leaf(p, t=rgb("#67B85B")):
    p.shape([[50, 94], (18, 66), (20, 30), [50, 6], (80, 30), (82, 66)], t, line=3)
    p.line([(50, 92), (50, 22)], dark(t, 0.45), 3.5)
    for y, w in ((38, 15), (54, 20), (70, 17)):
        p.line([(50, y + 10), (50 - w, y)], dark(t, 0.4), 3)
        p.line([(50, y + 10), (50 + w, y)], dark(t, 0.4), 3)


def flower(p, t):
    """A bunch, tied with paper."""
    for x in (-22, 0, 22):
        p.line([(50, 92), (50 + x, 40)], dark(GREEN, 0.2), 5)
    for x, y, tone in ((28, 36, light(t, 0.7)), (72, 36, rgb("#C39BEA")), (50, 22, t),
                       (40, 54, rgb("#F2876A")),
                       (64, 54, t)):
        blossom(p, x, y, 17, tone, dark(GOLD, 0.5))
    p.shape([[30, 64], [70, 64], [60, 95], [40, 95]], PAPER, line=3)
    p.line([(36, 77), (64, 77)], RED, 6)


# --- materials

def thread(p, t):
    for y in (10, 78):
        p.shape([[22, y], [78, y], [78, y + 13], [22, y + 13]], WOOD, line=3)
    p.shape([[28, 22], [72, 22], (76, 50), [72, 79], [28, 79], (24, 50)], t, line=3)
    for y in range(30, 78, 9):
        p.line([(27, y + 3), (73, y - 3)], dark(t, 0.3), 3)
    p.line([(72, 66), (88, 72), (84, 92)], t, 4)


def bag(p, t):
    p.shape([(50, 32), (80, 50), (88, 78), (72, 94), (28, 94), (12, 78), (20, 50)], t, line=3)
    p.shape([[32, 10], (50, 17), [68, 10], (64, 32), (50, 36), (36, 32)], light(t, 0.25), line=3)
    p.line([(32, 34), (50, 39), (68, 34)], RED, 6)
    p.line([(30, 58), (28, 74)], WHITE, 5, 0.7)


def purse(p, t=WOOD):
    bag(p, t)
    p.line([(32, 34), (50, 39), (68, 34)], GOLD, 6)
    ball(p, 50, 68, 17, GOLD, shine=False)
    p.shape([[44, 62], [56, 62], [56, 74], [44, 74]], dark(GOLD, 0.35), outline=0)


def potion(p, t=rgb("#E4574C")):
    p.shape([[42, 16], [58, 16], [58, 38], (84, 62), (74, 92), (50, 96), (26, 92), (16, 62), [42, 38]], t,
            line=3)
    p.inside([(22, 64), (78, 64), (72, 90), (50, 94), (28, 90)],
             lambda: p.oval(50, 62, 34, 8, light(t, 0.5), 0.8))
    p.shape([[38, 8], [62, 8], [62, 20], [38, 20]], rgb("#B98A5A"), line=3)
    p.line([(30, 62), (34, 78)], WHITE, 5, 0.8)


def crystal(p, t=rgb("#58B7E8")):
    p.shape([[50, 6], [78, 34], [66, 92], [34, 92], [22, 34]], t, line=3)
    p.shape([[50, 6], [60, 36], [56, 90], [34, 92], [40, 36]], light(t, 0.5), outline=0, line=3)
    p.line([[22, 34], [40, 38], [60, 36], [78, 34]], dark(t, 0.4), 2.5)
    p.line([(32, 40), (38, 76)], WHITE, 4, 0.8)


def stone(p, t):
    """A blank seal."""
    p.shape([[24, 30], [62, 22], [80, 34], [80, 84], [42, 94], [24, 82]], t, line=3.5)
    p.shape([[24, 30], [62, 22], [80, 34], [42, 42]], light(t, 0.5), line=2.5)
    p.line([[42, 42], [42, 92]], dark(t, 0.4), 3)
    p.line([(50, 52), (72, 47)], WHITE, 4, 0.6)
    p.line([(52, 8), (52, 26)], RED, 5)


def sketch(p, t):
    p.shape([[16, 14], [74, 8], [86, 84], [26, 92]], t, line=3.5)
    p.shape([[30, 28], [66, 24], [71, 64], [35, 68]], RED, line=2.5)
    text(p.c, "印", 51, 46, 28, t, 0.5, True, SERIF)
    p.line([(37, 80), (74, 75)], dark(t, 0.5), 4)


def log(p, t):
    for x, y in ((4, 50), (40, 50), (22, 20)):
        p.shape([[x + 14, y], [x + 48, y - 6], [x + 54, y + 24], [x + 16, y + 36]], t, line=3)
        p.oval(x + 14, y + 18, 15, 18, dark(t, 0.55))
        p.oval(x + 14, y + 18, 12, 15, light(t, 0.5))
        p.oval(x + 14, y + 18, 5, 7, dark(t, 0.15))


def tile(p, t):
    """Half an ogre from a roof."""
    p.shape([[14, 92], (16, 46), [34, 26], (42, 30), [62, 18], [58, 40], [68, 56], [56, 72], [64, 92]], t,
            line=3.5)
    p.shape([[24, 30], (18, 18), [28, 4], (36, 16), [40, 28]], light(t, 0.4), line=3)
    p.oval(38, 50, 8, 9, GOLD_PALE)
    p.oval(40, 51, 3.5, 4.5, INK)
    p.line([(24, 40), (36, 37), (48, 42)], dark(t, 0.6), 5)
    p.line([(26, 74), (40, 70), (54, 74)], dark(t, 0.6), 5)
    p.shape([[32, 73], [40, 71], [37, 84]], CREAM, line=2)
    p.shape([[74, 62], [88, 54], [92, 70], [80, 80]], dark(t, 0.1), line=3)


def coal(p, t):
    for x, y in ((8, 42), (46, 46), (26, 12)):
        p.shape([[x, y + 12], [x + 14, y], [x + 40, y + 3], [x + 46, y + 22], [x + 33, y + 44],
                 [x + 6, y + 40]], t,
                line=3.5)
        p.line([(x + 13, y + 9), (x + 33, y + 11)], light(t, 0.5), 4)
    glow(p.c, 50, 62, 26, rgb("#FF9A4A"), 0.55)


def lapis(p, t):
    p.shape([[50, 6], [86, 30], [82, 72], [50, 94], [18, 72], [14, 30]], t, line=4)
    p.shape([[50, 14], [76, 32], [50, 48], [24, 32]], light(t, 0.4), line=2)
    for x, y, r in ((36, 62, 5), (62, 70, 4), (60, 56, 3), (44, 80, 3.4)):
        p.oval(x, y, r, r, GOLD)


# --- papers and tools

def scroll(p, t=rgb("#A63A3A")):
    paper = rgb("#F4E6C3")
    p.shape([[24, 22], [76, 22], [76, 78], [24, 78]], paper, line=3)
    for y in (38, 50, 62):
        p.line([(34, y), (66 - (y == 62) * 14, y)], dark(paper, 0.55), 3.5)
    for y in (14, 78):
        p.shape([[14, y], [86, y], [86, y + 9], [14, y + 9]], t, line=3)
    p.oval(68, 66, 7, 7, t)


def picture_scroll(p, t):
    """Shows a place: sun, hills and a tree in its season's tone."""
    sky = light(t, 0.6)
    p.shape([[18, 24], [82, 24], [82, 76], [18, 76]], sky, line=3)

    def place():
        p.oval(36, 40, 9, 9, light(GOLD, 0.4))
        p.shape([[16, 78], (38, 56), (56, 64), (72, 54), [86, 62], [86, 80]], dark(t, 0.35), outline=0)
        p.line([(64, 70), (64, 52)], dark(WOOD, 0.5), 4)
        p.oval(64, 46, 13, 10, t)
        p.oval(58, 42, 6, 4, light(t, 0.5), 0.8)

    p.inside([[19, 25], [81, 25], [81, 75], [19, 75]], place)
    for x in (6, 82):
        p.shape([[x + 2, 8], [x + 10, 8], [x + 10, 92], [x + 2, 92]], GOLD, line=2)
        p.shape([[x, 17], [x + 12, 17], [x + 12, 83], [x, 83]], dark(t, 0.3), line=3)


def letter(p, t):
    p.shape([[10, 30], [78, 16], [90, 68], [22, 84]], t, line=3.5)
    p.line([[11, 31], [54, 52], [78, 17]], dark(t, 0.4), 3.5)
    ball(p, 54, 54, 10, RED, shine=False)


def book(p, t):
    p.shape([[18, 12], [78, 8], [86, 84], [26, 92]], t, line=3.5)
    p.shape([[42, 20], [64, 18], [69, 58], [46, 60]], PAPER, line=2.5)
    for y in (26, 38, 50):
        p.line([(53, y), (59, y - 0.5)], SUMI, 3.5)
    for y in (22, 38, 54, 70, 82):
        p.line([(20 + y * 0.1, y), (30 + y * 0.1, y - 1)], CREAM, 3.5)


def tag(p, t):
    """A wooden plaque on a cord."""
    p.line([(50, 34), (36, 14), (50, 5), (64, 14), (50, 34)], RED, 5)
    p.shape([[14, 46], [50, 22], [86, 46], [86, 92], [14, 92]], rgb("#DDB077"), line=3.5)
    p.shape([[26, 54], [74, 54], [74, 84], [26, 84]], t, line=2.5)
    for y in (62, 74):
        p.line([(36, y), (64, y)], light(t, 0.7), 4)
    p.oval(50, 36, 4, 4, INK)


def key(p, t):
    with turned(p, 40):
        p.shape([[-5, -14], [5, -14], [5, 46], [-5, 46]], t, line=3)
        for y in (28, 40):
            p.shape([[4, y - 4], [20, y - 4], [20, y + 4], [4, y + 4]], t, line=3)
        ball(p, 0, -30, 20, t, shine=False)
        p.oval(0, -30, 9, 9, dark(t, 0.7))
    p.line([(66, 22), (84, 14), (92, 30)], RED, 5)


def hoop(p, t):
    """For catching goldfish."""
    p.line([(28, 92), (46, 62)], dark(t, 0.4), 13)
    p.line([(28, 92), (46, 62)], t, 8)
    p.oval(58, 38, 34, 34, dark(t, 0.5))
    p.oval(58, 38, 30.5, 30.5, t)
    p.oval(58, 38, 25, 25, rgb("#EAF4FA"))
    p.shape([(48, 38), (58, 30), (68, 36), [80, 28], [78, 46], (66, 44), (54, 46)], rgb("#E8602E"), line=2.5)
    p.oval(54, 37, 2, 2, INK)


def mirror(p, t):
    p.line([(50, 82), (40, 96)], RED, 5)
    p.line([(50, 82), (60, 96)], RED, 5)
    for x, y in around(8, 34, 50, 46):
        p.oval(x, y, 13, 13, dark(GOLD, 0.5))
    for x, y in around(8, 34, 50, 46):
        p.oval(x, y, 10, 10, GOLD)
    p.oval(50, 46, 34, 34, dark(GOLD, 0.3))
    p.oval(50, 46, 29, 29, t)
    p.shape([(32, 42), (44, 24), (58, 22), (40, 46)], WHITE, outline=0)


def bell(p, t=GOLD):
    cord = rgb("#C8553D")
    p.line([(50, 4), (36, 12), (50, 24), (64, 12), (50, 4)], cord, 6)
    p.shape([(50, 20), (82, 40), (84, 74), (50, 94), (16, 74), (18, 40)], t, line=3)
    p.line([(18, 60), (50, 66), (82, 60)], dark(t, 0.45), 4)
    p.oval(50, 74, 7, 7, dark(t, 0.7))
    p.line([(50, 78), (50, 92)], dark(t, 0.7), 5)
    p.line([(28, 40), (36, 32)], WHITE, 5, 0.8)


def fan(p, t=rgb("#F28FA8")):
    wood = rgb("#7A4B2E")
    p.shape([[50, 88], [6, 44], (24, 20), (50, 10), (76, 20), [94, 44]], t, line=3)
    for angle in range(-40, 41, 20):
        x, y = math.sin(math.radians(angle)), -math.cos(math.radians(angle))
        p.line([(50 + x * 12, 86 + y * 12), (50 + x * 64, 84 + y * 64)], light(t, 0.6), 3)
    p.shape([[50, 92], [28, 58], (50, 50), [72, 58]], wood, line=3)
    p.oval(50, 84, 5, 5, GOLD)


def flute(p, t):
    with turned(p, 50):
        p.shape([[-48, -8], [48, -8], [48, 8], [-48, 8]], t, line=3.5)
        for x in (-40, 40):
            p.shape([[x - 4, -9], [x + 4, -9], [x + 4, 9], [x - 4, 9]], RED, line=2.5)
        for x in range(-22, 30, 11):
            p.oval(x, -2, 3.4, 3.4, dark(t, 0.75))
    p.line([(78, 78), (90, 70), (84, 94)], RED, 4)


# --- vessels and cloth

def jar(p, t):
    p.shape([[30, 26], [70, 26], (86, 50), (80, 84), [64, 95], [36, 95], (20, 84), (14, 50)], t, line=3.5)
    p.shape([[26, 12], (50, 6), [74, 12], [78, 32], (50, 38), [22, 32]], PAPER, line=3)
    p.line([(26, 30), (50, 35), (74, 30)], RED, 5)
    p.shape([(50, 50), (64, 66), (50, 82), (36, 66)], GOLD, line=2.5)
    p.line([(26, 54), (25, 68)], WHITE, 5, 0.8)


def chest(p, t):
    """A small lacquer box."""
    p.shape([[12, 46], [88, 46], [84, 90], [16, 90]], t, line=3.5)
    p.shape([[8, 28], (50, 18), [92, 28], [92, 48], [8, 48]], light(t, 0.2), line=3.5)
    for points in ([(50, 20), (50, 90)], [(10, 62), (90, 62)]):
        p.line(points, GOLD, 6)
    p.shape([[50, 60], (30, 46), (28, 66)], GOLD_PALE, line=2.5)
    p.shape([[50, 60], (70, 46), (72, 66)], GOLD_PALE, line=2.5)


def cloth(p, t):
    p.shape([[12, 34], [70, 20], [90, 34], [88, 72], [30, 88], [12, 74]], t, line=3.5)
    p.shape([(14, 40), (24, 33), (34, 46), (34, 80), (22, 84), (12, 72)], light(t, 0.45), line=3)
    p.oval(24, 59, 5, 13, dark(t, 0.25))
    for y in (46, 64):
        p.line([(42, y), (86, y - 9)], RED if t[0] > 0.9 else GOLD_PALE, 5)


def jewel(p, t):
    """A curved bead."""
    p.shape([(56, 6), (86, 22), (92, 54), (74, 84), (40, 96), [16, 86], (40, 76), (52, 62), (32, 52),
             (24, 28), (36, 10)],
            t, line=3.5)
    p.oval(56, 34, 9, 9, dark(t, 0.7))
    p.line([(34, 28), (40, 18), (50, 14)], WHITE, 5, 0.9)


def candle(p, t):
    """A paper lamp with a flame that has the tone's colour."""
    glow(p.c, 50, 34, 46, light(t, 0.3), 0.9)
    p.shape([[50, 4], (66, 30), (62, 48), (50, 54), (38, 48), (34, 30)], rgb("#FF9A3C"), line=3)
    p.shape([[50, 22], (57, 38), (50, 49), (43, 38)], rgb("#FFF3B8"), outline=0)
    p.shape([[36, 54], [64, 54], [62, 76], [38, 76]], t, line=3)
    p.shape([[14, 74], (50, 80), [86, 74], (76, 92), [60, 96], [40, 96], (24, 92)], rgb("#B5713E"), line=3.5)


def rainbow_candle(p, t):
    for i, tone in enumerate(("#F2685A", "#F6A94A", "#F7DD6A", "#7CCB7A", "#6CC7E8", "#A85BE8")):
        p.c.new_path()
        p.c.arc(50, 54, 46 - i * 4.6, math.pi * 1.03, math.pi * 1.97)
        p.stroke(rgb(tone), 4.8)
    candle(p, t)


def flame(p, t):
    glow(p.c, 50, 54, 50, t, 0.75)
    p.shape([[56, 4], (80, 40), (80, 74), (50, 95), (20, 74), (20, 50), [32, 34], (40, 48), [44, 26]], t,
            line=3.5)
    p.shape([[54, 38], (68, 62), (62, 82), (48, 88), (34, 78), (36, 62), [44, 68]], rgb("#FFEFA8"), outline=0)


# --- gifts

def dango(p, t):
    with turned(p, 40):
        p.line([(0, -46), (0, 50)], rgb("#C89A5A"), 6)
        for y, tone in ((-30, t), (-2, rgb("#FBF6EC")), (26, rgb("#8FBF6A"))):
            ball(p, 0, y, 18, tone)


def pin(p, t):
    with turned(p, 40, 52, 56):
        p.shape([[-4, -18], [4, -18], [2, 46], [-2, 46]], GOLD, line=3)
    blossom(p, 64, 32, 28, t)
    for x, y in ((82, 62), (92, 54)):
        p.line([(x - 4, 42), (x, y)], GOLD, 3)
        ball(p, x, y + 4, 6, RED, shine=False)


def handball(p, t):
    ball(p, 50, 50, 44, t, shine=False)
    for i, (x, y) in enumerate(around(6, 38)):
        left, right = around(6, 23, first=-0.42)[i], around(6, 23, first=0.42)[i]
        p.shape([[50, 50], left, [x, y], right], GOLD if i % 2 else CREAM, line=2)
    ball(p, 50, 50, 7, rgb("#3E6FB5"), shine=False)
    p.line([(22, 28), (32, 19)], WHITE, 5, 0.9)


def tea(p, t):
    for x in (38, 56):
        p.line([(x, 32), (x - 7, 22), (x + 3, 14), (x - 2, 4)], WHITE, 5, 0.8)
    cup = rgb("#4E6E8C")
    p.shape([[14, 40], [86, 40], (84, 72), [66, 92], [34, 92], (16, 72)], cup, line=3.5)
    p.oval(50, 41, 36, 10, dark(cup, 0.5))
    p.oval(50, 42, 31, 7, t)
    p.line([(20, 62), (34, 70), (50, 62), (66, 70), (80, 62)], STEEL, 5)


def pouch(p, t):
    """A shrine's charm."""
    p.line([(50, 2), (38, 14), (50, 24), (62, 14), (50, 2)], CREAM, 6)
    p.shape([[30, 26], [70, 26], [84, 42], [82, 94], [18, 94], [16, 42]], t, line=4)
    p.shape([[34, 44], [66, 44], [66, 86], [34, 86]], PAPER, line=3)
    text(p.c, "守", 50, 65, 28, RED, 0.5, True, SERIF)
    for x in (26, 74):
        p.oval(x, 36, 4, 4, GOLD)


def beads(p, t):
    p.shape([[50, 70], (62, 80), [57, 97], [43, 97], (38, 80)], RED, line=3)
    for x, y in around(12, 34, 50, 42, 0.26):
        ball(p, x, y, 10.5, t)
    ball(p, 50, 76, 9, GOLD, shine=False)


def mask(p, t):
    """A fox."""
    p.shape([[16, 6], (33, 24), (50, 21), (67, 24), [84, 6], (86, 46), (69, 80), (50, 95), (31, 80),
             (14, 46)], t, line=3.5)
    for m in (1, -1):
        p.line([(50 + m * 11, 54), (50 + m * 22, 45), (50 + m * 30, 47)], SUMI, 5)
        p.shape([[50 + m * 28, 17], [50 + m * 19, 29], [50 + m * 30, 33]], RED, line=2)
        p.line([(50 + m * 14, 68), (50 + m * 27, 64)], RED, 4)
    p.shape([(50, 28), (56, 37), (50, 44), (44, 37)], RED, outline=0)
    p.oval(50, 80, 5, 4, SUMI)


def cake(p, t):
    """Rice cake in a leaf."""
    p.shape([(10, 60), (22, 30), (54, 20), (86, 40), (88, 70), (54, 84), (22, 80)], t, line=3.5)
    p.shape([[6, 76], (20, 52), (52, 52), [90, 30], (96, 66), (60, 92), (24, 92)], rgb("#5E9C4E"), line=3.5)
    p.line([(16, 76), (48, 72), (84, 46)], dark(rgb("#5E9C4E"), 0.4), 3.5)
    p.line([(28, 42), (40, 33)], WHITE, 5, 0.9)


def parasol(p, t):
    p.line([(50, 40), (50, 94)], rgb("#7A4B2E"), 7)
    p.shape([[4, 58], (14, 22), (50, 6), (86, 22), [96, 58], (84, 51), [73, 58], (62, 51), [50, 58], (38, 51),
             [27, 58],
             (16, 51)], t, line=3.5)
    for x in (27, 50, 73):
        p.line([(50, 9), (x, 56)], dark(t, 0.45), 3)
    p.line([(13, 38), (50, 29), (87, 38)], PAPER, 7)
    p.oval(50, 6, 4, 4, GOLD)


def doll(p, t):
    """Turned from wood."""
    p.shape([[34, 52], [66, 52], (72, 74), [68, 96], [32, 96], (28, 74)], t, line=3.5)
    for y in (62, 88):
        p.line([(31, y), (69, y)], RED, 5)
    blossom(p, 50, 75, 9, RED)
    ball(p, 50, 30, 27, rgb("#FBE7D2"), shine=False)
    p.shape([[24, 30], (28, 8), (50, 2), (72, 8), [76, 30], (66, 18), (50, 22), (34, 18)], rgb("#2B2440"),
            outline=0)
    for m in (-1, 1):
        p.line([(50 + m * 14, 34), (50 + m * 8, 31)], rgb("#2B2440"), 3.5)
        p.oval(50 + m * 15, 41, 4.5, 3, rgb("#F2A0A0"))
    p.oval(50, 43, 3.4, 2.4, RED)


def glass(p, t):
    """A flower in water."""
    p.shape([[28, 88], [72, 88], [78, 97], [22, 97]], WOOD, line=3)
    p.oval(50, 48, 44, 44, dark(t, 0.5))
    p.oval(50, 48, 41, 41, light(t, 0.72))
    p.inside([(50, 40), (92, 54), (76, 90), (24, 90), (8, 54)], lambda: p.oval(50, 62, 42, 30, t, 0.65))
    p.line([(50, 84), (50, 58)], GREEN, 5)
    blossom(p, 50, 48, 20, rgb("#F58AAE"))
    p.line([(20, 40), (28, 24), (40, 16)], WHITE, 6, 0.95)


def hen(p, t):
    """A bell of clay."""
    p.shape([[10, 30], (20, 50), (40, 46), (52, 18), (74, 12), (86, 30), (84, 62), (66, 88), (34, 90),
             (12, 70)], t,
            line=3.5)
    p.shape([[56, 16], (56, 4), [64, 9], (70, 0), [75, 9], (84, 6), [82, 20]], RED, line=3)
    p.shape([[85, 28], [99, 34], [85, 40]], GOLD, line=3)
    p.oval(72, 28, 4, 4.5, INK)
    p.oval(84, 46, 5, 8, RED)
    p.shape([(30, 58), (52, 54), (62, 64), (44, 76)], light(GOLD, 0.4), line=3)
    p.line([(46, 92), (58, 92)], dark(t, 0.6), 5)


THINGS = {
    "drop": drop, "bean": bean, "coin": coin, "ingot": ingot, "powder": powder, "ore": ore, "branch": branch,
    "scale": scale, "feather": feather, "berry": berry, "leaf": leaf, "flower": flower, "thread": thread,
    "bag": bag,
    "purse": purse, "bottle": potion, "crystal": crystal, "stone": stone, "paper": sketch, "log": log,
    "tile": tile,
    "coal": coal, "lapis": lapis, "scroll": scroll, "picture_scroll": picture_scroll, "letter": letter,
    "book": book,
    "tag": tag, "key": key, "hoop": hoop, "mirror": mirror, "bell": bell, "fan": fan, "flute": flute,
    "jar": jar,
    "box": chest, "cloth": cloth, "jewel": jewel, "candle": candle, "rainbow_candle": rainbow_candle,
    "flame": flame,
    "dango": dango, "pin": pin, "ball": handball, "tea": tea, "pouch": pouch, "beads": beads, "mask": mask,
    "cake": cake,
    "parasol": parasol, "doll": doll, "glass": glass, "hen": hen,
}
