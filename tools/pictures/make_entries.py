"""Draws the signs of the menu's entries: menu/entry_KEY. Their colour tells the group."""
import make_home
import make_title
import things
from held import crossed
from motifs import heart
from palette import GOLD, rgb
from shapes import medallion, save


def gift(p):
    p.shape([[14, 42], [86, 42], [86, 90], [14, 90]], rgb("#D9503F"), line=4)
    p.shape([[8, 28], [92, 28], [92, 46], [8, 46]], rgb("#E8695A"), line=4)
    p.shape([[43, 28], [57, 28], [57, 90], [43, 90]], GOLD, line=0, outline=0)
    for side in (-1, 1):
        p.shape([[50, 28], (50 + side * 14, 6), (50 + side * 32, 10), (50 + side * 26, 26)], GOLD, line=4)


def blaze(p):
    p.shape([(50, 94), (20, 74), (26, 44), [50, 6], (70, 38), (82, 70)], rgb("#F0803C"), line=4)
    p.shape([(50, 88), (36, 74), (42, 58), [52, 38], (62, 58), (64, 76)], rgb("#FFE08A"), line=0, outline=0)


def chart(p):
    p.shape([[10, 22], [36, 12], [64, 22], [90, 12], [90, 78], [64, 88], [36, 78], [10, 88]], rgb("#F1E3C0"), line=4)
    p.line([(24, 70), (36, 50), (56, 56), (68, 36)], rgb("#C8463C"), 6)
    for line in ([[62, 26], [76, 40]], [[76, 26], [62, 40]]):
        p.line(line, rgb("#C8463C"), 7)


GREEN, RED, VIOLET = rgb("#3F7F68"), rgb("#9A4038"), rgb("#6A4C93")
ENTRIES = {
    "town": (make_home.house, GREEN, 0.66), "rest": (make_title.rest, GREEN, 0.6), "garden": (things.leaf, GREEN, 0.62),
    "smithy": (make_title.hammer, GREEN, 0.62), "strategy": (things.fan, GREEN, 0.62), "hall": (make_title.house, GREEN, 0.62),
    "history": (things.scroll, GREEN, 0.62), "chart": (chart, RED, 0.6), "quest": (crossed, RED, 0.66),
    "expedition": (make_title.boat, RED, 0.62), "lore": (blaze, RED, 0.6), "records": (make_home.book, VIOLET, 0.62),
    "heroes": (make_home.head, VIOLET, 0.74), "stories": (make_title.speech, VIOLET, 0.58), "gift": (gift, VIOLET, 0.56),
    "love": (lambda p: heart(p, 50, 50, 40), VIOLET, 0.56),
}


def jobs():
    return {"all": None}


def make(out, name, _):
    for key, (motif, tone, scale) in ENTRIES.items():
        save(medallion(motif, 46, tone, scale), out / f"pictures/menu/entry_{key}.png")
