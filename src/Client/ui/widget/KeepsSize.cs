namespace Client;

/// <summary>Keeps its node at full size on screens that are narrower than the design, where the rest of the interface becomes smaller.</summary>
public sealed class KeepsSize : ScreenFitter
{
    protected override void Fit()
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        // Calculates the positions of anchored nodes again, because they depend on the size that has just changed.
        foreach (var anchor in Node.GetAll<UIAnchor>(includeInactive: true)) anchor.Place();
    }
}
