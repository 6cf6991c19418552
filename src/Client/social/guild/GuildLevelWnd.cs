/*
 * Shows the limits that apply at a guild level and lets the player page through the levels.
 * Opening the window and clicking an arrow both go through ChangeShownLevel, with a step of 0, -1
 * or 1.
 */
namespace Client;

public sealed partial class GuildLevelWnd : BaseWnd
{
    [Argument] int m_nowLevel = 1;

    [Node] UILabel LevelLb;
    [Node] Node LeftBtn;
    [Node] Node RightBtn;
    [Node("Node/Cell{0..3}Lb")] UILabel[] cells;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_LEVEL_STR", GuildManager.HostSprite);

    protected override void registEvent()
    {
        LeftBtn.OnClick(() => ChangeShownLevel(-1));
        RightBtn.OnClick(() => ChangeShownLevel(1));
    }

    protected override void initWnd() => ChangeShownLevel(0);

    void ChangeShownLevel(int levels)
    {
        var table = guild_level_proto.Instance;
        // The arrows keep the level in range: each is hidden when the level's id equals that of
        // the table's first or last row. This relies on rows sorted by level.
        m_nowLevel += levels;
        (LeftBtn.Active, RightBtn.Active) = (table.First()?.id != $"{m_nowLevel}", table.Last()?.id != $"{m_nowLevel}");
        LevelLb.Text = $"{Text("GUILD_LEVEL_STR")} {m_nowLevel}";
        if (table.FindById(m_nowLevel) is not { } row) return;
        cells[0].Text = Text("GUILD_MAXMEMBER_STR", row.maxpeople);
        cells[1].Text = Text("GUILD_MAXDATPOINT_STR", row.daymaxhelp_point);
        cells[2].Text = Text("GUILD_MAXHELPTIMES_STR", row.dayhelptimes);
        // Counts only goods of exactly this level, not those of lower levels.
        cells[3].Text = Text("GUILD_MAXMALL_STR", guild_mall_proto.Instance._table.Count(goods => goods.level == m_nowLevel));
    }
}
