using static Client.Event;
using static Client.WndNameDefine;

namespace Client;

public sealed partial class ExpeditionManager
{
    /// <summary>The message about the team's move to the next site, until the map has shown this move. Then null.</summary>
    expedition_update_cur_site_s2c? m_updatecursitedata;
    bool isUpdatingVotes;

    public void recv_expedition_init_s2c(expedition_init_s2c msg) => m_data.InitData(msg);

    public void recv_expedition_reinit_s2c(expedition_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        (PopWindowManager.Instance.getWndByname(EXPEDITION_ENTERSECTION_WND) as ExpeditionEnterSectionWnd)?.ReloadList();
    }

    public void recv_expedition_apply_success_s2c(expedition_apply_success_s2c msg)
    {
        m_data.UpdateApplyData(msg.cur_difficulty, msg.site_list, msg.heros);
        OnGoEnterExpedition(false, 0);
    }

    /// <summary>
    /// Updates the windows a second time. They were already updated when the message about the new day arrived, but the lucky heroes arrive after it.
    /// </summary>
    public void recv_expedition_update_lucky_heros_s2c(expedition_update_lucky_heros_s2c msg)
    {
        m_data.UpdateLuckHeros(msg.lucky_hero_protoids);
        EXPEDITION_DAY_CHANGE.Publish();
    }

    public void recv_expedition_update_max_difficulty_s2c(expedition_update_max_difficulty_s2c msg) => m_data.UpdateMaxDifficulty(msg.max_difficulty);

    public void recv_expedition_hero_info_s2c(expedition_hero_info_s2c msg) => PopWindowManager.Instance.OpenOrNotify(HERO_INFO_WND,
        (int)OpenHeroInfotype.OtherPlayer, new BaseData(0L, msg.info.attrs), msg.info.equip1_attrs, msg.info.equip2_attrs, msg.info.skills);

    public void recv_expedition_update_cur_site_s2c(expedition_update_cur_site_s2c msg)
    {
        m_data.UpdateCurSite(msg.cur_site);
        m_updatecursitedata = msg;
        var windows = PopWindowManager.Instance;
        if (windows.getWndByname(EXPEDITION_RESTINFO_WND) is null && windows.getWndByname(EXPEDITION_RECOVER_WND) is null) OnTrigerUpdateCurSite();
    }

    /// <summary>Shows a pending move on the map. Called when no window covers the map any longer.</summary>
    public void OnTrigerUpdateCurSite()
    {
        if (m_updatecursitedata is null) return;
        m_updatecursitedata = null;
        EXPEDITION_UPDATE_SITE.Publish();
    }

    public void recv_expedition_update_site_data_s2c(expedition_update_site_data_s2c msg) => m_data.UpdateSiteData(msg.data);

    public void recv_expedition_update_heros_s2c(expedition_update_heros_s2c msg)
    {
        m_data.UpdateHeros(msg.heros);
        EXPEDITION_UPDATE_HERO.Publish();
    }

    public void recv_expedition_reward_site_recv_success_s2c(expedition_reward_site_recv_success_s2c msg)
    {
        EXPEDITION_RECV_SUC.Publish(msg.site);
        ItemManager.Instance.ShowRewards(msg.rewards);
    }

    public void recv_expedition_reward_site_relive_s2c(expedition_reward_site_relive_s2c msg) => EXPEDITION_RELIVE_SUC.Publish(msg.site, msg.heroid);

    public void recv_expedition_final_site_recv_s2c(expedition_final_site_recv_s2c msg)
    {
        PopWindowManager.Instance.hide(COMMON_PASS_SUCCESS_WND, false);
        ItemManager.Instance.ShowRewards(msg.rewards, (int)RewardGetDefine.RewardGetType.FROM_EXPEDITIONFINAL);
    }

    public void recv_expedition_lose_s2c(expedition_lose_s2c msg)
    {
        if (BattleManager.Instance.IsInbattleScene) m_losedata = msg;
        else DoShowLoseWnd(msg);
    }

    /// <summary>Starts a new day. The result of an expedition that was lost the day before is no longer shown.</summary>
    public void recv_expedition_day_changed_s2c(expedition_day_changed_s2c msg)
    {
        m_data.OnDayChange();
        m_losedata = null;
        EXPEDITION_DAY_CHANGE.Publish();
    }

    /// <summary>Updates the votes in the open window. The window stays below others that cover it.</summary>
    public void UpdateVotes()
    {
        isUpdatingVotes = true;
        send_expedition_query_vote_c2s();
    }

    public void recv_expedition_vote_info_s2c(expedition_vote_info_s2c msg)
    {
        object?[] arguments = [new ExpeditionVoteInfoData(msg)];
        if (isUpdatingVotes && PopWindowManager.Instance.getWndByname(EXPEDITION_VOTE_WND) is { } window) window.reOpenWnd(arguments);
        else PopWindowManager.Instance.open(EXPEDITION_VOTE_WND, arguments);
        isUpdatingVotes = false;
    }

    public void recv_expedition_vote_success_s2c(expedition_vote_success_s2c msg) => EXPEDITION_VOTE_SUC.Publish(msg.protoid, msg.new_votes);

    public void recv_expedition_update_voted_hero_s2c(expedition_update_voted_hero_s2c msg) => m_data.UpdateVotedHeroProtoId(msg.voted_hero_protoid);

    public void recv_expedition_mall_buy_success_s2c(expedition_mall_buy_success_s2c msg)
    {
        ItemManager.Instance.ShowRewards(msg.rewards);
        EXPEDITION_SHOP_UPDATE.Publish();
    }

    public void recv_expedition_mall_add_bought_s2c(expedition_mall_add_bought_s2c msg)
    {
        m_data.AddShopData(msg.data);
        EXPEDITION_SHOP_UPDATE.Publish();
    }

    public void recv_expedition_mall_update_bought_s2c(expedition_mall_update_bought_s2c msg)
    {
        m_data.UpdateShopData(msg.data);
        EXPEDITION_SHOP_UPDATE.Publish();
    }

    public void recv_expedition_mall_clear_s2c(expedition_mall_clear_s2c msg)
    {
        m_data.ClearShopData(msg.ids);
        EXPEDITION_SHOP_UPDATE.Publish();
    }
}
