/*
 * Draws one chip with its icon, its level and a ground sprite for its colour. setshowlevel only
 * stores a flag, so it must come before SetData, whereas ChooseItem works before or after it, as
 * both refresh the mark. A tap opens the tips if ShowTips has set a type, and then calls the
 * handler from setaction.
 */
using static Client.ItemAttrKey;

namespace Client;

/// <summary>A chip on the ground of its colour.</summary>
[Template("Item/BaseCircuitCell")]
public sealed partial class BaseCircuitCell : QorBaseCell
{
    const int Gap = 60;

    [Node("bg")] UISprite m_bg;
    [Node("bg/iconSp")] UISprite m_iconSp;
    [Node("bg/LevelBg")] Node m_levelSp;
    [Node("bg/LevelBg/LevelLb")] UILabel m_levelLb;
    [Node("bg/chooseItem")] Node m_chooseItem;

    ItemVo? m_data, m_chosedata;
    Action<ItemVo>? m_bgclickhandle;
    CirCuitBtnType? m_Tipstype;
    bool m_showlevel = true;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.getValueInt64(ITEM_ATTR_ID);

    // To be said before the chip.
    public void setshowlevel(bool showlevel) => m_showlevel = showlevel;
    /// <summary>
    /// Holds one handler, so a second call replaces the first.
    /// </summary>
    public void setaction(Action<ItemVo> action) => m_bgclickhandle = action;

    /// <summary>A tap explains the chip and offers what can be done with it here.</summary>
    public void ShowTips(CirCuitBtnType type) => m_Tipstype = type;

    /// <summary>Marks the cell if it shows this chip.</summary>
    public void ChooseItem(ItemVo? item)
    {
        m_chosedata = item;
        ShowChoice();
    }

    public override void SetData(object data)
    {
        m_data = (ItemVo)data;
        // A chip without a table row is drawn with colour 0.
        m_bg.SpriteName = ItemUtil.getCircuitSp(robot_ic_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO))?.color ?? 0);
        m_iconSp.SpriteName = m_data.getValueString(ITEM_ATTR_ICON) ?? "";
        // A mere picture has no level.
        var level = m_data.getValueInt32(ITEM_ATTR_LEVEL);
        m_levelSp.Active = m_showlevel && level > 0;
        m_levelLb.Text = NumberTexts.Of(level);
        ShowChoice();
    }

    protected override void onCreated()
    {
        base.onCreated();
        m_bg.Node.OnClick(OnclickBg);
    }

    /// <summary>
    /// Compares IDs rather than references, so another object for the same chip also matches. The
    /// null test matters: without it, no choice and no chip would count as equal.
    /// </summary>
    void ShowChoice() => m_chooseItem.Active = m_chosedata is not null && m_chosedata.getValueInt64(ITEM_ATTR_ID) == m_data?.getValueInt64(ITEM_ATTR_ID);

    void OnclickBg()
    {
        if (m_data is null) return;
        if (m_Tipstype is { } type)
        {
            // Closes tips that are still open before this chip's tips appear.
            TipsManager.Instance.DirectCloseCircuitTips();
            TipsManager.Instance.DirectOpenCircuitTips(m_data, null, type, 0, m_bg.Node.Position, true, Gap, Gap);
        }
        m_bgclickhandle?.Invoke(m_data);
    }
}
