"""Heroes speak without words: a few syllables, each hero at a pitch and with a timbre of its own."""
import random

import numpy as np

from orchestra import RATE, faded, shaped, sung
from performance import levelled, save
from world import table

VOWELS = {"a": (850, 1250, 2800), "o": (500, 900, 2600), "e": (480, 2000, 2700), "u": (360, 800, 2400),
          "i": (320, 2400, 3100), "m": (260, 1000, 2200)}

# What is said: syllables of (vowel, beginning, length in seconds, half tones above the hero's own pitch, and
# by how many it glides).
MOODS = {
    "call": (("a", 0, 0.13, 0, 1), ("o", 0.15, 0.28, 4, -1)),
    "greet": (("o", 0, 0.15, 2, 0), ("a", 0.17, 0.13, 5, 0), ("e", 0.32, 0.34, 4, -3)),
    "set off": (("i", 0, 0.12, 0, 0), ("o", 0.15, 0.4, 5, 4)),
    "fond": (("m", 0, 0.22, 4, 1), ("u", 0.24, 0.2, 2, 0), ("u", 0.46, 0.4, 5, -3)),
    "hum": (("m", 0, 0.3, 0, 0), ("m", 0.32, 0.3, 4, 0), ("m", 0.64, 0.24, 2, 0), ("m", 0.9, 0.5, 5, -1)),
    "ask": (("e", 0, 0.14, 0, 0), ("o", 0.16, 0.32, 2, 5)),
    "wait": (("m", 0, 0.3, 2, -2), ("a", 0.34, 0.14, 0, 0), ("o", 0.5, 0.36, 2, -2)),
    "strike": (("a", 0, 0.24, 5, 3),),
    "great strike": (("o", 0, 0.16, 0, 2), ("a", 0.18, 0.5, 7, 3)),
    "ouch": (("u", 0, 0.2, 6, -5),),
    "faint": (("a", 0, 0.14, 5, -2), ("u", 0.16, 0.44, 2, -6)),
    "slip away": (("o", 0, 0.16, 3, 4),),
    "win": (("i", 0, 0.12, 4, 0), ("a", 0.14, 0.12, 4, 0), ("a", 0.3, 0.5, 9, -1)),
    "wonder": (("o", 0, 0.46, 2, 5),),
    "sigh": (("a", 0, 0.2, 2, -1), ("u", 0.22, 0.5, 0, -4)),
    "thank": (("a", 0, 0.12, 2, 0), ("i", 0.14, 0.12, 4, 0), ("a", 0.27, 0.12, 2, 0),
              ("o", 0.41, 0.34, 4, -2)),
    "laugh": (("a", 0, 0.1, 6, -1), ("a", 0.15, 0.1, 5, -1), ("a", 0.3, 0.1, 3, -1), ("a", 0.45, 0.2, 2, -2)),
    "farewell": (("a", 0, 0.2, 4, 0), ("o", 0.22, 0.18, 2, 0), ("a", 0.42, 0.6, 0, -2)),
}

LINES = {
    "call": (10030001, 10100002, 10150001, 10200001, 10220002, 10230001),
    "greet": (10030020, 10040001, 10180002, 10110003, 10100006),
    "set off": (10020001, 10090001, 10200002, 10060001),
    "fond": (10030004, 10030006, 10030014, 10030016, 10160003),
    "hum": (10030010, 10030012, 10030015),
    "ask": (10030002, 10030011, 10030021, 10220001),
    "wait": (10010001, 10030013),
    "strike": (10080001, 10080002, 10060005),
    "great strike": (10080003, 10080004, 10080005, 10080006),
    "ouch": (10060006, 10100004),
    "faint": (10060007, 10100005, 10150002),
    "slip away": (10060009,),
    "win": (10060010, 10100001, 10130003, 10140002, 10230002, 10240001),
    "wonder": (10030005, 10130001, 10140001, 10160002, 10180001, 10060011),
    "sigh": (10100003, 10160007, 10170002, 10190001),
    "thank": (10030007, 10160001, 10160004, 10160005, 10170001),
    "laugh": (10030003, 10030008, 10130002, 10160006, 10240002),
    "farewell": (10190002,),
}

# An id that the first screens still ask for, and the heroes of the prologue.
OTHERS = {"10010103": "10125002", "10123001": "10333001", "10621001": "10633001", "10721002": "10723001"}


def syllable(throat, vowel, seconds, pitch, glide):
    tilt = 1.5 if vowel == "m" else 1.1
    t, wave = sung(pitch, seconds + 0.05, [1 / k ** tilt for k in range(1, 26)], 14, 60, 1, glide)
    peaks = [(f * throat, 70 + f * 0.07, a) for f, a in zip(VOWELS[vowel], (1, 0.55, 0.22))]
    wave = shaped(wave, lambda f: sum(a / (1 + ((f - c) / w) ** 2) for c, w,
                                      a in peaks) / (1 + (90 / f) ** 4))
    loud = np.clip(t / 0.035, 0, 1) * np.clip((t[-1] - t) / 0.09, 0, 1) ** 1.3
    return faded(wave / np.abs(wave).max() * loud, 0.004, 0.02)


def speak(voice, mood, line):
    dice = random.Random(line)  # two lines of one mood differ a little
    pace, lift = dice.uniform(0.9, 1.15), dice.choice((0, 0, 1, 2))
    parts = [(int(at * pace * RATE), syllable(voice["throat"], vowel, seconds * pace,
                                              voice["pitch"] + step + lift, glide))
             for vowel, at, seconds, step, glide in MOODS[mood]]
    samples = np.zeros((1, max(at + len(sound) for at, sound in parts)))
    for at, sound in parts:
        samples[0, at:at + len(sound)] += sound
    return samples


def jobs():
    found = {}
    for i, hero in enumerate(table("heroes")):
        woman = hero["gender"] == 2
        found[str(hero["card_id"])] = {"pitch": (61 if woman else 49) + i * 5 % 8,
                                       "throat": round((1.08 if woman else 0.92) + i // 8 * 0.08, 2)}
    return found | {other: found[hero] for other, hero in OTHERS.items()}


def make(out, hero, voice):
    for mood, lines in LINES.items():
        for line in lines:
            save(out / f"bundles/Voice-{hero}/_{line}.ogg", levelled(speak(voice, mood, line), -20, 1, 0.7),
                 0.1)
