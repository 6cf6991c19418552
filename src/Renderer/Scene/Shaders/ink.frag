in vec3 world, tint;
out vec4 finalColor;

void main()
{
    finalColor = vec4(withFog(mix(tint * tint * 0.42, vec3(0.17, 0.10, 0.22), 0.55), world), 1.0);
}
