in vec2 texel;
in vec4 tint;
out vec4 finalColor;
uniform sampler2D picture;

void main()
{
    finalColor = tint * texture(picture, texel);
}
