"""
Renders the photographs of coal, three of each kind and size:

  blender -b -P heaps.py -- <folder> [name …]

photographs.sh then compresses the pictures.
"""
import math
import random
import sys
from pathlib import Path

sys.path.append(str(Path(__file__).parent))

from coal import Pile, coal_surface  # noqa: E402
from stage import box, empty_stage, ground, look, paint, photograph  # noqa: E402

# Sizes of the pieces on a picture about two and a half metres wide.
LUMPS = {'lump-big': 0.56, 'lump-middle': 0.44, 'lump-80': 0.35, 'lump-60': 0.29, 'lump-50': 0.25, 'lump-40': 0.22}
SEEDS = {'seed-big': 0.17, 'seed': 0.135, 'seed-small': 0.105}




def slope(x, y):
    """A slope that fills the picture."""
    return 0.45 * y + 0.08 * math.sin(x * 1.7 + 1) + 0.05 * math.sin(y * 2.3)


def cone(x, y):
    """A heap that was tipped on the yard."""
    height = 1.5 - 0.68 * math.hypot(x * 0.85, y - 0.6) + 0.05 * math.sin(x * 4) + 0.05 * math.sin(y * 5 + 1)
    return height if height > -0.05 else None


def even(chance, shape, size, material=None, **block):
    pile = Pile(chance, material or coal_surface(), **block)
    pile.scatter(size, shape, *reach(shape))
    pile.show()


def mixed(chance, shape, fine, lumps, material, **block):
    """Fine coal with bigger pieces in it."""
    pile = Pile(chance, material, **block)
    width, depth = reach(shape)
    pile.scatter(fine, shape, width, depth, 2, 0.5)
    for size, count in lumps:
        for _ in range(count):
            x, y = chance.uniform(-width, width), chance.uniform(-depth, depth)
            if shape(x, y) is not None:
                pile.lay(size * chance.uniform(0.6, 1.4), (x, y, shape(x, y) + size * 0.1))
    pile.show()


def reach(shape):
    return (1.8, 2.1) if shape is slope else (2.8, 3.2)


def yard(chance):
    """What stands around a heap: earth, a wall, sheds in the distance."""
    ground((0.07, 0.063, 0.056))
    wall = paint(chance.choice([(0.3, 0.29, 0.27), (0.24, 0.25, 0.26), (0.33, 0.27, 0.21)]), 0.9)
    shift = chance.uniform(0, 2)
    for i in range(-9, 10):
        box((1.9, 0.3, chance.choice([2.0, 2.2])), (i * 1.95 + shift, 7, 1.1), wall, 0.02)
    colours = [(0.1, 0.2, 0.36), (0.36, 0.37, 0.38), (0.32, 0.08, 0.05), (0.12, 0.25, 0.2)]
    for side in (-1, 1):
        box((chance.uniform(9, 16), 8, chance.uniform(4.5, 8)), (side * chance.uniform(7, 13), chance.uniform(24, 34), 2.5), paint(chance.choice(colours), 0.5))


KINDS = {
    **{name: lambda chance, shape, size=size: even(chance, shape, size) for name, size in {**LUMPS, **SEEDS}.items()},
    'raw': lambda chance, shape: mixed(chance, shape, 0.05, [(0.1, 500), (0.24, 60)], coal_surface(dust=0.16)),
    'powder': lambda chance, shape: mixed(chance, shape, 0.022, [(0.045, 900), (0.09, 60)], coal_surface(dust=0.12)),
    'coking': lambda chance, shape: mixed(chance, shape, 0.036, [(0.07, 900), (0.12, 90)], coal_surface(gloss=0.12, dull=0.45, dust=0.03)),
    'slime': lambda chance, shape: even(chance, shape, 0.2, coal_surface((0.016, 0.0145, 0.013), 0.32, 0.6, 0.02, grain=0.4), cuts=18, roughness=0.1),
    'gangue': lambda chance, shape: even(chance, shape, 0.26, coal_surface((0.075, 0.068, 0.06), 0.6, 0.95, 0.3, (0.16, 0.135, 0.11)), flatness=0.7),
    'semicoke': lambda chance, shape: even(chance, shape, 0.2, coal_surface((0.05, 0.051, 0.053), 0.3, 0.55, 0.04, grain=0.9), roughness=0.09),
    'semicoke-small': lambda chance, shape: even(chance, shape, 0.1, coal_surface((0.05, 0.051, 0.053), 0.3, 0.55, 0.04, grain=0.9), roughness=0.09),
}

def main(folder, *chosen):
    for kind, pile in KINDS.items():
        for number in (1, 2, 3):
            name = f'{kind}-{number}'
            path = Path(folder, f'{name}.png')
            if (chosen and name not in chosen) or path.exists():
                continue
            chance = random.Random(name)
            shape = cone if number == 3 else slope
            empty_stage(chance.choice(['evening', 'day', 'morning']) if number == 3 else ['evening', 'day'][number - 1])
            pile(chance, shape)
            if shape is slope:
                look((0, -2.6, 2.3), (0, 0.05, 0), 50, opening=5.6)
            else:
                yard(chance)
                look((chance.uniform(-1, 1), -4.6, chance.uniform(1, 1.7)), (0, 0, 0.7), 50, sharp_at=(0, -0.6, 0.6), opening=2.8)
            photograph(str(path), 512, 512, 40)


if __name__ == '__main__':
    main(*sys.argv[sys.argv.index('--') + 1:])
