#version 330

// Its alpha tells that this is neither ground nor water.
in vec2 uv;

uniform sampler2D texture0;
uniform float spread; // how many times wider than its painting the picture is

out vec4 result;

// The middle keeps its shape; only what is painted near the edges is drawn out over the rest.
const float kept = 0.8;

void main()
{
    float fromMiddle = (uv.x * 2.0 - 1.0) * spread;
    float beyond = clamp((abs(fromMiddle) - kept) / (spread - kept), 0.0, 1.0);
    float place = min(abs(fromMiddle), kept) + (1.0 - kept) * (1.0 - pow(1.0 - beyond, (spread - kept) / (1.0 - kept)));
    result = vec4(texture(texture0, vec2(0.5 + 0.5 * sign(fromMiddle) * place, 1.0 - uv.y)).rgb, 0.6);
}
