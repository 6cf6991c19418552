namespace Client;

/// <summary>A price on its label: red only while the player owns less.</summary>
public sealed class PriceLabel : WoxComponent
{
    /// <summary>The label's colour in its template, the usual one where that names none. A copy of a red label has it, too.</summary>
    [Authored] Color? own;

    UILabel label = null!;
    Func<long> owned = null!;
    Func<long, string> text = null!;
    long cost;

    /// <param name="text">What the label says to an amount that the player owns.</param>
    public static void Show(UILabel label, Func<long> owned, long cost, Func<long, string> text) =>
        label.Node.GetOrAdd<PriceLabel>().Show(label, owned, text, cost);

    void Show(UILabel on, Func<long> ownedNow, Func<long, string> textFor, long price)
    {
        (label, owned, text, cost) = (on, ownedNow, textFor, price);
        own ??= label.Color == Color.White ? ColorDefine.NORMAL_WHITE : label.Color;
        FollowOwned(Paint);
    }

    void Paint()
    {
        var held = owned();
        label.Text = text(held);
        // Whoever lets it fade goes on with that.
        label.Color = (held < cost ? ColorDefine.UnFinishConditionColor : own!.Value) with { A = label.Color.A };
    }
}
