"""Loaders, trucks and mines made of boxes and drums. Lengths are in metres; everything stands on z = 0 and faces along x."""
import math

import bpy

from stage import beam, box, drum, paint


class Colours:
    def __init__(self):
        self.tyre = paint((0.006, 0.006, 0.006), 0.95, dirt=0.35)
        self.rim = paint((0.3, 0.3, 0.29), 0.5, 0.4, dirt=0.6)
        self.glass = paint((0.008, 0.012, 0.015), 0.05, 0.0)
        self.steel = paint((0.06, 0.06, 0.06), 0.5, 0.5)
        self.chrome = paint((0.5, 0.5, 0.5), 0.25, 1, dirt=0.3)
        self.lamp = paint((1, 0.9, 0.75), 0.15, glow=1.2)
        self.concrete = paint((0.34, 0.33, 0.31), 0.9)
        self.white = paint((0.6, 0.6, 0.58), 0.45, dirt=0.5)


def group(place, turn):
    parent = bpy.data.objects.new('group', None)
    bpy.context.scene.collection.objects.link(parent)
    parent.location, parent.rotation_euler = place, (0, 0, math.radians(turn))
    return parent


def wheel(colours, radius, width, place, parent):
    on_side = (math.pi / 2, 0, 0)
    drum(radius, width, place, colours.tyre, on_side, radius * 0.14, parent)
    x, y, z = place
    for i in range(26 if radius > 0.7 else 0):
        turn = i * math.tau / 26
        box((0.09, width * 0.96, 0.07), (x + math.sin(turn) * radius, y, z + math.cos(turn) * radius), colours.tyre, 0.015, (0, turn, 0), parent)
    drum(radius * 0.55, width * 1.04, place, colours.rim, on_side, 0.02, parent)
    drum(radius * 0.2, width * 1.16, place, colours.steel, on_side, 0.02, parent)


def loader(colours, place, turn=0, colour=(0.75, 0.36, 0.02), lift=0.35):
    parent = group(place, turn)
    body = paint(colour, 0.38, dirt=0.55)
    for x in (-1.55, 1.65):
        for y in (-1.02, 1.02):
            wheel(colours, 0.84, 0.62, (x, y, 0.84), parent)
    box((2.7, 1.75, 1.05), (-2.1, 0, 1.75), body, 0.16, parent=parent)
    box((0.25, 1.9, 0.75), (-3.5, 0, 1.3), colours.steel, 0.08, parent=parent)
    box((2.1, 1.2, 0.7), (1.4, 0, 1.35), body, 0.08, parent=parent)
    box((1.5, 1.5, 1.5), (-0.35, 0, 2.75), colours.glass, 0.1, parent=parent)
    box((1.75, 1.7, 0.16), (-0.35, 0, 3.55), body, 0.06, parent=parent)
    for x in (-1.1, 0.4):
        for y in (-0.74, 0.74):
            beam((x, y, 2.0), (x, y, 3.5), 0.1, body, parent)
    for y in (-0.55, 0.55):
        beam((0.9, y, 2.0), (3.5, y, 0.55 + lift), 0.24, body, parent)
    for y in (-0.7, 0.7):
        box((0.1, 0.22, 0.13), (0.56, y, 3.42), colours.lamp, 0.03, parent=parent)
    for side in (-1, 1):
        for i in range(6):
            box((1.1, 0.03, 0.05), (-2.5, side * 0.885, 1.62 + i * 0.1), colours.steel, 0, parent=parent)
        box((1.9, 0.62, 0.08), (-1.55, side * 1.05, 1.8), body, 0.03, parent=parent)
        box((0.08, 0.62, 0.5), (-2.48, side * 1.05, 1.58), body, 0.03, parent=parent)
        box((1.5, 0.6, 0.08), (1.65, side * 1.05, 1.78), body, 0.03, parent=parent)
        box((2.3, 0.02, 0.16), (-2.0, side * 0.89, 2.12), colours.steel, 0, parent=parent)
        for i in range(3):
            box((0.4, 0.24, 0.04), (-0.35, side * 1.0, 0.75 + i * 0.42), colours.steel, 0.01, parent=parent)
    drum(0.07, 0.9, (-1.7, 0.45, 2.7), colours.steel, parent=parent)
    box((0.5, 1.5, 0.4), (-3.45, 0, 1.85), colours.steel, 0.05, parent=parent)
    bucket(colours, (4.1, 0, lift), parent)
    return parent


def bucket(colours, place, parent):
    x, y, z = place
    for i, angle in enumerate((8, 40, 75, 110, 140)):
        tilt = math.radians(angle)
        box((0.06, 2.9, 0.5), (x - 0.45 * math.sin(tilt) - 0.1, y, z + 0.62 - 0.55 * math.cos(tilt)), colours.steel, 0.01, (0, math.pi / 2 + tilt, 0), parent)
    for side in (-1.45, 1.45):
        drum(0.62, 0.05, (x - 0.1, y + side, z + 0.6), colours.steel, (math.pi / 2, 0, 0), 0, parent, sides=8)


def truck(colours, place, turn=0, colour=(0.5, 0.02, 0.015), body_colour=(0.1, 0.11, 0.12)):
    """A tractor with a long open trailer, whose sides are 2.7 metres high. `load` in scenes.py adds the coal."""
    parent = group(place, turn)
    cab, bed = paint(colour, 0.25, dirt=0.45), paint(body_colour, 0.5, dirt=0.6)
    for x in (4.6, 1.6, 0.3, -5.2, -6.5, -7.8):
        for y in (-1.0, 1.0):
            wheel(colours, 0.52, 0.42, (x, y, 0.52), parent)
    box((2.2, 2.45, 2.5), (4.75, 0, 2.2), cab, 0.2, parent=parent)
    box((0.3, 2.3, 0.5), (5.0, 0, 3.6), cab, 0.12, (0, -0.5, 0), parent)
    box((0.08, 2.1, 0.95), (5.84, 0, 2.72), colours.glass, 0.06, parent=parent)
    for y in (-1.21, 1.21):
        box((1.0, 0.05, 0.8), (4.95, y, 2.7), colours.glass, 0.04, parent=parent)
        beam((5.75, y * 1.12, 2.3), (5.75, y * 1.12, 3.0), 0.16, colours.steel, parent)
    box((0.08, 1.5, 0.75), (5.86, 0, 1.7), colours.chrome, 0.03, parent=parent)
    for i in range(5):
        box((0.05, 1.4, 0.05), (5.92, 0, 1.42 + i * 0.14), colours.steel, 0, parent=parent)
    box((0.25, 2.45, 0.5), (5.8, 0, 0.85), colours.white, 0.08, parent=parent)
    for y in (-0.95, 0.95):
        box((0.06, 0.36, 0.2), (5.94, y, 0.98), colours.lamp, 0.03, parent=parent)
    box((0.5, 2.3, 0.1), (6.0, 0, 3.32), colours.steel, 0.02, (0, 0.35, 0), parent)
    box((2.1, 2.47, 0.34), (4.75, 0, 1.02), colours.steel, 0.06, parent=parent)
    for y in (-0.7, 0.1, 0.8):
        beam((5.9, y, 2.28), (5.9, y + 0.42, 2.5), 0.025, colours.steel, parent)
    box((0.03, 0.7, 0.16), (5.95, 0, 0.72), paint((0.75, 0.5, 0.02), 0.4), 0.01, parent=parent)
    for y in (-0.9, -0.45, 0, 0.45, 0.9):
        box((0.1, 0.14, 0.06), (5.72, y, 3.46), paint((0.9, 0.35, 0.02), 0.3, glow=0.6), 0.01, parent=parent)
    for x in (0.95, -6.5):
        for y in (-1.0, 1.0):
            box((2.6 if x > 0 else 3.9, 0.46, 0.05), (x, y, 1.12), colours.steel, 0.02, parent=parent)
    for y in (-1.16, 1.16):
        box((4.2, 0.05, 0.28), (-2.4, y, 0.72), colours.white, 0.02, parent=parent)
    for y in (-1.235, 1.235):
        box((0.03, 0.02, 1.3), (5.5, y, 2.2), colours.steel, 0, parent=parent)
        box((0.2, 0.04, 0.05), (4.5, y, 2.05), colours.chrome, 0.01, parent=parent)
        drum(0.32, 1.1, (2.9, y * 0.8, 0.85), colours.chrome, (0, math.pi / 2, 0), 0.05, parent)
    box((13.4, 0.9, 0.3), (-1.7, 0, 0.95), colours.steel, 0, parent=parent)
    length, middle = 10.6, -3.0
    for y in (-1.24, 1.24):
        box((length, 0.07, 1.45), (middle, y, 1.95), bed, 0.02, parent=parent)
        for i in range(13):
            box((0.09, 0.1, 1.45), (middle - length / 2 + 0.1 + i * (length - 0.2) / 12, y * 1.045, 1.95), bed, 0.01, parent=parent)
    for x in (middle - length / 2, middle + length / 2):
        box((0.08, 2.5, 1.5), (x, 0, 1.97), bed, 0.02, parent=parent)
    box((length, 2.4, 0.1), (middle, 0, 1.25), colours.steel, 0, parent=parent)
    return parent


def mine(colours, hull_colour=(0.12, 0.24, 0.42), cap_colour=(0.1, 0.2, 0.34)):
    """Silos, a slanting conveyor, a winding tower and halls."""
    for i in range(3):
        drum(7.5, 30, (i * 17 - 8, 60, 15), colours.concrete, rounding=0.1, sides=64)
        drum(8.1, 3.4, (i * 17 - 8, 60, 31.5), paint(cap_colour, 0.5), rounding=0.1, sides=64)
    hull, steel = paint(hull_colour, 0.45), colours.steel
    gallery = ((-62, 56, 4), (-12, 60, 32))
    beam(*gallery, 3.4, hull)
    for part in (0.2, 0.42, 0.64, 0.84):
        x, y, z = (a + (b - a) * part for a, b in zip(*gallery))
        for side in (-1.4, 1.4):
            beam((x - 1.5, y + side, 0), (x, y + side, z), 0.4, steel)
            beam((x + 1.5, y + side, 0), (x, y + side, z), 0.4, steel)
    tower = (48, 72)
    for sx in (-1, 1):
        for sy in (-1, 1):
            beam((tower[0] + sx * 6, tower[1] + sy * 6, 0), (tower[0] + sx * 2.4, tower[1] + sy * 2.4, 40), 0.8, paint((0.5, 0.09, 0.03), 0.5))
    for level in (10, 20, 30, 40):
        reach = 6 - 3.6 * level / 40
        for sx, sy, ex, ey in ((-1, -1, 1, -1), (1, -1, 1, 1), (1, 1, -1, 1), (-1, 1, -1, -1)):
            beam((tower[0] + sx * reach, tower[1] + sy * reach, level), (tower[0] + ex * reach, tower[1] + ey * reach, level), 0.4, steel)
    for side in (-1.3, 1.3):
        drum(3, 0.5, (tower[0], tower[1] + side, 42), colours.white, (math.pi / 2, 0, 0), 0.05)
    box((30, 14, 11), (38, 50, 5.5), colours.white, 0.1)
    box((30.4, 14.4, 0.8), (38, 50, 11), hull, 0.1)
    box((24, 12, 8), (-44, 74, 4), paint((0.3, 0.3, 0.3), 0.7), 0.1)
    for i in range(9):
        box((1.8, 0.1, 1.6), (25.5 + i * 3.1, 42.9, 7.5), colours.glass, 0)


def hills(chance, colour=(0.17, 0.13, 0.09)):
    material = paint(colour, 1)
    for i in range(16):
        drum(chance.uniform(50, 110), chance.uniform(14, 42), (i * 48 - 370 + chance.uniform(-20, 20), chance.uniform(230, 330), 4), material, rounding=0, top=chance.uniform(2, 16), sides=11)


def hall(colours, place, size, colour):
    """A covered coal store, open towards the viewer."""
    x, y, _ = place
    width, depth, height = size
    roof = paint(colour, 0.45)
    for i in range(7):
        beam((x - width / 2 + i * width / 6, y - depth / 2, 0), (x - width / 2 + i * width / 6, y - depth / 2, height), 0.5, colours.steel)
    for side in (-1, 1):
        box((width + 1, depth * 0.56, 0.25), (x, y + side * depth * 0.26, height + depth * 0.07), roof, 0, (side * -0.26, 0, 0))
    box((width, 0.3, height), (x, y + depth / 2, height / 2), paint((0.3, 0.31, 0.32), 0.7), 0)
