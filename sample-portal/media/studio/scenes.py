"""
Renders the photographs of mines, yards and roads:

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
from machines import Colours, group, hall, hills, loader, mine, truck  # noqa: E402
from stage import beam, box, drum, empty_stage, ground, look, paint, photograph  # noqa: E402


def heap(chance, place, radius, height, size=0.3):
    def cone(x, y):
        z = height * (1 - math.hypot(x, y) / radius) + 0.06 * math.sin(x * 1.3) * height / 3
        return z if z > -0.1 else None

    pile = Pile(chance, coal_surface())
    pile.scatter(size, cone, radius, radius, 2, 0.5)
    pile.show((*place, 0))


def load(chance, place, turn):
    """Coal on a truck's bed, heaped in the middle."""
    def bed(x, y):
        return 2.6 + 0.5 * math.cos(y * 1.2) * (0.75 + 0.25 * math.cos(x * 1.4)) if abs(y) < 1.12 else None

    pile = Pile(chance, coal_surface())
    pile.scatter(0.22, lambda x, y: bed(x, y) if -8.1 < x < 2.1 else None, 8.2, 1.2, 2, 0.5)
    pile.show((*place, 0), turn)


def loaded_truck(chance, colours, place, turn, **paintwork):
    truck(colours, (*place, 0), turn, **paintwork)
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


def truck_on_road(chance, colours):
    loaded_truck(chance, colours, (1, 1), -160)
    loaded_truck(chance, colours, (21, 9), -160, colour=(0.03, 0.12, 0.36))
    hills(chance)
    look((-11, -12.5, 2.2), (-0.2, 0.6, 1.7), 58)


def trucks_waiting(chance, colours):
    for i, colour in enumerate([(0.55, 0.55, 0.53), (0.5, 0.02, 0.015), (0.03, 0.13, 0.38), (0.62, 0.3, 0.02), (0.5, 0.02, 0.015)]):
        loaded_truck(chance, colours, (i * 4.6 - 6, i * 2.6 + 6), -112, colour=colour)
    hills(chance)
    look((-15.5, -11, 3.2), (-3.0, 6, 1.7), 62)


def loading(chance, colours):
    loaded_truck(chance, colours, (2, 0), 180)
    loader(colours, (3.5, 6.4, 0), -90, lift=2.9)
    heap(chance, (0, 19), 14, 6.5, 0.42)
    look((-8, -13, 3.6), (1.2, 1, 2.1), 50)


def weighbridge(chance, colours):
    for y in (-1.9, 1.9):
        box((19, 0.25, 0.35), (0, y, 0.17), paint((0.7, 0.5, 0.03), 0.5))
    loaded_truck(chance, colours, (1, 0), 180, colour=(0.03, 0.13, 0.38))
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
    loaded_truck(chance, colours, (-6, -8), 176)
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
    """Pieces on a board, beside a ruler."""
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
    """A sack whose cloth bulges where the lumps press."""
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


def wagon(colours, place, turn, chance, colour):
    """An open railway wagon, full to its brim."""
    parent = group(place, turn)
    hull = paint(colour, 0.5, dirt=0.7)
    for x in (-4.6, -2.8, 2.8, 4.6):
        for y in (-0.75, 0.75):
            drum(0.45, 0.14, (x, y, 0.62), colours.steel, (math.pi / 2, 0, 0), 0.03, parent)
    box((12.6, 2.4, 0.3), (0, 0, 1.15), colours.steel, 0, parent=parent)
    box((12.2, 2.9, 2.1), (0, 0, 2.35), hull, 0.05, parent=parent)
    for side in (-1.47, 1.47):
        for i in range(9):
            box((0.12, 0.1, 2.1), (i * 1.5 - 6, side, 2.35), hull, 0.01, parent=parent)
    pile = Pile(chance, coal_surface())
    pile.scatter(0.3, lambda x, y: 3.15 + 0.55 * math.cos(y) if abs(x) < 6 and abs(y) < 1.4 else None, 6, 1.4, 2, 0.5)
    pile.show(place, turn)


def rails(colours, x, length=400):
    wood = paint((0.11, 0.08, 0.06), 0.9)
    for i in range(90):
        box((2.5, 0.26, 0.16), (x, i * 0.75 - 22, 0.06), wood, 0)
    for side in (-0.72, 0.72):
        box((0.08, length, 0.16), (x + side, 0, 0.2), colours.chrome, 0)


def train(chance, colours):
    """Wagons that are loaded below the silos of a coal station."""
    for x in (0, 5.4):
        rails(colours, x)
    for i in range(5):
        wagon(colours, (0, i * 13.4 - 2, 0.1), 90, chance, (0.16, 0.055, 0.03))
    for i in range(3):
        drum(5.5, 20, (2.7, 46 + i * 13, 17.5), colours.concrete, rounding=0.1, sides=64)
        for x in (-4.4, 9.8):
            for y in (-4, 4):
                box((1.1, 1.1, 7.5), (x, 46 + i * 13 + y, 3.75), colours.concrete, 0)
    box((15.5, 38, 1.2), (2.7, 59, 7.5), colours.concrete, 0)
    hills(chance)
    look((-10.5, -13, 4.2), (1.2, 15, 6.4), 34)


def train_passing(chance, colours):
    rails(colours, 0)
    for i in range(6):
        wagon(colours, (0, i * 13.4 - 8, 0.1), 90, chance, (0.05, 0.1, 0.09) if i % 3 else (0.16, 0.055, 0.03))
    heap(chance, (-24, 34), 15, 8, 0.6)
    hills(chance)
    look((10.5, -14, 5.4), (-1.4, 6, 2.2), 36)


def pit(chance, colours):
    """An open pit: terraces of earth down to the seam, with trucks on its floor."""
    earth = [paint(colour, 1) for colour in ((0.26, 0.19, 0.12), (0.2, 0.15, 0.1), (0.15, 0.115, 0.085))]
    seam = paint((0.018, 0.017, 0.017), 0.6)
    for level in range(5):
        box((260, 40, 7), (0, 62 + level * 15, 3.5 + level * 7), seam if level == 0 else earth[level % 3], 0.8, (0, 0, 0.03 * (-1) ** level))
        for _ in range(26):
            drum(chance.uniform(1.5, 4), chance.uniform(1, 3), (chance.uniform(-70, 70), 42 + level * 15 - chance.uniform(0, 2), level * 7), earth[level % 3] if level else seam, rounding=0, top=0.4, sides=7)
    heap(chance, (-13, 27), 11, 5.4, 0.6)
    loaded_truck(chance, colours, (3, 10), -168, colour=(0.62, 0.3, 0.02))
    loaded_truck(chance, colours, (24, 24), -172, colour=(0.62, 0.3, 0.02))
    loader(colours, (-3.5, 21, 0), 150)
    look((-14, -17, 8.5), (1, 22, 6), 38)


def winding_tower(chance, colours):
    mine(colours)
    heap(chance, (28, 34), 9, 5, 0.5)
    loaded_truck(chance, colours, (38, 20), 170, colour=(0.03, 0.13, 0.38))
    hills(chance)
    look((24, -8, 3.4), (41, 60, 17), 32)


def mine_gate(chance, colours):
    """Below the sign of a mine, an empty truck drives in and a loaded one comes out."""
    mine(colours)
    hills(chance)
    sign, post = paint((0.42, 0.02, 0.015), 0.4), paint((0.5, 0.5, 0.48), 0.6)
    for x in (-7.5, 7.5):
        box((1.3, 1.3, 7), (x, 6, 3.5), post, 0.05)
    box((17.5, 0.9, 1.7), (0, 6, 7.4), sign, 0.05)
    for x in (-21, 21):
        box((25, 0.3, 2.4), (x * 1.0, 6, 1.2), colours.white, 0.02)
    loaded_truck(chance, colours, (2.2, 8), -90)
    truck(colours, (-3, 20, 0), 90, (0.03, 0.13, 0.38))
    look((-9, -17, 2.6), (0.6, 8, 4.2), 36)


def mine_with_rails(chance, colours):
    mine(colours, (0.34, 0.07, 0.04), (0.36, 0.08, 0.05))
    hills(chance)
    for i in range(5):
        wagon(colours, (i * 13.4 - 28, 22, 0.1), 0, chance, (0.05, 0.1, 0.09))
    heap(chance, (-16, 36), 11, 6, 0.5)
    look((-24, -20, 9), (2, 40, 11), 34)


def mine_from_hill(chance, colours):
    mine(colours, (0.07, 0.22, 0.13), (0.5, 0.5, 0.48))
    hills(chance)
    for x, size in ((-30, 0.7), (-8, 0.45), (12, 0.3)):
        heap(chance, (x, 26), 10, 6, size)
    for i in range(3):
        loaded_truck(chance, colours, (i * 17 - 16, 6 + i * 2), 174, colour=((0.5, 0.02, 0.015), (0.6, 0.6, 0.58), (0.03, 0.13, 0.38))[i])
    look((-22, -44, 25), (4, 34, 7), 40)


def washery(chance, colours):
    """Two conveyor belts with washed coal, each with its own heap."""
    hall(colours, (4, 46, 0), (36, 16, 15), (0.3, 0.07, 0.03))
    box((20, 12, 20), (8, 62, 10), colours.white, 0.1)
    blue = paint((0.12, 0.24, 0.42), 0.45)
    for x, size in ((-11, 0.55), (11, 0.22)):
        beam((x * 0.6, 42, 14), (x, 21, 8.6), 1.5, blue)
        for part in (0.35, 0.85):
            beam((x * (0.6 + 0.4 * part), 42 - 21 * part, 0), (x * (0.6 + 0.4 * part), 42 - 21 * part, 14 - 5.4 * part), 0.35, colours.steel)
        heap(chance, (x, 19), 9.5, 6.4, size)
    loader(colours, (0, 8, 0), 70)
    look((-5, -17, 5), (0.5, 20, 5.6), 36)


def yard_from_above(chance, colours):
    for row in range(3):
        for i in range(3):
            heap(chance, (i * 15 - 14, row * 15 + 6), 6.6, 3.9, 0.18 + 0.14 * ((i + row) % 3))
    for i in range(4):
        box((0.4, 46, 2.2), (i * 15 - 21.5, 20, 1.1), colours.concrete)
    loaded_truck(chance, colours, (4, -6), 180, colour=(0.5, 0.5, 0.48))
    loader(colours, (-9, -3, 0), 60)
    look((-16, -26, 17), (-1, 9, 0.5), 40)


def shop_front(chance, colours):
    """A small yard in a town: an office, sacks, two heaps."""
    box((9, 5, 3.4), (5, 13, 1.7), colours.white, 0.05)
    box((9.6, 5.8, 0.3), (5, 13, 3.5), paint((0.42, 0.03, 0.02), 0.5), 0.03)
    box((1.1, 0.1, 2.2), (3, 10.46, 1.1), paint((0.2, 0.1, 0.05), 0.6))
    for x in (5.2, 7.6):
        box((1.5, 0.1, 1.2), (x, 10.46, 1.9), colours.glass)
    heap(chance, (-7.5, 11), 5.6, 3.2, 0.34)
    heap(chance, (-1.6, 17), 6, 3.4, 0.2)
    cloth = paint((0.62, 0.6, 0.54), 0.75)
    for i in range(6):
        sack(cloth, 0.42, 0.95, (i % 3 * 0.95 + 4.4, 7.4 + i // 3 * 0.9, 0.47), chance)
    look((-4.5, -6, 2.3), (0.8, 11, 1.6), 38)


def truck_cab(chance, colours):
    loaded_truck(chance, colours, (0, 0), -128, colour=(0.03, 0.13, 0.38))
    heap(chance, (13, 20), 13, 6.4, 0.45)
    hills(chance)
    look((-9.4, -12.6, 1.5), (-1.6, -1.6, 2.3), 52)


def truck_from_behind(chance, colours):
    """A loaded truck on a road that leads to the hills."""
    box((9, 600, 0.04), (0, 250, 0.02), paint((0.06, 0.06, 0.065), 0.8), 0)
    white = paint((0.6, 0.6, 0.58), 0.6)
    for i in range(40):
        box((0.16, 3, 0.02), (0, i * 8 - 20, 0.05), white, 0)
    loaded_truck(chance, colours, (2.2, 14), 90, colour=(0.5, 0.02, 0.015))
    loaded_truck(chance, colours, (-2.3, 52), -90, colour=(0.62, 0.3, 0.02))
    hills(chance)
    look((-2.6, -11, 4.6), (0.9, 16, 2.0), 42)


def weighing_house(chance, colours):
    for x in (-1.9, 1.9):
        box((0.25, 19, 0.35), (x, 6, 0.17), paint((0.7, 0.5, 0.03), 0.5))
    loaded_truck(chance, colours, (0, 6), -90, colour=(0.55, 0.55, 0.53))
    box((3, 3.8, 3), (5.4, 3, 1.5), colours.white)
    box((0.1, 2.2, 1.2), (3.86, 3, 1.8), colours.glass)
    box((3.6, 4.4, 0.25), (5.4, 3, 3.1), paint((0.08, 0.2, 0.38), 0.4))
    box((0.3, 2.4, 0.8), (3.5, 3, 3.7), paint((0.01, 0.01, 0.01), 0.3))
    for i in range(5):
        box((0.04, 0.2, 0.42), (3.33, 2.2 + i * 0.4, 3.7), paint((1, 0.05, 0.01), 0.4, glow=2.5), 0)
    hills(chance)
    look((-6.5, -11, 3), (1.2, 3, 2.1), 44)


def stove(chance, colours):
    """Lumps that have just caught fire, seen from a low angle."""
    glow = paint((1, 0.12, 0.006), 0.8, glow=3)
    bed = Pile(chance, glow)
    bed.scatter(0.34, lambda x, y: 0.34 * y - 0.16, 1.9, 2.1, 2)
    bed.show()
    top = Pile(chance, coal_surface(dust=0.6, dust_colour=(0.36, 0.34, 0.32)))
    for _ in range(170):
        x, y = chance.uniform(-1.9, 1.9), chance.uniform(-2, 2)
        top.lay(chance.uniform(0.34, 0.6), (x, y, 0.34 * y + 0.08))
    top.show()
    look((-0.5, -2.4, 1.5), (0, 0.1, 0.05), 46, opening=4)


def one_lump(chance, colours):
    """A big lump and a small one beside a ruler, as buyers ask to see them."""
    box((7, 6, 0.1), (0, 1, -0.05), paint((0.2, 0.22, 0.24), 0.7))
    box((2.4, 0.16, 0.02), (0, -0.75, 0.01), paint((0.75, 0.75, 0.73), 0.3), 0.005)
    black = paint((0.02, 0.02, 0.02), 0.6)
    for i in range(49):
        long = 0.1 if i % 10 == 0 else 0.07 if i % 5 == 0 else 0.04
        box((0.007, long, 0.004), (i * 0.048 - 1.15, -0.68 - long / 2, 0.022), black, 0)
    pile = Pile(chance, coal_surface(dust=0.02))
    pile.lay(1.1, (-0.1, 0.15, 0.3))
    pile.lay(0.3, (0.85, -0.2, 0.1))
    pile.show()
    look((0.2, -2.2, 2.4), (0, -0.06, 0.14), 50, opening=5.6)


# Name, light and scene. The wide pictures are the backgrounds of banners.
SCENES = {
    'loader-1': ('evening', loader_at_heap),
    'loader-2': ('day', loader_front),
    'truck-1': ('evening', truck_on_road),
    'truck-2': ('day', loading),
    'truck-3': ('morning', trucks_waiting),
    'weighbridge-1': ('day', weighbridge),
    'mine-1': ('day', mine_by_day),
    'mine-2': ('evening', mine_from_side),
    'mine-3': ('morning', pit),
    'mine-4': ('morning', winding_tower),
    'mine-5': ('day', mine_gate),
    'mine-6': ('evening', washery),
    'mine-7': ('evening', mine_with_rails),
    'mine-8': ('day', mine_from_hill),
    'train-1': ('morning', train),
    'train-2': ('evening', train_passing),
    'yard-1': ('day', store),
    'yard-2': ('evening', open_yard),
    'yard-3': ('morning', yard_from_above),
    'yard-4': ('morning', shop_front),
    'truck-4': ('evening', truck_cab),
    'truck-5': ('morning', truck_from_behind),
    'weighbridge-2': ('evening', weighing_house),
    'fire-2': ((3, 180, 0.05, -0.2), stove),
    'ruler-2': ('morning', one_lump),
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
        # Plain coal from edge to edge is only needed behind banners; heaps.py renders the square ones.
        if (chosen and name not in chosen) or path.exists() or (shape == 'square' and scene is lumps):
            continue
        chance = random.Random(name)
        empty_stage(light, clear=True)
        if scene not in (fire, stove, ruler, one_lump, lumps):
            ground((0.05, 0.044, 0.038), 900)
        scene(chance, Colours())
        if shape == 'wide':
            bpy.context.scene.camera.data.lens *= 0.8
        photograph(str(path), width, height, 64)


if __name__ == '__main__':
    main(*sys.argv[sys.argv.index('--') + 1:])
