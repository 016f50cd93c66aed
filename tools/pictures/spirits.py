"""Spirits without limbs: things and masks that woke up one night."""
import math

from faces import FACES, WATER
from figure import FLOOR, POSE, toward
from hair import mirrored
from lamps import BLUE, INK, LAMPS
from palette import GOLD, WHITE, dark, light, rgb
from shapes import Pen
from weapons import shine

VIOLET = rgb("#8E6BF0")


class Spirit:
    """Cloth or paper that sinks together as `hip` falls and swings in the lag."""
    WIDE = 150  # half of what touches the ground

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
        tilt = math.radians(abs(p["lean"]))  # a corner that would reach into the ground lifts it
        low = 300 * self.tall * (math.cos(tilt) - 1) + self.WIDE * math.sin(tilt) - p["lift"] / size
        c.translate(0, -300 * self.tall - max(0, low))
        c.rotate(math.radians(-p["lean"]))
        c.translate(0, 300 * self.tall)
        if part != "face":
            self.body()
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

    def flat(self, draw):
        """What is held falls together with the holder."""
        self.c.save()
        self.c.translate(0, 580)
        self.c.scale(1, min(1, self.tall))
        self.c.translate(0, -580)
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
    """An empty robe behind a fox's mask. Each of foxes.py has some parts of its own."""
    RAISED = 0

    def body(self):
        pose, fire = self.pose, 1 + self.pose["charge"]
        hands = pose["right_arm"][0], pose["left_arm"][0]
        if fire > 0.1:
            self.flame(*toward((190, -330 * self.tall), hands[1] - 30, 190), 42 * fire, VIOLET)
        self.back()
        self.robe()
        self.sleeve(list, hands[0], 34)
        self.sleeve(mirrored, hands[1], -34)
        self.collar()
        self.turned(300, 260 - self.RAISED, -pose["head"], lambda: self.c.translate(0, -self.RAISED) or self.mask())
        if fire > 0.1:
            self.flame(*toward((-170, -420 * self.tall), hands[0] - 10, 130), 50 * fire, VIOLET)

    def back(self):
        self.shape([(300, 190), (206, 210), (166, 330), [136, 480], (192, 452), (300, 470), (408, 452),
                    [464, 480], (434, 330), (394, 210)], rgb("#2B2440"), line=6)

    def robe(self):
        cloth = rgb(self.look["cloth"])
        self.shape([[250, 380], [350, 380], (400, 500), (430, 640), [462, 790], (420, 760), [388, 836],
                    (346, 770), [300, 850], (256, 770), [208, 832], (180, 760), [136, 792], (170, 640),
                    (200, 500)], cloth, shade=0.4, line=6)
        for x in (252, 300, 350):
            self.line([(300 + (x - 300) * 0.7, 560), (x + (x - 300) * 0.4, 752)], dark(cloth, 0.5), 5, 0.8)

    def sleeve(self, flip, arm, rest):
        p, look = self.pen, self.look

        def draw():
            p.shape(flip([[246, 384], (196, 410), (140, 500), [84, 590], (96, 660), [130, 716],
                          (190, 640), (230, 560), (244, 470)]), light(rgb(look["cloth"]), 0.06), shade=0.3, line=6)
            p.line(flip([(92, 596), (112, 660), (134, 700)]), rgb(look["trim"]), 12)
            if flip is list and "holds" in look:
                self.flat(lambda: HELD[look["holds"]](self, p))
        self.turned(*flip([(240, 400)])[0], arm - rest + self.lag[0] * 0.15, draw)

    def collar(self):
        trim = rgb(self.look["trim"])
        for flip in (list, mirrored):
            self.shape(flip([[250, 372], [276, 372], (296, 430), (318, 500), [296, 516], (262, 440)]), trim,
                       line=5)
        self.line([(212, 556), (300, 580), (388, 556)], trim, 16)

    def mask(self):
        p, white, red = self.pen, rgb("#FBF6EC"), self.red()
        for flip in (list, mirrored):
            p.shape(flip([[176, 226], (170, 130), [190, 60], (240, 110), [286, 168]]), white, line=6)
            p.shape(flip([[196, 190], (194, 130), [200, 100], (230, 136), [250, 166]]), red, outline=0)
        p.shape([(300, 148), (206, 172), (166, 244), (196, 306), (250, 352), [300, 404], (350, 352),
                 (404, 306), (434, 244), (394, 172)], white, shade=0.14, line=6)
        if self.look.get("hat"):
            self.level(self.hat)

    def level(self, draw):
        """What lies flat on the heap once the mask has fallen."""
        self.c.save()
        self.c.translate(300, 260)
        self.c.rotate(math.radians(self.pose["head"] * min(1, 1.1 * (1 - self.tall))))
        self.c.translate(-300, -260)
        draw()
        self.c.restore()

    def hat(self):
        p, straw = self.pen, rgb("#D9B673")
        p.shape([[118, 204], (200, 120), [300, 62], (400, 120), [482, 204], (300, 176)], straw, shade=0.35, line=6)
        for x in (170, 235, 365, 430):
            p.line([(300 + (x - 300) * 0.2, 84), (x, 178)], dark(straw, 0.45), 4, 0.7)

    def red(self):
        return rgb(self.look.get("paint", "#C8463C"))

    def face(self, brows, eyes):
        self.turned(300, 260 - self.RAISED, -self.pose["head"], lambda: self.features(brows, eyes))

    def features(self, brows, eyes):
        p, red = self.pen, self.red()
        self.c.translate(-16 * self.pose["turn"], -self.RAISED)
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


HELD = {"sweets": sweets, "pole": pole}


class Lantern(Spirit):
    """An old light that woke up. `charge` opens its mouth; below 0 its fire goes out."""

    def at(self, x, y):
        x, y = super().at(x, y)
        return x, y - (90 * max(0, self.pose["charge"]) * self.tall if y < -280 * self.tall else 0)

    def body(self):
        self.tone = rgb(self.look["tone"])
        self.lit = min(1, 1 + self.pose["charge"])
        self.paper = dark(self.tone, 0.35 * (1 - self.lit))
        LAMPS[self.look.get("shape", "lantern")](self)

    def arms(self, color=None, held=lambda: None):
        """`held` is drawn in the right hand, which lies at 46, 566."""
        for flip, arm, rest, what in ((list, self.pose["right_arm"][0], 80, held),
                                      (mirrored, self.pose["left_arm"][0], -80, lambda: None)):
            self.turned(*flip([(160, 580)])[0], arm - rest, lambda: (self.flat(what), self.pen.shape(
                flip([[172, 560], (110, 570), [52, 520], [62, 560], [30, 566], [64, 590], [48, 620],
                      (110, 614), [176, 604]]), color or dark(self.paper, 0.25), line=6)))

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
            p.line(shut, light(rgb(self.look["tone"]), 0.3), 36)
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
