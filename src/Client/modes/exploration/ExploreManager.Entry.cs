namespace Client;

// Enters a level, or returns to the level in progress.
public sealed partial class ExploreManager
{
    const float HideInfoDelay = 0.2f;

    /// <summary>
    /// Opens the list of chapters or the list of towers. If a level is in progress, returns to this level instead, or asks whether to leave it for
    /// the towers.
    /// </summary>
    /// <param name="type">1 for chapters, 2 for towers.</param> <param name="level">The level to select. If it is 0, the player's current level is selected.</param>
    public void OnGotoChallenge(int type, int level)
    {
        if (ZombieTideManager.Instance.GetIsInZombieClean()) NotifyError("EXPLORE_CAN_NOT_GO_IN_ZOMBIE");
        else if (!GetIsInExplore())
            Open(type == Adventure ? WndNameDefine.ADVENTURE_ENTER_WND : WndNameDefine.EXPLORE_CAHPTER_WND, type == Adventure ? [] : [level]);
        else if (type == Adventure) OfferToLeave(() => (m_lastchapterLevelId, m_lastopenexploretype) = (0, Adventure));
        else
        {
            Open(WndNameDefine.EXPLORE_CAHPTER_WND, level);
            send_explore_return_c2s();
        }
    }

    /// <summary>
    /// Opens the list of chapters and selects a level. If the ID is 0, selects the player's current level. If a level is in progress, the player has
    /// to agree to leave it.
    /// </summary>
    public void OnJumpGotoExplore(int level)
    {
        if (!GetIsInExplore())
        {
            OnGotoChallenge(Exploration, level);
            return;
        }
        (m_lastchapterLevelId, m_lastopenexploretype) = (level, Exploration);
        OfferToLeave(null);
    }

    public void OnJumpGotoExploreChapterId(int chapter, int difficulty) => OnJumpGotoExplore(GetChapterMaxOpenLevelId(chapter, difficulty));
    public void OnJumpGotoExploreDifficulty(int difficulty) => OnJumpGotoExplore(GetChapterMaxOpenLevelIdByDifficulty(difficulty));

    void OfferToLeave(Action? agreed) => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text("EXPLORE_GO_NEW_TIP_STR"),
        // The left button (OK) returns to the level in progress. Only the right button gives this level up.
        btnLeftstr = Text("EXPLORE_GO_BACK_BTN_STR"),
        btnRightstr = Text("EXPLORE_GO_NEW_BTN_STR"),
        btnLeftFunc = _ => OnGotoChallenge(Exploration, 0),
        btnRightFunc = _ =>
        {
            agreed?.Invoke();
            send_explore_quit_c2s();
        },
    });

    public void recv_explore_section_prepare_s2c(explore_section_prepare_s2c msg) => Open(WndNameDefine.EXPLORE_PREPARE_WND, new ExplorePrepareWndData(msg));

    public void recv_explore_enter_section_s2c(explore_enter_section_s2c msg)
    {
        var section = new ExploreEnterSectionData(msg);
        m_data.ReSetAllHeros(section.p_hero_status_list);
        m_data.SetLastEnterSection(msg.section);
        StartLevel(section);
        BattleManager.Instance.UpdataLastBattleType((int)BattleType.EXPLORE);
        PopWindowManager.Instance.hide(WndNameDefine.EXPLORE_PREPARE_WND, false);
        GameStart.Instance?.DelayCall(HideInfoDelay, static () => Global.popWndMgr?.hide(WndNameDefine.EXPLORE_LEVELINFO_WND, false));
        Event.EXPLORE_ENTER_SUC.Publish();
    }

    public void recv_explore_return_s2c(explore_return_s2c msg) => StartLevel(new ExploreEnterSectionData(msg));

    /// <summary>Starts or resumes a level. Forgets the pending events at the current site, because the server sends them again.</summary>
    void StartLevel(ExploreEnterSectionData section)
    {
        LeaveSite();
        (m_sectiondata, hasLeftLevel) = (section, false);
        m_lastchapterLevelHadPass = GetLevelIsPass(section.p_section);
        Open(WndNameDefine.EXPLORE_ENTERSECTION_WND, section);
        BrindleSDK.track_stage(section.p_section, true);
    }
}
