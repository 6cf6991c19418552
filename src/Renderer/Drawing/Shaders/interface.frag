in vec2 at;
in vec2 from;
in vec4 tint;
flat in vec2 kind; // 1: greyscale, 2: the shape alone; and the page
flat in vec4 visible;
uniform sampler2D page0;
#if PAGES > 1
uniform sampler2D page1;
#endif
#if PAGES > 2
uniform sampler2D page2, page3;
#endif
#if PAGES > 4
uniform sampler2D page4, page5, page6, page7;
#endif
out vec4 result;

// The images have no mipmaps, so they can be sampled in any branch. Without a graphics card all branches are executed for each pixel.
vec4 read(int page) {
#if PAGES > 1
    if (page == 1) return textureLod(page1, from, 0.0);
#endif
#if PAGES > 2
    if (page == 2) return textureLod(page2, from, 0.0);
    if (page == 3) return textureLod(page3, from, 0.0);
#endif
#if PAGES > 4
    if (page == 4) return textureLod(page4, from, 0.0);
    if (page == 5) return textureLod(page5, from, 0.0);
    if (page == 6) return textureLod(page6, from, 0.0);
    if (page == 7) return textureLod(page7, from, 0.0);
#endif
    return textureLod(page0, from, 0.0);
}

void main() {
    if (at.x < visible.x || at.y < visible.y || at.x > visible.z || at.y > visible.w) discard;
    vec4 picture = read(int(kind.y + 0.5));
    if (kind.x > 1.5) {
        result = tint * picture.a;
        return;
    }
    vec4 color = picture * tint;
    float grey = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    result = vec4(mix(color.rgb, vec3(grey) * 0.85, kind.x), color.a);
}
