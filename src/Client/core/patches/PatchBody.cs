namespace Client;

/// <summary>
/// Replaces a method's body. Receives the object on which the method was called (null for static methods) and the arguments. Values for ref and out
/// parameters are written into the arguments. The result must have exactly the method's return type.
/// </summary>
public delegate object? PatchBody(object? self, object?[] arguments);
