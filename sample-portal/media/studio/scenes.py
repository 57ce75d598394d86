"""
Photographs from mines, yards and roads:

  blender -b -P scenes.py -- <folder> <square|wide> [name …]
"""
import math
import random
import sys
from pathlib import Path

sys.path.append(str(Path(__file__).parent))

import bpy  # noqa: E402
from coal import Pile, coal_surface  # noqa: E402
from heaps import even, slope  # noqa: E402
from machines import Colours, hall, hills, loader, lorry, mine  # noqa: E402
from stage import box, drum, empty_stage, ground, look, paint, photograph  # noqa: E402


def heap(chance, place, radius, height, size=0.3):
    def cone(x, y):
        z = height * (1 - math.hypot(x, y) / radius) + 0.06 * math.sin(x * 1.3) * height / 3
        return z if z > -0.1 else None

    pile = Pile(chance, coal_surface())
    pile.scatter(size, cone, radius, radius, 2, 0.5)
    pile.show((*place, 0))


def load(chance, place, turn):
    """Coal on a lorry's bed, heaped in the middle."""
    def bed(x, y):
        return 2.6 + 0.5 * math.cos(y * 1.2) * (0.75 + 0.25 * math.cos(x * 1.4)) if abs(y) < 1.12 else None

    pile = Pile(chance, coal_surface())
    pile.scatter(0.22, lambda x, y: bed(x, y) if -8.1 < x < 2.1 else None, 8.2, 1.2, 2, 0.5)
    pile.show((*place, 0), turn)


def loaded_lorry(chance, colours, place, turn, **paintwork):
    lorry(colours, (*place, 0), turn, **paintwork)
    load(chance, place, turn)


def loader_at_heap(chance, colours):
    heap(chance, (7.5, 3), 8.5, 4.6)
    heap(chance, (-12, 22), 13, 6.5, 0.5)
    loader(colours, (-2.2, -0.6, 0), 22, lift=0.7)
    look((-7.5, -13.5, 2.4), (0.2, 0.6, 1.7), 55)


def loader_front(chance, colours):
    heap(chance, (-6, 9), 10, 5.2)
    heap(chance, (11, 12), 10, 4.6)
    loader(colours, (1.5, 2.5, 0), -118, (0.78, 0.5, 0.03), 1.1)
    look((-3.5, -10, 1.8), (0.6, 1.5, 1.6), 58)


def lorry_on_road(chance, colours):
    loaded_lorry(chance, colours, (1, 1), -160)
    loaded_lorry(chance, colours, (21, 9), -160, colour=(0.03, 0.12, 0.36))
    hills(chance)
    look((-11, -12.5, 2.2), (-0.2, 0.6, 1.7), 58)


def lorries_waiting(chance, colours):
    for i, colour in enumerate([(0.55, 0.55, 0.53), (0.5, 0.02, 0.015), (0.03, 0.13, 0.38), (0.62, 0.3, 0.02), (0.5, 0.02, 0.015)]):
        loaded_lorry(chance, colours, (i * 4.6 - 6, i * 2.6 + 6), -112, colour=colour)
    hills(chance)
    look((-15.5, -11, 3.2), (-3.0, 6, 1.7), 62)


def loading(chance, colours):
    loaded_lorry(chance, colours, (2, 0), 180)
    loader(colours, (3.5, 6.4, 0), -90, lift=2.9)
    heap(chance, (0, 19), 14, 6.5, 0.42)
    look((-8, -13, 3.6), (1.2, 1, 2.1), 50)


def weighbridge(chance, colours):
    for y in (-1.9, 1.9):
        box((19, 0.25, 0.35), (0, y, 0.17), paint((0.7, 0.5, 0.03), 0.5))
    loaded_lorry(chance, colours, (1, 0), 180, colour=(0.03, 0.13, 0.38))
    box((3.6, 3, 3), (-5, 5.2, 1.5), colours.white)
    box((2.2, 0.1, 1.2), (-5, 3.66, 1.8), colours.glass)
    box((4.2, 3.6, 0.25), (-5, 5.2, 3.1), paint((0.45, 0.03, 0.02), 0.4))
    hall(colours, (6, 30, 0), (40, 16, 9), (0.08, 0.2, 0.38))
    look((-12.5, -10, 2.6), (-0.6, 0, 1.8), 47)


def mine_by_day(chance, colours):
    mine(colours)
    hills(chance)
    heap(chance, (-22, 28), 17, 8, 0.6)
    look((16, -42, 6), (6, 40, 14), 43)


def mine_from_side(chance, colours):
    mine(colours)
    hills(chance)
    heap(chance, (18, 20), 15, 7, 0.6)
    loaded_lorry(chance, colours, (-6, -8), 176)
    look((-30, -34, 5), (5, 34, 11), 42)


def store(chance, colours):
    hall(colours, (0, 20, 0), (46, 26, 10), (0.08, 0.2, 0.38))
    heap(chance, (-9, 17), 9, 5, 0.42)
    heap(chance, (9, 18), 9, 5.4, 0.25)
    loader(colours, (-1.5, 4, 0), 100)
    look((-4, -17, 3.4), (0, 12, 3), 42)


def open_yard(chance, colours):
    for i in range(4):
        heap(chance, (i * 11 - 16, 14 + i % 2 * 7), 7.5, 4.4, 0.16 + 0.11 * i)
    box((60, 0.4, 3), (0, 34, 1.5), colours.concrete)
    loader(colours, (5, 3.5, 0), 155)
    look((-4, -13, 4), (2.2, 12, 1.4), 44)


def lumps(chance, colours):
    even(chance, slope, 0.3)
    look((0, -2.6, 2.3), (0, 0.05, 0), 50, opening=5.6)


def fire(chance, colours):
    """Burning coal: glowing below, dark above."""
    glow = paint((1, 0.09, 0.004), 0.8, glow=2.2)
    bed = Pile(chance, glow)
    bed.scatter(0.3, lambda x, y: 0.3 * y - 0.2, 1.9, 2.1, 2)
    bed.show()
    top = Pile(chance, coal_surface(dust=0.5, dust_colour=(0.3, 0.28, 0.26)))
    for _ in range(330):
        x, y = chance.uniform(-1.9, 1.9), chance.uniform(-2, 2)
        top.lay(chance.uniform(0.24, 0.42), (x, y, 0.3 * y + 0.04))
    top.show()
    look((0, -2.7, 2.1), (0, 0.05, 0), 50, opening=4)


def ruler(chance, colours):
    """Pieces on a board, beside a rule."""
    box((7, 6, 0.1), (0, 1, -0.05), paint((0.42, 0.3, 0.18), 0.6))
    box((2.4, 0.16, 0.02), (0, -0.75, 0.01), paint((0.8, 0.62, 0.05), 0.3), 0.005)
    black = paint((0.02, 0.02, 0.02), 0.6)
    for i in range(49):
        long = 0.1 if i % 10 == 0 else 0.07 if i % 5 == 0 else 0.04
        box((0.007, long, 0.004), (i * 0.048 - 1.15, -0.68 - long / 2, 0.022), black, 0)
    pile = Pile(chance, coal_surface(dust=0.03))
    for row in range(2):
        for i in range(4 + row):
            pile.lay(chance.uniform(0.4, 0.5), (i * 0.56 - 0.86 - row * 0.24, row * 0.62 - 0.28, 0.17))
    pile.show()
    look((0.1, -2.5, 2.2), (0, -0.05, 0.02), 52, opening=5.6)


def sack(cloth, radius, height, place, chance):
    """Cloth that bulges where the lumps press."""
    thing = drum(radius, height, place, cloth, (0, 0, chance.uniform(0, math.tau)), 0.08, top=radius * 0.93, sides=24)
    fine = thing.modifiers.new('fine', 'SUBSURF')
    fine.subdivision_type, fine.render_levels = 'SIMPLE', 4
    folds = bpy.data.textures.new('folds', 'CLOUDS')
    folds.noise_scale = 0.16
    bulge = thing.modifiers.new('bulge', 'DISPLACE')
    bulge.texture, bulge.strength, bulge.texture_coords = folds, 0.09, 'GLOBAL'


def sacks(chance, colours):
    """Sacks of lumps, ready for the shop."""
    cloth = paint((0.62, 0.6, 0.54), 0.75)
    band = paint((0.5, 0.03, 0.02), 0.6)
    pile = Pile(chance, coal_surface())
    for row in range(3):
        for i in range(4):
            x, y = i * 0.78 - 1.2 + row % 2 * 0.2, row * 0.72
            z = row * 0.06
            sack(cloth, 0.36, 0.85, (x, y, z + 0.42), chance)
            sack(band, 0.364, 0.15, (x, y, z + 0.42), chance)
            for _ in range(26):
                angle, reach = chance.uniform(0, math.tau), 0.27 * math.sqrt(chance.random())
                pile.lay(chance.uniform(0.13, 0.2), (x + reach * math.cos(angle), y + reach * math.sin(angle), z + 0.86 + 0.1 * (1 - reach / 0.27)))
    pile.show()
    look((0.4, -2.9, 2.1), (0, 0.35, 0.5), 46, opening=5.6)


# Name, light, and what stands there. Wide ones are the grounds of banners.
SCENES = {
    'loader-1': ('evening', loader_at_heap),
    'loader-2': ('day', loader_front),
    'lorry-1': ('evening', lorry_on_road),
    'lorry-2': ('day', loading),
    'lorry-3': ('morning', lorries_waiting),
    'weighbridge-1': ('day', weighbridge),
    'mine-1': ('day', mine_by_day),
    'mine-2': ('evening', mine_from_side),
    'yard-1': ('day', store),
    'yard-2': ('evening', open_yard),
    'fire-1': ((3, 180, 0.05, -0.2), fire),
    'ruler-1': ('day', ruler),
    'heap-1': ('evening', lumps),
    'sacks-1': ('evening', sacks),
    'sacks-2': ('day', sacks),
}


def main(folder, shape, *chosen):
    width, height = (512, 512) if shape == 'square' else (1000, 400)
    for name, (light, scene) in SCENES.items():
        path = Path(folder, f'{name}.png' if shape == 'square' else f'wide-{name}.png')
        # Plain coal from edge to edge is only needed behind banners; heaps.py takes the square ones.
        if (chosen and name not in chosen) or path.exists() or (shape == 'square' and scene is lumps):
            continue
        chance = random.Random(name)
        empty_stage(light, clear=True)
        if scene not in (fire, ruler, lumps):
            ground((0.05, 0.044, 0.038), 900)
        scene(chance, Colours())
        if shape == 'wide':
            bpy.context.scene.camera.data.lens *= 0.8
        photograph(str(path), width, height, 64)


if __name__ == '__main__':
    main(*sys.argv[sys.argv.index('--') + 1:])
