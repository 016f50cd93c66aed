"""Draws what moves while a hero is born.

bundles/Lwf/birth       the flower whose heart is the button, with 48 beads; what shines around an icon; the
                        guide's balloon
pictures/birth/fan, fire                        what may take the price's place
pictures/birth/altar                            the flower on the water
pictures/birth/light                            what the parents turn to, over the whole screen
pictures/birth/common, bright, rare, dark       behind the newborn, by how rare he is
pictures/birth/ring, wheel, omen                what turns around him; what foretells someone special, and its night
pictures/birth/plaque_0 to _3                   below who may be born: copper, silver, gold, violet; 480 x 90
"""
import json
import math

import cairo

from figure import Figure
from hero import HEROES
from make_halls import lotus
from palette import GOLD, INK, SERIF, SUMI, WHITE, light, mix, rgb
from photos import full_screen, save_photo
from shapes import Pen, box, canvas, ellipse, fill, glow, save, slope, stroke, text
from suns import CORNERS, GOLDEN, ROSY, Light, beams, clouds, dust, pearl, ring, sun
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
    for r, alpha in ((204, 0.2), (152, 0.3), (104, 0.42)):
        ellipse(c, 210, 250, r, r * 0.17)
        stroke(c, rgb("#FFE9B0"), 1.8, alpha)
    lotus(c, 210, 252, 84)
    return surface


THINGS = {"fan": (fan, "#F58AAE"), "fire": (flame, "#F2A437")}


def picture(name, **how):
    return {"picture": f"{name}.png", "scale": 0.5, **how}


def beads(radius, size, first, lower):
    return [{"clip": "ball", "name": f"ball{first + at}", "scale": size,
             "at": [round(radius * math.sin(math.tau * at / BEADS), 1),
                    round(lower - radius * math.cos(math.tau * at / BEADS), 1)]} for at in range(BEADS)]


def clips():
    flash = {"1": {"scale": 0.2, "alpha": 0}, "4": {"scale": 0.6, "alpha": 1}, "14": {"scale": 0.3, "alpha": 0}}
    return {
        "dial": {"frames": 1, "parts": [picture("flower"), *beads(NEAR, 1, 1, 0), *beads(FAR, 0.55, BEADS + 1, SHIFT),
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
    Pen(c).oval(127, 234, 14, 8, WHITE)  # what shines through between chin and collar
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


# --- the light of a birth

X, Y = 512, 262  # its middle
# The light itself, ground and edge of the clouds, sparks.
LIGHTS = {
    "light": (Light("#FFF6CC", (0, "#FFFFFF"), (0.2, "#FFF8DC"), (0.36, "#FFDF8A"), (0.58, "#F49A3C"), (0.8, "#CF3F36"),
                    (1, "#7E1A34")), None, "#FFF3B8"),
    "common": (Light("#E6F4FF", (0, "#F4FBFF"), (0.16, "#C4E2FA"), (0.4, "#6C9BDC"), (0.72, "#34479A"), (1, "#151A4A")),
               ("#33459A", "#BFD8F8"), "#DCEEFF"),
    "bright": (ROSY, ("#9A3A80", "#FFD0DC"), "#FFE3EC"),
    "rare": (GOLDEN, ("#9E2434", "#F7CB62"), "#FFE9A0"),
    "dark": (Light("#D9A8FF", (0, "#FFF2FF"), (0.24, "#E0B0FF"), (0.36, "#8E45D6"), (0.6, "#451A82"), (1, "#0C0620")),
             ("#2A1258", "#C99BFF"), "#F0D0FF"),
}


def birth_light(name):
    light_, cloud, spark_tone = LIGHTS[name]

    def draw(c):
        sun(c, X, Y, light_, len(name))
        dust(c, X, Y, 70, spark_tone, 4)
        if name == "dark":  # a sun that the moon covers
            glow(c, X, Y, 400, rgb("#F4D8FF"), 0.9)
            Pen(c).oval(X, Y, 200, 200, rgb("#FFF3DC"))
            Pen(c).oval(X, Y, 196, 196, rgb("#0B0520"))
            glow(c, X, Y + 60, 190, rgb("#5A2A9E"), 0.6)
        if cloud:
            clouds(c, rgb(cloud[0]), rgb(cloud[1]), CORNERS)
    return draw


def birth_ring():
    surface, c = canvas(640, 640, 2)
    c.translate(320, 320)
    ring(c)
    return surface


def wheel():
    """Eight flames around the flower's heart, on two rings of beads."""
    surface, c = canvas(400, 400, 2)
    c.translate(200, 200)
    p = Pen(c)
    glow(c, 0, 0, 198, rgb("#FFD98A"), 0.8)
    for r, wide, tone in ((132, 17, "#6A2416"), (132, 13, "#F2B63E"), (136, 3, "#FFF3C4"), (74, 9, "#6A2416"),
                          (74, 6, "#F2C14E")):
        c.new_path()
        c.arc(0, 0, r, 0, 7)
        stroke(c, rgb(tone), wide)
    for spoke in range(8):
        c.save()
        c.rotate(math.tau * spoke / 8)
        p.shape([[-5, -74], (-9, -100), [-6, -126], [6, -126], (9, -100), [5, -74]], GOLD, line=2)
        p.shape([[0, -194], (17, -164), (15, -146), [0, -136], (-15, -146), (-17, -164)], rgb("#DC4636"), line=2.2)
        p.shape([[0, -178], (8, -160), [0, -144], (-8, -160)], rgb("#FFE28A"), outline=0)
        c.restore()
    for bead in range(BEADS):
        angle = math.tau * (bead + 0.5) / BEADS
        pearl(c, 132 * math.sin(angle), -132 * math.cos(angle), 5)
    for turn, outer, tone in ((22.5, 64, "#E98FB0"), (0, 54, "#FFC4D6")):
        for petal in range(8):
            c.save()
            c.rotate(math.radians(turn + petal * 45))
            p.shape([[0, -6], (17, -outer * 0.56), [0, -outer], (-17, -outer * 0.56)], rgb(tone), line=1.6)
            c.restore()
    glow(c, 0, 0, 46, (1, 1, 0.94), 1)
    p.oval(0, 0, 15, 15, rgb("#FFFCEB"))
    return surface


def omen():
    """Night that spreads around the wheel, with every beat farther."""
    surface, c = canvas(1024, 1024)
    paint = cairo.RadialGradient(512, 512, 0, 512, 512, 512)
    for at, tone, alpha in ((0, "#FFD98A", 1), (0.05, "#E0708A", 1), (0.13, "#5A2A8E", 1), (0.26, "#251862", 1),
                            (0.5, "#120D3C", 0.98), (0.78, "#0B0928", 0.9), (1, "#0B0928", 0)):
        paint.add_color_stop_rgba(at, *rgb(tone), alpha)
    c.set_source(paint)
    c.paint()
    beams(c, 512, 512, 460, rgb("#8A5AE0"), 0.5, 24, 3)
    dust(c, 512, 512, 120, "#FFE9B0", 6, 90, 430)
    return surface


# Near the portrait, far from it, the edge, and rays behind the rarest.
METALS = (("#B9714A", "#3B2220", "#D79A6C", None), ("#7C90BC", "#2B3654", "#BECBE2", None),
          ("#C08A2C", "#5E3C18", "#FFE09A", "#FFE9A0"), ("#8A54C4", "#33195E", "#D9B4F8", "#E2BEFF"))


def plaque(near, far, edge, shine):
    surface, c = canvas(480, 90, 2)
    box(c, 0, 3, 480, 87, 9)
    fill(c, INK, 0.75)
    box(c, 0, 0, 480, 87, 9)
    c.save()
    c.clip()
    paint = cairo.LinearGradient(0, 0, 330, 70)
    paint.add_color_stop_rgb(0, *rgb(near))
    paint.add_color_stop_rgb(1, *rgb(far))
    c.set_source(paint)
    c.paint()
    if shine:
        beams(c, 46, 44, 380, rgb(shine), 0.5, 20, 3)
    c.rectangle(0, 44, 480, 46)
    fill(c, slope((*INK, 0), (*INK, 0.34), 44, 88))
    c.restore()
    box(c, 1, 1, 478, 85, 8)
    stroke(c, rgb(edge), 1.8, 0.9)
    return surface


def jobs():
    return dict.fromkeys(("movie", "wheels", "plaques", *LIGHTS))


def make(out, name, _):
    if name in LIGHTS:
        return save_photo(full_screen(birth_light(name)), out / f"pictures/birth/{name}.png")
    if name == "plaques":
        for number, metal in enumerate(METALS):
            save(plaque(*metal), out / f"pictures/birth/plaque_{number}.png", twice=True)
        return None
    if name == "wheels":
        save(birth_ring(), out / "pictures/birth/ring.png", twice=True)
        save(wheel(), out / "pictures/birth/wheel.png", twice=True)
        return save(omen(), out / "pictures/birth/omen.png")
    for name, draw in PICTURES.items():
        save(draw(), out / FOLDER / f"{name}.png")
    for name, how in THINGS.items():
        save(thing(*how), out / f"pictures/birth/{name}.png")
    save(somebody(), out / "pictures/birth/somebody.png", twice=True)
    save(altar(), out / "pictures/birth/altar.png", twice=True)
    (out / FOLDER / "birth.bytes").write_text(json.dumps({"clips": clips()}) + "\n")
