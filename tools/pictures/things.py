"""Things that players hold, each drawn on 100 × 100."""
import math

from palette import dark, light, rgb


def potion(p):
    glass = rgb("#E4574C")
    p.shape([[42, 16], [58, 16], [58, 38], (84, 62), (74, 92), (50, 96), (26, 92), (16, 62), [42, 38]], glass, line=3)
    p.inside([(22, 64), (78, 64), (72, 90), (50, 94), (28, 90)],
             lambda: p.oval(50, 62, 34, 8, light(glass, 0.5), 0.8))
    p.shape([[38, 8], [62, 8], [62, 20], [38, 20]], rgb("#B98A5A"), line=3)
    p.line([(30, 62), (34, 78)], (1, 1, 1), 5, 0.8)


def crystal(p):
    tone = rgb("#58B7E8")
    p.shape([[50, 6], [78, 34], [66, 92], [34, 92], [22, 34]], tone, line=3)
    p.shape([[50, 6], [60, 36], [56, 90], [34, 92], [40, 36]], light(tone, 0.5), outline=0, line=3)
    p.line([[22, 34], [40, 38], [60, 36], [78, 34]], dark(tone, 0.4), 2.5)
    p.line([(32, 40), (38, 76)], (1, 1, 1), 4, 0.8)


def purse(p):
    bag, gold = rgb("#8C5A3C"), rgb("#F2C14E")
    p.shape([(50, 30), (80, 50), (88, 78), (70, 94), (30, 94), (12, 78), (20, 50)], bag, line=3)
    p.shape([[34, 10], (50, 18), [66, 10], (64, 32), (50, 36), (36, 32)], light(bag, 0.2), line=3)
    p.line([(32, 34), (50, 39), (68, 34)], gold, 6)
    p.oval(50, 67, 17, 17, dark(gold, 0.5))
    p.oval(50, 67, 14, 14, gold)
    p.shape([[44, 61], [56, 61], [56, 73], [44, 73]], dark(gold, 0.35), outline=0)


def scroll(p):
    paper, rod = rgb("#F4E6C3"), rgb("#A63A3A")
    p.shape([[24, 22], [76, 22], [76, 78], [24, 78]], paper, line=3)
    for y in (38, 50, 62):
        p.line([(34, y), (66 - (y == 62) * 14, y)], dark(paper, 0.55), 3.5)
    for y in (14, 78):
        p.shape([[14, y], [86, y], [86, y + 9], [14, y + 9]], rod, line=3)
    p.oval(68, 66, 7, 7, rod)


def leaf(p):
    green = rgb("#67B85B")
    p.shape([[50, 94], (18, 66), (20, 30), [50, 6], (80, 30), (82, 66)], green, line=3)
    p.line([(50, 92), (50, 22)], dark(green, 0.45), 3.5)
    for y, w in ((38, 15), (54, 20), (70, 17)):
        p.line([(50, y + 10), (50 - w, y)], dark(green, 0.4), 3)
        p.line([(50, y + 10), (50 + w, y)], dark(green, 0.4), 3)


def ore(p):
    stone, gold = rgb("#7C8798"), rgb("#F2C14E")
    p.shape([[28, 30], [52, 14], [80, 28], [90, 62], [68, 90], [28, 88], [10, 60]], stone, line=3)
    p.shape([[28, 30], [52, 14], [58, 44], [34, 58]], light(stone, 0.35), outline=0)
    for x, y, r in ((62, 60, 9), (40, 72, 7), (70, 38, 6)):
        p.shape([[x, y - r], [x + r, y], [x, y + r], [x - r, y]], gold, line=2)


def bell(p):
    gold, cord = rgb("#F2C14E"), rgb("#C8553D")
    p.line([(50, 4), (36, 12), (50, 24), (64, 12), (50, 4)], cord, 6)
    p.shape([(50, 20), (82, 40), (84, 74), (50, 94), (16, 74), (18, 40)], gold, line=3)
    p.line([(18, 60), (50, 66), (82, 60)], dark(gold, 0.45), 4)
    p.oval(50, 74, 7, 7, dark(gold, 0.7))
    p.line([(50, 78), (50, 92)], dark(gold, 0.7), 5)
    p.line([(28, 40), (36, 32)], (1, 1, 1), 5, 0.8)


def fan(p):
    paper, wood = rgb("#F28FA8"), rgb("#7A4B2E")
    p.shape([[50, 88], [6, 44], (24, 20), (50, 10), (76, 20), [94, 44]], paper, line=3)
    for angle in range(-40, 41, 20):
        x, y = math.sin(math.radians(angle)), -math.cos(math.radians(angle))
        p.line([(50 + x * 12, 86 + y * 12), (50 + x * 64, 84 + y * 64)], light(paper, 0.6), 3)
    p.shape([[50, 92], [28, 58], (50, 50), [72, 58]], wood, line=3)
    p.oval(50, 84, 5, 5, rgb("#F2C14E"))
