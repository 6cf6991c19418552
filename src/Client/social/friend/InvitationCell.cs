/*
 * Shows one invitation reward with its first item and a claim button. Both the button's look and
 * the click handler ask FriendManager for the current state, so the cell stores none. After a
 * claim is sent, the button changes when FRIEND_INIITATION_UDAPTE arrives. SetItemcellGo must run
 * before initCell, which creates the item from that template.
 */
namespace Client;

[Template("Friend/InvitationCell")]
public sealed partial class InvitationCell : NewQorBaseCell<friend_invite_invited_reward_protoItem>
{
    [Node] Node bg;
    [Node("bg/TitleLb")] UILabel TitleLb;
    [Node("bg/ItemPos")] Node ItemPos;
    [Node("bg/Btn")] UISprite Btn;
    [Node("bg/Btn/Label")] UILabel btnLb;

    Template m_itemcellGo = null!;
    BaseItemCell? m_itemcell;

    int State => FriendManager.Instance.GetInvitationType(m_data.Number);

    public void SetItemcellGo(Template cell) => m_itemcellGo = cell;

    protected override void registEvent()
    {
        bg.GetOrAdd<QorDragScrollView>();
        Btn.Node.OnClick(Claim);
        Subscribe(Event.FRIEND_INIITATION_UDAPTE, updateComplete);
    }

    protected override void initCell()
    {
        TitleLb.Text = Text("FRIEND_TITLE_STR", m_data.id);
        // Created once and then reused, so that items do not pile up under ItemPos when the cell
        // shows another row.
        m_itemcell ??= m_itemcellGo.Create(ItemPos).Add<BaseItemCell>();
        ShowFirstReward(m_itemcell, m_data.rewards);
        updateComplete();
    }

    internal static void ShowFirstReward(BaseItemCell cell, List<IntegerList>? rewards)
    {
        // Without a first item, the cell keeps what it showed before.
        if (ItemRow.Items(rewards) is [var first, ..]) cell.SetData(first);
    }

    void updateComplete() => (Btn.SpriteName, btnLb.Text) = State switch
    {
        0 => ("anniu_2", Text("TASK_NORMAL_STR")),
        1 => ("anniu_3", Text("TASK_COMPLETE_STR")),
        _ => ("anniu_1", Text("TASK_HISTORY_STR")),
    };

    void Claim()
    {
        if (State == 1) FriendManager.Instance.send_friend_invite_recv_c2s(m_data.Number);
        else Notify(State == 0 ? "CHARGEFRRDBACK_NORMALTIPS_STR" : "CHARGEFRRDBACK_HISTORYTIPS_STR");
    }
}
