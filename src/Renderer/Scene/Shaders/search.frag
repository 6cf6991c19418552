// Finds the height at which the ray of a block hits the land. The image has the height of each point as its alpha.
// The ray descends from the maximum height in steps, until it reaches a point that is as high.
in vec4 ray;
out vec4 finalColor;

uniform sampler2D picture;
uniform vec4 stride[6];

void main()
{
    float step = stride[4].z, height = 1.0 - 0.5 * step, found;
    do
    {
        vec3 p = ray.xyz + stride[3].xyz * (ray.w / (stride[4].x + stride[4].y * height));
        found = texelFetch(picture, ivec2(p.xy / p.z), 0).a;
        height -= step;
    } while (found < height + 0.5 * step);
    // A much higher point hides the point that is needed, so the previous one replaces it.
    finalColor = vec4(found > height + 2.5 * step ? height + 2.0 * step : found);
}
