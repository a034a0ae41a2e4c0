#version 330

// As screen.vert, with the place on the ground.
uniform mat4 toGround;

out vec2 uv;
out vec3 ground;

void main()
{
    uv = vec2(gl_VertexID % 2, gl_VertexID / 2) * 2.0;
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
    ground = (toGround * vec4(gl_Position.xy, 1.0, 0.0)).xyz;
}
