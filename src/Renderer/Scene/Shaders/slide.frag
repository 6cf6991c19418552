// Shows an image that was drawn from another camera position. Each block of pixels is copied from where the image shows its height.
in vec4 ray;
out vec4 finalColor;

uniform sampler2D picture;
uniform sampler2D blocks;
uniform vec4 stride[6];

// The inverse of the distance at which the ray reaches a height.
#define near(height) (ray.w / (stride[4].x + stride[4].y * (height)))

void main()
{
    vec3 p = ray.xyz + stride[3].xyz * near(texelFetch(blocks, ivec2(gl_FragCoord.xy * stride[5].zw), 0).r);
    vec4 found = texelFetch(picture, ivec2(p.xy / p.z), 0);
    finalColor = vec4(found.rgb, 1.0);
    gl_FragDepth = stride[5].x + stride[5].y * near(found.a);
}
