namespace Client;

// The remaining fights, the grade, and the progress to the next one.
public sealed partial class MirrorManager
{
    public int GetGrade() => m_data.GetGrade();
    public int GetLeftAttackTimes() => m_data.GetLeftFightTimes();
    public int GetHadRefreshTimes() => m_data.GetHadRefreshTimes();
    [ForScripts] public int GetLeftRefreshTimes() => mirror_refresh_rival_proto.Instance.Count - GetHadRefreshTimes();
    public int GetHadBoughtTimes(int mallId) => m_data.GetHadBoughtTimes(mallId);
    /// <summary>The IDs of the heroes in the player's last arena team.</summary>
    public List<long> GetBattleArray() => m_data.GetBattleArray();

    /// <summary>The number of fights that will be added at midnight. 0 on Sundays, when the shop is restocked instead.</summary>
    public int GetAddTimesLeftTime()
    {
        var missing = Common(MirrorDefine.COMMON_MAX_CHALLENGE_TIMES_KEY) - GetLeftAttackTimes();
        return missing <= 0 || ServerDataTimeManager.Instance.getCurrentDayOfWeek() == (int)DayOfWeek.Sunday ? 0 : Math.Min(Common(MirrorDefine.COMMON_CROSS_ADD_TIMES_KEY), missing);
    }

    /// <summary>The number of fights that the player has received for reaching all grades up to the current one.</summary>
    [ForScripts] public int GetCurMaxTimes() => Enumerable.Range(1, GetGrade()).Sum(static grade => Row(grade)?.addtimes ?? 0);

    public List<MirrorRewardBoxVo> GetBoxRewards() => Row(GetGrade())?.rewardbox.ConvertAll(static box => new MirrorRewardBoxVo(box.list[0], box.list[1])) ?? [];

    public int GetCurGradeMaxWinNum() => GetBoxRewards().Select(static box => box.p_winnum).DefaultIfEmpty().Max();

    /// <summary>The number of victories in this grade, as shown by the arena window. 0 if the window is closed.</summary>
    public int GetHadWinNum() => (PopWindowManager.Instance.getWndByname(WndNameDefine.MIRROR_WND) as MirrorWnd)?.GetWinNum() ?? 0;

    public int GetNextGradeNeedWinNum() => (GetBoxRewards().LastOrDefault()?.p_winnum ?? 0) - GetHadWinNum();

    public bool GetIsArriveMaxGrade() => Row(GetGrade() + 1) is null;

    static int Common(string key) => mirror_common_proto.Instance.Find(key)?.value ?? 0;

    static mirror_grade_protoItem? Row(int grade) => mirror_grade_proto.Instance.Find(grade.ToString(CultureInfo.InvariantCulture));
}
