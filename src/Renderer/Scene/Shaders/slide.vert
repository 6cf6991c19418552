// A ray for each pixel of the view, from the camera down to the land.
out vec4 ray;

uniform vec4 stride[6];

void main()
{
    vec2 at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    ray = stride[0] + at.x * stride[1] + at.y * stride[2];
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
