"""Sprite sheets: the frames of a motion in one picture, and the atlas that finds them there.

A frame has 360 x 500 pixels, the ground lies 67 below its middle. Allies look to the left, enemies to the
right.
The parts of a motion ("backjump_in", "backjump_loop", …) lie in one sheet, one after the other."""
import json
import math
import re
import struct
import zlib

import cairo
import numpy

from figure import FLOOR
from motions import LENGTHS, pictures

WIDE, HIGH, GROUND, SCALE = 360, 500, 317, 0.3
ORDER = list(LENGTHS)  # of the parts of a motion
OVER = 150, 260  # so far may a figure reach beyond its frame, to the sides and above


def save_sheets(bundles, folder, make, motions, kinds, whole, shift=(0, 0), colors=95, below=None, layer=""):
    """Everything that moves, and the picture that stands for it until then. `make` draws the figure from a
    context, a pose and the lag. Sides that are not in `whole` only stand there: that is how the hero screens
    show them. `shift`: where it stands in its frame, against the others. With `below` only what differs from
    that is kept: a `layer` to lie over it."""
    found = {}
    for name in motions.keys() - {"rest"}:
        found.setdefault(re.sub("_(in|loop|out|action)$", "", name), []).append(name)
    for sheet, names in found.items():
        found[sheet] = [shown for name in sorted(names, key=ORDER.index)
                        for shown in frames(make, motions, name, kinds, below)]
    unique = {id(pixels): pixels for shown in found.values() for pixels, _ in shown}
    colors = Palette(numpy.concatenate([pixels.ravel() for pixels in unique.values()]), colors)
    indexed = {key: colors.find(pixels) for key, pixels in unique.items()}
    for side in ("ally", "enemy"):
        for name in found if side in whole else ("idle",):
            save_sheet(bundles / f"UnitImages-{folder}-{side}" / (name + layer), found[name], side, shift,
                       indexed, colors)
        save_sheet(bundles / f"StillUnitImages-{folder}-{side}" / ("pause" + layer), found["idle"][:1], side,
                   shift, indexed, colors)


def frames(make, motions, name, kinds, below=None):
    shown = pictures(motions, name, kinds)
    length = sum(held for held, *_ in shown)
    if length != LENGTHS[name]:
        raise ValueError(f"{name} lasts {length} frames instead of {LENGTHS[name]}")
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, WIDE + 2 * OVER[0], OVER[1] + GROUND + 80)
    return [drawn for held, pose, lag in shown for drawn in [frame(surface, make, pose, lag, below)] * held]


def frame(surface, make, pose, lag, below=None):
    """The pixels of what is drawn, and where their upper left corner lies in the frame. What lies over a
    figure has the same middle as the figure, for in a battle each picture turns to the camera by itself."""
    figure = drawn_once(surface, below or make, pose, lag)
    if below:
        pixels = drawing(surface, make, pose, lag)
        pixels[pixels == figure] = 0
        (left, right), (top, bottom) = spans(figure)
        (x, end), (y, low) = spans(pixels)
        wide, high = max(0, left - x, end - right), max(0, top - y, low - bottom)
        x, end, y, low = left - wide, right + wide, top - high, bottom + high
        room = max(0, -x, -y, end - pixels.shape[1], low - pixels.shape[0])
        pixels = numpy.pad(pixels, room)
        return (pixels[y + room:low + room, x + room:end + room].copy(), (x - OVER[0], y - OVER[1]))
    (x, end), (y, low) = spans(figure)
    return figure[y:low, x:end].copy(), (x - OVER[0], y - OVER[1])


def spans(pixels):
    """From where to where something is drawn, across and down."""
    drawn = pixels >= 3 << 24
    found = [drawn.any(axis).nonzero()[0] for axis in (0, 1)]
    return [(int(at[0]), int(at[-1]) + 1) if len(at) else (OVER[0], OVER[0] + 1) for at in found]


def drawn_once(surface, make, pose, lag, known={}):
    """Each weapon lies over the same figure."""
    key = make, *pose.values(), *lag
    if key not in known:
        pixels = drawing(surface, make, pose, lag).ravel()
        there = numpy.flatnonzero(pixels)
        known[key] = there, pixels[there]
    there, colors = known[key]
    figure = numpy.zeros((surface.get_height(), surface.get_width()), numpy.uint32)
    figure.ravel()[there] = colors
    return figure


def drawing(surface, make, pose, lag):
    c = cairo.Context(surface)
    c.set_operator(cairo.OPERATOR_CLEAR)
    c.paint()
    c.set_operator(cairo.OPERATOR_OVER)
    c.translate(OVER[0] + WIDE / 2 - 300 * SCALE, OVER[1] + GROUND - FLOOR * SCALE)
    c.scale(SCALE, SCALE)
    make(c, pose, lag)
    return pixels_of(surface)


def pixels_of(surface):
    surface.flush()
    return numpy.ndarray((surface.get_height(), surface.get_width()), numpy.uint32, surface.get_data(),
                         strides=(surface.get_stride(), 4))


def save_sheet(path, shown, side, shift, indexed, colors):
    places, wide, high = packed({id(pixels): pixels.shape for pixels, _ in shown})
    sheet, entries = numpy.zeros((high, wide), numpy.uint8), {}
    for number, (pixels, (x, y)) in enumerate(shown, 1):
        (left, top), (h, w) = places[id(pixels)], pixels.shape
        part = indexed[id(pixels)]
        sheet[top:top + h, left:left + w] = part if side == "ally" else part[:, ::-1]
        entries[f"{number:04}"] = {
            "f": {"x": left, "y": top, "w": w, "h": h}, "r": False, "ss": {"w": WIDE, "h": HIGH},
            "sss": {"x": (x if side == "ally" else WIDE - x - w) + shift[0], "y": y + shift[1], "w": w,
                    "h": h}}
    path.parent.mkdir(parents=True, exist_ok=True)
    path.with_name(f"{path.name}_p0.png").write_bytes(colors.png(sheet))
    path.with_name(f"{path.name}_p0.json").write_text(
        json.dumps({"fs": entries, "m": {"si": {"w": wide, "h": high}}}, separators=(",", ":")))


def packed(parts):
    """Places for the parts in rows, the highest first, and the size of the whole."""
    limit = max(max(w for _, w in parts.values()) + 2,
                int(math.sqrt(sum((w + 2) * (h + 2) for h, w in parts.values()) * 1.1)))
    places, x, y, row, wide = {}, 0, 0, 0, 0
    for key in sorted(parts, key=lambda key: -parts[key][0]):
        h, w = parts[key]
        if x + w + 2 > limit:
            x, y, row = 0, y + row, 0
        places[key] = x + 1, y + 1
        x, row = x + w + 2, max(row, h + 2)
        wide = max(wide, x)
    return places, wide, y + row


class Palette:
    """The few colours that come closest to those of many pixels: such pictures are a quarter of the size."""

    def __init__(self, pixels, size=255):
        pixels = pixels[pixels != 0]  # the first colour is none
        keys = self.key(pixels)
        there = numpy.zeros(1 << 20, bool)
        there[keys] = True
        used = there.nonzero()[0]
        number = numpy.zeros(1 << 20, numpy.uint32)
        number[used] = numpy.arange(len(used))
        keys = number[keys]
        count = numpy.bincount(keys)
        channels = [numpy.bincount(keys, pixels >> shift & 255) / count for shift in (24, 16, 8, 0)]
        points = numpy.stack(channels, 1)
        weight = numpy.minimum(count, 4000) ** 0.6  # large areas must not take every colour
        boxes = [numpy.arange(len(used))]
        spread = [self.spread(points, weight, boxes[0])]
        while len(boxes) < size and max(spread)[0] > 0:
            worst = spread.index(max(spread))
            box, (_, axis, middle) = boxes[worst], spread[worst]
            low = points[box, axis] <= middle
            boxes[worst:worst + 1] = [box[low], box[~low]]
            spread[worst:worst + 1] = [self.spread(points, weight, part) for part in (box[low], box[~low])]
        means = [numpy.average(points[box], 0, weight[box]) for box in boxes]
        self.colors = numpy.array([numpy.zeros(4)] + means)
        far = (self.colors ** 2).sum(1)[None, :] - 2 * points @ self.colors.T
        self.nearest = numpy.zeros(1 << 20, numpy.uint8)
        self.nearest[used] = far.argmin(1)
        self.nearest[0] = 0  # what is hardly there is not there

    @staticmethod
    def key(pixels):
        return pixels >> 27 << 15 | (pixels >> 19 & 31) << 10 | (pixels >> 11 & 31) << 5 | pixels >> 3 & 31

    @staticmethod
    def spread(points, weight, box):
        """How much a box would gain from being cut, across which channel and where."""
        if len(box) < 2:
            return 0, 0, 0
        mean = numpy.average(points[box], 0, weight[box])
        apart = ((points[box] - mean) ** 2 * weight[box, None]).sum(0)
        axis = int(apart.argmax())
        if points[box, axis].max() <= mean[axis]:
            return 0, 0, 0
        return float(apart[axis]), axis, float(mean[axis])

    def find(self, pixels):
        return self.nearest[self.key(pixels)]

    def png(self, indexed):
        alpha = self.colors[:, :1]
        plain = numpy.where(alpha > 0, self.colors[:, 1:] * 255 / numpy.maximum(alpha, 1), 0)
        high, wide = indexed.shape
        rows = numpy.zeros((high, wide + 1), numpy.uint8)  # each begins with its filter: none
        rows[:, 1:] = indexed
        return b"\x89PNG\r\n\x1a\n" + b"".join(
            struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
            for kind, data in ((b"IHDR", struct.pack(">IIBBBBB", wide, high, 8, 3, 0, 0, 0)),
                               (b"PLTE", plain.clip(0, 255).round().astype(numpy.uint8).tobytes()),
                               (b"tRNS", alpha.clip(0, 255).round().astype(numpy.uint8).tobytes()),
                               (b"IDAT", zlib.compress(rows.tobytes(), 6)), (b"IEND", b"")))
