"""Draws how the town's opening goes, on 224 x 148: a mission is pressed, beads are won, four steps are climbed."""
import math

from held import HELD
from make_home import house
from make_look import PARTS
from make_scenes import lamp_post
from make_story import finger
from palette import rgb
from shapes import Pen, box, canvas, fill, medallion, save, slope
from suns import sunburst

WIDE, HIGH = 224, 148


def press(c):
    *_, button = PARTS["normal"]
    button(c, 36, 32, 152, 88)
    for surface, (x, y), turn, scale in ((medallion(house, 64, rgb("#4A7F6A")), (112, 72), 0, 0.44),
                                         (finger(), (154, 116), math.radians(148), 0.42)):
        c.save()
        c.translate(x, y)
        c.rotate(turn)
        c.scale(scale, scale)
        c.set_source_surface(surface, -surface.get_width() / 2, -surface.get_height() / 2)
        c.paint()
        c.restore()


def win(c):
    sunburst(c, 112, 76, 150, 16, rgb("#FFFFE6"), 0.6)
    c.translate(56, 20)
    c.scale(1.12, 1.12)
    HELD["magic"](Pen(c))


def climb(c):
    """The second step is the one that is being climbed."""
    for step in range(4):
        x, top, is_now = 8 + step * 52, 126 - step * 20, step == 1
        Pen(c).shape([[x, 156], [x, top], [x + 52, top], [x + 52, 156]], rgb("#F7C566" if is_now else "#F0E7D4"), line=2.4)
        lamp_post(c, x + 26, top, 0.66, is_now, step)


SCENES = {"press": press, "win": win, "climb": climb}


def jobs():
    return dict.fromkeys(SCENES)


def make(out, name, _):
    surface, c = canvas(WIDE, HIGH, 2)
    box(c, 0, 0, WIDE, HIGH, 5)
    c.clip()
    c.rectangle(0, 0, WIDE, HIGH)
    fill(c, slope(rgb("#8FC4EA"), rgb("#FFE3BC"), 0, HIGH))
    SCENES[name](c)
    save(surface, out / f"pictures/events/welcome_{name}.png", twice=True)
