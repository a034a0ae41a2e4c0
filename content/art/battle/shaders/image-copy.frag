#version 330

in vec2 uv;

uniform sampler2D texture0;

out vec4 result;

void main()
{
    result = vec4(texture(texture0, uv).rgb, 1.0);
}
