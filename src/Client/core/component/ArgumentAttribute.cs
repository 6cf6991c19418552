namespace Client;

/// <summary>
/// Fills a field of a window with an argument that the caller passes when opening the window: <c>[Argument] int room;</c> Fields receive the
/// arguments in the order of their declaration, unless they have an index. The class must be partial. <list type="bullet"> <item>If the argument is
/// missing, a nullable field becomes null and a number 0. A field with an initial value keeps it. For any other field, a missing argument is an
/// error.</item> <item>Values that depend on the arguments are set in <see cref="BaseWnd.OnArguments"/>.</item> </list>
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ArgumentAttribute(int index = -1) : Attribute
{
    public int Index { get; } = index;
}
