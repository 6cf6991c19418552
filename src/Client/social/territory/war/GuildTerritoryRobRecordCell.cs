namespace Client;

/// <summary>A raid in a plunder war, with its result. The member of the player's guild is on the left, and the opponent on the right.</summary>
public sealed partial class GuildTerritoryRobRecordCell : NewQorBaseCell<g_log>
{
    [Node("resultsp")] UISprite m_resultSp;
    [Node] UILabel resultLb;
    [Node("leftrole")] Node m_selfNode;
    [Node("rightrole")] Node m_enemyNode;

    protected override void initCell()
    {
        if (PlunderRaid.Of(m_data) is not { } raid) return;
        (m_resultSp.SpriteName, resultLb.Text) = ($"log_{m_data.type}", Text($"GUILD_TERRITORY_RAID_{m_data.type}"));
        Show(raid.Own, m_selfNode);
        Show(raid.Enemy, m_enemyNode);
    }

    static void Show(display_role role, Node side)
    {
        (side.Child("rolenameLb").Get<UILabel>()!.Text, side.Child("rolelevelLb").Get<UILabel>()!.Text) = (role.rolename, Text("COMMON_LEVEL_DIAN_NUM_LB", role.rolelevel));
        side.Child("rolepos/BaseRoleCell").GetOrAdd<BaseRoleCell>().SetData(new BaseData(role));
    }
}
