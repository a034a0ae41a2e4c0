#version 330

// Its alpha tells that this is neither ground nor water.
in vec2 uv;

uniform sampler2D texture0;
uniform float spread; // how many times wider than its painting the picture is
uniform float beside; // so much of it goes on beside it, mirrored again and again; 2 is all

out vec4 result;

void main()
{
    float fromMiddle = (uv.x * 2.0 - 1.0) * spread;
    float beyond = max(abs(fromMiddle) - 1.0, 0.0);
    float place = min(abs(fromMiddle), 1.0) - abs(mod(beyond + beside, 2.0 * beside) - beside);
    result = vec4(texture(texture0, vec2(0.5 + 0.5 * sign(fromMiddle) * place, 1.0 - uv.y)).rgb, 0.6);
}
