"""Draws what lies around the rooms of the gods' palace: round signs, the floor's cells, pictures for questions.

"Backgrounds/<id>/<id>.png" is the sky behind a room, one for each.
"""
import motifs
from furnishings import gate
from isometric import CELL, Room
from make_furniture import picture as furniture
from make_halls import PALACE_SKIES, palace, palace_sky
from make_home import book
from palette import CREAM, GOLD, INK, WHITE, dark, light, rgb
from photos import full_screen, save_photo
from shapes import Pen, box, canvas, fill, glow, medallion, save, slope, stroke
from things import purse
from world import table as read

RED, WOOD = rgb("#B8463E"), rgb("#A86C40")


# --- round signs

def eye(p):
    p.shape([[10, 50], (30, 28), (50, 22), (70, 28), [90, 50], (70, 72), (50, 78), (30, 72)], CREAM, line=4)
    p.oval(50, 50, 17, 17, rgb("#2F5DA8"))
    p.oval(50, 50, 8, 8, INK)
    p.oval(44, 43, 5, 5, WHITE)


def shelf(p):
    p.shape([[16, 14], [84, 14], [84, 84], [16, 84]], rgb("#A0603A"), line=4)
    for y in (20, 42, 64):
        p.shape([[22, y], [78, y], [78, y + 16], [22, y + 16]], rgb("#C98A54"), line=3)
        p.oval(50, y + 8, 5, 4, GOLD)


def tidy(p):
    p.shape([[14, 50], [86, 50], [80, 90], [20, 90]], rgb("#A0603A"), line=4)
    p.line([(50, 8), (50, 42)], CREAM, 10)
    p.line([[34, 30], [50, 46], [66, 30]], CREAM, 10)
    p.shape([[8, 46], [92, 46], [92, 58], [8, 58]], rgb("#C98A54"), line=4)


def bag(p):
    purse(p, WOOD)


SIGNS = {"shop": (bag, "#2B4A75"), "tidy": (tidy, "#5B4A7E"), "furniture": (shelf, "#3C6B5C"),
         "records": (book, "#6A5A92"), "visit": (lambda p: gate(p, rgb("#C8463C")), "#3C6B8C"), "view": (eye, "#4A7F6A")}


def heart():
    surface, c = canvas(96, 96, 2)
    motifs.heart(Pen(c), 48, 48, 40)
    return surface


# --- the floor while something is moved

def cell(tone):
    surface, c = canvas(*CELL, 2)
    r = Room(c, CELL[0] / 2, 0)
    for corner in ((0.06, 0.06), (0.94, 0.06), (0.94, 0.94), (0.06, 0.94)):
        c.line_to(*r.at(*corner))
    c.close_path()
    c.set_source_rgba(*rgb(tone), 0.72)
    c.fill_preserve()
    stroke(c, WHITE, 2, 0.95)
    return surface


def lines():
    surface, c = canvas(940, 498, 2)
    r = Room(c, 506, 2)
    for x in range(13):
        r.line(((x, 0, 0), (x, 14, 0)), WHITE, 1.3, 0.72)
    for y in range(15):
        r.line(((0, y, 0), (12, y, 0)), WHITE, 1.3, 0.72)
    return surface


# --- pictures for questions

def alcove(c, w, h):
    c.rectangle(0, 0, w, h)
    fill(c, slope(rgb("#F7DD9E"), rgb("#E4B766"), 0, h * 0.62))
    p, floor = Pen(c), h * 0.62
    for dx, dy, r in ((0.1, 0.2, 34), (0.2, 0.26, 46), (0.34, 0.2, 30), (0.72, 0.16, 40), (0.84, 0.24, 52)):
        p.oval(w * dx, h * dy, r, r * 0.34, rgb("#FCEEC0"), 0.85)
    c.rectangle(0, floor - 8, w, 8)
    fill(c, dark(WOOD, 0.35))
    c.rectangle(0, floor, w, h)
    fill(c, slope(rgb("#CF9A64"), rgb("#8E5836"), floor, h))
    for i in range(-14, 16):
        p.line([(w / 2 + i * 30, floor), (w / 2 + i * 66, h)], rgb("#5E3822"), 1.3, 0.5)
    for x in (0, w - 16):
        c.rectangle(x, 0, 16, h * 0.66)
        fill(c, slope(light(RED, 0.1), dark(RED, 0.3), 0, h * 0.66))
    glow(c, w / 2, h * 0.5, w * 0.42, rgb("#FFF3C8"), 0.75)


def framed(w, h, draw):
    surface, c = canvas(w, h, 2)
    c.save()
    box(c, 0, 0, w, h, 10)
    c.clip()
    draw(c, w, h)
    c.restore()
    box(c, 0.75, 0.75, w - 1.5, h - 1.5, 9.5)
    stroke(c, rgb("#A86F24"), 1.5)
    return surface


def put(c, piece, x, foot, high=None):
    drawn = furniture(piece)
    size = (high * 2 / drawn.get_height()) if high else 1
    c.save()
    c.translate(x - drawn.get_width() / 4 * size, foot - drawn.get_height() / 2 * size)
    c.scale(size / 2, size / 2)
    c.set_source_surface(drawn)
    c.paint()
    c.restore()


def storage(pieces):
    """Everything stands ready to be carried away."""
    def draw(c, w, h):
        alcove(c, w, h)
        for i, piece in enumerate(pieces):
            put(c, piece, w * (i + 0.6) / (len(pieces) + 0.2), h - 6 - i % 2 * 8, 92)
    return framed(512, 128, draw)


def outing(pieces):
    """Palaces on the clouds; one of them will open its door."""
    def draw(c, w, h):
        c.save()
        c.scale(w / 1024, w / 1024)
        c.translate(0, -160)
        palace_sky(c)
        c.restore()
        for x, y, size, shown in ((110, 24, 0.19, 2), (402, 24, 0.19, 3), (256, 4, 0.25, 6)):
            c.save()
            c.translate(x, y)
            c.scale(size, size)
            c.translate(-512, -40)
            palace(c)
            r = Room(c, 548, 81)
            for piece, (left, deep) in zip(pieces[:shown], ((4, 2), (9, 3), (3, 8), (7, 7), (10, 10), (6, 12))):
                put(c, piece, *r.at(left, deep))
            c.restore()
    return framed(512, 136, draw)


def doors():
    """The next room behind its sliding doors."""
    def draw(c, w, h):
        alcove(c, w, h)
        glow(c, w / 2, h / 2, 110, (1, 0.96, 0.78), 0.9)
        p = Pen(c)
        for side in (-1, 1):
            for k in range(2):
                x = w / 2 + side * (62 + k * 98) - (98 if side < 0 else 0)
                c.rectangle(x, 8, 98, h - 14)
                fill(c, slope(rgb("#F5D891"), rgb("#DDAE58"), 0, h))
                c.save()
                c.rectangle(x, 8, 98, h - 14)
                c.clip()
                for dx, dy, r in ((10, 30, 28), (50, 22, 34), (86, 36, 26)):
                    p.oval(x + dx, dy, r, r * 0.36, rgb("#FCEBB8"), 0.9)
                for dx, dy, r in ((14, -8, 22), (44, 2, 30), (82, -6, 24)):
                    p.oval(x + dx, h + dy, r, r * 0.8, rgb("#5C9068"))
                c.restore()
                c.rectangle(x + 1.5, 9.5, 95, h - 17)
                stroke(c, rgb("#4A1F28"), 4)
                if k == 0:
                    p.oval(x + (14 if side > 0 else 84), h / 2, 6, 6, GOLD)
        c.rectangle(0, 0, w, 8)
        fill(c, dark(RED, 0.2))
        c.rectangle(0, h - 6, w, 6)
        fill(c, dark(WOOD, 0.55))
    return framed(448, 120, draw)


def corner():
    """Where a piece of furniture is looked at."""
    def draw(c, w, h):
        c.save()
        c.translate(w / 2 - 548, 40)
        palace_sky(c)
        palace(c)
        c.restore()
        glow(c, w / 2, h * 0.75, 180, rgb("#FFF3C8"), 0.4)
    return framed(448, 240, draw)


def entry(tone):
    """A line of the records book, with the place for its date's name."""
    surface, c = canvas(712, 70, 2)
    box(c, 0, 0, 712, 70, 8)
    fill(c, rgb(tone))
    box(c, 1.5, 1.5, 709, 67, 7)
    fill(c, slope(dark(rgb(tone), 0.45), dark(rgb(tone), 0.66), 0, 70))
    c.save()
    box(c, 0, 0, 712, 70, 8)
    c.clip()
    c.rectangle(0, 0, 8, 70)
    fill(c, rgb(tone))
    c.restore()
    box(c, 86, 38, 144, 23, 11.5)
    fill(c, dark(rgb(tone), 0.2))
    return surface


PLAIN = {"corner": corner, "entry_violet": lambda: entry("#8E5FD0"), "entry_amber": lambda: entry("#C98F2E"),
         "entry_green": lambda: entry("#3F9A6A"),
         "heart": heart, "cell_free": lambda: cell("#4ED07A"), "cell_taken": lambda: cell("#E0524A"),
         "lines": lines, "doors": doors}
SHOWN = {"storage": ("40010001", "40010013", "40010006", "40010010", "40010002", "40010003", "40010004"),
         "outing": ("40010001", "40010013", "40010014", "40010002", "40010004", "40010003")}


SKIES = {str(32040001 + room): hour for room, hour in enumerate(PALACE_SKIES)}


def jobs():
    pieces = {piece["item_id"]: piece for piece in read("furniture")}
    return dict.fromkeys([*PLAIN, *SIGNS, *SKIES]) | {name: [pieces[one] for one in shown] for name, shown in
                                              SHOWN.items()}


def make(out, name, pieces):
    if name in SKIES:
        sky = full_screen(lambda c: palace_sky(c, SKIES[name]))
        return save_photo(sky, out / f"bundles/Backgrounds-{name}/{name}.png")
    if name in SIGNS:
        motif, tone = SIGNS[name]
        surface = medallion(motif, 64, rgb(tone), 0.58, 0.08)
    else:
        surface = PLAIN[name]() if name in PLAIN else {"storage": storage, "outing": outing}[name](pieces)
    save(surface, out / f"pictures/palace/{name}.png", twice=True)
