namespace Client;

/// <summary>A script does not compile, failed or ran too long. The message names the script and the line.</summary>
public sealed class LuaError(string message) : Exception(message);
