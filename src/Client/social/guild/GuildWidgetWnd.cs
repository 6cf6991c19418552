namespace Client;

/// <summary>One guild in full, with the way in for whoever looks for one.</summary>
public sealed partial class GuildWidgetWnd : BaseWnd
{
    [Argument] GuildApplyOpenType m_opentype;
    [Argument] GuildBaseData m_data;

    [Node("infoNode/IconNode")] Node IconNode;
    [Node("infoNode/IconNode/codeLb")] UILabel codeLb;
    [Node("infoNode/GuildNameLb")] UILabel GuildNameLb;
    [Node("infoNode/noticeLb")] UILabel noticeLb;
    [Node("infoNode/noticeInfoLb")] UILabel noticeInfoLb;
    [Node] Node LevelNode;
    [Node] Node AchieveNode;
    [Node] Node memberNode;
    [Node] Node LanuageNode;
    [Node] Node LeaderNode;
    [Node] UISprite ApplyBtn;
    [Node("ApplyBtn/Label")] UILabel applyLb;

    public void SetBgNode(Template frame) => AddFrame(frame, "GUILD_NOTICE_STR", GuildManager.Host);

    protected override void registEvent()
    {
        base.registEvent();
        ApplyBtn.Node.OnClick(() =>
        {
            if (m_opentype == GuildApplyOpenType.GUILD_APPLY) GuildDoor.Knock(m_data);
            CloseWnd(false);
        });
    }

    protected override void initWnd()
    {
        (codeLb.Text, GuildNameLb.Text, noticeLb.Text) = (m_data.p_guildcode, m_data.p_guildname, Text("GUILD_LOG_STR"));
        noticeInfoLb.Text = m_data.p_noticestr.Length > 0 ? m_data.p_noticestr : Text("GUILD_NOTICEDES_STR");
        m_data.Emblem.Paint(IconNode);
        var row = m_data.LevelRow;
        GuildFacts.ShowLevel(LevelNode, m_data.p_guild_level, m_data.p_guild_exp, row);
        GuildFacts.Show(AchieveNode, "GUILD_ACHIEVE_POINT_STR", $"{m_data.p_achievenum}");
        GuildFacts.Show(memberNode, "GUILD_MEMBERDES_STR", Text("COMMON_FENHAO_STR", m_data.p_member_count, row?.maxpeople ?? 0));
        GuildFacts.Show(LanuageNode, "GUILDMAINLANGUAGE_STR", GameUtils.getLanguage(m_data.p_guild_language));
        GuildFacts.Show(LeaderNode, "GUILDLEADER_STR", m_data.p_leadernamestr);
        ApplyBtn.Node.Active = m_opentype == GuildApplyOpenType.GUILD_APPLY;
        GuildDoor.Show(m_data, ApplyBtn, applyLb);
    }
}

/// <summary>The numbers that stand beside a guild's emblem.</summary>
static class GuildFacts
{
    public static void Show(Node fact, string caption, string value) =>
        (fact.Child("desLb").Get<UILabel>()!.Text, fact.Child("ValueLb").Get<UILabel>()!.Text) = (Text(caption), value);

    public static void ShowLevel(Node place, int level, int experience, guild_level_protoItem? row)
    {
        place.Child("LevelvalLb").Get<UILabel>()!.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", level);
        place.Child("LeveldesLb").Get<UILabel>()!.Text = Text("GUILD_LEVEL_STR");
        place.Child("barNode").Get<UIProgressBar>()!.Value = row is { exp: > 0 } ? (float)experience / row.exp : 0;
        place.Child("barNode/RateLb").Get<UILabel>()!.Text = Text("COMMON_FENHAO_STR", experience, row?.exp ?? 0);
    }
}
