using static Shared.BarDefine;

namespace Client;

/// <summary>How often the player has bought an item in the token shop since it last opened.</summary>
public sealed class BarScoreMallBoughtVo(bar_score_mall_bought bought)
{
    public int p_id { get; } = bought.id;
    public int p_bought_times { get; private set; } = bought.bought_times;

    public void Update(bar_score_mall_bought bought) => p_bought_times = bought.bought_times;
}

/// <summary>The state of the tavern, as sent by the servers.</summary>
public sealed class BarData
{
    readonly List<BarScoreMallBoughtVo> m_mallBoughts = [];
    Countdown timeLimitAct, scoreAct;

    public int p_special_card_pool { get; set; }
    public int p_time_limit_act_tag { get; private set; }
    public byte p_enhance_tag { get; set; }
    public int p_draw_times { get; set; }
    /// <summary>After this many recruitments, a hero with five stars is guaranteed.</summary>
    public int p_guaranteedAfterDraws { get; set; }
    public byte p_bar_score_act_tag { get; private set; }
    public IReadOnlyList<BarScoreMallBoughtVo> p_mallBoughts => m_mallBoughts;

    public bool GetIsInTimeLimitAct() => p_time_limit_act_tag == 1;
    public int GetTimeLimitActLeftTime() => timeLimitAct.Value;
    public int GetSpecialCardPool() => p_special_card_pool;
    public bool GetIsEnhance() => p_enhance_tag == (byte)BarEnhanceTag.ENHANCE;
    public int GetAccDrawTimes() => p_draw_times;
    public byte GetScoreActTag() => p_bar_score_act_tag;
    public int GetScoreActLeftTime() => scoreAct.Value;

    public void InitData(bar_init_s2c msg) => _initData(msg.special_card_pool, msg.time_limit_act_tag, msg.time_limit_act_left_sec, msg.enhance_tag,
        msg.draw_times, msg.bar_score_act_tag, msg.bar_score_act_left_sec, msg.bought_list);

    public void ReInitData(bar_reinit_s2c msg) => InitData(msg);

    public void UpdateTimeLimitAct(bar_time_limt_act_update_s2c msg) => SetTimeLimitAct(msg.time_limit_act_tag, msg.time_limit_act_left_sec);

    public void UpdateScoreAct(bar_score_act_update_s2c msg) => SetScoreAct(msg.bar_score_act_tag, msg.bar_score_act_left_sec);

    public void AddScoreMallBought(bar_score_mall_bought bought) => m_mallBoughts.Add(new BarScoreMallBoughtVo(bought));

    public void UpdateScoreMallBought(bar_score_mall_bought bought) => m_mallBoughts.Find(known => known.p_id == bought.id)?.Update(bought);

    void _initData(int pool, byte limitTag, int limitLeft, byte enhanceTag, int drawTimes, byte scoreTag, int scoreLeft, bar_score_mall_bought[] boughts)
    {
        p_special_card_pool = pool;
        p_enhance_tag = enhanceTag;
        p_draw_times = drawTimes;
        SetTimeLimitAct(limitTag, limitLeft);
        SetScoreAct(scoreTag, scoreLeft);
        m_mallBoughts.Clear();
        foreach (var bought in boughts) AddScoreMallBought(bought);
    }

    void SetTimeLimitAct(byte tag, int left)
    {
        p_time_limit_act_tag = tag;
        timeLimitAct = new Countdown(left);
    }

    void SetScoreAct(byte tag, int left)
    {
        p_bar_score_act_tag = tag;
        scoreAct = new Countdown(left);
    }
}
