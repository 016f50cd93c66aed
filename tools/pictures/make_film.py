"""Draws the opening film: the movie "Lwf/opening/opening" with the clip "opening"."""
import random

from hero import HEROES, sitter
from lights import light, write_movie
from make_scenes import peace, red_night
from make_title import falling, logo, petal, shine
from palette import CREAM, INK, SERIF, WHITE, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, mist
from scenery import gradient, moon, pagoda, stars
from shapes import canvas, fill, save, slope, text
from suns import sunburst

FOLDER = "bundles/Lwf/opening"
# The four of the title: their names, the two tones behind them, and the side from which they come.
CAST = (("ハヤテ", "#2E6FD0", "#123070", -1), ("ミドリ", "#4FA36B", "#14502E", 1),
        ("シオン", "#9B5DE5", "#3A1E72", -1), ("アカネ", "#E2503F", "#6E1420", 1))
TALE, NIGHT, HERO, LAST = 126, 78, 54, 228  # frames of each scene


def moonlit(c):
    gradient(c, ((0, "#0E1440"), (0.45, "#2E3484"), (0.75, "#7A5AA6"), (1, "#E79A9A")))
    stars(c, 240, 420, 9)
    moon(c, 640, 250, 210)
    for x, y, rx, alpha in ((120, 430, 340, 0.6), (900, 420, 320, 0.6), (512, 500, 620, 0.7)):
        mist(c, x, y, rx, 40, rgb("#E9D0F0"), alpha)
    pagoda(c, 930, 600, 150, 4, rgb("#1A1C4C"), rgb("#FFD98A"))
    pagoda(c, 90, 600, 116, 4, rgb("#1A1C4C"), rgb("#FFD98A"))


def burst(above, below):
    """Rays around the hero."""
    def draw(c):
        c.rectangle(0, 0, WIDE, HIGH)
        fill(c, slope(rgb(above), rgb(below), 0, HIGH))
        sunburst(c, 512, 330, 760, 24, WHITE, 0.13)
    return draw


def charging(hero):
    """At a quarter less than its full size."""
    surface, c = canvas(700, 675)
    c.translate(125, 0)
    c.scale(0.75, 0.75)
    figure = sitter(hero)
    figure.draw(c, figure.bold, "all")
    return surface


def words(line, size, color=CREAM):
    surface, c = canvas(900, round(size * 1.5))
    text(c, line, 450, size * 0.75, size, color, 0.5, True, SERIF, edge=INK)
    return surface


def pictures(folder):
    grounds = {"town": peace, "red": red_night, "moon": moonlit,
               **{f"burst{at}": burst(above, below) for at, (_, above, below, _) in enumerate(CAST)}}
    for name, draw in grounds.items():
        save_photo(full_screen(draw), folder / f"{name}.png")
    for at, hero in enumerate(HEROES):
        save(charging(hero), folder / f"hero{at}.png")
        save(words(CAST[at][0], 84), folder / f"name{at}.png")
    save(words("八つの灯が、夜を守る町。", 46), folder / "tale0.png")
    save(words("月が、赤く染まる。", 52, rgb("#FFD0B0")), folder / "tale1.png")
    save(logo(), folder / "logo.png")
    save(petal(), folder / "blossom.png")
    save(shine(), folder / "shine.png")


def part(picture, first, length, keys, **how):
    """Keys are counted from the scene's first frame."""
    return {"picture": f"{picture}.png", "from": first, "to": first + length - 1, **how,
            "keys": {str(first + frame): look for frame, look in keys.items()}}


def ground(picture, first, length, start, end):
    """Drawn at twice its size."""
    return part(picture, first, length, {0: {"scale": start / 2}, length - 1: {"scale": end / 2}})


def cover(color, keys):
    return {"rect": [-WIDE, -HIGH, 2 * WIDE, 2 * HIGH], "color": color,
            "keys": {str(frame): {"alpha": alpha} for frame, alpha in sorted(keys.items())}}


def opening():
    parts, white = [], {1: 0}

    def cut(frame):
        """A flash from one scene to the next."""
        white.update({frame - 4: 0, frame: 0.9, frame + 9: 0})

    def line(picture, first, length):
        parts.append(part(picture, first + 14, length - 18, {
            0: {"at": [0, 196], "alpha": 0}, 14: {"at": [0, 186], "alpha": 1}, length - 28: {"alpha": 1},
            length - 19: {"alpha": 0}}))

    now = 1
    parts.append(ground("town", now, TALE, 1.22, 1.04))
    line("tale0", now, TALE)
    now += TALE
    cut(now)
    parts.append(ground("red", now, NIGHT, 1.04, 1.3))
    line("tale1", now, NIGHT)
    now += NIGHT
    for at, (_, _, _, side) in enumerate(CAST):
        cut(now)
        parts.append(ground(f"burst{at}", now, HERO, 1.1, 1.35))
        parts.append(part(f"hero{at}", now, HERO, {
            0: {"at": [side * 760, 96], "scale": 1.25}, 9: {"at": [side * 150, 96]}, HERO - 1: {"at": [side * 112, 96]}}))
        parts.append(part(f"name{at}", now, HERO, {
            0: {"at": [-side * 900, 170], "rotation": -6}, 11: {"at": [-side * 270, 170]},
            HERO - 1: {"at": [-side * 292, 170]}}))
        now += HERO
    cut(now)
    parts.append(ground("moon", now, LAST, 1.12, 1.02))
    strike = now + 40
    parts.append(part("hero0", now, LAST, {
        0: {"at": [60, 420], "rotation": 11, "scale": 1.05}, 30: {"at": [60, 110]}, 84: {"at": [60, 104]},
        100: {"at": [60, 150], "alpha": 0}}))
    parts.append(light("crescent", "#BFE4FF", {strike: (-20, 40, [0.4, 0.4], 0), strike + 5: (0, 30, [2.6, 2.6], 1),
                                                strike + 20: (14, 26, [2.9, 2.9], 0)}, **{"from": strike, "to": strike + 20}))
    title = now + 92
    white.update({title - 5: 0, title: 0.95, title + 16: 0})
    parts.append(part("shine", title, LAST - 92, {
        0: {"at": [0, -10], "scale": [3, 1], "alpha": 0}, 20: {"alpha": 0.7}, 70: {"scale": [3.6, 1.3], "alpha": 0.4},
        LAST - 93: {"alpha": 0.6}}, blend="add"))
    parts.append(part("logo", title, LAST - 92, {
        0: {"at": [0, -10], "scale": 1.7, "alpha": 0}, 9: {"scale": 1, "alpha": 1}, LAST - 93: {"scale": 1.06}}))
    end = now + LAST - 1
    dice = random.Random(7)
    clips = {f"leaf{at}": falling(dice) for at in range(14)}
    for clip in clips.values():
        clip["parts"][0]["picture"] = "blossom.png"
    parts += [{"clip": clip, "from": 1, "to": TALE} for clip in clips]
    parts += [{"clip": clip, "name": f"{clip}_late", "from": now, "to": end} for clip in clips]
    parts.append(cover("#FFFFFF", white))
    parts.append(cover("#000000", {1: 1, 24: 0, end - 24: 0, end: 1}))
    clips["opening"] = {"frames": end, "actions": {str(end): "stop"}, "parts": parts}
    return clips


def jobs():
    return {"film": None}


def make(out, *_):
    folder = out / FOLDER
    folder.mkdir(parents=True, exist_ok=True)
    pictures(folder)
    write_movie(folder, "opening", opening())
