"""How clothes are cut: what differs from the usual coat, part by part.

"coat" hangs behind the legs, "skirt" before them, "sleeve" is drawn for each arm and "over" lies over both.
All of it follows the limbs, so that it works in every pose."""
import math

from palette import dark, light, mix

FLOOR = 856


def between(a, b, part):
    return a[0] + (b[0] - a[0]) * part, a[1] + (b[1] - a[1]) * part


def tube(a, b, wide, wider):
    """The four corners of a straight piece of cloth: left and right of a, right and left of b."""
    far = math.dist(a, b) or 1
    x, y = (b[1] - a[1]) / far, (a[0] - b[0]) / far
    return ([a[0] - x * wide, a[1] - y * wide], [a[0] + x * wide, a[1] + y * wide],
            [b[0] + x * wider, b[1] + y * wider], [b[0] - x * wider, b[1] - y * wider])


def short_tail(f, p, h):
    """What a jacket shows behind the hips."""
    p.shape([list(f.at(246, 376)), list(f.at(354, 376)), f.at(382, 520), list(f.at(396, 604)),
             f.at(300, 616), list(f.at(204, 604)), f.at(218, 520)], dark(h.cloth, 0.28), shade=0.25)


# --- a long divided skirt

def divided(f, p, h):
    """One wide leg before the other, pleated."""
    for side, x, tone in (("left", 330, dark(h.inner, 0.16)), ("right", 270, h.inner)):
        start, knee, ankle = f.legs_at[side]
        top, hem = tube(f.at(x, 548), start, 36, 50), (ankle[0] + f.lag[0] * 0.3, ankle[1] + 4)
        knees = tube(start, knee, 50, 64)[2:]
        low = [[x, min(y, FLOOR - 6)] for x, y in tube(knee, hem, 64, 84)[2:]]
        middle = between(*low, 0.5)
        p.shape([top[0], top[1], tuple(top[2]), tuple(knees[0]), low[0],
                 (middle[0], min(middle[1] + 8, FLOOR - 4)), low[1], tuple(knees[1]), tuple(top[3])], tone, shade=0.28)
        for part in (0.24, 0.5, 0.76):
            p.line([between(top[2], top[3], part), between(*knees, part), between(between(*low, part), knee, 0.05)],
                   dark(tone, 0.4), 4, 0.7)
        p.line([between(between(*low, part), knee, 0.08) for part in (0.05, 0.5, 0.95)],
               mix(h.inner, h.trim, 0.6), 6)


# --- armour with wide shoulders

def plates(f, p, h):
    """Before and beside the hips."""
    iron = dark(h.cloth, 0.18)
    for x, low, swing in ((388, 640, 0.5), (212, 640, 0.5), (344, 664, 0.25), (256, 664, 0.25), (300, 672, 0.2)):
        top, end = f.at(300 + (x - 300) * 0.72, 544), f.at(300 + (x - 300) * 1.34, low)
        end = end[0] + f.lag[0] * swing, end[1]
        corners = tube(top, end, 22, 33)
        p.shape(list(corners), iron, line=4)
        for part in (0.36, 0.66, 0.95):
            p.line([between(corners[0], corners[3], part), between(corners[1], corners[2], part)], h.trim, 5)


def shoulders(f, p, h):
    """Two boards that stand off, whatever the arms do."""
    iron = dark(h.cloth, 0.1)
    for side, way in (("left", -1), ("right", 1)):
        start, middle, _ = f.arms_at[side]
        arm = math.degrees(math.atan2(start[0] - middle[0], middle[1] - start[1]))
        turn = max(-80, min(80, way * 44 + arm * 0.4))
        p.c.save()
        p.c.translate(start[0] - way * 8, start[1] - 22)
        p.c.rotate(math.radians(turn))
        for i in (3, 2, 1, 0):
            y, w = i * 30, 40 + i * 6
            p.shape([[-w, y], (0, y - 6), [w, y], [w + 6, y + 32], (0, y + 38), [-w - 6, y + 32]], iron, line=4)
            p.line([(-w + 2, y + 24), (0, y + 29), (w - 2, y + 24)], h.trim, 6)
        p.shape([[-44, -10], (0, -20), [44, -10], [42, 8], (0, 2), [-42, 8]], light(h.trim, 0.15), line=4)
        p.c.restore()


# --- the short coat of festivals

def loose(f, p, h):
    """Its hem, straight and wide."""
    def hem(x, y):
        x, y = f.at(x, y)
        return [x + f.lag[0] * 0.3, min(y + f.lag[1] * 0.2, FLOOR - 4)]
    for side in ("left", "right"):  # short trousers
        start, knee, _ = f.legs_at[side]
        corners = tube(start, between(start, knee, 0.66), 36, 35)
        p.shape([*map(tuple, corners[:2]), *corners[2:]], h.inner)
    low = [hem(188, 622), hem(300, 636), hem(412, 622)]
    p.shape([list(f.at(236, 528)), list(f.at(364, 528)), low[2], tuple(low[1]), low[0]], h.cloth, shade=0.2)
    for tone, wide in ((dark(h.trim, 0.4), 20), (h.trim, 13)):
        p.line([(x + (300 - x) * 0.03, y - 14) for x, y in low], tone, wide)
    p.line([f.at(300, 560), (low[1][0], low[1][1] - 6)], dark(h.cloth, 0.5), 5)


def wide_sleeve(f, p, h, side):
    """It ends at the elbow."""
    start, middle, end = f.arms_at[side]
    p.shape(list(tube(middle, between(middle, end, 1.05), 19, 15)), h.skin, warm=h.warm, shade=0.25)
    corners = tube(start, between(middle, end, 0.16) if side == "left" else between(start, middle, 1.14), 29, 47)
    p.shape([tuple(corners[0]), tuple(corners[1]), corners[2], corners[3]], h.cloth)
    p.line([between(corners[2], corners[1], 0.12), between(corners[3], corners[0], 0.12)], h.trim, 11)


# --- a robe with trailing sleeves

def robe(f, p, h):
    """To the ground, and a little farther."""
    lag = f.lag[0]
    x, y = f.hip
    ankles = [ankle for *_, ankle in f.legs_at.values()]
    knee = min((knee for _, knee, _ in f.legs_at.values()), key=lambda q: q[0])
    left, right = min(a[0] for a in ankles) - 52, max(a[0] for a in ankles) + 58
    low = min(max(a[1] for a in ankles) + 12, FLOOR - 6)
    train = [right + 44 + lag * 0.6, min(low + 8, FLOOR - 4)]
    p.shape([list(f.at(236, 530)), list(f.at(364, 530)), f.at(388, 620), (right + lag * 0.3, low - 70), train,
             ((left + right) / 2, low + 4), [left + lag * 0.2, low - 4],
             (min(knee[0] - 34, f.at(214, 620)[0]), knee[1]), f.at(214, 600)], h.inner, shade=0.26)
    edge = [(left + lag * 0.2 + 4, low - 18), ((left + right) / 2, low - 10), (train[0] - 16, train[1] - 12)]
    p.line(edge, dark(h.trim, 0.35), 19)
    p.line(edge, h.trim, 12)
    p.line([f.at(286, 566), (x - 26 + lag * 0.2, (y + low) / 2), (left + 46 + lag * 0.2, low - 20)],
           dark(h.inner, 0.4), 5, 0.7)


def trailing(f, p, h, side):
    start, middle, end = f.arms_at[side]
    lx, ly = f.lag[0] * 0.9, f.lag[1] * 0.3
    out = 1 if side == "left" else -1
    inner, tip = between(middle, end, 0.1), between(middle, end, 1)
    flat = min(1, abs(tip[0] - inner[0]) / 70)  # an arm held out carries the sleeve by its whole length

    def fall(point, down, aside=0):
        return [point[0] + lx + aside * out, min(point[1] + down + ly, FLOOR - 8)]
    back = between(start, middle, 0.75)
    low = [fall(tip, 176, 20), fall(back, 236 - 40 * flat, 20 if flat < 0.5 else -12)]
    if abs(low[1][0] - low[0][0]) < 80:  # it never hangs edge on
        low[1][0] = low[0][0] + 80 * (out if tip[1] > middle[1] else -out)
    low[1][1] = min(low[1][1], low[0][1] + 60)
    x, y = between(*low, 0.5)
    bottom = x, min(y + 10, FLOOR - 6)
    p.shape([list(between(middle, end, 1.02)), (tip[0] + lx * 0.4 + 12 * out, tip[1] + 84), low[0], bottom, low[1],
             back], light(h.cloth, 0.05), shade=0.3)
    p.line([between(q, back, 0.07) for q in (low[0], bottom, low[1])], h.trim, 10)
    f.sleeve(side)


def none(f, p, h):
    pass


CUTS = {
    "divided": {"coat": short_tail, "skirt": divided},
    "armour": {"coat": short_tail, "skirt": plates, "over": shoulders},
    "festival": {"coat": short_tail, "skirt": loose, "sleeve": wide_sleeve},
    "trailing": {"coat": none, "skirt": robe, "sleeve": trailing},
}
