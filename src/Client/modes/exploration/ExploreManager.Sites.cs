using static Shared.ExploreDefine;

namespace Client;

// Moves the team between sites. The server sends each move together with the event at the new site. The event has to wait until the map has shown the
// move.
public sealed partial class ExploreManager
{
    static readonly string[] siteWindows =
    [
        WndNameDefine.EXPLORE_COLLECTINFO_WND, WndNameDefine.EXPLORE_CAMPINFO_WND, WndNameDefine.EXPLORE_STARMALL_WND, WndNameDefine.EXPLORE_FAVOR_WND, WndNameDefine.EXPLORE_STUFFACTION_WND,
        WndNameDefine.MINIGAME_WND, WndNameDefine.PREVIEW_WND, WndNameDefine.OPENBOXGAME_WND, WndNameDefine.STONEFALL_WND, WndNameDefine.UNIONMAP_WND,
    ];

    /// <summary>Closes all windows of the current site and discards the events that were waiting to be shown.</summary>
    void LeaveSite()
    {
        m_newstuffdata = null;
        m_sitedata = null;
        m_updatecursuitdata = null;
        m_needdelaynewstuff = false;
        foreach (var window in siteWindows) PopWindowManager.Instance.hide(window, false);
    }

    public void recv_explore_cur_site_update_s2c(explore_cur_site_update_s2c msg)
    {
        if (m_sectiondata is not { } section) return;
        section.UpdateCurSite(msg.cur_site);
        OnReciveExploreUpdateCurSite(msg.cur_site, section.GetSiteType(msg.cur_site), msg.update_type);
    }

    public void OnReciveExploreUpdateCurSite(int cur_site, int cur_site_type, int update_type)
    {
        m_updatecursuitdata = new ExploreUpdateCurSuitData(cur_site, cur_site_type, update_type);
        var windows = PopWindowManager.Instance;
        // Closes the camp's window once the player has moved on from the camp. Otherwise, the window would appear again.
        if (update_type == (int)EnterSiteCurUpdateType.ACTIVE_UPDATE) windows.hide(WndNameDefine.EXPLORE_CAMPINFO_WND, false);
        if (!windows.isOpen(WndNameDefine.EXPLORE_STUFFACTION_WND) && !windows.isOpen(WndNameDefine.EXPLORE_CAMPINFO_WND)) OnTrigerUpdateCurSite();
    }

    /// <summary>Shows a pending move on the map. Called when no window covers the map any longer.</summary>
    public void OnTrigerUpdateCurSite()
    {
        if (m_updatecursuitdata is not { } move) return;
        m_updatecursuitdata = null;
        Event.EXPLORE_CURSITE_UPDATE.Publish(move.p_cur_suitId, move.p_cur_suittype, move.p_update_type);
    }

    public void recv_explore_visited_site_add_s2c(explore_visited_site_add_s2c msg)
    {
        m_sectiondata?.AddVisitedSite(msg.add_visited_site);
        Event.EXPLORE_ADD_VISITED_SITE.Publish(msg.add_visited_site);
    }

    public void recv_explore_enter_new_floor_s2c(explore_enter_new_floor_s2c msg)
    {
        if (m_sectiondata is not { } section) return;
        section.UpdateEnterNewfloor(msg);
        OnReciveExploreEnterSite(EnterSiteActionType.TRANSPORT, msg);
    }

    public void recv_explore_collect_info_s2c(explore_collect_info_s2c msg) => OnReciveExploreEnterSite(EnterSiteActionType.COLLECT, msg);
    public void recv_explore_camp_info_s2c(explore_camp_info_s2c msg) => OnReciveExploreEnterSite(EnterSiteActionType.CAMP, msg);
    public void recv_explore_star_mall_s2c(explore_star_mall_s2c msg) => OnReciveExploreEnterSite(EnterSiteActionType.MARKET, msg);
    public void recv_explore_intimacy_event_s2c(explore_intimacy_event_s2c msg) => OnReciveExploreEnterSite(EnterSiteActionType.FAVOR, msg);

    /// <summary>Opens the event at the team's site, once the map has shown the move there.</summary>
    public void OnReciveExploreEnterSite(EnterSiteActionType type, base_message enterdata)
    {
        if (hasLeftLevel) return;
        m_sitedata = new ExploreEnterSiteData(type, enterdata);
        if (m_entersectionwnd is not { } map || !map.GetIsMoving() && m_updatecursuitdata is null) OnMoveToSiteEndToAction();
    }

    /// <summary>Opens the pending event at the site that the team has reached.</summary>
    public void OnMoveToSiteEndToAction()
    {
        if (m_sitedata is not { } site) return;
        m_sitedata = null;
        switch (site.p_type)
        {
            case EnterSiteActionType.TRANSPORT: Event.EXPLORE_ENTER_NEW_FLOOR.Publish(); break;
            case EnterSiteActionType.COLLECT: Open(WndNameDefine.EXPLORE_COLLECTINFO_WND); break;
            case EnterSiteActionType.EXPLORE_BATTLE: PrepareBattle((battle_before_info_s2c)site.p_sitedata); break;
            case EnterSiteActionType.CAMP: OpenCamp((explore_camp_info_s2c)site.p_sitedata); break;
            case EnterSiteActionType.MARKET: Open(WndNameDefine.EXPLORE_STARMALL_WND, site.p_sitedata); break;
            case EnterSiteActionType.FAVOR: Open(WndNameDefine.EXPLORE_FAVOR_WND, site.p_sitedata); break;
            case EnterSiteActionType.GAME: MiniGameManager.Instance.Offer(site.p_sitedata); break;
        }
    }

    /// <summary>
    /// Opens the window in which the player prepares for a fight. If the fight is against the level's boss, and the player has never won the level,
    /// the boss speaks first.
    /// </summary>
    void PrepareBattle(battle_before_info_s2c msg)
    {
        var talk = m_sectiondata is { } section && section.GetCurrentIsBoss() && !GetLevelIsPass(section.p_section) ? SectionRow(section.p_section)?.enter_dialogId ?? 0 : 0;
        TalkThen(talk, () => BattleManager.Instance.OpenBattlePrepareWnd(msg));
    }

    static void TalkThen(int talk, Action then)
    {
        if (talk == 0) then();
        else GuideManager.Instance.OpenTalkParagraph(talk, then);
    }

    /// <summary>
    /// Opens the camp's window. If the player has already used some of the camp's remedies and can still treat a hero, opens the treatment window
    /// instead.
    /// </summary>
    void OpenCamp(explore_camp_info_s2c msg)
    {
        var treatment = TreatManager.Instance;
        if (msg.left_replenish_times != GetCommnoValue(EXPLORE_COMMON_SUPPLY_MAX_TIMES) && treatment.GetIsHadCanTreatHeroInExplore())
            treatment.OpenTreatMent(msg.left_replenish_times);
        else Open(WndNameDefine.EXPLORE_CAMPINFO_WND, msg);
    }

    public void recv_explore_new_stuff_s2c(explore_new_stuff_s2c msg) => OfferItems(new ExploreStuffActionWndData(msg));
    public void recv_explore_stuff_options_s2c(explore_stuff_options_s2c msg) => OfferItems(new ExploreStuffActionWndData(msg));

    /// <summary>
    /// Lets the player choose one of the items found. During battles and while rewards are shown, the choice is postponed. An offer without items is
    /// ignored, since the player could not close its window.
    /// </summary>
    void OfferItems(ExploreStuffActionWndData offer)
    {
        if (offer.p_stuff_ids.Count == 0 || hasLeftLevel) return;
        if (BattleManager.Instance.IsInbattleScene || m_needdelaynewstuff) m_newstuffdata = offer;
        else ShowItemChoice(offer);
    }

    /// <summary>Opens the window in which the player chooses one of the items found. If a chest's window is still open, closes it first.</summary>
    void ShowItemChoice(ExploreStuffActionWndData offer)
    {
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_COLLECTINFO_WND) is ExploreCollectInfoWnd { IsOpening: false })
            PopWindowManager.Instance.hide(WndNameDefine.EXPLORE_COLLECTINFO_WND, false);
        Open(WndNameDefine.EXPLORE_STUFFACTION_WND, offer);
    }

    public void SetNeedDelayNewStuff(bool needs) => m_needdelaynewstuff = needs;

    /// <summary>Lets the player choose from the items whose offer was postponed.</summary>
    public void ShowNewStuff()
    {
        SetNeedDelayNewStuff(false);
        if (m_newstuffdata is not { } offer) return;
        m_newstuffdata = null;
        ShowItemChoice(offer);
    }

    /// <summary>
    /// Opens a chest. If the server also offers items to choose from, the offer is only shown after the player has seen the chest's rewards.
    /// </summary>
    public void send_explore_collect_recv_c2s()
    {
        SetNeedDelayNewStuff(true);
        ExplorePacket.send_explore_collect_recv_c2s();
    }
}
