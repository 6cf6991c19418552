namespace Client;

/// <summary>
/// Fills a field of a window with an argument that the caller passes when opening the window: <c>[Argument] int room;</c> Fields receive the
/// arguments in the order of their declaration, unless they have an index. The class must be partial. <list type="bullet"> <item>If the argument is
/// missing, a field with an initial value keeps this value. Otherwise, a nullable field is set to null, and a number to 0. For any other field, a
/// missing argument is an error.</item> <item>To set values that depend on the arguments, override <see cref="BaseWnd.OnArguments"/>.</item> </list>
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ArgumentAttribute(int index = -1) : Attribute
{
    public int Index { get; } = index;
}
