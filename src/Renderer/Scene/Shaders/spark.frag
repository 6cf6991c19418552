in vec2 texel;
in vec3 tint;
out vec4 finalColor;
uniform sampler2D picture;

void main()
{
    finalColor = vec4(tint * texture(picture, texel).rgb, 1.0);
}
