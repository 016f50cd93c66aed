"""Draws the game's heroes: one figure, dressed and combed in different ways."""
import math
from dataclasses import dataclass

import cairo

from palette import SKIN, dark, light, rgb
from shapes import Pen

WIDTH, HEIGHT = 600, 900


@dataclass
class Hero:
    id: int
    hair: tuple
    eyes: tuple
    cloth: tuple      # the coat
    inner: tuple      # what is worn below it
    trim: tuple       # sash, seams, ribbons
    style: str        # of the hair: "spiky", "long", "tail" or "bob"
    weapon: str       # "sword", "staff", "bow" or "spear"
    skirt: bool = False
    skin: tuple = SKIN


HEROES = (
    Hero(10010103, rgb("#3D4A7A"), rgb("#3E8FD0"), rgb("#2F5DA8"), rgb("#39415E"), rgb("#E8B64A"), "spiky", "sword"),
    Hero(10110201, rgb("#E9C46A"), rgb("#4FA36B"), rgb("#3F8F6B"), rgb("#F3E9D2"), rgb("#C8553D"), "tail", "bow",
         skirt=True),
    Hero(10210302, rgb("#B9A4E0"), rgb("#9B5DE5"), rgb("#6A4C93"), rgb("#F1EAF9"), rgb("#F28FA8"), "long", "staff",
         skirt=True),
    Hero(10310401, rgb("#B5493A"), rgb("#D98324"), rgb("#A63A3A"), rgb("#4A3B3B"), rgb("#EFD9A7"), "bob", "spear"),
)


def mirrored(points):
    """The same on the other side of the figure."""
    return [type(p)((WIDTH - p[0], p[1])) for p in points]


HEAD = [(194, 222), (200, 284), (236, 332), (300, 358), (364, 332), (400, 284), (406, 222), (372, 138),
        (300, 112), (228, 138)]


class Figure:
    """The hero at one moment: `breath` and `sway` run from -1 to 1."""

    def __init__(self, context, hero, breath=0.0, sway=0.0):
        self.pen = Pen(context)
        self.c = context
        self.hero = hero
        self.breath = breath
        self.sway = sway

    def draw(self):
        c = self.c
        up = 3 * self.breath
        self.lifted(up * 1.4, self.back_hair)
        self.lifted(up, self.coat_behind)
        self.legs()
        self.lifted(up, self.body)
        self.lifted(up * 1.4, self.head)
        self.lifted(up, self.arms)
        self.lifted(up * 1.4, self.front_hair)

    def lifted(self, up, draw):
        self.c.save()
        self.c.translate(0, -up)
        draw()
        self.c.restore()

    # --- from the ground up

    def legs(self):
        p, h = self.pen, self.hero
        boots = dark(h.cloth, 0.45)
        for flip in (list, mirrored):
            p.shape(flip([(246, 640), (240, 730), (244, 800), (286, 800), (292, 730), (294, 640)]),
                    h.skin if h.skirt else h.inner, shade=0.3)
            p.shape(flip([[236, 736], (262, 744), [296, 736], (294, 800), (292, 838), [292, 852], (250, 856),
                          (214, 850), (212, 834), (236, 816)]), boots)
            p.line(flip([(238, 756), (264, 763), (294, 756)]), h.trim, 8)

    def body(self):
        p, h = self.pen, self.hero
        p.shape([[272, 340], [328, 340], (334, 378), [300, 396], (266, 378)], dark(h.skin, 0.12))
        if h.skirt:
            hem = 700 + 4 * self.sway
            p.shape([[238, 520], [362, 520], (392, 610), [420, hem - 8], (360, hem + 12), (300, hem + 16),
                     (240, hem + 12), [180, hem - 8], (208, 610)], h.inner, shade=0.22)
            for x, to in ((262, 232), (300, 300), (338, 368)):
                p.line([(x, 560), ((x + to) / 2, 630), (to, hem + 4)], dark(h.inner, 0.4), 4, 0.7)
            p.line([(186, hem - 20), (240, hem - 2), (300, hem + 2), (360, hem - 2), (414, hem - 20)],
                   light(h.trim, 0.2), 7)
        else:
            p.shape([[236, 520], [364, 520], (384, 600), [382, 690], (340, 700), [304, 690], (300, 640),
                     [296, 690], (260, 700), [218, 690], (216, 600)], h.inner, shade=0.22)
            p.line([(300, 560), (300, 640)], dark(h.inner, 0.4), 4, 0.7)
        chest = [[252, 366], (222, 384), (226, 450), [234, 540], (300, 552), [366, 540], (374, 450), (378, 384),
                 [348, 366], (300, 388)]
        p.shape(chest, h.cloth)
        # Crossed collars over a pale undershirt.
        p.shape([[270, 364], [300, 432], [330, 364], (300, 380)], light(h.trim, 0.75), outline=0.4, line=3)
        for flip in (list, mirrored):
            p.shape(flip([[250, 364], [272, 360], (288, 402), [324, 470], [306, 488], (268, 420)]), h.trim, line=4)
        p.shape([[228, 500], (300, 516), [372, 500], [370, 552], (300, 566), [230, 552]], h.trim)
        p.line([(230, 526), (300, 540), (370, 526)], light(h.trim, 0.55), 6)
        knot = dark(h.trim, 0.2)
        p.shape([[300, 518], (268, 506), (252, 528), (270, 552), [300, 538]], knot, line=4)
        p.shape([[300, 518], (332, 506), (348, 528), (330, 552), [300, 538]], knot, line=4)
        p.oval(300, 529, 11, 13, light(h.trim, 0.4))

    def coat_behind(self):
        p, h = self.pen, self.hero
        s = 10 * self.sway
        p.shape([[244, 372], [356, 372], (400, 520), [438 + s, 724], (392 + s, 744), (300 + s, 716),
                 (208 + s, 744), [162 + s, 724], (200, 520)], dark(h.cloth, 0.28), shade=0.25)
        for x in (230, 370):
            p.line([(300 + (x - 300) * 0.6, 560), (x + s, 722)], dark(h.cloth, 0.55), 4, 0.7)

    def arms(self):
        p, h = self.pen, self.hero
        # The right hand holds the weapon, the left one rests.
        p.shape([[372, 380], (398, 398), (420, 452), (446, 516), [458, 560], (418, 584), [374, 574], (372, 500),
                 (356, 440)], h.cloth)
        p.line([(454, 546), (420, 567), (376, 558)], h.trim, 9)
        p.shape([(398, 572), (396, 598), (414, 612), (432, 600), (434, 574)], h.skin, line=4)
        if h.weapon != "bow":
            self.held_weapon()
        p.shape([[228, 380], (202, 398), (178, 440), (150, 488), [138, 520], (172, 552), [216, 556], (232, 490),
                 (244, 440)], h.cloth)
        p.line([(144, 508), (176, 536), (216, 540)], h.trim, 9)
        if h.weapon == "bow":
            self.held_weapon()
        p.shape([(160, 528), (146, 548), (156, 572), (180, 574), (194, 550)], h.skin, line=4)
        p.line([(154, 556), (166, 552)], dark(h.skin, 0.4), 3)

    # --- weapons

    def held_weapon(self):
        p, h, c = self.pen, self.hero, self.c
        c.save()
        c.translate(168, 552)
        steel, wood, gold = rgb("#DCE6F0"), rgb("#7A4B2E"), rgb("#F2C14E")
        if h.weapon == "sword":
            c.rotate(math.radians(-24))
            p.shape([[-9, -26], [9, -26], (14, -200), (4, -330), [-10, -372], (-14, -200)], steel, shade=0.3)
            p.line([(3, -40), (7, -200), (-3, -330)], light(steel, 0.8), 5)
            p.shape([(-30, -30), (0, -38), (30, -30), (0, -20)], gold, line=4)
            p.shape([[-8, -22], [8, -22], [9, 58], [-9, 58]], dark(h.trim, 0.45), line=4)
            for y in (-6, 12, 30, 48):
                p.line([(-6, y), (6, y - 8)], light(h.trim, 0.5), 4)
        elif h.weapon == "spear":
            c.rotate(math.radians(-6))
            p.shape([[-7, -330], [7, -330], [7, 290], [-7, 290]], wood, line=4)
            p.shape([[-12, -322], (-24, -372), [0, -446], (24, -372), [12, -322]], steel, shade=0.3)
            p.line([(0, -334), (0, -424)], light(steel, 0.8), 5)
            p.shape([(-15, -326), (0, -334), (15, -326), (0, -310)], gold, line=4)
            p.shape([[-9, -306], (-40, -270 + 6 * self.sway), [-30, -226 + 8 * self.sway], (-12, -262), [0, -290]],
                    h.trim, line=4)
        elif h.weapon == "staff":
            c.rotate(math.radians(-8))
            p.shape([[-8, -250], [8, -250], [7, 290], [-7, 290]], wood, line=4)
            p.c.new_path()
            p.c.arc(0, -304, 50, math.radians(130), math.radians(410))
            p.stroke(dark(gold, 0.5), 23)
            p.c.arc(0, -304, 50, math.radians(130), math.radians(410))
            p.stroke(gold, 14)
            glow = cairo.RadialGradient(0, -304, 4, 0, -304, 62)
            glow.add_color_stop_rgba(0, *light(h.eyes, 0.8), 0.9)
            glow.add_color_stop_rgba(1, *h.eyes, 0)
            c.set_source(glow)
            c.arc(0, -304, 62, 0, 2 * math.pi)
            c.fill()
            p.shape([(0, -332), (22, -304), (0, -274), (-22, -304)], light(h.eyes, 0.25), line=4)
            p.line([(-8, -310), (0, -322)], (1, 1, 1), 5)
        elif h.weapon == "bow":
            c.rotate(math.radians(-13))
            p.line([(28, -262), (-44, -140), (-26, 0), (-44, 140), (28, 262)], dark(wood, 0.6), 19)
            p.line([(28, -262), (-44, -140), (-26, 0), (-44, 140), (28, 262)], wood, 11)
            p.line([(28, -262), (26, 0), (28, 262)], light(steel, 0.3), 3)
            for y in (-30, 30):
                p.line([(-31, y - 8), (-31, y + 8)], h.trim, 17)
        c.restore()

    # --- the head

    def head(self):
        p, h = self.pen, self.hero
        for flip in (list, mirrored):
            p.shape(flip([(198, 234), (178, 226), (176, 256), (192, 284), (204, 278)]), h.skin, line=4)
        p.shape(HEAD, h.skin, shade=0.22)
        # Shadow of the hair.
        p.inside(HEAD, lambda: (p.smooth([[180, 90], [420, 90], (420, 210), (360, 222), (300, 196), (240, 222),
                                          (180, 210)]), self.c.set_source_rgba(*dark(h.skin, 0.3), 0.55),
                                self.c.fill()))

    def back_hair(self):
        p, h = self.pen, self.hero
        s = 9 * self.sway
        tone = dark(h.hair, 0.22)
        if h.style == "long":
            p.shape([(300, 74), (178, 120), (146, 260), (150, 420), [128 + s, 590], (180 + s, 560), [190 + s, 618],
                     (250 + s, 570), [300 + s, 610], (350 + s, 570), [410 + s, 618], (420 + s, 560),
                     [472 + s, 590], (450, 420), (454, 260), (422, 120)], tone, shade=0.25)
        elif h.style == "tail":
            p.shape([(396, 120), (470, 96), (528 + s, 170), (540 + s, 300), [500 + 2 * s, 452], (484 + s, 330),
                     (440, 220)], tone, shade=0.25)
            p.line([(452, 150), (506 + s, 240), (506 + 1.5 * s, 380)], light(h.hair, 0.2), 6, 0.6)
            p.shape([(300, 80), (190, 130), (176, 270), (210, 330), (390, 330), (424, 270), (410, 130)], tone)
        elif h.style == "bob":
            p.shape([(300, 74), (180, 122), (150, 250), [150, 372], (214, 386), (300, 340), (386, 386), [450, 372],
                     (450, 250), (420, 122)], tone, shade=0.25)
        else:
            p.shape([(300, 70), [236, 58], (196, 102), [140, 118], (160, 170), [118, 216], (158, 246), [136, 312],
                     (196, 306), [214, 350], (300, 330), [386, 350], (404, 306), [464, 312], (442, 246), [482, 216],
                     (440, 170), [460, 118], (404, 102), [364, 58]], tone, shade=0.25)

    def front_hair(self):
        p, h = self.pen, self.hero
        s = 5 * self.sway
        tips = {
            "spiky": [[184, 250], (200, 206), [222, 238], (246, 182), [272, 226], (300, 176), [322, 222], (352, 184),
                      [380, 236], (396, 204), [416, 250]],
            "long": [[188, 330], (212, 220), [232, 214], (250, 180), [276, 214], (300, 192), [324, 214], (350, 180),
                     [368, 214], (388, 220), [412, 330]],
            "tail": [[188, 300], (204, 214), [214, 222], (262, 176), [346, 206], (372, 176), [392, 226], (398, 220),
                     [410, 276]],
            "bob": [[184, 336], (206, 220), [218, 212], (260, 208), (300, 210), (340, 208), [382, 212], (394, 220),
                    [416, 336]],
        }[h.style]
        crown = [(428, 196), (404, 116), (300, 68), (196, 116), (172, 196)]
        if h.style == "spiky":
            crown = [(430, 200), [438, 132], (392, 108), [378, 54], (316, 76), [270, 40], (236, 88), [176, 88],
                     (190, 140), (170, 200)]
        tips = [type(t)((t[0] + s * (t[1] - 170) / 80, t[1])) for t in tips]
        p.shape(tips + crown, h.hair, shade=0.2)
        # Light lies on the hair like a ring.
        p.line([(214, 146), (252, 128), (286, 124)], light(h.hair, 0.65), 12, 0.75)
        p.line([(312, 124), (334, 127)], light(h.hair, 0.65), 12, 0.6)
        strands = {"spiky": (236, 300, 364), "long": (250, 300, 350), "tail": (250, 350), "bob": (262, 300, 338)}
        for x in strands[h.style]:
            p.line([(300 + (x - 300) * 0.55, 112), (x, 172)], dark(h.hair, 0.45), 4, 0.55)
        if h.style == "tail":
            p.shape([(398, 116), (430, 86), (446, 116), (428, 138)], h.trim, line=4)
            p.shape([(402, 124), (394, 156), (418, 168), (428, 138)], h.trim, line=4)
        if h.style == "long":
            for flip in (list, mirrored):
                p.shape(flip([(196, 176), (176, 190), (186, 214), (208, 204)]), h.trim, line=4)
                p.oval(*flip([(192, 196)])[0], 7, 7, light(h.trim, 0.7))
        if h.style == "spiky":
            p.line([(186, 178), (240, 150), (300, 142), (360, 150), (414, 178)], dark(h.trim, 0.5), 21)
            p.line([(186, 178), (240, 150), (300, 142), (360, 150), (414, 178)], h.trim, 13)
        if h.style == "bob":
            p.line([(300, 74), (318, 40), (352, 34 + s)], dark(h.hair, 0.5), 15)
            p.line([(300, 76), (318, 42), (350, 35 + s)], h.hair, 8)


# --- faces, which lie over the figure

def draw_face(context, hero, face):
    p = Pen(context)
    ink = dark(hero.hair, 0.72)
    brow = dark(hero.hair, 0.5)
    warm = rgb("#F08A80")

    for flip in (list, mirrored):
        x = lambda px, py, flip=flip: flip([(px, py)])[0]
        if face not in ("sorrow", "lose"):
            p.oval(*x(226, 306), 20, 10, warm, 0.5 if face == "joy" else 0.3)
        # Eyebrows
        shape = {
            "anger": [(216, 216), (240, 222), (266, 236)],
            "sorrow": [(214, 232), (238, 220), (262, 212)],
            "lose": [(216, 234), (240, 222), (262, 214)],
            "joy": [(216, 218), (240, 206), (264, 214)],
        }.get(face, [(216, 222), (240, 212), (264, 218)])
        p.line(flip(shape), brow, 7)
        # Eyes
        if face == "joy":
            p.line(flip([(212, 276), (240, 252), (268, 276)]), ink, 9)
        elif face == "close":
            p.line(flip([(212, 266), (240, 282), (268, 268)]), ink, 9)
            p.line(flip([(212, 268), (204, 274)]), ink, 6)
        elif face == "lose":
            p.line(flip([(216, 252), [262, 268], (216, 286)]), ink, 9)
        else:
            draw_eye(p, hero, flip, ink, half=face == "half", low=face == "sorrow")
        if face == "sorrow":
            p.shape(flip([(216, 300), (206, 318), (216, 330), (226, 318)]), rgb("#9AD4F5"), line=3)

    p.line([(298, 300), (303, 303)], dark(hero.skin, 0.45), 4)
    mouth = rgb("#B8433F")
    if face == "joy":
        p.smooth([[272, 314], (300, 320), [328, 314], (318, 340), (300, 346), (282, 340)])
        p.fill(mouth, outline=0.6, line=4)
        p.oval(300, 338, 12, 6, rgb("#F4918A"))
    elif face == "anger":
        p.line([(278, 330), (300, 320), (322, 330)], ink, 6)
    elif face == "sorrow":
        p.line([(284, 328), (300, 321), (316, 328)], ink, 6)
    elif face == "lose":
        p.smooth([(300, 312), (284, 326), (300, 338), (316, 326)])
        p.fill(mouth, outline=0.6, line=4)
    else:
        p.line([(284, 322), (300, 328), (316, 322)], ink, 5)


def draw_eye(p, hero, flip, ink, half, low):
    top = 258 if half else 240
    white = flip([(210, 262), (222, top), (242, top - 5 + (8 if half else 0)), (264, top + 6), (268, 268), (258, 296),
                  (240, 302), (222, 296)])
    p.smooth(white)
    p.c.set_source_rgb(1, 1, 1)
    p.c.fill()
    at = flip([(242, 272)])[0]

    def iris():
        paint = cairo.LinearGradient(0, 240, 0, 302)
        paint.add_color_stop_rgb(0, *dark(hero.eyes, 0.7))
        paint.add_color_stop_rgb(0.5, *hero.eyes)
        paint.add_color_stop_rgb(1, *light(hero.eyes, 0.6))
        p.oval(*at, 23, 30, (0, 0, 0), 0)
        p.c.save()
        p.c.translate(*at)
        p.c.scale(23, 31)
        p.c.arc(0, 0, 1, 0, 2 * math.pi)
        p.c.restore()
        p.c.set_source(paint)
        p.c.fill()
        p.oval(*at, 10, 15, dark(hero.eyes, 0.85))
        p.oval(at[0] - 9, at[1] - 13, 8, 10, (1, 1, 1), 0.95)
        p.oval(at[0] + 9, at[1] + 14, 5, 5, (1, 1, 1), 0.8)
        if low:
            p.oval(at[0], at[1] + 20, 18, 6, (1, 1, 1), 0.5)

    p.inside(white, iris)
    lid = flip([(206, 264 if not half else 268), (220, top - 2), (242, top - 7 + (8 if half else 0)), (266, top + 4),
                (273, 264)])
    p.line(lid, ink, 9)
    p.line(flip([(230, 302), (242, 304), (252, 301)]), dark(hero.skin, 0.5), 3, 0.6)
