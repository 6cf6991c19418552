namespace Engine;

/// <summary>
/// Marks a field or property of a component. Node files can set it, and clones copy its value. All other state of a component is private and is not
/// copied.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;
