using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// Each press and release of the left button as it comes, however long a frame takes. The window's library only tells how the button
/// stands when it is asked, which is all that is left where it cannot be listened to.
/// </summary>
static unsafe class MousePresses
{
    const int Left = 0, Pressed = 1;

    static readonly Queue<(bool IsPress, Vector2 Place)> presses = [];
    static delegate* unmanaged[Cdecl]<nint, int, int, int, void> before;

    public static bool AreHeard { get; private set; }

    /// <summary>To be called once the window is open, in its thread.</summary>
    public static void Listen()
    {
        AreHeard = false;
        presses.Clear();
        if (LibrarySymbols.Find("libraylib", "glfwGetCurrentContext", "glfwSetMouseButtonCallback") is not [var current, var listen]) return;
        var window = ((delegate* unmanaged[Cdecl]<nint>)current)();
        if (window == 0) return;
        before = (delegate* unmanaged[Cdecl]<nint, int, int, int, void>)((delegate* unmanaged[Cdecl]<nint, nint, nint>)listen)(window, (nint)(delegate* unmanaged[Cdecl]<nint, int, int, int, void>)&Hear);
        AreHeard = true;
    }

    public static bool Next(out bool isPress, out Vector2 place)
    {
        var isAny = presses.TryDequeue(out var press);
        (isPress, place) = press;
        return isAny;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(nint window, int button, int action, int modifiers)
    {
        if (button == Left) presses.Enqueue((action == Pressed, Raylib.GetMousePosition()));
        if (before is not null) before(window, button, action, modifiers);
    }
}
