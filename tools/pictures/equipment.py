"""What heroes wear and fight with, as icons on 100 × 100, each in a tone of its own."""
import math

from palette import CREAM, GOLD, GOLD_PALE, INK, PAPER, WHITE, dark, light, rgb
from shapes import glow
from things import RED, STEEL, WOOD, around, ball, beads, flame, flute, scale, tag, turned


def grip(p, t, top, bottom, wide=5):
    """Wound with cord."""
    p.shape([[-wide, top], [wide, top], [wide, bottom], [-wide, bottom]], t, line=3)
    for y in range(top + 6, bottom - 3, 8):
        p.line([(-wide + 1, y + 4), (wide - 1, y)], light(t, 0.6), 3)


def pole(p, top, bottom, tone=WOOD):
    p.shape([[-4, top], [4, top], [4, bottom], [-4, bottom]], tone, line=3)


def arc(p, x, y, r, start, end, tone, wide):
    for width, color in ((wide + 5, dark(tone, 0.55)), (wide, tone)):
        p.c.new_path()
        p.c.arc(x, y, r, math.radians(start), math.radians(end))
        p.stroke(color, width)


# --- weapons, most of them leaning to the right

def sword(p, t):
    with turned(p, 42):
        p.shape([[-6, 20], [6, 20], (10, -16), [4, -62], (-3, -20)], STEEL, line=3.5)
        p.line([(3, 14), (5, -18), (3, -48)], WHITE, 2.5)
        p.shape([(-15, 23), (0, 18), (15, 23), (0, 29)], GOLD, line=3)
        grip(p, t, 28, 60)


def knife(p, t):
    with turned(p, 42):
        p.shape([[0, -58], [16, -14], [6, 8], [-6, 8], [-16, -14]], STEEL, line=3.5)
        p.line([[0, -48], [0, 4]], dark(STEEL, 0.3), 3)
        grip(p, t, 8, 38)
        arc(p, 0, 48, 8, 0, 360, STEEL, 5)


def club(p, t):
    iron = rgb("#7C8798")
    with turned(p, 42):
        p.shape([[-15, -52], (0, -60), [15, -52], [8, 26], [-8, 26]], iron, line=3.5)
        for y, w in ((-42, 8), (-24, 7), (-6, 5), (12, 4)):
            for x in (-w, w):
                p.oval(x, y, 4, 4, dark(iron, 0.5))
                p.oval(x, y - 1, 3, 3, t)
        grip(p, t, 26, 58, 6)


def spear(p, t):
    with turned(p, 42):
        pole(p, -22, 62)
        p.shape([[0, -64], [13, -40], [5, -22], [-5, -22], [-13, -40]], STEEL, line=3.5)
        p.line([[0, -56], [0, -26]], dark(STEEL, 0.3), 2.5)
        p.shape([[-9, -22], [9, -22], [14, 0], [5, -6], [0, 4], [-5, -6], [-14, 0]], t, line=3)


def glaive(p, t):
    with turned(p, 42):
        pole(p, -8, 62)
        p.shape([[-5, -8], (-9, -32), [14, -64], (13, -32), [5, -8]], STEEL, line=3.5)
        p.line([(3, -14), (5, -34), (11, -50)], WHITE, 2.5)
        p.shape([[-8, -11], [8, -11], [7, -2], [-7, -2]], GOLD, line=3)
        for y in (12, 22):
            p.line([(-4, y), (4, y)], t, 6)


def hammer(p, t):
    iron = rgb("#7C8798")
    with turned(p, 38):
        pole(p, -10, 60)
        grip(p, t, 36, 60, 6)
        p.shape([[-27, -46], [27, -46], [29, -8], [-29, -8]], iron, line=3.5)
        for x in (-20, 20):
            p.line([(x, -44), (x, -10)], t, 7)
        p.line([(-9, -38), (9, -38)], WHITE, 4, 0.7)


def bow(p, t):
    with turned(p, 35, 56, 50):
        bend = [(18, -54), (-14, -32), (-12, 0), (-14, 32), (18, 54)]
        p.line(bend, dark(t, 0.55), 13)
        p.line(bend, t, 8)
        p.line([(18, -54), (18, 54)], STEEL, 2.5)
        p.line([(-34, 0), (36, 0)], WOOD, 4.5)
        p.shape([[-50, 0], [-32, -8], [-32, 8]], STEEL, line=3)
        for m in (-1, 1):
            p.shape([[26, 0], [34, m * 10], [46, m * 10], [38, 0]], CREAM, line=2)
        p.line([(-12, -8), (-12, 8)], GOLD, 11)


def drum(p, t):
    p.shape([[14, 34], (50, 46), [86, 34], (90, 58), [84, 80], (50, 94), [16, 80], (10, 58)], t, line=3.5)
    p.oval(50, 32, 40, 18, dark(t, 0.55))
    p.oval(50, 32, 36, 14.5, PAPER)
    p.oval(50, 32, 9, 4, RED)
    for x in (18, 34, 50, 66, 82):
        p.oval(x, 52 + 8 * math.sin((x - 18) / 64 * math.pi), 3.6, 3.6, GOLD)
    for m in (-1, 1):
        p.line([(50 + m * 10, 22), (50 + m * 38, 4)], GOLD_PALE, 6)


def lute(p, t):
    with turned(p, 32, 48, 54):
        p.shape([[-5, -50], [5, -50], (24, 14), (26, 38), [0, 56], (-26, 38), (-24, 14)], t, line=3.5)
        p.shape([[-12, -58], [12, -58], [8, -46], [-8, -46]], dark(WOOD, 0.3), line=3)
        for x in (-3, 0, 3):
            p.line([(x * 0.6, -48), (x * 1.8, 42)], CREAM, 1.8)
        for x in (-13, 13):
            p.shape([(x - 4, 10), (x, 4), (x + 4, 10), (x, 18)], dark(t, 0.7), outline=0)
        p.line([(-12, 42), (12, 42)], GOLD, 6)


def wand(p, t):
    """A stick with folded paper."""
    with turned(p, 30):
        pole(p, -50, 56)
        p.shape([[-9, -52], [9, -52], [9, -38], [-9, -38]], t, line=3)
    for m, x, y in ((1, 72, 17), (-1, 62, 27)):
        zigzag = [[x, y], [x + m * 18, y + 8], [x + m * 12, y + 26], [x + m * 26, y + 34],
                  [x + m * 18, y + 60],
                  [x + m * 6, y + 54], [x + m * 8, y + 38], [x - m * 6, y + 30], [x - m * 1, y + 12]]
        p.shape(zigzag, CREAM, line=3)
    ball(p, 69, 20, 8, t)


def staff(p, t):
    """Rings that sound at every step."""
    with turned(p, 32):
        pole(p, -18, 60)
        arc(p, 0, -34, 19, 118, 422, GOLD, 8)
        for x, y in ((-20, -18), (20, -18)):
            arc(p, x, y, 7, 0, 360, GOLD_PALE, 3.5)
        ball(p, 0, -34, 10, t)
        p.shape([[0, -66], [5, -55], [-5, -55]], GOLD, line=2.5)


def sticks(p, t):
    """Lots in a box."""
    for x, y in ((34, 12), (46, 4), (60, 10)):
        p.shape([[x, y], [x + 7, y], [x + 7, 44], [x, 44]], rgb("#E8C48A"), line=2.5)
        p.line([(x + 3.5, y + 3), (x + 3.5, y + 9)], RED, 5)
    p.shape([[24, 36], [50, 30], [76, 36], [76, 86], [50, 95], [24, 86]], t, line=3.5)
    p.shape([[24, 36], [50, 30], [76, 36], [50, 44]], dark(t, 0.45), line=2.5)
    p.line([[50, 44], [50, 94]], dark(t, 0.4), 3)
    p.shape([[31, 50], [44, 54], [44, 80], [31, 76]], PAPER, line=2.5)


def star_disc(p, t):
    ball(p, 50, 50, 45, GOLD, shine=False)
    p.oval(50, 50, 36, 36, dark(t, 0.35))
    p.oval(50, 50, 33, 33, t)
    points = ((30, 58), (42, 44), (54, 48), (64, 34), (74, 44), (66, 64), (52, 70))
    p.line([list(point) for point in points], light(t, 0.5), 2.5)
    for x, y in points:
        p.oval(x, y, 4, 4, WHITE)
    for x, y in around(8, 40.5):
        p.oval(x, y, 2.4, 2.4, dark(GOLD, 0.6))


def ladle(p, t):
    with turned(p, 38):
        pole(p, -10, 60, rgb("#C98F52"))
        p.shape([[-26, -52], [26, -52], (24, -22), [16, -8], [-16, -8], (-24, -22)], rgb("#C98F52"), line=3.5)
        p.oval(0, -52, 27, 9, dark(WOOD, 0.5))
        p.oval(0, -52, 23, 6.5, t)
        for x, y in ((-9, -53), (6, -50), (13, -54)):
            p.oval(x, y, 2.2, 2.2, WHITE)


def throwing_star(p, t):
    with turned(p, 18):
        p.shape([[x, y] for pair in zip(around(4, 47, 0, 0), around(4, 16, 0, 0, 0.95)) for x, y in pair],
                STEEL, line=3.5)
        for x, y in around(4, 32, 0, 0):
            p.line([(x * 0.6, y * 0.6), (x * 1.2, y * 1.2)], WHITE, 2.5, 0.8)
        ball(p, 0, 0, 12, t, shine=False)
        p.oval(0, 0, 5, 5, INK)


# --- what is worn

def sleeves(p, t):
    """A short coat with open sleeves."""
    p.shape([[32, 12], [68, 12], [97, 34], [88, 62], [74, 54], [78, 92], [22, 92], [26, 54], [12, 62],
             [3, 34]], t,
            line=3.5)


def coat(p, t):
    sleeves(p, t)
    p.shape([[42, 12], [58, 12], [56, 92], [44, 92]], light(t, 0.65), line=3)
    for m in (-1, 1):
        p.shape([[50 + m * 8, 12], [50 + m * 16, 12], [50 + m * 10, 92], [50 + m * 5, 92]], dark(t, 0.4),
                line=2.5)
        p.line([(50 + m * 26, 78), (50 + m * 14, 78)], GOLD, 5)
    p.line([(44, 48), (56, 48)], CREAM, 5)


def robe(p, t):
    p.shape([[32, 10], [68, 10], [96, 30], [94, 78], [76, 78], [74, 54], [80, 95], [20, 95], [26, 54],
             [24, 78], [6, 78],
             [4, 30]], t, line=3.5)
    p.shape([[38, 10], [50, 42], [62, 10], [55, 10], [50, 25], [45, 10]], CREAM, line=3)
    p.shape([[26, 52], [74, 52], [75, 64], [25, 64]], GOLD, line=3)
    for x, y in ((14, 62), (86, 62), (36, 82), (62, 84)):
        p.oval(x, y, 4.5, 4.5, light(t, 0.6))


def suit(p, t):
    """Quiet clothes with a mask."""
    p.shape([[30, 30], [70, 30], [92, 46], [86, 70], [74, 66], [76, 95], [24, 95], [26, 66], [14, 70],
             [8, 46]], t, line=3.5)
    p.shape([[38, 32], [50, 58], [62, 32]], dark(t, 0.5), line=3)
    p.line([(26, 72), (74, 72)], RED, 8)
    p.shape([(26, 22), (34, 6), (50, 1), (66, 6), (74, 22), (66, 40), (50, 45), (34, 40)], t, line=3.5)
    p.shape([(34, 21), (50, 17), (66, 21), (50, 28)], rgb("#FFE6D3"), line=2.5)
    for x in (43, 57):
        p.oval(x, 22, 2.8, 3.2, INK)


def plate(p, t):
    for x in (20, 40, 60):
        p.shape([[x, 64], [x + 20, 64], [x + 22, 94], [x - 2, 94]], dark(t, 0.15), line=3.5)
        p.line([(x + 2, 80), (x + 18, 80)], GOLD, 4)
    p.shape([[28, 10], (50, 24), [72, 10], [78, 66], [22, 66]], t, line=3.5)
    for y in (38, 52):
        p.line([(27, y), (73, y)], GOLD, 5)
    for m in (-1, 1):
        p.shape([[50 + m * 22, 10], [50 + m * 44, 18], [50 + m * 47, 56], [50 + m * 28, 54]], dark(t, 0.3),
                line=3.5)
        p.line([(50 + m * 30, 36), (50 + m * 43, 38)], GOLD, 4)


def belt(p, t):
    """Warms the belly."""
    p.shape([[14, 24], (50, 34), [86, 24], [90, 78], (50, 90), [10, 78]], t, line=3.5)
    for x, bend in ((24, 4), (42, 3), (60, -3), (76, -4)):
        p.shape([[x - 3, 32], [x + 7, 33], (x + bend, 52), [x + 2, 74], (x - 5, 52)], INK, outline=0)
    for m in (-1, 1):
        p.line([(50 + m * 37, 28), (50 + m * 46, 10)], RED, 7)


def helmet(p, t):
    p.shape([[14, 68], (16, 40), (50, 20), (84, 40), [86, 68], (50, 58)], t, line=3.5)
    p.shape([[6, 66], (50, 52), [94, 66], [92, 90], (50, 72), [8, 90]], dark(t, 0.3), line=3.5)
    p.shape([[50, 52], (24, 34), [18, 2], (34, 26), [50, 36], (66, 26), [82, 2], (76, 34)], GOLD, line=3.5)
    ball(p, 50, 46, 8, RED, shine=False)


# --- what brings luck

def cord(p, t):
    for m, tone in ((-1, t), (1, light(t, 0.55))):
        points = [(50, 6), (50 + m * 30, 24), (50 - m * 26, 46), (50 + m * 12, 62), (50, 60)]
        p.line(points, dark(tone, 0.6), 13)
        p.line(points, tone, 8)
        p.shape([[50 + m * 12 - 6, 68], [50 + m * 12 + 6, 68], [50 + m * 12 + 9, 96], [50 + m * 12 - 9, 96]],
                tone, line=3)
    ball(p, 50, 62, 10, GOLD, shine=False)


def charm(p, t):
    """A bellflower with a light in it."""
    p.line([(50, 30), (44, 14), (54, 4), (62, 14)], RED, 5)
    glow(p.c, 50, 66, 44, rgb("#D8FF9A"), 0.8)
    p.shape([[42, 28], [58, 28], (78, 48), [90, 84], (72, 76), [62, 92], [50, 80], [38, 92], (28, 76),
             [10, 84], (22, 48)],
            t, line=3.5)
    p.oval(50, 68, 9, 11, rgb("#F4FFC8"))
    for x in (32, 68):
        p.line([(50 + (x - 50) * 0.5, 38), (x, 70)], dark(t, 0.35), 3)


def sandal(p, t):
    p.shape([(30, 10), (58, 4), (74, 30), (72, 64), (64, 94), (36, 96), (26, 66), (22, 34)], rgb("#D9B36A"),
            line=3.5)
    for y in range(20, 92, 10):
        p.line([(29, y), (68, y - 3)], dark(rgb("#D9B36A"), 0.3), 2.5)
    for m in (-1, 1):
        points = [(48, 22), (48 + m * 18, 38), (48 + m * 22, 60)]
        p.line(points, dark(RED, 0.6), 13)
        p.line(points, RED, 8)
    ball(p, 48, 21, 7, t, shine=False)


WEAPONS = {"sword": sword, "knife": knife, "club": club, "spear": spear, "glaive": glaive, "hammer": hammer,
           "bow": bow,
           "flute": flute, "drum": drum, "lute": lute, "wand": wand, "staff": staff, "sticks": sticks,
           "plate": star_disc,
           "ladle": ladle, "star": throwing_star}
PROTECTORS = {"coat": coat, "robe": robe, "suit": suit, "plate": plate, "belt": belt, "helmet": helmet}
CHARMS = {"cord": cord, "beads": beads, "tag": tag, "charm": charm, "scale": scale, "sandal": sandal,
          "flame": flame}
KINDS = (WEAPONS, PROTECTORS, CHARMS)  # by part type
