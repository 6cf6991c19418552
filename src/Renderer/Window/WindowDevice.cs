using Engine;
using SDL;

namespace Renderer;

/// <summary>Tells the engine of the screen and lends it the system's clipboard, as long as the window is open.</summary>
sealed class WindowDevice : IDisposable
{
    public WindowDevice()
    {
        Clipboard.System = (static () => SDL3.SDL_GetClipboardText() ?? "", static text => SDL3.SDL_SetClipboardText(text));
        SystemInfo.GraphicsType = "OpenGL 3.3";
        // The player alone chooses the size of the window.
        Screen.IsFixed = true;
        Shaders.IsKnown = ShaderKind.Has;
    }

    public void Dispose()
    {
        Clipboard.System = null;
        Screen.IsFixed = false;
        Shaders.IsKnown = null;
    }
}
