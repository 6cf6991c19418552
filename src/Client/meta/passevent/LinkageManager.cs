namespace Client;

/// <summary>
/// The pass event. Tasks earn stamps, and stamps raise the player's level. Each level has a reward, and another one for owners of the pass.
/// </summary>
public sealed partial class LinkageManager : BaseManager<LinkageManager>
{
    const int Activity = 5;
    readonly LinkagePacket m_packet;
    readonly LinkageData m_data = new();

    public LinkageManager()
    {
        m_packet = new LinkagePacket(this);
        ActivityManager.Instance.AddActivity(ActivityDefine.ActivityId.LINKAGE, OpenLinkageWnd, GetActivityIsOpen, getNewTips);
        regist<LinkageWnd>(WndNameDefine.LINKAGE_INFO_WND);
        regist<LinkIntegralWnd>(WndNameDefine.LINKAGE_INTEGRAL_WND);
        regist<LinkageAdvanceWnd>(WndNameDefine.LINKAGE_ADVANCE_WND);
        regist<LinkStageWnd>(WndNameDefine.LINKAGE_STAGE_WND);
    }

    public LinkageData getData() => m_data;
    public ActivityOpenTag getActiveType() => m_data.getActiveType();
    public bool GetActivityIsOpen() => getActiveType() != ActivityOpenTag.CLOSE;
    public int getNowLevel() => m_data.p_level;
    public int GetScore() => m_data.p_score;
    public bool GetIsAdvance() => m_data.p_advanced_tag;
    public bool getAdvanceTag() => m_data.p_advanced_tag;
    public bool HistoryNormalReward(int level) => m_data.HistoryNormalReward(level);
    public bool HistoryVipReward(int level) => m_data.HistoryVipReward(level);
    public string getLeftTimeStr() => m_data.getLeftTimeStr();
    public List<linkage_q> GetStagetasks(int stage) => m_data.GetStagetasks(stage);
    public linkage_q? getStageTaskByIndex(int stage, int index) => m_data.getStageTaskByIndex(stage, index);
    public LINKAGE_COMICS_TYPE getStageType(int stage) => m_data.GetStageType(stage);
    public int getCompleteCount() => m_data.getCompleteCount();
    public bool haveReward() => m_data.haveReward();
    /// <summary>The claim requests for all available rewards. Tasks come first, since their stamps may lead to more levels.</summary>
    internal IEnumerable<Action> Claims
    {
        get
        {
            if (getActiveType() != ActivityOpenTag.OPEN) yield break;
            foreach (var task in m_data.p_dayTask.Where(IsReady)) yield return () => send_linkage_recv_day_quest_rewards_c2s(task.index);
            foreach (var chapter in m_data.p_StageTask)
                foreach (var task in chapter.p_StageTask.Where(IsReady)) yield return () => send_linkage_recv_step_quest_rewards_c2s((byte)chapter.p_stage, task.index);
            for (var level = 1; level <= getNowLevel(); level++)
            {
                var lamp = level;
                if (!HistoryNormalReward(lamp)) yield return () => send_linkage_recv_normal_level_c2s(lamp);
                if (GetIsAdvance() && !HistoryVipReward(lamp)) yield return () => send_linkage_recv_advanced_level_c2s(lamp);
            }

            static bool IsReady(linkage_q task) => task.status == (int)TASK_STATE.UNRECEIVED;
        }
    }

    public bool haveDayTask() => m_data.haveDayTask();
    public bool haveStageTask() => m_data.haveStageTask();

    /// <summary>Whether anything can be claimed.</summary>
    public bool getNewTips() => GetActivityIsOpen() && (haveReward() || haveDayTask() || haveStageTask());

    /// <summary>Returns the level that the player would reach with this much more score.</summary>
    public int CircuitScoreToLevel(int score)
    {
        var (level, total) = (m_data.p_level, (long)m_data.p_score + score);
        while (linkage_level_proto.Instance.FindById(level) is { } row && total >= row.exp)
        {
            level++;
            total -= row.exp;
            if (total == 0) break;
        }
        return level;
    }

    /// <summary>Returns the bonus from completed chapters on the score of daily tasks, as a fraction.</summary>
    public float getNowDayRewardRate() => DayRate(linkage_step_proto.Instance, getCompleteCount());

    public static float DayRate(linkage_step_proto steps, int complete) => Enumerable.Range(1, complete).Sum(step => steps.FindById(step)?.dayrate ?? 0) / (float)Units.PerMille;

    public static int Extra(float rate, int score) => (int)MathF.Round(rate * score);

    public static int MaxLevel => int.Parse(linkage_level_proto.Instance.Last()?.id ?? "0", CultureInfo.InvariantCulture);

    /// <summary>Opens the event from the activity hub.</summary>
    public void OpenLinkageWnd()
    {
        var needed = activity_proto.Instance.FindById(Activity)?.limittime ?? 0;
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < needed)
        {
            FlyWordManager.Instance.showSystemTips(Text("ACTIVELEVEL_STR", needed));
            return;
        }
        PopWindowManager.Instance.open(WndNameDefine.LINKAGE_INFO_WND);
        PopWindowManager.Instance.MakeRoom(WndNameDefine.ACTIVITY_ENTRY_WND);
    }

    internal static readonly string[] windows = [WndNameDefine.LINKAGE_STAGE_WND, WndNameDefine.LINKAGE_ADVANCE_WND, WndNameDefine.LINKAGE_INTEGRAL_WND, WndNameDefine.LINKAGE_INFO_WND];
}
