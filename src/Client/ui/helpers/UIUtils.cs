using System.Collections;
using System.Numerics;

namespace Client;

/// <summary>
/// Small chores that windows and cells share. This file: looks of whole nodes and counters; the others: tweeners,
/// sizes, texts, pictures.
/// </summary>
public static partial class UIUtils
{
    const string CountSound = "exp_loop.mp3";
    /// <summary>Frames that the sound lasts.</summary>
    const int CountPace = 11;

    /// <summary>What cannot be used is tinted black, which draws in greys.</summary>
    public static void setSpGray(UISprite sprite) => sprite.Color = Color.Black;
    public static void setSpNormal(UISprite sprite) => sprite.Color = Color.White;
    /// <summary>What can be used shines, all else is grey.</summary>
    public static void SetLit(UISprite sprite, bool isLit) => sprite.Color = isLit ? Color.White : Color.Black;

    public static void setTextureGray(UITexture texture) => texture.Color = Color.Black;
    public static void setTextureNormal(UITexture texture) => texture.Color = Color.White;

    /// <summary>A button that cannot be clicked now is grey.</summary>
    public static void SetClickable(UISprite button, bool isOn)
    {
        // What is just going has none any more.
        button.Node.Get<HitBox>()?.Enabled = isOn;
        button.Color = isOn ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
    }

    [ForScripts] public static void setBtnGrayOnly(UIButton button) => SetColors(button, Color.Black, Color.Black);
    [ForScripts] public static void setBtnNormalOnly(UIButton button) => SetColors(button, Color.White, ColorDefine.NORBTN_PRESSED_COLOR);

    /// <summary>Colours all widgets below a node, but not its own.</summary>
    public static void SetAllChildColor(Node transform, Color color)
    {
        foreach (var child in transform.Children)
        {
            SetAllChildColor(child, color);
            if (child.Get<UIWidget>() is { } widget) widget.Color = color;
        }
    }

    /// <summary>The line around what has 1 to 5 stars.</summary>
    public static void setStarlineColor(UIWidget widget, int star) =>
        ShowStars(widget, star, [ColorDefine.H_QUALTY_1, ColorDefine.H_QUALTY_2, ColorDefine.H_QUALTY_3, ColorDefine.H_QUALTY_4]);

    public static void setStarlabelColor(UIWidget widget, int star) =>
        ShowStars(widget, star, [ColorDefine.C_QUALTY_1, ColorDefine.C_QUALTY_2, ColorDefine.C_QUALTY_3, ColorDefine.C_QUALTY_4]);

    /// <summary>Moves a node below another one, where it stays in place.</summary>
    public static void ChangeNodeParent(Node node, Node parent)
    {
        node.SetParent(parent);
        // Off and on again, so that everything on it comes up below its new parent.
        node.Active = !node.Active;
        node.Active = !node.Active;
    }

    /// <summary>
    /// Counts a label up, one step a frame, and ends on the last value in the normal colour. The caller runs it as a
    /// routine of one of its components.
    /// </summary>
    /// <param name="time">The number of frames.</param>
    public static IEnumerator LevelUp(UILabel label, Color normal, long start, long end, float time)
    {
        var step = Math.Max(1, (int)((end - start) / time));
        for (var frame = 0; frame < time; frame++)
        {
            label.Color = ColorDefine.NORMALORANGE1;
            label.Text = NumberTexts.Of(start);
            if (start < end) start += step;
            if (frame % CountPace == 0) GameInterface.p_soundmgr?.playUIEffectSound(CountSound, false, null);
            yield return null;
        }
        label.Color = normal;
        label.Text = NumberTexts.Of(end);
    }

    /// <summary>A value that has changed lights up twice, and is white however that ends. The caller runs it as a routine of one of its components.</summary>
    /// <param name="pace">Seconds from one colour to the next.</param>
    public static IEnumerator Blink(UILabel label, float pace)
    {
        try
        {
            foreach (var color in (Color[])[ColorDefine.NORMALGREEN, ColorDefine.NORMAL_WHITE, ColorDefine.NORMALGREEN])
            {
                yield return new Wait(pace);
                label.Color = color;
            }
            yield return new Wait(pace);
        }
        finally
        {
            label.Color = ColorDefine.NORMAL_WHITE;
        }
    }

    /// <summary>A point turned around another one in the plane of the screen.</summary>
    internal static Vector3 rotateV2WithVec3(Vector3 pivot, Vector3 point, float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        var (x, y) = (point.X - pivot.X, point.Y - pivot.Y);
        return new Vector3(pivot.X + x * cos - y * sin, pivot.Y + x * sin + y * cos, point.Z);
    }

    /// <summary>One star and two look the same.</summary>
    static void ShowStars(UIWidget widget, int star, ReadOnlySpan<Color> colors)
    {
        if (star is >= 1 and <= 5) widget.Color = colors[Math.Max(star, 2) - 2];
    }

    static void SetColors(UIButton button, Color rest, Color pressed) =>
        (button.DefaultColor, button.HoverColor, button.PressedColor) = (rest, rest, pressed);
}
