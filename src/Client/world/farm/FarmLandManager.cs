namespace Client;

/// <summary>The player's fields. Nothing grows there yet.</summary>
public sealed class FarmLandManager : BaseManager<FarmLandManager>
{
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => [];
}
