namespace Shared;

/// <summary>
/// A guild's emblem: a background and an icon, each with its colour. All four are IDs of table rows. Messages contain them as a single number.
/// </summary>
public readonly record struct GuildEmblem(int Background, int BackgroundColour, int Icon, int IconColour)
{
    const int BitsPerPart = 8, Mask = 0xFF;

    /// <summary>For each background colour, the colour of the banner's cloth. It is the end of a sprite's name, such as "cloth_plum".</summary>
    static readonly string[] clothColours = ["plum", "tomato", "ember", "ember", "leaf", "petrol", "sky", "plum", "slate"];

    public static GuildEmblem Of(long symbol) =>
        new((int)(symbol >> 3 * BitsPerPart) & Mask, (int)(symbol >> 2 * BitsPerPart) & Mask, (int)(symbol >> BitsPerPart) & Mask, (int)symbol & Mask);

    /// <summary>Packs the emblem into a single number for messages. The number is negative if the background's ID is 128 or higher.</summary>
    public long ToSymbol() => (long)IconColour + (Icon << BitsPerPart) + (BackgroundColour << 2 * BitsPerPart) + (Background << 3 * BitsPerPart);

    /// <summary>
    /// Shows the emblem in the child sprites of a node: "Icon", "IconBg0" to "IconBg2" and, if it exists, "clothSp". IDs that are not in the tables
    /// are ignored.
    /// </summary>
    public void Paint(Node node)
    {
        if (guild_icon.Instance.FindById(Icon) is { } icon) Sprite("Icon").SpriteName = icon.iconname;
        if (guild_iconcolor.Instance.FindById(IconColour) is { } iconColour) Sprite("Icon").Color = ColourOf(iconColour.color);
        if (guild_bg.Instance.FindById(Background) is { } ground)
        {
            Sprite("IconBg0").SpriteName = ground.bgname;
            Sprite("IconBg1").SpriteName = ground.bgfill;
            Sprite("IconBg2").SpriteName = ground.bgmask;
        }
        if (guild_bgcolor.Instance.FindById(BackgroundColour) is { } groundColour) Sprite("IconBg1").Color = ColourOf(groundColour.color);
        if (node.Find("clothSp")?.Get<UISprite>() is { } cloth && BackgroundColour > 0 && BackgroundColour <= clothColours.Length)
            cloth.SpriteName = $"cloth_{clothColours[BackgroundColour - 1]}";

        UISprite Sprite(string name) => node.Child(name).Get<UISprite>()!;
    }

    /// <param name="parts">Red, green, blue and alpha, from 0 to 255.</param>
    public static Color ColourOf(List<int> parts) =>
        parts is [var red, var green, var blue, var alpha, ..] ? new Color((byte)red, (byte)green, (byte)blue, (byte)alpha) : Color.White;
}
