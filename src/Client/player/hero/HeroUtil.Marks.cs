namespace Client;

public static partial class HeroUtil
{
    /// <summary>The events that can change the result of <see cref="HeroListManager.GetHeroStatu"/>.</summary>
    public static readonly Event[] StateEvents =
    [
        Event.EXPLORE_HERO_HP_UPDATE, Event.EXPLORE_QUIT_SUC, Event.CURE_HERO_START, Event.CURE_HERO_FINISH,
        Event.SALLY_UPDATE_STATU, Event.SALLY_UPDATE_LIST, Event.BUILDING_PULLOUT_HERO, Event.TREAT_UPDATE,
    ];

    public static void ShowStars(UISprite[] stars, int star)
    {
        for (var i = 0; i < stars.Length; i++) stars[i].Node.Active = i < star;
    }

    /// <summary>Shows the stars centred in their parent node.</summary>
    public static void ShowStars(UISprite[] stars, int star, float gap)
    {
        ShowStars(stars, star);
        for (var i = 0; i < stars.Length; i++) stars[i].Node.LocalPosition = new((i - (star - 1) / 2f) * gap, 0, 0);
    }

    public static void ShowAwakenings(UISprite[] marks, int times)
    {
        for (var i = 0; i < marks.Length; i++) marks[i].SpriteName = i < times ? "juexing_chenggong" : "juexing_weichenggong";
    }

    public static void ShowAwakenings(UISprite[] marks, BaseData hero) => ShowAwakenings(marks, hero.getValueInt32(ATTR_WEAK_TIMES));

    public static void ShowBreakThroughs(UISprite[] marks, int times)
    {
        for (var i = 0; i < marks.Length; i++) marks[i].SpriteName = i < times ? "tupo" : "tupo_dikuang";
    }

    /// <summary>Shows the icon of a hero's state. If the hero is free, the sprite stays unchanged.</summary>
    /// <param name="addeffect">Whether to add a particle effect.</param>
    public static void setHeroState(UISprite sprite, HeroDefine.HeroStatu state, bool addeffect)
    {
        var (name, effect) = state switch
        {
            HeroDefine.HeroStatu.Explore => ("kapaizhuangtai_tansuo", "UI_kapaizhuangtai_03"),
            HeroDefine.HeroStatu.Sally => ("kapaizhuangtai_chuji", "UI_kapaizhuangtai_02"),
            HeroDefine.HeroStatu.SeriousInjury => ("kapaizhuangtai_zhongshang", "UI_kapaizhuangtai_04"),
            HeroDefine.HeroStatu.Cure => ("kapaizhuangtai_zhiliao", "UI_kapaizhuangtai_05"),
            HeroDefine.HeroStatu.Room => ("kapaizhuangtai_zhufang", "UI_kapaizhuangtai_01"),
            _ => (sprite.SpriteName, ""),
        };
        sprite.SpriteName = name;
        if (addeffect) sprite.Node.GetOrAdd<HeroStateEffect>().setData(effect);
    }

    internal static void ShowState(Node mark, UISprite sprite, HeroDefine.HeroStatu state, bool isShown, bool addeffect = false)
    {
        mark.Active = isShown;
        if (isShown) setHeroState(sprite, state, addeffect);
    }
}
