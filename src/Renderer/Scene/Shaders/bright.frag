// Keeps the parts that are brighter than the threshold.
in vec2 at;
out vec4 finalColor;
uniform sampler2D picture;

void main()
{
    vec3 c = texture(picture, at).rgb;
    float top = max(c.r, max(c.g, c.b));
    finalColor = vec4(c * smoothstep(bloom.x, 1.0, top), 1.0);
}
