in vec2 texel;
in vec3 tint;
out vec4 finalColor;
uniform sampler2D picture;

void main()
{
    vec3 light = tint * texture(picture, texel).rgb;
    finalColor = vec4(light, max(light.r, max(light.g, light.b)));
}
