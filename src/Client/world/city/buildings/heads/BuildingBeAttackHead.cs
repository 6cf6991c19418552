using static Shared.BuildingDefine;

namespace Client;

/// <summary>A durability bar above a building. Visible while the building is selected or under attack.</summary>
public sealed class BuildingBeAttackHead(BuildingVo data) : BuildingSign(data, "Building/BuildingBeAttackHead")
{
    BuildingBeAttackHeadUI? m_headUI;

    /// <summary>Returns the node that shows the building's name. Null if the building is not selected.</summary>
    public Func<Node?>? p_getName;

    bool IsAttacked => ZombieManager.Instance.GetBuildingIsInBeAttacking(m_data.p_id);

    /// <summary>Uses the upper marker layer, because the normal one is hidden while the player is on guard duty.</summary>
    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;

    public override void updatePos()
    {
        // Gives the bar priority during an attack, so that other markers move aside for it.
        if (IsAttacked) Place(m_head, m_topform, m_bottomform, SignRank.Answer);
        else Place(m_head, m_topform);
    }

    public void ReSetData(BuildingVo data)
    {
        m_data = data;
        m_headUI?.setData(data);
    }

    public void OnDurationChange() => m_headUI?.setData(m_data);

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<BuildingBeAttackHeadUI>();
        m_headUI.setData(m_data);
        m_headUI.p_getName = () => IsAttacked ? null : p_getName?.Invoke();
    }
}

[Template("Building/BuildingBeAttackHead")]
public sealed partial class BuildingBeAttackHeadUI : WoxComponent
{
    /// <summary>The bar is only above the roof if the building's name is hidden.</summary>
    const float HeightAboveName = 80, HeightAboveRoof = 20;

    [Node] Node toppos;
    [Node("toppos/bgbgsp/bgsp")] UIProgressBar m_durationBar;

    public Func<Node?>? p_getName;

    /// <summary>Follows the building's name in every frame, since the name may move aside for other markers.</summary>
    protected override void OnLateUpdate()
    {
        var name = p_getName?.Invoke() is { ActiveInHierarchy: true } shown ? shown : null;
        if (name is not null) Node.Position = name.Position;
        toppos.LocalPosition = toppos.LocalPosition with { Y = name is null ? HeightAboveRoof : HeightAboveName };
    }

    public void setData(BuildingVo data) => m_durationBar.Value = data.p_endurance / (float)Math.Max(1, data.getEffectValue((int)BuildingEffectType.DURABLE));
}
