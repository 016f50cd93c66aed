#!/usr/bin/python3
"""Writes the layouts anew, one line a part as long as it fits.

    format_layouts.py          all that stand in content/layouts/
    format_layouts.py --check  only names those that look otherwise, and fails
"""
import json
import pathlib
import sys

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "content/layouts"
WIDTH = 160


class Number(str):
    """Stays as it was written: 1.0 says something else than 1 to whoever reads it."""


def flat(value):
    if isinstance(value, dict):
        return "{" + ", ".join(f"{flat(key)}: {flat(inner)}" for key, inner in value.items()) + "}"
    if isinstance(value, list):
        return "[" + ", ".join(map(flat, value)) + "]"
    return value if isinstance(value, Number) else json.dumps(value, ensure_ascii=False)


def lines(value, indent, start, whole=False):
    """`start` is what stands before it on its first line."""
    short = flat(value)
    if not whole and len(indent + start + short) < WIDTH or not isinstance(value, (dict, list)) or not value:
        return [indent + start + short]
    if isinstance(value, list):
        inner, ends = [("", element) for element in value], "[]"
    else:
        inner, ends = [(f"{flat(key)}: ", element) for key, element in value.items()], "{}"
    found, row = [], ""
    for at, (name, element) in enumerate(inner):
        comma = "," if at < len(inner) - 1 else ""
        word = name + flat(element) + comma
        # Short words share a line, but the parts of a file have one each.
        if not whole and len(indent + "  " + row + word) < WIDTH:
            row += word + " "
            continue
        if row:
            found.append(indent + "  " + row.rstrip())
            row = ""
        if not whole and len(indent + "  " + word) < WIDTH:
            row = word + " "
            continue
        found += lines(element, indent + "  ", name)
        found[-1] += comma
    if row:
        found.append(indent + "  " + row.rstrip())
    return [indent + start + ends[0], *found, indent + ends[1]]


def formatted(text):
    tree = json.loads(text, parse_int=Number, parse_float=Number)
    return "\n".join(lines(tree, "", "", whole=True)) + "\n"


def main():
    check = sys.argv[1:] == ["--check"]
    wrong = 0
    for file in sorted(FOLDER.rglob("*.json")):
        text = file.read_text()
        wanted = formatted(text)
        if wanted == text:
            continue
        wrong += 1
        if check:
            print(f"{file}: run tools/format_layouts.py")
        else:
            file.write_text(wanted)
    return check and wrong > 0


if __name__ == "__main__":
    sys.exit(main())
