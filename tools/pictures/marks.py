"""The game's small marks: for each set one function that draws a member on 100 × 100.

The outline tells the set; colour and sign tell the member. No two sets share an outline.
"""
import math

import cairo

from elements import ELEMENTS
from held import HELD
from motifs import chest, heart_at
from palette import CREAM, GOLD, GOLD_DEEP, GOLD_PALE, INK, SANS, SUMI, WHITE, dark, light, rgb
from shapes import Pen, box, canvas, fill, notched, slope, stroke, text


def disc(p, r, above, below, x=50, y=50):
    p.c.new_path()
    p.c.arc(x, y, r, 0, 7)
    fill(p.c, slope(above, below, y - r, y + r))


def cut(p, points, tone, rim=GOLD_PALE, line=6):
    """A ground of any outline: dark edge, bright line, colour."""
    p.smooth(points)
    p.c.set_source_rgb(*INK)
    p.c.set_line_join(1)
    p.c.set_line_width(line * 2.6)
    p.c.stroke_preserve()
    p.c.set_source_rgb(*rim)
    p.c.set_line_width(line)
    p.c.stroke_preserve()
    x1, y1, x2, y2 = p.c.path_extents()
    fill(p.c, slope(light(tone, 0.18), dark(tone, 0.25), y1, y2))


def letter(p, words, size, y=50, color=WHITE, edge=None, face=SANS):
    text(p.c, words, 50, y, size, color, 0.5, True, face, edge=edge)


def poly(p, points, color=CREAM):
    p.shape(points, color, shade=0, outline=0)


def ring(p, x, y, r, color, width):
    p.c.new_path()
    p.c.arc(x, y, r, 0, 7)
    p.stroke(color, width)


def turned(p, degrees):
    p.c.translate(50, 50)
    p.c.rotate(math.radians(degrees))
    p.c.translate(-50, -50)


def sized(p, part, x=50, y=50):
    """What follows is smaller, its middle at x, y."""
    p.c.translate(x, y)
    p.c.scale(part, part)
    p.c.translate(-50, -50)


# --- jobs: round enamel in gold; the sign is what the job is known by

def sword(p, tone):
    turned(p, 45)
    poly(p, [[50, 12], [57, 22], [57, 62], [43, 62], [43, 22]])
    p.line([(33, 65), (67, 65)], CREAM, 8)
    p.line([(50, 68), (50, 84)], CREAM, 8)


def club(p, tone):
    turned(p, 45)
    poly(p, [[39, 18], (50, 12), [61, 18], [56, 66], [44, 66]])
    p.line([(50, 66), (50, 86)], CREAM, 8)
    for x, y in ((45, 26), (55, 34), (46, 43), (54, 52)):
        p.oval(x, y, 3.6, 3.6, tone)


def helmet(p, tone):
    sized(p, 0.88, 50, 52)
    poly(p, [[25, 60], (28, 42), (50, 30), (72, 42), [75, 60]])
    poly(p, [[24, 65], [76, 65], [88, 80], (66, 74), (50, 73), (34, 74), [12, 80]])
    for width, color in ((8, tone), (0.5, CREAM)):      # the crest
        for m in (-1, 1):
            horn = [[50, 56], (50 + m * 9, 40), [50 + m * 27, 14], (50 + m * 25, 34), (50 + m * 15, 50),
                    [50, 60]]
            p.smooth(horn)
            p.stroke(color, width)
            if color == CREAM:
                poly(p, horn)


def wing(p, tone):
    poly(p, [[22, 28], (52, 22), [82, 18], (80, 32), [70, 40], [77, 42], (70, 52), [60, 56], [66, 59],
             (56, 68), [46, 70], [48, 75], (34, 78), (22, 60)])
    for a, b in (((36, 40), (66, 38)), ((38, 54), (58, 54))):
        p.line([a, b], tone, 4)


def note(p, tone):
    p.line([[36, 68], [36, 28], [70, 21], [70, 60]], CREAM, 8)
    p.line([(36, 33), (70, 26)], CREAM, 10)
    for x, y in ((29, 69), (63, 62)):
        p.oval(x, y, 10.5, 8.5, CREAM)


def curved_jewel(p, tone):
    sized(p, 0.8, 47, 50)
    poly(p, [(56, 14), (80, 26), (84, 50), (70, 74), (42, 88), [22, 82], (40, 74), (48, 62), (34, 54),
             (28, 36), (38, 20)])
    p.oval(54, 37, 8.5, 8.5, tone)


def pentagram(p, tone):
    points = [[50 + 32 * math.sin(i * 4 * math.pi / 5), 52 - 32 * math.cos(i * 4 * math.pi / 5)]
              for i in range(5)]
    p.smooth(points)
    p.stroke(CREAM, 6.5)


def shuriken(p, tone):
    turned(p, 20)
    poly(p, [[50 + r * math.sin(a), 50 - r * math.cos(a)] for i in range(4)
             for r, a in ((36, i * math.pi / 2), (13, i * math.pi / 2 + 0.95))])
    p.oval(50, 50, 6, 6, tone)


JOBS = {"101": (sword, "#2F62B8"), "102": (club, "#B5392F"), "103": (helmet, "#2F7F55"),
        "104": (wing, "#2E93B0"), "105": (note, "#C87A22"),
        "106": (curved_jewel, "#C0507F"), "107": (pentagram, "#6F4BA6"), "108": (shuriken, "#4A5470")}
SUN, MOON = (rgb("#FFF3C0"), rgb("#F0A52E")), (rgb("#D9CCFF"), rgb("#6A4BB0"))


def job_disc(p, key, x=50, y=50, r=37.5):
    """The sign on its enamel, which every kind of ring holds."""
    sign, tone = JOBS[key][0], rgb(JOBS[key][1])
    disc(p, r + 2.5, dark(tone, 0.62), dark(tone, 0.72), x, y)
    disc(p, r, light(tone, 0.2), dark(tone, 0.25), x, y)
    sized(p, r / 37, x, y)
    sign(p, dark(tone, 0.1))


def job(p, key):
    disc(p, 50, INK, INK)
    disc(p, 46.5, GOLD_PALE, GOLD_DEEP)
    job_disc(p, key, r=38)


def job_ring(p, key):
    """Around a basic job: how far it is lit gold or violet shows the way taken."""
    if key == "frame":
        disc(p, 50, INK, INK)
        disc(p, 46.5, rgb("#7A6238"), rgb("#4A3820"))
        return
    start, color = (math.pi * 0.75, rgb("#FFE9A0")) if key == "holy" else (-math.pi * 0.25, rgb("#A07CFF"))
    p.c.new_path()
    p.c.arc(50, 50, 41.8, start + 0.07, start + math.pi - 0.07)
    p.c.set_line_cap(cairo.LINE_CAP_BUTT)
    stroke(p.c, color, 9.4)


def job_basis(p, key):
    job_disc(p, key, r=35.5)


def job_holy(p, key):
    """A senior job in the sun's rays."""
    rays = [[50 + r * math.sin(i * math.pi / 12), 50 - r * math.cos(i * math.pi / 12)]
            for i in range(24) for r in ((49, 38)[i % 2],)]
    p.smooth(rays)
    p.stroke(INK, 7)
    p.smooth(rays)
    fill(p.c, slope(*SUN, 0, 100))
    job_disc(p, key, r=34)


def job_dark(p, key):
    """A senior job in the moon's crescent."""
    disc(p, 50, INK, INK)
    disc(p, 47, *MOON)
    job_disc(p, key, 57, 43, 34.5)


# --- who a hero is

TRIBES = {"1": ("神", "#B07A1E"), "2": ("人", "#2F62B8"), "3": ("妖", "#8A3F9E")}


def tribe(p, key):
    """A piece of the chess game."""
    cut(p, [[50, 8], [80, 20], [92, 92], [8, 92], [20, 20]], rgb(TRIBES[key][1]))
    letter(p, TRIBES[key][0], 60, 58)


GENERATIONS = {"2": ("桜", "#D0588A"), "3": ("双", "#2F8A66")}


def generation(p, key):
    """A square seal."""
    box(p.c, 2, 2, 96, 96, 18)
    fill(p.c, INK)
    box(p.c, 6, 6, 88, 88, 14)
    fill(p.c, CREAM)
    box(p.c, 12, 12, 76, 76, 9)
    tone = rgb(GENERATIONS[key][1])
    fill(p.c, slope(light(tone, 0.1), dark(tone, 0.2), 12, 88))
    letter(p, GENERATIONS[key][0], 64)


def squad(p, key):
    """A back banner with the squad's number."""
    cut(p, [[14, 8], [86, 8], [86, 92], [50, 76], [14, 92]], rgb("#C4392F"))
    letter(p, "一二三四五六七八九十"[int(key) - 1], 62, 43)


def slot(p, key):
    """Where a hero stands: the front row is on the right."""
    box(p.c, 12, 2, 76, 96, 14)
    fill(p.c, INK)
    box(p.c, 16, 6, 68, 88, 11)
    stroke(p.c, GOLD, 4)
    for at in range(6):
        on = at == int(key)
        p.oval(67 if at < 3 else 33, 24 + at % 3 * 26, 12 if on else 7, 12 if on else 7,
               GOLD if on else rgb("#6A75AE"))


# --- one word about a hero or a thing: a plain round stamp

WORDS = {"new": ("新", "#D9362F"), "main": ("主", "#E08A12"), "provisional": ("仮", "#5A6686"),
         "promotable": ("転", "#2B8A9E"),
         "level_max": ("極", "#7A3FA0"), "inherited": ("継", "#3F7F4A"), "prize": ("賞", "#C8463C")}


def word(p, key):
    disc(p, 50, INK, INK)
    disc(p, 46, WHITE, WHITE)
    tone = rgb(WORDS[key][1])
    disc(p, 39, light(tone, 0.08), dark(tone, 0.12))
    letter(p, WORDS[key][0], 56)


def leader(p, key):
    """The commander's fan."""
    fan = [(50, 12), (78, 4), (96, 26), (88, 42), (92, 60), (70, 68), (50, 62), (30, 68), (8, 60), (12, 42),
           (4, 26), (22, 4)]
    for width, color in ((15, INK), (8, CREAM)):
        p.line([(50, 60), (50, 92)], color, width + 8)
        p.smooth(fan)
        p.stroke(color, width)
    p.line([(50, 60), (50, 92)], rgb("#8A2F24"), 9)
    p.shape(fan, GOLD, shade=0.3, outline=0)
    p.oval(50, 37, 15, 15, rgb("#C4392F"))


def lock(p, key):
    shut = key == "1"
    tone = GOLD if shut else rgb("#8F96B8")
    bow = [(30, 52), (30, 28), (50, 10), (70, 28), (70, 52)]
    if not shut:
        bow = [(30, 52), (30, 26), (50, 8), (68, 20), [70, 30]]
    p.line(bow, INK, 21)
    p.line(bow, rgb("#DDE3F4") if shut else rgb("#A9B0CC"), 11)
    cut(p, [[18, 48], [82, 48], [82, 90], [18, 90]], tone, light(tone, 0.5), 4)
    p.oval(50, 64, 7, 7, INK)
    p.line([(50, 64), (50, 76)], INK, 6)


HEART = heart_at(50, 50, 42)


def heart(p, key):
    """Trust; "pair": what two heroes feel, and its stories."""
    if key == "pair":
        p.c.save()
        p.c.translate(36, 4)
        p.c.scale(0.64, 0.64)
        cut(p, HEART, rgb("#F7A63C"), CREAM)
        p.c.restore()
        p.c.translate(0, 28)
        p.c.scale(0.7, 0.7)
    cut(p, HEART, rgb("#E8437A"), CREAM)
    p.line([(22, 40), (24, 28), (33, 23)], WHITE, 7, 0.85)


def reached(p, key):
    """A target or a prize that was reached: the teacher's flower."""
    coil = [(50 + (2 + i * 1.5) * math.sin(i * 0.72), 50 - (2 + i * 1.5) * math.cos(i * 0.72))
            for i in range(15)]
    for width, color in ((14, INK), (7, rgb("#FF6A55"))):
        p.c.new_path()
        for i in range(8):
            turn = i * math.pi / 4
            p.c.arc(50 + 31 * math.cos(turn), 50 + 31 * math.sin(turn), 13.5, turn - 1.5, turn + 1.5)
        p.c.close_path()
        p.stroke(color, width)
        p.line(coil, color, width)


# --- why a hero is busy: round in a cream ring, large over the grey portrait

def flags(p, tone):
    for x, y in ((30, 26), (56, 18)):
        p.line([(x, y), (x, 82)], CREAM, 6)
        poly(p, [[x, y], [x + 23, y], [x + 23, y + 34], [x, y + 34]])


def hammer(p, tone):
    turned(p, -40)
    p.line([(50, 40), (50, 86)], CREAM, 9)
    poly(p, [[24, 18], [76, 18], [76, 42], [24, 42]])


def flower(p, tone):
    for i in range(5):
        p.oval(50 + 18 * math.sin(i * 1.2566), 50 - 18 * math.cos(i * 1.2566), 14, 14, CREAM)
    p.oval(50, 50, 9, 9, GOLD)


def broom(p, tone):
    turned(p, 40)
    p.line([(50, 10), (50, 50)], CREAM, 7)
    poly(p, [[40, 48], [60, 48], [74, 86], (50, 91), [26, 86]])
    for x in (40, 50, 60):
        p.line([(x, 70), (50 + (x - 50) * 1.4, 90)], tone, 4)
    p.line([(39, 55), (61, 55)], tone, 4.5)


def asleep(p, tone):
    poly(p, [[60, 14], (30, 24), (20, 52), (34, 78), (62, 84), [82, 70], (58, 68), (46, 50), (48, 28)])
    p.line([[62, 28], [80, 28], [62, 50], [80, 50]], CREAM, 7)


def boat(p, tone):
    p.line([(50, 14), (50, 64)], CREAM, 5)
    poly(p, [[53, 18], (76, 34), [82, 56], [53, 56]])
    poly(p, [[47, 26], (32, 42), [24, 56], [47, 56]])
    poly(p, [[14, 63], [86, 63], (76, 80), [66, 84], [34, 84], (24, 80)])


def pagoda(p, tone):
    p.line([(50, 10), (50, 24)], CREAM, 5)
    for y, w in ((22, 20), (42, 27), (62, 34)):
        poly(p, [[50, y - 4], (50 + w * 0.5, y + 4), [50 + w, y + 11], [50 - w, y + 11],
                 (50 - w * 0.5, y + 4)])
        poly(p, [[50 - w * 0.5, y + 10], [50 + w * 0.5, y + 10], [50 + w * 0.5, y + 18],
                 [50 - w * 0.5, y + 18]])


def spent(p, tone):
    poly(p, [[72, 12], (46, 22), (22, 44), (24, 72), (48, 86), (72, 74), (76, 52), (62, 36)])
    for x in (39, 59):
        p.line([(x - 6, 51), (x + 6, 63)], tone, 5)
        p.line([(x + 6, 51), (x - 6, 63)], tone, 5)


STATES = {"1": (flags, "#2F62B8"), "2": (hammer, "#B5482F"), "3": (flower, "#2F8A4F"),
          "4": (broom, "#B5482F"), "5": (broom, "#2F8A4F"),
          "6": (asleep, "#6A4BA6"), "7": (boat, "#1F8296"), "8": (pagoda, "#A06A1E"), "9": (spent, "#4A5068")}


def state(p, key):
    sign, tone = STATES[key][0], rgb(STATES[key][1])
    disc(p, 50, INK, INK)
    disc(p, 46, CREAM, CREAM)
    disc(p, 40, light(tone, 0.1), dark(tone, 0.2))
    sized(p, 0.92)
    sign(p, dark(tone, 0.1))


# --- elements: a wishing jewel

def element(p, key):
    sign, tone = ELEMENTS[key][0], rgb(ELEMENTS[key][1])
    pale = key == "holy"
    cut(p, [[50, 4], (60, 15), (86, 32), (94, 58), (80, 86), (50, 95), (20, 86), (6, 58), (14, 32), (40, 15)],
        tone,
        GOLD if pale else light(tone, 0.55), 5)
    letter(p, sign, 60, 58, rgb("#B5541A") if pale else WHITE, None if pale else dark(tone, 0.5))


# --- battle: buffs blue and rising, debuffs red and falling, bad states violet

EFFECTS = {
    "attack": "攻", "mattack": "魔", "defence": "防", "defense": "防", "mdefence": "護", "mdefense": "護",
    "evasion": "避",
    "critical": "会", "max_hp": "体", "hp": "体", "str": "腕", "inte": "知", "vit": "耐", "pie": "器", "agi": "敏",
    "luk": "運", "guard": "盾", "endure": "命",
    "fire": "火", "water": "水", "wind": "木", "thunder": "金", "earth": "土", "holy": "陽", "dark": "陰"}
BAD_STATES = {"poison": "毒", "sleep": "眠", "seal": "封", "silence": "黙", "paralysis": "痺", "confusion": "乱",
              "burn": "焼",
              "freeze": "凍", "blind": "暗", "stun": "絶", "charm": "魅", "curse": "呪"}
KINDS = {"buff": "#2474CC", "debuff": "#C8452F", "state": "#7A3FA8"}


def effect(p, key):
    """The key is kind_name: buff_attack."""
    kind, name = key.split("_", 1)
    tone = rgb(KINDS[kind])
    box(p.c, 0, 0, 100, 100, 20)
    fill(p.c, INK)
    box(p.c, 5, 5, 90, 90, 16)
    fill(p.c, light(tone, 0.5))
    box(p.c, 11, 11, 78, 78, 11)
    fill(p.c, slope(light(tone, 0.08), dark(tone, 0.25), 11, 89))
    letter(p, (BAD_STATES if kind == "state" else EFFECTS)[name], 66, 50)
    if kind != "state":
        m = 1 if kind == "buff" else -1
        for r, color in ((21, INK), (13, rgb("#A8F0FF") if m > 0 else rgb("#FFD48A"))):
            p.c.new_path()
            for dx, dy in ((-r, r * 0.62), (0, -r), (r, r * 0.62)):
                p.c.line_to(82 + dx, (18 if m > 0 else 82) + dy * m)
            p.c.close_path()
            fill(p.c, color)


# --- equipment, runes, skills

def gear_level(p, key):
    """A gold plate."""
    notched(p.c, 0, 0, 100, 100, 14)
    fill(p.c, INK)
    notched(p.c, 6, 6, 88, 88, 12)
    fill(p.c, slope(GOLD_PALE, rgb("#D08F2A"), 6, 94))
    letter(p, "壱弐参四五六七八九"[int(key) - 1], 74, 50, SUMI)


RUNES = {"1": ("体", "#3F9A5C"), "2": ("刃", "#D0612A"), "3": ("術", "#7A4BC0"), "4": ("守", "#2F6FC8"),
         "5": ("護", "#2A93A0"), "6": ("疾", "#7A9A2A"),
         "7": ("閃", "#D6A212"), "8": ("癒", "#D0588A")}


def rune(p, key):
    """Cut into a six-sided stone."""
    sign, tone = RUNES[key][0], rgb(RUNES[key][1])
    cut(p, [[50, 5], [89, 27], [89, 73], [50, 95], [11, 73], [11, 27]], dark(tone, 0.35), rgb("#A9B4CE"), 8)
    letter(p, sign, 54, 50, light(tone, 0.8), dark(tone, 0.75))


def slash(p):
    poly(p, [[8, 66], (48, 52), [82, 6], (70, 60)])
    poly(p, [[30, 90], (66, 78), [94, 42], (86, 84)])


def thrust(p):
    turned(p, 45)
    poly(p, [[50, 10], [66, 44], [55, 40], [55, 88], [45, 88], [45, 40], [34, 44]])


def volley(p):
    for x, y in ((28, 34), (50, 20), (72, 34)):
        p.line([(x, y), (x, y + 42)], CREAM, 6)
        poly(p, [[x, y + 56], [x - 11, y + 36], [x + 11, y + 36]])


def spell(p):
    poly(p, [[50 + (38 if i % 2 == 0 else 13) * math.sin(i * math.pi / 4),
              50 - (38 if i % 2 == 0 else 13) * math.cos(i * math.pi / 4)] for i in range(8)])


def whirl(p):
    for r, start in ((32, 0.4), (18, 3.2)):
        p.c.new_path()
        p.c.arc(50, 50, r, start, start + 4.6)
        p.stroke(CREAM, 9)


def cure(p):
    p.line([(50, 20), (50, 80)], CREAM, 19)
    p.line([(20, 50), (80, 50)], CREAM, 19)


def rise(p):
    for y in (22, 46):
        p.line([[24, y + 26], [50, y], [76, y + 26]], CREAM, 12)


def shield(p):
    poly(p, [[50, 14], (64, 22), [80, 24], (78, 58), [50, 88], (22, 58), [20, 24], (36, 22)])


def swift(p):
    for y, x in ((30, 34), (50, 20), (70, 40)):
        p.line([(x, y), (80, y)], CREAM, 9)


def eye(p):
    poly(p, [[12, 50], (32, 28), (50, 22), (68, 28), [88, 50], (68, 72), (50, 78), (32, 72)])
    p.oval(50, 50, 15, 15, INK)
    p.oval(50, 50, 6, 6, CREAM)


def clover(p):
    for dx, dy in ((-15, -15), (15, -15), (-15, 15), (15, 15)):
        p.oval(50 + dx, 50 + dy, 15, 15, CREAM)


def spirit(p):
    poly(p, [[54, 10], (78, 44), (76, 74), (50, 88), (24, 74), (24, 52), [34, 40], (40, 52), [46, 44]])


ACTIVE = {"1": (slash, "#C8402F"), "2": (thrust, "#C8702A"), "3": (volley, "#2F8A4F"),
          "4": (spell, "#6A4BB8"), "5": (whirl, "#2474CC"), "6": (cure, "#D0588A")}
PASSIVE = {"11": (rise, "#C8402F"), "12": (shield, "#2F62B8"), "13": (swift, "#2F8A4F"),
           "14": (eye, "#A8782A"), "15": (clover, "#5A8A2A"), "16": (spirit, "#6A4BB8")}


def skill(p, key):
    """Active, 1 to 6: a gold square with rays; passive, 11 to 16: a silver one, cut at the corners."""
    active = int(key) < 10
    sign, tone = (ACTIVE if active else PASSIVE)[key]
    tone = rgb(tone)
    k = p.c

    def outline(edge, radius):
        box(k, edge, edge, 100 - 2 * edge, 100 - 2 * edge, radius) if active else eight(k, edge)

    outline(0, 18)
    fill(k, INK)
    outline(4, 15)
    fill(k, slope(GOLD_PALE, GOLD_DEEP, 0, 100) if active else slope(rgb("#F2F6FC"), rgb("#76839E"), 0, 100))
    outline(11, 10)
    fill(k, slope(light(tone, 0.12), dark(tone, 0.4), 0, 100))
    if active:
        k.save()
        outline(11, 10)
        k.clip()
        for i in range(9):
            k.move_to(50, 50)
            k.arc(50, 50, 90, i * 0.698, i * 0.698 + 0.3)
            fill(k, WHITE, 0.14)
        k.restore()
    sized(p, 0.76)
    sign(p)


def eight(c, e, corner=18):
    a, b = e, 100 - e
    c.new_path()
    for point in ((a + corner, a), (b - corner, a), (b, a + corner), (b, b - corner), (b - corner, b),
                  (a + corner, b), (a, b - corner), (a, a + corner)):
        c.line_to(*point)
    c.close_path()


# --- strategies: a silk scroll

STRATEGIES = {"1": ("兵", "#2F62B8"), "2": ("英", "#B5781E"), "3": ("霊", "#5B46A0"), "4": ("属", "#C8452F"),
              "5": ("異", "#2F8A66"), "6": ("能", "#B8457F")}


def strategy(p, key):
    sign, tone = STRATEGIES[key][0], rgb(STRATEGIES[key][1])
    box(p.c, 10, 8, 80, 84, 4)
    fill(p.c, INK)
    box(p.c, 14, 12, 72, 76, 2)
    fill(p.c, slope(light(tone, 0.15), dark(tone, 0.2), 12, 88))
    for y0 in (10, 90):
        p.line([(10, y0), (90, y0)], INK, 20)
        p.line([(10, y0), (90, y0)], GOLD, 12)
        p.line([(12, y0 - 2.5), (88, y0 - 2.5)], GOLD_PALE, 4)
    letter(p, sign, 58, 50)


# --- quests and expeditions

DIFFICULTIES = {"type1": ("易", "#2F8A4F"), "type2": ("並", "#2474CC"), "type3": ("難", "#7A3FA8"),
                "type4": ("鬼", "#CC342A")}


def difficulty(p, key):
    """A paper lantern."""
    sign, tone = DIFFICULTIES[key][0], rgb(DIFFICULTIES[key][1])
    cut(p, [[30, 14], [70, 14], (92, 32), (95, 50), (92, 68), [70, 86], [30, 86], (8, 68), (5, 50), (8, 32)],
        tone, light(tone, 0.6), 5)
    for y0 in (8, 92):
        p.line([(30, y0), (70, y0)], INK, 15)
        p.line([(30, y0), (70, y0)], GOLD, 8)
    letter(p, sign, 58, 50, WHITE, dark(tone, 0.45))




def plum(p):
    for i in range(5):
        p.oval(50 + 21 * math.sin(i * 1.2566), 50 - 21 * math.cos(i * 1.2566), 15.5, 15.5, WHITE)
    p.oval(50, 50, 9, 9, GOLD)


def bamboo(p):
    for top, bottom in ((12, 33), (38, 60), (65, 90)):
        poly(p, [[34, top], [49, top], [49, bottom], [34, bottom]], WHITE)
    for leaf in ([[54, 38], (68, 20), [90, 14], (80, 32)], [[54, 42], (74, 38), [94, 48], (74, 54)],
                 [[54, 48], (68, 54), [80, 74], (62, 66)],
                 [[30, 62], (18, 58), [6, 68], (20, 72)]):
        poly(p, leaf, WHITE)


def pine(p):
    p.line([(40, 90), (54, 72), (46, 54), (54, 34)], rgb("#FFE2A0"), 8)
    for x, y, w in ((54, 28, 26), (27, 52, 20), (73, 62, 21)):
        poly(p, [[x - w, y + 6], (x - w * 0.9, y - 5), (x - w * 0.45, y - 9), (x, y - 15),
                 (x + w * 0.45, y - 9), (x + w * 0.9, y - 5), [x + w, y + 6]], WHITE)


RANKS = {"plum": (plum, "#D0406A"), "bamboo": (bamboo, "#2F8A4F"), "pine": (pine, "#D08A12")}


def stage_rank(p, key):
    sign, tone = RANKS[key][0], rgb(RANKS[key][1])
    disc(p, 50, INK, INK)
    p.c.new_path()
    for i in range(16):            # a scalloped rosette, so that it is never taken for a job
        a = i * math.pi / 8
        p.c.new_sub_path()
        p.c.arc(50 + 41 * math.sin(a), 50 - 41 * math.cos(a), 9, 0, 7)
    fill(p.c, slope(GOLD_PALE, GOLD_DEEP, 0, 100))
    disc(p, 40, light(tone, 0.12), dark(tone, 0.2))
    sized(p, 0.86)
    sign(p)


BADGES = {"new": ("新着", "#D9362F"), "success": ("成功", "#2F8A66"), "great": ("大成功", "#D08A12")}


def badge(p, key):
    """A ribbon on stages and expeditions."""
    words, tone = BADGES[key][0], rgb(BADGES[key][1])
    wide = (50 + 62 * len(words)) / 2
    for out, color in ((0, INK), (5, CREAM), (12, None)):
        box(p.c, 50 - wide + out, out, 2 * wide - 2 * out, 100 - 2 * out, 50 - out)
        fill(p.c, color or slope(light(tone, 0.12), dark(tone, 0.15), 0, 100))
    letter(p, words, 58)


CHESTS = {"": ("#A8794E", "#5E3D26", "#D9B888"), "blonze": ("#C8682F", "#F2B27A", "#FFD9A8"),
          "silver": ("#93A6C0", "#F4F8FF", "#FFFFFF"),
          "gold": ("#EDB02A", "#C4392F", "#FFF3C0"), "black": ("#3A3158", "#F2C14E", "#FFF3C0")}


def treasure(p, key):
    tone, band, plate = (rgb(color) for color in CHESTS[key])
    hull = [[6, 44], (10, 20), [26, 10], [74, 10], (90, 20), [94, 44], [90, 90], [10, 90]]
    p.smooth(hull)
    p.stroke(INK, 12)
    chest(p, tone, band, plate)


def jewel(p, key):
    """0 empty, 1 growing again, 2 held or staked, 3 no place for one."""
    if key == "3":
        p.oval(50, 50, 13, 13, rgb("#4A5080"))
        return
    disc(p, 48, INK, INK)
    ring(p, 50, 50, 43, GOLD if key == "2" else rgb("#6A75AE"), 5)
    r = {"0": 0, "1": 17, "2": 36}[key]
    if r:
        disc(p, r, rgb("#D9A8FF"), rgb("#7A2FC8"))
        p.oval(50 - r * 0.3, 50 - r * 0.42, r * 0.28, r * 0.18, WHITE, 0.9)


def held(p, key):
    HELD[key](p)


GOODS = {"category01": ("薬", "#C8402F"), "category02": ("武", "#B5541E"), "category03": ("書", "#2F62B8"),
         "category04": ("福", "#D08A12"),
         "category05": ("贈", "#D0588A"), "category06": ("材", "#7A5A3A"), "category07": ("印", "#6A4BB8"),
         "category08": ("英", "#A8457F"),
         "category09": ("防", "#4A6AA0"), "category10": ("景", "#2F8A4F"), "category11": ("家", "#2A8A96")}


def goods(p, key):
    """A shop's curtain."""
    sign, tone = GOODS[key][0], rgb(GOODS[key][1])
    cut(p, [[12, 14], [88, 14], [88, 90], [64, 90], [62, 78], [60, 90], [40, 90], [38, 78], [36, 90],
            [12, 90]], tone, light(tone, 0.6), 4)
    p.line([(6, 11), (94, 11)], INK, 17)
    p.line([(6, 11), (94, 11)], rgb("#D9A864"), 9)
    letter(p, sign, 54, 48)


SEEDS = {"1": "#F58AAE", "2": "#F7C52E", "3": "#6F9CF0", "4": "#EE5A44", "5": "#A878E8", "6": "#FFFFFF"}


def seed(p, key):
    """A paper bag with its flower."""
    tone = rgb(SEEDS[key])
    bag = rgb("#F1DFB8") if key != "6" else rgb("#7FB89A")
    p.shape([[18, 20], [82, 20], (88, 56), [80, 94], [20, 94], (12, 56)], bag, line=5)
    p.shape([[12, 6], [88, 6], [84, 24], [16, 24]], dark(bag, 0.2), line=5)
    for r, color in ((13, dark(tone, 0.45)), (10, tone)):
        for i in range(5):
            p.oval(50 + 14 * math.sin(i * 1.2566), 59 - 14 * math.cos(i * 1.2566), r, r, color)
    p.oval(50, 59, 7, 7, rgb("#E8941E") if key != "4" else GOLD_PALE)




SALES = {"first": ("初回", "#D9362F"), "time": ("期間", "#7A3FA8"), "discount": ("特売", "#E08A12")}


def sale(p, key):
    words, tone = SALES[key]
    tone = rgb(tone)
    burst = [[50 + r * math.sin(i * math.pi / 14), 50 - r * math.cos(i * math.pi / 14)] for i in range(28)
             for r in ((48, 40)[i % 2],)]
    cut(p, burst, tone, CREAM, 4)
    letter(p, words, 37, 50, WHITE, dark(tone, 0.4))


def bonus(p, _):
    """What a squad sets off where it goes: a drum's sound, with the word that it is at work."""
    tone = rgb("#2474CC")
    rays = [(50 + r * math.sin(i * math.pi / 16), 50 - r * math.cos(i * math.pi / 16))
            for i in range(32) for r in ((48, 43)[i % 2],)]
    cut(p, rays, rgb("#F0B23C"), GOLD_PALE, 4)
    disc(p, 37, light(tone, 0.1), dark(tone, 0.2))
    letter(p, "経験", 31, 42, WHITE, dark(tone, 0.5))
    letter(p, "発動中", 15, 67, GOLD_PALE, dark(tone, 0.5))


def recipe(p, key):
    """How to make a piece of equipment: a rolled sheet; the rare one in gold."""
    tone, edge = (rgb("#3C6BB8"), CREAM) if key == "normal" else (rgb("#B5781E"), GOLD_PALE)
    p.c.save()
    turned(p, -14)
    p.shape([[20, 16], [80, 16], [80, 84], [20, 84]], tone, line=5)
    for at in (32, 48, 64):
        p.line([(28, at + 2), (72, at + 2)], light(tone, 0.3), 2)
        p.line([(at + 2, 24), (at + 2, 76)], light(tone, 0.3), 2)
    p.line([[34, 66], [62, 32]], edge, 7)
    p.line([[50, 26], [70, 42]], edge, 12)
    for y in (14, 86):
        p.line([(16, y), (84, y)], INK, 17)
        p.line([(16, y), (84, y)], edge, 9)
    p.c.restore()


# --- every set with its members

def numbers(count, first=1):
    return [str(number) for number in range(first, first + count)]


SETS = {
    "job": (job, JOBS), "job_ring": (job_ring, ("frame", "holy", "dark")), "job_basis": (job_basis, JOBS),
    "job_holy": (job_holy, JOBS), "job_dark": (job_dark, JOBS),
    "tribe": (tribe, TRIBES), "generation": (generation, GENERATIONS), "squad": (squad, numbers(10)),
    "slot": (slot, numbers(6, 0)), "state": (state, STATES), "word": (word, WORDS),
    "leader": (leader, ("1",)), "reached": (reached, ("1",)), "lock": (lock, ("0", "1")),
    "heart": (heart, ("trust", "pair")),
    "element": (element, ELEMENTS), "gear_level": (gear_level, numbers(9)),
    "rune": (rune, RUNES), "bonus": (bonus, ("exp",)), "recipe": (recipe, ("normal", "rare")),
    "skill": (skill, (*ACTIVE, *PASSIVE)), "strategy": (strategy, STRATEGIES),
    "difficulty": (difficulty, DIFFICULTIES), "stage_rank": (stage_rank, RANKS),
    "badge": (badge, BADGES), "treasure": (treasure, CHESTS), "jewel": (jewel, numbers(4, 0)),
    "held": (held, HELD), "goods": (goods, GOODS), "sale": (sale, SALES),
    "effect": (effect, [f"{kind}_{name}" for kind in ("buff", "debuff") for name in EFFECTS]
               + [f"state_{name}" for name in BAD_STATES]),
}
MARGIN = 4  # outlines reach a little beyond the 100


def width(name, key):
    """Most marks are square."""
    if name == "badge":
        return 50 + 62 * len(BADGES[key][0])
    return 100


def picture(name, key, height):
    """A member of a set, `height` pixels high."""
    wide, scale = width(name, key), height / (100 + 2 * MARGIN)
    surface, c = canvas(wide + 2 * MARGIN, 100 + 2 * MARGIN, scale)
    c.translate(MARGIN + (wide - 100) / 2, MARGIN)
    SETS[name][0](Pen(c), key)
    return surface
