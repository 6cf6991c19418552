using System.Diagnostics;

namespace Engine;

/// <summary>Thrown when the phone's native layer lacks the called method, or when the method failed.</summary>
public sealed class JavaException(string message) : Exception(message);

/// <summary>
/// Replaces the native layer of a phone, and passes the game's calls to the functions in a table. The default functions respond as a desktop computer
/// would. Publisher editions and tests add their own functions. A call to a method without a function fails.
/// </summary>
[NotForScripts]
public static class JavaBridge
{
    static readonly Dictionary<string, Func<object?[], object?>> handlers = [];

    static JavaBridge() => Reset();

    /// <summary>Calls a method of the phone app's Java activity. A name such as "class.method" calls a method of another class.</summary>
    public static object? Call(string method, params object?[] arguments) =>
        handlers.TryGetValue(method, out var answer) ? answer(arguments) : throw new JavaException($"this device does not support {method}");

    public static T Call<T>(string method, params object?[] arguments) =>
        Call(method, arguments) is T result ? result : throw new JavaException($"{method} gave no {typeof(T).Name}");

    /// <summary>Like <see cref="Call"/>, but returns false when the call fails.</summary>
    public static bool TryCall(string method, out object? result, params object?[] arguments)
    {
        try
        {
            result = Call(method, arguments);
            return true;
        }
        catch (JavaException)
        {
            result = null;
            return false;
        }
    }

    public static void SetHandler(string method, Func<object?[], object?> answer) => handlers[method] = answer;

    /// <summary>Makes calls to the method fail, as on a device that lacks it.</summary>
    public static void RemoveHandler(string method) => handlers.Remove(method);

    /// <summary>Called by the native layer to pass a text to a component's method. The node and the method are given by their names.</summary>
    public static void SendMessage(string node, string method, string argument)
    {
        foreach (var component in World.Current.Find(node)?.Components ?? [])
        {
            if (component.GetType().GetMethod(method, [typeof(string)]) is not { } found) continue;
            found.Invoke(component, [argument]);
            return;
        }
        Log.Error($"the phone called the method {method} of the node {node}, which does not exist");
    }

    public static void Reset()
    {
        handlers.Clear();
        SetHandler("HideSplash", _ => null);
        SetHandler("SetDataFolder", _ => null);
        SetHandler("RestartApp", _ => { RestartProgram(); return null; });
        SetHandler("get_android_id", _ => SystemInfo.DeviceId);
        // Answers with empty IDs, since a desktop has no advertising ID or serial number.
        SetHandler("get_ad_id", _ => "");
        SetHandler("get_serial", _ => "");
        SetHandler("getUUID", _ => SystemInfo.DeviceId);
        SetHandler("copyTextToClipboard", arguments => Clipboard.Text = (string)arguments[0]!);
        // Ignores notifications that a phone would show while the game is closed. The desktop game has none.
        SetHandler("add_notify", _ => null);
        SetHandler("reset_notify", _ => null);
        // Answers 0, since a desktop has no download manager. Callers then download the file themselves.
        SetHandler("StartDownLoad", _ => 0);
        SetHandler("ClearDownLoad", _ => null);
        // The phone's methods return 32-bit numbers, which are too small for the free space in bytes. Therefore, the space is given in blocks of one
        // kilobyte.
        SetHandler("android.os.StatFs.getBlockSize", _ => 1024);
        SetHandler("android.os.StatFs.getAvailableBlocks", arguments => (int)Math.Min(int.MaxValue, FreeSpace((string)arguments[0]!) / 1024));
    }

    /// <summary>Returns the free space in bytes. If it is unknown, as on some network shares, returns the largest possible number.</summary>
    static long FreeSpace(string folder)
    {
        try
        {
            return SafeFile.Run(() => new DriveInfo(Path.GetFullPath(folder)) is { TotalSize: > 0 } drive ? drive.AvailableFreeSpace : long.MaxValue);
        }
        catch (Exception e) when (e is ArgumentException or IOException)
        {
            return long.MaxValue;
        }
    }

    static void RestartProgram()
    {
        var program = Environment.ProcessPath!;
        var arguments = Environment.GetCommandLineArgs();
        // The first argument is the program's own path. It is only passed on if the program runs through the dotnet command, which needs this path.
        var isHosted = Path.GetFileNameWithoutExtension(program) == "dotnet";
        Process.Start(program, isHosted ? arguments : arguments[1..]).Dispose();
    }
}
