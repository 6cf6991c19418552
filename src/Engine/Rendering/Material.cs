using System.Numerics;

namespace Engine;

/// <summary>A shader by name with its values. Objects that share a material are drawn together.</summary>
public sealed class Material(string shader)
{
    readonly Dictionary<string, Vector4> vectors = [];
    readonly Dictionary<string, object?> textures = [];

    public string Shader { get; set; } = shader;
    /// <summary>Lower queues are drawn first; from 3000 on things are see-through and sorted by distance.</summary>
    public int Queue { get; set; } = 2000;
    public int Version { get; private set; }

    public IReadOnlyDictionary<string, Vector4> Vectors => vectors;
    /// <summary>Each a <see cref="Picture"/> or a <see cref="RenderTarget"/>.</summary>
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

/// <summary>An image: four bytes a pixel, top row first, or a recipe that the renderer paints by its name.</summary>
public sealed class Picture(string name, int width, int height)
{
    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;
    /// <summary>Pixels that are painted beyond the size on every side, for whoever shows them around his own place.</summary>
    public int Margin { get; set; }
    public byte[]? Pixels { get; set; }
    public int Version { get; set; }
    public object? Handle { get; set; }
}

/// <summary>A picture that cameras draw into.</summary>
public sealed class RenderTarget(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public object? Handle { get; set; }
}
