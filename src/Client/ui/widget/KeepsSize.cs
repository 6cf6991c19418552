namespace Client;

/// <summary>Keeps an interface as large as on a screen of the design's shape, where a narrower one would make it smaller.</summary>
public sealed class KeepsSize : FitsScreen
{
    protected override void Fit()
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        // What holds to the edges was placed at the size before.
        foreach (var anchor in Node.GetAll<UIAnchor>(includeInactive: true)) anchor.Place();
    }
}
