using static Client.AttrKeyDefine;

namespace Client;

// What widgets show of heroes.
public static partial class HeroUtil
{
    const int GoodMood = 2;

    [ForScripts] public static void setHeroStarBg3(UISprite sprite, int protoId) => sprite.SpriteName = Row(protoId)?.star switch
    {
        1 => "n_lvdi",
        2 => "r_landi",
        3 => "sr_zidi",
        4 => "ssr_huangdi",
        _ => "",
    };

    /// <summary>The letters of a hero's quality, in their own size.</summary>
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
        (sprite.SpriteName, sprite.Width, sprite.Height) = (name, width, height);
    }

    /// <summary>A hero's face, for a tile.</summary>
    public static void setHeroIconSp(UISprite sprite, int protoid) =>
        sprite.SpriteName = model_config.Instance.FindById(Row(protoid)?.resId ?? 0)?.TileFace ?? "";

    /// <summary>The name of a player's hero or of a monster.</summary>
    public static void setHeroName(UILabel label, BaseData roledata)
    {
        var proto = roledata.getValueInt32(ATTR_PROTOID);
        var key = roledata.getValueInt32(ATTR_TYPE) == CreatureDefine.TYPE_PLAYER ? Row(proto)?.namekey : creature_proto.Instance.FindById(proto)?.namekey;
        label.Text = Text(key);
    }

    /// <summary>A mood shows only when it is not the usual one.</summary>
    public static void SetHeroMood(UISprite sprite, int mood)
    {
        sprite.Node.Active = mood != GoodMood;
        if (mood == GoodMood) return;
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

    /// <summary>The ground of a place on the battle's board.</summary>
    public static void SetHeroUnitBgSp(UISprite sprite, int locationIndex) => sprite.SpriteName = $"ct_normal_{locationIndex}_xiaodi";

    /// <summary>What a hero is on the battle's board, in the colour of his place there.</summary>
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
