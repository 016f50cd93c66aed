"""Draws pictures/pavilion/room: the room in which beds are made ready, 448 x 276."""
from make_halls import interior
from shapes import canvas, save


def jobs():
    return {"room": None}


def make(out, name, _):
    surface, c = canvas(448, 276, 2)
    interior(c, 0, 0, 448, 276)
    save(surface, out / f"pictures/pavilion/{name}.png", twice=True)
