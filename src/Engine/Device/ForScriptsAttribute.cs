namespace Engine;

/// <summary>Marks a method that only scripts call, by name. Nothing in the game uses it.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ForScriptsAttribute : Attribute;
