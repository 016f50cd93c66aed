"""Draws the furniture of the palace's rooms: "Furniture/Images/Raw/<icon>.png".

A picture stands on cells of 72 x 38 units: its lower edge lies 3 below the front cell's corner, its middle
over the middle of its cells. What walks has a template too: "Furniture/Animations/<icon>/<icon>.prefab".
"""
import json
import math

from furnishings import DOLLS, FURNISHINGS, pot
from isometric import CELL, Room
from palette import CREAM, GOLD, GOLD_PALE, INK, PAPER, dark, light, rgb
from shapes import canvas, fill, glow, save
from sheets import pixels_of
from things import blossom
from world import table as read

WOOD, RED = rgb("#8C5A38"), rgb("#C8463C")
TALL, EDGE, BELOW = 200, 12, 3


def surface_height(piece):
    """What stands on a piece stands on its middle, this high above the floor."""
    return piece["height_pixel"] + CELL[1] / 4 * (piece["grid_width"] + piece["grid_depth"] - 2)


# --- pieces with edges; r is the room, w and d are the cells, t the colour, h the surface's height

def screen(r, w, d, t, h):
    """A folding screen; a pine stands before the sun."""
    count, high = 6, 122
    for i in range(count):
        a, b = (i * w / count, 0.35 + i % 2 * 0.3), ((i + 1) * w / count, 0.65 - i % 2 * 0.3)
        corners = [r.at(*a), r.at(*b), r.at(*b, high), r.at(*a, high)]
        r.p.shape(corners, light(t, 0.3 if i % 2 else 0.05), line=2)

        def picture():
            x, y = (corners[0][k] / 2 + corners[1][k] / 2 for k in (0, 1))
            if i == 5:
                r.p.oval(x - 1, y - 84, 10, 12, RED)
            if i < 4:
                r.p.line([(x - 5, y + 4), (x + 3, y - 26), (x - 3, y - 48), (x + 3, y - 66)], WOOD, 4)
                for dx, dy, rx in ((1, -70, 11), (-5, -50, 13), (6, -32, 13)):
                    r.p.shape([(x + dx - rx, y + dy + 4), (x + dx, y + dy - 7), (x + dx + rx, y + dy + 4), (x + dx, y + dy + 7)],
                              rgb("#3F7F5A"), line=1.4)
        r.p.inside(corners, picture)
        r.p.smooth(corners)
        r.p.stroke(dark(t, 0.55), 2.4)


def bamboo(r, w, d, t, h):
    for x in (0.1, w - 0.2):
        r.block(x, 0.45, x + 0.12, 0.57, 0, 88, WOOD, 1.4)
    for i in range(18):
        x = 0.2 + i * (w - 0.4) / 18
        r.front(x, x + (w - 0.4) / 18, 0.5, 10, 80 + i % 3 * 4, light(t, i % 2 * 0.15), line=1.3)
        for z in (28 + i % 4 * 8, 58 - i % 3 * 5):
            r.line(((x, 0.5, z), (x + 0.09, 0.5, z)), dark(t, 0.4), 1.6)
    for z in (14, 70):
        r.front(0.1, w - 0.1, 0.55, z, z + 7, WOOD, line=1.4)


def gate(r, w, d, t, h):
    for x in (0.25, w - 0.42):
        r.block(x - 0.04, 0.4, x + 0.22, 0.66, 0, 7, INK, 1.2)
        r.block(x, 0.44, x + 0.17, 0.61, 7, 116, t)
    r.block(0.05, 0.47, w - 0.1, 0.58, 80, 90, t)
    r.front(w / 2 - 0.1, w / 2 + 0.14, 0.6, 92, 112, GOLD, line=1.4)
    r.block(-0.12, 0.42, w + 0.1, 0.63, 112, 122, t)
    r.block(-0.18, 0.38, w + 0.16, 0.67, 122, 129, rgb("#2A2438"))


def altar(r, w, d, t, h):
    """A shelf for the gods, with eight compartments."""
    r.block(0.1, 0.25, w - 0.1, 0.85, 0, 42, dark(t, 0.2))
    r.block(0, 0.15, w, 0.95, 42, 50, t)
    r.block(0.15, 0.3, w - 0.15, 0.8, 50, 96, light(t, 0.3))
    for i in range(4):
        for k in range(2):
            x = 0.24 + i * (w - 0.48) / 4
            r.front(x, x + (w - 0.48) / 4 - 0.06, 0.81, 54 + k * 20, 71 + k * 20, dark(t, 0.45), line=1.2)
            place = r.at(x + 0.14, 0.81, 62 + k * 20)
            r.p.oval(*place, 2.4, 2.8, GOLD_PALE)
    r.face(((-0.05, 1, 94), (w + 0.05, 1, 94), (w - 0.2, 0.5, 122), (0.2, 0.5, 122)), dark(t, 0.35))
    r.face(((w + 0.05, 1, 94), (w + 0.05, 0.1, 94), (w - 0.2, 0.5, 122)), dark(t, 0.5))
    r.p.line([r.at(0.2, 0.9, 90), r.at(w / 2, 0.9, 80), r.at(w - 0.2, 0.9, 90)], CREAM, 4)


def chest(r, w, d, t, h):
    r.block(0.04, 0.1, w - 0.04, 0.9, 0, h, t)
    for row in range(3):
        for i in range(2):
            x, z = 0.12 + i * (w - 0.2) / 2, 5 + row * (h - 6) / 3
            r.front(x, x + (w - 0.28) / 2, 0.905, z, z + (h - 14) / 3, light(t, 0.14), line=1.3)
            r.p.oval(*r.at(x + (w - 0.28) / 4, 0.905, z + (h - 14) / 6), 5, 3, GOLD)


def legs(r, x0, y0, x1, y1, high, tone):
    for x, y in ((x0, y1), (x1, y0), (x1, y1)):
        r.block(x - 0.14, y - 0.14, x, y, 0, high, tone, 1.3)


def table(r, w, d, t, h):
    legs(r, 0.3, 0.3, w - 0.12, d - 0.12, h - 8, dark(t, 0.3))
    r.block(0.1, 0.1, w - 0.1, d - 0.1, h - 8, h, t)
    r.line(((0.2, d - 0.2, h), (w - 0.2, d - 0.2, h), (w - 0.2, 0.2, h)), GOLD, 1.6)


def tea_table(r, w, d, t, h):
    """Its middle stays free for what is put there."""
    table(r, w, d, t, h)
    x, y = r.at(0.62, 0.62, h)
    r.c.save()
    r.c.translate(x, y - 8)
    r.c.scale(0.6, 0.6)
    pot(r.p, 0, 0, rgb("#4E6E8C"))
    r.c.restore()
    for place in ((0.5, 1.4), (1.4, 0.5)):
        x, y = r.at(*place, h)
        r.p.shape([[x - 6, y - 8], [x + 6, y - 8], (x + 4, y), [x - 4, y]], PAPER, line=1.4)
        r.p.oval(x, y - 8, 5, 2, rgb("#7FA05A"))


def desk(r, w, d, t, h):
    table(r, w, d, t, h)
    r.floor(0.3, 0.3, 0.95, 0.75, PAPER, h + 0.5, line=1.2)
    r.block(w - 0.55, 0.35, w - 0.3, 0.65, h, h + 5, INK, 1.1)


def bench(r, w, d, t, h):
    """Behind it stands a parasol, and tea is served."""
    x, y = r.at(w * 0.6, 0, h)
    r.p.line([(x, y + 8), (x, y - 56)], WOOD, 4)
    r.p.shape([[x - 44, y - 40], (x - 26, y - 58), (x, y - 66), (x + 26, y - 58), [x + 44, y - 40], (x, y - 46)],
              RED, line=2)
    legs(r, 0.3, 0.3, w - 0.1, d - 0.1, h - 6, WOOD)
    r.block(0.05, 0.1, w - 0.05, d - 0.1, h - 7, h, WOOD)
    r.floor(0.5, 0.1, w - 0.5, d - 0.1, t, h + 0.5)
    r.front(0.5, w - 0.5, d - 0.1, h - 20, h, dark(t, 0.1))
    r.line(((0.5, d - 0.1, h - 17), (w - 0.5, d - 0.1, h - 17)), GOLD, 2)
    x, y = r.at(0.75, d / 2, h)
    r.p.shape([[x - 6, y - 10], [x + 6, y - 10], (x + 5, y), [x - 5, y]], rgb("#6FA85A"), line=1.3)  # tea


def kotatsu(r, w, d, t, h):
    """A warm table under a quilt."""
    quilt = rgb("#C4503F")
    r.face(((0, d, 0), (w, d, 0), (w - 0.2, d - 0.2, h - 6), (0.2, d - 0.2, h - 6)), quilt)
    r.face(((w, d, 0), (w, 0, 0), (w - 0.2, 0.2, h - 6), (w - 0.2, d - 0.2, h - 6)), dark(quilt, 0.2))
    for i in range(4):
        for x, y in ((0.35 + i * (w - 0.7) / 3, d - 0.06), (w - 0.06, 0.35 + i * (d - 0.7) / 3)):
            r.p.oval(*r.at(x, y, 14 + i % 2 * 12), 4, 4, CREAM)
    r.block(0.15, 0.15, w - 0.15, d - 0.15, h - 7, h, WOOD)
    for dx, dy, dz in ((0.32, 0.3, 5), (0.5, 0.2, 5), (0.42, 0.22, 13)):
        x, y = r.at(dx, dy, h + dz)
        r.p.shape([(x - 7, y), (x, y - 6), (x + 7, y), (x, y + 6)], t, line=1.2)


def lamp(r, w, d, t, h):
    """Paper in a wooden frame, a little wider above."""
    low, high, foot, top, frame = 0.22, 0.12, 12, 66, dark(WOOD, 0.3)
    glow(r.c, *r.at(0.5, 0.5, 36), 50, rgb("#FFC56B"), 0.75)
    legs(r, 0.34, 0.34, 0.9, 0.9, 7, WOOD)
    r.block(0.1, 0.1, 0.9, 0.9, 6, foot, WOOD, 1.4)

    def sides(part, z):
        """A point of the left and one of the right side, so far along them."""
        edge = low + (high - low) * (z - foot) / (top - foot)
        along = edge + (1 - 2 * edge) * part
        return (along, 1 - edge, z), (1 - edge, along, z)
    corners = [sides(part, z) for part, z in ((0, foot), (1, foot), (1, top), (0, top))]
    for side, tone in enumerate((light(t, 0.35), light(t, 0.2))):
        r.face([corner[side] for corner in corners], tone)
        r.p.inside([r.at(*corner[side]) for corner in corners],
                   lambda: glow(r.c, *r.at(*sides(0.5, 34)[side]), 22, rgb("#FFD45E"), 0.9))
        for a, b in (((0.5, foot), (0.5, top)), ((0, 30), (1, 30)), ((0, 48), (1, 48)), ((0, foot), (0, top)),
                     ((1, foot), (1, top))):
            r.line((sides(*a)[side], sides(*b)[side]), frame, 2.4)
    r.block(0.04, 0.04, 0.96, 0.96, top, top + 7, WOOD, 1.4)


def gramophone(r, w, d, t, h):
    r.block(0.12, 0.12, 0.88, 0.88, 0, 36, WOOD)
    x, y = r.at(0.5, 0.5, 36)
    p = r.p
    p.oval(x, y, 20, 10, INK)
    p.oval(x, y, 6, 3, RED)
    p.line([(x + 12, y), (x + 17, y - 16), (x + 4, y - 24)], dark(t, 0.4), 5)
    p.shape([[x + 8, y - 20], (x - 6, y - 28), [x - 32, y - 28], (x - 30, y - 50), [x - 12, y - 62],
             (x, y - 42)], t, line=2)
    p.shape([(x - 34, y - 28), (x - 34, y - 48), (x - 14, y - 62), (x - 12, y - 46)], dark(t, 0.5), line=1.6)


# --- what lies on the floor

def carpet(r, w, d, t, h):
    r.floor(0.03, 0.03, w - 0.03, d - 0.03, t, line=2)
    for gap, tone, width in ((0.14, GOLD, 2.4), (0.26, GOLD_PALE, 1.2)):
        r.line(((gap, gap, 1), (w - gap, gap, 1), (w - gap, d - gap, 1), (gap, d - gap, 1), (gap, gap, 1)),
               tone, width)
    for x in range(int(w)):
        for y in range(int(d)):
            r.c.save()
            r.c.translate(*r.at(x + 0.5, y + 0.5, 1))
            r.c.scale(1, 0.53)
            blossom(r.p, 0, 0, 15, light(t, 0.6))
            r.c.restore()


def tatami(r, w, d, t, h):
    for x in range(int(w)):
        r.floor(x + 0.02, 0.02, x + 0.98, d - 0.02, light(t, 0.1 + x % 2 * 0.08), line=1.4)
        for i in range(1, 12):
            r.line(((x + i / 12, 0.05, 1), (x + i / 12, d - 0.05, 1)), dark(t, 0.25), 0.8, 0.5)
        for edge in (0.04, 0.96):
            r.line(((x + edge, 0.05, 1), (x + edge, d - 0.05, 1)), rgb("#35614A"), 4)


def mat(r, w, d, t, h):
    r.floor(0.03, 0.03, w - 0.03, d - 0.03, light(t, 0.35), line=2)
    for i in range(1, int(d * 5)):
        r.line(((0.08, i / 5, 1), (w - 0.08, i / 5, 1)), t, 3 if i % 2 else 1.4)
    for x in (0.04, w - 0.04):
        r.line(((x, 0.05, 1), (x, d - 0.05, 1)), dark(t, 0.3), 3)


def cushion(r, w, d, t, h):
    a, b, c, e = (r.at(x, y, 5) for x, y in ((0.1, 0.1), (0.9, 0.1), (0.9, 0.9), (0.1, 0.9)))
    r.p.shape([[b[0], b[1] + 1], (c[0], c[1] + 7), [e[0], e[1] + 1], (c[0], c[1] - 8)], dark(t, 0.3),
              line=1.6)
    r.p.shape([list(a), (a[0] / 2 + b[0] / 2, a[1] / 2 + b[1] / 2 + 1.5), list(b),
               (b[0] / 2 + c[0] / 2, b[1] / 2 + c[1] / 2),
               list(c), (c[0] / 2 + e[0] / 2, c[1] / 2 + e[1] / 2), list(e),
               (a[0] / 2 + e[0] / 2, a[1] / 2 + e[1] / 2 + 1.5)],
              t, line=1.6)
    r.p.oval(*r.at(0.5, 0.5, 5), 4, 2.4, GOLD)


EDGED = {"screen": screen, "bamboo": bamboo, "gate": gate, "altar": altar, "chest": chest, "table": tea_table,
         "desk": desk,
         "bench": bench, "kotatsu": kotatsu, "lamp": lamp, "gramophone": gramophone, "carpet": carpet,
         "tatami": tatami, "mat": mat, "cushion": cushion}

# Round things look the same from every side: how high they are drawn.
ROUND = {"drum": 116, "armour": 96, "brazier": 54, "tub": 48, "bonsai": 62, "vase": 58, "cups": 40,
         "dango": 40,
         "daruma": 50, "cat": 62, "crow": 60, "rainy_crow": 60, "lantern": 64, "plush": 60,
         **dict.fromkeys(DOLLS, 88)}


def round_thing(r, name, w, d, t):
    x, y = r.at(w / 2, d / 2)
    high = ROUND[name]
    r.c.save()
    r.c.translate(x, y + 2)
    wide = high / (4 if name in DOLLS else 2)
    r.c.scale(wide, wide * 0.34)
    r.c.arc(0, 0, 1, 0, 2 * math.pi)
    r.c.restore()
    fill(r.c, (0.12, 0.05, 0.1), 0.3)
    r.c.save()
    r.c.translate(x - high / 2, y + high * 0.1 - high)
    r.c.scale(high / 100, high / 100)
    FURNISHINGS[name](r.p, t)
    r.c.restore()


def picture(piece):
    w, d = piece["grid_width"], piece["grid_depth"]
    wide, high = (w + d) * CELL[0] / 2 + 2 * EDGE, (w + d) * CELL[1] / 2 + TALL + BELOW
    surface, c = canvas(wide, high, 2)
    room = Room(c, wide / 2 - (w - d) * CELL[0] / 4, TALL)
    shape, tone = piece["shape"], rgb(piece["colour"])
    if shape in EDGED:
        EDGED[shape](room, w, d, tone, surface_height(piece) if piece["type"] == 2 else 0)
    else:
        round_thing(room, shape, w, d, tone)
    top = int((pixels_of(surface) >> 24).any(1).nonzero()[0][0]) // 2 - 2
    cut, c = canvas(wide, high - top, 2)
    c.set_source_surface(surface, 0, 0)
    c.get_source().set_matrix(type(c.get_matrix())(xx=2, yy=2, y0=top * 2))
    c.paint()
    return cut


# Of every room, as it is and in its oilskin.
MASCOTS = {number: {"grid_width": 1, "grid_depth": 1, "shape": shape, "colour": tone, "type": 4}
           for number, shape, tone in (("1", "crow", "#2B2F4A"), ("2", "rainy_crow", "#F7C52E"))}


def jobs():
    needed = ("grid_width", "grid_depth", "height_pixel", "shape", "colour", "type")
    pieces = {piece["icon_id"]: {key: piece.get(key) for key in needed} for piece in read("furniture")}
    return pieces | MASCOTS


def make(out, name, piece):
    drawn = picture(piece)
    save(drawn, out / f"bundles/Furniture/Images/Raw/{name}.png", twice=True)
    if piece["type"] == 4:
        walker(out, name, drawn)


def walker(out, name, drawn):
    """What walks about is a template, moved by content/animators/Walker.json."""
    save(drawn, out / f"pictures/walkers/{name}.png", twice=True)
    high = drawn.get_height() / 2
    template = {"picture": f"walkers/{name}", "size": [drawn.get_width() / 2, high],
                "pivot": [0.5, round((BELOW + CELL[1] / 2) / high, 3)],
                "with": {"Animator": {"controller": "Walker"}}}
    file = out / f"bundles/Furniture-Animations-{name}/{name}.prefab"
    file.parent.mkdir(parents=True)
    file.write_text(json.dumps(template) + "\n")
