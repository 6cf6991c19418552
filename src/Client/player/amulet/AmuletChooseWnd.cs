using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class AmuletChooseWnd : BaseWnd
{
    /// <summary>The ID of the chosen amulet. 0 for none.</summary>
    [Argument] long m_chooseItemId;
    [Asset(PathManager.BASE_AMULETCELL_PATH)] Template amuletCell;
    [Node("closeBtn")] Node closeBtn;
    [Node("noneLb")] UILabel m_noneLb;
    [Node("contentview/content")] QorGridList m_grid;

    protected override void init() => m_closeBtn = closeBtn;

    protected override void onInitLoadCompleted()
    {
        m_grid.InitWith<AmuletChooseCell>(cell =>
        {
            (cell.p_getIsChooseFunc, cell.p_chooseFunc) = (GetIsChoosed, OnChooseCell);
            cell.SetBaseAmuletCell(amuletCell);
        });
    }

    protected override void initWnd()
    {
        var amulets = ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.AMULET);
        m_noneLb.Node.Active = amulets.Count == 0;
        m_grid.SetData([.. amulets]);
    }

    public bool GetIsChoosed(ItemVo amulet) => amulet.getValueInt64(ITEM_ATTR_ID) == m_chooseItemId;

    /// <summary>Returns the button of the amulet at a position (counted from 1), so that the tutorial can point at it.</summary>
    public UIWidget? GetGuildArea(int index) => (m_grid.GetCellByIndex(index - 1) as AmuletChooseCell)?.GetGuildArea();

    /// <summary>
    /// Chooses an amulet and closes the window. If the amulet was already chosen, only cancels this choice and leaves the window open.
    /// </summary>
    public void OnChooseCell(ItemVo amulet)
    {
        var id = amulet.getValueInt64(ITEM_ATTR_ID);
        var isOff = id == m_chooseItemId;
        m_chooseItemId = isOff ? 0 : id;
        if (isOff) (m_grid.GetCellById(id) as AmuletChooseCell)?.UpdateChoosed();
        Event.AMULETE_CHOOSE_CHANGE.Publish(m_chooseItemId);
        if (!isOff) Hide();
    }
}

[Template("Amulet/AmuletChooseWnd", "AmuletChooseCell")]
public sealed partial class AmuletChooseCell : NewQorBaseCell<ItemVo>
{
    // Returns whether an amulet is the chosen one. Must be set before the cell gets its amulet.
    public Func<ItemVo, bool>? p_getIsChooseFunc;
    public Action<ItemVo>? p_chooseFunc;

    [Node("pos")] Node m_amuletpos;
    [Node("skillLb")] UILabel m_skillLb;
    [Node("chooseBtn")] UISprite m_chooseBtn;
    [Node("chooseBtn/btnLb")] UILabel m_chooseBtnLb;

    BaseAmuletCell? m_amuletCell;

    /// <summary>Sets the template of the amulet's card. Must be called before the cell gets its amulet.</summary>
    public void SetBaseAmuletCell(Template card) => m_amuletCell ??= card.Create(m_amuletpos).Add<BaseAmuletCell>();

    public UIWidget GetGuildArea() => m_chooseBtn;

    protected override void registEvent() => m_chooseBtn.Node.OnClick(() => p_chooseFunc?.Invoke(m_data));

    protected override void initCell()
    {
        m_amuletCell?.SetData(m_data);
        m_skillLb.Text = amulet_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO)) is { } row ? AmuletManager.MainSkillOf(row)?.m_skillEffectDesc ?? "" : "";
        UpdateChoosed();
    }

    public void UpdateChoosed()
    {
        var isChosen = p_getIsChooseFunc?.Invoke(m_data) == true;
        m_chooseBtn.SpriteName = isChosen ? "anniu" : "anniu1";
        m_chooseBtnLb.Text = Text(isChosen ? "COMMOM_QUIT_CHOOSE_STR" : "COMMOM_CHOOSE_STR");
    }
}
