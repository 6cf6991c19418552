using static Shared.BarDefine;

namespace Client;

/// <summary>The tavern, where players recruit heroes.</summary>
public sealed partial class BarManager : BaseManager<BarManager>
{
    const string ScoreActivityId = "8";

    /// <summary>
    /// New heroes who have not been introduced yet, because the player left the game before seeing them. They are introduced at the next visit to the
    /// tavern.
    /// </summary>
    static PerPlayerPreference savedRecruits = new("guests");

    readonly BarData m_data = new();
    /// <summary>The preloaded scene at the tavern's door, or null.</summary>
    BaseScene? stage;

    public BarManager()
    {
        regist<BarUIWnd>(WndNameDefine.BAR_UI_WND);
        regist<BarSingleDrawWnd>(WndNameDefine.BAR_SINGLEDRAW_WND);
        regist<BarFiveDrawWnd>(WndNameDefine.BAR_FIVEDRAW_WND);
        regist<ActiveMallWnd>(WndNameDefine.ACTIVEMALL_WND);
    }

    public int GetCommonValue(string key) => bar_common_proto.Instance.Find(key)?.value ?? 0;

    public int GetDrawGoldCostByTimes(int times) => GetCommonValue(times == 1 ? COMMON_DRAW_ONE_COST_KEY : COMMON_DRAW_FIVE_COST_KEY);

    public bool GetIsInTimeLimitAct() => m_data.GetIsInTimeLimitAct();
    public int GetTimeLimitActLeftTime() => m_data.GetTimeLimitActLeftTime();
    public int GetSpecialCardPool() => m_data.GetSpecialCardPool();
    public bool GetIsEnhance() => m_data.GetIsEnhance();
    public int GuaranteedAfterDraws => m_data.p_guaranteedAfterDraws;
    public int GetAccDrawTimes() => m_data.GetAccDrawTimes();
    public byte GetScoreActTag() => m_data.GetScoreActTag();
    public int GetScoreActLeftTime() => m_data.GetScoreActLeftTime();
    public bool GetIsShowScoreAct() => GetScoreActTag() != (byte)BarDrawScoreActTag.UNINACT;

    /// <summary>Recruits one or ten heroes for tickets or, if there are too few, for gold.</summary>
    public void Recruit(byte times, BarDrawContTag again)
    {
        var gold = TicketsOwned >= times ? 0 : GetDrawGoldCostByTimes(times);
        var canPay = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD) >= gold;
        var question = !canPay ? null
            : times == (byte)BarDrawTimesType.ONE ? Text("BAR_ASK_GOLD_ONE_STR", NumberTexts.Of(gold)) : Text("BAR_ASK_GOLD_STR", times, NumberTexts.Of(gold));
        DialogManager.Instance.AskBeforePaying(gold, () => send_bar_draw_c2s(times, (byte)again), question);
    }

    public int GetPoolId() => GetIsInTimeLimitAct() ? GetCommonValue(COMMON_DRAW_LIMIT_KEY) : GetSpecialCardPool();

    /// <summary>The heroes who can currently be recruited. Null until the servers have sent the pool.</summary>
    public bar_card_pool_protoItem? Pool => bar_card_pool_proto.Instance.FindById(GetPoolId());

    /// <summary>Returns the factor by which a hero's chance of being recruited is currently multiplied. 1 is the usual chance.</summary>
    public int GetDrawProbability(int protoId) => Pool?.show_diff.Find(shown => shown.list is [var hero, _, ..] && hero == protoId)?.list[1] ?? 1;

    /// <summary>
    /// Returns the first and the last day of the event in which recruiting earns tokens. Returns an empty text if the event is neither running nor
    /// about to start.
    /// </summary>
    public string GetScoreActTimeStr()
    {
        if (!GetIsShowScoreAct()) return "";
        var duration = activity_proto.Instance.Find(ScoreActivityId)?.duration ?? 0;
        var change = ServerDataTimeManager.Instance.getDateTime(ServerDataTimeManager.Instance.getCurrentTimeStamp() + GetScoreActLeftTime());
        var start = GetScoreActTag() == (byte)BarDrawScoreActTag.PREACT ? change : change.AddSeconds(-duration);
        return Text("GAINPHYSICAL_DURATIONTIME_STR", Day(start), Day(start.AddSeconds(duration - 1)));

        static string Day(DateTime date) => Locale.Date(date, "yyyy.MM.dd");
    }

    /// <summary>Returns the goods in the token shop.</summary>
    public List<MallVo> getAllActiveMall() => [.. bar_score_mall_proto.Instance._table.Select(static row => new MallVo(row))];

    public int MaxBoughtCount(int mallid) => m_data.p_mallBoughts.FirstOrDefault(bought => bought.p_id == mallid)?.p_bought_times ?? 0;

    /// <summary>Whether to show a badge, because the player has a recruitment ticket.</summary>
    public bool GetNeedShowTip() => TicketsOwned > 0;

    public int TicketsOwned => GetCommonValue(COMMON_DRAW_PROPS_KEY) is not 0 and var ticket ? ItemManager.Instance.getItemNumByProto(ticket) : 0;

    /// <summary>Loads the scene at the tavern's door in advance, so that it is ready when new heroes appear.</summary>
    public void PreloadDoorScene()
    {
        stage ??= new BaseScene(GameValueDefine.BARSINGLE_DRAW_SCENE_ID);
        stage.preLoad(null, null, needDisable: true);
    }

    /// <summary>Returns the scene at the tavern's door, preloaded if possible. The caller must destroy it.</summary>
    public BaseScene TakeDoorScene()
    {
        var taken = stage ?? new BaseScene(GameValueDefine.BARSINGLE_DRAW_SCENE_ID);
        stage = null;
        return taken;
    }

    /// <summary>Destroys the preloaded scene at the tavern's door if it was not used.</summary>
    public void DiscardDoorScene()
    {
        stage?.Destroy();
        stage = null;
    }

    internal static BarDrawSuccessData? UnseenRecruits =>
        savedRecruits.Text.Split('|').Select(ParseNumbers).ToArray() is [[var times], [_, ..] heroes, var newcomers, [var tokens]]
            ? new(new bar_draw_success_s2c { times_type = (byte)times, hero_protoids = heroes, new_hero_protoids = newcomers, add_bar_score = tokens }) : null;

    static void SaveRecruits(bar_draw_success_s2c msg) =>
        savedRecruits.Text = string.Join('|', ((int[][])[[msg.times_type], msg.hero_protoids, msg.new_hero_protoids, [msg.add_bar_score]]).Select(static numbers => string.Join(',', numbers)));

    /// <summary>Called after all new heroes have been shown.</summary>
    internal static void ClearUnseenRecruits() => savedRecruits.Text = "";

    static int[] ParseNumbers(string list) =>
        [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
}
