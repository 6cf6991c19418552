/*
 * Draws guilds as rows of a list. The abstract base fills in the labels that both kinds of row
 * share, and the subclasses add the buttons. JoinGuildCell takes the look and the action of its
 * buttons from OpenType, so that must be set before the cell is filled. GuildApplyHistoryCell has
 * a single button, which asks the server to withdraw the application.
 */
using static Client.Event;

namespace Client;

public abstract partial class GuildRowCell : NewQorBaseCell<GuildBaseData>
{
    [Node("bg/IconNode")] Node IconNode;
    [Node("bg/IconNode/Label")] UILabel codeLb;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/SillLb")] UILabel SillLb;
    [Node("bg/LevelLb")] UILabel LevelLb;
    [Node("bg/MemberLb")] UILabel MemberLb;
    [Node("bg/LanguageLb")] UILabel LanguageLb;

    public override object? GetDataId() => m_data?.p_guildid;

    protected override void initCell()
    {
        m_data.Emblem.Paint(IconNode);
        codeLb.Text = m_data.p_guildcode;
        nameLb.Text = m_data.p_guildname;
        SillLb.Text = GuildManager.Instance.getGuildApplyStr(m_data.p_sillid);
        SillLb.Color = m_data.p_sillid switch { GuildJoinRules.Open => ColorDefine.GREEN, GuildJoinRules.ByApplication => ColorDefine.NORMALORANGE, _ => ColorDefine.NORMAL_GRAY };
        var row = m_data.LevelRow;
        // The progress within the level, cut down to a whole percentage: 250 of 400 experience
        // gives 62. Without a level row, or with an exp of 0, it stays 0 instead of dividing by
        // zero.
        var percent = row is { exp: > 0 } ? (int)((float)m_data.p_guild_exp / row.exp * 100) : 0;
        LevelLb.Text = $"{Text("COMMON_LEVEL_DIAN_NUM_LB", m_data.p_guild_level)} ({Text("COMMON_PERCENT_STR", percent)})";
        MemberLb.Text = Text("COMMON_FENHAO_STR", m_data.p_member_count, row?.maxpeople ?? 0);
        LanguageLb.Text = GameUtils.getLanguage(m_data.p_guild_language);
    }
}

[Template("Guild/JoinGuildCell")]
public sealed partial class JoinGuildCell : GuildRowCell
{
    [Node("bg/LookBtn")] Node LookBtn;
    [Node("bg/BtnNode")] UISprite BtnNode;
    [Node("bg/BtnNode/Label")] UILabel buttonLb;

    [NotForScripts]
    public GuildApplyOpenType OpenType { get; set; }

    protected override void registEvent()
    {
        LookBtn.OnClick(ShowDetails);
        BtnNode.Node.OnClick(onClickItem);
        Subscribe(UpdateBtn, GUILD_ADDAPPLY, GUILD_DELETEAPPLY);
        Subscribe(GUILD_UPDATEAPPLY, info =>
        {
            // The event names one guild but reaches the other rows as well, so they must ignore
            // it. The matching row updates its data first, because initCell reads the labels from
            // it.
            if (m_data.p_guildid != info.guildid) return;
            m_data.UpdateItem(info);
            initCell();
        });
    }

    protected override void initCell()
    {
        base.initCell();
        // GUILD_REQUEST leaves the button as it is. GUILD_LIST hides it, since the main button
        // already opens the details in that mode.
        if (OpenType != GuildApplyOpenType.GUILD_REQUEST) LookBtn.Active = OpenType == GuildApplyOpenType.GUILD_APPLY;
        UpdateBtn();
    }

    void UpdateBtn()
    {
        if (OpenType == GuildApplyOpenType.GUILD_LIST) (BtnNode.SpriteName, buttonLb.Text) = ("anniu_2", Text("GUILD_LOOKITEM_STR"));
        else if (OpenType == GuildApplyOpenType.GUILD_APPLY) GuildJoinOption.Show(m_data, BtnNode, buttonLb);
    }

    void onClickItem()
    {
        // The branches must match those in UpdateBtn, or the caption would promise a different
        // action from the one that runs.
        if (OpenType == GuildApplyOpenType.GUILD_LIST) ShowDetails();
        else if (OpenType == GuildApplyOpenType.GUILD_APPLY) GuildJoinOption.JoinOrApply(m_data);
    }

    void ShowDetails() => PopWindowManager.Instance.open(WndNameDefine.GUILD_WIDGET_WND, [OpenType, m_data]);
}

/// <summary>A cell for a guild that has not answered the player's application yet.</summary>
[Template("Guild/GuildApplyHistoryCell")]
public sealed partial class GuildApplyHistoryCell : GuildRowCell
{
    [Node("bg/BtnNode")] Node BtnNode;

    protected override void registEvent() => BtnNode.OnClick(() => GuildManager.Instance.send_guild_cancel_apply_c2s(m_data.p_guildid));
}
