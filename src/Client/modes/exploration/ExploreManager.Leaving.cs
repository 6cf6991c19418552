using static Shared.ExploreDefine;
using SceneCallPriority = Client.WorldManager.SceneCallPriority;

namespace Client;

// Ends a level, and returns to the city.
public sealed partial class ExploreManager
{
    /// <summary>Shows the result of the level. If a battle is still running, the result is shown when it ends.</summary>
    public void recv_explore_section_pass_s2c(explore_section_pass_s2c msg)
    {
        if (m_sectiondata is not { } section) return;
        section.SetHadPassed(msg.is_success);
        if (!BattleManager.Instance.IsInbattleScene) DoOnSectionPassed(false);
    }

    /// <summary>Shows the result of the level. If the player has won the level for the first time, a dialogue comes before it.</summary>
    public void DoOnSectionPassed(bool isbeforewin)
    {
        if (m_sectiondata is not { } section) return;
        var isFirst = !m_lastchapterLevelHadPass && GetLevelIsPass(section.p_section);
        m_lastchapterLevelHadPass |= isFirst;
        TalkThen(isFirst ? SectionRow(section.p_section)?.dialogId ?? 0 : 0, () => ShowExploreFinWnd(isbeforewin));
    }

    public void ShowExploreFinWnd(bool isbeforewin) => Open(WndNameDefine.EXPLORE_FIN_WND, m_sectiondata, isbeforewin);

    /// <summary>Sets which window or level opens after the player has left the current level.</summary>
    public void SetLevelExploreType(EXPLORE_ENHANCE_TYPE type) => m_level_type = type;

    /// <summary>Asks whether to pause or give up the level, unless an earlier answer is still on its way to the server.</summary>
    public void QuitExplore()
    {
        if (!NetWorkManager.Instance.IsWaiting) DialogManager.Instance.ShowTopDialog(QuitQuestion(BackFromExplore, send_explore_quit_c2s));
    }

    public DialogArgs QuitQuestion(Action pause, Action giveUp) => new()
    {
        info = $"{Text("EXPLORE_QUIT_TIP_STR")}\n{QuitWarning}",
        btnLeftstr = Text("EXPLORE_QUIT_TEMP_BTN_STR"),
        btnRightstr = Text("EXPLORE_QUIT_QUIT_BTN_STR"),
        btnLeftFunc = _ => pause(),
        btnRightFunc = _ => giveUp(),
    };

    /// <summary>Tells the player what they keep or get back when they give up the level.</summary>
    string QuitWarning =>
        m_sectiondata is { HasMoved: false } ? Text("EXPLORE_QUIT_BACK_STR", GetCommnoValue(EXPLORE_COMMON_BACK_SITE_COST_PHY)) : Text("EXPLORE_QUIT_KEEP_STR");

    public void recv_explore_quit_success_s2c(explore_quit_success_s2c msg)
    {
        m_data.ClearHeroStatus();
        BackFromExplore();
        Event.EXPLORE_QUIT_SUC.Publish();
    }

    /// <summary>Returns to the city. If the player has only paused the level, it stays in progress on the server.</summary>
    public void BackFromExplore()
    {
        var section = m_sectiondata;
        LeaveSite();
        m_sectiondata = null;
        m_lastchapterLevelHadPass = false;
        hasLeftLevel = true;
        ClearRecordBattleHeroData();
        if (section is null) DoAfterBackFromExplore(null);
        else ReturnToCity(section);
    }

    void ReturnToCity(ExploreEnterSectionData? section)
    {
        PopWindowManager.Instance.hideAll();
        // Clears the history of windows that were open before the level. Otherwise, "back" would reopen them.
        PopWindowManager.Instance.ClearWindowHistory();
        if (SceneManager.Instance.P_IsInMainCity)
        {
            DoAfterBackFromExplore(section);
            return;
        }
        WorldManager.Instance.addSceneChangedFunc(_ => DoAfterBackFromExplore(section), null, GetIsHighThenGuide() ? SceneCallPriority.GUIDE_HIGH : SceneCallPriority.BACK_WND, null, false);
        WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    public bool GetIsHighThenGuide() => m_passrewarddata is not null || m_level_type != EXPLORE_ENHANCE_TYPE.NULL;

    /// <summary>Does everything that had to wait until the player is back in the city, such as showing a chapter's reward.</summary>
    public void DoAfterBackFromExplore(ExploreEnterSectionData? section)
    {
        if (section is not null) ZombieTideManager.Instance.OnBackToMainCity();
        if (section is not null && m_passrewarddata is { } reward)
        {
            m_passrewarddata = null;
            GuideManager.Instance.stopGuide();
            DoOpenPassRewadWnd(reward);
        }
        OpenTarget();
        if (section is null) return;
        var choice = m_level_type;
        m_level_type = EXPLORE_ENHANCE_TYPE.NULL;
        if (choice == EXPLORE_ENHANCE_TYPE.NULL) return;
        GuideManager.Instance.stopGuide();
        HandleResultButton(choice, section);
    }

    /// <summary>
    /// Opens the level, or the list of towers, that the player asked for while another level was in progress. Does nothing if that other level is
    /// still in progress, or if the city is not loaded.
    /// </summary>
    void OpenTarget()
    {
        if (m_lastchapterLevelId == NoTarget || GetIsInExplore()) return;
        if (BattleManager.Instance.IsInbattleScene)
        {
            // Leaves the battle first. After that, this method is called again.
            BattleManager.Instance.onLeaveBattle(BattleManager.BattleIsFinish.FINISH, BattleManager.BattleLevelType.NORMAL);
            return;
        }
        if (!SceneManager.Instance.P_IsInMainCity) return;
        var (type, level) = (m_lastopenexploretype, m_lastchapterLevelId);
        (m_lastchapterLevelId, m_lastopenexploretype) = (NoTarget, Exploration);
        GuideManager.Instance.stopGuide();
        OnGotoChallenge(type, level);
    }

    void HandleResultButton(EXPLORE_ENHANCE_TYPE choice, ExploreEnterSectionData section)
    {
        switch (choice)
        {
            case EXPLORE_ENHANCE_TYPE.LEVEL_UP: Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK); break;
            case EXPLORE_ENHANCE_TYPE.GRADE_UP: Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.AWAKE); break;
            case EXPLORE_ENHANCE_TYPE.DRAW: Open(WndNameDefine.BAR_UI_WND); break;
            case EXPLORE_ENHANCE_TYPE.EQUIP_MAKE when BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.FACTORY) is { } works:
                Open(WndNameDefine.BUILDLIST_WND, works.p_id);
                break;
            case EXPLORE_ENHANCE_TYPE.EQUIP_LEVEL_UP when section.p_hero_status_list.FirstOrDefault()?.p_herodata is { } hero:
                HeroInfoManager.ShowOwnHero(hero);
                break;
            case EXPLORE_ENHANCE_TYPE.RETRY: send_explore_section_prepare_c2s(section.p_section); break;
            case EXPLORE_ENHANCE_TYPE.GO_ON: send_explore_section_prepare_c2s(LevelAfter(section.p_section)); break;
        }
    }

    public void recv_explore_recv_pass_rewards_success_s2c(explore_recv_pass_rewards_success_s2c msg)
    {
        if (GetIsInExplore()) m_passrewarddata = msg;
        else DoOpenPassRewadWnd(msg);
    }

    /// <summary>If the reward is a hero, presents the hero in a separate window. Otherwise, shows the items in the usual popup.</summary>
    public void DoOpenPassRewadWnd(explore_recv_pass_rewards_success_s2c msg)
    {
        const int fromExploration = 2, single = 1;
        if (msg.rewards.Length == 0) return;
        var item = item_proto.Instance.FindById(msg.rewards[0].protoid);
        if (item?.type == (int)ItemDefine.ItemType.HERO && item.use_param.FirstOrDefault()?.list is [var hero, ..])
            Open(WndNameDefine.BAR_SINGLEDRAW_WND, new BarDrawSingleData(fromExploration, single, hero, HeroListManager.Instance.GetIsHadHeroProto(hero)));
        else ItemManager.Instance.OpenRewards(msg.rewards);
    }
}
