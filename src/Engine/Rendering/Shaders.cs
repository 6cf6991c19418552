namespace Engine;

/// <summary>The names of the renderer's shaders, for materials.</summary>
public static class Shaders
{
    /// <summary>Returns whether a shader exists. Set by the renderer. Until then, every name is valid.</summary>
    public static Func<string, bool>? IsKnown { get; set; }

    /// <summary>Returns the name, or null if there is no such shader.</summary>
    public static string? Find(string name) => IsKnown is null || IsKnown(name) ? name : null;
}
