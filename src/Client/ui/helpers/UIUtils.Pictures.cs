namespace Client;

public static partial class UIUtils
{
    const int MaxBadgeRank = 3;
    const string LogoFolder = "ArtResource/UI/texture/codeLoad/platform/";
    const float NativeScale = 750f / 756f;
    const int TextBackgroundPadding = 106;

    public static void SetRankIndexShow(UILabel label, UISprite sprite, int rank)
    {
        var hasBadge = rank <= MaxBadgeRank;
        (label.Node.Active, sprite.Node.Active) = (!hasBadge, hasBadge);
        if (hasBadge) sprite.SpriteName = $"paihang_{rank}";
        else label.Text = $"{rank}";
    }

    public static void SetOutPostMonsterSpByDifficulty(UISprite sprite, int difficulty)
    {
        sprite.SpriteName = difficulty switch { 1 => Site(4), 2 => Site(5), 4 => "pin_Skull_tomato", _ => Site(6) };

        static string Site(int kind) => explore_site_proto.Instance.FindById(kind)?.icon ?? "";
    }

    [ForScripts] public static void SetTaskTypeIconByTaskType(UISprite sprite, int taskType) => sprite.SpriteName = taskType switch
    {
        10001 => "icon_duihualei",
        10003 => "icon_jianglilei",
        _ => "icon_putong",
    };

    public static string getLogoMatPath() => $"{LogoFolder}{LogoName}.mat";
    [ForScripts] public static string getLogoEffectMatPath() => $"{LogoFolder}{LogoName}_e.mat";
    public static string getCommonLogoMatPath() => $"{LogoFolder}logo_c.mat";
    public static bool getHadLogoTex() => true;

    /// <summary>Returns the path of the login background that this build's configuration defines, or null for the default one.</summary>
    [ForScripts] public static string? getLoginBgTexturePath()
    {
        var name = Setting(AppConfig.CONFIG_OF_LOGIN_BG_NAME);
        return name.Length == 0 ? null : $"ArtResource/UI/texture/{name}.png";
    }

    /// <summary>Shows the game's logo in the player's language, or the common logo if there is none for this language.</summary>
    public static void setLogoTexture(UITexture logo, Action? completed)
    {
        if (Setting(AppConfig.CONFIG_OF_LOGO_PATH).Length == 0 && NameOf(logo) == LogoName)
        {
            completed?.Invoke();
            return;
        }
        var path = getLogoMatPath();
        if (!getHadLogoTex() || !ResourceManager.Instance.checkBundleExistByResName(path)) path = getCommonLogoMatPath();
        logo.Node.Active = false;
        logo.Node.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(path, _ =>
        {
            logo.Node.Active = true;
            completed?.Invoke();
        });
    }

    static string LogoName
    {
        get
        {
            var name = Setting(AppConfig.CONFIG_OF_LOGO_RES_NAME);
            var languages = GameLanguageManager.Instance;
            return name.Length > 0 ? name : $"logo_{languages.getLanShort(languages.Lan, false)}";
        }
    }

    static string NameOf(UITexture texture) => texture.Source is Picture picture ? Path.GetFileNameWithoutExtension(picture.Name) : "";

    /// <summary>Enlarges the size of a list if the screen is wider or taller than the size for which the interface was designed.</summary>
    public static void getgridwidth(ref float width, ref float height)
    {
        var screen = UIScreen.Instance;
        if (screen.GetChangeScale() != 1) height = height * screen.getScreenH() / UIScreen.SCREEN_MANUAL_HEIGHT;
        else width = width * screen.getScreenW() / UIScreen.SCREEN_MANUAL_WIDTH;
    }

    /// <summary>Gives a node its normal size on narrow screens, where the whole user interface is scaled down.</summary>
    public static void ChangeUIAdjustByHeight(Node node) =>
        node.LocalScale = new System.Numerics.Vector3(1 / UIScreen.Instance.GetChangeScale());

    /// <summary>Resizes a sprite to the original size of its image, multiplied by a factor.</summary>
    public static void changeSpriteToFixNormal(UISprite sprite, float scale)
    {
        ShowAtNativeSize(sprite, sprite.SpriteName);
        SetWidth(sprite, sprite.Width * scale * NativeScale);
    }

    /// <summary>Replaces a sprite's image. Scales the new image by the same factor as the old one.</summary>
    public static void changeSpriteToNowFix(UISprite sprite, string name)
    {
        var shown = sprite.Width;
        var before = ShowAtNativeSize(sprite, sprite.SpriteName);
        var now = ShowAtNativeSize(sprite, name);
        SetWidth(sprite, before > 0 ? (float)shown * now / before : now);
    }

    [ForScripts] public static void SetTextBgWidth(UISprite background, UILabel label) => background.Width = label.Width + TextBackgroundPadding;

    /// <summary>
    /// Returns the size for a render texture. Its proportions are those of the screen, and its resolution depends on the graphics settings.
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

    /// <summary>Returns the horizontal position of a cell in a centred row.</summary>
    /// <param name="index">The number of the cell, starting at 1.</param>
    public static int GetCellPosByMiddle(int cellWidth, int index, int total) =>
        cellWidth * (index - 1) - cellWidth * (total - 1) / 2;

    static int ShowAtNativeSize(UISprite sprite, string name)
    {
        sprite.Sliced = false;
        sprite.KeepsAspect = false;
        sprite.SpriteName = name;
        sprite.SetNaturalSize();
        return sprite.Width;
    }

    static void SetWidth(UISprite sprite, float width)
    {
        sprite.KeepsAspect = true;
        sprite.Width = (int)MathF.Ceiling(width);
    }
}
