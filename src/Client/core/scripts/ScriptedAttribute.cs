namespace Client;

/// <summary>
/// Marks a class whose objects are implemented by a script each. The script takes the place of a subclass, so it can also use the object's protected
/// methods and fields.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ScriptedAttribute : Attribute;
