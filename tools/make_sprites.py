#!/usr/bin/env python3
"""Draws all sprites of the game into assets/sprites. Run it after a change under tools/art."""
import importlib
from pathlib import Path

TARGET = Path(__file__).resolve().parent.parent / "assets" / "sprites"
FAMILIES = ("ui", "race", "heroes", "worlds", "lobby", "rooms", "menu")


def main():
    drawn = {}
    for family in FAMILIES:
        drawn |= importlib.import_module(f"art.{family}").sprites()
    for old in TARGET.rglob("*.svg"):
        if str(old.relative_to(TARGET).with_suffix("")) not in drawn:
            old.unlink()
    for name, picture in drawn.items():
        file = TARGET / f"{name}.svg"
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(picture)
    print(f"{len(drawn)} sprites, {sum(map(len, drawn.values())) // 1024} KB")


if __name__ == "__main__":
    main()
