using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// The part of the window in which the game stands, in pixels from the lower left corner: as large as fits, in the form
/// for which all screens are made. What is left beside it stays black.
/// </summary>
public readonly record struct WindowArea(int X, int Y, int Width, int Height)
{
    public static WindowArea Now => Within(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    public static WindowArea Within(int width, int height)
    {
        var isWide = (long)width * UiView.DesignHeight > (long)height * UiView.DesignWidth;
        var (used, high) = isWide
            ? (height * UiView.DesignWidth / UiView.DesignHeight, height)
            : (width, (width * UiView.DesignHeight + UiView.DesignWidth - 1) / UiView.DesignWidth);
        return new((width - used) / 2, (height - high) / 2, used, high);
    }

    /// <summary>Covers what scenes have drawn beside it.</summary>
    public void BlackenRest()
    {
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Clear(0, 0, X, height);
        Clear(X + Width, 0, width - X - Width, height);
        Clear(0, 0, width, Y);
        Clear(0, Y + Height, width, height - Y - Height);
    }

    static void Clear(int x, int y, int width, int height)
    {
        if (width <= 0 || height <= 0) return;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }
}
