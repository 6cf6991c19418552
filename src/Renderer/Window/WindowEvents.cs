using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// Hears each press as the window's system tells of it. The library itself only keeps what is down when it looks, and so
/// forgets whatever begins and ends during one long frame.
/// </summary>
static unsafe class WindowEvents
{
    public const int Release = 0, Press = 1, Repeat = 2;

    static delegate* unmanaged[Cdecl]<nint, int, int, int, void> nextButton;
    static delegate* unmanaged[Cdecl]<nint, double, double, void> nextScroll;
    static delegate* unmanaged[Cdecl]<nint, int, int, int, int, void> nextKey;
    static delegate* unmanaged[Cdecl]<nint, uint, void> nextLetter;
    static delegate* unmanaged[Cdecl]<int, int, byte*> nameOf;
    static WindowInput? listener;

    /// <summary>Tells a listener from now on. False when this system keeps its events to itself.</summary>
    public static bool Tell(WindowInput input)
    {
        if (!NativeLibrary.TryLoad("raylib", typeof(Raylib).Assembly, null, out var library)) return false;
        if (HiddenFunctions.Find(library, nameof(Raylib.InitWindow), "glfwGetCurrentContext", "glfwSetMouseButtonCallback",
            "glfwSetScrollCallback", "glfwSetKeyCallback", "glfwSetCharCallback", "glfwGetKeyName") is not [var current, var button, var scroll, var key, var letter, var name]) return false;
        var window = ((delegate* unmanaged[Cdecl]<nint>)current)();
        if (window == 0) return false;
        listener = input;
        nameOf = (delegate* unmanaged[Cdecl]<int, int, byte*>)name;
        // Each gives who has listened so far: the library wants to know as well.
        nextButton = ((delegate* unmanaged[Cdecl]<nint, delegate* unmanaged[Cdecl]<nint, int, int, int, void>, delegate* unmanaged[Cdecl]<nint, int, int, int, void>>)button)(window, &OnButton);
        nextScroll = ((delegate* unmanaged[Cdecl]<nint, delegate* unmanaged[Cdecl]<nint, double, double, void>, delegate* unmanaged[Cdecl]<nint, double, double, void>>)scroll)(window, &OnScroll);
        nextKey = ((delegate* unmanaged[Cdecl]<nint, delegate* unmanaged[Cdecl]<nint, int, int, int, int, void>, delegate* unmanaged[Cdecl]<nint, int, int, int, int, void>>)key)(window, &OnKey);
        nextLetter = ((delegate* unmanaged[Cdecl]<nint, delegate* unmanaged[Cdecl]<nint, uint, void>, delegate* unmanaged[Cdecl]<nint, uint, void>>)letter)(window, &OnLetter);
        InputMethod.Listen(library, input.OnKey);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnButton(nint window, int button, int action, int modifiers)
    {
        if (nextButton is not null) nextButton(window, button, action, modifiers);
        if (button == (int)MouseButton.Left) listener?.OnButton(action != Release);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnScroll(nint window, double x, double y)
    {
        if (nextScroll is not null) nextScroll(window, x, y);
        listener?.OnWheel((float)y);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnKey(nint window, int key, int code, int action, int modifiers)
    {
        if (nextKey is not null) nextKey(window, key, code, action, modifiers);
        if (action == Release) return;
        var stroke = WindowInput.StrokeOf(Written(key, code), action == Repeat);
        if (!InputMethod.Keeps(stroke)) listener?.OnKey(stroke);
    }

    /// <summary>The key by its letter where that is a Latin one, else by its place: the French A is where others have their Q.</summary>
    static KeyboardKey Written(int key, int code)
    {
        var name = nameOf(key, code);
        return name is not null && char.IsAsciiLetter((char)name[0]) && name[1] == 0 ? (KeyboardKey)char.ToUpperInvariant((char)name[0]) : (KeyboardKey)key;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnLetter(nint window, uint letter)
    {
        if (nextLetter is not null) nextLetter(window, letter);
        listener?.OnLetter((int)letter);
    }
}
