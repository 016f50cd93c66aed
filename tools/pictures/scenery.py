"""Skies, land and buildings for pictures of places, on 1024 × 576 where they fill the picture."""
import math
import random

import cairo

from palette import dark, mix, rgb
from shapes import canvas, glow

WIDE, HIGH = 1024, 576
NIGHT = rgb("#141B2E")


def gradient(c, stops, height=HIGH):
    paint = cairo.LinearGradient(0, 0, 0, height)
    for at, color in stops:
        paint.add_color_stop_rgb(at, *rgb(color))
    c.set_source(paint)
    c.paint()


def stars(c, count, below, seed):
    dice = random.Random(seed)
    for _ in range(count):
        x, y = dice.uniform(0, WIDE), dice.uniform(0, below) ** 1.15 % below
        size = dice.choice((0.7, 0.9, 1.2, 1.6))
        c.set_source_rgba(1, 0.97, 0.88, dice.uniform(0.35, 0.95) * (1 - y / below * 0.7))
        c.arc(x, y, size, 0, 2 * math.pi)
        c.fill()


PALE_MOON, RED_MOON = (("#FFE9C0", "#FFFBEC", "#FBDFA6", "#E9C384"), ("#FF8A5C", "#FFC08A", "#E8503A", "#A82E30"))


def moon(c, x, y, radius, tones=PALE_MOON):
    shine, high, low, spots = (rgb(tone) for tone in tones)
    glow(c, x, y, radius * 3.2, shine, 0.42)
    paint = cairo.RadialGradient(x - radius * 0.3, y - radius * 0.3, radius * 0.1, x, y, radius)
    paint.add_color_stop_rgb(0, *high)
    paint.add_color_stop_rgb(1, *low)
    c.set_source(paint)
    c.arc(x, y, radius, 0, 2 * math.pi)
    c.fill()
    for dx, dy, r in ((-0.35, -0.1, 0.2), (0.2, 0.3, 0.26), (0.32, -0.38, 0.13), (-0.15, 0.52, 0.11)):
        c.set_source_rgba(*spots, 0.35)
        c.arc(x + dx * radius, y + dy * radius, r * radius, 0, 2 * math.pi)
        c.fill()


def ridge(c, base, height, color, seed, roughness=0.5):
    """Mountains, darker below."""
    dice = random.Random(seed)
    heights = [dice.random(), dice.random()]
    spread = 1.0
    while len(heights) < 129:
        heights = [value for i in range(len(heights) - 1)
                   for value in (heights[i], (heights[i] + heights[i + 1]) / 2 + dice.uniform(-spread, spread)
                                 / 2)
                   ] + [heights[-1]]
        spread *= roughness
    low, high = min(heights), max(heights)
    c.move_to(0, HIGH)
    for i, value in enumerate(heights):
        c.line_to(i * WIDE / 128, base - height * (value - low) / (high - low))
    c.line_to(WIDE, HIGH)
    c.close_path()
    paint = cairo.LinearGradient(0, base - height, 0, base + 60)
    paint.add_color_stop_rgb(0, *rgb(color))
    paint.add_color_stop_rgb(1, *mix(rgb(color), NIGHT, 0.35))
    c.set_source(paint)
    c.fill()


def hill(c, left, bend, right, top, high, low):
    """Ground in front, between two colours."""
    c.move_to(0, HIGH)
    c.line_to(0, left)
    c.curve_to(*bend, WIDE, right)
    c.line_to(WIDE, HIGH)
    c.close_path()
    paint = cairo.LinearGradient(0, top, 0, HIGH)
    paint.add_color_stop_rgb(0, *rgb(high))
    paint.add_color_stop_rgb(1, *rgb(low))
    c.set_source(paint)
    c.fill()


def roof(c, x, y, width, height):
    """One curved roof, its eaves turned up."""
    c.move_to(x - width / 2 - 8, y - 5)
    c.curve_to(x - width / 2 + 10, y, x - width * 0.22, y - height * 0.55, x - width * 0.16, y - height)
    c.line_to(x + width * 0.16, y - height)
    c.curve_to(x + width * 0.22, y - height * 0.55, x + width / 2 - 10, y, x + width / 2 + 8, y - 5)
    c.curve_to(x + width / 2 - 10, y + 5, x - width / 2 + 10, y + 5, x - width / 2 - 8, y - 5)
    c.fill()


def pagoda(c, x, ground, width, storeys, color, lit):
    y = ground
    for storey in range(storeys):
        wide = width * (1 - 0.15 * storey)
        wall = wide * 0.24
        c.set_source_rgb(*color)
        c.rectangle(x - wide * 0.33, y - wall, wide * 0.66, wall + 2)
        c.fill()
        for window in (-0.2, 0, 0.2):
            c.set_source_rgba(*lit, 0.95)
            c.rectangle(x + window * wide - wide * 0.045, y - wall * 0.72, wide * 0.09, wall * 0.46)
            c.fill()
        c.set_source_rgb(*dark(color, 0.25))
        roof(c, x, y - wall, wide, wide * 0.2)
        y -= wall + wide * 0.15
    c.set_source_rgb(*dark(color, 0.25))
    c.rectangle(x - 1.5, y - width * 0.3, 3, width * 0.34)
    c.fill()
    for ring in range(4):
        c.rectangle(x - 5 + ring * 0.8, y - width * 0.07 - ring * width * 0.05, 10 - ring * 1.6, 2)
        c.fill()


def cloud(width, height, seed):
    surface, c = canvas(width, height)
    dice = random.Random(seed)
    for _ in range(46):
        x = dice.gauss(width / 2, width / 6)
        reach = max(0.15, 1 - abs(x - width / 2) / (width * 0.42))
        radius = dice.uniform(0.25, 0.6) * height * 0.5 * reach
        c.save()
        c.translate(x, height * 0.55 - radius * 0.15)
        c.scale(2.4, 0.75)
        paint = cairo.RadialGradient(0, 0, 0, 0, 0, radius)
        paint.add_color_stop_rgba(0, 1, 0.83, 0.78, 0.2)
        paint.add_color_stop_rgba(1, 1, 0.83, 0.78, 0)
        c.set_source(paint)
        c.arc(0, 0, radius, 0, 2 * math.pi)
        c.fill()
        c.restore()
    return surface


def town(c, ground, seed, color, lit):
    """Low houses with lit windows."""
    dice = random.Random(seed)
    x = -10
    while x < WIDE + 20:
        width = dice.uniform(44, 86)
        wall = dice.uniform(14, 26)
        c.set_source_rgb(*color)
        c.rectangle(x + width * 0.12, ground - wall, width * 0.76, wall + 30)
        c.fill()
        for window in range(dice.choice((1, 2, 2))):
            c.set_source_rgba(*lit, dice.choice((0.9, 0.9, 0.35)))
            c.rectangle(x + width * (0.28 + 0.3 * window), ground - wall * 0.75, 7, 8)
            c.fill()
        c.set_source_rgb(*dark(color, 0.2))
        roof(c, x + width / 2, ground - wall, width, width * 0.26)
        x += width * dice.uniform(0.8, 1.15)


def blossoms(c, x, y, reach, seed, tone=rgb("#FFC9DA")):
    """A cloud of cherry blossoms, or of leaves in another tone."""
    dice = random.Random(seed)
    for shade in (0.34, 0.16, 0):
        for _ in range(34):
            angle, far = dice.uniform(0, 2 * math.pi), dice.uniform(0, 1) ** 0.6 * reach
            color = dark(tone, shade)
            c.set_source_rgb(*color)
            c.arc(x + math.cos(angle) * far, y + math.sin(angle) * far * 0.62 - (0.34 - shade) * reach * 0.5,
                  reach * dice.uniform(0.16, 0.3), 0, 2 * math.pi)
            c.fill()
