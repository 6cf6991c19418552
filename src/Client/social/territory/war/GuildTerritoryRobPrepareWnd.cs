namespace Client;

/// <summary>Shows the countdown to a plunder war.</summary>
public sealed partial class GuildTerritoryRobPrepareWnd : BaseWnd
{
    const int TipGap = 4;

    [Argument] GTPrepareStageData m_data;
    [Node("infonode/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("infonode/enemyguild")] Node m_enemyguildnode;
    [Node("infonode/tippos")] Node m_tipPos;
    [Node("infonode/tippos/tipcell")] Node m_tipCellTemplate;

    readonly List<Node> tips = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_CHALLENGE_BTN_STR").SiblingIndex = 0;

    protected override void initWnd()
    {
        m_enemyguildnode.GetOrAdd<EnemyGuild>().Show(m_data.p_oppoGBase);
        Node.GetOrAdd<WarCountdown>().Show(m_lefttimeLb, "GUILDTERRITORY_PRE_LEFTTIME", m_data, GuildTerritoryManager.Instance.GoToRobTerritory);
        ShowTips();
    }

    void ShowTips()
    {
        tips.ForEach(static tip => tip.Destroy());
        tips.Clear();
        var height = 0f;
        foreach (var line in Text("GUILDTERRITORY_PRE_ATTACK_TIP").Split('\n'))
        {
            var tip = m_tipCellTemplate.Clone(m_tipPos);
            (tip.Active, tip.LocalPosition) = (true, new Vector3(0, -height, 0));
            var label = tip.Child("tipLb").Get<UILabel>()!;
            label.Text = line;
            height += label.Height + TipGap;
            tips.Add(tip);
        }
    }
}
