// The colour of a lit surface, for each pixel or each vertex.
uniform vec4 look[LOOK];
#define lookTint look[0]
#define lookFlash look[1]
#define lookFade look[2]

// N is the normal, mark contains shine and glow, dark is the share in shadow. Shiny ground such as water is darkened less.
vec3 lighted(vec3 base, vec3 N, vec3 world, vec2 mark, float dark)
{
    vec3 V = normalize(-world);
    float d = dot(N, keyDirection.xyz) * 0.5 + 0.5;
    float lit = smoothstep(ramp.x - ramp.y, ramp.x + ramp.y, d);
#ifdef GROUND
    lit *= 1.0 - dark * (1.0 - mark.x);
#endif
    vec3 light = mix(mix(deepColor.rgb, shadeColor.rgb, smoothstep(0.12, 0.42, d)), keyColor.rgb, lit);
    light += skyColor.rgb * max(N.y, 0.0) * 0.5 + bounceColor.rgb * max(-N.y, 0.0);
#ifdef FLASH
    {
        vec3 f = flash.xyz - world;
        float r = length(f) + 1e-4;
        light += flashColor.rgb * pow(clamp(1.0 - r / flash.w, 0.0, 1.0), 1.5) * (dot(N, f / r) * 0.5 + 0.5);
    }
#endif
    vec3 c = base * light;

#ifndef GROUND
    float h = max(dot(N, normalize(keyDirection.xyz + V)), 0.0);
    c += mark.x * (smoothstep(0.93, 0.96, h) * 0.42 + smoothstep(0.6, 0.93, h) * 0.14) * mix(vec3(1.0), base, 0.4) * (lit * 0.7 + 0.3);
    float edge = 1.0 - max(dot(N, V), 0.0);
    c += rimColor.rgb * smoothstep(0.58, 0.82, edge) * (0.35 + 0.65 * max(N.y * 0.6 + 0.4, 0.0)) * rimColor.w * (1.0 - mark.y);
#endif
    // Shadows are more saturated.
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.0 + 0.28 * (1.0 - lit));
    c = mix(c, base * 1.12, mark.y);
#ifndef GROUND
    c = mix(c, lookFlash.rgb, lookFlash.a * (0.35 + 0.65 * edge));
#endif
    return withFog(c, world);
}
