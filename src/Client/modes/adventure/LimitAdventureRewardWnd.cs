using static Client.Event;

namespace Client;

/// <summary>The rewards for points in the temporary tower.</summary>
public sealed partial class LimitAdventureRewardWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("node/resnode/BaseResNoAddCell/iconSp")] Node iconSp;
    [Node("node/resnode/BaseResNoAddCell/numLb")] UILabel numLb;
    [Node("node/contentview/content")] QorGridList m_grid;

    Template? frame;

    public override void SetFrame(Template frame) => this.frame = frame;

    protected override void init() => AddFrame(frame!, "Common_Reward_Str").SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node =>
        {
            if (node.Get<LimitAdventureRewardCell>() is null) node.Add<LimitAdventureRewardCell>().SetItemCell(itemCell);
        };
        m_grid.init();
    }

    protected override void registEvent()
    {
        Subscribe(LIMIT_ADVENTURE_ADD_RECEVED, id => (m_grid.GetCellById(id) as LimitAdventureRewardCell)?.UpdateState());
        Subscribe(LIMIT_ADVENTURE_UPDATE_SCORE, OnUpdateScore);
    }

    protected override void initWnd()
    {
        iconSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.LIMIT_SCORE_SCORE, 0, true);
        OnUpdateScore();
        m_grid.SetData([.. limit_explore_reward_proto.Instance._table.Select(static row => row.Number).Order()]);
    }

    void OnUpdateScore() => numLb.Text = $"{ItemUtil.getItemNum(ResourceTypeDefine.LIMIT_SCORE_SCORE)}";
}

/// <summary>A reward, and the points that it requires.</summary>
public sealed partial class LimitAdventureRewardCell : QorBaseCell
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

    readonly List<BaseItemCell> m_rewardCells = [];
    Template itemCell = null!;
    limit_explore_reward_protoItem? m_protodata;
    int m_rewardId;

    public void SetItemCell(Template template) => itemCell = template;

    public override object GetData() => m_rewardId;
    public override object GetDataId() => m_rewardId;

    public override void SetData(object data)
    {
        m_rewardId = (int)data;
        m_protodata = limit_explore_reward_proto.Instance.FindById(m_rewardId);
        valueLb.Text = $"{m_protodata?.value}";
        var items = ItemRow.Items(m_protodata?.rewards);
        while (m_rewardCells.Count < items.Count) m_rewardCells.Add(MakeItem(m_rewardCells.Count));
        foreach (var (i, cell) in m_rewardCells.Index())
        {
            cell.Node.Active = i < items.Count;
            if (cell.Node.Active) cell.SetData(items[i]);
        }
        UpdateState();
    }

    BaseItemCell MakeItem(int place)
    {
        var node = itemCell.Create(rewardpos);
        node.LocalPosition = new Vector3(-ItemWidth * place, 0, 0);
        return node.Add<BaseItemCell>();
    }

    public void UpdateState()
    {
        var (isReached, isTaken) = (LimitAdventureManager.Instance.GetScore() >= m_protodata?.value, LimitAdventureManager.Instance.GetIsReceived(m_rewardId));
        (UnCondition.Active, CompleteSp.Active, RewarBtn.Active) = (!isReached, isReached && isTaken, isReached && !isTaken);
    }

    protected override void onCreated()
    {
        resSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.LIMIT_SCORE_SCORE, 0, true);
        (strLb.Text, btnLb.Text, unreachedLb.Text) = (Text("LIMIT_ADVENTURE_CONDITION_STR"), Text("TASK_COMPLETE_STR"), Text("LIMIT_ADVENTURE_UNCONDITION_STR"));
        RewarBtn.OnClick(() => LimitAdventureManager.Instance.send_limit_scloe_recv_c2s((ushort)m_rewardId));
    }
}
