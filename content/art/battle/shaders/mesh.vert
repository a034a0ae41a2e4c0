#version 330

in vec3 vertexPosition;
in vec3 vertexNormal;
in vec2 vertexTexCoord;
in vec4 vertexColor;

uniform mat4 place;
uniform mat4 viewProjection;
uniform vec4 part; // scale and offset of the texture

out vec2 uv;
out vec3 normal;
out vec4 paint;

void main()
{
    uv = vertexTexCoord * part.xy + part.zw;
    normal = mat3(place) * vertexNormal;
    paint = vertexColor;
    gl_Position = viewProjection * place * vec4(vertexPosition, 1.0);
}
