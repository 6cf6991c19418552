using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>Tells the engine of the screen and lends it the system's clipboard, as long as the window is open.</summary>
sealed class WindowDevice : IDisposable
{
    public WindowDevice()
    {
        Clipboard.System = (Raylib.GetClipboardText_, Raylib.SetClipboardText);
        SystemInfo.GraphicsType = "OpenGL 3.3";
        Screen.SizeWanted += KeepSize;
        KeepSize(0, 0, false);
    }

    /// <summary>The window keeps its size, for which all screens are made.</summary>
    static void KeepSize(int width, int height, bool fullScreen) => Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    public void Dispose()
    {
        Clipboard.System = null;
        Screen.SizeWanted -= KeepSize;
    }
}
