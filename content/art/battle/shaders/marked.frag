#version 330
#include "light.glsl"

// The part of the baked stage that has shadows and rings in this frame.
in vec3 ground;

uniform sampler2D texture0;
uniform vec2 shift;
uniform sampler2D marks;
uniform vec4 area;
uniform vec3 ring0;
uniform vec3 ring1;

out vec4 result;

void main()
{
    vec4 stage = texelFetch(texture0, mirrored(ivec2(gl_FragCoord.xy - shift), textureSize(texture0, 0) - 1), 0);
    vec3 found = texture(marks, (ground.xy / ground.z - area.xy) * area.zw).rgb;
    result = vec4(marked(stage.rgb, found * clamp((stage.a - 0.6) * 2.5, 0.0, 1.0), ring0, ring1), 0.0);
}
