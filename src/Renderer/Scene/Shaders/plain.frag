in vec3 world, facing;
in vec4 tint;
in vec2 texel, mark;
out vec4 finalColor;

uniform vec4 look[LOOK];
uniform sampler2D picture;

void main()
{
    vec4 paint = mix(tint, vec4(1.0), look[2].z) * look[0] * texture(picture, texel);
    if (paint.a <= look[2].y) discard;
    finalColor = vec4(paint.rgb, paint.a * look[2].x);
}
