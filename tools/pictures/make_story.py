"""Draws what the lists of stories are made of, and what leads a new player by the hand."""
import json
import random

from make_home import crow
from make_quest_titles import ground, PLACES, range_, scroll, sky
from make_scenes import floating
from motifs import stone_lantern
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, rgb
from photos import full_screen, save_photo
from scenery import gradient, moon, pagoda, ridge, stars, town
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke

FOLDER = "pictures/story"
MOVIE = "bundles/Lwf/guide"


def strip(chosen):
    """Paper on a red thread, to be hung from a pole."""
    surface, c = canvas(80, 336, 2)
    p, x, y, w, h = Pen(c), 4, 20, 72, 308
    p.line([(40, 0), (40, 36)], rgb("#D8503F"), 2.4)
    for ring in range(5, 0, -1):
        box(c, x - ring * 0.5, y + 4, w + ring, h + ring * 0.4, 6 + ring)
        fill(c, INK, 0.07)
    box(c, x - 1, y - 1, w + 2, h + 2, 7)
    fill(c, rgb("#3A2416"), 0.9)
    box(c, x, y, w, h, 6)
    fill(c, rgb("#A8763A"))  # the edge below says that it can be pressed
    box(c, x, y, w, h - 4, 6)
    fill(c, slope(rgb("#FFFAEC"), rgb("#F8D98E" if chosen else "#F0DFBC"), y, y + h))
    if chosen:
        box(c, x + 1.5, y + 1.5, w - 3, h - 7, 5)
        stroke(c, GOLD, 3)
    for line in (y + 26, y + h - 14):
        c.rectangle(x + 8, line, w - 16, 1)
        fill(c, GOLD_DEEP, 0.6)
    for radius, color in ((5, "#D8503F"), (2.2, "#3A2416")):
        c.arc(40, y + 14, radius, 0, 7)
        fill(c, rgb(color))
    return surface


def evening(c):
    """By the river, seen from a veranda; the strips hang from a bamboo."""
    gradient(c, ((0, "#171B4C"), (0.34, "#4B3A80"), (0.56, "#B0608A"), (0.7, "#F2A27C")))
    stars(c, 120, 220, 6)
    moon(c, 880, 108, 34)
    ridge(c, 404, 110, "#5F4A88", 12)
    ridge(c, 420, 60, "#40346E", 30)
    pagoda(c, 230, 424, 60, 5, rgb("#2A2454"), rgb("#FFD98A"))
    town(c, 424, 5, rgb("#2A2454"), rgb("#FFD98A"))
    c.rectangle(0, 424, 1024, 90)
    fill(c, slope(rgb("#B06A86"), rgb("#2C2A5E"), 424, 514))
    dice = random.Random(4)
    for _ in range(80):
        y = dice.uniform(428, 508)
        wide = dice.uniform(12, 60) * (y - 400) / 70
        c.rectangle(dice.uniform(0, 1024), y, wide, 1.6)
        fill(c, rgb("#FFE0C0"), dice.uniform(0.08, 0.3))
    for x, y, size in ((70, 462, 0.5), (206, 490, 0.66), (566, 486, 0.6), (770, 462, 0.5), (966, 492, 0.7)):
        floating(c, x, y, size)
    # the veranda
    c.rectangle(0, 510, 1024, 66)
    fill(c, slope(rgb("#4A2E40"), rgb("#1A1226"), 510, 576))
    c.rectangle(0, 506, 1024, 8)
    fill(c, slope(rgb("#9A6250"), rgb("#5E3A40"), 506, 514))
    for x in range(-40, 1100, 92):
        c.rectangle(x, 514, 1.6, 62)
        fill(c, INK, 0.5)
    p = Pen(c)
    c.rectangle(0, 149, 1024, 15)
    fill(c, slope(rgb("#A9D98A"), rgb("#4E8A4A"), 149, 164))
    for x in range(46, 1024, 186):
        c.rectangle(x, 147, 5, 19)
        fill(c, slope(rgb("#C6EBA4"), rgb("#3F6B3A"), 147, 166))
        for reach, drop in ((-34, -16), (-26, 12), (40, -12)):
            tip = (x + 2 + reach, 156 + drop)
            p.shape([[x + 2, 156], (x + 2 + reach * 0.5, 151 + drop * 0.5), [*tip],
                     (x + 2 + reach * 0.5, 160 + drop * 0.6)], rgb("#5FA458"), line=1)


def finger():
    """Points down; its tip is in the middle below."""
    surface, c = canvas(72, 88, 2)
    p, skin = Pen(c), rgb("#FFE3CC")
    c.translate(64, 86)
    c.rotate(3.1416)
    c.scale(0.7, 0.7)
    p.shape([[30, 92], [76, 92], [82, 122], [24, 122]], rgb("#2F5DA8"), line=4)
    p.shape([[28, 88], [78, 88], [79, 97], [27, 97]], GOLD, line=3)
    p.shape([(32, 48), (78, 46), (80, 68), (72, 90), (36, 90), (28, 70)], skin, line=4)
    p.shape([(34, 74), (20, 62), (14, 50), (22, 46), (34, 56)], skin, line=4)
    p.shape([[33, 60], (33, 14), (42, 5), (51, 14), [51, 60]], skin, line=4)
    c.rectangle(35.5, 54, 13.5, 10)
    fill(c, skin)
    for x, y in ((58, 48), (68, 51), (77, 56)):
        p.shape([(x - 6, y - 5), (x + 1, y - 9), (x + 7, y - 4), (x + 6, y + 13), (x - 5, y + 13)], skin, line=3.5)
    return surface


def mark():
    """A golden frame; its edges keep their size."""
    surface, c = canvas(90, 90)
    for width, color, alpha in ((14, GOLD, 0.18), (9, GOLD, 0.3), (6, INK, 0.7), (3, GOLD_PALE, 1)):
        box(c, 9, 9, 72, 72, 10)
        stroke(c, color, width, alpha)
    return surface


def eyes(face):
    """Over those that the guide has."""
    surface, c = canvas(232, 224)
    p = Pen(c)
    for x, inwards in ((92, 1), (148, -1)) if face != "normal" else ():
        if face == "sorrow":
            p.line([(x - 16, 54 + 5 * inwards), (x + 16, 54 - 5 * inwards)], INK, 6)
            continue
        p.oval(x, 78, 19, 22, rgb("#3B4468"))
        if face == "joy":
            p.line([(x - 13, 84), (x, 70), (x + 13, 84)], (1, 1, 1), 6)
        else:  # at a loss
            p.line([(x - 12, 78), (x + 12, 78)], (1, 1, 1), 6)
    return surface


FACES = ("normal", "joy", "sorrow", "special1")


def guide(out):
    save(crow(), out / MOVIE / "crow.png")
    for face in FACES:
        save(eyes(face), out / MOVIE / f"{face}.png")
    # The body breathes; the face keeps still at its label.
    labels = {name: at + 1 for at, name in enumerate(FACES)}
    face = {"frames": len(FACES), "labels": {**labels, "happy": labels["joy"]}, "actions": {"1": "stop"},
            "parts": [{"picture": f"{name}.png", "pivot": [0.5, 0.95], "from": at + 1, "to": at + 1}
                      for at, name in enumerate(FACES)]}
    head = {"frames": 1, "parts": [{"picture": "crow.png", "pivot": [0.5, 0.95]}, {"clip": "face", "name": "face"}]}
    whole = {"frames": 120, "parts": [{"clip": "head", "name": "head", "keys": {
        "1": {"scale": [0.7, 0.7]}, "30": {"scale": [0.715, 0.68]}, "60": {"scale": [0.7, 0.7]},
        "90": {"scale": [0.715, 0.68]}, "120": {"scale": [0.7, 0.7]}}}]}
    clips = {"guide": whole, "head": head, "face": face}
    (out / MOVIE / "guide.bytes").write_text(json.dumps({"clips": clips}, indent=1) + "\n")


def night_road(c):
    """Eight lights lead into the dark."""
    sky(c, (0, "#070A1E"), (0.5, "#1E2252"), (0.8, "#4A3F86"), (1, "#2A2760"))
    stars(c, 110, 150, 21)
    moon(c, 92, 84, 15)
    range_(c, 150, 40, "#23285A", 3)
    ground(c, 158, "#2C3764", "#0C1028")
    c.move_to(60, 160)
    for x, y in ((20, 244), (108, 244), (68, 160)):
        c.line_to(x, y)
    c.close_path()
    fill(c, slope(rgb("#8C7AA8"), rgb("#4A4270"), 160, 240))
    for at in range(4):
        size, y = 0.16 + at * 0.13, 170 + at * 21
        for side in (-1, 1):
            stone_lantern(Pen(c), 64 + side * (10 + at * 13), y, 2 * size, by_night=True)
    glow(c, 64, 158, 30, rgb("#FFE9B0"), 0.9)


def prologue():
    PLACES["序章"] = "#5A4A8C", night_road
    return scroll("序章", 152, 328)


PICTURES = {"strip": lambda: strip(False), "strip_on": lambda: strip(True), "finger": finger, "prologue": prologue}


def jobs():
    return dict.fromkeys([*PICTURES, "mark", "guide", "evening"])


def make(out, name, _):
    if name == "guide":
        guide(out)
    elif name == "evening":
        save_photo(full_screen(evening), out / f"{FOLDER}/evening.png")
    elif name == "mark":
        save(mark(), out / f"{FOLDER}/mark.png")
    else:
        save(PICTURES[name](), out / f"{FOLDER}/{name}.png", twice=True)
