"""Plays what score.py tells with the instruments of orchestra.py, and writes Ogg Vorbis.

The files are Ogg Vorbis whatever their names say: the client asks for "….wav" and looks at the content.
"""
import ctypes
import functools
import math
import re

import numpy as np

import orchestra
from orchestra import RATE
from score import SCALES

DRUMS = {"taiko", "shime", "wood", "kane", "suzu", "shaker", "gong"}
SENDS = {"bass": 0.25, "taiko": 0.6, "shaker": 0.5, "pad": 0.8}  # how much goes into the room
STROKES = {"X": 1.15, "x": 0.85, "o": 0.45}
instrument = functools.lru_cache(4000)(lambda name, pitch, seconds,
                                       force: getattr(orchestra, name)(pitch, seconds, force))


# --- reading: notes are (beat, beats, sign)

def read(text, beats):
    notes = []
    for number, bar in enumerate(text.split("|")):
        signs = bar.split()
        for i, sign in enumerate(signs):
            step = beats / len(signs)
            if sign == "-":
                notes[-1][1] += step
            elif sign != ".":
                notes.append([number * beats + i * step, step, sign])
    return notes


def step_to_pitch(sign, key, scale):
    accidental, step, octaves = re.fullmatch(r"([#b]?)([1-7])([',]*)", sign).groups()
    return key + scale[int(step) - 1] + {"#": 1, "b": -1, "": 0}[accidental] \
        + 12 * (octaves.count("'") - octaves.count(","))


def chord(sign, key, scale):
    """The notes of a chord, from a root near the key upwards."""
    flat, step, kind = re.fullmatch(r"(b?)([1-7])(.*)", sign).groups()
    root = int(step) - 1
    steps = {"": (0, 2, 4), "o": (0, 4), "s": (0, 1, 4)}.get(kind)
    if flat or kind == "M":
        first = scale[root] - bool(flat)
        notes = [first, first + 4, first + 7]
    else:
        notes = [scale[(root + s) % 7] + 12 * ((root + s) // 7) for s in steps]
    return [key + note - 12 * (notes[0] > 6) for note in notes]


def ornamented(notes):
    """Long notes turn once round their upper neighbour before they end."""
    steps = sorted({sign for _, _, sign in notes}, key=lambda sign: (sign.count("'"), sign.strip("#b'"),
                                                                     sign))
    for beat, beats, sign in notes:
        above = steps[min(steps.index(sign) + 1, len(steps) - 1)]
        if beats < 2 or above == sign or "#" in sign + above:
            yield beat, beats, sign
        else:
            yield beat, beats - 1, sign
            yield beat + beats - 1, 0.5, above
            yield beat + beats - 0.5, 0.5, sign


# --- playing

def notes_of(track):
    """All notes of the loop: (beat, beats, part number, pitch, force)."""
    beats, scale, start = track.get("beats", 4), SCALES[track["scale"]], 0
    for name in track["form"].split():
        section = {**track[name.rstrip("'")], **track.get(name, {})}
        chords = read(section["chords"], beats)
        length = beats * (section["chords"].count("|") + 1)
        for number, (player, _, _, octave, plays, where, *_) in enumerate(track["parts"]):
            if where and name not in where.split():
                continue
            key = track["key"] + 12 * octave
            if plays in section:
                tune = read(section[plays], beats)
                tune = [(b, n, [step_to_pitch(s, key, scale)]) for b, n,
                        s in (ornamented(tune) if "'" in name else tune)]
            elif plays == "chord":  # close together, whatever the root
                tune = [(b, n, [key - 5 + (p - key + 5) % 12 for p in chord(s, key, scale)]) for b, n,
                        s in chords]
            else:
                pattern = [bar.strip() for bar in plays.split("|")]
                bars = length // beats
                tune = []
                for b, n, sign in read(" | ".join((pattern * bars)[:bars]), beats):
                    if player in DRUMS:
                        tune.append((b, n, [54 + (key - 54) % 12 + 12 * octave, STROKES[sign]]))
                        continue
                    under = next(s for at, lasts, s in reversed(chords) if at <= b + 1e-6)
                    tones = chord(under, key, scale)
                    tune.append((b, n, [tones["abcdefg".index(c) % len(tones)] + 12
                                        * ("abcdefg".index(c) // len(tones))
                                        for c in sign]))
            for b, n, pitches in tune:
                accent = 1 if b % beats == 0 else 0.9 if b % 1 == 0 else 0.76
                if player in DRUMS:
                    yield start + b, n, number, pitches[0], pitches[1]
                    continue
                for i, pitch in enumerate(pitches):
                    yield start + b + i * 0.03 * (plays != "chord"), n, number, pitch, accent
        start += length


def play(notes, parts, beat, swing):
    """What is heard of the notes, until the last has died away."""
    dice = np.random.default_rng(5)
    end = int((max(b + n for b, n, *_ in notes) * beat + 8) * RATE)
    dry, sent = np.zeros((2, end)), np.zeros((2, end))
    for at, beats, number, pitch, force in notes:
        player, decibels, place, *_ = parts[number]
        late = swing if 0.4 < at % 1 < 0.6 else 0
        first = max(int(((at + late) * beat + dice.normal(0, 0.002 if player in DRUMS else 0.004)) * RATE), 0)
        sound = instrument(player, pitch, round(beats * beat, 2), round(force, 2)) * (0.35 + 0.65 * force)
        loud = 10 ** (decibels / 20) * dice.uniform(0.93, 1.04)
        angle = (place + 1) * math.pi / 4
        both = sound * loud if sound.ndim == 2 else np.outer((math.cos(angle), math.sin(angle)),
                                                             sound * loud * 1.41)
        dry[:, first:first + both.shape[1]] += both
        sent[:, first:first + both.shape[1]] += both * SENDS.get(player, 1)
    return dry, sent


def perform(track):
    """The samples of a track, and where its loop begins."""
    goto = track["goto"] - math.ceil(track["goto"] / 48000 * 3900)
    beat = goto / RATE / track["intro"] if "intro" in track else 60 / track["tempo"]
    notes = list(notes_of(track))
    bars = sum(track[name.rstrip("'")]["chords"].count("|") + 1 for name in track["form"].split())
    beats = bars * track.get("beats", 4)
    count = round(beats * beat * RATE)

    def heard(some):
        dry, sent = play(some, track["parts"], beat, track.get("swing", 0))
        wet = orchestra.echoing(sent, track.get("room", 1.5))
        wet[:, :dry.shape[1]] = wet[:, :dry.shape[1]] * 0.2 + dry
        wet[:, dry.shape[1]:] *= 0.2
        return wet

    # What still sounds at the end of the loop sounds on at its beginning.
    whole = heard(notes)
    loop = whole[:, :count].copy()
    for at in range(count, whole.shape[1], count):
        rest = whole[:, at:at + count]
        loop[:, :rest.shape[1]] += rest
    intro = loop[:, count - goto:] if goto else loop[:, :0]
    if "intro" in track:
        first = beats - track["intro"]
        entered = [(at - first, *note) for at, *note in notes if at >= first - 0.01
                   and at >= beats - (track["parts"][note[1]][6:] or [track["intro"]])[0] - 0.01]
        join = np.clip((np.arange(goto) - goto) / (0.4 * RATE) + 1, 0, 1)
        alone = heard(entered)[:, :goto]
        # Few play here, so each plays louder, and yields to those who join.
        quiet = loudness(loop)[0] - 2 - loudness(alone[:, :max(goto // 2, 1)])[0]
        alone *= 10 ** (max(quiet, 0) / 20 * np.clip(2 - np.arange(goto) * 2 / goto, 0, 1))
        intro = alone * (1 - join) + intro * join
    elif goto:
        intro = intro * np.linspace(0, 1, goto)
    return np.concatenate([intro, loop], axis=1), goto


# --- loudness

def weighted(samples):
    """As loud as ears find it (ITU-R BS.1770)."""
    def stage(z, b, a):
        return (b[0] + b[1] * z + b[2] * z * z) / (1 + a[0] * z + a[1] * z * z)
    size = 1 << (samples.shape[1] + 4000).bit_length()
    z = np.exp(-2j * np.pi * np.arange(size // 2 + 1) / size)
    gain = stage(z, (1.5308412, -2.6509800, 1.1690790),
                 (-1.6636551, 0.7125954)) * stage(z, (1, -2, 1), (-1.9891697, 0.9891990))
    return np.fft.irfft(np.fft.rfft(samples, size) * gain, size)[:, :samples.shape[1]]


def loudness(samples, window=0.4):
    """Of the whole, leaving out pauses; and of the loudest moment."""
    power = np.concatenate([[0], np.cumsum((weighted(samples) ** 2).sum(0))])
    size = min(int(window * RATE), samples.shape[1])
    blocks = (power[size::size // 4] - power[:-size:size // 4][:len(power[size::size // 4])]) / size + 1e-12
    loud = blocks[blocks > 10 ** -6.93]
    loud = loud[loud > loud.mean() / 10] if len(loud) else blocks
    return 10 * np.log10(loud.mean()) - 0.691, 10 * np.log10(blocks.max()) - 0.691


def levelled(samples, target, moment, top=0.8):
    """As loud as asked for; peaks are bent, not cut."""
    for _ in range(3):
        samples = samples * 10 ** ((target - loudness(samples, 0.1 if moment else 0.4)[moment]) / 20)
        size, knee = np.abs(samples), top * 0.65
        over = np.maximum(size - knee, 0) / (top - knee)
        samples = np.where(size > knee, np.sign(samples) * (knee + (top - knee) * np.tanh(over)), samples)
    return samples


# --- files

class Info(ctypes.Structure):
    _fields_ = [("frames", ctypes.c_int64)] + [(name, ctypes.c_int) for name in
                                               ("samplerate", "channels", "format", "sections", "seekable")]


def save(path, samples, quality):
    path.parent.mkdir(parents=True, exist_ok=True)
    library = ctypes.CDLL("libsndfile.so.1")
    library.sf_open.restype = ctypes.c_void_p
    info = Info(0, RATE, len(samples), 0x200060)
    file = ctypes.c_void_p(library.sf_open(str(path).encode(), 0x20, ctypes.byref(info)))
    if not file:
        raise OSError(f"{path} cannot be written")
    library.sf_command(file, 0x1300, ctypes.byref(ctypes.c_double(quality)), 8)
    data = np.ascontiguousarray(samples.T, np.float32)
    for at in range(0, len(data), 4096):
        part = data[at:at + 4096]
        library.sf_writef_float(file, part.ctypes.data_as(ctypes.c_void_p), ctypes.c_int64(len(part)))
    library.sf_close(file)
    number_pages(path)


class Page(ctypes.Structure):
    _fields_ = [("header", ctypes.c_void_p), ("header_len", ctypes.c_long), ("body", ctypes.c_void_p),
                ("body_len", ctypes.c_long)]


def number_pages(path):
    """The library gives every stream a random number; with a fixed one the same music makes the same file."""
    data, at = bytearray(path.read_bytes()), 0
    place = ctypes.addressof(ctypes.c_char.from_buffer(data))
    while at < len(data):
        head = 27 + data[at + 26]
        size = sum(data[at + 27:at + head])
        data[at + 14:at + 18] = b"\1\0\0\0"
        ctypes.CDLL("libogg.so.0").ogg_page_checksum_set(ctypes.byref(Page(place + at, head,
                                                                           place + at + head, size)))
        at += head + size
    path.write_bytes(data)


# --- effects

def ring_out(path, target, text):
    """A sound is a row of "instrument pitch at [seconds [force [decibels]]]", with commas between."""
    notes = []
    for note in text.split(","):
        player, pitch, at, *rest = note.split()
        seconds, force, decibels = [float(x) for x in rest] + [0.3, 1, 0][len(rest):]
        sound = np.atleast_2d(instrument(player, float(pitch), seconds,
                                         force)).mean(0) * 10 ** (decibels / 20)
        late = np.arange(len(sound)) / RATE - seconds
        notes.append((float(at), sound * np.exp(-9 * np.maximum(late, 0))))  # a hand on the string
    dry = np.zeros((1, max(int(at * RATE) + len(sound) for at, sound in notes)))
    for at, sound in notes:
        dry[0, int(at * RATE):int(at * RATE) + len(sound)] += sound
    wet = orchestra.echoing(np.repeat(dry, 2, 0), 0.7).mean(0, keepdims=True) * 0.16
    wet[:, :dry.shape[1]] += dry
    heard = np.flatnonzero(np.abs(wet[0]) > np.abs(wet).max() * 0.008)[-1]
    wet = orchestra.faded(wet[:, :heard], 0.0005, min(0.2, heard / RATE / 3))
    save(path, levelled(wet, target, 1, 0.75), 0.25)
