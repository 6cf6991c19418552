namespace Client;

/// <summary>The marker of the player who guards a plot. It is placed higher if the plot has a facility.</summary>
public sealed class GuildTerritoryGuard(GTGuardVo guarddata) : CitySign("GuildTerritory/GuildTerritoryGuard")
{
    readonly Vector3 m_worldPos = GuildTerritoryCityManager.Instance.GetTilePosToWorldPos(guarddata.p_pos);

    Node m_onlyheronode = null!, m_heronode = null!;
    BaseRoleCell? m_baseroleCell;

    public void AddToParent() => Begin();
    public void UpdateGuard() => InitUI();

    public override void updatePos()
    {
        if (!m_head.Exists()) return;
        m_head.Position = GameUtils.ChangePosFormWorldToUI(m_worldPos);
        m_head.LocalScale = new Vector3(GuildTerritoryCityManager.Instance.GetUIInCameraScale());
    }

    protected override void Fill(Node head)
    {
        (m_onlyheronode, m_heronode) = (head.Child("basepos/onlyheronode"), head.Child("basepos/heronode"));
        m_baseroleCell = head.Child("basepos/heropos").Add<BaseRoleCell>();
        m_baseroleCell.SetTouchEnable(false);
        InitUI();
    }

    void InitUI()
    {
        if (m_baseroleCell is null) return;
        m_baseroleCell.SetData(new BaseData(guarddata.p_role));
        if (GuildTerritoryCityManager.Instance.GetTerritoryVoByPos(guarddata.p_pos) is not { } plot) return;
        (m_heronode.Active, m_onlyheronode.Active) = (plot.GetIsHadFacility(), !plot.GetIsHadFacility());
    }
}

public sealed partial class HeadManager
{
    public GuildTerritoryGuard CreateTerritoryGuardGo(GTGuardVo guard) => Show(new GuildTerritoryGuard(guard), static head => head.AddToParent());
}
