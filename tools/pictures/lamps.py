"""The lights that woke up: what is left of their paper, wax or stone, and what a long life made of them."""
import math

from palette import GOLD, dark, light, rgb
from weapons import shine

INK, BLUE, WOOD, PAPER = rgb("#2A2036"), rgb("#56B8F0"), rgb("#7A4B2E"), rgb("#FBF3DF")


def rail(s, points, wide, tone=WOOD):
    s.line(points, dark(tone, 0.5), wide + 10)
    s.line(points, tone, wide)


def paper_lantern(s):
    """It has carried itself for a hundred years."""
    lag, bamboo = s.lag[0] * 0.2, rgb("#C9A05A")
    rail(s, [(300, 214), (420, 168), (540, 250), (590 + lag, 470), (556 + lag, 680), (440, 790), (320, 764)], 17,
         bamboo)
    rail(s, [(584 + lag, 400), (592 + lag, 540)], 29, rgb("#8C3A2E"))
    s.arms()
    outline = [[224, 318], [376, 318], (470, 420), (482, 540), (440, 672), [376, 728], [224, 728], (160, 672),
               (118, 540), (130, 420)]
    s.shape(outline, s.paper, shade=0.28, line=7)

    def ribs():
        for y in range(352, 728, 42):
            s.line([(110, y - 6), (300, y + 10), (490, y - 6)], dark(s.tone, 0.42), 4, 0.55)
        s.mouth()
    s.glowing(outline, ribs)
    s.shape([[392, 372], [440, 384], [430, 432], [384, 420]], light(s.paper, 0.5), line=4)  # mended once
    s.tongue()
    for y in (296, 722):
        s.shape([[206, y], [394, y], [388, y + 34], [212, y + 34]], INK, line=5)
        s.line([(216, y + 10), (384, y + 10)], GOLD, 5)
    s.line([(214, 296), (300, 226), (386, 296)], INK, 8)
    s.fire(250, 262, 100)


def standing_lamp(s):
    """A box of paper in a wooden frame. It has read every book that was read beside it."""
    lag = s.lag[0] * 0.3

    def brush():
        s.pen.line([(46, 664), (24, 430)], dark(WOOD, 0.5), 21)
        s.pen.line([(46, 664), (24, 430)], rgb("#C99A5A"), 12)
        s.pen.shape([[4, 436], (2, 400), [16, 344], (44, 396), [44, 432]], INK, line=5)
    s.arms(held=brush)
    for x in (176, 424):
        rail(s, [[x, 720], [x, 826]], 16)
    outline = [[166, 330], [434, 330], [446, 736], [154, 736]]
    s.shape(outline, s.paper, shade=0.24, line=7)

    def inside():
        for i, (x, y) in enumerate(((398, 356), (398, 400), (200, 356), (200, 400))):  # what it knows by heart
            for a, b in (((-14, -12), (14, -12)), ((0, -18), (0, 16)), ((-14, 2), (14, 2)), ((-2, 4), (-16, 18)),
                         ((2, 4), (16, 18)))[i % 2:]:
                s.line([(x + a[0], y + a[1]), (x + b[0], y + b[1])], INK, 5, 0.7)
        s.mouth(170, 430)
    s.glowing(outline, inside)
    s.tongue()
    for bar in ([[156, 334], [444, 334]], [[146, 732], [454, 732]], [[166, 334], [154, 732]],
                [[434, 334], [446, 732]]):
        rail(s, bar, 16)
    y, wides = 316, (150, 124, 138, 96, 112)
    for i, (wide, tone) in enumerate(zip(wides, ("#2F5A8A", "#B5392F", "#3F7A5E", "#C9922E", "#6A4BB8"))):
        x, high = 300 + (-12, 14, -20, 22, -4)[i] + lag * i * 0.4, (44, 36, 48, 34, 40)[i]
        s.shape([[x - wide, y - high], [x + wide, y - high], [x + wide, y], [x - wide, y]], rgb(tone), shade=0.2,
                line=6)
        s.shape([[x - wide + 8, y - high + 9], [x - wide + 30, y - high + 9], [x - wide + 30, y - 9],
                 [x - wide + 8, y - 9]],
                PAPER, outline=0)
        s.line([(x + wide - 30, y - high + 4), (x + wide - 30, y - 4)], GOLD, 6)
        y -= high


def candle(s):
    """Afraid of its own shadow, it went for a walk. The shadow came along."""
    lag = s.lag[0]

    def bend(y, far=38):
        return 300 + far * math.sin((y - 486) / 105) + lag * 0.35 * max(0, (420 - y) / 300)
    if s.lit > 0.05:
        night, dx = rgb("#2B1E4A"), 26 - lag * 0.7
        s.c.push_group()
        s.shape([(430 + dx, 60), (520 + dx, 10), [560 + dx, -70], (600 + dx, 40), (640 + dx, 160), (616 + dx, 300),
                 [720 + dx, 250], [690 + dx, 330], [750 + dx, 350], [684 + dx, 392], [716 + dx, 440], (610 + dx, 440),
                 (590, 640), (540, 800), (400, 846), (300, 830), (400, 600), (410 + dx, 300)], night, outline=0)
        for x in (476, 566):
            s.shape([[x - 36 + dx, 130 + (x > 500) * 16], (x + dx, 160), [x + 32 + dx, 146 - (x > 500) * 16],
                     (x + dx, 190)],
                    rgb("#F2E27A"), outline=0)
        s.line([[440 + dx, 244], [470 + dx, 270], [500 + dx, 244], [530 + dx, 270], [560 + dx, 244], [590 + dx, 266]],
               rgb("#F2E27A"), 9)
        s.c.pop_group_to_source()
        s.c.paint_with_alpha(0.5 * s.lit)
    for x, way in ((262, -1), (340, 1)):
        foot = 850 - 20 * (way > 0)
        s.line([(x, 770), (x + way * 10, foot - 10)], dark(s.paper, 0.55), 29)
        s.line([(x, 770), (x + way * 10, foot - 10)], dark(s.paper, 0.15), 19)
        s.shape([[x - 46, foot], (x - 36, foot - 22), (x + 22, foot - 22), [x + 34, foot]], rgb("#C9A05A"), line=5)
    s.arms(dark(s.paper, 0.12))
    rows = list(range(170, 761, 59))
    outline = [(bend(y) - 78, y) for y in rows] + [(240, 800), (360, 800)] + [(bend(y) + 78, y) for y in rows[::-1]]
    outline[0], outline[-1] = list(outline[0]), list(outline[-1])
    s.shape(outline, s.paper, shade=0.3, line=7)
    s.glowing(outline, lambda: s.mouth(214, 386), 200, 0.8)
    x = bend(180)
    s.shape([(x - 92, 190), (x - 50, 160), (x + 40, 162), (x + 92, 186), (x + 96, 290), (x + 74, 330), (x + 56, 240),
             (x + 14, 226), (x + 4, 270), (x - 18, 280), (x - 34, 226), (x - 64, 236), (x - 80, 380), (x - 100, 390),
             (x - 104, 280)], light(s.paper, 0.25), shade=0.2, line=6)
    s.line([(x, 166), (x + 6, 130)], INK, 9)
    s.fire(x + 6, 110, 136, rgb("#FFB347"))


def stone_lantern(s):
    """Three legs, and none of them likes to get up."""
    stone, moss = s.paper, rgb("#7CA85A")
    for way in (-1, 1):
        s.shape([(300 + way * 96, 690), (300 + way * 190, 716), (300 + way * 236, 790), [300 + way * 262, 852],
                 [300 + way * 186, 852], (300 + way * 160, 790), (300 + way * 80, 760)], dark(stone, 0.22),
                 shade=0.3, line=7)
    s.shape([[262, 720], [338, 720], [346, 846], [254, 846]], dark(stone, 0.3), line=7)
    s.arms(dark(stone, 0.2), held=lambda: (
        s.pen.line([(46, 840), (50, 500), (20, 470), (-6, 496)], dark(WOOD, 0.5), 27),
        s.pen.line([(46, 840), (50, 500), (20, 470), (-6, 496)], WOOD, 17)))
    s.shape([[122, 676], [478, 676], (500, 706), [478, 738], [122, 738], (100, 706)], dark(stone, 0.1), shade=0.2,
            line=7)
    outline = [[176, 372], [424, 372], [416, 680], [184, 680]]
    s.shape(outline, stone, shade=0.3, line=7)
    s.glowing(outline, lambda: s.mouth(196, 404), 220, 0.5)
    s.shape([(300, 196), (380, 226), (486, 300), (580, 342), [644, 318], (624, 384), (560, 408), (300, 396),
             (40, 408),
             (-24, 384), [-44, 318], (20, 342), (114, 300), (220, 226)], dark(stone, 0.08), shade=0.35, line=8)
    s.shape([(300, 106), (338, 156), (326, 208), (274, 208), (262, 156)], stone, shade=0.2, line=7)
    for x, y, w in ((60, 352, 110), (196, 262, 80), (424, 334, 120), (210, 690, 60), (400, 716, 60)):
        s.shape([(x, y), (x + w * 0.3, y - 18), (x + w * 0.7, y - 14), (x + w, y + 4), (x + w / 2, y + 16)], moss,
                outline=0.35,
                line=4)
    x, y = s.at(468, 268)  # somebody lives there by now
    y -= min(40, abs(s.lag[0]))
    s.pen.shape([(x - 38, y - 42), (x - 8, y - 66), (x + 22, y - 44), [x + 72, y - 62], (x + 42, y - 4), (x, y + 6),
                 (x - 30, y - 12)], rgb("#8C6A4A"), shade=0.3, line=5)
    s.pen.shape([[x - 36, y - 46], [x - 60, y - 36], [x - 34, y - 30]], GOLD, line=4)
    s.pen.oval(x - 18, y - 44, 5, 6, INK)


def fireball(s):
    """Which way was it? Its very tail asks."""
    c, dx = s.c, s.lag[0] * 0.7
    if s.lit > 0.05:
        shine(c, *s.at(300, 520), 330, s.tone, 0.5 * s.lit)

    def bundle():
        s.pen.line([(70, 640), (30, 420), (-30, 400)], dark(WOOD, 0.5), 18)
        s.pen.line([(70, 640), (30, 420), (-30, 400)], WOOD, 10)
        s.pen.shape([(-30, 396), (16, 430), (10, 486), (-34, 506), (-78, 484), (-80, 430)], rgb("#3F7A5E"),
                    shade=0.25, line=6)
        for x, y in ((-50, 440), (-14, 452), (-40, 480)):
            s.pen.oval(x, y, 8, 8, PAPER)
        s.pen.shape([[-30, 404], [-70, 376], (-56, 410)], rgb("#3F7A5E"), line=5)
    s.arms(s.paper, held=bundle)
    s.shape([(300, 730), (196, 694), (144, 590), (160, 470), (240, 390), (300, 330), (340 + dx * 0.4, 260),
             (330 + dx * 0.7, 190), (270 + dx * 0.9, 170), (226 + dx, 214), [172 + dx, 246], (170 + dx, 130),
             (262 + dx, 66), (384 + dx * 0.8, 94), (440 + dx * 0.5, 210), (412 + dx * 0.2, 330), (424, 400),
             (456, 500),
             (456, 600), (400, 696)], s.paper, shade=0.3, line=7)
    s.shape([(300, 700), (222, 664), (200, 570), (236, 470), (320, 392), (384 + dx * 0.4, 270), (374 + dx * 0.6, 180),
             (400 + dx * 0.5, 230), (376, 380), (400, 520), (390, 640)], light(s.paper, 0.55), outline=0)


def sliding_door(s):
    """Somebody poked holes into the paper; now somebody looks out, and hides again."""
    wood, lag = rgb("#8C5A3C"), s.lag[0] * 0.4

    def panel(left, right, top, bottom, tone, rows):
        outline = [[left, top], [right, top], [right, bottom], [left, bottom]]
        s.shape(outline, tone, shade=0.16, line=7)
        s.glowing(outline, far=280, alpha=0.5)
        return lambda: ([rail(s, [[left - 4, y], [right + 4, y]], 8) for y in rows],
                        [rail(s, bar, 16, wood) for bar in ([[left, top], [left, bottom]],
                                                            [[right, top], [right, bottom]],
                                                            [[left, top], [right, top]],
                                                            [[left, bottom], [right, bottom]])])
    panel(330 + lag, 596 + lag, 190, 770, dark(s.paper, 0.18), (330, 480, 630))()
    for x, y in ((520, 260), (536, 560), (500, 700)):
        s.pen.oval(*s.at(x + lag, y), 30, 26, INK)
        s.pen.oval(*s.at(x + lag - 3, y), 18, 17, rgb("#FFFFF5"))
        s.pen.oval(*s.at(x + lag - 9, y + 2), 9, 10, INK)
    frame = panel(130, 440, 270, 826, s.paper, (400, 590, 700))
    s.shape([[176, 396], (220, 372), [300, 384], (384, 368), [404, 430], (390, 500), [410, 566], (330, 590),
             [260, 578],
             (196, 596), [170, 520], (184, 450)], INK, line=5)
    frame()
    s.shape([[404, 430], [470, 470], [452, 540], [392, 500]], light(s.paper, 0.4), line=5)  # the torn paper
    for y in (600, 636, 672):  # fingers around the edge
        s.shape([(112, y - 16), (150, y - 17), (172, y), (150, y + 15), (112, y + 14), (100, y)], rgb("#E8C8B0"),
                line=5)
    for x in (204, 362):
        s.pen.oval(*s.at(x, 650), 36, 17, rgb("#F08A8A"), 0.55)


LAMPS = {"lantern": paper_lantern, "lamp": standing_lamp, "candle": candle, "stone": stone_lantern,
         "fire": fireball, "door": sliding_door}
