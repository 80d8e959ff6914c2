#!/usr/bin/env python3
"""Draws the intro movie from the game's own pictures and title music.

Needs rsvg-convert, ffmpeg (Debian packages librsvg2-bin and ffmpeg) and the sounds of make_sounds.py.
"""
import math
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from art import glyphs as g
from art import heroes as h
from art import worlds
from art.draw import place, rect, svg
from art.lobby import wordmark

ASSETS = Path(__file__).resolve().parent.parent / "assets"
MOVIE = ASSETS / "video" / "ZOVar_Intro.mp4"
WIDTH, HEIGHT, RATE, SECONDS = 960, 540, 24, 7
# World and the runners seen in it, each for SHOT seconds; then the name of the game.
SHOTS = ((1, (4, 3, 0)), (3, (15, 21, 1)), (5, (17, 13, 0)))
SHOT = 1.6
LAYERS = {number: worlds.WORLDS[number - 1]() for number, _ in SHOTS}


def runner(hero, time, height):
    """The rig in full run; in the air the legs stay spread."""
    swing = 45 * math.sin(time * 13) if height < 1 else 40

    def joint(part, at, turn=0, side=1):
        return place(part(hero), at[0] * side, -at[1] - height, 1, turn)
    return (joint(h.arm, h.SHOULDER, -swing) + joint(h.leg, h.HIP, swing, -1) + joint(h.body, h.TRUNK) + joint(h.leg, h.HIP, -swing) +
            joint(h.head, h.HEAD, 3 * math.sin(time * 13)) + joint(h.arm, h.SHOULDER, swing))


def course(shot, time):
    """A piece of a race, 1920 x 1080."""
    number, runners = SHOTS[shot]
    *layers, (top, soil) = LAYERS[number]
    out = ""
    for layer, speed in zip(layers, (60, 300, 900)):
        x = -(speed * (time + shot)) % 2400
        out += place(layer, x - 2400) + place(layer, x)
    out += rect(-10, 820, 1940, 300, soil, flat=True) + rect(-10, 820, 1940, 34, top, flat=True)
    for i, hero in enumerate(runners):
        jump = max(0, math.sin((time - 0.25 * (2 - i)) * 4.2 - 0.6)) * 190
        out += place(runner(h.HEROES[hero], time + i * 0.2, jump), 300 + i * 430 + time * 90, 822, 2)
    for i in range(9):
        x = 2300 + i * 190 - 1100 * time
        if x > 1350 + time * 90:
            out += place(g.coin(), x, 660 - 110 * math.sin(i * 0.8), 0.75)
    return out


def frame(number):
    time = number / RATE
    shot = int(time / SHOT)
    if shot < len(SHOTS):
        picture = course(shot, time - shot * SHOT)
        edge = min(time % SHOT, SHOT - time % SHOT)
    else:
        time -= len(SHOTS) * SHOT
        grow = min(1, time * 2.2)
        grow += 0.25 * math.sin(grow * math.pi)
        rays = "".join(place(rect(0, -70, 1400, 140, "sky", line=False, flat=True), 960, 540, 1, i * 45 + time * 14) for i in range(8))
        picture = rect(0, 0, 1920, 1080, "blue", line=False, flat=True) + rays + place(wordmark(), 960, 400, 0.05 + 1.35 * grow)
        picture += "".join(place(runner(h.HEROES[i], time + i * 0.13, 0), 440 + i * 260, 980, 2.2) for i in range(5))
        edge = min(time, SECONDS - number / RATE)
    # A quick blink of the dark between the shots
    return svg(WIDTH, HEIGHT, place(picture, 0, 0, 0.5) + rect(0, 0, WIDTH, HEIGHT, "ink", line=False, flat=True, alpha=round(max(0, 1 - edge * 8), 2)))


def main():
    MOVIE.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        def render(number):
            subprocess.run(["rsvg-convert", "-o", f"{folder}/{number:04}.png"], input=frame(number).encode(), check=True)
        with ThreadPoolExecutor(3) as pool:
            list(pool.map(render, range(SECONDS * RATE)))
        subprocess.run(["ffmpeg", "-y", "-loglevel", "error", "-framerate", str(RATE), "-i", f"{folder}/%04d.png", "-i", str(ASSETS / "sounds" / "title.ogg"),
                        "-t", str(SECONDS), "-af", f"afade=out:st={SECONDS - 1}:d=1", "-c:v", "libx264", "-preset", "slow", "-crf", "27", "-pix_fmt", "yuv420p",
                        "-c:a", "aac", "-b:a", "96k", "-movflags", "+faststart", "-fflags", "+bitexact", str(MOVIE)], check=True)
    print(f"{MOVIE.stat().st_size // 1024} KB")


if __name__ == "__main__":
    main()
