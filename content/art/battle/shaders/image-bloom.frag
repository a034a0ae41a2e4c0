#version 330

// Light around what is brighter than a threshold. m_Parameter: reach, -, threshold, intensity.
in vec2 uv;

uniform sampler2D texture0;
uniform vec4 m_Parameter;

out vec4 result;

void main()
{
    vec3 scene = texture(texture0, uv).rgb, light = vec3(0.0);
    vec2 pixel = max(m_Parameter.x, 1.0) / textureSize(texture0, 0);
    for (int i = 0; i < 12; i++)
    {
        float angle = i * 2.4, reach = 2.0 + i * 1.6;
        light += max(texture(texture0, uv + vec2(cos(angle), sin(angle)) * reach * pixel).rgb - m_Parameter.z, 0.0);
    }
    light *= m_Parameter.w / 12.0;
    result = vec4(scene + light - scene * light, 1.0);
}
