namespace Client;

/// <summary>The Lamphouse. Parts of the scene around it change their material when it grows.</summary>
public sealed class BuildingMainBase(BuildingVo data) : BuildingWithModel(data)
{
    readonly SceneParts parts = new();

    public override void CreateBuilding(Action? endcall)
    {
        base.CreateBuilding(endcall);
        parts.Find(m_data.p_protodata.in_scene_modelname);
        parts.Show(m_data.p_level);
    }

    protected override void OnBuildingLevelUp()
    {
        base.OnBuildingLevelUp();
        parts.Show(m_data.p_level);
    }
}

/// <summary>Parts of the scene that look different from some level of a building on.</summary>
public sealed class SceneParts
{
    readonly Dictionary<MeshView, MeshChangeMaterial> m_changematerials = [];

    /// <param name="model">The node below which they are; a scene need not have it.</param>
    public void Find(string model)
    {
        m_changematerials.Clear();
        if (model.Length == 0) return;
        foreach (var part in SceneManager.Instance.m_root?.Find(model)?.GetAll<MeshChangeMaterial>(includeInactive: true) ?? [])
        {
            if (part.Node.Get<MeshView>() is { } view) m_changematerials[view] = part;
        }
    }

    public void Show(int level)
    {
        foreach (var (view, change) in m_changematerials) view.Material = level < change.p_changeLevel ? change.p_beforeMaterial : change.p_aftermaterial;
    }
}
