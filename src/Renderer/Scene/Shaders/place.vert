// Positions a vertex in the world, relative to the camera.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec3 hull;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec4 color;
layout(location = 5) in vec4 marks;  // glow, shine, ink, first bone
layout(location = 6) in vec2 second; // second bone, weight of the first

#ifdef SKIN
uniform vec4 bones[BONES * 3];
uniform vec4 figure;
#define ground figure.x

mat3x4 pose()
{
    int a = int(marks.w * 255.0 + 0.5) * 3, b = int(second.x * 255.0 + 0.5) * 3;
    mat3x4 first = mat3x4(bones[a], bones[a + 1], bones[a + 2]);
    return first * second.y + mat3x4(bones[b], bones[b + 1], bones[b + 2]) * (1.0 - second.y);
}
#else
layout(location = 7) in vec4 rowX;
layout(location = 8) in vec4 rowY;
layout(location = 9) in vec4 rowZ;
layout(location = 10) in vec4 figure;
#define ground figure.x

mat3x4 pose()
{
    return mat3x4(rowX, rowY, rowZ);
}
#endif

// A vertex's position in the world. Plants bend in the wind with a delay that
// depends on their position. Meshes without bones store the strength in second.x.
vec3 placed(mat3x4 m)
{
    vec3 p = vec4(position, 1.0) * m;
#ifndef SKIN
    p += wind.xyz * second.x * (0.4 + sin(wind.w * 1.7 - dot(p.xz + eye.xz, vec2(0.55, 0.35))));
#endif
    return p;
}

vec4 toScreen(vec3 p)
{
    return clipX * p.x + clipY * p.y + clipZ * p.z + clipW;
}
