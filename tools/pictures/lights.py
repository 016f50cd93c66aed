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


# --- the great ones, which end a special skill

def layers(c, path, steps=((26, 0.10), (14, 0.2), (6, 0.4))):
    """Soft at its edge, bright within."""
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    for wide, alpha in steps:
        path()
        stroke(c, WHITE, wide, alpha)
    path()
    fill(c, WHITE, 0.5)


def blaze(c):
    """A pillar of fire, its tongues torn upwards."""
    for size, alpha in ((1, 0.3), (0.74, 0.45), (0.46, 1)):
        c.save()
        c.translate(128, 500)
        c.scale(size, 0.3 + 0.7 * size)
        c.new_path()
        c.move_to(-64, 0)
        c.curve_to(-120, -60, -86, -130, -104, -190)
        c.curve_to(-84, -170, -74, -160, -70, -146)
        c.curve_to(-92, -240, -54, -290, -72, -366)
        c.curve_to(-44, -340, -36, -310, -36, -280)
        c.curve_to(-34, -370, 6, -400, -8, -486)
        c.curve_to(36, -440, 40, -380, 30, -320)
        c.curve_to(44, -340, 56, -370, 54, -400)
        c.curve_to(90, -330, 62, -260, 74, -190)
        c.curve_to(86, -206, 94, -226, 94, -250)
        c.curve_to(124, -170, 114, -60, 64, 0)
        c.curve_to(30, 12, -30, 12, -64, 0)
        c.restore()
        fill(c, WHITE, alpha)


def wave(c):
    """Its crest breaks to the left."""
    def body():
        c.new_path()
        c.move_to(500, 310)
        c.curve_to(470, 190, 420, 60, 260, 30)
        c.curve_to(150, 12, 70, 60, 44, 140)
        c.curve_to(80, 112, 120, 108, 150, 122)
        c.curve_to(196, 142, 210, 200, 170, 250)
        c.curve_to(140, 286, 90, 304, 20, 310)
        c.close_path()
    layers(c, body, ((22, 0.12), (10, 0.25)))
    for i in range(6):  # the water runs up its back
        k = i / 6
        c.new_path()
        c.move_to(470 - 44 * i, 304)
        c.curve_to(440 - 40 * i, 200 + 8 * i, 390 - 24 * i, 80 + 16 * i, 262 - 4 * i, 46 + 11 * i)
        stroke(c, WHITE, 7 - i * 0.7, 0.75 - 0.4 * k)
    dice = random.Random(5)
    for i in range(34):  # foam
        part = i / 33
        angle = math.radians(200 + 130 * part)
        x, y = 160 + 118 * math.cos(angle), 142 + 112 * math.sin(angle)
        r = dice.uniform(7, 17) * (1.2 - 0.6 * part)
        c.arc(x + dice.uniform(-6, 6), y + dice.uniform(-8, 8), r, 0, 7)
        fill(c, WHITE, 0.9)
    for _ in range(26):
        c.arc(dice.uniform(6, 210), dice.uniform(10, 220), dice.uniform(2, 6), 0, 7)
        fill(c, WHITE, 0.8)


def thunderbolt(c):
    """With branches; it strikes at the lower end."""
    trunk = [(150, 0), (96, 96), (146, 118), (78, 226), (136, 252), (70, 366), (124, 388), (96, 510)]
    branches = [[(146, 118), (206, 176), (188, 206), (238, 286)], [(78, 226), (30, 282), (44, 306), (8, 380)],
                [(136, 252), (184, 320), (172, 344), (204, 420)]]
    for wide, alpha in ((46, 0.12), (28, 0.25), (15, 0.6), (8, 1)):
        for points, k in [(trunk, 1)] + [(branch, 0.45) for branch in branches]:
            c.new_path()
            for at in points:
                c.line_to(*at)
            c.set_line_join(cairo.LINE_JOIN_MITER)
            stroke(c, WHITE, wide * k, alpha)


def boulder(c):
    """In its own colours: light falls on it from above."""
    edge = [(36, 150), (20, 92), (58, 36), (122, 12), (186, 34), (234, 92), (226, 160), (178, 220), (104, 236), (56, 206)]
    inner = [(78, 118), (128, 78), (182, 106), (160, 168), (92, 176)]
    faces = [([edge[1], edge[2], edge[3], inner[1], inner[0]], "#E2B67C"), ([edge[3], edge[4], edge[5], inner[2], inner[1]], "#C8945A"),
             (inner, "#B98450"), ([edge[5], edge[6], edge[7], inner[3], inner[2]], "#8A5A38"),
             ([edge[7], edge[8], edge[9], inner[4], inner[3]], "#6E4630"), ([edge[9], edge[0], edge[1], inner[0], inner[4]], "#A06E44")]
    for points, tone in faces:
        c.new_path()
        for at in points:
            c.line_to(*at)
        c.close_path()
        c.set_source_rgb(*rgb(tone))
        c.fill_preserve()
        stroke(c, rgb("#4A2E24"), 4)


def sun(c):
    glow(c, 256, 256, 250, WHITE, 0.8)
    for i in range(24):
        turn, far, half = i * math.pi / 12, (244, 176)[i % 2], (0.1, 0.075)[i % 2]
        c.new_path()
        for angle, r in ((turn - half, 112), (turn, far), (turn + half, 112)):
            c.line_to(256 + r * math.cos(angle), 256 + r * math.sin(angle))
        c.close_path()
        fill(c, WHITE, 0.85)
    c.arc(256, 256, 94, 0, 7)
    fill(c, WHITE)
    c.arc(256, 256, 103, 0, 7)
    stroke(c, WHITE, 3)


def corona(c):
    """The light around a dark moon."""
    dice = random.Random(2)
    spikes(c, 256, 256, [(i * math.pi / 20 + dice.uniform(-0.05, 0.05), dice.uniform(170, 250)) for i in range(40)],
           12, alpha=0.3)
    glow(c, 256, 256, 240, WHITE, 1)
    for wide, alpha in ((30, 0.3), (14, 0.6), (6, 1)):
        c.arc(256, 256, 122, 0, 7)
        stroke(c, WHITE, wide, alpha)
    c.set_operator(cairo.OPERATOR_DEST_OUT)
    c.arc(256, 256, 119, 0, 7)
    fill(c, WHITE)


def disc(c):
    c.arc(128, 128, 122, 0, 7)
    fill(c, WHITE)


SHAPES = {"blaze": (blaze, 256, 512), "wave": (wave, 512, 320), "thunderbolt": (thunderbolt, 256, 512),
          "boulder": (boulder, 256, 256), "sun": (sun, 512, 512), "corona": (corona, 512, 512),
          "disc": (disc, 256, 256), "ball": (ball, 128, 128), "orb": (orb, 128, 128), "star": (star, 128, 128), "flash": (flash, 256, 256),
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
