namespace Client;

/// <summary>The robot works. What its sign says depends on the robots that are being made, and on what there is to make more.</summary>
public sealed class BuildingFactory : BuildingAtWork
{
    static readonly int[] materials = [ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA];

    public BuildingFactory(BuildingVo data) : base(data)
    {
        news.Add(EventCenterType.BUILD_UPDATE, _ => m_head?.OnBuildStateChange());
        foreach (var material in materials) MainCharManager.Instance.registerPropertyFunc(ResourceTypeDefine.getTabType(material), OnResChange);
    }

    protected override bool IsAtWork => BuildManager.Instance.GetIshaveWordingMaker();

    public override void ToDestroy()
    {
        // The session may be over: its manager, not a new one.
        foreach (var material in materials) Global.mainCharMgr?.unregisterPropertyFunc(ResourceTypeDefine.getTabType(material), OnResChange);
        base.ToDestroy();
    }

    void OnResChange(int key, object? old, object? now, object?[] args) => m_head?.OnBuildStateChange();
}
