"""Draws the home screen's pictures."""
import json
import math
import random

import cairo

from equipment import sandal
from figure import Figure
from furnishings import gate
from held import crossed
from hero import HEROES
from make_title import petal
from motifs import heart, lantern, stone_lantern
from palette import GOLD, LACQUER, NIGHT, SANS, dark, light, mix, rgb
from photos import save_photo
from points import bead, carp_streamer, carrot, firefly_light, fish, meat, raindrop, rice
from scenery import HIGH, WIDE, blossoms, gradient, pagoda, ridge
from shapes import Pen, box, canvas, ellipse, glow, medallion, save, write
from things import potion, purse

BUNDLES, PICTURES, MOVIES, OUTSIDE = "bundles", "pictures/home", "bundles/Lwf/home", "img/banner"

INK, PAPER, RED = rgb("#172033"), rgb("#F7EBD0"), rgb("#C8463C")


# --- the main hall, open to its garden

def hall():
    surface, c = canvas(WIDE, HIGH)
    gradient(c, ((0, "#6FB4DF"), (0.4, "#BFE3EE"), (0.62, "#FBF0D4")))
    glow(c, 330, 90, 420, (1, 1, 0.92), 0.7)
    ridge(c, 330, 110, "#9CC0DA", 12)
    ridge(c, 350, 60, "#86B3A6", 30)
    pagoda(c, 214, 360, 92, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    garden(c)
    for x, y, reach, seed in ((596, 236, 86, 5), (686, 208, 106, 6), (776, 240, 92, 7)):
        blossoms(c, x, y, reach, seed)
    room(c)
    dice = random.Random(4)
    for _ in range(26):
        c.save()
        c.translate(dice.uniform(60, 900), dice.uniform(120, 540))
        c.rotate(dice.uniform(0, 6))
        size = dice.uniform(0.2, 0.5)
        c.scale(size, size)
        c.set_source_surface(petal(), -14, -14)
        c.paint_with_alpha(0.9)
        c.restore()
    return surface


def garden(c):
    pen = Pen(c)
    paint = cairo.LinearGradient(0, 340, 0, 450)
    paint.add_color_stop_rgb(0, *rgb("#A9D38A"))
    paint.add_color_stop_rgb(1, *rgb("#6FAE6C"))
    c.rectangle(0, 352, WIDE, 120)
    c.set_source(paint)
    c.fill()
    # A pond with stones at its edge.
    ellipse(c, 420, 404, 190, 26)
    water = cairo.LinearGradient(0, 378, 0, 430)
    water.add_color_stop_rgb(0, *rgb("#CBEBF2"))
    water.add_color_stop_rgb(1, *rgb("#6DB2CF"))
    c.set_source(water)
    c.fill()
    dice = random.Random(8)
    for i in range(30):
        angle = i * 2 * math.pi / 30
        size = dice.uniform(6, 13)
        pen.oval(420 + 192 * math.cos(angle), 405 + 27 * math.sin(angle), size, size * 0.62,
                 mix(rgb("#9AA6B2"), rgb("#5E6B7A"), dice.random()))
    stone_lantern(pen, 150, 418, 2)
    # The cherry tree's trunk.
    pen.shape([[664, 440], (676, 360), (654, 290), [672, 286], (690, 336), (716, 280), [728, 288], (704, 360),
               [716, 442]], rgb("#7A4B3E"), line=3)


def room(c):
    """What frames the view: the veranda's floor, its pillars and the eaves."""
    wood = rgb("#9A6238")
    floor = cairo.LinearGradient(0, 434, 0, HIGH)
    floor.add_color_stop_rgb(0, *light(wood, 0.30))
    floor.add_color_stop_rgb(1, *dark(wood, 0.30))
    c.rectangle(0, 436, WIDE, HIGH - 436)
    c.set_source(floor)
    c.fill()
    middle = 420
    c.set_line_width(1.6)
    for board in range(-26, 30):
        c.move_to(middle + board * 44, 436)
        c.line_to(middle + board * 78, HIGH)
        c.set_source_rgba(*dark(wood, 0.6), 0.35)
        c.stroke()
    c.rectangle(0, 430, WIDE, 9)
    c.set_source_rgb(*dark(wood, 0.35))
    c.fill()
    sun = cairo.LinearGradient(250, 436, 420, HIGH)
    sun.add_color_stop_rgba(0, 1, 0.95, 0.75, 0.35)
    sun.add_color_stop_rgba(1, 1, 0.95, 0.75, 0)
    c.move_to(180, 439)
    c.line_to(560, 439)
    c.line_to(700, HIGH)
    c.line_to(120, HIGH)
    c.close_path()
    c.set_source(sun)
    c.fill()
    for x, width in ((-8, 34), (998, 34), (838, 22)):
        pillar = cairo.LinearGradient(x, 0, x + width, 0)
        pillar.add_color_stop_rgb(0, *dark(RED, 0.45))
        pillar.add_color_stop_rgb(0.35, *RED)
        pillar.add_color_stop_rgb(1, *dark(RED, 0.5))
        c.rectangle(x, 0, width, 446)
        c.set_source(pillar)
        c.fill()
        c.rectangle(x - 3, 436, width + 6, 12)
        c.set_source_rgb(*dark(GOLD, 0.25))
        c.fill()
    # A paper screen, half drawn, behind the menu.
    c.rectangle(860, 66, 138, 370)
    c.set_source_rgb(*rgb("#FBF3DF"))
    c.fill()
    c.set_source_rgb(*dark(wood, 0.2))
    for x in (860, 906, 952, 994):
        c.rectangle(x, 66, 4, 370)
        c.fill()
    for y in range(66, 437, 62):
        c.rectangle(860, y, 138, 4)
        c.fill()
    c.rectangle(0, 50, WIDE, 18)
    c.set_source_rgb(*dark(wood, 0.45))
    c.fill()
    c.rectangle(0, 0, WIDE, 52)
    c.set_source_rgb(*dark(wood, 0.62))
    c.fill()
    for x in (120, 560, 770):
        lantern(Pen(c), x, 81, cord=13)


# --- the menu's medallions: motifs on 100 x 100, twice as large as they are shown

def banners(p):
    for x, y, tone in ((26, 10, rgb("#3F8F6B")), (74, 10, rgb("#2F5DA8")), (50, 2, RED)):
        p.line([(x - 11, y), (x - 11, y + 78)], rgb("#7A4B2E"), 4)
        p.shape([[x - 9, y + 4], [x + 15, y + 4], (x + 13, y + 26), [x + 15, y + 48], [x - 9, y + 48]], tone, line=3)
        p.oval(x + 3, y + 25, 7, 7, PAPER)


def head(p):
    c = p.c
    c.save()
    c.scale(0.27, 0.27)
    c.translate(-115, -62)
    Figure(c, HEROES[0], {"face": "joy"}).draw()
    c.restore()


def book(p):
    p.shape([[8, 26], (30, 18), [50, 28], (70, 18), [92, 26], [92, 78], (70, 70), [50, 80], (30, 70), [8, 78]], RED, line=3)
    p.shape([[14, 22], (32, 14), [50, 24], [50, 74], (32, 64), [14, 70]], PAPER, line=2.5)
    p.shape([[86, 22], (68, 14), [50, 24], [50, 74], (68, 64), [86, 70]], PAPER, line=2.5)
    for y in (32, 42, 52):
        p.line([(21, y), (43, y + 3)], dark(PAPER, 0.5), 2.5)
        p.line([(57, y + 3), (79, y)], dark(PAPER, 0.5), 2.5)


def lotus(p):
    pink = rgb("#F7A8BE")
    glow(p.c, 50, 34, 40, rgb("#FFF3B0"), 0.95)
    p.oval(50, 32, 15, 15, rgb("#FFF8DA"))
    for x, width in ((12, 17), (28, 16)):
        petal_ = [[50, 84], (x + 2, 70), [x - 8, 42], (x + width, 58)]
        for points in (petal_, [type(q)((100 - q[0], q[1])) for q in petal_]):
            p.shape(points, pink, line=2.5)
    p.shape([[50, 86], (34, 66), [50, 40], (66, 66)], light(pink, 0.4), line=2.5)
    p.shape([[14, 80], (50, 94), [86, 80], (50, 87)], rgb("#4FA36B"), line=2.5)


def house(p):
    wall = rgb("#F3E2C0")
    p.shape([[22, 46], [78, 46], [78, 84], [22, 84]], wall, line=3)
    p.shape([[42, 58], [58, 58], [58, 84], [42, 84]], rgb("#7A4B2E"), line=2.5)
    for x in (30, 66):
        p.shape([[x - 4, 56], [x + 6, 56], [x + 6, 68], [x - 4, 68]], rgb("#8EC5E0"), line=2)
    p.shape([[4, 50], (22, 40), [36, 18], [64, 18], (78, 40), [96, 50], (50, 46)], rgb("#3D6E8F"), line=3)
    p.shape([[32, 14], [68, 14], [66, 21], [34, 21]], GOLD, line=2)


def tower(p):
    c = p.c
    c.save()
    c.translate(50, 90)
    pagoda(c, 0, 0, 66, 4, rgb("#E9E4DA"), rgb("#3E5F86"))
    c.restore()


def errand(p):
    p.shape([[22, 16], [78, 16], [78, 84], [22, 84]], PAPER, line=3)
    for y in (34, 50, 66):
        p.line([(46, y), (68, y)], dark(PAPER, 0.5), 4)
        p.line([(29, y - 2), (33, y + 4), (40, y - 6)], rgb("#3F8F6B"), 4)
    for y in (8, 80):
        p.shape([[14, y], [86, y], [86, y + 10], [14, y + 10]], RED, line=3)


def news(p):
    p.shape([[14, 12], [74, 12], [74, 88], [14, 88]], PAPER, line=3)
    p.shape([[74, 30], [88, 30], (90, 60), [86, 88], [68, 88]], dark(PAPER, 0.18), line=3)
    p.shape([[22, 20], [66, 20], [66, 34], [22, 34]], RED, line=2)
    p.shape([[22, 42], [42, 42], [42, 60], [22, 60]], rgb("#8EC5E0"), line=2)
    for y in (44, 52, 60, 70, 78):
        p.line([(48 if y < 62 else 24, y), (66, y)], dark(PAPER, 0.5), 3)


def bars(p):
    for y in (26, 50, 74):
        p.line([(22, y), (78, y)], (1, 1, 1), 10)


def question(p):
    write(p.c, "？", 50, 80, 80, SANS)
    p.c.set_source_rgb(1, 1, 1)
    p.c.fill()


NAVY = rgb("#2B4A75")
MENU = {"formation": (banners, rgb("#3C6B8C")), "heroes": (head, rgb("#5B7FB0")), "records": (book, rgb("#6A5A92")),
        "birth": (lotus, rgb("#8A4E74")), "town": (house, rgb("#4A7F6A")), "castle": (tower, rgb("#46507E")),
        "mission": (errand, NAVY), "shop": (purse, NAVY), "mail": (news, NAVY), "menu": (bars, NAVY),
        "help": (question, NAVY)}


def menu(out):
    save(medallion(crossed, 156, rgb("#A63F38"), 0.78, 0.1), out / PICTURES / "quest.png")
    for name, (motif, tone) in MENU.items():
        save(medallion(motif, 92, tone, 0.5 if name in ("menu", "help") else 0.64, 0.08), out / PICTURES / f"{name}.png")


# --- around them

def rays():
    surface, c = canvas(480, 480, 2)
    for ray in range(18):
        angle = ray * 20
        reach = 236 if ray % 2 else 200
        paint = cairo.RadialGradient(240, 240, 60, 240, 240, reach)
        paint.add_color_stop_rgba(0, 1, 0.95, 0.72, 0.8)
        paint.add_color_stop_rgba(1, 1, 0.95, 0.72, 0)
        c.move_to(240, 240)
        c.arc(240, 240, reach, math.radians(angle), math.radians(angle + 10))
        c.set_source(paint)
        c.fill()
    return surface


def light_spot():
    surface, c = canvas(256, 256)
    glow(c, 128, 128, 128, (1, 1, 1), 0.95)
    return surface


def dot(color):
    surface, c = canvas(28, 28)
    Pen(c).oval(14, 14, 11, 11, INK, 0.75)
    Pen(c).oval(14, 14, 8, 8, color)
    return surface


def countdown():
    surface, c = canvas(184, 56)
    box(c, 3, 3, 178, 50, 25)
    Pen(c).fill(rgb("#A63A3A"), shade=0.25, outline=0.65, line=5)
    p = Pen(c)
    p.oval(30, 28, 16, 16, PAPER)
    p.line([(30, 18), (30, 28), (38, 32)], INK, 4)
    return surface


# Points of events.

def points(out):
    for name, motif in (("rice", rice), ("carrot", carrot), ("meat", meat), ("fish", fish), ("bead", bead),
                        ("elixir", firefly_light), ("drop", raindrop), ("carp", carp_streamer)):
        surface, c = canvas(56, 56)
        c.scale(0.56, 0.56)
        motif(Pen(c))
        save(surface, out / PICTURES / f"point_{name}.png")


def blank_banner():
    """Until the server's picture is there."""
    surface, c = canvas(*BANNER)
    plate(c, *BANNER, "#3A5068", "#223246")
    for x in range(-100, BANNER[0], 44):
        c.move_to(x, BANNER[1])
        c.line_to(x + 100, 0)
        c.line_to(x + 122, 0)
        c.line_to(x + 22, BANNER[1])
        c.set_source_rgba(1, 1, 1, 0.05)
        c.fill()
    frame(c, *BANNER)
    return surface


def extras(out):
    points(out)
    save(rays(), out / PICTURES / "rays.png", twice=True)
    for name, surface in (("glow", light_spot()), ("dot_on", dot(GOLD)),
                          ("dot_off", dot(rgb("#8E9BB0"))), ("countdown", countdown()), ("banner", blank_banner()),
                          ("offers", banner("お得な贈り物", "御統珠がもらえます", "#7A5AB0", "#3A2A66", 0))):
        save(surface, out / PICTURES / f"{name}.png")
    save(outfit(), out / PICTURES / "outfit.png", twice=True)


# --- what moves on the screen

def letters(c, text, x, y, size, color, edge=None, width=5, room=400):
    """Smaller where there is too little room."""
    c.select_font_face(SANS, cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
    c.set_font_size(size)
    write(c, text, x, y, size * min(1, room / c.text_extents(text).width), SANS)
    if edge:
        c.set_source_rgb(*edge)
        c.set_line_width(width)
        c.set_line_join(cairo.LINE_JOIN_ROUND)
        c.stroke_preserve()
    c.set_source_rgb(*color)
    c.fill()


def bubble(motif, color):
    """Somebody has something to say."""
    surface, c = canvas(184, 176)
    p = Pen(c)
    p.shape([(92, 10), (168, 30), (172, 84), (140, 132), (96, 138), [64, 168], [60, 132], (16, 100), (18, 34)], color,
            line=6)
    motif(p)
    return surface


def report(p):
    p.c.save()
    p.c.translate(52, 26)
    p.c.scale(0.86, 0.98)
    p.shape([[8, 6], [84, 6], [84, 92], [8, 92]], PAPER, line=5)
    p.shape([[8, 6], [84, 6], [84, 24], [8, 24]], RED, line=5)
    for y, wide in ((40, 70), (56, 70), (72, 50)):
        p.line([(20, y), (wide, y)], dark(PAPER, 0.55), 6)
    p.c.restore()


def crow(scale=1):
    """The navigator."""
    surface, c = canvas(232, 224, scale)
    p = Pen(c)
    coat = rgb("#3B4468")
    p.shape([(30, 150), [4, 186], [44, 182], (70, 170)], coat, line=6)  # the tail
    for x in (96, 136):
        p.line([(x, 184), (x, 210), (x + 14, 212)], rgb("#D98A2B"), 8)
    p.shape([(112, 20), (186, 62), (188, 136), (140, 192), (76, 190), (32, 138), (44, 56)], coat, line=7)
    p.shape([(124, 104), (166, 130), (142, 184), (94, 184), (78, 136)], rgb("#E7EAF4"), outline=0)
    p.shape([[86, 26], (80, 10), [98, 18], (108, 6), [118, 20]], coat, line=6)
    for x in (92, 148):
        p.oval(x, 78, 18, 21, INK)
        p.oval(x, 78, 15, 18, (1, 1, 1))
        p.oval(x + 4, 80, 9, 12, INK)
        p.oval(x + 1, 74, 4, 4, (1, 1, 1))
    p.shape([[108, 94], (122, 88), [150, 102], (126, 116)], rgb("#F2A93B"), line=5)
    for x in (70, 168):
        p.oval(x, 106, 10, 6, rgb("#F09A9A"), 0.75)
    p.shape([[56, 128], (110, 146), [172, 126], [170, 142], (112, 162), [60, 146]], RED, line=5)
    p.shape([[84, 148], [104, 150], [98, 184], [78, 178]], RED, line=5)
    return surface


def wing(scale=1):
    surface, c = canvas(84, 110, scale)
    Pen(c).shape([[62, 8], (76, 40), (60, 88), [30, 104], [32, 88], [14, 86], (22, 44)], rgb("#2F3757"), line=6)
    return surface


def away(p):
    """Arrows towards all four corners."""
    for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
        p.line([[50 + x * 14, 50 + y * 14], [50 + x * 36, 50 + y * 36]], (1, 1, 1), 9)
        p.line([[50 + x * 16, 50 + y * 37], [50 + x * 37, 50 + y * 37], [50 + x * 37, 50 + y * 16]], (1, 1, 1), 9)


def movies(out):
    save(medallion(lambda p: gate(p, RED), 92, rgb("#3C6B8C"), 0.6), out / MOVIES / "home.png")
    save(medallion(away, 92, NAVY, 0.5), out / MOVIES / "away.png")
    save(bubble(report, rgb("#FFFFFF")), out / MOVIES / "report.png")
    save(bubble(lambda p: heart(p, 92, 76, 44), rgb("#FFF0F4")), out / MOVIES / "heart.png")
    save(crow(), out / MOVIES / "crow.png")
    save(wing(), out / MOVIES / "wing.png")

    def button(name):
        return {"frames": 40, "labels": {"normal": 1, "on": 2}, "actions": {"1": "stop", "40": "go to on"}, "parts": [
            {"picture": f"{name}.png", "keys": {
                "1": {"scale": 0.31}, "2": {"scale": 0.32}, "21": {"scale": 0.35}, "40": {"scale": 0.32}}}]}

    def call(name):
        return {"frames": 90, "parts": [{"picture": f"{name}.png", "pivot": [0.35, 0.95], "keys": {
            "1": {"scale": 0.5, "rotation": 0}, "8": {"scale": 0.55, "rotation": -6}, "16": {"scale": 0.5, "rotation": 5},
            "24": {"rotation": -3}, "32": {"rotation": 0}, "90": {"rotation": 0}}}]}

    navigator = {"frames": 120, "parts": [
        {"picture": "crow.png", "pivot": [0.5, 0.95], "keys": {
            "1": {"scale": [0.5, 0.5]}, "30": {"scale": [0.51, 0.485]}, "60": {"scale": [0.5, 0.5]},
            "90": {"scale": [0.51, 0.485]}, "120": {"scale": [0.5, 0.5]}}},
        {"picture": "wing.png", "pivot": [0.75, 0.1], "at": [-26, -56], "scale": 0.5, "keys": {
            "1": {"rotation": 0}, "60": {"rotation": 0}, "64": {"rotation": 50}, "68": {"rotation": 10},
            "72": {"rotation": 50}, "78": {"rotation": 0}, "120": {"rotation": 0}}}]}
    clips = {"home": button("home"), "away": button("away"), "report": call("report"), "heart": call("heart"),
             "navigator": navigator}
    (out / MOVIES / "home.bytes").write_text(json.dumps({"clips": clips}, indent=1) + "\n")


# --- what the server sends: banners of 236 x 100, icons, and the badges of events

BANNER = (236, 100)


def plate(c, width, height, above, below):
    """What is drawn from here to the frame stays on it."""
    c.save()
    box(c, 2, 2, width - 4, height - 4, 10)
    c.clip_preserve()
    paint = cairo.LinearGradient(0, 0, 0, height)
    paint.add_color_stop_rgb(0, *rgb(above))
    paint.add_color_stop_rgb(1, *rgb(below))
    c.set_source(paint)
    c.fill()


def frame(c, width, height):
    c.restore()
    for line, color in ((4, dark(GOLD, 0.55)), (2, GOLD)):
        box(c, 2, 2, width - 4, height - 4, 10)
        c.set_source_rgb(*color)
        c.set_line_width(line)
        c.stroke()


def banner(title, text, above, below, hero=None, size=BANNER, scale=1):
    width, height = size
    surface, c = canvas(width, height, scale)
    plate(c, width, height, above, below)
    for ray in range(16):
        c.move_to(width * 0.78, height * 0.6)
        c.arc(width * 0.78, height * 0.6, width, math.radians(ray * 22.5), math.radians(ray * 22.5 + 11))
        c.set_source_rgba(1, 1, 1, 0.1)
        c.fill()
    if hero is not None:
        c.save()
        c.translate(width - 112, -2)
        c.scale(0.19, 0.19)
        Figure(c, HEROES[hero], {"face": "joy"}).draw()
        c.restore()
    room = width - (104 if hero is not None else 24)
    letters(c, title, 12 + room / 2, height * 0.48, 23, (1, 1, 1), INK, room=room)
    letters(c, text, 12 + room / 2, height * 0.78, 13, rgb("#FFF0C0"), INK, 3, room)
    frame(c, width, height)
    return surface


def links():
    width, height = BANNER
    surface, c = canvas(width, height)
    plate(c, width, height, "#4F8FB4", "#234A73")
    letters(c, "みんなとつながる", width / 2, 38, 20, (1, 1, 1), INK)
    for i, (sign, color) in enumerate((("贈", "#C8463C"), ("集", "#4FA36B"), ("報", "#3E8FD0"), ("話", "#E8963A"))):
        x = 43 + i * 50
        Pen(c).oval(x, 68, 20, 20, dark(rgb(color), 0.5))
        Pen(c).oval(x, 68, 18, 18, rgb(color))
        letters(c, sign, x, 75, 19, (1, 1, 1))
    frame(c, width, height)
    return surface


PLACES = {  # outside the game
    "gift_5d2c71e0": ("贈り物の頁", "合言葉を贈り物に", "#C8463C", "#6E2430", 2),
    "zuvi_3e90a9e8": ("集いの広場", "主様たちの語らい", "#4FA36B", "#24593F", 3),
    "twitter_b7d03569": ("ことり便り", "町の話題をいち早く", "#3E8FD0", "#1F4A7A", 0),
    "line_01b3635f": ("灯火の文", "催しを文でお届け", "#E8963A", "#7A4320", 1)}


def sign(text, color, width=66):
    surface, c = canvas(width, 28, 2)
    box(c, 2, 2, width - 4, 24, 12)
    Pen(c).fill(rgb(color), shade=0.25, outline=0.6, line=3)
    letters(c, text, width / 2, 19, 15, (1, 1, 1), dark(rgb(color), 0.7), 3)
    return surface


def phones(p):
    for x, y in ((8, 14), (58, 26)):
        p.shape([[x, y], [x + 34, y], [x + 34, y + 60], [x, y + 60]], INK, line=4)
        p.shape([[x + 5, y + 8], [x + 29, y + 8], [x + 29, y + 48], [x + 5, y + 48]], rgb("#BFE3EE"), line=2)
    p.line([(30, 6), (56, 0), (74, 16)], GOLD, 6)
    p.line([[63, 12], [75, 18], [78, 5]], GOLD, 6)


def sandals(p):
    """For whoever sets out."""
    for x, turn in ((4, -0.16), (46, 0.16)):
        p.c.save()
        p.c.translate(x + 25, 50)
        p.c.rotate(turn)
        p.c.scale(0.86, 0.86)
        p.c.translate(-48, -50)
        sandal(p, GOLD)
        p.c.restore()


def outfit(width=496, height=148):
    """What one takes along."""
    surface, c = canvas(width, height, 2)
    plate(c, width, height, "#3A4FA8", "#141B45")
    for x, size, thing in ((128, 0.95, lambda p: potion(p, rgb("#4FA36B"))), (368, 0.95, lambda p: purse(p, rgb("#C8463C"))),
                           (248, 1.25, sandals)):
        glow(c, x, 74, 90 * size, rgb("#FFD97A"), 0.55)
        c.save()
        c.translate(x - 50 * size, 74 - 50 * size)
        c.scale(size, size)
        thing(Pen(c))
        c.restore()
    frame(c, width, height)
    return surface


def place_button(motif, color, name):
    """Leads from the home screen to a place that the server names; looks like the buttons beside it."""
    surface, c = canvas(80, 84, 2)
    round_ = medallion(motif, 68, rgb(color), 0.68)
    c.save()
    c.translate(40 - round_.get_width() / 4, 36 - round_.get_height() / 4)
    c.scale(0.5, 0.5)
    c.set_source_surface(round_)
    c.paint()
    c.restore()
    width = 15 * len(name) + 18
    box(c, 40 - width / 2, 58, width, 23, 11.5)
    c.set_source_rgb(*dark(GOLD, 0.2))
    c.fill()
    box(c, 41 - width / 2, 59, width - 2, 21, 10.5)
    c.set_source_rgb(*rgb("#1F1A3E"))
    c.fill()
    letters(c, name, 40, 75, 15, rgb("#FFF4DC"))
    return surface


BANNERS = {
    "firefly": ("蛍火の夕べ", "特別討伐 開催中", "#3D4A8A", "#1F2450", 1),
    "birth": ("鶺鴒台の祝祭", "一日で力が戻ります", "#B5567A", "#5B2A55", 2),
    "welcome": ("町びらき", "はじめての任務 九つずつ", "#D9738F", "#7A3A66", 0),
    "carps": ("鯉のぼりの宴", "鯉のぼりを集めましょう", "#4F9FD0", "#245A8A", 0),
    "rain": ("紫陽花の雨宿り", "雨粒を集めましょう", "#6A78C8", "#2F3674", 2),
    "masks": ("化け灯籠の夜", "本編と祭事へ", "#A85A2F", "#4A2440", 3),
    "leaves": ("紅葉狩り", "山へ遠征に出ましょう", "#D07A2F", "#7A2F24", 1),
    "beginnings": ("はじまりの祭事", "二度目の道を歩きましょう", "#A8643A", "#5A2F3A", 0),
    "pot": ("よりぬきの祭事", "四つの具を集めましょう", "#6A5AA8", "#2F2A5A", 3),
    "presents": ("花贈り祭", "贈り物は、商店で", "#D0588A", "#6A2A55", 2),
    "chirps": ("ことり便り", "鍋の話題をいち早く", "#3E8FD0", "#1F4A7A", 1),
    "blossoms": ("今年も満開", "桜からのお知らせ", "#D9738F", "#7A3A66", 2),
    "guide": ("遊び方", "はじめての方はこちら", "#4FA36B", "#24593F", 3),
    "news": ("お知らせ", "最新の話題はこちら", "#C98A3A", "#7A4320", None, (200, 64))}


def outside(out):
    for name, words in BANNERS.items():
        save(banner(*words, scale=2), out / OUTSIDE / f"{name}.png", twice=True)
    save(links(), out / OUTSIDE / "game/links.png")
    for name, (title, text, above, below, hero) in PLACES.items():
        surface = banner(title, text, above, below, hero, scale=2)
        c = cairo.Context(surface)
        c.set_operator(cairo.OPERATOR_DEST_OVER)  # a photo's corners are never clear: they take the window's colour
        c.set_source_rgb(*mix(NIGHT, LACQUER, 0.5))
        c.paint()
        save_photo(surface, out / OUTSIDE / f"game/{name}.jpg")
    save(place_button(phones, "#3F8F6B", "連動"), out / OUTSIDE / "icon_linkage.png", twice=True)
    save(place_button(sandals, "#2F5DA8", "支度"), out / OUTSIDE / "icon_insignia.png", twice=True)
    save(place_button(bead, "#A8643A", "灰魂"), out / OUTSIDE / "icon_beads.png", twice=True)
    for number, text, color in ((1, "開催中", "#C8463C"), (7, "挑戦", "#8A5AB0")):
        save(sign(text, color), out / BUNDLES / f"EventBadge-17061501/Raw/1_{number}.png", twice=True)
    save(sign("限定", "#E8963A", 54), out / BUNDLES / "EventBadge-17061501/Raw/addBadge.png", twice=True)


def background(out):
    save(hall(), out / "bundles/Backgrounds-3203003/3203003.png")


JOBS = {"background": background, "menu": menu, "extras": extras, "movies": movies, "outside": outside}


def jobs():
    return dict.fromkeys(JOBS)


def make(out, name, _):
    JOBS[name](out)
