#version 330
#include "light.glsl"

// Gives a stage that is drawn live the tones of a still one. Half of them, as the blending doubles.
in vec2 uv;

out vec4 result;

void main()
{
    result = vec4(tone(uv) * 0.5, 1.0);
}
