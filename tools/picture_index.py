#!/usr/bin/python3
"""picture_index.py FOLDER: a page with all pictures that the tests left there, the screen on each and its file.
Whoever sees a screen finds its name there."""
import html
import pathlib
import re
import sys

SOURCE = pathlib.Path(__file__).resolve().parent.parent / "src"


def main(folder):
    places = {}
    for file in SOURCE.rglob("*.cpp"):
        for name in re.findall(r'Screen<[^>]*> \w+\("(\w+)"\)', file.read_text()):
            places[name] = file.relative_to(SOURCE.parent)
    rows = []
    for note in folder.glob("*.screen"):
        screen = note.read_text()
        rows.append((screen, f'<figure><img src="{html.escape(note.stem)}.png" width="480" loading="lazy"><figcaption>'
                             f"<b>{html.escape(screen)}</b> {places.get(screen, '')}</figcaption></figure>"))
    page = "\n".join(row for _, row in sorted(rows))
    style = "figure{display:inline-block;margin:8px}body{font:14px sans-serif}"
    (folder / "index.html").write_text(f"<!doctype html><meta charset=utf-8><style>{style}</style>\n{page}\n")


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]))
