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

    public static void Report(InputState input, WindowArea area)
    {
        var mouse = Raylib.GetMousePosition();
        var position = new Vector2(mouse.X - area.X, Raylib.GetRenderHeight() - mouse.Y - area.Y);
        input.ReportMove(position);
        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) input.ReportPress(position);
        if (Raylib.IsMouseButtonReleased(MouseButton.Left)) input.ReportRelease(position);
        if (Raylib.GetMouseWheelMove() is not 0 and var notches) input.ReportWheel(notches);
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            input.ReportText(char.ConvertFromUtf32(letter));
        foreach (var (key, meaning) in keys)
        {
            if (Raylib.IsKeyPressed(key) || Raylib.IsKeyPressedRepeat(key)) input.ReportKey(meaning);
        }
        var command = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl)
            || Raylib.IsKeyDown(KeyboardKey.LeftSuper);
        if (command && Raylib.IsKeyPressed(KeyboardKey.V)) input.ReportKey(EditKey.Paste);
        if (Raylib.IsKeyPressed(KeyboardKey.Escape)) input.ReportBack();
    }
}
