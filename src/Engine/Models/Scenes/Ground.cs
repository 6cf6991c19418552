namespace Engine;

/// <summary>Builds flat ground: floors, paths, arenas and ponds.</summary>
public sealed class Ground(IReadOnlyDictionary<string, Color> palette, int seed)
{
    const float PlazaStretch = 1.32f;
    /// <summary>
    /// How far above the ground grass patches are drawn. The distance is so small that everything else on the grass covers the patches.
    /// </summary>
    const float PatchHeight = 0.003f;
    /// <summary>The maximum distance from a patch's centre to its irregular edge, as a multiple of the patch's nominal radius.</summary>
    const float MaxPatchExtent = 1.45f;
    /// <summary>
    /// The shine of water. Shine weakens the shadows on a surface. At full strength, shadows would make the water look like blue paint.
    /// </summary>
    const byte WaterShine = 165;

    /// <summary>
    /// The rings of slabs that form an arena floor, from the centre outwards. Each has an inner radius and a number of slabs. The last entry only
    /// marks the outer edge.
    /// </summary>
    static readonly (float Radius, int Slabs)[] rings = [(0, 1), (1.1f, 8), (2.3f, 14), (3.6f, 20), (5, 26), (6.3f, 0)];
    static readonly (float Scale, Color Color)[] water =
        [(1.16f, Color.Parse("e3cd96")), (1, Color.Parse("8fe0e4")), (0.93f, Color.Parse("56bccb")), (0.6f, Color.Parse("3fa3bf"))];

    readonly MeshBuilder builder = new();
    Dice dice = new(seed, 7);

    /// <summary>
    /// The ground's material. The ground is drawn after dirt paths and other layers that cover it, so that hidden pixels are not painted.
    /// </summary>
    public static Material Material { get; } = new("Wox/scene/ground") { Queue = 2001 };

    public void AddScene(SceneRecipe scene)
    {
        if (scene.Floor.Length == 4) AddFloor(scene);
        if (scene.Patches.Length == 7) AddPatches(scene);
        foreach (var path in scene.Paths) AddPath(path[0], path[1], path[2], path[3]);
        if (scene.Plaza is { } plaza) AddPlaza(plaza);
        builder.Shine = WaterShine;
        foreach (var pool in scene.Pools) AddPool(pool[0], pool[1], pool[2], pool[3]);
        foreach (var stream in scene.Streams) AddStream(stream);
        builder.Shine = 0;
        foreach (var road in scene.Roads) AddRoad(road);
    }

    /// <summary>Creates the mesh. The highest triangles come first, so that the GPU can skip the ground that they hide.</summary>
    public Mesh ToMesh(string name)
    {
        builder.SortHighestFirst();
        return builder.ToMesh(name);
    }

    void AddFloor(SceneRecipe scene)
    {
        var x0 = scene.Floor[0];
        var z0 = scene.Floor[1];
        var width = (int)scene.Floor[2];
        var depth = (int)scene.Floor[3];
        var first = -1;
        for (var z = 0; z <= depth; z++)
        {
            for (var x = 0; x <= width; x++)
            {
                var position = new Vector2(x0 + x, z0 + z);
                var point = builder.AddPoint(new Vector3(position.X, 0, position.Y), ColorAt(position, scene));
                if (first < 0) first = point;
                if (x == 0 || z == 0) continue;
                var (near, far) = (point - width - 1, point);
                builder.AddTriangle(near - 1, far - 1, far);
                builder.AddTriangle(near - 1, far, near);
            }
        }
    }

    void AddPatches(SceneRecipe scene)
    {
        var area = scene.Patches;
        var own = new Dice(seed, 9);
        var made = new List<(Vector2 Middle, float Radius)>();
        for (var i = 0; i < area[4]; i++)
        {
            var middle = new Vector2(own.Within(area[0], area[0] + area[2]), own.Within(area[1], area[1] + area[3]));
            var radius = own.Within(area[5], area[6]);
            // Skips a patch that would overlap another one. Since all patches are at the same height, the overlap would flicker.
            if (made.Exists(other => Vector2.Distance(other.Middle, middle) < (other.Radius + radius) * MaxPatchExtent)) continue;
            made.Add((middle, radius));
            AddPatch(scene, middle, radius, ref own);
        }
    }

    void AddPatch(SceneRecipe scene, Vector2 middle, float radius, ref Dice dice)
    {
        var tone = dice.Next() < 0.5f ? dice.Within(-0.14f, -0.06f) : dice.Within(0.06f, 0.14f);
        var corners = 9 + (int)(radius * 3);
        var center = Corner(middle);
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + dice.Within(-0.3f, 0.3f)) / corners);
            Corner(middle + new Vector2(sin * 1.25f, cos) * radius * (i % 2 == 0 ? dice.Within(0.85f, 1.15f) : dice.Within(0.65f, 1)));
        }
        for (var i = 0; i < corners; i++) builder.AddTriangle(center, center + 1 + i, center + 1 + (i + 1) % corners);

        int Corner(Vector2 at) => builder.AddPoint(new Vector3(at.X, PatchHeight, at.Y), Tint.Tone(ColorAt(at, scene), tone));
    }

    Color ColorAt(Vector2 at, SceneRecipe scene)
    {
        var n = 0.7f * Noise.At(at.X / 4, at.Y / 4, seed) + 0.3f * Noise.At(at.X / 1.3f, at.Y / 1.3f, seed + 1);
        var color = n < 0.5f ? Color.Mix(palette["grass3"], palette["grass"], n * 2) : Color.Mix(palette["grass"], palette["grass2"], n * 2 - 1);
        if (scene.Glade is [var x, var z, var light, var deep])
        {
            var far = Vector2.Distance(at, new Vector2(x, z)) + (n - 0.5f) * 8;
            color = Color.Mix(color, palette["woodland"], Math.Clamp((far - light) / (deep - light), 0, 1));
        }
        if (scene.Gloom is { } gloom)
        {
            var share = Math.Clamp((at.X + (n - 0.5f) * 6 - gloom.X) / (gloom.Y - gloom.X), 0, 1);
            color = Color.Mix(color, Tint.Tone(palette["gloomland"], (n - 0.5f) * 0.3f), share);
        }
        if (scene.Trodden is [var midX, var midZ, var reach])
        {
            var distance = ((at - new Vector2(midX, midZ)) / new Vector2(PlazaStretch, 1)).Length() + (n - 0.5f) * 3;
            color = Color.Mix(color, palette["worn"], 0.85f * Math.Clamp((reach - distance) / 1.6f, 0, 1));
        }
        return Color.Mix(color, palette["worn"], Wear(at, scene));
    }

    /// <summary>Returns how worn the grass is near paths and the arena, from 0 to 1.</summary>
    static float Wear(Vector2 at, SceneRecipe scene)
    {
        var wear = 0f;
        foreach (var path in scene.Paths)
        {
            if (at.X >= path[0] - 1 && at.X <= path[0] + path[2] + 1 && at.Y >= path[1] - 1 && at.Y <= path[1] + path[3] + 1) wear = 0.3f;
        }
        if (scene.Plaza is not { } plaza) return wear;
        var distance = ((at - plaza) / new Vector2(PlazaStretch, 1)).Length();
        return MathF.Max(wear, Math.Clamp(rings[^1].Radius + 1.2f - distance, 0, 1));
    }

    void AddPath(int x0, int z0, int width, int depth)
    {
        var bed = Tint.Tone(Color.Mix(palette["soil"], palette["path"], 0.55f), -0.12f);
        AddRectangle(0.02f, bed, x0 - 0.04f, z0 - 0.04f, x0 + width + 0.04f, z0 + depth + 0.04f);
        for (var x = x0; x < x0 + width; x++)
        {
            for (var z = z0; z < z0 + depth; z++) AddStones(x, z);
        }
    }

    void AddStones(int x, int z)
    {
        var middle = dice.Within(0.36f, 0.64f);
        var low = dice.Within(0.36f, 0.64f);
        var high = dice.Within(0.36f, 0.64f);
        AddStone(x, z, x + middle, z + low);
        AddStone(x, z + low, x + middle, z + 1);
        AddStone(x + middle, z, x + 1, z + high);
        AddStone(x + middle, z + high, x + 1, z + 1);
    }

    void AddStone(float x0, float z0, float x1, float z1)
    {
        var gap = dice.Within(0.035f, 0.085f) / 2 + 0.01f;
        var color = Tint.Tone(palette["path"], dice.Within(-0.14f, 0.16f));
        AddRectangle(0.032f, color, x0 + gap, z0 + gap, x1 - gap, z1 - gap);
    }

    void AddRectangle(float height, Color color, float x0, float z0, float x1, float z1) =>
        builder.AddPolygon(height, color, new Vector2(x0, z0), new Vector2(x0, z1), new Vector2(x1, z1), new Vector2(x1, z0));

    void AddPlaza(Vector2 middle)
    {
        for (var ring = 0; ring + 1 < rings.Length; ring++)
        {
            var (radius, slabs) = rings[ring];
            var turn = dice.Next() * MathF.Tau;
            for (var i = 0; i < slabs; i++)
            {
                var tone = dice.Within(-0.26f, 0.06f) - (ring == 2 ? 0.14f : 0);
                var isMissing = ring + 2 == rings.Length && dice.Next() < 0.3f;
                if (!isMissing)
                    AddSlab(middle, radius, rings[ring + 1].Radius, turn + MathF.Tau * i / slabs, MathF.Tau / slabs, Tint.Tone(palette["path"], tone));
            }
        }
    }

    void AddSlab(Vector2 middle, float inner, float outer, float from, float arc, Color color)
    {
        const float gap = 0.04f;
        var steps = Math.Max(3, (int)(arc * outer / 0.6f));
        if (inner <= 0)
        {
            builder.AddFan(0.02f, color, middle, [.. Enumerable.Range(0, steps).Select(i => On(outer - gap, i))]);
            return;
        }
        for (var i = 0; i < steps; i++)
            builder.AddPolygon(0.02f, color, On(inner + gap, i), On(outer - gap, i), On(outer - gap, i + 1), On(inner + gap, i + 1));

        Vector2 On(float radius, int step)
        {
            // Converts the gap to an angle, so that the gap at the sides of a slab is as wide as the gap between two rings.
            var side = inner > 0 ? gap / radius : 0;
            var (sin, cos) = MathF.SinCos(from + side + (arc - 2 * side) * step / steps);
            return middle + new Vector2(sin * radius * PlazaStretch, cos * radius);
        }
    }

    void AddPool(float x, float z, float halfWidth, float halfDepth)
    {
        const int count = 18;
        var reach = new float[count];
        for (var i = 0; i < count; i++) reach[i] = dice.Within(0.86f, 1.14f);
        var height = 0.012f;
        foreach (var (scale, color) in water)
        {
            var outline = new Vector2[count];
            for (var i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / count);
                outline[i] = new Vector2(x + sin * halfWidth * reach[i] * scale, z + cos * halfDepth * reach[i] * scale);
            }
            builder.AddFan(height, color, new Vector2(x, z), outline);
            height += 0.008f;
        }
    }

    void AddStream(float[] stream)
    {
        var height = 0.012f;
        var edges = new PathStrip(stream, ref dice);
        foreach (var (scale, color) in water)
        {
            edges.AddTo(builder, height, scale, color);
            height += 0.008f;
        }
    }

    /// <summary>
    /// Adds a dirt road with a lighter track and some flat stones. The road is slightly higher than water, so that it covers the streams that it
    /// crosses.
    /// </summary>
    void AddRoad(float[] road)
    {
        var edges = new PathStrip(road, ref dice);
        edges.AddTo(builder, 0.045f, 1.24f, Tint.Tone(Color.Mix(palette["worn"], palette["grass3"], 1 / 3f), -0.06f));
        edges.AddTo(builder, 0.052f, 1, palette["path"]);
        foreach (var step in PathStrip.Steps(road))
        {
            for (var i = 0; i < 2; i++) AddFlagstone(step, road[0]);
        }
    }

    void AddFlagstone(Vector2 step, float halfWidth)
    {
        var radius = halfWidth * dice.Within(0.1f, 0.22f);
        var middle = step + new Vector2(dice.Within(-0.7f, 0.7f), dice.Within(-0.7f, 0.7f)) * halfWidth;
        var turn = dice.Next() * MathF.Tau;
        var outline = new Vector2[6];
        for (var i = 0; i < outline.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(turn + MathF.Tau * i / outline.Length);
            outline[i] = middle + new Vector2(sin, cos) * radius;
        }
        builder.AddFan(0.058f, Tint.Tone(palette["path"], dice.Within(-0.12f, 0.1f)), middle, outline);
    }
}
