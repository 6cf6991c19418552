using static Client.ExploreDefine;

namespace Client;

// From site to site. The servers tell the move and what awaits the team; the map shows the one before the other happens.
public sealed partial class ExploreManager
{
    static readonly string[] siteWindows =
    [
        WndNameDefine.EXPLORE_COLLECTINFO_WND, WndNameDefine.EXPLORE_CAMPINFO_WND, WndNameDefine.EXPLORE_STARMALL_WND, WndNameDefine.EXPLORE_FAVOR_WND, WndNameDefine.EXPLORE_STUFFACTION_WND,
        WndNameDefine.MINIGAME_WND, WndNameDefine.PREVIEW_WND, WndNameDefine.OPENBOXGAME_WND, WndNameDefine.STONEFALL_WND, WndNameDefine.UNIONMAP_WND,
    ];

    /// <summary>Nothing stays of the site where the team was, neither open nor to come.</summary>
    void LeaveSite()
    {
        (m_newstuffdata, m_sitedata, m_updatecursuitdata, m_needdelaynewstuff) = (null, null, null, false);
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
        // The player has gone on while the camp was about to open again.
        if (update_type == (int)EnterSiteCurUpdateType.ACTIVE_UPDATE) windows.hide(WndNameDefine.EXPLORE_CAMPINFO_WND, false);
        if (!windows.isOpen(WndNameDefine.EXPLORE_STUFFACTION_WND) && !windows.isOpen(WndNameDefine.EXPLORE_CAMPINFO_WND)) OnTrigerUpdateCurSite();
    }

    /// <summary>Nothing covers the map any more: it shows a move that has waited.</summary>
    public void OnTrigerUpdateCurSite()
    {
        if (m_updatecursuitdata is not { } move) return;
        m_updatecursuitdata = null;
        Event.EXPLORE_CURSITE_UPDATE.Tell(move.p_cur_suitId, move.p_cur_suittype, move.p_update_type);
    }

    public void recv_explore_visited_site_add_s2c(explore_visited_site_add_s2c msg)
    {
        m_sectiondata?.AddVisitedSite(msg.add_visited_site);
        Event.EXPLORE_ADD_VISITED_SITE.Tell(msg.add_visited_site);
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

    /// <summary>Something awaits the team at its site. It comes when the map has shown the move.</summary>
    public void OnReciveExploreEnterSite(EnterSiteActionType type, base_message enterdata)
    {
        if (isLeft) return;
        m_sitedata = new ExploreEnterSiteData(type, enterdata);
        if (m_entersectionwnd is not { } map || !map.GetIsMoving() && m_updatecursuitdata is null) OnMoveToSiteEndToAction();
    }

    /// <summary>The team has arrived.</summary>
    public void OnMoveToSiteEndToAction()
    {
        if (m_sitedata is not { } site) return;
        m_sitedata = null;
        switch (site.p_type)
        {
            case EnterSiteActionType.TRANSPORT: Event.EXPLORE_ENTER_NEW_FLOOR.Tell(); break;
            case EnterSiteActionType.COLLECT: Open(WndNameDefine.EXPLORE_COLLECTINFO_WND); break;
            case EnterSiteActionType.EXPLORE_BATTLE: PrepareBattle((battle_before_info_s2c)site.p_sitedata); break;
            case EnterSiteActionType.CAMP: OpenCamp((explore_camp_info_s2c)site.p_sitedata); break;
            case EnterSiteActionType.MARKET: Open(WndNameDefine.EXPLORE_STARMALL_WND, site.p_sitedata); break;
            case EnterSiteActionType.FAVOR: Open(WndNameDefine.EXPLORE_FAVOR_WND, site.p_sitedata); break;
            case EnterSiteActionType.GAME: MiniGameManager.Instance.Offer(site.p_sitedata); break;
        }
    }

    /// <summary>The boss of a level has something to say until he is beaten.</summary>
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

    /// <summary>A camp whose remedies have been used before offers them again at once.</summary>
    void OpenCamp(explore_camp_info_s2c msg)
    {
        var treatment = TreatManager.Instance;
        if (msg.left_replenish_times != GetCommnoValue(EXPLORE_COMMON_SUPPLY_MAX_TIMES) && treatment.GetIsHadCanTreatHeroInExplore()) treatment.OpenTreatMent(msg.left_replenish_times);
        else Open(WndNameDefine.EXPLORE_CAMPINFO_WND, msg);
    }

    // Finds

    public void recv_explore_new_stuff_s2c(explore_new_stuff_s2c msg) => OfferStuff(new ExploreStuffActionWndData(msg));
    public void recv_explore_stuff_options_s2c(explore_stuff_options_s2c msg) => OfferStuff(new ExploreStuffActionWndData(msg));

    /// <summary>An offer of nothing could never be answered.</summary>
    void OfferStuff(ExploreStuffActionWndData offer)
    {
        if (offer.p_stuff_ids.Count == 0 || isLeft) return;
        if (BattleManager.Instance.IsInbattleScene || m_needdelaynewstuff) m_newstuffdata = offer;
        else Present(offer);
    }

    /// <summary>The servers offer finds once the box of the site is open. One that still stands over them is empty, and would never go.</summary>
    void Present(ExploreStuffActionWndData offer)
    {
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_COLLECTINFO_WND) is ExploreCollectInfoWnd { IsOpening: false })
            PopWindowManager.Instance.hide(WndNameDefine.EXPLORE_COLLECTINFO_WND, false);
        Open(WndNameDefine.EXPLORE_STUFFACTION_WND, offer);
    }

    public void SetNeedDelayNewStuff(bool needs) => m_needdelaynewstuff = needs;

    /// <summary>Presents the finds that have waited.</summary>
    public void ShowNewStuff()
    {
        SetNeedDelayNewStuff(false);
        if (m_newstuffdata is not { } offer) return;
        m_newstuffdata = null;
        Present(offer);
    }

    /// <summary>What lies in the box beside the rewards waits until they have been seen.</summary>
    public void send_explore_collect_recv_c2s()
    {
        SetNeedDelayNewStuff(true);
        ExplorePacket.send_explore_collect_recv_c2s();
    }
}
