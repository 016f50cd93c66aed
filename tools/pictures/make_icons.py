"""Draws the icons of items, equipment, gifts, furniture, seeds, runes and skills, under the numbers that the
world's tables give them."""
import math

import cairo

import marks
from carps import carp
from elements import ELEMENTS
from equipment import KINDS, coat
from furnishings import FURNISHINGS
from held import HELD, parcel
from palette import CREAM, WHITE, dark, light, rgb
from points import bead, carrot, firefly_light, fish, meat, rice
from shapes import Pen, canvas, glow, save
from things import THINGS, bell, crystal, drop, fan, leaf, ore, potion, purse, scroll
from world import table

SIZE, MARGIN = 128, 4  # pixels; units around the thing's 100
LARGE = dict.fromkeys(("40050011", "40050012"), 480)  # the prizes that end the town's opening fill its screen


def icon(draw, *arguments, size=SIZE):
    surface, c = canvas(100 + 2 * MARGIN, 100 + 2 * MARGIN, size / (100 + 2 * MARGIN))
    c.translate(MARGIN, MARGIN)
    draw(Pen(c), *arguments)
    return surface


# --- currencies and points, which no table lists

def raindrop(p):
    drop(p, rgb("#6FB7E8"))


def streamer(p):
    carp(p, 4, 52, 92, rgb("#D9483B"))


OTHERS = {60010001: HELD["magic"], 60020001: HELD["money"], 60030001: HELD["battle_coin"],
          37010001: HELD["lapis"],
          **{61000001 + 10000 * number: HELD[f"resource_{number}"] for number in range(1, 5)}, 11050008: firefly_light,
          11050001: raindrop, 11050002: bead, 15070001: streamer, 11050003: rice, 11050004: carrot, 11050005: meat,
          11050006: fish,
          62020001: parcel("#C8452F"), 62010001: parcel("#2F8A66"), 61050001: parcel("#6A4BB8"),
          1: potion, 2: crystal, 3: purse, 4: scroll, 5: leaf, 6: ore, 7: bell, 8: fan}


def items():
    """Shape and tone of everything that lies in a player's bag."""
    found = {}
    for item in table("items") + table("gifts"):
        number, shape = str(item["icon_id"]), item["shape"]
        if shape == "scroll" and number.startswith("32"):
            shape = "picture_scroll"  # it changes the background of a hall
        if item["item_name"] == "虹灯明":
            shape = "rainbow_candle"
        found[number] = shape, item["colour"]
    return found


# --- what the movies in Lwf show

def sparkle(size):
    surface, c = canvas(size, size)
    middle = size / 2
    halo = cairo.RadialGradient(middle, middle, 0, middle, middle, middle)
    for at, alpha in ((0, 0.8), (0.35, 0.22), (1, 0)):
        halo.add_color_stop_rgba(at, *WHITE, alpha)
    c.set_source(halo)
    c.paint()
    for turn in range(4):
        c.save()
        c.translate(middle, middle)
        c.rotate(turn * math.pi / 2)
        c.move_to(0, -middle * 0.95)
        c.curve_to(middle * 0.06, -middle * 0.2, middle * 0.06, -middle * 0.2, middle * 0.16, -middle * 0.16)
        c.line_to(0, 0)
        c.line_to(-middle * 0.16, -middle * 0.16)
        c.curve_to(-middle * 0.06, -middle * 0.2, -middle * 0.06, -middle * 0.2, 0, -middle * 0.95)
        c.set_source_rgb(*WHITE)
        c.fill()
        c.restore()
    return surface


# --- by folder: numbers, and what is drawn for each

def shape_of(piece):
    return "glaive" if "薙刀" in piece["equipment_name"] else piece["shape"]


def equipment(part, shape, element, rarity):
    tone = rgb(ELEMENTS[element][1])

    def draw(p):
        if rarity > 3:
            glow(p.c, 50, 50, 54, light(tone, 0.45), 0.75)
        KINDS[part][shape](p, tone)

    return icon(draw)


def recipe(part, shape, element, _):
    """How to make a piece, drawn on a blue sheet."""
    def draw(p):
        sheet = rgb("#3C6BB8")
        p.shape([[8, 12], [92, 12], [92, 88], [8, 88]], sheet, line=4)
        for at in range(24, 90, 16):
            p.line([(12, at), (88, at)], light(sheet, 0.3), 2)
            p.line([(at, 16), (at, 84)], light(sheet, 0.3), 2)
        for y in (10, 90):
            p.line([(8, y), (92, y)], dark(CREAM, 0.6), 13)
            p.line([(8, y), (92, y)], CREAM, 8)
        p.c.translate(17, 17)
        p.c.scale(0.66, 0.66)
        KINDS[part][shape](p, rgb(ELEMENTS[element][1]))
    return icon(draw)


ICONS = {
    "items": ("ItemImages", lambda shape, tone: icon((THINGS | {"coat": coat})[shape], rgb(tone))),
    "furniture": ("ItemImages", lambda shape, tone, **size: icon(FURNISHINGS[shape], rgb(tone), **size)),
    "seeds": ("ItemImages", lambda mark: icon(marks.seed, mark)),
    "equipment": ("EquipmentImages", equipment),
    "recipes": ("ItemImages", recipe),
    "runes": ("RuneImages", lambda mark: marks.picture("rune", mark, SIZE)),
    "skills": ("SkillImages", lambda mark: marks.picture("skill", mark, SIZE)),
}


def jobs():
    pieces = {str(piece["icon_id"]): (piece["part_type"], shape_of(piece), piece["element"], piece["rarity"])
              for piece in table("equipment")}
    skills = {str(skill[key]) for skill in table("heroes", "skills")
              for key in ("active_skill_icon_id", "passive_skill_icon_id") if skill.get(key)}
    return {
        "items": items(),
        "furniture": {piece["icon_id"]: (piece["shape"], piece["colour"]) for piece in table("furniture")},
        "seeds": {seed["icon_id"]: (seed["mark"],) for seed in table("seeds")},
        "equipment": pieces, "recipes": pieces,
        "runes": {key: (key,) for key in sorted({rune["icon_id"] for rune in table("runes")})},
        "skills": {key: (key,) for key in sorted(skills)},
        "others": None, "movies": None,
    }


def make(out, name, numbers):
    if name in ICONS:
        folder, draw = ICONS[name]
        for number, looks in numbers.items():
            size = {"size": LARGE[number]} if number in LARGE else {}
            save(draw(*looks, **size), out / f"bundles/Icons/{folder}/Raw/{number}.png", twice=True)
    elif name == "others":
        for number, draw in OTHERS.items():
            save(icon(draw), out / f"bundles/Icons/ItemImages/Raw/{number}.png", twice=True)
    else:
        for key in ("new", "success", "great"):  # the movie shows them half as large
            save(marks.picture("badge", key, 60), out / f"bundles/Lwf/badge/{key}.png")
        for folder in ("badge", "rarity"):
            save(sparkle(48), out / f"bundles/Lwf/{folder}/sparkle.png")
