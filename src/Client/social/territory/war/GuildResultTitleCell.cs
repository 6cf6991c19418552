namespace Client;

/// <summary>A plunder war with its result and the other guild's emblem. A tap shows the raids of this war.</summary>
public sealed partial class GuildResultTitleCell : NewQorBaseCell<g_log>
{
    [Node("bgsp")] Node m_bgnode;
    [Node("bgsp/IconNode")] Node IconNode;
    [Node("bgsp/CodeLb")] UILabel m_guildCodeLb;
    [Node("bgsp/resultLb")] UILabel resultLb;
    [Node("bgsp/timeLb")] UILabel m_guildStartTimeLb;

    [NotForScripts]
    public Action<PlunderWar?>? OnChoose { get; set; }

    protected override void registEvent() => m_bgnode.OnClick(() => OnChoose?.Invoke(PlunderWar.Of(m_data)));

    protected override void initCell()
    {
        if (PlunderWar.Of(m_data) is not { Enemy: var enemy } war) return;
        IconNode.GetOrAdd<GuildSymbolCell>().SetData(enemy.Code, enemy.Symbol);
        (m_guildCodeLb.Text, m_guildStartTimeLb.Text) = (enemy.Name, ServerDataTimeManager.Instance.getDateTimeStrExcetyToday(war.Start));
        (resultLb.Text, resultLb.Color) = (GuildLogType)m_data.type switch
        {
            GuildLogType.WonWar => (Text("GUILD_TERRITORY_WAR_WON"), ColorDefine.GREEN),
            GuildLogType.LostWar => (Text("GUILD_TERRITORY_WAR_LOST"), ColorDefine.UnFinishConditionColor),
            GuildLogType.TiedWar => (Text("GUILD_TERRITORY_WAR_DRAWN"), ColorDefine.NORMALWHITE),
            _ => (Text("GUILD_TERRITORY_WAR_GOES_ON"), ColorDefine.NORMALORANGE),
        };
    }
}
