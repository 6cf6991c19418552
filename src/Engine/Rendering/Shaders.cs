namespace Engine;

public static class Shaders
{
    /// <summary>Returns whether a shader exists. Set by the renderer. Until then, every name is valid.</summary>
    public static Func<string, bool>? IsKnown { get; set; }

    public static string? Find(string name) => IsKnown is null || IsKnown(name) ? name : null;
}
