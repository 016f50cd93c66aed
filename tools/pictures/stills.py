"""The still pictures of heroes and spirits: portraits, standing, in the book, close up, in cut-ins."""
import math
from dataclasses import dataclass
from typing import Callable

import cairo
import numpy

from faces import FACES
from figure import POSE
from palette import SERIF, SUMI, dark, rgb
from shapes import box, canvas, save, text
from sheets import Palette, pixels_of

LAMPS = ("normal", "joy", "anger", "sorrow", "lose")  # the faces that the book of heroes shows
PORTRAITS = {"s": 96, "m": 144, "l": 208}  # pixels; each is shown at about half of it
FRAMES = (  # ground above and below, frame; the index is the code in the file's name
    ("#7F8C9B", "#4A5563", "#AEB9C4"),
    ("#C08A5B", "#6E4529", "#E3B184"),
    ("#8FA9D0", "#3F5B8C", "#F2F6FA"),
    ("#F2C14E", "#B9722B", "#FFE9A8"),
    ("#8A4FA8", "#2B1A4E", "#F2C14E"),
)


@dataclass
class Sitter:
    """Who is portrayed."""
    draw: Callable          # (context, pose, "all", "figure" without its face or "face"), on 600 x 900
    calm: dict              # poses
    lively: dict
    bold: dict
    head: float = 236       # how high its middle lies
    zoom: float = 1         # how large it is


def picture(sitter, pose, width, height, scale=1, middle=(300, 450), part="all", ground=None):
    """`middle` is the point of the drawing that comes to the picture's middle."""
    surface, c = canvas(width, height)
    if ground:
        ground(c, width, height)
    c.translate(width / 2, height / 2)
    c.scale(scale, scale)
    c.translate(-middle[0], -middle[1])
    sitter.draw(c, pose, part)
    return surface


def fitted(sitter, pose, width, height):
    """Scale and middle for a picture that holds everything; the soles stay where they are."""
    far, floor, edge = 3, 856, 8
    pixels = pixels_of(picture(sitter, pose, width, height, scale=1 / far)) >> 24 > 8
    rows, columns = pixels.any(1).nonzero()[0], pixels.any(0).nonzero()[0]
    left, right = (300 + (int(columns[i]) - width / 2) * far for i in (0, -1))
    top = 450 + (int(rows[0]) - height / 2) * far
    scale = min(1, (width - 2 * edge) / (right - left), (floor - edge) / (floor - top))
    half = (width / 2 - edge) / scale
    across = min(max(300, right - half), left + half)
    return {"scale": scale, "middle": (across, floor - (floor - height / 2) / scale)}


def with_faces(folder, faces, sitter, pose, width, height, **how):
    """The figure without a face, and each face in the same place."""
    save_small(folder, {"base": picture(sitter, pose, width, height, part="figure", **how)})
    save_small(folder, {face: picture(sitter, {**pose, "face": face}, width, height, part="face", **how)
                        for face in faces})


def save_small(folder, pictures):
    """They share at most 256 colours."""
    pixels = {name: pixels_of(surface) for name, surface in pictures.items()}
    colors = Palette(numpy.concatenate([part.ravel() for part in pixels.values()]))
    folder.mkdir(parents=True, exist_ok=True)
    for name, part in pixels.items():
        (folder / f"{name}.png").write_bytes(colors.png(colors.find(part)))


def save_stills(out, name, title, sitter):
    """Everything but what moves. `title` is the name written in the book."""
    near = dict(middle=(300, sitter.head + 42 * sitter.zoom))
    whole = fitted(sitter, sitter.calm, 600, 900)
    with_faces(out / f"CharactersFull-{name}/Raw", FACES, sitter, sitter.calm, 600, 900, **whole)
    with_faces(out / f"CharactersCollection-{name}/Raw", LAMPS, sitter, sitter.lively, 720, 720,
               scale=1.3 / sitter.zoom, **near)
    for folder, file, shown in (
            ("Up", "up", picture(sitter, {**sitter.lively, "face": "joy"}, 720, 720, scale=1.3 / sitter.zoom,
                                 **near)),
            ("Special", "special", picture(sitter, sitter.bold, 960, 576, scale=1.05 / sitter.zoom,
                                           middle=(262, sitter.head + 40))),
            ("Ko", "ko", picture(sitter, {**sitter.bold, "face": "anger"}, 960, 400, scale=1.4 / sitter.zoom,
                                 middle=(276, sitter.head + 30))),
            ("Quest", "quest", picture(sitter, {**sitter.calm, "face": "joy"}, 600, 900, **whole))):
        save_small(out / f"Characters{folder}-{name}/Raw", {f"chara_{file}": shown})
    save(lettering(title), out / f"CharactersName-Images/Raw/{name}.png")
    shown = close_up(sitter)
    for size, pixels in PORTRAITS.items():
        save_small(out / f"Characters-chara_r_{size}/Raw",
                   {f"{name}_{code}": portrait(sitter, pixels, code, shown) for code in range(len(FRAMES))})


def lettering(title):
    surface, c = canvas(720, 44)
    wide = text(c, title, 2, 22, 30, SUMI, bold=True, face=SERIF)
    cut, c = canvas(math.ceil(wide) + 4, 44)
    c.set_source_surface(surface, 0, 0)
    c.paint()
    return cut


def close_up(sitter):
    """The pose, the middle and the extent of a portrait. What is tall on a head gets some room."""
    pose, zoom, far = {**sitter.calm, "hip": POSE["hip"], "lean": 2, "turn": 0.35}, sitter.zoom, 4
    reach, above = 456 * zoom, sitter.head - 224 * zoom
    pixels = pixels_of(picture(sitter, pose, round(200 * zoom / far), round(reach / far), scale=1 / far,
                               middle=(296, above)))
    rows = (pixels >> 24 > 200).any(1).nonzero()[0]
    top = above - reach / 2 + (int(rows[0]) * far if len(rows) else reach)
    more = min(max(0, above + 46 * zoom - top), 150 * zoom)
    return pose, (290, above + reach / 2 - more * 0.6), reach + more * 0.8


def portrait(sitter, size, code, shown=None):
    """In a frame that tells how rare the hero is."""
    pose, middle, reach = shown or close_up(sitter)
    above, below, frame = (rgb(color) for color in FRAMES[code])
    edge, radius = size * 0.045, size * 0.14

    def ground(c, width, height):
        box(c, edge / 2, edge / 2, size - edge, size - edge, radius)
        c.clip()
        paint = cairo.LinearGradient(0, 0, 0, size)
        paint.add_color_stop_rgb(0, *above)
        paint.add_color_stop_rgb(1, *below)
        c.set_source(paint)
        c.paint()
        for ray in range(12 if code > 2 else 0):
            c.move_to(size / 2, size * 0.55)
            c.arc(size / 2, size * 0.55, size, math.radians(ray * 30), math.radians(ray * 30 + 13))
            c.set_source_rgba(*frame, 0.2)
            c.fill()

    surface = picture(sitter, pose, size, size, scale=size / reach, middle=middle, ground=ground)
    c = cairo.Context(surface)
    for width, color in ((edge * 1.9, dark(frame, 0.6)), (edge, frame)):
        box(c, edge, edge, size - 2 * edge, size - 2 * edge, radius - edge / 2)
        c.set_source_rgb(*color)
        c.set_line_width(width)
        c.stroke()
    return surface
