namespace Engine;

/// <summary>Nothing in the game calls this method. It is there for scripts, which know it by its name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ForScriptsAttribute : Attribute;
