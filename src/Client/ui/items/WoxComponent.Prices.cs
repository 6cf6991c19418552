namespace Client;

// Prices. No other code may set their colours.
public abstract partial class WoxComponent
{
    /// <summary>
    /// Shows a price in red while the player has too little. The colour is updated until the label is destroyed or shows another price.
    /// </summary>
    /// <param name="text">Replaces the number, for example with "free".</param>
    public static void ShowPrice(UILabel label, int resource, long cost, string? text = null) =>
        PriceLabel.Show(label, () => ItemUtil.getItemNum(resource), cost, _ => text ?? NumberTexts.Of(cost));

    /// <summary>Shows a price for which the available amount cannot be looked up by ID, such as the guild's materials.</summary>
    public static void ShowPrice(UILabel label, Func<long> owned, long cost, string? text = null) =>
        PriceLabel.Show(label, owned, cost, _ => text ?? NumberTexts.Of(cost));

    /// <summary>Shows the gold price of a product with a charge ID. Where gold is sold, only bought gold can pay for it.</summary>
    public static void ShowProductPrice(UILabel label, long cost, string? text = null) =>
        ShowPrice(label, static () => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PAY_GOLD), cost, text);

    /// <summary>Shows the owned and the needed amount, for example "3/10".</summary>
    public static void ShowNeed(UILabel label, int resource, long need) =>
        PriceLabel.Show(label, () => ItemUtil.getItemNum(resource), need, held => Text("COMMON_FENHAO_STR", NumberTexts.Of(held), NumberTexts.Of(need)));
}
