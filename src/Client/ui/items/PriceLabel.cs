namespace Client;

/// <summary>Shows a price, which is red while the player cannot pay it.</summary>
public sealed class PriceLabel : WoxComponent
{
    /// <summary>
    /// The label's colour while the player can pay the price. Stored when the label is first used, and copied together with the label. Without this
    /// value, a copy of a label that is red at the moment would stay red forever.
    /// </summary>
    [Authored] Color? own;

    UILabel label = null!;
    Func<long> getOwned = null!;
    Func<long, string> text = null!;
    long cost;

    /// <param name="text">Returns the label's text. Receives the amount that the player has.</param>
    public static void Show(UILabel label, Func<long> owned, long cost, Func<long, string> text) =>
        label.Node.GetOrAdd<PriceLabel>().Show(label, owned, text, cost);

    void Show(UILabel on, Func<long> ownedNow, Func<long, string> textFor, long price)
    {
        (label, getOwned, text, cost) = (on, ownedNow, textFor, price);
        own ??= label.Color == Color.White ? ColorDefine.NORMAL_WHITE : label.Color;
        RefreshOnChange(Paint);
    }

    void Paint()
    {
        var held = getOwned();
        label.Text = text(held);
        // Keeps the label's transparency, because the label may be fading out.
        label.Color = (held < cost ? ColorDefine.UnFinishConditionColor : own!.Value) with { A = label.Color.A };
    }
}
