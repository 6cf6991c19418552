#ifdef CORNERS
out vec4 tint;
#else
out vec3 world, facing;
out vec4 tint;
out vec2 texel, mark;
#endif

void main()
{
    mat3x4 m = pose();
#ifdef CORNERS
    vec3 world = placed(m);
#ifdef PLAIN
    vec4 paint = mix(color, vec4(1.0), lookFade.z) * lookTint;
    tint = vec4(paint.rgb, paint.a * lookFade.x);
#else
    vec4 paint = color * lookTint;
    tint = vec4(lighted(paint.rgb, normalize(vec4(normal, 0.0) * m), world, marks.yx, 0.0), heights.y > 0.0 ? (world.y - heights.x) * heights.y : paint.a * lookFade.x);
#endif
#else
    world = placed(m);
    facing = vec4(normal, 0.0) * m;
    tint = color;
    texel = uv;
    mark = marks.yx;
#endif
    gl_Position = toScreen(world);
}
