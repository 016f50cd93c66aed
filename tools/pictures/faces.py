"""Faces: what brows, eyes and mouth do for each feeling, and how they differ from hero to hero."""
import math

import cairo

from hair import mirrored
from palette import WHITE, dark, light, rgb
from shapes import ellipse

# Brows, eyes, mouth, colour of the cheeks, what else; a mouth of nothing is the hero's own.
FACES = {
    "normal": ("calm", "open", None, 0.3, None),
    "joy": ("high", "happy", "laugh", 0.5, None),
    "anger": ("low", "open", "frown", 0.3, None),
    "sorrow": ("worried", "low", "sad", 0, "tear"),
    "lose": ("worried", "tight", "cry", 0, "sweat"),
    "close": ("calm", "shut", None, 0.3, None),
    "half": ("calm", "half", None, 0.3, None),
    "special1": ("worried", "aside", "wavy", 0.75, "sweat"),  # caught at something
    "special2": ("high", "wide", "gasp", 0.3, None),
    "special3": ("high", "wink", "grin", 0.5, None),
    "special4": ("worried", "happy", "laugh", 0.6, "tear"),
    "special5": ("low", "half", "line", 0.2, None),
    "special6": ("calm", "shut", "gasp", 0.3, "tear"),  # yawns
}
BROWS = {
    "calm": [(214, 221), (239, 211), (265, 217)],
    "high": [(215, 216), (240, 203), (265, 212)],
    "low": [(214, 214), (240, 221), (267, 236)],
    "worried": [(213, 231), (238, 219), (263, 210)],
}
# Of the eyes: outer corners up by so many degrees, lids down, inner ends of the brows up; the resting mouth.
GAZES = {
    "round": (0, 0, 0, [(284, 322), (300, 328), (316, 322)]),
    "keen": (7, 3, -6, [(284, 326), (302, 328), (320, 319)]),
    "gentle": (-7, 0, 5, [(287, 321), (300, 327), (313, 321)]),
    "sleepy": (-3, 13, 3, [(287, 325), (294, 328), [300, 324], (306, 328), (313, 325)]),
}
HEAD = [(194, 222), (200, 284), (236, 332), (300, 358), (364, 332), (400, 284), (406, 222), (372, 138),
        (300, 112), (228, 138)]
RED, TONGUE, WATER = rgb("#B8433F"), rgb("#F4918A"), rgb("#9AD4F5")


def draw_face(figure):
    p, hero = figure.pen, figure.hero
    brows, eyes, mouth, blush, more = FACES[figure.pose["face"]]
    tilt, lid, worry, rest = GAZES[hero.gaze]
    ink, brow = dark(hero.hair, 0.72), dark(hero.hair, 0.5)

    def cheeks():
        for flip in (list, mirrored):
            p.oval(*flip([(224, 306)])[0], 21, 10, rgb("#F08A80"), blush)
            for x in (214, 224, 234) if blush > 0.5 else ():
                p.line(flip([(x + 3, 301), (x - 3, 311)]), rgb("#E0685E"), 3, 0.8)
    if blush:
        turned = 20 * figure.pose["turn"]  # against the face, the head stays behind
        p.inside([(x + turned, y) for x, y in HEAD], cheeks)
    for side, flip in enumerate((list, mirrored)):
        outer, middle, inner = BROWS[brows]
        p.line(flip([outer, middle, (inner[0], inner[1] - worry)]), brow, 6 if hero.lashes else 9)
        kind = ("happy", "open")[side] if eyes == "wink" else eyes
        p.c.save()
        x = flip([(241, 272)])[0][0]
        p.c.translate(x, 272)
        p.c.rotate(math.radians(tilt if side == 0 else -tilt))
        p.c.translate(-x, -272)
        if kind in CLOSED:
            for line, width in CLOSED[kind]:
                p.line(flip(line), ink, width)
            if hero.lashes and kind != "tight":
                p.line(flip([(214, 274), (203, 270)]), ink, 5)
        else:
            draw_eye(p, hero, flip, ink, kind, lid)
        p.c.restore()
    p.line([(298, 300), (303, 303)], dark(hero.skin, 0.45), 4)
    draw_mouth(p, mouth, ink, rest)
    if more == "tear":
        for flip in (list, mirrored):
            p.shape(flip([[214, 296], (204, 318), (214, 330), (224, 318)]), WATER, line=3)
    if more == "sweat":
        p.shape([[392, 196], (380, 222), (392, 236), (404, 222)], WATER, line=3)


CLOSED = {
    "happy": (([(212, 277), (240, 251), (268, 277)], 9),),
    "shut": (([(212, 266), (240, 282), (268, 268)], 9), ([(212, 268), (204, 274)], 6)),
    "tight": (([(216, 252), [262, 268], (216, 286)], 9),),
}


def draw_mouth(p, mouth, ink, rest):
    lines = {None: rest, "frown": [(278, 331), (300, 321), (322, 331)],
             "sad": [(284, 329), (300, 321), (316, 329)],
             "wavy": [(280, 325), (290, 320), (300, 326), (310, 320), (320, 326)],
             "line": [(286, 325), (314, 325)]}
    holes = {"laugh": [[270, 313], (300, 319), [330, 313], (319, 340), (300, 347), (281, 340)],
             "cry": [(300, 311), (281, 326), (300, 340), (319, 326)],
             "gasp": [(300, 314), (289, 327), (300, 340), (311, 327)],
             "grin": [[276, 318], (302, 323), [328, 312], (318, 335), (300, 338)]}
    if mouth in lines:
        p.line(lines[mouth], ink, 5)
        return
    p.smooth(holes[mouth])
    p.fill(RED, outline=0.6, line=4)
    if mouth in ("laugh", "cry"):
        p.inside(holes[mouth], lambda: p.oval(300, 343, 16, 10, TONGUE))
    if mouth == "laugh":
        p.inside(holes[mouth], lambda: p.line([(274, 316), (300, 321), (326, 316)], WHITE, 6))


def draw_eye(p, hero, flip, ink, kind, lid):
    """`kind`: "open", "half", "low" (wet), "wide" or "aside"."""
    c = p.c
    top = 240 + lid + {"half": 16, "wide": -6}.get(kind, 0)
    flat = 8 if kind == "half" or lid > 10 else 0
    white = flip([(210, 264), (221, top + 1), (242, top - 5 + flat), (263, top + 6), (268, 268), (258, 296),
                  (240, 302), (222, 296)])
    p.smooth(white)
    c.set_source_rgb(*WHITE)
    c.fill()
    x, y = flip([(242, 272)])[0]
    if kind == "aside":
        x, y = x + 9, y + 5
    wide, high = (17, 20) if kind == "wide" else (23, 31) if hero.lashes else (22, 29)

    def iris():
        paint = cairo.LinearGradient(0, 242, 0, 302)
        paint.add_color_stop_rgb(0, *dark(hero.eyes, 0.7))
        paint.add_color_stop_rgb(0.5, *hero.eyes)
        paint.add_color_stop_rgb(1, *light(hero.eyes, 0.6))
        ellipse(c, x, y, wide, high)
        c.set_source(paint)
        c.fill()
        p.oval(x, y, wide * 0.43, high * 0.48, dark(hero.eyes, 0.85))
        p.oval(x, y + high * 0.62, wide * 0.6, high * 0.2, light(hero.eyes, 0.75), 0.5)
        # The lid's shadow, and the light from above.
        p.line(flip([(210, 262), (222, top + 3), (242, top - 1 + flat), (266, top + 10)]),
               dark(hero.eyes, 0.8), 10, 0.3)
        p.oval(x - 9, max(y - 13, top + 10 + flat), 8, 9, WHITE, 0.97)
        p.oval(x + 9, y + 14, 5, 5, WHITE, 0.85)
        if kind == "low":
            p.oval(x, y + 20, 18, 6, WHITE, 0.6)

    p.inside(white, iris)
    p.line(flip([(206, 265), (219, top - 1), (242, top - 7 + flat), (266, top + 4), (273, 264)]), ink, 9)
    if hero.lashes:
        p.line(flip([(208, 262), (198, 254)]), ink, 6)
        p.line(flip([(213, top + 8), (203, top + 1)]), ink, 5)
    p.line(flip([(230, 303), (242, 305), (252, 302)]), dark(hero.skin, 0.5), 3, 0.6)
