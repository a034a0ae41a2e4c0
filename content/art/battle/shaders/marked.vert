#version 330

// As quads.vert, with the place on the ground.
in vec2 vertexPosition;

uniform vec2 canvas;
uniform mat4 toGround;

out vec3 ground;

void main()
{
    gl_Position = vec4(vertexPosition / canvas * vec2(2.0, -2.0) + vec2(-1.0, 1.0), 0.0, 1.0);
    ground = (toGround * vec4(gl_Position.xy, 1.0, 0.0)).xyz;
}
