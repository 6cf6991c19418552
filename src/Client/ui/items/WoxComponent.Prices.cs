namespace Client;

// Methods that show prices. They also set the colours of the price labels, so no other code may change these colours.
public abstract partial class WoxComponent
{
    /// <summary>
    /// Shows a price, which is red while the player cannot pay it. Updates the colour until the label is destroyed or shows another price.
    /// </summary>
    /// <param name="text">A text to show instead of the number, for example "free".</param>
    public static void ShowPrice(UILabel label, int resource, long cost, string? text = null) =>
        PriceLabel.Show(label, () => ItemUtil.getItemNum(resource), cost, _ => text ?? NumberTexts.Of(cost));

    /// <summary>Shows a price that is not paid with the player's own resources, such as one in the guild's materials.</summary>
    /// <param name="owned">Returns the available amount.</param>
    public static void ShowPrice(UILabel label, Func<long> owned, long cost, string? text = null) =>
        PriceLabel.Show(label, owned, cost, _ => text ?? NumberTexts.Of(cost));

    /// <summary>Shows the price in Gold of a product from the shop. In versions that sell Gold for money, only bought Gold can pay for it.</summary>
    public static void ShowProductPrice(UILabel label, long cost, string? text = null) =>
        ShowPrice(label, static () => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PAY_GOLD), cost, text);

    /// <summary>Shows the amount that the player has and the amount that is needed, for example "3/10".</summary>
    public static void ShowNeededAmount(UILabel label, int resource, long need) =>
        PriceLabel.Show(label, () => ItemUtil.getItemNum(resource), need, held => Text("COMMON_FENHAO_STR", NumberTexts.Of(held), NumberTexts.Of(need)));
}
