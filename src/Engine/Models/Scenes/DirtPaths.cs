namespace Engine;

/// <summary>Dirt paths, flat enough to be below everything that players place.</summary>
public static class DirtPaths
{
    const float EdgeHeight = 0.005f, TrackHeight = 0.01f, FringeScale = 1.22f;
    const int Corners = 22;

    public static Material Material { get; } = new("Wox/scene/ground");

    /// <param name="ways">For each path: half its width, then x and z of its points.</param>
    /// <param name="middle">The centre of the round area where the paths meet.</param>
    public static Mesh Build(string name, IEnumerable<float[]> ways, Vector2 middle, float radius)
    {
        var palette = ArtBook.Shared.Palette("world");
        var earth = Color.Mix(palette["path"], palette["worn"], 0.5f);
        var fringe = Color.Mix(earth, palette["grass"], 0.55f);
        var (builder, dice) = (new MeshBuilder(), new Dice(1, 5));
        foreach (var path in ways)
        {
            var edges = new PathStrip(path, ref dice);
            edges.AddTo(builder, EdgeHeight, FringeScale, fringe);
            edges.AddTo(builder, TrackHeight, 1, earth);
            AddRound(new Vector2(path[^2], path[^1]), path[0], path[0] * (FringeScale - 1));
        }
        AddRound(middle, radius, radius * 0.1f);
        builder.SortHighestFirst();
        return builder.ToMesh(name);

        void AddRound(Vector2 center, float reach, float border)
        {
            var (inner, outer) = (new Vector2[Corners], new Vector2[Corners]);
            for (var i = 0; i < Corners; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Corners);
                var outwards = new Vector2(sin, cos);
                var far = reach * dice.Within(0.93f, 1.07f);
                (inner[i], outer[i]) = (center + outwards * far, center + outwards * (far + border));
            }
            builder.AddFan(EdgeHeight, fringe, center, outer);
            builder.AddFan(TrackHeight, earth, center, inner);
        }
    }

    public static IEnumerable<Vector2> Steps(float[] path) => PathStrip.Steps(path);
}
