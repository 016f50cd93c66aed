"""What heroes carry about them. It tells their weakness or their work, and shows in their outline.

As in wears.py: a place and a drawing. "behind" lies farther back than the hair."""
import math

from hair import mirrored
from palette import GOLD, WHITE, dark, light, rgb
from shapes import star_path
from weapons import shine

WOOD, PAPER, IRON, INK = rgb("#8C5A3C"), rgb("#FBF3DF"), rgb("#5A6078"), rgb("#2A2036")


def swung(f, x, y, far=0.5):
    """Where something is that hangs from the trunk."""
    x, y = f.at(x, y)
    return x + f.lag[0] * far, y - abs(f.lag[0]) * far * 0.3


def rod(p, a, b, wide, tone=WOOD):
    p.line([a, b], dark(tone, 0.55), wide + 7)
    p.line([a, b], tone, wide)


def rooster(f, p, h):
    """On the arm of the one who wakes it every morning. It has not forgiven him."""
    _, elbow, wrist = f.arms_at["left"]
    x, y = elbow[0] * 0.35 + wrist[0] * 0.65, elbow[1] * 0.35 + wrist[1] * 0.65 - 28
    c = p.c
    c.save()
    c.translate(x, y - max(0, abs(f.lag[0]) - 10) * 1.4)
    c.rotate(math.radians(f.sway))
    white, red = rgb("#FBF6EC"), rgb("#D8413A")
    for x, y, tone in ((92, -104, "#2F5A4A"), (104, -66, "#3F7A5E"), (88, -34, "#2F5A4A")):
        p.shape([[18, -24], (46, y * 0.9 - 8), (x - 16, y - 14), [x, y + 16], (60, y * 0.5 + 14), [24, 0]],
                rgb(tone), line=4)
    p.line([(-4, -4), (-6, 16)], GOLD, 7)
    p.line([(10, -4), (12, 16)], GOLD, 7)
    p.shape([(-28, -118), (-4, -112), (6, -66), (36, -46), (32, -8), (2, 6), (-30, -10), (-38, -50), (-42, -94)],
            white, line=5)
    p.shape([(2, -48), (34, -38), [30, -10], (4, -18)], rgb("#C98A4A"), line=4)
    p.shape([[-38, -106], [-46, -138], (-32, -126), [-26, -148], (-16, -126), [-4, -138], [-8, -108]], red, line=4)
    p.shape([[-42, -96], [-68, -86], [-40, -80]], GOLD, line=4)
    p.shape([(-38, -78), (-46, -58), (-34, -54), (-30, -74)], red, line=3)
    p.oval(-28, -96, 5, 6, INK)
    p.line([(-38, -108), (-20, -102)], INK, 4)
    c.restore()


def scoop(f, p, h):
    """Of paper, to catch goldfish with; torn, as always."""
    a, (x, y) = f.at(356, 552), swung(f, 474, 470, 0.3)
    rod(p, a, (x, y), 8, rgb("#E0607A"))
    p.shape([(x - 22, y - 36), (x - 4, y - 60), (x + 14, y - 34), (x + 34, y - 58), (x + 46, y - 26), (x + 20, y + 4),
             (x - 10, y - 4)], PAPER, outline=0)
    for tone, wide in ((dark(rgb("#E0607A"), 0.5), 17), (rgb("#E0607A"), 10)):
        p.c.new_path()
        p.c.arc(x + 12, y - 30, 41, 0, 2 * math.pi)
        p.stroke(tone, wide)


def dango(f, p, h):
    """Three at a time, so that nobody has to talk."""
    rod(p, (290, 330), (122, 366), 5)
    for x, y, tone in ((212, 347, "#9AD06A"), (174, 355, "#FBF3DF"), (136, 363, "#F0A0B8")):
        p.shape([(x - 24, y), (x, y - 23), (x + 24, y), (x, y + 23)], rgb(tone), line=4)


def pot(f, p, h):
    """Dented. He carries it home to mend it."""
    def at(x, y):
        return f.at(x + 76 + f.lag[0] * 0.2, y)
    p.shape([at(300, 404), at(396, 428), at(432, 520), at(410, 606), at(330, 640), at(240, 620), at(190, 520),
             at(212, 428)], IRON, shade=0.35, line=7)
    p.shape([at(380, 470), at(408, 510), at(398, 560), at(380, 526)], dark(IRON, 0.35), outline=0)
    p.line([at(204, 446), at(300, 424), at(404, 446)], dark(IRON, 0.5), 26)
    p.line([at(204, 446), at(300, 424), at(404, 446)], light(IRON, 0.3), 14)
    p.shape([at(424, 470), at(470, 474), at(474, 512), at(430, 512)], light(IRON, 0.15), line=5)


def letter(f, p, h):
    """He is not at the end of it yet."""
    x, y = f.palm("left")
    lx, floor = f.lag[0], 846
    spine = [(x, y - 26), (x + 12 + lx * 0.3, y + 80), (x + 40 + lx * 0.6, y + 190), (x + 110 + lx * 0.9, floor - 36),
             (x + 190 + lx, floor - 16), (x + 262 + lx, floor - 40), (x + 250 + lx, floor - 84)]
    spine = [(a, min(b, floor - 14)) for a, b in spine]
    p.line(spine, dark(PAPER, 0.5), 56)
    p.line(spine, PAPER, 47)
    for part in range(1, 6):
        (a, b), (a2, b2) = spine[part - 1], spine[part]
        for k in (0.2, 0.6):
            m = a + (a2 - a) * k, b + (b2 - b) * k
            far = math.hypot(a2 - a, b2 - b) or 1
            n = (b2 - b) / far * 15, -(a2 - a) / far * 15
            p.line([(m[0] - n[0], m[1] - n[1]), (m[0] + n[0] * 0.7, m[1] + n[1] * 0.7)], INK, 4, 0.65)
    p.shape([(x - 30, y - 30), (x + 30, y - 30), (x + 30, y - 8), (x - 30, y - 8)], dark(PAPER, 0.08), line=4)


def pine_tree(f, p, h):
    """The next one. It grows while he looks for a place."""
    s = 2 * f.sway
    trunk = [f.at(396, 560), f.at(446, 400), (f.at(440, 240)[0] + s, f.at(440, 240)[1]),
             (f.at(490, 60)[0] + 2 * s, f.at(490, 60)[1])]
    p.line(trunk, dark(WOOD, 0.5), 27)
    p.line(trunk, WOOD, 17)
    for way in ((452, 250), (524, 216)), ((462, 150), (424, 116)), ((476, 130), (548, 96)):
        p.line([(x + s * 1.2, y) for x, y in (f.at(*q) for q in way)], dark(WOOD, 0.5), 18)
    for x, y, wide, k in ((520, 214, 74, 1), (424, 112, 66, 1.5), (548, 92, 62, 1.7), (480, 12, 70, 2)):
        x, y = f.at(x, y)
        x += s * k
        p.shape([(x - wide, y + 8), (x - wide * 0.62, y - 24), (x - wide * 0.2, y - 42), (x + wide * 0.3, y - 40),
                 (x + wide * 0.72, y - 20), (x + wide, y + 10), (x + wide * 0.4, y + 22), (x - wide * 0.5, y + 22)],
                rgb("#3F8A5A"), shade=0.35)
        for part in (-0.5, -0.1, 0.3):
            p.line([(x + wide * part, y + 4), (x + wide * part + 8, y - 18)], rgb("#9AD68A"), 5, 0.7)


def sprout(f, p, h):
    """Two young leaves on the helmet: they still grow too. Below it the cotton shows."""
    for flip, size in ((list, 1), (mirrored, 0.82)):
        p.shape(flip([[304, 112], (262, 70), (204, 40 - 30 * size), [150, -56 * size], (236, -50 * size), (290, 20)]),
                rgb("#8CD06A"), shade=0.3)
        p.line(flip([(300, 100), (262, 28), (196, -30 * size)]), rgb("#3F7A3E"), 5)
    for x, y, r in ((158, 262, 22), (182, 280, 18), (442, 262, 22), (418, 280, 18)):
        p.oval(x, y, r + 4, r + 4, rgb("#B8BDC8"))
        p.oval(x, y, r, r, WHITE)


def nest(f, p, h):
    """Whoever stands still long enough gets one."""
    x, y = f.at(446, 372)
    c = p.c
    c.save()
    c.translate(x, y)
    hop = -max(0, abs(f.lag[0]) - 12) * 1.6  # it hops when things get rough
    back, belly, straw = rgb("#8C6A4A"), rgb("#F6EAD0"), rgb("#C9A05A")
    c.save()
    c.translate(6, hop - 26)
    p.shape([[34, -16], [84, -48], [80, -24], [36, 6]], dark(back, 0.3), line=4)
    p.shape([(-34, -42), (-6, -70), (28, -52), (52, -8), (26, 18), (-14, 18), (-36, -10)], back, line=5)
    p.shape([(-34, -28), (-12, -34), (4, -6), (-2, 14), (-22, 8)], belly, outline=0)
    p.shape([[-34, -42], [-60, -30], [-33, -24]], GOLD, line=4)
    p.oval(-15, -44, 6, 8, INK)
    p.oval(-17, -47, 2.5, 2.5, WHITE)
    c.restore()
    p.shape([(-66, -22), (0, -14), (66, -22), (54, 18), (0, 32), (-54, 18)], straw, line=5)
    for a, b in (((-60, -8), (-10, 20)), ((-30, -12), (30, 22)), ((8, -8), (50, 12)), ((58, -12), (6, 24))):
        p.line([a, b], dark(straw, 0.4), 5)
    for q in ((-84, -16), (82, -2)):
        p.line([(q[0] * 0.6, 4), q], dark(straw, 0.3), 6)
    c.restore()


def fan(f, p, h):
    """For the summer, which is too long."""
    a, (x, y) = f.at(364, 560), swung(f, 486, 452, 0.3)
    rod(p, a, (x, y), 9)
    p.shape([(x + 18, y - 112), (x + 82, y - 76), (x + 82, y - 14), (x + 24, y + 16), (x - 36, y - 20),
             (x - 40, y - 82)], rgb("#EAF6FF"), line=6)
    for k in range(5):
        p.line([(x + 6, y + 4), (x + 66 - 24 * k, y - 84 + 2 * (k - 2) ** 2)], rgb("#9CC4E8"), 4)
    p.shape([(x - 28, y - 44), (x + 20, y - 22), (x + 76, y - 46), (x + 66, y - 8), (x + 22, y + 8),
             (x - 22, y - 16)],
            rgb("#5FA8E0"), outline=0)


def ladder(f, p, h):
    """To come down again."""
    (x1, y1), (x2, y2) = f.at(222, -24), f.at(452, 690)
    x2 += f.lag[0] * 0.3
    far = math.hypot(x2 - x1, y2 - y1)
    n = (y2 - y1) / far * 36, -(x2 - x1) / far * 36
    tone = rgb("#C99A5A")
    for i in range(10):
        m = x1 + (x2 - x1) * (0.05 + i * 0.1), y1 + (y2 - y1) * (0.05 + i * 0.1)
        rod(p, (m[0] - n[0], m[1] - n[1]), (m[0] + n[0], m[1] + n[1]), 8, tone)
    for way in (-1, 1):
        rod(p, (x1 + n[0] * way, y1 + n[1] * way), (x2 + n[0] * way, y2 + n[1] * way), 13, tone)


def bushy_tail(f, p, h):
    """Of a raccoon dog."""
    s = f.lag[0] * 0.5
    x, y = f.at(360, 600)
    outline = [[x - 20, y - 10], (x + 50, y - 4), (x + 84 + s, y - 70), (x + 128 + s, y - 120), (x + 170 + s, y - 70),
               (x + 160 + s, y + 20), (x + 96 + s * 0.6, y + 76), (x + 10, y + 60)]
    p.shape(outline, dark(h.hair, 0.25), shade=0.3)

    def rings():
        for k in (0, 1):
            p.line([(x + 40 + 56 * k + s, y - 70 - 20 * k), (x + 104 + 30 * k + s, y - 16 - 26 * k),
                    (x + 140 + 50 * k + s, y + 60 - 30 * k)], dark(h.hair, 0.6), 24)
    p.inside(outline, rings)


def belly(f, p, h):
    """A fine drum."""
    big = 1 + min(0.1, abs(f.lag[1]) * 0.003)

    def at(x, y):
        return f.at(292 + (x - 292) * big, 530 + (y - 530) * big)
    outline = [at(292, 434), at(384, 462), at(424, 542), at(382, 618), at(292, 640), at(200, 618), at(158, 542),
               at(198, 462)]
    p.shape(outline, light(h.skin, 0.1), warm=h.warm, shade=0.25, line=6)
    p.line([at(226, 486), at(252, 462), at(280, 454)], WHITE, 9, 0.7)
    p.line([at(280, 566), at(288, 574), at(296, 566)], dark(h.skin, 0.45), 5)
    p.line([at(190, 602), at(292, 622), at(394, 602)], dark(h.trim, 0.45), 25)
    p.line([at(190, 602), at(292, 622), at(394, 602)], h.trim, 16)


def shoot(f, p, h):
    """She sang of plum blossoms."""
    p.c.save()
    p.c.translate(300, 112)
    p.c.scale(0.74, 0.66)
    p.c.translate(-300, -112)
    tone = rgb("#B98A4A")
    p.shape([[236, 96], (240, 30), (272, -40), [300, -96], (328, -40), (356, 30), [360, 96], (300, 112)], tone,
            shade=0.25, line=6)
    for y, wide in ((62, 56), (14, 44), (-34, 27)):
        p.shape([[300 - wide, y + 18], (300 - wide * 0.4, y - 14), [300, y - 46], (300 + wide * 0.5, y - 8),
                 [300 + wide, y + 18], (300, y + 30)], light(tone, 0.12 if y == 14 else 0.25), line=4)
    p.shape([[294, -78], (276, -112), [292, -128], (306, -104), [304, -78]], rgb("#8CCB5A"), line=4)
    p.c.restore()


def great_leaf(f, p, h):
    """In autumn nobody sees her below it."""
    tips = []
    for angle, far in ((-112, 176), (-62, 190), (0, 168), (62, 190), (112, 176)):
        tips += [[300 + far * math.sin(math.radians(angle)), 122 - far * 0.78 * math.cos(math.radians(angle))],
                 [300 + 92 * math.sin(math.radians(angle + 28)), 112 - 74 * math.cos(math.radians(angle + 28))]]
    tips[-1] = [300, 130]
    p.line([(300, 60), (312, -36), (340, -62)], rgb("#7A2F22"), 12)
    p.shape(tips, rgb("#E0523A"), shade=0.25, line=6)
    for angle in (-104, -60, 0, 60, 104):
        p.line([(300, 110), (300 + 124 * math.sin(math.radians(angle)), 114 - 96 * math.cos(math.radians(angle)))],
               rgb("#F7A35E"), 5)


def branch(f, p, h):
    """It leans over to listen."""
    s = 3 * f.sway
    for way in ([(372, 130), (434, 70), (470 + s, 6), (530 + s, -40)], [(440, 66), (500 + s, 60), (556 + s, 84)]):
        p.line(way, dark(rgb("#6E4636"), 0.45), 17)
        p.line(way, rgb("#6E4636"), 9)
    for x, y, size in ((442, 40, 27), (478, -4, 24), (532, -42, 30), (506, 52, 27), (560, 86, 30), (408, 92, 24),
                       (500, -34, 17), (542, 50, 17)):
        x += s
        for i in range(5):
            a = math.radians(i * 72 + x)
            p.oval(x + size * 0.6 * math.sin(a), y - size * 0.6 * math.cos(a), size * 0.52 + 3, size * 0.52 + 3,
                   rgb("#C86A88"))
        for i in range(5):
            a = math.radians(i * 72 + x)
            p.oval(x + size * 0.6 * math.sin(a), y - size * 0.6 * math.cos(a), size * 0.52, size * 0.52,
                   rgb("#FFD3E0"))
        p.oval(x, y, size * 0.26, size * 0.26, rgb("#E0607A"))


def lamp_pole(f, p, h):
    """The ninth hangs on her back, and is warm."""
    a, b, tip = ((x, min(y, 720)) for x, y in (f.at(396, 620), f.at(452, 60), f.at(540, 34)))
    for tone, wide in ((dark(WOOD, 0.55), 20), (WOOD, 12)):
        p.line([a, b, tip], tone, wide)
    x, y = tip[0] - 6 + f.lag[0] * 0.5, tip[1] + 40
    p.line([tip, (x, y)], dark(GOLD, 0.5), 5)
    shine(p.c, x, y + 60, 130, rgb("#FFC766"), 0.55)
    p.shape([(x - 22, y + 4), (x + 22, y + 4), (x + 48, y + 62), (x + 22, y + 120), (x - 22, y + 120),
             (x - 48, y + 62)],
            rgb("#FFDD82"), line=6)
    for k in (32, 62, 92):
        p.line([(x - 42, y + k), (x, y + k + 5), (x + 42, y + k)], rgb("#C9803A"), 4, 0.7)
    for k in (0, 122):
        p.line([(x - 20, y + k), (x + 20, y + k)], INK, 13)


def tall_cap(f, p, h):
    """Of those who pray for others."""
    p.shape([[208, 128], (206, 40), (232, -66), (288, -112), (340, -92), (366, -30), (384, 52), [392, 128],
             (300, 98)], rgb("#2B2740"), shade=0.3, line=6)
    p.line([(250, -60), (300, -20), (330, 76)], light(rgb("#2B2740"), 0.25), 6, 0.7)
    p.line([(208, 122), (300, 94), (392, 122)], dark(GOLD, 0.4), 18)
    p.line([(208, 122), (300, 94), (392, 122)], GOLD, 10)


def towel(f, p, h):
    """The third today."""
    cloth, s = rgb("#F4F1FA"), 5 * f.sway
    p.shape([[398, 128], (456 + s, 118), [520 + 2 * s, 74], [528 + 2 * s, 146], (470 + s, 186), [408, 184]],
            dark(cloth, 0.12), line=5)
    p.shape([[178, 202], (178, 116), (236, 62), (300, 50), (366, 62), (424, 116), [424, 202], (366, 166), (300, 156),
             (234, 166)], cloth, shade=0.2, line=6)
    for x, y in ((224, 122), (270, 92), (322, 120), (372, 98), (396, 150), (206, 168)):
        p.oval(x, y, 9, 9, rgb("#8E6BF0"))


def umbrella(f, p, h):
    """Rain is foretold. The sky is blue."""
    x, y = f.at(392, 190)
    c, tone = p.c, rgb("#8A5AC8")
    x += 2 * f.sway
    rod(p, f.at(350, 560), (x, y), 12)
    points = []
    for i in range(12):
        for turn, far in ((0, 224), (15, 206)):
            a = math.radians(i * 30 + turn)
            points.append(([x + far * math.sin(a), y - far * math.cos(a)] if not turn
                           else (x + far * math.sin(a), y - far * math.cos(a))))
    p.shape(points, tone, shade=0.2, line=7)
    for far, color, wide in ((150, "#F6EEDC", 26),):
        c.new_path()
        c.arc(x, y, far, 0, 2 * math.pi)
        p.stroke(rgb(color), wide, 0.9)
    for i in range(12):
        a = math.radians(i * 30)
        p.line([(x, y), (x + 216 * math.sin(a), y - 216 * math.cos(a))], dark(tone, 0.4), 5)


def hood(f, p, h):
    """As dark as the dark, and less lonely."""
    cloth, s = dark(h.cloth, 0.25), 5 * f.sway
    p.shape([[168, 330], (152, 200), (196, 96), (288, 30), (380, 12), (452 + s, -20), [520 + 2 * s, -84],
             (500 + s, 20), (452, 110), (452, 220), [434, 340], (414, 240), (388, 168), (300, 138), (214, 168),
             (188, 240)], cloth, shade=0.25, line=6)
    p.line([(172, 318), (188, 236), (216, 164), (300, 134), (386, 164), (414, 236), (432, 326)], dark(h.trim, 0.35),
           15)
    p.line([(172, 318), (188, 236), (216, 164), (300, 134), (386, 164), (414, 236), (432, 326)], h.trim, 8)


def blaze(f, p, h):
    """Hair that cannot hide."""
    s = 8 * f.sway
    for grow, tone in ((1, h.hair), (0.66, rgb("#F2803C")), (0.36, rgb("#FFD45E"))):
        def at(x, y):
            return 430 + (x - 430) * grow + s * grow * (130 - y) / 160, 130 + (y - 130) * grow
        p.shape([at(396, 136), at(372, 60), list(at(398, -28)), at(430, 10), list(at(474, -118)), at(502, -20),
                 list(at(572, -62)), at(556, 40), list(at(620, 44)), at(572, 130), list(at(596, 206)), at(510, 196),
                 at(440, 190)], tone, outline=0.5 if grow == 1 else 0, line=6)


def fallen_star(f, p, h):
    """Shot by mistake. It may stay until it can fly again."""
    x, y = swung(f, 540, 96, 1.1)
    a = f.at(352, 548)
    p.line([a, ((a[0] + x) / 2 + 34, (a[1] + y) / 2 + 30), (x, y)], dark(GOLD, 0.3), 6)
    shine(p.c, x, y, 120, rgb("#FFE27A"), 0.5)
    p.c.save()
    p.c.translate(x, y)
    p.c.rotate(math.radians(-14 + f.sway))
    star_path(p.c, 0, 0, 76, 0.56)
    p.fill(rgb("#FFD96A"), shade=0.25, line=8)
    for k in (-1, 1):
        p.line([(k * 18 - 8, -4), (k * 18, 3), (k * 18 + 8, -4)], INK, 5)
    p.line([(-6, 18), (0, 14), (6, 18)], INK, 4)
    p.shape([[16, -48], [40, -38], [34, -24], [10, -34]], PAPER, line=3)
    p.c.restore()


def leaping_carp(f, p, h):
    """It ate a star of the Great Bear."""
    s, red = 3 * f.sway, rgb("#E8643C")
    p.c.save()
    p.c.translate(312, 84)
    p.c.scale(0.95, 0.95)
    p.c.translate(-320, -50)
    p.shape([[470 + s, 60], [548 + s, 60], (530 + s, 96), [540 + s, 150], (484, 128), [446, 90]], dark(red, 0.1),
            line=5)
    p.shape([(196, 56), (214, 6), (280, -48), (370, -52), (446, -6), (492 + s, 76), (474, 104), (420, 62), (350, 34),
             (272, 52), (218, 82)], PAPER, shade=0.25, line=6)
    p.shape([(262, -36), (330, -54), (346, -6), (300, 14), (268, 2)], red, outline=0)
    p.shape([(402, -30), (450, 2), (476, 50), (440, 40), (404, 10)], red, outline=0)
    p.shape([[330, -52], (372, -100), [428, -84], (420, -46), [410, -24]], dark(red, 0.1), line=5)
    p.shape([[300, 36], (296, 84), [340, 92], [344, 34]], dark(red, 0.1), line=5)
    p.oval(234, 16, 13, 13, WHITE)
    p.oval(231, 16, 7, 8, INK)
    star_path(p.c, 174, 74, 30)
    p.fill(rgb("#FFE27A"), shade=0.2, line=5)
    for x, y, size in ((150, 6, 13), (560, 190, 12), (180, -44, 9)):
        p.shape([(x, y - size * 1.5), (x + size, y + size * 0.3), (x, y + size), (x - size, y + size * 0.3)],
                rgb("#8FD6F5"), line=4)
    p.c.restore()


BELONGINGS = {
    "leaping carp": ("head", leaping_carp),
    "rooster": ("shoulders", rooster),
    "scoop": ("behind", scoop),
    "dango": ("head", dango),
    "pot": ("behind", pot),
    "letter": ("shoulders", letter),
    "pine tree": ("behind", pine_tree),
    "sprout": ("head", sprout),
    "nest": ("shoulders", nest),
    "fan": ("behind", fan),
    "ladder": ("behind", ladder),
    "bushy tail": ("behind", bushy_tail),
    "belly": ("chest", belly),
    "shoot": ("head", shoot),
    "great leaf": ("head", great_leaf),
    "branch": ("head", branch),
    "lamp pole": ("behind", lamp_pole),
    "tall cap": ("head", tall_cap),
    "towel": ("head", towel),
    "umbrella": ("behind", umbrella),
    "hood": ("head", hood),
    "blaze": ("head behind", blaze),
    "fallen star": ("behind", fallen_star),
}
