using static Client.BuildingDefine;

namespace Client;

/// <summary>How much of a building still stands, while it is chosen or under attack.</summary>
public sealed class BuildingBeAttackHead(BuildingVo data) : BuildingSign(data, "Building/BuildingBeAttackHead")
{
    BuildingBeAttackHeadUI? m_headUI;

    /// <summary>Where the building's name hangs while it is chosen.</summary>
    public Func<Node?>? p_getName;

    bool IsAttacked => ZombieManager.Instance.GetBuildingIsInBeAttacking(m_data.p_id);

    /// <summary>Seen by those who stand guard, too.</summary>
    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;

    /// <summary>That of a chosen building belongs to its name.</summary>
    public override void updatePos()
    {
        // It keeps still, and the buttons of those who attack step aside: they move anyway.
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
    /// <summary>How high it hangs below a name, and over a roof.</summary>
    const float OnName = 80, OnRoof = 20;

    [Node] Node toppos;
    [Node("toppos/bgbgsp/bgsp")] UIProgressBar m_durationBar;

    public Func<Node?>? p_getName;

    /// <summary>The name steps aside for others, and the bar with it.</summary>
    protected override void OnLateUpdate()
    {
        var name = p_getName?.Invoke() is { ActiveInHierarchy: true } shown ? shown : null;
        if (name is not null) Node.Position = name.Position;
        toppos.LocalPosition = toppos.LocalPosition with { Y = name is null ? OnRoof : OnName };
    }

    public void setData(BuildingVo data) => m_durationBar.Value = data.p_endurance / (float)Math.Max(1, data.getEffectValue((int)BuildingEffectType.DURABLE));
}
