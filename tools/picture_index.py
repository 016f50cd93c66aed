#!/usr/bin/python3
"""picture_index.py FOLDER: a page with all pictures that the tests left there, the screen on each and its file.
Whoever sees a screen finds its name there. Those that have changed since the last good run stand first, each behind
its old self.

picture_index.py --good FOLDER: the run that has just ended was one."""
import filecmp
import html
import pathlib
import re
import shutil
import sys

SOURCE = pathlib.Path(__file__).resolve().parent.parent / "src"


def keep(folder):
    """What later runs are compared with: only what this one has left."""
    (folder / "good").mkdir(exist_ok=True)
    fresh = folder / "fresh"
    changed = []
    for name in fresh.read_text().splitlines() if fresh.exists() else []:
        good = folder / "good" / name
        if good.exists() and not filecmp.cmp(good, folder / name, shallow=False):
            changed.append(pathlib.Path(name).stem)
        shutil.copy2(folder / name, good)
    if changed:
        print(f"All tests passed, and {len(changed)} pictures look otherwise than before: {' '.join(sorted(changed))}\n"
              f"See {folder / 'index.html'}")


def old_self(picture):
    """A copy of how it was, where it has changed: the page is looked at when a new good run may have ended."""
    good, before = picture.parent / "good" / picture.name, picture.parent / "before" / picture.name
    if not good.exists() or filecmp.cmp(good, picture, shallow=False):
        return None
    before.parent.mkdir(exist_ok=True)
    shutil.copy2(good, before)
    return before


def main(folder):
    places = {}
    for file in SOURCE.rglob("*.cpp"):
        for name in re.findall(r'Screen<[^>]*> \w+\("(\w+)"\)', file.read_text()):
            places[name] = file.relative_to(SOURCE.parent)
    page = folder / "index.html"
    last = page.stat().st_mtime if page.exists() else 0
    rows, fresh = [], []
    for note in folder.glob("*.screen"):
        screen, picture = note.read_text(), note.with_suffix(".png")
        if picture.stat().st_mtime > last:
            fresh.append(picture.name)
        before = old_self(picture)
        shown = "".join(f'<img src="{html.escape(str(one.relative_to(folder)))}" width="480" loading="lazy"> '
                        for one in (before, picture) if one)
        rows.append((before is None, screen, f"<figure>{shown}<figcaption>{'changed: ' if before else ''}"
                                             f"<b>{html.escape(screen)}</b> {places.get(screen, '')}</figcaption></figure>"))
    (folder / "fresh").write_text("\n".join(fresh))
    style = "figure{display:inline-block;margin:8px}body{font:14px sans-serif}"
    text = "\n".join(row for _, _, row in sorted(rows))
    page.write_text(f"<!doctype html><meta charset=utf-8><style>{style}</style>\n{text}\n")


if __name__ == "__main__":
    if sys.argv[1] == "--good":
        keep(pathlib.Path(sys.argv[2]))
    else:
        main(pathlib.Path(sys.argv[1]))
