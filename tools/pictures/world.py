"""The world's tables, for those who draw what is in it. Only jobs() may read them: see make_content.py."""
import json
import pathlib

FOLDER = pathlib.Path(__file__).resolve().parents[2] / "sandbox/world"


def table(file, name=None):
    return json.loads((FOLDER / f"{file}.json").read_text())[name or file]


def told(kind):
    """What the server hangs on the screens: "event_badge", "event_button"."""
    return json.loads((FOLDER.parent / "answers/user.json").read_text())["status"][kind]
