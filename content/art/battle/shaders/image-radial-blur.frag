#version 330

// Smears the image away from a point; a higher pass takes more samples.
in vec2 uv;

uniform sampler2D texture0;
uniform vec4 m_Amount;
uniform vec4 m_Center;
uniform float pass;

out vec4 result;

void main()
{
    int samples = 6 + int(pass) * 6;
    vec2 way = (uv - m_Center.xy) * m_Amount.x;
    vec3 colour = vec3(0.0);
    for (int i = 0; i < samples; i++)
        colour += texture(texture0, uv - way * i / samples).rgb;
    result = vec4(colour / samples, 1.0);
}
