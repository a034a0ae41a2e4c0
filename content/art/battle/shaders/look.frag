#version 330
#include "light.glsl"

// As unit.frag, for a unit that is marked or in a special state.

in vec3 place;
in vec3 normal;
in vec3 paint;
in vec2 shine;

uniform vec3 toLight;
uniform vec3 eye;
uniform float coverage; // 0: alpha tells what glows, for the bloom; 1: alpha tells where the figure is

// this unit at this moment
uniform float flash;
uniform float rim;
uniform vec4 tint;

// the look it wears, from the palette; colours with their strength
uniform vec4 veil;
uniform vec4 edge;
uniform vec4 ink;
uniform float frost;
uniform float opacity;

out vec4 result;

vec3 surface()
{
    vec3 facing = normalize(normal);
    vec3 toEye = normalize(eye - place);
    float border = 1.0 - max(dot(facing, toEye), 0.0);
    vec3 worn = mix(paint, veil.rgb * (0.5 + 0.7 * dot(paint, vec3(0.3, 0.59, 0.11))), veil.a);
    worn = mix(worn, vec3(0.94, 0.98, 1.0), frost * smoothstep(0.3, 0.6, facing.y));
    vec3 colour = lit(worn, facing, toEye, toLight, shine.x * (1.0 - veil.a), max(shine.y, frost));
    colour = mix(colour, edge.rgb, edge.a * smoothstep(0.45, 0.85, border));
    colour = mix(colour, tint.rgb, tint.a);
    colour += rim * (0.25 + 0.75 * smoothstep(0.35, 0.75, border)) * (vec3(1.0) - colour);
    return mix(colour, vec3(1.0, 0.98, 0.94), flash);
}

void main()
{
    vec3 colour = shine.x >= 0.0 ? surface() : mix(mix(paint, ink.rgb, ink.a), tint.rgb, tint.a);
    result = coverage > 0.0 ? vec4(colour * opacity, opacity) : vec4(colour, max(shine.x, 0.0));
}
