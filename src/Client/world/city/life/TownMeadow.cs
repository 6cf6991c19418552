using System.Numerics;

namespace Client;

/// <summary>Tall grass and flowers wherever the town leaves them room: not below buildings and floors, nor on its ways.</summary>
public sealed class TownMeadow : Component
{
    const string Plants = "townMeadow";
    const int LookEvery = 20, Seed = 1;

    readonly MeshView plants = new() { Material = Prop.Material, CastsShadow = false };
    int grown, frame;

    protected override void OnCreate() => new Node("Meadow", Node).Add(plants);

    protected override void OnUpdate()
    {
        if (frame++ % LookEvery != 0) return;
        plants.Enabled = GamePerformance.Instance.m_Level > GamePerformance.LOW_LEVEL;
        if (!plants.Enabled || Layout() is var now && now == grown) return;
        grown = now;
        var ways = Node.Get<TownWays>();
        plants.Mesh = Meadow.Build(Plants, Seed, place => BuildingCityManager.Instance.IsMeadow(new Vector3(place.X, 0, place.Y)) && ways?.IsTrodden(place) != true);
    }

    static int Layout()
    {
        var layout = new HashCode();
        var town = BuildingCityManager.Instance;
        foreach (var building in town.GetBuildingDatas()) layout.Add((building.p_type, building.p_start_coordinate, building.p_direction));
        foreach (var (tile, floor) in town.GetFloorDatas()) layout.Add((tile, floor));
        return layout.ToHashCode();
    }
}
