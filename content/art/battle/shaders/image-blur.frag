#version 330

// m_Parameter: how far to the right and up, in pixels.
in vec2 uv;

uniform sampler2D texture0;
uniform vec4 m_Parameter;

out vec4 result;

void main()
{
    vec2 pixel = m_Parameter.xy / textureSize(texture0, 0);
    vec3 colour = vec3(0.0);
    for (int y = -2; y <= 2; y++)
        for (int x = -2; x <= 2; x++)
            colour += texture(texture0, uv + vec2(x, y) * pixel).rgb;
    result = vec4(colour / 25.0, 1.0);
}
