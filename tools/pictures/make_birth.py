"""Draws what moves while a hero is born.

bundles/Lwf/birth       the flower whose heart is the button, with 48 beads; what shines around an icon; the
                        guide's balloon
pictures/birth/fan, fire                        what may take the price's place
pictures/birth/altar                            the flower on the water
img/banner/gate                                 what the server hangs into the first gate
"""
import json
import math

import cairo

from figure import Figure
from hero import HEROES
from make_halls import lotus
from make_ways import gateway, parents
from palette import GOLD, INK, SERIF, SUMI, light, mix, rgb
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text
from things import fan, flame

FOLDER = "bundles/Lwf/birth"
BEADS, NEAR, FAR = 24, 82, 101  # beads in a ring, and how far both rings are from the heart
SHIFT = 500                     # the outer ring waits this much lower until the game puts it in its place


def flower():
    surface, c = canvas(340, 340, 2)
    c.translate(170, 170)
    glow(c, 0, 0, 170, rgb("#FFCF80"), 0.6)
    p, pink = Pen(c), rgb("#E98FB0")
    for turn, outer, wide, part in ((15, 166, 36, 0.42), (0, 150, 32, 0.1)):
        for petal in range(12):
            c.save()
            c.rotate(math.radians(turn + petal * 30))
            middle = -80 - (outer - 80) * 0.45
            tone = mix(pink, rgb("#7A4690"), part)
            p.shape([[0, -80], (wide, middle), [0, -outer], (-wide, middle)], tone, line=2)
            p.line([(0, -86), (0, 14 - outer)], light(tone, 0.5), 1.4, 0.6)
            c.restore()
    p.oval(0, 0, 112, 112, INK, 0.92)
    c.arc(0, 0, 112, 0, 7)
    stroke(c, GOLD, 2)
    return surface


def heart(above, below, edge, letters):
    """The button itself."""
    surface, c = canvas(148, 148, 2)
    c.translate(74, 72)
    p = Pen(c)
    p.oval(0, 3, 69, 69, INK, 0.8)
    p.oval(0, 4, 66, 66, rgb(edge))
    c.arc(0, 0, 66, 0, 7)
    fill(c, light(rgb(above), 0.6))
    c.arc(0, 0, 63.5, 0, 7)
    fill(c, slope(rgb(above), rgb(below), -40, 46))
    c.arc(0, 0, 58, 0, 7)
    stroke(c, rgb(edge), 1.2, 0.45)
    text(c, "誕生", 0, 0, 38, letters, 0.5, True, SERIF)
    return surface


def bead(state):
    """Empty, half full or full."""
    surface, c = canvas(44, 44, 2)
    c.translate(22, 22)
    p, r = Pen(c), 8.2
    p.oval(0, 0, r + 1.6, r + 1.6, INK, 0.9)
    p.oval(0, 0, r, r, rgb("#2A3162"))
    if state == "max":
        glow(c, 0, 0, r * 2.4, rgb("#FFD27A"), 0.6)
        paint = cairo.RadialGradient(-r * 0.3, -r * 0.4, 0, 0, 0, r)
        for at, tone in ((0, "#FFF9DF"), (0.5, "#F8CB5E"), (1, "#C67F24")):
            paint.add_color_stop_rgb(at, *rgb(tone))
        c.arc(0, 0, r, 0, 7)
        fill(c, paint)
    if state == "half":
        c.arc(0, 0, r, 0, math.pi)
        fill(c, rgb("#E0A243"))
    p.oval(-r * 0.3, -r * 0.4, r * 0.28, r * 0.2, (1, 1, 1), 0.25 if state == "nothing" else 0.7)
    return surface


def spark():
    surface, c = canvas(96, 96)
    glow(c, 48, 48, 48, (1, 1, 1), 1)
    for turn in range(4):
        c.save()
        c.translate(48, 48)
        c.rotate(turn * math.pi / 2)
        c.move_to(-4, 0)
        c.line_to(0, -46)
        c.line_to(4, 0)
        fill(c, (1, 1, 1))
        c.restore()
    return surface


def balloon():
    """What the guide says stands on it; its tail points to the left."""
    surface, c = canvas(400, 150, 2)
    for grow, tone in ((2, rgb("#A8763A")), (0, rgb("#FBF3DF"))):
        box(c, 30 - grow, 6 - grow, 362 + 2 * grow, 136 + 2 * grow, 18)
        fill(c, tone)
        c.move_to(34, 70 - grow)
        c.line_to(6 - 2 * grow, 92)
        c.line_to(34, 104 + grow)
        fill(c, tone)
    return surface


PICTURES = {"flower": flower, "spark": spark, "balloon": balloon,
            "heart": lambda: heart("#FFDD82", "#EDA437", "#8A4F14", SUMI),
            "heart_off": lambda: heart("#4A5078", "#33385C", "#1B1F3C", rgb("#A9AFCF")),
            **{f"bead_{state}": lambda state=state: bead(state) for state in ("nothing", "half", "max")}}


def thing(draw, tone):
    surface, c = canvas(100, 100)
    draw(Pen(c), rgb(tone))
    return surface


def altar():
    surface, c = canvas(420, 420, 2)
    lotus(c, 210, 252, 84)
    return surface


def festive_gate():
    surface, c = canvas(300, 440, 2)
    art = parents("#FFD27A", "#B5567A", 2, 3, True)
    gateway(c, 150, 420, 268, 400, lambda c, w, h: art(c, 0, 0, w, h))
    return surface


THINGS = {"fan": (fan, "#F58AAE"), "fire": (flame, "#F2A437")}


def picture(name, **how):
    return {"picture": f"{name}.png", "scale": 0.5, **how}


def ring(radius, size, first, lower):
    return [{"clip": "ball", "name": f"ball{first + at}", "scale": size,
             "at": [round(radius * math.sin(math.tau * at / BEADS), 1),
                    round(lower - radius * math.cos(math.tau * at / BEADS), 1)]} for at in range(BEADS)]


def clips():
    flash = {"1": {"scale": 0.2, "alpha": 0}, "4": {"scale": 0.6, "alpha": 1}, "14": {"scale": 0.3, "alpha": 0}}
    return {
        "dial": {"frames": 1, "parts": [picture("flower"), *ring(NEAR, 1, 1, 0), *ring(FAR, 0.55, BEADS + 1, SHIFT),
                                        {"clip": "button_anime"}]},
        "button_anime": {
            "frames": 81, "labels": {"normal": 1, "on": 41, "inactive": 81},
            "actions": {"40": "go to normal", "80": "go to on", "81": "stop"},
            "parts": [
                picture("heart", **{"from": 1, "to": 40}, keys={
                    "1": {"scale": 0.5}, "20": {"scale": 0.515}, "40": {"scale": 0.5}}),
                picture("heart", **{"from": 41, "to": 80}, keys={
                    "41": {"scale": 0.53}, "60": {"scale": 0.55}, "80": {"scale": 0.53}}),
                picture("heart_off", **{"from": 81, "to": 81})]},
        "ball": {"frames": 3, "labels": {"nothing": 1, "half": 2, "max": 3}, "actions": {"1": "stop"},
                 "parts": [*(picture(f"bead_{state}", **{"from": at, "to": at})
                             for at, state in enumerate(("nothing", "half", "max"), 1)), {"clip": "max_anime"}]},
        "max_anime": {"frames": 1, "parts": [{"clip": "start_anime"}]},
        "start_anime": {"frames": 14, "actions": {"14": "stop"},
                        "parts": [{"picture": "spark.png", "color": "#FFE9B0", "blend": "add", "keys": flash}]},
        "glow": {"frames": 16, "actions": {"16": "stop"}, "parts": [
            {"picture": "spark.png", "color": "#FFE9B0", "blend": "add", "keys": {
                "1": {"scale": 0.4, "alpha": 0}, "4": {"scale": 1.5, "alpha": 1},
                "16": {"scale": 1.9, "alpha": 0, "rotation": 40}}}]},
        "balloon": {"frames": 10, "actions": {"10": "stop"}, "parts": [picture("balloon", keys={
            "1": {"scale": 0.35, "alpha": 0}, "6": {"scale": 0.52, "alpha": 1}, "10": {"scale": 0.5}})]},
    }


def somebody():
    """The place of a parent who is not chosen yet."""
    wide, high = 240, 400
    shape, c = canvas(wide, high, 2)
    c.translate(-32, 54)
    c.scale(0.5, 0.5)
    Figure(c, HEROES[3], {}).draw()
    surface, c = canvas(wide, high, 2)
    box(c, 0, 0, wide, high, 10)
    c.clip()
    c.rectangle(0, 0, wide, high)
    fill(c, slope(rgb("#4A3A5A"), rgb("#93551C"), 0, high))
    glow(c, wide / 2, 190, 190, rgb("#D9A05A"), 0.5)
    c.set_source_rgb(*rgb("#2E1C30"))
    c.scale(0.5, 0.5)
    c.mask_surface(shape, 0, 0)
    c.scale(2, 2)
    box(c, 1, 1, wide - 2, high - 2, 9)
    stroke(c, rgb("#8A6B34"), 2)
    return surface


def jobs():
    return {"movie": None}


def make(out, _, __):
    for name, draw in PICTURES.items():
        save(draw(), out / FOLDER / f"{name}.png")
    for name, how in THINGS.items():
        save(thing(*how), out / f"pictures/birth/{name}.png")
    save(somebody(), out / "pictures/birth/somebody.png", twice=True)
    save(altar(), out / "pictures/birth/altar.png", twice=True)
    save(festive_gate(), out / "img/banner/gate.png")
    (out / FOLDER / "birth.bytes").write_text(json.dumps({"clips": clips()}) + "\n")
