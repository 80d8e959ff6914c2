#!/usr/bin/env python3
"""Synthesises all sounds of the game into assets/sounds.

Effects are WAV files, named like the effect in lower case: the lobby's touch, button, closebutton, tabbutton,
matchbutton, findplayer, outgametoingame, start, equip, warning, scrolling, fail, celebrate, bigcelebrate,
completebuy, goodsmove, goodsarrived, roominstall, roominstalldone; the race's jump, jump2, dash, skill, coin,
hit, item, missile, explosion, heal, shield, siren, thunder, freeze, win, countdown, go.

Music loops without a gap: room1 to room5, shop, title, race1 to race3. With oggenc (Debian package vorbis-tools)
music becomes OGG, else it stays WAV. The result is always the same.
"""
import array
import math
import random
import shutil
import subprocess
import wave
from itertools import accumulate
from pathlib import Path

RATE = 22050
TARGET = Path(__file__).resolve().parent.parent / "assets" / "sounds"
chance = random.Random(7)

# One period of each wave, looked up instead of computed.
PERIOD = 1024
PHASES = [i / PERIOD for i in range(PERIOD)]
WAVES = {
    "sine": [math.sin(2 * math.pi * p) for p in PHASES],
    "soft": [math.sin(2 * math.pi * p) + 0.35 * math.sin(4 * math.pi * p) + 0.12 * math.sin(6 * math.pi * p) for p in PHASES],
    "reed": [sum(math.sin(2 * math.pi * n * p) / n for n in (1, 3, 5, 7)) for p in PHASES],
    "string": [0.7 * sum(math.sin(2 * math.pi * n * p) / n for n in range(1, 8)) for p in PHASES],
}


class Track:
    """Samples that sounds are mixed into. A looping track takes what rings past its end at its beginning."""

    def __init__(self, seconds, loop=False):
        self.samples = [0.0] * int(seconds * RATE)
        self.loop = loop

    def add(self, start, sound, volume=1.0):
        at, size = int(start * RATE), len(self.samples)
        for i, value in enumerate(sound, at):
            if i >= size:
                if not self.loop:
                    break
                i %= size
            self.samples[i] += value * volume

    def save(self, name, music=False):
        # All equally loud at their loudest, as far as their peaks allow.
        window = len(self.samples) if music else RATE // 10
        energy = list(accumulate((s * s for s in self.samples), initial=0.0))
        ends = range(min(window, len(self.samples)), len(self.samples) + 1, RATE // 100)
        loudness = math.sqrt(max(energy[end] - energy[max(0, end - window)] for end in ends) / window)
        gain = 32767 * min((0.08 if music else 0.15) / loudness, 0.6 / max(map(abs, self.samples)))
        file = TARGET / f"{name}.wav"
        with wave.open(str(file), "wb") as out:
            out.setparams((1, 2, RATE, 0, "NONE", ""))
            out.writeframes(array.array("h", (int(s * gain) for s in self.samples)).tobytes())
        if music and shutil.which("oggenc"):
            subprocess.run(["oggenc", "-Q", "-q", "2", "--serial", "1", str(file)], check=True)
            file.unlink()


def tone(pitch, length, shape="soft", end=None, attack=0.005, ring=3.0):
    """A note that dies away; `end` is the pitch it slides to, `ring` how fast it fades."""
    table, phase, out = WAVES[shape], 0.0, []
    count = int(length * RATE)
    slide = ((end or pitch) / pitch) ** (1 / max(1, count))
    step = pitch * PERIOD / RATE
    fade = math.exp(-ring / max(1, count))
    level = 1.0
    rise, release = attack * RATE, min(count, int(0.01 * RATE))
    for i in range(count):
        out.append(table[int(phase) % PERIOD] * level * min(1, i / rise) * min(1, (count - i) / release))
        phase += step
        step *= slide
        level *= fade
    return out


def noise(length, dull=0.0, ring=5.0):
    """A hiss; `dull` from 0 (bright) to nearly 1 (rumble)."""
    out, last, count = [], 0.0, int(length * RATE)
    release = min(count, int(0.01 * RATE))
    for i in range(count):
        last = last * dull + chance.uniform(-1, 1) * (1 - dull)
        out.append(last * math.exp(-ring * i / count) * (1 + 2 * dull) * min(1, (count - i) / release))
    return out


def hertz(note):
    """69 is the tuning A."""
    return 440 * 2 ** ((note - 69) / 12)


def jingle(name, notes, step, shape="soft", length=0.35, chord=()):
    """Notes one after the other, then a chord."""
    track = Track(step * len(notes) + length + (0.5 if chord else 0.1))
    for i, note in enumerate(notes):
        track.add(i * step, tone(hertz(note), length, shape), 0.8)
    for note in chord:
        track.add(step * len(notes), tone(hertz(note), length + 0.45, shape), 0.5)
    track.save(name)


def blend(name, *layers):
    """Layers are (start, sound, volume)."""
    track = Track(max(start + len(sound) / RATE for start, sound, _ in layers))
    for layer in layers:
        track.add(*layer)
    track.save(name)


def effects():
    # Lobby
    blend("touch", (0, tone(900, 0.05), 0.5))
    blend("button", (0, tone(520, 0.09, end=780), 0.8), (0, noise(0.02), 0.15))
    blend("closebutton", (0, tone(700, 0.11, end=400), 0.8))
    blend("tabbutton", (0, tone(620, 0.06), 0.7), (0.04, tone(830, 0.07), 0.6))
    jingle("matchbutton", (60, 67, 72), 0.07, "reed", 0.25)
    jingle("findplayer", (79, 84), 0.05, "sine", 0.12)
    blend("outgametoingame", (0, tone(160, 0.9, "string", 1200, 0.2, 1), 0.6), (0, noise(0.9, 0.6, 1), 0.4), (0.8, tone(1047, 0.4), 0.6))
    jingle("start", (67, 72, 76, 79), 0.11, "soft", 0.4, (72, 76, 79, 84))
    blend("equip", (0, noise(0.05, 0.3), 0.5), (0.03, tone(440, 0.12), 0.7), (0.1, tone(880, 0.2), 0.6))
    blend("warning", (0, tone(233, 0.13, "reed"), 0.6), (0.15, tone(196, 0.2, "reed"), 0.6))
    blend("scrolling", (0, tone(1200, 0.03), 0.4))
    jingle("fail", (64, 60, 57, 53), 0.14, "reed", 0.25)
    jingle("celebrate", (72, 76, 79, 84), 0.08, "soft", 0.3, (76, 79, 84))
    jingle("bigcelebrate", (60, 64, 67, 72, 67, 72, 76), 0.1, "string", 0.3, (60, 67, 72, 76, 84))
    blend("completebuy", (0, tone(1319, 0.1), 0.6), (0.08, tone(1760, 0.5), 0.8), (0.02, noise(0.05), 0.3))
    blend("goodsmove", (0, tone(400, 0.25, end=1200), 0.5), (0, noise(0.25, 0.5), 0.3))
    blend("goodsarrived", (0, tone(1568, 0.07), 0.7), (0.05, tone(2093, 0.18), 0.7))
    blend("roominstall", *((i * 0.16, noise(0.09, 0.8), 1) for i in range(4)), *((i * 0.16, tone(180, 0.08), 0.7) for i in range(4)))
    blend("roominstalldone", (0, tone(110, 0.25, end=70), 1), (0, noise(0.15, 0.8), 0.7), (0.15, tone(1047, 0.4), 0.5))
    # Race
    blend("jump", (0, tone(330, 0.18, end=700), 0.8))
    blend("jump2", (0, tone(440, 0.18, end=990), 0.8), (0.05, tone(660, 0.15, end=1320), 0.3))
    blend("dash", (0, noise(0.4, 0.4, 3), 0.8), (0, tone(220, 0.35, "string", 660), 0.4))
    jingle("skill", (72, 79, 84), 0.05, "soft", 0.25)
    blend("coin", (0, tone(988, 0.06), 0.5), (0.05, tone(1319, 0.15), 0.5))  # up to 10 a second
    blend("hit", (0, noise(0.18, 0.7), 1), (0, tone(220, 0.2, "reed", 90), 0.7))
    jingle("item", (76, 81, 88), 0.05, "soft", 0.2)
    blend("missile", (0, noise(0.7, 0.6, 2), 0.8), (0, tone(900, 0.7, end=250, ring=1), 0.35))
    blend("explosion", (0, noise(0.9, 0.92, 4), 1.5), (0, tone(120, 0.6, end=35), 1), (0, noise(0.2, 0.3), 0.6))
    jingle("heal", (72, 79, 84), 0.09, "sine", 0.4)
    blend("shield", (0, tone(520, 0.5, "sine", 1040, 0.05), 0.7), (0, tone(780, 0.5, "sine", 1560, 0.05), 0.4))
    blend("siren", *((i * 0.25, tone(700, 0.25, "reed", 1050, 0.01, 0.3), 0.5) for i in range(4)))
    blend("thunder", (0, noise(0.12), 1), (0.05, noise(1.2, 0.93, 4), 1.6))
    blend("freeze", *((i * 0.05, tone(2400 - i * 190, 0.2, "sine"), 0.5) for i in range(7)), (0, noise(0.3), 0.2))
    jingle("win", (67, 67, 67, 72, 76, 79), 0.13, "string", 0.3, (72, 76, 79, 84))
    blend("countdown", (0, tone(523, 0.25, "reed", ring=2), 0.7))
    blend("go", (0, tone(1047, 0.6, "reed", ring=2), 0.6), (0, tone(1319, 0.6, "reed", ring=2), 0.4))


# Chords as steps above the key; each lasts a bar.
MAJOR, MINOR = (0, 4, 7), (0, 3, 7)
SCALES = {MAJOR: (0, 2, 4, 7, 9), MINOR: (0, 3, 5, 7, 10)}

# Name: key, scale, beats a minute, chord roots of four phrases, lead, pad, drums (0 none, 1 light, 2 driving)
SONGS = {
    "title": (60, MAJOR, 112, ((0, 7, 9, 5), (0, 7, 5, 7), (9, 5, 0, 7), (5, 7, 0, 0)), "string", "soft", 2),
    "room1": (65, MAJOR, 92, ((0, 9, 5, 7), (0, 9, 2, 7), (5, 7, 4, 9), (2, 7, 0, 0)), "soft", "sine", 1),
    "room2": (67, MAJOR, 84, ((0, 5, 0, 7), (9, 5, 2, 7), (0, 5, 0, 7), (5, 7, 0, 0)), "sine", "soft", 0),
    "room3": (62, MAJOR, 108, ((0, 0, 5, 7), (0, 9, 5, 7), (5, 5, 0, 0), (2, 7, 0, 0)), "reed", "sine", 1),
    "room4": (57, MINOR, 120, ((0, 8, 3, 10), (0, 8, 5, 7), (0, 8, 3, 10), (5, 7, 0, 0)), "reed", "string", 2),
    "room5": (62, MINOR, 78, ((0, 5, 0, 7), (8, 3, 5, 7), (0, 5, 8, 7), (5, 7, 0, 0)), "sine", "string", 1),
    "shop": (64, MAJOR, 104, ((0, 9, 2, 7), (0, 9, 2, 7), (5, 4, 2, 7), (5, 7, 0, 0)), "soft", "sine", 1),
    "race1": (67, MAJOR, 148, ((0, 7, 9, 5), (0, 7, 5, 7), (5, 7, 9, 9), (5, 7, 0, 0)), "reed", "soft", 2),
    "race2": (64, MINOR, 156, ((0, 8, 10, 0), (0, 8, 10, 7), (5, 0, 8, 10), (5, 7, 0, 0)), "string", "reed", 2),
    "race3": (62, MAJOR, 140, ((0, 10, 5, 0), (0, 10, 5, 7), (9, 5, 0, 7), (10, 5, 0, 0)), "soft", "string", 2),
}
# Where the lead's notes begin within a bar of 8 eighths, with their lengths.
RHYTHMS = (((0, 2), (2, 1), (3, 1), (4, 2), (6, 2)), ((0, 3), (3, 1), (4, 2), (6, 1), (7, 1)), ((0, 1), (1, 1), (2, 2), (4, 3), (7, 1)), ((0, 2), (2, 2), (4, 4)))


def chord(scale, root):
    minor = scale == MINOR and root in (0, 5, 7) or scale == MAJOR and root in (2, 4, 9)
    return [root + step for step in (MINOR if minor else MAJOR)]


def melody(scale, phrases):
    """A tune that wanders in steps, meets each chord on the first beat and rests on it at the end of each phrase."""
    steps = SCALES[scale]
    tune, place = [], 5
    for number, phrase in enumerate(phrases):
        for bar, root in enumerate(phrase):
            if number and bar < 2 and phrase[:2] == phrases[0][:2]:
                tune.append(tune[bar])  # the theme again
                continue
            rhythm = RHYTHMS[3 if bar == 3 else (bar + number // 2) % 3]
            notes = []
            for k, (at, length) in enumerate(rhythm):
                place = min(9, max(1, place + chance.choice((-1, -1, 1, 1, 2, -2, 0))))
                pitch = steps[place % 5] + 12 * (place // 5)
                tones = [t % 12 + octave for t in chord(scale, root) for octave in (-12, 0, 12, 24)]
                rubs = length > 1 and any(abs(t - pitch) == 1 for t in tones)
                if k == 0 or length == 4 or rubs:
                    pitch = min(tones, key=lambda t: abs(t - pitch))
                notes.append((at, length, pitch))
            tune.append(notes)
    return tune


def song(name, key, scale, tempo, phrases, lead, pad, drums):
    eighth = 30 / tempo
    bars = [root for phrase in phrases for root in phrase]
    track = Track(len(bars) * 8 * eighth, loop=True)
    kick, snare, hat = tone(130, 0.16, "sine", 45), noise(0.14, 0.2, 6), noise(0.04, 0, 5)
    tune = melody(scale, phrases)
    for bar, root in enumerate(bars):
        start = bar * 8 * eighth
        for note in chord(scale, root):
            track.add(start, tone(hertz(key - 12 + note), 8 * eighth, pad, attack=0.08, ring=1.2), 0.11)
        bass = key - 24 + root  # small loudspeakers have nothing deeper
        for at, note in ((0, 0), (3, 0), (4, 7), (6, 12)) if drums else ((0, 0), (4, 7)):
            track.add(start + at * eighth, tone(hertz(bass + note), 1.8 * eighth, "soft"), 0.3)
        for at, length, note in tune[bar]:
            track.add(start + at * eighth, tone(hertz(key + note), length * eighth * 1.1, lead, attack=0.012, ring=2.2), 0.24)
        for at in range(8):
            if drums == 2 and at % 4 == 0 or drums == 1 and at == 0:
                track.add(start + at * eighth, kick, 0.6)
            if drums == 2 and at % 4 == 2 or drums == 1 and at == 4:
                track.add(start + at * eighth, snare, 0.22)
            if drums and (drums == 2 or at % 2):
                track.add(start + at * eighth, hat, 0.09)
    track.save(name, music=True)


def main():
    TARGET.mkdir(parents=True, exist_ok=True)
    effects()
    for name, parts in SONGS.items():
        chance.seed(name)
        song(name, *parts)
    print(f"{sum(f.stat().st_size for f in TARGET.iterdir()) // 1024} KB")


if __name__ == "__main__":
    main()
