namespace Client;

// Images that depend on a rank, a type or the language.
public static partial class UIUtils
{
    const int LastBadge = 3;
    const string LogoFolder = "ArtResource/UI/texture/codeLoad/platform/";

    /// <summary>Shows a badge for the first three ranks and a number for the others.</summary>
    public static void SetRankIndexShow(UILabel label, UISprite sprite, int rank)
    {
        var hasBadge = rank <= LastBadge;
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

    /// <summary>Returns the path of this build's own login background, or null for the default one.</summary>
    [ForScripts] public static string? getLoginBgTexturePath()
    {
        var name = Setting(AppConfig.CONFIG_OF_LOGIN_BG_NAME);
        return name.Length == 0 ? null : $"ArtResource/UI/texture/{name}.png";
    }

    /// <summary>Shows the game's logo in the player's language, or the common logo if there is none.</summary>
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
}
