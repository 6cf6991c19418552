namespace Client;

/// <summary>Keeps its node at full size on screens that are narrower than the design. The rest of the interface becomes smaller there.</summary>
public sealed class KeepsSize : FitsScreen
{
    protected override void Fit()
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        // The positions of anchored nodes were calculated for the previous size, so they must be calculated again.
        foreach (var anchor in Node.GetAll<UIAnchor>(includeInactive: true)) anchor.Place();
    }
}
