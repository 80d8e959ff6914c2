"""Course, pick-ups and effects of the race."""
from .draw import *
from . import glyphs as g


def icon(glyph, size=100, scale=None):
    return svg(size, size, place(glyph, size / 2, size / 2, scale or size / 100 * 0.94))


DEPTH = 28  # of what can be seen of the ground from above: opponents run there


def above(content):
    return place(content, 0, DEPTH)


def ground(top, soil):
    """Joins its neighbour on both sides: nothing is outlined there, and the colours reach beyond the edges. Deep enough
    for the lower edge of the screen."""
    tufts = "M-20 34" + "".join(f"Q{x + 10} 54 {x + 20} 34" for x in range(-20, 180, 20))
    surface = fade(-20, 0, 200, DEPTH + 12, dark(top, 0.12), top) + rect(-20, 0, 200, 5, "ink", line=False, flat=True)
    return svg(160, 270 + DEPTH, surface + above(rect(-20, 10, 200, 284, soil, line=False, flat=True) +
               "".join(rect(x, y, 44, 16, dark(soil, 0.15), 8, line=False, flat=True) for x, y in ((16, 74), (92, 112), (30, 154), (100, 196), (22, 236))) +
               "".join(rect(x, y, 22, 12, light(soil, 0.15), 6, line=False, flat=True) for x, y in ((98, 66), (36, 116), (112, 164), (48, 200), (104, 240))) +
               stroke(tufts, "ink", 4) + path(tufts + "V10H-20Z", top, line=False, flat=True) +
               rect(-20, 8, 200, 7, light(top, 0.45), line=False, flat=True)))


def edge(top, soil):
    """Where the ground ends at a pit."""
    return svg(16, 270 + DEPTH, rect(0, 0, 16, 300, "ink", line=False, flat=True) + rect(5, 5, 11, DEPTH + 30, dark(top, 0.18), line=False, flat=True) +
               fade(5, DEPTH + 36, 11, 240, dark(soil, 0.35), "ink"))


def platform(top, soil):
    return svg(320, 40, rect(2, 2, 316, 36, soil, 14) + rect(8, 5, 304, 13, top, 7, line=False, flat=True) +
               "".join(rect(x, 24, 24, 6, dark(soil, 0.25), 3, line=False, flat=True) for x in (40, 120, 200, 262)))


def spike():
    return (poly([(4, 98), (16, 34), (32, 98)], "coral") + poly([(48, 98), (64, 34), (76, 98)], "coral") +
            poly([(20, 98), (40, 4), (60, 98)], "red") + rect(2, 84, 76, 14, "slate", 5))


def high_obstacle():
    """Hangs in the way of those who jump."""
    return (limb("M60 4V60", "steel", 8) + star(60, 116, 58, "slate", 10, 0.72) + circle(60, 116, 34, "night") +
            g.eyes(60, 112, 12, 6, "gold") + stroke("M46 132H74", "gold", 5))


def roller():
    """A grumpy barrel with legs that comes towards the runners."""
    return (limb("M34 90V98M66 90V98", "bark", 8) + rect(8, 10, 84, 80, "orange", 26) + stroke("M12 34H88M12 70H88", "bark", 6) +
            g.eyes(38, 52, 12, 6) + stroke("M18 38L34 44M58 38L44 44", "ink", 5))


def block():
    return rect(2, 2, 96, 96, "steel", 10) + rect(18, 18, 64, 64, "slate", 8, line=False) + "".join(
        circle(x, y, 4, "mist", line=False, flat=True) for x in (10, 90) for y in (10, 90)) + star(50, 50, 22, "gold", 4, 0.4)


def missile(colour):
    return svg(120, 80, place(g.rocket("white", colour), 62, 40, 1.12))


def thunderbolt():
    return svg(120, 400, poly([(70, 2), (18, 170), (52, 170), (20, 290), (46, 290), (30, 398), (104, 244), (72, 244), (106, 130), (70, 130), (98, 2)], "gold") +
               stroke("M74 20L36 156H70L44 276", "cream", 7))


def freeze_block():
    return svg(140, 160, rect(6, 6, 128, 148, "sky", 22, alpha=0.7) + stroke("M28 62V34Q30 28 38 28H62M112 96V120M96 132H108", "white", 8))


def speed_lines():
    return svg(260, 140, "".join(rect(x, y, w, 8, "white", 4, line=False, flat=True, alpha=0.85)
                                 for x, y, w in ((60, 8, 180), (10, 36, 150), (90, 64, 160), (0, 92, 190), (70, 120, 120))))


def sprites():
    out = {
        "spike": svg(80, 100, spike()), "spike_high": svg(120, 180, high_obstacle()), "spike_moving": svg(100, 100, roller()),
        "spike_unbreakable": svg(100, 100, block()),
        "coin": icon(g.coin(), 64), "potion": icon(g.potion(), 80), "random_box": icon(g.random_box()),
        "pickup_booster": icon(g.booster()), "pickup_giant": icon(g.mushroom()), "pickup_wing": icon(g.wing()), "pickup_siren": icon(g.siren()),
        "snowball": icon(g.snowball(), 140), "missile1": missile("red"), "missile2": missile("blue"), "thunderbolt": thunderbolt(),
        "ufo": icon(g.ufo(), 160), "shield_bubble": icon(g.bubble(alpha=0.3), 200), "freeze_block": freeze_block(),
        "slow_cloud": icon(g.cloud("purple") + place(g.swirl("mist"), 0, 2, 0.6), 140), "speed_lines": speed_lines(),
        "shock": icon(g.bolt() + place(g.bolt("cream"), -32, 4, 0.5, -30) + place(g.bolt("cream"), 34, 0, 0.5, 30), 120),
        "lock_on": icon(g.target(), 140), "heal": icon(g.cross() + place(g.cross("lime"), 34, -32, 0.35), 100),
        "dust_puff": icon(g.cloud("cream"), 80), "explosion": icon(g.burst(), 220),
        "star_trail": icon(star(0, 0, 46, "gold") + star(-2, -2, 22, "cream", line=False, flat=True), 48),
        "beam": svg(160, 300, poly([(50, 0), (110, 0), (158, 300), (2, 300)], "cream", line=False, flat=True, alpha=0.55)),
        "pit": svg(16, 300, fade(0, 0, 16, 300, "night", "ink", mix("ink", "#000000", 0.5))),
        "shadow": svg(100, 24, oval(50, 12, 50, 12, "ink", line=False, flat=True, alpha=0.35)),
        "finish": icon(g.flag(), 140),
    }
    for i, colour in enumerate(("lime", "pink", "sky"), 1):
        out[f"jelly{i}"] = icon(g.jelly(colour), 64)
    for i, (grade, colour) in enumerate(dict(c="tan", b="blue", a="purple", s="red").items(), 1):
        out[f"pocket_{grade}"] = icon(g.pocket(colour, i), 90)
    return {f"race/{name}": picture for name, picture in out.items()}
