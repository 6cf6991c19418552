using System.Collections;

namespace Client;

/// <summary>Helper methods for windows and cells. The methods for tweens, images and texts are in the class's other files.</summary>
public static partial class UIUtils
{
    const string CountSound = "exp_loop.mp3";
    /// <summary>While an amount counts up on the screen, the sound is repeated after this many frames.</summary>
    const int CountSoundFrames = 11;

    /// <summary>Shows a sprite in shades of grey. The renderer does this for all images whose colour is set to black.</summary>
    public static void setSpGray(UISprite sprite) => sprite.Color = Color.Black;
    public static void setSpNormal(UISprite sprite) => sprite.Color = Color.White;
    public static void SetEnabledColor(UISprite sprite, bool isLit) => sprite.Color = isLit ? Color.White : Color.Black;

    public static void setTextureGray(UITexture texture) => texture.Color = Color.Black;
    public static void setTextureNormal(UITexture texture) => texture.Color = Color.White;

    public static void SetClickable(UISprite button, bool isOn)
    {
        // Uses ?. because a button that is being destroyed no longer has a hit box.
        button.Node.Get<HitBox>()?.Enabled = isOn;
        button.Color = isOn ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
    }

    [ForScripts] public static void setBtnGrayOnly(UIButton button) => SetColors(button, Color.Black, Color.Black);
    [ForScripts] public static void setBtnNormalOnly(UIButton button) => SetColors(button, Color.White, ColorDefine.NORBTN_PRESSED_COLOR);

    /// <summary>Colours the widgets of all child nodes, but not the node's own widget.</summary>
    public static void SetAllChildColor(Node transform, Color color)
    {
        foreach (var child in transform.Children)
        {
            SetAllChildColor(child, color);
            if (child.Get<UIWidget>() is { } widget) widget.Color = color;
        }
    }

    public static void setStarlineColor(UIWidget widget, int star) =>
        SetStarColor(widget, star, [ColorDefine.H_QUALTY_1, ColorDefine.H_QUALTY_2, ColorDefine.H_QUALTY_3, ColorDefine.H_QUALTY_4]);

    public static void setStarlabelColor(UIWidget widget, int star) =>
        SetStarColor(widget, star, [ColorDefine.C_QUALTY_1, ColorDefine.C_QUALTY_2, ColorDefine.C_QUALTY_3, ColorDefine.C_QUALTY_4]);

    /// <summary>Moves a node to another parent without changing its position on the screen.</summary>
    public static void ChangeNodeParent(Node node, Node parent)
    {
        node.SetParent(parent);
        // Disables and re-enables the node, so that its components restart with the new parent.
        node.Active = !node.Active;
        node.Active = !node.Active;
    }

    /// <summary>Shows a number that counts up to its final value, one step per frame. Must be started as a coroutine.</summary>
    /// <param name="time">The number of frames.</param>
    public static IEnumerator LevelUp(UILabel label, Color normal, long start, long end, float time)
    {
        var step = Math.Max(1, (int)((end - start) / time));
        for (var frame = 0; frame < time; frame++)
        {
            label.Color = ColorDefine.NORMALORANGE1;
            label.Text = NumberTexts.Of(start);
            if (start < end) start += step;
            if (frame % CountSoundFrames == 0) GameInterface.p_soundmgr?.playUIEffectSound(CountSound, false, null);
            yield return null;
        }
        label.Color = normal;
        label.Text = NumberTexts.Of(end);
    }

    /// <summary>Flashes a label twice after its value has changed.</summary>
    /// <param name="pace">The time between two colours, in seconds.</param>
    /// <param name="normal">The label's colour at the end, even if the coroutine is stopped. White if null.</param>
    public static IEnumerator Blink(UILabel label, float pace, Color? normal = null)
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
            label.Color = normal ?? ColorDefine.NORMAL_WHITE;
        }
    }

    internal static Vector3 rotateV2WithVec3(Vector3 pivot, Vector3 point, float radians)
    {
        var (sin, cos) = MathF.SinCos(radians);
        var (x, y) = (point.X - pivot.X, point.Y - pivot.Y);
        return new Vector3(pivot.X + x * cos - y * sin, pivot.Y + x * sin + y * cos, point.Z);
    }

    /// <summary>One and two stars have the same colour.</summary>
    static void SetStarColor(UIWidget widget, int star, ReadOnlySpan<Color> colors)
    {
        if (star is >= 1 and <= 5) widget.Color = colors[Math.Max(star, 2) - 2];
    }

    static void SetColors(UIButton button, Color rest, Color pressed)
    {
        button.DefaultColor = rest;
        button.HoverColor = rest;
        button.PressedColor = pressed;
    }
}
