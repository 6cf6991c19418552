/*
 * Fills a panel with the guild's name, level, emblem, notice and badges and the player's own guild
 * score, and offers a grid of buttons that lead to other guild features. init builds the grid and
 * the emblem effects, registEvent ties buttons and guild events to their handlers, and initWnd
 * draws the content. Later events run the same update methods again. These read from the managers
 * each time, so the panel holds no copy of the guild's data that could become stale.
 */
using static Client.Event;

namespace Client;

[Template("Guild/GuildInfoPanel")]
public sealed partial class GuildInfoPanel : BaseWnd
{
    [Node("infoNode/IconNode")] Node IconNode;
    [Node("infoNode/IconNode/bgEffect")] Node effectPlace;
    [Node("infoNode/IconNode/IconBg0")] Node ground;
    [Node("infoNode/IconNode/codeLb")] UILabel codeLb;
    [Node("infoNode/GuildNameLb")] UILabel GuildNameLb;
    [Node("infoNode/noticeInfoLb")] UILabel noticeInfoLb;
    [Node] Node LevelNode;
    [Node("LevelNode/detailBtn")] Node detailBtn;
    [Node] Node AchieveNode;
    [Node] Node memberNode;
    [Node] Node LanuageNode;
    [Node("personalPoint/valueLb")] UILabel pointsLb;
    [Node] Node RowPosition;
    [Node("RowPosition/LeftRow")] Node LeftRow;
    [Node("RowPosition/RightRow")] Node RightRow;
    [Node("GridNode/Node")] QorGridList m_grid;
    [Node("GridNode/Node/HelpBtn/completeSp")] Node helpMark;
    [Node("GridNode/Node/MysteryBtn/completeSp")] Node huntMark;

    /// <summary>
    /// Stays null until init has run, so UpdateIconInfo must not be called before that.
    /// </summary>
    EmblemEffects emblemEffects = null!;

    static GuildManager Manager => GuildManager.Instance;
    static GuildData Data => Manager.getData();

    protected override void init()
    {
        const int width = 1150, height = 200;
        emblemEffects = new EmblemEffects(effectPlace, ground);
        AtEnd(emblemEffects.Clear);
        var row = RowPosition.Add<QorGridRow>();
        row.InitRow(LeftRow, RightRow);
        m_grid.init(gridrow: row);
        m_grid.setContainerSize(width, height);
        // Comes last, once the row has both its ends and the grid has its row and its size.
        row.SetPosChange();
    }

    protected override void registEvent()
    {
        BindWindowButton("ContralBtn", "GUILD_CONTRAL_STR", WndNameDefine.GUILD_CONTRAL_WND);
        BindWindowButton("HelpBtn", "GUILD_HELP_STR", WndNameDefine.GUILD_HELP_WND);
        BindWindowButton("ShopBtn", "MainUI_shop_STR", WndNameDefine.COMMON_SHOP_WND, MallType.Guild);
        BindWindowButton("ListBtn", "GUILD_LIST_STR", WndNameDefine.GUILD_JOIN_WND, GuildApplyOpenType.GUILD_LIST);
        BindWindowButton("DonateBtn", "GUILD_DONATELIST_STR", WndNameDefine.GUILD_DONATELIST_WND);
        BindButton("ManorBtn", "GUILD_MANOR_STR", static () => GuildTerritoryManager.Instance.send_guild_territory_enter_c2s());
        BindButton("MysteryBtn", "GUILDMYSTERSY_TITLE_STR", static () => GuildMysteryManager.Instance.send_guild_myster_quest_enter_c2s());
        // Reads the level at the moment of the click, so the window starts at the current level
        // even if the guild has risen since the panel was built.
        detailBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_LEVEL_WND, [Data.p_guild_level]));
        Subscribe(UpdateNotice, GUILD_CHANGENOTICE);
        Subscribe(ChangeInfo, GUILD_CHANGEINFO, GUILD_UPDATE);
    }

    protected override void initWnd()
    {
        UpdateInfo();
        UpdateIconInfo();
        UpdateNotice();
        UpdateTips();
    }

    public void UpdateInfo()
    {
        // Null without a guild or when the table has no row for the level. The member limit is
        // then shown as 0.
        var row = Manager.GetLevelRow();
        GuildNameLb.Text = Data.p_guildname;
        GuildStats.ShowLevel(LevelNode, Data.p_guild_level, Data.p_guild_exp, row);
        GuildStats.Show(AchieveNode, "GUILD_ACHIEVE_POINT_STR", $"{Data.p_guild_achieve}");
        GuildStats.Show(memberNode, "GUILD_MEMBERDES_STR", Text("COMMON_FENHAO_STR", Data.p_member_count, row?.maxpeople ?? 0));
        GuildStats.Show(LanuageNode, "GUILDMAINLANGUAGE_STR", GameUtils.getLanguage(Data.p_guild_language));
        // The score is an attribute of the player's character and not part of GuildData, so it has
        // its own refresh.
        RefreshOnChange(ShowPoints);
    }

    public void UpdateIconInfo()
    {
        var emblem = GuildEmblem.Of(Data.p_symbol);
        codeLb.Text = Data.p_guildcode;
        emblem.Paint(IconNode);
        emblemEffects.Show(emblem.Background);
    }

    public void UpdateNotice() => GuildStats.ShowNotice(noticeInfoLb, Data.p_notice);
    /// <summary>
    /// GuildInfoWnd.UpdateHelpTips joins the same two conditions into one badge on the tab. A
    /// change to either condition belongs in both places.
    /// </summary>
    public void UpdateTips() => (helpMark.Active, huntMark.Active) = (Manager.GetNeedHelp(), GuildMysteryManager.Instance.HasNewHunt);

    void ChangeInfo()
    {
        // Without a guild the panel keeps what it last showed instead of drawing data that belongs
        // to no guild.
        if (!Manager.isHaveGuild()) return;
        UpdateInfo();
        UpdateIconInfo();
        UpdateNotice();
        UpdateTips();
    }

    void ShowPoints() => pointsLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GUILD_SCORE));

    /// <summary>
    /// The values in about are handed to the window as its arguments, such as MallType.Guild for
    /// the shop. Without any, an empty array is passed.
    /// </summary>
    void BindWindowButton(string button, string caption, string window, params object?[] about) =>
        BindButton(button, caption, () => PopWindowManager.Instance.OpenOrNotify(window, about));

    /// <summary>
    /// The name must be that of a child of the grid's node, and that child needs a "Label" child
    /// with a UILabel. If the UILabel is missing, setting the text throws.
    /// </summary>
    void BindButton(string name, string caption, Action action)
    {
        var button = m_grid.Node.Child(name);
        button.Child("Label").Get<UILabel>()!.Text = Text(caption);
        button.OnClick(action);
    }
}
