namespace Engine;

public static class Shaders
{
    /// <summary>Returns whether there is a shader with this name. The renderer sets this function. Until then, every name is valid.</summary>
    public static Func<string, bool>? IsKnown { get; set; }

    public static string? Find(string name) => IsKnown is null || IsKnown(name) ? name : null;
}
