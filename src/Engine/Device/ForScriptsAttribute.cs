namespace Engine;

/// <summary>Marks a method that only scripts call, by name. Without this mark, the method would look unused.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ForScriptsAttribute : Attribute;
