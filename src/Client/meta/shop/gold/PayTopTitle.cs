namespace Client;

/// <summary>The player's free and purchased gold, in editions that count them separately. Clicking opens the gold packs.</summary>
[Template("Mall/MallWnd", "ChargeTitleGo")]
public sealed partial class PayTopTitle : NewQorBaseCell
{
    [Node("{normal,charge}goldnode")] Node[] counters;
    [Node("normalgoldnode/numLb")] UILabel m_normalgoldLb;
    [Node("chargegoldnode/numLb")] UILabel m_chargegoldLb;
    [Node("chargegoldnode/NameLb")] UILabel m_normal2Lb;
    [Node("chargegoldnode/iconSp")] UISprite boughtSp;

    protected override void registEvent()
    {
        foreach (var counter in counters) counter.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.MALL_WND, [OPENMALLTYPE.CHARGE]));
    }

    protected override void initCell() => RefreshOnChange(UpdatePayGold);

    void UpdatePayGold()
    {
        var (all, bought) = (MainCharManager.Instance.getAttrValueInt64(ATTR_SELF_GOLD), MainCharManager.Instance.getAttrValueInt64(ATTR_SELF_PAY_GOLD));
        (m_normalgoldLb.Text, m_chargegoldLb.Text) = (NumberTexts.Of(all - bought), NumberTexts.Of(bought));
        // Hides the counter for free gold if the player has no free gold. The counter for purchased gold then shows the usual name and icon of gold.
        counters[0].Active = all > bought;
        (m_normal2Lb.Text, boughtSp.SpriteName) = all > bought ? (Text("CHARGETITILE_CHARGEGOLD_STR"), "thing_coins") : (ItemUtil.getItemName(ResourceTypeDefine.GOLD), "thing_coin");
    }
}
