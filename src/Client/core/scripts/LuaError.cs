namespace Client;

/// <summary>Thrown if a script does not compile, fails or runs too long. The message names the script and the line.</summary>
public sealed class LuaError(string message, bool isEndless = false) : Exception(message)
{
    public bool IsTimeout => isEndless;
}
