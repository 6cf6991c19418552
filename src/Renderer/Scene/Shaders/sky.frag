in vec2 at;
out vec4 finalColor;

void main()
{
    vec3 low = mix(skyBottom.rgb, skyMiddle.rgb, clamp(at.y / skyMiddle.w, 0.0, 1.0));
    finalColor = vec4(mix(low, skyTop.rgb, clamp((at.y - skyMiddle.w) / (1.0 - skyMiddle.w), 0.0, 1.0)), 1.0);
}
