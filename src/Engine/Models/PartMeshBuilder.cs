namespace Engine;

/// <summary>Combines parts into one mesh. Moves each part to its bone, and sets its colours and bone weights.</summary>
public sealed class PartMeshBuilder(ArtBook book, Rig rig, RigPose rest, IReadOnlyDictionary<string, Color> colors, string palette)
{
    /// <summary>
    /// The colour slots that players can change, from index 1. Index 0 stands for all other slots. Each vertex stores its index in
    /// <see cref="Vertex.Uv"/>.
    /// </summary>
    public static readonly string[] Dyes = ["", "main", "second", "trim", "hair", "gold", "metal"];

    Vertex[] vertices = [];
    int[] indices = [];
    int vertexCount, indexCount;
    readonly IReadOnlyDictionary<string, Color> shared = book.Palette(palette);

    public Mesh Build(string name, IEnumerable<string> kits)
    {
        Part[] parts = [.. kits.SelectMany(book.Kit)];
        var cut = Array.ConvertAll(parts, part => part.On(part.Base is null ? null : Array.Find(parts, p => p is BallPart && p.Id == part.Base) as BallPart));
        // Allocates the arrays at their final size. Growing lists would create several times as much garbage.
        vertices = new Vertex[Sum(static facets => facets.Corners.Length)];
        indices = new int[Sum(static facets => facets.Indices.Length)];
        (vertexCount, indexCount) = (0, 0);
        for (var i = 0; i < parts.Length; i++)
        {
            Add(parts[i], cut[i], mirrored: false);
            if (parts[i].Mirror) Add(parts[i], cut[i], mirrored: true);
        }
        return new Mesh(name, vertices, indices);

        int Sum(Func<Facets, int> count) => parts.Zip(cut, (part, facets) => count(facets) * (part.Mirror ? 2 : 1)).Sum();
    }

    void Add(Part part, Facets facets, bool mirrored)
    {
        var bone = BoneIndex(part, part.Bone ?? rig.Recipe.Root, mirrored);
        var transform = Matrix4x4.CreateScale(part.Scale) * Matrix4x4.CreateFromQuaternion(Angles.ToRotation(part.Rot)) * Matrix4x4.CreateTranslation(part.At);
        if (mirrored) transform *= Matrix4x4.CreateScale(-1, 1, 1);
        var toMesh = transform * Matrix4x4.CreateScale(rest.Scales[bone]) * rest.Matrices[bone];
        if (!Matrix4x4.Invert(toMesh, out var forNormals)) throw new ArtException($"{part.Place}: the scale must not be 0");
        forNormals = Matrix4x4.Transpose(forNormals);

        var (bottom, top) = HeightRangeOf(facets, transform);
        var color = Tint.Tone(Tint.ToVector(ColorOf(part)), part.Tone);
        var grad = part.Grad ?? book.Colors.Look.Grad;
        var first = vertexCount;
        var vertex = new Vertex
        {
            Glow = ToByte(part.Glow),
            Shine = ToByte(part.Shine ?? book.Colors.Look.Shine.GetValueOrDefault(part.Slot)),
            Ink = ToByte(part.Ink ?? part.DefaultInk),
            Bone = (byte)bone,
            Uv = new Vector2(DyeIndexOf(part.Slot), 0),
        };
        foreach (var corner in facets.Corners)
        {
            var inBone = Vector3.Transform(corner.Position, transform);
            vertex.Position = Vector3.Transform(corner.Position, toMesh);
            vertex.Normal = Vector3.Normalize(Vector3.TransformNormal(corner.Normal, forNormals));
            vertex.OutlineNormal = Vector3.Normalize(Vector3.TransformNormal(corner.OutlineNormal, forNormals));
            var height = top - bottom < 1e-5f ? 1 : (inBone.Y - bottom) / (top - bottom);
            var toned = Tint.Tone(color, float.Lerp(grad.X, grad.Y, height));
            vertex.Color = Tint.ToColor(Tint.Tone(toned, rig.ToneAt(vertex.Position.Y / rest.Size)));
            SetBones(ref vertex, part, inBone, mirrored);
            vertices[vertexCount++] = vertex;
        }
        AddTriangles(facets.Indices, first, insideOut: toMesh.GetDeterminant() < 0);
    }

    void AddTriangles(int[] triangles, int first, bool insideOut)
    {
        for (var i = 0; i < triangles.Length; i += 3)
        {
            indices[indexCount++] = first + triangles[i];
            indices[indexCount++] = first + triangles[i + (insideOut ? 2 : 1)];
            indices[indexCount++] = first + triangles[i + (insideOut ? 1 : 2)];
        }
    }

    void SetBones(ref Vertex vertex, Part part, Vector3 inBone, bool mirrored)
    {
        vertex.Weight = 255;
        vertex.Bone2 = vertex.Bone;
        if (part.Follow is not { } follow) return;
        var weight = follow.Weight(inBone.X, inBone.Y);
        if (weight <= 0) return;
        // A mirrored part that follows a single bone must use that bone's counterpart on the other side of the body. If the part follows two bones,
        // follow.Bone has already chosen the one on the vertex's side.
        vertex.Bone2 = (byte)BoneIndex(part, follow.Bone(inBone.X), mirrored && follow.Bones.Length == 1);
        vertex.Weight = ToByte(1 - weight);
    }

    int BoneIndex(Part part, string name, bool mirrored)
    {
        if (mirrored) name = Rig.MirrorBoneName(name);
        var index = rig.IndexOf(name);
        return index >= 0 ? index : throw new ArtException($"{part.Place}: the rig \"{rig.Name}\" has no bone \"{name}\"");
    }

    /// <summary>
    /// Returns the index of a colour slot in <see cref="Dyes"/>, or 0 if players cannot change its colour. All metal parts share the slot "metal".
    /// </summary>
    static int DyeIndexOf(string slot) => Math.Max(Array.IndexOf(Dyes, slot is "steel" or "blade" ? "metal" : slot), 0);

    Color ColorOf(Part part)
    {
        if (colors.TryGetValue(part.Slot, out var color) || shared.TryGetValue(part.Slot, out color)) return color;
        throw new ArtException($"{part.Place}: no colour is given for \"{part.Slot}\"");
    }

    static (float Bottom, float Top) HeightRangeOf(Facets facets, in Matrix4x4 transform)
    {
        var (bottom, top) = (float.MaxValue, float.MinValue);
        foreach (var corner in facets.Corners)
        {
            var y = Vector3.Transform(corner.Position, transform).Y;
            bottom = MathF.Min(bottom, y);
            top = MathF.Max(top, y);
        }
        return (bottom, top);
    }

    static byte ToByte(float fraction) => (byte)(Math.Clamp(fraction, 0f, 1f) * 255 + 0.5f);
}
