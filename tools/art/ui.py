"""Buttons, panels, gauges and the race HUD. Panels keep their corners within 32 pixels: they stretch in nine parts."""
from .draw import *
from . import glyphs as g


def button(colour):
    return (rect(2, 2, 92, 92, dark(colour, 0.38), 24, flat=True) + rect(4, 4, 88, 78, light(colour, 0.45), 22, line=False, flat=True) +
            rect(4, 10, 88, 72, colour, 21, line=False, flat=True))


def panel(colour, edge):
    return rect(2, 2, 92, 92, edge, 24, flat=True) + rect(9, 9, 78, 78, colour, 18, line=False, flat=True)


def bar(colour):
    return rect(2, 2, 92, 28, colour, 14, flat=True) + rect(14, 7, 68, 5, light(colour, 0.5), 2.5, line=False, flat=True)


def round_button(colour, glyph):
    """Both races' thumb buttons."""
    return (circle(100, 104, 94, dark(colour, 0.4), flat=True) + circle(100, 96, 90, colour, flat=True) +
            stroke("M30 80A76 76 0 0 1 100 22", light(colour, 0.6), 8) +
            place(glyph, 100, 98, 1.15))


def frame(colour, w=128, h=128, fill="night"):
    return (rect(2, 2, w - 4, h - 4, colour, 22) + rect(12, 12, w - 24, h - 24, fill, 14, flat=True))


# The outer pixels that keep their size when the picture is stretched.
STRETCHING = {"btn_blue": 32, "btn_green": 32, "btn_red": 32, "btn_grey": 32, "btn_yellow": 32, "panel_": 32, "popup": 32,
              "input_field": 32, "round": 32, "select_frame": 32, "row_": 32, "slider_track": 16,
              "slider_fill": 16, "gauge_": 16}


def sprites():
    out = {}
    for name, colour in dict(blue="blue", green="green", red="red", grey="steel", yellow="gold").items():
        out[f"btn_{name}"] = svg(96, 96, button(colour))
    out["btn_close"] = svg(96, 96, button("red") + stroke("M32 28L64 60M64 28L32 60", "white", 11))
    out["btn_back"] = svg(96, 96, button("blue") + stroke("M56 24L36 44L56 64", "white", 11))
    out["panel_dark"] = svg(96, 96, panel("night", "violet"))
    out["panel_light"] = svg(96, 96, panel("white", "mist"))
    out["popup"] = svg(96, 96, panel("cream", "orange"))
    out["slider_track"] = svg(96, 32, rect(2, 2, 92, 28, "night", 14, flat=True))
    out["slider_fill"] = svg(96, 32, bar("lime"))
    out["slider_knob"] = svg(64, 64, circle(32, 32, 28, "white") + circle(32, 32, 12, "gold", line=False))
    out["input_field"] = svg(96, 96, rect(2, 2, 92, 92, "white", 20, flat=True) +
                             rect(8, 6, 80, 8, "mist", 4, line=False, flat=True))
    out["check_box"] = svg(64, 64, rect(4, 4, 56, 56, "white", 14, flat=True))
    out["check_mark"] = svg(64, 64, limb("M16 34L28 46L50 18", "green", 9))
    out["white"] = svg(32, 32, rect(0, 0, 32, 32, "#ffffff", line=False, flat=True))
    out["circle"] = svg(128, 128, circle(64, 64, 64, "#ffffff", line=False, flat=True))
    out["round"] = svg(96, 96, rect(0, 0, 96, 96, "#ffffff", 24, line=False, flat=True))
    out["glow"] = svg(96, 96, "".join(circle(48, 48, 46 - 8 * i, "cream", line=False, flat=True, alpha=0.2) for i in range(5)))
    out["spinner"] = svg(128, 128, "".join(
        circle(64 + 46 * math.sin(i * math.pi / 4), 64 - 46 * math.cos(i * math.pi / 4), 5 + i, "white", line=False,
               flat=True, alpha=0.3 + 0.1 * i) for i in range(8)))
    out["arrow_right"] = svg(64, 64, limb("M22 12L42 32L22 52", "white", 10))
    out["arrow_left"] = svg(64, 64, limb("M42 12L22 32L42 52", "white", 10))
    out["arrow_down"] = svg(64, 64, poly([(8, 18), (56, 18), (32, 52)], "gold"))
    out["lock"] = svg(64, 64, place(g.lock(), 32, 32, 0.6))
    out["select_frame"] = svg(96, 96, limb("M30 8H66Q88 8 88 30V66Q88 88 66 88H30Q8 88 8 66V30Q8 8 30 8Z", "gold", 6))

    # Race HUD
    out["hud_jump"] = svg(200, 200, round_button("lime", g.arrow_up("white")))
    out["hud_dash"] = svg(200, 200, round_button("orange", g.dash("white")))
    out["hud_pause"] = svg(96, 96, button("blue") + rect(30, 24, 13, 40, "white", 5, line=False) +
                           rect(53, 24, 13, 40, "white", 5, line=False))
    out["hud_item_slot"] = svg(128, 128, circle(64, 64, 60, "gold") + circle(64, 64, 48, "night", flat=True))
    out["hud_pip_on"] = svg(32, 32, circle(16, 16, 13, "gold"))
    out["hud_pip_off"] = svg(32, 32, circle(16, 16, 13, "night", flat=True))
    for grade, colour in enumerate(("steel", "sky", "purple"), 1):
        out[f"hud_equip_{grade}"] = svg(128, 128, frame(colour))
    out["hud_cool"] = svg(128, 128, rect(12, 12, 104, 104, "ink", 14, line=False, flat=True, alpha=0.65))
    out["gauge_back"] = out["slider_track"]
    for name, colour in dict(hp="lime", friend="sky", enemy="red", skill="gold", fill="blue", full="#d9920f").items():
        out[f"gauge_{name}"] = svg(96, 32, bar(colour))
    for side, colour in dict(me="gold", team="blue", enemy="red", amber="#d98a0b").items():  # amber: the player's, under white letters
        out[f"row_{side}"] = svg(96, 96, rect(2, 2, 92, 92, dark(colour, 0.45), 20, flat=True) +
                                 rect(8, 8, 80, 80, dark(colour, 0.1), 15, line=False, flat=True))
    out["marker_enemy"] = svg(48, 64, path("M24 60L6 30A20 20 0 1 1 42 30Z", "red") + circle(24, 22, 8, "white", line=False, flat=True))
    for name in out:
        for start, border in STRETCHING.items():
            if name.startswith(start):
                out[name] = out[name].replace("<svg ", f'<svg data-border="{border}" ', 1)
    return out
