// Copies an image, and optionally fades it, flips it or turns it grey.
in vec2 at;
out vec4 finalColor;
uniform sampler2D picture;
uniform vec4 stride;

void main()
{
    vec4 c = texture(picture, vec2(at.x, stride.z > 0.0 ? 1.0 - at.y : at.y));
    finalColor = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), stride.w), c.a) * (1.0 - stride.x);
}
