in vec2 at;
out vec4 finalColor;
uniform sampler2D picture;
uniform vec4 stride;

void main()
{
    vec3 sum = texture(picture, at).rgb * 0.25;
    for (int i = 1; i <= 3; i++)
    {
        float weight = 0.20 - 0.045 * float(i);
        sum += (texture(picture, at + stride.xy * float(i)).rgb + texture(picture, at - stride.xy * float(i)).rgb) * weight;
    }
    finalColor = vec4(sum / 0.91, 1.0);
}
