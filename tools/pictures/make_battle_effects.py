"""Makes the movies that flash among the fighters. A fighter's feet are at [0, 0], a thousand units of a movie are
one of the field; the script of a battle names the clips. A clip that ends in "_enemy" plays where an enemy is
hit: the blow comes from the right."""
import math
import random

from lights import OF_ELEMENT, TONES, light, turned, write_movie
from marks import picture
from palette import rgb
from shapes import canvas, fill, glow, save, slope
from world import table

SKILLS, EFFECTS = "bundles/SkillLwf", "bundles/BattleImages/Effects"
BODY = -95  # the middle of a figure
STEEL, LANTERN, LIFE = "#CFE4FF", "#FFD35C", "#8CF0A0"


def around(count, dice, near, far, flat=1.0):
    """Places that fly apart: the angle, where they start and where they end."""
    for i in range(count):
        angle = 2 * math.pi * i / count + dice.uniform(-0.25, 0.25)
        reach = dice.uniform(0.6, 1) * far
        yield (near * math.cos(angle), near * math.sin(angle) * flat,
               reach * math.cos(angle), reach * math.sin(angle) * flat)


def sparks(dice, tone, at, frames, count=9, far=90, y=BODY, shape="star", size=0.3, more=None):
    """What flies off where something is hit."""
    return [light(shape, tone, {at: (x1, y + y1, size, 1, more),
                                at + frames: (x2, y + y2 + 12, size * 0.4, 0, more)}, **{"from": at})
            for x1, y1, x2, y2 in around(count, dice, 14, far)]


def impact(tone, at, frames=7, size=0.75):
    return [light("flash", tone, {at: (0, BODY, size * 0.4, 1, {"rotation": 0}),
                                  at + 2: (0, BODY, size, 1, {"rotation": 14}),
                                  at + frames: (0, BODY, size * 1.15, 0, {"rotation": 24})}, **{"from": at}),
            light("ring", tone, {at: (0, BODY, 0.15, 0.9), at + frames + 2: (0, BODY, size, 0)}, **{"from": at})]


# --- the usual blows, which belong to no skill

def slash(dice):
    """Down from the upper right."""
    parts = [light("crescent", tone, {1: (34, BODY - 8, size, 0, {"rotation": -100}),
                                      2: (20, BODY - 6, size, 1, {"rotation": -74}),
                                      5: (-8, BODY, size, 1, {"rotation": -22}),
                                      10: (-16, BODY + 6, size * 1.06, 0, {"rotation": -6})})
             for tone, size in ((LANTERN, 1.05), ("#FFFFFF", 0.92))]
    return 16, parts + impact(LANTERN, 4) + sparks(dice, "#FFE9B0", 4, 10)


def thrust(dice):
    parts = [light("streak", tone, {1: (150, BODY + y, [0.5, wide], 0), 3: (40, BODY + y, [1.1, wide], 1),
                                    6: (-40, BODY + y, [1.1, wide * 0.7], 0.9), 10: (-90, BODY + y, [0.9, 0.1], 0)})
             for y, wide, tone in ((0, 1.1, "#9FD4FF"), (-22, 0.45, STEEL), (20, 0.45, STEEL), (0, 0.6, "#FFFFFF"))]
    return 15, parts + impact(STEEL, 3, size=0.6) + sparks(dice, STEEL, 3, 9, far=80)


def blunt(dice):
    shock = [light("ring", LANTERN, {at: (0, BODY, 0.2, 1), at + 9: (0, BODY, size, 0)}, **{"from": at})
             for at, size in ((1, 0.9), (4, 0.6))]
    dust = [light("smoke", "#E8CDA0", {3: (x1, -12, 0.3, 0.7), 15: (x2, -18, 0.8, 0)}, blend="normal", **{"from": 3})
            for x1, _, x2, _ in around(6, dice, 20, 90)]
    return 16, dust + impact("#FFB65C", 1, 9, 0.95) + shock + sparks(dice, "#FFE9B0", 2, 11, 11, 100)


def arrow(dice):
    flight = {"picture": "arrow.png", "to": 5,
              "keys": {"1": {"at": [330, BODY - 60], "scale": 0.9, "rotation": -10},
                       "5": {"at": [20, BODY], "rotation": -10}}}
    trace = light("streak", STEEL, {1: (420, BODY - 78, [0.8, 0.3], 0.8, {"rotation": -10}),
                                    5: (110, BODY - 20, [0.9, 0.3], 0.8, {"rotation": -10}),
                                    9: (60, BODY - 10, [0.3, 0.1], 0, {"rotation": -10})})
    return 16, [trace, flight] + impact(STEEL, 5, size=0.55) + sparks(dice, STEEL, 5, 9, 7, 70)


def orb(dice):
    tone = "#C9B0FF"
    flight = [light("orb", tone, {1: (300 + 22 * i, BODY - 40 - 3 * i, size, alpha),
                                  6: (8 * i, BODY, size, alpha), 7: (0, BODY, size, 0)}, to=7)
              for i, size, alpha in ((3, 0.35, 0.3), (2, 0.5, 0.45), (1, 0.65, 0.6), (0, 0.85, 1))]
    return 18, flight + impact(tone, 6, 9, 0.8) + sparks(dice, "#F0E6FF", 6, 11, 10, 95)


def great(dice):
    """A special skill strikes."""
    columns = [light("pillar", tone, {1: (0, -190, [0.2, 1.7], 0), 4: (0, -190, [wide, 1.7], 1),
                                      12: (0, -190, [wide * 0.8, 1.7], 0.9), 22: (0, -190, [0.05, 1.8], 0)})
               for tone, wide in ((LANTERN, 1.5), ("#FFFFFF", 0.7))]
    return 26, columns + impact(LANTERN, 3, 12, 1.2) + sparks(dice, "#FFF4D0", 3, 20, 14, 150, size=0.45)


def heal(dice):
    ground = light("ring", LIFE, {1: (0, -4, [0.2, 0.07], 0), 6: (0, -4, [0.62, 0.2], 1),
                                  26: (0, -4, [0.7, 0.22], 0)})
    column = light("pillar", LIFE, {1: (0, -105, [0.5, 0.9], 0), 8: (0, -105, [1.3, 0.95], 0.75),
                                    28: (0, -120, [1.1, 1], 0)})
    rising = []
    for i in range(12):
        x, at = dice.uniform(-62, 62), 1 + i
        shape, tone = (("leaf", "#B8FFC0"), ("star", "#FFF4C0"))[i % 2]
        rising.append(light(shape, tone, {at: (x, -8, 0.2, 0, {"rotation": 0}), at + 4: (x * 0.95, -50, 0.42, 1),
                                          at + 16: (x * 0.8, -190, 0.25, 0, {"rotation": 80})}, **{"from": at}))
    return 29, [ground, column] + rising


def strengthen(dice):
    ground = light("ring", LANTERN, {1: (0, -4, [0.7, 0.22], 0), 5: (0, -4, [0.6, 0.2], 1),
                                     24: (0, -4, [0.4, 0.13], 0)})
    up = []
    for i, x in enumerate((-46, 0, 46, -24, 26)):
        at = 1 + 3 * i
        up.append(light("chevron", LANTERN, {at: (x, -6, 0.5, 0), at + 3: (x, -50, 0.75, 1),
                                             at + 12: (x, -170, 0.6, 0)}, **{"from": at}))
    return 26, [ground] + up + sparks(dice, "#FFE9B0", 3, 20, 8, 80, -80, size=0.22)


def weaken(dice):
    """What was lifted by the other one sinks."""
    tone, down = "#FF7A5C", []
    for i, x in enumerate((46, 0, -46, 24, -26)):
        at = 1 + 3 * i
        down.append(light("chevron", tone, {at: (x, -170, 0.6, 0, {"rotation": 180}),
                                            at + 3: (x, -130, 0.75, 1, {"rotation": 180}),
                                            at + 12: (x, -10, 0.5, 0, {"rotation": 180})}, **{"from": at}))
    return 26, [light("ring", tone, {1: (0, -4, [0.4, 0.13], 0), 6: (0, -4, [0.55, 0.18], 1),
                                     24: (0, -4, [0.7, 0.22], 0)})] + down


def dazed(dice):
    """Stars go round a head that can do nothing."""
    frames, count = 30, 5
    parts = []
    for i in range(count):
        keys = {}
        for at in range(1, frames + 1, 3):
            angle = 2 * math.pi * (i / count + at / frames)
            near = 0.8 + 0.2 * math.sin(angle)
            keys[at] = (46 * math.cos(angle), -196 + 12 * math.sin(angle), 0.42 * near,
                        0 if at in (1, frames - 2) else near)
        parts.append(light("star", ("#FFE9B0", "#C9B0FF")[i % 2], keys))
    return frames, parts


BLOWS = {"slash": slash, "thrust": thrust, "blunt": blunt, "arrow": arrow, "orb": orb, "light": great}
HELP = {"heal": heal, "strengthen": strengthen, "weaken": weaken, "dazed": dazed}


def blows(out):
    """For whatever happens outside a skill's own movie, whose number is then -1."""
    clips = {}
    for name, draw in BLOWS.items():
        frames, parts = draw(random.Random(name))
        clips[f"{name}_enemy"] = {"frames": frames, "parts": parts}
        clips[name] = turned(f"{name}_enemy", frames)
    for name, draw in HELP.items():
        frames, parts = draw(random.Random(name))
        clips[name] = {"frames": frames, "parts": parts}
    write_movie(out / f"{SKILLS}/-1", "-1", clips)


# --- skills

def cast(tone):
    """The circle on the ground, and light that gathers above it."""
    dice = random.Random(tone)
    parts = [light("seal", tone, {1: (0, -2, [0.1, 0.04], 0), 7: (0, -2, [0.82, 0.3], 1),
                                  20: (0, -2, [0.82, 0.3], 1), 28: (0, -2, [1.1, 0.4], 0)}),
             light("pillar", tone, {3: (0, -110, [0.4, 0.9], 0), 12: (0, -110, [1.2, 0.95], 0.65),
                                    28: (0, -110, [0.5, 1], 0)}, **{"from": 3})]
    for i in range(10):
        angle, at = dice.uniform(0, 7), 2 + i
        x, y = 120 * math.cos(angle), BODY + 100 * math.sin(angle)
        parts.append(light("star", tone, {at: (x, y, 0.1, 0), at + 4: (x * 0.7, BODY + (y - BODY) * 0.7, 0.4, 1),
                                          at + 14: (0, BODY, 0.15, 0)}, **{"from": at}))
    return {"frames": 29, "parts": parts}


MIDDLE, HALF = (-488, -359), (650, 370)  # of what the camera sees, from the place where such a clip hangs


def moon(tone):
    """Its light comes over the whole field, and sleep drifts down with it. Some fields have a moon of their own."""
    (x, y), (wide, high), dice = MIDDLE, HALF, random.Random("moon")
    top = y - 0.42 * high
    parts = [light("ball", color, {1: (x, top + 150, size * 0.8, 0), 14: (x, top, size, alpha),
                                   48: (x, top, size * 1.04, alpha), 60: (x, top - 20, size * 1.06, 0)})
             for color, size, alpha in (("#5B6FD8", 9, 0.5), (tone, 4, 0.3))]
    for i in range(5):
        at = x + wide * (i - 2) * 0.42
        parts.append(light("pillar", "#8FA2FF", {6: (at, y, [1.2, 2.9], 0), 22 + i: (at + 20, y, [2.4, 2.9], 0.3),
                                                 60: (at + 50, y, [1.4, 2.9], 0)}, **{"from": 6}))
    for i in range(26):
        at, left = 8 + i, x + dice.uniform(-1, 1) * wide
        fall, size = dice.uniform(0.5, 0.9) * high, dice.uniform(0.25, 0.6)
        start = y - dice.uniform(0.1, 0.9) * high
        parts.append(light("star", ("#FFF4D0", tone)[i % 2], {
            at: (left, start, size * 0.5, 0, {"rotation": 0}), at + 8: (left + 20, start + fall * 0.4, size, 1),
            at + 26: (left - 16, start + fall, size * 0.5, 0, {"rotation": 70})}, **{"from": at}))
    return {"frames": 61, "parts": parts}


SKIES = {"moon": moon}


def skill(out, number, tone, sky=None):
    clips = {"cast": cast(tone)} | ({"sky": SKIES[sky](tone)} if sky else {})
    write_movie(out / f"{SKILLS}-{number}", number, clips)


HIT = 28  # the numbers rise then
SOLID = "layer"  # covers what is behind it, though the battle adds the rest of the movie as light


def field(kind, element):
    """A special skill covers one half of the field: a great seal, what comes down on it or rises from it, and one
    great act, under which all is white for a moment when it hits."""
    tone, shape, dice = TONES[element], OF_ELEMENT[element], random.Random(element + str(kind))
    seals = [light("seal", tone, {1: (0, 0, [0.3, 0.12], 0, {"rotation": 0}), 10: (0, 0, [2.7, 1.05], 1),
                                  36: (0, 0, [2.8, 1.1], 0.9), 48: (0, 0, [3.3, 1.3], 0)})]
    falls = kind == 1
    things = []
    for i in range(14):
        x, y, at = dice.uniform(-320, 320), dice.uniform(-70, 90), 4 + i
        high = (y - 420, y - 30) if falls else (y - 10, y - 230)
        size = dice.uniform(0.6, 1.2)
        if shape == "bolt":
            high = (y - 140, y - 130)
        turn = {"rotation": 0 if shape in ("bolt", "flame", "drop") else dice.uniform(-90, 90)}
        things.append(light(shape, tone, {at: (x - 40 * falls, high[0], size, 0, turn), at + 3: (
            x - 30 * falls, high[0] + (high[1] - high[0]) * 0.3, size, 1), at + 9: (x, high[1], size, 1), at + 13: (
                x, high[1], size * 1.3, 0)}, **{"from": at, "to": at + 13}))
    if not falls:
        return {"frames": 50, "parts": seals + things + blessing(tone, dice)}
    return {"frames": 50, "parts": seals + things + ACTS[element](tone, dice) + struck(tone, dice)}


def struck(tone, dice):
    """White for a moment, then rings over the ground and sparks."""
    white = light("ball", "#FFFFFF", {HIT - 1: (0, -120, 4, 0), HIT: (0, -120, 13, 1), HIT + 2: (0, -120, 13, 0.8),
                                      HIT + 8: (0, -120, 10, 0)}, **{"from": HIT - 1, "to": HIT + 8})
    rings = [light("ring", color, {HIT + late: (0, 10, [0.4, 0.15], 1), HIT + late + 14: (0, 10, [far, far * 0.38], 0)},
                   **{"from": HIT + late, "to": HIT + late + 14})
             for color, late, far in (("#FFFFFF", 0, 3.6), (tone, 3, 3))]
    flying = [light("star", tone, {HIT: (x1, -90 + y1, 0.8, 1), HIT + 18: (x2, -90 + y2, 0.2, 0)},
                    **{"from": HIT, "to": HIT + 18}) for x1, y1, x2, y2 in around(16, dice, 40, 420, 0.6)]
    return [white, *rings, *flying]


def rises(shape, tone, x, y, size, alpha=1.0, at=HIT - 6, high=256, end=48):
    """Out of the ground, whose height is y; `high` is half of the picture's."""
    def key(up, wide, shown):
        return x, y - high * size * up, [size * wide, size * up], shown
    return light(shape, tone, {at: key(0.1, 0.5, 0), at + 3: key(0.5, 0.8, alpha), HIT: key(1.1, 1.15, alpha),
                               HIT + 7: key(1, 1, alpha), HIT + 12: key(1.06, 0.9, alpha), end: key(1.25, 0.2, 0)},
                 **{"from": at, "to": end})


def fire_pillar(tone, dice):
    """The largest in the middle, others around it."""
    return [rises("blaze", color, x, y, size, alpha, HIT - late)
            for x, y, size, late in ((-210, 10, 0.8, 3), (220, 0, 0.85, 4), (0, 50, 1.55, 7))
            for color, alpha in ((tone, 1), ("#FFB03C", 0.55))]


def great_wave(tone, dice):
    """From the heroes' side over all that stands there."""
    rolls = []
    for late, size, y, color, alpha in ((3, 1.25, -10, tone, 0.7), (0, 1.6, 40, tone, 1), (0, 1.6, 40, "#BFEFFF", 0.35)):
        def key(x, up, shown, size=size, y=y):
            return x, y - 150 * size * up, [size, size * up], shown
        start = HIT - 12 + late
        rolls.append(light("wave", color, {start: key(640, 0.4, 0), start + 4: key(420, 0.8, alpha),
                                           HIT + late: key(60, 1.1, alpha), HIT + 8 + late: key(-160, 0.95, alpha),
                                           46: key(-420, 0.3, 0)}, **{"from": start, "to": 46}))
    spray = [light("drop", "#DDF6FF", {HIT: (x, -60, 0.8, 0.9), HIT + 9: (x * 1.3, -60 - up, 1.1, 1),
                                       HIT + 19: (x * 1.5, 20, 0.6, 0)}, **{"from": HIT, "to": HIT + 19})
             for x, up in ((dice.uniform(-300, 300), dice.uniform(160, 420)) for _ in range(14))]
    return rolls + spray


def whirl(tone, dice):
    """Leaves and blades of wind turn around the middle, faster and wider above."""
    parts = []
    for i in range(14):  # a blade that grows narrow and wide again seems to turn
        up, turn, start = i / 13, i * 1.9, HIT - 12 + i % 5
        wide, keys = 0.7 + 1.7 * up, {}
        for step in range(12):
            across = math.cos(turn + step * 0.9)
            keys[start + step * 2] = (24 * math.sin(turn + step * 0.9), -20 - 480 * up, [wide * across, 0.3 + 0.3 * up],
                                      0 if step in (0, 11) else 0.9)
        parts.append(light("crescent", (tone, "#D6FFE0")[i % 2], keys, **{"from": start, "to": start + 22}))
    for i in range(40):
        up, turn, start = dice.uniform(0, 1), dice.uniform(0, 7), HIT - 12 + i % 8
        keys = {}
        for step in range(9):
            at, angle = start + step * 3, turn + step * 0.85
            r, y = (90 + 230 * up) * (0.5 + step * 0.07), -20 - 480 * up - step * 10
            keys[at] = (r * math.cos(angle), y + r * 0.32 * math.sin(angle), 1.1 + 0.5 * math.sin(angle) + up * 0.5,
                        0 if step in (0, 8) else 1, {"rotation": round(math.degrees(angle) * 1.5)})
        parts.append(light("leaf", ("#9AE88A", "#4FB86A", "#D2F5A0")[i % 3], keys, blend=SOLID,
                           **{"from": start, "to": start + 24}))
    return parts


def great_bolt(tone, dice):
    """Two before it, then the great one, which flickers."""
    parts = []
    for x, y, size, at in ((-220, -10, 0.9, HIT - 10), (230, 20, 1, HIT - 5), (10, 40, 1.7, HIT)):
        for color, alpha in ((tone, 1), ("#FFFFFF", 0.6)):
            place = (x + 30 * size, y - 250 * size, size)
            parts.append(light("thunderbolt", color, {at - 1: (*place, 0), at: (*place, alpha), at + 2: (*place, alpha * 0.35),
                                                      at + 3: (*place, alpha), at + 6: (*place, alpha * 0.5),
                                                      at + 7: (*place, alpha), at + 13: (*place, 0)},
                               **{"from": at - 1, "to": at + 13}))
    return parts


def great_rock(tone, dice):
    """It falls out of the sky and breaks."""
    parts = [light("flame", "#FF8A3C", {HIT - 12: (300, -1010, [4, 5], 0.5, {"rotation": 16}),
                                        HIT - 1: (60, -300, [4.6, 5.6], 0.8), HIT: (30, -260, 4, 0)},
                   **{"from": HIT - 12, "to": HIT}),
             light("boulder", "#FFFFFF", {HIT - 12: (260, -900, 1.5, 1, {"rotation": -50}),
                                          HIT: (0, -110, 1.9, 1, {"rotation": 10}), HIT + 2: (0, -100, 1.95, 0)},
                   blend=SOLID, **{"from": HIT - 12, "to": HIT + 2})]
    for i, (x1, y1, x2, y2) in enumerate(around(16, dice, 60, 440, 0.7)):
        top = -260 - 160 * dice.random()
        parts.append(light("rock", ("#A87444", "#C89458")[i % 2], {
            HIT: (x1, -100 + y1, 2.2, 1, {"rotation": 0}), HIT + 8: (x2 * 0.7, top + y2 * 0.3, 1.7, 1, {"rotation": 120}),
            HIT + 19: (x2, 30, 1.3, 0, {"rotation": 260})}, blend=SOLID, **{"from": HIT, "to": HIT + 19}))
    dust = [light("smoke", "#D9B98A", {HIT: (x1, 10, 0.8, 0.8), 48: (x2, -50, 3.2, 0)}, blend=SOLID,
                  **{"from": HIT, "to": 48}) for x1, _, x2, _ in around(9, dice, 80, 380)]
    return parts + dust


def great_sun(tone, dice):
    """It rises over them, and its rays come down."""
    sun = [light("sun", color, {HIT - 14: (0, -60, 0.3, 0, {"rotation": 0}), HIT - 4: (0, -330, 0.9, alpha, {"rotation": 20}),
                                HIT: (0, -340, 1.3, alpha, {"rotation": 28}), HIT + 12: (0, -345, 1.25, alpha, {"rotation": 52}),
                                49: (0, -350, 1.7, 0, {"rotation": 66})}, **{"from": HIT - 14, "to": 49})
           for color, alpha in (("#FFB84A", 1), (tone, 0.6))]
    rays = [light("pillar", tone, {HIT - 2: (x * 0.3, -200, [0.3, 1.9], 0), HIT + 2: (x, -190, [1.4, 1.9], 0.85),
                                   47: (x * 1.2, -190, [0.4, 2], 0)}, **{"from": HIT - 2, "to": 47})
            for x in (-260, -130, 0, 130, 260)]
    return sun + rays


def dark_moon(tone, dice):
    """It swallows the light around it, then gives it back at once."""
    start, y = HIT - 16, -270
    moon = [light("smoke", "#14082A", {start: (0, y, 1, 0), HIT - 4: (0, y, 8, 0.85), 48: (0, y, 9, 0)}, blend=SOLID,
                  **{"from": start, "to": 48}),
            light("corona", tone, {start: (0, y, 0.1, 0, {"rotation": 0}), HIT - 3: (0, y, 1.05, 1, {"rotation": 40}),
                                   HIT: (0, y, 1.5, 1, {"rotation": 50}), HIT + 12: (0, y, 1.4, 1, {"rotation": 80}),
                                   48: (0, y, 0.2, 0, {"rotation": 130})}, **{"from": start, "to": 48}),
            light("disc", "#0C0418", {start: (0, y, 0.1, 0), HIT - 3: (0, y, 1.03, 1), HIT: (0, y, 1.47, 1),
                                      HIT + 12: (0, y, 1.37, 1), 48: (0, y, 0.2, 0)}, blend=SOLID,
                  **{"from": start, "to": 48})]
    drawn = [light("orb", "#D9B8FF", {start + i % 8: (x2, y + y2, 0.8, 0), start + 4 + i % 8: (x2 * 0.8, y + y2 * 0.8, 0.8, 1),
                                      HIT - 1: (0, y, 0.2, 0)}, **{"from": start + i % 8, "to": HIT - 1})
             for i, (_, _, x2, y2) in enumerate(around(16, dice, 60, 460, 0.8))]
    return moon + drawn


ACTS = {"fire": fire_pillar, "water": great_wave, "wind": whirl, "thunder": great_bolt, "earth": great_rock,
        "holy": great_sun, "dark": dark_moon}


def blessing(tone, dice):
    """What helps one's own side does not strike: light that rises around each."""
    columns = [light("pillar", color, {HIT - 10 + late: (x, -180, [0.3, 1.5], 0), HIT + late: (x, -190, [wide, 1.7], 0.8),
                                       HIT + 10: (x, -195, [wide, 1.75], 0.7), 48: (x, -230, [0.1, 2], 0)},
                     **{"from": HIT - 10 + late, "to": 48})
               for x, wide, late in ((0, 3.2, 0), (-230, 1.4, 3), (230, 1.4, 5)) for color in (tone, "#FFF4D0")]
    crown = light("sun", tone, {HIT - 8: (0, -380, 0.2, 0, {"rotation": 0}), HIT + 2: (0, -400, 0.75, 0.8, {"rotation": 30}),
                                48: (0, -430, 1, 0, {"rotation": 90})}, **{"from": HIT - 8, "to": 48})
    return [*columns, crown]


def special(out, number, kind, element):
    write_movie(out / f"{SKILLS}-{number}", number, {f"{number}_field": field(kind, element)})


# --- elements

def element_clip(name, strong):
    """Lies over the blow itself, so it is small and quick; a strong one is larger."""
    tone, shape, dice = TONES[name], OF_ELEMENT[name], random.Random(name)
    k = 1.5 if strong else 1
    parts = [light("ball", tone, {1: (0, BODY, 0.5 * k, 0.9), 12: (0, BODY, 1.9 * k, 0)})]
    size = {"bolt": 0.45, "flame": 0.5, "ball": 0.5}.get(shape, 0.6)
    for i, (x1, y1, x2, y2) in enumerate(around(8 if strong else 6, dice, 18, 74 * k)):
        at = 1 + i % 3
        turn = {"rotation": 0 if shape in ("flame", "drop") else round(math.degrees(math.atan2(y2, x2)) + 90)}
        rise = -46 if shape == "flame" else 26 if shape in ("drop", "rock") else 0
        parts.append(light(shape, tone, {at: (x1, BODY + y1, size * 0.5, 1, turn),
                                         at + 5: (x2 * 0.8, BODY + y2 * 0.8, size * k, 1),
                                         at + 13: (x2, BODY + y2 + rise, size * 0.5, 0)}, **{"from": at}))
    if name == "dark":  # light cannot darken
        parts.insert(0, light("smoke", "#2A1050", {1: (0, BODY, 0.6 * k, 0.9), 15: (0, BODY, 1.7 * k, 0)},
                              blend="normal"))
    return {"frames": 17, "parts": parts}


def elements(out):
    clips = {f"attribute_{name}_{size}": element_clip(name, size == "middle")
             for name in TONES for size in ("small", "middle")}
    write_movie(out / f"{EFFECTS}/attribute_effect", "attribute_effect", clips)


# --- coming and going

def puff(dice, tone, frames):
    return [light("smoke", tone, {1: (x1, -40 + y1, 0.7, 0.95, {"rotation": 0}),
                                  frames: (x2, -64 + y2, 1.3, 0, {"rotation": 60})}, blend="normal")
            for x1, y1, x2, y2 in around(9, dice, 26, 74, 0.8)]


def comings(out):
    dice = random.Random(5)
    enters = [light("pillar", "#A98CFF", {1: (0, -110, [1.6, 0.9], 0.9), 16: (0, -110, [0.2, 1.1], 0)})]
    write_movie(out / f"{EFFECTS}/enemy_enter", "enemy_enter",
                {"enemy_enter_MC": {"frames": 20, "parts": puff(dice, "#8E7CC8", 18) + enters}})
    wisps = [light("orb", "#B9A4FF", {at: (x, -50, 0.2, 0), at + 5: (x * 1.1, -90, 0.45, 1),
                                      at + 18: (x * 0.4, -230, 0.15, 0)}, **{"from": at})
             for at, x in ((2, -40), (5, 30), (8, -12), (10, 48))]
    write_movie(out / f"{EFFECTS}/enemy_down", "enemy_down",
                {"enemy_down_MC": {"frames": 29, "parts": puff(dice, "#6C5AA0", 20) + wisps}})
    soul = [light(shape, tone, {1: (0, BODY, size * 0.6, 0.2), 6: (0, BODY - 20, size, 1),
                                16: (24, BODY - 70, size, 1), 30: (-10, BODY - 200, size * 0.5, 0)})
            for shape, tone, size in (("ball", "#6CC7E8", 1.2), ("orb", "#DFF6FF", 0.7))]
    tail = [light("ball", "#6CC7E8", {1 + i: (0, BODY, 0.3, 0), 8 + i: (4, BODY - 22, 0.4, 0.7),
                                      18 + i: (22, BODY - 70, 0.25, 0)}, **{"from": 1 + i}) for i in (2, 4, 6)]
    write_movie(out / f"{EFFECTS}/soul_descend", "soul_descend",
                {"soul_effect": {"frames": 31, "parts": tail + soul}})


def boxes(out):
    """A chest jumps out and lies there for a moment."""
    clips = {}
    for name, key, tone in (("bronze", "blonze", "#F2B27A"), ("silver", "silver", "#DCE8FF"),
                            ("gold", "gold", "#FFD35C"), ("black", "black", "#C9A0FF")):
        jump = {1: (0, -60, 0.2), 5: (10, -130, 0.62), 10: (26, -26, 0.6), 13: (30, -52, 0.6), 16: (34, -26, 0.6)}
        chest = {"picture": f"{name}.png", "keys": {str(at): {"at": [x, y], "scale": size}
                                                    for at, (x, y, size) in jump.items()}}
        chest["keys"] |= {"40": {"alpha": 1}, "46": {"alpha": 0}}
        shine = light("flash", tone, {14: (34, -30, 0.2, 0, {"rotation": 0}), 20: (34, -30, 0.75, 0.9),
                                      44: (34, -30, 0.6, 0, {"rotation": 60})}, **{"from": 14})
        clips[f"box_anime_{name}"] = {"frames": 47, "parts": [shine, chest]}
        save(picture("treasure", key, 128), out / f"{EFFECTS}/item_box/{name}.png")
    write_movie(out / f"{EFFECTS}/item_box", "item_box", clips)


# --- the power for special skills, as water in its glass

GLASS = 85


def water(full):
    """The round glass is 85 wide; the water's edge moves, so each picture is a moment of it."""
    def draw(phase):
        surface, c = canvas(GLASS, GLASS, 2)
        c.arc(GLASS / 2, GLASS / 2, GLASS / 2, 0, 7)
        c.clip()
        top = GLASS * (1 - full)
        for back in (1, 0):
            c.new_path()
            c.move_to(0, GLASS)
            for x in range(0, GLASS + 1, 5):
                c.line_to(x, top + 3.4 * math.sin(x / GLASS * 2 * math.pi + phase * (1 - 2 * back) + back * 2))
            c.line_to(GLASS, GLASS)
            c.close_path()
            tones = (("#FFE28A", "#E0862A") if full > 0.95 else ("#8FE0FF", "#2A6FC0"))
            fill(c, slope((*rgb(tones[0]), 0.45 if back else 0.9), (*rgb(tones[1]), 0.95), top, GLASS))
        glow(c, GLASS / 2, GLASS * 0.24, GLASS * 0.36, (1, 1, 1), 0.25)
        return surface
    return draw


def gauge(out):
    folder, moments, each = out / f"{EFFECTS}/skill_gauge", 8, 5
    labels, actions, parts = {"gauge_min": 1}, {"1": "stop"}, []
    at = 2
    for label, full in (("gauge_50", 0.42), ("gauge_99", 0.74), ("gauge_max", 1.05)):
        labels[label], last = at, at + moments * each - 1
        for moment in range(moments):
            name = f"{label}_{moment}.png"
            save(water(full)(moment * 2 * math.pi / moments), folder / name)
            parts.append({"picture": name, "scale": 0.5, "from": at + moment * each,
                          "to": at + moment * each + each - 1})
        if label == "gauge_max":
            middle = (at + last) // 2
            parts.append(light("ring", LANTERN, {at: (0, 0, 0.4, 0.2), middle: (0, 0, 0.43, 1), last: (0, 0, 0.4, 0.2)},
                               **{"from": at, "to": last}))
        actions[str(last)] = f"go to {label}"
        at = last + 1
    write_movie(folder, "skill_gauge", {"gauge": {"frames": at, "labels": labels, "actions": actions,
                                                  "parts": parts}})


def arrow_ahead(out):
    """From what one has to what is left; it lies over three still arrows."""
    parts = [light("ball", LANTERN, {1: (-34, 0, 0.1, 0), 8: (-18, 0, 0.3, 0.9), 24: (18, 0, 0.3, 0.9),
                                     32: (34, 0, 0.1, 0)})]
    write_movie(out / "bundles/Lwf/arrow", "arrow", {"arrow": {"frames": 45, "parts": parts}})


# --- who makes what

ELEMENT_WORDS = {"火": "fire", "水": "water", "木": "wind", "金": "thunder", "土": "earth", "陽": "holy", "陰": "dark"}
BY_KIND = {1: "#FFB65C", 2: LIFE, 3: LANTERN}
WHOLE = {"blows": blows, "elements": elements, "comings": comings, "boxes": boxes, "gauge": gauge,
         "arrow": arrow_ahead}


def jobs():
    found = {name: None for name in WHOLE}
    for one in table("heroes", "skills"):
        if one["active_skill_id"]:
            tone = "#B79CFF" if one["skill_type"] == 1 and one["attack_type"] == 2 else BY_KIND.get(one["skill_type"])
            found[f"skill {one['active_skill_id']}"] = [str(10_000_000 + one["active_skill_id"]), tone or LANTERN,
                                                         *([one["sky"]] if "sky" in one else [])]
    for one in table("heroes", "special_skills"):
        kind, words = one["special_skill_type"], one["description"]
        element = next((name for sign, name in ELEMENT_WORDS.items() if f"{sign}の" in words),
                       {1: "holy", 2: "wind", 3: "earth"}.get(kind, "holy"))
        found[f"special {one['special_skill_id']}"] = [str(one["special_skill_id"]), kind, element]
    return found


def make(out, name, argument):
    if argument is None:
        WHOLE[name](out)
    elif name.startswith("special"):
        special(out, *argument)
    else:
        skill(out, *argument)
