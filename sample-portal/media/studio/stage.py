"""Light, camera and simple things: an empty stage for a photograph."""
import math

import bpy
from mathutils import Vector

# Height of the sun, its direction, strength of the sky, exposure.
LIGHTS = {
    'evening': (16, 90, 0.35, 0.1),
    'morning': (30, 60, 0.3, 0.0),
    'day': (30, 300, 0.3, 0.0),
}


def empty_stage(light, clear=False):
    bpy.ops.wm.read_factory_settings(use_empty=True)
    height, direction, strength, exposure = LIGHTS[light] if isinstance(light, str) else light
    world = bpy.data.worlds.new('sky')
    bpy.context.scene.world = world
    world.use_nodes = True
    sky = world.node_tree.nodes.new('ShaderNodeTexSky')
    sky.sky_type = 'NISHITA'
    sky.sun_elevation, sky.sun_rotation, sky.sun_size = math.radians(height), math.radians(direction), math.radians(2.5)
    sky.dust_density = 2
    if clear:
        # With a lamp as the sun, plain surfaces have far less noise than with the sun of the sky texture.
        sky.sun_disc = False
        lamp = bpy.data.objects.new('sun', bpy.data.lights.new('sun', 'SUN'))
        bpy.context.scene.collection.objects.link(lamp)
        low = max(0, 1 - height / 40)
        lamp.data.energy, lamp.data.angle, lamp.data.color = strength * 42, math.radians(2), (1, 0.93 - low * 0.2, 0.84 - low * 0.4)
        lamp.rotation_euler = (math.radians(90 - height), 0, math.radians(180 - direction))
    background = world.node_tree.nodes['Background']
    background.inputs['Strength'].default_value = strength
    world.node_tree.links.new(sky.outputs[0], background.inputs['Color'])
    view = bpy.context.scene.view_settings
    view.view_transform, view.look, view.exposure = 'Filmic', 'Medium High Contrast', exposure


def look(place, at, lens=50, sharp_at=None, opening=None):
    camera = bpy.data.objects.new('camera', bpy.data.cameras.new('camera'))
    bpy.context.scene.collection.objects.link(camera)
    direction = Vector(at) - Vector(place)
    camera.location, camera.rotation_euler = place, direction.to_track_quat('-Z', 'Y').to_euler()
    camera.data.lens = lens
    if opening:
        camera.data.dof.use_dof = True
        camera.data.dof.aperture_fstop = opening
        camera.data.dof.focus_distance = (Vector(sharp_at or at) - Vector(place)).length
    bpy.context.scene.camera = camera
    return camera


def photograph(path, width, height, samples):
    scene = bpy.context.scene
    scene.render.engine = 'CYCLES'
    scene.cycles.samples, scene.cycles.use_denoising, scene.cycles.max_bounces = samples, False, 6
    scene.render.resolution_x, scene.render.resolution_y = width, height
    scene.render.filepath = path
    bpy.ops.render.render(write_still=True)


def paint(colour, roughness=0.5, metal=0.0, glow=0.0, dirt=0.0):
    material = bpy.data.materials.new('paint')
    material.use_nodes = True
    surface = material.node_tree.nodes['Principled BSDF']
    surface.inputs['Base Color'].default_value = (*colour, 1)
    surface.inputs['Roughness'].default_value = roughness
    surface.inputs['Metallic'].default_value = metal
    if dirt:
        soil(material.node_tree, surface, colour, roughness, dirt)
    if glow:
        surface.inputs['Emission'].default_value = (*colour, 1)
        surface.inputs['Emission Strength'].default_value = glow
    return material


def soil(tree, surface, colour, roughness, amount):
    """Adds dust and stains, most of them near the ground: machines in a coal yard are never clean."""
    place = tree.nodes.new('ShaderNodeNewGeometry')
    stains = tree.nodes.new('ShaderNodeTexNoise')
    stains.inputs['Scale'].default_value, stains.inputs['Detail'].default_value = 1.7, 12
    height = tree.nodes.new('ShaderNodeSeparateXYZ')
    low = tree.nodes.new('ShaderNodeMapRange')
    low.inputs['From Min'].default_value, low.inputs['From Max'].default_value = 2.6, 0.4
    both = tree.nodes.new('ShaderNodeMath')
    both.operation, both.use_clamp = 'MULTIPLY_ADD', True
    spots = tree.nodes.new('ShaderNodeMapRange')
    spots.inputs['From Min'].default_value, spots.inputs['From Max'].default_value, spots.inputs['To Max'].default_value = 0.42, 0.75, amount
    mix = tree.nodes.new('ShaderNodeMixRGB')
    mix.inputs['Color1'].default_value, mix.inputs['Color2'].default_value = (*colour, 1), (0.05, 0.042, 0.036, 1)
    rough = tree.nodes.new('ShaderNodeMapRange')
    rough.inputs['To Min'].default_value, rough.inputs['To Max'].default_value = roughness, 0.9
    for source, target in (
        (place.outputs['Position'], stains.inputs['Vector']), (place.outputs['Position'], height.inputs[0]),
        (height.outputs['Z'], low.inputs['Value']), (stains.outputs['Fac'], spots.inputs['Value']),
        (low.outputs['Result'], both.inputs[0]), (spots.outputs['Result'], both.inputs[2]),
        (both.outputs[0], mix.inputs['Fac']), (mix.outputs[0], surface.inputs['Base Color']),
        (both.outputs[0], rough.inputs['Value']), (rough.outputs['Result'], surface.inputs['Roughness']),
    ):
        tree.links.new(source, target)
    both.inputs[1].default_value = amount * 0.55


def finish(thing, material, rounding, turn, parent):
    thing.data.materials.append(material)
    thing.rotation_euler = turn
    thing.parent = parent
    if rounding:
        bevel = thing.modifiers.new('edges', 'BEVEL')
        bevel.width, bevel.segments = rounding, 3
    return thing


def box(size, place, material, rounding=0.03, turn=(0, 0, 0), parent=None):
    bpy.ops.mesh.primitive_cube_add(size=1, location=place)
    thing = bpy.context.object
    thing.scale = size
    bpy.ops.object.transform_apply(location=False, rotation=False, scale=True)
    return finish(thing, material, rounding, turn, parent)


def drum(radius, length, place, material, turn=(0, 0, 0), rounding=0.02, parent=None, top=None, sides=48):
    bpy.ops.mesh.primitive_cone_add(vertices=sides, radius1=radius, radius2=radius if top is None else top, depth=length, location=place)
    return finish(bpy.context.object, material, rounding, turn, parent)


def beam(start, end, thickness, material, parent=None):
    start, end = Vector(start), Vector(end)
    way = end - start
    return box((thickness, thickness, way.length), (start + end) / 2, material, 0, way.to_track_quat('Z', 'Y').to_euler(), parent)


def ground(colour=(0.09, 0.075, 0.06), size=160, roughness=0.9):
    """Trodden earth, black where coal was spilled."""
    bpy.ops.mesh.primitive_plane_add(size=size)
    material = paint(colour, roughness)
    tree = material.node_tree
    patches = tree.nodes.new('ShaderNodeTexNoise')
    patches.inputs['Scale'].default_value, patches.inputs['Detail'].default_value = 0.35, 12
    scale = tree.nodes.new('ShaderNodeValToRGB')
    scale.color_ramp.elements[0].position, scale.color_ramp.elements[0].color = 0.42, (0.012, 0.011, 0.011, 1)
    scale.color_ramp.elements[1].position, scale.color_ramp.elements[1].color = 0.62, (*colour, 1)
    tree.links.new(tree.nodes.new('ShaderNodeTexCoord').outputs['Object'], patches.inputs['Vector'])
    tree.links.new(patches.outputs['Fac'], scale.inputs['Fac'])
    tree.links.new(scale.outputs['Color'], tree.nodes['Principled BSDF'].inputs['Base Color'])
    bump = tree.nodes.new('ShaderNodeBump')
    bump.inputs['Strength'].default_value, bump.inputs['Distance'].default_value = 0.6, 0.2
    fine = tree.nodes.new('ShaderNodeTexNoise')
    fine.inputs['Scale'].default_value, fine.inputs['Detail'].default_value = 6, 10
    tree.links.new(fine.outputs['Fac'], bump.inputs['Height'])
    tree.links.new(bump.outputs['Normal'], tree.nodes['Principled BSDF'].inputs['Normal'])
    bpy.context.object.data.materials.append(material)
