"""Shapes of light that battle movies are made of: white, so that a movie can give them any tone."""
import json
import math
import random

import cairo

from palette import WHITE, rgb
from shapes import canvas, fill, glow, save, stroke

TONES = {"fire": "#FF6A3C", "water": "#4FB4FF", "wind": "#6EE07A", "thunder": "#FFD83C", "earth": "#E0A052",
         "holy": "#FFF0B8", "dark": "#A26BFF"}


def spikes(c, x, y, rays, thick, color=WHITE, alpha=1):
    """Thin rays from one point: (angle, length) each."""
    for turn, far in rays:
        c.new_path()
        for lean, reach in ((-math.pi / 2, thick), (0, far), (math.pi / 2, thick)):
            c.line_to(x + math.cos(turn + lean) * reach, y + math.sin(turn + lean) * reach)
        c.close_path()
        fill(c, color, alpha)


def ball(c):
    glow(c, 64, 64, 64, WHITE, 1)


def orb(c):
    glow(c, 64, 64, 64, WHITE, 0.9)
    c.arc(64, 64, 20, 0, 7)
    fill(c, WHITE)


def star(c):
    glow(c, 64, 64, 40, WHITE, 0.9)
    spikes(c, 64, 64, [(0, 62), (math.pi, 62), (math.pi / 2, 62), (-math.pi / 2, 62)], 5)


def flash(c):
    dice = random.Random(11)
    glow(c, 128, 128, 120, WHITE, 0.8)
    spikes(c, 128, 128, [(i * math.pi / 8 + dice.uniform(-0.1, 0.1), dice.uniform(66, 126)) for i in range(16)],
           9, alpha=0.85)
    c.arc(128, 128, 22, 0, 7)
    fill(c, WHITE)


def ring(c):
    for wide, alpha in ((22, 0.18), (12, 0.4), (5, 1)):
        c.arc(128, 128, 112, 0, 7)
        stroke(c, WHITE, wide, alpha)


def crescent(c):
    """A blade's trace: thin at both ends."""
    for grow, alpha in ((1.9, 0.2), (1.35, 0.45), (1, 0.8), (0.5, 1)):
        outer, inner = [], []
        for i in range(41):
            angle = math.radians(200 + 150 * i / 40)
            wide = 30 * grow * math.sin(math.pi * (i / 40) ** 0.8) / 2
            outer.append((128 + (98 + wide) * math.cos(angle), 150 + (98 + wide) * math.sin(angle)))
            inner.append((128 + (98 - wide) * math.cos(angle), 150 + (98 - wide) * math.sin(angle)))
        c.new_path()
        for at in outer + inner[::-1]:
            c.line_to(*at)
        c.close_path()
        fill(c, WHITE, alpha)


def streak(c):
    """Something that went by too fast to see, to the left."""
    for grow, alpha in ((1, 0.25), (0.6, 0.5), (0.28, 1)):
        c.new_path()
        for x, y in ((4, 0), (60, -20 * grow), (252, 0), (60, 20 * grow)):
            c.line_to(x, 24 + y)
        c.close_path()
        fill(c, WHITE, alpha)


def arrow(c):
    c.rectangle(34, 13, 76, 3)
    fill(c, rgb("#8A5A34"))
    for x in (98, 106, 114):
        c.new_path()
        for dx, dy in ((0, 14.5), (12, 4), (16, 4), (6, 14.5), (16, 25), (12, 25)):
            c.line_to(x - 4 + dx, dy)
        c.close_path()
        fill(c, rgb("#F4F0E2"))
    c.new_path()
    for x, y in ((4, 14.5), (38, 5), (32, 14.5), (38, 24)):
        c.line_to(x, y)
    c.close_path()
    fill(c, rgb("#DCE8F6"))


def seal(c):
    """A circle written on the ground before a skill."""
    for r, wide in ((122, 4), (108, 2), (70, 2.5)):
        c.arc(128, 128, r, 0, 7)
        stroke(c, WHITE, wide)
    for square in range(2):
        c.new_path()
        for i in range(4):
            angle = i * math.pi / 2 + square * math.pi / 4
            c.line_to(128 + 106 * math.cos(angle), 128 + 106 * math.sin(angle))
        c.close_path()
        stroke(c, WHITE, 3)
    for i in range(16):
        angle = i * math.pi / 8
        c.arc(128 + 115 * math.cos(angle), 128 + 115 * math.sin(angle), 3.4, 0, 7)
        fill(c, WHITE)
    for i in range(8):  # the lantern's flower
        angle = i * math.pi / 4
        c.save()
        c.translate(128, 128)
        c.rotate(angle)
        c.scale(1, 0.42)
        c.arc(34, 0, 24, 0, 7)
        c.restore()
        stroke(c, WHITE, 2.5)
    glow(c, 128, 128, 126, WHITE, 0.35)


def pillar(c):
    """Light that stands on the ground, brightest below."""
    for half, alpha in ((62, 0.3), (40, 0.4), (20, 0.8)):
        across = cairo.LinearGradient(64 - half, 0, 64 + half, 0)
        for at, strength in ((0, 0), (0.5, alpha), (1, 0)):
            across.add_color_stop_rgba(at, *WHITE, strength)
        c.push_group()
        c.rectangle(0, 0, 128, 256)
        c.set_source(across)
        c.fill()
        c.pop_group_to_source()
        up = cairo.LinearGradient(0, 0, 0, 256)
        for at, strength in ((0, 0), (0.75, 1), (1, 0)):
            up.add_color_stop_rgba(at, 0, 0, 0, strength)
        c.mask(up)


def smoke(c):
    dice = random.Random(4)
    for _ in range(16):
        angle, far = dice.uniform(0, 7), dice.uniform(0, 34)
        glow(c, 64 + far * math.cos(angle), 64 + far * math.sin(angle), dice.uniform(22, 30), WHITE, 0.5)


def chevron(c):
    for y, alpha in ((10, 1), (30, 0.55)):
        c.new_path()
        for dx, dy in ((8, 22), (32, 0), (56, 22)):
            c.line_to(dx, y + dy)
        stroke(c, WHITE, 9, alpha)


def leaf(c):
    c.new_path()
    c.move_to(32, 4)
    c.curve_to(60, 20, 58, 46, 32, 60)
    c.curve_to(6, 46, 4, 20, 32, 4)
    fill(c, WHITE, 0.9)
    c.move_to(32, 12)
    c.line_to(32, 56)
    c.set_operator(cairo.OPERATOR_DEST_OUT)
    stroke(c, WHITE, 3)


def petal(c):
    c.new_path()
    c.move_to(32, 60)
    c.curve_to(2, 40, 4, 10, 24, 6)
    c.line_to(32, 14)
    c.line_to(40, 6)
    c.curve_to(60, 10, 62, 40, 32, 60)
    fill(c, WHITE, 0.95)


def flame(c):
    for size, alpha in ((1, 0.4), (0.78, 0.6), (0.5, 1)):
        c.save()
        c.translate(48, 120)
        c.scale(size, size)
        c.new_path()
        c.move_to(0, 0)
        c.curve_to(-56, -6, -50, -52, -20, -70)
        c.curve_to(-18, -56, -8, -52, -4, -60)
        c.curve_to(4, -78, -6, -96, 2, -116)
        c.curve_to(16, -92, 46, -70, 44, -34)
        c.curve_to(43, -10, 24, 0, 0, 0)
        c.restore()
        fill(c, WHITE, alpha)


def drop(c):
    for size, alpha in ((1, 0.5), (0.7, 1)):
        c.save()
        c.translate(32, 40)
        c.scale(size, size)
        c.new_path()
        c.move_to(0, -38)
        c.curve_to(8, -16, 22, -8, 20, 6)
        c.curve_to(16, 26, -16, 26, -20, 6)
        c.curve_to(-22, -8, -8, -16, 0, -38)
        c.restore()
        fill(c, WHITE, alpha)


def bolt(c):
    for wide, alpha in ((16, 0.3), (8, 0.7), (3.5, 1)):
        c.new_path()
        for x, y in ((70, 4), (40, 78), (66, 92), (30, 160), (58, 172), (34, 250)):
            c.line_to(x, y)
        c.set_line_join(cairo.LINE_JOIN_MITER)
        stroke(c, WHITE, wide, alpha)


def rock(c):
    c.new_path()
    for x, y in ((8, 40), (18, 12), (44, 6), (58, 26), (50, 54), (22, 58)):
        c.line_to(x, y)
    c.close_path()
    fill(c, WHITE, 0.85)
    c.new_path()
    for x, y in ((18, 12), (44, 6), (36, 28), (22, 34)):
        c.line_to(x, y)
    c.close_path()
    fill(c, WHITE)


SHAPES = {"ball": (ball, 128, 128), "orb": (orb, 128, 128), "star": (star, 128, 128), "flash": (flash, 256, 256),
          "ring": (ring, 256, 256), "crescent": (crescent, 256, 256), "streak": (streak, 256, 48),
          "arrow": (arrow, 128, 30), "seal": (seal, 256, 256), "pillar": (pillar, 128, 256),
          "smoke": (smoke, 128, 128), "chevron": (chevron, 64, 64), "leaf": (leaf, 64, 64),
          "petal": (petal, 64, 64), "flame": (flame, 96, 128), "drop": (drop, 64, 64), "bolt": (bolt, 96, 256),
          "rock": (rock, 64, 64)}
OF_ELEMENT = {"fire": "flame", "water": "drop", "wind": "leaf", "thunder": "bolt", "earth": "rock", "holy": "star",
              "dark": "ball"}


# --- movies

def light(shape, tone, keys, **how):
    """A part of a clip; keys are {frame: (x, y, size, alpha)} or with what else changes in a fifth place."""
    def look(x, y, size, alpha, more=None):
        return {"at": [round(x, 1), round(y, 1)], "scale": size, "alpha": alpha, **(more or {})}
    return {"picture": f"{shape}.png", "color": tone, "blend": "add",
            "keys": {str(frame): look(*key) for frame, key in keys.items()}, **how}


def turned(clip, frames):
    """The same, seen from the other side."""
    return {"frames": frames, "parts": [{"clip": clip, "scale": [-1, 1]}]}


def shapes_in(clips):
    return {part["picture"] for clip in clips.values() for part in clip["parts"] if "picture" in part}


def write_movie(folder, name, clips):
    """With the shapes of light that it uses; other pictures are the caller's."""
    folder.mkdir(parents=True, exist_ok=True)
    for file in shapes_in(clips):
        if (shape := file.removesuffix(".png")) in SHAPES:
            draw, wide, high = SHAPES[shape]
            surface, c = canvas(wide, high)
            draw(c)
            save(surface, folder / file)
    movie = {"frames": 1, "clips": clips, "parts": []}
    (folder / f"{name}.bytes").write_text(json.dumps(movie, ensure_ascii=False) + "\n")
