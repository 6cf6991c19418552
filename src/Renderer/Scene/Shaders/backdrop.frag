// Lays down a picture that was drawn before, and how far everything in it is.
out vec4 finalColor;
uniform sampler2D picture, distances;

void main()
{
    ivec2 place = ivec2(gl_FragCoord.xy);
    finalColor = texelFetch(picture, place, 0);
    gl_FragDepth = texelFetch(distances, place, 0).r;
}
