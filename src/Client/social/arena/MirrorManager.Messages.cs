namespace Client;

public sealed partial class MirrorManager
{
    public void recv_mirror_init_s2c(mirror_init_s2c msg) => m_data.InitData(msg);

    public void recv_mirror_reinit_s2c(mirror_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        Event.MIRROR_FIGHT_TIMES_UPDATE.Publish();
        Event.MIRROR_MALL_REFRESH_ALL.Publish();
    }

    public void recv_mirror_rival_list_s2c(mirror_rival_list_s2c msg)
    {
        m_currivallist = msg;
        var data = new MirrorRivalListData(msg, false);
        (data.IsVictory, hasWon) = (GetLastMirrorWin(data), false);
        PopWindowManager.Instance.open(WndNameDefine.MIRROR_WND, [data]);
        if (!data.IsVictory) DoOnOpenMirrorRewardWnd();
    }

    public void recv_mirror_rival_refresh_s2c(mirror_rival_refresh_s2c msg) => Event.MIRROR_RIVAL_REFRESH.Publish(msg.data);

    /// <summary>Ignored, since the battle itself reports its result.</summary>
    public void recv_mirror_fight_result_s2c(mirror_fight_result_s2c msg) { }
    public void recv_mirror_update_rival_tag_s2c(mirror_update_rival_tag_s2c msg) { }

    public void recv_mirror_update_left_fight_times_s2c(mirror_update_left_fight_times_s2c msg)
    {
        m_data.UpdateFighttimes(msg.left_fight_times);
        Event.MIRROR_FIGHT_TIMES_UPDATE.Publish();
    }

    public void recv_mirror_update_refresh_times_s2c(mirror_update_refresh_times_s2c msg) => m_data.UpdateRefreshtimes(msg.refresh_times);
    public void recv_mirror_update_grade_s2c(mirror_update_grade_s2c msg) => m_data.UpdateGrade(msg.grade);
    public void recv_mirror_update_battle_array_s2c(mirror_update_battle_array_s2c msg) => m_data.UpdateBattleArray(msg.battle_array_heroids);

    public void recv_mirror_box_rewards_s2c(mirror_box_rewards_s2c msg)
    {
        if (BattleManager.Instance.IsInbattleScene) m_boxrewards = msg;
        else ShowBoxRewarsWnd(msg);
    }

    // The shop

    public void recv_mirror_mall_clear_bought_s2c(mirror_mall_clear_bought_s2c msg)
    {
        m_data.ClearBought();
        Event.MIRROR_MALL_REFRESH_ALL.Publish();
    }

    public void recv_mirror_mall_add_bought_s2c(mirror_mall_add_bought_s2c msg)
    {
        m_data.AddBought(msg.data);
        Event.MIRROR_MALL_BOUGHE_UPDATE.Publish(msg.data.id);
    }

    public void recv_mirror_mall_update_bought_s2c(mirror_mall_update_bought_s2c msg)
    {
        m_data.UpdateBought(msg.data);
        Event.MIRROR_MALL_BOUGHE_UPDATE.Publish(msg.data.id);
    }

    public void recv_mirror_mall_buy_success_s2c(mirror_mall_buy_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    // Heroes of other players

    public void recv_mirror_rival_hero_info_s2c(mirror_rival_hero_info_s2c msg) => ShowHero(msg.info);
    public void recv_mirror_rank_hero_info_s2c(mirror_rank_hero_info_s2c msg) => ShowHero(msg.info);

    static void ShowHero(hero_inspect_info info) =>
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.HERO_INFO_WND, OpenHeroInfotype.OtherPlayer, new BaseData(0, info.attrs), info.equip1_attrs, info.equip2_attrs, info.skills);
}
