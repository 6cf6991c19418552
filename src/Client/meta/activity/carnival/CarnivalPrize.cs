namespace Client;

/// <summary>A daily reward of the carnival: its title, up to three items and the claim button. Each day has two.</summary>
[Template("Carnival/FairPrize")]
public sealed partial class CarnivalPrize : WoxComponent
{
    const int Slots = 3, SlotWidth = 140;
    const string Claimable = "anniu_3", Dull = "anniu_1";

    [Node("RewarBtn")] UISprite m_btn;
    [Node("RewarBtn/Label")] UILabel m_btnLb;

    UILabel m_titleLb = null!;
    BaseItemCell[] m_rewards = [];

    public TaskVo Task { get; private set; } = null!;

    public void init(UILabel titleLb, Node place, Template itemCell, Action<CarnivalPrize> click)
    {
        m_titleLb = titleLb;
        m_rewards = [.. Enumerable.Range(0, Slots).Select(_ => itemCell.Create(place).Add<BaseItemCell>())];
        m_btn.Node.OnClick(() => click(this));
    }

    public void Show(int protoid)
    {
        Task = CarnivalManager.Instance.getCarnivalTaskById(protoid) ?? new TaskVo(protoid);
        m_titleLb.Text = Task.p_taskname;
        var things = ItemRow.Items(Task.p_rewards);
        foreach (var (i, cell) in m_rewards.Index())
        {
            cell.Node.Active = i < things.Count;
            if (!cell.Node.Active) continue;
            cell.SetData(things[i]);
            cell.Node.LocalPosition = new(GameUtils.GetContentPosition(SlotWidth, Math.Min(things.Count, Slots), i), 0, 0);
        }
    }

    /// <param name="isLocked">Whether the day is still locked.</param>
    /// <param name="isBarred">Whether the player lacks the ticket for this reward.</param>
    public void UpdateState(bool isLocked, bool isBarred)
    {
        var (sprite, word) = Task.p_state switch
        {
            _ when isLocked => (Dull, "EXPLORE_DIFFICULTY_LOCK_STR"),
            _ when isBarred => (Dull, "TASK_NORMAL_STR"),
            TASK_STATE.UNRECEIVED => (Claimable, "TASK_COMPLETE_STR"),
            TASK_STATE.HISTORY => (Dull, "TASK_HISTORY_STR"),
            _ => (Dull, "TASK_NORMAL_STR"),
        };
        (m_btn.SpriteName, m_btnLb.Text) = (sprite, Text(word));
        m_btnLb.OutlineColor = sprite == Claimable ? TaskRowCell.paying : TaskRowCell.going;
    }
}
