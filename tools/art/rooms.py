"""Pictures of the lobby rooms, small icons of their furniture, and the decorations of the guild hall."""
from .draw import *
from . import furniture, glyphs as g, interiors
from .heroes import HEROES, figure

# Furniture stands on y 0 and is about 100 wide.


def stand(glyph, y=-42, scale=1):
    return place(glyph, 0, y, scale)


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


def desk():
    return table("cream") + place(rect(-26, -18, 52, 36, "white", 3) + stroke("M-16 6L-4 -8L6 4L16 -8", "blue", 4), 0, -84, 1, -12)


def statue(hero):
    return place(figure(HEROES[hero]), 0, -28, 0.9) + rect(-40, -28, 80, 28, "gold", 5)


def beanbag():
    return path("M-56 0Q-74 -34 -34 -50Q-20 -86 18 -72Q40 -44 54 -34Q70 0 50 0Z", "purple") + stroke("M-24 -46Q4 -30 30 -56", dark("purple", 0.3), 4)


def arcade():
    return path("M-36 0V-140H30L36 -104L24 -70L42 -56V0Z", "blue") + rect(-26, -122, 46, 42, "ink", 4, flat=True) + place(g.jelly("lime"), -3, -100, 0.35) + limb("M4 -62V-74", "ink", 3) + circle(4, -78, 6, "red") + rect(-24, -44, 50, 28, "gold", 5)


def chair():
    return limb("M0 -10V-34M-28 -2L0 -14L28 -2", "slate", 6) + rect(-32, -120, 26, 84, "red", 11) + rect(-34, -48, 68, 18, "red", 8) + rect(-30, -108, 8, 50, "white", 4, line=False, flat=True)


def crystal_ball():
    return path("M-34 0L-22 -22H22L34 0Z", "gold") + circle(0, -56, 38, "purple") + star(6, -52, 15, "cream", 4, 0.35, line=False, flat=True) + stroke("M-24 -64A26 26 0 0 1 -8 -80", "white", 5)


def cauldron():
    return limb("M-28 0V-12M28 0V-12", "ink", 7) + path("M-50 -64Q-66 -6 0 -6Q66 -6 50 -64Z", "slate") + oval(0, -66, 56, 13, "lime") + circle(-14, -84, 8, "lime") + circle(14, -98, 5, "lime") + circle(20, -76, 6, "lime")


def clock():
    return rect(-30, -150, 60, 150, "brown", 8) + place(g.clock(), 0, -112, 0.55) + rect(-16, -74, 32, 62, "ink", 4, flat=True) + limb("M0 -74V-36", "gold", 3) + circle(0, -32, 9, "gold")


def rug():
    return oval(0, -22, 76, 20, "red") + oval(0, -22, 52, 12, "cream", line=False, flat=True) + oval(0, -22, 30, 6, "red", line=False, flat=True)


def gate():
    return limb("M-62 0V-70A62 62 0 0 1 62 -70V0", "white", 10) + "".join(limb(f"M{x} -6V-70", "white", 6) for x in (-38, -13, 13, 38)) + stroke("M-56 -50H56", "mist", 6) + \
        "".join(star(x, y, 13, "rose", 6, 0.55) for x, y in ((-58, -88), (-24, -126), (28, -124), (60, -84)))


def flower_bed():
    blooms = "".join(limb(f"M{x} -20V{y}", "green", 4) + star(x, y, 16, c, 6, 0.55) + circle(x, y, 5, "gold", line=False, flat=True)
                     for x, y, c in ((-48, -52, "rose"), (-24, -70, "white"), (0, -56, "purple"), (24, -72, "red"), (48, -54, "sky")))
    return blooms + rect(-66, -28, 132, 28, "brown", 6)


def scarecrow():
    return limb("M0 0V-96M-50 -76H50", "tan", 6) + path("M-30 -88H30L24 -34H-24Z", "red") + circle(0, -108, 20, "cream") + g.eyes(0, -110, 7, 3) + path("M-34 -120Q0 -134 34 -120L18 -124L8 -150H-10L-18 -124Z", "gold")


def herbs():
    return "".join(place(pot(oval(-12, -62, 12, 20, leaf) + oval(12, -62, 12, 20, leaf) + oval(0, -74, 12, 24, leaf)), x, 0, 0.62) for x, leaf in ((-46, "green"), (0, "lime"), (46, "teal")))


def posters():
    return "".join(place(rect(-26, -40, 52, 80, c, 3) + place(sign, 0, -4, 0.4) + stroke("M-14 28H14", "ink", 4), x, -80, 1, t)
                   for x, c, sign, t in ((-46, "cream", g.burst("red"), -5), (10, "sky", g.rocket(), 3), (62, "pink", g.bolt(), -2)))


def snacks():
    return table("red") + place(g.pie(), -28, -76, 0.45) + rect(18, -92, 26, 38, "white", 3) + stroke("M27 -90V-56M36 -90V-56", "red", 4) + circle(25, -94, 7, "cream") + circle(37, -94, 7, "cream")


def score_board():
    return limb("M-44 0V-40M44 0V-40", "slate", 7) + rect(-66, -130, 132, 92, "ink", 8, flat=True) + "".join(
        rect(-52, y, w, 10, c, 4, line=False, flat=True) for y, w, c in ((-116, 96, "gold"), (-96, 78, "mist"), (-76, 64, "tan"), (-56, 44, "sky")))


def pinball():
    return limb("M-40 0V-40M40 0V-50", "slate", 6) + poly([(-56, -34), (56, -52), (56, -82), (-56, -52)], "red") + rect(20, -140, 44, 62, "purple", 5) + star(42, -110, 15, "gold") + circle(-6, -62, 5, "white")


def fridge():
    return rect(-34, -140, 68, 140, "teal", 10) + stroke("M-32 -92H32", "ink", 4) + stroke("M-20 -80V-56M-20 -118V-104", "white", 6) + place(g.apple(), 8, -40, 0.4)


def carpet():
    return path("M-76 -44Q-40 -70 0 -50T76 -54L64 -26Q30 -16 0 -28T-70 -16Z", "purple") + stroke("M-56 -40Q-30 -54 0 -40T56 -42", "gold", 5) + stroke("M-50 -2H-16M8 -6H44", "mist", 4)


def fortune_table():
    return path("M-58 -50H58L66 0H-66Z", "violet") + stroke("M-60 -8H60", "gold", 5) + "".join(place(rect(-10, -15, 20, 30, "cream", 3) + star(0, 0, 7, "red", line=False, flat=True), x, -62, 1, t) for x, t in ((-28, -14), (0, 0), (28, 14)))


def banner():
    return limb("M-50 -150H50", "gold", 6) + poly([(-40, -146), (40, -146), (40, -20), (0, -44), (-40, -20)], "blue") + star(0, -96, 26, "gold")


def notice_board():
    return rect(-66, -120, 132, 96, "brown", 6) + rect(-56, -110, 112, 76, "tan", line=False, flat=True) + "".join(rect(x, y, 28, 30, c, 2) for x, y, c in ((-48, -102, "white"), (-8, -96, "gold"), (26, -104, "pink")))


def map_wall():
    return rect(-70, -124, 140, 100, "cream", 5) + path("M-50 -50Q-60 -100 -20 -102Q10 -96 2 -70Q-20 -44 -50 -50Z", "lime") + path("M20 -46Q24 -84 52 -78Q60 -50 20 -46Z", "green") + stroke("M-34 -74Q0 -110 40 -66", "red", 4)


def chandelier():
    return limb("M0 -150V-100M-56 -86Q-50 -60 0 -60Q50 -60 56 -86M0 -100V-60", "gold", 6) + "".join(rect(x - 6, -108, 12, 22, "cream", 2) + place(g.flame(), x, -118, 0.22) for x in (-56, 0, 56))


ROOMS = dict(
    Brimhollow=dict(sofa=stand(g.sofa(), -28, 1.2), clock=clock(), rug=rug(), piggybank=stand(g.piggy(), -38), teatable=table()),
    Horticulture=dict(gate=gate(), flowerbed=flower_bed(), scarecrow=scarecrow(), seeds=shelf(("lime", "gold", "tan")), herbs=herbs()),
    Comic=dict(desk=desk(), shelf=shelf(("red", "lime", "sky", "gold"), "orange"), beanbag=beanbag(), posters=posters(), snacks=snacks()),
    Game=dict(cabinet=arcade(), scoreboard=score_board(), chair=chair(), pinball=pinball(), fridge=fridge()),
    Occult=dict(carpet=carpet(), crystal=crystal_ball(), mask=stand(g.mask("gold"), -56, 1.1), fortune=fortune_table(), cauldron=cauldron()))


def guild_hall():
    """A long wall of timber over a stone floor; the decorations bring the rest."""
    wall, floor = mix("tan", "cream", 0.55), mix("teal", "slate", 0.6)
    panels = "".join(rect(x, 0, 12, 640, dark(wall, 0.14), line=False, flat=True) for x in range(114, 1920, 240))
    tiles = "".join(stroke(f"M{960 + (x - 960) * 0.72:.0f} 704L{960 + (x - 960) * 1.5:.0f} 1080", dark(floor, 0.14), 5) for x in range(0, 1921, 240))
    return (rect(0, 0, 1920, 660, wall, line=False, flat=True) + panels + rect(-10, 0, 1940, 34, "brown", flat=True) +
            rect(-10, 690, 1940, 400, floor, flat=True) + tiles + stroke("M0 800H1920M0 930H1920", dark(floor, 0.14), 5) +
            rect(-10, 650, 1940, 44, "brown", flat=True))


def sprites():
    out = {}
    for number, (room, icons) in enumerate(ROOMS.items(), 1):
        scene = interiors.PLACES[number - 1]()
        out[f"room_{number:02}"] = svg(interiors.WIDTH, 1080, scene)
        # Small pictures of the room with all its furniture.
        pieces = "".join(place(furniture.PIECES[f"room{number}"][noun](), interiors.MIDDLE + x, 540 - y, 2 if noun == "rug" else 1) for noun, (x, y) in interiors.FURNISHED[number - 1].items())
        out[f"BG_Info_{room}"] = svg(interiors.WIDTH, 1080, scene + pieces).replace(f'width="{interiors.WIDTH}" height="1080" viewBox="0 0 {interiors.WIDTH} 1080"', 'width="960" height="540" viewBox="240 0 1920 1080"', 1)
        for noun, icon in icons.items():
            out[f"ico_room{number}_{noun}"] = svg(128, 128, place(icon, 64, 120, 0.76))
    trophies = shelf(("gold", "mist", "tan")) + place(g.trophy(), 0, -74, 0.7)
    hall = [banner(), trophies, notice_board(), table("gold"), hearth(), map_wall(), chandelier(), statue(16)]
    out["guild_hall"] = svg(1920, 1080, guild_hall())
    return out | furniture.sprites() | {f"circle00{i}": svg(320, 360, place(piece, 160, 350, 2)) for i, piece in enumerate(hall, 1)}
