// One triangle that covers the whole image.
out vec2 at;

void main()
{
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
#ifdef FAR
    // Behind everything else.
    gl_Position = vec4(at * 2.0 - 1.0, 1.0, 1.0);
#else
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
#endif
}
