using static Shared.BarDefine;

namespace Client;

public sealed partial class BarManager
{
    /// <summary>The analytics events for a player's first recruitment.</summary>
    const string FirstDrawToken = "recrt1", FirstDrawEvent = "af_character_call";

    public void recv_bar_init_s2c(bar_init_s2c msg) => m_data.InitData(msg);

    public void recv_bar_reinit_s2c(bar_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        Event.BAR_REINIT.Publish();
    }

    public void recv_bar_special_card_pool_update_s2c(bar_special_card_pool_update_s2c msg)
    {
        m_data.p_special_card_pool = msg.special_card_pool;
        Event.BAR_SPECIAL_POOL_UPDATE.Publish();
    }

    public void recv_bar_time_limt_act_update_s2c(bar_time_limt_act_update_s2c msg)
    {
        m_data.UpdateTimeLimitAct(msg);
        Event.BAR_LIMIT_UPDATE.Publish();
    }

    public void recv_bar_enhance_tag_update_s2c(bar_enhance_tag_update_s2c msg)
    {
        m_data.p_enhance_tag = msg.enhance_tag;
        Event.BAR_ENHANCE_TAG.Publish();
    }

    public void recv_bar_draw_times_update_s2c(bar_draw_times_update_s2c msg) => m_data.p_draw_times = msg.draw_times;

    public void recv_bar_wait_update_s2c(bar_wait_update_s2c msg)
    {
        m_data.p_guaranteedAfterDraws = msg.guests;
        Event.BAR_ENHANCE_TAG.Publish();
    }

    public void recv_bar_draw_success_s2c(bar_draw_success_s2c msg)
    {
        if (GetAccDrawTimes() == (int)BarDrawTimesType.ONE)
        {
            BrindleSDK.adjust_track_event(FirstDrawToken);
            MarlSDK.track_event(FirstDrawEvent, "");
        }
        SaveRecruits(msg);
        Event.BAR_DRAW_SUCCESS.Publish(new BarDrawSuccessData(msg));
    }

    public void recv_bar_score_act_update_s2c(bar_score_act_update_s2c msg)
    {
        m_data.UpdateScoreAct(msg);
        Event.BAR_SCORE_UPDATE.Publish();
    }

    public void recv_bar_score_mall_buy_success_s2c(bar_score_mall_buy_success_s2c msg) =>
        ItemManager.Instance.ShowRewards(msg.rewards);

    public void recv_bar_score_mall_add_bought_s2c(bar_score_mall_add_bought_s2c msg) => m_data.AddScoreMallBought(msg.data);

    public void recv_bar_score_mall_update_bought_s2c(bar_score_mall_update_bought_s2c msg)
    {
        m_data.UpdateScoreMallBought(msg.data);
        Event.BAR_UPDATEMALL.Publish();
    }
}
