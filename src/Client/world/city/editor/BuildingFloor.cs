namespace Client;

/// <summary>The floors that are laid in the city.</summary>
public sealed class BuildingFloor : WoxComponent
{
    /// <param name="floordatas">Types by coordinate.</param>
    public void InitFloor(Dictionary<int, byte> floordatas) { }
}

/// <summary>Marks the tiles on which the player wants other floors.</summary>
public sealed class BuildingFloorChoose : WoxComponent
{
    public void InitFloor() { }
}
