#version 330

in vec2 uv;
in vec3 normal;
in vec4 paint;

uniform sampler2D texture0;
uniform vec4 tint;
uniform vec3 toLight;
uniform vec4 light;
uniform float adds;

out vec4 result;

void main()
{
    vec4 colour = texture(texture0, uv) * vec4(paint.rgb * paint.a, paint.a) * vec4(tint.rgb * tint.a, tint.a);
    if (dot(normal, normal) > 0.0) // meshes without normals light themselves
        colour.rgb *= mix(vec3(0.60, 0.55, 0.74), light.rgb, smoothstep(-0.06, 0.10, dot(normalize(normal), toLight)));
    result = vec4(colour.rgb, colour.a * (1.0 - adds));
}
