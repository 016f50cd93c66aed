"""What players are paid in: currencies and resources on 100 × 100."""
from palette import CREAM, GOLD, INK, dark, light, rgb
from shapes import star_path
from things import RED, ball, crystal, lapis, turned


def crossed(p):
    for turn in (-38, 38):
        with turned(p, turn, 50, 44):
            p.shape([[-5.5, 16], [5.5, 16], (6.5, -26), [0, -44], (-6.5, -26)], rgb("#E6EEF6"), line=3)
            p.line([(0, 12), (0, -30)], rgb("#9FB2C6"), 2)
            p.shape([[-14, 16], [14, 16], [14, 22], [-14, 22]], GOLD, line=3)
            p.shape([[-4, 22], [4, 22], [4, 42], [-4, 42]], RED, line=3)


def coin(p, tone):
    p.oval(50, 50, 45, 45, dark(tone, 0.65))
    p.oval(50, 50, 40, 40, tone)
    p.oval(50, 50, 32, 32, dark(tone, 0.25))
    p.oval(50, 50, 29, 29, light(tone, 0.25))


def money(p):
    coin(p, GOLD)
    p.shape([[38, 38], [62, 38], [62, 62], [38, 62]], dark(GOLD, 0.65), outline=0.7, line=4)
    for x, y, width, height in ((50, 27, 5, 8), (50, 73, 5, 8), (27, 50, 8, 5), (73, 50, 8, 5)):
        p.oval(x, y, width / 2, height / 2, dark(GOLD, 0.5))


def battle_coin(p):
    coin(p, rgb("#C3CEDB"))
    p.c.save()
    p.c.translate(50, 51)
    p.c.scale(0.56, 0.56)
    p.c.translate(-50, -50)
    crossed(p)
    p.c.restore()


def magic(p):
    """Beads on a string."""
    p.line([(50, 12), (20, 34), (22, 74), (50, 90), (78, 74), (80, 34), (50, 12)], rgb("#EAD7FF"), 4)
    for x, y, size in ((50, 14, 12), (18, 36, 14), (82, 36, 14), (20, 72, 15), (80, 72, 15), (50, 82, 19)):
        tone = rgb("#A45BE8")
        p.oval(x, y, size + 2, size + 2, dark(tone, 0.6))
        p.oval(x, y, size - 1, size - 1, tone)
        p.oval(x, y + size * 0.35, size * 0.6, size * 0.4, light(tone, 0.35), 0.8)
        p.oval(x - size * 0.3, y - size * 0.35, size * 0.28, size * 0.2, (1, 1, 1), 0.95)


def mochi(p):
    white = rgb("#FBF8F0")
    p.shape([(50, 54), (90, 68), (84, 90), (16, 90), (10, 68)], white, shade=0.2, line=5)
    p.shape([(50, 28), (80, 42), (74, 62), (26, 62), (20, 42)], white, shade=0.2, line=5)
    p.oval(50, 24, 14, 13, dark(rgb("#F08A3C"), 0.5))
    p.oval(50, 24, 10, 9, rgb("#F08A3C"))
    p.line([(52, 14), (62, 8)], rgb("#4FA36B"), 6)


def sake(p):
    clay = rgb("#F1E7D6")
    p.shape([[30, 8], [50, 8], (48, 26), (68, 52), (64, 84), [54, 94], [26, 94], (16, 84), (12, 52),
             (32, 26)], clay,
            line=5)
    p.line([(14, 56), (40, 62), (66, 56)], rgb("#3E6FA8"), 7)
    p.shape([[66, 70], [96, 70], (92, 92), [84, 95], [76, 95], (70, 92)], clay, line=5)


def dog(p):
    """A toy dog of paper."""
    white = rgb("#FBF8F0")
    p.shape([[24, 92], (22, 62), (40, 46), (72, 48), (86, 62), [86, 92], [70, 92], (62, 80), (48, 80),
             [42, 92]], white,
            line=5)
    p.line([(84, 58), (94, 46), (86, 38)], dark(white, 0.55), 6)
    p.shape([[16, 10], (28, 8), (38, 16), (50, 8), [62, 10], (62, 40), (38, 58), (14, 40)], white, line=5)
    for x in (29, 48):
        p.oval(x, 33, 4.5, 5.5, INK)
    p.oval(38, 43, 4, 3, INK)
    p.line([(24, 58), (40, 64), (58, 58)], RED, 9)
    p.oval(41, 68, 7, 7, GOLD)


def experience(p):
    star_path(p.c, 50, 54, 46, 0.46)
    p.fill(rgb("#5CC0E8"), line=6)


def parcel(tone):
    """A wrapped set of resources."""
    def draw(p):
        t = rgb(tone)
        p.shape([[50, 40], (84, 48), (92, 74), [78, 92], [22, 92], (8, 74), (16, 48)], t, line=5)
        for m in (-1, 1):
            p.shape([[50, 42], (50 + m * 16, 12), [50 + m * 38, 12], (50 + m * 32, 36)], light(t, 0.2),
                    line=5)
        ball(p, 50, 40, 9, t)
        for x, y in ((30, 66), (50, 76), (70, 66)):
            p.oval(x, y, 5, 5, CREAM)
    return draw


HELD = {"money": money, "battle_coin": battle_coin, "magic": magic, "resource_1": mochi, "resource_2": sake,
        "resource_3": crystal, "resource_4": dog, "lapis": lambda p: lapis(p, rgb("#2B55C8")), "exp": experience}
