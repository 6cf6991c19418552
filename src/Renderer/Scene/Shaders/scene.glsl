// Shared by every program of the scene. The uniforms of a view are declared above this file.

vec3 withFog(vec3 c, vec3 p)
{
    return mix(c, fogColor.rgb, clamp((length(p) - fog.x) / (fog.y - fog.x), 0.0, 1.0) * fog.z);
}
