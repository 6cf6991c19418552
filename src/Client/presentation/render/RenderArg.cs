namespace Client;

/// <summary>A value for a property of a shader.</summary>
/// <param name="value">Of the kind that the type names; others change nothing.</param>
public readonly record struct RenderArg(MaterRenderJob.ArgType type, string key, object? value);

/// <summary>A look that a model wears for a while.</summary>
public sealed class MaterRenderJob(string key, int index, float time, Action? callBack, RenderArg[]? renderArgs, int[]? jobArgs)
{
    public enum ArgType
    {
        Int = 0,
        Float = 1,
        Color = 2,
        Matrix = 3,
        Vector4 = 4,
        Texture = 5,
    }

    public RenderArg[]? p_renderArgs { get; } = renderArgs;
    public Action? p_endCallBack { get; } = callBack;
    /// <summary>Empty for one that nobody will ask for.</summary>
    public string p_key { get; } = key;
    public int p_index { get; } = index;
    /// <summary>Seconds left.</summary>
    public float p_time { get; set; } = time;
    /// <summary>Infinite for one that ends only when it is told to.</summary>
    public float p_duration { get; } = time;
    /// <summary>For fading: 1 fades in, and the percentage from which it starts.</summary>
    public int[]? p_jobArgs { get; } = jobArgs;

    public static RenderArg makeArgFloat(string name, float value) => new(ArgType.Float, name, value);
    public static RenderArg makeArgInt(string name, int value) => new(ArgType.Int, name, value);
    public static RenderArg makeArgColor(string name, Color value) => new(ArgType.Color, name, value);
    public static RenderArg makeArgVector4(string name, System.Numerics.Vector4 value) => new(ArgType.Vector4, name, value);
}
