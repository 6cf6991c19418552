using static Client.Event;

namespace Client;

/// <summary>The levels of the pass event. Each has a reward for everybody and one for owners of the pass.</summary>
public sealed partial class LinkInfoPanel : BaseWnd
{
    static readonly Color dark = new(0x99, 0x99, 0x99);

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemCell;
    [Node("LevelInfo")] Node m_levelNode;
    [Node("Residue/Label")] UILabel m_timeLb;
    [Node("ActiveNode/Title/VipNode/Lock")] Node m_lock;
    [Node("ActiveNode/Title/VipNode/vipSp")] UISprite m_vipSp;
    [Node("ActiveNode/Content/Node")] QorGridList m_grid;
    [Node] Node StoreBtn;
    [Node] Node AdvanceBtn;
    [Node("AdvanceBtn/Label")] UILabel m_advanceLb;

    readonly IntervalTimer oncetime = new();
    LinkageLevelInfo m_level = null!;
    bool updateTime;

    static LinkageManager Pass => LinkageManager.Instance;

    protected override void init() => m_level = m_levelNode.Add<LinkageLevelInfo>();

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<LinkageInfoCell>().SetItemCellGo(m_itemCell);
        m_grid.init();
    }

    protected override void registEvent()
    {
        StoreBtn.OnClick(() => OpenShop(WndNameDefine.LINKAGE_INTEGRAL_WND));
        AdvanceBtn.OnClick(OpenAdvance);
        m_lock.OnClick(OpenAdvance);
        Subscribe(LINKAGE_UPDATEADVANCE, UpdateVip);
    }

    protected override void initWnd()
    {
        m_level.UpdateLevel();
        UpdateVip();
        UpdateTime();
        updateTime = true;
        m_grid.SetData([.. linkage_level_proto.Instance._table], Pass.getNowLevel() - 1, true, true, false);
    }

    protected override void OnUpdate()
    {
        if (updateTime && oncetime.Tick(World.Clock.Delta)) UpdateTime();
    }

    void UpdateVip()
    {
        m_lock.Active = !Pass.GetIsAdvance();
        m_advanceLb.Text = Text(Pass.GetIsAdvance() ? "RECRUIT_OWNER_STR" : "LINKAGE_BUYADVANCE_STR");
        m_vipSp.Color = Pass.GetIsAdvance() ? ColorDefine.WHITE : dark;
    }

    void UpdateTime()
    {
        var key = Pass.getActiveType() switch { ActivityOpenTag.PRE => "LINKAGE_PREPARE_STR", ActivityOpenTag.OPEN => "LINKAGE_ACTIVE_STR", _ => null };
        if (key is not null) m_timeLb.Text = Text(key, Pass.getLeftTimeStr());
    }

    static void OpenAdvance() => OpenShop(WndNameDefine.LINKAGE_ADVANCE_WND, Pass.GetIsAdvance());

    static void OpenShop(string window, params object?[] list)
    {
        if (Pass.getActiveType() == ActivityOpenTag.OPEN) PopWindowManager.Instance.open(window, list);
        else FlyWordManager.Instance.showSystemTips(Text("LINKAGE_NOTOPEN_STR"));
    }
}
