"""A small orchestra. An instrument is a function of (pitch, seconds, force) that gives a note's samples.

Pitches are half tones with 69 for the A at 440 Hz; a force of 1 is a firm stroke. The samples are one row
for a note in the middle of the room, two for one that fills it. The same arguments always give the same
samples.
"""
import functools

import numpy as np

RATE = 44100
NOISE = np.random.default_rng(7).standard_normal(RATE * 8).astype(np.float32)


def hertz(pitch):
    return 440 * 2 ** ((pitch - 69) / 12)


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def noise(count, seed):
    return np.take(NOISE, np.arange(count) + int(seed * 7919) % len(NOISE), mode="wrap")


def shaped(samples, gain):
    """The samples through a filter; `gain` gives the (complex) gain of an array of frequencies."""
    size = 1 << int(len(samples) + 3000).bit_length()
    spectrum = np.fft.rfft(samples, size) * gain(np.fft.rfftfreq(size, 1 / RATE) + 1e-3)
    return np.fft.irfft(spectrum, size)[:len(samples)]


def band(low, high, steep=2):
    return lambda f: 1 / ((1 + (low / f) ** (2 * steep)) * (1 + (f / high) ** (2 * steep))) ** 0.5


def body(*peaks):
    """A wooden box: what goes straight out, and resonances of (frequency, width, strength)."""
    return lambda f: (1 + sum(a * 1j * f * w / (c * c - f * f + 1j * f * w) for c, w, a in peaks)) \
        / (1 + (90 / f) ** 4) ** 0.5


def faded(samples, attack=0.001, release=0.02):
    """Without a click at either end."""
    samples = np.array(samples)
    rise, fall = int(attack * RATE) + 1, min(int(release * RATE) + 1, samples.shape[-1])
    samples[..., :rise] *= np.linspace(0, 1, rise)[:samples.shape[-1]]
    samples[..., -fall:] *= np.linspace(1, 0, fall) ** 2
    return samples


# --- plucked strings

def string(pitch, seconds, ring, dull, pluck, tilt, force):
    """A wave runs round a loop as long as one period, and loses a little of its height at every turn.

    ring: seconds until it has died away; dull: how much faster its edges go; pluck: where it is plucked;
    tilt: how soft the plectrum is.
    """
    period = RATE / hertz(pitch)
    whole = int(period) - 2
    d = period - int(period) + 1  # the rest of the period: a cubic between four samples
    rest = np.array([-(d - 1) * (d - 2) * (d - 3) / 6, d * (d - 2) * (d - 3) / 2,
                     -d * (d - 1) * (d - 3) / 2, d * (d - 1) * (d - 2) / 6])
    turn = np.convolve(rest, [dull / 2, 1 - dull, dull / 2]) * 10 ** (-3 * period / (ring * RATE))
    wave = np.zeros(int(seconds * RATE) + whole + 6)
    k = np.arange(1, min(48, int(period * 0.42)) + 1)[:, None]
    start = np.arange(whole + 6)
    height = np.sin(np.pi * k * pluck) / k ** (tilt - 0.5 * force)
    wave[:whole + 6] = (height * np.sin(2 * np.pi * k * start / period + k * k * 0.7)).sum(0)
    wave[:whole + 6] /= np.sqrt((height ** 2).sum())
    at = whole + 6
    while at < len(wave):
        end = min(at + whole, len(wave))
        wave[at:end] = np.convolve(wave[at - whole - 5:end - whole], turn, "valid")
        at = end
    return wave[:int(seconds * RATE)]


def click(count, low, high, seconds, seed):
    t = np.arange(count) / RATE
    return shaped(noise(count, seed) * np.exp(-t / seconds), band(low, high))


def koto(pitch, seconds, force=1):
    length = max(1.0, 3.2 - (pitch - 50) * 0.035)
    ring = length * 1.5
    wave = string(pitch, length, ring, 0.04, 0.13, 1.15, force) \
        + 0.5 * string(pitch + 0.025, length, ring * 1.3, 0.1, 0.21, 1.5, force)
    wave += click(len(wave), 1200, 6000, 0.003, pitch) * 0.35 * force
    wave = shaped(wave, body((170, 60, 0.9), (310, 90, 1.2), (560, 160, 0.8), (1150, 400, 0.6),
                             (2900, 1100, 1.2), (5200, 2000, 0.8)))
    return faded(wave * 0.32, 0.001, 0.25)


def shamisen(pitch, seconds, force=1):
    wave = string(pitch, 1.1, 1.1, 0.12, 0.07, 0.95, force)
    wave = wave + 0.25 * np.tanh(4 * wave)  # the string buzzes on the neck
    count = len(wave)
    wave += click(count, 300, 1500, 0.012, pitch) * 1.1 * force + click(count, 2000, 7000, 0.003,
                                                                        pitch + 3) * 0.5
    wave = shaped(wave, body((260, 90, 0.8), (620, 170, 1.6), (1050, 260, 1.1), (2900, 900, 1.1),
                             (5600, 2200, 0.7)))
    return faded(wave * 0.25, 0.0008, 0.2)


def bass(pitch, seconds, force=1):
    length = min(max(seconds + 0.25, 0.4), 3)
    wave = string(pitch, length, 3.2, 0.35, 0.23, 1.9, force)
    t = np.arange(len(wave)) / RATE
    wave += 0.7 * np.sin(2 * np.pi * hertz(pitch) * t) * np.exp(-t * 1.6)
    return faded(shaped(wave, band(35, 1800, 1)) * 0.5, 0.004, 0.18)


# --- wind and bow

def sung(pitch, seconds, heights, vibrato, scoop, seed, glide=0):
    """Partials of a tone that a player holds: it slides in, and trembles after a while. By its end it has
    risen by `glide` half tones."""
    t = times(seconds)
    tremble = vibrato * np.clip((t - 0.25) * 2.5, 0,
                                1) * np.sin(2 * np.pi * (4.9 + seed % 3 * 0.15) * t + seed)
    cents = tremble - scoop * np.exp(-t * 32) + 100 * glide * t / seconds
    turn = np.exp(2j * np.pi * np.cumsum(hertz(pitch) * 2 ** (cents / 1200)) / RATE)
    wave, partial = np.zeros(len(t)), np.ones(len(t), complex)
    for k, height in enumerate(heights, 1):
        partial = partial * turn
        if hertz(pitch) * k < 15000:
            wave += height * partial.imag
    return t, wave


def swell(t, seconds, attack, release):
    """Up quickly, a little fuller in the middle, gone soon after the end."""
    shape = 0.82 + 0.18 * np.sin(np.pi * np.clip(t / max(seconds, 0.1), 0, 1))
    return shape * np.clip(t / attack, 0, 1) ** 0.8 * np.clip((t[-1] - t) / release, 0, 1) ** 1.5


def flute(pitch, seconds, force=1):
    t, wave = sung(pitch, seconds + 0.16, (1, 0.42 * force, 0.16 * force, 0.05, 0.025), 13, 45, pitch)
    f = hertz(pitch)
    air = shaped(noise(len(t), pitch), lambda x: 0.5 * band(f * 0.8, f * 2.6)(x) + 0.14 * band(2500, 7500)(x))
    wave += air * (0.10 + 0.5 * np.exp(-t * 28))
    return faded(wave * swell(t, seconds, 0.05, 0.15) * 0.30)


def fiddle(pitch, seconds, force=1):
    heights = [1 / k ** (1.35 - 0.2 * force) * (1.5 if k in (2, 3, 5) else 1) for k in range(1, 15)]
    t, wave = sung(pitch, seconds + 0.2, heights, 16, 30, pitch + 1)
    wave += shaped(noise(len(t), pitch), band(1500, 5000)) * 0.05
    wave = shaped(wave, body((290, 80, 0.8), (480, 120, 0.9), (1100, 400, 0.5), (2500, 900, 0.6)))
    return faded(wave * swell(t, seconds, 0.09, 0.2) * 0.17)


# --- what fills the room: each partial is a narrow band of noise, so that no two moments are alike

@functools.lru_cache(64)
def cloud(pitch, tilt, width, formants, top):
    size, f = 1 << 18, hertz(pitch)
    phases = np.random.default_rng(int(pitch * 10)).uniform(0, 2 * np.pi, (2, size // 2 + 1))
    height = np.zeros(size // 2 + 1)
    for k in range(1, int(min(top / f, 40)) + 1):
        centre, spread = f * k * size / RATE, max(f * k * width * size / RATE, 1.5)
        bins = np.arange(max(int(centre - 4 * spread), 1), min(int(centre + 4 * spread) + 2, len(height)))
        loud = 1 / k ** tilt * (sum(a / (1 + ((f * k - c) / w) ** 2) for c, w, a in formants) if formants
                                else 1)
        height[bins] += loud * np.exp(-0.5 * ((bins - centre) / spread) ** 2) / spread ** 0.5
    waves = np.fft.irfft(height * np.exp(1j * phases), size)
    return (waves / np.sqrt((waves ** 2).mean())).astype(np.float32)


def held(waves, pitch, seconds, attack, release):
    t = times(seconds + release)
    waves = np.take(waves, np.arange(len(t)) + int(pitch * 5003), axis=1, mode="wrap")
    return waves * np.clip(t / attack, 0, 1) ** 1.2 * np.clip((t[-1] - t) / release, 0, 1) ** 1.3


def pad(pitch, seconds, force=1):
    return held(cloud(pitch, 1.7, 0.006, (), 5000), pitch, seconds, min(0.7, seconds / 2 + 0.05), 0.9) * 0.105


def strings(pitch, seconds, force=1):
    return held(cloud(pitch, 1.15, 0.005, (), 9000), pitch, seconds, 0.08, 0.3) * 0.085


def choir(pitch, seconds, force=1):
    vowel = ((380, 160, 1), (850, 220, 0.5), (2600, 500, 0.12))
    return held(cloud(pitch, 0.5, 0.007, vowel, 5000), pitch, seconds, min(0.8, seconds / 2 + 0.05),
                1.1) * 0.11


def reeds(pitch, seconds, force=1):
    """A mouth organ: still, thin and high."""
    return held(cloud(pitch, 0.8, 0.0012, (), 9000), pitch, seconds, min(0.9, seconds / 2 + 0.05), 0.7) * 0.08


# --- bells: partials of (ratio, height, seconds until they have died away)

def struck(pitch, partials, force, tremble=0):
    length = min(max(s for _, _, s in partials), 5)
    t, f = times(length), hertz(pitch)
    wave = sum(a * force ** (0.3 * i) * np.sin(2 * np.pi * f * r * t + i) * np.exp(-6.9 * t / s)
               for i, (r, a, s) in enumerate(partials) if f * r < 16000)
    return wave * (1 + tremble * np.sin(2 * np.pi * 3.1 * t))


def bell(pitch, seconds, force=1):
    return faded(struck(pitch, ((1, 1, 1.9), (2.76, 0.4, 0.9), (5.4, 0.18, 0.4), (8.9, 0.08, 0.15)),
                        force) * 0.36,
                 0.0008, 0.1)


def musicbox(pitch, seconds, force=1):
    return faded(struck(pitch, ((1, 1, 1.5), (2.005, 0.25, 0.9), (3.01, 0.2, 0.6), (6.3, 0.12, 0.12)),
                        force) * 0.5,
                 0.0008, 0.1)


def temple(pitch, seconds, force=1):
    """The big bell of a shrine."""
    return faded(struck(pitch, ((0.5, 0.6, 9), (1, 1, 7), (1.19, 0.5, 5), (1.56, 0.35, 4), (2.02, 0.5, 3.2),
                                (2.67, 0.3, 2),
                                (3.4, 0.2, 1.2), (4.3, 0.16, 0.7)), force, 0.12) * 0.22, 0.002, 1.5)


# --- drums, tuned to the key of the piece

def skin(f, drop, ring, force, slap, low, high, seed):
    t = times(ring * 1.1)
    glide = f * t + f * drop / 40 * (1 - np.exp(-t * 40))
    wave = sum(a * np.sin(2 * np.pi * r * glide) * np.exp(-6.9 * t / (ring * s))
               for r, a, s in ((1, 1, 1), (1.59, 0.45, 0.6), (2.14, 0.25, 0.45), (2.65, 0.16, 0.3)))
    return faded(wave + click(len(t), low, high, slap, seed) * 0.9 * force, 0.0008, 0.05)


def taiko(pitch, seconds, force=1):
    return skin(hertz(pitch - 24), 0.9, 0.85, force, 0.011, 180, 2600, pitch) * 0.55


def shime(pitch, seconds, force=1):
    return skin(hertz(pitch), 0.25, 0.17, force, 0.007, 900, 7000, pitch) * 0.55


def wood(pitch, seconds, force=1):
    return faded(struck(pitch + 12, ((1, 1, 0.09), (2.57, 0.5, 0.05), (4.2, 0.25, 0.03)), force) * 0.8,
                 0.0006, 0.01)


def kane(pitch, seconds, force=1):
    """The small hand gong of a festival."""
    return faded(struck(pitch + 24, ((1, 1, 0.35), (1.48, 0.7, 0.28), (2.31, 0.6, 0.2), (3.17, 0.4, 0.12)),
                        force) * 0.28,
                 0.0006, 0.02)


def suzu(pitch, seconds, force=1):
    """A handful of little bells."""
    t = times(0.32)
    wave = sum(np.sin(2 * np.pi * f * t + i) * np.exp(-np.maximum(t - i * 0.011, 0) * 22) * (t > i * 0.011)
               for i, f in enumerate((5230, 6110, 6890, 7740, 8420)))
    return faded(wave + click(len(t), 5000, 12000, 0.03, pitch) * 0.8, 0.002, 0.05) * 0.13


def shaker(pitch, seconds, force=1):
    t = times(0.09)
    return faded(shaped(noise(len(t), pitch) * np.minimum(t * 120, 1) * np.exp(-t * 55),
                        band(4500, 11000)) * 0.5)


def gong(pitch, seconds, force=1):
    t = times(4)
    wave = sum(np.sin(2 * np.pi * hertz(pitch) * r * t + r * 9) * np.exp(-t * (0.9 + 0.25 * i))
               * np.minimum(t * 30 / (i + 1), 1)
               for i, r in enumerate((1, 1.31, 1.87, 2.43, 3.09, 3.86, 4.71, 6.02)))
    return faded(wave + click(len(t), 400, 5000, 0.6, pitch) * 0.7, 0.004, 0.8) * 0.11


# --- air, water and fire

def whoosh(pitch, seconds, force=1):
    """A gust that rises when the force is above 0 and falls when it is below."""
    t = times(seconds)
    part = t / seconds if force > 0 else 1 - t / seconds
    layers = [shaped(noise(len(t), pitch + i), band(f * 0.7, f * 1.5)) * np.exp(-((part * 3 - i) ** 2) * 1.5)
              for i, f in enumerate(hertz(pitch) * np.array([1, 1.9, 3.5, 6.5]))]
    return faded(sum(layers) * np.sin(np.pi * t / seconds) ** 1.5 * 0.5)


def rumble(pitch, seconds, force=1):
    t = times(seconds)
    return faded(shaped(noise(len(t), pitch), band(hertz(pitch) * 0.6,
                                                   hertz(pitch) * 1.6)) * np.exp(-3 * t / seconds) * force,
                 0.006, seconds / 3)


def crackle(pitch, seconds, force=1):
    """Fire, or a heap of coins: many small knocks."""
    t, dice = times(seconds), np.random.default_rng(int(pitch))
    knocks = np.zeros(len(t))
    knocks[dice.integers(0, len(t), int(seconds * 110
                                        * force))] = dice.uniform(0.2, 1, int(seconds * 110 * force)) ** 3
    ring = np.exp(-times(0.01) * 700) * noise(len(times(0.01)), pitch)
    return faded(shaped(np.convolve(knocks, ring)[:len(t)], band(hertz(pitch), hertz(pitch) * 8)) * 1.2, 0.01,
                 seconds / 2)


def drop(pitch, seconds, force=1):
    """A drop of water: a short tone that rises."""
    t = times(seconds)
    return faded(np.sin(2 * np.pi * hertz(pitch) * (t + 0.5 * force * t * t / seconds))
                 * np.exp(-6 * t / seconds) * 0.4, 0.002)


def slide(pitch, seconds, force=1):
    """A tone that glides an octave up for a force of 1, down for -1."""
    t = times(seconds)
    turns = np.cumsum(hertz(pitch) * 2 ** (force * t / seconds)) / RATE
    wave = np.sin(2 * np.pi * turns) + 0.3 * np.sin(4 * np.pi * turns) + 0.12 * np.sin(6 * np.pi * turns)
    return faded(wave * np.sin(np.pi * np.minimum(t / seconds + 0.12, 1)) * 0.25, 0.01, 0.03)


def voice(pitch, seconds, force=1):
    """Someone says "hey" or "oh", far away."""
    t, wave = sung(pitch, seconds, [1 / k for k in range(1, 24)], 20, 150 * force, pitch)
    wave = shaped(wave, lambda f: sum(a / (1 + ((f - c) / w) ** 2) for c, w, a in
                                      ((450 + pitch % 5 * 50, 90, 1), (1100 + pitch % 7 * 120, 120, 0.6),
                                       (2600, 250, 0.2))))
    return faded(wave * np.sin(np.pi * t / seconds) ** 0.6 * 0.4, 0.02, 0.05)


# --- the room

@functools.lru_cache(8)
def room(seconds, bright):
    """What comes back of a clap, left and right."""
    dice, t = np.random.default_rng(3), times(seconds * 1.1)
    back = dice.standard_normal((2, len(t)))
    result = np.zeros_like(back)
    for low, high, part in ((120, 500, 1.0), (500, 2000, 0.9), (2000, 4500, 0.65), (4500, 9000, 0.4)):
        tail = np.exp(-6.9 * t / (seconds * part)) * np.minimum(t * 60, 1)
        result += [shaped(row, band(low, high)) * tail
                   for row in back] * np.array(1 if high < 3000 else bright)
    for at, loud, side in ((0.011, 1, 0), (0.017, 0.9, 1), (0.023, 0.7, 1), (0.031, 0.6, 0), (0.043, 0.4, 0),
                           (0.049, 0.4, 1)):
        result[side, int(at * RATE)] += loud * 6
    return faded(result / np.sqrt((result ** 2).sum(1, keepdims=True)), 0.001, seconds * 0.2)


def echoing(samples, seconds, bright=0.6):
    """Only the room's answer to samples (two rows), as long as it lasts."""
    answer = room(seconds, bright)
    count = samples.shape[1] + answer.shape[1] - 1
    size = 1 << (count - 1).bit_length()
    return np.fft.irfft(np.fft.rfft(samples, size) * np.fft.rfft(answer, size), size)[:, :count]
