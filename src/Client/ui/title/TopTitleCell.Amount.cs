/*
 * Gives RollingAmount the label, the owned amount and its text, and forwards change events to it.
 */
using static Client.ResourceTypeDefine;

namespace Client;

// The text of the amount, and its updates.
public sealed partial class TopTitleCell
{
    protected override UILabel Label => m_resLb;

    /// <summary>
    /// Heroes are counted from the hero list, everything else by item number.
    /// </summary>
    protected override long Owned => IsHeroCount ? HeroListManager.Instance.getAllHeroData().Count : ItemUtil.getItemNum(m_restype);

    /// <summary>
    /// Hero capacity and PHYSICAL also show their limit.
    /// </summary>
    protected override void Show(long amount) => m_resLb.Text = m_restype switch
    {
        HERO_PACKET_CAPACITY_RES_ID => OfLimit(amount, MainCharManager.Instance.getAttrValueInt32(getTabType(m_restype))),
        PHYSICAL => OfLimit(amount, ItemUtil.GetResMaxLimit(PHYSICAL)),
        _ => NumberTexts.Of(amount),
    };

    void resChange(int key, object? old, object? value, object?[]? parames) => OnChange(old, value);
}
