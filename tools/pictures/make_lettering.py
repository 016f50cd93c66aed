"""Draws the texts that the game shows as pictures: numbers and calls of battle, skills, titles."""
import cairo

from elements import ELEMENTS
from palette import CREAM, GOLD, GOLD_PALE, INK, SANS, SERIF, WHITE, dark, light, rgb
from shapes import canvas, fill, save, set_font, slope, upright
from world import table

FONT = "bundles/BattleImages/Images/Raw/font"


def lettering(words, size, tones, edges, face=SERIF, slant=0.0):
    """Around one line: edges from the widest inwards, (width, colour), then letters in two tones."""
    _, c = canvas(1, 1)
    set_font(c, size, True, face)
    room = edges[0][0] / 2 + 1
    wide, high = c.text_extents(words).x_advance + size * abs(slant) + 2 * room, size * 1.08 + 2 * room
    surface, c = canvas(wide, high, 2)
    set_font(c, size, True, face)
    c.translate(wide / 2, high / 2)
    c.transform(cairo.Matrix(1, 0, -slant, 1, 0, 0))
    c.move_to(-c.text_extents(words).x_advance / 2, size * 0.37)
    c.text_path(words)
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    for width, color in edges:
        c.set_source_rgb(*color)
        c.set_line_width(width)
        c.stroke_preserve()
    fill(c, slope(*tones, -size * 0.42, size * 0.42))
    return surface


# --- battle

# Colours of the digits, and under which number the calls of the same element go.
HITS = {"red": ("fire", "05"), "blue": ("water", "06"), "yellow": ("thunder", "02"),
        "orange": ("earth", "03"),
        "green": ("wind", "07"), "white": ("holy", "01"), "purple": ("dark", "04"), "black": (None, "00")}
HEAL = rgb("#4FD07A")


def tone_of(element):
    return rgb(ELEMENTS[element][1]) if element else rgb("#8A90A8")


def hits(out):
    """What a blow takes; the digits are as wide as each other."""
    for color, (element, number) in HITS.items():
        tone = tone_of(element)
        for digit in range(10):
            picture = lettering(str(digit), 44, (light(tone, 0.5), dark(tone, 0.15)),
                                ((12, dark(tone, 0.85)), (5, WHITE)), SANS, 0.12)
            save(picture, out / f"{FONT}/hit_text_{color}{digit:02}.png", twice=True)
        calls(out, number, tone)
    calls(out, "cure", HEAL)


def calls(out, number, tone):
    """A blow that struck true, and one that had a special effect."""
    if min(tone) > 0.8:
        tone = rgb("#D08A2E")  # white letters need an edge
    for name, words, below in (("attack", "会心", rgb("#FFE08A")), ("special", "特効", light(tone, 0.55))):
        picture = lettering(words, 27, (WHITE, below), ((11, dark(tone, 0.85)), (4, tone)))
        save(picture, out / f"{FONT}/font_{name}_{number}.png", twice=True)


def own(out):
    """For layouts: what heals, a blow that missed, and plain digits 18 units apart."""
    for digit in range(10):
        picture = lettering(str(digit), 40, (light(HEAL, 0.75), HEAL), ((12, dark(HEAL, 0.85)), (4, WHITE)),
                            SANS)
        save(picture, out / f"pictures/lettering/recovery_{digit}.png", twice=True)
        save(lettering(str(digit), 26, (WHITE, GOLD_PALE), ((5, INK),), SANS),
             out / f"pictures/lettering/number_{digit}.png", twice=True)
    save(lettering("回避", 28, (WHITE, rgb("#BFD8F4")), ((10, rgb("#1C2A55")),)),
         out / "pictures/lettering/avoid.png", twice=True)


def rounds(out):
    """The sign before a round: numerals, of which ten has a smaller one to stand between two; and four signs
    for those who come further than ninety-nine."""
    gold = (rgb("#FFFBEA"), rgb("#E8A52E")), ((13, rgb("#3A1430")), (5, rgb("#FFF4D0")))
    for number, numeral in enumerate("十一二三四五六七八九"):
        save(lettering(numeral, 112, *gold), out / f"{FONT}/sortie_number{number:02}.png", twice=True)
    save(lettering("十", 80, *gold), out / f"{FONT}/sortie_number11.png", twice=True)
    for number, sign in enumerate("百戦錬磨", 1):
        save(lettering(sign, 112, *gold), out / f"{FONT}/sortie_text{number:02}.png", twice=True)
    for digit in range(10):
        save(lettering(str(digit), 28, (GOLD_PALE, GOLD), ((6, INK),), SANS),
             out / f"{FONT}/title_number{digit:02}.png", twice=True)


# --- skills

FURTHER_IN = 88


def skill_names(out, names):
    """A column for each side, which runs in along the screen's edge. It stops nearer to the edge than the fighters'
    panels and the buttons leave room, so the letters lie in the part that is farther in."""
    for number, words in names.items():
        for side, tone in (("Ally", rgb("#1F3C8C")), ("Enemy", rgb("#8C2226"))):
            size = min(36, 300 / len(words))
            length = size * 1.06 * len(words) + 14
            surface, c = canvas(size + 14, length + 2 * FURTHER_IN, 2)
            top = 7 + (2 * FURTHER_IN if side == "Enemy" else 0)
            upright(c, words, size / 2 + 7, top, size, CREAM, edge=dark(tone, 0.5))
            save(surface, out / f"bundles/SkillNames/{side}/Raw/{number}.png", twice=True)


def special_names(out, names):
    """Large over the screen, and small on the card from which the skill is chosen."""
    for number, words in names.items():
        size = min(84, 560 / len(words))
        save(lettering(words, size, (WHITE, rgb("#FFD35C")), ((16, rgb("#2A1030")), (7, rgb("#C4392F")))),
             out / f"bundles/SkillNames/Special/Raw/{number}.png", twice=True)
        save(lettering(words, min(24, 124 / len(words)), (WHITE, GOLD_PALE), ((5, INK),)),
             out / f"bundles/Common/Images/Raw/common/font/special_skill_s/{number}.png", twice=True)


# --- titles of stages and expeditions, which lie on a plate

KANJI = "〇一二三四五六七八九"


def kanji(number):
    tens, ones = divmod(number, 10)
    return ("" if tens == 0 else "十" if tens == 1 else KANJI[tens] + "十") + (KANJI[ones] if ones or not tens
                                                                             else "")


def titles(out, folder, names):
    for number, words in names.items():
        save(lettering(words, 24, (rgb("#FFF6D8"), GOLD_PALE), ((4, INK),)), out / f"{folder}/{number}.png",
             twice=True)


def stages():
    found = {}
    for quest in table("places", "main_quests"):
        chapter, stage = kanji(quest["chapter_id"]), kanji(quest["stage_id"])
        found[quest["quest_id"]] = f"第{chapter}章 第{stage}話　{quest['quest_name']}"
    for quest in table("places", "card_quests"):
        found[quest["quest_id"]] = quest["quest_name"]
    for kind in ("daily_quests", "event_quests"):
        found |= {quest["quest_id"]: f"{quest['part_name']}　{quest['quest_name']}"
                  for quest in table("places", kind)}
    return found


def jobs():
    skills = {}
    for skill in table("heroes", "skills"):
        if skill["active_skill_id"]:
            # A battle's script numbers the skills that show their name from ten million on.
            for number in (skill["active_skill_id"], skill["active_skill_id"] + 10_000_000):
                skills[str(number)] = skill["active_skill_name"]
    trips = {f"{landing}{int(trip['expedition_id']):02}": trip["expedition_name"]  # under the numbers of the offers
             for trip in table("places", "expeditions") for landing in trip["tab_ids"]}
    return {
        "hits": None, "own": None, "rounds": None, "skill_names": skills,
        "special_names": {str(skill["special_skill_id"]): skill["special_skill_name"]
                          for skill in table("heroes", "special_skills")},
        "stages": ("bundles/QuestTitles/StageTitleImages/Raw", stages()),
        "expeditions": ("bundles/ExpeditionTitles/StageTitleImages/Raw", trips),
    }


def make(out, name, argument):
    if argument is None:
        {"hits": hits, "own": own, "rounds": rounds}[name](out)
    elif name in ("skill_names", "special_names"):
        {"skill_names": skill_names, "special_names": special_names}[name](out, argument)
    else:
        titles(out, *argument)
