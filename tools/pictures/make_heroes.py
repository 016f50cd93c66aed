"""Makes every picture of the heroes, and each weapon of their jobs in their hands."""
from armed import Armed
from elements import ELEMENTS
from figure import Figure, Hero
from hero import sitter
from motions import standing
from palette import rgb
from sheets import save_sheets
from stills import picture, save_small, save_stills
from world import table

USUAL = {"spiky": ("headband",), "bob": ("ahoge",), "tail": (), "long": ("clips",)}  # goes with the hair

# How a hero differs from others with such hair.
OWN = {
    10115001: dict(cut="divided", stance="perch", wears=("headband", "sun", "rooster"), gaze="keen"),
    10125002: dict(cut="festival", stance="hip", wears=("headband", "plaster", "scoop")),
    10135002: dict(style="tail", cut="trailing", stance="sheathed", wears=("moon", "dango"), gaze="sleepy"),
    10215001: dict(cut="festival", stance="hip", wears=("horns", "pot"), gaze="gentle", size=1.08,
                   skin="#E8BE98"),
    10224001: dict(cut="trailing", stance="dancer", wears=("small horns", "camellia")),
    10234001: dict(style="braid", cut="divided", wears=("one horn", "glasses", "letter"), gaze="gentle"),
    10315001: dict(cut="armour", stance="hip", wears=("pine tree",), gaze="gentle", size=1.03),
    10324001: dict(cut="armour", stance="hip", wears=("helmet", "sprout"), size=0.92),
    10333001: dict(cut="armour", stance="folded", wears=("headband", "nest"), gaze="keen", size=1.07,
                   skin="#F3CFAE"),
    10415001: dict(style="bun", cut="armour", stance="hip", wears=("snow", "fan"), gaze="keen"),
    10424001: dict(cut="festival", stance="leaning", wears=("leaf", "ladder")),
    10434001: dict(style="twin", cut="trailing", stance="dancer", wears=("snow",), gaze="gentle"),
    10515001: dict(style="spiky", cut="festival", wears=("ears", "belly", "bushy tail"), size=1.02),
    10524001: dict(style="braid", cut="trailing", stance="hip", wears=("lily", "shoot"), gaze="gentle"),
    10531001: dict(style="twin", cut="festival", stance="hip", wears=("great leaf", "drum"), size=0.84),
    10615001: dict(cut="divided", stance="folded", wears=("branch",), gaze="gentle"),
    10625002: dict(cut="divided", wears=("clips", "lamp pole")),
    10633001: dict(cut="trailing", stance="folded", wears=("moon", "tall cap"), gaze="sleepy"),
    10715001: dict(cut="trailing", stance="leaning", wears=("leaping carp",), gaze="sleepy"),
    10723001: dict(stance="leaning", wears=("towel",), gaze="gentle", size=0.95),
    10732001: dict(stance="hip", wears=("violet", "umbrella"), gaze="keen"),
    10815001: dict(style="bob", cut="festival", stance="leaning", wears=("hood", "scarf", "lantern"), gaze="sleepy"),
    10823001: dict(stance="hip", wears=("flame", "scarf", "blaze"), gaze="keen"),
    10836002: dict(style="braid", cut="divided", stance="leaning", wears=("clips", "fallen star")),
}

# Those of a higher rank wear a mantle, by the way they chose; the number is in their folders' names.
MANTLES = {2: "day mantle", 3: "night mantle"}
# In the prologue's night the founders are in their second life, and three heroes of today stand by them.
PROLOGUE = {"10123001": "10333001", "10621001": "10633001", "10721002": "10723001"}
PROLOGUE |= {f"10{job}25001_{way}": f"10{job}15001_{way}" for job, way in enumerate("23322223", 1)}


def jobs():
    weapons = {}
    for piece in table("equipment"):
        if piece["part_type"] == 0:
            image = piece["image_id"]
            if image.startswith("w104"):  # the finest have one picture each, and shine in their own colour
                image = image[:-1] + "1"
            weapons.setdefault(piece["job_id"], {})[image] = (
                piece["shape"], ELEMENTS[piece["element"]][1], piece["rarity"])
    found = {}
    for row in table("heroes"):
        look = {"wears": USUAL[row["look"]["style"]], "lashes": row["gender"] == 2, **row["look"],
                **OWN.get(row["card_id"], {})}
        arms = {"sex": "f" if row["gender"] == 2 else "m", "weapons": weapons[row["job_id"]]}
        found[str(row["card_id"])] = {"name": row["card_name"], "look": look, **arms}
        for way, mantle in MANTLES.items():
            found[f"{row['card_id']}_{way}"] = {"look": {**look, "wears": (*look["wears"], mantle)}, **arms}
    # Who fights in the prologue has never let go of a weapon.
    return found | {old: {**found[new], "weapons": {}} for old, new in PROLOGUE.items()}


def make(out, name, argument):
    hero = Hero.of(argument["look"])
    bundles = out / "bundles"

    def armed(arm):
        return lambda c, pose, lag: Armed(c, hero, arm, pose, lag).draw()
    bare = armed(None)

    def usual(c, pose, lag):
        Figure(c, hero, pose, lag).draw()
    first = "_" not in name
    how = standing(hero.stance), (hero.weapon, "sword", hero.gaze), ("ally", "enemy") if first else ("ally",)
    save_sheets(bundles, f"{name}_1" if first else name, bare if argument["weapons"] else usual, *how)
    for weapon, (shape, tone, rarity) in argument["weapons"].items():
        rank = "11" if first else f"2{name[-1]}"
        save_sheets(bundles, f"{name.split('_')[0]}_{rank}_{argument['sex']}_{weapon}",
                    armed((shape, rgb(tone), rarity)), *how, colors=60, below=bare, layer="_weapon")
    if first:
        save_stills(bundles, name, argument["name"], sitter(hero))
    if name.endswith("5001") and first:  # the founders, for those who choose among them
        who = sitter(hero)
        save_small(bundles / f"Characters-{name}", {name: picture(
            who, who.calm, 400, 640, scale=0.78 / who.zoom, middle=(296, who.head + 170))})
