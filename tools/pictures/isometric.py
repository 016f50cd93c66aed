"""Things seen from above at an angle: x runs to the lower right, y to the lower left, z upwards in units."""
from palette import dark, light
from shapes import Pen

CELL = (72, 38)  # units


class Room:
    """Draws around the floor's point (0, 0)."""

    def __init__(self, c, left, top):
        self.c, self.p, self.left, self.top = c, Pen(c), left, top

    def at(self, x, y, z=0):
        return [self.left + CELL[0] / 2 * (x - y), self.top + CELL[1] / 2 * (x + y) - z]

    def face(self, corners, tone, line=1.6, outline=0.55, shade=0.1):
        self.p.shape([self.at(*corner) for corner in corners], tone, line=line, outline=outline, shade=shade)

    def floor(self, x0, y0, x1, y1, tone, z=1, **how):
        self.face(((x0, y0, z), (x1, y0, z), (x1, y1, z), (x0, y1, z)), tone, **how)

    def front(self, x0, x1, y, z0, z1, tone, **how):
        """Upright, seen from the lower left."""
        self.face(((x0, y, z0), (x1, y, z0), (x1, y, z1), (x0, y, z1)), tone, **how)

    def side(self, x, y0, y1, z0, z1, tone, **how):
        """Upright, seen from the lower right."""
        self.face(((x, y0, z0), (x, y1, z0), (x, y1, z1), (x, y0, z1)), tone, **how)

    def block(self, x0, y0, x1, y1, z0, z1, tone, line=1.6):
        self.front(x0, x1, y1, z0, z1, tone, line=line)
        self.side(x1, y0, y1, z0, z1, dark(tone, 0.2), line=line)
        self.floor(x0, y0, x1, y1, light(tone, 0.22), z1, line=line)

    def line(self, corners, tone, width=1.5, alpha=1):
        self.c.new_path()
        for corner in corners:
            self.c.line_to(*self.at(*corner))
        self.p.stroke(tone, width, alpha)
