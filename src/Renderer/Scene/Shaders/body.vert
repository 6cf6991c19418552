out vec3 world, facing;
out vec4 tint;
out vec2 texel, mark;

void main()
{
    mat3x4 m = pose();
    world = placed(m);
    facing = vec4(normal, 0.0) * m;
    tint = color;
    texel = uv;
    mark = marks.yx;
    gl_Position = toScreen(world);
}
