"""What only the developers' tools show: the field on which skills are tried out."""
from make_backgrounds import dojo, full_screen
from photos import save_photo


def jobs():
    return {"background_001": None}


def make(out, name, _):
    save_photo(full_screen(dojo), out / f"bundles/AnimateBG/{name}/{name}.png")
