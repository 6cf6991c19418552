namespace Client;

// Prices. Nobody else colours them.
public abstract partial class WoxComponent
{
    /// <summary>Shows what something costs, red only while the player owns less. It follows the resource or item until the label is gone or shows another price.</summary>
    /// <param name="text">In place of the number, such as "free" for nothing.</param>
    public static void ShowPrice(UILabel label, int resource, long cost, string? text = null) =>
        PriceLabel.Show(label, () => ItemUtil.getItemNum(resource), cost, _ => text ?? NumberTexts.Of(cost));

    /// <summary>The same for what somebody else pays, such as the guild.</summary>
    public static void ShowPrice(UILabel label, Func<long> owned, long cost, string? text = null) =>
        PriceLabel.Show(label, owned, cost, _ => text ?? NumberTexts.Of(cost));

    /// <summary>The price in gold of what has a charge id. Where gold is sold, only bought gold pays it.</summary>
    public static void ShowProductPrice(UILabel label, long cost, string? text = null) =>
        ShowPrice(label, static () => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PAY_GOLD), cost, text);

    /// <summary>Shows how much of it is there, too: "3/10".</summary>
    public static void ShowNeed(UILabel label, int resource, long need) =>
        PriceLabel.Show(label, () => ItemUtil.getItemNum(resource), need, held => Text("COMMON_FENHAO_STR", NumberTexts.Of(held), NumberTexts.Of(need)));
}
