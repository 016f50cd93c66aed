"""Draws what the title and the loading screens show."""
import json
import math
import random

import cairo

import marks
from figure import HEIGHT, WIDTH, Figure
from furnishings import gate as shrine_gate
from hero import HEROES, sitter
from motifs import lantern, stone_lantern
from palette import GOLD, MIST, SANS, SHADE, dark, light, rgb
from scenery import HIGH, NIGHT, WIDE, blossoms, cloud, gradient, hill, moon, pagoda, ridge, stars, town
from shapes import Pen, box, canvas, glow, save, slope, write
from stills import portrait
from things import bell, crystal, fan, leaf, ore, potion, purse, scroll

TITLE, LOADING, TIPS = "bundles/Lwf/title", "pictures/loading", "bundles/LoadingTips/Images/Raw"


def dusk():
    surface, c = canvas(WIDE, HIGH, 2)
    gradient(c, ((0, "#141A3A"), (0.28, "#33306A"), (0.5, "#7A4480"), (0.68, "#C9697A"), (0.8, "#F2A66F"),
                 (1, "#F7C98B")))
    stars(c, 150, 260, 4)
    moon(c, 512, 196, 132)
    ridge(c, 436, 150, "#8B5A86", 12)
    ridge(c, 456, 84, "#5B4274", 30)
    lit = rgb("#FFD98A")
    pagoda(c, 168, 452, 108, 5, rgb("#3A2F5C"), lit)
    pagoda(c, 890, 456, 70, 3, rgb("#3A2F5C"), lit)
    town(c, 462, 5, rgb("#352C56"), lit)
    # A hill in front carries the heroes.
    hill(c, 496, (260, 446, 760, 446), 500, 450, "#2C3357", "#10152A")
    return surface


def standing(hero, scale):
    reach = 60  # of a blade, or long hair, on either side
    surface, c = canvas(round(WIDTH * scale) + 2 * reach, round(HEIGHT * scale), 2)
    c.translate(reach, 0)
    c.scale(scale, scale)
    Figure(c, hero, {"face": "joy" if hero.style == "tail" else "normal"}).draw()
    return surface


def logo(scale=1):
    wide, high = 680, 190
    surface, c = canvas(wide, high, scale)
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    for letter, spread in (("KORVATH", 0),):
        for width, color, alpha in ((22, rgb("#1A1636"), 0.55), (14, rgb("#2A1F4A"), 1), (5, rgb("#FFF4D0"), 1)):
            write(c, letter, wide / 2, 118, 118)
            c.set_source_rgba(*color, alpha)
            c.set_line_width(width)
            c.stroke()
        write(c, letter, wide / 2, 118, 118)
        paint = cairo.LinearGradient(0, 26, 0, 122)
        for at, color in ((0, "#FFF6CF"), (0.45, "#F6CC5C"), (0.52, "#D78F2C"), (1, "#F9D777")):
            paint.add_color_stop_rgb(at, *rgb(color))
        c.set_source(paint)
        c.fill()
    box(c, 150, 138, wide - 300, 38, 19)
    c.set_source_rgba(*rgb("#1E1A3C"), 0.88)
    c.fill_preserve()
    c.set_source_rgb(*rgb("#F6CC5C"))
    c.set_line_width(2)
    c.stroke()
    write(c, "英傑と灯火の町", wide / 2, 165, 23)
    c.set_source_rgb(*rgb("#FFF4D0"))
    c.fill()
    return surface


def petal(scale=1):
    surface, c = canvas(28, 28, scale)
    Pen(c).shape([[14, 3], (22, 9), (20, 20), [14, 25], (8, 20), (6, 9)], rgb("#FFC4D6"), outline=0.2, line=1)
    return surface


def shine():
    surface, c = canvas(240, 240)
    glow(c, 120, 120, 120, (1, 0.95, 0.8), 0.9)
    return surface


def movie(out, name, frames, parts, clips=None, actions=None):
    """Positions are measured from the middle of the picture, to the right and down."""
    content = {"frames": frames, "clips": clips or {}, "actions": actions or {}, "parts": parts}
    (out / TITLE / f"{name}.bytes").write_text(json.dumps(content, indent=1) + "\n")


def falling(dice):
    """A petal on its way, at any place of it in the beginning."""
    frames, start = dice.randint(260, 460), dice.random()
    x, drift, size = dice.uniform(-560, 420), dice.uniform(60, 190), dice.uniform(0.5, 1.1)
    keys, steps = {}, 10
    top = max(1, round((1 - start) * frames))  # the frame at which it begins anew above the picture

    def pose(part):
        sway = 22 * math.sin(part * 4 * math.pi)
        return {"at": [round(x + drift * part + sway, 1), round(-310 + 620 * part, 1)],
                "rotation": round(part * 540)}

    for step in range(steps + 1):
        frame = 1 + round(step * (frames - 1) / steps)
        keys[frame] = pose((start + frame / frames) % 1)
    if top < frames:
        keys[top], keys[top + 1] = pose(1), pose(0)
    keys = {str(frame): keys[frame] for frame in sorted(keys)}
    return {"frames": frames, "parts": [{"picture": "petal.png", "scale": round(size, 2), "alpha": 0.9, "keys": keys}]}


def title(out):
    """What has outlines is drawn twice as large as it is shown."""
    save(dusk(), out / TITLE / "dusk.png")
    save(cloud(520, 120, 1), out / TITLE / "cloud1.png")
    save(cloud(420, 90, 2), out / TITLE / "cloud2.png")
    for hero in HEROES:
        save(standing(hero, 0.36), out / TITLE / f"{hero.style}.png")
    save(logo(2), out / TITLE / "logo.png")
    save(petal(2), out / TITLE / "petal.png")
    save(shine(), out / TITLE / "shine.png")

    drift = [("cloud1.png", -700, 800, -120), ("cloud2.png", -300, 1200, -20), ("cloud1.png", 160, 1660, -170)]
    movie(out, "back", 2700, [{"picture": "dusk.png", "scale": 0.5}] + [
        {"picture": name, "keys": {"1": {"at": [x, y]}, "2700": {"at": [to - 700, y]}}} for name, x, to, y in drift])

    places = {"bob": (-262, 84), "long": (262, 88), "tail": (-92, 92), "spiky": (98, 92)}
    clips = {}
    for i, name in enumerate(places):
        frames = 84 + 9 * i
        breath = {"1": {}, str(frames // 2): {"scale": [0.5, 0.506]}, str(frames): {"scale": 0.5}}
        clips[name] = {"frames": frames, "parts": [
            {"picture": f"{name}.png", "pivot": [0.5, 0.95], "scale": 0.5, "keys": breath}]}
    movie(out, "center", 1, [{"clip": name, "at": [x, y + 105]} for name, (x, y) in places.items()], clips)

    # The name comes first, out of the dark; then the light before it breathes.
    dim, bright = {"scale": [3, 0.9], "alpha": 0.12}, {"scale": [3.3, 1.05], "alpha": 0.34}
    movie(out, "front", 160, [
        {"picture": "shine.png", "blend": "add", "at": [0, -190], "keys": {
            "1": {"scale": [0.4, 0.3], "alpha": 0}, "10": {}, "41": dim, "101": bright, "160": dim}},
        {"picture": "logo.png", "at": [0, -186], "keys": {
            "1": {"scale": 0.54, "alpha": 0}, "10": {}, "36": {"scale": 0.5, "alpha": 1}}}],
        actions={"160": "go to 41"})

    dice = random.Random(3)
    clips = {f"petal{i}": falling(dice) for i in range(18)}
    for clip in clips.values():
        clip["parts"][0]["scale"] = round(clip["parts"][0]["scale"] / 2, 3)
    movie(out, "petal", 1, [{"clip": name} for name in clips], clips)


# --- behind the loading bars

def departure():
    surface, c = canvas(WIDE, HIGH, 2)
    gradient(c, ((0, "#3F8FD0"), (0.55, "#A9DCEF"), (0.8, "#F6F1D8")))
    glow(c, 300, 120, 420, (1, 1, 0.9), 0.55)
    ridge(c, 430, 150, "#8FB6D6", 12)
    ridge(c, 462, 90, "#6FA08F", 30)
    pagoda(c, 372, 470, 96, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    hill(c, 470, (300, 430, 640, 500), 452, 440, "#8CC474", "#4E8B57")
    Pen(c).shape([[70, 500], (92, 380), (70, 250), [112, 240], (128, 330), (180, 250), [194, 262], (146, 380),
                  [152, 506]], rgb("#7A4B3E"), line=4)
    for x, y, reach, seed in ((30, 190, 130, 1), (176, 190, 120, 2), (110, 60, 150, 3)):
        blossoms(c, x, y, reach, seed)
    c.save()
    c.translate(520, 18)
    c.scale(0.86, 0.86)
    Figure(c, HEROES[0], {"face": "joy"}).draw()
    c.restore()
    dice = random.Random(9)
    for _ in range(40):
        x, y = dice.uniform(0, WIDE), dice.uniform(0, HIGH)
        if x > 620 and y > 60:
            continue
        c.save()
        c.translate(x, y)
        c.rotate(dice.uniform(0, 6))
        size = dice.uniform(0.2, 0.6)
        c.scale(size, size)
        c.set_source_surface(petal(), -14, -14)
        c.paint()
        c.restore()
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    for width, color in ((12, "#2F4A63"), (0, "#FFFFFF")):
        for letter, x, y in (("旅", 356, 132), ("立", 434, 186), ("ち", 506, 236)):
            write(c, letter, x, y, 78)
        c.set_source_rgb(*rgb(color))
        c.set_line_width(width)
        c.stroke() if width else c.fill()
    return surface


def evening(*lamps):
    """The town at rest, behind what has to be read; paper lanterns hang from above."""
    surface, c = canvas(WIDE, HIGH)
    gradient(c, ((0, "#0C1028"), (0.4, "#211C48"), (0.66, "#4E2E56"), (0.84, "#7A4450")))
    stars(c, 130, 330, 9)
    glow(c, 512, 190, 330, rgb("#FFC98A"), 0.4)
    moon(c, 512, 186, 122)
    ridge(c, 430, 90, "#3A2850", 5)
    ridge(c, 452, 50, "#2A2046", 21)
    pagoda(c, 890, 470, 72, 4, rgb("#1D1838"), rgb("#C9A060"))
    town(c, 468, 4, rgb("#1C1836"), rgb("#C9A060"))
    hill(c, 484, (300, 462, 720, 462), 484, 460, "#151A38", "#0A0D20")
    for x, high in lamps:
        c.set_source_rgb(*rgb("#A8793A"))
        c.rectangle(x - 1, 0, 2, high + 8)
        c.fill()
        lantern(Pen(c), x, high - 1, 1.9)
    return surface


def gone_out():
    """The same night after the light has gone: the lamp of the start, unlit, still smoking."""
    surface = evening()
    c = cairo.Context(surface)
    c.set_source_rgba(*SHADE, 0.84)
    c.paint()
    p, body, x, y, size = Pen(c), rgb("#4B4F6B"), 512, 124, 1.15
    p.line([(x, 0), (x, y - 46 * size)], rgb("#5F6797"), 2.5)
    p.line([(x, y + 46 * size), (x, y + 62 * size)], rgb("#5B3440"), 4)
    p.shape([[x - 22 * size, y - 38 * size], (x - 40 * size, y), [x - 22 * size, y + 38 * size],
             [x + 22 * size, y + 38 * size], (x + 40 * size, y), [x + 22 * size, y - 38 * size]], body, line=3.5)
    for rib in range(-2, 3):
        reach = (37 - rib ** 2 * 1.9) * size
        p.line([(x - reach, y + rib * 13 * size), (x + reach, y + rib * 13 * size)], dark(body, 0.3), 2)
    for top, gold in ((-46, -39), (36, 37)):
        p.shape([[x - 23 * size, y + top * size], [x + 23 * size, y + top * size],
                 [x + 23 * size, y + (top + 10) * size], [x - 23 * size, y + (top + 10) * size]],
                rgb("#1B1F3A"), line=2)
        p.line([(x - 23 * size, y + gold * size), (x + 23 * size, y + gold * size)], GOLD, 1.7)
    fading = cairo.LinearGradient(0, 70, 0, 2)
    for at, alpha in ((0, 0.45), (0.5, 0.25), (1, 0)):
        fading.add_color_stop_rgba(at, *MIST, alpha)
    c.set_source(fading)
    c.set_line_cap(cairo.LINE_CAP_ROUND)
    for shift, width in ((14, 4.3), (22, 2.6)):
        c.move_to(x + shift, 70)
        c.curve_to(x + shift - 22, 48, x + shift + 22, 31, x + shift + 2, 4)
        c.set_line_width(width)
        c.stroke()
    return surface


def closed():
    """The town's notice board."""
    surface = evening((68, 84), (956, 84))
    c = cairo.Context(surface)
    p, wood, tiles = Pen(c), rgb("#9A6A4A"), rgb("#4A5590")
    for x in (166, 832):
        p.shape([[x, 480], [x + 26, 480], [x + 26, HIGH + 8], [x, HIGH + 8]], dark(wood, 0.35), line=3)
    p.shape([[132, 92], [892, 92], [892, 500], [132, 500]], wood, line=3)
    for y in range(160, 500, 68):
        c.rectangle(134, y, 756, 1.5)
        c.set_source_rgba(*dark(wood, 0.6), 0.5)
        c.fill()
    p.shape([[148, 24], [876, 24], [934, 90], [90, 90]], tiles, line=3)
    for x in range(-7, 8):
        p.line([[512 + x * 47, 27], [512 + x * 54, 88]], dark(tiles, 0.45), 2)
    for left, right, y in ((140, 884, 14), (84, 940, 84)):
        p.shape([[left, y], [right, y], [right, y + 13], [left, y + 13]], light(tiles, 0.12), line=3)
    return surface


def beginning():
    """The shrine's gate before the moon; eight lamps lead there."""
    surface, c = canvas(WIDE, HIGH)
    gradient(c, ((0, "#10142E"), (0.4, "#2A2F66"), (0.66, "#8A5A8C"), (0.82, "#F0A873")))
    stars(c, 220, 320, 11)
    glow(c, 512, 300, 420, rgb("#FFD9A0"), 0.6)
    moon(c, 512, 282, 116)
    ridge(c, 440, 110, "#6A4B82", 3)
    ridge(c, 470, 60, "#3E3468", 17)
    for x, size in ((150, 84), (866, 64)):
        pagoda(c, x, 474, size, 5, rgb("#2E2756"), rgb("#FFD98A"))
    town(c, 478, 8, rgb("#2A2450"), rgb("#FFD98A"))
    hill(c, 486, (300, 452, 720, 452), 486, 454, "#2C3A5E", "#141A36")
    c.move_to(468, 462)
    c.curve_to(440, 500, 360, 540, 300, HIGH)
    c.line_to(724, HIGH)
    c.curve_to(664, 540, 584, 500, 556, 462)
    c.close_path()
    c.set_source(slope(rgb("#C9A08A"), rgb("#5A4A66"), 462, HIGH))
    c.fill()
    c.save()
    c.translate(512 - 170, 466 - 330)
    c.scale(3.4, 3.45)
    shrine_gate(Pen(c), rgb("#C8463C"))
    c.restore()
    for near in range(4):
        for side in (-1, 1):
            stone_lantern(Pen(c), 512 + side * (176 + near * 88), 480 + near * 10, 1.8 + near * 0.48, by_night=True)
    for x, y, reach, seed in ((-10, 40, 120, 5), (90, -10, 90, 6), (1034, 30, 130, 7), (930, -16, 90, 8)):
        blossoms(c, x, y, reach, seed, rgb("#C79AC4"))
    return surface


# --- a picture for each hint

ELEMENTS = {"水": "#3E8FD0", "金": "#C9A23A", "土": "#A0703F", "火": "#D9503F", "木": "#4FA36B", "陰": "#5B4A8A",
            "陽": "#E8963A", "五行": "#3F6F8F"}


def hammer(p):
    p.shape([[44, 34], [56, 34], [56, 94], [44, 94]], rgb("#8C5A3C"), line=3)
    p.shape([[18, 10], [78, 10], [84, 22], [78, 38], [18, 38]], rgb("#8E9BB0"), line=3)


def lock(p):
    p.line([(30, 52), (30, 28), (50, 12), (70, 28), (70, 52)], dark(rgb("#AEB9C4"), 0.4), 13)
    p.line([(30, 52), (30, 28), (50, 12), (70, 28), (70, 52)], rgb("#AEB9C4"), 8)
    p.shape([[18, 46], [82, 46], [82, 92], [18, 92]], GOLD, line=3)
    p.oval(50, 64, 7, 7, dark(GOLD, 0.7))
    p.line([(50, 64), (50, 78)], dark(GOLD, 0.7), 6)


def speech(p):
    p.shape([(50, 12), (92, 22), (92, 62), (60, 72), [34, 92], (36, 72), (8, 62), (8, 22)], rgb("#F4F7FB"), line=3)
    for x in (30, 50, 70):
        p.oval(x, 42, 5.5, 5.5, rgb("#4A5563"))


def gear(p):
    teeth = []
    for i in range(16):
        angle, far = i * math.pi / 8, 44 if i % 2 else 33
        for turn in (-0.1, 0.1):
            teeth.append([50 + far * math.cos(angle + turn), 50 + far * math.sin(angle + turn)])
    p.shape(teeth, rgb("#8E9BB0"), line=3)
    p.oval(50, 50, 14, 14, NIGHT)


def rest(p):
    p.shape([(60, 8), (28, 20), (14, 52), (32, 84), (66, 92), (88, 74), (58, 68), (42, 46), (46, 24)],
            rgb("#FBDFA6"), line=3)
    for x, y, size in ((66, 40, 26), (82, 20, 17)):
        write(p.c, "z", x, y, size, SANS)
        p.c.set_source_rgb(1, 1, 1)
        p.c.fill()


def house(p):
    c = p.c
    c.save()
    c.translate(50, 96)
    pagoda(c, 0, 0, 74, 3, rgb("#B5493A"), rgb("#FFF0C0"))
    c.restore()


def jewel(p):
    tone = rgb("#9B5DE5")
    p.oval(50, 52, 39, 39, dark(tone, 0.55))
    p.oval(50, 52, 35, 35, tone)
    p.oval(50, 66, 24, 16, light(tone, 0.35), 0.8)
    p.oval(38, 36, 9, 6, (1, 1, 1), 0.9)


def blade(p):
    p.c.save()
    p.c.translate(50, 50)
    p.c.rotate(math.radians(40))
    p.shape([[-6, 14], [6, 14], (7, -30), [0, -52], (-7, -30)], rgb("#DCE6F0"), line=3)
    p.shape([[-17, 12], [17, 12], [17, 20], [-17, 20]], GOLD, line=3)
    p.shape([[-4, 20], [4, 20], [4, 46], [-4, 46]], rgb("#2F5DA8"), line=3)
    p.c.restore()


def boat(p):
    p.line([(50, 10), (50, 70)], rgb("#7A4B2E"), 6)
    p.shape([[54, 14], (84, 36), [82, 60], [54, 60]], rgb("#F4F7FB"), line=3)
    p.shape([[8, 66], [92, 66], (80, 88), (20, 88)], rgb("#A0703F"), line=3)


def one(letters):
    def draw(p):
        p.oval(50, 50, 44, 44, dark(rgb(ELEMENTS[letters]), 0.45))
        p.oval(50, 50, 40, 40, rgb(ELEMENTS[letters]))
        write(p.c, letters, 50, 68 if len(letters) == 1 else 63, 52 if len(letters) == 1 else 36)
        p.c.set_source_rgb(1, 1, 1)
        p.c.fill()
    return draw


def face(which):
    def draw(p):
        p.c.save()
        p.c.set_source_surface(portrait(sitter(HEROES[which]), 100, 1), 0, 0)
        p.c.paint()
        p.c.restore()
    return draw


def job(key):
    def draw(p):
        mark = marks.picture("job", key, 200)
        p.c.scale(0.5, 0.5)
        p.c.set_source_surface(mark, 100 - mark.get_width() / 2, 100 - mark.get_height() / 2)
        p.c.paint()
    return draw


MOTIFS = (
    (house, (1, 11, 19, 20, 21)), (face(3), (2, 13, 14)), (bell, (3, 81, 82, 83, 84, 91)),
    (purse, (4, 32, 87, 88)), (fan, (5, 6)), (scroll, (7, 22, 23, 48, 50, 51, 85, 89)), (gear, (8,)),
    (ore, (9, 25)), (rest, (15, 16, 17, 54, 78)), (crystal, (12, 18, 31)), (hammer, (24, 26, 57)),
    (leaf, (10, 27, 28, 29)), (lock, (33, 34)), (potion, (35, 36, 37)), (speech, (38, 39, 40, 49)), (jewel, (41, 42)),
    (blade, (30, 43, 44, 45, 46, 47, 53, 55, 56, 74, 75, 76, 77, 79, 80)), (boat, (52, 86)),
    (face(0), (90,)), *((job(key), (58 + i, 66 + i)) for i, key in enumerate(marks.JOBS)),
    (one("五行"), (92, 93, 94)), (one("火"), (95,)), (one("水"), (96,)), (one("土"), (97,)), (one("木"), (98,)),
    (one("金"), (99,)), (one("陰"), (100,)), (one("陽"), (101,)),
)


def tips(out):
    assert sorted(number for _, numbers in MOTIFS for number in numbers) == list(range(1, 102))
    for draw, numbers in MOTIFS:
        surface, c = canvas(144, 144)
        c.translate(12, 12)
        c.scale(1.2, 1.2)
        draw(Pen(c))
        for number in numbers:
            save(surface, out / TIPS / f"tips_{number:02}.png")


def loading(out):
    save(departure(), out / LOADING / "pickup_1.png")
    save(beginning(), out / LOADING / "first.png")
    save(evening((104, 62)), out / LOADING / "evening.png")
    save(gone_out(), out / LOADING / "gone_out.png")
    save(closed(), out / LOADING / "closed.png")


JOBS = {"title": title, "loading": loading, "tips": tips}


def jobs():
    return dict.fromkeys(JOBS)


def make(out, name, _):
    JOBS[name](out)
