void main()
{
    vec3 p = placed(pose());
    p -= keyDirection.xyz * max(p.y - ground, 0.0) / keyDirection.y;
    gl_Position = toScreen(p);
}
