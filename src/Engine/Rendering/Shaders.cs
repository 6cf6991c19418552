namespace Engine;

/// <summary>The shaders that the renderer has. Materials name theirs.</summary>
public static class Shaders
{
    /// <summary>Answers for the renderer; without one every name is good.</summary>
    public static Func<string, bool>? IsKnown { get; set; }

    /// <summary>The name, or none when there is no such shader.</summary>
    public static string? Find(string name) => IsKnown is null || IsKnown(name) ? name : null;
}
