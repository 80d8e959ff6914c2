"""The lobby's furniture, large: each piece stands on y 0, is about 320 wide and keeps its colours in the small icon."""
from .draw import *
from . import glyphs as g


def wood(x, y, w, h, r=10, colour="brown"):
    """A board with its grain."""
    return rect(x, y, w, h, colour, r) + stroke(f"M{x + 14} {y + h * 0.35:g}H{x + w * 0.55:g}M{x + w * 0.4:g} {y + h * 0.68:g}H{x + w - 14}", dark(colour, 0.25), 3)


def legs(*xs, y=-40, colour="bark", width=12):
    return "".join(limb(f"M{x} -6V{y}", colour, width) for x in xs)


def shine(d, width=7):
    return stroke(d, "white", width, 0.55)


def steam(x, y):
    return "".join(stroke(f"M{x + i} {y}q-9 -12 0 -24t0 -24", "white", 5, 0.75) for i in (-10, 10))


def sofa():
    cushion = rect(-118, -112, 116, 62, light("red", 0.18), 18) + shine("M-100 -98H-40")
    seams = "".join(circle(x, -164, 6, dark("red", 0.3), line=False, flat=True) + stroke(f"M{x} -164V-116", dark("red", 0.2), 4) for x in (-66, 0, 66))
    patch = place(rect(-24, -22, 48, 44, "blue", 5) + stroke("M-16 -30V-14M0 -30V-14M16 -30V-14M-16 14V30M0 14V30M16 14V30", "cream", 4), 128, -74, 1, 8)
    pillow = place(rect(-36, -34, 72, 68, "gold", 18) + star(0, 0, 20, "cream", line=False, flat=True), -86, -126, 1, -14)
    return (legs(-130, 130, y=-22) + rect(-134, -206, 268, 150, "red", 44) + seams + rect(-140, -58, 280, 42, dark("red", 0.12), 14) + cushion + place(cushion, 120, 0) +
            pillow + rect(-170, -142, 58, 126, "red", 27) + rect(112, -142, 58, 126, "red", 27) + shine("M-152 -120V-70M130 -120V-104") + patch)


def clock():
    case = rect(-62, -232, 124, 210, "brown", 8) + rect(-42, -206, 84, 150, "ink", 10, flat=True) + limb("M0 -206V-110", "gold", 5) + circle(0, -98, 20, "gold") + shine("M-30 -190V-120", 5)
    crown = path("M-84 -352Q-50 -352 -40 -376Q0 -404 40 -376Q50 -352 84 -352V-334H-84Z", "brown") + place(g.wing(), -58, -372, 0.34, 0, True) + place(g.wing(), 58, -372, 0.34) + star(0, -372, 17, "gold")
    dial = rect(-74, -340, 148, 118, light("brown", 0.12), 20) + place(g.clock(), 0, -282, 1.15)
    return wood(-80, -34, 160, 30, 6) + case + dial + crown


def rug():
    fringe = "".join(limb(f"M{x} {-46 + y}l{8 if x > 0 else -8} 8", "cream", 5) for x, y in ((-176, -8), (-180, 6), (-172, 20), (176, -8), (180, 6), (172, 20)))
    dots = "".join(star(x, y, 9, "gold", 4, 0.45, line=False, flat=True) for x, y in ((-118, -40), (118, -40), (-60, -66), (60, -66), (-60, -14), (60, -14)))
    return (fringe + oval(0, -40, 178, 38, "red", flat=True) + oval(0, -40, 150, 30, "cream", line=False, flat=True) + oval(0, -40, 142, 27, dark("red", 0.15), line=False, flat=True) + dots +
            oval(0, -40, 62, 12, "gold", line=False, flat=True) + oval(0, -40, 44, 8, "red", line=False, flat=True))


def piggy():
    coins = "".join(oval(x, y, 26, 9, "gold") for x, y in ((-104, -14), (-100, -26), (-106, -38), (104, -14), (110, -26)))
    return (legs(-54, 54, y=-60) + oval(0, -66, 92, 20, "tan") + oval(0, -70, 92, 18, light("tan", 0.25), flat=True) + coins +
            place(g.piggy(), 0, -146, 2.05) + place(g.coin(), 4, -262, 0.62, 12) + stroke("M-34 -282L-44 -296M44 -284L56 -298M4 -304V-320", "gold", 6))


def tea_table():
    pot = path("M-44 -40Q-50 0 -30 4H30Q50 0 44 -40Q0 -62 -44 -40Z", "sky") + path("M42 -30Q66 -30 70 -52L82 -50Q78 -12 44 -12Z", "sky") + limb("M-42 -34Q-74 -34 -68 -14Q-62 0 -42 -6", "sky", 7) + circle(0, -58, 9, "gold") + shine("M-26 -34Q-28 -16 -20 -8")
    cup = path("M-20 -24H20Q18 0 8 0H-8Q-18 0 -20 -24Z", "white") + limb("M20 -18q14 0 0 14", "white", 5)
    cloth = path("M-140 -132H140L150 -84Q126 -66 100 -84Q74 -64 50 -84Q24 -64 0 -84Q-24 -64 -50 -84Q-74 -64 -100 -84Q-126 -66 -150 -84Z", "white") + stroke("M-142 -100H142", "coral", 6)
    return (limb("M0 -8V-100M-56 -6L0 -34L56 -6", "brown", 14) + cloth + oval(0, -134, 142, 24, "white", flat=True) + place(pot, -18, -146) + steam(60, -204) +
            place(cup, 84, -136) + place(cup, -104, -132))


def gate():
    rose = lambda x, y, c, r=17: star(x, y, r, c, 7, 0.68) + circle(x, y, r * 0.36, light(c, 0.5), line=False, flat=True)
    leaves = "".join(place(path("M0 0Q14 -16 30 -4Q18 14 0 0Z", "green"), x, y, 1, t) for x, y, t in ((-150, -120, -60), (-146, -200, -40), (-120, -282, -80), (-60, -340, -20), (20, -352, 20), (92, -318, 30), (142, -240, 70), (150, -150, 100), (-156, -60, -120), (152, -70, 60)))
    bars = "".join(limb(f"M{x} -14V{-150 - abs(x) * 0.45:.0f}", "white", 9) + circle(x, -158 - abs(x) * 0.45, 8, "gold") for x in (-104, -70, -36, 36, 70, 104))
    return (bars + limb("M-116 -50H-24M24 -50H116M-116 -124H-24M24 -124H116", "white", 7) + limb("M-142 -8V-200A142 142 0 0 1 142 -200V-8", "white", 20) +
            limb("M-122 -8V-196A122 122 0 0 1 122 -196V-8", "mist", 8) + leaves + rose(-138, -164, "rose") + rose(-128, -250, "red", 20) + rose(-76, -318, "pink") + rose(0, -346, "rose", 22) +
            rose(74, -322, "red") + rose(128, -250, "pink", 20) + rose(140, -166, "rose"))


def flower_bed():
    def bloom(x, y, c, r=26):
        return limb(f"M{x} -50V{y}", "green", 7) + path(f"M{x} {y + 56}Q{x + 26} {y + 30} {x + 34} {y + 52}Q{x + 20} {y + 66} {x} {y + 56}Z", "lime") + star(x, y, r, c, 8, 0.68) + circle(x, y, r * 0.36, "gold")
    bricks = "".join(rect(x, -58 + 26 * row, 50, 24, ("coral", "orange")[(i + row) % 2], 6) for row in (0, 1) for i, x in enumerate(range(-156 + 10 * row, 140 - 10 * row, 52)))
    back = bloom(-96, -164, "purple") + bloom(-30, -196, "white", 30) + bloom(44, -176, "rose") + bloom(108, -156, "sky")
    front = bloom(-132, -112, "gold", 22) + bloom(-62, -122, "red", 24) + bloom(8, -128, "orange", 24) + bloom(76, -112, "pink", 22) + bloom(138, -108, "white", 20)
    return back + path("M-152 -50Q-80 -74 0 -60T152 -50V-40H-152Z", "bark") + front + bricks + place(g.wing("rose"), 22, -248, 0.26, -20, True) + place(g.wing("rose"), 40, -248, 0.26, 20)


def scarecrow():
    straw = lambda x, y, t: place("".join(stroke(f"M0 0L{a} 26", "gold", 6) for a in (-14, -5, 5, 14)), x, y, 1, t)
    shirt = path("M-66 -216H66L140 -224V-184L60 -178L52 -82H-52L-60 -178L-140 -184V-224Z", "red") + stroke("M-40 -214V-84M0 -214V-84M40 -214V-84M-64 -184H64M-58 -150H58M-54 -116H54", "cream", 4, 0.7)
    face = circle(0, -262, 48, "cream") + g.eyes(0, -270, 17, 7) + poly([(0, -262), (26, -254), (0, -248)], "orange") + stroke("M-22 -238Q0 -222 22 -238M-12 -240V-226M0 -236V-222M12 -240V-226", "ink", 4)
    hat = path("M-84 -296Q0 -322 84 -296Q60 -278 0 -284Q-60 -278 -84 -296Z", "tan") + path("M-46 -304Q-40 -360 6 -372Q44 -356 46 -304Q0 -318 -46 -304Z", "tan") + stroke("M-45 -312Q0 -326 45 -312", "red", 9)
    crow = place(path("M-30 0Q-24 -34 6 -34Q20 -36 24 -20L40 -14L24 -8Q14 12 -12 10L-40 18Z", "ink", flat=True) + circle(12, -22, 4, "white", line=False, flat=True) + poly([(24, -20), (42, -14), (24, -8)], "gold"), 126, -236)
    return limb("M0 -6V-90", "brown", 16) + straw(-148, -200, 90) + straw(148, -200, -90) + straw(0, -88, 0) + straw(-30, -86, 8) + straw(30, -86, -8) + shirt + rect(-34, -142, 36, 34, "blue", 4) + face + hat + crow


def shelf(rows, frame="brown", top=""):
    """Three boards with what stands on them."""
    inside = "".join(place(row, 0, y) for row, y in zip(rows, (-258, -142, -26)))
    return (rect(-132, -366, 264, 360, frame, 14) + rect(-114, -348, 228, 326, dark(frame, 0.5), 6, line=False, flat=True) + inside +
            "".join(rect(-122, y, 244, 14, light(frame, 0.12), 4) for y in (-258, -142, -28)) + top)


def books(colours, start=0):
    x, out = -108, ""
    for i in range(start, start + 9):
        w, h = (20, 26, 18, 24)[i % 4], (78, 64, 86, 72, 60)[i % 5]
        out += rect(x, -h, w, h, colours[i % len(colours)], 3) + stroke(f"M{x + 5} {-h + 16}H{x + w - 5}", "cream", 4)
        x += w + 1
    return out


def seeds():
    packet = lambda x, c, sign: place(rect(-25, -70, 50, 70, c, 5) + rect(-25, -70, 50, 14, "cream", 4) + place(sign, 0, -28, 0.42), x, 0)
    can = path("M-34 -50H30V0H-34Z", "teal") + limb("M30 -14L62 -52M-22 -50Q-4 -84 18 -50", "teal", 8) + poly([(52, -64), (76, -46), (66, -40), (46, -56)], "teal")
    sprout = lambda x: path(f"M{x - 24} -34H{x + 24}L{x + 18} 0H{x - 18}Z", "coral") + limb(f"M{x} -34V-60", "green", 5) + path(f"M{x} -56Q{x - 28} -66 {x - 24} -86Q{x - 2} -82 {x} -56Q{x + 4} -86 {x + 26} -84Q{x + 26} -62 {x} -56Z", "lime")
    return shelf([packet(-80, "sky", g.apple()) + packet(-24, "gold", star(0, 0, 40, "red", 7)) + packet(32, "pink", g.clover()) + packet(86, "lime", circle(0, 0, 32, "orange")),
                  sprout(-78) + sprout(-18) + place(can, 62, 0, 0.9), packet(-80, "coral", g.clover()) + place(g.jar(g.clover()), -14, -44, 0.95) + sprout(66)], "green")


def herbs():
    def pot(c, leaf, shape):
        plant = {"tall": "".join(limb(f"M{x} -70Q{x * 1.6:g} -110 {x * 2.2:g} {y}", leaf, 8) for x, y in ((-12, -140), (0, -170), (12, -146))),
                 "bush": "".join(circle(x, y, 26, leaf) for x, y in ((-26, -94), (26, -94), (0, -122), (0, -88))),
                 "wide": "".join(place(path("M0 0Q-20 -40 0 -74Q20 -40 0 0Z", leaf), 0, -66, 1, t) for t in (-64, 64, -32, 32, 0))}[shape]
        return plant + path("M-38 -60H38L28 0H-28Z", c) + rect(-44, -74, 88, 22, c, 6) + rect(-18, -42, 36, 20, "cream", 3)
    return place(pot("coral", "green", "tall"), -112, 0) + place(pot("sky", "lime", "wide"), 112, 0) + place(pot("gold", "forest", "bush"), 0, 0, 1.15)


def desk():
    lamp = limb("M108 -150L84 -220L122 -270", "red", 8) + path("M90 -262L134 -304L166 -262Q134 -236 90 -262Z", "red") + poly([(102, -254), (160, -254), (190, -150), (60, -150)], "cream", line=False, flat=True, alpha=0.35) + oval(108, -150, 26, 8, "red")
    board = place(rect(-96, -68, 192, 130, "white", 6) + stroke("M-96 0H96M0 -68V0M30 0V62", "ink", 5) + place(g.burst(), -48, -34, 0.5) + place(g.rocket(), 48, -34, 0.42, 40) + place(g.speech("sky"), -40, 32, 0.36) + place(g.bolt(), 64, 32, 0.5), -46, -232, 1, -6)
    mug = rect(-150, -186, 34, 38, "blue", 6) + "".join(limb(f"M{x} -186L{x + d} -222", c, 6) for x, d, c in ((-142, -6, "red"), (-132, 2, "gold"), (-124, 8, "lime")))
    drawers = rect(60, -130, 96, 116, "tan", 8) + stroke("M66 -72H150", dark("tan"), 5) + circle(108, -102, 7, "gold") + circle(108, -42, 7, "gold")
    return legs(-134, -110, 76, 140, y=-120) + drawers + board + mug + lamp + wood(-168, -152, 336, 28, 10, "tan")


def comics():
    robot = rect(-26, -44, 52, 44, "steel", 8) + rect(-20, -82, 40, 36, "mist", 8) + g.eyes(0, -66, 9, 5, "red") + limb("M0 -82V-94", "steel", 4) + circle(0, -96, 6, "gold")
    colours = ("red", "lime", "sky", "gold", "rose", "orange")
    return shelf([books(colours), place(robot, -70, 0) + place(g.trophy(), 8, -42, 0.95) + place(g.rocket(), 78, -40, 0.8), books(colours, 4)], "orange")


def beanbag():
    comic = place(path("M-50 -26Q-24 -38 0 -26Q24 -38 50 -26V30Q24 18 0 30Q-24 18 -50 30Z", "white") + stroke("M0 -26V30", "ink", 4) + rect(-40, -20, 30, 20, "sky", 2, line=False, flat=True) + rect(12, -20, 28, 34, "gold", 2, line=False, flat=True) + rect(-40, 4, 30, 14, "coral", 2, line=False, flat=True), 10, -104, 1, -12)
    return (path("M-156 -30Q-176 -112 -104 -132Q-84 -206 0 -206Q66 -206 80 -146Q150 -132 158 -64Q164 -6 110 -6H-116Q-148 -6 -156 -30Z", "purple") +
            stroke("M-104 -132Q-30 -96 60 -126M-40 -204Q-20 -150 -44 -112M-130 -34Q0 -2 134 -38", dark("purple", 0.28), 6) + shine("M-78 -150Q-66 -184 -22 -188") + comic)


def posters():
    def sheet(w, h, c, picture, turn):
        return place(rect(-w, -h, 2 * w, 2 * h, "white", 5) + rect(-w + 9, -h + 9, 2 * w - 18, 2 * h - 18, c, 3, line=False, flat=True) + picture + stroke(f"M{-w * 0.5:g} {h - 24}H{w * 0.5:g}", "ink", 7) +
                     rect(-16, -h - 10, 32, 18, "gold", 2, alpha=0.9), 0, 0, 1, turn)
    beams = lambda c: "".join(poly([(0, 0), (70 * math.cos(a), 70 * math.sin(a)), (70 * math.cos(a + 0.35), 70 * math.sin(a + 0.35))], c, line=False, flat=True) for a in (i * 0.7 for i in range(9)))
    return (place(sheet(64, 92, "gold", place(beams("orange"), 0, -18, 0.78) + place(g.burst("red"), 0, -18, 0.9), -5), -122, -150) +
            place(sheet(70, 104, "sky", place(g.rocket(), 0, -14, 1.3, 24) + star(-36, 34, 10, "white", line=False, flat=True) + star(38, -60, 12, "white", line=False, flat=True), 2), 6, -170) +
            place(sheet(58, 86, "pink", place(g.mask("purple"), 0, -18, 0.95), 6), 130, -140))


def snacks():
    machine = (rect(-86, -352, 172, 60, "red", 16) + "".join(path(f"M{x} -300h34q0 26 -17 26t-17 -26Z", c) for x, c in ((-86, "red"), (-52, "white"), (-18, "red"), (16, "white"), (50, "red"))) +
               rect(-76, -292, 152, 120, "sky", 6, alpha=0.95) + "".join(circle(x, y, 13, "cream") for x, y in ((-56, -190), (-32, -196), (-8, -188), (16, -196), (40, -190), (58, -198), (-44, -212), (-18, -214), (8, -214), (32, -212), (-6, -232), (16, -234))) +
               shine("M-60 -276V-226") + rect(-86, -176, 172, 26, "red", 6) + star(0, -322, 20, "gold"))
    box = poly([(-20, -52), (20, -52), (15, 0), (-15, 0)], "white") + stroke("M-8 -48L-6 -4M8 -48L6 -4", "red", 6) + circle(-10, -56, 10, "cream") + circle(8, -58, 11, "cream")
    return wood(-128, -150, 256, 24, 8, "gold") + rect(-112, -126, 224, 100, "red", 8) + "".join(rect(x, -124, 32, 96, "white", line=False, flat=True) for x in (-80, -16, 48)) + limb("M-74 -12H74", "ink", 4) + \
        circle(-76, -20, 18, "slate") + circle(76, -20, 18, "slate") + machine + place(box, 108, -150) + place(box, -108, -150)


def arcade():
    body = path("M-112 -6V-330Q-112 -352 -90 -352H34L76 -310L48 -226L92 -160V-6Z", "blue")
    screen = poly([(-84, -302), (40, -302), (20, -208), (-84, -208)], "ink", flat=True) + poly([(-76, -214), (-34, -260), (-10, -260), (12, -214)], "slate", line=False, flat=True) + \
        stroke("M-22 -216V-226M-22 -236V-244", "white", 5) + circle(-52, -282, 11, "gold", line=False, flat=True) + rect(-40, -232, 26, 14, "red", 5)
    wheel = place(circle(0, 0, 36, "red") + circle(0, 0, 23, "ink", flat=True) + stroke("M-24 0H24M0 0V24", "mist", 8) + circle(0, 0, 8, "mist"), 58, -168, 1, -14)
    seat = rect(126, -60, 56, 22, "red", 8) + rect(160, -158, 24, 110, "red", 11) + limb("M150 -38V-10M126 -8H176", "slate", 8)
    return seat + body + stroke("M-92 -130L70 -70M-92 -100L70 -40", "gold", 12) + star(-40, -66, 30, "white") + screen + limb("M40 -150L58 -168", "slate", 9) + wheel + rect(-100, -342, 128, 30, "gold", 8) + stroke("M-84 -327H10", "red", 7) + shine("M-98 -290V-200", 5)


def score_board():
    bulbs = "".join(circle(x, y, 8, ("gold", "rose")[i % 2]) for i, (x, y) in enumerate([(x, y) for y in (-268, -62) for x in range(-150, 151, 50)] + [(x, y) for x in (-166, 166) for y in (-216, -166, -114)]))
    lines = "".join(place(icon, -112, y, 0.36) + rect(-84, y - 11, w, 22, c, 8, line=False, flat=True) + rect(96, y - 11, 34, 22, "white", 6, line=False, flat=True)
                    for y, w, c, icon in ((-222, 160, "gold", g.crown()), (-180, 128, "sky", star(0, 0, 40, "mist")), (-138, 104, "lime", star(0, 0, 40, "tan")), (-98, 76, "rose", star(0, 0, 30, "rose"))))
    return limb("M-90 -270V-320M90 -270V-320", "slate", 9) + rect(-182, -284, 364, 238, "violet", 26) + rect(-150, -252, 300, 174, "ink", 14, flat=True) + lines + bulbs


def chair():
    base = "".join(circle(x, -12, 12, "ink", flat=True) for x in (-70, 0, 70)) + limb("M-70 -20L0 -48L70 -20M0 -48V-96", "slate", 12)
    back = path("M-70 -346Q0 -376 70 -346L84 -170Q40 -148 0 -148Q-40 -148 -84 -170Z", "red") + path("M-40 -334Q0 -350 40 -334L48 -180Q0 -160 -48 -180Z", "ink", flat=True) + \
        stroke("M-58 -318L-66 -190M58 -318L66 -190", "white", 8) + rect(-42, -330, 84, 44, "red", 18) + place(g.bolt(), 0, -236, 0.8) + rect(-38, -202, 76, 34, "red", 14)
    return base + back + rect(-92, -150, 184, 54, "red", 24) + stroke("M-70 -134H70", "white", 7) + limb("M-106 -200V-140M106 -200V-140", "slate", 9) + rect(-132, -218, 52, 24, "ink", 11) + rect(80, -218, 52, 24, "ink", 11)


def pinball():
    field = poly([(-150, -126), (70, -196), (150, -160), (-86, -76)], "purple") + "".join(oval(x, y, 15, 9, c) for x, y, c in ((-20, -144, "gold"), (34, -162, "sky"), (64, -146, "rose"))) + circle(-60, -116, 9, "white") + limb("M-104 -106L-78 -102", "gold", 7)
    head = path("M56 -196V-346Q56 -362 72 -362H158Q174 -362 174 -346V-168Z", "red") + rect(74, -342, 82, 120, "navy", 8, flat=True) + place(g.rocket(), 116, -288, 0.85, 30) + star(92, -322, 9, "gold", line=False, flat=True) + star(142, -240, 9, "gold", line=False, flat=True)
    return (limb("M-132 -8V-84M-92 -8V-60M120 -8V-120M158 -8V-130", "slate", 12) + head + poly([(-160, -128), (-160, -90), (-88, -42), (-84, -78)], dark("red", 0.1)) + poly([(-84, -78), (-88, -42), (166, -108), (166, -162)], "red") +
            field + stroke("M-70 -58L150 -118", "gold", 7) + circle(-126, -92, 8, "gold"))


def fridge():
    can = lambda x, y, c: rect(x - 11, y - 36, 22, 36, c, 5) + stroke(f"M{x - 7} {y - 18}H{x + 7}", "white", 6)
    rows = "".join(can(x, y, ("red", "lime", "orange", "purple", "sky")[(i + j) % 5]) for j, y in enumerate((-204, -144, -84)) for i, x in enumerate((-48, -20, 8, 36)))
    return (rect(-94, -362, 188, 350, "teal", 24) + rect(-76, -296, 152, 232, "cream", 12) + rect(-66, -286, 132, 212, light("sky", 0.4), 8, line=False, flat=True) + rows + stroke("M-66 -201H54M-66 -141H54M-66 -81H54", "steel", 5) +
            place(g.apple(), -30, -262, 0.46) + place(g.apple(), 6, -262, 0.46) + stroke("M-50 -276L-20 -276M-50 -256L-40 -256", "white", 6, 0.8) + limb("M62 -250V-150", "mist", 8) + rect(-76, -348, 152, 38, "ink", 12, flat=True) +
            place(g.drop("orange"), -40, -330, 0.4) + stroke("M-14 -329H50", "lime", 8) + rect(-70, -46, 140, 18, dark("teal", 0.3), 6, line=False, flat=True))


def carpet():
    tassels = "".join(limb(f"M{x} {y}l{d} 22", "gold", 6) for x, y, d in ((-172, -116, -6), (-160, -104, -4), (-146, -94, -2), (160, -136, 6), (168, -148, 8), (146, -126, 4)))
    cloth = path("M-176 -128Q-110 -190 -30 -160Q60 -126 120 -190L176 -146Q110 -70 10 -94Q-70 -116 -132 -82Z", "purple")
    return (oval(0, -14, 120, 14, "ink", line=False, flat=True, alpha=0.25) + tassels + cloth + stroke("M-152 -124Q-96 -168 -26 -142Q66 -112 134 -168M-128 -100Q-70 -128 10 -108Q100 -90 152 -144", "gold", 6) +
            star(-6, -126, 17, "gold", 4, 0.42, line=False, flat=True) + star(-92, -134, 12, "sky", 4, 0.42, line=False, flat=True) + star(84, -132, 12, "sky", 4, 0.42, line=False, flat=True) +
            "".join(star(x, y, r, "cream", 4, 0.25, line=False, flat=True) for x, y, r in ((-100, -52, 13), (0, -44, 17), (96, -58, 12), (50, -72, 8))))


def crystal_ball():
    mist = path("M-62 -196Q-30 -228 0 -202Q34 -180 64 -212Q58 -158 0 -150Q-52 -154 -62 -196Z", "pink", line=False, flat=True, alpha=0.7)
    return (path("M-84 -100H84L104 -8H-104Z", "violet") + stroke("M-92 -30H92", "gold", 9) + "".join(star(x, -64, 13, "gold", 4, 0.4, line=False, flat=True) for x in (-50, 0, 50)) +
            path("M-64 -100Q-70 -150 -40 -160H40Q70 -150 64 -100Z", "gold") + circle(0, -220, 82, "purple") + mist + star(12, -236, 30, "cream", 4, 0.3, line=False, flat=True) + star(-28, -250, 13, "cream", 4, 0.3, line=False, flat=True) +
            shine("M-58 -238A60 60 0 0 1 -18 -278", 10))


def mask():
    feathers = "".join(place(path("M0 0Q-24 -60 0 -120Q24 -60 0 0Z", c) + stroke("M0 -10V-96", dark(c, 0.3), 4), 0, -226, 1, t) for t, c in ((-66, "red"), (66, "red"), (-40, "teal"), (40, "teal"), (-14, "orange"), (14, "orange")))
    return (feathers + path("M-100 -268Q0 -312 100 -268Q112 -130 0 -44Q-112 -130 -100 -268Z", "gold") + stroke("M-78 -246Q0 -276 78 -246", "red", 12) + path("M-72 -206Q-40 -230 -18 -196Q-44 -180 -72 -206Z", "ink", flat=True) +
            path("M72 -206Q40 -230 18 -196Q44 -180 72 -206Z", "ink", flat=True) + circle(-44, -204, 6, "lime", line=False, flat=True) + circle(44, -204, 6, "lime", line=False, flat=True) + limb("M0 -200V-150", "gold", 10) +
            path("M-44 -124Q0 -100 44 -124Q30 -78 0 -76Q-30 -78 -44 -124Z", "ink", flat=True) + poly([(-28, -114), (-18, -98), (-8, -110)], "white", line=False, flat=True) + poly([(28, -114), (18, -98), (8, -110)], "white", line=False, flat=True) +
            stroke("M-86 -168L-62 -160M-82 -146L-58 -142M86 -168L62 -160M82 -146L58 -142", "teal", 9))


def fortune_table():
    card = lambda x, t, sign: place(rect(-27, -42, 54, 84, "cream", 6) + rect(-19, -34, 38, 68, "violet", 3, line=False, flat=True) + place(sign, 0, 0, 0.4), x, -196 + abs(t) * 0.5, 1, t)
    candle = lambda x, h: rect(x - 11, -150 - h, 22, h, "cream", 4) + place(g.flame(), x, -170 - h, 0.4) + oval(x, -150, 20, 7, "gold")
    return (path("M-146 -150H146L168 -10Q126 -28 84 -10Q42 -28 0 -10Q-42 -28 -84 -10Q-126 -28 -168 -10Z", "violet") + path("M-146 -150H146L152 -112Q100 -92 50 -112Q0 -92 -50 -112Q-100 -92 -152 -112Z", "red") +
            stroke("M-156 -34H156", "gold", 6) + oval(0, -150, 148, 20, "red", flat=True) + candle(-118, 56) + candle(118, 40) + candle(92, 66) + card(-56, -12, star(0, 0, 40, "gold")) + card(0, 0, g.gem("sky")) + card(56, 12, g.heart()))


def cauldron():
    fire = "".join(place(g.flame(c), x, -34, s) for x, s, c in ((-64, 0.8, "red"), (64, 0.8, "red"), (-26, 1, "orange"), (26, 1, "orange")))
    bubbles = "".join(circle(x, y, r, "lime") + circle(x - r * 0.3, y - r * 0.3, r * 0.24, "white", line=False, flat=True) for x, y, r in ((-56, -234, 20), (-10, -256, 26), (44, -240, 18), (16, -300, 14), (-34, -312, 10), (60, -290, 8)))
    return (limb("M-90 -10L-60 -70M90 -10L60 -70", "ink", 12) + fire + limb("M-80 -12L70 -24M80 -12L-70 -24", "brown", 16) + path("M-116 -214Q-158 -60 0 -54Q158 -60 116 -214Z", "slate") +
            oval(0, -216, 128, 30, "slate", flat=True) + oval(0, -218, 108, 21, "lime", flat=True) + bubbles + path("M70 -210Q84 -170 96 -200Q100 -160 108 -208Z", "lime") + shine("M-104 -160Q-100 -112 -74 -92", 9) +
            place(limb("M0 0L30 -130", "tan", 10), 78, -214))


PIECES = {
    "room1": dict(sofa=sofa, clock=clock, rug=rug, piggybank=piggy, teatable=tea_table),
    "room2": dict(gate=gate, flowerbed=flower_bed, scarecrow=scarecrow, seeds=seeds, herbs=herbs),
    "room3": dict(desk=desk, shelf=comics, beanbag=beanbag, posters=posters, snacks=snacks),
    "room4": dict(cabinet=arcade, scoreboard=score_board, chair=chair, pinball=pinball, fridge=fridge),
    "room5": dict(carpet=carpet, crystal=crystal_ball, mask=mask, fortune=fortune_table, cauldron=cauldron),
}


def sprites():
    out = {f"{room}_{noun}": svg(400, 400, place(draw(), 200, 394)) for room, pieces in PIECES.items() for noun, draw in pieces.items()}
    return out | {"room1_rug": svg(760, 170, place(rug(), 380, 165, 2))}
