namespace Client;

/// <summary>Says whether a hint for the main screen holds. Scripts show them.</summary>
public sealed class GuideFuncOpenManager : BaseManager<GuideFuncOpenManager>
{
    public bool CheckCond(int id) => mainui_guide_proto.Instance.FindById(id) is { } row && GuideManager.Instance.getDecide(row.condition);
}
