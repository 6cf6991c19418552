/*
 * Builds the plants anew through the base class when buildings or floors change, leaving out the
 * paths that TownPaths has laid.
 */
namespace Client;

/// <summary>Tall grass and flowers on free ground. They do not grow on buildings, floors and paths.</summary>
public sealed class TownMeadow() : TownGroundCover(Prop.Material)
{
    const string Plants = "townMeadow";
    const int Seed = 1;

    protected override void OnUpdate()
    {
        // Must come before the base call, which skips the check and the rebuilding while the cover
        // is disabled.
        Cover.Enabled = GamePerformance.Instance.m_Level > GamePerformance.LOW_LEVEL;
        base.OnUpdate();
    }

    protected override void AddToHash(ref HashCode layout)
    {
        base.AddToHash(ref layout);
        foreach (var (tile, floor) in BuildingCityManager.Instance.GetFloorDatas()) layout.Add((tile, floor));
    }

    protected override Mesh BuildMesh()
    {
        // Without a TownPaths on the same node, only IsMeadow decides.
        var ways = Node.Get<TownPaths>();
        return Meadow.Build(Plants, Seed, position => BuildingCityManager.Instance.IsMeadow(new Vector3(position.X, 0, position.Y)) && ways?.IsOnPath(position) != true);
    }
}
