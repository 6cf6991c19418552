using static Shared.CommonValueDefine;

namespace Client;

/// <summary>Actions for a single hero: locking, dyeing and commenting.</summary>
public sealed partial class HeroInfoManager : BaseManager<HeroInfoManager>
{
    const string ModelPreference = "showmodeorpic";
    const int BreakThroughCondition = 1, AwakeningCondition = 2;

    public HeroInfoManager()
    {
        regist<HeroInfoWnd>(WndNameDefine.HERO_INFO_WND);
        regist<HeroMationWnd>(WndNameDefine.HEROMATION_WND);
        regist<ShareWnd>(WndNameDefine.SHARE_WND);
        regist<HeroDollInfoWnd>(WndNameDefine.HERODOLLINFO_WND);
    }

    public void ChangeLockState(long heroid, bool state)
    {
        if (state) send_hero_lock_c2s(heroid);
        else send_hero_unlock_c2s(heroid);
    }

    public void openHeroInfoWnd(BaseData herodata) => Show(herodata, OpenHeroInfotype.HeroInfo);

    /// <summary>Shows the general details of a hero, which are the same for all players. The player does not need to own the hero.</summary>
    internal static void ShowGeneralInfo(BaseData hero) => Show(hero, OpenHeroInfotype.Proto);

    /// <summary>Shows one of the player's own heroes, whom the player can then train, dress and so on.</summary>
    internal static void ShowOwnHero(BaseData hero) => Show(hero, OpenHeroInfotype.Normal);

    static void Show(BaseData hero, OpenHeroInfotype type) =>
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.HERO_INFO_WND, type, new List<BaseData> { hero }, 0);

    /// <summary>Returns the ID of the row in common_data_proto that contains the number of shards needed for a hero with this many stars.</summary>
    public string getStarCommon(int start) => start switch { 5 => COMMON_FIVECHIPS, 4 => COMMON_FOURCHIPS, _ => COMMON_THREECHIPS };

    /// <summary>
    /// Whether the player can already dye a hero's clothes, hair or weapon. Each of them can require a number of breakthroughs or of awakenings.
    /// </summary>
    public bool testOpenState(BaseData data, int type, int value) => type switch
    {
        AwakeningCondition => data.getValueInt32(AttrKeyDefine.ATTR_WEAK_TIMES) >= value,
        BreakThroughCondition => data.getValueInt32(AttrKeyDefine.ATTR_BREAK_TIMES) >= value,
        _ => true,
    };

    /// <summary>Whether heroes are shown as 3D models instead of portraits.</summary>
    public bool getIsModel()
    {
        if (!Preferences.Has(ModelPreference)) saveIsMode(true);
        return Preferences.GetInt(ModelPreference) == 1;
    }

    public void saveIsMode(bool m_isModel) => Preferences.SetInt(ModelPreference, m_isModel ? 1 : 0);

    /// <summary>Whether the hero's second robot slot is unlocked. The last breakthrough unlocks it.</summary>
    public bool isopenTwoEquip(BaseData data) =>
        int.TryParse(hero_break_limit_proto.Instance.Last()?.id, out var last) && data.getValueInt32(AttrKeyDefine.ATTR_BREAK_TIMES) >= last;

    /// <summary>Always false, unless a script replaces this method.</summary>
    public bool getIsInSelfModel(int singlemodelId) => false;

    // These methods are empty, because the changes arrive in a separate message that updates the hero's attributes.
    public void recv_hero_levelup_s2c(hero_levelup_s2c msg) { }
    public void recv_hero_lock_success_s2c(hero_lock_success_s2c msg) { }
    public void recv_hero_unlock_success_s2c(hero_unlock_success_s2c msg) { }
    public void recv_hero_upgrade_success_s2c(hero_upgrade_success_s2c msg) { }

    /// <summary>Empty, because <see cref="BoardGirlManager"/> shows the reason.</summary>
    public void recv_board_girl_error_s2c(board_girl_error_s2c msg) { }

    public void recv_hero_tint_s2c(hero_tint_s2c msg)
    {
        Notify("SKIN_SUCCESS_STR");
        Event.HERO_TINT.Publish(msg.heroid);
    }

    public void recv_hero_tint_change_range_s2c(hero_tint_change_range_s2c msg) =>
        Event.HERO_TINT_CHANGE.Publish(msg.heroid);

    public void recv_hero_tint_reset_s2c(hero_tint_reset_s2c msg) =>
        Event.HERO_RESET_SUT.Publish(msg.heroid);
}
