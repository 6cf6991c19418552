using Engine;
using Pictures;
using SDL;
using static SDL.SDL3;

namespace Renderer.Tests;

/// <summary>Tests for events that begin and end within one frame.</summary>
public sealed unsafe class WindowInputTests
{
    const SDL_Keymod None = SDL_Keymod.SDL_KMOD_NONE, Shift = SDL_Keymod.SDL_KMOD_LSHIFT, Control = SDL_Keymod.SDL_KMOD_LCTRL;
    const SDL_Keymod Alt = SDL_Keymod.SDL_KMOD_LALT, AltGr = SDL_Keymod.SDL_KMOD_RALT;

    [Fact]
    public void Short_clicks_and_keys_reach_the_interface() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        var (clicks, typed, backs, wheel) = (0, "", 0, 0f);
        root.Sprite("bead_ember", 100, 100, 200, 60).Node.OnClick(() => clicks++);
        world.Input += () =>
        {
            var input = world.Ui.Input;
            typed += input.TypedText;
            backs += input.Back ? 1 : 0;
            wheel += input.Wheel;
        };
        window.Run(2);
        for (var i = 0; i < 5; i++) Click(200, 130);
        Type("a"u8);
        Type("é"u8);
        Press(SDL_Keycode.SDLK_ESCAPE);
        TurnWheel(3);
        window.Run(20);
        Assert.Equal((5, "aé", 1, 3f), (clicks, typed, backs, wheel));
    });

    /// <summary>Each finger is a touch of its own, so that two of them can zoom. Only a finger that is lifted clicks.</summary>
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_FINGER_UP, 1)]
    [InlineData(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 0)]
    public void Two_fingers_touch_the_interface(SDL_EventType end, int expected) => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        var clicks = 0;
        root.Sprite("bead_ember", 100, 100, 200, 60).Node.OnClick(() => clicks++);
        window.Run(2);
        MoveFinger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 1, 200, 130);
        MoveFinger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 2, 600, 375);
        MoveFinger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 3, 200, 130, isTouchpad: true);
        window.Run(3);
        Assert.Equal([new(200, 620), new(600, 375)], world.Ui.Input.Touches.Select(static touch => touch.Position));
        MoveFinger(end, 2, 600, 375);
        MoveFinger(end, 1, 200, 130);
        window.Run(3);
        Assert.Equal((false, expected), (world.Ui.Touch.IsDown, clicks));
    });

    [Theory]
    [InlineData(SDL_Keycode.SDLK_BACKSPACE, None, false, EditKey.Backspace)]
    [InlineData(SDL_Keycode.SDLK_BACKSPACE, None, true, EditKey.Backspace)]
    [InlineData(SDL_Keycode.SDLK_RETURN, None, false, EditKey.Enter)]
    [InlineData(SDL_Keycode.SDLK_RETURN, None, true, null)]
    [InlineData(SDL_Keycode.SDLK_TAB, Shift, false, EditKey.BackTab)]
    [InlineData(SDL_Keycode.SDLK_C, Control, false, EditKey.Copy)]
    [InlineData(SDL_Keycode.SDLK_X, Control, false, EditKey.Cut)]
    [InlineData(SDL_Keycode.SDLK_V, Control, false, EditKey.Paste)]
    [InlineData(SDL_Keycode.SDLK_A, Control, false, EditKey.SelectAll)]
    [InlineData(SDL_Keycode.SDLK_A, Control | AltGr, false, null)]
    [InlineData(SDL_Keycode.SDLK_A, None, false, null)]
    public void Keys_edit_text(SDL_Keycode key, SDL_Keymod held, bool isRepeat, EditKey? expected) => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        EditKey? edited = null;
        world.Input += () => edited ??= world.Ui.Input.Strokes.FirstOrDefault().Key;
        window.Run(2);
        Press(key, held, isRepeat);
        window.Run(3);
        Assert.Equal(expected, edited);
    });

    [Theory]
    [InlineData(SDL_Keycode.SDLK_F11, None)]
    [InlineData(SDL_Keycode.SDLK_RETURN, Alt)]
    public void Key_toggles_full_screen(SDL_Keycode key, SDL_Keymod held) => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        foreach (var expected in new[] { 1, 0 })
        {
            Press(key, held);
            window.Run(3);
            Assert.Equal(expected, Preferences.GetInt("fullscreen"));
        }
    });

    [Fact]
    public void Text_input_is_active_only_at_the_cursor_of_a_selected_field() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        var field = root.Sprite("plate", 100, 100, 200, 60).Node.Add<UIInput>();
        window.Run(2);
        var native = SDL_GL_GetCurrentWindow();
        Assert.False(SDL_TextInputActive(native));
        Click(200, 130);
        window.Run(4);
        Assert.True(SDL_TextInputActive(native));
        SDL_Rect area;
        SDL_GetTextInputArea(native, &area, null);
        Assert.InRange(area.x, 100, 150);
        Assert.InRange(area.y, 100, 160);
        field.Deselect();
        window.Run(2);
        Assert.False(SDL_TextInputActive(native));
    });

    [Fact]
    public void Game_is_paused_while_its_window_lacks_the_focus() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        window.Run(2);
        var pauses = new List<bool>();
        App.Paused += pauses.Add;
        foreach (var type in new[] { SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED })
        {
            ChangeWindow(type);
            window.Run(2);
        }
        App.Paused -= pauses.Add;
        Assert.Equal([true, false], pauses);
    });

    [Fact]
    public void Touches_end_without_a_click_if_another_window_takes_the_focus() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        var clicks = 0;
        root.Sprite("bead_ember", 100, 100, 200, 60).Node.OnClick(() => clicks++);
        window.Run(2);
        ChangeMouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 200, 130);
        MoveFinger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 1, 200, 130);
        window.Run(2);
        Assert.Equal(2, world.Ui.Input.Touches.Count);
        ChangeWindow(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        window.Run(3);
        Assert.Equal((false, 0), (world.Ui.Touch.IsDown, clicks));
    });

    static void ChangeWindow(SDL_EventType type)
    {
        var change = new SDL_Event { window = new() { type = type } };
        SDL_PushEvent(&change);
    }

    static void Press(SDL_Keycode key, SDL_Keymod held = None, bool isRepeat = false)
    {
        var press = new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, mod = held, down = true, repeat = isRepeat } };
        SDL_PushEvent(&press);
    }

    static void Click(float x, float y)
    {
        ChangeMouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, x, y);
        ChangeMouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, x, y);
    }

    static void ChangeMouse(SDL_EventType type, float x, float y)
    {
        var change = new SDL_Event { button = new() { type = type, button = (byte)SDLButton.SDL_BUTTON_LEFT, x = x, y = y } };
        SDL_PushEvent(&change);
    }

    /// <param name="isTouchpad">Touchpads report their fingers without a window.</param>
    static void MoveFinger(SDL_EventType type, ulong id, float x, float y, bool isTouchpad = false)
    {
        var (width, height) = NativeWindow.CurrentSize;
        var window = isTouchpad ? 0 : SDL_GetWindowID(SDL_GL_GetCurrentWindow());
        var change = new SDL_Event { tfinger = new() { type = type, fingerID = (SDL_FingerID)id, x = x / width, y = y / height, windowID = window } };
        SDL_PushEvent(&change);
    }

    /// <param name="letters">Must be a literal, because the event keeps a pointer to its memory.</param>
    static void Type(ReadOnlySpan<byte> letters)
    {
        fixed (byte* text = letters)
        {
            var typed = new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = text } };
            SDL_PushEvent(&typed);
        }
    }

    static void TurnWheel(float notches)
    {
        var turned = new SDL_Event { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = notches } };
        SDL_PushEvent(&turned);
    }
}
