#version 330

// Flat pictures, placed in pixels from the upper left corner.
in vec2 vertexPosition;
in vec2 vertexTexCoord;
in vec4 vertexColor;
in vec4 vertexTexCoord2;

uniform vec2 canvas; // width and height

out vec2 uv;
out vec4 tint;
out vec4 effect;

void main()
{
    uv = vertexTexCoord;
    tint = vertexColor;
    effect = vertexTexCoord2;
    gl_Position = vec4(vertexPosition / canvas * vec2(2.0, -2.0) + vec2(-1.0, 1.0), 0.0, 1.0);
}
