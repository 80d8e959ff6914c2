"""Palette and shapes: every sprite is built from these, so that all of them share one look.

Coordinates are pixels, y down. A colour name fills a shape with its lit side to the upper left and its
shaded side to the lower right; `flat=True` fills it evenly. Shapes carry the dark outline unless
`line=False`.
"""
import math
import re

INK = "#2b2140"
OUTLINE = 4

PALETTE = {
    "ink": INK, "night": "#3b3560", "slate": "#5d5f86", "steel": "#9aa5c4", "mist": "#cfd8ea", "white": "#fbfaf5",
    "red": "#e5484d", "coral": "#ff8170", "orange": "#f58b3c", "gold": "#ffc93c", "cream": "#ffe9b8",
    "lime": "#a5d84a", "green": "#4cb368", "forest": "#2b7a5b", "teal": "#2fb5b0", "sky": "#7fd0f5",
    "blue": "#3d82e0", "navy": "#2f4b94", "purple": "#8a5bd6", "violet": "#5a3f9c", "pink": "#f7a1c4",
    "rose": "#d9578f", "skin": "#ffd3a8", "tan": "#d9a066", "brown": "#8f5a3c", "bark": "#5e3a35",
}


def rgb(colour):
    value = PALETTE.get(colour, colour)
    return tuple(int(value[i:i + 2], 16) for i in (1, 3, 5))


def mix(a, b, part):
    """The colour `part` of the way from a to b."""
    return "#" + "".join(f"{round(x + (y - x) * part):02x}" for x, y in zip(rgb(a), rgb(b)))


def light(colour, part=0.35):
    return mix(colour, "white", part)


def dark(colour, part=0.25):
    return mix(colour, "ink", part)


def num(value):
    return f"{value:.1f}".rstrip("0").rstrip(".") if value % 1 else str(int(value))


def shape(tag, fill, line, flat, alpha=1, **attributes):
    paint = "none" if fill is None else mix(fill, fill, 0) if flat else f"url(#{mix(fill, fill, 0)[1:]})"
    text = "".join(f' {k}="{num(v) if isinstance(v, (int, float)) else v}"' for k, v in attributes.items())
    text += "" if line else ' stroke="none"'
    text += "" if alpha == 1 else f' opacity="{alpha:g}"'
    return f'<{tag} fill="{paint}"{text}/>\n'


def rect(x, y, w, h, fill, r=0, line=True, flat=False, alpha=1):
    return shape("rect", fill, line, flat, alpha, x=x, y=y, width=w, height=h, **({"rx": r} if r else {}))


def circle(x, y, r, fill, line=True, flat=False, alpha=1):
    return shape("circle", fill, line, flat, alpha, cx=x, cy=y, r=r)


def oval(x, y, rx, ry, fill, line=True, flat=False, alpha=1):
    return shape("ellipse", fill, line, flat, alpha, cx=x, cy=y, rx=rx, ry=ry)


def path(d, fill, line=True, flat=False, alpha=1):
    return shape("path", fill, line, flat, alpha, d=d)


def poly(points, fill, line=True, flat=False, alpha=1):
    return path("M" + "L".join(f"{num(x)} {num(y)}" for x, y in points) + "Z", fill, line, flat, alpha)


def stroke(d, colour, width, alpha=1):
    """A bare line without an outline of its own."""
    opacity = "" if alpha == 1 else f' opacity="{alpha:g}"'
    return f'<path fill="none" d="{d}" stroke="{mix(colour, colour, 0)}" stroke-width="{num(width)}"{opacity}/>\n'


def fade(x, y, w, h, *colours):
    """An area whose colours pass into each other from top to bottom."""
    name = "fade-" + "-".join(mix(c, c, 0)[1:] for c in colours)  # the hyphens keep it apart from the shades of svg()
    stops = "".join(f'<stop offset="{num(i / (len(colours) - 1))}" stop-color="{mix(c, c, 0)}"/>' for i, c in enumerate(colours))
    return (f'<linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="100%">{stops}</linearGradient>\n'
            f'<rect fill="url(#{name})" stroke="none" x="{num(x)}" y="{num(y)}" width="{num(w)}" height="{num(h)}"/>\n')


def limb(d, colour, width):
    """A thick outlined line: arms, tails, handles."""
    # The outline's part of the width stands apart as "outline+width", so that place() can keep it.
    return stroke(d, INK, width).replace('stroke-width="', f'stroke-width="{OUTLINE * 1.5:g}+') + stroke(d, colour, width)


def star(x, y, r, fill, points=5, inner=0.5, turn=0, **look):
    step = math.pi / points
    return poly([(x + (r if i % 2 == 0 else r * inner) * math.sin(i * step + turn),
                  y - (r if i % 2 == 0 else r * inner) * math.cos(i * step + turn)) for i in range(2 * points)],
                fill, **look)


def place(content, x=0, y=0, scale=1, turn=0, flip=False):
    """Moves, scales, turns (degrees) or mirrors a drawing; its outline keeps the common width."""
    content = re.sub(r'(<g [^>]*stroke-width=")([\d.]+)', lambda m: m[1] + f"{float(m[2]) / scale:.2f}", content)
    content = re.sub(r'stroke-width="([\d.]+)\+', lambda m: f'stroke-width="{float(m[1]) / scale:.2f}+', content)
    moves = f"translate({num(x)} {num(y)})"
    moves += f" rotate({num(turn)})" if turn else ""
    moves += f" scale({-scale if flip else scale:g} {scale:g})" if scale != 1 or flip else ""
    width = f' stroke-width="{OUTLINE / scale:.2f}"' if scale != 1 else ""
    return f'<g transform="{moves}"{width}>\n{content}</g>\n'


def pale(picture, part=0.42):
    """The same picture, farther away."""
    return re.sub(r"\b[0-9a-f]{6}\b", lambda m: mix("#" + m[0], "mist", part)[1:], picture)


def svg(width, height, content, centred=False):
    """A whole picture. `centred` puts the origin into its middle."""
    gradients = ""
    for colour in sorted(set(re.findall(r"url\(#(\w+)\)", content))):
        gradients += (f'<linearGradient id="{colour}" x1="0%" y1="0%" x2="100%" y2="100%">'
                      f'<stop offset="0.58" stop-color="#{colour}"/>'
                      f'<stop offset="0.62" stop-color="{dark("#" + colour, 0.2)}"/></linearGradient>\n')
    if centred:
        content = place(content, width / 2, height / 2)
    content = re.sub(r'"([\d.]+)\+([\d.]+)"', lambda m: f'"{num(float(m[1]) + float(m[2]))}"', content)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
            f'viewBox="0 0 {width} {height}">\n' + (f"<defs>\n{gradients}</defs>\n" if gradients else "") +
            f'<g stroke="{INK}" stroke-width="{OUTLINE}" stroke-linejoin="round" stroke-linecap="round">\n'
            f"{content}</g>\n</svg>\n")
