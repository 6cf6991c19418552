namespace Client;

// Sizes that depend on the screen, an image or a text.
public static partial class UIUtils
{
    const float NativeSize = 750f / 756f;
    const int TextBackgroundPadding = 106;

    /// <summary>Adapts the size of a list to a screen that is wider or higher than the design.</summary>
    public static void getgridwidth(ref float width, ref float height)
    {
        var screen = UIScreen.Instance;
        if (screen.GetChangeScale() != 1) height = height * screen.getScreenH() / UIScreen.SCREEN_MANUAL_HEIGHT;
        else width = width * screen.getScreenW() / UIScreen.SCREEN_MANUAL_WIDTH;
    }

    /// <summary>On narrow screens, enlarges a node by as much as the interface has shrunk.</summary>
    public static void ChangeUIAdjustByHeight(Node node) =>
        node.LocalScale = new System.Numerics.Vector3(1 / UIScreen.Instance.GetChangeScale());

    /// <summary>Gives a sprite the size of its image, times a factor.</summary>
    public static void changeSpriteToFixNormal(UISprite sprite, float scale)
    {
        ShowNatural(sprite, sprite.SpriteName);
        SetWidth(sprite, sprite.Width * scale * NativeSize);
    }

    /// <summary>Replaces the sprite's image, and enlarges the new image by the same factor as the old one.</summary>
    public static void changeSpriteToNowFix(UISprite sprite, string name)
    {
        var shown = sprite.Width;
        var before = ShowNatural(sprite, sprite.SpriteName);
        var now = ShowNatural(sprite, name);
        SetWidth(sprite, before > 0 ? (float)shown * now / before : now);
    }

    [ForScripts] public static void SetTextBgWidth(UISprite background, UILabel label) => background.Width = label.Width + TextBackgroundPadding;

    /// <summary>
    /// Returns the size of a render texture. It has the proportions of the screen, and its resolution depends on the graphics level.
    /// </summary>
    public static (int Width, int Height) GetRenderTextureSize(int width, int height)
    {
        var longSide = GamePerformance.Instance.m_Level switch
        {
            GamePerformance.LOW_LEVEL => 1228,
            GamePerformance.MIDDLE_LEVEL => 1843,
            _ => 2048,
        };
        return width < height
            ? ((int)MathF.Ceiling(width * longSide / (float)height), longSide)
            : (longSide, (int)MathF.Ceiling(height * longSide / (float)width));
    }

    /// <summary>Returns the offset of a cell in a row that is centred at 0.</summary>
    /// <param name="index">1 is the first cell.</param>
    public static int GetCellPosByMiddle(int cellWidth, int index, int total) =>
        cellWidth * (index - 1) - cellWidth * (total - 1) / 2;

    static int ShowNatural(UISprite sprite, string name)
    {
        (sprite.Sliced, sprite.KeepsAspect, sprite.SpriteName) = (false, false, name);
        sprite.SetNaturalSize();
        return sprite.Width;
    }

    static void SetWidth(UISprite sprite, float width)
    {
        sprite.KeepsAspect = true;
        sprite.Width = (int)MathF.Ceiling(width);
    }
}
