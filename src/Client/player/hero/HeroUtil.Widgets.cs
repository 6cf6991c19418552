namespace Client;

public static partial class HeroUtil
{
    const int NormalMood = 2;

    [ForScripts] public static void setHeroStarBg3(UISprite sprite, int protoId) => sprite.SpriteName = Row(protoId)?.star switch
    {
        1 => "n_lvdi",
        2 => "r_landi",
        3 => "sr_zidi",
        4 => "ssr_huangdi",
        _ => "",
    };

    /// <summary>Shows a hero's rarity as letters, such as R or SSR. The size of the sprite depends on the letters.</summary>
    [ForScripts] public static void setZiMuStarSp(UISprite sprite, int protoId)
    {
        var (name, width, height) = Row(protoId)?.star switch
        {
            1 => ("zimu_n", 23, 28),
            2 => ("zimu_r", 23, 30),
            3 => ("zimu_sr", 33, 30),
            4 => ("zimu_ssr", 33, 30),
            _ => (sprite.SpriteName, sprite.Width, sprite.Height),
        };
        sprite.SpriteName = name;
        sprite.Width = width;
        sprite.Height = height;
    }

    /// <summary>Shows a hero's face without the round medal around it, for tiles that have their own frame.</summary>
    public static void setHeroIconSp(UISprite sprite, int protoid) =>
        sprite.SpriteName = model_config.Instance.FindById(Row(protoid)?.resId ?? 0)?.TileFace ?? "";

    public static void setHeroName(UILabel label, BaseData roledata)
    {
        var proto = roledata.getValueInt32(ATTR_PROTOID);
        var key = roledata.getValueInt32(ATTR_TYPE) == CreatureDefine.TYPE_PLAYER ? Row(proto)?.namekey : creature_proto.Instance.FindById(proto)?.namekey;
        label.Text = Text(key);
    }

    public static void SetHeroMood(UISprite sprite, int mood)
    {
        sprite.Node.Active = mood != NormalMood;
        if (mood == NormalMood) return;
        sprite.SpriteName = mood switch
        {
            1 => "xinqing_nanguo",
            3 => "xinqing_kaixin",
            4 => "xinqing_xingyuncao",
            _ => "shuoming_tanhao",
        };
    }

    public static void SetBattleHeroTrendType(UISprite sprite, int attrtype)
    {
        if (attrtype >= 1 && attrtype <= m_trendStr.Length) sprite.SpriteName = m_trendStr[attrtype - 1];
    }

    /// <summary>Shows the background of a position on the battle board.</summary>
    public static void SetHeroUnitBgSp(UISprite sprite, int locationIndex) => sprite.SpriteName = $"ct_normal_{locationIndex}_xiaodi";

    /// <summary>Shows a hero's icon on the battle board, in the colour of its position.</summary>
    [ForScripts] public static void SetHeroUnitSp(UISprite sprite, int protoId, int locationIndex) =>
        (sprite.SpriteName, sprite.Color) = (Row(protoId)?.unit_icon ?? "", GetUnitNormalBgColor(locationIndex));

    public static void SetHeroUnitSmallSp(UISprite sprite, int protoId, int locationIndex) =>
        (sprite.SpriteName, sprite.Color) = (Row(protoId)?.unit_icon + "_s", GetUnitNormalBgColor(locationIndex));

    public static Color GetUnitNormalBgColor(int location) => location switch
    {
        1 => new Color(255, 215, 196),
        2 => new Color(196, 255, 228),
        3 => new Color(255, 246, 196),
        _ => new Color(196, 242, 255),
    };

    public static void SetHeroSpColorByStar(UISprite sprite, int star) => sprite.Color = star switch
    {
        HeroDefine.HERO_STAR_BLUE => new Color(107, 176, 234),
        HeroDefine.HERO_STAR_PURPLE => new Color(161, 114, 240),
        HeroDefine.HERO_STAR_GOLD => new Color(237, 161, 103),
        _ => ColorDefine.NORMAL_WHITE,
    };
}
