// For a whole square of the view: the number of steps that a ray can descend before it may hit something.
in vec3 ground, lean, bend;
out vec4 finalColor;

uniform sampler2D picture;
uniform vec4 stride[7];

#define at(height) (ground + (height) * (lean + (height) * bend))

void main()
{
    vec2 size = stride[6].zw;
    float step = stride[4].z, height = 1.0 - 0.5 * step, steps = 0.0;
    while (texelFetch(picture, ivec2(at(height).xy * size), 0).a < height - 0.5 * step)
    {
        height -= step;
        steps++;
    }
    finalColor = vec4(steps / 255.0);
}
