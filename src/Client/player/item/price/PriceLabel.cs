namespace Client;

/// <summary>A price on its label: red only while the player owns less.</summary>
public sealed class PriceLabel : WoxComponent
{
    /// <summary>The label's colour in its template. A copy of a red label has it, too.</summary>
    [Authored] Color? own;

    UILabel label = null!;
    Func<long>? owned;
    Func<long, string> text = null!;
    long cost;

    /// <param name="text">What the label says to an amount that the player owns.</param>
    public static void Show(UILabel label, Func<long> owned, long cost, Func<long, string> text) =>
        label.Node.GetOrAdd<PriceLabel>().Show(label, owned, text, cost);

    void Show(UILabel on, Func<long> ownedNow, Func<long, string> textFor, long price)
    {
        var isNew = owned is null;
        (label, owned, text, cost) = (on, ownedNow, textFor, price);
        own ??= label.Color;
        if (isNew) FollowOwned(Paint);
        else Paint();
    }

    void Paint()
    {
        var held = owned!();
        label.Text = text(held);
        // Whoever lets it fade goes on with that.
        label.Color = (held < cost ? ColorDefine.UnFinishConditionColor : own!.Value) with { A = label.Color.A };
    }
}
