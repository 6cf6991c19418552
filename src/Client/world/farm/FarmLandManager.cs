namespace Client;

/// <summary>What a field calls for.</summary>
public enum FarmCall { None = 0, Ripe = 1, Pests = 2, CanBeStolen = 3 }

/// <summary>The player's fields. Nothing grows there yet.</summary>
public sealed class FarmLandManager : BaseManager<FarmLandManager>
{
    /// <summary>What there is to do in the fields of a building, at home or as a guest.</summary>
    public FarmCall GetIsNeedShowFarmFunc(int buildingId) => FarmCall.None;

    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => [];
}
