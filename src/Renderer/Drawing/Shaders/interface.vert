layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 lookAndPage;
layout(location = 4) in vec4 clip;
uniform vec2 toScreen;
out vec2 at;
out vec2 from;
out vec4 tint;
flat out vec2 kind;
flat out vec4 visible;

void main() {
    at = position;
    from = uv;
    tint = vec4(color.rgb * color.a, color.a);
    kind = lookAndPage;
    visible = clip;
    gl_Position = vec4(position * toScreen, 0.0, 1.0);
}
