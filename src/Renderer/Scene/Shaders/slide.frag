// Reprojects an image that was drawn from another camera position, with the height of each point as its
// alpha. A ray descends from the maximum height in steps, until it reaches a point that is as high.
in vec3 ground, lean, bend;
out vec4 finalColor;

uniform sampler2D picture;
uniform sampler2D start;
uniform vec4 stride[7];

// Points with a larger difference in height belong to another object.
#define OTHER 0.1
#define at(height) (ground + (height) * (lean + (height) * bend))

void main()
{
    vec2 size = vec2(textureSize(picture, 0));
    float step = stride[4].z, height = 1.0 - step * (0.5 + 255.0 * texelFetch(start, ivec2(gl_FragCoord.xy * stride[6].xy), 0).r);
    vec4 found = vec4(0.0), beside;
    do
    {
        beside = found;
        found = texelFetch(picture, ivec2(at(height).xy * size), 0);
        height -= step;
    } while (found.a < height + 0.5 * step);
    // A much higher point hides the point that is needed, so the previous one replaces it.
    if (found.a > height + 2.5 * step) found = beside;
    vec3 there = at(found.a);
    vec4 fine = texture(picture, there.xy);
    finalColor = vec4(abs(fine.a - found.a) < OTHER ? fine.rgb : found.rgb, 1.0);
    gl_FragDepth = there.z;
}
