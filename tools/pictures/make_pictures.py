#!/usr/bin/python3
"""Draws the sample pictures in content/bundles. Needs python3-cairo."""
import json
import math
import pathlib
import shutil

import cairo

from hero import HEIGHT, WIDTH, Figure, Hero, Pen, dark, draw_face, light, mix, rgb

BUNDLES = pathlib.Path(__file__).resolve().parents[2] / "content/bundles"
FACES = ("normal", "joy", "anger", "sorrow", "lose", "close", "half")
HEROES = (
    Hero(10010103, rgb("#3D4A7A"), rgb("#3E8FD0"), rgb("#2F5DA8"), rgb("#39415E"), rgb("#E8B64A"), "spiky", "sword"),
    Hero(10110201, rgb("#E9C46A"), rgb("#4FA36B"), rgb("#3F8F6B"), rgb("#F3E9D2"), rgb("#C8553D"), "tail", "bow",
         skirt=True),
    Hero(10210302, rgb("#B9A4E0"), rgb("#9B5DE5"), rgb("#6A4C93"), rgb("#F1EAF9"), rgb("#F28FA8"), "long", "staff",
         skirt=True),
    Hero(10310401, rgb("#B5493A"), rgb("#D98324"), rgb("#A63A3A"), rgb("#4A3B3B"), rgb("#EFD9A7"), "bob", "spear"),
)


def canvas(width, height):
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
    return surface, cairo.Context(surface)


def save(surface, bundle, name):
    path = BUNDLES / bundle / name
    path.parent.mkdir(parents=True, exist_ok=True)
    surface.write_to_png(str(path))


def rounded(c, x, y, width, height, radius):
    c.new_path()
    for cx, cy, turn in ((x + width - radius, y + radius, -90), (x + width - radius, y + height - radius, 0),
                         (x + radius, y + height - radius, 90), (x + radius, y + radius, 180)):
        c.arc(cx, cy, radius, math.radians(turn), math.radians(turn + 90))
    c.close_path()


# --- standing pictures: the figure without a face, and each face in the same place

def standing(hero):
    surface, c = canvas(WIDTH, HEIGHT)
    Figure(c, hero).draw()
    save(surface, f"CharactersFull-{hero.id}", "Raw/base.png")
    for face in FACES:
        surface, c = canvas(WIDTH, HEIGHT)
        draw_face(c, hero, face)
        save(surface, f"CharactersFull-{hero.id}", f"Raw/{face}.png")


# --- portraits, in a frame that tells how rare the hero is

FRAMES = (  # ground above and below, frame
    ("#7F8C9B", "#4A5563", "#AEB9C4"),
    ("#C08A5B", "#6E4529", "#E3B184"),
    ("#A9BCD0", "#526A85", "#F2F6FA"),
    ("#F2C14E", "#B9722B", "#FFE9A8"),
    ("#3A3348", "#151020", "#E8B64A"),
)


def portrait(hero, size, code):
    surface, c = canvas(size, size)
    above, below, frame = (rgb(color) for color in FRAMES[code])
    edge, radius = size * 0.045, size * 0.14
    rounded(c, edge / 2, edge / 2, size - edge, size - edge, radius)
    c.save()
    c.clip_preserve()
    ground = cairo.LinearGradient(0, 0, 0, size)
    ground.add_color_stop_rgb(0, *above)
    ground.add_color_stop_rgb(1, *below)
    c.set_source(ground)
    c.fill()
    for ray in range(12):
        if code < 3:
            break
        c.move_to(size / 2, size * 0.55)
        c.arc(size / 2, size * 0.55, size, math.radians(ray * 30), math.radians(ray * 30 + 13))
        c.set_source_rgba(*frame, 0.22)
        c.fill()
    c.scale(size / 410, size / 410)
    c.translate(-95, -36)
    Figure(c, hero).draw()
    draw_face(c, hero, "normal")
    c.restore()
    for width, color in ((edge * 1.9, dark(frame, 0.6)), (edge, frame)):
        rounded(c, edge, edge, size - 2 * edge, size - 2 * edge, radius - edge / 2)
        c.set_source_rgb(*color)
        c.set_line_width(width)
        c.stroke()
    return surface


def portraits(hero):
    for name, size in (("s", 72), ("m", 112), ("l", 168)):
        for code in range(len(FRAMES)):
            save(portrait(hero, size, code), f"Characters-chara_r_{name}", f"Raw/{hero.id}_{code}.png")


# --- sprite sheets: frames of 360 x 500 pixels, the feet 67 pixels below their middle

FRAME_WIDTH, FRAME_HEIGHT, GROUND = 360, 500, 317
SCALE = 0.35
DRAWINGS, REPEATED = 10, 3  # 30 frames a second


def frame(hero, turn, mirror):
    surface, c = canvas(FRAME_WIDTH, FRAME_HEIGHT)
    if mirror:
        c.translate(FRAME_WIDTH, 0)
        c.scale(-1, 1)
    c.translate(FRAME_WIDTH / 2 - WIDTH / 2 * SCALE, GROUND - 856 * SCALE)
    c.scale(SCALE, SCALE)
    Figure(c, hero, breath=2.4 * math.sin(turn), sway=1.2 * math.sin(turn - 0.9)).draw()
    c.translate(0, -3 * 1.4 * 2.4 * math.sin(turn))
    draw_face(c, hero, "normal")
    return surface


def kept(surface):
    """The smallest part that holds everything."""
    data, stride = bytes(surface.get_data()), surface.get_stride()
    rows = [y for y in range(FRAME_HEIGHT) if any(data[y * stride + 3:(y + 1) * stride:4])]
    columns = [x for x in range(FRAME_WIDTH) if any(data[x * 4 + 3::stride])]
    return columns[0], rows[0], columns[-1] - columns[0] + 1, rows[-1] - rows[0] + 1


def sheet(hero, side, motion, drawings, repeated, bundles):
    frames = [frame(hero, 2 * math.pi * i / drawings, side == "ally") for i in range(drawings)]
    parts = [kept(surface) for surface in frames]
    columns = math.ceil(math.sqrt(drawings * 1.4))
    width = max(part[2] for part in parts) + 2
    height = max(part[3] for part in parts) + 2
    texture, c = canvas(columns * width, math.ceil(drawings / columns) * height)
    atlas = {"fs": {}, "m": {"si": {"w": texture.get_width(), "h": texture.get_height()}}}
    for i, (surface, (x, y, w, h)) in enumerate(zip(frames, parts)):
        left, top = i % columns * width + 1, i // columns * height + 1
        c.save()
        c.rectangle(left, top, w, h)
        c.clip()
        c.set_source_surface(surface, left - x, top - y)
        c.paint()
        c.restore()
        for again in range(repeated):
            atlas["fs"][f"{i * repeated + again + 1:04}"] = {
                "f": {"x": left, "y": top, "w": w, "h": h}, "r": False,
                "ss": {"w": FRAME_WIDTH, "h": FRAME_HEIGHT}, "sss": {"x": x, "y": y, "w": w, "h": h}}
    bundle = f"{bundles}-{hero.id}_1-{side}"
    save(texture, bundle, f"{motion}_p0.png")
    (BUNDLES / bundle / f"{motion}_p0.json").write_text(json.dumps(atlas, separators=(",", ":")))


# --- items, drawn on 100 x 100

def potion(p):
    glass = rgb("#E4574C")
    p.shape([[42, 16], [58, 16], [58, 38], (84, 62), (74, 92), (50, 96), (26, 92), (16, 62), [42, 38]], glass, line=3)
    p.inside([(22, 64), (78, 64), (72, 90), (50, 94), (28, 90)],
             lambda: p.oval(50, 62, 34, 8, light(glass, 0.5), 0.8))
    p.shape([[38, 8], [62, 8], [62, 20], [38, 20]], rgb("#B98A5A"), line=3)
    p.line([(30, 62), (34, 78)], (1, 1, 1), 5, 0.8)


def crystal(p):
    tone = rgb("#58B7E8")
    p.shape([[50, 6], [78, 34], [66, 92], [34, 92], [22, 34]], tone, line=3)
    p.shape([[50, 6], [60, 36], [56, 90], [34, 92], [40, 36]], light(tone, 0.5), outline=0, line=3)
    p.line([[22, 34], [40, 38], [60, 36], [78, 34]], dark(tone, 0.4), 2.5)
    p.line([(32, 40), (38, 76)], (1, 1, 1), 4, 0.8)


def purse(p):
    bag, gold = rgb("#8C5A3C"), rgb("#F2C14E")
    p.shape([(50, 30), (80, 50), (88, 78), (70, 94), (30, 94), (12, 78), (20, 50)], bag, line=3)
    p.shape([[34, 10], (50, 18), [66, 10], (64, 32), (50, 36), (36, 32)], light(bag, 0.2), line=3)
    p.line([(32, 34), (50, 39), (68, 34)], gold, 6)
    p.oval(50, 67, 17, 17, dark(gold, 0.5))
    p.oval(50, 67, 14, 14, gold)
    p.shape([[44, 61], [56, 61], [56, 73], [44, 73]], dark(gold, 0.35), outline=0)


def scroll(p):
    paper, rod = rgb("#F4E6C3"), rgb("#A63A3A")
    p.shape([[24, 22], [76, 22], [76, 78], [24, 78]], paper, line=3)
    for y in (38, 50, 62):
        p.line([(34, y), (66 - (y == 62) * 14, y)], dark(paper, 0.55), 3.5)
    for y in (14, 78):
        p.shape([[14, y], [86, y], [86, y + 9], [14, y + 9]], rod, line=3)
    p.oval(68, 66, 7, 7, rod)


def leaf(p):
    green = rgb("#67B85B")
    p.shape([[50, 94], (18, 66), (20, 30), [50, 6], (80, 30), (82, 66)], green, line=3)
    p.line([(50, 92), (50, 22)], dark(green, 0.45), 3.5)
    for y, w in ((38, 15), (54, 20), (70, 17)):
        p.line([(50, y + 10), (50 - w, y)], dark(green, 0.4), 3)
        p.line([(50, y + 10), (50 + w, y)], dark(green, 0.4), 3)


def ore(p):
    stone, gold = rgb("#7C8798"), rgb("#F2C14E")
    p.shape([[28, 30], [52, 14], [80, 28], [90, 62], [68, 90], [28, 88], [10, 60]], stone, line=3)
    p.shape([[28, 30], [52, 14], [58, 44], [34, 58]], light(stone, 0.35), outline=0)
    for x, y, r in ((62, 60, 9), (40, 72, 7), (70, 38, 6)):
        p.shape([[x, y - r], [x + r, y], [x, y + r], [x - r, y]], gold, line=2)


def bell(p):
    gold, cord = rgb("#F2C14E"), rgb("#C8553D")
    p.line([(50, 4), (36, 12), (50, 24), (64, 12), (50, 4)], cord, 6)
    p.shape([(50, 20), (82, 40), (84, 74), (50, 94), (16, 74), (18, 40)], gold, line=3)
    p.line([(18, 60), (50, 66), (82, 60)], dark(gold, 0.45), 4)
    p.oval(50, 74, 7, 7, dark(gold, 0.7))
    p.line([(50, 78), (50, 92)], dark(gold, 0.7), 5)
    p.line([(28, 40), (36, 32)], (1, 1, 1), 5, 0.8)


def fan(p):
    paper, wood = rgb("#F28FA8"), rgb("#7A4B2E")
    p.shape([[50, 88], [6, 44], (24, 20), (50, 10), (76, 20), [94, 44]], paper, line=3)
    for angle in range(-40, 41, 20):
        x, y = math.sin(math.radians(angle)), -math.cos(math.radians(angle))
        p.line([(50 + x * 12, 86 + y * 12), (50 + x * 64, 84 + y * 64)], light(paper, 0.6), 3)
    p.shape([[50, 92], [28, 58], (50, 50), [72, 58]], wood, line=3)
    p.oval(50, 84, 5, 5, rgb("#F2C14E"))


def items():
    for number, draw in enumerate((potion, crystal, purse, scroll, leaf, ore, bell, fan), 1):
        surface, c = canvas(96, 96)
        c.scale(0.96, 0.96)
        draw(Pen(c))
        save(surface, "Icons", f"ItemImages/Raw/{number}.png")


# --- what the movies in Lwf show

def badge(name, text, color):
    surface, c = canvas(104, 44)
    rounded(c, 4, 4, 96, 36, 17)
    Pen(c).fill(color, shade=0.25, outline=0.6, line=4)
    rounded(c, 7, 7, 90, 30, 14)
    c.set_source_rgba(1, 1, 1, 0.75)
    c.set_line_width(1.5)
    c.stroke()
    c.select_font_face("Noto Sans CJK JP", cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
    c.set_font_size(22)
    box = c.text_extents(text)
    c.move_to(52 - box.x_bearing - box.width / 2, 22 - box.y_bearing - box.height / 2)
    c.text_path(text)
    c.set_source_rgb(*dark(color, 0.7))
    c.set_line_width(4)
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    c.stroke_preserve()
    c.set_source_rgb(1, 1, 1)
    c.fill()
    save(surface, "Lwf", f"badge/{name}.png")


def sparkle(size):
    surface, c = canvas(size, size)
    middle = size / 2
    glow = cairo.RadialGradient(middle, middle, 0, middle, middle, middle)
    glow.add_color_stop_rgba(0, 1, 1, 1, 0.8)
    glow.add_color_stop_rgba(0.35, 1, 1, 1, 0.22)
    glow.add_color_stop_rgba(1, 1, 1, 1, 0)
    c.set_source(glow)
    c.paint()
    for turn in range(4):
        c.save()
        c.translate(middle, middle)
        c.rotate(turn * math.pi / 2)
        c.move_to(0, -middle * 0.95)
        c.curve_to(middle * 0.06, -middle * 0.2, middle * 0.06, -middle * 0.2, middle * 0.16, -middle * 0.16)
        c.line_to(0, 0)
        c.line_to(-middle * 0.16, -middle * 0.16)
        c.curve_to(-middle * 0.06, -middle * 0.2, -middle * 0.06, -middle * 0.2, 0, -middle * 0.95)
        c.set_source_rgb(1, 1, 1)
        c.fill()
        c.restore()
    return surface


def movies():
    badge("new", "NEW", rgb("#E4574C"))
    badge("success", "クリア", rgb("#3F8F6B"))
    badge("great", "大成功", rgb("#E8A32E"))
    for folder in ("badge", "rarity"):
        save(sparkle(48), "Lwf", f"{folder}/sparkle.png")


def main():
    for folder in BUNDLES.glob("*"):
        if folder.name.startswith(("Characters", "UnitImages", "StillUnitImages", "Icons")):
            shutil.rmtree(folder)
    for hero in HEROES:
        standing(hero)
        portraits(hero)
        for side in ("enemy", "ally"):
            sheet(hero, side, "pause", 1, 1, "StillUnitImages")
    for side in ("enemy", "ally"):
        sheet(HEROES[0], side, "idle", DRAWINGS, REPEATED, "UnitImages")
    items()
    movies()


if __name__ == "__main__":
    main()
