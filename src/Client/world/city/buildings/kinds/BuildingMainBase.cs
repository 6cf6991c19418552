namespace Client;

/// <summary>
/// The main base of the town, which players know as the Lamphouse. Some objects in the scene change their material when the base reaches a certain
/// level.
/// </summary>
public sealed class BuildingMainBase(BuildingVo data) : BuildingWithModel(data)
{
    MeshChangeMaterial[] m_changematerials = [];

    public override void CreateBuilding(Action? endcall)
    {
        base.CreateBuilding(endcall);
        var name = m_data.p_protodata.in_scene_modelname;
        var part = string.IsNullOrEmpty(name) ? null : SceneManager.Instance.m_root?.FindDescendant(name);
        m_changematerials = [.. part?.GetAll<MeshChangeMaterial>(includeInactive: true) ?? []];
        ChangeModelShow();
    }

    protected override void OnBuildingLevelUp()
    {
        base.OnBuildingLevelUp();
        ChangeModelShow();
    }

    void ChangeModelShow()
    {
        foreach (var mesh in m_changematerials)
        {
            if ((m_data.p_level < mesh.p_changeLevel ? mesh.p_beforeMaterial : mesh.p_aftermaterial) is { } material)
                mesh.Node.Get<MeshView>()?.Material = material;
        }
    }
}
