namespace Client;

/// <summary>
/// Lets the player ring a bell on a plot, which calls the guild's members there. Ringing uses up one bell item, or costs gold if the player has no
/// such item.
/// </summary>
public sealed partial class GuildTerritoryDriveWnd : BaseWnd
{
    [Argument] GuildTerritoryVo m_data;
    [Node("shownode/Bottom/driveBtn")] Node m_driveBtn;
    [Node("shownode/Bottom/driveBtn/cost/costsp")] Node m_costSp;
    [Node("shownode/Bottom/driveBtn/cost/costitemsp")] Node m_costitemSp;
    [Node("shownode/Bottom/driveBtn/cost/costLb")] PriceLabel m_costLb;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_DRIVE").SiblingIndex = 0;

    protected override void registEvent()
    {
        m_driveBtn.OnClick(() => DialogManager.Instance.AskBeforePaying(HasBell ? 0 : Price, () => GuildTerritoryManager.Instance.send_guild_territory_drive_c2s(m_data.GetPositon())));
        RefreshOnChange(ShowCost);
    }

    static int BellItemId => GuildTerritoryManager.Instance.GetCommonValue(GuildTerritoryDefine.COMMON_DRIVE_PROTOID);
    static int Price => GuildTerritoryManager.Instance.GetCommonValue(GuildTerritoryDefine.COMMON_DRIVE_COST_GOLD);
    static bool HasBell => ItemUtil.getItemNum(BellItemId) > 0;

    void ShowCost()
    {
        (m_costSp.Active, m_costitemSp.Active) = (!HasBell, HasBell);
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
        if (HasBell) m_costLb.Show(BellItemId, 1);
        else m_costLb.Show(ResourceTypeDefine.GOLD, Price);
    }
}
