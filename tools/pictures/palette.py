"""Colours and fonts that all pictures share."""


def rgb(text):
    return tuple(int(text[i:i + 2], 16) / 255 for i in (1, 3, 5))


def mix(a, b, part):
    return tuple(x + (y - x) * part for x, y in zip(a, b))


def dark(color, part=0.35):
    return mix(color, (0.13, 0.08, 0.20), part)


def light(color, part=0.35):
    return mix(color, (1, 0.98, 0.92), part)


SHADE = rgb("#05060F")      # over the game, at 0.7
INK = rgb("#0A0C1A")        # outlines; wells and tracks
LACQUER = rgb("#0C0F24")    # window, below
NIGHT = rgb("#1A2049")      # window, above
GOLD = rgb("#F2C14E")
GOLD_PALE = rgb("#FFE9B0")
GOLD_DEEP = rgb("#A86F24")
CREAM = rgb("#FFF4DC")      # text
MIST = rgb("#B4BBDD")       # second text
PAPER = rgb("#FBF3DF")      # what is written on: fields, hints
SUMI = rgb("#2B1607")       # text on paper and gold
VERMILION = rgb("#B5392F")  # loses something
ALARM = rgb("#FF9C86")      # text of what went wrong
SKY = rgb("#6CC7E8")        # gauges that grow
AMBER = rgb("#F5A944")      # and full ones
WHITE = (1, 1, 1)
SKIN, BLUSH = rgb("#FFE6D3"), rgb("#F0A088")

SANS, SERIF = "Noto Sans CJK JP", "Noto Serif CJK JP"
