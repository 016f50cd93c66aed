"""Draws the small pictures by which the shops show the backgrounds of halls."""
import random

from motifs import torii
from palette import GOLD_DEEP, GOLD_PALE, INK, WHITE, dark, rgb
from scenery import HIGH, WIDE, blossoms, gradient, hill, moon, pagoda, ridge, stars
from shapes import Pen, box, canvas, glow, save, slope, stroke
from world import table

SIZE = (176, 99)

# By the item's number: sky from above, mountains far and near, ground, trees, and what else is there.
SEASONS = {
    "32010001": (("#0E1230", "#3F3F86", "#A0648C"), ("#3A3268", "#2A2760"), ("#2C3357", "#10152A"), "#5B4A8A",
                 "night"),
    "32020001": (("#7FC0E6", "#CDE9F0", "#FBE3D4"), ("#9CC0DA", "#7FB09A"), ("#A9D38A", "#6FAE6C"), "#FFC9DA",
                 ""),
    "32020000": (("#2F8FD0", "#8FD0EE", "#E9F7E0"), ("#6FA8C4", "#4F9A72"), ("#7DC46A", "#3F8A4F"), "#5FAE5A",
                 ""),
    "32020002": (("#F2A25E", "#F6C98A", "#FBE9C4"), ("#B5867A", "#A0603F"), ("#D9A85A", "#9A6B3A"), "#E0602E",
                 ""),
    "32020003": (("#6C82BC", "#B9C9E4", "#EEF3FA"), ("#9FB2D8", "#C3D2EA"), ("#FFFFFF", "#D5E0F0"), "#EAF1FA",
                 "snow"),
    "3203003": (("#6FB4DF", "#BFE3EE", "#FBF0D4"), ("#9CC0DA", "#86B3A6"), ("#B98252", "#7A4B2E"), "#FFC9DA",
                "hall"),
    "3203004": (("#141A46", "#3F4A92", "#6C7CB8"), ("#3A4478", "#2B3566"), ("#35607A", "#18304A"), "#3F6B6A",
                "fireflies"),
}


def scene(c, sky, mountains, ground, trees, extra):
    gradient(c, [(part, color) for part, color in zip((0, 0.55, 1), sky)])
    dice = random.Random(5)
    if extra in ("night", "fireflies"):
        stars(c, 160, 300, 4)
        moon(c, 760, 150, 62)
    ridge(c, 380, 180, mountains[0], 12)
    ridge(c, 430, 100, mountains[1], 30)
    pagoda(c, 300, 452, 190, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    hill(c, 456, (300, 420, 700, 430), 470, 430, *ground)
    for x, y, reach, seed in ((830, 300, 130, 1), (940, 250, 130, 2), (60, 380, 110, 3)):
        blossoms(c, x, y, reach, seed, rgb(trees))
    torii(Pen(c), 560, 500, 150)
    if extra == "snow":
        for _ in range(120):
            c.arc(dice.uniform(0, WIDE), dice.uniform(0, HIGH), dice.uniform(3, 7), 0, 7)
            c.set_source_rgba(*WHITE, 0.9)
            c.fill()
    if extra == "fireflies":
        for _ in range(40):
            glow(c, dice.uniform(0, WIDE), dice.uniform(300, HIGH), 34, rgb("#E8FF9A"), 0.95)
    if extra == "hall":  # seen from the veranda
        for x in (0, 960):
            c.rectangle(x, 0, 64, HIGH)
            c.set_source_rgb(*dark(rgb("#C8463C"), 0.2))
            c.fill()
        c.rectangle(0, 0, WIDE, 54)
        c.set_source_rgb(*dark(rgb("#9A6238"), 0.5))
        c.fill()


def postcard(season):
    surface, c = canvas(*SIZE, 2)
    box(c, 2, 2, SIZE[0] - 4, SIZE[1] - 4, 8)
    c.save()
    c.clip()
    c.scale(SIZE[0] / WIDE, SIZE[0] / WIDE)
    scene(c, *season)
    c.restore()
    box(c, 2, 2, SIZE[0] - 4, SIZE[1] - 4, 8)
    stroke(c, INK, 4)
    box(c, 2, 2, SIZE[0] - 4, SIZE[1] - 4, 8)
    stroke(c, slope(GOLD_PALE, GOLD_DEEP, 0, SIZE[1]), 2)
    return surface


def jobs():
    """Every background that can be bought; one without a season of its own shows spring."""
    numbers = [str(item["icon_id"]) for item in table("items") if str(item["icon_id"]).startswith("32")]
    return {number: SEASONS.get(number, SEASONS["32020001"]) for number in numbers}


def make(out, number, season):
    save(postcard(season), out / f"bundles/Icons/ItemLargeImages/Raw/{number}.png", twice=True)
