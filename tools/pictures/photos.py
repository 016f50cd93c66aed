"""Writes pictures without transparency as JPEG, a tenth as large. The game looks at the content, not at the
name, so they are called "….png" where it asks for that."""
import ctypes
import ctypes.util

import cairo

from shapes import canvas

QUALITY = 88
TWICE = b"pHYs\0\0\x16\x25\0\0\x16\x25\1"  # see shapes.save


def full_screen(draw):
    """A picture of the whole screen, drawn at twice its size on 1024 x 576."""
    surface, c = canvas(1024, 576, 2)
    draw(c)
    return surface


def save_photo(surface, path):
    sdl, image = (ctypes.CDLL(ctypes.util.find_library(name)) for name in ("SDL2-2.0", "SDL2_image-2.0"))
    sdl.SDL_CreateRGBSurfaceFrom.restype = ctypes.c_void_p
    plain = cairo.ImageSurface(cairo.FORMAT_RGB24, surface.get_width(), surface.get_height())
    c = cairo.Context(plain)
    c.set_source_surface(surface)
    c.paint()
    plain.flush()
    pixels = plain.get_data()
    path.parent.mkdir(parents=True, exist_ok=True)
    view = sdl.SDL_CreateRGBSurfaceFrom((ctypes.c_char * len(pixels)).from_buffer(pixels), plain.get_width(),
                                        plain.get_height(), 32, plain.get_stride(), 0xFF0000, 0xFF00, 0xFF, 0)
    if not view or image.IMG_SaveJPG(ctypes.c_void_p(view), str(path).encode(), QUALITY):
        raise OSError(f"{path} cannot be written")
    sdl.SDL_FreeSurface(ctypes.c_void_p(view))
    data = path.read_bytes()
    comment = b"\xff\xfe" + (len(TWICE) + 2).to_bytes(2, "big") + TWICE
    path.write_bytes(data[:2] + comment + data[2:])
