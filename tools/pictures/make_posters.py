"""Draws the posters that hang in the main hall on a day's first visit: "img/banner/weekday_N.png" on 800 x 392, N from 0 for
Sunday. Each shows the place that opens on its day."""
import cairo

from figure import Figure, Hero
from make_events import title
from make_home import letters
from make_quest_maps import MAPS, chapter
from palette import GOLD, NIGHT, rgb
from photos import save_photo
from shapes import box, canvas, stroke
from world import table

WIDE, HIGH = 800, 392
DAYS = "日月火水木金土"
INK = rgb("#172033")
MIDDLE = 276  # of the words
# Who is at home in the place.
HOSTS = {1: 10115001, 2: 10215001, 3: 10715001, 4: 10615001, 5: 10515001, 6: 10524001, 7: 10415001}


def poster(day, place, finds, land, look):
    surface, c = canvas(WIDE, HIGH, 2)
    c.save()
    c.scale(WIDE / 1024, WIDE / 1024)
    c.translate(0, -30)
    chapter(*MAPS[land])(c)
    c.restore()
    shade = cairo.LinearGradient(0, 0, WIDE, 0)
    for at, alpha in ((0, 0.82), (0.55, 0.7), (0.8, 0)):
        shade.add_color_stop_rgba(at, *NIGHT, alpha)
    c.set_source(shade)
    c.paint()
    c.save()
    c.translate(510, 20)
    c.scale(0.66, 0.66)
    Figure(c, Hero.of(look), {"face": "joy"}).draw()
    c.restore()

    letters(c, f"{day}曜の討伐", MIDDLE, 74, 26, rgb("#FFF0C0"), INK)
    c.save()
    c.translate(MIDDLE - 248, 88)
    c.scale(0.4, 0.4)  # it is drawn twice as large as it is
    c.set_source_surface(title(place, "#FFFFFF", "#F2C14E"))
    c.paint()
    c.restore()
    letters(c, "見つかるもの", MIDDLE, 222, 17, rgb("#FFF0C0"), INK, 4)
    letters(c, "・".join(finds), MIDDLE, 254, 24, (1, 1, 1), INK, room=460)
    open_for = "日曜は、七つの場所がみな開いています" if day == "日" else "今日から三日、開いています"
    letters(c, open_for, MIDDLE, 318, 20, (1, 1, 1), INK, 4, 460)
    box(c, 3, 3, WIDE - 6, HIGH - 6, 10)
    stroke(c, GOLD, 4)
    return surface


def jobs():
    looks = {hero["card_id"]: hero["look"] for hero in table("heroes")}
    found = {}
    for quest in table("places", "daily_quests"):
        if quest["stage_id"] == 1:
            finds = [drop["item_name"] for drop in quest["rare_drops"] if "item_name" in drop]
            found[str(DAYS.index(quest["weekday"]))] = (quest["weekday"], quest["part_name"], finds, quest["map_image"],
                                                       looks[HOSTS[quest["part_id"]]])
    return found


def make(out, name, argument):
    save_photo(poster(*argument), out / f"img/banner/weekday_{name}.png")
