namespace Engine;

/// <summary>Flat ground of separate tiles. Code can change the texture and colour of each tile.</summary>
static class TileGround
{
    /// <param name="repeat">The number of tiles after which the texture repeats.</param>
    public static Mesh Build(string name, int width, int depth, int repeat, Color color)
    {
        var vertices = new Vertex[width * depth * 4];
        var indices = new int[width * depth * 6];
        for (var tile = 0; tile < width * depth; tile++)
        {
            var (x, z) = (tile % width, tile / width);
            for (var corner = 0; corner < 4; corner++)
            {
                // Orders the corners clockwise as seen from above.
                var (dx, dz) = (corner >> 1, corner is 1 or 2 ? 1 : 0);
                vertices[tile * 4 + corner] = new Vertex
                {
                    Position = new Vector3(x + dx - width / 2f, 0, z + dz - depth / 2f),
                    Normal = Vector3.UnitY,
                    OutlineNormal = Vector3.UnitY,
                    Uv = new Vector2(x % repeat + dx, z % repeat + dz) / repeat,
                    Color = color,
                    Weight = 255,
                };
            }
            ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++) indices[tile * 6 + i] = tile * 4 + order[i];
        }
        return new Mesh(name, vertices, indices);
    }
}
