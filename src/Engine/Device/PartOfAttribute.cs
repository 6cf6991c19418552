namespace Engine;

/// <summary>
/// Lets scripts also find a type, and its static members, as members of another class. Put it on code that used to be in that class.
/// </summary>
/// <param name="type">The name of the other class.</param>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Enum)]
public sealed class PartOfAttribute(string type) : Attribute
{
    public string Type => type;
}
