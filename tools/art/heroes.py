"""The 24 heroes, each told apart by its silhouette.

One row describes a hero; the parts of the race rig, the full-body picture, the emblem and the portrait
icons are all put together from it. Everybody faces right.
"""
from .draw import *
from . import glyphs as g

# Where the joints of the rig lie above the feet (x, y up). Each part's picture turns around its middle.
HIP, SHOULDER, TRUNK, HEAD = (8, 30), (2, 56), (0, 44), (4, 84)


# Head gear, drawn over a head of radius 29 around (0, 0); `behind` parts come first.

def cap(c, d):
    return path("M-31 -6Q-30 -36 0 -36Q30 -36 31 -8Q0 -18 -31 -6Z", c) + path("M8 -14Q40 -18 48 -6Q28 -4 10 -6Z", d) + circle(0, -36, 5, d)


def ponytail(c, d):
    return (path("M-24 -22Q-60 -34 -56 18Q-46 22 -40 10Q-34 0 -26 -8Z", c) +
            path("M-31 4Q-34 -34 0 -34Q32 -34 31 -8Q10 -8 4 -22Q-10 -2 -20 -4Q-22 10 -31 4Z", c) + circle(-30, -20, 7, d))


def beret(c, d):
    return limb("M2 -40L8 -48", c, 4) + path("M-36 -12Q-44 -40 4 -40Q40 -38 32 -16Q0 -24 -36 -12Z", c)


def spikes(c, d):
    return (poly([(-30, -18), (-48, -28), (-34, -2)], d) + poly([(-16, -30), (-26, -50), (-2, -34)], d) + poly([(4, -32), (8, -52), (20, -28)], d) +
            path("M-32 12Q-38 -36 2 -36Q38 -34 36 -10Q12 -20 -4 -10Q-14 0 -14 18Z", c) + circle(16, -24, 4, "ink", line=False, flat=True))


def cat_ears(c, d):
    return poly([(-28, -14), (-30, -46), (-4, -28)], c) + poly([(8, -27), (26, -46), (29, -12)], c) + poly([(-22, -24), (-24, -36), (-14, -29)], d, line=False)


def plume(c, d):
    return (path("M-2 -32Q-10 -62 -44 -42Q-28 -36 -26 -22Z", d) + path("M-33 14V-6A33 32 0 0 1 33 -6V-2H4V10H-8V18Q-20 24 -33 14Z", c) +
            stroke("M12 -2H32", "ink", 5))


def antenna(c, d):
    return limb("M0 -30V-44", "steel", 4) + circle(0, -48, 8, d) + rect(-33, -31, 64, 58, c, 12) + rect(-8, -12, 36, 24, "night", 8, flat=True) + g.eyes(10, 0, 9, 4, "lime") + circle(-24, 0, 8, d)


def tricorn(c, d):
    return path("M-44 -12Q-34 -22 -28 -38Q0 -54 26 -38Q34 -22 48 -16Q4 -28 -44 -12Z", c) + place(cross_bones(), 0, -30, 0.3) + stroke("M4 -8L32 -14", "ink", 4) + oval(19, -2, 7, 8, "ink", line=False, flat=True)


def cross_bones():
    return circle(0, -6, 20, "white", line=False, flat=True) + rect(-10, 6, 20, 14, "white", 4, line=False, flat=True) + g.eyes(0, -4, 8, 5)


def pointed(c, d):
    return path("M-24 -20Q-16 -56 -38 -66Q6 -64 24 -20Z", c) + path("M-48 -14Q0 -34 48 -14Q0 -2 -48 -14Z", c) + star(-8, -38, 9, d)


def crest(c, d):
    return (path("M-4 -26Q-22 -46 -8 -50Q-2 -46 0 -40Q2 -56 14 -50Q18 -40 8 -26Z", d))


def lamp(c, d):
    return path("M-34 -10Q-32 -38 0 -38Q32 -38 34 -10Z", c) + rect(-40, -14, 84, 8, c, 4) + circle(20, -24, 10, d) + circle(20, -24, 5, "white", line=False, flat=True)


def ninja(c, d):
    return (path("M-26 -8Q-50 -22 -62 -8Q-48 -6 -52 6Q-36 8 -26 0Z", d) + path("M-31 4Q-34 -33 0 -33Q32 -33 31 -6L-8 -8Z", c) +
            path("M-30 10L31 8Q28 31 0 31Q-22 31 -30 10Z", c) + rect(-32, -14, 64, 9, d, 3))


def ice_crown(c, d):
    return path("M-33 30Q-44 -36 0 -34Q34 -34 31 -6Q10 -10 2 -22Q-10 0 -14 6Q-14 24 -33 30Z", c) + poly([(-18, -26), (-20, -48), (-6, -38), (2, -58), (10, -38), (24, -48), (22, -26)], d)


def chef(c, d):
    return path("M-24 -18L-26 -34Q-48 -46 -26 -58Q-16 -72 2 -64Q26 -72 30 -54Q44 -42 24 -32L24 -18Z", c) + stroke("M-10 -30V-42M8 -30V-42", "mist", 4)


def headphones(c, d):
    return path("M-30 0Q-46 -50 -8 -36Q0 -56 12 -38Q38 -44 30 -6Q10 -10 6 -20Q-12 -4 -22 0Z", c) + limb("M-6 -4V-20A28 28 0 0 1 2 -33", d, 6) + oval(-6, 2, 11, 14, d)


def fox_ears(c, d):
    return poly([(-30, -10), (-34, -52), (-4, -29)], c) + poly([(6, -29), (26, -52), (30, -12)], c) + poly([(-26, -34), (-34, -52), (-16, -39)], d) + path("M2 8Q18 2 38 10Q24 28 4 25Z", "white", line=False, flat=True) + circle(37, 9, 5, "ink", line=False, flat=True)


def bear_ears(c, d):
    return circle(-22, -26, 13, c) + circle(20, -27, 13, c) + oval(18, 10, 14, 11, d, line=False, flat=True) + g.eyes(13, -5, 9, 4) + oval(21, 5, 5, 4, "ink", line=False, flat=True)


def top_hat(c, d):
    return rect(-22, -66, 44, 46, c, 4) + rect(-22, -34, 44, 10, d) + rect(-40, -25, 80, 9, c, 4)


def bandana(c, d):
    return path("M-28 -14L-50 -20L-44 -4L-54 6L-28 -4Z", c) + path("M-31 -8Q-30 -33 0 -33Q30 -33 31 -12Z", c) + "".join(circle(x, y, 3, d, line=False, flat=True) for x, y in ((-14, -20), (2, -25), (17, -19)))


def rock(c, d):
    return (poly([(-34, 16), (-38, -14), (-18, -40), (14, -42), (36, -20), (34, 18), (12, 32), (-16, 32)], c) + path("M-22 -38L14 -42L28 -28Q12 -18 4 -28Q-8 -16 -22 -38Z", d) +
            g.eyes(14, -4, 10, 5, "gold") + stroke("M4 14H24", "ink", 5) + stroke("M-24 0L-16 8L-20 16", dark(c, 0.3), 4))


def shell(c, d):
    return path("M-30 8Q-46 -20 -24 -20Q-42 20 -30 26Z", "teal") + path("M-40 -10Q-44 -56 0 -58Q44 -56 40 -12Q0 -26 -40 -10Z", c) + stroke("M0 -54V-24M-18 -50L-12 -22M18 -50L12 -22", d, 5)


def goat_horns(c, d):
    return (limb("M-10 -30Q-20 -58 -40 -44Q-50 -34 -40 -24M14 -30Q14 -60 36 -54Q48 -48 42 -36", d, 9) + path("M-33 14Q-42 -36 0 -35Q34 -34 31 -6Q12 -8 6 -20Q-8 0 -16 2Q-18 20 -33 14Z", c))


# What hangs behind the body, drawn around the middle of the trunk.

def none(c, d):
    return ""


def scarf(c, d):
    return path("M-6 -20Q-34 -30 -56 -14Q-44 -10 -52 2Q-28 -4 -6 -8Z", d)


def cape(c, d):
    return path("M0 -18Q-26 -18 -52 20Q-30 18 -22 26Q-8 20 4 20Z", d)


def tail(c, d):
    return limb("M-8 12Q-34 16 -36 -4Q-38 -16 -48 -14", d, 9)


def dragon_tail(c, d):
    return path("M-6 -6Q-22 14 -56 0Q-42 30 -4 20Z", d)


def bushy_tail(c, d):
    return path("M-8 14Q-30 20 -50 2Q-62 -20 -38 -34Q-40 -14 -8 0Z", d) + path("M-50 -6Q-58 -22 -38 -34Q-40 -24 -50 -6Z", "white")


def feathers(c, d):
    return place(g.wing(d), -30, -12, 0.75, -10, flip=True)


def bat_wings(c, d):
    return path("M-6 -8Q-26 -44 -60 -36Q-50 -26 -54 -10Q-44 -14 -38 -2Q-28 -8 -20 6Z", d)


def pack(c, d):
    return rect(-32, -22, 20, 34, d, 7) + path("M-28 14H-16L-22 28Z", "gold")


# Name, skin, outfit, second colour, head gear with its two colours, back with its colour, beak or other face
HEROES = [
    ("Teo", "skin", "blue", "red", cap, ("red", "gold"), scarf, "red", "boy"),
    ("Sena", "skin", "rose", "white", ponytail, ("brown", "gold"), none, "brown", "girl"),
    ("Vincent", "skin", "navy", "white", top_hat, ("night", "red"), cape, "violet", "moustache"),
    ("Dino", "skin", "green", "lime", spikes, ("green", "gold"), dragon_tail, "green", "boy"),
    ("Lucky", "white", "gold", "red", cat_ears, ("white", "pink"), tail, "white", "cat"),
    ("Bram", "tan", "brown", "slate", bandana, ("red", "white"), none, "red", "beard"),
    ("Odda", "skin", "lime", "brown", goat_horns, ("orange", "cream"), none, "tan", "girl"),
    ("Pim", "slate", "white", "gold", crest, ("slate", "sky"), feathers, "slate", "beak"),
    ("Rhun", "steel", "steel", "green", rock, ("steel", "green"), none, "steel", "none"),
    ("Greta", "skin", "white", "red", chef, ("white", "mist"), scarf, "coral", "girl"),
    ("Koru", "orange", "forest", "cream", fox_ears, ("orange", "bark"), bushy_tail, "orange", "eyes"),
    ("Isolde", "skin", "violet", "gold", lamp, ("purple", "gold"), cape, "purple", "girl"),
    ("Fenna", "tan", "teal", "white", beret, ("rose", "gold"), scarf, "gold", "girl"),
    ("Nim", "mist", "sky", "white", ice_crown, ("white", "sky"), cape, "mist", "boy"),
    ("Talon", "brown", "brown", "gold", crest, ("brown", "cream"), feathers, "brown", "beak"),
    ("Marrow", "white", "red", "gold", tricorn, ("night", "gold"), none, "red", "pirate"),
    ("Bobbin", "mist", "steel", "red", plume, ("steel", "red"), cape, "red", "none"),
    ("Ursa", "brown", "orange", "cream", bear_ears, ("bark", "tan"), pack, "green", "none"),
    ("Lyra", "skin", "teal", "gold", pointed, ("green", "gold"), cape, "forest", "girl"),
    ("Cinder", "coral", "red", "gold", spikes, ("red", "orange"), bat_wings, "orange", "boy"),
    ("Zephyr", "skin", "sky", "navy", ninja, ("blue", "white"), none, "white", "none"),
    ("Tock", "steel", "gold", "orange", antenna, ("mist", "orange"), pack, "slate", "none"),
    ("Juno", "tan", "purple", "lime", headphones, ("rose", "gold"), none, "gold", "girl"),
    ("Maren", "skin", "blue", "teal", shell, ("pink", "cream"), cape, "teal", "girl"),
]

FACES = {
    "none": "",
    "eyes": g.eyes(14, -3, 8, 4),
    "boy": g.eyes(14, 0, 8, 4) + stroke("M10 14Q17 19 23 13", "ink", 3),
    "girl": g.eyes(14, 0, 8, 4) + stroke("M12 14Q17 18 21 14", "ink", 3) + oval(4, 11, 5, 3, "coral", line=False, flat=True),
    "cat": g.eyes(14, -1, 9, 4) + circle(16, 8, 3, "rose", line=False, flat=True) + stroke("M-4 8L-16 5M-4 13L-15 15", "ink", 3),
    "moustache": g.eyes(14, -2, 8, 4) + path("M16 8Q4 4 -2 14Q8 20 16 13Q24 20 32 12Q26 4 16 8Z", "bark", line=False, flat=True),
    "beard": g.eyes(14, -3, 8, 4) + path("M-22 6Q4 14 30 4Q32 34 12 44Q-16 38 -22 6Z", "white"),
    "pirate": oval(4, 0, 4, 6, "ink", line=False, flat=True) + stroke("M8 14Q17 19 22 13", "ink", 3),
    "beak": g.eyes(10, -5, 10, 4) + path("M14 2Q40 0 44 8Q30 18 14 14Z", "orange"),
}


def head(hero):
    name, skin, _, _, gear, colours, _, _, face = hero
    return circle(0, 0, 29, skin) + FACES[face] + gear(*colours)


def body(hero):
    _, _, outfit, second, _, _, back, behind, _ = hero
    return (back(outfit, behind) + path("M-13 -20H13Q21 0 18 20H-18Q-21 0 -13 -20Z", outfit) + rect(-18, 8, 36, 7, second, 3, line=False))


def arm(hero):
    _, skin, outfit, _, _, _, _, _, _ = hero
    return limb("M0 0L2 15", outfit, 9) + circle(3, 21, 7.5, skin)


def leg(hero):
    _, _, outfit, second, _, _, _, _, _ = hero
    return limb("M0 0V16", dark(outfit, 0.25), 10) + path("M-9 16H6Q17 18 17 29H-9Z", second)


def figure(hero, running=False):
    """The whole hero, feet at (0, 0)."""
    swing, step = (50, 38) if running else (12, 6)

    def joint(part, at, turn=0, side=1):
        return place(part(hero), at[0] * side, -at[1], 1, turn)
    return (joint(arm, SHOULDER, -swing) + joint(leg, HIP, step, -1) + joint(body, TRUNK) + joint(leg, HIP, -step) +
            joint(head, HEAD) + joint(arm, SHOULDER, swing))


def bust(hero, size):
    """A portrait cut off by the round frame around it."""
    return place(head(hero), size / 2 - size * 0.02, size * 0.56, size / 145)


# What each hero's race skill looks like, and the colour of its pictures.
SKILLS = [
    (g.magnet(), "blue"), (g.kite(), "pink"), (g.clock(), "violet"), (g.shoe("lime"), "green"), (g.paw(), "red"), (g.hammer(), "brown"),
    (g.dash("cream"), "green"), (g.gem("sky"), "slate"), (g.stone("steel"), "forest"), (g.rolling_pin(), "coral"), (g.mask(), "forest"), (g.lantern(), "purple"),
    (g.burst("rose"), "teal"), (g.flake(), "blue"), (g.wing("tan"), "sky"), (g.bomb(), "red"), (g.lance(), "steel"), (g.snowball(), "orange"),
    (g.note("gold"), "teal"), (g.flame(), "red"), (g.swirl("white"), "sky"), (g.gear(), "orange"), (g.bolt(), "purple"), (g.drop(), "blue"),
]


def sprites():
    out = {}
    for number, (hero, (sign, colour)) in enumerate(zip(HEROES, SKILLS), 1):
        for part, size in ((body, (136, 96)), (head, (136, 152)), (arm, (48, 72)), (leg, (48, 72))):
            name = f"race/hero{number:02}_{part.__name__}"
            out[name] = svg(*size, part(hero), centred=True)
            out[f"{name}_pale"] = pale(out[name])  # opponents
        out[f"hero_{number:02}"] = svg(400, 440, place(figure(hero), 210, 425, 2.75))
        out[f"emblem_{number:02}"] = svg(160, 160, bust(hero, 160))
        out[f"abil_{number:02}"] = svg(128, 128, rect(4, 4, 120, 120, light(colour, 0.25), 26) + place(sign, 64, 64, 0.9))
        out[f"skill_{number:02}"] = svg(128, 128, circle(64, 64, 58, "gold") + circle(64, 64, 46, dark(colour, 0.3), flat=True) + place(sign, 64, 64, 0.66))
    kinds = dict(treasure=g.coin(), speed=g.shoe(), slow=g.clock(), smash=g.burst(), hit=g.glove(), team=g.whistle())
    for i, (kind, sign) in enumerate(kinds.items()):
        colour = ("gold", "sky", "purple", "coral", "pink", "lime")[i]
        out[f"abild_{kind}"] = svg(256, 160, rect(4, 4, 248, 152, light(colour, 0.45), 20, flat=True) + place(figure(HEROES[0], True), 86, 146, 0.95) + place(sign, 194, 76, 0.8))
    for kind, sign in dict(cool=g.clock(), dash=g.dash(), revive=g.heart(), treasure=g.coin()).items():
        out[f"skilla_{kind}"] = svg(96, 96, place(sign, 48, 48, 0.8) + place(g.arrow_up(), 74, 70, 0.4))
    return out
