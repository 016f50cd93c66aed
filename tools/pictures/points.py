"""What the year's events collect, on 100 × 100."""
from carps import carp
from palette import INK, dark, rgb
from shapes import glow


def rice(p):
    p.shape([(50, 8), (86, 62), (72, 90), (28, 90), (14, 62)], rgb("#F7F4EC"), line=5)
    p.shape([[34, 62], [66, 62], [66, 92], [34, 92]], INK, line=4)


def carrot(p):
    for x in (38, 50, 62):
        p.line([(50, 32), (x, 6)], rgb("#4FA36B"), 8)
    p.shape([(50, 26), (70, 36), (62, 70), [50, 96], (38, 70), (30, 36)], rgb("#F08A3C"), line=5)


def meat(p):
    p.line([(26, 76), (50, 50)], rgb("#F7F4EC"), 12)
    p.oval(20, 74, 9, 9, rgb("#F7F4EC"))
    p.oval(28, 84, 9, 9, rgb("#F7F4EC"))
    p.shape([(56, 12), (88, 28), (84, 62), (56, 70), (36, 48)], rgb("#B5603C"), line=5)


def fish(p):
    p.shape([[66, 50], [94, 28], [90, 50], [94, 72]], rgb("#5C9FD0"), line=5)
    p.shape([(8, 50), (36, 26), (68, 40), (72, 50), (68, 60), (36, 74)], rgb("#7CC0E8"), line=5)
    p.oval(28, 46, 5, 5, INK)


def bead(p):
    p.oval(50, 50, 40, 40, dark(rgb("#9AA6BC"), 0.6))
    p.oval(50, 50, 35, 35, rgb("#9AA6BC"))
    p.oval(38, 36, 10, 7, (1, 1, 1), 0.85)


def raindrop(p):
    """What the others count."""
    p.shape([[50, 4], (84, 60), (50, 96), (16, 60)], rgb("#5A8FE0"), line=5)
    p.oval(38, 62, 7, 12, (1, 1, 1), 0.85)


def carp_streamer(p):
    carp(p, 0, 32, 98, rgb("#3F8FC8"))
    carp(p, 0, 72, 98, rgb("#D9483B"))


def firefly_light(p):
    """What the festival by the river counts."""
    glow(p.c, 50, 50, 50, rgb("#F4F28A"), 0.9)
    p.oval(50, 50, 30, 30, rgb("#A8922A"))
    p.oval(50, 50, 26, 26, rgb("#F7E96E"))
    p.oval(50, 50, 14, 14, rgb("#FFFDE8"), 0.9)
