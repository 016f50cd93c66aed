"""The heroes: one figure that can take any pose, dressed and combed in different ways.

It is drawn on 600 x 900, stands at 856 and looks to the left. See POSE for what can be bent."""
import math
from dataclasses import dataclass

import cairo

from cuts import CUTS
from faces import HEAD, draw_face
from hair import back_hair, front_hair, mirrored
from palette import SKIN, dark, light, mix, rgb
from shapes import Pen
from weapons import BLADE, CARRY, GRIP, PULL, REACH, draw_weapon
from wears import worn

WIDTH, HEIGHT = 600, 900
FLOOR = 856  # where the soles stand

# Angles in degrees: 0 hangs down (a weapon: its usual angle), 90 points ahead, 180 up, below 0 behind.
POSE = dict(
    ahead=0, lift=0,                         # the whole figure: ahead of its place, above the ground
    hip=236, lean=5, head=0,                 # hip height; lean of the trunk; tilt of the head
    turn=0.7, squash=0,                      # 0 looks at us, 1 ahead; above 0 flat and wide, below 0 long
    right_arm=(22, 30), left_arm=(-16, 26),  # shoulder, elbow; the right hand holds the weapon
    right_leg=(62, 0), left_leg=(-52, 0),    # where the foot is: ahead, up; hip and knee follow
    weapon=0, slide=0, both=0,               # its angle; how far a shaft is pushed through; 1: in both hands
    charge=0, trail=0,                       # string, magic, fire: 0 to 1; degrees of the blade's trace
    wind=0, face="normal")


@dataclass
class Hero:
    hair: tuple
    eyes: tuple
    cloth: tuple      # the coat
    inner: tuple      # what is worn below it
    trim: tuple       # sash, seams, ribbons
    style: str        # of the hair: see hair.py
    weapon: str       # "sword", "staff", "bow" or "spear"
    skirt: bool = False
    skin: tuple = SKIN
    gaze: str = "round"  # the eyes: "round", "keen", "gentle" or "sleepy"
    lashes: bool = False
    size: float = 1
    wears: tuple = ()    # names of wears.py
    cut: str = "coat"    # of the clothes: that, or one of cuts.py
    stance: str = "ready"  # when nothing happens: see motions.py

    @property
    def warm(self):
        """Whether the skin is that of people."""
        red, green, blue = self.skin
        return red > 0.8 and red > green > blue > red * 0.6

    @classmethod
    def of(cls, look):
        """From a row of the heroes' table, where colours are texts."""
        return cls(**{key: rgb(value) if isinstance(value, str) and value.startswith("#") else value
                      for key, value in look.items()})


# --- geometry

def toward(point, angle, length):
    angle = math.radians(angle)
    return point[0] - math.sin(angle) * length, point[1] + math.cos(angle) * length


def between(a, b, part):
    return a[0] + (b[0] - a[0]) * part, a[1] + (b[1] - a[1]) * part


def joint(a, b, upper, lower, way):
    """The knee (way 1) or elbow (-1) between two points; a limb too short is stretched."""
    x, y = b[0] - a[0], b[1] - a[1]
    far = math.hypot(x, y) or 1
    along, out = far * upper / (upper + lower), 0
    if far < upper + lower:
        along = (upper ** 2 - lower ** 2 + far ** 2) / (2 * far)
        out = way * math.sqrt(max(upper ** 2 - along ** 2, 0))
    return a[0] + (x * along - y * out) / far, a[1] + (y * along + x * out) / far


def limb(a, b, c, widths):
    """The outline along two bones, with its half widths at the three joints."""
    turns = [math.atan2(q[1] - p[1], q[0] - p[0]) for p, q in ((a, b), (b, c))]
    middle = math.atan2(sum(map(math.sin, turns)), sum(map(math.cos, turns)))
    sides = []
    for way in (1, -1):
        sides.append([(p[0] - math.sin(t) * w * way, p[1] + math.cos(t) * w * way)
                      for p, t, w in zip((a, b, c), (turns[0], middle, turns[1]), widths)])
    one, two = sides
    return [one[0], one[1], list(one[2]), list(two[2]), two[1], two[0]]


class Figure:
    """A hero in a pose; `lag` is how far hair and cloth trail behind the neck."""

    def __init__(self, context, hero, pose=None, lag=(0, 0)):
        self.c, self.pen, self.hero, self.lag = context, Pen(context), hero, lag
        self.pose = p = {**POSE, **(pose or {})}
        self.sway = max(-8, min(8, lag[0] * 0.11))
        self.hip = 300 - p["ahead"], FLOOR - p["hip"]
        turn, (x, y) = math.radians(-p["lean"]), self.hip
        self.trunk = cairo.Matrix(math.cos(turn), math.sin(turn), -math.sin(turn), math.cos(turn), x, y)
        self.trunk.translate(-300, -620)

    def at(self, x, y):
        """Where a point of the upright trunk is now."""
        return self.trunk.transform_point(x, y)

    def draw(self, part="all"):
        """`part`: "all", "figure" without its face, or "face": what shows of it, to lie over the figure."""
        c, p, size = self.c, self.pose, self.hero.size
        c.save()
        c.translate(300, FLOOR - p["lift"])
        c.scale(size * (1 + p["squash"] * 0.7), size * (1 - p["squash"]))
        c.translate(-300, -FLOOR)
        if part != "face":
            self.find_hands()
            self.body()
            self.neck(self.skull, 0)
        if part != "figure":
            self.neck(self.face, -20)
        if part == "face":
            c.push_group()
        self.sway = max(-2, min(2, self.sway))
        self.neck(lambda: front_hair(self), -5)
        self.above_ground(lambda: self.neck(lambda: self.worn("head"), -5), 150)
        if part == "face":
            c.pop_group_to_source()
            c.set_operator(cairo.OPERATOR_DEST_OUT)
            c.paint()
        c.restore()

    def body(self):
        self.above_ground(lambda: self.worn("behind"))
        self.above_ground(lambda: self.neck(lambda: self.worn("head behind"), 10))
        self.neck(lambda: back_hair(self), 10)
        self.above_ground(lambda: self.worn("back"))
        self.clothes("coat")
        self.legs()
        self.chest()
        self.above_ground(lambda: self.worn("chest"))
        self.clothes("sleeve", "right")
        self.weapon()
        self.hand("right")
        self.hand("left")
        self.clothes("sleeve", "left")
        self.clothes("over")
        self.above_ground(lambda: self.worn("shoulders"))

    def clothes(self, part, *how):
        """What the cut has of its own; all else is as on a coat."""
        own = CUTS.get(self.hero.cut, {}).get(part)
        if own:
            own(self, self.pen, self.hero, *how)
        elif part != "over":
            getattr(self, part)(*how)

    def worn(self, place, **how):
        for name in self.hero.wears:
            worn(self, name, place, **how)

    def above_ground(self, draw, least=0):
        """When somebody falls, what would reach into the ground comes to lie on it, if by more than `least`."""
        if self.pose["lean"] > -12:
            draw()
            return
        kept, part, high = (self.c, self.pen), 0.2, 300
        surface = cairo.ImageSurface(cairo.FORMAT_A8, 260, high)
        self.c = cairo.Context(surface)
        self.c.scale(part, part)
        self.c.translate(350, 0)
        self.pen = Pen(self.c)
        draw()
        self.c, self.pen = kept
        surface.flush()
        seen, wide = bytes(surface.get_data()), surface.get_stride()
        low = next((y for y in range(high, 0, -1) if max(seen[(y - 1) * wide:y * wide]) > 200), 0) / part
        deep = low - FLOOR - self.pose["lift"]
        self.c.save()
        self.c.translate(0, -deep if deep > least else 0)
        draw()
        self.c.restore()

    # --- arms and weapon

    def find_hands(self):
        p, kind = self.pose, self.hero.weapon
        self.arms_at = {}
        for side, x in (("right", 240), ("left", 360)):
            start = self.at(x, 408)
            shoulder, elbow = p[side + "_arm"]
            middle = toward(start, shoulder, 76)
            self.arms_at[side] = start, middle, toward(middle, shoulder + elbow, 84)
        hand = self.palm("right")
        angle = p["weapon"] * 0.3 - min(0, p["lean"] + 30) if kind == "bow" else p["weapon"]
        self.angle = angle + CARRY[kind] * max(0, 1 - abs(angle) / 90)
        slide, down = 0, math.cos(math.radians(self.angle))
        if kind in ("spear", "staff"):  # a shaft slides up when it meets the ground
            slide = max(p["slide"], 290 - (FLOOR - hand[1]) / down / 0.9 if down > 0.5 else -300)
        self.held = cairo.Matrix(0.9, 0, 0, 0.9, *hand)
        self.held.rotate(math.radians(-self.angle))
        self.held.translate(0, -slide)
        both = min(1, max(p["charge"], 0) * 5) if kind == "bow" else p["both"]
        if both:
            grip = (26 + PULL * p["charge"], 0) if kind == "bow" else (0, slide + GRIP[kind])
            start, _, free = self.arms_at["left"]
            end = between(free, self.held.transform_point(*grip), both)
            self.arms_at["left"] = start, joint(start, end, 76, 84, -1), end

    def palm(self, side):
        _, middle, end = self.arms_at[side]
        far = math.dist(middle, end) or 1
        return between(middle, end, 1 + 15 / far)

    def sleeve(self, side):
        h, points = self.hero, self.arms_at[side]
        start, middle, end = points
        shape = limb(*points, (26, 31, 41))
        droop = self.lag[0] * 0.25, 12 + self.lag[1] * 0.2
        low = 2 if shape[2][1] > shape[3][1] else 3
        shape[low] = [shape[low][0] + droop[0], shape[low][1] + droop[1]]
        self.pen.shape(shape + [between(middle, start, 1.22)], h.cloth)
        back = [between(end, middle, 0.17)[i] - end[i] for i in (0, 1)]
        seam = [between(shape[2], shape[3], k) for k in (0.06, 0.94)]
        self.pen.line([(x + back[0], y + back[1]) for x, y in seam], h.trim, 9)

    def hand(self, side):
        """A fist with its thumb."""
        (x, y), skin = self.palm(side), self.hero.skin
        self.pen.shape([(x - 19, y), (x, y - 20), (x + 19, y), (x, y + 20)], skin, line=4,
                       warm=self.hero.warm)
        self.pen.line([(x - 11, y + 5), (x - 1, y + 1)], dark(skin, 0.4), 3)

    def weapon(self):
        p, c, kind = self.pose, self.c, self.hero.weapon
        if p["trail"] and kind != "bow":
            self.trace()
        c.save()
        c.transform(self.held)
        if kind in BLADE and p["charge"] > 0:
            for width, alpha in ((66, 0.22), (38, 0.5)):
                self.pen.line([(-4, y) for y in BLADE[kind]], light(self.hero.eyes, 0.5), width,
                              alpha * p["charge"])
        draw_weapon(self)
        c.restore()

    def trace(self):
        """What the eye keeps of a fast blade."""
        c, start = self.c, self.held.transform_point(0, 0)
        steps = [i / 12 for i in range(13)]
        for way, edge in ((steps, 1), (steps[::-1], 0.45)):
            for part in way:
                angle = 180 - self.angle + self.pose["trail"] * part
                c.line_to(*toward(start, angle,
                                  REACH[self.hero.weapon] * 0.9 * (edge + (0.78 - edge) * part)))
        c.close_path()
        c.set_source_rgba(0.93, 0.97, 1, 0.8)
        c.fill()

    # --- legs and clothes

    def legs(self):
        p, h, pen = self.pose, self.hero, self.pen
        boots, bare = dark(h.cloth, 0.45), h.skirt or h.cut == "festival"
        self.legs_at = {}
        for side, x in (("left", 30), ("right", -30)):
            ahead, up = p[side + "_leg"]
            start = self.hip[0] + x * math.cos(math.radians(p["lean"] / 2)), self.hip[1] + 6
            ankle = 300 - ahead, FLOOR - 30 - up
            knee = joint(start, ankle, 102, 106, 1)
            self.legs_at[side] = start, knee, ankle
            pen.shape(limb(start, knee, ankle, (27, 25, 22) if bare else (36, 31, 24)),
                      h.skin if bare else h.inner, shade=0.3, warm=bare)
            # The boot: its shaft follows the shin, the sole lies flat on the ground.
            shin = math.degrees(math.atan2(knee[0] - ankle[0], ankle[1] - knee[1]))
            foot = cairo.Matrix(1, 0, 0, 1, *ankle)
            foot.rotate(math.radians(shin * min(up / 40, 1)))
            edge = limb(knee, between(knee, ankle, 0.3), ankle, (30, 30, 24))
            one, two = sorted((edge[1], edge[4]), key=lambda q: q[0] * foot.xx + q[1] * foot.yx)
            sole = [[-24, -6], (-46, 6), (-54, 20), [-46, 30], [26, 30], (31, 12), (25, -12)]
            pen.shape([list(one)] + [type(q)(foot.transform_point(*q)) for q in sole] + [list(two)], boots)
            pen.line([between(one, two, 0.04), between(one, two, 0.96)], h.trim, 9)
        self.clothes("skirt")

    def skirt(self):
        pen, h = self.pen, self.hero
        knees = [knee for _, knee, _ in self.legs_at.values()]
        middle = between(*knees, 0.5)
        way = math.atan2(middle[1] - self.hip[1], middle[0] - self.hip[0])
        apart = [a - b for a, b in zip(*knees)]
        spread = abs(apart[0] * math.sin(way) - apart[1] * math.cos(way))

        def hem(side, down):
            x, y = math.cos(way) * down - math.sin(way) * side, math.sin(way) * down + math.cos(way) * side
            return self.hip[0] + x + self.lag[0] * 0.35, min(self.hip[1] + y + self.lag[1] * 0.2, FLOOR - 4)
        if not h.skirt:  # what hangs below the sash
            low = [hem(-72, 26), hem(-36, 40), hem(0, 30), hem(36, 40), hem(72, 26)]
            pen.shape([list(self.at(238, 530)), list(self.at(362, 530)), list(low[0]), *low[1:4], list(low[4])],
                      light(h.inner, 0.06), shade=0.2)
            pen.line([self.at(300, 566), low[2]], dark(h.inner, 0.45), 4, 0.7)
            pen.line([between(q, self.hip, 0.16) for q in low], mix(h.inner, h.trim, 0.6), 5)
            return
        wide = min(92 + spread * 0.42, 150)
        low = [hem(-wide, 74), hem(-wide * 0.5, 92), hem(0, 96), hem(wide * 0.5, 92), hem(wide, 74)]
        pen.shape([list(self.at(240, 530)), list(self.at(360, 530)), list(low[0]), *low[1:4], list(low[4])],
                  h.inner, shade=0.22)
        for k, x in ((1, 322), (2, 300), (3, 278)):
            pen.line([self.at(x, 560), low[k]], dark(h.inner, 0.4), 4, 0.7)
        pen.line([between(q, self.hip, 0.1) for q in low], light(h.trim, 0.2), 7)

    def coat(self):
        pen, h, lean = self.pen, self.hero, self.pose["lean"]
        hang = lean * min(1, abs(lean) / 80)

        def hem(side, down):
            x, y = toward(toward(self.hip, hang, down), hang + 90, -side)
            return x + self.lag[0] * 0.75, min(y - abs(self.lag[0]) * 0.22 + self.lag[1] * 0.5, FLOOR - 2)
        low = [hem(136, 92), hem(92, 112), hem(0, 88), hem(-92, 112), hem(-136, 92)]
        pen.shape([list(self.at(246, 376)), list(self.at(354, 376)), self.at(392, 520), list(low[0]),
                   *low[1:4], list(low[4]), self.at(208, 520)], dark(h.cloth, 0.28), shade=0.25)
        for side in (0, 4):
            pen.line([self.at(340 if side == 0 else 260, 560), between(low[side], low[2], 0.22)],
                     dark(h.cloth, 0.55), 4, 0.7)

    def chest(self):
        p, h, c = self.pen, self.hero, self.c
        c.save()
        c.transform(self.trunk)
        p.shape([[272, 340], [328, 340], (334, 378), [300, 396], (266, 378)], dark(h.skin, 0.12))
        p.shape([[252, 366], (226, 384), (228, 450), [236, 540], (300, 552), [364, 540], (372, 450),
                 (374, 384), [348, 366], (300, 388)], h.cloth)
        c.translate(-12 * self.pose["turn"], 0)
        p.shape([[270, 364], [300, 432], [330, 364], (300, 380)], light(h.trim, 0.75), outline=0.4, line=3)
        for flip in (list, mirrored):
            p.shape(flip([[250, 364], [272, 360], (288, 402), [324, 470], [306, 488], (268, 420)]), h.trim,
                    line=4)
        c.translate(12 * self.pose["turn"], 0)
        p.shape([[230, 500], (300, 516), [370, 500], [368, 552], (300, 566), [232, 552]], h.trim)
        p.line([(232, 526), (300, 540), (368, 526)], light(h.trim, 0.55), 6)
        c.translate(-18 * self.pose["turn"], 0)
        for flip in (list, mirrored):
            p.shape(flip([[300, 518], (268, 506), (252, 528), (270, 552), [300, 538]]), dark(h.trim, 0.2),
                    line=4)
        p.oval(300, 529, 11, 13, light(h.trim, 0.4))
        c.restore()

    # --- the head

    def neck(self, draw, shift):
        """Draws on the head; what lies farther to the front moves more as it turns."""
        c, p = self.c, self.pose
        c.save()
        c.translate(*self.at(300, 372))
        c.rotate(math.radians(-(p["lean"] / 2 + p["head"])))
        c.translate(-300 + shift * p["turn"], -372)
        draw()
        c.restore()

    def face(self):
        draw_face(self)
        self.worn("face")

    def skull(self):
        p, h = self.pen, self.hero
        for flip in (list, mirrored):
            p.shape(flip([(198, 234), (178, 226), (176, 256), (192, 284), (204, 278)]), h.skin, line=4,
                    warm=h.warm)
        p.shape(HEAD, h.skin, shade=0.22, warm=h.warm)

        def shadow_of_hair():
            p.smooth([[180, 90], [420, 90], (420, 210), (360, 222), (300, 196), (240, 222), (180, 210)])
            self.c.set_source_rgba(*dark(h.skin, 0.3), 0.55)
            self.c.fill()
        p.inside(HEAD, shadow_of_hair)
