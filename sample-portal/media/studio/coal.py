"""Models of coal: broken blocks with bright and dull bands, and a little dust on top."""
import math

import bmesh
import bpy
from mathutils import Euler, Vector


def broken_block(chance, cuts=9, roughness=0.05, flatness=1.0):
    """A cube cut by random planes, about one unit long."""
    shape = bmesh.new()
    bmesh.ops.create_cube(shape, size=1)
    bmesh.ops.scale(shape, vec=(1, chance.uniform(0.65, 0.95), chance.uniform(0.5, 0.85) * flatness), verts=shape.verts)
    for _ in range(cuts):
        normal = Vector([chance.gauss(0, 1) for _ in range(3)]).normalized()
        cut = bmesh.ops.bisect_plane(
            shape, geom=shape.verts[:] + shape.edges[:] + shape.faces[:],
            plane_co=normal * chance.uniform(0.3, 0.46), plane_no=normal, clear_outer=True)
        open_edges = [part for part in cut['geom_cut'] if isinstance(part, bmesh.types.BMEdge)]
        if open_edges:
            bmesh.ops.edgenet_fill(shape, edges=open_edges)
    bmesh.ops.remove_doubles(shape, verts=shape.verts, dist=0.02)
    bmesh.ops.recalc_face_normals(shape, faces=shape.faces)
    mesh = bpy.data.meshes.new('block')
    shape.to_mesh(mesh)
    shape.free()

    block = bpy.data.objects.new('block', mesh)
    bpy.context.scene.collection.objects.link(block)
    bevel = block.modifiers.new('edges', 'BEVEL')
    bevel.width, bevel.segments = 0.018, 2
    fine = block.modifiers.new('fine', 'SUBSURF')
    fine.subdivision_type, fine.levels = 'SIMPLE', 3
    clouds = bpy.data.textures.new('unevenness', 'CLOUDS')
    clouds.noise_scale, clouds.noise_depth = 0.22, 3
    uneven = block.modifiers.new('uneven', 'DISPLACE')
    uneven.texture, uneven.strength = clouds, roughness
    finished = bpy.data.meshes.new_from_object(block.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    bpy.data.objects.remove(block)
    return finished


def coal_surface(colour=(0.006, 0.006, 0.0065), gloss=0.2, dull=0.68, dust=0.1, dust_colour=(0.1, 0.085, 0.07), grain=0.25):
    material = bpy.data.materials.new('coal')
    material.use_nodes = True
    tree = material.node_tree
    surface = tree.nodes['Principled BSDF']
    surface.inputs['Specular'].default_value = 0.6

    def node(kind, **inputs):
        made = tree.nodes.new(kind)
        for name, value in inputs.items():
            made.inputs[name.replace('_', ' ')].default_value = value
        return made

    def between(source, low, high, to_low=0.0, to_high=1.0):
        scale = node('ShaderNodeMapRange', From_Min=low, From_Max=high, To_Min=to_low, To_Max=to_high)
        tree.links.new(source, scale.inputs['Value'])
        return scale.outputs['Result']

    def times(a, b):
        product = tree.nodes.new('ShaderNodeMath')
        product.operation, product.use_clamp = 'MULTIPLY', True
        for source, target in ((a, product.inputs[0]), (b, product.inputs[1])):
            if isinstance(source, float):
                target.default_value = source
            else:
                tree.links.new(source, target)
        return product.outputs[0]

    place = tree.nodes.new('ShaderNodeTexCoord').outputs['Object']
    patches = node('ShaderNodeTexNoise', Scale=3, Detail=8)
    grains = node('ShaderNodeTexNoise', Scale=22, Detail=6)
    bands = node('ShaderNodeTexNoise', Scale=1.6, Detail=5)
    layered = node('ShaderNodeMapping', Scale=(0.5, 0.5, 7))
    tree.links.new(place, patches.inputs['Vector'])
    tree.links.new(place, grains.inputs['Vector'])
    tree.links.new(place, layered.inputs['Vector'])
    tree.links.new(layered.outputs[0], bands.inputs['Vector'])
    tree.links.new(between(times(patches.outputs['Fac'], bands.outputs['Fac']), 0.16, 0.36, gloss, dull), surface.inputs['Roughness'])

    # Dust lies on surfaces that face upwards, on some blocks more than on others.
    upwards = tree.nodes.new('ShaderNodeSeparateXYZ')
    tree.links.new(tree.nodes.new('ShaderNodeNewGeometry').outputs['Normal'], upwards.inputs[0])
    dusty = times(between(upwards.outputs['Z'], 0.2, 1), between(grains.outputs['Fac'], 0.38, 0.72))
    each = between(tree.nodes.new('ShaderNodeObjectInfo').outputs['Random'], 0, 1, dust * 0.5, dust * 1.5)
    mix = node('ShaderNodeMixRGB', Color1=(*colour, 1), Color2=(*dust_colour, 1))
    tree.links.new(times(dusty, each), mix.inputs['Fac'])
    tree.links.new(mix.outputs[0], surface.inputs['Base Color'])

    bump = node('ShaderNodeBump', Strength=grain, Distance=0.03)
    tree.links.new(grains.outputs['Fac'], bump.inputs['Height'])
    tree.links.new(bump.outputs['Normal'], surface.inputs['Normal'])
    return material


class Pile:
    """A pile of blocks. Thousands of them need little memory: each shape exists once and is shown in many places."""

    def __init__(self, chance, material, **shape):
        self.chance = chance
        self.blocks = [broken_block(chance, **shape) for _ in range(12)]
        self.places = [[] for _ in self.blocks]
        for block in self.blocks:
            block.materials.clear()
            block.materials.append(material)

    def lay(self, size, place):
        turn = Euler([self.chance.uniform(0, math.tau) for _ in range(3)])
        self.chance.choice(self.places).append((size, Vector(place), turn))

    def scatter(self, size, ground, width, depth, layers=3, spread=0.25):
        """Lays blocks on the ground in several layers, so closely that nothing shows through."""
        chance, step = self.chance, size * 0.62
        for layer in range(layers):
            for row in range(int(-depth / step), int(depth / step) + 1):
                for column in range(int(-width / step), int(width / step) + 1):
                    x = (column + chance.uniform(-0.45, 0.45) + row % 2 * 0.5) * step
                    y = (row + chance.uniform(-0.45, 0.45)) * step
                    z = ground(x, y)
                    if z is None or (layer == layers - 1 and chance.random() < 0.45):
                        continue
                    sunk = (layers - 1 - layer) * size * 0.42 + chance.uniform(-0.15, 0.15) * size
                    self.lay(size * chance.uniform(1 - spread, 1 + spread), (x, y, z - sunk))

    def show(self, at=(0, 0, 0), turned=0):
        for block, places in zip(self.blocks, self.places):
            corners, squares = [], []
            for size, place, turn in places:
                squares.append(range(len(corners), len(corners) + 4))
                for x, y in ((-0.5, -0.5), (0.5, -0.5), (0.5, 0.5), (-0.5, 0.5)):
                    corner = Vector((x * size, y * size, 0))
                    corner.rotate(turn)
                    corners.append(place + corner)
            mesh = bpy.data.meshes.new('places')
            mesh.from_pydata(corners, [], [tuple(square) for square in squares])
            carrier = bpy.data.objects.new('places', mesh)
            carrier.instance_type, carrier.use_instance_faces_scale, carrier.show_instancer_for_render = 'FACES', True, False
            carrier.location, carrier.rotation_euler = at, (0, 0, math.radians(turned))
            shown = bpy.data.objects.new('block', block)
            shown.parent = carrier
            for thing in (carrier, shown):
                bpy.context.scene.collection.objects.link(thing)
