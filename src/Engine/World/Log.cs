namespace Engine;

/// <summary>The kinds of engine messages, numbered as log listeners know them.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Plain = 3,
    Exception = 4,
}

/// <summary>The engine's own messages. The game's log file listens here.</summary>
public static class Log
{
    /// <summary>Message, stack trace, kind.</summary>
    public static event Action<string, string, LogKind>? Received;

    /// <summary>Whether messages also go to the process's standard error.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Plain(string message) => Write(message, "", LogKind.Plain);
    public static void Warning(string message) => Write(message, "", LogKind.Warning);
    public static void Error(string message) => Write(message, "", LogKind.Error);

    public static void Exception(Exception exception, string? where = null)
    {
        var text = $"{exception.GetType().Name}: {exception.Message}";
        Write(where is null ? text : $"{where}: {text}", exception.StackTrace ?? "", LogKind.Exception);
    }

    static readonly HashSet<string> once = [];

    /// <summary>Writes an error the first time a text comes up and keeps quiet afterwards.</summary>
    public static void ErrorOnce(string message)
    {
        lock (once)
        {
            if (!once.Add(message)) return;
        }
        Error(message);
    }

    /// <summary>All is told again. For tests, many of which run in one process.</summary>
    public static void ResetOnce()
    {
        lock (once) once.Clear();
    }

    static void Write(string message, string stack, LogKind kind)
    {
        if (ToConsole && kind != LogKind.Plain)
            Console.Error.WriteLine(stack.Length == 0 ? $"{kind}: {message}" : $"{kind}: {message}\n{stack}");
        Received?.Invoke(message, stack, kind);
    }
}
