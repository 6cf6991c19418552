/*
 * Lists every chest of the achieve_box_proto table and lets the player open those within reach.
 * The grid's data are only chest numbers, and each cell looks up its own row and the player's
 * points. A click just sends a request. The ACHIEVE_ADD event later updates the matching cell and
 * the button that claims all chests.
 */
namespace Client;

/// <summary>The chests that players can open once they have enough achievement points.</summary>
public sealed partial class AchieveRewardWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("TopRight/AchievePointNode")] Node m_activePoint;

    object[] m_allrewards = [];

    static TaskManager Tasks => TaskManager.Instance;

    public override void SetFrame(Template template) => AddFrame(template, "ACHIEVE_REWARD_STR");

    protected override void OnArguments() => m_allrewards = [.. achieve_box_proto.Instance._table.Select(static row => (object)row.Number)];

    protected override void init() => m_activePoint.Add<TopTitleCell>().setResType(ResourceTypeDefine.ACHIEVEPOINT, false, false, false);

    /// <summary>
    /// Hands over the item template that the cell's init needs to create its reward items.
    /// </summary>
    protected override void onInitLoadCompleted() => m_grid.InitWith<AchieveRewardCell>(cell => cell.SetCellGo(itemCell));

    protected override void registEvent() => Subscribe(Event.ACHIEVE_ADD, () => ShowClaimAllButton(static () => Tasks.ChestClaims));

    protected override void initWnd()
    {
        m_grid.SetData(m_allrewards);
        ShowClaimAllButton(static () => Tasks.ChestClaims);
        // Scrolls to the first unopened chest. FindIndex gives 0 for the first chest and -1 if all
        // are opened, so the argument is 1 or 0 in these cases.
        m_grid.DirectToIndex(Array.FindIndex(m_allrewards, static chest => !Tasks.AchieveRewardState((int)chest)) + 1);
    }
}

[Template("Task/AchieveRewardCell")]
public sealed partial class AchieveRewardCell : NewQorBaseCell<int>
{
    const float m_itemscale = 0.85f;

    [Node("bg/nameLb")] UILabel m_rewardnameLb;
    [Node("bg/DesLb")] UILabel m_rewarddesLb;
    [Node("bg/BtnNode")] UISprite m_Btn;
    [Node("bg/BtnNode/Label")] UILabel m_BtnLb;
    [Node("bg/CompleteNode")] Node m_CompleteNode;
    [Node("bg/RewardNode/{0,1,2}")] Node[] m_rewardsGo;

    Template m_itemCellGo = null!;
    BaseItemCell[] rewardCells = [];

    int m_protoid => m_data;
    achieve_box_protoItem? m_itemdata => achieve_box_proto.Instance.FindById(m_protoid);
    /// <summary>
    /// If the chest has no table row, needpoint is null and the comparison is false, so the chest
    /// counts as not reached.
    /// </summary>
    bool IsReached => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT) >= m_itemdata?.needpoint;

    public override object? GetDataId() => m_protoid;

    public void SetCellGo(Template template) => m_itemCellGo = template;

    public override void init()
    {
        // The item cells are created once per row, one for each slot. initCell only refills them
        // when the row shows another chest.
        rewardCells = [.. m_rewardsGo.Select(slot => m_itemCellGo.Create(slot).Add<BaseItemCell>())];
        foreach (var cell in rewardCells) cell.setSizeAction(m_itemscale);
    }

    protected override void registEvent()
    {
        m_Btn.Node.OnClick(OnClickBtn);
        Subscribe(Event.ACHIEVE_ADD, id =>
        {
            // Every visible cell receives the event, but only the one showing the opened chest has
            // to change.
            if (id == m_protoid) UpdateBtn();
        });
    }

    protected override void initCell()
    {
        m_rewardnameLb.Text = Text(m_itemdata?.name);
        m_rewarddesLb.Text = Text("ACHIEVE_REWARD_CONDITION_STR", m_itemdata?.needpoint);
        var rewards = ItemRow.Items(m_itemdata?.reward);
        foreach (var (i, slot) in m_rewardsGo.Index())
        {
            // Slots without a reward are hidden. With two rewards, the third slot is off and its
            // item cell is left untouched.
            slot.Active = i < rewards.Count;
            if (slot.Active) rewardCells[i].SetData(rewards[i]);
        }
        UpdateBtn();
    }

    void UpdateBtn()
    {
        // The stamp and the button exclude each other: an opened chest shows the stamp, any other
        // the button.
        var isOpened = IsReached && TaskManager.Instance.AchieveRewardState(m_protoid);
        (m_CompleteNode.Active, m_Btn.Node.Active) = (isOpened, !isOpened);
        (m_Btn.SpriteName, m_BtnLb.Text) = IsReached ? ("anniu_3", Text("TASK_COMPLETE_STR")) : ("anniu_2", Text("TASK_NORMAL_STR"));
        m_BtnLb.OutlineColor = IsReached ? TaskRowCell.paying : TaskRowCell.going;
    }

    void OnClickBtn()
    {
        // Nothing changes locally here. The button stays until ACHIEVE_ADD arrives for this chest.
        if (IsReached) TaskManager.Instance.send_achieve_box_recv_c2s(m_protoid);
        else Notify("ACHIEVE_BTNTIPS_STR");
    }
}
