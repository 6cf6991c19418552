/*
 * Shows the time left in the pass event and a list of its levels, and leads to the windows that
 * sell stamps and the pass. LinkInfoPanel passes the item template to each LinkageInfoCell, which
 * builds two Tracks from it, one per reward. A click on a reward only sends a request. The cell
 * changes when a level, pass or claim event arrives and UpdateState reads LinkageManager again.
 */
using static Client.Event;

namespace Client;

/// <summary>The levels of the pass event. Each has a reward for everybody and one for owners of the pass.</summary>
public sealed partial class LinkInfoPanel : BaseWnd
{
    static readonly Color inactiveColor = new(0x99, 0x99, 0x99);

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemCell;
    [Node("LevelInfo")] Node m_levelNode;
    [Node("Residue/Label")] UILabel m_timeLb;
    [Node("ActiveNode/Title/VipNode/Lock")] Node m_lock;
    [Node("ActiveNode/Title/VipNode/vipSp")] UISprite m_vipSp;
    [Node("ActiveNode/Content/Node")] QorGridList m_grid;
    [Node] Node StoreBtn;
    [Node] Node AdvanceBtn;
    [Node("AdvanceBtn/Label")] UILabel m_advanceLb;

    LinkageLevelInfo m_level = null!;
    /// <summary>
    /// Stays false until initWnd has filled the window, so the timer set up in registEvent does not
    /// write the label before that.
    /// </summary>
    bool updateTime;

    static LinkageManager Pass => LinkageManager.Instance;

    protected override void init() => m_level = m_levelNode.Add<LinkageLevelInfo>();

    protected override void onInitLoadCompleted() => m_grid.InitWith<LinkageInfoCell>(cell => cell.SetItemCellGo(m_itemCell));

    protected override void registEvent()
    {
        StoreBtn.OnClick(() =>
        {
            // The level is checked before OpenShop checks the event, so a player at the last level
            // gets the notice about the level even when the event is not open.
            if (Pass.getNowLevel() < LinkageManager.MaxLevel) OpenShop(WndNameDefine.LINKAGE_INTEGRAL_WND);
            else Notify("LINKAGE_MAXLEVEL_STR");
        });
        AdvanceBtn.OnClick(OpenAdvance);
        m_lock.OnClick(OpenAdvance);
        Subscribe(LINKAGE_UPDATEADVANCE, UpdateVip);
        EverySecond(() =>
        {
            if (updateTime) UpdateTime();
        });
    }

    protected override void initWnd()
    {
        m_level.UpdateLevel();
        UpdateVip();
        UpdateTime();
        updateTime = true;
        // The level becomes a zero-based position: level 5 passes 4, which is its row if the table
        // lists the levels from 1 without gaps.
        m_grid.SetData([.. linkage_level_proto.Instance._table], Pass.getNowLevel() - 1, true, true, false);
    }

    void UpdateVip()
    {
        m_lock.Active = !Pass.GetIsAdvance();
        m_advanceLb.Text = Text(Pass.GetIsAdvance() ? "RECRUIT_OWNER_STR" : "LINKAGE_BUYADVANCE_STR");
        m_vipSp.Color = Pass.GetIsAdvance() ? ColorDefine.WHITE : inactiveColor;
    }

    void UpdateTime()
    {
        var key = Pass.getActiveType() switch { ActivityOpenTag.PRE => "LINKAGE_PREPARE_STR", ActivityOpenTag.OPEN => "LINKAGE_ACTIVE_STR", _ => null };
        // With a tag other than PRE and OPEN there is no key, and the label keeps its last text.
        if (key is not null) m_timeLb.Text = Text(key, Pass.getLeftTimeStr());
    }

    static void OpenAdvance() => OpenShop(WndNameDefine.LINKAGE_ADVANCE_WND, Pass.GetIsAdvance());

    /// <summary>
    /// Common gate for both shop windows. The tag is read at the moment of the click, and with PRE
    /// the player gets a notice instead of the window.
    /// </summary>
    static void OpenShop(string window, params object?[] list)
    {
        if (Pass.getActiveType() == ActivityOpenTag.OPEN) PopWindowManager.Instance.open(window, list);
        else Notify("LINKAGE_NOTOPEN_STR");
    }
}

/// <summary>A level of the pass event. Its rewards can be claimed once it is reached.</summary>
[Template("Linkage/LinkageInfoCell")]
public sealed partial class LinkageInfoCell : NewQorBaseCell
{
    static readonly (Color Top, Color Bottom) reachedColors = (new(67, 9, 0), new(194, 82, 63)), unreachedColors = (new(255, 175, 139), new(243, 242, 214));

    [Node("LevelBgSp")] UISprite m_levelSp;
    [Node("LevelBgSp/Label")] UILabel m_levelLb;
    [Node("NomarNode")] Node m_normalNode;
    [Node("VipNode")] Node m_vipNode;

    linkage_level_protoItem m_data = null!;
    Template m_itemCellGo = null!;
    Track m_normal = null!, m_vip = null!;
    int m_level;

    static LinkageManager Pass => LinkageManager.Instance;
    static bool IsOpen => Pass.getActiveType() == ActivityOpenTag.OPEN;

    /// <summary>
    /// Has to be called before init, which creates the items of both tracks from this template.
    /// </summary>
    public void SetItemCellGo(Template template) => m_itemCellGo = template;

    public override object? GetData() => m_data;

    public override void SetData(object data)
    {
        // Data of another type is ignored, and the cell keeps its previous row.
        if (data is not linkage_level_protoItem row) return;
        (m_data, m_level) = (row, row.Number);
        base.SetData(data);
    }

    public override void init()
    {
        (m_normal, m_vip) = (new Track(m_normalNode, m_itemCellGo), new Track(m_vipNode, m_itemCellGo));
        m_levelLb.Color = ColorDefine.WHITE;
    }

    protected override void registEvent()
    {
        // The handlers read m_level when clicked, not when registered, so they stay right after
        // SetData gives the cell another row.
        m_normal.Claim.OnClick(() => Pass.send_linkage_recv_normal_level_c2s(m_level));
        m_vip.Claim.OnClick(() => Pass.send_linkage_recv_advanced_level_c2s(m_level));
        Subscribe(UpdateState, LINKAGE_UPLEVEL, LINKAGE_UPDATEADVANCE, LINKAGE_ADDADVANCE, LINKAGE_ADDNORMAL);
    }

    protected override void initCell()
    {
        m_levelLb.Text = m_data.id;
        // Entry 0 is the reward for everybody and entry 1 the one for owners of the pass. A
        // missing entry becomes null, which hides that track's item.
        m_normal.SetPrize(m_data.rewards.ElementAtOrDefault(0));
        m_vip.SetPrize(m_data.rewards.ElementAtOrDefault(1));
        UpdateState();
    }

    void UpdateState()
    {
        // Outside the OPEN phase no level counts as reached, whatever the player's level. While it
        // is open, a player at level 7 has reached 7 but not 8.
        var isReached = IsOpen && Pass.getNowLevel() >= m_level;
        m_levelSp.SpriteName = isReached ? "dengji_daodadi" : "dengji_weidaodadi";
        (m_levelLb.GradientTop, m_levelLb.GradientBottom) = isReached ? reachedColors : unreachedColors;
        m_normal.SetState(isReached, Pass.HistoryNormalReward(m_level));
        m_vip.SetState(isReached && Pass.GetIsAdvance(), Pass.HistoryVipReward(m_level));
    }

    /// <summary>One of a level's two rewards: the one for everybody, or the one for owners of the pass.</summary>
    sealed class Track(Node node, Template itemCell)
    {
        readonly Node item = node.Child("ItemNode"), locked = node.Child("LockNode"), claimed = node.Child("HistoryNode");
        readonly BaseItemCell cell = itemCell.Create(node.Child("ItemNode")).Add<BaseItemCell>();
        bool hasPrize;

        public Node Claim { get; } = node.Child("RewardNode");

        public void SetPrize(IntegerList? prize)
        {
            // Both list[0] and list[1] are read below, so a null prize or a list with fewer than
            // two numbers counts as no prize.
            hasPrize = prize is { list.Count: > 1 };
            item.Active = hasPrize;
            if (hasPrize) cell.SetData(ItemRow.Item(prize!.list[0], prize.list[1]));
        }

        /// <summary>
        /// Turns on at most one of the three nodes, and none without a prize, so SetPrize must run
        /// first. If isOpen is false the lock is shown, even when isClaimed is true.
        /// </summary>
        public void SetState(bool isOpen, bool isClaimed)
        {
            locked.Active = hasPrize && !isOpen;
            claimed.Active = hasPrize && isOpen && isClaimed;
            Claim.Active = hasPrize && isOpen && !isClaimed;
        }
    }
}
