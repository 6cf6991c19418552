/*
 * Forwards messages and exceptions to the engine's log. Each call checks the shared switch first,
 * so turning it off also silences errors and exceptions, and the message is not formatted at all.
 */
namespace Client;

/// <summary>Writes to the engine's log, unless <see cref="isDebug"/> is off.</summary>
public static class DebugInfo
{
    public static bool isDebug = true;

    public static void log(object? message)
    {
        if (isDebug) Log.Info($"{message}");
    }

    [ForScripts] public static void logError(object? message)
    {
        if (isDebug) Log.Error($"{message}");
    }

    [ForScripts] public static void logWarning(object? message)
    {
        if (isDebug) Log.Warning($"{message}");
    }

    [ForScripts] public static void logException(Exception exception)
    {
        if (isDebug) Log.Exception(exception);
    }
}
