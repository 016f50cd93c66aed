"""Draws the game's small marks.

A mark is the picture marks/SET_KEY: marks/tribe_1, marks/word_new, marks/element_fire. The sets and
their keys stand in marks.py. A basic job is put together from three: marks/job_ring_frame, over it
marks/job_ring_holy and marks/job_ring_dark, as bright as the way is far, and marks/job_basis_KEY.

Some lie where the game looks for them in its bundles, also or only there.
"""
from elements import ELEMENTS
from marks import SETS, picture
from shapes import save
from world import table


ONLY_IN_BUNDLES = "effect", "skill"  # make_icons.py delivers the skills
SOME_IN_BUNDLES = {"badge": ["new"], "rune": ["2"]}  # what screens show; make_icons.py delivers the whole sets


def in_bundles():
    """Set and key of each."""
    found = {}
    for key in SETS["effect"][1]:
        for folder in ("Icons/StatusImages/Raw", "BattleImages/Images/Raw/status"):
            found[f"{folder}/icon_{key}"] = "effect", key
    for number, key in enumerate(ELEMENTS, 1):
        found[f"Common/Images/icon/Raw/attribute/icon_attribute{number:02}"] = "element", key
    for strategy in table("strategies"):
        number = strategy["strategy_id"]
        found[f"Common/Images/icon/strategy/{number}"] = "strategy", str(strategy["strategy_category"])
    return found


def jobs():
    kept = {name: list(keys) for name, (_, keys) in SETS.items() if name not in ONLY_IN_BUNDLES}
    return kept | SOME_IN_BUNDLES | {"in_bundles": in_bundles()}


def make(out, name, argument):
    if name == "in_bundles":
        for file, (kind, key) in argument.items():
            save(picture(kind, key, 64), out / f"bundles/{file}.png", twice=True)
    else:
        height = 192 if name == "bonus" else 96
        for key in argument:
            save(picture(name, key, height), out / f"pictures/marks/{name}_{key}.png", twice=True)
