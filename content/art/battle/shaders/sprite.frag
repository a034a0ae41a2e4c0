#version 330

// A unit from the sprite cache; effect: share of white, light on its edges.
in vec2 uv;
in vec4 tint; // laid over the figure as strongly as its alpha says
in vec4 effect;

uniform sampler2D texture0;

out vec4 result;

void main()
{
    vec4 sprite = texture(texture0, uv);
    sprite.rgb = mix(sprite.rgb, tint.rgb * sprite.a, tint.a);
    float line = 1.0 - smoothstep(0.1, 0.4, dot(sprite.rgb, vec3(0.3, 0.59, 0.11))); // the ink line lights up most
    sprite.rgb = mix(sprite.rgb, vec3(sprite.a), (0.3 + 0.6 * line) * effect.g);
    result = vec4(mix(sprite.rgb, vec3(1.0, 0.98, 0.94) * sprite.a, effect.r), sprite.a);
}
