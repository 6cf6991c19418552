using System.Numerics;
using System.Text;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>Hands mouse and keys to the engine: the left button is a finger, Esc the way back. F11, or Alt with Enter, is for the window itself.</summary>
sealed class WindowInput
{
    static readonly Dictionary<KeyboardKey, EditKey> keys = new()
    {
        [KeyboardKey.Backspace] = EditKey.Backspace, [KeyboardKey.Delete] = EditKey.Delete,
        [KeyboardKey.Left] = EditKey.Left, [KeyboardKey.Right] = EditKey.Right,
        [KeyboardKey.Home] = EditKey.Home, [KeyboardKey.End] = EditKey.End,
    };

    /// <summary>Once for each press, however long it lasts: they lead elsewhere.</summary>
    static readonly Dictionary<KeyboardKey, EditKey> leading = new()
    {
        [KeyboardKey.Enter] = EditKey.Enter, [KeyboardKey.KpEnter] = EditKey.Enter,
        [KeyboardKey.Tab] = EditKey.Tab, [KeyboardKey.Space] = EditKey.Space,
    };

    readonly InputState input;
    readonly FullScreen fullScreen;
    readonly bool isTold, isButtonTold;

    public WindowInput(InputState input, FullScreen fullScreen)
    {
        (this.input, this.fullScreen) = (input, fullScreen);
        isTold = WindowEvents.Tell(this);
        isButtonTold = isTold || WindowsMessages.Tell(this);
    }

    Vector2 Place
    {
        get
        {
            var mouse = Raylib.GetMousePosition();
            // On a fine screen macOS tells of points, which are larger than pixels.
            var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            return new Vector2(mouse.X * width / Math.Max(1, Raylib.GetScreenWidth()), height - mouse.Y * height / Math.Max(1, Raylib.GetScreenHeight()));
        }
    }

    /// <summary>To be called whenever the window has looked for events.</summary>
    public void Report()
    {
        input.ReportMove(Place);
        if (!isTold) Look();
    }

    public void OnButton(bool isDown)
    {
        if (isDown) input.ReportPress(Place);
        else input.ReportRelease(Place);
    }

    public void OnWheel(float notches) => input.ReportWheel(notches);

    public void OnLetter(int letter)
    {
        if (Rune.IsValid(letter)) input.ReportText(char.ConvertFromUtf32(letter));
    }

    /// <summary>A press with what is held at this moment: it may count a little later.</summary>
    public static KeyStroke StrokeOf(KeyboardKey key, bool isRepeat) => new(key, isRepeat,
        IsWith(key, KeyboardKey.LeftShift, KeyboardKey.RightShift),
        IsWith(key, KeyboardKey.LeftControl, KeyboardKey.RightControl, KeyboardKey.LeftSuper),
        IsWith(key, KeyboardKey.LeftAlt, KeyboardKey.RightAlt));

    public void OnKey(KeyStroke stroke)
    {
        var key = stroke.Key;
        if (keys.TryGetValue(key, out var edit)) input.ReportKey(edit);
        if (stroke.IsRepeat) return;
        if (key == KeyboardKey.F11 || key == KeyboardKey.Enter && stroke.HasAlt)
        {
            fullScreen.Ask();
            return;
        }
        if (leading.TryGetValue(key, out var lead)) input.ReportKey(lead == EditKey.Tab && stroke.HasShift ? EditKey.BackTab : lead);
        if (key is KeyboardKey.V or KeyboardKey.A && stroke.HasControl) input.ReportKey(key == KeyboardKey.V ? EditKey.Paste : EditKey.SelectAll);
        if (key == KeyboardKey.Escape) input.ReportBack();
    }

    static bool IsWith(KeyboardKey key, params ReadOnlySpan<KeyboardKey> any)
    {
        foreach (var other in any)
        {
            if (Raylib.IsKeyDown(other) || WindowsMessages.WereTogether(key, other)) return true;
        }
        return false;
    }

    /// <summary>Where nobody tells of events: what is down now and was not before.</summary>
    void Look()
    {
        if (!isButtonTold && Raylib.IsMouseButtonPressed(MouseButton.Left)) OnButton(true);
        if (!isButtonTold && Raylib.IsMouseButtonReleased(MouseButton.Left)) OnButton(false);
        if (Raylib.GetMouseWheelMove() is not 0 and var notches) OnWheel(notches);
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed()) OnLetter(letter);
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed()) OnKey(StrokeOf((KeyboardKey)key, isRepeat: false));
        foreach (var key in keys.Keys)
        {
            if (Raylib.IsKeyPressedRepeat(key)) OnKey(StrokeOf(key, isRepeat: true));
        }
    }
}

/// <summary>A key that went down, and what was held with it.</summary>
readonly record struct KeyStroke(KeyboardKey Key, bool IsRepeat, bool HasShift, bool HasControl, bool HasAlt);
