namespace Engine;

/// <summary>The kinds of log messages. Listeners use these numbers.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Info = 3,
    Exception = 4,
}

/// <summary>The engine's log messages. The game writes them to its log file.</summary>
public static class Log
{
    /// <summary>Raised with the message, the stack trace and the kind.</summary>
    public static event Action<string, string, LogKind>? Received;

    /// <summary>Whether warnings and errors are also written to standard error. Info messages never are.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(string message) => Write(message, "", LogKind.Info);
    public static void Warning(string message) => Write(message, "", LogKind.Warning);
    public static void Error(string message) => Write(message, "", LogKind.Error);

    public static void Exception(Exception exception, string? where = null)
    {
        var text = $"{exception.GetType().Name}: {exception.Message}";
        Write(where is null ? text : $"{where}: {text}", exception.StackTrace ?? "", LogKind.Exception);
    }

    static readonly HashSet<string> loggedOnce = [];

    public static void ErrorOnce(string message)
    {
        lock (loggedOnce)
        {
            if (!loggedOnce.Add(message)) return;
        }
        Error(message);
    }

    /// <summary>After this call, <see cref="ErrorOnce"/> logs the same errors again. For tests.</summary>
    public static void ForgetLoggedErrors()
    {
        lock (loggedOnce) loggedOnce.Clear();
    }

    static void Write(string message, string stack, LogKind kind)
    {
        if (ToConsole && kind != LogKind.Info)
            Console.Error.WriteLine(stack.Length == 0 ? $"{kind}: {message}" : $"{kind}: {message}\n{stack}");
        Received?.Invoke(message, stack, kind);
    }
}
