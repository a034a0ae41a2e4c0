#version 330

// Its alpha tells that this is neither ground nor water.
in vec2 uv;

uniform sampler2D texture0;

out vec4 result;

void main()
{
    result = vec4(texture(texture0, vec2(uv.x, 1.0 - uv.y)).rgb, 0.6);
}
