using System.Diagnostics;

namespace Engine;

/// <summary>The phone's layer has no such method, or the method failed.</summary>
public sealed class JavaException(string message) : Exception(message);

/// <summary>
/// The calls into the phone's own layer, as a table of answers. A desktop answers what it can and fails in the rest;
/// publisher editions and tests put in answers of their own.
/// </summary>
[NotForScripts]
public static class JavaBridge
{
    static readonly Dictionary<string, Func<object?[], object?>> answers = [];

    static JavaBridge() => Restore();

    /// <summary>Calls a method by its name, on a class other than the activity by "class.method".</summary>
    public static object? Call(string method, params object?[] arguments) =>
        answers.TryGetValue(method, out var answer) ? answer(arguments) : throw new JavaException($"this device has no {method}");

    public static T Call<T>(string method, params object?[] arguments) =>
        Call(method, arguments) is T result ? result : throw new JavaException($"{method} gave no {typeof(T).Name}");

    /// <summary>For calls that a device may lack: false when this one failed.</summary>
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

    public static void Answer(string method, Func<object?[], object?> answer) => answers[method] = answer;

    /// <summary>The device cannot do this.</summary>
    public static void Forget(string method) => answers.Remove(method);

    /// <summary>The phone's layer calls a node's component by the names of both, with one text.</summary>
    public static void SendMessage(string node, string method, string argument)
    {
        foreach (var component in World.Current.Find(node)?.Components ?? [])
        {
            if (component.GetType().GetMethod(method, [typeof(string)]) is not { } found) continue;
            found.Invoke(component, [argument]);
            return;
        }
        Log.Error($"the phone calls {method} on {node}, which is not there");
    }

    /// <summary>The answers of a desktop.</summary>
    public static void Restore()
    {
        answers.Clear();
        Answer("HideSplash", _ => null);
        Answer("SetDataFolder", _ => null);
        Answer("RestartApp", _ => { StartAgain(); return null; });
        Answer("get_android_id", _ => SystemInfo.DeviceId);
        // No advertising id and no serial number: nothing to give away.
        Answer("get_ad_id", _ => "");
        Answer("get_serial", _ => "");
        Answer("getUUID", _ => SystemInfo.DeviceId);
        Answer("copyTextToClipboard", arguments => Clipboard.Text = (string)arguments[0]!);
        // A desktop reminds nobody of a game that is closed.
        Answer("add_notify", _ => null);
        Answer("reset_notify", _ => null);
        // There is no download manager; callers then load by themselves.
        Answer("StartDownLoad", _ => 0);
        Answer("ClearDownLoad", _ => null);
        // In blocks of one kilobyte, since the phone counts them in 32 bits.
        Answer("android.os.StatFs.getBlockSize", _ => 1024);
        Answer("android.os.StatFs.getAvailableBlocks", arguments => (int)Math.Min(int.MaxValue, FreeSpace((string)arguments[0]!) / 1024));
    }

    /// <summary>Shares may have no drive to ask, or one that does not know its own size: whether something fits there shows in time.</summary>
    static long FreeSpace(string folder)
    {
        try
        {
            var drive = new DriveInfo(Path.GetFullPath(folder));
            return drive.TotalSize > 0 ? drive.AvailableFreeSpace : long.MaxValue;
        }
        catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
        {
            return long.MaxValue;
        }
    }

    static void StartAgain()
    {
        var program = Environment.ProcessPath!;
        var arguments = Environment.GetCommandLineArgs();
        // Run by the dotnet command, the program is its first argument.
        var isHosted = Path.GetFileNameWithoutExtension(program) == "dotnet";
        Process.Start(program, isHosted ? arguments : arguments[1..]).Dispose();
    }
}
