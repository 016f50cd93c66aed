"""Three regulars of the tavern, who play the parts of which the guide speaks in the first battle. Their names stand
on their portraits."""
import cairo

import make_enemies
import make_heroes
from palette import CREAM, INK, rgb
from shapes import box, fill, text
from stills import FRAMES, PORTRAITS, save_small
from weapons import CARRY, DRAW, GRIP, REACH, WOOD

HEROES = {"10123002": ("テッソ", "10333001"), "10621002": ("クウヤ", "10633001")}  # and whom they look like
DRUNKARD = "30500000", "シュテン", dict(
    size=1.12, skin="#E0604A", cloth="#3F5A8A", hair="#4A2A26", weapon="gourd", gaze="sleepy",
    wears=("small horns", "stripes", "belly", "fangs"))


def gourd(figure, p, c, h):
    """Of sake. It was full this morning."""
    cord = rgb("#C4392F")
    p.shape([[-9, -40], [9, -40], [9, 66], [-9, 66]], WOOD, line=4)
    p.shape([(0, -36), (66, -84), (60, -158), (24, -196), (44, -240), (32, -286), (0, -298), (-32, -286), (-44, -240),
             (-24, -196), (-60, -158), (-66, -84)], rgb("#D9A054"), shade=0.3, line=6)
    p.line([(-26, -196), (0, -188), (26, -196)], cord, 14)
    p.line([(18, -190), (40, -150), (34, -120)], cord, 8)
    p.shape([[-12, -292], [12, -292], [10, -322], [-10, -322]], cord, line=4)


DRAW["gourd"], GRIP["gourd"], CARRY["gourd"], REACH["gourd"] = gourd, 44, 40, 320


def jobs():
    heroes = make_heroes.jobs()
    found = {card: {"called": name, "how": {**heroes[like], "weapons": {}}} for card, (name, like) in HEROES.items()}
    card, name, look = DRUNKARD
    found[card] = {"called": name, "how": {"name": name, "kind": "oni", "shift": (0, 0), "rest": {},
                                           "look": {**make_enemies.DEMON, **look}}}
    return found


def make(out, name, argument):
    maker = make_enemies if name == DRUNKARD[0] else make_heroes
    maker.make(out, name, argument["how"])
    called = argument["called"]
    for size, pixels in PORTRAITS.items():
        folder, named = out / f"bundles/Characters-chara_r_{size}/Raw", {}
        wide, high = (0.6, 0.2) if size == "l" else (0.97, 0.3)  # above the eyes, between the marks of large ones
        for code in range(len(FRAMES)):
            surface = cairo.ImageSurface.create_from_png(str(folder / f"{name}_{code}.png"))
            c = cairo.Context(surface)
            c.scale(pixels, pixels)
            box(c, (1 - wide) / 2, 0.015, wide, high, 0.1)
            fill(c, INK, 0.88)
            text(c, called, 0.5, 0.015 + high / 2, high * 0.85, CREAM, 0.5, True, room=wide * 0.92)
            named[f"{name}_{code}"] = surface
        save_small(folder, named)
