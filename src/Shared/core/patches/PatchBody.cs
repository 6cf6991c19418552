namespace Shared;

/// <summary>
/// Replaces a method's body. Receives the object on which the method was called (null for static methods), and the arguments. Writes the values of
/// ref and out parameters back into the array of arguments. The result must have exactly the method's return type.
/// </summary>
public delegate object? PatchBody(object? self, object?[] arguments);
