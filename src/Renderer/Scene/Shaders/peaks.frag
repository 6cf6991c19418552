// The maximum alpha in a square of the image. stride contains the distance between squares, the offset and the side, in pixels.
out vec4 finalColor;

uniform sampler2D picture;
uniform vec4 stride;

void main()
{
    ivec2 first = ivec2(gl_FragCoord.xy) * int(stride.x) - int(stride.y), last = textureSize(picture, 0) - 1;
    float most = 0.0;
    for (int y = 0; y < int(stride.z); y++)
        for (int x = 0; x < int(stride.z); x++) most = max(most, texelFetch(picture, clamp(first + ivec2(x, y), ivec2(0), last), 0).a);
    finalColor = vec4(most);
}
