namespace Client;

/// <summary>A value for a shader property.</summary>
/// <param name="value">Its type must match the argument's type. Other values are ignored.</param>
public readonly record struct RenderArg(MaterRenderJob.ArgType type, string key, object? value);

/// <summary>A temporary change of a model's appearance, for example while the model is frozen or fades.</summary>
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
    /// <summary>The key by which the change can be replaced or removed. Empty if this is not necessary.</summary>
    public string p_key { get; } = key;
    public int p_index { get; } = index;
    public float p_time { get; set; } = time;
    /// <summary>The total duration in seconds. Infinite if the change lasts until it is removed.</summary>
    public float p_duration { get; } = time;
    /// <summary>
    /// The arguments of a fade. The first one is 1 if the model fades in, and any other value if it fades out. The second one is the lowest
    /// visibility, in percent.
    /// </summary>
    public int[]? p_jobArgs { get; } = jobArgs;

    public static RenderArg makeArgFloat(string name, float value) => new(ArgType.Float, name, value);
    public static RenderArg makeArgInt(string name, int value) => new(ArgType.Int, name, value);
    public static RenderArg makeArgColor(string name, Color value) => new(ArgType.Color, name, value);
    public static RenderArg makeArgVector4(string name, System.Numerics.Vector4 value) => new(ArgType.Vector4, name, value);
}
