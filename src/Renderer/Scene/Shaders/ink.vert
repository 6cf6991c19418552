out vec3 world, tint;

void main()
{
    mat3x4 m = pose();
    world = vec4(position, 1.0) * m;
    tint = color.rgb;
    vec4 p = toScreen(world);
    vec3 out3 = vec4(hull, 0.0) * m;
    vec2 wide = vec2(screen.x / screen.y, 1.0);
    vec2 n = (clipX * out3.x + clipY * out3.y + clipZ * out3.z).xy * wide;
    float l = length(n);
    if (l > 1e-5) p.xy += n / l / wide * screen.z * 2.0 / 750.0 * p.w * marks.z * min(1.0, l * 3.0);
    // The outline is this far behind the body, so that it shows around figures but not around every detail, such as hair.
    const float behind = 0.18;
    if (clipZ.w != 0.0) p.z = p.w + (p.z - p.w) * p.w / (p.w + behind);
    else p.z += 0.0006;
    gl_Position = p;
}
