"""Small pictures around (0, 0), about 100 pixels across: icons, pick-ups and race effects share them."""
from .draw import *


def coin(colour="gold"):
    return circle(0, 0, 44, colour) + circle(0, 0, 30, light(colour, 0.35), line=False, flat=True) + star(0, 1, 22, dark(colour, 0.2), line=False, flat=True)


def gem(colour="rose"):
    return (poly([(-44, -12), (-24, -38), (24, -38), (44, -12), (0, 42)], colour, flat=True) +
            poly([(-40, -12), (-23, -35), (-14, -12)], light(colour, 0.55), line=False, flat=True) +
            poly([(-14, -12), (0, -35), (14, -12)], light(colour, 0.35), line=False, flat=True) +
            poly([(-14, -12), (14, -12), (0, 36)], light(colour, 0.15), line=False, flat=True) +
            poly([(14, -12), (40, -12), (0, 36)], dark(colour, 0.2), line=False, flat=True))


def stone(colour="purple"):
    return (poly([(-34, 10), (-20, -30), (6, -44), (32, -14), (36, 20), (8, 42), (-22, 36)], colour) +
            poly([(-24, 6), (-13, -24), (5, -34), (0, -2)], light(colour, 0.5), line=False, flat=True) +
            star(30, -30, 14, "white", 4, 0.3, line=False, flat=True))


def element(colour="teal", mark=3):
    """An orb; `mark` tells the kinds apart by the points of the star in it."""
    core = star(0, 0, 24, "white", mark, 0.5, line=False, flat=True) if mark > 2 else circle(0, 0, 8 + 6 * mark, "white", line=False, flat=True)
    return circle(0, 0, 42, colour) + circle(0, 0, 32, light(colour, 0.3), line=False, flat=True) + core


def key(colour="gold"):
    return place(limb("M-4 0H40M24 0V16M38 0V16", colour, 9) + circle(-22, 0, 20, colour) + circle(-22, 0, 8, "night", flat=True), 0, 0, 1, -40)


def trophy(colour="gold"):
    return (limb("M-24 -28C-50 -30 -44 8 -18 4M24 -28C50 -30 44 8 18 4", colour, 7) +
            rect(-7, 8, 14, 22, colour) + rect(-24, 28, 48, 14, "bark", 4) +
            path("M-28 -40H28V-18A28 30 0 0 1 -28 -18Z", colour) + star(0, -15, 13, light(colour, 0.7), line=False, flat=True))


def badge(colour="blue", mark="gold"):
    return path("M-38 -34Q-18 -30 0 -44Q18 -30 38 -34V2Q34 30 0 44Q-34 30 -38 2Z", colour) + star(0, 0, 23, mark)


def shield(colour="blue", trim="mist"):
    return path("M-36 -36H36V2Q32 30 0 44Q-32 30 -36 2Z", trim) + path("M-22 -24H22V2Q20 20 0 29Q-20 20 -22 2Z", colour)


def heart(colour="red"):
    return path("M0 38C-70 -6 -36 -58 0 -24C36 -58 70 -6 0 38Z", colour) + oval(-20, -18, 8, 6, "white", line=False, flat=True, alpha=0.7)


def bolt(colour="gold"):
    return poly([(10, -46), (-30, 8), (-6, 8), (-14, 46), (30, -12), (6, -12)], colour)


def arrow_up(colour="lime"):
    return poly([(0, -44), (40, -2), (18, -2), (18, 40), (-18, 40), (-18, -2), (-40, -2)], colour)


def dash(colour="orange"):
    return "".join(poly([(x, -34), (x + 20, -34), (x + 42, 0), (x + 20, 34), (x, 34), (x + 20, 0)], colour) for x in (-42, 0))


def lock():
    return limb("M-18 -4V-18A18 18 0 0 1 18 -18V-4", "mist", 9) + rect(-32, -6, 64, 46, "gold", 10) + circle(0, 14, 7, "ink", line=False, flat=True)


def rocket(body="white", trim="red"):
    """Points to the right."""
    return (poly([(-32, -12), (-50, 0), (-32, 12)], "gold") + poly([(-34, -12), (-42, -32), (-10, -18)], trim) +
            poly([(-34, 12), (-42, 32), (-10, 18)], trim) +
            path("M-34 -18H10Q38 -12 46 0Q38 12 10 18H-34Z", body) + path("M16 -17Q38 -12 46 0Q38 12 16 17Q24 0 16 -17Z", trim) +
            circle(-4, 0, 8, "sky"))


def booster():
    return place(path("M-20 14Q0 66 20 14Z", "gold") + rect(-26, -20, 52, 38, "steel", 8) + path("M-22 -20Q-20 -46 0 -48Q20 -46 22 -20Z", "red") +
                 rect(-16, -8, 32, 10, "white", 4, line=False, flat=True), 0, 0, 0.95, 30)


def mushroom(colour="red"):
    return (path("M-18 2Q-24 42 -10 42H10Q24 42 18 2Z", "cream") + path("M-46 6Q-44 -44 0 -44Q44 -44 46 6Q0 18 -46 6Z", colour) +
            circle(-20, -12, 9, "white", line=False, flat=True) + circle(6, -26, 10, "white", line=False, flat=True) + circle(26, -4, 7, "white", line=False, flat=True))


def wing(colour="white"):
    return (path("M-40 34Q-50 -40 42 -42Q40 -22 22 -14Q32 -10 30 0Q22 10 8 10Q14 18 6 26Q-12 34 -24 26Z", colour) +
            stroke("M-22 12Q-10 -14 20 -14M-20 20Q-8 4 8 9", "steel", 4))


def siren():
    return (rect(-34, 20, 68, 20, "steel", 6) + path("M-24 20V-10A24 24 0 0 1 24 -10V20Z", "red") +
            stroke("M-38 -22L-48 -28M0 -42V-50M38 -22L48 -28", "gold", 7) + oval(-8, -12, 5, 10, "white", line=False, flat=True, alpha=0.7))


def snowball():
    return circle(0, 0, 42, "white") + stroke("M-18 -18Q-6 -26 6 -20M-4 14Q8 20 18 10M-24 4L-22 8", "sky", 5)


def ufo():
    return (path("M-22 -6A22 26 0 0 1 22 -6Z", "sky") + oval(0, 6, 46, 17, "purple") +
            "".join(circle(x, 8 - abs(x) / 9, 5, "gold", line=False, flat=True) for x in (-28, 0, 28)) +
            oval(-8, -18, 4, 7, "white", line=False, flat=True, alpha=0.7))


def random_box():
    return rect(-40, -40, 80, 80, "gold", 14) + rect(-30, -30, 60, 60, "orange", 8, line=False, flat=True) + question("white")


def question(colour):
    return stroke("M-13 -10Q-12 -24 2 -23Q16 -22 14 -8Q12 0 1 4V9", colour, 9) + circle(1, 22, 5.5, colour, line=False, flat=True)


def potion(colour="red"):
    return (rect(-10, -44, 20, 12, "tan", 3) + path("M-10 -32H10V-14Q36 -4 36 18Q34 42 0 42Q-34 42 -36 18Q-36 -4 -10 -14Z", "white") +
            path("M-30 10Q0 20 30 10Q34 36 0 36Q-34 36 -30 10Z", colour, line=False) + circle(-10, 22, 4, "white", line=False, flat=True))


def jelly(colour):
    return (path("M-34 32Q-42 -32 0 -34Q42 -32 34 32Q26 40 17 32Q8 40 0 32Q-8 40 -17 32Q-26 40 -34 32Z", colour) +
            eyes(0, -4, 12) + oval(-16, -20, 8, 5, "white", line=False, flat=True, alpha=0.7))


def eyes(x, y, gap, size=5, colour="ink"):
    return "".join(oval(x + s * gap, y, size, size * 1.4, colour, line=False, flat=True) for s in (-1, 1))


def pocket(colour, grade=1):
    """A tied bag; one star for each grade."""
    stars = "".join(star((i - (grade - 1) / 2) * 18, 16, 9, "white", line=False, flat=True) for i in range(grade))
    return (path("M-14 -20L-26 -42Q0 -34 26 -42L14 -20Z", light(colour, 0.2)) +
            path("M-14 -20H14Q44 4 38 28Q34 42 0 42Q-34 42 -38 28Q-44 4 -14 -20Z", colour) + limb("M-15 -20H15", "gold", 6) + stars)


def bomb():
    return limb("M18 -22Q26 -42 38 -38", "tan", 5) + star(40, -38, 12, "gold", 6) + circle(-4, 8, 34, "slate") + oval(-16, -6, 8, 6, "white", line=False, flat=True, alpha=0.6)


def magnet():
    return (path("M-38 34V-4A38 38 0 0 1 38 -4V34H16V-4A16 16 0 0 0 -16 -4V34Z", "red") +
            rect(-38, 22, 22, 18, "mist") + rect(16, 22, 22, 18, "mist"))


def hammer(colour="steel"):
    return place(rect(-6, -10, 12, 54, "tan", 4) + rect(-30, -40, 60, 32, colour, 8), 0, 0, 1, 30)


def glove():
    return rect(-22, 18, 40, 22, "white", 6) + path("M-28 18Q-44 -40 -2 -40Q40 -40 34 -6Q30 18 16 18Z", "red") + stroke("M-24 -6Q-2 8 -4 -14", "ink", 4)


def shoe(colour="sky", winged=False):
    feathers = place(wing(), -20, -20, 0.55, flip=True) if winged else ""
    return (feathers + path("M-38 -24H-8Q-4 -4 24 0Q44 4 42 22H-38Z", colour) + rect(-42, 20, 86, 14, "white", 6) +
            stroke("M0 -8L10 -16M10 -3L20 -11", "white", 5))


def ring():
    return circle(0, 14, 28, "gold") + circle(0, 14, 16, "night", flat=True) + place(gem("sky"), 0, -24, 0.5)


def purse(colour="brown"):
    return path("M-36 -8Q-46 40 0 40Q46 40 36 -8Z", colour) + path("M-38 -8Q0 -34 38 -8Q0 8 -38 -8Z", light(colour, 0.2)) + circle(0, 2, 10, "gold")


def piggy():
    return (rect(-24, 18, 12, 20, "rose", 4) + rect(12, 18, 12, 20, "rose", 4) + oval(0, 2, 40, 28, "pink") + poly([(10, -22), (30, -36), (30, -16)], "rose") +
            oval(38, 2, 9, 12, "rose") + circle(18, -6, 4, "ink", line=False, flat=True) + stroke("M-12 -16H4", "ink", 6))


def armour(colour="steel"):
    return path("M-34 -36L-14 -40Q0 -26 14 -40L34 -36L42 -12L28 -6V38H-28V-6L-42 -12Z", colour) + stroke("M0 -20V30M-18 4H18", dark(colour, 0.3), 5)


def apple():
    return stroke("M0 -22Q2 -38 12 -42", "bark", 6) + oval(18, -32, 12, 6, "lime") + path("M0 -20C-18 -32 -42 -22 -38 6C-36 34 -14 46 0 36C14 46 36 34 38 6C42 -22 18 -32 0 -20Z", "red")


def clover():
    return limb("M4 10Q8 30 20 40", "forest", 5) + "".join(place(heart("green"), 21 * x, 21 * y - 4, 0.52, t) for x, y, t in ((0, -1, 0), (1, 0, 90), (0, 1, 180), (-1, 0, 270)))


def flake(colour="sky"):
    arms = "".join(f"M0 0L{num(42 * math.sin(i * math.pi / 3))} {num(-42 * math.cos(i * math.pi / 3))}" for i in range(6))
    tips = "".join(circle(36 * math.sin(i * math.pi / 3), -36 * math.cos(i * math.pi / 3), 8, "white") for i in range(6))
    return limb(arms, colour, 9) + tips


def whistle():
    return rect(-10, -28, 54, 22, "gold", 6) + circle(-12, 4, 30, "gold") + circle(-12, 4, 11, "night", flat=True)


def clock():
    return circle(0, 0, 42, "gold") + circle(0, 0, 31, "white", flat=True) + stroke("M0 -20V0L14 8", "ink", 7)


def bubble(colour="sky", alpha=0.75):
    return circle(0, 0, 42, colour, alpha=alpha) + stroke("M-28 -8A30 30 0 0 1 -6 -29", "white", 7)


def flame(colour="orange"):
    return path("M-4 -46Q10 -26 26 -12Q44 22 16 38Q0 46 -16 38Q-42 22 -26 -8Q-20 4 -12 2Q-18 -26 -4 -46Z", colour) + path("M2 -8Q28 20 8 34H-8Q-24 20 2 -8Z", "gold", line=False, flat=True)


def crown(colour="gold"):
    return poly([(-40, 30), (-44, -22), (-20, 2), (0, -36), (20, 2), (44, -22), (40, 30)], colour) + circle(0, 14, 8, "red")


def chest(colour="brown", trim="gold", opened=False):
    if opened:
        lid = path("M-42 -14L-38 -44Q0 -54 38 -44L42 -14Z", dark(colour, 0.3)) + star(-14, -24, 13, "cream", 4, 0.35) + star(14, -30, 15, "cream", 4, 0.35)
    else:
        lid = path("M-44 -2V-16Q-40 -40 0 -40Q40 -40 44 -16V-2Z", light(colour, 0.1))
    return lid + rect(-44, -4, 88, 44, colour, 6) + "".join(rect(x, -4, 10, 44, trim) for x in (-32, 22)) + rect(-10, -10, 20, 22, trim, 5)


def gift(colour="red", trim="gold", opened=False):
    lid = place(rect(-44, -10, 88, 20, light(colour, 0.15), 5), 8, -34, 1, -18) if opened else rect(-44, -22, 88, 20, light(colour, 0.15), 5)
    bow = "" if opened else limb("M0 -22C-30 -50 -34 -18 0 -22C30 -50 34 -18 0 -22", trim, 6)
    stars = star(0, -12, 18, "cream", 4, 0.35) if opened else ""
    return stars + rect(-38, -4, 76, 44, colour, 5) + rect(-8, -4, 16, 44, trim) + lid + bow


def flag(colour="red"):
    return rect(-30, -44, 8, 88, "tan", 3) + path("M-22 -40Q0 -50 14 -38T42 -40V2Q28 10 14 2T-22 0Z", colour)


def shards(colour):
    """A torn card: tokens of heroes and items."""
    return poly([(-34, -40), (20, -42), (12, -20), (26, -4), (8, 16), (16, 40), (-34, 40)], colour) + poly([(30, -38), (38, -8), (22, -18)], light(colour, 0.2))


def portrait(colour="white"):
    return circle(0, -14, 18, colour, line=False, flat=True) + path("M-30 34Q-28 6 0 6Q28 6 30 34Z", colour, line=False, flat=True)


def speech(colour="white", mark=""):
    return path("M-44 -34H44V18H4L-14 40L-12 18H-44Z", colour) + mark


def sofa(colour="red"):
    return rect(-38, -26, 76, 40, colour, 12) + rect(-30, 2, 60, 22, light(colour, 0.2), 6) + rect(-48, -6, 20, 36, colour, 8) + rect(28, -6, 20, 36, colour, 8)


def burst(colour="orange"):
    return star(0, 0, 48, colour, 10, 0.62) + star(0, 0, 32, "gold", 9, 0.6, 0.2, line=False, flat=True) + circle(0, 0, 12, "cream", line=False, flat=True)


def cloud(colour="white"):
    return path("M-34 26A20 20 0 0 1 -36 -8A24 24 0 0 1 4 -24A20 20 0 0 1 36 -6A17 17 0 0 1 34 26Z", colour)


def swirl(colour="purple"):
    return limb("M4 2A8 8 0 0 0 -10 2A18 18 0 0 0 24 4A28 28 0 0 0 -32 -2A36 36 0 0 0 14 36", colour, 8)


def cross(colour="green"):
    return path("M-14 -42H14V-14H42V14H14V42H-14V14H-42V-14H-14Z", colour)


def target(colour="red"):
    return stroke("M0 -44V-22M0 44V22M-44 0H-22M44 0H22M32 0A32 32 0 1 1 -32 0A32 32 0 1 1 32 0", "ink", 13) + \
        stroke("M0 -44V-22M0 44V22M-44 0H-22M44 0H22M32 0A32 32 0 1 1 -32 0A32 32 0 1 1 32 0", colour, 7)


def kite(colour="rose"):
    return stroke("M6 24Q20 34 10 44T28 48", "ink", 4) + poly([(8, -46), (38, -12), (4, 28), (-26, -16)], colour) + stroke("M8 -44L4 26M-24 -16L36 -12", light(colour, 0.6), 4)


def paw(colour="gold"):
    return path("M0 -4Q34 10 26 32Q14 42 0 34Q-14 42 -26 32Q-34 10 0 -4Z", colour) + "".join(oval(x, y, 10, 13, colour) for x, y in ((-34, -2), (-13, -26), (13, -26), (34, -2)))


def rolling_pin():
    return place(limb("M-46 0H46", "brown", 9) + rect(-30, -15, 60, 30, "tan", 10), 0, 0, 1, -35)


def mask(colour="tan"):
    return (path("M-32 -44H32Q38 12 0 44Q-38 12 -32 -44Z", colour) + poly([(-24, -14), (-6, -8), (-22, -2)], "ink", line=False, flat=True) +
            poly([(24, -14), (6, -8), (22, -2)], "ink", line=False, flat=True) + stroke("M-12 18H12", "ink", 6) + stroke("M-22 -32H22", "red", 7))


def lantern():
    return limb("M-12 -30A12 12 0 0 1 12 -30", "slate", 5) + rect(-22, -22, 44, 54, "gold", 8) + rect(-28, -30, 56, 12, "slate", 4) + rect(-28, 28, 56, 12, "slate", 4) + place(flame(), 0, 6, 0.4)


def note(colour="teal"):
    return limb("M-14 26V-32L30 -40V16", colour, 7) + oval(-23, 28, 14, 11, colour) + oval(21, 18, 14, 11, colour)


def gear(colour="steel"):
    return star(0, 0, 45, colour, 9, 0.76) + circle(0, 0, 15, "night", flat=True)


def drop(colour="sky"):
    return path("M0 -44Q34 -4 32 14A32 30 0 0 1 -32 14Q-34 -4 0 -44Z", colour) + stroke("M-18 14A18 18 0 0 0 -4 30", "white", 5)


def lance():
    return place(poly([(0, -56), (14, 16), (-14, 16)], "mist") + rect(-20, 16, 40, 10, "gold", 4) + rect(-5, 26, 10, 24, "red", 3), 0, 0, 0.95, 45)


def drum():
    return path("M-38 -16V22Q0 44 38 22V-16Z", "red") + stroke("M-38 -12L-18 30L2 -4L22 30L38 -12", "gold", 5) + oval(0, -16, 38, 14, "cream") + limb("M-20 -20L-42 -44M20 -20L42 -44", "tan", 5)


def hen():
    return (path("M-44 -18Q-30 4 -10 -4Q-4 -38 16 -36Q34 -32 30 -6Q38 32 -4 34Q-42 34 -44 -18Z", "white") + poly([(30, -22), (46, -14), (30, -8)], "orange") + circle(16, -38, 7, "red") +
            circle(20, -20, 4, "ink", line=False, flat=True) + place(coin(), -6, 14, 0.35))


def jar(glyph):
    return rect(-30, -30, 60, 72, "mist", 14, alpha=0.8) + place(glyph, 0, 8, 0.62) + rect(-26, -42, 52, 14, "tan", 5)


def dart():
    return poly([(46, -34), (-44, -6), (-14, 8)], "white") + poly([(46, -34), (-14, 8), (-8, 38), (6, 16)], "mist") + poly([(46, -34), (6, 16), (24, 26)], "white")


def net():
    return limb("M-40 40L2 4", "tan", 7) + circle(14, -12, 30, "mist", alpha=0.6) + stroke("M0 -36V12M14 -40V16M28 -36V12M-12 -24H40M-14 -10H42M-10 4H38", "white", 3)


def compass():
    return circle(0, 4, 40, "gold") + circle(0, 4, 29, "white", flat=True) + poly([(16, -16), (6, 10), (-16, 24), (-6, -2)], "red", flat=True) + circle(0, -42, 6, "gold")


def kettle():
    return limb("M-20 -22A22 20 0 0 1 20 -22", "bark", 6) + limb("M26 8L44 -14", "teal", 9) + path("M-28 -20H28Q44 36 24 38H-24Q-44 36 -28 -20Z", "teal") + circle(0, -26, 6, "gold")


def muffler():
    return rect(-4, 0, 22, 42, "coral", 4) + path("M-40 -18Q0 -44 40 -18L32 10Q0 -8 -32 10Z", "red") + stroke("M-20 -24L-16 0M20 -24L16 0", "cream", 6) + stroke("M0 32H14", "cream", 5)


def pie():
    return path("M-42 4H42L30 34H-30Z", "steel") + path("M-46 4Q-30 -34 0 -34Q30 -34 46 4Z", "tan") + stroke("M-14 -18L-8 -6M0 -22V-8M14 -18L8 -6", "brown", 5)


def cake():
    return poly([(-42, -2), (34, -30), (42, -2)], "gold") + rect(-42, -2, 84, 34, "cream", 4) + rect(-40, 10, 80, 8, "orange", line=False) + circle(20, -28, 8, "red")


def trident():
    return place(limb("M0 46V-30M-22 -34V-14Q-20 0 0 0Q20 0 22 -14V-34", "steel", 7) + place(bolt(), 0, 0, 0.4), 0, 2, 0.95, 25)


def sprig(colour="sky"):
    return limb("M0 44Q4 10 0 -14M2 20Q18 10 24 -4M2 28Q-16 20 -22 6", "green", 5) + "".join(star(x, y, 15, colour, 6, 0.55) + circle(x, y, 4, "gold", line=False, flat=True) for x, y in ((0, -28), (26, -14), (-24, -4)))


def spool(colour="mist"):
    return rect(-22, -28, 44, 56, colour, 4) + stroke("M-20 -14L20 -6M-20 0L20 8M-20 14L20 22", dark(colour, 0.3), 4) + rect(-32, -40, 64, 14, "tan", 5) + rect(-32, 26, 64, 14, "tan", 5)
