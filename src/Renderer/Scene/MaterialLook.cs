using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

// A package owns a namespace of this name.
using Material = Engine.Material;

/// <summary>What a shader reads of a material.</summary>
[StructLayout(LayoutKind.Sequential)]
struct MaterialLook
{
    public Vector4 Tint;
    /// <summary>A colour laid over the whole body; strength in w.</summary>
    public Vector4 Flash;
    /// <summary>How far it has vanished, and the alpha below which pixels are left out.</summary>
    public Vector4 Hide;

    public static readonly MaterialLook Plain = new() { Tint = Vector4.One };
}

enum Paint { Lit, Ground, Plain, Added }

/// <summary>How a shader name draws.</summary>
readonly record struct ShaderKind(Paint Paint, bool Ink = false, bool Blend = false, bool Known = true)
{
    static readonly Dictionary<string, ShaderKind> kinds = new()
    {
        ["Wox/character/common"] = new(Paint.Lit, Ink: true),
        ["Wox/character/character"] = new(Paint.Lit, Ink: true),
        ["Wox/character/character_selfshadow"] = new(Paint.Lit, Ink: true),
        ["Wox/character/character_noshadow"] = new(Paint.Lit, Ink: true),
        ["Wox/character/out_line"] = new(Paint.Lit, Ink: true),
        ["Wox/character/hurt"] = new(Paint.Lit, Ink: true),
        ["Wox/character/fade"] = new(Paint.Lit, Blend: true),
        ["Wox/character/character_ghost"] = new(Paint.Lit, Blend: true),
        ["Wox/scene/common"] = new(Paint.Lit),
        ["Wox/scene/ground"] = new(Paint.Ground),
        ["Wox/scene/MapGrid"] = new(Paint.Plain, Blend: true),
        ["Wox/Unlit/Transparent Colored"] = new(Paint.Plain, Blend: true),
        ["Wox/Unlit/Transparent OnlyColored"] = new(Paint.Plain, Blend: true),
        ["Wox/Particles/AlphaBlend"] = new(Paint.Plain, Blend: true),
        ["Wox/Particles/Additive"] = new(Paint.Added, Blend: true),
    };

    public static ShaderKind Of(string shader)
    {
        if (kinds.TryGetValue(shader, out var kind)) return kind;
        Log.ErrorOnce($"There is no shader \"{shader}\"; what wears it is drawn in plain magenta");
        return new ShaderKind(Paint.Plain, Known: false);
    }
}

/// <summary>A material as last read, refreshed when it changes.</summary>
sealed class MaterialState(Material material)
{
    string? shader;
    int version = -1;

    public ShaderKind Kind { get; private set; }
    public MaterialLook Look;
    public object? Picture { get; private set; }
    public bool SeeThrough => Kind.Blend || material.Queue >= 3000;
    public int Order => material.Queue;
    public long LastUse { get; set; }

    public void Refresh()
    {
        if (version == material.Version && ReferenceEquals(shader, material.Shader)) return;
        version = material.Version;
        shader = material.Shader;
        Kind = ShaderKind.Of(shader);
        Picture = material.Textures.GetValueOrDefault("_MainTex");
        Look.Tint = !Kind.Known ? new Vector4(1, 0, 1, 1) : Value("_Color", Value("_TintColor", Vector4.One));
        Look.Flash = Value("_TinyColor", Value("_RimColor", Vector4.Zero));
        Look.Hide = new Vector4(Value("_HideWidth", Vector4.Zero).X, Value("_Cutoff", Vector4.Zero).X, 0, 0);
    }

    Vector4 Value(string property, Vector4 fallback) =>
        material.Vectors.TryGetValue(property, out var value) ? value : fallback;
}
