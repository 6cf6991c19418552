using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Guild;

public sealed class GuildWindowTests : WindowFixture
{
    static readonly display_role otis = new(9001, "Otis", 9, 16001, 16001, 0);

    static GuildManager Guilds => GuildManager.Instance;

    [Opens(WndNameDefine.GUILD_MEMBERCONTRAL_WND)]
    static object?[] Member() => [new GuildMemberData(new g_member_info(9001, otis, 4, 120, 30))];

    [Opens(WndNameDefine.GUILD_WIDGET_WND)]
    static object?[] Guild() => [GuildApplyOpenType.GUILD_APPLY, ListedGuild(8, GuildJoinRules.Open)];

    [Opens(WndNameDefine.GUILD_CHOOSEICON_WND)]
    static object?[] Emblem() => [new GuildEmblem(1, 1, 1, 1).ToSymbol(), "SUN"];

    [Opens(WndNameDefine.GUILD_CHANGENAME)]
    static object?[] Name() => ["Soup Society"];

    [Opens(WndNameDefine.GUILD_CHANGECODE)]
    static object?[] Code() => ["SUN"];

    static GuildBaseData ListedGuild(long id, int sill) => new(Info(id, sill));

    static gbase_info Info(long id, int sill) => new(id, $"Guild {id}", "ABC", 0x01010101, (byte)sill, 1, 2, 150, 8, "", 0, 9001, "Otis");

    internal static void JoinGuild(int position = 1) => Guilds.recv_guild_init_s2c(new guild_init_s2c
    {
        guildid = 7, guildname = "Soup Society", guildcode = "SUN", notice = "", applied_guildids = [], position = (byte)position, guild_level = 7, symbol = 0x01010101,
        guild_language = 1, guild_sill = 1,
    });

    static void LeaveGuild(params long[] applied) =>
        Guilds.recv_guild_init_s2c(new guild_init_s2c { guildname = "", guildcode = "", notice = "", applied_guildids = applied });

    Node Open(string name, params object?[] list)
    {
        Assert.True(Windows.open(name, list));
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!.Node;
    }

    [Fact]
    public void Guild_log_shows_the_selected_kind()
    {
        JoinGuild();
        var window = Open(WndNameDefine.GUILD_INFO_WND, 3);
        Guilds.recv_guild_logs_s2c(Log());
        Settle();
        Assert.Equal(30, Shown().Length);
        Hand.Click(window.FindDescendant("downSp")!.Parent!);
        Settle();
        Hand.Click(window.FindDescendant("menupos")!.Children.Last());
        Settle();
        Assert.All(Shown(), static log => Assert.Equal(2, log.kind));
        Guilds.recv_guild_logs_s2c(Log());
        Settle();
        Assert.Equal(15, Shown().Length);

        g_log[] Shown() => [.. window.Child("GuildLogPanel/ContentNode/Node").Get<QorGridList>()!.getDatas().Cast<g_log>()];
        static guild_logs_s2c Log() =>
            new([.. Enumerable.Range(0, 30).Select(static i => new g_log((byte)(i % 2 == 0 ? GuildLogType.Joined : GuildLogType.Built), (byte)(1 + i % 2), i, ["Otis"]))]);
    }

    [Theory]
    [InlineData(GuildJoinRules.Open, 0, "guild_join 8")]
    [InlineData(GuildJoinRules.ByApplication, 5, "guild_apply 8")]
    [InlineData(GuildJoinRules.ByApplication, 6, "")]
    [InlineData(GuildJoinRules.Closed, 0, "")]
    public void Guild_decides_how_players_can_join(int sill, int waiting, string sent)
    {
        LeaveGuild([.. Enumerable.Range(100, waiting).Select(static id => (long)id)]);
        var window = Open(WndNameDefine.GUILD_JOIN_WND, GuildApplyOpenType.GUILD_APPLY);
        Guilds.recv_guild_list_s2c(new guild_list_s2c([Info(8, sill)]));
        Settle();
        using var outbox = new Outbox();
        Hand.Click(window.GetAll<JoinGuildCell>().First(static cell => cell.Node.ActiveInHierarchy).Node.Child("bg/BtnNode"));
        Assert.Equal(sent, outbox.Read());
    }

    [Fact]
    public void Player_can_apply_again_after_a_refusal()
    {
        LeaveGuild(8);
        var window = Open(WndNameDefine.GUILD_JOIN_WND, GuildApplyOpenType.GUILD_APPLY);
        Guilds.recv_guild_list_s2c(new guild_list_s2c([Info(8, GuildJoinRules.ByApplication)]));
        Settle();
        using var outbox = new Outbox();
        Assert.DoesNotContain("guild_apply", Apply());
        Guilds.recv_guild_delete_applied_s2c(new(8));
        Assert.Contains("guild_apply 8", Apply());

        string Apply()
        {
            Hand.Click(window.GetAll<JoinGuildCell>().First(static cell => cell.Node.ActiveInHierarchy).Node.Child("bg/BtnNode"));
            return outbox.Read();
        }
    }

    [Theory]
    [InlineData(90, 30, 10)]
    [InlineData(0, 30, 30)]
    [InlineData(100, 30, 0)]
    public void Help_reward_ends_at_the_daily_limit(int today, int earned, int paid)
    {
        JoinGuild();
        Open(WndNameDefine.GUILD_HELP_WND);
        Guilds.recv_guild_help_list_s2c(new guild_help_list_s2c(today, [new g_help_data(otis, 2, 1)], 2));
        Guilds.recv_guild_help_all_s2c(new guild_help_all_s2c(earned));
        Settle();
        var prize = Windows.getWndByname(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        Assert.Equal(paid > 0, prize is not null);
        if (prize is not null)
            Assert.Contains(prize.Node.GetAll<BaseItemCell>(), cell => (cell.GetData() as ItemVo)?.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT) == paid);
    }

    [Fact]
    public void Guild_windows_close_when_the_player_is_expelled()
    {
        foreach (var name in (string[])[WndNameDefine.GUILD_INFO_WND, WndNameDefine.GUILD_HELP_WND, WndNameDefine.GUILD_DONATELIST_WND, WndNameDefine.GUILD_CONTRAL_WND,
            WndNameDefine.GUILD_CAHNGEGUILD_WND])
        {
            JoinGuild();
            Open(name);
            Guilds.recv_guild_update_info_s2c(new guild_update_info_s2c([kvobject.Of(GuildDefine.GUILD_ID, 0), kvobject.Of(GuildDefine.NEEDHELP_COUNT, 0)]));
            Settle();
            Assert.False(Windows.isOpen(name), name);
            Assert.Equal([], Errors);
        }
    }

    [Theory]
    [InlineData("A", "", "Too short or too long")]
    [InlineData("Soup", "guild_check_name Soup", "")]
    public void Guild_name_is_checked_when_its_field_loses_the_focus(string name, string request, string error)
    {
        LeaveGuild();
        var window = Open(WndNameDefine.GUILD_CREATE_WND);
        var entry = window.Child("ContentNode/GuildName");
        using var outbox = new Outbox();
        Hand.Click(entry.Child("InputNode"));
        entry.Child("InputNode").Get<UIInput>()!.Insert(name);
        Hand.Click(window.Child("ContentNode/GuildCode/InputNode"));
        Assert.Equal((request, error), (outbox.Read(), entry.Child("errorLb").Get<UILabel>()!.Text));
    }

    [Fact]
    public void Locked_emblem_background_can_be_viewed_but_not_chosen()
    {
        LeaveGuild();
        object?[]? chosen = null;
        Windows.OpenWithCloseCallBack(WndNameDefine.GUILD_CHOOSEICON_WND, list => chosen = list, [0x01010101L, "SUN"]);
        Settle();
        var window = Windows.getWndByname(WndNameDefine.GUILD_CHOOSEICON_WND)!.Node;
        foreach (var (ground, isTaken) in ((int, bool)[])[(6, false), (2, true)])
        {
            Hand.Click(window.Child($"BgChooseNode/BgIconNode/Node/{ground}"));
            Assert.Equal(guild_bg.Instance.FindById(ground)!.bgname, window.Child("IconNode/IconBg0").Get<UISprite>()!.SpriteName);
            Hand.Click(window.Child("IconNode/DesignBtn"));
            Settle();
            Assert.Equal(isTaken, chosen is not null);
        }
        Assert.Equal([new GuildEmblem(2, 1, 1, 1).ToSymbol()], chosen!);
    }

    [Fact]
    public void Leaving_a_guild_shows_one_message()
    {
        JoinGuild();
        Open(WndNameDefine.GUILD_INFO_WND);
        Guilds.recv_guild_update_info_s2c(new guild_update_info_s2c([kvobject.Of(GuildDefine.GUILD_ID, 0), kvobject.Of(GuildDefine.NEEDHELP_COUNT, 0)]));
        Guilds.recv_guild_quit_success_s2c(new guild_quit_success_s2c(7));
        Settle();
        Assert.Single(FlyWordManager.Instance.SystemTips, "You are no longer in a guild.");
        Assert.False(Windows.isOpen(WndNameDefine.GUILD_INFO_WND));
    }
}
