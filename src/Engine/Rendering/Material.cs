namespace Engine;

/// <summary>A shader's name and the values of its properties. Objects that share a material are drawn together.</summary>
public sealed class Material(string shader)
{
    readonly Dictionary<string, Vector4> vectors = [];
    readonly Dictionary<string, object?> textures = [];

    public string Shader { get; set; } = shader;
    /// <summary>The drawing order, lower queues first. Objects with a queue of 3000 or more are transparent and sorted by distance.</summary>
    public int Queue { get; set; } = 2000;
    public int Version { get; private set; }

    public IReadOnlyDictionary<string, Vector4> Vectors => vectors;
    /// <summary>Each value is a <see cref="Picture"/> or a <see cref="RenderTarget"/>.</summary>
    public IReadOnlyDictionary<string, object?> Textures => textures;

    public void Set(string property, float value) => Set(property, new Vector4(value, 0, 0, 0));
    public void Set(string property, Color value) => Set(property, value.ToVector());
    public void Set(string property, Vector4 value) { vectors[property] = value; Version++; }
    public void SetTexture(string property, object? texture) { textures[property] = texture; Version++; }
    public float GetFloat(string property) => GetVector(property).X;
    public Vector4 GetVector(string property) => vectors.GetValueOrDefault(property);
    public bool Has(string property) => vectors.ContainsKey(property) || textures.ContainsKey(property);

    public Material Copy()
    {
        var copy = new Material(Shader) { Queue = Queue };
        foreach (var (name, value) in vectors) copy.vectors[name] = value;
        foreach (var (name, value) in textures) copy.textures[name] = value;
        return copy;
    }
}

/// <summary>An image. It has either pixels (four bytes each, top row first) or only a name, from which the renderer derives what to paint.</summary>
public sealed class Picture(string name, int width, int height)
{
    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;
    /// <summary>The number of extra pixels on every side, for images that extend beyond their nominal bounds, for example with a shadow.</summary>
    public int Margin { get; set; }
    public byte[]? Pixels { get; set; }
    public int Version { get; set; }
    public object? Handle { get; set; }
}

public sealed class RenderTarget(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    /// <summary>
    /// Whether the image shows the screen, or the world, as the player has seen it. A mirrored interface does not mirror such an image again.
    /// </summary>
    public bool ShowsScreen { get; set; }
    public object? Handle { get; set; }
}
