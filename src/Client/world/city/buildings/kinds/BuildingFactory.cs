namespace Client;

/// <summary>The Robot Works. The speech bubble above it depends on the robots in production and on the available materials.</summary>
public sealed class BuildingFactory : BuildingAtWork
{
    static readonly int[] materials = [ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA];

    public BuildingFactory(BuildingVo data) : base(data)
    {
        news.Add(Event.BUILD_UPDATE, () => m_head?.OnBuildStateChange());
        foreach (var material in materials)
            news.AtEnd(MainCharManager.Instance.Follow(ResourceTypeDefine.getTabType(material), () => m_head?.OnBuildStateChange()));
    }

    protected override bool IsAtWork => BuildManager.Instance.GetIshaveWordingMaker();
}
