"""Streamers in the shape of carps, as they fly in early summer."""
from palette import INK, WHITE, dark, light, rgb


def carp(p, x, y, size, tone):
    """Its mouth is at x, y; it flies to the right."""
    s = size / 100
    p.shape([[x, y - 16 * s], (x + 30 * s, y - 21 * s), (x + 66 * s, y - 9 * s), [x + 100 * s, y - 26 * s],
             (x + 88 * s, y), [x + 100 * s, y + 18 * s], (x + 66 * s, y + 9 * s), (x + 30 * s, y + 18 * s),
             [x, y + 14 * s]], tone, line=max(1.2, 3 * s))
    p.oval(x + 2 * s, y - s, 5 * s, 14 * s, light(tone, 0.6))
    p.oval(x + 17 * s, y - 6 * s, 7 * s, 7 * s, WHITE)
    p.oval(x + 18 * s, y - 6 * s, 3.4 * s, 3.4 * s, INK)
    for i in range(3):
        at = x + (34 + i * 13) * s
        p.line([(at, y - 13 * s), (at + 7 * s, y), (at, y + 11 * s)], light(tone, 0.45), 2.4 * s)


def pole(p, x, foot, high, size):
    """With a family of three."""
    p.line([(x, foot), (x, foot - high)], dark(rgb("#9A6A3A"), 0.1), size * 0.07)
    p.oval(x, foot - high, size * 0.07, size * 0.07, rgb("#F2C14E"))
    for i, (tone, part) in enumerate((("#3A4070", 1), ("#D9483B", 0.88), ("#3F8FC8", 0.7))):
        carp(p, x + size * 0.04, foot - high + size * (0.3 + i * 0.42), size * part, rgb(tone))
