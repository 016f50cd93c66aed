"""Spirits without limbs: things and masks that woke up one night."""
import math

from faces import FACES, WATER
from figure import FLOOR, POSE, toward
from hair import mirrored
from palette import GOLD, WHITE, dark, light, rgb
from shapes import Pen
from weapons import shine

INK, VIOLET, BLUE = rgb("#2A2036"), rgb("#8E6BF0"), rgb("#56B8F0")


class Spirit:
    """Cloth or paper that sinks together as `hip` falls and swings in the lag."""

    def __init__(self, context, look, pose=None, lag=(0, 0)):
        self.c, self.pen, self.look, self.lag = context, Pen(context), look, lag
        self.pose = {**POSE, **(pose or {})}
        self.tall = self.pose["hip"] / POSE["hip"]

    def at(self, x, y):
        swing = max(0, (y - 380) / 460) ** 1.4
        return ((x - 300) * (1 + 0.55 * (1 - self.tall)) + self.lag[0] * swing,
                (y - FLOOR) * self.tall + min(0, self.lag[1]) * swing * 0.5)

    def spots(self, points):
        return [type(q)(self.at(*q)) for q in points]

    def shape(self, points, color, **how):
        self.pen.shape(self.spots(points), color, **how)

    def line(self, points, color, width, alpha=1):
        self.pen.line(self.spots(points), color, width, alpha)

    def draw(self, part="all"):
        c, p, size = self.c, self.pose, self.look.get("size", 1)
        c.save()
        c.translate(300 - p["ahead"], FLOOR - p["lift"])
        c.scale(size * (1 + p["squash"] * 0.7), size * (1 - p["squash"]))
        c.translate(0, -300 * self.tall)
        c.rotate(math.radians(-p["lean"]))
        c.translate(0, 300 * self.tall)
        if part != "face":
            c.push_group()
            self.body()
            c.pop_group_to_source()
            c.paint_with_alpha(self.look.get("seen", 1))
        if part != "figure":
            self.face(*FACES[p["face"]][:2])
        c.restore()

    def turned(self, x, y, angle, draw):
        self.c.save()
        self.c.translate(*self.at(x, y))
        self.c.rotate(math.radians(angle))
        self.c.translate(-x, -y)
        draw()
        self.c.restore()

    def flame(self, x, y, size, tone):
        """Its tongues lag behind."""
        dx, dy = self.lag[0] * 0.6, min(self.lag[1], 20) * 0.4
        for part, color in ((1, tone), (0.62, light(tone, 0.5)), (0.3, WHITE)):
            s, bend = size * part, dx * part
            self.pen.shape([[x - s * 0.1 + bend, y - s * 1.6 + dy], (x + s * 0.12 + bend * 0.5, y - s),
                            (x + s * 0.48, y - s * 0.36), (x + s * 0.32, y + s * 0.1), (x, y + s * 0.22),
                            (x - s * 0.34, y + s * 0.08), (x - s * 0.46, y - s * 0.4),
                            [x - s * 0.4 + bend * 0.6, y - s * 0.98],
                            (x - s * 0.16, y - s * 0.72)], color, outline=0.3 if part == 1 else 0, line=4)


class Masked(Spirit):
    """An empty robe behind a fox's mask."""

    def body(self):
        p, pose, look = self.pen, self.pose, self.look
        cloth, trim, fire = rgb(look["cloth"]), rgb(look["trim"]), 1 + pose["charge"]
        hands = pose["right_arm"][0], pose["left_arm"][0]
        if fire > 0.1:
            self.flame(*toward((190, -330 * self.tall), hands[1] - 30, 190), 42 * fire, VIOLET)
        self.shape([(300, 190), (206, 210), (166, 330), [136, 480], (192, 452), (300, 470), (408, 452),
                    [464, 480], (434, 330), (394, 210)], rgb("#2B2440"), line=6)
        self.shape([[250, 380], [350, 380], (400, 500), (430, 640), [462, 790], (420, 760), [388, 836],
                    (346, 770), [300, 850], (256, 770), [208, 832], (180, 760), [136, 792], (170, 640),
                    (200, 500)], cloth,
                   shade=0.4, line=6)
        for x in (252, 300, 350):
            self.line([(300 + (x - 300) * 0.7, 560), (x + (x - 300) * 0.4, 752)], dark(cloth, 0.5), 5, 0.8)
        for flip, arm, rest in ((list, hands[0], 34), (mirrored, hands[1], -34)):
            def sleeve():
                p.shape(flip([[246, 384], (196, 410), (140, 500), [84, 590], (96, 660), [130, 716],
                              (190, 640), (230, 560), (244, 470)]), light(cloth, 0.06), shade=0.3, line=6)
                p.line(flip([(92, 596), (112, 660), (134, 700)]), trim, 12)
                if flip is list and "holds" in look:
                    HELD[look["holds"]](self, p)
            self.turned(*flip([(240, 400)])[0], arm - rest + self.lag[0] * 0.15, sleeve)
            self.shape(flip([[250, 372], [276, 372], (296, 430), (318, 500), [296, 516], (262, 440)]), trim,
                       line=5)
        self.line([(212, 556), (300, 580), (388, 556)], trim, 16)
        self.turned(300, 260, -pose["head"], self.mask)
        if fire > 0.1:
            self.flame(*toward((-170, -420 * self.tall), hands[0] - 10, 130), 50 * fire, VIOLET)

    def mask(self):
        p, white, red = self.pen, rgb("#FBF6EC"), self.red()
        for flip in (list, mirrored):
            p.shape(flip([[176, 226], (170, 130), [190, 60], (240, 110), [286, 168]]), white, line=6)
            p.shape(flip([[196, 190], (194, 130), [200, 100], (230, 136), [250, 166]]), red, outline=0)
        p.shape([(300, 148), (206, 172), (166, 244), (196, 306), (250, 352), [300, 404], (350, 352),
                 (404, 306), (434, 244), (394, 172)], white, shade=0.14, line=6)
        if self.look.get("hat"):
            straw = rgb("#D9B673")
            p.shape([[118, 204], (200, 120), [300, 62], (400, 120), [482, 204], (300, 176)], straw,
                    shade=0.35, line=6)
            for x in (170, 235, 365, 430):
                p.line([(300 + (x - 300) * 0.2, 84), (x, 178)], dark(straw, 0.45), 4, 0.7)

    def red(self):
        return rgb(self.look.get("paint", "#C8463C"))

    def face(self, brows, eyes):
        self.turned(300, 260, -self.pose["head"], lambda: self.features(brows, eyes))

    def features(self, brows, eyes):
        p, red = self.pen, self.red()
        self.c.translate(-16 * self.pose["turn"], 0)
        inner = {"low": 256, "worried": 222}.get(brows, 240)
        for flip in (list, mirrored):
            if eyes == "tight":
                p.line(flip([[194, 246], [246, 268], [200, 288]]), INK, 12)
            elif eyes in ("happy", "shut", "wink"):
                p.line(flip([(190, 268), (230, 244 if eyes != "shut" else 282), (268, 268)]), INK, 12)
            else:
                p.shape(flip([[190, 262], (226, 244 if eyes == "half" else 232), [270, 272], (228, 284)]),
                        INK, line=4)
                p.oval(*flip([(232, 263)])[0], 11, 9, rgb("#FFD45E"))
            if eyes == "low":
                p.shape(flip([[206, 288], (196, 312), (206, 324), (216, 312)]), WATER, line=3)
            if not self.look.get("hat"):
                p.line(flip([(184, 238), (222, 210), (268, inner)]), red, 9)
            p.line(flip([(208, 316), (244, 318)]), red, 7)
        p.shape([(300, 364), (282, 376), [300, 398], (318, 376)], INK, line=3)
        if not self.look.get("hat"):
            p.shape([[300, 168], (282, 192), [300, 222], (318, 192)], GOLD, line=4)


def flute(spirit, p):
    p.line([(96, 640), (-40, 560)], dark(rgb("#B98A5A"), 0.5), 22)
    p.line([(96, 640), (-40, 560)], rgb("#B98A5A"), 13)
    for part in (0.3, 0.45, 0.6, 0.75):
        p.oval(96 - 136 * part, 640 - 80 * part, 5, 5, INK)


def sweets(spirit, p):
    p.line([(84, 690), (60, 500)], rgb("#B98A5A"), 9)
    for y, tone in ((574, "#9AD06A"), (540, "#FBF3DF"), (506, "#F0A0B8")):
        p.shape([(x + (y - 690) * 0.126 + 84, y + d) for x, d in ((-22, 0), (0, -20), (22, 0), (0, 20))],
                rgb(tone), line=5)


def pole(spirit, p):
    p.line([(100, 800), (60, 380)], dark(rgb("#7A4B2E"), 0.5), 19)
    p.line([(100, 800), (60, 380)], rgb("#7A4B2E"), 11)
    shine(p.c, 36, 440, 90, rgb("#FFC766"), 0.7)
    p.shape([(36, 396), (66, 440), (36, 484), (6, 440)], rgb("#FFDD82"), line=5)


HELD = {"flute": flute, "sweets": sweets, "pole": pole}


class Lantern(Spirit):
    """An old light that woke up. `charge` opens its mouth; below 0 its fire goes out."""

    def at(self, x, y):
        x, y = super().at(x, y)
        return x, y - (90 * max(0, self.pose["charge"]) * self.tall if y < -280 * self.tall else 0)

    def body(self):
        self.tone = rgb(self.look["tone"])
        self.lit = min(1, 1 + self.pose["charge"])
        self.paper = dark(self.tone, 0.35 * (1 - self.lit))
        SHAPES[self.look.get("shape", "lantern")](self)

    def arms(self, color=None):
        for flip, arm, rest in ((list, self.pose["right_arm"][0], 80),
                                (mirrored, self.pose["left_arm"][0], -80)):
            self.turned(*flip([(160, 580)])[0], arm - rest, lambda: self.pen.shape(
                flip([[172, 560], (110, 570), [52, 520], [62, 560], [30, 566], [64, 590], [48, 620],
                      (110, 614), [176, 604]]), color or dark(self.paper, 0.25), line=6))

    def glowing(self, outline, draw=lambda: None, far=240, alpha=0.7):
        def within():
            if self.lit > 0.05:
                shine(self.c, *self.at(300, 560), far, rgb("#FFF0B0"), alpha * self.lit)
            draw()
        self.pen.inside(self.spots(outline), within)

    def mouth(self, left=108, right=492):
        """Torn open, with teeth."""
        w = (right - left) / 384
        self.shape([type(q)((300 + (q[0] - 300) * w, q[1])) for q in (
            [108, 586], [170, 572], [206, 592], [252, 570], [300, 594], [348, 570], [394, 592], [430, 572],
            [492, 586], [480, 640], [430, 668], [394, 640], [348, 672], [300, 646], [252, 672], [206, 640],
            [170, 668], [120, 640])], rgb("#5E1A2C"), outline=0.7, line=7)

    def tongue(self):
        if self.tall > 0.5:
            out = 46 * max(0, self.pose["charge"]) + 20
            self.shape([[262, 636], (300, 626), [334, 636], (340 - out, 740),
                        (300 - out * 1.6, 800 + out * 0.4), (266 - out, 770),
                        (250 - out * 0.4, 710)], rgb("#E0546A"), line=6)

    def fire(self, x=300, y=268, size=96, tone=BLUE):
        if self.lit > 0.05:
            self.flame(*self.at(x, y), size * self.lit, tone)

    def face(self, brows, eyes):
        x = 300 - 26 * self.pose["turn"]
        self.turned(x, 476, -self.pose["head"], lambda: self.eye(x, brows, eyes))

    def eye(self, x, brows, eyes):
        p = self.pen
        p.c.save()
        size = self.look.get("eye", 1)
        p.c.translate(x, 486)
        p.c.scale(size, size)
        p.c.translate(-x, -486)
        shut = {"tight": [[x - 62, 440], [x + 50, 486], [x - 62, 530]],
                "happy": [(x - 74, 506), (x, 452), (x + 74, 506)],
                "shut": [(x - 74, 470), (x, 500), (x + 74, 470)]}.get(eyes)
        if shut:
            p.line(shut, INK, 20)
        else:
            wide = 0.8 if eyes == "wide" else 1
            p.oval(x, 486, 84, 76, dark(rgb(self.look["tone"]), 0.7))
            p.oval(x, 486, 76, 68, rgb("#FFFFF5"))
            p.oval(x - 16, 492, 42 * wide, 48 * wide, rgb("#B5392F"))
            p.oval(x - 18, 494, 20 * wide, 32 * wide, INK)
            p.oval(x - 32, 470, 13, 14, WHITE)
            if eyes == "half":
                p.line([(x - 78, 452), (x, 438), (x + 78, 452)], dark(rgb(self.look["tone"]), 0.3), 44)
            inner = {"low": 424, "worried": 470, "high": 428}.get(brows, 436)
            outer = {"low": 396, "worried": 430}.get(brows, 446)
            p.line([(x - 96, inner if brows != "low" else 446), (x - 10, 398), (x + 96, outer)], INK, 22)
        if eyes == "low":
            p.shape([[x - 60, 540], (x - 78, 580), (x - 60, 600), (x - 42, 580)], WATER, line=4)
        p.c.restore()


def paper_lantern(s):
    s.arms()
    outline = [[224, 318], [376, 318], (470, 420), (482, 540), (440, 672), [376, 728], [224, 728], (160, 672),
               (118, 540), (130, 420)]
    s.shape(outline, s.paper, shade=0.28, line=7)

    def ribs():
        for y in range(352, 728, 42):
            s.line([(110, y - 6), (300, y + 10), (490, y - 6)], dark(s.tone, 0.42), 4, 0.55)
        s.mouth()
    s.glowing(outline, ribs)
    s.tongue()
    for y in (296, 722):
        s.shape([[206, y], [394, y], [388, y + 34], [212, y + 34]], INK, line=5)
        s.line([(216, y + 10), (384, y + 10)], GOLD, 5)
    s.line([(214, 296), (300, 226), (386, 296)], INK, 8)
    s.fire()


def standing_lamp(s):
    """A box of paper in a wooden frame, torn at a corner."""
    wood = rgb("#7A4B2E")
    s.arms()
    for x in (176, 424):
        s.line([[x, 720], [x, 806]], dark(wood, 0.5), 26)
        s.line([[x, 720], [x, 806]], wood, 16)
    outline = [[166, 330], [434, 330], [446, 736], [154, 736]]
    s.shape(outline, s.paper, shade=0.24, line=7)
    s.glowing(outline, lambda: s.mouth(170, 430))
    s.tongue()
    s.shape([[386, 340], [434, 340], [436, 430], [412, 400], [404, 372]], rgb("#5E3A1C"), line=4)
    for bar in ([[156, 334], [444, 334]], [[146, 732], [454, 732]], [[166, 334], [154, 732]],
                [[434, 334], [446, 732]]):
        s.line(bar, dark(wood, 0.5), 26)
        s.line(bar, wood, 16)
    s.fire(y=326, tone=rgb("#FFB347"))


def candle(s):
    """It leans, drips and is afraid of its own shadow."""
    s.arms(dark(s.paper, 0.12))
    outline = [[212, 322], (250, 338), (300, 326), (350, 340), [392, 322], (398, 540), (410, 700), (450, 764),
               [470, 806], [130, 806], (160, 764), (196, 700), (204, 540)]
    s.shape(outline, s.paper, shade=0.3, line=7)
    s.glowing(outline, lambda: s.mouth(196, 404), 200, 0.8)
    for x, y in ((232, 420), (372, 452), (344, 380)):
        s.shape([[x - 14, 330], [x + 14, 330], (x + 13, y - 20), (x, y + 12), (x - 13, y - 20)],
                light(s.paper, 0.4), outline=0.35, line=4)
    s.line([(300, 330), (304, 288)], INK, 9)
    s.fire(302, 282, 110, rgb("#FFB347"))


def stone_lantern(s):
    stone = s.paper
    s.shape([[236, 700], [364, 700], [392, 806], [208, 806]], dark(stone, 0.2), line=7)
    s.shape([[150, 780], [450, 780], [470, 848], [130, 848]], dark(stone, 0.1), line=7)
    s.arms(dark(stone, 0.2))
    outline = [[168, 376], [432, 376], [420, 706], [180, 706]]
    s.shape(outline, stone, shade=0.3, line=7)
    s.glowing(outline, lambda: s.mouth(190, 410), 220, 0.5)
    s.shape([[250, 236], (300, 196), [350, 236], (420, 300), [520, 366], [504, 396], [96, 396], [80, 366],
             (180, 300)],
            dark(stone, 0.08), shade=0.35, line=7)
    s.shape([(300, 150), (328, 190), (318, 224), (282, 224), (272, 190)], stone, line=6)
    for x, y, w in ((150, 352, 60), (400, 340, 44), (214, 660, 30)):  # moss
        s.shape([(x, y), (x + w / 2, y - 14), (x + w, y), (x + w / 2, y + 12)], rgb("#7CA85A"), outline=0.3,
                line=3)


def fireball(s):
    c = s.c
    if s.lit > 0.05:
        shine(c, *s.at(300, 520), 330, s.tone, 0.5 * s.lit)
    s.arms(s.paper)
    dx = s.lag[0] * 0.6
    s.shape([[250 + dx, 190], (330, 300), [400 + dx * 0.7, 256], (440, 420), (452, 560), (380, 690),
             (300, 720), (210, 690), (146, 560), (160, 420), [176 + dx * 0.8, 300],
             (230, 330)], s.paper, shade=0.3, line=7)
    s.shape([[290 + dx * 0.5, 330], (360, 420), (392, 540), (350, 660), (300, 690), (240, 660), (206, 540),
             (230, 440)],
            light(s.paper, 0.55), outline=0)


def sliding_door(s):
    """Somebody poked holes into the paper; now somebody looks out."""
    wood = rgb("#8C5A3C")
    outline = [[130, 250], [470, 250], [470, 806], [130, 806]]
    s.shape(outline, s.paper, shade=0.16, line=7)
    s.glowing(outline, far=280, alpha=0.5)
    for x, y, size in ((206, 340, 26), (396, 350, 22), (392, 650, 26), (214, 690, 20)):
        s.pen.oval(*s.at(x, y), size * 1.5, size * 1.3, INK)
        s.pen.oval(*s.at(x - 3, y), size * 0.9, size * 0.9, rgb("#FFFFF5"))
        s.pen.oval(*s.at(x - 8, y + 2), size * 0.45, size * 0.5, INK)
    for x in (130, 300, 470):
        if x != 300:
            s.line([[x, 246], [x, 810]], dark(wood, 0.5), 28)
            s.line([[x, 246], [x, 810]], wood, 18)
    for y in (256, 410, 580, 800):
        s.line([[126, y], [474, y]], dark(wood, 0.5), 24 if y in (256, 800) else 14)
        s.line([[126, y], [474, y]], wood, 14 if y in (256, 800) else 8)


SHAPES = {"lantern": paper_lantern, "lamp": standing_lamp, "candle": candle, "stone": stone_lantern,
          "fire": fireball,
          "door": sliding_door}
