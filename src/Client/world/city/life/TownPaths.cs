using static Shared.BuildingDefine;

namespace Client;

/// <summary>
/// Dirt paths that lead from the gate to the fountain, and from there to the door of each building. They change when the player moves buildings.
/// </summary>
public sealed class TownPaths() : TownGroundCover(DirtPaths.Material)
{
    const int FountainType = 201, MinSizeWithDoor = 3;
    const float GateHalfWidth = 1.25f, MinHalfWidth = 0.6f, MaxHalfWidth = 0.85f, EdgeWidth = 0.25f;
    /// <summary>The radius of the town square, a round open space around the fountain.</summary>
    const float SquareRadius = 2.7f;
    /// <summary>The distance of a path's middle from the straight line, as a fraction of the path's length.</summary>
    const float Bend = 0.14f;

    static readonly Vector2 defaultFountainPosition = new(3.5f, -3.5f);
    static readonly Vector2 roadStart = new(3, -24), gate = new(3, -13);

    List<float[]> paths = [];
    Vector2 squareCenter;

    /// <summary>Whether a position is on a path or on the town's square.</summary>
    public bool IsOnPath(Vector2 position) => Vector2.Distance(position, squareCenter) < SquareRadius + EdgeWidth ||
        paths.Exists(path => DirtPaths.Steps(path).Any(step => Vector2.Distance(step, position) < path[0] + EdgeWidth));

    protected override Mesh BuildMesh()
    {
        var town = BuildingCityManager.Instance.GetBuildingDatas();
        var fountain = town.Find(building => building.p_type == FountainType) is { } found ? CenterOf(found) : defaultFountainPosition;
        float[] entrance = [GateHalfWidth, roadStart.X, roadStart.Y, gate.X, gate.Y, (gate.X + fountain.X) / 2, (gate.Y + fountain.Y) / 2, fountain.X, fountain.Y];
        (squareCenter, paths) = (fountain, [entrance]);
        var trodden = new List<Vector2>(DirtPaths.Steps(entrance).Where(step => step.Y > gate.Y));
        // Adds the paths to the nearest doors first, so that the paths to farther doors can branch off from them.
        foreach (var door in town.Where(HasPath).Select(DoorOf).OrderBy(door => Vector2.Distance(door, fountain)))
        {
            var path = PathTo(door, trodden.MinBy(step => Vector2.DistanceSquared(step, door)), Vector2.Distance(door, fountain));
            paths.Add(path);
            trodden.AddRange(DirtPaths.Steps(path));
        }
        return DirtPaths.Build("ways", paths, fountain, SquareRadius);
    }

    static float[] PathTo(Vector2 door, Vector2 from, float far)
    {
        var along = door - from;
        // Makes short paths straight. With a bend, they would cross themselves.
        var bent = from + along / 2 + new Vector2(-along.Y, along.X) * (along.Length() < SquareRadius ? 0 : Bend);
        return [Math.Clamp(1.1f - far / 30, MinHalfWidth, MaxHalfWidth), from.X, from.Y, bent.X, bent.Y, door.X, door.Y];
    }

    static bool HasPath(BuildingVo building) =>
        building.p_type != FountainType && building.P_size is { x: >= MinSizeWithDoor, y: >= MinSizeWithDoor } && (BuildingMainOwnType)building.p_protodata.own_type
            is BuildingMainOwnType.FIXED or BuildingMainOwnType.SPE_FUNC or BuildingMainOwnType.COM_ADORNMENT or BuildingMainOwnType.RES;

    static Vector2 CenterOf(BuildingVo building)
    {
        var position = BuildingCityManager.Instance.GetBuildingWorldPos(building);
        return new Vector2(position.X, position.Z);
    }

    /// <summary>Returns the position of a building's door, which is on the side that faces the gate.</summary>
    static Vector2 DoorOf(BuildingVo building) => CenterOf(building) - new Vector2(0, building.P_size.y / 2f - 0.2f);
}
