"""Surfaces, cards and signs of the lobby's screens. Surfaces stretch in nine parts; white ones take any colour."""
from .draw import *
from . import glyphs as g
from .race import icon

GRADES = ("mist", "steel", "blue", "purple", "gold")  # 0: not owned


def surface(top, lip, r=26):
    """Paper that lies on the page: its lower edge is thick."""
    return rect(2, 2, 92, 92, lip, r, flat=True) + rect(4, 4, 88, 82, top, r - 2, line=False, flat=True)


def card(colour):
    """A thick rim in the colour of the grade around its pale tint."""
    return (rect(2, 2, 92, 92, dark(colour, 0.3), 24, flat=True) + rect(4, 4, 88, 84, colour, 22, line=False, flat=True) +
            rect(11, 11, 74, 70, light(colour, 0.62), 15, line=False, flat=True))


def rays(w, h, x, y, count, alpha):
    """Beams from one point, half as many as gaps."""
    far, step = 2 * max(w, h), math.pi / count
    beams = "".join(poly([(x, y), (x + far * math.cos(a), y + far * math.sin(a)), (x + far * math.cos(a + step), y + far * math.sin(a + step))],
                         "#ffffff", line=False, flat=True, alpha=alpha) for a in (2 * step * i + step / 2 for i in range(count)))
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="{h}" viewBox="0 0 {w} {h}">\n{beams}</svg>\n'


def fade(name, *stops):
    marks = "".join(f'<stop offset="{o}" stop-color="#ffffff" stop-opacity="{a}"/>' for o, a in stops)
    return ('<svg xmlns="http://www.w3.org/2000/svg" data-border="16" width="64" height="256" viewBox="0 0 64 256"><defs><linearGradient id="f" x1="0%" y1="0%" x2="0%" y2="100%">'
            f'{marks}</linearGradient></defs><rect width="64" height="256" fill="url(#f)"/></svg>\n')


SIGNS = {
    "heroes": place(g.portrait("blue"), 14, 0, 0.8) + place(g.portrait("coral"), -14, 6, 0.9), "shop": g.purse("brown"), "guild": g.shield("rose"),
    "rooms": g.sofa("red"), "league": g.trophy(), "quests": rect(-32, -38, 64, 80, "cream", 8) + limb("M-16 -12L-8 -4L4 -18", "green", 5) +
    limb("M-16 16L-8 24L4 10", "green", 5) + stroke("M12 -8H22M12 20H22", "slate", 6) + rect(-16, -46, 32, 16, "orange", 6),
    "clock": g.clock(), "pass": g.crown(), "records": g.flag(), "packages": g.gift("purple"), "gear": g.gear(),
    "emoji": circle(0, 0, 38, "gold") + g.eyes(0, -8, 13, 6) + stroke("M-16 10Q0 28 16 10", "ink", 6),
    "items": g.magnet(), "challenge": g.target(), "box": g.chest("purple"), "medal": star(0, 0, 44, "lime"),
    "elements": g.element(), "heart": g.heart(), "bolt": g.bolt(), "up": g.arrow_up(), "hammer": g.hammer(), "look": limb("M14 14L36 36", "orange", 13) + circle(-8, -8, 28, "sky") + stroke("M-24 -12A18 18 0 0 1 -10 -26", "white", 6),
    "music": limb("M-18 26V-32L30 -40V16", "purple", 9) + oval(-28, 28, 14, 11, "purple") + oval(20, 20, 14, 11, "purple"),
    "sound": path("M-40 -14H-20L4 -36V36L-20 14H-40Z", "teal") + limb("M18 -16Q28 0 18 16M32 -28Q50 0 32 28", "teal", 7),
    "bell": circle(0, 32, 10, "orange") + path("M-38 26Q-26 10 -26 -8Q-26 -38 0 -38Q26 -38 26 -8Q26 10 38 26Z", "gold") + circle(0, -42, 6, "gold"),
    "night": path("M14 -42A42 42 0 1 0 42 18A34 34 0 0 1 14 -42Z", "sky") + star(28, -14, 12, "gold", 4, 0.4),
    "ad": g.speech("sky", place(poly([(-9, -12), (14, 0), (-9, 12)], "white"), 0, -4)),
    "info": circle(0, 0, 38, "sky") + circle(0, -17, 6.5, "white", line=False, flat=True) + rect(-5.5, -5, 11, 27, "white", 4, line=False, flat=True),
    "chat": g.speech("cream", stroke("M-22 -14H22M-22 2H10", "slate", 7)),
}


def sprites():
    out = {"sheet": surface("#fff6e0", "#e2c9a0"), "sheet_dark": surface("#4a4375", "#332d57"), "page_rays": rays(1920, 1080, 960, 1180, 18, 0.05),
           "rays": rays(640, 640, 320, 320, 12, 0.35), "shade_down": fade("d", (0, 0), (1, 1)), "shade_up": fade("u", (0, 1), (1, 0)),
           "pill": svg(96, 96, rect(0, 0, 96, 96, "#ffffff", 48, line=False, flat=True)),
           "speech_tail": svg(48, 40, path("M4 0Q14 24 6 36Q34 30 44 0Z", "#fff6e0", flat=True)),
           "ribbon_end": svg(96, 96, path("M94 4H4L34 48L4 92H94Z", dark("orange", 0.28), flat=True)),
           "ribbon": svg(96, 96, rect(2, 2, 92, 92, dark("orange", 0.3), 16, flat=True) + rect(4, 4, 88, 80, light("orange", 0.35), 14, line=False, flat=True) +
                         rect(4, 10, 88, 74, "orange", 13, line=False, flat=True)),
           "tab_off": svg(96, 96, path("M2 100V34Q2 10 26 10H70Q94 10 94 34V100Z", "#4a4375", flat=True)),
           "tab_on": svg(96, 96, path("M2 100V26Q2 2 26 2H70Q94 2 94 26V100Z", "#fff6e0", flat=True)),
           "dot": svg(64, 64, circle(32, 32, 26, "white", flat=True) + circle(32, 32, 19, "red", line=False, flat=True)),
           "knob": svg(64, 64, circle(32, 32, 28, "white", flat=True) + circle(32, 32, 14, "blue", line=False, flat=True)),
           "step_1": svg(96, 96, surface("gold", dark("gold", 0.3), 10)), "step_2": svg(96, 96, surface("mist", dark("mist", 0.3), 10)),
           "step_3": svg(96, 96, surface("tan", dark("tan", 0.3), 10))}
    rows = dict(row=("#fffdf6", "#dcc59c"), row_friend=("#cfe2f9", "#93b6e0"), row_rival=("#fad5cf", "#dd9c92"))
    for name, (top, lip) in rows.items():
        out[name] = rect(2, 2, 92, 92, lip, 20, line=False, flat=True) + rect(2, 2, 92, 88, top, 20, line=False, flat=True)
    for name in ("sheet", "sheet_dark", *rows):
        out[name] = svg(96, 96, out[name])
    for grade, colour in enumerate(GRADES):
        out[f"card_{grade}"] = svg(96, 96, card(colour))
    for name in ("sheet", "sheet_dark", *rows, "ribbon", "tab_off", "tab_on", "step_1", "step_2", "step_3", *(f"card_{i}" for i in range(5))):
        out[name] = out[name].replace("<svg ", '<svg data-border="32" ', 1)
    out["pill"] = out["pill"].replace("<svg ", '<svg data-border="48" ', 1)
    for name, sign in SIGNS.items():
        out[f"sign_{name}"] = icon(sign, 128)
    out["pointer"] = icon(g.place(g.arrow_up("gold"), 0, 0, 1, 180), 144)
    return out
