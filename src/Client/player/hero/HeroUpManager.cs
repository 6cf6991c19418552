using static Shared.CommonValueDefine;

namespace Client;

/// <summary>A speciality that the player still has to choose for a hero. The hero's ID is 0 if there is none.</summary>
public struct chooseSpecialData
{
    public long heroid;
    public int specialtype;
    public int[] speciallist;
}

/// <summary>Hero training: levels, breakthroughs, awakenings and specialities.</summary>
public sealed partial class HeroUpManager : BaseManager<HeroUpManager>
{
    chooseSpecialData specialdata = new() { speciallist = [] };

    public HeroUpManager()
    {
        regist<HeroUpLevelWnd>(WndNameDefine.HEROLEVELUP_WND, (window, templates) => window.ReGistTemplate(templates[1], templates[2], templates[3]));
        regist<HeroUpSucWnd>(WndNameDefine.HEROUPSUC_WND);
        regist<ChoseHeroWnd>(WndNameDefine.CHOSEHERO_WND);
        regist<ChoseSpecialWnd>(WndNameDefine.CHOSESPECIAL_WND);
        regist<SpecialTipsWnd>(WndNameDefine.SPECIALTIPS_WND);
    }

    static HeroUpLevelWnd? GrowthWindow => PopWindowManager.Instance.getWndByname(WndNameDefine.HEROLEVELUP_WND) as HeroUpLevelWnd;

    static ChoseSpecialWnd? ChoiceWindow => PopWindowManager.Instance.getWndByname(WndNameDefine.CHOSESPECIAL_WND) as ChoseSpecialWnd;

    public void send_levelup_c2s(long heroid) => send_hero_enhance_levelup_c2s(heroid);

    public void send_break_c2s(long heroid) => send_hero_enhance_break_c2s(heroid);

    /// <param name="clickweakCount">The number of items that the awakening uses up in place of other heroes of the same kind.</param>
    public void send_weak_c2s(long heroid, List<long> herolist, int clickweakCount) =>
        send_hero_enhance_weak_c2s(heroid, [.. herolist], (byte)clickweakCount);

    public void send_skilllevelup(long heroid, int skillid) => send_hero_enhance_skill_levelup_c2s(heroid, skillid);

    public void TestChooseSpecial()
    {
        if (specialdata.heroid != 0) PopWindowManager.Instance.open(WndNameDefine.SPECIALTIPS_WND);
    }

    public chooseSpecialData getSpecialData() => specialdata;

    /// <summary>Whether any hero has enough copies, or items that replace them, for the next awakening.</summary>
    public bool HaveWeakHero() => servant_hero_proto.Instance._table.Any(row => CanAwaken(row, HeroListManager.Instance.getHeroDataByProto(row.Number)));

    /// <summary>Returns how many other heroes of the same kind could be used for the hero's awakening. The mascot does not count.</summary>
    public static int CopiesOf(BaseData hero) =>
        HeroListManager.Instance.getHeroDataByProto(hero.getValueInt32(ATTR_PROTOID))
            .Count(copy => copy.getValueInt64(ATTR_ID) != hero.getValueInt64(ATTR_ID) && !BoardGirlManager.Instance.IsBoardGirl(copy));

    /// <summary>Returns the item that an awakening can use up in place of another hero of the same kind.</summary>
    public static int ReplacementItemOf(servant_hero_protoItem row)
    {
        var common = row.resourcetype != 0 ? COMMON_WEAKITEMSPECIAL : row.star > HeroDefine.HERO_STAR_PURPLE ? COMMON_WEAKITEMSTART5 : COMMON_WEAKITEMSTART4;
        return common_data_proto.Instance.Find(common)?.value.FirstOrDefault() ?? 0;
    }

    /// <summary>This method is empty, because the new level arrives in a separate message that updates the hero's attributes.</summary>
    public void recv_hero_enhance_levelup_s2c(hero_enhance_levelup_s2c msg) { }

    public void recv_hero_enhance_break_s2c(hero_enhance_break_s2c msg) => GrowthWindow?.BreakSuc(msg.change_attrs, msg.to_levelup_skillids, msg.heroid);

    public void recv_hero_enhance_weak_success_s2c(hero_enhance_weak_success_s2c msg)
    {
        GrowthWindow?.WeakSuc(msg.hero_protoid, msg.hero_count, msg.return_rewards, msg.change_attrs, msg.to_levelup_skillids, msg.heroid);
        Event.WEAK_SUC.Publish();
    }

    /// <summary>
    /// Shows an error and closes the window for choosing a speciality, because this window has no close button. A notice lets the player open it
    /// again.
    /// </summary>
    public void recv_hero_enhance_error_s2c(hero_enhance_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        if (ChoiceWindow is not null) PopWindowManager.Instance.hide(WndNameDefine.CHOSESPECIAL_WND, false);
    }

    public void choseSpecialSuc() => GrowthWindow?.updatespecialSkill();

    public void recv_hero_enhance_skill_to_levelup_s2c(hero_enhance_skill_to_levelup_s2c msg) =>
        PopWindowManager.Instance.open(WndNameDefine.CHOSESPECIAL_WND, [msg.heroid, msg.skillids]);

    public void recv_hero_enhance_skill_levelup_success_s2c(hero_enhance_skill_levelup_success_s2c msg)
    {
        ChoiceWindow?.AddSpecialSuc();
        Event.SPECIALUP_SUC.Publish(msg.heroid, msg.skillid);
    }

    /// <summary>Does nothing, unless a script replaces this method.</summary>
    public void recv_hero_reset_trait_success_s2c(hero_reset_trait_success_s2c msg) { }

    public void recv_hero_enhance_init_s2c(hero_enhance_init_s2c msg) =>
        specialdata = new chooseSpecialData { heroid = msg.heroid, specialtype = msg.enhance_type, speciallist = msg.args };

    public void recv_hero_enhance_nothing_to_handle_s2c(hero_enhance_nothing_to_handle_s2c msg) => specialdata.heroid = 0;

    /// <summary>
    /// Whether a hero of this kind could awaken. An awakening uses up other heroes of the same kind. Therefore, only the hero with the highest level
    /// is checked, and the others can be used up.
    /// </summary>
    static bool CanAwaken(servant_hero_protoItem row, List<BaseData> heroes)
    {
        if (heroes.MaxBy(hero => hero.getValueInt32(ATTR_LEVEL)) is not { } best) return false;
        var next = hero_weak_proto.Instance.FindById(best.getValueInt32(ATTR_WEAK_TIMES) + 1);
        return next is not null && CopiesOf(best) + ItemManager.Instance.getItemNumByProto(ReplacementItemOf(row)) >= next.nums;
    }
}
