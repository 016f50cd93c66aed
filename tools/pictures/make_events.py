"""Draws the pages of the year's events, on 1024 x 576, and their titles.

pictures/events/NAME.png and NAME_title.png (620 x 120): those of EVENTS; some with NAME_guest.png (440 x 576), a
hero to stand before them. Without a title:
    sweets, stars                       behind the letters of the year
    feast, feast_front (1024 x 160)     flowers around a hero who brings a letter
    carps_guide1, 2                     for the pages that explain the carps
    opened                              the sun over the finished town
    belt (1024 x 256)                   behind the words for a finished stage
    done                                the stamp on a mission of the town's opening
"""
import math
import random

import cairo

import buildings as b
from carps import pole
from figure import Figure
from hero import HEROES
from lights import spikes
from make_backgrounds import bow
from make_look import draw_waves
from make_scenes import firefly_evening
from motifs import torii
from palette import GOLD, SERIF, WHITE, dark, light, mix, rgb
from photos import full_screen, save_photo
from places import HIGH, WIDE, Place, stand
from scenery import blossoms, pagoda, ridge, town
from shapes import Pen, canvas, fill, glow, save, slope, stroke, write
from suns import Light, bloom, sprig, sun, sunburst


def shrine_at(season, hour, extra=None, moon_at=(640, 110), size=46):
    """The gate and its lanterns; `extra` is drawn on the ground."""
    def draw(c):
        place = Place(c, season, hour)
        place.sky(moon_at, size)
        with place.land():
            place.mountains(30)
            place.houses(248, 7, 0.7)
            place.ground(246, 220)
            place.road([(700, 248, 50), (690, 300, 130), (640, 400, 330), (560, 590, 900)])
            torii(place.p, 700, 264, 120)
            for x, y, s in ((50, 350, 130), (980, 350, 120), (840, 270, 64), (400, 264, 50)):
                place.tree(x, y, s, x)
            for x, y, s in ((620, 286, 1), (780, 286, 1), (500, 340, 1.6), (840, 340, 1.6)):
                place.lantern(x, y, s)
            if extra:
                extra(place)
        place.shine()
        place.fall(60)
    return draw


def carps(c):
    place = Place(c, "summer", "day")
    place.sky()
    with place.land():
        place.mountains(22)
        place.houses(248, 5, 0.8)
        place.ground(246, 220)
    for x, foot, high, size in ((880, 330, 250, 96), (600, 300, 190, 70), (110, 400, 360, 170)):
        pole(place.p, x, foot, high, size)
    place.p.shape([[500, 500], [1010, 500], [1070, 600], [440, 600]], rgb("#C8463C"), line=2.4)
    place.p.line([(508, 508), (1004, 508)], GOLD, 2.5)
    for i, (name, tone, size) in enumerate((("cups", "#7FA3C2", 56), ("dango", "#F58AAE", 72), ("bag", "#8FBF6A", 56),
                                            ("dango", "#F5C58A", 72), ("cups", "#B793E6", 56))):
        stand(c, name, tone, 560 + i * 98, 550 + i % 2 * 10, size)


def guide(*heroes):
    """For a page that explains the event, 784 x 256."""
    surface, c = canvas(784, 256, 2)
    c.save()
    c.translate(0, -28)
    c.scale(784 / WIDE, 784 / WIDE)
    carps(c)
    c.restore()
    for place, hero in enumerate(heroes):
        c.save()
        c.translate(784 - (len(heroes) - place) * 236, 8)
        c.scale(0.42, 0.42)
        Figure(c, HEROES[hero], {"face": "joy"}).draw()
        c.restore()
    return surface


def sweets(c):
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#F7A8BE"), rgb("#8A3F6A"), 0, HIGH))
    sunburst(c, 400, 330, 1000, 24, WHITE, 0.09)
    dice, p = random.Random(5), Pen(c)
    for _ in range(46):
        x, y, s = dice.uniform(0, WIDE), dice.uniform(0, 430), dice.uniform(0.2, 0.6)
        p.shape([[x, y + 26 * s], (x - 26 * s, y), (x - 15 * s, y - 22 * s), [x, y - 10 * s],
                 (x + 15 * s, y - 22 * s),
                 (x + 26 * s, y)], dice.choice((rgb("#FFD3E0"), rgb("#E8507A"))), outline=0)
    b.rect(p, -10, 470, 1044, 120, rgb("#7A3F4A"), 2.4)
    for i, (name, tone, size) in enumerate((("bag", "#F28FA8", 96), ("dango", "#F58AAE", 110),
                                            ("cups", "#7FA3C2", 90),
                                            ("bag", "#8FBF6A", 84), ("dango", "#F5C58A", 104),
                                            ("bag", "#B793E6", 96))):
        stand(c, name, tone, 90 + i * 170, 500, size)


def hydrangeas(place):
    dice = random.Random(4)
    for x, y in ((60, 430), (170, 470), (300, 500), (880, 440), (980, 490), (780, 500)):
        for _ in range(4):
            dx, dy = dice.uniform(-44, 44), dice.uniform(-20, 20)
            b.bush(place.p, x + dx, y + dy, 26, rgb("#5FA765"), seed=int(x + dx))
            tone = dice.choice((rgb("#8FA6E8"), rgb("#B793E6"), rgb("#7FC4E8")))
            for _ in range(26):
                place.p.oval(x + dx + dice.gauss(0, 12), y + dy - 18 + dice.gauss(0, 8), 5, 4,
                             mix(tone, WHITE, dice.random() * 0.4))


def rainy(c):
    shrine_at("summer", "mist", hydrangeas)(c)
    dice = random.Random(8)
    for _ in range(190):
        x, y = dice.uniform(-20, WIDE), dice.uniform(-20, HIGH)
        c.move_to(x, y)
        c.line_to(x - 5, y + dice.uniform(18, 34))
    stroke(c, WHITE, 1.4, 0.45)


def star_night(c):
    """Paper slips with wishes hang from bamboo."""
    place = Place(c, "summer", "no moon")
    place.sky()
    dice, p = random.Random(6), Pen(c)
    for _ in range(420):  # the river of heaven
        part = dice.random()
        x, y = 1040 * part + dice.gauss(0, 30), 230 - 210 * part + dice.gauss(0, 26)
        p.oval(x, y, dice.uniform(0.6, 2), dice.uniform(0.6, 2), rgb("#DCE6FF"), dice.uniform(0.3, 1))
    with place.land():
        place.mountains(8)
        place.houses(248, 5, 0.9)
        place.ground(246)
        bow(p, 640, 276, 380, 40)
    place.shine()
    for x in (30, 90, 150, 930, 996):
        p.line([(x, 580), (x + 10, 300), (x + (34 if x < 500 else -34), 60)], rgb("#5F9A5A"), 9)
        for k in range(9):
            y, turn = 90 + k * 40, 1 if k % 2 else -1
            p.shape([[x + 14, y], (x + 14 + turn * 20, y + 3), [x + 14 + turn * 42, y + 16],
                     (x + 14 + turn * 18, y + 10)],
                    rgb("#7FBF6A"), line=1.2)
            if k % 2:
                tone = rgb(("#F28FA8", "#F2C14E", "#8FC8F0", "#FFFFFF")[(k + x) % 4])
                b.rect(p, x + 14 + turn * 30, y + 16, 11, 40, tone, 1.4)


def mask_night(place):
    dice = random.Random(3)
    for i in range(9):
        x, y = 130 + i * 96, 330 + abs(i - 4) * 26
        stand(place.c, "lantern", ("#E8703A", "#8E6BF0", "#F2A437")[i % 3], x + dice.uniform(-10, 10), y,
              46 + abs(i - 4) * 8)
        place.lights.append((x, y - 24, 60))


def leaf_carpet(place):
    dice = random.Random(7)
    for _ in range(420):
        x, y = dice.uniform(0, WIDE), 256 + 320 * dice.random() ** 0.7
        s = 2 + (y - 240) / 60
        place.p.oval(x, y, s * 1.3, s * 0.7, dice.choice((rgb("#E8703A"), rgb("#F2C14E"), rgb("#C8503A"))),
                     0.85)


# Title, its colours above and below, and the page.
EVENTS = {
    "blossoms": ("今年も満開", "#FFFFFF", "#F7A8BE", shrine_at("spring", "evening")),
    "carps": ("鯉のぼりの宴", "#FFFFFF", "#6FB8F0", carps),
    "rain": ("紫陽花の雨宿り", "#FFFFFF", "#A9B8F4", rainy),
    "firefly": ("蛍火の夕べ", "#FFFBD0", "#B8DC5E", firefly_evening),
    "masks": ("化け灯籠の夜", "#FFE9C0", "#F0883A", shrine_at("autumn", "no moon", mask_night)),
    "leaves": ("紅葉狩り", "#FFF0C0", "#F0703A", shrine_at("autumn", "day", leaf_carpet)),
}


def title(words, above, below):
    surface, c = canvas(620, 120, 2)
    size = min(78, 580 / len(words))
    c.save()
    c.translate(310, 62)
    c.scale(1, 0.2)
    glow(c, 0, 0, 300, rgb(below), 0.6)
    c.restore()
    c.set_line_join(1)
    edge = dark(rgb(below), 0.82)
    for width, color, alpha in ((20, edge, 0.45), (12, edge, 1), (4, light(rgb(above), 0.5), 1)):
        write(c, words, 310, 62 + size * 0.36, size, SERIF)
        stroke(c, color, width, alpha)
    write(c, words, 310, 62 + size * 0.36, size, SERIF)
    fill(c, slope(rgb(above), rgb(below), 62 - size * 0.4, 62 + size * 0.4))
    return surface


def done():
    """A blossom that is stamped on what has been done."""
    surface, c = canvas(96, 96, 2)
    p = Pen(c)
    c.scale(0.96, 0.96)
    for r, tone in ((46, rgb("#8C2A2A")), (42, rgb("#D9483B"))):
        for i in range(5):
            turn = math.radians(i * 72 - 90)
            p.oval(50 + math.cos(turn) * r * 0.5, 50 + math.sin(turn) * r * 0.5, r * 0.5, r * 0.5, tone)
    p.oval(50, 50, 24, 24, rgb("#D9483B"))
    write(c, "済", 50, 65, 42, SERIF)
    fill(c, rgb("#FFF3DC"))
    return surface


MORNING = Light("#FFFFFF", (0, "#FFFFFF"), (0.16, "#FFF8DA"), (0.4, "#FFE09A"), (0.7, "#FBB469"), (1, "#EE7F58"))
MILD = Light("#FFFFFF", (0, "#FFFFFF"), (0.3, "#FFF6F4"), (0.6, "#FFE3E8"), (1, "#F9B9CB"))


def opened(c):
    """The sun over the town, when all is done."""
    sun(c, 512, 204, MORNING, 7, 700)
    for y, tone, high, seed in ((470, "#F2A878", 70, 12), (500, "#D98070", 50, 30)):
        ridge(c, y, high, tone, seed)
    lit = rgb("#FFF1B8")
    pagoda(c, 132, 512, 104, 5, rgb("#9E4A4E"), lit)
    pagoda(c, 912, 516, 80, 3, rgb("#A8525A"), lit)
    town(c, 522, 5, rgb("#8A3E4C"), lit)
    town(c, 556, 9, rgb("#642C46"), lit)
    p = Pen(c)
    for x in (344, 680):
        p.shape([[x - 4, 414], [x + 4, 414], [x + 5, 540], [x - 5, 540]], rgb("#7A3446"), line=2)
        p.oval(x, 411, 7, 7, GOLD)
    for left, right, high, drop in ((-40, 344, 424, 50), (344, 680, 424, 44), (680, 1064, 424, 50)):
        rope = [(left + (right - left) * i / 12, high + drop * 4 * (i / 12) * (1 - i / 12)) for i in range(13)]
        p.line(rope, rgb("#6A2E3E"), 2.4)
        for i, (x, y) in enumerate(rope[1:-1]):
            glow(c, x, y + 13, 26, rgb("#FFF0B0"), 0.8)
            p.shape([[x - 6, y + 3], (x - 9, y + 13), [x - 6, y + 23], [x + 6, y + 23], (x + 9, y + 13),
                     [x + 6, y + 3]], rgb("#FFF3D2" if i % 2 else "#E2503E"), line=1.8)
    for x, y, reach, seed in ((-4, 30, 84, 3), (110, 2, 62, 4), (200, -14, 44, 8), (1030, 30, 84, 5), (916, 2, 62, 6),
                              (826, -14, 44, 9)):
        blossoms(c, x, y, reach, seed)
    flying(p, 54, 3)


def flying(p, count, seed):
    dice = random.Random(seed)
    for _ in range(count):
        x, y, size, turn = dice.uniform(0, WIDE), dice.uniform(30, 500), dice.uniform(3, 7), dice.uniform(0, math.tau)
        a, b = math.cos(turn) * size, math.sin(turn) * size
        p.shape([[x - a, y - b], (x - b * 0.7, y + a * 0.7), [x + a, y + b], (x + b * 0.7, y - a * 0.7)],
                rgb(dice.choice(("#FFD3E0", "#FFFFFF", "#FFB7CB"))), line=0.8, outline=0.15)


def belt():
    """Behind the words that call out a finished stage; its ends fade away."""
    surface, c = canvas(1024, 256, 2)
    c.push_group()
    c.rectangle(0, 32, 1024, 192)
    fill(c, slope(rgb("#B83A30"), rgb("#7A1A22"), 32, 224))
    c.save()
    c.rectangle(0, 32, 1024, 192)
    c.clip()
    c.translate(0, 32)
    for _ in range(2):
        draw_waves(c, 1024, 192)
    c.restore()
    for y, wide in ((32, 3), (39, 1), (217, 1), (224, 3)):
        c.rectangle(0, y - wide / 2, 1024, wide)
        fill(c, GOLD)
    c.pop_group_to_source()
    across = cairo.LinearGradient(0, 0, 1024, 0)
    for at, full in ((0, 0), (0.16, 1), (0.84, 1), (1, 0)):
        across.add_color_stop_rgba(at, 0, 0, 0, full)
    c.mask(across)
    for x, y, size in ((150, 36, 22), (868, 32, 28), (236, 222, 18), (806, 220, 24), (512, 32, 13)):
        glow(c, x, y, size * 1.2, rgb("#FFF3C4"), 0.9)
        spikes(c, x, y, [(quarter * math.pi / 2, size) for quarter in range(4)], size * 0.12, rgb("#FFFBEA"))
    return surface


FLOWERS = ("#F2725E", "#FFFFFF", "#F7C95A", "#F58AAE", "#C79BEA", "#FFD3DE", "#FF9E6A")


def feast(c):
    """A wreath of flowers, its middle where the hero stands."""
    x, y, r = 286, 320, 226
    sun(c, x, y, MILD, 4, 900)
    dice, p = random.Random(12), Pen(c)
    for left, top, reach, seed in ((20, 4, 62, 3), (1010, 12, 74, 5), (920, -8, 56, 6), (840, -16, 36, 9)):
        blossoms(c, left, top, reach, seed)
    for turn in range(30):
        angle = math.tau * turn / 30
        sprig(p, x + r * math.sin(angle), y - r * math.cos(angle), dice.uniform(44, 60),
              angle + dice.choice((-0.7, 0.5, 2.6, 3.6)), rgb(dice.choice(("#7FBF6A", "#9ACB72", "#5FA765"))))
    for ring, count, size in ((-16, 30, 17), (20, 26, 20), (2, 23, 29)):
        for turn in range(count):
            angle = math.tau * (turn + dice.uniform(-0.2, 0.2)) / count + ring
            far = r + ring + dice.uniform(-7, 7)
            bloom(p, x + far * math.sin(angle), y - far * math.cos(angle), size * dice.uniform(0.85, 1.15),
                  rgb(dice.choice(FLOWERS)), angle, dice.choice((5, 6)))
    flying(p, 40, 8)


def feast_front():
    """Flowers before the hero's feet."""
    surface, c = canvas(1024, 160, 2)
    dice, p = random.Random(5), Pen(c)
    for y, size, count in ((126, 20, 11), (152, 29, 12)):
        for i in range(count):
            x = 292 + (i - (count - 1) / 2) * 500 / count
            down = y + (abs(x - 292) / 44) ** 2 * 0.9 + dice.uniform(-5, 5)
            if i % 3 == 0:
                sprig(p, x, down, size * 1.6, dice.uniform(-0.9, 0.9), rgb(dice.choice(("#7FBF6A", "#5FA765"))))
            bloom(p, x, down, size * dice.uniform(0.85, 1.1), rgb(dice.choice(FLOWERS)), dice.random(),
                  dice.choice((5, 6)))
    return surface


GUESTS = {"masks": (3, "joy"), "leaves": (0, "joy")}


MOMENTS = {"opened": opened, "feast": feast, "sweets": sweets, "stars": star_night}


def guest(who, face):
    """Whoever asks the player in, from the knees up."""
    surface, c = canvas(440, 576, 1.5)
    c.translate(-44, 16)
    c.scale(0.88, 0.88)
    Figure(c, HEROES[who], {"face": face}).draw()
    return surface


def jobs():
    return dict.fromkeys([*EVENTS, *MOMENTS, "done", "guide"])


def make(out, name, _):
    if name == "done":
        return save(done(), out / "pictures/events/done.png", twice=True)
    if name == "guide":
        for page, heroes in enumerate(((0, 1), (1,)), 1):
            save_photo(guide(*heroes), out / f"pictures/events/carps_guide{page}.png")
        return None
    if name in MOMENTS:
        if name == "opened":
            save(belt(), out / "pictures/events/belt.png", twice=True)
        if name == "feast":
            save(feast_front(), out / "pictures/events/feast_front.png", twice=True)
        return save_photo(full_screen(MOMENTS[name]), out / f"pictures/events/{name}.png")
    words, above, below, page = EVENTS[name]
    save_photo(full_screen(page), out / f"pictures/events/{name}.png")
    save(title(words, above, below), out / f"pictures/events/{name}_title.png", twice=True)
    if name in GUESTS:
        save(guest(*GUESTS[name]), out / f"pictures/events/{name}_guest.png")
