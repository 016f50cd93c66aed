"""Draws the heroes: standing, as portraits, and the frames of their motion."""
import json
import math

import cairo

from hero import HEIGHT, HEROES, WIDTH, Figure, draw_face
from palette import dark, rgb
from shapes import box, canvas, save

FACES = ("normal", "joy", "anger", "sorrow", "lose", "close", "half")


# --- standing pictures: the figure without a face, and each face in the same place

def standing(out, hero):
    surface, c = canvas(WIDTH, HEIGHT)
    Figure(c, hero).draw()
    save(surface, out / f"bundles/CharactersFull-{hero.id}/Raw/base.png")
    for face in FACES:
        surface, c = canvas(WIDTH, HEIGHT)
        draw_face(c, hero, face)
        save(surface, out / f"bundles/CharactersFull-{hero.id}/Raw/{face}.png")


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
    box(c, edge / 2, edge / 2, size - edge, size - edge, radius)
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
        box(c, edge, edge, size - 2 * edge, size - 2 * edge, radius - edge / 2)
        c.set_source_rgb(*color)
        c.set_line_width(width)
        c.stroke()
    return surface


def portraits(out, hero):
    for name, size in (("s", 72), ("m", 112), ("l", 168)):
        for code in range(len(FRAMES)):
            save(portrait(hero, size, code),
                 out / f"bundles/Characters-chara_r_{name}/Raw/{hero.id}_{code}.png")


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


def sheet(out, hero, side, motion, drawings, repeated, bundles):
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
    folder = out / f"bundles/{bundles}-{hero.id}_1-{side}"
    save(texture, folder / f"{motion}_p0.png")
    (folder / f"{motion}_p0.json").write_text(json.dumps(atlas, separators=(",", ":")))


def jobs():
    return {str(hero.id): number for number, hero in enumerate(HEROES)}


def make(out, name, number):
    hero = HEROES[number]
    standing(out, hero)
    portraits(out, hero)
    for side in ("enemy", "ally"):
        sheet(out, hero, side, "pause", 1, 1, "StillUnitImages")
        if number == 0:
            sheet(out, hero, side, "idle", DRAWINGS, REPEATED, "UnitImages")
