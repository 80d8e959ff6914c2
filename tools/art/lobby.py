"""Icons, frames and badges of the lobby."""
from .draw import *
from . import glyphs as g
from . import worlds
from .heroes import HEROES, figure
from .race import icon

GRADES = {"Normal": "steel", "Rare": "blue", "Epic": "purple", "Legend": "gold"}


def tile(colour, glyph, size=128, scale=0.9):
    """A glyph on a rounded plate."""
    return svg(size, size, rect(4, 4, size - 8, size - 8, colour, size / 5) + place(glyph, size / 2, size / 2, scale * size / 128))


def badge(colour, glyph, size=128):
    return svg(size, size, place(circle(0, 0, 46, colour) + circle(0, 0, 36, light(colour, 0.4), flat=True), size / 2, size / 2, size / 100) +
               place(glyph, size / 2, size / 2, 0.6 * size / 100))


def frame(colour, w=160, h=160, fill="night"):
    return svg(w, h, rect(3, 3, w - 6, h - 6, colour, 24) + rect(13, 13, w - 26, h - 26, fill, 16, flat=True))


def pile(glyph, count):
    """A heap of goods; more for more money."""
    spots = [(0, 12), (-30, 20), (30, 20), (-15, -8), (16, -8), (0, -30)][:count]
    return "".join(place(glyph, x * 0.85, y * 0.85, 0.5) for x, y in sorted(spots, key=lambda p: p[1]))


def currency():
    small = {
        "ico_coin": g.coin(), "ico_gem": g.gem(), "ico_fortunestone": g.stone(), "ico_badge": g.key(), "ico_trophy": g.trophy(),
        "Ico_trophy_deactive": g.trophy("slate"), "ico_mileage": g.badge("teal", "white"), "ico_user_level": star(0, 2, 46, "lime"),
        "ico_circle_point": g.badge("rose", "gold"), "noti_small_icon": g.flag("white"),
    }
    out = {name: icon(glyph, 64) for name, glyph in small.items()}
    for name, glyph in dict(coin=g.coin(), gem=g.gem(), fortunestone=g.stone(), element=g.element()).items():
        out[f"ico_{name}_128"] = icon(glyph, 128)
        out[f"icon_goods_{name}"] = icon(pile(glyph, 3), 128, 1.25)
    for i, (grade, colour) in enumerate(dict(c="tan", b="blue", a="purple").items(), 1):
        out[f"ico_pocket_{grade}"] = icon(g.pocket(colour, i), 128)
    return out


def grades():
    out = {"default-frame": frame("steel"), "Frame_Solid_Red": frame("red", fill="coral"), "Frame_Solid_Black": frame("slate", fill="night"),
           "Frame_Solid_Grey": frame("steel", fill="mist"), "Frame_Solid_LightPurple": frame("purple", fill=light("purple", 0.6))}
    for grade, colour in GRADES.items():
        hero, item = g.shards(colour) + place(g.portrait(), -10, 4, 0.6), g.shards(colour) + place(star(0, 0, 26, "white", line=False, flat=True), -10, 2, 0.8)
        out[f"ico_hero_piece_{grade.lower()}"] = icon(hero, 128)
        out[f"Ico_Frame_Hero_Piece_{grade}"] = tile(light(colour, 0.4), hero, scale=0.85)
        if grade != "Legend":
            out[f"ico_item_piece_{grade.lower()}"] = icon(item, 128)
        out[f"Frame_Element_{grade}"] = frame(colour, fill=dark(colour, 0.55))
        out[f"Frame_Chat_Hero_{grade}"] = frame(colour, 128, 128, light(colour, 0.6))
        out[f"Frame_Banner_Element_{grade}"] = svg(256, 64, poly([(4, 4), (252, 4), (234, 32), (252, 60), (4, 60), (22, 32)], colour, flat=True) +
                                                  rect(40, 12, 176, 6, light(colour, 0.5), 3, line=False, flat=True))
    out["ico_hero_piece"] = icon(g.shards("mist") + place(g.question("slate"), -12, 0), 128)
    out["ico_item_piece"] = icon(g.shards("mist") + place(star(0, 0, 24, "slate", line=False, flat=True), -10, 2), 128)
    return out


DIGITS = {1: "M-8 -12L4 -22V20", 2: "M-13 -12Q-8 -24 4 -21Q18 -14 6 0L-14 20H15", 3: "M-12 -20H12L-1 -4Q16 -2 13 10Q8 24 -13 17",
          4: "M6 20V-22L-15 8H16", 5: "M12 -21H-9L-11 -3Q14 -8 14 8Q10 24 -13 17", 6: "M8 -22Q-18 -4 -12 12Q-2 26 11 13Q14 -4 -10 2"}


def ranks():
    out = {}
    for rank, colour in enumerate(("gold", "mist", "tan", "sky", "lime", "coral"), 1):
        crown = place(g.crown(colour), 0, -30, 0.6) if rank == 1 else ""
        out[f"Ico_Rank_{rank}"] = svg(128, 128, place(crown + circle(0, 10, 42, colour) + place(stroke(DIGITS[rank], "ink", 15) + stroke(DIGITS[rank], "white", 7), 0, 10), 64, 62))
    tiers = dict(bronze="tan", silver="mist", gold="gold", platinum="teal", diamond="sky")
    for i, (tier, colour) in enumerate(tiers.items(), 1):
        wings = place(g.wing(light(colour, 0.5)), 52, -6, 0.5) + place(g.wing(light(colour, 0.5)), -52, -6, 0.5, flip=True) if i > 2 else ""
        top = place(g.crown(), 0, -52, 0.5) if i > 4 else ""
        out[f"tier_{tier}"] = svg(192, 192, place(wings + g.badge(colour, "white" if colour == "gold" else "gold") + top, 96, 106, 1.3))
    for i, colour in enumerate(("gold", "mist", "tan", "purple", "rose", "red"), 1):
        laurel = "".join(place(oval(0, 0, 8, 17, "green"), 84 * math.sin(a), 84 * math.cos(a), 1, -math.degrees(a) + 60 * side)
                         for side in (-1, 1) for a in [side * (0.5 + 0.33 * k) for k in range(6)])
        out[f"emblem_back_{i}"] = svg(224, 224, place(laurel + circle(0, 0, 74, colour) + circle(0, 0, 60, "cream", flat=True), 112, 112))
    for name, colour, glyph in (("Master", "gold", g.crown("white")), ("Officer", "blue", star(0, 0, 40, "white")), ("Member", "steel", g.portrait())):
        out[f"Ico_Circle_{name}"] = badge(colour, glyph, 64)
    return out


def scene(number, w, h, zoom):
    """A look into a world: its three layers, cut out of the middle."""
    far, mid, near, _ = worlds.WORLDS[number - 1]()
    return place(far + mid + near, -260 * zoom, h - 930 * zoom, zoom)


def framed(picture, w, h, colour, round_=0):
    """A picture behind a frame whose outside is left open. The picture itself is cut by the canvas."""
    return svg(w, h, picture + path(f"M0 0H{w}V{h}H0ZM14 14V{h - 14}H{w - 14}V14Z", colour, flat=True))


MODES = {"speed_solo": ("sky", g.shoe("blue")), "speed_team": ("blue", place(g.shoe("sky"), -18, -14, 0.7) + place(g.shoe("rose"), 16, 18, 0.7)),
         "item_solo": ("coral", g.random_box()), "item_team": ("red", place(g.random_box(), -20, -16, 0.65) + place(g.random_box(), 18, 16, 0.65))}


def stages():
    out = {}
    colours = ("lime", "forest", "teal", "orange", "sky", "purple")
    for world, colour in enumerate(colours, 1):
        out[f"Frame_Mode_Stage_{world:02}"] = framed(scene(world, 480, 560, 0.6), 480, 560, colour)
        out[f"Frame_Stage_{world:02}"] = framed(scene(world, 200, 120, 0.16), 200, 120, colour)
        out[f"stage_{world}"] = framed(scene(world, 192, 192, 0.3), 192, 192, colour)
    for kind, cup in enumerate(("gold", "mist", "coral"), 1):
        out[f"stage_league_{kind}"] = tile("violet", g.trophy(cup), 192)
    for mode, (colour, sign) in MODES.items():
        out[f"mode_{mode}"] = tile(colour, sign)
    for hero, colour in zip(range(5), ("blue", "rose", "violet", "green", "gold")):
        rays = "".join(poly([(460, 330), (460 + 900 * math.cos(a), 330 - 900 * math.sin(a)), (460 + 900 * math.cos(a + 0.15), 330 - 900 * math.sin(a + 0.15))],
                            light(colour, 0.25), line=False, flat=True) for a in [0.3 * k for k in range(21)])
        out[f"Frame_Season_Banner_{HEROES[hero][0]}"] = framed(rect(0, 0, 720, 360, colour, line=False, flat=True) + rays + place(figure(HEROES[hero], True), 460, 334, 2.2) +
                                                              place(g.trophy(), 170, 180, 2), 720, 360, "gold")
    return out


# The pictures of the 24 items, in the order of their ids.
ITEMS = [g.magnet(), g.drum(), g.bubble(), g.hen(), g.jar(g.jelly("pink")), g.dart(), g.whistle(), g.net(), g.shoe("brown"), g.glove(), g.stone("sky"), g.compass(),
         g.purse(), g.purse("steel"), g.shoe("sky", True), g.shoe("red") + star(-36, -6, 16, "gold", 8), g.kettle(), g.shield("tan", "brown"), g.shield("sky", "mist"), g.muffler(),
         g.armour("orange"), g.pie(), g.cake(), g.trident()]

# Four sigils, then the materials.
ELEMENTS = [g.element("tan"), g.element("mist", 4), g.element("gold", 5), g.element("purple", 6), g.jelly("coral").replace(g.eyes(0, -4, 12), ""), g.sprig(), g.drop("orange"), g.gem("blue"),
            g.spool(), g.gear(), g.stone("orange"), g.bubble("mist"), g.wing("sky"), g.stone("steel"), g.flame("gold"), g.potion("violet")]



def things():
    out = {f"item_{i:02}": icon(glyph, 128) for i, glyph in enumerate(ITEMS, 1)}
    out |= {f"element_{i:02}": icon(glyph, 128) for i, glyph in enumerate(ELEMENTS, 1)}
    help_icons = dict(Ico_Item_Booster=g.booster(), Ico_Item_Wings=g.wing(), Ico_Item_UFO=g.ufo(), Ico_Item_Snowball=g.snowball(), Ico_Item_Siren=g.siren(),
                      Icon_Item_Scaleup=g.mushroom(), Item_Missile1_icon=g.rocket("white", "red"), Ico_Item_Missile2=g.rocket("white", "blue"), Ico_Item_Thuner=g.bolt())
    return out | {name: icon(glyph, 128) for name, glyph in help_icons.items()}


def boxes():
    kinds = dict(shop_Herobox_001=("blue", "gold", 0.8), shop_Herobox_002=("purple", "gold", 1))
    out = {}
    for name, (colour, trim, scale) in kinds.items():
        for end, opened in (("", False), ("_2", True)):
            mark = "" if opened else place(g.portrait(), 0, 22, 0.4)
            out[name + end] = icon(g.gift(colour, trim, opened) + mark, 256, 2.3 * scale)
    for name, colour, count in (("shop_itembox_001", "red", 3), ("shop_itembox_002", "brown", 1)):
        for end, opened, scale in (("", False, 2.3), ("_2", True, 2.2)):
            chest = g.chest(colour, opened=opened)
            out[name + end] = icon(pile(chest, count) if count > 1 else chest, 256, scale)
    for i, colour in enumerate(("brown", "steel", "gold", "purple"), 1):
        out[f"reward_box_{i}"] = icon(g.chest(colour, "cream" if colour == "gold" else "gold"), 256, 2.3)
        out[f"reward_box_{i}_open"] = icon(g.chest(colour, "cream" if colour == "gold" else "gold", True), 256, 2.2)
    for size, count in enumerate((1, 2, 3, 6), 1):
        out[f"shop_gold_{size}"] = icon(pile(g.coin(), count), 192, 1.8)
    packages = ((1001, place(g.clock(), 16, -14, 0.7) + place(g.gem(), -18, 20, 0.62)), (1002, pile(g.stone(), 6)), (1003, pile(g.coin(), 6)),
                (1004, g.shards("gold") + place(g.portrait(), -10, 4, 0.6)), (1005, g.shield("green", "white")), (1006, g.gift("red")), (1007, pile(g.gem(), 3)), (1008, pile(g.gem(), 6)))
    return out | {f"package_{number}": icon(glyph, 256, 2.3) for number, glyph in packages}


def quests():
    signs = dict(jump=g.arrow_up(), dash=g.dash(), crush=g.stone(), emoji=face(0), item_win=g.random_box(), speed_win=g.shoe(), reward_box=g.chest(), hero=g.portrait("blue"), item=g.magnet(),
                 hero_box=g.gift("purple"), item_box=g.chest("red"), tier=g.badge(), level=star(0, 2, 46, "lime"), room=g.sofa(), race=g.flag(), hit=g.glove(), smash=g.burst(),
                 ad=g.speech("sky", poly([(-10, -24), (16, -8), (-10, 8)], "white")))
    return {f"quest_{name}": tile("cream", sign, 128, 0.85) for name, sign in signs.items()}


EYES = [g.eyes(0, -8, 16, 6), stroke("M-24 -6Q-16 -18 -8 -6M8 -6Q16 -18 24 -6", "ink", 5), oval(-16, -8, 6, 8, "ink", line=False, flat=True) + stroke("M8 -8H24", "ink", 5),
        stroke("M-24 -10Q-16 0 -8 -10M8 -10Q16 0 24 -10", "ink", 5), place(g.heart(), -17, -10, 0.25) + place(g.heart(), 17, -10, 0.25),
        star(-17, -9, 12, "white") + star(17, -9, 12, "white"), stroke("M-23 -15L-11 -3M-11 -15L-23 -3M11 -15L23 -3M23 -15L11 -3", "ink", 5),
        g.eyes(0, -4, 16, 5) + stroke("M-28 -20L-8 -12M28 -20L8 -12", "ink", 5)]
MOUTHS = [stroke("M-16 12Q0 28 16 12", "ink", 5), path("M-18 10H18Q16 34 0 34Q-16 34 -18 10Z", "red") + rect(-12, 11, 24, 6, "white", 2, line=False, flat=True)]


def face(number):
    skin = ("gold", "gold", "lime", "gold", "pink", "sky", "mist", "coral")[number % 8]
    return circle(0, 0, 44, skin) + EYES[number % 8] + MOUTHS[number // 8]


def guild():
    signs = (g.bolt(), g.crown(), g.heart(), g.flame(), g.clover(), star(0, 0, 44, "gold"), g.flake(), g.wing(), g.bomb(), g.gem())
    colours = ("blue", "red", "mist", "night", "cream", "purple", "navy", "teal", "orange", "green")
    out = {f"emoji_{i + 1:02}": icon(face(i), 128) for i in range(16)}
    out["emoji_empty"] = icon(circle(0, 0, 42, "slate", flat=True) + stroke("M-16 0H16M0 -16V16", "mist", 7), 128)
    out["circle_attendance"] = icon(circle(0, 0, 42, "green") + stroke("M-18 0L-4 14L20 -14", "white", 10), 64)
    out["circle_attendance_clean"] = icon(circle(0, 0, 42, "cream", flat=True) + limb("M-18 0L-4 14L20 -14", mix("steel", "cream", 0.55), 8), 64)
    return out | {f"circle_badge{i}": badge(colour, sign, 160) for i, (colour, sign) in enumerate(zip(colours, signs), 1)}


# Stripes across (h) or upright (v), then an emblem. Plain shapes; no coats of arms.
FLAGS = {
    "US": ("h", "red white red white red white red", "states navy"), "GB": ("h", "navy", "union"), "JP": ("h", "white", "disc red"), "CN": ("h", "red", "stars gold"),
    "TW": ("h", "red", "sun navy"), "HK": ("h", "red", "flower white"), "VN": ("h", "red", "bigstar gold"), "TH": ("h", "red white navy navy white red", ""), "ID": ("h", "red white", ""),
    "MY": ("h", "red white red white red white", "night gold"), "SG": ("h", "red white", "moon white"), "PH": ("h", "blue red", "sun_wedge white"), "IN": ("h", "orange white green", "disc navy"),
    "DE": ("h", "ink red gold", ""), "FR": ("v", "blue white red", ""), "IT": ("v", "green white red", ""), "ES": ("h", "red gold gold red", ""), "PT": ("v", "green green red red red", "globe gold"),
    "NL": ("h", "red white blue", ""), "BE": ("v", "ink gold red", ""), "AT": ("h", "red white red", ""), "CH": ("h", "red", "plus white"), "PL": ("h", "white red", ""),
    "CZ": ("h", "white red", "wedge blue"), "SE": ("h", "blue", "cross gold"), "NO": ("h", "red", "edged_cross navy"), "DK": ("h", "red", "cross white"), "FI": ("h", "white", "cross blue"),
    "IE": ("v", "green white orange", ""), "RU": ("h", "white blue red", ""), "UA": ("h", "blue gold", ""), "RO": ("v", "blue gold red", ""), "BG": ("h", "white green red", ""),
    "HU": ("h", "red white green", ""), "GR": ("h", "blue white blue white blue white blue white blue", "cross_canton blue"), "TR": ("h", "red", "crescent white"), "BR": ("h", "green", "diamond gold"),
    "AR": ("h", "sky white sky", "disc gold"), "CL": ("h", "white red", "canton blue"), "CO": ("h", "gold gold blue red", ""), "PE": ("v", "red white red", ""),
    "MX": ("v", "green white red", "disc tan"), "CA": ("v", "red white white red", "leaf red"), "AU": ("h", "navy", "south white"), "NZ": ("h", "navy", "south red"),
    "EG": ("h", "red white ink", "disc gold"), "ZA": ("h", "red blue", "fork green"), "SA": ("h", "forest", "bar white"), "AE": ("h", "green white ink", "hoist red"),
    "KR": ("h", "white", "taeguk"), "NG": ("v", "green white green", ""),
}


def union():
    return stroke("M0 0L96 64M96 0L0 64", "white", 11) + stroke("M0 0L96 64M96 0L0 64", "red", 4) + stroke("M48 0V64M0 32H96", "white", 18) + stroke("M48 0V64M0 32H96", "red", 10)


def southern(colour, ground):
    """The union in the corner, and the stars of the southern sky."""
    look = dict(line=False, flat=True)
    corner = place(union(), scale=0.5) + rect(48, 0, 48, 64, ground, **look) + rect(0, 32, 96, 32, ground, **look)
    sky = [(72, 13, 7), (60, 30, 7), (84, 27, 7), (72, 51, 7)] + ([(24, 48, 11)] if colour == "white" else [])
    return corner + "".join(star(x, y, r + 2, "white", **look) + star(x, y, r, colour, **look) for x, y, r in sky)


def leaf(colour):
    half = [(0, -22), (4, -14), (9, -17), (7, -5), (13, -11), (15, -7), (21, -8), (18, -1), (21, 1), (11, 9), (12, 13), (2, 12), (2, 22)]
    return place(poly(half + [(-x, y) for x, y in reversed(half)], colour, line=False, flat=True), 48, 32)


def flag(way, stripes, emblem):
    colours = stripes.split()
    size = (96 if way == "v" else 64) / len(colours)
    out = "".join(rect(i * size, 0, size + 0.5, 64, c, line=False, flat=True) if way == "v" else rect(0, i * size, 96, size + 0.5, c, line=False, flat=True) for i, c in enumerate(colours))
    kind, _, colour = emblem.partition(" ")
    look = dict(line=False, flat=True)
    out += {
        "": lambda: "", "disc": lambda: circle(48, 32, 18 if len(colours) == 1 else 8, colour, **look), "stars": lambda: star(22, 22, 13, colour, **look) + "".join(star(x, y, 5, colour, **look) for x, y in ((42, 9), (50, 18), (50, 30), (42, 39))), "bigstar": lambda: star(48, 33, 19, colour, **look),
        "canton": lambda: rect(0, 0, 36, 32, colour, **look) + star(18, 17, 11, "white", **look), "sun": lambda: rect(0, 0, 48, 32, colour, **look) + star(24, 17, 13, "white", points=12, inner=0.6, **look),
        "states": lambda: rect(0, 0, 46, 4 * size, colour, **look) + "".join(star(x, y, 4.5, "white", **look) for y, xs in ((11, (10, 20, 30, 40)), (20, (15, 25, 35)), (29, (10, 20, 30, 40))) for x in xs),
        "cross_canton": lambda: rect(0, 0, 5 * size, 5 * size, colour, **look) + rect(0, 2 * size, 5 * size, size, "white", **look) + rect(2 * size, 0, size, 5 * size, "white", **look),
        "hoist": lambda: rect(0, 0, 28, 64, colour, **look), "leaf": lambda: leaf(colour), "south": lambda: southern(colour, colours[0]), "globe": lambda: circle(38, 32, 12, colour, **look) + circle(38, 32, 7, "red", **look) + circle(38, 32, 4, "white", **look),
        "fork": lambda: stroke("M0 0L40 32L0 64M40 32H96", "white", 24) + stroke("M0 0L40 32L0 64M40 32H96", colour, 14) + poly([(0, 9), (29, 32), (0, 55)], "gold", **look) + poly([(0, 16), (20, 32), (0, 48)], "ink", **look),
        "sun_wedge": lambda: poly([(0, 0), (44, 32), (0, 64)], colour, **look) + star(17, 32, 9, "gold", points=8, **look), "wedge": lambda: poly([(0, 0), (40, 32), (0, 64)], colour, **look),
        "flower": lambda: "".join(place(oval(0, -12, 6, 10, colour, **look), 48, 32, turn=72 * i) for i in range(5)),
        "crescent": lambda: circle(38, 32, 17, colour, **look) + circle(43, 32, 14, colours[0], **look) + star(60, 32, 10, colour, turn=0.3, **look),
        "moon": lambda: circle(20, 17, 11, colour, **look) + circle(25, 17, 10, colours[0], **look) + "".join(circle(36 + 7 * math.sin(a), 17 - 7 * math.cos(a), 2, colour, **look) for a in [1.257 * i for i in range(5)]),
        "night": lambda: rect(0, 0, 44, 34, "navy", **look) + circle(17, 18, 10, colour, **look) + circle(21, 18, 8, "navy", **look) + star(31, 18, 7, colour, **look),
        "plus": lambda: stroke("M48 16V48M32 32H64", colour, 11), "bar": lambda: stroke("M30 44H66", colour, 5), "cross": lambda: stroke("M34 0V64M0 32H96", colour, 11), "edged_cross": lambda: stroke("M34 0V64M0 32H96", "white", 18) + stroke("M34 0V64M0 32H96", colour, 9), "diamond": lambda: poly([(48, 8), (86, 32), (48, 56), (10, 32)], colour, **look) + circle(48, 32, 12, "blue", **look),
        "union": union,
        "taeguk": lambda: circle(48, 32, 16, "red", **look) + path("M32 32A8 8 0 0 1 48 32A8 8 0 0 0 64 32A16 16 0 0 1 32 32Z", "blue", **look) + stroke("M14 18L24 8M18 22L28 12M72 8L82 18M68 12L78 22M14 46L24 56M18 42L28 52M72 56L82 46M68 52L78 42", "ink", 3),
    }[kind]()
    return svg(96, 64, out + path("M2 2H94V62H2Z", None))


def wordmark():
    """The game's name around (0, 0), 860 wide."""
    letters = ("M-36 -50L0 50L36 -50", "M32 -50H-28V50H32M-28 0H20", "M-28 -50V50H32", "M-38 -50H38M0 -50V50", "M-32 -50V50M32 -50V50M-32 0H32",
               "M-38 50L0 -50L38 50M-22 16H22", "M-28 50V-50H8A28 28 0 0 1 8 6H-28M4 6L34 50", "M-32 50V-50L32 50V-50")
    spots = [(-385 + 110 * i + (14 if i < 3 else -14), 8 * math.cos(i), letter) for i, letter in enumerate(letters)]
    return "".join(place(stroke(d, colour, width), x, y + drop) for colour, width, drop in (("ink", 44, 8), ("ink", 44, 0), ("gold", 24, 0)) for x, y, d in spots) + \
        "".join(place(stroke(d, "cream", 6), x - 4, y - 5) for x, y, d in spots)


def title():
    """The title picture: everybody runs towards the player's thumb."""
    far, mid, near, _ = worlds.meadow()
    runners = "".join(place(figure(HEROES[i], True), x, 930, s) for i, x, s in ((6, 350, 2.3), (4, 590, 2.5), (1, 850, 2.8), (3, 1150, 3), (0, 1490, 3.6)))
    ground = rect(-10, 900, 1940, 200, "lime", flat=True) + rect(-10, 960, 1940, 200, "tan", flat=True)
    return svg(1920, 1080, rect(0, 0, 1920, 60, "sky", line=False, flat=True) + place(far + mid + near, -60, 40) + ground + runners)


def sprites():
    out = currency() | grades() | ranks() | stages() | things() | boxes() | quests() | guild()
    out |= {f"flags/{code}": flag(*look) for code, look in FLAGS.items()}
    return out | {"main_title": title(), "logo": svg(960, 240, place(wordmark(), 478, 112, 1.02))}
