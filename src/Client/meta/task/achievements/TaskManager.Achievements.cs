namespace Client;

/// <summary>The tabs of the achievement window. The tens digit of an achievement's achievetype selects the tab.</summary>
public enum ACHIEVE_TYPE { NONE, RECRUIT, BATTLE, BOSS, HERO, CURE }

// Achievements are permanent tasks that give points. The points unlock chests.
public sealed partial class TaskManager
{
    readonly AchieveData m_achieveData = new();

    public List<TaskVo> getAchieveDataByType(ACHIEVE_TYPE type) => getDataByType(TASK_TYPE.ACHIEVEMENT).FindAll(task => task.p_achievetype / 10 == (int)type);

    public bool haveAchievementComplete() => haveTaskComplete(getDataByType(TASK_TYPE.ACHIEVEMENT));

    /// <summary>Whether an achievement chest has been opened.</summary>
    public bool AchieveRewardState(int m_protoid) => m_achieveData.haveDate(m_protoid);

    internal IEnumerable<Action> ChestClaims => m_achieveData.ClaimableChests.Select(chest => (Action)(() => send_achieve_box_recv_c2s(chest)));

    /// <summary>Whether an achievement chest can be opened.</summary>
    public bool AchieveRewardListState() => m_achieveData.haverewardList();

    /// <summary>Whether an achievement's reward or a chest can be claimed.</summary>
    public bool GetAchieveMentTipShow() => haveAchievementComplete() || AchieveRewardListState();

    /// <summary>Returns the frame of an achievement's icon, which shows the grade. The grade is the last digit of the achievetype.</summary>
    public static string GradeFrame(TaskVo task) => (task.p_achievetype % 10) switch { 1 => "diji", 2 => "zhongji", _ => "gaoji" };

    public void recv_achieve_box_init_s2c(achieve_box_init_s2c msg) => m_achieveData.initReward(msg.recved_list);

    public void recv_achieve_box_add_recved_s2c(achieve_box_add_recved_s2c msg)
    {
        m_achieveData.addReward(msg.id);
        Event.ACHIEVE_ADD.Publish(msg.id);
    }

    public void recv_achieve_box_recv_success_s2c(achieve_box_recv_success_s2c msg) => ShowRewards(msg.rewards);
}

/// <summary>The achievement chests that the player has opened.</summary>
public sealed class AchieveData
{
    readonly List<int> rewardlist = [];

    public void initReward(int[] recved_list) => rewardlist.Refill(recved_list);

    public void addReward(int id) => rewardlist.Add(id);

    [ForScripts] public List<int> GetAllRewards() => rewardlist;

    public bool haveDate(int m_protoid) => rewardlist.Contains(m_protoid);

    /// <summary>The closed chests for which the player has enough achievement points.</summary>
    internal IEnumerable<int> ClaimableChests =>
        achieve_box_proto.Instance._table.Where(static row => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT) >= row.needpoint)
            .Select(static row => row.Number).Where(chest => !haveDate(chest));

    public bool haverewardList() => ClaimableChests.Any();
}
