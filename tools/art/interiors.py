"""The five lobby rooms. Each fills the widest screen; what matters lies within 720 of its middle. Walls end at y 690."""
from .draw import *
from . import glyphs as g
from .furniture import PIECES
from .heroes import HEROES, bust

WIDTH, MIDDLE, FLOOR = 2400, 1200, 690


def area(x, y, w, h, colour, r=0, alpha=1):
    return rect(x, y, w, h, colour, r, line=False, flat=True, alpha=alpha)


def disc(x, y, r, colour, alpha=1):
    return circle(x, y, r, colour, line=False, flat=True, alpha=alpha)


def both(draw, *xs):
    """The same at both sides of the middle."""
    return "".join(draw(MIDDLE + side * x) for x in xs for side in (-1, 1))


def floor(colour, line, lip, rows=()):
    """Boards that run toward the eye, and the skirting at their far end."""
    boards = "".join(stroke(f"M{MIDDLE + x * 150} {FLOOR + 30}L{MIDDLE + x * 330} 1080", line, 5) for x in range(-9, 10))
    across = "".join(stroke(f"M{MIDDLE + x * 150 + (x * 180 + 75) * (y - 720) / 360:.0f} {y}h{120 + (y - 720) * 0.5:.0f}", line, 4) for x, y in rows)
    return area(0, FLOOR, WIDTH, 390, colour) + area(0, FLOOR, WIDTH, 90, "ink", alpha=0.12) + boards + across + rect(-10, FLOOR - 26, WIDTH + 20, 44, lip, flat=True) + stroke(f"M0 {FLOOR - 14}H{WIDTH}", light(lip, 0.3), 5)


def checks(colour, other):
    """Tiles that grow toward the eye."""
    def tile(x, row):
        corners = [(MIDDLE + i * (y - 500) * 0.62, y) for i, y in ((x, edges[row]), (x + 1, edges[row]), (x + 1, edges[row + 1]), (x, edges[row + 1]))]
        return poly(corners, other, line=False, flat=True)
    edges = [FLOOR + 20 + 34 * row + 11 * row * row for row in range(6)]
    return area(0, FLOOR, WIDTH, 390, colour) + "".join(tile(x, row) for row in range(5) for x in range(-11, 11) if (x + row) % 2)


def beams(x, w, colour, alpha=0.16):
    """Light that falls through a window onto the floor."""
    return poly([(x - w / 2, FLOOR + 60), (x + w / 2, FLOOR + 60), (x + w * 0.95, 1030), (x - w * 0.95, 1030)], colour, line=False, flat=True, alpha=alpha)


def portrait(x, y, hero, frame="gold"):
    return limb(f"M{x} {y - 128}L{x - 44} {y - 88}M{x} {y - 128}L{x + 44} {y - 88}", "bark", 4) + rect(x - 76, y - 90, 152, 180, frame, 12) + rect(x - 58, y - 72, 116, 144, light("blue", 0.35), 6, flat=True) + \
        place(bust(HEROES[hero], 190), x - 95, y - 98)


def lamp(x, y=330):
    return disc(x, y, 120, "cream", 0.16) + disc(x, y, 78, "cream", 0.22) + limb(f"M{x} {y + 74}V{y + 30}", "gold", 9) + path(f"M{x - 34} {y + 30}L{x - 22} {y - 30}H{x + 22}L{x + 34} {y + 30}Z", "cream") + circle(x, y + 80, 12, "gold")


def hills(w, h):
    """What lies behind an arched window."""
    return (path(f"M{-w / 2} {h}V150A{w / 2} 150 0 0 1 {w / 2} 150V{h}Z", "sky", line=False, flat=True) + disc(w * 0.22, h * 0.28, 44, "cream") + place(g.cloud(), -w * 0.2, h * 0.24, 0.8) +
            path(f"M{-w / 2} {h * 0.62}Q{-w * 0.25} {h * 0.42} 0 {h * 0.6}T{w / 2} {h * 0.5}V{h}H{-w / 2}Z", "lime", line=False, flat=True) + path(f"M{-w / 2} {h * 0.8}Q{-w * 0.1} {h * 0.6} {w / 2} {h * 0.78}V{h}H{-w / 2}Z", "green", line=False, flat=True) +
            stroke(f"M{-w * 0.3} {h}Q{-w * 0.02} {h * 0.86} {w * 0.1} {h * 0.7}", "cream", 14) + limb(f"M{w * 0.1} {h * 0.7}V{h * 0.54}", "white", 4) + poly([(w * 0.1, h * 0.54), (w * 0.1 + 40, h * 0.58), (w * 0.1, h * 0.62)], "red"))


def hall():
    """Warm wood, a great window and the heroes of old."""
    wall = area(0, 0, WIDTH, FLOOR, "#f0cf97") + "".join(area(x, 0, 60, 500, "#f5daa9") for x in range(30, WIDTH, 120))
    panels = rect(-10, 500, WIDTH + 20, 200, "#a8693f", flat=True) + "".join(rect(x, 534, 130, 118, "#bd7c4c", 8, flat=True) + stroke(f"M{x + 12} {546}H{x + 118}", "#d89a66", 5) for x in range(-60, WIDTH, 160)) + rect(-10, 484, WIDTH + 20, 26, "#8f5a3c", flat=True)
    frame = stroke("M0 4V410M-190 160H190M-190 290H190", "cream", 12) + limb("M-190 410V150A190 150 0 0 1 190 150V410Z", "cream", 22) + rect(-230, 402, 460, 30, "cream", 8)
    curtain = path("M-300 -24H-150Q-150 170 -254 270L-250 470H-300Q-320 200 -300 -24Z", "red") + stroke("M-270 0Q-262 170 -278 264M-220 -10Q-212 150 -262 262M-280 300V460", dark("red", 0.3), 6) + rect(-296, 258, 56, 20, "gold", 8)
    window = place(hills(380, 410) + frame + curtain + place(curtain, flip=True) + rect(-330, -44, 660, 30, "gold", 14) + circle(-336, -29, 22, "gold") + circle(336, -29, 22, "gold"), MIDDLE, 70)
    flags = "".join(poly([(x, 20 + dip), (x + 50, 20 + dip), (x + 25, 72 + dip)], c) for x, dip, c in ((60 + 86 * i, 26 * math.sin(i * math.pi / 4) ** 2, ("red", "gold", "sky", "lime", "pink")[i % 5]) for i in range(27)) if abs(x + 25 - MIDDLE) > 350)
    shelf = place(PIECES["room3"]["shelf"](), MIDDLE + 980, FLOOR + 8, 1.15)
    hearth = place(rect(-150, -250, 300, 250, "coral", 8) + "".join(stroke(f"M-146 {y}H146", dark("coral", 0.25), 5) for y in (-210, -170, -130, -90, -50)) + path("M-90 0V-110A90 84 0 0 1 90 -110V0Z", "ink", flat=True) + place(g.flame(), 0, -52, 1.3) +
                   place(g.flame("red"), -44, -36, 0.8) + limb("M-66 -10L66 -18M66 -10L-66 -18", "brown", 14) + rect(-176, -280, 352, 36, "brown", 8) + place(g.trophy(), -90, -318, 0.9) + place(g.trophy("mist"), 100, -312, 0.75), MIDDLE - 980, FLOOR + 8)
    return (wall + flags + panels + window + portrait(MIDDLE - 610, 290, 16) + portrait(MIDDLE + 610, 290, 15) + both(lambda x: lamp(x, 200), 430) +
            floor("#b97a4b", "#9c6238", "#7d4d33", ((-4, 800), (-1, 880), (2, 790), (3, 960), (-3, 980), (1, 1020))) + beams(MIDDLE, 420, "cream") + hearth + shelf)


def greenhouse():
    """Glass all round, leaves everywhere."""
    sky = area(0, 0, WIDTH, FLOOR, "#9adcf5") + area(0, 380, WIDTH, 320, "#c4ecf5") + disc(MIDDLE + 420, 170, 74, "cream") + disc(MIDDLE + 420, 170, 110, "cream", 0.3)
    clouds = "".join(place(g.cloud(), MIDDLE + x, y, s) for x, y, s in ((-560, 170, 1.7), (-60, 120, 1.3), (680, 260, 1.5), (-980, 280, 1.4), (1050, 140, 1.6)))
    trees = "".join(limb(f"M{x} 700V{y + 60}", "brown", 16) + circle(x - 44, y + 46, 56, c) + circle(x + 44, y + 46, 56, c) + circle(x, y, 70, c) for x, y, c in
                    ((140, 440, "green"), (430, 490, "lime"), (700, 450, "forest"), (980, 520, "lime"), (1380, 500, "green"), (1640, 450, "lime"), (1930, 480, "forest"), (2240, 440, "green")))
    hedge = path("M0 620" + "".join(f"q50 -70 100 0" for _ in range(24)) + "V700H0Z", "forest")
    bars = "".join(limb(f"M{x} -10V{FLOOR}", "white", 13) for x in range(120, WIDTH, 240)) + limb(f"M0 250H{WIDTH}", "white", 13) + stroke("M160 60L60 200M400 70L300 210M1370 60L1270 200M1610 300L1520 430M880 300L780 440M2090 80L1990 220", "white", 14, 0.5)
    roof = rect(-10, -30, WIDTH + 20, 66, "white", flat=True) + stroke(f"M0 20H{WIDTH}", "mist", 8)

    def basket(x, y=200, c="rose"):
        leaves = "".join(circle(x + dx, y + dy, 26, leaf) for dx, dy, leaf in ((-54, -10, "green"), (54, -10, "green"), (-28, -26, "lime"), (28, -26, "green"), (0, -16, "lime")))
        vines = "".join(stroke(f"M{x + dx} {y + 10}q{dx * 0.2:g} 50 0 {l}", "green", 7) + "".join(disc(x + dx + (6 if i % 2 else -6), y + 26 + i * 18, 8, "lime") for i in range(l // 18)) for dx, l in ((-60, 90), (60, 108), (-30, 60)))
        blooms = "".join(star(x + dx, y + dy, 15, c, 6, 0.6) for dx, dy in ((-44, -24), (0, -40), (44, -26), (20, -6), (-18, -4)))
        return limb(f"M{x} 30L{x - 50} {y}M{x} 30L{x + 50} {y}", "bark", 4) + vines + leaves + path(f"M{x - 62} {y}H{x + 62}Q{x + 46} {y + 56} {x} {y + 56}T{x - 62} {y}Z", "tan") + blooms
    stones = area(0, FLOOR, WIDTH, 390, "#9fcf6a") + "".join(oval(MIDDLE + (x - 6 + (row % 2) * 0.5) * (190 + row * 46), 770 + row * 76 + row * row * 4, 80 + row * 20, 26 + row * 7, ("#e8dcc0", "#dccfae")[(x + row) % 2], line=False, flat=True) for row in range(4) for x in range(13))
    tufts = "".join(stroke(f"M{x} 716l-8 -24M{x + 8} 716V684M{x + 16} 716l8 -26", "forest", 6) for x in range(30, WIDTH, 170))
    wall = rect(-10, 600, WIDTH + 20, 100, "#e0a077", flat=True) + "".join(stroke(f"M{x + (row % 2) * 40} {604 + row * 32}v30", "#bd7c55", 5) for row in range(3) for x in range(0, WIDTH, 80)) + stroke(f"M0 634H{WIDTH}M0 666H{WIDTH}", "#bd7c55", 5) + rect(-10, 584, WIDTH + 20, 24, "white", flat=True)
    return (sky + clouds + trees + hedge + bars + roof + wall + stones + tufts + "".join(basket(MIDDLE + x, y, c) for x, y, c in ((-600, 190, "rose"), (-240, 160, "gold"), (240, 160, "white"), (600, 190, "red"), (-1000, 170, "gold"), (1000, 170, "rose"))))


def comic_den():
    """A child's dream under the roof: dots, bursts and the city outside."""
    dots = "".join(disc(x + (row % 2) * 30, y, 11 - row * 0.7, "#4db6ea") for row, y in enumerate(range(40, 640, 44)) for x in range(0, WIDTH, 60))
    burst = place(star(0, 0, 330, "gold", 16, 0.78, flat=True) + star(0, 0, 288, "orange", 16, 0.78, line=False, flat=True), MIDDLE, 300)

    def tower(x, y, w, c):  # stands on the rim of the round window
        rim = [(i, math.sqrt(216 ** 2 - i * i)) for i in range(x + w, x - 1, -w // 4)]
        lit = "".join(area(i, j, 12, 16, "gold", 2) for i in range(x + 10, x + w - 14, 22) for j in range(y + 14, int(min(rim[0][1], rim[-1][1])) - 20, 32) if (i * 7 + j) % 5)
        return poly([(x, y), (x + w, y)] + rim, c, line=False, flat=True) + lit
    towers = "".join(tower(*t) for t in ((-196, 30, 56, "blue"), (-140, -70, 70, "navy"), (-70, 10, 70, "blue"), (0, -110, 66, "navy"), (66, -20, 72, "blue"), (138, 50, 56, "navy")))
    pane = disc(0, 0, 216, "#7256c9") + disc(96, -116, 40, "cream") + "".join(star(x, y, 8, "cream", 4, 0.35, line=False, flat=True) for x, y in ((-130, -110), (-60, -160), (20, -170), (170, -60))) + towers
    window = place(pane + stroke("M0 -216V216M-216 0H216", "white", 13) + '<g fill="none">' + limb("M-216 0A216 216 0 1 1 216 0A216 216 0 1 1 -216 0Z", "white", 24) + "</g>", MIDDLE, 300)
    lights = stroke("M0 40" + "".join("q100 90 200 0" for _ in range(12)), "ink", 5) + "".join(disc(x, 72 + abs(x % 200 - 100) * -0.3 + 26, 26, c, 0.25) + circle(x, 72 + abs(x % 200 - 100) * -0.3 + 26, 13, c) for x, c in ((50 + 100 * i, ("red", "gold", "lime", "pink")[i % 4]) for i in range(24)))

    def page(x, y, turn, c, sign):
        return place(rect(-86, -112, 172, 224, "white", 6) + area(-72, -98, 144, 90, c, 3) + area(-72, 4, 66, 94, "gold", 3) + area(6, 4, 66, 94, "pink", 3) + place(sign, 0, -52, 0.72) + place(g.speech("white"), -38, 50, 0.44) + place(g.bolt("red"), 40, 52, 0.5), x, y, 1, turn)
    pages = page(MIDDLE - 560, 300, -6, "lime", g.rocket()) + page(MIDDLE - 860, 330, 4, "sky", g.ufo()) + page(MIDDLE + 860, 330, -5, "purple", g.mask("gold"))
    tiles = checks("#3d6fc4", "#4a80d8")
    skirting = rect(-10, FLOOR - 26, WIDTH + 20, 44, "white", flat=True) + area(0, FLOOR - 2, WIDTH, 14, "red")
    return area(0, 0, WIDTH, FLOOR, "#63c5f2") + dots + burst + window + pages + lights + tiles + skirting + area(0, FLOOR + 20, WIDTH, 40, "ink", alpha=0.12)


def neon(d, colour, width=9):
    """A glowing tube."""
    return stroke(d, colour, width * 4, 0.13) + stroke(d, colour, width * 2.4, 0.22) + stroke(d, colour, width) + stroke(d, "white", width * 0.35, 0.85)


def game_parlour():
    """Night, neon and a shining floor."""
    def invader(x, y, colour, size=13):
        rows = ("..#.....#..", "...#...#...", "..#######..", ".##.###.##.", "###########", "#.#######.#", "#.#.....#.#", "...##.##...")
        return disc(x, y, size * 9, colour, 0.08) + disc(x, y, size * 6.5, colour, 0.1) + "".join(area(x + (i - 5.5) * size, y + (j - 4) * size, size + 0.5, size + 0.5, colour) for j, row in enumerate(rows) for i, c in enumerate(row) if c == "#")
    wall = area(0, 0, WIDTH, FLOOR, "#3a2c6e") + "".join(area(x, 0, 150, FLOOR, "#413278") for x in range(0, WIDTH, 300)) + area(0, 500, WIDTH, 200, "#2d2159")
    pad = neon("M-170 60Q-210 -110 -110 -110H110Q210 -110 170 60Q140 110 90 40H-90Q-140 110 -170 60Z", "#ff6fb5", 10) + neon("M-100 -70V-10M-130 -40H-70", "#7fe3ff", 9) + neon("M92 -66h1M122 -40h1M62 -40h1M92 -12h1", "#ffd84d", 15)
    strips = neon(f"M0 470H{WIDTH}", "#7fe3ff", 8) + neon(f"M0 40H{WIDTH}", "#ff6fb5", 8) + both(lambda x: neon(f"M{x} 80V430", "#b78bff", 8), 330, 760)
    sign_frame = neon("M-190 -150H190Q220 -150 220 -120V120Q220 150 190 150H-190Q-220 150 -220 120V-120Q-220 -150 -190 -150Z", "#7fe3ff", 9)
    signs = place(sign_frame, MIDDLE, 352) + place(pad, MIDDLE - 545, 250, 0.8) + invader(MIDDLE + 545, 250, "#ffd84d") + both(lambda x: invader(x, 250, "#ff8a7a"), 960)
    ball = limb(f"M{MIDDLE} 0V40", "steel", 5) + circle(MIDDLE, 76, 40, "mist") + stroke(f"M{MIDDLE - 38} 76H{MIDDLE + 38}M{MIDDLE - 30} 54H{MIDDLE + 30}M{MIDDLE - 30} 98H{MIDDLE + 30}M{MIDDLE} 38V114M{MIDDLE - 20} 42Q{MIDDLE - 30} 76 {MIDDLE - 20} 110M{MIDDLE + 20} 42Q{MIDDLE + 30} 76 {MIDDLE + 20} 110", "slate", 3)
    pools = oval(MIDDLE, 850, 420, 60, "#ff6fb5", line=False, flat=True, alpha=0.16) + both(lambda x: oval(x, 830, 260, 44, "#7fe3ff", line=False, flat=True, alpha=0.13), 620)
    return wall + signs + strips + ball + checks("#241a4a", "#4b3a8f") + pools + rect(-10, FLOOR - 26, WIDTH + 20, 44, "violet", flat=True) + neon(f"M0 {FLOOR - 6}H{WIDTH}", "#ff6fb5", 6)


def occult_attic():
    """Moonlight under old beams, potions and a circle of chalk."""
    wall = area(0, 0, WIDTH, FLOOR, "#4a4270") + "".join(area(x, 0, 74, FLOOR, "#534a7c") + stroke(f"M{x} 0V{FLOOR}", "#3c3560", 5) for x in range(0, WIDTH, 148))
    moon = disc(0, 0, 330, "#cbb8ff", 0.1) + disc(0, 0, 270, "#cbb8ff", 0.12) + circle(0, 0, 210, "#2b2f6b", flat=True) + circle(30, -10, 118, "cream", flat=True) + disc(72, -40, 20, "#efd79b") + disc(2, 30, 28, "#efd79b") + disc(64, 46, 13, "#efd79b") + \
        "".join(star(x, y, r, "cream", 4, 0.35, line=False, flat=True) for x, y, r in ((-130, -90, 14), (-150, 20, 10), (-100, 110, 13), (-80, -150, 9), (120, 140, 11), (160, -90, 10))) + path("M-196 60Q-90 20 -10 76T200 50Q170 160 60 200Q-130 220 -196 60Z", "#3f3a78", line=False, flat=True, alpha=0.75)
    frame = stroke("M0 -210V210M-210 0H210", "bark", 12) + '<g fill="none">' + limb("M-210 0A210 210 0 1 1 210 0A210 210 0 1 1 -210 0Z", "brown", 24) + "</g>"
    roof = "".join(poly([(MIDDLE + s * 320, -10), (MIDDLE + s * 410, -10), (MIDDLE + s * 1250, 400), (MIDDLE + s * 1250, 490)], "bark") for s in (-1, 1)) + rect(-10, -20, WIDTH + 20, 64, "bark") + both(lambda x: rect(x - 24, 30, 48, FLOOR - 30, "bark", 4) + stroke(f"M{x - 6} 120V330M{x + 8} 380V560", dark("bark"), 5), 700)

    def potions(x, y):
        flask = lambda dx, c, s: place(path("M-10 -70V-44L-32 -8Q-34 0 -24 0H24Q34 0 32 -8L10 -44V-70Z", "mist") + path("M-20 -26H20L31 -8Q32 -2 24 -2H-24Q-32 -2 -31 -8Z", c, line=False, flat=True) + rect(-12, -82, 24, 14, "tan", 3), x + dx, y, s)
        book = rect(x + 62, y - 22, 74, 22, "red", 3) + rect(x + 70, y - 42, 60, 20, "teal", 3)
        return rect(x - 150, y, 300, 20, "brown", 4) + limb(f"M{x - 120} {y + 20}v24M{x + 120} {y + 20}v24", "bark", 8) + flask(-112, "lime", 1) + flask(-46, "rose", 0.8) + flask(16, "sky", 1.1) + book + rect(x + 88, y - 90, 20, 48, "cream", 3) + disc(x + 98, y - 106, 46, "cream", 0.16) + place(g.flame(), x + 98, y - 108, 0.36)
    web = place(stroke("M0 0L150 20M0 0L120 90M0 0L60 130M0 0L6 150M58 8Q56 36 46 36M46 36Q40 56 24 52M24 52Q12 62 2 58M104 14Q100 60 84 62M84 62Q70 96 42 92M42 92Q20 112 4 106", "mist", 4, 0.6), MIDDLE - 676, 44)
    herbs = "".join(limb(f"M{x} 44V86", "tan", 4) + "".join(place(path("M0 0Q-16 36 0 78Q16 36 0 0Z", c), x, 82, 1, t) for t in (-26, 26, 0)) for x, c in ((MIDDLE - 420, "forest"), (MIDDLE - 340, "purple"), (MIDDLE + 350, "teal"), (MIDDLE + 430, "green")))
    chalk = "#c9a7ff"
    ring = "".join(f'<ellipse fill="none" cx="{MIDDLE}" cy="900" rx="{rx}" ry="{rx * 0.2:g}" stroke="{chalk}" stroke-width="{w}" opacity="{a}"/>\n' for rx, w, a in ((470, 22, 0.18), (470, 7, 0.8), (410, 5, 0.7)))
    points = [(MIDDLE + 410 * math.sin(i * 3 * math.pi / 4), 900 - 82 * math.cos(i * 3 * math.pi / 4)) for i in range(8)]
    ring += stroke("M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in points) + "Z", chalk, 5, 0.7)
    return (wall + place(moon + frame, MIDDLE, 290) + potions(MIDDLE - 500, 400) + roof + web + herbs + potions(MIDDLE - 960, 560) + potions(MIDDLE + 960, 560) +
            floor("#5b4468", "#4a3658", "#3d2c46", ((-4, 800), (2, 790), (3, 960), (-3, 980))) + beams(MIDDLE, 400, "#cbb8ff", 0.13) + ring)


PLACES = (hall, greenhouse, comic_den, game_parlour, occult_attic)

# Where the furniture stands, from the middle of the picture upward; main_lobby_room.xml says the same.
FURNISHED = (
    dict(clock=(-420, -180), sofa=(-130, -200), teatable=(190, -220), piggybank=(440, -210), rug=(0, -400)),
    dict(gate=(0, -180), seeds=(-440, -180), scarecrow=(430, -190), herbs=(-230, -240), flowerbed=(230, -240)),
    dict(posters=(480, 70), shelf=(-450, -180), desk=(-170, -200), snacks=(200, -195), beanbag=(465, -235)),
    dict(scoreboard=(0, 24), cabinet=(-470, -190), pinball=(165, -200), fridge=(450, -190), chair=(-150, -240)),
    dict(mask=(450, 60), carpet=(440, -240), crystal=(-440, -190), fortune=(-160, -210), cauldron=(150, -210)))
