"""Draws the hanging scrolls from which parts and chapters of quests are chosen, and the buttons of events."""
import json
import math
import random

import cairo

from carps import pole
from equipment import sandal
from furnishings import lantern as paper_lantern
from make_halls import cat
from motifs import firefly, stone_lantern, torii
from palette import GOLD, GOLD_DEEP, GOLD_PALE, INK, PAPER, SUMI, VERMILION, WHITE, dark, light, mix, rgb
from points import carp_streamer, firefly_light, raindrop
from scenery import blossoms, moon, pagoda, ridge, stars
from shapes import Pen, box, canvas, fill, glow, medallion, save, slope, stroke, text, upright
from things import THINGS, around, turned
from world import FOLDER, table

PLACE = (128, 240)  # what a scroll shows; drawn larger on a wide one


# --- parts of the pictures

def sky(c, *stops):
    paint = cairo.LinearGradient(0, 0, 0, PLACE[1])
    for at, color in stops:
        paint.add_color_stop_rgb(at, *rgb(color))
    c.set_source(paint)
    c.paint()


def range_(c, base, high, color, seed, wide=0.3):
    """Mountains on the horizon."""
    c.save()
    c.translate(0, base)
    c.scale(wide, wide)
    ridge(c, 0, high / wide, color, seed)
    c.restore()


def ground(c, top, high, low):
    c.move_to(0, top + 8)
    c.curve_to(40, top - 6, 90, top - 6, 128, top + 6)
    c.line_to(128, 240)
    c.line_to(0, 240)
    c.close_path()
    fill(c, slope(rgb(high), rgb(low), top, 240))


def thing(c, name, tone, x, y, size):
    c.save()
    c.translate(x, y)
    c.scale(size / 100, size / 100)
    THINGS[name](Pen(c), rgb(tone))
    c.restore()


def fireflies(c, count, top, seed=6):
    dice = random.Random(seed)
    for _ in range(count):
        x, y = dice.uniform(4, 124), dice.uniform(top, 236)
        firefly(c, x, y, dice.uniform(7, 13), 1.5)



def river(c, top, high="#A8C4E4", low="#4F78B0"):
    c.move_to(-6, 244)
    c.curve_to(34, top + 40, 104, top + 52, 74, top)
    c.line_to(86, top)
    c.curve_to(134, top + 50, 84, top + 60, 128, 244)
    c.close_path()
    fill(c, slope(rgb(high), rgb(low), top, 244))


# --- the places

def town(c):
    sky(c, (0, "#141A3A"), (0.4, "#5A3F78"), (0.75, "#E08A6E"), (1, "#F7C98B"))
    stars(c, 60, 90, 3)
    moon(c, 84, 86, 20)
    range_(c, 168, 40, "#6A4B82", 5)
    pagoda(c, 40, 190, 62, 5, rgb("#3A2F5C"), rgb("#FFD98A"))
    ground(c, 184, "#2C3357", "#10152A")
    for i, x in enumerate((12, 30, 48, 66, 82, 96, 108, 119)):
        y = 226 - i * 4
        glow(c, x, y, 12, rgb("#FFC56B"), 0.9)
        c.arc(x, y, 2.6, 0, 7)
        fill(c, rgb("#FFE9B0"))


def beyond_the_gate(c):
    sky(c, (0, "#2A2F66"), (0.5, "#8A5A8C"), (1, "#F0A873"))
    glow(c, 64, 160, 90, rgb("#FFD9A0"), 0.8)
    range_(c, 170, 44, "#5A4278", 12)
    ground(c, 190, "#2C3357", "#10152A")
    torii(Pen(c), 64, 200, 96)
    for x, y, size in ((14, 222, 0.5), (114, 222, 0.5)):
        stone_lantern(Pen(c), x, y, 2 * size, by_night=True)


def misty_village(c):
    sky(c, (0, "#8FA9BE"), (0.5, "#CFDCE0"), (1, "#A9BFAE"))
    for base, color, seed in ((120, "#9DB3BE", 4), (160, "#7F9AA0", 9), (196, "#5F7F80", 14)):
        range_(c, base, 44, color, seed)
        c.rectangle(0, base - 6, 128, 26)
        fill(c, slope((1, 1, 1, 0), (1, 1, 1, 0.55), base - 6, base + 20))
    thing(c, "bell", "#E8B64A", 36, 146, 58)


def nameless_lantern(c):
    sky(c, (0, "#0E1230"), (0.55, "#2A2760"), (0.85, "#7A4480"), (1, "#D9786E"))
    stars(c, 90, 140, 8)
    range_(c, 190, 36, "#3A3268", 12)
    ground(c, 204, "#2C3357", "#10152A")
    stone_lantern(Pen(c), 64, 222, 3, by_night=True)


def lost_sandal(c):
    sky(c, (0, "#3A4A6E"), (0.5, "#7F93AC"), (1, "#54706C"))
    range_(c, 130, 36, "#5F7590", 21)
    ground(c, 142, "#5E8068", "#34503F")
    river(c, 142)
    for i in range(26):
        x, y = i * 37 % 128, i * 61 % 230
        c.move_to(x, y)
        c.line_to(x - 3, y + 12)
    stroke(c, WHITE, 1, 0.4)
    c.save()
    c.translate(30, 186)
    c.scale(0.36, 0.36)
    sandal(Pen(c), rgb("#C4392F"))
    c.restore()


def moonless_night(c):
    sky(c, (0, "#05060F"), (0.6, "#141A3E"), (1, "#2B2F5E"))
    stars(c, 200, 180, 11)
    range_(c, 196, 50, "#10142E", 7)
    ground(c, 206, "#171C3A", "#05060F")
    for i, x in enumerate(range(12, 128, 13)):
        stone_lantern(Pen(c), x, 228 - (i % 2) * 6, 0.68, i == 4, by_night=True)


def firefly_evening(c):
    sky(c, (0, "#1A2358"), (0.45, "#3F4A92"), (0.7, "#8C6A9E"), (1, "#2C4560"))
    stars(c, 60, 90, 3)
    range_(c, 150, 34, "#3A4478", 4)
    ground(c, 150, "#3A5468", "#22364A")
    river(c, 152)
    stone_lantern(Pen(c), 22, 200, 1.24, by_night=True)
    fireflies(c, 26, 96)


def vanished_fireflies(c):
    sky(c, (0, "#131A48"), (0.5, "#3F3F86"), (1, "#22305E"))
    stars(c, 90, 120, 8)
    moon(c, 86, 84, 19)
    range_(c, 140, 20, "#2B2F62", 9)
    c.rectangle(0, 138, 128, 110)
    fill(c, slope(rgb("#5A78B8"), rgb("#22305E"), 138, 244))
    dice = random.Random(3)
    for _ in range(22):
        y = dice.uniform(142, 236)
        c.rectangle(80 + dice.uniform(-1, 1) * (y - 130) * 0.3, y, dice.uniform(6, 18), 1.6)
        fill(c, rgb("#FFE9B0"), 0.6)
    p = Pen(c)
    p.shape([[14, 196], [100, 196], (88, 216), (28, 216)], rgb("#7A4B2E"), line=3)
    p.line([(26, 196), (14, 130)], rgb("#C98A4A"), 3)
    c.save()
    c.translate(58, 142)
    c.scale(0.52, 0.52)
    glow(c, 50, 48, 90, rgb("#FFC56B"), 0.6)
    p.shape([[32, 16], (10, 48), [32, 82], [68, 82], (90, 48), [68, 16]], rgb("#F6A94A"), line=4)
    for y in (11, 79):
        p.shape([[30, y], [70, y], [68, y + 9], [32, y + 9]], INK, line=3)
    c.restore()


def deep_water(c):
    sky(c, (0, "#7FD0D8"), (0.3, "#2F7A9A"), (1, "#0E1C44"))
    for i in range(7):
        for x, y in ((20 + i * 14, -4), (-30 + i * 30, 244), (-12 + i * 30, 244), (26 + i * 14, -4)):
            c.line_to(x, y)
        c.close_path()
        fill(c, WHITE, 0.07)
    glow(c, 64, 150, 74, rgb("#E8FF9A"), 0.5)
    p, red = Pen(c), rgb("#E2503F")
    with turned(p, -20, 64, 150):
        p.shape([[26, 0], [54, -24], (48, 0), [54, 26]], rgb("#FFF4E4"), line=3)
        p.shape([[-10, -20], (4, -42), [16, -18]], red, line=3)
        p.shape([(-46, 0), (-20, -24), (16, -16), (32, 0), (16, 16), (-20, 24)], rgb("#FFF4E4"), line=3)
        p.shape([[-20, -21], (-4, -10), [12, -17], (-2, -23)], red, outline=0)
        p.oval(6, 6, 9, 6, red)
        p.oval(-30, -2, 3.6, 3.6, INK)
    for x, y, r in ((22, 120, 5), (30, 100, 3.4), (26, 84, 2.4), (108, 200, 4), (112, 184, 2.6)):
        c.new_path()
        c.arc(x, y, r, 0, 7)
        stroke(c, WHITE, 1.2, 0.8)
    for x, high in ((10, 60), (20, 42), (112, 54), (122, 36)):
        p.line([(x, 244), (x + 6, 244 - high * 0.5), (x, 244 - high)], rgb("#2F8A6B"), 5)


def spring_land(c):
    """Where no other picture is known."""
    sky(c, (0, "#7FC0E6"), (0.55, "#CDE9F0"), (1, "#FBE3D4"))
    range_(c, 190, 36, "#9CC0DA", 5)
    pagoda(c, 40, 216, 52, 5, rgb("#B5493A"), rgb("#FFF0C0"))
    ground(c, 210, "#A9D38A", "#6FAE6C")
    Pen(c).line([(128, 20), (96, 46), (70, 42)], rgb("#7A4B3E"), 5)
    for x, y, r, seed in ((112, 30, 30, 8), (78, 48, 18, 3), (104, 150, 36, 5), (78, 176, 22, 6)):
        blossoms(c, x, y, r, seed)


def rain_shelter(c):
    misty_village(c)
    for i in range(60):
        x, y = i * 53 % 140, i * 37 % 250
        c.move_to(x, y)
        c.line_to(x - 3, y + 16)
    stroke(c, WHITE, 1, 0.5)


def river_in_the_sky(c):
    sky(c, (0, "#6FB8F0"), (1, "#E8F6FF"))
    range_(c, 200, 30, "#5FA765", 3)
    pole(Pen(c), 46, 240, 170, 76)


def strolling_cat(c):
    """It has left a trail of coins."""
    sky(c, (0, "#2A2760"), (0.5, "#7A4480"), (0.8, "#E08A6E"), (1, "#F7C98B"))
    moon(c, 96, 62, 15)
    range_(c, 150, 34, "#5A4278", 12)
    ground(c, 158, "#4A4A78", "#22264A")
    for x in (12, 116):
        stone_lantern(Pen(c), x, 186, 1.1, by_night=True)
    for x, y, size in ((104, 208, 20), (92, 186, 14), (98, 170, 10)):
        thing(c, "coin", "#F2C14E", x, y, size)
    c.save()
    c.translate(12, 130)
    c.scale(0.25, 0.25)
    cat(c)
    c.restore()


def goods(above, below, *things):
    """What can be won there, in rays of light."""
    def draw(c):
        sky(c, (0, above), (1, below))
        for i in range(14):
            c.move_to(64, 150)
            c.arc(64, 150, 300, i * math.pi / 7 - 0.11, i * math.pi / 7 + 0.11)
            fill(c, WHITE, 0.1)
        glow(c, 64, 160, 96, rgb("#FFF0B8"), 0.55)
        Pen(c).oval(64, 236, 100, 30, rgb("#2A2448"), 0.75)
        for name, tone, x, y, size in things:
            Pen(c).oval(x + size / 2, y + size * 0.95, size * 0.44, size * 0.1, INK, 0.4)
            thing(c, name, tone, x, y, size)
    return draw


# What is written on a scroll: its cloth and its picture.
PLACES = {
    "八つの灯": ("#A8362F", town), "九つ目の灯籠": ("#4A3F7A", nameless_lantern),
    "灯火の町": ("#8A3F5A", town), "鳥居の向こう側": ("#A8362F", beyond_the_gate),
    "霧の里に鈴は鳴る": ("#3F6B6A", misty_village),
    "名のない灯籠": ("#4A3F7A", nameless_lantern), "帰らぬ人の草履": ("#3F5A8A", lost_sandal),
    "月のない夜": ("#2B3566", moonless_night),
    "蛍火の夕べ": ("#35508A", firefly_evening), "川辺の灯": ("#35508A", firefly_evening),
    "消えた蛍": ("#5A4A8A", vanished_fireflies), "水底の主": ("#2F6B7A", deep_water),
    "紫陽花の雨宿り": ("#4A5AA8", rain_shelter), "軒の下": ("#4A5AA8", rain_shelter),
    "鯉のぼりの宴": ("#3F7AB8", river_in_the_sky), "空の川": ("#3F7AB8", river_in_the_sky),
    "福猫の散歩道": ("#A8643A", strolling_cat), "鈴の音": ("#A8643A", strolling_cat),
    "竜神淵": ("#2F6B7A", deep_water), "昼寝の時間": ("#2F6B7A", deep_water),
    "化け灯籠の夜": ("#8A4A3A", nameless_lantern), "笑う灯": ("#8A4A3A", nameless_lantern),
    "留守の火": ("#5A4A8A", nameless_lantern),
    "修練の道場": ("#2F5DA8", goods("#7FB4E8", "#2B3F86", ("book", "#C4392F", 34, 104, 66),
                               ("scroll", "#A63A3A", 8, 166, 60),
                                     ("scroll", "#2F8A66", 62, 176, 56))),
    "鋼の鉱山": ("#5A4A3A", goods("#B98A5A", "#4A3428", ("ore", "#F2C14E", 40, 112, 82),
                              ("ingot", "#6C98F0", 6, 164, 62),
                                  ("ore", "#F2C14E", 66, 182, 50))),
    "霊石の洞": ("#4A3F8A", goods("#6C7CD8", "#2A2460", ("crystal", "#58B7E8", 46, 96, 80),
                              ("crystal", "#8E6BF0", 8, 142, 66),
                                  ("crystal", "#58B7E8", 60, 172, 60))),
    "薬師の森": ("#3F7A54", goods("#A8DC9A", "#2F6B48", ("leaf", "#67B85B", 50, 96, 66),
                              ("bottle", "#C4392F", 26, 132, 82),
                                  ("leaf", "#67B85B", 4, 182, 46))),
    "界貨の蔵": ("#8A3F3A", goods("#F6B25A", "#8A3F3A", ("purse", "#8C5A3C", 34, 112, 84),
                              ("coin", "#F2C14E", 4, 174, 52),
                                  ("coin", "#F2C14E", 70, 178, 50))),
    "花種の丘": ("#A04A6A", goods("#FBD3DE", "#B5567A", ("flower", "#F7C52E", 30, 100, 84),
                              ("bag", "#F1DFB8", 6, 168, 54),
                                  ("bag", "#BFE0C8", 66, 172, 54))),
    "刻印の工房": ("#6A4BB8", goods("#C8B4F0", "#43307A", ("stone", "#C8B8A0", 36, 106, 74),
                               ("powder", "#C4392F", 4, 172, 58),
                                    ("powder", "#F2C14E", 64, 174, 58))),
}


# Two festivals have a scroll whatever else is told of them.
SHELVED = {"21": "はじまりの祭事", "999": "よりぬきの祭事"}
PLACES |= {SHELVED["21"]: ("#A8643A", town), SHELVED["999"]: ("#4A3F7A", nameless_lantern)}


def place_of(words):
    return next((PLACES[name] for name in (words, words.split("　")[-1]) if name in PLACES),
                ("#3F5A8A", spring_land))


# --- the scroll around them

def cloth(c, w, h, tone):
    """Woven flowers."""
    box(c, 3, 5, w - 6, h - 12, 3)
    fill(c, INK)
    box(c, 4.5, 6, w - 9, h - 14, 2)
    fill(c, slope(light(tone, 0.16), dark(tone, 0.3), 0, h))
    for row in range(h // 14):
        for x in range(12 + row % 2 * 7, w - 8, 14):
            for px, py in around(4, 2.4, x, 14 + row * 14):
                c.new_sub_path()
                c.arc(px, py, 1.5, 0, 7)
    fill(c, light(tone, 0.5), 0.24)


def scroll(words, w, h):
    """The lower rod says that it can be pressed."""
    surface, c = canvas(w + 24, h + 16, 2)
    c.translate(12, 4)
    tone, draw = place_of(words)
    tone = rgb(tone)
    for ring in range(6, 0, -1):
        box(c, 4 - ring, 8, w - 8 + 2 * ring, h - 8 + ring, 5 + ring)
        fill(c, INK, 0.07)
    cloth(c, w, h, tone)
    x, y, wide, high = 13, 34, w - 26, h - 74
    for grow, color in ((3.4, GOLD_DEEP), (2.2, GOLD_PALE), (1, INK)):
        c.rectangle(x - grow, y - grow, wide + 2 * grow, high + 2 * grow)
        fill(c, color)
    c.save()
    c.rectangle(x, y, wide, high)
    c.clip()
    scale = max(wide / PLACE[0], high / PLACE[1])
    c.translate(x + wide / 2 - PLACE[0] / 2 * scale, y + high - PLACE[1] * scale)
    c.scale(scale, scale)
    c.rectangle(0, 0, *PLACE)
    c.clip()
    draw(c)
    c.restore()
    for ribbon in (w * 0.3, w * 0.7):
        c.rectangle(ribbon - 3, 8, 6, 22)
        fill(c, mix(tone, GOLD_PALE, 0.62))
        c.rectangle(ribbon - 3, 28, 6, 3)
        fill(c, GOLD)
    for top, thick, reach in ((0, 9, 3), (h - 14, 14, 9)):  # rods
        box(c, -reach + 1, top - 1, w + 2 * reach - 2, thick + 2, thick / 2)
        fill(c, INK)
        box(c, -reach + 2, top, w + 2 * reach - 4, thick, thick / 2)
        fill(c, slope(rgb("#8A5038"), rgb("#3E2028"), top, top + thick))
        for end in (-reach + 2, w + reach - 12):
            box(c, end, top, 10, thick, min(4, thick / 2))
            fill(c, slope(GOLD_PALE, GOLD_DEEP, top, top + thick))
    slip(c, words.replace("　", " "), x + 5, y + 5)
    return surface


def slip(c, words, x, y):
    """The title, on paper."""
    size = 21 if len(words) < 7 else 18
    high = len(words) * size * 1.1 + 16
    c.rectangle(x, y + 2, 32, high + 1)
    fill(c, INK, 0.45)
    c.rectangle(x, y, 31, high)
    fill(c, PAPER)
    c.rectangle(x + 2.5, y + 2.5, 26, high - 5)
    stroke(c, VERMILION, 1, 0.8)
    upright(c, words, x + 15.5, y + 8, size, SUMI, pitch=1.1)


# --- events: what hangs on other screens

def lucky_cat(p):
    p.c.save()
    p.c.scale(0.25, 0.25)
    p.c.translate(50, 0)
    cat(p.c)
    p.c.restore()


# What each festival collects, by its part.
SOUGHT = {44: firefly_light, 45: raindrop, 48: carp_streamer, 34: lucky_cat}


def event_button(words, part):
    """Round, its name below."""
    surface, c = canvas(92, 92, 2)
    motif = SOUGHT.get(part, lambda p: paper_lantern(p, rgb("#E8703A")))
    medal = medallion(motif, 76, rgb("#35508A"), 0.62)
    c.save()
    c.translate(46 - medal.get_width() / 4, 0)
    c.scale(0.5, 0.5)
    c.set_source_surface(medal)
    c.paint()
    c.restore()
    text(c, words, 46, 80, 17, WHITE, 0.5, True, edge=INK, room=88)
    return surface


def sign(words, tone):
    surface, c = canvas(20 + 16 * len(words), 28, 2)
    wide = 20 + 16 * len(words)
    box(c, 2, 2, wide - 4, 24, 12)
    Pen(c).fill(rgb(tone), shade=0.25, outline=0.6, line=3)
    text(c, words, wide / 2, 13.5, 15, WHITE, 0.5, True, edge=dark(rgb(tone), 0.7))
    return surface


# By event, or by screen, but for the home screen's: the quests' map, their start, gifts, decks, the list of heroes, one hero, strengthening;
# and for one place, the button that leads to strengthening.
SIGNS = {2: ("祭事開催中", "#C8463C"), 3: ("開催中", "#C8463C"), 4: ("祭りの顔", "#D0588A"), 5: ("特効装備", "#E08A12"),
         ("17013101", 6): ("経験増", "#3F8F6B"), 6: ("祭事に新装備", "#3E8FD0"), 7: ("祭事に新装備", "#3E8FD0"), 8: ("経験増", "#3F8F6B"), (7, 2): ("経験増", "#3F8F6B")}


def jobs():
    found = {}
    for kind, first, parts, chapters in (("main_quests", 1, "PartImages", "ChapterImages"),
                                         ("daily_quests", 2, "WeekPartImages", None),
                                         ("event_quests", 3, "EventPartImages", "EventChapterImages")):
        scrolls = {}
        for quest in table("places", kind):
            part = f"{first}{quest['part_id']:03}"
            scrolls[f"{parts}/Raw/{part}"] = quest["part_name"], 152
            if chapters:
                scrolls[f"{chapters}/Raw/{part}{quest['chapter_id']:03}"] = quest["chapter_name"], 200
        found[kind] = scrolls
    names = {quest["part_id"]: quest["part_name"] for quest in table("places", "event_quests")}
    found["shelved"] = None
    told = json.loads((FOLDER.parent / "answers/user.json").read_text())["status"]
    for event in table("places", "events"):
        buttons, signs = ([(one["view_id"], one["set_id"]) for one in told[kind] if one["event_id"] == event["event_id"]]
                          for kind in ("event_button", "event_badge"))
        if buttons or signs:
            found[f"event {event['event_id']}"] = event["event_id"], names.get(event.get("part_id")), event.get("part_id"), buttons, signs
    return found


def make(out, name, argument):
    if name == "shelved":
        for part, words in SHELVED.items():
            save(scroll(words, 152, 328), out / f"pictures/quest/festival_{part}.png", twice=True)
        return
    if not name.startswith("event "):
        for file, (words, width) in argument.items():
            save(scroll(words, width, 328), out / f"bundles/QuestTitles/{file}.png", twice=True)
        return
    event, words, part, buttons, signs = argument
    for view, place in buttons:
        save(event_button(words, part), out / f"bundles/EventButton-{event}/Raw/{view}_{place}_off.png", twice=True)
    for view, place in signs:
        if view in SIGNS:
            looks = SIGNS.get((event, view)) or SIGNS.get((view, place)) or SIGNS[view]
            save(sign(*looks), out / f"bundles/EventBadge-{event}/Raw/{view}_{place}.png", twice=True)
