/*
 * Presents one guild from the GuildBaseData that the opener passes in, without asking the server
 * for more. The mode m_opentype decides whether the player can apply from here: only GUILD_APPLY
 * shows the button, and GuildJoinOption then chooses its look and carries out the request.
 * GuildStats holds the label filling as static methods that work on the nodes handed to them and
 * keep no state.
 */
namespace Client;

/// <summary>Shows the details of a guild, with a button for players who want to join it.</summary>
public sealed partial class GuildWidgetWnd : BaseWnd
{
    /// <summary>
    /// JoinGuildCell passes the mode first and the guild second, in the order of these two fields.
    /// </summary>
    [Argument] GuildApplyOpenType m_opentype;
    [Argument] GuildBaseData m_data;

    [Node("infoNode/IconNode")] Node IconNode;
    [Node("infoNode/IconNode/codeLb")] UILabel codeLb;
    [Node("infoNode/GuildNameLb")] UILabel GuildNameLb;
    [Node("infoNode/noticeInfoLb")] UILabel noticeInfoLb;
    [Node] Node LevelNode;
    [Node] Node AchieveNode;
    [Node] Node memberNode;
    [Node] Node LanuageNode;
    [Node] Node LeaderNode;
    [Node] UISprite ApplyBtn;
    [Node("ApplyBtn/Label")] UILabel applyLb;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_NOTICE_STR", GuildManager.HostSprite);

    protected override void registEvent() => ApplyBtn.Node.OnClick(() =>
    {
        if (m_opentype == GuildApplyOpenType.GUILD_APPLY) GuildJoinOption.JoinOrApply(m_data);
        // Closes at once, without waiting for the server's answer to the request.
        CloseWnd(false);
    });

    protected override void initWnd()
    {
        (codeLb.Text, GuildNameLb.Text) = (m_data.p_guildcode, m_data.p_guildname);
        GuildStats.ShowNotice(noticeInfoLb, m_data.p_noticestr);
        m_data.Emblem.Paint(IconNode);
        var row = m_data.LevelRow;
        GuildStats.ShowLevel(LevelNode, m_data.p_guild_level, m_data.p_guild_exp, row);
        GuildStats.Show(AchieveNode, "GUILD_ACHIEVE_POINT_STR", $"{m_data.p_achievenum}");
        // The maximum comes from the guild's level row and is shown as 0 if there is no such row.
        GuildStats.Show(memberNode, "GUILD_MEMBERDES_STR", Text("COMMON_FENHAO_STR", m_data.p_member_count, row?.maxpeople ?? 0));
        GuildStats.Show(LanuageNode, "GUILDMAINLANGUAGE_STR", GameUtils.getLanguage(m_data.p_guild_language));
        GuildStats.Show(LeaderNode, "GUILDLEADER_STR", m_data.p_leadernamestr);
        ApplyBtn.Node.Active = m_opentype == GuildApplyOpenType.GUILD_APPLY;
        GuildJoinOption.Show(m_data, ApplyBtn, applyLb);
    }
}

/// <summary>Fills in the statistics next to a guild's emblem.</summary>
static class GuildStats
{
    public static void Show(Node row, string caption, string value) =>
        (row.Child("desLb").Get<UILabel>()!.Text, row.Child("ValueLb").Get<UILabel>()!.Text) = (Text(caption), value);

    public static void ShowLevel(Node node, int level, int experience, guild_level_protoItem? row)
    {
        node.Child("LevelvalLb").Get<UILabel>()!.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", level);
        node.Child("LeveldesLb").Get<UILabel>()!.Text = Text("GUILD_LEVEL_STR");
        // The bar takes a fraction, not a percentage: 50 of 200 experience gives 0.25. The check
        // for exp above 0 prevents a division by zero.
        node.Child("barNode").Get<UIProgressBar>()!.Value = row is { exp: > 0 } ? (float)experience / row.exp : 0;
        node.Child("barNode/RateLb").Get<UILabel>()!.Text = Text("COMMON_FENHAO_STR", experience, row?.exp ?? 0);
    }

    /// <summary>Shows the guild's notice. If it is too long, it is cut off, and a tap shows the whole text.</summary>
    public static void ShowNotice(UILabel label, string notice)
    {
        label.Text = notice.Length > 0 ? notice : Text("GUILD_NOTICEDES_STR");
        // Has to be measured before the loop shortens the text, because afterwards the label would
        // seem to fit and the tap would be switched off.
        var fits = label.TextSize.Y <= label.Height;
        // Drops one character at a time until the text fits together with its ellipsis, keeping at
        // least one. A cut right after a high surrogate is skipped, as it would split a character
        // in two: if an emoji fills positions 2 and 3 of a four-character notice, the length goes
        // from 4 straight to 2. An empty notice never enters the loop, so its default text stays
        // whole.
        for (var shown = notice.Length - 1; shown > 0 && label.TextSize.Y > label.Height; shown--)
            if (!char.IsHighSurrogate(notice[shown - 1])) label.Text = notice[..shown] + "…";
        // Passes the notice itself, since the label may hold only the shortened text.
        label.Node.OnClick(() => DialogManager.Instance.ShowCommonDialog(new DialogArgs { title = Text("GUILD_LOG_STR"), info = notice, showBtnType = DialogShowBtnType.ONE }));
        // Lets a tap open the dialog only if something was cut off.
        label.Node.Get<HitBox>()!.Enabled = !fits;
    }
}
