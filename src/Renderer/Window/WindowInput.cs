using SDL;
using static SDL.SDL3;

namespace Renderer;

/// <summary>
/// Passes input from mouse, touchscreen and keyboard to the engine. The left mouse button acts as a finger, and Esc goes back. F11 and Alt+Enter
/// switch between full screen and window.
/// </summary>
sealed unsafe class WindowInput(NativeWindow window, Ui ui, WindowSize windowSize)
{
    /// <summary>The time between two fetches of new events while the player types, in milliseconds.</summary>
    const int FetchInterval = 3;

    static readonly Dictionary<SDL_Keycode, EditKey> keys = new()
    {
        [SDL_Keycode.SDLK_BACKSPACE] = EditKey.Backspace, [SDL_Keycode.SDLK_DELETE] = EditKey.Delete,
        [SDL_Keycode.SDLK_LEFT] = EditKey.Left, [SDL_Keycode.SDLK_RIGHT] = EditKey.Right,
        [SDL_Keycode.SDLK_HOME] = EditKey.Home, [SDL_Keycode.SDLK_END] = EditKey.End,
    };

    /// <summary>Keys that click buttons or move to another text field.</summary>
    static readonly Dictionary<SDL_Keycode, EditKey> nonRepeatingKeys = new()
    {
        [SDL_Keycode.SDLK_RETURN] = EditKey.Enter, [SDL_Keycode.SDLK_KP_ENTER] = EditKey.Enter,
        [SDL_Keycode.SDLK_TAB] = EditKey.Tab, [SDL_Keycode.SDLK_SPACE] = EditKey.Space,
    };

    readonly InputState input = ui.Input;
    /// <summary>Null while no text field is selected.</summary>
    SDL_Rect? cursorArea;

    public bool HasFocus { get; private set; } = true;

    /// <summary>Whether the player has closed the window, or the system is shutting down.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>Passes all new events to the engine. Pauses the game while its window does not have the focus.</summary>
    public void Report()
    {
        var hadFocus = HasFocus;
        AudioSystem.TryFetchEvents(ReportAll);
        if (HasFocus != hadFocus) App.SetPaused(!HasFocus);
    }

    /// <summary>Turns text input on while a text field is selected. An input method shows its window at the field's cursor.</summary>
    public void UpdateTextInput()
    {
        var area = ui.Touch.SelectedField is { } field ? WindowAreaOf(field.CursorArea) : default(SDL_Rect?);
        if (area.Equals(cursorArea)) return;
        cursorArea = area;
        window.SetTextInput(area);
    }

    /// <summary>
    /// Waits for a part of the time or for all of it, without handling events. While a text field is selected, fetches them from the system every few
    /// milliseconds. Under X11, letters that are typed within the same frame would otherwise be lost if an input method is active.
    /// </summary>
    public void Sleep(int milliseconds)
    {
        Thread.Sleep(cursorArea is null ? milliseconds : Math.Min(milliseconds, FetchInterval));
        if (cursorArea is not null) AudioSystem.TryFetchEvents(SDL_PumpEvents);
    }

    /// <summary>Waits for an event without removing it from the queue. The next call of Report handles it.</summary>
    public static void Await(int milliseconds)
    {
        if (!AudioSystem.TryFetchEvents(() => SDL_WaitEventTimeout(null, milliseconds))) Thread.Sleep(milliseconds);
    }

    void ReportAll()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened)) Report(happened);
    }

    void Report(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.ReportMove(PixelAt(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                input.ReportPress(PixelAt(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                input.ReportRelease(PixelAt(happened.button.x, happened.button.y));
                break;
            // Ignores touchpads, which also move the mouse. Their events have no window.
            case >= SDL_EventType.SDL_EVENT_FINGER_DOWN and <= SDL_EventType.SDL_EVENT_FINGER_CANCELED when happened.tfinger.windowID != 0:
                Report(happened.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.ReportWheel(happened.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.ReportText(happened.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Report(happened.key);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                HasFocus = happened.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED;
                if (!HasFocus) ReleaseTouches();
                break;
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                IsClosed = true;
                break;
        }
    }

    /// <summary>
    /// Ends all drags without a click. If the player releases the mouse button or lifts a finger after another window has taken the focus, the system
    /// may not report it, and the map would follow the mouse.
    /// </summary>
    void ReleaseTouches()
    {
        ui.Touch.CancelClicks();
        input.ReportRelease(input.MousePosition);
        foreach (var touch in input.Touches)
        {
            if (touch.Id != InputState.MouseId) input.ReportRelease(touch.Position, touch.Id);
        }
    }

    void Report(in SDL_TouchFingerEvent touch)
    {
        var id = (int)touch.fingerID;
        var (width, height) = NativeWindow.CurrentSize;
        var position = new Vector2(touch.x * width, (1 - touch.y) * height);
        switch (touch.type)
        {
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                input.ReportPress(position, id);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                input.ReportMove(position, id);
                break;
            default:
                // The system cancels a touch if it takes the finger for a gesture of its own.
                if (touch.type == SDL_EventType.SDL_EVENT_FINGER_CANCELED) ui.Touch.CancelClicks();
                input.ReportRelease(position, id);
                break;
        }
    }

    void Report(in SDL_KeyboardEvent press)
    {
        var (key, held) = (press.key, press.mod);
        if (keys.TryGetValue(key, out var edit)) input.ReportKey(edit);
        if (press.repeat) return;
        if (key == SDL_Keycode.SDLK_F11 || key == SDL_Keycode.SDLK_RETURN && (held & SDL_Keymod.SDL_KMOD_ALT) != 0)
        {
            windowSize.ToggleFullScreen();
            return;
        }
        if (nonRepeatingKeys.TryGetValue(key, out var lead))
            input.ReportKey(lead == EditKey.Tab && (held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? EditKey.BackTab : lead);
        if (key == SDL_Keycode.SDLK_ESCAPE) input.ReportBack();
        // Ignores shortcuts with the right Alt key. On many keyboards it types special characters, and Windows also reports it as Control.
        if ((held & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) == 0 || (held & SDL_Keymod.SDL_KMOD_RALT) != 0) return;
        if (key == SDL_Keycode.SDLK_C) input.ReportKey(EditKey.Copy);
        if (key == SDL_Keycode.SDLK_X) input.ReportKey(EditKey.Cut);
        if (key == SDL_Keycode.SDLK_V) input.ReportKey(EditKey.Paste);
        if (key == SDL_Keycode.SDLK_A) input.ReportKey(EditKey.SelectAll);
    }

    /// <summary>Converts a position in the window to pixels, with the origin in the lower left corner.</summary>
    Vector2 PixelAt(float x, float y) => new Vector2(0, NativeWindow.CurrentSize.Height) + new Vector2(x, -y) * window.PixelDensity;

    /// <summary>Converts an area from interface space to the window's units, with the origin in the upper left corner.</summary>
    SDL_Rect WindowAreaOf(in UiRectangle area)
    {
        var (left, right) = (ui.View.ToPixel(new(area.Left, area.Top)), ui.View.ToPixel(new(area.Right, area.Bottom)));
        var density = window.PixelDensity;
        return new SDL_Rect
        {
            x = (int)(MathF.Min(left.X, right.X) / density), y = (int)((ui.View.PixelHeight - left.Y) / density),
            w = (int)(MathF.Abs(right.X - left.X) / density), h = (int)((left.Y - right.Y) / density),
        };
    }
}
