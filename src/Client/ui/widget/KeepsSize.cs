namespace Client;

/// <summary>Keeps an interface at its full size on screens that are narrower than the design, where it would otherwise shrink.</summary>
public sealed class KeepsSize : FitsScreen
{
    protected override void Fit()
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        // Places anchored nodes again, since their positions were calculated for the previous size.
        foreach (var anchor in Node.GetAll<UIAnchor>(includeInactive: true)) anchor.Place();
    }
}
