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
    if (effect.g > 0.0)
    {
        vec2 pixel = 2.5 / vec2(textureSize(texture0, 0));
        float inside = min(min(texture(texture0, uv + vec2(pixel.x, 0.0)).a, texture(texture0, uv - vec2(pixel.x, 0.0)).a),
            min(texture(texture0, uv + vec2(0.0, pixel.y)).a, texture(texture0, uv - vec2(0.0, pixel.y)).a));
        sprite.rgb += (0.25 + 0.75 * (1.0 - inside)) * effect.g * sprite.a * (vec3(1.0) - sprite.rgb);
    }
    result = vec4(mix(sprite.rgb, vec3(1.0, 0.98, 0.94) * sprite.a, effect.r), sprite.a);
}
