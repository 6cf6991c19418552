using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Shared;

[Flags]
public enum LogLevel
{
    NONE = 0,
    DEBUG = 1,
    INFO = 2,
    WARNING = 4,
    ERROR = 8,
    EXCEPT = 16,
    CRITICAL = 32,
}

/// <summary>The client's log, with one file per day.</summary>
public static class LoggerHelper
{
    const LogLevel ErrorLevels = LogLevel.ERROR | LogLevel.EXCEPT | LogLevel.CRITICAL;

    public static LogLevel CurrentLogLevels = (LogLevel)63;

    /// <summary>Any text other than "" suppresses all DEBUG records.</summary>
    public static string DebugFilterStr = "";

    /// <summary>Receives the level, message and call stack of each error while <see cref="ToConsole"/> is on. Scripts may set it.</summary>
    public static Action<string, string, string>? reportExcep;

    /// <summary>Whether records are also written to the console, for developers.</summary>
    public static bool ToConsole;

    static LogWriter m_logWriter = null!;
    static ulong index;

    static LoggerHelper()
    {
        Init();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => m_logWriter.Flush();
    }

    /// <summary>Starts a new writer, which deletes old log files and opens today's.</summary>
    public static void Init()
    {
        m_logWriter?.Dispose();
        m_logWriter = new LogWriter();
    }

    /// <summary>Writes waiting records immediately instead of in the background.</summary>
    public static void Flush() => m_logWriter.Flush();

    /// <summary>Switches off the given levels if all of them are on, or else changes nothing. Returns the levels that are still on.</summary>
    public static LogLevel Mask(LogLevel level)
    {
        if (IsEnabled(level)) CurrentLogLevels ^= level;
        return CurrentLogLevels;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Debug(object? message, bool isShowStack = true, int user = 0)
    {
        if (DebugFilterStr.Length > 0 || !IsEnabled(LogLevel.DEBUG)) return;
        Log($" [DEBUG]: {(isShowStack ? CallerName() : "")}{message} Index = {index++}", LogLevel.DEBUG);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Info(object? message, bool isShowStack = true)
    {
        if (IsEnabled(LogLevel.INFO)) Log($" [INFO]: {(isShowStack ? CallerName() : "")}{message}", LogLevel.INFO);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Warning(object? message, bool isShowStack = true)
    {
        if (IsEnabled(LogLevel.WARNING)) Log($" [WARNING]: {(isShowStack ? CallerName() : "")}{message}", LogLevel.WARNING);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Error(object? message, bool isShowStack = true)
    {
        if (IsEnabled(LogLevel.ERROR)) Log($" [ERROR]: {message}\n{(isShowStack ? Stack() : "")}", LogLevel.ERROR);
    }

    public static void Except(Exception ex, object? message = null)
    {
        if (!IsEnabled(LogLevel.EXCEPT)) return;
        var text = message is null ? "" : $"{message}\n";
        Log($" [EXCEPT]: {text}{ex.Message}{ex.GetBaseException().StackTrace}", LogLevel.CRITICAL);
    }

    public static void ProcessExceptionReport(string message, string stackTrace, LogKind type)
    {
        var level = type switch
        {
            LogKind.Error => LogLevel.ERROR,
            LogKind.Warning => LogLevel.WARNING,
            LogKind.Exception => LogLevel.EXCEPT,
            _ => LogLevel.DEBUG,
        };
        if (IsEnabled(level)) Log($" [SYS_{level}]: {message}\n{stackTrace}", level, writeEditorLog: false, system: true);
    }

    static bool IsEnabled(LogLevel level) => (CurrentLogLevels & level) == level;

    static void Log(string message, LogLevel level, bool writeEditorLog = true, bool system = false)
    {
        var line = DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss,fff") + message;
        if (writeEditorLog && ToConsole)
        {
            Console.Error.WriteLine(line);
            if ((level & ErrorLevels) != 0 && !system) reportExcep?.Invoke(level.ToString(), message, "");
        }
        m_logWriter.WriteLog(line);
    }

    /// <summary>Returns the name of the method that has called <see cref="Debug"/>, <see cref="Info"/> or <see cref="Warning"/>.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static string CallerName()
    {
        var method = new StackFrame(2).GetMethod();
        return $"{method?.DeclaringType?.Name}.{method?.Name}(): ";
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static string Stack() => string.Concat(new StackTrace(2).GetFrames().Select(frame =>
        $"{frame.GetMethod()?.DeclaringType?.FullName}.{frame.GetMethod()?.Name}\n"));
}
