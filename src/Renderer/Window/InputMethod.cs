using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// On Linux an input method may take keys to make letters of them, as Korean, Japanese and Chinese need it. It gives back what it has no use for, behind the
/// letters that this ended. The library tells of each press before that: Enter would come before the last syllable, and Backspace would erase twice. So
/// a press that was taken waits here until it comes back, and counts for nothing when it does not.
/// </summary>
static unsafe class InputMethod
{
    const int KeyDown = 2;

    /// <summary>What comes back has lost its time.</summary>
    readonly record struct Press(uint Code, uint Held);

    static readonly List<(Press Press, KeyStroke Stroke)> waiting = [];

    static delegate* unmanaged[Cdecl]<KeyEvent*, nint, int> ask;
    static Press? taken;
    static nint takenAt;
    static Action<KeyStroke>? giveBack;

    /// <summary>To be called for each window, since the library forgets with the last one. Where it cannot be asked, every press counts at once.</summary>
    public static void Listen(nint library, Action<KeyStroke> onKey)
    {
        (giveBack, taken, takenAt) = (onKey, null, 0);
        waiting.Clear();
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libX11.so.6", out var system)) return;
        if (!NativeLibrary.TryGetExport(system, "XFilterEvent", out var question)) return;
        // The library keeps the address at which it asks.
        var state = HiddenFunctions.Kept(library, nameof(Raylib.InitWindow), "_glfw");
        var place = state.IndexOf(question);
        if (place < 0) return;
        ask = (delegate* unmanaged[Cdecl]<KeyEvent*, nint, int>)question;
        state[place] = (nint)(delegate* unmanaged[Cdecl]<KeyEvent*, nint, int>)&OnEvent;
    }

    /// <summary>Whether a press that the library tells of is in the hands of the input method.</summary>
    public static bool Keeps(KeyStroke stroke)
    {
        if (taken is not { } press) return false;
        waiting.Add((press, stroke));
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnEvent(KeyEvent* told, nint window)
    {
        if (told->Kind != KeyDown) return ask(told, window);
        // Some methods clear the number.
        var (press, time) = (new Press(told->Code, told->Held), told->Time);
        var isTaken = ask(told, window);
        taken = isTaken != 0 ? press : null;
        if (isTaken != 0) takenAt = time;
        // A new press that nobody wants: the library tells of it, and the method has done with all others.
        else if (time > takenAt) waiting.Clear();
        // Letters that the method has made come without a number.
        else if (press.Code != 0) Return(press);
        return isTaken;
    }

    /// <summary>They come back in their order, so whatever waits before this one never will.</summary>
    static void Return(Press press)
    {
        var at = waiting.FindIndex(each => each.Press == press);
        if (at < 0) return;
        var stroke = waiting[at].Stroke;
        waiting.RemoveRange(0, at + 1);
        giveBack?.Invoke(stroke);
    }

    [StructLayout(LayoutKind.Explicit)]
    struct KeyEvent
    {
        [FieldOffset(0)] public int Kind;
        [FieldOffset(56)] public nint Time;
        [FieldOffset(80)] public uint Held;
        [FieldOffset(84)] public uint Code;
    }
}
