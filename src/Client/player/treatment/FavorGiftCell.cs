/*
 * Shows one gift for one hero and reports clicks on it, unless the hero's trust level is too low.
 * SetUp must run before init, which creates the inner item cell from the template. The gift
 * arrives through SetData and the hero through setHeroData, in either order, and GiftRow stays
 * null until both are known. FavorGiftCon holds the selection and passes it to each cell through
 * ChooseItem.
 */
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A cell for a gift. Shows how much trust the gift brings, or the trust level that the hero must reach first.</summary>
[Template("Favor/FavorGiftCell")]
public sealed partial class FavorGiftCell : NewQorBaseCell<ItemVo>
{
    [Node("bg")] Node m_bg;
    [Node("bg/ChooseSp")] Node m_chooseSp;
    [Node("bg/CellNode")] Node m_cellNode;
    [Node("bg/AddLb")] UILabel m_addLb;
    [Node("bg/CannotUseNode")] Node m_cannotUseNode;
    [Node("bg/CannotUseNode/LevelLb")] UILabel m_levelLb;

    Template itemCell = null!;
    Action<ItemVo>? m_chooseFunc;
    BaseItemCell m_cell = null!;
    BaseData? m_herodata;

    List<int>? GiftRow => m_data is not null && m_herodata is not null ? FavorGiftCon.GiftRowOf(m_herodata, m_data) : null;

    /// <summary>
    /// A hero without a trust record counts as level 0. If the gift requires level 3, it is locked
    /// at level 2 and unlocked at level 3. Without a GiftRow, the gift counts as unlocked.
    /// </summary>
    bool IsLocked => GiftRow is { } liking && (FavorManager.Instance.getDataById(m_herodata!.getValueInt64(ATTR_ID))?.level ?? 0) < liking[2];

    public void SetUp(Template itemCell, Action<ItemVo> chosen) => (this.itemCell, m_chooseFunc) = (itemCell, chosen);

    public void setHeroData(BaseData hero)
    {
        m_herodata = hero;
        // Before init, m_cell does not exist yet, so the hero is only stored.
        if (is_init) initCell();
    }

    /// <summary>
    /// Compares IDs, not objects, because updatenum can replace m_data with another object for the
    /// same item.
    /// </summary>
    public void ChooseItem(ItemVo? gift) => m_chooseSp.Active = gift is not null && gift.getValueInt64(ITEM_ATTR_ID) == m_data?.getValueInt64(ITEM_ATTR_ID);

    public override void init()
    {
        m_bg.GetOrAdd<QorDragScrollView>();
        m_cell = itemCell.Create(m_cellNode).Add<BaseItemCell>();
        m_cell.onClick = _ => ClickItem();
    }

    protected override void registEvent()
    {
        m_bg.OnClick(ClickItem);
        Subscribe(Event.ITEM_UPDATE, updatenum);
        Subscribe(Event.FAVOR_UPDATLEVEL, UpdateCanUseItem);
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        m_cell.SetData(m_data);
        // Clears the mark left by the previous gift. FavorGiftCon therefore selects a gift only
        // after it has set the data and the hero.
        ChooseItem(null);
        m_addLb.Text = GiftRow?[1].ToString(CultureInfo.InvariantCulture) ?? "";
        UpdateCanUseItem();
    }

    void UpdateCanUseItem()
    {
        m_cannotUseNode.Active = IsLocked;
        m_levelLb.Text = GiftRow?[2].ToString(CultureInfo.InvariantCulture) ?? "";
    }

    void ClickItem()
    {
        if (IsLocked) Notify("FAVOR_PRECIOUSGIFT_STR");
        else if (m_data is not null) m_chooseFunc?.Invoke(m_data);
    }

    void updatenum(long id)
    {
        // Also returns if the cell has no gift, since null never equals an ID, or if the item can
        // no longer be found.
        if (m_data?.getValueInt64(ITEM_ATTR_ID) != id || ItemManager.Instance.getItemData(id) is not { } now) return;
        m_data = now;
        m_cell.SetData(now);
    }
}
