namespace Engine;

/// <summary>
/// Hides a type or a member from scripts, which come from a server: they can neither call nor replace it. Put it on everything that opens files by
/// name, starts programs, gives access to the machine or receives a password.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotForScriptsAttribute : Attribute;
