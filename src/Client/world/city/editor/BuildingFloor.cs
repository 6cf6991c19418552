namespace Client;

/// <summary>The floors that are laid in the city.</summary>
public sealed class BuildingFloor : WoxComponent
{
    /// <param name="floordatas">Types by coordinate.</param>
    public void InitFloor(Dictionary<int, byte> floordatas) { }
    public void DoDrawFloor(int index, int type) { }
}

/// <summary>Marks the tiles on which the player wants other floors.</summary>
public sealed class BuildingFloorChoose : WoxComponent
{
    public void InitFloor() { }
    public void SetFloorChoosed(int index, bool choosed) { }
    /// <summary>The rectangle that is being drawn.</summary>
    public void SetMulChoosed(bool choosed, int fromindex, int toindex) { }
}
