namespace Client;

/// <summary>A task of a limited-time event. It stays in the list after it has been claimed.</summary>
[Template("Activity/ActiveTaskPanel", "CellGo")]
public sealed partial class ActiveTaskcell : NamedTaskCell
{
    [Node("bg/Comlete")] Node m_rate;
    [Node("bg/CompleteSp")] Node m_completeform;
    [Node("bg/RewardItemnode")] Node m_itemPos;

    BaseItemCell m_itemcell = null!;

    public void setItemCellTemplate(Template itemCell) => m_itemcell = itemCell.Create(m_itemPos).Add<BaseItemCell>();

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.ACTIVETASK_UPDATE, initCell);
    }

    protected override void initCell()
    {
        base.initCell();
        var isClaimed = m_data.p_state == TASK_STATE.HISTORY;
        (m_completeform.Active, m_rate.Active, m_btn.Node.Active) = (isClaimed, !isClaimed, !isClaimed);
        var extra = m_data.p_achieverewardid.FirstOrDefault()?.list;
        m_itemPos.Active = extra is not null && !IsHonour(extra[0]);
        if (m_itemPos.Active) m_itemcell.SetData(ItemRow.Item(extra![0], extra[1]));
    }

    protected override void Claim() => TaskManager.Instance.send_special_action_recv_c2s(m_data.p_protoid);

    /// <summary>Whether a reward is a title or a frame, which are not shown as items.</summary>
    static bool IsHonour(int item) =>
        (ItemDefine.ItemType?)item_proto.Instance.FindById(item)?.type is ItemDefine.ItemType.TITLE or ItemDefine.ItemType.FRAME;
}
