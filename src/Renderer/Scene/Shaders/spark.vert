layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 texel;
out vec4 tint;

void main()
{
    vec3 p = position - eye.xyz;
    texel = uv;
    tint = color;
    gl_Position = clipX * p.x + clipY * p.y + clipZ * p.z + clipW;
}
