void main()
{
    vec3 p = vec4(position, 1.0) * pose();
    p -= keyDirection.xyz * max(p.y - ground, 0.0) / keyDirection.y;
    gl_Position = toScreen(p);
}
