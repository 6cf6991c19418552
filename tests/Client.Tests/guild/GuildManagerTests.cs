using static Client.EventCenterDefine.EventCenterType;

namespace Client.Tests.Guild;

public sealed class GuildManagerTests : GameFixture
{
    static GuildManager Guilds => GuildManager.Instance;

    static void JoinGuild(int position = 1, int level = 1, int needsHelp = 0, int waiting = 0) => Guilds.recv_guild_init_s2c(new guild_init_s2c
    {
        guildid = 7, guildname = "Soup Society", guildcode = "SUN", notice = "", applied_guildids = [], position = (byte)position, guild_level = (byte)level,
        need_help_count = needsHelp, be_applied_count = waiting, guild_language = 1, guild_sill = 1,
    });

    static string Rows(IEnumerable<string> rows) => $"{{{string.Join(", ", rows.Select(static (row, index) => $"\"{index + 1}\": {row}"))}}}";

    static string Wish(int item, int level, int count = 1, int cost = 1) =>
        $$"""{ "demandid": {{item}}, "demandnum": {{count}}, "demandpoint": {{cost}}, "level": {{level}}, "rewards": [[11, 5]] }""";

    static void Update(int key, long value) => Guilds.recv_guild_update_info_s2c(new guild_update_info_s2c([kvobject.Of((uint)key, value)]));

    [Theory]
    [InlineData(5, 4, 3, 2, 0x05040302)]
    [InlineData(200, 3, 4, 5, unchecked((int)0xC8030405))]
    public void Guild_emblem_is_stored_in_one_number(int ground, int colour, int sign, int signColour, long symbol)
    {
        var emblem = new GuildEmblem(ground, colour, sign, signColour);
        Assert.Equal((symbol, emblem), (emblem.ToSymbol(), GuildEmblem.Of(symbol)));
    }

    /// <summary>
    /// All four positions in this guild have the same powers, so only the rank decides who can manage whom. The expected text lists the positions
    /// that can be managed.
    /// </summary>
    [Theory]
    [InlineData(GuildLimit.GUILD_REMOVE, 2, "34")]
    [InlineData(GuildLimit.GUILD_KICK_TERRITORY, 2, "34")]
    [InlineData(GuildLimit.GUILD_LEVELUP, 2, "4")]
    [InlineData(GuildLimit.GUILD_LEVELDOWN, 2, "3")]
    [InlineData(GuildLimit.GUILD_GIVECAPTAIN, 1, "1234")]
    [InlineData(GuildLimit.GUILD_GIVECAPTAIN, 2, "")]
    [InlineData(GuildLimit.GUILD_REMOVE, 9, "")]
    public void Guild_members_can_manage_those_below_their_rank(GuildLimit power, int position, string over)
    {
        LoadGameTables();
        LoadTable(guild_pos_proto.Instance, Rows(Enumerable.Range(1, 4).Select(static level => $$"""{ "level": {{level}}, "power": [6, 8, 11, 12, 999], "name": "" }""")));
        Assert.Equal(over, string.Concat(Enumerable.Range(1, 5).Where(target => Guilds.getGuildDuty(position, target, power))));
    }

    [Fact]
    public void Help_notice_is_published_when_it_appears_or_disappears()
    {
        LoadGameTables();
        var eventCount = 0;
        EventCenterManager.Instance.register(GUILD_HELP_NOTICE, _ => eventCount++);
        JoinGuild(needsHelp: 3);
        Assert.Equal((true, 0), (Guilds.GetNeedNoticeShow(), eventCount));
        Update(GuildDefine.NEEDHELP_COUNT, 5);
        Assert.Equal((true, 0), (Guilds.GetNeedNoticeShow(), eventCount));
        Update(GuildDefine.NEEDHELP_COUNT, 0);
        Assert.Equal((false, 1), (Guilds.GetNeedNoticeShow(), eventCount));
    }

    [Theory]
    [InlineData(1, 0, 2, true)]
    [InlineData(4, 0, 2, false)]
    [InlineData(4, 1, 0, true)]
    [InlineData(1, 0, 0, false)]
    public void Guild_badge_is_shown_only_to_members_who_can_act(int position, int needsHelp, int waiting, bool isShown)
    {
        LoadGameTables();
        JoinGuild(position, needsHelp: needsHelp, waiting: waiting);
        Assert.Equal(isShown, Guilds.GetGuildTipShow());
        Update(GuildDefine.GUILD_ID, 0);
        Assert.False(Guilds.GetGuildTipShow());
    }

    [Theory]
    [InlineData(0, "1 1, 2 1")]
    [InlineData(4, "2 1, 1 3")]
    [InlineData(5, "2 1, 1 5")]
    public void Donation_requests_depend_on_the_guilds_level(int level, string offered)
    {
        LoadGameTables();
        LoadTable(guild_donate_proto.Instance, Rows([Wish(1, 1), Wish(2, 1), Wish(1, 3), Wish(1, 5)]));
        Assert.Equal(offered, string.Join(", ", DonateApplyWnd.RowsForLevel(guild_donate_proto.Instance._table, level).Select(static row => $"{row.demandid} {row.level}")));
    }

    [Theory]
    [InlineData(5, 10, 50, 25)]
    [InlineData(1, 4, 40, 30)]
    [InlineData(10, 10, 50, 0)]
    public void Expired_donation_request_refunds_the_unfilled_part(int given, int wanted, int cost, int back)
    {
        LoadGameTables();
        LoadTable(guild_donate_proto.Instance, Rows([Wish(1, 1, wanted, cost)]));
        Assert.Equal(back, DonateApplyWnd.RefundOf(new g_donate { protoid = 1, cur_value = given }));
    }

    [Fact]
    public void Guild_goods_need_a_guild_level_and_have_daily_limits()
    {
        LoadGameTables();
        LoadTable(guild_mall_proto.Instance, Rows(((int[])[3, 4]).Select(static level => $$"""{ "mallid": 9001, "mallnum": 3, "pricetype": 11, "pricecount": 18, "pricetimes": 2, "level": {{level}} }""")));
        JoinGuild(level: 3);
        Assert.Equal([false, true], MallManager.Instance.getAllMallData(MallType.Guild).Select(static goods => goods.p_isLock));
        Guilds.recv_guild_mall_add_bought_s2c(new guild_mall_add_bought_s2c(new g_mall_bought(1, 1)));
        Guilds.recv_guild_mall_update_bought_s2c(new guild_mall_update_bought_s2c(new g_mall_bought(1, 2)));
        Assert.True(MallManager.Instance.getAllMallData(MallType.Guild)[0].IsSoldOut);
        Guilds.recv_guild_mall_clear_bought_s2c(new guild_mall_clear_bought_s2c());
        Assert.Equal(0, Guilds.GetHadBoughtTimes(1));
        Guilds.recv_guild_update_info_s2c(new guild_update_info_s2c([kvobject.Of(GuildDefine.GUILD_ID, 0L)]));
        Assert.All(MallManager.Instance.getAllMallData(MallType.Guild), static goods => Assert.True(goods.p_isLock));
    }
}
