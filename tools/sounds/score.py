"""The music and the sounds, as tables.

A tune is written in bars ("|"). The signs of a bar share its time evenly: 1 to 7 are the steps of the
scale, ' and , are an octave up and down, # and b half a tone; "-" holds, "." rests. Chords are steps too: 1
is the chord on the first step, 1o has no third, 1s a second in its place, 5M is a major chord whatever the
scale.

A part is (instrument, decibels, place from -1 left to 1 right, octave, what it plays, where, entrance). It
plays "tune" or another line of the section, "chord", or a pattern that repeats: a b c d … are the notes of
the chord upwards, several together are rolled; drums have X, x and o, from strong to soft. `where` names
the sections ("" is everywhere). During the intro, which is the end of the loop, a part is heard from
`entrance` beats before the loop on.

A section with a ' is its namesake with more ornaments; what it says itself goes before. `goto` is the
length of the intro at 48 kHz as the client's loop table has it, `intro` the same in beats; without an intro
there is a `tempo`.
"""

SCALES = {
    "major": (0, 2, 4, 5, 7, 9, 11),
    "minor": (0, 2, 3, 5, 7, 8, 10),
    "dorian": (0, 2, 3, 5, 7, 9, 10),
    "dark": (0, 1, 3, 5, 7, 8, 10),
}

# The lantern motif: home, title, tower and the hero's birth all know it.
LANTERN = "3' - 2' 1' 6 - 5 - | 6 - 1' - 5 - - -"
FESTIVAL = "5 5 6 5 1' - 6 5 | 3 5 6 1' 5 - - - | 5 5 6 5 1' - 2' 3' | 2' 1' 6 1' 2' - - -"

TRACKS = {
    "bgm_001": dict(
        name="Morning lanterns", use="home, and most screens", goto=109486, intro=3, key=62, scale="major",
        form="A B C A' B' C'",
        A=dict(chords="1 | 6 | 2 | 5 | 1 | 6 | 2 5 | 1",
               tune=f"{LANTERN} | 6 - 5 3 2 - 3 5 | 2 - - - . . 5 6 |"
                    "3' - 2' 1' 6 - 5 - | 6 - 1' 2' 3' - - - | 2' - 1' 6 5 - 6 2' | 1' - - - - . 5 6"),
        B=dict(chords="4 | 5 | 3 | 6 5", tune="1' 1' 2' - 1' - 6 - | 2' 2' 3' - 2' - - - | "
                                              "5' - 3' - 2' - 3' - | 3' - 1' - 2' - 5 6"),
        C=dict(chords="6 | 4 | 1 | 5 | 6 | 4 | 2 | 5",
               tune="3 - 5 6 1' - 6 - | 1' - 6 - 4 - - - | 3 - 5 - 1' - 2' 3' | 2' - - - 7 - 5 - |"
                    "3' - - 2' 1' - 6 - | 1' - - 6 4 - 6 - | 2' - 1' - 6 - 4 - | 5 - - - - - 5 6"),
        parts=[("flute", 0, -0.1, 0, "tune", "A A'"), ("fiddle", -4, 0.2, 0, "tune", "B C'"),
               ("koto", -5, 0.25, 0, "tune", "A'"), ("koto", -2, -0.1, 0, "tune", "C B'"),
               ("koto", -9, 0.35, 0, "a c d e f e d c | a c d f e d c b", ""),
               ("pad", -7, 0, 0, "chord", ""), ("bass", -5, 0, -2, "a - - - c - a - | a - - - - - c -", ""),
               ("taiko", -11, 0, 0, "x . . . . . o .", "B A' B'"),
               ("suzu", -9, -0.4, 0, ". . x . . . x .", "B A' B'"),
               ("bell", -13, -0.5, 1, "e - - - . . . . | . . . . f - - -", "A'")]),
    "bgm_002": dict(
        name="A name in the mist", use="hero birth", goto=1129873, intro=32, key=64, scale="minor",
        form="A B A'",
        A=dict(chords="1 | 6 | 1 | 7 | 3 | 4 | 6 | 5",
               tune="1 5 1' - - 2' 3' - | 3' - 1' - 6 - - - | 1 5 1' - - - 2' 3' | 2' - - - 7 - - - |"
                    "3' - 2' 1' 7 - 5 - | 6 - 1' - 4 - - - | 3 - 6 - 1' - 3' - | 2' - - - - - . ."),
        B=dict(chords="6 | 7 | 3 | 5M", tune="3' - - 4' 3' - 1' - | 4' - - 5' 4' - 2' - | "
                                             "5' - - - 7' - 5' - | 2' - #7 - 5 - - -"),
        parts=[("musicbox", 0, -0.15, 1, "tune", "A A'", 4), ("flute", 0, 0.1, 0, "tune", "B A'", 4),
               ("koto", -9, 0.4, 0, "a c d e f - e d | a c d f e - d c", "", 16),
               ("choir", -5, 0, 0, "chord", ""), ("reeds", -14, 0, 1, "chord", "A'", 16),
               ("bass", -7, 0, -2, "a - - - - - - -", "", 16),
               ("temple", -11, 0, -2, "a - - - . . . . | . | . | .", ""),
               ("taiko", -8, 0, 0, "x . . . . . . . | . . . . o . x .", "B A'", 12),
               ("bell", -13, 0.6, 1, ". . . . . . f - | . . . . g - . .", "", 24)]),
    "bgm_003": dict(
        name="Strike the drums", use="battle", goto=548214, intro=24, key=62, scale="minor",
        form="A B C A' B' C'",
        A=dict(chords="1 | 7 | 1 | 3 | 4 | 1 | 7 | 5M",
               tune="1' - - 7 1' - 3' - | 4' - 3' 2' 7 - 5 - | 1' - - 7 1' - 3' 4' | 5' - - - - - 4' 3' |"
                    "4' - - 3' 4' - 6' - | 5' - 3' - 1' - 3' - | 4' 3' 2' 7 4 5 7 2' | 5 - #7 - 2' - - -"),
        B=dict(chords="6 | 7 | 1 | 1 | 6 | 7 | 5M | 5M",
               tune="3' - - - 1' - 3' - | 4' - - - 2' - 4' - | 5' - - 4' 3' - 1' - | 5' - - - - - . . |"
                    "6' - - 5' 3' - 1' - | 4' - - 5' 4' - 2' - | 2' - #7 - 2' - 4' - | 5' - - - - - . ."),
        C=dict(chords="4 | 7 | 3 | 6 | 4 | 7 | 5M | 5M",
               tune="6' - 5' 4' 1' - - - | 4' - 3' 2' 7 - - - | 5' - 4' 3' 7 - - - | 3' - 2' 1' 6 - - - |"
                    "4' - 6' 4' 1' - 4' - | 4' - 2' 4' 7 - 2' - | 5' - - 4' 2' - #7 - | 5' - - - - - . ."),
        parts=[("shamisen", 0, -0.2, 0, "tune", "A A'", 2), ("fiddle", -2, 0.15, 0, "tune", "A B A' C'", 2),
               ("flute", -4, 0, 0, "tune", "A'", 2), ("flute", 1, 0, 0, "tune", "C B'", 2),
               ("shamisen", -6, 0.5, -1, "a a d a c a d c", ""), ("strings", -5, 0, 0, "chord", "", 16),
               ("bass", -6, 0, -2, "a a . a a . a c", ""),
               ("taiko", -3, 0, 0, "X . . x . . x . | X . . x . x x o", ""),
               ("shime", -6, 0.3, 0, "x o o x o o x o x o o x o x x x", "", 16),
               ("kane", -10, -0.5, 0, ". . x . . . x .", "B A' B'", 8)]),
    "bgm_004": dict(
        name="The mask wakes", use="boss battle", goto=417007, intro=16, key=62, scale="dark",
        form="A B C A' B' C'",
        A=dict(chords="1o | 6 | 2 | 1o | 2 | 6 | 2 | 1o",
               tune="1' - - - 5 - 1' - | 3' - - - 1' - 6 - | 2' - - - 4' - 2' - | 5' - - - - - 4' 2' |"
                    "4' - - - 2' - 6 - | 3' - - 1' 3' - 6' - | 6' - 4' - 2' - 4' - | 1' - - - - - - ."),
        B=dict(chords="6 | 7 | 6 | 7 | 4 | 2 | 2 | 5M",
               tune="1' 3' 6' - - - 3' - | 4' - - - 2' - 4' - | 1' 3' 6' - - - 1'' - | 7' - - - 5' - 4' - |"
                    "6' - - - 4' - 1' - | 6' - - - 4' - 2' - | 2' - 4' - 6' - 4' - | 5' - - - #7 - - -"),
        C=dict(chords="4 | 6 | 2 | 1o | 4 | 7 | 6 | 5M",
               tune="4' - - 6' 4' - 1' - | 3' - - 6' 3' - 1' - | 2' - - 4' 6' - 4' - | 5' - - - 1' - . . |"
                    "6' - - 4' 1' - 4' - | 7' - - 4' 2' - 4' - | 6' - 3' - 1' - 3' - | 2' - #7 - 5 - - -"),
        parts=[("fiddle", 0, -0.1, 0, "tune", "A A'", 0), ("fiddle", -3, 0.25, -1, "tune", "A A'", 0),
               ("choir", 3, 0, 0, "tune", "B C'"), ("flute", -3, 0, 0, "tune", "B A' C'", 0),
               ("flute", 1, 0.05, 0, "tune", "C B'", 0), ("fiddle", -4, -0.2, -1, "tune", "C B'", 0),
               ("strings", 2, 0.2, -1, "a a a d a a d c", ""), ("choir", -6, 0, 0, "chord", "", 8),
               ("shamisen", -6, -0.5, -1, "a . a a . a a . a . a a d . c .", ""),
               ("bass", -6, 0, -2, "a - . a - . a a", ""),
               ("taiko", 0, -0.1, 0, "X . . x X . x . | X . . x X x x x", ""),
               ("taiko", -5, 0.4, 1, ". . x o . o x o . . x o x o x x", "", 8),
               ("gong", -7, 0, 0, "x - - - - - - - | . | . | .", "")]),
    "bgm_005": dict(
        name="Duel on the bridge", use="special battle", goto=1690502, intro=80, key=57, scale="dorian",
        form="A B A'",
        A=dict(chords="1 | 1 | 4 | 4 | 3 | 7 | 1 | 5",
               tune="5' - - 4' 3' - 1' - | 3' - 4' - 5' - - - | 6' - - 5' 4' - 1' - | 4' - 5' - 6' - - - |"
                    "7' - - 6' 5' - 3' - | 4' - 3' 4' 2' - 7 - | 1' - 3' - 5' 4' 3' - | 2' - - - 5 - 7 -"),
        B=dict(chords="3 | 4 | 1 | 7 | 3 | 4 | 5M | 5M",
               tune="5' - 7' - - - 5' - | 6' - 1'' - - - 6' - | 5' - 3' - 1' - 3' - | 2' - - - 4' - - - |"
                    "5' - 7' - - - 5' - | 6' - 1'' - 6' - 4' - | 5' - - - 2' - #7 - | 2' - - - - - . ."),
        parts=[("flute", 0, -0.1, 0, "tune", "A A'", 0), ("fiddle", -2, 0.15, 0, "tune", "B A'", 0),
               ("koto", -6, -0.4, 1, "a c d c e c d c", "", 64),
               ("koto", -9, 0.45, 0, "a . . d . . c . | a . . c . . d .", ""),
               ("strings", -5, 0, 1, "chord", "", 32), ("bass", -7, 0, -1, "a . a a . a c a", "", 48),
               ("taiko", -2, 0, 0, "X . . . x . o . | X . . x . . x o", ""),
               ("shime", -7, 0.3, 0, ". o x o . o x x", "", 32),
               ("wood", -8, -0.6, 0, "x . . x . . x .", "", 64)]),
    "bgm_006": dict(
        name="Old ink", use="story map", goto=68095, intro=2, key=67, scale="major", form="A B A'",
        A=dict(chords="1s | 6 | 4 | 1 | 2 | 6 | 4 5 | 1s",
               tune="5 - 1' - 2' - 5' - | 3' - - 2' 1' - 6 - | 1' - 6 - 4 - 6 - | 5 - - - - - . . |"
                    "6 - 2' - 4' - 2' - | 3' - 1' - 6 - - - | 1' - 6 1' 2' - 5 - | 1' - - - - - . ."),
        B=dict(chords="6 | 3 | 4 | 5", tune="6 1' 3' - 6' - 5' 3' | 5' - 3' - 7 - - - | 6 1' 4' - 6' - 4' - |"
                                            " 2' - - - 5 - - -"),
        parts=[("koto", 0, -0.1, 0, "tune", ""), ("flute", -3, 0.15, 0, "tune", "B A'"),
               ("koto", -10, 0.4, -1, "a - c - d - c - | a - c - e - d -", ""),
               ("pad", -8, 0, 0, "chord", ""),
               ("bass", -7, 0, -2, "a - - - - - - -", ""),
               ("wood", -14, -0.5, 0, "x . . . . . . . | . . . . . . x x", "B A'"),
               ("bell", -14, 0.5, 0, ". . . . e - - -", "A'")]),
    "bgm_007": dict(
        name="Along the river road", use="quest map", goto=340228, intro=12, key=65, scale="major",
        form="A B C A' B' C'",
        A=dict(chords="1 | 1 | 4 | 5 | 6 | 3 | 4 5 | 1",
               tune="5 - 1' 1' 2' - 3' - | 5' - 3' 2' 1' - - - | 6 - 1' 1' 2' - 1' - | 2' - - - . 5 6 7 |"
                    "1' - 6 6 3' - 2' 1' | 7 - 5 - 3 - 5 - | 6 1' 6 1' 2' 3' 2' 7 | 1' - - - . . . ."),
        B=dict(chords="4 | 1 | 2 | 6 | 4 | 1 | 2 | 5",
               tune="6 - 6 1' 4' - - - | 3' - 1' - 5 - - - | 4 - 6 - 2' - 4' - | 3' - - 2' 1' - - - |"
                    "6 - 6 1' 4' - 6' - | 5' - 3' - 1' - 3' - | 2' - 4' - 6 - 1' - | 2' - - - 5 - . ."),
        C=dict(chords="6 | 4 | 1 | 5 | 6 | 2 | 4 | 5",
               tune="3' - 1' - 6 - 1' - | 6 - - 1' 4' - - - | 3' - 5 - 1' - 3' - | 2' - - 7 5 - - - |"
                    "1' - 6 1' 3' - 6' - | 4' - - 2' 6 - - - | 6 - 1' - 4' - 6' - | 5' - 2' - 7 - . ."),
        parts=[("flute", 0, -0.1, 0, "tune", "A A'", 0), ("shamisen", -1, 0.15, 0, "tune", "B C'"),
               ("fiddle", 0, 0.05, 0, "tune", "C B'", 0),
               ("musicbox", -7, 0.3, 1, "tune", "A'", 0),
               ("koto", -7, 0.35, 0, "a . ce . b . ce . | a . de . c . de .", ""),
               ("pad", -10, 0, 0, "chord", "B A' B'", 4),
               ("bass", -4, 0, -2, "a - c - a - c - | a - b - c - a -", "", 8),
               ("wood", -9, -0.4, 0, ". . x . . . x o", ""), ("shaker", -4, 0.5, 0, "o o x o o o x o", "", 8),
               ("taiko", -9, 0, 0, "x . . . x . . o", "", 4)]),
    "bgm_008": dict(
        name="Tea under the eaves", use="talk, calm", goto=146176, intro=4, key=60, scale="major",
        form="A B C A' B' C'",
        A=dict(chords="1 | 4 | 1 | 5 | 6 | 4 | 2 5 | 1",
               tune="3 - 5 - 1' - 5 - | 6 - - 5 4 - - - | 3 - 5 - 1' - 3' - | 2' - - - - - . . |"
                    "3' - - 2' 1' - 6 - | 1' - - 6 4 - 6 - | 6 - 4 - 5 - 7 - | 1' - - - . . . ."),
        B=dict(chords="6 | 3 | 4 | 5s", tune="1' - 3' - 6 - - - | 7 - 5 - 3 - - - | 4 - 6 - 1' - 4' - | "
                                             "2' - - - - - . ."),
        C=dict(chords="4 | 3 | 2 | 1 | 4 | 3 | 2 | 5",
               tune="6 - 1' - 4' - - 3' | 3' - - 2' 7 - - - | 4 - 6 - 2' - - 1' | 1' - - 7 5 - - - |"
                    "1' - 4' - - 1' 6 - | 7 - 3' - - 7 5 - | 6 - 2' - 4' - 6 - | 2' - - - 7 - 5 -"),
        parts=[("koto", 0, -0.15, 0, "tune", "A B C'"), ("flute", 0, 0.1, 0, "tune", "A' C B'"),
               ("musicbox", -8, 0.35, 1, "tune", "B C'"),
               ("koto", -11, 0.4, 0, "a - c - e - c - | a - d - c - b -", ""), ("pad", -7, 0, 0, "chord", ""),
               ("bass", -7, 0, -1, "a - - - - - - -", ""),
               ("bell", -15, -0.5, 1, ". . . . . . e -", "B A' B'")]),
    "bgm_009": dict(
        name="Under the roots", use="talk, underground", goto=83840, intro=2, key=57, scale="dark",
        form="A B A'",
        A=dict(chords="1o | 2 | 1o | 6 | 2 | 1o",
               tune="1' - - - 5 - - - | 6 - - 4 2 - - - | 5 - 1' - 5' - - - | 3' - - 1' 6 - - - | "
                    "4' - 2' - 6 - 4 - | 5 - - - - - . ."),
        B=dict(chords="4 | 6 | 7 | 5o", tune="4' - - - 1' - 6 - | 3' - - - 6 - 1' - | 2' - - - 4' - 7 - | "
                                             "5' - - - - - . ."),
        parts=[("flute", 0, -0.2, 0, "tune", "A A'"), ("fiddle", -3, 0.2, 0, "tune", "B"),
               ("reeds", -8, 0, 1, "chord", ""), ("choir", -7, 0, 0, "chord", "B A'"),
               ("bass", -4, 0, -1, "a - - - - - c -", ""),
               ("musicbox", -10, 0.6, 1, ". . . d . . . . | . . . . . c . d", ""),
               ("taiko", -8, 0, 0, "x . . . . . . . | . . . . . . o x", ""),
               ("wood", -14, 0.5, 1, ". . . . . . . x | .", "")]),
    "bgm_010": dict(
        name="The footprints end here", use="talk, tension", goto=507685, intro=16, key=60, scale="minor",
        form="A B C A' B' C'",
        A=dict(chords="1 | 1 | 6 | 6 | 4 | 4 | 5M | 5M",
               tune="1' - - - 3' - 5 - | 1' - - - - - . . | 1' - - - 3' - 6 - | 1' - - - - - . . |"
                    "4' - - 3' 1' - 6 - | 4' - 6' - 4' - 1' - | 2' - - - #7 - 5 - | 2' - - - - - . ."),
        B=dict(chords="6 | 7 | 3 | 5M", tune="6' - - 5' 3' - 1' - | 4' - - 5' 2' - 7 - | 5' - - - 3' - 7 - | "
                                             "2' - - - #7 - . ."),
        C=dict(chords="4 | 1 | 7 | 3 | 4 | 6 | 5M | 5M",
               tune="4' - - - 6 - 1' - | 3' - - - 5 - - - | 2' - - - 4' - 7 - | 3' - - - - - . . |"
                    "6' - 4' - 1' - 4' - | 3' - 1' - 6 - 1' - | 2' - - - #7 - 5 - | 2' - - - - - . ."),
        parts=[("fiddle", 0, -0.1, 0, "tune", "A A'", 0), ("flute", 0, 0.1, 0, "tune", "B A' C'", 0),
               ("koto", 0, -0.1, 0, "tune", "C B'", 0),
               ("shamisen", -7, 0.4, -1, "a . a a . a . c", ""), ("strings", -6, 0, 0, "chord", "", 8),
               ("bass", -3, 0, -2, "a - - a - - . .", "", 12),
               ("taiko", -5, 0, 0, "x o . . . . . . | x o . . . . x o", ""),
               ("koto", -8, -0.5, 1, ". . . . d c b c", "B A' B'", 8),
               ("wood", -13, 0.6, 1, "x . x . x . x .", "B B'")]),
    "bgm_011": dict(
        name="A bowl for two", use="talk, heart-warming", goto=157473, intro=6, key=67, beats=3,
        scale="major", form="A B C A' B' C'",
        A=dict(chords="1 | 3 | 4 | 1 | 6 | 2 | 5 | 1",
               tune="3 - 5 - 1' - | 7 - - - 5 - | 6 - 1' - 4' - | 3' - - - - - | 3' - 2' - 1' - | "
                    "6 - 1' - 4 - | 5 - 6 - 7 - | 1' - - - . ."),
        B=dict(chords="4 | 5 | 3 | 6 | 4 | 1 | 2 | 5",
               tune="6 - - - 1' - | 2' - - - 7 - | 5' - - - 3' - | 1' - - - 6 - | 4' - 2' - 1' - | "
                    "5 - 1' - 3' - | 2' - - 1' 6 - | 2' - - - . ."),
        C=dict(chords="6 | 3 | 4 | 1 | 2 | 6 | 5 | 5",
               tune="1' 7 6 - 3 - | 7 6 5 - - - | 6 5 4 - 1' - | 5 - 3 - - - | 4 5 6 - 2' - | "
                    "1' - - 7 6 - | 7 - 2' - 5' - | 2' - - - . ."),
        parts=[("musicbox", 0, -0.1, 0, "tune", "A"), ("fiddle", 0, -0.1, 0, "tune", "A' B C'"),
               ("flute", -4, 0.2, 0, "tune", "B C'"), ("koto", 0, -0.1, 0, "tune", "C B'"),
               ("koto", -8, 0.35, -1, "a - ce - de - | a - ce - bd -", ""),
               ("pad", -7, 0, -1, "chord", "A' B B'"),
               ("bass", -5, 0, -2, "a - - - - -", ""), ("suzu", -11, 0.5, 0, ". . x . x .", "B A' B'")]),
    "bgm_012": dict(
        name="Nine hundred steps", use="tower by night", goto=695837, intro=16, key=61, scale="minor",
        form="A B A'",
        A=dict(chords="1 | 6 | 3 | 7 | 4 | 5",
               tune="3' - 2' 1' 5 - - - | 6 - 1' - 3' - - - | 3' - 2' 3' 5' - 7 - | 2' - - - - - . . | "
                    "4' - 3' 1' 6 - 4 - | 5 - - - - - . ."),
        B=dict(chords="6 | 7 | 1 | 5M", tune="3' - - - 6' - 3' - | 4' - - - 7' - 4' - | 5' - 3' - 1' - 3' - |"
                                             " 2' - - - #7 - . ."),
        parts=[("musicbox", 0, -0.15, 0, "tune", "A A'", 0), ("flute", 0, 0.1, 0, "tune", "B A'", 0),
               ("choir", -5, 0, 0, "chord", ""), ("koto", -9, 0.4, 0, "a - c - d - e - | f - e - d - c -", "",
                                                  12),
               ("bass", -6, 0, -2, "a - - - - - - -", "", 8),
               ("temple", -12, -0.2, -1, "a - - - . . . . | .", ""),
               ("taiko", -10, 0, 0, "x . . . . . . .", "B A'"),
               ("bell", -14, 0.6, 1, ". . . . . d . f", "", 8)]),
    "bgm_013": dict(
        name="Counting the spoils", use="quest result", goto=595564, intro=24, key=62, scale="major",
        form="A B A'",
        A=dict(chords="1 | 4 | 5 | 1 | 6 | 2 | 5 | 1",
               tune="1' 1' 3' - 5' - 3' - | 4' - 1' - 6 - - - | 7 7 2' - 5' - 2' - | 3' - - - . . . . |"
                    "3' 3' 6' - 3' - 1' - | 2' 2' 4' - 6 - 4 - | 5 6 7 2' 5' - 2' - | 1' - - - . . . ."),
        B=dict(chords="4 | 1 | 4 | 1 | 2 | 6 | 2 | 5",
               tune="6 1' 4' - - - 1' - | 5 1' 3' - - - . . | 6 1' 4' - 6' - 4' - | 5' - 3' - 1' - - - |"
                    "4' - 2' - 6 - 2' - | 3' - 1' - 6 - - - | 2' 3' 4' - 6' - 4' - | 2' - - - 5 - . ."),
        parts=[("shamisen", 0, -0.15, 0, "tune", "A A'", 0), ("flute", -1, 0.1, 0, "tune", "B A'", 0),
               ("bell", -10, 0.3, 1, "tune", "A'", 0),
               ("koto", -7, 0.4, 0, "a . ce . c . de .", ""), ("strings", -10, 0, 0, "chord", "B A'", 8),
               ("bass", -8, 0, -2, "a - . a c - . c", "", 16), ("taiko", -6, 0, 0, "x . . o x . . .", "", 16),
               ("shime", -9, 0.3, 0, ". . x . . . x o", "", 8),
               ("suzu", -9, -0.5, 0, "x . x . x . x .", "B A'", 8)]),
    "bgm_014": dict(
        name="The gate of a thousand lanterns", use="title", goto=2839, tempo=76, key=62, scale="major",
        form="A B A'",
        A=dict(chords="1 | 6 | 4 | 5 | 1 | 6 | 4 5 | 1",
               tune=f"{LANTERN.replace('5 - - -', '3 - - -')} | 1' - 6 - 4 - 6 - | 5 - - - - - 5 6 |"
                    "3' - 2' 1' 5' - 3' - | 6' - 5' 3' 1' - - - | 1' - 6 1' 2' - 7 - | 1' - - - - - . ."),
        B=dict(chords="4 | 5 | 6 | b7", tune="4' - - 3' 4' - 6' - | 5' - - 4' 5' - 7' - | "
                                             "1'' - - 7' 6' - 3' - | 4' - - - 2' - . ."),
        parts=[("flute", 0, -0.1, 0, "tune", "A"), ("fiddle", 0, 0.1, 0, "tune", "B A'"),
               ("flute", -10, -0.2, 1, "tune", "A'"),
               ("koto", -7, 0.35, 0, "a c d e f g f e", ""), ("strings", -5, 0, 0, "chord", "B A'"),
               ("choir", -7, 0, 0, "chord", ""),
               ("bass", -4, 0, -2, "a - - - - - c -", ""),
               ("taiko", -4, 0, 0, "X . . . . . . . | X . . . . o x x", "B A'"),
               ("temple", -11, 0, -1, "a - - - . . . . | . | . | .", "A"),
               ("bell", -13, 0.5, 1, ". . . . e - g -", "A'"),
               ("gong", -12, 0, 0, "x - - - - - - - | . | . | .", "B A'")]),
    "bgm_015": dict(
        name="Dance till the lanterns burn low", use="festival", goto=0, tempo=132, key=65, scale="major",
        form="A A' B A'",
        A=dict(chords="1 | 6 | 1 | 5 | 1 | 6 | 2 5 | 1",
               tune=f"{FESTIVAL} | 5' 5' 3' 5' 1' - 2' 3' | 6 1' 6 5 3 - - - | 2 4 6 - 5 7 2' - | "
                    f"1' - 1' - 1' - . ."),
        B=dict(chords="4 | 1 | 4 | 1 | 6 | 3 | 2 | 5",
               tune="6 1' - 6 4' - - - | 5 1' - 5 3' - - - | 6 1' - 6 4' - 6' - | 5' 3' 2' 3' 1' - - - |"
                    "6' - 3' - 1' - 3' - | 5' - 3' - 7 - - - | 4' 2' 6 2' 4' - 6' - | 5' - 2' - 5' - . ."),
        parts=[("flute", 0, -0.1, 0, "tune", ""), ("flute", -12, 0.3, 1, "tune", "A'"),
               ("shamisen", 0, 0.2, -1, "tune", ""),
               ("shamisen", -7, 0.5, -1, "a . ce a . a ce .", ""), ("bass", -5, 0, -2, "a - . a c - . .", ""),
               ("taiko", -2, 0, 0, "X . . x . . x . | X . x . X x . .", ""),
               ("shime", -6, 0.4, 0, "x . o o x . o o x . o o x o x o", ""),
               ("kane", -8, -0.4, 0, "x . o x o . x .", ""), ("koto", -9, -0.6, 1, ". c . e . c . e", "B")]),
    "bgm_016": dict(
        name="Masks off", use="festival battle", goto=0, tempo=140, key=62, scale="minor",
        form="A B C A' B' C'",
        A=dict(chords="1 | 3 | 1 | 7 | 1 | 6 | 4 5M | 1",
               tune="5 5 7 5 1' - 7 5 | 3 5 7 3' 5 - - - | 5 5 7 5 1' - 3' 5' | 4' 2' 7 2' 4' - - - |"
                    "5' 5' 3' 5' 1' - 3' 5' | 6' 3' 1' 3' 6 - - - | 4' 6' 4' - 5' 2' #7 - | "
                    "1' - 1' - 1' - . ."),
        B=dict(chords="6 | 7 | 3 | 1 | 6 | 7 | 5M | 5M",
               tune="1' 3' - 1' 6' - - - | 2' 4' - 2' 7' - - - | 5' - 7' - 5' - 3' - | 5' - 3' - 1' - - - |"
                    "6' - 3' - 1' - 3' - | 7' - 4' - 2' - 4' - | 5' - 2' - #7 - 2' - | 5' - - - - - . ."),
        C=dict(chords="4 | 1 | 4 | 1 | 6 | 3 | 7 | 5M",
               tune="6' 4' - 6' 1' - - - | 5' 3' - 5' 1' - - - | 4' 6' 4' 1' 6 - 1' - | 3' 5' 3' 1' 5 - - - |"
                    "6 1' 3' 1' 6' - 3' - | 5' 3' 7 3' 5' - - - | 4' 2' 7 2' 4' - 7' - | 5' - 2' - #7 - . ."),
        parts=[("shamisen", 1, -0.15, -1, "tune", ""), ("flute", -1, 0.1, 0, "tune", "A A' C B'"),
               ("fiddle", -1, 0.1, 0, "tune", "B C'"),
               ("shamisen", -6, 0.5, -1, "a a d a c a d c", ""), ("strings", -7, 0, 0, "chord", "B A' B'"),
               ("bass", -7, 0, -2, "a a . a a . c c", ""),
               ("taiko", -2, 0, 0, "X . x . X . . x | X . x . X x . x", ""),
               ("shime", -5, 0.4, 0, "x o x o x x o o x o x o x x x x", ""),
               ("kane", -8, -0.4, 0, "x . o x o . x .", "")]),
    "bgm_017": dict(
        name="Roof tiles and rice cakes", use="town", goto=0, tempo=96, key=67, scale="major",
        form="A B C A' B' C'",
        A=dict(chords="1 | 4 | 1 | 5 | 6 | 4 | 5 | 1",
               tune="5 3 5 1' - - 3 - | 4 6 1' 6 - - . . | 5 3 5 1' - - 3' - | 2' 7 5 7 2' - . . |"
                    "3' 1' 6 1' 3' - - - | 4' 1' 6 1' 4' - - - | 5' 4' 2' 7 5 - 7 - | 1' - - - . . . ."),
        B=dict(chords="6 | 3 | 4 | 1 | 6 | 3 | 2 | 5",
               tune="1' - - 6 3' - - - | 7 - - 5 3' - - - | 6 - - 4 1' - 6 - | 5 - - - - - . . |"
                    "3' - - 1' 6' - - - | 5' - - 3' 7 - - - | 4' - 2' - 6 - 2' - | 2' - - - 7 - . ."),
        C=dict(chords="4 | 1 | 2 | 6 | 4 | 1 | 2 | 5",
               tune="6 - 1' 4' - - 1' - | 5 - 1' 3' - - . . | 6 - 2' 4' - - 2' - | 1' - 6 3' - - . . |"
                    "4' - 1' 6 4 - 6 - | 3' - 1' 5 3 - 5 - | 2' 6 4 6 2' - 4' - | 2' - 7 - 5 - . ."),
        parts=[("shamisen", -1, -0.15, 0, "tune", "A"), ("flute", 0, 0.1, 0, "tune", "B A' C'"),
               ("koto", 0, -0.1, 0, "tune", "C B'"), ("musicbox", -7, -0.3, 1, "tune", "A'"),
               ("koto", -7, 0.4, 0, "a . ce . c . de .", ""), ("pad", -10, 0, -1, "chord", "B A' B'"),
               ("bass", -4, 0, -2, "a - - c - - a -", ""),
               ("taiko", -9, 0, 0, "x . . . x . o .", ""), ("wood", -9, 0.5, 0, ". . x . . x x .", "A A'"),
               ("suzu", -10, -0.5, 0, ". . x . . . x .", "B A' B'")]),
    "bgm_018": dict(
        name="Three for the price of two", use="shop", goto=0, tempo=112, swing=0.16, key=60, scale="major",
        form="A B A'",
        A=dict(chords="1 | 6 | 2 | 5 | 1 | 6 | 2 5 | 1",
               tune="5 - 3 . 5 - 3 . | 6 5 6 1' 3' - . . | 4 - 2 . 6 - 4 . | 5 #4 5 7 2' - . . |"
                    "5' - 3' . 5' - 1' . | 3' 2' 1' 6 3 - . . | 4 6 2' 6 7 - 5 - | 1' . 5 . 1' . . ."),
        B=dict(chords="4 | 1 | 2M | 5 | 4 | 1 | 2M | 5",
               tune="1' . 1' 6 4 - . . | 1' . 1' 5 3 - . . | 2' . 2' 6 #4 - 6 - | 2' - - - 7 - . . |"
                    "4' . 4' 1' 6 - . . | 3' . 3' 1' 5 - . . | 6 #4 6 2' #4' - 6' - | 5' - 2' - 5 - . ."),
        parts=[("koto", 0, -0.15, 0, "tune", "A A'"), ("flute", -1, 0.1, 0, "tune", "B A'"),
               ("musicbox", -7, 0.3, 1, "tune", "A'"),
               ("shamisen", -6, 0.4, -1, ". . ce . . . ce .", ""),
               ("bass", -3, 0, -2, "a - . . c - . . | a - b - c - . .", ""),
               ("wood", -8, -0.4, 0, "x . . o . x . . | x . . o x . x .", ""),
               ("shaker", -4, 0.5, 0, "o . x o o . x o", ""),
               ("taiko", -11, 0, 1, "x . . . x . . .", "B A'"), ("pad", -12, 0, 0, "chord", "B A'")]),
}

# A sound is (meaning, loudness of its loudest moment, notes);
# a note is "instrument pitch at [seconds [force [decibels]]]".
EFFECTS = {
    # buttons and popups
    "SystemSE/_10380002": ("decide, tap", -21, "musicbox 86 0, musicbox 93 .055, wood 72 0 .1 1 -8"),
    "SystemSE/_10170001": ("cancel, back", -22, "koto 74 0, koto 67 .07 .3 .8, wood 62 0 .1 1 -8"),
    "SystemSE/_10170002": ("choose for a birth", -20, "bell 79 0, bell 86 .06, suzu 60 .05"),
    "SystemSE/_10170003": ("begin a birth", -18, "koto 62 0, koto 69 .05, koto 74 .1, koto 81 .15, "
                                                 "bell 86 .2, bell 93 .27, whoosh 62 0 .5 1 -4"),
    "SystemSE/_10670001": ("tab, page", -23, "wood 74 0, koto 86 .01 .2 .6 -4"),
    "SystemSE/_10570001": ("menu slides in or out", -23, "whoosh 74 0 .28 1, koto 81 .12 .3 .7 -8"),
    "SystemSE/_10740001": ("count up or down", -25, "wood 84 0, bell 98 0 .2 .5 -10"),
    "SystemSE/_10520001": ("lock or unlock", -22, "wood 60 0, wood 79 .06, kane 48 .06 .2 1 -6"),
    "SystemSE/_10660001": ("change equipment", -20,
                           "kane 50 0, wood 58 0, whoosh 72 0 .2 -1 -4, koto 74 .09"),
    "SystemSE/_10050001": ("put furniture down", -20, "taiko 72 0 .3 .7, wood 60 0, wood 55 .05"),
    "SystemSE/_10060001": ("pick furniture up", -18, "wood 67 0, slide 72 .02 .14 .6 -8"),
    "SystemSE/_10070001": ("move furniture by a field", -25, "wood 64 0, shaker 60 .01"),
    # getting and giving
    "SystemSE/_10130001": ("a success", -18, "koto 74 0, koto 78 .08, koto 81 .16, koto 86 .24, bell 90 .32, "
                                             "suzu 60 .32, taiko 72 .32 .3 .6"),
    "SystemSE/_10720001": ("purchase done", -19, "kane 55 0, kane 60 .07, bell 91 .14, bell 95 .2, "
                                                 "crackle 88 .1 .35 1 -6"),
    "SystemSE/_10690001": ("items sold", -19, "crackle 84 0 .45 1.5, kane 57 .05, kane 62 .15, bell 88 .22"),
    "SystemSE/_10490001": ("several heroes leave", -19, "whoosh 69 0 .7 1, bell 81 .1, bell 84 .2, "
                                                        "bell 88 .3, bell 93 .4, temple 64 .05 1 .6 -8"),
    "SystemSE/_10490002": ("one hero leaves", -20, "whoosh 69 0 .6 1, bell 84 .15, bell 91 .3, "
                                                   "temple 64 .05 1 .5 -8"),
    "SystemSE/_10120001": ("a gift is handed over", -20, "koto 79 0, koto 83 .08, koto 86 .16, suzu 60 .16, "
                                                         "bell 95 .24"),
    "SystemSE/_10100001": ("a gift that he does not like", -22, "shamisen 62 0, shamisen 57 .16 .3 .8, "
                                                              "wood 50 .16 .1 1 -8"),
    "SystemSE/_10110001": ("a gift that he likes", -21, "musicbox 79 0, musicbox 86 .1, suzu 60 .1 .3 .7"),
    "SystemSE/_10080001": ("a gift that he likes very much", -20, "musicbox 79 0, musicbox 83 .08, "
                                                                "musicbox 86 .16, musicbox 91 .24, "
                                                                "suzu 60 .24"),
    "SystemSE/_10090001": ("the gift of his dreams", -19, "musicbox 79 0, musicbox 83 .07, musicbox 86 .14, "
                                                          "musicbox 91 .21, bell 95 .3, bell 98 .4, "
                                                          "choir 79 .3 .7, choir 86 .3 .7, suzu 60 .3"),
    "SystemSE/_10220001": ("a message arrives", -20, "flute 79 0 .12, flute 86 .13 .28, suzu 60 .13, "
                                                     "whoosh 79 0 .3 1 -8"),
    "SystemSE/_10840001": ("a hero joins", -18, "taiko 72 0 .4, koto 69 .05, koto 74 .13, koto 81 .21, "
                                                "bell 86 .3"),
    "SystemSE/_10850001": ("a rare hero joins", -17, "taiko 70 0 .4, koto 66 .05, koto 69 .12, koto 74 .19, "
                                                     "koto 78 .26, koto 81 .33, bell 86 .42, bell 90 .5, "
                                                     "bell 93 .58, suzu 60 .42"),
    "SystemSE/_10150001": ("a find", -19, "musicbox 81 0, musicbox 86 .09, musicbox 90 .18"),
    "SystemSE/_10160001": ("a rare find", -18, "musicbox 81 0, musicbox 86 .08, musicbox 90 .16, "
                                               "musicbox 93 .24, bell 98 .34, bell 102 .44, suzu 60 .34"),
    "SystemSE/_10760001": ("work begins", -20, "wood 60 0, wood 60 .14, taiko 74 .28 .3, koto 74 .28"),
    # town, smithy and garden
    "SystemSE/_10140001": ("the garden wakes", -20, "drop 84 0 .12, drop 88 .12 .12, drop 93 .22 .14, "
                                                    "flute 81 .3 .35, shaker 60 .3, bell 93 .5"),
    "SystemSE/_10820001": ("hammer and fire", -17, "kane 40 0, wood 55 0, crackle 76 0 1.2 .8 -4, "
                                                   "kane 40 .4, wood 55 .4, kane 43 .8, wood 58 .8, "
                                                   "taiko 70 .8 .3"),
    "SystemSE/_10790001": ("made, without a grade", -20, "koto 69 0, koto 74 .1, wood 60 0"),
    "SystemSE/_10800001": ("made, with a grade", -18, "koto 69 0, koto 74 .09, koto 81 .18, kane 52 .18, "
                                                      "bell 86 .27"),
    "SystemSE/_10810001": ("made, with the best grade", -17, "taiko 70 0 .4, koto 69 0, koto 74 .08, "
                                                             "koto 78 .16, koto 81 .24, koto 86 .32, "
                                                             "bell 90 .4, bell 98 .5, suzu 60 .4"),
    "SystemSE/_10350001": ("the grade's seal", -18, "taiko 68 0 .4, wood 52 0, bell 93 .05 .4 .7 -5"),
    "SystemSE/_10020001": ("expedition: failure", -20, "shamisen 64 0, shamisen 62 .2, shamisen 57 .4, "
                                                       "taiko 65 .4 .5 .6"),
    "SystemSE/_10030001": ("expedition: success", -18, "shime 67 0, shime 67 .12, koto 74 .24, koto 78 .24, "
                                                       "koto 81 .24, taiko 70 .24 .4"),
    "SystemSE/_10040001": ("expedition: great success", -17, "shime 67 0, shime 67 .1, shime 67 .2, "
                                                             "taiko 70 .3 .5, koto 74 .3, koto 78 .33, "
                                                             "koto 81 .36, koto 86 .39, bell 90 .5, "
                                                             "bell 93 .6, kane 52 .3"),
    # heroes grow
    "SystemSE/_10750001": ("heroes become one", -17, "whoosh 62 0 .8 1, choir 74 .3 .7, choir 81 .3 .7, "
                                                     "taiko 67 .8 .6, bell 86 .8, bell 93 .88, "
                                                     "gong 62 .8 1 1 -6"),
    "SystemSE/_10010001": ("class-up by order", -18, "temple 69 0 2, choir 74 .1 2, choir 78 .1 2, "
                                                     "choir 81 .1 2, bell 93 .4, bell 98 .6, "
                                                     "whoosh 62 1.3 1 1, taiko 67 2.35 .9 1.2, "
                                                     "gong 62 2.35 2 1 -6, choir 71 2.35 2.3, "
                                                     "choir 74 2.35 2.3, choir 79 2.35 2.3, koto 74 3.1, "
                                                     "koto 79 3.2, koto 83 3.3, koto 86 3.4, bell 91 3.5, "
                                                     "choir 73 4.6 2, choir 76 4.6 2, choir 81 4.6 2, "
                                                     "koto 76 4.7, koto 81 4.8, koto 85 4.9, koto 88 5, "
                                                     "temple 62 6.6 2.5, choir 74 6.6 2, choir 78 6.6 2, "
                                                     "choir 81 6.6 2, koto 74 6.7, koto 78 6.8, "
                                                     "koto 81 6.9, koto 86 7, bell 93 7.2, bell 98 7.4"),
    "SystemSE/_10890001": ("class-up by chaos, rarity-up begins", -17, "gong 55 0 2, rumble 45 0 1.6 1.5, "
                                                                       "choir 62 .1 1.2, "
                                                                       "choir 63 .1 1.2, taiko 64 0 .8"),
    "SystemSE/_10420006": ("rarity-up: light gathers", -19, "whoosh 74 0 1.1 1, bell 86 .2, bell 90 .4, "
                                                            "bell 93 .6, bell 98 .8, reeds 81 .1 .9"),
    "SystemSE/_10190001": ("rarity-up: it breaks open", -16, "taiko 68 0 .8 1.2, gong 67 0 1.5, "
                                                             "crackle 88 0 .8 1.5, bell 98 .05, bell 93 .1"),
    "Sound/_31470001": ("special flourish", -16, "whoosh 67 0 .35 -1, taiko 69 .05 .5 1.2, kane 48 .05, "
                                                 "shamisen 74 .05"),
    # hero birth
    "SystemSE/_10500001": ("a parent steps up", -20, "whoosh 67 0 .35 1, koto 69 .2, koto 76 .26"),
    "SystemSE/_10500002": ("birth, plain", -19, "temple 69 0 2, musicbox 81 .2, musicbox 86 .35, "
                                                "musicbox 88 .5"),
    "SystemSE/_10510001": ("birth, plain, another", -19, "temple 67 0 2, musicbox 83 .2, musicbox 79 .35, "
                                                         "musicbox 86 .5"),
    "SystemSE/_10860001": ("birth, fine", -18, "temple 69 0 2, choir 74 .1 1, koto 74 .2, koto 78 .3, "
                                               "koto 81 .4, koto 88 .5, bell 93 .6"),
    "SystemSE/_10870001": ("birth, fine, another", -18, "temple 67 0 2, choir 71 .1 1, koto 71 .2, "
                                                        "koto 76 .3, koto 83 .4, koto 86 .5, bell 95 .6"),
    "SystemSE/_10880001": ("birth, splendid", -16, "taiko 67 0 .9 1.2, gong 62 0 2, choir 74 .1 1.6, "
                                                   "choir 78 .1 1.6, choir 81 .1 1.6, koto 74 .3, "
                                                   "koto 78 .38, koto 81 .46, koto 86 .54, bell 90 .62, "
                                                   "bell 93 .7, bell 98 .78, suzu 60 .62"),
    "SystemSE/_11630001": ("the mist opens", -18, "whoosh 60 0 1.6 1, reeds 74 .2 1.3, reeds 81 .4 1.1, "
                                                  "rumble 45 0 1.4"),
    "SystemSE/_11980001": ("the mist opens and a light comes down", -18,
                           "whoosh 60 0 1.6 1, reeds 74 .2 1.3, reeds 81 .4 1.1, rumble 45 0 1.4, "
                           "bell 98 .5, bell 95 .62, bell 93 .74, bell 90 .86, bell 86 .98, "
                           "musicbox 81 1.1, choir 74 1 .8"),
    # battle
    "SystemSE/_10550001": ("battle begins", -15, "taiko 67 0 .8 1.2, shime 67 .25, shime 67 .35, "
                                                 "taiko 67 .45 .8 1.2, gong 62 .45 1.5, shamisen 62 .45, "
                                                 "shamisen 69 .45"),
    "SystemSE/_10600001": ("a round begins", -17, "shime 67 0, shime 67 .09, taiko 69 .18 .6, kane 50 .18, "
                                                  "shamisen 69 .18"),
    "SystemSE/_10610001": ("a soul is struck", -18, "slide 81 0 .5 -1, choir 69 .05 .5, whoosh 72 0 .5 -1"),
    "SystemSE/_10620001": ("a box drops", -19, "wood 55 .08, taiko 74 .08 .3 .6, wood 60 .22, koto 81 .28"),
    "SystemSE/_10630001": ("a rare box drops", -17, "taiko 72 .08 .3, wood 55 .08, bell 86 .22, "
                                                    "bell 90 .28, bell 93 .34, suzu 60 .28"),
    "SystemSE/_10700001": ("special skill", -15, "whoosh 62 0 .5 1, taiko 67 .4 .8 1.2, gong 67 .4 1.2, "
                                                 "shamisen 74 .4, shamisen 81 .46, flute 86 .45 .5"),
    "SystemSE/_10710001": ("special skill is ready", -19,
                           "koto 81 0, koto 88 .07, bell 93 .14, reeds 81 0 .4"),
    "SystemSE/_10640001": ("victory", -16, "shime 67 0, shime 67 .13, shime 67 .26, taiko 69 .4 .7 1.2, "
                                           "kane 52 .4, shamisen 74 .4, flute 81 .4 .36, flute 86 .8 .2, "
                                           "flute 88 1.0 .2, "
                                       "flute 90 1.2 .55, koto 74 .4, koto 78 .8, koto 81 1, koto 86 1.2, "
                                       "taiko 69 1.2 .7, flute 88 1.8 .2, flute 93 2.0 1.3, "
                                       "strings 74 1.2 2, strings 78 1.2 2, "
                                       "strings 81 1.2 2, koto 74 2, koto 81 2.05, koto 86 2.1, "
                                       "koto 90 2.15, koto 93 2.2, taiko 69 2 .9 1.2, gong 67 2 2 1 -4, "
                                       "suzu 60 2, bass 50 2 1, bass 50 .4 .5"),
    "SystemSE/_10650001": ("defeat", -18, "taiko 64 0 .9, temple 62 0 3, fiddle 74 .3 .5, fiddle 72 .85 .5, "
                                          "fiddle 69 1.4 .4, fiddle 65 1.85 .4, fiddle 64 2.3 1.3, "
                                      "choir 57 .3 1.7, choir 60 .3 1.7, choir 53 2.2 1.4, choir 57 2.2 1.4, "
                                      "koto 57 2.9, koto 52 3.1, taiko 64 2.3 .9 .6"),
    "Sound/_31510001": ("enter or fall", -17, "whoosh 67 0 .3 -1, taiko 70 .12 .5, rumble 50 .12 .4"),
    "Sound/_30010001": ("leap back", -24, "whoosh 76 0 .25 1, wood 57 0 .1 .6 -6"),
    "Sound/_30020001": ("land", -23, "taiko 78 0 .2 .6, wood 48 0 .1 .8 -6, shaker 60 .02 .2 .6"),
    "Sound/sword": ("strike with a blade", -17, "kane 53 0, taiko 76 0 .3 .7, crackle 93 0 .15 8 -14, "
                                                "whoosh 79 0 .16 -1 -6"),
    "Sound/spear": ("strike with a spear", -17, "wood 67 0, taiko 78 0 .25 .8, kane 60 0 .2 .5 -8, "
                                                "whoosh 86 0 .12 -1 -6"),
    "Sound/club": ("strike with a club", -17, "taiko 67 0 .6 1.2, wood 48 0, rumble 52 0 .3 1.5"),
    "Sound/bow": ("an arrow strikes", -18, "wood 74 0, taiko 79 0 .2 .6, whoosh 88 0 .2 -1 -6, "
                                           "shamisen 55 0 .3 .5 -12"),
    "Sound/knife": ("a thrown knife strikes", -18, "kane 62 0, wood 79 .01, whoosh 91 0 .12 -1 -6"),
    "Sound/charm": ("strike with a paper charm", -18, "shaker 60 0, shaker 61 .04, suzu 60 .06, "
                                                      "slide 84 .05 .2 1, bell 91 .12"),
    "Sound/guard": ("a blow is caught", -17, "wood 52 0, kane 44 0, taiko 74 0 .25 .6"),
    "Sound/fire": ("spell of fire", -17, "taiko 66 0 .6, rumble 50 0 .9 1.6, crackle 72 0 1 2, "
                                         "whoosh 60 0 .6 -1"),
    "Sound/water": ("spell of water", -17, "rumble 67 0 .7 2, taiko 76 0 .3 .8, drop 72 0 .12, "
                                           "drop 79 .07 .1, drop 76 .13 .12, whoosh 72 0 .7 -1 -5, "
                                           "drop 84 .4 .15, drop 88 .52 .12"),
    "Sound/thunder": ("spell of thunder", -17, "crackle 90 0 .3 8, taiko 62 0 .9 1.2, kane 64 0 .2 1 -6, "
                                               "rumble 45 .03 1.2 2, crackle 78 .25 .6 2 -6"),
    "Sound/wind": ("spell of wind", -18, "taiko 79 0 .25 .8, crackle 96 0 .12 8 -10, whoosh 76 0 .5 -1, "
                                         "whoosh 69 .15 .6 -1 -4, flute 93 .1 .5 .5 -12"),
    "Sound/earth": ("spell of earth", -17, "rumble 40 0 1.1 2, taiko 62 0 .9 1.2, wood 45 0, wood 43 .12, "
                                           "crackle 62 0 .8 1.5"),
    "Sound/light": ("spell of light", -17, "bell 93 0, suzu 60 0, bell 98 .07, bell 102 .14, choir 81 0 .7, "
                                           "choir 86 0 .7, reeds 86 0 .7"),
    "Sound/dark": ("spell of darkness", -17, "taiko 58 0 .9 1.2, gong 50 0 1, slide 50 0 .9 -1 -4, "
                                             "rumble 42 0 1, choir 57 0 .8 1 -4, choir 58 0 .8 1 -4"),
    "Sound/heal": ("wounds close", -19, "koto 79 0, koto 83 .08, koto 86 .16, choir 79 0 .6, bell 91 .24, "
                                        "drop 91 .3 .15"),
    # stories
    "ScenarioSE/footsteps": ("someone walks on wood", -24, "wood 50 0, taiko 84 0 .2 .4, wood 48 .46, "
                                                           "taiko 83 .46 .2 .4, wood 51 .93, "
                                                           "taiko 84 .93 .2 .4, wood 48 1.38, "
                                                           "taiko 83 1.38 .2 .4"),
    "ScenarioSE/crowd": ("many people talk", -24,
                         ", ".join(f"voice {50 + i * 7 % 19} {i * 0.13:.2f} {0.16 + i % 4 * 0.07:.2f} "
                                   f"{(i % 3 - 1) * 0.7:.1f} {-i * 5 % 9 - 8}" for i in range(30))),
    "ScenarioSE/lantern": ("a lantern is lit", -23, "shaker 60 0, crackle 84 .05 .9 .7, "
                                                    "whoosh 55 .08 .5 1 -4, bell 86 .35 .5 .4 -14"),
    "ScenarioSE/temple_bell": ("the bell of the shrine", -19, "temple 55 0 5"),
    "ScenarioSE/wind": ("wind", -21, "whoosh 57 0 2.4 1, whoosh 62 .9 2.2 -1, whoosh 55 1.6 2.2 1"),
    "ScenarioSE/rain": ("rain", -26, "crackle 86 0 3 6, crackle 91 0 3 5, rumble 79 0 3 .3"),
    "ScenarioSE/door": ("a sliding door", -22, "rumble 72 0 .35 1, shaker 60 .1, shaker 62 .2, wood 50 .34, "
                                               "taiko 80 .34 .2 .5"),
    "ScenarioSE/clap": ("two claps before a shrine", -20, "wood 69 0, shaker 60 0, crackle 88 0 .1 2, "
                                                          "wood 69 .45, shaker 61 .45, crackle 88 .45 .1 2"),
    "ScenarioSE/inkstone": ("ink is rubbed", -26, "rumble 84 0 .4 .6, shaker 60 .1, rumble 86 .5 .4 .6, "
                                                  "shaker 62 .6, rumble 84 1 .4 .6, shaker 60 1.1"),
    "ScenarioSE/oar": ("an oar in the water", -23, "wood 45 0, whoosh 66 .1 .7 -1, drop 72 .5 .1, "
                                                   "drop 76 .62 .1, drop 69 .85 .12, wood 43 1.3"),
    "ScenarioSE/tear": ("paper is torn", -21, "crackle 93 0 .5 4, whoosh 88 0 .5 1, crackle 98 .2 .35 4"),
}
