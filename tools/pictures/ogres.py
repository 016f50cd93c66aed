"""What ogres have about them, and what it tells of them. As in belongings.py: a place and a drawing."""
import math

from hair import mirrored
from palette import GOLD, WHITE, dark, light, rgb

WOOD, STRAW, PAPER, IRON, INK = rgb("#8C5A3C"), rgb("#D9B673"), rgb("#FBF3DF"), rgb("#5A6078"), rgb("#2A2036")
BEAN = rgb("#F2D9A0")


def basket(f, p, h):
    """Against beans. A hundred of them never touched him."""
    x, y = f.palm("left")
    x, y, r = x + 40, y - 26, 156
    p.shape([(x, y - r), (x + r * 0.94, y), (x, y + r), (x - r * 0.94, y)], STRAW, shade=0.3, line=7)
    for k in (-0.66, -0.33, 0, 0.33, 0.66):
        w = math.sqrt(1 - k * k) * r * 0.86
        p.line([(x - w, y + k * r), (x, y + k * r + 10), (x + w, y + k * r)], dark(STRAW, 0.35), 5, 0.8)
        p.line([(x + k * r, y - w), (x + k * r + 8, y), (x + k * r, y + w)], dark(STRAW, 0.35), 5, 0.5)
    p.c.new_path()
    p.c.arc(x, y, r - 8, 0, 2 * math.pi)
    p.stroke(dark(STRAW, 0.25), 13)
    for dx, dy in ((-50, -44), (36, -70), (58, 30), (-20, 54)):
        p.oval(x + dx, y + dy, 13, 11, dark(BEAN, 0.6))
        p.oval(x + dx, y + dy, 9, 7, BEAN)


def bump(f, p, h):
    """Of the hundred-and-first."""
    p.shape([(262, 100), (268, 46), (300, 24), (334, 46), (340, 100), (300, 112)], rgb("#F08A6A"), shade=0.2, line=5)
    for a, b in (((276, 48), (326, 82)), ((326, 48), (276, 82))):
        p.line([a, b], dark(PAPER, 0.4), 20)
        p.line([a, b], PAPER, 13)


def great_beads(f, p, h):
    """One for each pillar of the temple; he is not through yet."""
    lag = f.lag[0] * 0.35
    for i in range(17):
        a = math.radians(208 - i * 14.8)
        low = max(0, math.sin(a))
        x, y = f.at(300 + 104 * math.cos(a), 392 + (206 if low else 40) * math.sin(a))
        r = 23 if i != 8 else 32
        tone = rgb("#E8D2A0") if i != 8 else rgb("#D8503A")
        p.oval(x + lag * low, y, r, r, dark(tone, 0.6))
        p.oval(x + lag * low, y, r - 5, r - 5, tone)
        p.oval(x + lag * low - 6, y - 7, 5, 5, WHITE, 0.8)


def quilt(f, p, h):
    """He took it along, in case."""
    s, low = f.lag[0] * 0.6, 838
    points = [(x + s * k, min(y, low)) for x, y, k in ((*f.at(a, b), k) for a, b, k in (
        (212, 352, 0), (110, 420, 0.1), (72, 560, 0.3), (56, 740, 0.8), (120, 800, 1), (210, 770, 1), (300, 806, 1),
        (396, 772, 1), (480, 802, 1), (552, 736, 0.8), (528, 560, 0.3), (490, 420, 0.1), (388, 352, 0)))]
    tone = rgb("#7A9AC8")
    p.shape(points, tone, shade=0.3, line=7)

    def pattern():
        for i in range(20):
            x, y = f.at(80 + i % 5 * 112 + i // 5 % 2 * 56, 430 + i // 5 * 104)
            p.oval(x + s * 0.4, y, 26, 26, light(tone, 0.5), 0.8)
            p.oval(x + s * 0.4, y, 14, 14, tone)
    p.inside(points, pattern)


def quilt_collar(f, p, h):
    if f.pose["lean"] < -40:  # it has slipped off
        return
    tone = rgb("#2F4468")
    for way in ((f.at(300 + k * 30, 356), f.at(300 + k * 122, 376), f.at(300 + k * 176, 470)) for k in (-1, 1)):
        p.line(way, dark(tone, 0.5), 54)
        p.line(way, tone, 43)


def nightcap(f, p, h):
    s = 8 * f.sway
    cloth = rgb("#F6EEDC")
    p.shape([[168, 196], (184, 106), (244, 44), (330, 16), (430, 24), (500 + s, 84), (534 + 2 * s, 190),
             [526 + 2 * s, 236], [496 + 2 * s, 226], (474 + s, 160), (424, 130), [432, 200], (366, 164), (300, 152),
             (234, 166)], cloth, shade=0.25, line=6)
    for way in ([(262, 46), (276, 100), (262, 150)], [(350, 22), (372, 90), (366, 158)],
                [(440, 34), (436, 84), (420, 124)]):
        p.line(way, rgb("#7A9AC8"), 15)
    p.line([(172, 194), (234, 164), (300, 150), (366, 162), (430, 196)], dark(cloth, 0.5), 32)
    p.line([(172, 194), (234, 164), (300, 150), (366, 162), (430, 196)], WHITE, 23)
    x, y = 512 + 2 * s, 254
    p.oval(x, y, 37, 37, dark(cloth, 0.5))
    p.oval(x, y, 31, 31, WHITE)


def bubble(f, p, h):
    """It grows and shrinks as he breathes, while he sleeps."""
    if f.pose["face"] != "close" or f.pose["lean"] < -40:
        return
    r = 40 + max(-20, min(18, 222 - f.pose["hip"])) * 1.3
    x, y = 262 - r * 0.75, 312 + r * 0.42
    p.oval(x, y, r + 3, r + 3, rgb("#5A8AA8"), 0.7)
    p.oval(x, y, r - 2, r - 2, rgb("#D8F2FA"), 0.82)
    p.oval(x - r * 0.35, y - r * 0.4, r * 0.2, r * 0.26, WHITE)


def great_hat(f, p, h):
    """He never puts it down; on days of thunder he lends it."""
    for flip in (list, mirrored) if f.pose["lean"] > -40 else ():
        p.line(flip([(180, 190), (214, 300), (268, 354)]), rgb("#B83E38"), 9)
    outline = [[-6, 226], (120, 128), (220, 62), [300, 8], (380, 62), (480, 128), [606, 226], (450, 196), (300, 184),
               (150, 196)]
    p.shape(outline, IRON, shade=0.4, line=8)

    def ribs():
        for k in (-2.4, -1.5, -0.7, 0, 0.7, 1.5, 2.4):
            p.line([(300, 12), (300 + k * 60, 110), (300 + k * 134, 230)], dark(IRON, 0.4), 5, 0.8)
    p.inside(outline, ribs)
    p.line([(18, 214), (150, 184), (300, 172), (450, 184), (582, 214)], light(IRON, 0.5), 7)
    for x, y in ((60, 194), (180, 168), (300, 160), (420, 168), (540, 194)):
        p.oval(x, y, 8, 8, light(IRON, 0.7))


def thatch(f, p, rows, tone):
    """Straw that hangs in rows; each is given by its ends and how far it falls."""
    for (x1, y1), (x2, y2), fall, swing in rows:
        count, low = 9, []
        for i in range(count * 2 + 1):
            k = i / count / 2
            x, y = f.at(x1 + (x2 - x1) * k + (k - 0.5) * 70, (y1 + y2) / 2 + fall - (26 if i % 2 else 0)
                        - 60 * abs(k - 0.5))
            low.append([x + f.lag[0] * swing, min(y, 838)])
        p.shape([list(f.at(x1, y1)), f.at((x1 + x2) / 2, min(y1, y2) - 14), list(f.at(x2, y2)), *low[::-1]], tone,
                shade=0.3, line=5)
        for q in low[2:-2:2]:
            top = f.at((x1 + x2) / 2, y1)
            p.line([(q[0] + (top[0] - q[0]) * 0.1, q[1] + (top[1] - q[1]) * 0.1),
                    (q[0] + (top[0] - q[0]) * 0.4, q[1] + (top[1] - q[1]) * 0.4)], dark(tone, 0.4), 4, 0.7)


def straw_coat(f, p, h):
    thatch(f, p, (((176, 520), (424, 520), 236, 0.6), ((150, 430), (450, 430), 200, 0.4)), dark(STRAW, 0.3))


def straw_cape(f, p, h):
    thatch(f, p, (((216, 366), (384, 366), 128, 0.15),), dark(STRAW, 0.12))


def pail(f, p, h):
    """A helmet is only for those who have passed."""
    tone = rgb("#C99A5A")
    outline = [[170, 214], (184, 120), [200, 8], (300, -8), [400, 8], (416, 120), [430, 214], (366, 190), (300, 182),
               (234, 190)]
    p.shape(outline, tone, shade=0.3, line=7)

    def staves():
        for x in (210, 254, 300, 346, 390):
            p.line([(300 + (x - 300) * 0.8, 0), (x, 210)], dark(tone, 0.4), 5, 0.8)
    p.inside(outline, staves)
    for y, w in ((46, 106), (158, 122)):
        p.line([(300 - w, y), (300, y - 16), (300 + w, y)], dark(IRON, 0.4), 22)
        p.line([(300 - w, y), (300, y - 16), (300 + w, y)], IRON, 13)
    for flip in (list, mirrored):
        p.shape(flip([[194, 96], (150, 84), (126, 50), [130, 2], (158, 36), [200, 52]]), rgb("#F4E3B5"), shade=0.3,
                line=6)


def bale(f, p, h):
    """One who lets others practise on him should be well wrapped."""
    def at(x, y):
        return f.at(x, y)
    outline = [list(at(190, 366)), at(300, 350), list(at(410, 366)), at(474, 440), at(482, 570), list(at(424, 684)),
               at(300, 700), list(at(176, 684)), at(118, 570), at(126, 440)]
    p.shape(outline, STRAW, shade=0.3, line=7)

    def straws():
        for x in range(130, 480, 28):
            p.line([at(300 + (x - 300) * 0.7, 360), at(x, 510), at(300 + (x - 300) * 0.74, 680)], dark(STRAW, 0.3),
                   4, 0.7)
    p.inside(outline, straws)
    for y, w in ((414, 170), (638, 164)):
        way = [at(300 - w, y), at(300, y + 16), at(300 + w, y)]
        p.line(way, dark(WOOD, 0.5), 21)
        p.line(way, light(WOOD, 0.15), 12)
    x, y = at(270, 524)
    for r, tone in ((72, INK), (66, WHITE), (46, rgb("#D8413A")), (26, WHITE), (12, rgb("#D8413A"))):
        p.oval(x, y, r, r, tone)


def drums(f, p, h):
    """They fell from the cloud with him."""
    x0, y0 = f.at(306, 330)
    x0 += f.lag[0] * 0.3
    turn, r = f.pose["lean"] * 0.4 - f.sway, 292
    spots = [(x0 + r * math.sin(math.radians(a - turn)), y0 - r * math.cos(math.radians(a - turn)))
             for a in range(-120, 121, 40)]
    p.line(spots, dark(GOLD, 0.5), 22)
    p.line(spots, GOLD, 13)
    for x, y in spots:
        for size, tone in ((68, dark(rgb("#B5392F"), 0.5)), (62, rgb("#C8463C")), (47, dark(PAPER, 0.5)),
                           (43, PAPER)):
            p.oval(x, y, size, size, tone)
        for k in (0, 120, 240):
            a = math.radians(k)
            p.oval(x + 15 * math.sin(a), y - 15 * math.cos(a), 12, 12, rgb("#3A4675"))


def cloud(f, p, h):
    """What is left of it."""
    feet = [ankle for *_, ankle in f.legs_at.values()]
    x, y = sum(q[0] for q in feet) / 2, min(max(q[1] for q in feet) + 4, 830)
    white, s = rgb("#F4F6FF"), f.lag[0] * 0.5
    for grow, tone in ((7, rgb("#8E9AC0")), (0, white)):
        for dx, dy, r in ((-120, 4, 30), (-72, -12, 40), (-8, -4, 42), (62, -14, 44), (122, 0, 34), (168 + s, 8, 22)):
            p.oval(x + dx, y + dy - 14, r + grow, min(r, 40) + grow, tone)
    p.line([(x - 94, y - 22), (x - 66, y - 34), (x - 44, y - 20)], rgb("#B8C2E0"), 7)
    p.line([(x + 44, y - 24), (x + 70, y - 38), (x + 94, y - 20)], rgb("#B8C2E0"), 7)


OGRES = {
    "basket": ("shoulders", basket),
    "bump": ("head", bump),
    "great beads": ("shoulders", great_beads),
    "quilt": ("back", quilt),
    "quilt collar": ("shoulders", quilt_collar),
    "nightcap": ("head", nightcap),
    "bubble": ("face", bubble),
    "great hat": ("head", great_hat),
    "straw coat": ("back", straw_coat),
    "straw cape": ("shoulders", straw_cape),
    "pail": ("head", pail),
    "bale": ("chest", bale),
    "drums": ("behind", drums),
    "cloud": ("shoulders", cloud),
}
