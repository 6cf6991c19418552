/*
 * Answers the windows' questions about the running expedition and decides where a tap on the map
 * leads. A single ExpeditionData holds the state, and many queries here just forward to it. The
 * constructor ties the battle mode, shop, entrance and windows to this mode, so it has to run
 * before any of them is used. A tap goes through OnChooseSite, which first checks for a new day
 * and then picks OnGoToChooseSite for the current site or OnShowSiteInfo for one not reached yet.
 * A difficulty of 0 means that no expedition has started, and the day check rests on that.
 */
using static Shared.ExpeditionDefine;
using static Shared.ExploreDefine;
using static Client.WndNameDefine;

namespace Client;

/// <summary>
/// The expedition: once a day, a team fights its way from site to site. Heroes keep their wounds from one fight to the next, and fallen heroes stay
/// fallen. If the player leaves a fight before its end, the fight has no such consequences.
/// </summary>
public sealed partial class ExpeditionManager : BaseManager<ExpeditionManager>
{
    /// <summary>
    /// The same object serves for the manager's whole life. OnGoEnterExpedition hands it to the map
    /// window, so new state has to be written into it; a replacement object would not reach a
    /// window that is already open.
    /// </summary>
    readonly ExpeditionData m_data = new();

    List<battle_location> m_lastBattleLocations = [];

    /// <summary>Whether there is a battlefield behind the expedition's window. If so, closing the window takes the player back to the city.</summary>
    bool m_isbackformbattle;

    public ExpeditionManager()
    {
        BattleManager.Instance.SetMode(BattleType.EXPEDITION, new ExpeditionBattle(this));
        // The lambda defers building the goods: a MallVo reads the highest open difficulty when it
        // is created, not when the shop is registered.
        MallManager.Instance.RegisterShop(MallType.Expedition, ResourceTypeDefine.EXPEDITION_SCORE, FunctionOpenDefine.FUNC_EXPEDITION,
            static () => expedition_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.EXPEDITION_SHOP_UPDATE);
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.EXPEDITION, new(() => OnGoEnterExpedition(false, 0)) { Function = FunctionOpenDefine.FUNC_EXPEDITION });
        regist<ExpeditionEnterWnd>(EXPEDITION_ENTER_WND);
        regist<ExpeditionPrepareWnd>(EXPEDITION_PREPARE_WND);
        regist<ExpeditionLuckStarInfoWnd>(EXPEDITION_LUCKSTARINFO_WND);
        regist<ExpeditionEnterSectionWnd>(EXPEDITION_ENTERSECTION_WND);
        regist<ExpeditionTeamInfoWnd>(EXPEDITION_TEAMINFO_WND);
        regist<ExpeditionRestInfoWnd>(EXPEDITION_RESTINFO_WND);
        regist<ExpeditionRecoverWnd>(EXPEDITION_RECOVER_WND);
        regist<ExpeditionMonsterInfoWnd>(EXPEDITION_MONSTERINFO_WND);
        regist<ExpeditionRestShowInfoWnd>(EXPEDITION_RESTSHOWINFO_WND);
        regist<ExpeditionFinalShowInfoWnd>(EXPEDITION_FINALSHOWINFO_WND);
        regist<ExpeditionFailWnd>(EXPEDITION_FAIL_WND);
        regist<ExpeditionVoteWnd>(EXPEDITION_VOTE_WND);
    }

    /// <summary>Whether no expedition has started today.</summary>
    public bool GetIsInApply() => m_data.GetCurdifficulty() == 0;
    /// <summary>
    /// GetIsInApply is tested first, so that an expedition that has not started does not count as
    /// finished, whatever the sites and heroes say.
    /// </summary>
    public bool GetIsFinish() => !GetIsInApply() && (GetSiteIsAllPass() || GetAllHeroIsDead());
    public byte GetCurdifficulty() => m_data.GetCurdifficulty();
    public byte GetMaxDifficulty() => m_data.GetMaxDifficulty();
    public bool GetDifficultyIsOpen(byte difficulty) => m_data.GetMaxDifficulty() >= difficulty;
    /// <summary>
    /// Uses the number of rows as the id of the last row, so the ids must run from 1 without gaps.
    /// With 5 rows it returns the limit of row 5. Returns 0 if there is no such row.
    /// </summary>
    public int GetMaxLimit() => expedition_difficulty_proto.Instance.FindById(expedition_difficulty_proto.Instance.Count)?.limit ?? 0;
    public List<int> GetLuckHeroProtoIds() => m_data.GetLuckHeroProtoIds();
    public int GetVoteProtoId() => m_data.p_voted_hero_protoid;
    public bool GetAllHeroIsDead() => m_data.GetAllHeroIsDead();
    public int GetCurSite() => m_data.GetCurSite();
    public bool GetSiteIsAllPass() => m_data.GetSiteIsAllPass();
    public string GetHadPassSiteShowStr() => m_data.GetHadPassSiteShowStr();

    public List<ExpeditionHeroVo> GetAllHeroStatusData() => m_data.GetAllHeroStatusData();
    public ExpeditionHeroVo? GetRestShowHeroData() => m_data.GetRestShowHeroData();
    public List<ExpeditionHeroVo> GetAllNeedRecoverHeros() => m_data.GetAllNeedRecoverHeros();
    public BaseData? GetHeroData(long heroId) => m_data.GetHeroData(heroId);
    public byte GetMoodFunc(BattleheroStatusVo hero) =>
        (byte)(hero.p_herodata is { } data && GetLuckHeroProtoIds().Contains(data.getValueInt32(AttrKeyDefine.ATTR_PROTOID)) ? HERO_MOOD_STATU.LUCK : HERO_MOOD_STATU.NORMAL);

    public bool GetIsPrepareChooseHeroProto(int protodId) =>
        (PopWindowManager.Instance.getWndByname(EXPEDITION_PREPARE_WND) as ExpeditionPrepareWnd)?.GetIsChooseHeroProtoId(protodId) == true;

    public List<battle_location> GetRecordBattleHeroData() => m_lastBattleLocations;

    /// <summary>
    /// Copies the sequence into a new list, so later changes to the caller's collection have no
    /// effect here. GetRecordBattleHeroData, however, returns the stored list itself.
    /// </summary>
    public void RecordBattleHeroData(IEnumerable<battle_location> herodata) => m_lastBattleLocations = [.. herodata];
    public void ClearRecordBattleHeroData() => m_lastBattleLocations = [];

    /// <summary>
    /// Opens the page of the player's own hero, of whom the expedition uses a copy. Does nothing if the player no longer has the hero.
    /// </summary>
    internal static void ShowOriginalHero(long hero)
    {
        if (HeroListManager.Instance.getHeroDataById(hero) is { } own) HeroInfoManager.ShowOwnHero(own);
    }

    /// <summary>Returns the time until the lucky heroes change on Monday.</summary>
    public string GetActLeftTimeShowStr()
    {
        const int lastDay = 6, week = 7;
        // Shifts the weekday so that Monday is 0 and Sunday is 6. Wednesday gives (3 + 6) % 7 = 2,
        // shown as 6 - 2 = 4 days. On Sunday the whole days would be 0, so the time left today is
        // shown instead.
        var day = (ServerDataTimeManager.Instance.getCurrentDayOfWeek() + lastDay) % week;
        return day == lastDay ? GetTodayLeftTime() : Text("COMMON_DAY_STR", lastDay - day);
    }

    public string GetTodayLeftTime() => ServerDataTimeManager.Instance.getformatTimeLeftToChangeDay();

    /// <summary>Whether a new day has ended the expedition, which can happen while one of its windows is open. If so, shows a message.</summary>
    public bool CheckAndDoChangeDay()
    {
        // Callers must stop when this returns true, because the action they were about to take
        // belongs to an expedition that is over.
        if (!GetIsInApply()) return false;
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("EXPEDITION_CHANGE_DAY_TIP"), showBtnType = DialogShowBtnType.ONE,
            btnMidFunc = _ =>
            {
                PopWindowManager.Instance.hideAll();
                OnGoEnterExpedition(false, 0);
            },
        });
        return true;
    }

    /// <summary>
    /// Compares places in the order of the sites, not their ids. With the current site at index 4,
    /// indexes 1 to 3 are passed, while 4 and 5 are not. An index of 0 or less counts as not
    /// passed, unless the whole expedition is done.
    /// </summary>
    public bool GetSiteIsPass(int siteId) =>
        GetSiteIsAllPass() || ExpeditionData.IndexOf(siteId) is var index && index > 0 && index < ExpeditionData.IndexOf(GetCurSite());

    /// <summary>Returns the site before the given one. 0 for the first site.</summary>
    public int GetBeforeSiteId(int siteId) => expedition_site_proto.Instance.FindById(siteId) is { } site
        && expedition_site_proto.Instance._table.Find(row => row.difficulty == site.difficulty && row.datenum == site.datenum && row.index == site.index - 1) is { } before ? before.Number : 0;

    public void OnChooseSite(ExpeditionSiteVo sitevo)
    {
        if (CheckAndDoChangeDay()) return;
        // Just the current site can be entered. A later one shows its description, and a tap on a
        // passed one does nothing.
        if (sitevo.p_site == GetCurSite()) OnGoToChooseSite(sitevo);
        else if (!GetSiteIsPass(sitevo.p_site)) OnShowSiteInfo(sitevo);
    }

    public void OnGoToChooseSite(ExpeditionSiteVo sitevo)
    {
        switch (sitevo.Type)
        {
            // A battle opens no window here, because the request goes to the server first. The
            // other two kinds open their window directly.
            case SITE_TYPE.NORMAL_BATTLE or SITE_TYPE.BOSS_BATTLE: send_expedition_prepare_battle_c2s(sitevo.p_site); break;
            case SITE_TYPE.REWARD: PopWindowManager.Instance.open(EXPEDITION_RESTINFO_WND, [sitevo]); break;
            case SITE_TYPE.FIANLE_SITE: PopWindowManager.Instance.open(COMMON_PASS_SUCCESS_WND, [new CommonPassSuccessWndData(CommonPassSuccessWndData.Expedition, sitevo.p_site)]); break;
        }
    }

    public void OnShowSiteInfo(ExpeditionSiteVo sitevo)
    {
        var window = sitevo.Type switch
        {
            SITE_TYPE.NORMAL_BATTLE or SITE_TYPE.BOSS_BATTLE => EXPEDITION_MONSTERINFO_WND,
            SITE_TYPE.REWARD => EXPEDITION_RESTSHOWINFO_WND,
            SITE_TYPE.FIANLE_SITE => EXPEDITION_FINALSHOWINFO_WND,
            _ => null,
        };
        if (window is not null) PopWindowManager.Instance.open(window, [sitevo]);
    }

    public List<expedition_mall_bought> getShopData() => m_data.getShopData();
    public int GetHadBoughtTimes(int id) => m_data.getShopDatabyId(id)?.count ?? 0;
    public bool TestMallIsLocked(int difficulty) => GetMaxDifficulty() < difficulty;

    internal static void OpenShop() => PopWindowManager.Instance.open(COMMON_SHOP_WND, [MallType.Expedition]);
}

public sealed partial class MallVo
{
    public MallVo(expedition_mall_protoItem row)
        : this(row.id, row.mallid, row.mallnum, row.pricecount, ResourceTypeDefine.EXPEDITION_SCORE, ExpeditionManager.Instance.GetHadBoughtTimes,
            ExpeditionManager.Instance.send_expedition_mall_buy_c2s)
    {
        p_limittype = row.limittype == 1 ? MallLimitType.DAY : MallLimitType.WEAK;
        p_limitcount = row.limitcount;
        // Worked out once, at creation. With a highest difficulty of 2, an item for difficulty 3
        // is locked, and reaching 3 later does not change this object by itself.
        p_isLock = ExpeditionManager.Instance.TestMallIsLocked(row.difficulty);
        p_LockStr = Text("EXPEDITION_MALLUNLOCK_STR", Text($"EXPEDDITION_DIFFICULTY_{row.difficulty}"));
    }
}
