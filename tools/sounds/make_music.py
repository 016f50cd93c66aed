"""Plays the game's music, one job a track: see score.py."""
from performance import levelled, perform, save
from score import TRACKS


def jobs():
    return dict.fromkeys(TRACKS)


def make(out, name, _):
    samples, _ = perform(TRACKS[name])
    save(out / f"bundles/Bgm-{name}/{name}.wav", levelled(samples, -18, 0), 0.15)
