namespace Client;

/// <summary>The mesh of a model with dyed clothes. Models without dyes share their mesh.</summary>
sealed class DyedMesh(SkinView view)
{
    readonly Mesh plain = view.Mesh!;
    readonly Dictionary<int, Vector4[]> mixes = [];

    /// <param name="index">The part of the clothes, starting at 1.</param>
    /// <param name="mix">For each of red, green and blue: the factors for the channels of the original colour, and a value to add. Null removes the dye.</param>
    public void Dye(int index, Vector4[]? mix)
    {
        if (mix is null) mixes.Remove(index);
        else mixes[index] = mix;
        if (mixes.Count == 0)
        {
            view.Mesh = plain;
            return;
        }
        var dyed = new Mesh(plain.Name) { Vertices = [.. plain.Vertices], Indices = plain.Indices };
        foreach (ref var vertex in dyed.Vertices.AsSpan())
        {
            if (mixes.TryGetValue((int)vertex.Uv.X, out var own)) vertex.Color = Mix(vertex.Color, own);
        }
        dyed.Changed();
        view.Mesh = dyed;
    }

    static Color Mix(Color color, Vector4[] mix)
    {
        // Sets W to 1, so that the dot product adds the last component of the mix.
        var source = color.ToVector() with { W = 1 };
        return Color.From(new Vector4(Vector4.Dot(source, mix[0]), Vector4.Dot(source, mix[1]), Vector4.Dot(source, mix[2]), 1)) with { A = color.A };
    }
}
