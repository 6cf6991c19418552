namespace Client;

/// <summary>The bell: it costs one, or gold.</summary>
public sealed partial class GuildTerritoryDriveWnd : BaseWnd
{
    [Argument] GuildTerritoryVo m_data;
    [Node("shownode/Bottom/driveBtn")] Node m_driveBtn;
    [Node("shownode/Bottom/driveBtn/cost/costsp")] Node m_costSp;
    [Node("shownode/Bottom/driveBtn/cost/costitemsp")] Node m_costitemSp;
    [Node("shownode/Bottom/driveBtn/cost/costLb")] UILabel m_costLb;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_DRIVE").SiblingIndex = 0;

    protected override void registEvent()
    {
        base.registEvent();
        m_driveBtn.OnClick(() => GuildTerritoryManager.Instance.send_guild_territory_drive_c2s(m_data.GetPositon()));
        FollowOwned(ShowCost);
    }

    void ShowCost()
    {
        var land = GuildTerritoryManager.Instance;
        var bell = land.GetCommonValue(GuildTerritoryDefine.COMMON_DRIVE_PROTOID);
        var hasBell = ItemUtil.getItemNum(bell) > 0;
        (m_costSp.Active, m_costitemSp.Active) = (!hasBell, hasBell);
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
        if (hasBell) ShowPrice(m_costLb, bell, 1);
        else ShowPrice(m_costLb, ResourceTypeDefine.GOLD, land.GetCommonValue(GuildTerritoryDefine.COMMON_DRIVE_COST_GOLD));
    }
}
