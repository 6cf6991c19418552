namespace Engine;

/// <summary>
/// Hides a type or a member from scripts, which come from a server: whatever reads or writes files by name, starts
/// programs or opens the machine otherwise, and what gets a password. They cannot replace it either.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotForScriptsAttribute : Attribute;
