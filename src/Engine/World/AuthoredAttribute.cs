namespace Engine;

/// <summary>
/// Marks a field or property of a component that node files can set and clones copy. All other state of a component is private and new in a clone.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;
