using static Shared.SallyDefine;

namespace Client;

/// <summary>Manages the errands that are offered on the board, and the teams that are away or have come back.</summary>
public sealed partial class SallyManager : BaseManager<SallyManager>, IReminder
{
    readonly SallyData m_data = new();

    public SallyManager()
    {
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.SALLY, new(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.SALLY_WND))
        {
            Function = FunctionOpenDefine.FUNC_SALLY, HasBadge = static () => ExploreManager.Instance.GetSallyEntranceTipShow(),
        });
        regist<SallyWnd>(WndNameDefine.SALLY_WND);
        regist<SallyInfoWnd>(WndNameDefine.SALLY_INFO_WND);
        regist<SallyResultWnd>(WndNameDefine.SALLY_RESULT_WND);
    }

    Reminders IReminder.Kind => Reminders.Sallies;

    public void OpenSallyWnd()
    {
        if (FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_SALLY)) PopWindowManager.Instance.open(WndNameDefine.SALLY_WND);
        else FunctionOpenManager.Instance.FlyupOpenTip(FunctionOpenDefine.FUNC_SALLY);
    }

    /// <summary>Returns the original list, not a copy. If a caller sorts the list, the order changes for all callers.</summary>
    public List<SallyLevelData> GetAllSallyLevelDatas() => m_data.p_leveldatas;

    public int GetAllSallyLevelNums() => m_data.p_leveldatas.Count;

    public List<SallyLevelData> GetSallyLevelDatasByStatus(byte status) => m_data.p_leveldatas.FindAll(errand => errand.p_status == status);

    public int GetSallyLevelNumsByStatus(byte status) => m_data.p_leveldatas.Count(errand => errand.p_status == status);

    public bool GetIsHaveFinishSallyLevel() => m_data.p_leveldatas.Exists(static errand => errand.p_status == (byte)SallyStatus.Finish);

    internal IEnumerable<Action> Claims =>
        GetSallyLevelDatasByStatus((byte)SallyStatus.Finish).Select(errand => (Action)(() => send_sally_check_result_c2s(errand.p_id)));

    public bool GetHeroIsInSally(long heroId) => GetHeroInSally(heroId) is not null;

    public SallyLevelData? GetHeroInSally(long heroId)
    {
        // Uses a loop, because a lambda would allocate memory on each call. Lists call this method for every hero that scrolls into view.
        foreach (var errand in m_data.p_leveldatas)
        {
            if (errand.p_status == (byte)SallyStatus.Going && errand.p_heroids.Contains(heroId)) return errand;
        }
        return null;
    }

    public bool GetHeroIsInPredestine(long heroId) => GetSallyLevelDataHeroIsInPredestine(heroId) is not null;

    /// <summary>
    /// Returns the errand whose team includes this hero and has not been sent yet. If there are several such errands, returns the last one. Null if
    /// there is none.
    /// </summary>
    public SallyLevelData? GetSallyLevelDataHeroIsInPredestine(long heroId) =>
        m_data.p_leveldatas.FindLast(errand => errand.p_status == (byte)SallyStatus.Predestine && errand.p_heroids.Contains(heroId));

    public List<long> GetAllHerosInSally() => [.. m_data.p_leveldatas.SelectMany(static errand => errand.p_heroids)];

    public void ShowPullOutTip(long heroId) => DialogManager.Instance.showDialog(Text("HEROSTATTU_SALLY_STR"), _ => PullOutHeroId(heroId));

    /// <summary>Aborts the errand on which the hero is away. The whole team comes back.</summary>
    public void PullOutHeroId(long heroId)
    {
        if (GetHeroInSally(heroId) is { } errand) send_sally_abort_c2s(errand.p_id);
    }

    public int GetCommonValue(string key) => sally_common_proto.Instance.Find(key)?.value ?? 0;

    /// <summary>
    /// Returns a team's chance of success, in thousandths. With the errand's recommended strength, success is certain (1,000). The part above 1,000
    /// is the chance of the extra reward, which is certain with three times the recommended strength (2,000). The servers use the same formula.
    /// </summary>
    public int GetTaskBaseSucRate(long teamcurfight, long taskfight) => SallyPlan.SuccessRateOf(teamcurfight, taskfight);

    /// <summary>Returns the effect of an errand's condition on the errand's time, price or chance of success, such as "-15%".</summary>
    public static string GetSallyEffectValueStr(int effecttype, int effectvalue) =>
        ((SallyEffectType)effecttype is SallyEffectType.ReduceTime or SallyEffectType.ReduceCost ? "-" : "+") + Text("COMMON_PERCENT_STR", effectvalue / 10);

    /// <summary>Schedules a notification for the first team that comes back.</summary>
    public void updateNotifycation()
    {
        var left = GetSallyLevelDatasByStatus((byte)SallyStatus.Going).Select(static errand => errand.GetLeftTime()).Where(static seconds => seconds > 0).DefaultIfEmpty().Min();
        if (left < 1) return;
        var notifications = NotificationManager.Instance;
        notifications.AddNotification(NotifyType.E_SallyFinish, NotifyRepeatType.E_Once, notifications.getLanStr("NOTIFY_SALLY_FININSH_STR"), left);
    }
}
