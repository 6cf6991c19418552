namespace Renderer;

enum Paint { Lit, Ground, Unlit, Additive }

/// <summary>How objects with a shader are drawn.</summary>
/// <param name="IsFallbackShadow">Whether the object is a simple replacement for a real shadow, and is only drawn while real shadows are off.</param>
/// <param name="NeedsLamps">Whether the object is only visible while the scene's lamps are lit, and is as bright as they are.</param>
/// <param name="LiesFlat">Whether the object is transparent and lies below all other transparent objects. Flat objects are drawn together, before the
/// others.</param>
readonly record struct ShaderKind(Paint Paint, bool HasOutline = false, bool IsBlended = false, bool IsFallbackShadow = false, bool LiesFlat = false, bool NeedsLamps = false, bool IsKnown = true)
{
    static readonly Dictionary<string, ShaderKind> kinds = new()
    {
        ["Wox/character/common"] = new(Paint.Lit, HasOutline: true),
        ["Wox/character/character"] = new(Paint.Lit, HasOutline: true),
        ["Wox/character/character_selfshadow"] = new(Paint.Lit, HasOutline: true),
        ["Wox/character/character_noshadow"] = new(Paint.Lit, HasOutline: true),
        ["Wox/character/out_line"] = new(Paint.Lit, HasOutline: true),
        ["Wox/character/hurt"] = new(Paint.Lit, HasOutline: true),
        ["Wox/character/fade"] = new(Paint.Lit, IsBlended: true),
        ["Wox/character/character_ghost"] = new(Paint.Lit, IsBlended: true),
        ["Wox/character/blob_shadow"] = new(Paint.Unlit, IsBlended: true, IsFallbackShadow: true, LiesFlat: true),
        ["Wox/scene/common"] = new(Paint.Lit),
        ["Wox/scene/ground"] = new(Paint.Ground),
        ["Wox/scene/foot_shade"] = new(Paint.Unlit, IsBlended: true, LiesFlat: true),
        ["Wox/scene/lamp_glow"] = new(Paint.Additive, IsBlended: true, LiesFlat: true, NeedsLamps: true),
        ["Wox/scene/MapGrid"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Unlit/Transparent Colored"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Unlit/Transparent OnlyColored"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Unlit/Transparent GrayColored"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Unlit/RadarRect"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Particles/AlphaBlend"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Particles/AlphaBlendRect"] = new(Paint.Unlit, IsBlended: true),
        ["Wox/Particles/Additive"] = new(Paint.Additive, IsBlended: true),
        ["Wox/Particles/AdditiveRect"] = new(Paint.Additive, IsBlended: true),
    };

    public static bool Has(string shader) => kinds.ContainsKey(shader);

    public static ShaderKind Of(string shader)
    {
        if (kinds.TryGetValue(shader, out var kind)) return kind;
        Log.ErrorOnce($"There is no shader \"{shader}\"; objects with it are drawn in magenta");
        return new ShaderKind(Paint.Unlit, IsKnown: false);
    }
}
