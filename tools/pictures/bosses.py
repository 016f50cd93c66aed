"""The two who wait at the end: the ogres' chief and the great shadow."""
import math

from faces import WATER
from figure import FLOOR, Figure, between, joint, limb, toward
from hair import back_hair, mirrored
from palette import GOLD, WHITE, dark, light, rgb
from shapes import ellipse
from spirits import INK, Spirit
from weapons import DRAW, shine


class Chief(Figure):
    """Twice as broad as his people, a club in each fist. On his chest hangs the bell he promised to keep."""

    def find_hands(self):
        p = self.pose
        along = min(1, max(p["both"], p["trail"] / 40))  # he strikes with both at once
        self.arms_at = {}
        for side, x in (("right", 138), ("left", 462)):
            shoulder, elbow = p[side + "_arm"]
            if side == "left":
                ahead = p["right_arm"]
                shoulder += (ahead[0] - shoulder) * along
                elbow += (ahead[1] - elbow) * along
            start = self.at(x, 404)
            middle = toward(start, shoulder + (6 if side == "right" else -14 * (1 - along)), 112)
            self.arms_at[side] = start, middle, toward(middle, shoulder + elbow, 100)
        self.angle = p["weapon"] + 20 * max(0, 1 - abs(p["weapon"]) / 90)
        back = -24 + p["left_arm"][0] * 0.4
        self.angles = {"right": self.angle, "left": back + (self.angle - back) * along}

    def neck(self, draw, shift):
        """The head sits low between the shoulders."""
        c, p = self.c, self.pose
        c.save()
        c.translate(*self.at(278, 420))
        c.rotate(math.radians(-(p["lean"] / 2 + p["head"])))
        c.scale(0.86, 0.86)
        c.translate(-300 + shift * p["turn"], -372)
        draw()
        c.restore()

    def body(self):
        self.club("left")
        self.arm("left")
        self.neck(lambda: back_hair(self), 10)
        self.legs()
        self.chest()
        if self.pose["trail"]:
            self.held = self.grip("right")
            self.trace()
        self.club("right")
        self.arm("right")
        self.neck(self.beard, 0)

    def grip(self, side):
        c = self.c
        c.save()
        c.identity_matrix()
        c.translate(*self.palm(side))
        c.rotate(math.radians(-self.angles[side]))
        c.scale(1.2, 1.2)
        matrix = c.get_matrix()
        c.restore()
        return matrix

    def club(self, side):
        self.c.save()
        self.c.transform(self.grip(side))
        DRAW["club"](self, self.pen, self.c, self.hero)
        self.c.restore()

    def arm(self, side):
        pen, skin = self.pen, self.hero.skin
        start, middle, end = self.arms_at[side]
        pen.shape(limb(start, middle, end, (66, 52, 40)), skin if side == "right" else dark(skin, 0.1), shade=0.3,
                  line=6)
        x, y = self.palm(side)
        cuff = between(middle, end, 0.62), between(middle, end, 0.98)
        pen.line(cuff, dark(self.hero.trim, 0.55), 92)
        pen.line(cuff, self.hero.trim, 80)
        pen.shape([(x - 40, y), (x, y - 42), (x + 40, y), (x, y + 42)], skin, line=6)
        for k in (-14, 2, 18):
            pen.line([(x + k - 10, y - 12), (x + k - 14, y + 14)], dark(skin, 0.45), 5)

    def legs(self):
        p, pen, skin = self.pose, self.pen, self.hero.skin
        for side, x in (("left", 74), ("right", -74)):
            ahead, up = p[side + "_leg"]
            start = self.hip[0] + x, self.hip[1] + 10
            ankle = 300 - ahead * 1.45, FLOOR - 34 - up
            knee = joint(start, ankle, 104, 108, 1)
            pen.shape(limb(start, knee, ankle, (74, 58, 44)), dark(skin, 0.08), shade=0.3, line=6)
            x, y = ankle
            pen.shape([[x - 44, y - 10], (x - 76, y + 10), [x - 84, y + 34], [x + 48, y + 34], (x + 50, y + 4),
                       [x + 42, y - 14]], dark(skin, 0.08), line=6)
            for k in (-70, -48, -26):
                pen.shape([[x + k - 10, y + 34], (x + k - 8, y + 16), (x + k + 8, y + 16), [x + k + 10, y + 34]],
                          rgb("#F4E3B5"), line=4)
        lag = self.lag[0] * 0.3
        tiger, low = rgb("#E8B64A"), [(x + lag, min(y, FLOOR - 20)) for x, y in (
            self.at(*q) for q in ((148, 700), (212, 678), (250, 734), (304, 690), (356, 734), (398, 678),
                                  (456, 696)))]
        pen.shape([list(self.at(160, 556)), list(self.at(440, 556)), *[list(q) for q in reversed(low)]], tiger,
                  shade=0.25, line=6)
        for x, y in ((190, 616), (262, 640), (340, 620), (404, 640), (300, 600)):
            pen.line([self.at(x - 20, y - 6), self.at(x, y + 14), self.at(x + 22, y)], INK, 13)

    def chest(self):
        pen, h, c = self.pen, self.hero, self.c
        c.save()
        c.transform(self.trunk)
        pen.shape([(300, 318), (186, 322), (98, 372), (110, 470), (150, 560), (210, 600), (300, 612), (390, 600),
                   (450, 560), (490, 470), (502, 372), (414, 322)], h.skin, shade=0.3, line=7)
        for flip in (list, mirrored):
            pen.line(flip([(172, 470), (226, 502), (286, 482)]), dark(h.skin, 0.4), 6)
        pen.line([(286, 552), (296, 560), (306, 552)], dark(h.skin, 0.45), 6)
        # A pelt over one shoulder, a rope round the belly
        pen.shape([(452, 330), (500, 380), (470, 470), (392, 560), (300, 606), (226, 598), (330, 520), (398, 420),
                   (408, 336)], h.cloth, shade=0.25, line=6)
        pen.line([(408, 340), (392, 430), (326, 522), (232, 594)], GOLD, 9)
        for tone, wide in ((dark(rgb("#F6EEDC"), 0.5), 46), (rgb("#F6EEDC"), 35)):
            pen.line([(152, 570), (300, 606), (448, 570)], tone, wide)
        for x in range(176, 440, 32):
            y = 604 - 34 * ((x - 300) / 148) ** 2
            pen.line([(x - 8, y - 16), (x + 10, y + 14)], rgb("#B8A888"), 5)
        c.restore()
        x, y = self.at(290, 600)
        self.bell(x + self.lag[0] * 0.3, y + 14)

    def bell(self, x, y):
        pen = self.pen
        for tone, r in ((dark(GOLD, 0.6), 50), (GOLD, 43)):
            pen.oval(x, y + 26, r, r, tone)
        pen.oval(x - 14, y + 10, 14, 11, light(GOLD, 0.7))
        pen.line([(x - 40, y + 32), (x, y + 40), (x + 40, y + 32)], dark(GOLD, 0.55), 7)
        pen.oval(x, y + 44, 9, 9, INK)
        pen.line([(x, y + 46), (x, y + 66)], INK, 7)
        for way in (-1, 1):
            pen.shape([(x, y - 24), (x + 30 * way, y - 50), (x + 50 * way, y - 24), (x + 26 * way, y - 12)],
                      rgb("#D8413A"), line=5)

    def beard(self):
        s = 5 * self.sway
        self.pen.shape([[180, 268], [156, 330], (188, 336), [186 + s, 396], (226, 386), [246 + s, 444], (284, 414),
                        [304 + s, 470], (326, 414), [362 + s, 442], (378, 386), [418 + s, 394], (414, 334),
                        [446, 326],
                        [420, 268]], self.hero.hair, shade=0.2, line=6)


class Shadow(Spirit):
    """A night without a moon, and cold. In its arms is all the warmth it has."""

    def body(self):
        p, c, look = self.pen, self.c, self.look
        cloth, rim = rgb(look["cloth"]), rgb(look["trim"])
        fire = max(0, 1 + self.pose["charge"])
        arms = self.pose["right_arm"][0], -self.pose["left_arm"][0]
        x, y = self.at(300, 620)
        moon = self.at(418, 150)  # it is there, but dark
        shine(c, *moon, 330, rgb("#F2C14E"), 0.4 * min(1, fire) * self.tall)
        p.oval(*moon, 190, 190 * self.tall, light(GOLD, 0.35))
        p.oval(moon[0] + 5, moon[1] + 4, 181, 181 * self.tall, dark(cloth, 0.45))
        outline = self.spots([(322, 88), (214, 98), (132, 176), (112, 300), (66, 392), (84, 560), (52, 700),
                              [-50, 806],
                              (34, 776), [66, 850], (126, 786), [186, 856], (240, 792), [304, 850], (362, 792),
                              [418, 856],
                              (476, 786), [536, 850], (580, 776), [662, 806], (560, 700), (528, 560), (540, 396),
                              (486, 300), (470, 180), (412, 108)])
        shine(c, x, y, 560, rim, 0.35)
        p.shape(outline, cloth, shade=0.35, outline=0)

        def inside():
            for i in range(34):  # stars that it swallowed
                a, b = (i * 197) % 560 + 20, 130 + (i * 131) % 650
                p.oval(*self.at(a, b), 2.5 + i % 3, 2.5 + i % 3, light(rim, 0.6), 0.35 + 0.15 * (i % 4))
            shine(c, x, y, 200 + 150 * min(fire, 2), rgb("#F2A63C"), 0.75 * min(fire, 1))
        p.inside(outline, inside)
        p.smooth(outline)
        p.stroke(rim, 8)
        self.lantern(x, y, fire)
        for way, angle in ((1, arms[1]), (-1, arms[0])):
            free = max(0, min(1, (angle - 44) / 50))  # else it holds the lantern
            start = self.at(300 + way * 196, 452)
            hug = self.at(300 + way * 30, 712 + way * 12)
            angle = math.radians(angle)
            reach = start[0] + way * 250 * math.sin(angle), start[1] + 250 * math.cos(angle)
            end = between(hug, reach, free)
            middle = joint(start, end, 212 * self.tall, 204 * self.tall, -way)
            shape = limb(start, middle, end, (64, 56, 36))
            to = math.atan2(end[1] - middle[1], end[0] - middle[0])
            tips = [(end[0] + 40 * math.cos(to + turn), end[1] + 40 * math.sin(to + turn)) for turn in (-0.7, 0, 0.7)]
            arm = light(cloth, 0.09)
            for tip in tips:
                p.line([end, tip], rim, 42)
            p.shape(shape, arm, shade=0.1, outline=0)
            p.line(shape, rim, 7)
            for tip in tips:
                p.line([between(middle, end, 0.9), end, tip], arm, 29)

    def lantern(self, x, y, fire):
        p, lit = self.pen, min(1, fire)
        paper = dark(rgb("#FFDD82"), 0.6 * (1 - lit))
        p.shape([(x - 44, y - 86), (x + 44, y - 86), (x + 92, y), (x + 44, y + 86), (x - 44, y + 86), (x - 92, y)],
                paper,
                shade=0.3, line=7)
        shine(self.c, x, y, 84, WHITE, 0.8 * lit)
        for k in (-52, -18, 18, 52):
            p.line([(x - 82 + abs(k) * 0.4, y + k), (x, y + k + 8), (x + 82 - abs(k) * 0.4, y + k)], rgb("#C9803A"),
                   5, 0.7)
        for k in (-90, 88):
            p.line([(x - 38, y + k), (x + 38, y + k)], INK, 20)
            p.line([(x - 34, y + k - 3), (x + 34, y + k - 3)], GOLD, 6)

    def face(self, brows, eyes):
        self.turned(300, 270, -self.pose["head"] * 0.5, lambda: self.features(brows, eyes))

    def features(self, brows, eyes):
        p, glow = self.pen, rgb("#FFF0C0")
        self.c.translate(-26 * self.pose["turn"], 0)
        for flip in (list, mirrored):
            x, y = flip([(232, 272)])[0]
            if eyes == "tight":
                p.line(flip([[204, 250], [258, 274], [204, 298]]), glow, 13)
            elif eyes in ("happy", "shut", "wink"):
                p.line(flip([(198, 274), (232, 250 if eyes != "shut" else 292), (266, 274)]), glow, 13)
            else:
                tall = {"half": 22, "wide": 44}.get(eyes, 34)
                shine(self.c, x, y, 78, glow, 0.5)
                p.oval(x, y, 33, tall, glow)
                p.oval(x - 7, y + 5, 14, min(18, tall * 0.7), rgb("#6A4A2A"))
            inner = {"low": 238, "worried": 198, "high": 200}.get(brows, 208)
            p.line(flip([(192, 226 if brows != "low" else 210), (224, 208), (264, inner)]), rgb(self.look["trim"]),
                   12)
            if eyes == "low":
                p.shape(flip([[214, 312], (202, 342), (214, 356), (226, 342)]), WATER, line=3)
            ellipse(self.c, *flip([(196, 322)])[0], 26, 14)
            self.c.set_source_rgba(*rgb("#F2A08A"), 0.45)
            self.c.fill()
        p.line([(282, 338), (300, 328), (318, 338)], glow, 9)
