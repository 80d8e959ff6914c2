"""The five lobby rooms, their furniture and the decorations of the guild hall."""
from .draw import *
from . import glyphs as g
from .heroes import HEROES, figure

# Furniture stands on y 0 and is about 100 wide.


def stand(glyph, y=-42, scale=1):
    return place(glyph, 0, y, scale)


def lamp():
    return limb("M0 -4V-90", "brown", 5) + rect(-22, -8, 44, 8, "brown", 4) + poly([(-34, -78), (-20, -118), (20, -118), (34, -78)], "gold")


def table(top="tan"):
    return limb("M-36 -4V-44M36 -4V-44", "brown", 7) + rect(-54, -54, 108, 14, top, 6) + rect(-14, -76, 20, 20, "white", 4) + oval(28, -60, 12, 6, "red")


def shelf(colours, frame="brown"):
    books = "".join(rect(-38 + 13 * i, y - h, 11, h, colours[(i + k) % len(colours)], 2) for k, y in enumerate((-10, -56, -102))
                    for i, h in enumerate((34, 28, 36, 30, 34, 26)))
    return rect(-48, -150, 96, 150, frame, 6) + rect(-40, -142, 80, 134, dark(frame, 0.4), line=False, flat=True) + books + stroke("M-44 -54H44M-44 -100H44", frame, 7)


def hearth():
    return rect(-60, -100, 120, 100, "coral", 6) + rect(-70, -114, 140, 18, "brown", 5) + path("M-36 0V-40A36 36 0 0 1 36 -40V0Z", "ink", flat=True) + place(g.flame(), 0, -30, 0.65)


def pot(plant):
    return plant + path("M-30 -40H30L22 0H-22Z", "coral") + rect(-34, -48, 68, 14, "coral", 4)


def flowers():
    return pot("".join(limb(f"M{x / 2} -40L{x} {y}", "green", 4) + star(x, y, 17, c, 6, 0.55) + circle(x, y, 5, "gold", line=False, flat=True) for x, y, c in ((-28, -86, "rose"), (28, -90, "white"), (0, -112, "red"))))


def watering_can():
    return limb("M26 -44L58 -66M-26 -50C-66 -60 -62 -4 -28 -14", "teal", 7) + rect(-30, -58, 60, 58, "teal", 8) + oval(60, -68, 7, 13, "teal")


def bench():
    return limb("M-46 0V-34M46 0V-34", "slate", 7) + rect(-62, -44, 124, 14, "tan", 5) + rect(-62, -84, 124, 14, "tan", 5) + rect(-62, -64, 124, 14, "tan", 5)


def fountain():
    return path("M-70 -34H70Q62 0 0 0Q-62 0 -70 -34Z", "steel") + oval(0, -34, 66, 10, "sky") + rect(-7, -84, 14, 50, "steel") + oval(0, -86, 34, 9, "steel") + stroke("M0 -92Q-6 -124 -26 -92M0 -92Q6 -124 26 -92", "sky", 5)


def palm():
    return pot(limb("M0 -44Q8 -80 0 -104", "tan", 9) + "".join(place(path("M0 0Q30 -26 58 0Q28 -8 0 8Z", "green"), 0, -106, 1, t) for t in (-150, -100, -60, 10, 170)))


def desk():
    return table("cream") + place(rect(-26, -18, 52, 36, "white", 3) + stroke("M-16 6L-4 -8L6 4L16 -8", "blue", 4), 0, -84, 1, -12)


def statue(hero):
    return place(figure(HEROES[hero]), 0, -28, 0.9) + rect(-40, -28, 80, 28, "gold", 5)


def poster():
    return rect(-42, -120, 84, 116, "cream", 4) + place(g.burst("red"), 0, -72, 0.75) + stroke("M-24 -24H24", "ink", 6)


def beanbag():
    return path("M-56 0Q-74 -34 -34 -50Q-20 -86 18 -72Q40 -44 54 -34Q70 0 50 0Z", "purple") + stroke("M-24 -46Q4 -30 30 -56", dark("purple", 0.3), 4)


def arcade():
    return path("M-36 0V-140H30L36 -104L24 -70L42 -56V0Z", "blue") + rect(-26, -122, 46, 42, "ink", 4, flat=True) + place(g.jelly("lime"), -3, -100, 0.35) + limb("M4 -62V-74", "ink", 3) + circle(4, -78, 6, "red") + rect(-24, -44, 50, 28, "gold", 5)


def television():
    return rect(-60, -20, 120, 20, "brown", 4) + rect(-56, -100, 112, 74, "slate", 8) + rect(-46, -91, 92, 56, "sky", 4, flat=True) + place(g.flag(), 0, -63, 0.45)


def chair():
    return limb("M0 -10V-34M-28 -2L0 -14L28 -2", "slate", 6) + rect(-32, -120, 26, 84, "red", 11) + rect(-34, -48, 68, 18, "red", 8) + rect(-30, -108, 8, 50, "white", 4, line=False, flat=True)


def speaker():
    return rect(-32, -116, 64, 116, "night", 8) + circle(0, -36, 23, "steel") + circle(0, -36, 9, "night", flat=True) + circle(0, -86, 14, "steel")


def neon():
    return rect(-64, -110, 128, 70, "night", 16) + place(g.bolt("pink"), -32, -75, 0.5) + place(star(0, 0, 44, "sky"), 4, -75, 0.5) + place(g.heart("lime"), 38, -75, 0.45) + limb("M0 -6V-36", "slate", 6) + rect(-24, -8, 48, 8, "slate", 4)


def crystal_ball():
    return path("M-34 0L-22 -22H22L34 0Z", "gold") + circle(0, -56, 38, "purple") + star(6, -52, 15, "cream", 4, 0.35, line=False, flat=True) + stroke("M-24 -64A26 26 0 0 1 -8 -80", "white", 5)


def cauldron():
    return limb("M-28 0V-12M28 0V-12", "ink", 7) + path("M-50 -64Q-66 -6 0 -6Q66 -6 50 -64Z", "slate") + oval(0, -66, 56, 13, "lime") + circle(-14, -84, 8, "lime") + circle(14, -98, 5, "lime") + circle(20, -76, 6, "lime")


def candles():
    return "".join(rect(x - 9, -h, 18, h, "cream", 3) + place(g.flame(), x, -h - 14, 0.28) for x, h in ((-30, 50), (0, 86), (30, 62)))


def mirror():
    return limb("M-24 0L0 -24L24 0", "gold", 7) + oval(0, -84, 44, 64, "gold") + oval(0, -84, 32, 52, "sky") + stroke("M-14 -98L10 -122M-12 -72L18 -102", "white", 5)


ROOMS = [
    ("Brimhollow", "tan", "brown", dict(sofa=stand(g.sofa(), -28, 1.2), lamp=lamp(), table=table(), shelf=shelf(("red", "gold", "teal")), hearth=hearth())),
    ("Horticulture", "lime", "green", dict(flowers=flowers(), can=watering_can(), bench=bench(), fountain=fountain(), palm=palm())),
    ("Comic", "sky", "blue", dict(rack=shelf(("red", "lime", "sky", "gold"), "orange"), desk=desk(), statue=statue(0), poster=poster(), beanbag=beanbag())),
    ("Game", "violet", "night", dict(arcade=arcade(), tv=television(), chair=chair(), speaker=speaker(), neon=neon())),
    ("Occult", "slate", "ink", dict(ball=crystal_ball(), cauldron=cauldron(), candles=candles(), books=shelf(("purple", "rose", "slate"), "bark"), mirror=mirror())),
]


def window(number):
    view = ("sky", "cream", "sky", "navy", "night")[number]
    sight = star(50, -40, 26, "pink") if number == 3 else circle(50, -50, 34, "cream", line=False, flat=True)
    return rect(-150, -170, 300, 340, "cream", 16) + rect(-126, -146, 252, 292, view, 8, flat=True) + sight + stroke("M0 -146V146M-126 0H126", "cream", 14)


def backdrop(number):
    _, wall, floor, _ = ROOMS[number]
    wall = mix(wall, "cream", 0.45 if number < 3 else 0.1)
    stripes = "".join(rect(x, 0, 80, 700, light(wall, 0.18), line=False, flat=True) for x in range(40, 1920, 160))
    boards = "".join(stroke(f"M{960 + (x - 960) * 0.72:.0f} 740L{960 + (x - 960) * 1.5:.0f} 1080", dark(floor, 0.2), 5) for x in range(0, 1921, 160))
    sign = (g.crown(), g.clover(), g.speech("white", g.question("red")), g.bolt(), g.bubble("purple"))[number]
    return (rect(0, 0, 1920, 700, wall, line=False, flat=True) + stripes + rect(-10, 730, 1940, 360, mix(floor, "tan", 0.3), flat=True) + boards +
            rect(-10, 690, 1940, 44, floor, flat=True) + place(window(number), 420, 340) + place(window(number), 1500, 340) +
            place(rect(-90, -80, 180, 160, "gold", 12) + rect(-74, -64, 148, 128, "cream", 6, flat=True) + sign, 960, 280, 1.1) +
            oval(960, 930, 560, 90, light(("red", "green", "orange", "purple", "violet")[number], 0.1), flat=True) + oval(960, 930, 490, 70, light(("red", "green", "orange", "purple", "violet")[number], 0.35), line=False, flat=True))


def sprites():
    out = {}
    for i, (name, _, _, furniture) in enumerate(ROOMS):
        out[f"room_{i + 1:02}"] = svg(1920, 1080, backdrop(i))
        pieces = "".join(place(piece, 270 + 345 * k, 860, 2.2) for k, piece in enumerate(furniture.values()))
        out[f"BG_Info_{name}"] = svg(640, 360, place(backdrop(i) + pieces, 0, 0, 1 / 3))
        for noun, piece in furniture.items():
            out[f"room{i + 1}_{noun}"] = svg(360, 360, place(piece, 180, 352, 2.2))
            out[f"ico_room{i + 1}_{noun}"] = svg(128, 128, place(piece, 64, 120, 0.76))
    hall = [table("gold"), shelf(("rose", "blue", "gold")), stand(g.trophy(), -44, 1.3), hearth(), statue(5), fountain(), mirror(), stand(g.crown(), -80, 1) + rect(-46, -44, 92, 44, "purple", 8)]
    return out | {f"circle00{i}": svg(320, 360, place(piece, 160, 350, 2)) for i, piece in enumerate(hall, 1)}
