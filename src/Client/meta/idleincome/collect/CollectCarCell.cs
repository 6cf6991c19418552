/*
 * Draws the boats of the collect window, which carry goods instead of a hero: each takes its trip
 * from a CollectTimenodeVo and its times from CollectManager.
 */
namespace Client;

/// <summary>A boat without a portrait. Its load is visible until it has landed.</summary>
[Template("Collect/CollectWnd", "infonode/flynode/FlyCell")]
public sealed partial class CollectCarCell : RiverBoat
{
    [Node("flysp/goods")] Node m_goodsform;

    protected override int Drop => 100;
    protected override float LandedScale => 1;

    static CollectManager Shelf => CollectManager.Instance;

    public CollectTimenodeVo? GetFlyData() => Trip as CollectTimenodeVo;

    public void SetFlyData(CollectTimenodeVo node) => Begin(node);

    protected override void OnPhase(Phase course) => m_goodsform.Active = course == Phase.FLY_IN;

    /// <summary>
    /// The landing time is 0, whereas the crew's boats read theirs from the settings.
    /// </summary>
    protected override Times ReadTimes() => new(Shelf.GetAutoFlyInTime(), Shelf.GetAutoFlyTurnTime(), 0, Shelf.GetAutoFlyStayTime());
}
