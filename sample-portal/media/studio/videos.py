"""
Renders the frames of the short videos, eight a second; ffmpeg adds those in between:

  blender -b -P videos.py -- <folder> <yard|road|fire>
"""
import math
import random
import sys
from pathlib import Path

sys.path.append(str(Path(__file__).parent))

import bpy  # noqa: E402
from machines import Colours, hills, loader  # noqa: E402
from scenes import fire, heap, loaded_truck  # noqa: E402
from stage import empty_stage, ground, look, photograph  # noqa: E402


def yard(chance):
    """The camera walks along the heaps while a loader drives up."""
    ground((0.05, 0.044, 0.038), 900)
    heap(chance, (7, 4), 8.5, 4.6)
    heap(chance, (-9, 12), 10, 5.4, 0.45)
    machine = loader(Colours(), (-2, -0.6, 0), 22, lift=0.7)
    camera = look((-8, -14.5, 2.4), (-1.4, 0.6, 1.7), 37)

    def frame(part):
        camera.location.x = -8 + 2.4 * part
        machine.location.x, machine.location.y = -5.6 + 3.5 * part, -2 + 1.4 * part
    return frame


def road(chance):
    """Loaded trucks pass by, as a camera at the gate sees them."""
    ground((0.05, 0.044, 0.038), 900)
    hills(chance)
    colours = Colours()
    before = set(bpy.data.objects)
    for i, colour in enumerate([(0.5, 0.02, 0.015), (0.03, 0.13, 0.38), (0.6, 0.6, 0.58), (0.62, 0.3, 0.02)]):
        loaded_truck(chance, colours, (i * 24, 0), 180, colour=colour)
    moving = [thing for thing in bpy.data.objects if thing not in before and not thing.parent]
    start = {thing: thing.location.x for thing in moving}
    look((-9, -15, 4.2), (0, 0, 1.6), 36)

    def frame(part):
        for thing in moving:
            # After the last truck the first one comes again, so that the video can be repeated without a break.
            thing.location.x = (start[thing] - 96 * part + 48) % 96 - 48
    return frame


def burning(chance):
    fire(chance, Colours())
    lights = [material.node_tree.nodes['Principled BSDF'].inputs['Emission Strength'] for material in bpy.data.materials
              if material.use_nodes and 'Principled BSDF' in material.node_tree.nodes]
    lights = [light for light in lights if 1 < light.default_value < 3]

    def frame(part):
        turn = part * math.tau
        for light in lights:
            light.default_value = 2.2 + 0.5 * math.sin(turn * 3) + 0.3 * math.sin(turn * 7 + 1)
    return frame


VIDEOS = {'yard': (yard, 'evening', 6), 'road': (road, 'day', 10), 'fire': (burning, (3, 180, 0.05, -0.2), 5)}


def main(folder, name):
    scene, light, seconds = VIDEOS[name]
    empty_stage(light, clear=True)
    frame = scene(random.Random(name))
    frames = seconds * 8
    for number in range(frames):
        path = Path(folder, f'{name}-{number:03}.png')
        if not path.exists():
            frame(number / frames)
            photograph(str(path), 640, 360, 20)


if __name__ == '__main__':
    main(*sys.argv[sys.argv.index('--') + 1:])
