using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>Lends the game what the window knows of the machine: clipboard, screen, graphics.</summary>
static class WindowDevice
{
    const float PlainDpi = 96;

    public static void Lend()
    {
        Clipboard.System = (Raylib.GetClipboardText_, Raylib.SetClipboardText);
        Screen.Dpi = Raylib.GetWindowScaleDPI().X * PlainDpi;
        Screen.Resizer = Raylib.SetWindowSize;
        SystemInfo.GraphicsType = Rlgl.GetVersion().ToString();
        Shaders.IsKnown = ShaderKind.Has;
    }

    public static void TakeBack()
    {
        Clipboard.System = null;
        Screen.Resizer = null;
        Shaders.IsKnown = null;
    }
}
