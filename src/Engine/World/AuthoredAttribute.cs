namespace Engine;

/// <summary>
/// Marks a field or property of a component that node files may set and that clones copy.
/// Everything else about a component is private state and starts afresh in a clone.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;
