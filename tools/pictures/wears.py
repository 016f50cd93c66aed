"""What tells heroes of one style apart: horns, ears, hats and what they wear in their hair.

Each piece is drawn at its place: on the "head", over the "face", on the "back", the
"chest" or the "shoulders"."""
import math

from belongings import BELONGINGS
from faces import FACES
from hair import mirrored
from ogres import OGRES
from palette import GOLD, WHITE, dark, light, rgb
from shapes import star_path
from weapons import shine

STEEL, BONE = rgb("#8FA3B8"), rgb("#F4E3B5")


def worn(figure, name, place):
    where, draw = WEARS[name]
    if where == place:
        draw(figure, figure.pen, figure.hero)


# --- on the head

def headband(figure, p, h):
    s = figure.sway
    for down in (0, 20):  # its ends
        p.shape([[406, 172], (444 + 3 * s, 172 + down), [488 + 7 * s, 204 + down * 1.6 + abs(s)],
                 (444 + 3 * s, 194 + down), [404, 190]], dark(h.trim, 0.2 if down else 0.1), line=4)
    for color, width in ((dark(h.trim, 0.5), 21), (h.trim, 13)):
        p.line([(186, 178), (240, 150), (300, 142), (360, 150), (414, 178)], color, width)


def ahoge(figure, p, h):
    s = 5 * figure.sway
    p.line([(300, 74), (318, 40), (352, 34 + s)], dark(h.hair, 0.5), 15)
    p.line([(300, 76), (318, 42), (350, 35 + s)], h.hair, 8)


def clips(figure, p, h):
    for flip in (list, mirrored):
        p.shape(flip([(196, 176), (176, 190), (186, 214), (208, 204)]), h.trim, line=4)
        p.oval(*flip([(192, 196)])[0], 7, 7, light(h.trim, 0.7))


def horns(figure, p, h, tall=1):
    for flip in (list, mirrored):
        p.shape(flip([[x, 108 - (108 - y) * tall] if isinstance(q, list) else (x, 108 - (108 - y) * tall)
                      for q in ([208, 112], (198, 56), [216, 0], (238, 46), [254, 96],
                                (232, 114)) for x, y in [q]]),
                BONE, shade=0.35)
        p.line(flip([(210, 108 - 32 * tall), (228, 108 - 28 * tall), (246, 108 - 32 * tall)]),
               dark(BONE, 0.4), 5)


def one_horn(figure, p, h):
    p.shape([[278, 104], (284, 52), [304, -6], (314, 52), [322, 104], (300, 112)], BONE, shade=0.35)
    p.line([(282, 80), (300, 85), (317, 80)], dark(BONE, 0.4), 5)


def ears(figure, p, h):
    """Of a raccoon dog, and as hard to hide."""
    for flip in (list, mirrored):
        p.shape(flip([[188, 136], (172, 84), (196, 50), (236, 62), [262, 98]]), dark(h.hair, 0.35))
        p.shape(flip([[202, 122], (192, 88), (206, 70), (228, 78), [240, 98]]), light(h.hair, 0.5), outline=0)


def helmet(figure, p, h):
    iron, edge = dark(h.cloth, 0.5) if sum(h.cloth) < 1.8 else h.trim, GOLD
    for flip in (list, mirrored):  # the neck guard
        p.shape(flip([[196, 170], (160, 196), [134, 262], (160, 266), [186, 250]]), dark(iron, 0.25))
        p.line(flip([(172, 202), (152, 258)]), edge, 4)
    p.shape([[170, 198], (186, 110), (244, 58), (300, 46), (356, 58), (414, 110), [430, 198], (366, 168),
             (300, 160), (234, 168)], iron, shade=0.3)
    for x in (232, 266, 334, 368):
        p.line([(300 + (x - 300) * 0.3, 54), (300 + (x - 300) * 1.1, 160)], dark(iron, 0.5), 4, 0.7)
    p.line([(174, 196), (234, 166), (300, 158), (366, 166), (426, 196)], dark(edge, 0.5), 17)
    p.line([(174, 196), (234, 166), (300, 158), (366, 166), (426, 196)], edge, 10)
    p.shape([[300, 152], (262, 118), [226, 60], (276, 88), [300, 116], (324, 88), [374, 60], (338, 118)],
            edge, line=4)


def pin(motif, x=388, y=170, size=1.0):
    """A small thing in the hair."""
    def draw(figure, p, h):
        p.c.save()
        p.c.translate(x, y)
        p.c.scale(size, size)
        p.c.rotate(math.radians(2 * figure.sway))
        motif(p, h)
        p.c.restore()
    return "head", draw


def flower(petal, heart=GOLD, count=5):
    def draw(p, h):
        for i in range(count):
            p.c.save()
            p.c.rotate(math.radians(i * 360 / count))
            p.shape([(0, -3), (-15, -20), [-5, -33], [0, -27], [5, -33], (15, -20)], rgb(petal), line=3)
            p.c.restore()
        p.oval(0, 0, 8, 8, heart)
    return draw


def leaf(p, h):
    for turn, tone in ((28, 0.25), (-34, 0)):
        p.c.save()
        p.c.rotate(math.radians(turn))
        p.shape([[0, 10], (-15, -14), [0, -44], (15, -14)], dark(rgb("#7CC26A"), tone), line=3)
        p.line([(0, 6), (0, -32)], dark(rgb("#7CC26A"), 0.5), 3)
        p.c.restore()


def snow(p, h):
    for color, width in ((dark(h.trim, 0.5), 10), (WHITE, 5)):
        for i in range(6):
            p.c.save()
            p.c.rotate(math.radians(i * 60))
            p.line([(0, 0), (0, -30)], color, width)
            p.line([(-9, -28), [0, -18], (9, -28)], color, width)
            p.c.restore()


def star(p, h):
    star_path(p.c, 0, 0, 30)
    p.fill(GOLD, shade=0.25, line=4)


def moon(p, h):
    p.shape([[10, -32], (-22, -18), (-22, 18), [10, 32], (-4, 14), (-4, -14)], light(GOLD, 0.4), line=4)


def sun(p, h):
    for i in range(8):
        p.c.save()
        p.c.rotate(math.radians(i * 45))
        p.shape([[-6, -16], [0, -31], [6, -16]], GOLD, line=3)
        p.c.restore()
    p.oval(0, 0, 18, 18, dark(GOLD, 0.5))
    p.oval(0, 0, 15, 15, rgb("#F2603C"))


def drop(p, h):
    p.shape([[0, -32], (-17, 2), (0, 18), (17, 2)], rgb("#8FD6F5"), line=4)
    p.oval(-6, 2, 4, 7, WHITE, 0.9)


def flame(p, h):
    p.shape([[4, -42], (20, -14), (18, 12), (0, 20), (-18, 10), (-17, -10), [-14, -26], (-4, -16)],
            rgb("#F2703C"), line=4)
    p.shape([[2, -18], (9, 0), (0, 12), (-9, 2)], rgb("#FFD45E"), outline=0)


def pine(p, h):
    for turn in range(-70, 71, 20):
        a = math.radians(turn)
        p.line([(0, 8), (38 * math.sin(a), 8 - 38 * math.cos(a))], rgb("#2F5A3E"), 7)
        p.line([(0, 8), (35 * math.sin(a), 8 - 35 * math.cos(a))], rgb("#8CCB7A"), 3)
    p.oval(0, 10, 8, 8, rgb("#8C5A3C"))


# --- over the face

def glasses(figure, p, h):
    for x in (240, 360):
        for color, width in ((dark(GOLD, 0.6), 7), (light(GOLD, 0.3), 3)):
            p.c.new_path()
            p.c.arc(x, 272, 42, 0, 2 * math.pi)
            p.stroke(color, width)
        p.line([(x - 26, 256), (x - 16, 244)], WHITE, 5, 0.7)
    p.line([(282, 268), (300, 262), (318, 268)], dark(GOLD, 0.45), 5)


def plaster(figure, p, h):
    p.c.save()
    p.c.translate(366, 314)
    p.c.rotate(math.radians(-24))
    p.shape([[-19, -7], [19, -7], [19, 7], [-19, 7]], rgb("#F3D9A8"), line=3)
    p.shape([[-6, -7], [6, -7], [6, 7], [-6, 7]], rgb("#FFF4DC"), outline=0)
    p.c.restore()


def fangs(figure, p, h):
    if FACES[figure.pose["face"]][2] in (None, "frown", "line"):
        for x in (280, 312):
            p.shape([[x - 6, 330], [x + 6, 330], [x, 309]], rgb("#FFFFF2"), line=3)


def hat(figure, p, h):
    """Wide, of iron."""
    for flip in (list, mirrored):
        p.line(flip([(196, 190), (222, 300), (262, 352)]), dark(h.trim, 0.2), 6)
    iron = rgb("#6E7688")
    p.shape([[126, 196], (210, 118), [300, 62], (390, 118), [474, 196], (300, 170)], iron, shade=0.35, line=6)
    p.line([(160, 182), (300, 150), (440, 182)], light(iron, 0.45), 5, 0.8)


# --- on the body

def stripes(figure, p, h):
    """Of a tiger; every demon has such trousers."""
    for x, y, w in ((244, 586, 26), (326, 584, 28), (284, 606, 24)):
        p.line([figure.at(x, y), figure.at(x + w / 2, y + 12), figure.at(x + w, y + 2)], rgb("#3A2A22"), 9)


def beads(figure, p, h):
    for i in range(9):
        a = math.radians(200 - i * 27.5)
        x, y = figure.at(300 + 64 * math.cos(a), 384 + 52 * math.sin(a))
        p.oval(x, y, 13, 13, dark(rgb("#D8503A"), 0.6))
        p.oval(x, y, 10, 10, rgb("#F2C14E"))


def scarf(figure, p, h):
    lag, tone = figure.lag, h.trim if h.trim != GOLD else dark(h.trim, 0.1)
    a, b = figure.at(350, 384), figure.at(376, 398)
    for k in (1, 0):  # its ends fly
        x, y = a[0] + 92 + 34 * k + lag[0] * 1.2, a[1] + 92 - 46 * k + lag[1] * 0.6 - abs(lag[0]) * 0.5
        p.shape([list(a), ((a[0] + x) / 2 + 10, (a[1] + y) / 2 - 16), [x, y], [x - 16, y + 26],
                 ((b[0] + x) / 2 - 14, (b[1] + y) / 2 + 12), list(b)], dark(tone, 0.25 - 0.15 * k), line=4)
    p.shape([figure.at(*q) for q in ((244, 366), (300, 352), (356, 366), (364, 392), (300, 414), (236, 392))],
            tone)
    p.line([figure.at(*q) for q in ((250, 386), (296, 400), (350, 386))], dark(tone, 0.35), 4, 0.7)


def mantle(cloth, lining):
    """Of those who reached a higher rank."""
    def draw(figure, p, h):
        cloth_, lining_, (lag, fall) = rgb(cloth), rgb(lining), figure.lag
        low = [(x + lag * 0.9, min(y - abs(lag) * 0.25 + fall * 0.4, 838)) for x, y in (
            figure.at(*q) for q in ((146, 746), (200, 782), (300, 762), (400, 782), (454, 746)))]
        p.shape([list(figure.at(232, 372)), list(figure.at(368, 372)), figure.at(414, 520), list(low[4]),
                 *low[3:0:-1], list(low[0]), figure.at(186, 520)], cloth_, shade=0.3)
        p.line([(x, y - 13) for x, y in low], lining_, 13)
        for side in (-1, 1):
            collar = (52, 352), (104, 366), (116, 402), (84, 412), (56, 388)
            p.shape([figure.at(300 + side * x, y) for x, y in collar], lining_, line=4)
    return "back", draw


def armour(figure, p, h):
    """Plates that hang over the upper arms."""
    plate = dark(STEEL, 0.45) if h.trim != STEEL else STEEL
    for side in ("right", "left"):
        start, middle, _ = figure.arms_at[side]
        turn = math.atan2(start[0] - middle[0], middle[1] - start[1])
        p.c.save()
        p.c.translate(*start)
        p.c.rotate(turn)
        for i in range(3):
            y, w = -18 + i * 24, 31 + i * 3
            p.shape([[-w, y], [w, y], [w + 3, y + 27], (0, y + 32), [-w - 3, y + 27]], plate, line=4)
            p.line([(-w + 4, y + 20), (0, y + 24), (w - 4, y + 20)], h.trim, 5)
        p.c.restore()


def lantern(figure, p, h):
    """At the sash; it swings."""
    x, y = figure.at(352, 548)
    x2, y2 = x + 6 + figure.lag[0] * 0.5, y + 40 - abs(figure.lag[0]) * 0.2
    p.line([(x, y), (x2, y2)], dark(GOLD, 0.5), 4)
    shine(p.c, x2, y2 + 24, 62, rgb("#FFC766"), 0.8)
    p.shape([(x2, y2), (x2 + 22, y2 + 24), (x2, y2 + 48), (x2 - 22, y2 + 24)], rgb("#FFDD82"), line=4)
    for k in (14, 24, 34):
        p.line([(x2 - 17, y2 + k), (x2 + 17, y2 + k)], rgb("#C9803A"), 3, 0.7)
    for k in (0, 48):
        p.line([(x2 - 8, y2 + k), (x2 + 8, y2 + k)], rgb("#3A2A22"), 7)


def drum(figure, p, h):
    x, y = figure.at(352, 566)
    x += figure.lag[0] * 0.3
    p.shape([(x - 30, y - 4), (x + 34, y - 4), (x + 38, y + 24), (x + 30, y + 50), (x - 26, y + 50),
             (x - 36, y + 24)],
            rgb("#B5392F"), line=4)
    p.oval(x, y, 33, 13, rgb("#7A4B2E"))
    p.oval(x, y - 1, 28, 10, rgb("#FBF3DF"))
    for k in (-24, -8, 8, 24):
        p.line([(x + k, y + 16), (x + k * 0.9 + 7, y + 44)], GOLD, 4)


WEARS = {
    "headband": ("head", headband),
    "ahoge": ("head", ahoge),
    "clips": ("head", clips),
    "horns": ("head", horns),
    "small horns": ("head", lambda figure, p, h: horns(figure, p, h, 0.6)),
    "one horn": ("head", one_horn),
    "ears": ("head", ears),
    "helmet": ("head", helmet),
    "sun": pin(sun, 300, 140, 1.1),
    "moon": pin(moon),
    "star": pin(star),
    "snow": pin(snow),
    "drop": pin(drop, 300, 168),
    "flame": pin(flame, 214, 168, 1.2),
    "leaf": pin(leaf, 214, 150, 1.1),
    "pine": pin(pine, 392, 176, 1.2),
    "lily": pin(flower("#FBF6EC", GOLD, 6), 214, 164, 1.1),
    "violet": pin(flower("#8E6BF0"), 206, 170, 1.1),
    "camellia": pin(flower("#D8503A"), 390, 178, 1.1),
    "glasses": ("face", glasses),
    "plaster": ("face", plaster),
    "fangs": ("face", fangs),
    "hat": ("head", hat),
    "stripes": ("chest", stripes),
    "beads": ("shoulders", beads),
    "scarf": ("shoulders", scarf),
    "armour": ("shoulders", armour),
    "day mantle": mantle("#F6EEDC", "#F2C14E"),
    "night mantle": mantle("#2B2140", "#B5394A"),
    "lantern": ("chest", lantern),
    "drum": ("chest", drum),
    **BELONGINGS,
    **OGRES,
}
