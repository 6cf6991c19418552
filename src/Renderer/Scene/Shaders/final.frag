// Smooths edges, adds the bloom, and applies the colour grading of a scene.
in vec2 at;
out vec4 finalColor;
uniform sampler2D picture, glow;

vec4 pixel(vec2 p)
{
    // The colours are premultiplied by alpha, so transparent neighbours do not affect them.
    return texture(picture, p);
}

#ifdef SMOOTH
float grey(vec4 c)
{
    return dot(c.rgb, vec3(0.3, 0.59, 0.11)) + c.a * 0.5;
}

float corner(ivec2 place, ivec2 step)
{
    return grey(texelFetch(picture, clamp(place + step, ivec2(0), ivec2(screen.xy) - 1), 0));
}

vec4 smoothed(vec2 at)
{
    vec2 px = 1.0 / screen.xy;
    ivec2 place = ivec2(at * screen.xy);
    vec4 middle = texelFetch(picture, place, 0);
    float m = grey(middle);
    float nw = corner(place, ivec2(-1, 1)), ne = corner(place, ivec2(1, 1));
    float sw = corner(place, ivec2(-1, -1)), se = corner(place, ivec2(1, -1));
    float low = min(m, min(min(nw, ne), min(sw, se))), high = max(m, max(max(nw, ne), max(sw, se)));
    // Filtered, because the image may be enlarged.
    if (high - low < 0.04) return pixel(at);

    vec2 along = vec2((nw + ne) - (sw + se), (nw + sw) - (ne + se));
    along /= min(abs(along.x), abs(along.y)) + max((nw + ne + sw + se) * 0.03, 0.008);
    along = clamp(along, -8.0, 8.0) * px;
    vec4 near = 0.5 * (pixel(at - along / 6.0) + pixel(at + along / 6.0));
    vec4 far = near * 0.5 + 0.25 * (pixel(at - along * 0.5) + pixel(at + along * 0.5));
    float f = grey(far);
    return f < low || f > high ? near : far;
}
#else
#define smoothed pixel
#endif

#ifdef GRADED
// Warm highlights, cool shadows, more contrast, and a dark vignette.
vec3 graded(vec3 c, vec2 p)
{
    float light = smoothstep(0.2, 0.8, dot(c, vec3(0.3, 0.59, 0.11)));
    c = clamp(c * mix(vec3(0.94, 0.97, 1.07), vec3(1.03, 1.0, 0.955), light), 0.0, 1.0);
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.25);
    return c * (1.0 - 0.36 * smoothstep(0.55, 1.42, length(p * 2.0 - 1.0)));
}
#else
#define graded(c, p) c
#endif

void main()
{
    // Images of the interface start with their top row.
    vec2 p = bloom.w > 0.0 ? vec2(at.x, 1.0 - at.y) : at;
    vec4 c = smoothed(p);
    c.rgb += texture(glow, p).rgb * bloom.y;
    finalColor = vec4(graded(c.rgb, p), c.a);
}
