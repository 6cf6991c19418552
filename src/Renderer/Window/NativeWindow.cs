using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Renderer;

/// <summary>
/// A window of the operating system with an OpenGL context. Only the thread that opened the first window may use windows. On macOS, this must be the
/// program's main thread.
/// </summary>
public sealed unsafe class NativeWindow : IDisposable
{
    const SDL_WindowFlags WindowFlags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    SDL_Window* window;
    SDL_GLContextState* context;
    readonly bool isOffscreen;
    readonly GlErrors? errors;

    /// <exception cref="WindowException">The machine cannot show a window, for example because it has no display or no OpenGL 3.3.</exception>
    public NativeWindow(string title, int width, int height)
    {
        if (ConnectToDisplay() is { } missing) throw new WindowException(missing);
        isOffscreen = SDL_GetCurrentVideoDriver() == "offscreen";
        if (!TryToOpen(title, width, height) && !(SwitchToEgl() && TryToOpen(title, width, height))) throw new WindowException(WindowException.NoOpenGl);
        errors = new GlErrors();
        SetVerticalSync(false);
        Gl.EnableCulling();
        Gl.EnableBlending();
        Gl.SetDepthFunction(Gl.LessOrEqual);
    }

    /// <summary>Opens the window with its OpenGL context. Returns false if there is no OpenGL 3.3.</summary>
    bool TryToOpen(string title, int width, int height)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        window = SDL_CreateWindow(title, width, height, WindowFlags);
        if (window is not null) context = SDL_GL_CreateContext(window);
        // Also checks for a function that was added in OpenGL 3.3. On Windows, the built-in driver creates a context of an older version instead of
        // reporting an error.
        if (context is not null && SDL_GL_GetProcAddress("glVertexAttribDivisor") != 0) return true;
        Log.Warning($"No OpenGL 3.3: {SDL_GetError()}");
        Dispose();
        window = null;
        context = null;
        return false;
    }

    /// <summary>
    /// Uses OpenGL through EGL instead of GLX, which some remote desktops do not offer. With EGL, the processor can draw the pictures. Returns false if
    /// this is not possible.
    /// </summary>
    static bool SwitchToEgl()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return false;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        return SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1") && ConnectToDisplay() is null;
    }

    /// <summary>Returns an error message, or null if it worked.</summary>
    public static string? ConnectToDisplay()
    {
        if (!CanLoadLibrary()) return WindowException.OldLinux;
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0) return null;
        // Prefers X11: under Wayland, the window would have no title bar on a GNOME desktop without the library libdecor. Allows only these two
        // drivers. If there is no display, SDL would otherwise use another driver and draw over the console.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland");
        // Turns XInput2 off. With it, clicks count twice under some window managers, such as Openbox. Without it, a touchscreen only acts as a mouse
        // under X11.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // Turns SDL's signal handlers off, since the program has its own.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // Lets the click that brings the window to the front also count in the game.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // Reports fingers only as fingers, and pens only as a mouse. By default, the first finger also acts as the mouse, and a pen also as a finger.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        // Some computers set this variable for remote desktops. The X server then draws, but only with an older OpenGL, and SDL would end the program.
        if (OperatingSystem.IsLinux()) SDL_unsetenv_unsafe("LIBGL_ALWAYS_INDIRECT");
        SDL_SetAppMetadata("Tinholm", (Utf8String)null, "tinholm");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            return $"There is no display ({SDL_GetError()}). Start the game on a desktop, with SDL_VIDEO_DRIVER=offscreen, or with --headless.";
        // Keeps the OpenGL library loaded after a window is closed, so that its functions have the same addresses in the next window.
        SDL_GL_LoadLibrary((byte*)null);
        return null;
    }

    /// <summary>Whether this version of Linux is new enough for SDL. .NET also runs on older versions.</summary>
    static bool CanLoadLibrary()
    {
        try
        {
            SDL_GetVersion();
            return true;
        }
        catch (DllNotFoundException e) when (e.Message.Contains("GLIBC_", StringComparison.Ordinal))
        {
            return false;
        }
    }

    /// <summary>Shows an error in a message box of the system, and waits until the player closes it. Needs no window.</summary>
    public static void ShowError(string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Tinholm", text, null);

    /// <summary>The size of the current window in pixels. 0 without a window.</summary>
    public static (int Width, int Height) CurrentSize
    {
        get
        {
            int width = 0, height = 0;
            SDL_GetWindowSizeInPixels(SDL_GL_GetCurrentWindow(), &width, &height);
            return (width, height);
        }
    }

    public bool IsMinimized => Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
    public bool IsFullScreen => Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);

    bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(window) & flag) != 0;

    /// <summary>The number of pixels per unit of the window's positions and sizes. It is above 1 on high-resolution screens under macOS.</summary>
    public float PixelDensity => SDL_GetWindowPixelDensity(window);

    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode is null ? 0 : mode->refresh_rate;
        }
    }

    public SDL_Rect ScreenBounds
    {
        get
        {
            SDL_Rect bounds;
            SDL_GetDisplayBounds(SDL_GetDisplayForWindow(window), &bounds);
            return bounds;
        }
    }

    public void SetSize(int width, int height) => SDL_SetWindowSize(window, width, height);

    public void Center() => SDL_SetWindowPosition(window, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);

    public void SetFullScreen(bool isOn) => SDL_SetWindowFullscreen(window, isOn);

    public void SetVerticalSync(bool isOn) => SDL_GL_SetSwapInterval(isOn ? 1 : 0);

    /// <summary>Turns text input on or off, and with it the input method and the on-screen keyboard.</summary>
    /// <param name="cursor">The area next to which an input method shows its window. Null turns text input off.</param>
    public void SetTextInput(SDL_Rect? cursor)
    {
        if (cursor is not { } area)
        {
            SDL_StopTextInput(window);
            return;
        }
        SDL_SetTextInputArea(window, &area, 0);
        // Starts text input only if it is off, since a restart would discard the text that the player is composing.
        if (!SDL_TextInputActive(window)) SDL_StartTextInput(window);
    }

    /// <summary>Prevents the screen from turning off while the player watches without touching mouse or keyboard.</summary>
    public void KeepScreenOn(bool isOn)
    {
        if (isOn) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    /// <summary>Sets the window's icon. On macOS, the icon comes from the application's file instead.</summary>
    public void SetIcon(string file)
    {
        if (OperatingSystem.IsMacOS() || !File.Exists(file)) return;
        using var drawn = SKBitmap.Decode(file, new SKImageInfo(64, 64, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (drawn is null) return;
        var icon = SDL_CreateSurfaceFrom(drawn.Width, drawn.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, drawn.GetPixels(), drawn.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    public void Show()
    {
        errors!.Report();
        SDL_GL_SwapWindow(window);
        // Waits until the driver has finished this frame. Without a display, nothing else limits the frame rate, so unfinished frames would fill the
        // memory.
        if (isOffscreen) Gl.Finish();
    }

    public void Dispose()
    {
        errors?.Report();
        if (context is not null) SDL_GL_DestroyContext(context);
        if (window is not null) SDL_DestroyWindow(window);
    }
}
