"""Shapes, strokes and texts that all pictures share."""
import math
import struct
import zlib

import cairo

from palette import BLUSH, CREAM, GOLD, SANS, SERIF, SKIN, dark, light, mix

LINE = 5


def canvas(width, height, scale=1):
    """A picture of width × height units, and what draws on it."""
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, round(width * scale), round(height * scale))
    c = cairo.Context(surface)
    c.scale(scale, scale)
    return surface, c


def save(surface, path, twice=False):
    """`twice`: drawn at twice the size that it has on the screen. The game reads that from the file, so a
    picture that is shown in its own size is sharp too."""
    path.parent.mkdir(parents=True, exist_ok=True)
    surface.write_to_png(str(path))
    if twice:
        bytes_ = path.read_bytes()
        chunk = b"pHYs" + struct.pack(">IIB", 5669, 5669, 1)  # 144 dots an inch
        head = 33  # the signature and the first chunk
        path.write_bytes(bytes_[:head] + struct.pack(">I", 9) + chunk + struct.pack(">I", zlib.crc32(chunk))
                         + bytes_[head:])


class Pen:
    """Fills with a soft shade and draws the outline in a darker tone of the same colour."""

    def __init__(self, context):
        self.c = context

    def smooth(self, points, closed=True):
        """A curve through all points; a point given as a list [x, y] is a corner."""
        c, n = self.c, len(points)
        c.new_path()
        c.move_to(*points[0])
        for i in range(n if closed else n - 1):
            p0, p1 = points[(i - 1) % n], points[i]
            p2, p3 = points[(i + 1) % n], points[(i + 2) % n]
            if not closed and i == 0:
                p0 = p1
            if not closed and i == n - 2:
                p3 = p2
            a = p1 if isinstance(p1, list) else (p1[0] + (p2[0] - p0[0]) / 6, p1[1] + (p2[1] - p0[1]) / 6)
            b = p2 if isinstance(p2, list) else (p2[0] - (p3[0] - p1[0]) / 6, p2[1] - (p3[1] - p1[1]) / 6)
            c.curve_to(*a, *b, *p2)
        if closed:
            c.close_path()

    def fill(self, color, shade=0.16, outline=0.55, line=LINE, warm=False):
        """Lighter above, darker below; `warm` as skin is."""
        c = self.c
        x1, y1, x2, y2 = c.path_extents()
        paint = cairo.LinearGradient(0, y1, 0, y2)
        paint.add_color_stop_rgb(0, *light(color, shade / 2))
        paint.add_color_stop_rgb(1, *(mix(color, BLUSH, shade) if warm or color == SKIN else dark(color, shade)))
        c.set_source(paint)
        if outline:
            c.fill_preserve()
            self.stroke(dark(color, outline), line)
        else:
            c.fill()

    def stroke(self, color, line=LINE, alpha=1):
        c = self.c
        c.set_source_rgba(*color, alpha)
        c.set_line_width(line)
        c.set_line_cap(cairo.LINE_CAP_ROUND)
        c.set_line_join(cairo.LINE_JOIN_ROUND)
        c.stroke()

    def shape(self, points, color, **how):
        self.smooth(points)
        self.fill(color, **how)

    def line(self, points, color, width=LINE, alpha=1):
        self.smooth(points, closed=False)
        self.stroke(color, width, alpha)

    def oval(self, x, y, rx, ry, color, alpha=1):
        c = self.c
        ellipse(c, x, y, rx, ry)
        c.set_source_rgba(*color, alpha)
        c.fill()

    def inside(self, points, draw):
        """Draws only within a shape."""
        self.c.save()
        self.smooth(points)
        self.c.clip()
        draw()
        self.c.restore()


# --- paths and paint

def ellipse(c, x, y, rx, ry):
    c.save()
    c.translate(x, y)
    c.scale(rx, ry)
    c.new_path()
    c.arc(0, 0, 1, 0, 2 * math.pi)
    c.restore()


def box(c, x, y, w, h, r, corners=(1, 1, 1, 1)):
    """Round corners: upper right, lower right, lower left, upper left."""
    c.new_path()
    for on, cx, cy, turn in zip(corners, (x + w, x + w, x, x), (y, y + h, y + h, y), (-90, 0, 90, 180)):
        if on:
            inner = (cx - r if cx > x else cx + r, cy + r if cy == y else cy - r)
            c.arc(*inner, r, math.radians(turn), math.radians(turn + 90))
        else:
            c.line_to(cx, cy)
    c.close_path()


def notched(c, x, y, w, h, r):
    """Corners that bend inwards, as on old lacquer boxes."""
    c.new_path()
    for cx, cy, turn in ((x + w, y, 180), (x + w, y + h, 270), (x, y + h, 0), (x, y, 90)):
        c.arc_negative(cx, cy, r, math.radians(turn), math.radians(turn - 90))
    c.close_path()


def star_path(c, x, y, size, inner=0.5):
    c.new_path()
    for point in range(10):
        r = size if point % 2 == 0 else size * inner
        c.line_to(x + r * math.sin(point * math.pi / 5), y - r * math.cos(point * math.pi / 5))
    c.close_path()


def slope(above, below, top, bottom):
    """Colours of three or four parts, one above the other."""
    paint = cairo.LinearGradient(0, top, 0, bottom)
    for at, color in ((0, above), (1, below)):
        paint.add_color_stop_rgba(at, *color, *(() if len(color) == 4 else (1,)))
    return paint


def fill(c, color, alpha=1):
    c.set_source(color) if isinstance(color, cairo.Pattern) else c.set_source_rgba(*color, alpha)
    c.fill()


def stroke(c, color, width, alpha=1):
    c.set_source(color) if isinstance(color, cairo.Pattern) else c.set_source_rgba(*color, alpha)
    c.set_line_width(width)
    c.stroke()


def glow(c, x, y, radius, color, alpha):
    paint = cairo.RadialGradient(x, y, 0, x, y, radius)
    paint.add_color_stop_rgba(0, *color, alpha)
    paint.add_color_stop_rgba(0.4, *color, alpha * 0.35)
    paint.add_color_stop_rgba(1, *color, 0)
    c.set_source(paint)
    c.arc(x, y, radius, 0, 2 * math.pi)
    c.fill()


# --- texts

def set_font(c, size, bold=False, face=SANS):
    c.select_font_face(face, cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD if bold
                       else cairo.FONT_WEIGHT_NORMAL)
    c.set_font_size(size)


def text(c, words, x, y, size, color=CREAM, align=0, bold=False, face=SANS, room=None, edge=None):
    """Around the height y; align 0 left, 0.5 middle, 1 right. Gives the width."""
    set_font(c, size, bold, face)
    wide = c.text_extents(words).x_advance
    if room and wide > room:
        size *= room / wide
        c.set_font_size(size)
        wide = room
    c.new_path()
    c.move_to(x - wide * align, y + size * 0.37)
    c.text_path(words)
    if edge:
        c.set_line_join(cairo.LINE_JOIN_ROUND)
        c.set_source_rgb(*edge)
        c.set_line_width(size * 0.22)
        c.stroke_preserve()
    fill(c, color)
    return wide


def upright(c, words, x, y, size, color=CREAM, face=SERIF, edge=None, pitch=1.06):
    """From top to bottom; x is the column's middle, y its upper end."""
    for i, sign in enumerate(words):
        c.save()
        c.translate(x, y + size * pitch * (i + 0.5))
        across = down = 0
        if sign in "ー〜「」（）…":
            c.rotate(math.pi / 2)
        if sign in "っゃゅょァィゥェォッャュョ":
            across, down = size / 8, -size / 16
        if sign in "、。":
            across, down = size / 2, -size / 2
        text(c, sign, across, down, size, color, 0.5, True, face, edge=edge)
        c.restore()


def write(c, words, x, y, size, font=SERIF):
    """A path of letters around x, standing on y."""
    set_font(c, size, True, font)
    extents = c.text_extents(words)
    c.move_to(x - extents.x_bearing - extents.width / 2, y)
    c.text_path(words)


# --- round buttons and icons

def medallion(motif, size, tone, scale=0.62, lift=0):
    """Enamel in a golden ring, 2 × size pixels wide and a little shadow; the motif is drawn on 100 × 100."""
    wide = size * 2 + 12
    surface, c = canvas(wide, wide)
    middle, radius = wide / 2, size - 2
    shadow = cairo.RadialGradient(middle, middle + 4, radius * 0.9, middle, middle + 4, radius + 7)
    shadow.add_color_stop_rgba(0, 0, 0, 0, 0.45)
    shadow.add_color_stop_rgba(1, 0, 0, 0, 0)
    c.set_source(shadow)
    c.paint()
    for r, above, below in ((radius, dark(GOLD, 0.55), dark(GOLD, 0.75)),
                            (radius - 2.5, light(GOLD, 0.55), dark(GOLD, 0.3)),
                            (radius - 9, dark(GOLD, 0.6), dark(GOLD, 0.45)),
                            (radius - 11.5, light(tone, 0.22), dark(tone, 0.42))):
        c.arc(middle, middle, r, 0, 2 * math.pi)
        fill(c, slope(above, below, middle - r, middle + r))
    c.save()
    c.arc(middle, middle, radius - 11.5, 0, 2 * math.pi)
    c.clip()
    shine = cairo.RadialGradient(middle, middle - radius * 0.5, 0, middle, middle - radius * 0.5,
                                 radius * 1.1)
    shine.add_color_stop_rgba(0, 1, 1, 1, 0.34)
    shine.add_color_stop_rgba(1, 1, 1, 1, 0)
    c.set_source(shine)
    c.paint()
    c.translate(middle, middle - lift * size)
    c.scale(size * 2 * scale / 100, size * 2 * scale / 100)
    c.translate(-50, -50)
    motif(Pen(c))
    c.restore()
    return surface
