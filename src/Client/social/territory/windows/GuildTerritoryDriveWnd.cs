namespace Client;

/// <summary>The bell: it costs one, or gold.</summary>
public sealed partial class GuildTerritoryDriveWnd : BaseWnd
{
    [Argument] GuildTerritoryVo m_data;
    [Node("shownode/contentnode/contentLb")] UILabel m_contentLb;
    [Node("shownode/Bottom/driveBtn")] Node m_driveBtn;
    [Node("shownode/Bottom/driveBtn/btnLb")] UILabel m_driveBtnLb;
    [Node("shownode/Bottom/driveBtn/cost/costsp")] Node m_costSp;
    [Node("shownode/Bottom/driveBtn/cost/costitemsp")] Node m_costitemSp;
    [Node("shownode/Bottom/driveBtn/cost/costLb")] UILabel m_costLb;

    public void SetNormalBg(Template frame) => AddFrame(frame, "GUILD_TERRITORY_DRIVE").SiblingIndex = 0;

    protected override void initFixLb() => (m_driveBtnLb.Text, m_contentLb.Text) = (Text("GUILD_TERRITORY_DRIVE"), Text("GUILD_TERRITORY_DRIVE_DES_STR"));

    protected override void registEvent()
    {
        base.registEvent();
        m_driveBtn.OnClick(() => GuildTerritoryManager.Instance.send_guild_territory_drive_c2s(m_data.GetPositon()));
    }

    protected override void initWnd()
    {
        var land = GuildTerritoryManager.Instance;
        var hasBell = ItemManager.Instance.getItemNumByProto(land.GetCommonValue(GuildTerritoryDefine.COMMON_DRIVE_PROTOID)) > 0;
        var gold = land.GetCommonValue(GuildTerritoryDefine.COMMON_DRIVE_COST_GOLD);
        (m_costSp.Active, m_costitemSp.Active) = (!hasBell, hasBell);
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
        m_costLb.Text = NumberTexts.Of(hasBell ? 1 : gold);
        m_costLb.Color = hasBell || MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD) >= gold ? ColorDefine.NORMALWHITE : ColorDefine.UnFinishConditionColor;
    }
}
