using SDL;

namespace Renderer;

/// <summary>Connects the engine to the system's clipboard and the screen while the window is open.</summary>
sealed class WindowDevice : IDisposable
{
    public WindowDevice()
    {
        Clipboard.System = (static () => SDL3.SDL_GetClipboardText() ?? "", static text => SDL3.SDL_SetClipboardText(text));
        (SystemInfo.GraphicsType, SystemInfo.GraphicsName) = ("OpenGL 3.3", Gl.CardName);
        // Prevents the game from changing the window's size. Only the player may do so.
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
