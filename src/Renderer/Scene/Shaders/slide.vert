// A grid over the view. Each vertex calculates where the other image shows this point: for the lowest height,
// and as a quadratic function of the height. Between vertices, the interpolated result is accurate enough.
out vec3 ground, lean, bend;

uniform vec4 stride[7];

// The position in the other image, and the depth, of the ray's point at a height.
vec3 seen(vec3 ray, float down, float height)
{
    float distance = down / height; // the inverse of the distance
    vec3 p = ray + stride[3].xyz * distance;
    return vec3(p.xy / p.z, stride[5].x + stride[5].y * distance);
}

void main()
{
    const int corners[6] = int[](0, 1, 2, 2, 1, 3);
    ivec2 net = ivec2(stride[5].zw);
    int cell = gl_VertexID / 6, corner = corners[gl_VertexID % 6];
    vec2 at = vec2(cell % net.x + (corner & 1), cell / net.x + (corner >> 1)) / vec2(net);
    vec3 ray = stride[0].xyz + at.x * stride[1].xyz + at.y * stride[2].xyz;
    float down = stride[0].w + at.x * stride[1].w + at.y * stride[2].w;
    ground = seen(ray, down, stride[4].x);
    vec3 middle = seen(ray, down, (stride[4].x + stride[4].y) * 0.5) - ground, top = seen(ray, down, stride[4].y) - ground;
    lean = middle * 4.0 - top;
    bend = (top - middle * 2.0) * 2.0;
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
