namespace Client;

/// <summary>
/// Fills a field of a window with an argument of its opening: <c>[Argument] int room;</c> The fields take the arguments in
/// their order, a number says another place. The class must be partial.
/// <list type="bullet">
/// <item>Left out, a nullable field becomes null and a number 0; a field with a value of its own keeps it; anything else is an error.</item>
/// <item>What follows from the arguments belongs in <see cref="BaseWnd.OnArguments"/>.</item>
/// </list>
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ArgumentAttribute(int place = -1) : Attribute
{
    public int Index { get; } = place;
}
