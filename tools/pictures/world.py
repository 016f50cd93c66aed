"""The world's tables, for those who draw what is in it. Only jobs() may read them: see make_content.py."""
import json
import pathlib

FOLDER = pathlib.Path(__file__).resolve().parents[2] / "sandbox/world"


def table(file, name=None):
    return json.loads((FOLDER / f"{file}.json").read_text())[name or file]
