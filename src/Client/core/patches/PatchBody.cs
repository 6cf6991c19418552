namespace Client;

/// <summary>
/// Replaces a method's body. Receives the method's object (null for static methods) and the arguments, in which it can set ref and out values. The
/// result must have exactly the method's return type.
/// </summary>
public delegate object? PatchBody(object? self, object?[] arguments);
