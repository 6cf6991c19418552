namespace Client;

/// <summary>
/// Shows a price on a label, in red while the player cannot pay it. Bind a field of this type to the label: <c>[Node("costLb")] PriceLabel costLb;</c>
/// </summary>
[Extends(typeof(UILabel))]
public sealed class PriceLabel : WoxComponent
{
    /// <summary>
    /// The label's colour while the player can pay the price. Stored when the label is first used, and copied together with the label. Without this
    /// value, a copy of a label that is red at the moment would stay red forever.
    /// </summary>
    [Authored] Color? own;

    Func<long> getOwned = null!;
    Func<long, string> text = null!;
    long cost;

    /// <param name="words">A text to show instead of the number, for example "free".</param>
    public void Show(int resource, long price, string? words = null) => Show(() => ItemUtil.getItemNum(resource), price, words);

    /// <summary>Shows a price that is not paid with the player's own resources, such as one in the guild's materials.</summary>
    /// <param name="owned">Returns the available amount.</param>
    public void Show(Func<long> owned, long price, string? words = null) => Show(owned, price, _ => words ?? NumberTexts.Of(price));

    /// <summary>Shows the price in Gold of a product from the shop. In versions that sell Gold for money, only bought Gold can pay for it.</summary>
    public void ShowProduct(long price, string? words = null) =>
        Show(static () => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PAY_GOLD), price, words);

    /// <summary>Shows the amount that the player has and the amount that is needed, for example "3/10".</summary>
    public void ShowNeeded(int resource, long need) =>
        Show(() => ItemUtil.getItemNum(resource), need, held => Text("COMMON_FENHAO_STR", NumberTexts.Of(held), NumberTexts.Of(need)));

    /// <summary>Makes the label flash, to show what the player is missing.</summary>
    public void Flash() => UIUtils.setUILableUnConditionFlash(Node.Get<UILabel>()!);

    void Show(Func<long> owned, long price, Func<long, string> textFor)
    {
        getOwned = owned;
        text = textFor;
        cost = price;
        var color = Node.Get<UILabel>()!.Color;
        own ??= color == Color.White ? ColorDefine.NORMAL_WHITE : color;
        RefreshOnChange(Paint);
    }

    void Paint()
    {
        var (label, held) = (Node.Get<UILabel>()!, getOwned());
        label.Text = text(held);
        // Keeps the label's transparency, because the label may be fading out.
        label.Color = (held < cost ? ColorDefine.UnFinishConditionColor : own!.Value) with { A = label.Color.A };
    }
}
