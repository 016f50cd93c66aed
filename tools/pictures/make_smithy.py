"""Draws what is seen of the smithy's work.

pictures/smithy/
    forge                           behind the falling hammer, 1024 x 576
    fire, anvil, fire_wide, chisel  behind a piece that is to be made or engraved
    stand, stone, seal              behind what is finished, and behind a chosen rune
    hammer_sign                     on the button
bundles/Lwf/forge                   the hammer falls: plain, graded, best; and how well a piece has turned out
"""
import math
import random

import cairo

from lights import light, write_movie
from make_halls import smithy
from palette import GOLD, GOLD_PALE, SERIF, WHITE, dark, rgb
from photos import full_screen, save_photo
from shapes import Pen, box, canvas, fill, glow, save, slope, stroke, text
from suns import rays

STEEL, WOOD = rgb("#7C88A2"), rgb("#8A5232")
BLOW = (28, 84)  # where the hammer strikes, from the middle of the screen


def hall(c, x, y, size):
    """A part of the hall, enlarged, with (x, y) in the upper left corner."""
    c.save()
    c.scale(size, size)
    c.translate(-x, -y)
    smithy(c)
    c.restore()


def framed(c, w, h, draw):
    box(c, 1, 1, w - 2, h - 2, 9)
    c.save()
    c.clip()
    draw()
    c.restore()
    box(c, 1, 1, w - 2, h - 2, 9)
    stroke(c, rgb("#A86F24"), 2)


def dim(c, w, h, bright):
    """Dark where words stand."""
    shade = cairo.LinearGradient(0, 0, w, 0)
    for at, alpha in ((0, 0), (bright * 0.8, 0.1), (bright + 0.12, 0.94), (1, 0.96)):
        shade.add_color_stop_rgba(at, *rgb("#0B0D1F"), alpha)
    c.rectangle(0, 0, w, h)
    c.set_source(shade)
    c.fill()


def fly(c, x, y, count, seed, reach):
    """Sparks from a blow."""
    dice, p = random.Random(seed), Pen(c)
    for _ in range(count):
        a, far = dice.uniform(-3.3, 0.16), dice.uniform(0.15, 1) ** 0.7 * reach
        long = dice.uniform(8, 46) * (1 - far / reach / 1.4)
        sx, sy = x + far * math.cos(a), y + far * math.sin(a) * 0.86 + (far / reach) ** 2 * 40
        p.line([(sx, sy), (sx + long * math.cos(a), sy + long * math.sin(a) * 0.86)], rgb("#FFE9A0"),
               dice.uniform(1.4, 3.2), dice.uniform(0.5, 1))
        if dice.random() < 0.35:
            glow(c, sx, sy, 14, rgb("#FFB04A"), 0.7)


def anvil(c, x, y, size):
    """Its face lies at y."""
    c.save()
    c.translate(x, y)
    c.scale(size, size)
    p = Pen(c)
    p.shape([[-86, 96], [-70, 62], [70, 62], [86, 96], [86, 190], [-86, 190]], rgb("#7A4B2E"), line=3)
    for a in (-50, -8, 38):
        p.line([(a, 70), (a * 1.1, 190)], rgb("#4A2A1C"), 2.4, 0.7)
    p.shape([[-64, 66], (-40, 48), [-34, 34], [34, 34], (40, 48), [64, 66]], dark(STEEL, 0.2), line=3)
    p.shape([[-196, 3], [124, 0], [124, 30], [58, 33], [42, 42], [-46, 42], (-72, 36), (-136, 26)], STEEL, line=3)
    p.line([(-166, 5), (110, 2)], rgb("#FFDDA8"), 3)
    c.restore()


def forge(c):
    hall(c, 130, 90, 1.75)
    c.rectangle(0, 0, 1024, 576)
    fill(c, rgb("#1A0F24"), 0.6)
    glow(c, 540, 372, 480, rgb("#FF9A3C"), 0.75)
    anvil(c, 512, 384, 1.5)
    glow(c, 540, 376, 240, rgb("#FFB84A"), 0.9)  # what is made lies there


def fire(c):
    hall(c, 357, 318, 1.15)
    dim(c, 512, 128, 0.24)


def on_anvil(c):
    hall(c, 340, 400, 1.35)
    c.rectangle(0, 0, 512, 128)
    fill(c, rgb("#16204E"), 0.45)
    dim(c, 512, 128, 0.27)


def fire_wide(c):
    hall(c, 200, 330, 1.2)
    fly(c, 280, 76, 60, 5, 220)


def chisel(c):
    """A rune is cut into the steel."""
    w, h = 512, 96
    c.rectangle(0, 0, w, h)
    fill(c, slope(rgb("#2B3A7C"), rgb("#10163A"), 0, h))
    rays(c, w / 2, h / 2, w * 0.6, rgb("#A8D8FF"), 0.42, 22)
    p = Pen(c)
    p.shape([[-10, 50], [w * 0.8, 40], (w * 0.92, 30), [w + 20, 10], [w + 20, 62], (w * 0.9, 78), [-10, 88]],
            rgb("#C6D2E2"), line=3)
    p.line([(0, 76), (w * 0.8, 68), (w, 48)], WHITE, 3, 0.85)
    p.line([(0, 56), (w * 0.8, 46)], rgb("#8E9CB4"), 2.4)
    for x in (130, 220, 310):
        glow(c, x, 62, 34, rgb("#6FB8FF"), 0.9)
        p.shape([[x, 46], [x + 14, 54], [x + 14, 70], [x, 78], [x - 14, 70], [x - 14, 54]], rgb("#3F62B8"), line=2.4)
    c.save()
    c.translate(314, 58)
    c.rotate(0.62)
    p.shape([[-5, -6], [5, -6], [8, -50], [-8, -50]], rgb("#9AA8C0"), line=2.6)
    p.shape([[-11, -50], [11, -50], [12, -100], [-12, -100]], WOOD, line=2.6)
    c.restore()
    fly(c, 312, 60, 44, 6, 90)


def shown(c, w, h, cold):
    """Where a finished piece lies."""
    above, below = ("#27346E", "#0D1230") if cold else ("#6E2F2A", "#1E1026")
    c.rectangle(0, 0, w, h)
    fill(c, slope(rgb(above), rgb(below), 0, h))
    x, y = w / 2, h * 0.46
    rays(c, x, y, w * 0.8, rgb("#A8D8FF" if cold else "#FFD27A"), 0.5, 20)
    glow(c, x, y, h * 0.62, rgb("#8FC8FF" if cold else "#FFCF7A"), 0.9)
    if not cold:
        return  # a ribbon hangs there
    p = Pen(c)
    p.shape([[x - w * 0.34, h - 30], [x + w * 0.34, h - 30], [x + w * 0.42, h + 6], [x - w * 0.42, h + 6]],
            rgb("#6E7A92"), line=3)
    p.line([(x - w * 0.33, h - 28), (x + w * 0.33, h - 28)], WHITE, 3, 0.8)


def seal(c):
    """Circles around a rune."""
    w, h = 272, 328
    c.rectangle(0, 0, w, h)
    fill(c, slope(rgb("#1D2862"), rgb("#0E1334"), 0, h))
    glow(c, 136, 114, 130, rgb("#3F7BE0"), 0.7)
    for r in (96, 72):
        c.new_path()
        c.arc(136, 114, r, 0, 7)
        stroke(c, rgb("#6F9BE8"), 1.5, 0.6)
    for i in range(24):
        a = i * math.pi / 12
        Pen(c).line([(136 + r * math.cos(a), 114 + r * math.sin(a)) for r in (78, 92)], rgb("#6F9BE8"), 1.5, 0.6)


def sign(c):
    c.translate(32, 32)
    c.rotate(0.6)
    p = Pen(c)
    p.shape([[-4, -10], [4, -10], [5, 28], [-5, 28]], WOOD, line=2.4)
    p.shape([[-20, -26], [20, -26], [22, -8], [-22, -8]], rgb("#AEB9CC"), line=2.6)


PANELS = {"fire": (fire, 512, 128), "anvil": (on_anvil, 512, 128), "fire_wide": (fire_wide, 512, 96),
          "chisel": (chisel, 512, 96), "stand": (lambda c: shown(c, 312, 280, False), 312, 280),
          "stone": (lambda c: shown(c, 416, 184, True), 416, 184), "seal": (seal, 272, 328)}


# --- The hammer.

def hammer():
    """Its head's middle below lies in the middle of the picture."""
    surface, c = canvas(960, 320)
    c.translate(480, 160)
    c.scale(1.5, 1.5)
    p = Pen(c)
    p.shape([[34, -58], [300, -44], [300, -24], [34, -36]], WOOD, line=2.6)
    for i in range(5):
        p.line([(226 + i * 14, -46), (232 + i * 14, -26)], rgb("#F2C14E"), 4)
    p.shape([[-40, -92], [40, -92], [44, -4], [-44, -4]], STEEL, line=3)
    p.shape([[-44, -22], [44, -22], [46, 0], [-46, 0]], rgb("#FFC878"), line=2.4)
    p.line([(-30, -84), (-33, -28)], WHITE, 5, 0.8)
    return surface


def held(turn):
    """The hammer turns around the hand."""
    rest, grip = -0.32, (420, -50)
    hand = [BLOW[0] + grip[0] * math.cos(rest) - grip[1] * math.sin(rest),
            BLOW[1] + grip[0] * math.sin(rest) + grip[1] * math.cos(rest)]
    a = rest + turn
    return {"at": [round(hand[0] - grip[0] * math.cos(a) + grip[1] * math.sin(a), 1),
                   round(hand[1] - grip[0] * math.sin(a) - grip[1] * math.cos(a), 1)],
            "rotation": round(math.degrees(a), 1)}


def blow(at, tone, size, dice, count):
    x, y = BLOW
    parts = [light("flash", tone, {at: (x, y, size * 0.5, 1), at + 2: (x, y, size, 1), at + 9: (x, y, size * 1.2, 0)},
                   **{"from": at}),
             light("ring", tone, {at: (x, y, 0.2, 0.9), at + 12: (x, y, size * 1.6, 0)}, **{"from": at})]
    for _ in range(count):
        a, far = dice.uniform(-3.2, 0.06), dice.uniform(0.4, 1) * 300 * size ** 0.5
        to = (x + far * math.cos(a), y + far * math.sin(a))
        parts.append(light("star", "#FFE9A0", {at: (x, y, 0.35, 1), at + 9: (*to, 0.3, 1),
                                               at + 17: (to[0], to[1] + 36, 0.1, 0)}, **{"from": at}))
    return parts


def clip(blows, seed):
    """Each blow: its tone, its size, its sparks."""
    dice = random.Random(seed)
    keys, parts = {"1": held(0.7)}, []
    for number, (tone, size, count) in enumerate(blows):
        at = 12 + number * 22
        keys |= {str(at - 4): held(0.85), str(at): held(0), str(at + 4): held(0.04), str(at + 14): held(0.75)}
        parts += blow(at, tone, size, dice, count)
    return {"frames": 12 + len(blows) * 22 + 6, "parts": [{"picture": "hammer.png", "keys": keys}, *parts]}


GRADES = {1: ("成功", "#3F8A6E"), 2: ("大成功", "#D8453A"), 3: ("極上", "#8A4FC0")}


def ribbon(words, tone):
    surface, c = canvas(288, 80)
    c.translate(144, 40)
    p, tone = Pen(c), rgb(tone)
    for s in (-1, 1):
        p.shape([[s * 82, -12], [s * 126, -12], [s * 114, 6], [s * 126, 24], [s * 82, 24]], dark(tone, 0.35), line=2.4)
    p.shape([[-104, -24], (0, -29), [104, -24], [104, 16], (0, 11), [-104, 16]], tone, line=2.6)
    for left, middle in ((-17, -22), (9, 4)):
        p.line([(-96, left), (0, middle), (96, left)], GOLD_PALE, 1.6)
    text(c, words, 0, -7, 26, GOLD_PALE, 0.5, True, SERIF, edge=dark(tone, 0.65))
    return surface


def unrolled(grade):
    """It falls into its place, and stays."""
    keys = {"1": {"scale": 1.8, "alpha": 0}, "7": {"scale": 0.94, "alpha": 1}, "11": {"scale": 1}}
    return {"frames": 30, "actions": {"30": "stop"}, "parts": [{"picture": f"ribbon_{grade}.png", "keys": keys}]}


def movie(out):
    folder = out / "bundles/Lwf/forge"
    plain, good = ("#FFD890", 1, 12), ("#FFE9B0", 1.5, 20)
    write_movie(folder, "forge", {"plain": clip([plain] * 3, 1), "graded": clip([plain, plain, good], 2),
                                  "best": clip([plain, good, ("#FFFFFF", 2.6, 36)], 3),
                                  **{f"ribbon_{grade}": unrolled(grade) for grade in GRADES}})
    for grade, look in GRADES.items():
        save(ribbon(*look), folder / f"ribbon_{grade}.png")
    save(hammer(), folder / "hammer.png")


def jobs():
    return dict.fromkeys(["forge", "movie", "hammer_sign", *PANELS])


def make(out, name, _):
    if name == "movie":
        return movie(out)
    path = out / f"pictures/smithy/{name}.png"
    if name == "forge":
        return save_photo(full_screen(forge), path)
    if name == "hammer_sign":
        surface, c = canvas(64, 64, 2)
        sign(c)
    else:
        draw, w, h = PANELS[name]
        surface, c = canvas(w, h, 2)
        framed(c, w, h, lambda: draw(c))
    save(surface, path, twice=True)
