namespace Client;

/// <summary>Checks the conditions of the hints that scripts show on the main screen.</summary>
public sealed class GuideFuncOpenManager : BaseManager<GuideFuncOpenManager>
{
    public bool CheckCond(int id) => mainui_guide_proto.Instance.FindById(id) is { } row && GuideManager.Instance.getDecide(row.condition);
}
