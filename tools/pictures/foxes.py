"""The fox masks: what is left of people of whom one knows no more than what they did."""
import math

from figure import FLOOR
from hair import mirrored
from palette import GOLD, WHITE, dark, light, rgb
from spirits import INK, VIOLET, Masked
from weapons import shine

NIGHT, WOOD, STRAW = rgb("#2B2440"), rgb("#8C5A3C"), rgb("#D9B673")


class Greeter(Masked):
    """In his best clothes, with nobody in them. He never forgets to bow."""
    WIDE = 300
    RAISED = 44  # so high floats the mask above the collar

    def back(self):
        cloth = dark(rgb(self.look["cloth"]), 0.25)
        for flip in (list, mirrored):  # trousers longer than any legs
            self.shape(flip([[300, 560], (214, 580), (150, 700), (52, 800), [-44, 850], (80, 862), (210, 856),
                             [296, 846]]), cloth, shade=0.3, line=6)
            for x in (176, 216, 256):
                self.line(flip([(300 - (300 - x) * 0.7, 620), (x - 20, 740), (x - 60, 838)]), dark(cloth, 0.5), 5,
                          0.7)

    def robe(self):
        self.shape([[214, 392], [386, 392], (400, 500), [404, 640], (300, 660), [196, 640], (200, 500)],
                   rgb(self.look["cloth"]), shade=0.3, line=6)
        self.shape([(216, 392), (300, 366), (384, 392), (300, 424)], INK, line=6)
        shine(self.c, *self.at(300, 398), 84, VIOLET, 0.7)

    def collar(self):
        """Shoulders that stand off like wings."""
        cloth = light(rgb(self.look["cloth"]), 0.12)
        for flip in (list, mirrored):
            self.shape(flip([[262, 394], (170, 366), [20, 356], (54, 440), [130, 506], (196, 520), [290, 620],
                             [304, 560]]), cloth, shade=0.3, line=6)
            self.line(flip([(262, 404), (276, 480), (296, 560)]), rgb(self.look["trim"]), 11)
            self.pen.oval(*self.at(*flip([(168, 436)])[0]), 20, 20 * self.tall, rgb(self.look["trim"]))
            self.pen.oval(*self.at(*flip([(168, 436)])[0]), 10, 10 * self.tall, cloth)


class Piper(Masked):
    """He plays what leads astray. The other tune he practises alone."""

    def back(self):
        s, tone = self.lag[0], rgb(self.look["trim"])
        for i, (x, y) in enumerate(((596, 236), (630, 330), (590, 430))):  # ribbons in a wind of his own
            way = [self.at(352, 150 + i * 40), self.at(450 + s * 0.4, 150 + i * 76),
                   self.at(530 + s * 0.7, 250 + i * 76),
                   self.at(x + s, y - 30 + i * 20)]
            self.pen.line(way, dark(tone, 0.5), 27)
            self.pen.line(way, dark(tone, 0.12 * i), 18)

    def robe(self):
        cloth = rgb(self.look["cloth"])
        self.shape([[252, 376], [348, 376], (396, 480), (430, 600), (500, 706), [610, 764], (520, 772), [538, 826],
                    (440, 792), [428, 852], (350, 800), [306, 850], (258, 776), (206, 640), (202, 500)], cloth,
                    shade=0.4,
                   line=6)
        for x in (270, 320, 368):
            self.line([(300 + (x - 300) * 0.6, 560), (x + 20, 680), (x + 90, 776)], dark(cloth, 0.5), 5, 0.8)

    def mask(self):
        super().mask()
        p, cap = self.pen, NIGHT
        p.shape([[212, 130], (222, 30), (252, -34), (320, -62), (372, -20), (388, 40), [390, 130], (300, 156)], cap,
                shade=0.3, line=6)
        p.line([(216, 132), (300, 150), (386, 132)], rgb(self.look["trim"]), 13)
        self.level(self.flute)

    def flute(self):
        p = self.pen
        for tone, wide in ((dark(WOOD, 0.5), 30), (rgb("#C99A5A"), 20)):
            p.line([(-46, 430), (420, 396)], tone, wide)
        for x in (20, 60, 100, 150, 190):
            p.oval(x, 425 - (x - 20) * 0.073, 7, 6, INK)
        for x in (-20, 232, 392):
            p.line([(x, 418 - x * 0.06), (x + 2, 440 - x * 0.06)], rgb(self.look["trim"]), 9)


class Peddler(Masked):
    """Sweets of shadow. Nobody remembers their taste, so everybody buys again."""

    def back(self):
        s, p = self.lag[0] * 0.25, self.pen
        a, b = self.at(396, 640), self.at(470, -60)
        b = b[0] + s, b[1]
        p.line([a, b], dark(WOOD, 0.5), 27)
        p.line([a, b], WOOD, 17)

        def along(k, out):
            return (a[0] + (b[0] - a[0]) * k + out, a[1] + (b[1] - a[1]) * k + out * 0.1)
        for k, out, tone in ((1.02, -104, "#6A4BB8"), (0.93, -136, "#C86A9E"), (0.82, -132, "#4A3A86"),
                             (1.1, -40, "#C86A9E"),
                             (1.1, 44, "#6A4BB8"), (1.02, 108, "#4A3A86"), (0.91, 140, "#6A4BB8"),
                             (0.8, 142, "#C86A9E"),
                             (0.69, 132, "#4A3A86")):
            end = along(k + 0.03, out)
            p.line([along(k - 0.08, 0), end], dark(STRAW, 0.5), 9)
            p.oval(*end, 35, 35 * self.tall, dark(rgb(tone), 0.6))
            p.oval(*end, 29, 29 * self.tall, rgb(tone))
            p.oval(end[0] - 10, end[1] - 11, 8, 8, WHITE, 0.8)
        p.shape([along(0.64, -52), along(0.82, -68), along(1, -50), along(1.05, 0), along(1, 50), along(0.82, 68),
                 along(0.64, 52), along(0.6, 0)], STRAW, shade=0.3, line=6)
        for k in (0.7, 0.82, 0.94):
            p.line([along(k, -56), along(k - 0.015, 0), along(k, 56)], rgb("#8C4A2E"), 9)


class BridgeKeeper(Masked):
    """He has stood on the bridge for so long that one no longer sees where it ends."""
    WIDE = 280

    def back(self):
        pass

    def robe(self):
        cloth, red = rgb(self.look["cloth"]), rgb("#C8463C")
        self.shape([[250, 376], [350, 376], (420, 470), (500, 580), (560, 720), [580, 852], [440, 852], (418, 756),
                    (364, 694), (300, 676), (236, 694), (182, 756), [160, 852], [20, 852], (40, 720), (100, 580),
                    (180, 470)], cloth, shade=0.4, line=7)
        for row, wide in ((0, 8), (1, 5)):  # the water below it and the planks
            self.line([(150 - row * 34, 846), (172 - row * 34, 748), (230 - row * 16, 676 - row * 34),
                       (300, 656 - row * 36), (370 + row * 16, 676 - row * 34), (428 + row * 34, 748),
                       (450 + row * 34, 846)], rgb(self.look["trim"]), wide, 0.8)
        for way in ([(34, 640), (160, 604), (300, 592), (440, 604), (566, 640)],
                    [(34, 712), (120, 664), (300, 640), (480, 664), (566, 712)]):
            self.line(way, dark(red, 0.5), 23)
            self.line(way, red, 14)
        for x in (34, 566):
            self.line([[x, 600], [x, 846]], dark(red, 0.5), 45)
            self.line([[x, 600], [x, 846]], red, 34)
            self.shape([[x - 26, 594], [x + 26, 594], (x + 34, 560), (x + 14, 530), [x, 496], (x - 14, 530),
                        (x - 34, 560)], GOLD, shade=0.3, line=6)


class Footsteps(Masked):
    """Nobody to be seen. When you stand still, they wait."""

    def body(self):
        c = self.c
        c.push_group()
        super().body()
        c.pop_group_to_source()
        c.paint_with_alpha(0.3)
        step = self.pose["right_arm"][0] + self.pose["left_arm"][0], self.pose["lean"]
        p, s = self.pen, self.lag[0] * 0.4
        c.save()
        c.translate(-300, -FLOOR)
        near = max(0, 1 - abs(self.pose["lean"]) / 14)  # not while they fly
        for i in range(3):  # where they came from
            for dx, dy, w, h in ((0, 0, 34, 14), (-42, -3, 16, 10)):
                p.oval(510 + i * 88 + dx + s, 846 - i % 2 * 24 + dy, w, h, rgb(self.look["cloth"]),
                       near * (0.8 - 0.2 * i))
        for x, up, turn in ((404, max(0, step[0]) * 0.6, -4), (190, 52 + max(0, -step[0]) * 0.6, 14 + step[1])):
            c.save()
            c.translate(x, 806 - up)
            c.rotate(math.radians(turn))
            wood = rgb("#B9824A")
            for k in (-44, 40):
                p.shape([[k - 15, 4], [k + 15, 4], [k + 19, 52], [k - 19, 52]], dark(wood, 0.25), line=6)
            p.shape([(-92, -14), (-78, -22), (78, -22), (92, -12), (80, 10), (-80, 10)], wood, shade=0.3, line=7)
            p.line([(-62, -18), (-24, -62), (56, -18)], dark(rgb("#C8463C"), 0.5), 21)
            p.line([(-62, -18), (-24, -62), (56, -18)], rgb("#C8463C"), 13)
            c.restore()
        c.restore()


class Veiled(Masked):
    """Has no name to give. Before one lantern the mask goes up a little."""

    def back(self):
        white, s = rgb("#FBF8FF"), self.lag[0] * 0.6
        outline = [(380, 640), (470, 700), (560 + s, 660), (610 + s, 540), (590 + s, 420), [632 + s, 330],
                   (690 + s, 450),
                   (698 + s, 600), (640 + s, 740), (520, 812), (390, 780)]
        self.shape(outline, white, shade=0.25, line=6)
        self.shape([(598 + s, 470), (594 + s, 410), [632 + s, 332], (680 + s, 430), (688 + s, 480), [654 + s, 450],
                    [630 + s, 492]], rgb("#B9A0F0"), line=5)

    def mask(self):
        super().mask()
        self.level(self.hat)

    def hat(self):
        p, c, s = self.pen, self.c, self.lag[0] * 0.5
        veil, gold = rgb("#F4F0FF"), dark(STRAW, 0.08)
        low = 250 + 440 * self.tall
        half = 60 + low * 0.6
        c.push_group()
        for flip, way in ((list, 1), (mirrored, -1)):
            p.shape(flip([[20, 150], [176, 120], (164, 300), (150 + s * way * 0.4, half),
                          [150 + s * way, low], (90 + s * way, low - 18), [24 + s * way, low + 14],
                          (2 + s * way * 0.4, half), (16, 280)]), veil, shade=0.2, line=6)
            for x in (62, 108):
                p.line(flip([(x + 10, 180), (x, half), (x + s * way, low - 20)]), rgb("#B9A0F0"), 5, 0.6)
        c.pop_group_to_source()
        c.paint_with_alpha(0.88)
        p.shape([[-10, 172], (110, 110), (226, 50), (262, -14), (300, -34), (338, -14), (374, 50), (490, 110),
                 [610, 172], (450, 160), (300, 150), (150, 160)], gold, shade=0.35, line=7)
        for k in (-2, -1.1, -0.4, 0.4, 1.1, 2):
            p.line([(300 + k * 22, 8), (300 + k * 62, 90), (300 + k * 112, 152)], dark(gold, 0.4), 4, 0.7)
        p.line([(238, 40), (300, 56), (362, 40)], rgb("#C4392F"), 15)


FOXES = {"greeter": Greeter, "piper": Piper, "peddler": Peddler, "bridge": BridgeKeeper, "footsteps": Footsteps,
         "veiled": Veiled}


def fox(context, look, pose=None, lag=(0, 0)):
    return FOXES.get(look.get("shape"), Masked)(context, look, pose, lag)
