"""Race backgrounds of the six worlds, in three layers, and their ground.

A layer is 2400 x 1080 and joins itself: whatever crosses its right edge is drawn again on the left. The
runners' ground begins 820 pixels from the top.
"""
from .draw import *
from . import glyphs as g
from .race import edge, ground, platform

WIDTH, HEIGHT = 2400, 1080


def looped(items):
    """`items` are (x, half width, drawing around x 0)."""
    out = ""
    for x, half, picture in items:
        for shift in (-WIDTH, 0, WIDTH):
            if -half < x + shift < WIDTH + half:
                out += place(picture, x + shift, 0)
    return out


def ridge(base, waves, fill, step=40):
    """A hilly skyline: `waves` are (height, how many in the width, offset)."""
    points = [(x, base - sum(h * math.sin(2 * math.pi * (n * x / WIDTH + o)) for h, n, o in waves)) for x in range(-40, WIDTH + 41, step)]
    return poly(points + [(WIDTH + 40, HEIGHT + 20), (-40, HEIGHT + 20)], fill, flat=True)


def jagged(base, heights, fill, cap=None):
    """Mountains, one for each height; `cap` whitens their tops."""
    width = WIDTH / len(heights)
    items = []
    for i, h in enumerate(heights):
        peak = poly([(-width * 0.85, base), (0, base - h), (width * 0.85, base)], fill)
        if cap:
            k = 0.28
            peak += poly([(0, base - h), (width * 0.85 * k, base - h * (1 - k)), (width * 0.1, base - h * 0.8), (0, base - h * 0.66),
                          (-width * 0.1, base - h * 0.78), (-width * 0.85 * k, base - h * (1 - k))], cap)
        items.append(((i + 0.5) * width, width, peak))
    return looped(items) + rect(-10, base - 4, WIDTH + 20, HEIGHT, fill, line=False, flat=True)


def sky(top, bottom, sun, x, y, r):
    return fade(-10, 0, WIDTH + 20, HEIGHT, top, mix(top, bottom, 0.55), bottom, bottom) + circle(x, y, r * 1.35, sun, line=False, flat=True, alpha=0.3) + circle(x, y, r, sun, line=False, flat=True)


def clouds(colour, places):
    soft = g.cloud(colour).replace("/>", ' stroke="none"/>')
    return looped([(x, 60 * s, place(soft, 0, y, s)) for x, y, s in places])


def scatter(makers, count, base, low, high, start=0):
    """Spreads drawings that stand on y 0 evenly but not in a rank."""
    items = []
    for i in range(count):
        scale = low + (high - low) * ((i * 7 + start) % 5) / 4
        items.append(((i + 0.3 + 0.35 * ((i * 3 + start) % 4) / 3) * WIDTH / count, 260 * scale,
                      place(makers[(i + start) % len(makers)], 0, base, scale)))
    return looped(items)


# What stands in the landscape: feet at (0, 0), about 200 high.

def tree(leaf, trunk="bark"):
    return rect(-12, -80, 24, 90, trunk) + circle(-40, -110, 46, leaf) + circle(40, -114, 44, leaf) + circle(0, -150, 56, leaf) + rect(-50, -140, 96, 50, leaf, 20, line=False, flat=True)


def fir(leaf, trunk="bark", snow=None):
    out = rect(-10, -40, 20, 50, trunk)
    for y, w in ((-30, 70), (-84, 56), (-136, 42)):
        out += poly([(-w, y), (0, y - 90), (w, y)], leaf)
        out += poly([(-w * 0.36, y - 58), (0, y - 90), (w * 0.36, y - 58), (0, y - 46)], snow) if snow else ""
    return out


def bush(leaf):
    return path("M-80 8Q-94 -36 -54 -44Q-40 -84 0 -74Q44 -88 56 -44Q92 -38 80 8Z", leaf)


def house(wall, roof):
    return (rect(-60, -100, 120, 108, wall) + poly([(-76, -94), (0, -170), (76, -94)], roof) + rect(-16, -52, 32, 60, "bark", 6) +
            rect(-46, -82, 24, 24, "gold", 4) + rect(22, -82, 24, 24, "gold", 4))


def column(stone, broken=False):
    top = poly([(-26, -120), (-10, -150), (6, -124), (26, -140), (26, 0), (-26, 0)], stone) if broken else rect(-26, -190, 52, 196, stone) + rect(-40, -212, 80, 26, stone, 5)
    return top + stroke("M-10 -108V-10M10 -108V-10", dark(stone, 0.2), 5) + rect(-40, -14, 80, 24, stone, 5)


def arch(stone):
    return path("M-110 8V-190H110V8H64V-70A64 64 0 0 0 -64 -70V8Z", stone) + rect(-124, -214, 248, 28, stone, 5) + oval(-60, -186, 36, 14, "forest", line=False, flat=True)


def tower(wall, lamp, height=280, width=110):
    windows = "".join(rect(x, -y, 20, 24, lamp if (x + y) % 3 else dark(wall, 0.3), 3, line=False, flat=True)
                      for y in range(60, height - 20, 52) for x in range(-width // 2 + 16, width // 2 - 20, 32))
    return rect(-width / 2, -height, width, height + 10, wall) + windows


def palm(leaf="green"):
    return limb("M0 6Q18 -90 4 -170", "tan", 18) + "".join(place(path("M0 0Q50 -44 100 6Q46 -10 0 14Z", leaf), 4, -176, 1, t) for t in (-160, -115, -60, -15, 30, 170))


def sailboat():
    return rect(-4, -130, 8, 110, "brown") + path("M10 -126Q84 -70 70 -34H10Z", "white") + path("M-10 -110V-34H-56Z", "coral") + path("M-80 -22H86L60 16H-56Z", "red")


def lighthouse():
    return (poly([(-36, 8), (-24, -210), (24, -210), (36, 8)], "white") + poly([(-33, -50), (-30, -100), (30, -100), (33, -50)], "red") + poly([(-27, -150), (-25, -190), (25, -190), (27, -150)], "red") +
            rect(-22, -248, 44, 40, "gold") + poly([(-32, -246), (0, -276), (32, -246)], "red"))


def crystal(colour):
    return (poly([(-50, 6), (-62, -60), (-36, -96), (-12, 6)], colour) + poly([(14, 6), (40, -80), (64, -50), (52, 6)], colour) +
            poly([(-26, 6), (-28, -130), (4, -176), (28, -124), (24, 6)], colour) + poly([(-20, -124), (4, -160), (0, -10), (-18, -10)], light(colour, 0.4), line=False, flat=True))


def lantern(post="slate"):
    return limb("M0 6V-150", post, 8) + rect(-18, -190, 36, 42, "gold", 8) + poly([(-28, -188), (0, -212), (28, -188)], post)


def mine_frame():
    return rect(-70, -150, 20, 158, "tan") + rect(50, -150, 20, 158, "tan") + rect(-90, -176, 180, 28, "tan", 4) + rect(-46, -148, 92, 156, "ink", flat=True)


def stalactites(colour, count, length):
    return looped([((i + 0.5) * WIDTH / count, 140, poly([(-WIDTH / count * 0.6, -20), (0, length * (0.5 + 0.5 * (i * 5 % 7) / 6)), (WIDTH / count * 0.6, -20)], colour))
                   for i in range(count)]) + rect(-10, -20, WIDTH + 20, 30, colour, line=False, flat=True)


def stars(count):
    return "".join(circle(i * i * 97 % WIDTH, i * i * i * 31 % 600 + 20, 2 + i % 3, "cream", line=False, flat=True, alpha=0.8) for i in range(count))


def meadow():
    far = sky("sky", "cream", "gold", 1780, 230, 80) + clouds("white", [(300, 200, 2.4), (980, 300, 1.7), (2200, 380, 2)]) + \
        ridge(700, [(60, 2, 0), (26, 5, 0.3)], mix("green", "sky", 0.55)) + ridge(790, [(40, 3, 0.4), (14, 7, 0)], mix("green", "sky", 0.35))
    mid = ridge(840, [(40, 2, 0.2), (16, 5, 0)], mix("lime", "sky", 0.25)) + scatter([house("cream", "coral"), tree("green"), bush("lime"), tree("forest")], 9, 850, 0.7, 1)
    near = scatter([tree("green"), bush("lime"), bush("green"), tree("lime"), bush("forest")], 10, 880, 1, 1.5, 1) + ridge(890, [(10, 4, 0)], "green")
    return far, mid, near, ("lime", "tan")


def wood():
    far = sky("teal", "cream", "cream", 620, 260, 90) + ridge(650, [(50, 3, 0), (20, 7, 0.2)], mix("forest", "cream", 0.55)) + \
        scatter([fir(mix("forest", "cream", 0.45), mix("bark", "cream", 0.5))], 16, 760, 1.2, 1.9) + ridge(770, [(16, 4, 0)], mix("forest", "cream", 0.4))
    mid = scatter([arch(mix("steel", "forest", 0.3)), fir("forest"), column(mix("steel", "forest", 0.3), True), tree("forest"), column(mix("steel", "forest", 0.3))], 9, 850, 0.9, 1.3) + \
        ridge(850, [(18, 5, 0)], dark("forest", 0.1))
    near = scatter([fir("forest"), bush("green"), tree("forest"), bush("forest")], 9, 890, 1.3, 2) + ridge(890, [(12, 6, 0)], dark("forest", 0.25))
    return far, mid, near, ("green", "bark")


def coast():
    sea = mix("teal", "sky", 0.4)
    far = sky("blue", "cream", "white", 1500, 280, 90) + clouds("white", [(260, 180, 2.6), (1060, 260, 1.8), (2050, 200, 2.2)]) + rect(-10, 640, WIDTH + 20, 500, sea, flat=True) + \
        looped([(x, 200, place(sailboat(), 0, y, s)) for x, y, s in ((420, 690, 0.8), (1180, 670, 0.5), (1960, 720, 1.1))]) + \
        "".join(stroke(f"M{i * 233 % 2300 + 20} {670 + i * 37 % 130}h70", light(sea, 0.5), 6) for i in range(22))
    mid = ridge(840, [(30, 2, 0.3), (10, 5, 0.1)], "cream") + scatter([palm(), house("white", "blue"), lighthouse(), palm(), bush("lime")], 8, 850, 0.9, 1.2)
    near = scatter([palm(), bush("green"), bush("lime")], 8, 890, 1.1, 1.6, 2) + ridge(890, [(16, 3, 0)], "gold")
    return far, mid, near, ("cream", "tan")


def snow():
    far = sky("blue", "white", "cream", 420, 220, 70) + jagged(790, [420, 300, 480, 340, 390], mix("steel", "sky", 0.4), "white") + ridge(800, [(20, 3, 0)], "mist")
    mid = ridge(840, [(40, 2, 0.5), (14, 5, 0)], mix("mist", "white", 0.4)) + scatter([fir("teal", "bark", "white"), house("brown", "white"), fir("forest", "bark", "white"), crystal("sky")], 9, 850, 0.8, 1.1)
    near = scatter([fir("forest", "bark", "white"), bush("white"), crystal("sky"), bush("mist")], 8, 890, 1.1, 1.7) + ridge(890, [(14, 4, 0)], "white")
    return far, mid, near, ("white", "steel")


def night_city():
    wall = mix("violet", "navy", 0.5)
    far = sky("night", "purple", "cream", 1900, 200, 70) + stars(60) + \
        looped([(i * 150 + 60, 90, place(tower(mix(wall, "purple", 0.4), "pink", 300 + i * 67 % 260, 130), 0, 860)) for i in range(16)]) + rect(-10, 840, WIDTH + 20, 240, wall, line=False, flat=True)
    mid = scatter([tower("navy", "gold", 330), tower("violet", "cream", 240, 150), house("slate", "rose"), tower("night", "gold", 400, 120)], 10, 870, 0.9, 1.2) + rect(-10, 850, WIDTH + 20, 260, "navy")
    near = scatter([lantern(), bush("teal"), lantern(), bush("violet")], 9, 890, 1, 1.4) + ridge(890, [(6, 4, 0)], "night")
    return far, mid, near, ("purple", "slate")


def mine():
    far = sky("ink", "red", "orange", 1200, 560, 260) + jagged(880, [260, 400, 300, 460, 280, 380], mix("bark", "ink", 0.45)) + stalactites(mix("bark", "ink", 0.4), 14, 330)
    mid = scatter([crystal(mix("orange", "bark", 0.6)), mine_frame(), crystal(mix("gold", "bark", 0.6)), lantern("brown")], 9, 860, 0.9, 1.4) + \
        ridge(850, [(30, 4, 0), (12, 9, 0)], mix("bark", "red", 0.15)) + stalactites(dark("bark", 0.3), 10, 210)
    near = scatter([crystal(mix("purple", "bark", 0.55)), bush("bark"), crystal(mix("violet", "bark", 0.4))], 7, 900, 1, 1.5, 1) + ridge(890, [(14, 7, 0)], "bark")
    return far, mid, near, ("orange", "bark")


WORLDS = (meadow, wood, coast, mine, snow, night_city)


def sprites():
    out = {}
    for number, world in enumerate(WORLDS, 1):
        *layers, (top, soil) = world()
        for layer, picture in zip(("far", "mid", "near"), layers):
            out[f"race/bg{number}_{layer}"] = svg(WIDTH, HEIGHT, picture)
        out[f"race/ground{number}"] = ground(top, soil)
        out[f"race/platform{number}"] = platform(top, soil)
        out[f"race/edge{number}"] = edge(top, soil)
    return out
