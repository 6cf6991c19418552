using System.Numerics;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>Hands mouse and keys to the engine: the left button is a finger, Esc the way back.</summary>
static class WindowInput
{
    static readonly (KeyboardKey Key, EditKey Meaning)[] keys =
    [
        (KeyboardKey.Backspace, EditKey.Backspace), (KeyboardKey.Delete, EditKey.Delete),
        (KeyboardKey.Left, EditKey.Left), (KeyboardKey.Right, EditKey.Right),
        (KeyboardKey.Home, EditKey.Home), (KeyboardKey.End, EditKey.End),
        (KeyboardKey.Enter, EditKey.Enter), (KeyboardKey.KpEnter, EditKey.Enter), (KeyboardKey.Tab, EditKey.Tab),
    ];

    public static void Report(InputState input)
    {
        while (MousePresses.Next(out var isPress, out var place))
        {
            if (isPress) input.ReportPress(FromBelow(place));
            else input.ReportRelease(FromBelow(place));
        }
        var position = FromBelow(Raylib.GetMousePosition());
        input.ReportMove(position);
        if (!MousePresses.AreHeard && Raylib.IsMouseButtonPressed(MouseButton.Left)) input.ReportPress(position);
        if (!MousePresses.AreHeard && Raylib.IsMouseButtonReleased(MouseButton.Left)) input.ReportRelease(position);
        if (Raylib.GetMouseWheelMove() is not 0 and var notches) input.ReportWheel(notches);
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            input.ReportText(char.ConvertFromUtf32(letter));
        // The queue also knows keys that are up again by now.
        for (var key = (KeyboardKey)Raylib.GetKeyPressed(); key != KeyboardKey.Null; key = (KeyboardKey)Raylib.GetKeyPressed()) Report(input, key);
        foreach (var (key, _) in keys)
            if (Raylib.IsKeyPressedRepeat(key)) Report(input, key);
    }

    static Vector2 FromBelow(Vector2 place) => place with { Y = Raylib.GetRenderHeight() - place.Y };

    static void Report(InputState input, KeyboardKey pressed)
    {
        foreach (var (key, meaning) in keys)
            if (key == pressed) input.ReportKey(meaning);
        var command = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl)
            || Raylib.IsKeyDown(KeyboardKey.LeftSuper);
        if (command && pressed == KeyboardKey.V) input.ReportKey(EditKey.Paste);
        if (pressed == KeyboardKey.Escape) input.ReportBack();
    }
}
