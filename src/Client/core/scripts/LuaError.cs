namespace Client;

/// <summary>A script does not compile, failed or ran too long. The message names the script and the line.</summary>
public sealed class LuaError(string message, bool isEndless = false) : Exception(message)
{
    /// <summary>It ran too long.</summary>
    public bool IsEndless => isEndless;
}
