namespace Renderer;

// Avoids a conflict with the icon package's namespace Material.
using Material = Engine.Material;

/// <summary>The look of a material. Materials with the same look share one state, so that their meshes are drawn together.</summary>
sealed record MaterialState(ShaderKind Kind, MaterialLook Look, object? Picture, int Order)
{
    /// <summary>
    /// Whether the material is the same at every pixel. Such a material has no texture, and no minimum alpha (Fade.Y) below which pixels are left
    /// out.
    /// </summary>
    public bool IsPlain => Picture is null && Look.Fade.Y == 0;

    public bool IsTransparent => Kind.IsBlended || Order >= 3000;
}

/// <summary>Keeps the states of materials, and reads them again when a material changes.</summary>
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
        entry.Version = material.Version;
        entry.Queue = material.Queue;
        entry.Shader = material.Shader;
        return entry.State = Intern(Read(material));
    }

    public void Sweep(long olderThan)
    {
        foreach (var (material, entry) in entries)
        {
            if (entry.LastUse < olderThan) entries.Remove(material);
        }
        shared.Clear();
        foreach (var entry in entries.Values) entry.State = Intern(entry.State);
    }

    MaterialState Intern(MaterialState state) => shared.TryGetValue(state, out var same) ? same : shared[state] = state;

    static MaterialState Read(Material material)
    {
        var kind = ShaderKind.Of(material.Shader);
        var picture = material.Textures.GetValueOrDefault("_MainTex");
        var look = new MaterialLook
        {
            Tint = kind.IsKnown ? Value(material, "_Color", Value(material, "_TintColor", Vector4.One)) : new Vector4(1, 0, 1, 1),
            Flash = Value(material, "_TinyColor", Value(material, "_RimColor", Vector4.Zero)),
            Fade = new Vector4(Left(material), Value(material, "_Cutoff", Vector4.Zero).X, kind.IsKnown ? 0 : 1, picture is null ? 0 : 1),
        };
        return new MaterialState(kind, look, picture, material.Queue);
    }

    /// <summary>Returns the visible share of a body, from 0 to 1. The value "_HideWidth" decreases while the body fades out.</summary>
    static float Left(Material material) => MathF.Pow(Value(material, "_HideWidth", Vector4.One).X, 2);

    static Vector4 Value(Material material, string property, Vector4 fallback) =>
        material.Vectors.TryGetValue(property, out var value) ? value : fallback;
}
