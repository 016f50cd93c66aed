#!/usr/bin/python3
"""Makes music, effects and voices.

The files are Ogg Vorbis whatever their names say: the client asks for "….wav" and looks at the content.
"""
import subprocess
import tempfile
import wave

import numpy as np

RATE = 44100
rng = np.random.default_rng(1)


def seconds(length):
    return np.arange(int(length * RATE)) / RATE


def pitch(step):
    """Half tones above the A below middle C."""
    return 220 * 2 ** (step / 12)


# --- instruments: each gives the samples of one note

def koto(step, length=1.6):
    t, f = seconds(length), pitch(step)
    tone = sum(np.sin(2 * np.pi * f * k * (1 + 0.0004 * k * k) * t) * np.exp(-t * (2 + 1.3 * k)) / k**1.1
               for k in range(1, 9))
    return tone * np.minimum(t * 400, 1)


def flute(step, length):
    t, f = seconds(length + 0.25), pitch(step)
    phase = 2 * np.pi * f * t + 0.12 * np.sin(2 * np.pi * 5 * t) * np.minimum(t * 2, 1) * 4
    tone = np.sin(phase) + 0.25 * np.sin(2 * phase) + 0.08 * np.sin(3 * phase)
    breath = np.convolve(rng.standard_normal(len(t)), np.ones(12) / 12, "same") * 0.12
    return (tone + breath) * np.minimum(t * 14, 1) * np.clip((length + 0.25 - t) * 5, 0, 1) * 0.6


def strings(step, length):
    t, f = seconds(length + 0.8), pitch(step)
    tone = sum(np.sin(2 * np.pi * f * k * detune * t + k) / k**1.6
               for k in range(1, 6) for detune in (0.997, 1, 1.0035))
    return tone * np.minimum(t * 1.8, 1) * np.clip((length + 0.8 - t) * 1.3, 0, 1) * 0.25


def drum(step=0, length=0.7):
    t = seconds(length)
    body = np.sin(2 * np.pi * (62 * t - 9 * np.exp(-t * 26))) * np.exp(-t * 7)
    return body * 1.5 + rng.standard_normal(len(t)) * np.exp(-t * 90) * 0.35


def shaker(step=0, length=0.09):
    t = seconds(length)
    noise = np.diff(rng.standard_normal(len(t) + 1))
    return noise * np.exp(-t * 55) * 0.16


def bell(step, length=1.2):
    t, f = seconds(length), pitch(step)
    return np.sin(2 * np.pi * f * t + 1.6 * np.exp(-t * 6) * np.sin(2 * np.pi * f * 2.76 * t)) * np.exp(-t * 4.5)


# --- music

def track(out, name, goto, intro_beats, loop_beats, parts):
    """`goto` is the track's loop point at 48 kHz; the intro fills the time before it.

    A part is (instrument, loudness, beats a step, notes). "." holds or rests; notes are half tones, "+" joins
    them. What still sounds at the end of the loop sounds on at its beginning, so the loop has no seam; the
    intro is the loop's end, growing out of silence.
    """
    intro = goto - int(np.ceil(goto / 48000 * 3900))
    beat = intro / intro_beats if intro_beats else RATE * 0.72
    ring = np.zeros(round(beat * loop_beats))
    for instrument, loudness, step, notes in parts:
        notes = notes.split()
        for i in range(round(loop_beats / step)):
            note = notes[i % len(notes)]
            if note == ".":
                continue
            hold = 1
            while notes[(i + hold) % len(notes)] == "." and hold < 16:
                hold += 1
            for one in note.split("+"):
                sound = instrument(int(one), hold * step * beat / RATE) if instrument in (flute, strings) \
                    else instrument(int(one))
                places = (round(i * step * beat) + np.arange(len(sound))) % len(ring)
                np.add.at(ring, places, sound * loudness)
    # A little room: the same ring again, later and softer.
    ring = ring + 0.22 * np.roll(ring, int(0.11 * RATE)) + 0.13 * np.roll(ring, int(0.23 * RATE))
    start = ring[len(ring) - intro:] * np.linspace(0, 1, intro) ** 0.5 if intro else ring[:0]
    save(out, f"Bgm-{name}/{name}", np.concatenate([start, ring]), 0.8, quality=0)


def save(out, name, samples, peak, quality=2, ending="wav"):
    samples = np.tanh(samples / np.abs(samples).max() * 1.3)
    samples *= peak / np.abs(samples).max()
    path = out / f"bundles/{name}.{ending}"
    path.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as plain:
        with wave.open(plain.name, "wb") as file:
            file.setparams((1, 2, RATE, 0, "NONE", ""))
            file.writeframes((samples * 32767).astype("<i2").tobytes())
        subprocess.run(["oggenc", "-Q", "-s", "1", "-q", str(quality), "-o", path, plain.name], check=True)


TRACKS = {
    # Main theme: calm, on the scale of a koto.
    "bgm_001": (109486, 4, 32, [
        (koto, 0.55, 0.5, "12 . 15 17 19 . 17 15 12 . 10 12 7 . . . 8 . 12 15 17 . 15 12 10 . 7 10 12 . . . "
                          "12 . 15 17 19 . 22 19 24 . 22 19 17 . . . 20 . 19 17 15 . 12 15 10 . 7 10 12 . . ."),
        (koto, 0.3, 0.5, "0 7 12 7 0 7 12 7 -2 5 10 5 -2 5 10 5 -4 3 8 3 -4 3 8 3 -2 5 10 5 0 7 12 7"),
        (strings, 0.3, 4, "0+7+15 -2+5+14 -4+3+12 -2+5+10"),
        (drum, 0.35, 2, "0 . . 0"),
    ]),
    # Map: walking on.
    "bgm_007": (340228, 16, 32, [
        (flute, 0.5, 0.5, "12 . . 15 17 . 19 . 20 . . 19 15 . . . 14 . . 17 14 . 10 . 12 . . 10 7 . . . "
                          "8 . . 12 15 . 17 . 19 . . 22 24 . . . 22 . . 19 17 . 14 . 12 . . . . . . ."),
        (koto, 0.35, 0.5, "0 12 7 12 0 12 7 12 -4 8 3 8 -4 8 3 8 -2 10 5 10 -2 10 5 10 0 12 7 12 0 12 7 12 "
                          "-4 8 3 8 -4 8 3 8 3 15 10 15 3 15 10 15 -2 10 5 10 -2 10 5 10 0 12 7 12 0 12 7 12"),
        (strings, 0.22, 4, "0+3+7 -4+0+3 -2+2+5 0+3+7 -4+0+3 3+7+10 -2+2+5 0+3+7"),
        (drum, 0.4, 1, "0 . 0 ."),
        (shaker, 1, 0.5, ". 0 . 0 . 0 0 0"),
    ]),
    # Battle: drums in front.
    "bgm_003": (548214, 24, 48, [
        (drum, 0.75, 0.5, "0 . . 0 . . 0 . 0 . . 0 . 0 0 0"),
        (shaker, 1.5, 0.25, "0 0 0 0 0 . 0 0"),
        (koto, 0.5, 0.25, "0 0 . 0 3 . 0 . 5 . 3 . 0 . -2 . 0 0 . 0 7 . 5 . 3 . 5 . 3 . 1 ."),
        (strings, 0.4, 2, "0+7+12 . 1+8+13 0+7+12 -2+5+10 . -4+3+8 -5+2+7"),
        (flute, 0.45, 0.5, "24 . . . 25 . 24 . 20 . . . 19 . . . 17 . 19 . 20 . 24 . 19 . . . . . . ."),
    ]),
    # Title: nearly no intro, wide and slow.
    "bgm_014": (2839, 0, 32, [
        (strings, 0.4, 4, "0+7+16 -3+4+12 -7+5+9 -5+2+11 0+7+16 -3+4+12 -7+5+12 -5+7+14"),
        (koto, 0.4, 0.5, "12 16 19 24 28 . . . 9 12 16 21 24 . . . 5 9 12 17 21 . . . 7 11 14 19 23 . . ."),
        (flute, 0.4, 1, "28 . . 26 24 . . . 21 . . 24 23 . 19 . 24 . . 26 28 . . . 29 . 28 26 26 . . ."),
    ]),
}


# --- effects

def after(*notes):
    """Notes one after the other: (seconds from the beginning, loudness, samples)."""
    result = np.zeros(max(int(at * RATE) + len(sound) for at, _, sound in notes))
    for at, loudness, sound in notes:
        result[int(at * RATE):int(at * RATE) + len(sound)] += sound * loudness
    return result * np.minimum(np.arange(len(result), 0, -1) / 400, 1)


def whoosh(length, rising):
    t = seconds(length)
    noise = rng.standard_normal(len(t))
    smooth = np.convolve(noise, np.ones(24) / 24, "same")
    part = t / length if rising else 1 - t / length
    return (smooth * (1 - part) + noise * 0.25 * part) * np.sin(np.pi * t / length) ** 2


def effects(out):
    for name, samples in {
        "_10380002": after((0, 1, bell(24, 0.3)), (0.06, 1, bell(31, 0.5))),       # decide
        "_10170001": after((0, 1, koto(12, 0.25)), (0.07, 1, koto(5, 0.4))),       # cancel
        "_10670001": after((0, 1, koto(24, 0.2)), (0, 0.5, shaker())),             # tap a tab
        "_10740001": after((0, 1, bell(36, 0.12))),                                # count up or down
        "_10570001": after((0, 1, whoosh(0.3, True)), (0.1, 0.2, koto(19, 0.3))),  # the menu opens or closes
        "_10170002": after((0, 1, bell(19, 0.4)), (0.05, 0.8, bell(26, 0.5))),     # choose for a birth
        "_10170003": after(*[(i * 0.07, 1, bell(n, 0.9)) for i, n in enumerate((12, 19, 24, 31))]),  # and begin it
        "_10130001": after(*[(i * 0.09, 1, koto(n, 1)) for i, n in enumerate((12, 16, 19, 24, 28))]),  # a success
    }.items():
        save(out, f"SystemSE/{name}", samples, 0.6)


def voices(out):
    """Heroes speak in tones."""
    for name, samples in {
        "_10020001": after(*[(at, 1, flute(n, length)) for at, n, length in ((0, 19, 0.12), (0.2, 24, 0.12), (0.4, 31, 0.45))],
                           (0.4, 0.5, bell(36, 0.9))),                                        # "Let's go!"
        "_10010001": after(*[(at, 1, flute(n, length)) for at, n, length in
                             ((0, 24, 0.25), (0.35, 22, 0.12), (0.52, 19, 0.3), (0.95, 17, 0.12), (1.12, 19, 0.6))],
                           *[(at, 0.35, koto(n)) for at, n in ((0, 12), (0.52, 7), (1.12, 0))]),  # "Wait a moment."
    }.items():
        save(out, f"Voice-10125002/{name}", samples, 0.5, ending="ogg")


def jobs():
    return dict.fromkeys(["effects", "voices", *TRACKS])


def make(out, name, _):
    if name in TRACKS:
        track(out, name, *TRACKS[name])
    else:
        {"effects": effects, "voices": voices}[name](out)
