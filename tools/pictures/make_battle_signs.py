"""Makes the movies that lie over a whole battle: how it begins and ends, its rounds, the bands of skills, those who
fall. The upper left corner of the screen is at [0, 0], its lower right one at [1024, 576]."""
import math
import random

import cairo

from lights import light, write_movie
from make_lettering import FURTHER_IN, lettering
from palette import GOLD, GOLD_DEEP, GOLD_PALE, NIGHT, WHITE, dark, light as lighter, rgb
from shapes import canvas, fill, save, slope, stroke
from suns import sunburst

EFFECTS = "bundles/BattleImages/Effects"
WIDE, HIGH = 1024, 576
MIDDLE = [WIDE / 2, HIGH / 2]
HAPPY = (rgb("#FFFDF0"), rgb("#F0A832")), ((26, rgb("#4A0E1C")), (9, rgb("#FFF6D2")))
SAD = (rgb("#E6EBFA"), rgb("#8C98CC")), ((24, rgb("#070A1C")), (8, rgb("#3C4684")))
ROUND = (rgb("#FFFDF4"), rgb("#C8AC84")), ((13, rgb("#241A48")), (5, rgb("#FFF8E6")))


# Movies show pictures pixel by pixel; these are drawn larger than they appear.
SHARP = {"words.png": 0.5, "above.png": 0.5, "paper.png": 0.5, "own.png": 2 / 3, "enemy.png": 2 / 3}


def sign(file, keys, **how):
    size = SHARP.get(file, 1)
    def sized(scale):
        return [part * size for part in scale] if isinstance(scale, list) else scale * size
    return {"picture": file, "scale": size, **how,
            "keys": {str(at): {**key, "scale": sized(key["scale"])} if "scale" in key else key
                     for at, key in keys.items()}}


def stamped(file, at, frame, size=1.0, last=None):
    """Comes down large and stays."""
    keys = {frame: {"at": at, "scale": size * 2.4, "alpha": 0}, frame + 5: {"scale": size * 0.94, "alpha": 1},
            frame + 8: {"scale": size}}
    if last:
        keys |= {last - 8: {"alpha": 1}, last: {"alpha": 0, "scale": size * 1.06}}
    return sign(file, keys, **{"from": frame})


def cover(tone, alpha):
    keys = {1: {"alpha": 0}, 6: {"alpha": alpha}}
    return {"rect": [-400, -200, 1824, 976], "colors": [tone] * 4, "keys": {str(at): key for at, key in keys.items()}}


def rays():
    surface, c = canvas(640, 640)
    shade = cairo.RadialGradient(320, 320, 40, 320, 320, 320)
    shade.add_color_stop_rgba(0, *rgb("#FFE08A"), 0.9)
    shade.add_color_stop_rgba(1, *rgb("#F2B24E"), 0.35)
    sunburst(c, 320, 320, 320, 20, shade)
    return surface


def fan():
    """Vermilion paper on golden ribs; it opens over 160 degrees."""
    surface, c = canvas(760, 420, 1.5)
    c.translate(380, 384)
    first, last = math.radians(192), math.radians(348)
    c.new_path()
    c.arc(0, 0, 366, first, last)
    c.arc_negative(0, 0, 104, last, first)
    c.close_path()
    c.set_source(slope(rgb("#D9584A"), rgb("#8C2530"), -366, 0))
    c.fill_preserve()
    stroke(c, dark(rgb("#8C2530"), 0.5), 3)
    c.save()
    c.arc(0, 0, 362, first, last)
    c.arc_negative(0, 0, 106, last, first)
    c.clip()
    c.arc(0, -230, 92, 0, 7)
    fill(c, slope(rgb("#FFF0B0"), rgb("#E8A23A"), -322, -138), 0.9)
    c.restore()
    for i in range(13):
        turn = first + (last - first) * i / 12
        c.move_to(104 * math.cos(turn), 104 * math.sin(turn))
        c.line_to(364 * math.cos(turn), 364 * math.sin(turn))
        stroke(c, GOLD_PALE, 1.6, 0.7)
        c.set_line_cap(cairo.LINE_CAP_ROUND)
        for wide, tone in ((12, rgb("#4A1A1C")), (8, rgb("#EDBE6A"))):
            c.move_to(0, 0)
            c.line_to(122 * math.cos(turn), 122 * math.sin(turn))
            stroke(c, tone, wide)
    c.arc(0, 0, 362, first, last)
    stroke(c, GOLD, 8)
    c.arc(0, 0, 13, 0, 7)
    c.set_source_rgb(*GOLD)
    c.fill_preserve()
    stroke(c, rgb("#4A1A1C"), 4)
    return surface


def paper():
    surface, c = canvas(12, 8, 2)
    c.rectangle(1, 1, 10, 6)
    fill(c, WHITE)
    return surface


def brush(tone, wide=900, high=200, seed=3, glossy=0.0):
    """One dry stroke from left to right."""
    surface, c = canvas(wide, high)
    dice = random.Random(seed)
    lines = high // 3
    for i in range(lines):
        part = (i + 0.5) / lines
        bulge = math.sin(part * math.pi) ** 0.9
        soft = min(1, 0.12 + 2.6 * math.sin(part * math.pi) ** 1.5 * dice.uniform(0.55, 1))
        start = wide * (0.02 + 0.34 * (1 - bulge)) + dice.uniform(0, 60)
        end = wide * (0.98 - 0.24 * (1 - bulge)) - dice.uniform(0, 180)
        across = cairo.LinearGradient(start, 0, end, 0)
        shade = lighter(tone, glossy * dice.uniform(0, 1))
        for at, alpha in ((0, 0), (0.05, 0.95), (0.6, 0.95), (0.85, dice.uniform(0.3, 0.9)), (1, 0)):
            across.add_color_stop_rgba(at, *shade, alpha * soft)
        c.rectangle(start, part * high - 2.2, end - start, 4.4)
        c.set_source(across)
        c.fill()
    return surface


def band(high=176):
    """Lacquer between two golden lines; it fades towards the sides."""
    surface, c = canvas(WIDE, high)
    c.push_group()
    c.rectangle(0, 0, WIDE, high)
    fill(c, slope(NIGHT, rgb("#140F30"), 0, high), 0.93)
    c.save()
    c.rectangle(0, 6, WIDE, high - 12)
    c.clip()
    for row in range(high // 9 + 2):
        for column in range(WIDE // 36 + 2):
            for r in (17, 11, 5):
                c.new_path()
                c.arc(column * 36 + row % 2 * 18, row * 9 + 8, r, math.pi, 2 * math.pi)
                stroke(c, GOLD, 0.8, 0.18)
    c.restore()
    for y, thick in ((1.5, 3), (7, 1), (high - 7, 1), (high - 1.5, 3)):
        c.move_to(0, y)
        c.line_to(WIDE, y)
        stroke(c, GOLD, thick)
    c.pop_group_to_source()
    sides = cairo.LinearGradient(0, 0, WIDE, 0)
    for at, alpha in ((0, 0.35), (0.2, 1), (0.8, 1), (1, 0.35)):
        sides.add_color_stop_rgba(at, 0, 0, 0, alpha)
    c.mask(sides)
    return surface


def obi(tone):
    """A narrow ribbon at the screen's side."""
    surface, c = canvas(56, 348, 1.5)
    c.new_path()
    for x, y in ((28, 8), (56, 0), (56, 330), (28, 348), (0, 330), (0, 0)):
        c.line_to(x, y)
    c.close_path()
    c.set_source(slope(lighter(tone, 0.14), dark(tone, 0.4), 0, 348))
    c.fill_preserve()
    stroke(c, GOLD_DEEP, 4)
    for x in (6, 50):
        c.move_to(x, 3)
        c.line_to(x, 328)
        stroke(c, GOLD, 1.6)
    return surface


# --- movies

def begin(folder):
    save(band(), folder / "band.png")
    save(lettering("いざ尋常に", 44, *ROUND), folder / "above.png", twice=True)
    save(lettering("勝負！", 112, *HAPPY), folder / "words.png", twice=True)
    parts = [sign("band.png", {1: {"at": MIDDLE, "scale": [1.3, 0]}, 6: {"scale": [1.3, 1.15]}, 50: {"alpha": 1},
                               58: {"scale": [1.3, 0], "alpha": 0}}),
             sign("above.png", {6: {"at": [180, 288], "alpha": 0}, 12: {"at": [232, 288], "alpha": 1},
                                46: {"at": [244, 288], "alpha": 1}, 54: {"alpha": 0}}, **{"from": 6}),
             stamped("words.png", [600, 288], 16, last=56),
             light("flash", "#FFD35C", {20: (600, 288, 0.6, 1), 30: (600, 288, 3.4, 0)}, **{"from": 20})]
    return {"start": {"frames": 60, "parts": parts}}


def win(folder):
    save(rays(), folder / "rays.png")
    save(fan(), folder / "fan.png")
    save(paper(), folder / "paper.png")
    save(lettering("勝利", 200, *HAPPY), folder / "words.png", twice=True)
    dice, last = random.Random(8), 90
    parts = [cover("#2A1030", 0.45),
             sign("rays.png", {1: {"at": [512, 330], "scale": 0.2, "alpha": 0, "rotation": 0},
                               10: {"scale": 2.4, "alpha": 0.55}, last: {"rotation": 24}}),
             sign("fan.png", {4: {"at": [512, 420], "scale": [0.05, 0.3], "alpha": 0},
                              12: {"scale": [0.7, 0.69], "alpha": 1}, 15: {"scale": 0.645}, 18: {"scale": 0.66}},
                  pivot=[0.5, 0.914], **{"from": 4}),
             stamped("words.png", [512, 258], 14)]
    for x, y, size, at in ((250, 150, 1, 20), (785, 128, 1.3, 26), (212, 356, 0.9, 32), (812, 350, 0.9, 38)):
        parts.append(light("star", "#FFF6D8", {at: (x, y, 0.1, 0), at + 6: (x, y, size, 1),
                                               at + 22: (x, y, size * 0.5, 0.5), last: (x, y, size, 1)},
                           **{"from": at}))
    for i in range(60):
        x, at, drift = dice.uniform(-20, WIDE + 20), 8 + i // 3, dice.uniform(-50, 50)
        parts.append(sign("paper.png", {at: {"at": [round(x), -20], "rotation": dice.randint(0, 90)},
                                        last: {"at": [round(x + drift), dice.randint(60, 600)],
                                               "rotation": dice.randint(200, 700)}},
                          color=dice.choice(("#FFFFFF", "#F2C14E", "#E8563F", "#F58CB4")), **{"from": at}))
    return {"_mcmain_win_anime": {"frames": last, "parts": parts}}


def lose(folder):
    save(brush(rgb("#05060F")), folder / "stroke.png")
    save(lettering("敗北", 180, *SAD), folder / "words.png", twice=True)
    dice, last = random.Random(3), 62
    parts = [cover("#0A0E30", 0.6),
             sign("stroke.png", {4: {"at": [30, 284], "scale": [0.05, 1.05], "alpha": 0.9},
                                 14: {"scale": [1.06, 1.05]}}, pivot=[0, 0.5], **{"from": 4}),
             sign("words.png", {14: {"at": [512, 262], "alpha": 0}, 26: {"at": [512, 284], "alpha": 1}},
                  **{"from": 14})]
    for i in range(30):
        x, y, at = dice.uniform(180, 880), dice.uniform(240, 560), 10 + i % 12
        parts.append(light("ball", "#FF9A4C", {at: (x, y, 0.05, 0), at + 6: (x + 6, y - 30, 0.14, 1),
                                               last: (x + dice.uniform(-40, 40), y - 190, 0.04, 0.2)},
                           **{"from": at}))
    return {"win_anime": {"frames": last, "parts": parts}}


def turn(folder):
    save(band(), folder / "band.png")
    save(lettering("刻目", 104, *ROUND), folder / "words.png", twice=True)
    return {"round_start_mc": {"frames": 120, "parts": [
                sign("band.png", {1: {"at": MIDDLE, "scale": [1.3, 0]}, 5: {"scale": [1.3, 1.08]}, 8: {"scale": [1.3, 1]}}),
                light("streak", "#FFD35C", {2: (1100, 201, [1.4, 0.2], 0), 10: (512, 201, [3, 0.25], 0.9),
                                            22: (-300, 201, [1.4, 0.2], 0)})]},
            "round_start_text_mc": {"frames": 120, "parts": [
                sign("words.png", {1: {"at": [610, 281], "alpha": 0}, 5: {"at": [578, 281], "alpha": 1},
                                   8: {"at": [582, 281]}})]}}


def names(folder):
    """One's own from below on the left, the enemies' from above on the right."""
    save(obi(rgb("#2C4FB0")), folder / "own.png")
    save(obi(rgb("#B03038")), folder / "enemy.png")

    def ribbon(file, x, away, there, turn):
        return {"frames": 44, "parts": [sign(file, {1: {"at": [x, away], "rotation": turn}, 6: {"at": [x, there]},
                                                    35: {"at": [x, there], "alpha": 1},
                                                    41: {"at": [x, away], "alpha": 0}})]}
    there = 164 + FURTHER_IN  # clear of the panels below and the buttons above
    return {"player_skill": ribbon("own.png", 20, 200, -there, 180),
            "enemy_skill": ribbon("enemy.png", -20, -200, there, 0)}


def lines(dice, tone, count, frames):
    """Rushing past behind a portrait."""
    parts = []
    for _ in range(count):
        y, at, size = dice.uniform(20, 556), dice.randint(1, frames - 14), dice.uniform(0.8, 2)
        high = dice.uniform(0.2, 0.7)
        parts.append(light("streak", tone, {at: (1300, y, [size, high], 0), at + 4: (800, y, [size, high], 0.8),
                                            at + 12: (-300, y, [size, high], 0.1)}, **{"from": at, "to": at + 12}))
    return parts


def cut_in(folder):
    save(brush(rgb("#1C1440"), 640, 170, 5, 0.12), folder / "stroke.png")
    bar = {"colors": ["#0A0C1A"] * 4}
    edges = []
    for far, near in ((-120, -40), (656, 556)):
        edges.append({"rect": [-400, 0, 1824, 84], **bar, "keys": {"1": {"at": [0, far]}, "7": {"at": [0, near]}}})
    for far, near in ((-36, 44), (656, 554)):
        edges.append({"rect": [-400, 0, 1824, 3], "colors": ["#F2C14E"] * 4,
                      "keys": {"1": {"at": [0, far]}, "7": {"at": [0, near]}}})
    stroke_ = sign("stroke.png", {8: {"at": [20, 266], "scale": [0.05, 1.2], "alpha": 1}, 15: {"scale": [1.3, 1.2]}},
                   pivot=[0, 0.5], **{"from": 8})
    return {"speciall_skill_effect_fude_anime": {"frames": 90, "parts": edges + [stroke_]},
            "speciall_skill_effect_thunder_white": {"frames": 60, "parts": [
                light("bolt", "#FFFFFF", {at: (x, 200, 1.6, 0, {"rotation": lean}), at + 1: (x, 200, 1.7, 1),
                                          at + 3: (x, 200, 1.7, 0.3), at + 4: (x, 200, 1.7, 0.9),
                                          at + 8: (x, 200, 1.7, 0)}, **{"from": at, "to": at + 8})
                for at, x, lean in ((1, 690, 10), (5, 900, -14), (14, 600, 24), (24, 820, 4), (36, 940, -20))]}}


def cut_in_of(kind):
    tone = ("#4C6CFF", "#FF7A4C", "#4CC0FF", "#6CE08A", "#FFD04C", "#C08CFF")[kind % 6]

    def draw(folder):
        save(brush(WHITE, 900, 300, 9), folder / "stroke.png")
        dice = random.Random(kind)
        back = sign("stroke.png", {1: {"at": [1060, 288], "scale": [-0.05, 1.3], "alpha": 0.6},
                                   9: {"scale": [-1.25, 1.3]}, 76: {"alpha": 0.45}}, color=tone, pivot=[0, 0.5])
        glow_ = light("ball", tone, {1: (770, 288, 1, 0), 12: (770, 288, 5.5, 0.8), 90: (770, 288, 6, 0.6)})
        fly = []
        for i in range(26):
            x, y, at = dice.uniform(560, 1010), dice.uniform(140, 560), 1 + i
            fly.append(light("star", tone, {at: (x, y, 0.1, 0), at + 5: (x - 10, y - 40, 0.7, 1),
                                            at + 22: (x - 30, y - 190, 0.2, 0)}, **{"from": at, "to": at + 22}))
        return {"speciall_skill_fude": {"frames": 90, "parts": [back, glow_] + lines(dice, tone, 60, 88)},
                "speciall_skill_effect_spark_anime": {"frames": 60, "parts": fly}}
    return draw


def knocked_out(folder):
    """The portrait slides in between 88 and 488; seven movies lie over it."""
    save(brush(rgb("#05060F"), 640, 170, 6), folder / "stroke.png")
    save(lettering("戦闘不能", 84, *SAD), folder / "words.png", twice=True)
    dice, last = random.Random(2), 94
    clips = {"knockedout_bg_mc": [
        {"rect": [-400, -200, 1824, 400], "colors": ["#3A2A66", "#3A2A66", "#140F30", "#140F30"],
         "keys": {"1": {"at": [0, 288], "scale": [1, 0]}, "8": {"scale": [1, 1]}, "86": {"alpha": 0.95},
                  "94": {"alpha": 0}}}] + lines(dice, "#6C6CC0", 18, last - 2)}
    for number, y in ((1, 88), (2, 488)):
        clips[f"knockedout_line{number}_mc"] = [
            {"rect": [-400, -2, 1824, 4], "colors": ["#F2C14E"] * 4,
             "keys": {"1": {"at": [0, 288], "alpha": 0}, "8": {"at": [0, y], "alpha": 1}, "86": {"alpha": 1},
                      "94": {"alpha": 0}}}]
        clips[f"knockedout_blur{number}_mc"] = [
            light("streak", "#B4BBDD", {14: (1200, y + 90 * (3 - 2 * number), [4, 0.6], 0),
                                        20: (600, y + 90 * (3 - 2 * number), [4, 0.6], 0.6),
                                        34: (-400, y + 90 * (3 - 2 * number), [3, 0.2], 0)}, **{"from": 14})]
        clips[f"knockedout_effect{number}_mc"] = [
            light("orb", "#9FD8FF", {at: (x, 470, 0.1, 0), at + 10: (x + 12, 400, 0.4, 0.9),
                                     at + 46: (x - 16, 130, 0.1, 0)}, **{"from": at})
            for at, x in ((22 + 4 * i, dice.uniform(620, 980)) for i in range(6))]
    clips["knockedout_text_mc"] = [
        sign("stroke.png", {24: {"at": [20, 300], "scale": [0.05, 1], "alpha": 1}, 32: {"scale": [1, 1]},
                            86: {"alpha": 1}, 94: {"alpha": 0}}, pivot=[0, 0.5], **{"from": 24}),
        stamped("words.png", [300, 300], 30, last=93)]
    return {name: {"frames": last + 2, "parts": parts} for name, parts in clips.items()}


SIGNS = {"battle_start": begin, "win": win, "lose": lose, "round_start": turn, "skill_obi": names,
         "special_skill_main": cut_in, "kockout": knocked_out, **{f"special_skill{i}": cut_in_of(i) for i in range(6)}}


def jobs():
    return dict.fromkeys(SIGNS)


def make(out, name, _):
    folder = out / EFFECTS / name
    write_movie(folder, name, SIGNS[name](folder))
