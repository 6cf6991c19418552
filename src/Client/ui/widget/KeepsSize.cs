namespace Client;

/// <summary>Keeps its node at full size on screens that are narrower than the design. The rest of the interface becomes smaller there.</summary>
public sealed class KeepsSize : FitsScreen
{
    protected override void Fit()
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        // Positions anchored nodes again, since their positions were calculated for the previous size.
        foreach (var anchor in Node.GetAll<UIAnchor>(includeInactive: true)) anchor.Place();
    }
}
