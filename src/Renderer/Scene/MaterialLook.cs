using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

// A package owns a namespace of this name.
using Material = Engine.Material;

/// <summary>What a shader reads of a material.</summary>
[StructLayout(LayoutKind.Sequential)]
record struct MaterialLook
{
    public Vector4 Tint;
    /// <summary>A colour laid over the whole body; strength in w.</summary>
    public Vector4 Flash;
    /// <summary>How much of it is left, the alpha below which pixels are left out, and whether the tint replaces the colours.</summary>
    public Vector4 Fade;

    public static readonly MaterialLook Plain = new() { Tint = Vector4.One, Fade = Vector4.UnitX };
}

enum Paint { Lit, Ground, Plain, Added }

/// <summary>How a shader name draws.</summary>
/// <param name="StandsIn">Drawn only where shadows in the shape of their casters are off.</param>
readonly record struct ShaderKind(Paint Paint, bool Ink = false, bool Blend = false, bool StandsIn = false, bool Known = true)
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
        ["Wox/character/blob_shadow"] = new(Paint.Plain, Blend: true, StandsIn: true),
        ["Wox/scene/common"] = new(Paint.Lit),
        ["Wox/scene/ground"] = new(Paint.Ground),
        ["Wox/scene/MapGrid"] = new(Paint.Plain, Blend: true),
        ["Wox/Unlit/Transparent Colored"] = new(Paint.Plain, Blend: true),
        ["Wox/Unlit/Transparent OnlyColored"] = new(Paint.Plain, Blend: true),
        ["Wox/Unlit/Transparent GrayColored"] = new(Paint.Plain, Blend: true),
        ["Wox/Unlit/RadarRect"] = new(Paint.Plain, Blend: true),
        ["Wox/Particles/AlphaBlend"] = new(Paint.Plain, Blend: true),
        ["Wox/Particles/AlphaBlendRect"] = new(Paint.Plain, Blend: true),
        ["Wox/Particles/Additive"] = new(Paint.Added, Blend: true),
        ["Wox/Particles/AdditiveRect"] = new(Paint.Added, Blend: true),
    };

    public static ShaderKind Of(string shader)
    {
        if (kinds.TryGetValue(shader, out var kind)) return kind;
        Log.ErrorOnce($"There is no shader \"{shader}\"; what wears it is drawn in plain magenta");
        return new ShaderKind(Paint.Plain, Known: false);
    }
}

/// <summary>What materials look like. Those that look alike share one, and so their meshes draw together.</summary>
sealed record MaterialState(ShaderKind Kind, MaterialLook Look, object? Picture, int Order)
{
    public bool SeeThrough => Kind.Blend || Order >= 3000;
}

/// <summary>Reads materials again when they change.</summary>
sealed class MaterialStates
{
    sealed class Entry
    {
        public string? Shader;
        public int Version = -1, Queue;
        public MaterialState State = null!;
        public long LastUse;
    }

    readonly Dictionary<Material, Entry> entries = [];
    readonly Dictionary<MaterialState, MaterialState> shared = [];

    public MaterialState Of(Material material, long frame)
    {
        if (!entries.TryGetValue(material, out var entry)) entries[material] = entry = new Entry();
        entry.LastUse = frame;
        if (entry.Version == material.Version && entry.Queue == material.Queue && ReferenceEquals(entry.Shader, material.Shader)) return entry.State;
        (entry.Version, entry.Queue, entry.Shader) = (material.Version, material.Queue, material.Shader);
        return entry.State = Share(Read(material));
    }

    public void Sweep(long olderThan)
    {
        foreach (var (material, entry) in entries)
        {
            if (entry.LastUse < olderThan) entries.Remove(material);
        }
        shared.Clear();
        foreach (var entry in entries.Values) entry.State = Share(entry.State);
    }

    MaterialState Share(MaterialState state) => shared.TryGetValue(state, out var same) ? same : shared[state] = state;

    static MaterialState Read(Material material)
    {
        var kind = ShaderKind.Of(material.Shader);
        var look = new MaterialLook
        {
            Tint = kind.Known ? Value(material, "_Color", Value(material, "_TintColor", Vector4.One)) : new Vector4(1, 0, 1, 1),
            Flash = Value(material, "_TinyColor", Value(material, "_RimColor", Vector4.Zero)),
            Fade = new Vector4(Left(material), Value(material, "_Cutoff", Vector4.Zero).X, kind.Known ? 0 : 1, 0),
        };
        return new MaterialState(kind, look, material.Textures.GetValueOrDefault("_MainTex"), material.Queue);
    }

    /// <summary>"_HideWidth" falls from 1 to 0.5 while a body vanishes, so half of it must be little to see.</summary>
    static float Left(Material material) => MathF.Pow(Value(material, "_HideWidth", Vector4.One).X, 2);

    static Vector4 Value(Material material, string property, Vector4 fallback) =>
        material.Vectors.TryGetValue(property, out var value) ? value : fallback;
}
