namespace Client;

/// <summary>
/// Takes the place of a method's body. Gets the object (none for a static method) and the arguments, whose ref and out
/// places it may fill, and returns a value of exactly the method's return type.
/// </summary>
public delegate object? PatchBody(object? self, object?[] arguments);
