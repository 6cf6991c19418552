/*
 * Ties a building's data to a node that already exists in the scene. CreateBuilding finds this
 * node by name and collects the parts with changeable materials. The marker, the position and the
 * effects then all work from the node. While it is null, no marker or effect is created here and
 * the position is zero. A level-up chooses the materials again.
 */
namespace Client;

/// <summary>
/// A building that is part of the scene and cannot be moved. Some of its parts change their material when the building reaches a certain level.
/// </summary>
public sealed class BuildingWithOutModel(BuildingVo data) : Building(data)
{
    const float DefaultEffectWidth = 0.5f, MaxEffectWidth = 5;

    Node? m_logicfrom;
    readonly Dictionary<MeshView, MeshChangeMaterial> m_changematerials = [];

    /// <summary>
    /// Half the depth of the node's collider, but at most 5: a depth of 6 gives 3, and a depth of
    /// 14 gives 5. Without a node or a collider, the width is 1.
    /// </summary>
    float WorkEffectWidth => Math.Min(MaxEffectWidth, m_logicfrom?.Get<BoxCollider>() is { } box ? box.Size.Z / 2 : 1);

    /// <summary>Always true, since the town must finish loading even if the scene does not contain the building.</summary>
    public override bool IsFinishedLoad => true;

    public override void CreateBuilding(Action? endcall)
    {
        base.CreateBuilding(endcall);
        m_logicfrom = SceneManager.Instance.m_templateRoot?.Find("buildingInScene/" + m_data.p_protodata.in_scene_name);
        if (m_logicfrom is null)
        {
            LoggerHelper.Error($"the scene has no {m_data.p_protodata.in_scene_name} for the building {m_data.p_type}");
            return;
        }
        // If the model node is not found, the list is empty, and the building still gets its
        // marker, only without material changes.
        foreach (var part in SceneManager.Instance.m_root?.Find(m_data.p_protodata.in_scene_modelname)?.GetAll<MeshChangeMaterial>(includeInactive: true) ?? [])
        {
            // Parts without a MeshView are skipped, since there would be nothing to apply the
            // material to.
            if (part.Node.Get<MeshView>() is { } view) m_changematerials[view] = part;
        }
        ChangeModelShow();
        if (GetIsObstacleBuilding()) updateObstacleCreateHead();
        else createHead();
        TriggerCreateEnd();
    }

    public override bool GetIsSelfGo(Node go) => m_logicfrom == go;
    public override Vector3 GetCurPosition() => m_logicfrom?.Position ?? Vector3.Zero;

    public override void createHead()
    {
        if (m_logicfrom is not null) m_head ??= HeadManager.Instance.createBuildingHead(m_logicfrom, m_data);
    }

    public override BuildingEditorBaseHead? createBuildingRemoveHead() => m_logicfrom is null ? null : HeadManager.Instance.createBuildingRemoveHead(m_logicfrom, m_data);
    public override BuildingEditorBaseHead? createBuildingCleanUpHead() => m_logicfrom is null ? null : HeadManager.Instance.createBuildingCleanUpHead(m_logicfrom, m_data);

    protected override void OnBuildingLevelUp()
    {
        base.OnBuildingLevelUp();
        Play(GameValueDefine.EFFECT_ID_BUILDING_UPGRADE_FIN, DefaultEffectWidth, false);
        ChangeModelShow();
    }

    /// <summary>
    /// Keeps an existing effect instead of creating a second one. If Play returned null, the field
    /// stays empty and the next call tries again.
    /// </summary>
    protected override void CreateUpGradingEffect() => m_upgradingEffect ??= Play(GameValueDefine.EFFECT_ID_BUILDING_LEVELUP, WorkEffectWidth, true);
    protected override void CreateRepairEffect() => m_repairEffect ??= Play(GameValueDefine.EFFECT_ID_BUILDING_REPAIR, DefaultEffectWidth, false);
    protected override void AddDefalutEffect() => m_breakdownEffect ??= Play(GameValueDefine.EFFECT_ID_BUILDING_BROKEDOWN, DefaultEffectWidth, false);

    void ChangeModelShow()
    {
        // The change level itself already counts as reached: with a p_changeLevel of 5, level 4
        // gets the first material and level 5 the second.
        foreach (var (view, change) in m_changematerials) view.Material = m_data.p_level < change.p_changeLevel ? change.p_beforeMaterial : change.p_aftermaterial;
    }

    BaseEffect? Play(int effectId, float width, bool ignoresInnerScale)
    {
        if (m_logicfrom is null) return null;
        var effect = EffectManager.Instance.createEffectByNode(effectId, m_logicfrom, m_logicfrom.WorldAngles, false, width);
        effect?.play(null, GetEffectScale(), 1, ignoresInnerScale);
        return effect;
    }
}
