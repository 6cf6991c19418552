#ifdef CORNERS
in vec4 tint;
out vec4 finalColor;

void main()
{
    finalColor = tint;
}
#else
in vec3 world, facing;
in vec4 tint;
in vec2 texel, mark;
out vec4 finalColor;

#ifdef PICTURE
uniform sampler2D picture;
#endif
#ifdef GROUND
uniform sampler2D shadows;
#define shadow() texture(shadows, gl_FragCoord.xy / screen.xy).r
#else
#define shadow() 0.0
#endif

void main()
{
    vec4 paint = tint * lookTint;
#ifdef PICTURE
    if (lookFade.w > 0.0) paint *= texture(picture, texel);
    if (paint.a < lookFade.y) discard;
#endif
    finalColor = vec4(lighted(paint.rgb, normalize(facing), world, mark, shadow()), paint.a * lookFade.x);
}
#endif
