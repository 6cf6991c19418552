/*
 * Lists the rewards that can be claimed for points and shows the player's current score above
 * them. The window fills the list once, in initWnd, and after that events redraw only what they
 * concern: a claim redraws that reward's row, a new score rewrites the number. A row receives a
 * reward ID from the grid, looks up its table row, lays out the items and then shows one of three
 * marks: not reached, claimable or claimed.
 */
using static Client.Event;

namespace Client;

/// <summary>The rewards for points in the temporary tower.</summary>
public sealed partial class LimitAdventureRewardWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("node/resnode/BaseResNoAddCell/iconSp")] Node iconSp;
    [Node("node/resnode/BaseResNoAddCell/numLb")] UILabel numLb;
    [Node("node/contentview/content")] QorGridList m_grid;

    public override void SetFrame(Template frame) => AddFrame(frame, "Common_Reward_Str").SiblingIndex = 0;

    /// <summary>
    /// Hands the item template to the cell, which builds its node pool from it. initCell uses that
    /// pool without a null check, so SetItemCell has to run first.
    /// </summary>
    protected override void onInitLoadCompleted() => m_grid.InitWith<LimitAdventureRewardCell>(cell => cell.SetItemCell(itemCell));

    protected override void registEvent()
    {
        // The event carries the reward's ID, which is also the cell's ID in the grid. If no cell
        // is found for it, nothing is redrawn.
        Subscribe(LIMIT_ADVENTURE_ADD_RECEVED, id => (m_grid.GetCellById(id) as LimitAdventureRewardCell)?.UpdateState());
        Subscribe(LIMIT_ADVENTURE_UPDATE_SCORE, OnUpdateScore);
    }

    protected override void initWnd()
    {
        iconSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.LIMIT_SCORE_SCORE, 0, true);
        OnUpdateScore();
        // The cells' data are the row numbers, sorted so that the list does not depend on the
        // order of the table.
        m_grid.SetData([.. limit_explore_reward_proto.Instance._table.Select(static row => row.Number).Order()]);
    }

    void OnUpdateScore() => numLb.Text = $"{ItemUtil.getItemNum(ResourceTypeDefine.LIMIT_SCORE_SCORE)}";
}

public sealed partial class LimitAdventureRewardCell : NewQorBaseCell<int>
{
    const int ItemWidth = 126;

    [Node("bg/resSp")] Node resSp;
    [Node("bg/valueLb")] UILabel valueLb;
    [Node("bg/strLb")] UILabel strLb;
    [Node("bg/rewardpos")] Node rewardpos;
    [Node("bg/CompleteSp")] Node CompleteSp;
    [Node("bg/RewarBtn")] Node RewarBtn;
    [Node("bg/RewarBtn/btnLb")] UILabel btnLb;
    [Node("bg/UnCondition")] Node UnCondition;
    [Node("bg/UnCondition/Label")] UILabel unreachedLb;

    NodePool m_rewardCells = null!;
    limit_explore_reward_protoItem? m_protodata;

    int m_rewardId => m_data;

    public void SetItemCell(Template template) => m_rewardCells = new NodePool(() => template.Create(rewardpos));

    protected override void initCell()
    {
        m_protodata = limit_explore_reward_proto.Instance.FindById(m_rewardId);
        valueLb.Text = $"{m_protodata?.value}";
        var rewards = ItemRow.Items(m_protodata?.rewards);
        m_rewardCells.Show(rewards.Count, (node, i, _) =>
        {
            // The items run to the left from rewardpos: the first is at x = 0, the second at -126
            // and the third at -252.
            node.LocalPosition = new Vector3(-ItemWidth * i, 0, 0);
            node.GetOrAdd<BaseItemCell>().SetData(rewards[i]);
        });
        UpdateState();
    }

    public void UpdateState()
    {
        // A score equal to the required value is enough. If the table row is missing, the
        // comparison with null is false, so the reward counts as not reached and offers no button.
        var (isReached, isTaken) = (LimitAdventureManager.Instance.GetScore() >= m_protodata?.value, LimitAdventureManager.Instance.GetIsReceived(m_rewardId));
        UnCondition.Active = !isReached;
        CompleteSp.Active = isReached && isTaken;
        RewarBtn.Active = isReached && !isTaken;
    }

    protected override void registEvent()
    {
        resSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.LIMIT_SCORE_SCORE, 0, true);
        strLb.Text = Text("LIMIT_ADVENTURE_CONDITION_STR");
        btnLb.Text = Text("TASK_COMPLETE_STR");
        unreachedLb.Text = Text("LIMIT_ADVENTURE_UNCONDITION_STR");
        // Only sends the request. The button disappears when LIMIT_ADVENTURE_ADD_RECEVED arrives
        // and UpdateState runs. The cast keeps 16 bits, so reward IDs must lie between 0 and
        // 65535.
        RewarBtn.OnClick(() => LimitAdventureManager.Instance.send_limit_scloe_recv_c2s((ushort)m_rewardId));
    }
}
