"""Makes every picture of the spirits."""
import math

from bosses import Chief, Shadow
from faces import FACES
from figure import FLOOR, Figure, Hero
from foxes import fox
from motions import FOX, LANTERN, ONI, waiting
from palette import rgb
from shapes import canvas, save
from sheets import pixels_of, save_sheets
from spirits import Lantern, Spirit
from stills import Sitter, fitted, picture, save_stills, with_faces
from weapons import shine
from world import table

DEMON = dict(eyes="#FFD45E", inner="#E8B64A", trim="#5A4A3A", style="spiky", weapon="club", gaze="keen",
             wears=("horns", "stripes", "fangs"))

# How a spirit differs from others of its kind.
OWN = {
    30111001: dict(size=0.8, gaze="round", wears=("small horns", "stripes", "bump", "basket"),
                   rest=dict(lean=-8, left_arm=(-128, -16))),
    30112002: dict(size=1.08, style="bun", cut="divided", inner="#2F3A66", weapon="pillar",
                   wears=("one horn", "fangs", "great beads")),
    30112003: dict(size=1.08, weapon="pillow", gaze="sleepy", rest=dict(face="close"),
                   wears=("quilt", "belly", "quilt collar", "nightcap", "fangs", "bubble")),
    30113004: dict(style="long", trim="#8FA3B8", wears=("straw coat", "stripes", "straw cape", "great hat", "fangs")),
    30411001: dict(size=0.7, weapon="stick", gaze="gentle", rest=dict(face="joy"),
                   wears=("plaster", "bale", "pail")),
    30414005: dict(size=0.74, weapon="drumstick", cut="festival", gaze="round", rest=dict(face="normal"),
                   wears=("small horns", "drums", "cloud")),
    50115002: dict(draw="chief", trim="#F2C14E", wears=("horns", "fangs")),
    30212002: dict(shape="lamp"),
    30212003: dict(shape="candle", eye=0.85),
    30213004: dict(shape="stone", size=0.95, eye=0.9),
    30411002: dict(shape="fire", size=0.62),
    30413004: dict(shape="door", size=0.78, eye=0.9),
    30311001: dict(shape="greeter", size=0.92),
    30312002: dict(shape="piper", size=0.9, rest=dict(right_arm=(88, 0), left_arm=(-20, 0))),
    30312003: dict(shape="peddler", size=0.88, holds="sweets", hat=True),
    30313004: dict(shape="bridge", size=1, holds="pole"),
    30412003: dict(shape="footsteps", size=0.8),
    30415006: dict(shape="veiled", size=0.84, paint="#8E6BF0"),
    50315003: dict(draw="shadow"),
}
SIZES = {"oni": 1.05, "lantern": 0.84, "masked": 1, "chief": 1.24, "shadow": 1.12}

# Who came through the gate in the night that the prologue tells of.
PROLOGUE = (
    {"card_id": 29000002, "card_name": "赤い月の影", "look": dict(
        draw="masked", cloth="#2A1426", trim="#E0483A", paint="#B5392F", size=1.9, shift=(236, 178))},
    {"card_id": 30300000, "card_name": "影の群れ", "look": dict(
        draw="masked", cloth="#2B2440", trim="#8E6BF0")},
    {"card_id": 30400000, "card_name": "夜の小鬼", "look": dict(
        draw="oni", skin="#C8503A", cloth="#3A2A4A", hair="#2A2036", size=0.8)},
)


def jobs():
    rows = table("spirits", "enemies") + table("spirits", "bosses") + table("spirits", "kept")
    found = {}
    for row in [*rows, *PROLOGUE]:
        look = {**row["look"], **OWN.get(row["card_id"], {})}
        kind, shift, rest = look.pop("draw"), look.pop("shift", (0, 0)), look.pop("rest", {})
        look.setdefault("size", SIZES[kind])
        found[str(row["card_id"])] = {"name": row["card_name"], "kind": kind, "shift": shift, "rest": rest,
                                      "look": {**DEMON, **look} if kind in ("oni", "chief") else look}
    return found


def foxfires():
    """They burn around the shadow that they belong to."""
    surface, c = canvas(900, 900)
    x, y, red = 560, 395, rgb("#E0483A")
    shine(c, x, y, 300, red, 0.5)
    spirit = Spirit(c, {})
    for side in (-1, 1):
        for step, size in ((-1, 36), (0, 48), (1, 40)):
            turn = math.radians(36 * step)
            place = x + side * 178 * math.cos(turn), y + 190 * math.sin(turn)
            shine(c, *place, size * 1.8, red, 0.6)
            spirit.flame(*place, size, red)
    return surface


def above_the_words(sitter):
    """Stories cover the lower part of a picture with words: a face that sits there comes up, and the whole spirit is
    smaller where it has no room to. Nothing for all others."""
    words, edge = 510, 8
    whole = fitted(sitter, sitter.calm, 600, 900)
    chin = FLOOR + (sitter.head + 100 * sitter.zoom - FLOOR) * whole["scale"]
    if chin <= words:
        return None
    rows = (pixels_of(picture(sitter, sitter.calm, 600, 900, **whole)) >> 24 > 8).any(1).nonzero()[0]
    scale = whole["scale"] * min(1, (words - edge) / (chin - int(rows[0])))
    return {"scale": scale, "middle": (whole["middle"][0], sitter.head + 100 * sitter.zoom - (words - 450) / scale)}


def make(out, name, argument):
    kind, look = argument["kind"], argument["look"]
    shape, motions, kinds, head, wide = {  # how high the middle of its head lies, and how large that is
        "oni": (Figure, ONI, ("club", "round"), 236, 1), "lantern": (Lantern, LANTERN, (), 500, 1.45),
        "masked": (fox, FOX, (), 262, 1.2), "chief": (Chief, ONI, ("club", "round"), 300, 0.9),
        "shadow": (Shadow, FOX, (), 270, 1.2)}[kind]
    who = Hero.of(look) if kind in ("oni", "chief") else look
    motions = waiting(motions, argument["rest"])

    def draw(c, pose, lag=(0, 0), part="all"):
        shape(c, who, pose, lag).draw(part)
    bundles = out / "bundles"
    save_sheets(bundles, name, draw, motions, kinds, ("enemy",), argument["shift"],
                255 if look["size"] > 1.2 else 95)  # on large cloth one sees where a colour ends
    if any(argument["shift"]):
        save(foxfires(), bundles / "ExcludeUnitImages" / name / "enemy_sub/idle_enemy_00.png")

    size, rest = look["size"], motions["rest"]
    calm = {**rest, "charge": -1 if kind == "masked" else 0}  # no fires that float beside it
    if kind == "chief":  # he holds his two clubs close, or he would be small
        calm |= {"right_arm": (0, 10), "left_arm": (20, 0), "weapon": -20}
    lively = {**rest, "right_arm": (20, 76) if kind in ("oni", "chief") else (60, 20), "weapon": -36}
    bold = {**rest, "lean": -8, "right_arm": (130, 0), "left_arm": (-110, 0), "charge": 0.5, "face": "anger"}
    sitter = Sitter(lambda c, pose, part: draw(c, pose, part=part), calm, lively, bold,
                    head=FLOOR - rest.get("lift", 0) - (FLOOR - head) * size, zoom=size * wide)
    save_stills(bundles, name, argument["name"], sitter)
    if raised := above_the_words(sitter):
        with_faces(bundles / f"CharactersFull-{name}/Raw", FACES, sitter, calm, 600, 900, **raised)
