namespace StandIn.Tests;

public sealed class GuildTests : RoleFixture
{
    static readonly long emblem = new GuildEmblem(1, 1, 1, 1).ToSymbol();

    static void PrepareRole(Role role)
    {
        role[RoleKey.Level] = 20;
        role.Give(new rw(ResourceTypeDefine.GOLD, 2_000, 0), new rw(9001, 20, 0));
    }

    async Task<Player> CreatePlayer(string name)
    {
        var player = await Player.CreateInGame(Servers, name);
        Servers.Host.Server.Run(game => PrepareRole(game.Role(player.RoleId)));
        return player;
    }

    async Task FoundGuild(int sill = GuildJoinRules.Open)
    {
        WithRole(PrepareRole);
        await Ask<guild_create_success_s2c>(new guild_create_c2s("Soup Society", emblem, "SUN", (byte)sill, 1));
    }

    long Gold => WithRole(static role => role[RoleKey.Gold]);
    Guild Guild => WithRole(static role => role.Guild!);

    [Fact]
    public async Task Names_of_bot_guilds_are_in_the_players_language()
    {
        const byte anyLanguage = 255;
        async Task<gbase_info> Bakers() => (await Ask<guild_search_list_s2c>(new guild_search_c2s("BUN", anyLanguage))).list.Single();
        Assert.Equal("Night Bakers", (await Bakers()).name);
        WithRole(static role => role.Account.Language = ELanguage.DE);
        Assert.Equal("Nachtbäcker", (await Bakers()).name);
        // Texts that players have written are not translated.
        var id = (await Bakers()).guildid;
        WithRole(role => new Guild(role.Game, id).Write(GuildDefine.NOTICE, "Bread!"));
        WithRole(static role => role.Account.Language = ELanguage.EN);
        Assert.Equal(("Night Bakers", "Bread!"), ((await Bakers()).name, (await Bakers()).notice));
    }

    [Theory]
    [InlineData("\u3164\u3164\u3164")]
    [InlineData("\uFDFA\uFDFA\uFDFA")]
    [InlineData("S\u0421N")]
    public async Task Letters_on_an_emblem_must_be_visible_and_fit(string code)
    {
        WithRole(PrepareRole);
        Assert.Equal(GuildErrors.InvalidCode, (await Ask<guild_check_code_s2c>(new guild_check_code_c2s(code))).errno);
        Assert.Empty((await Player.Ask(new guild_create_c2s("Soup Society", emblem, code, GuildJoinRules.Open, 1))).OfType<guild_create_success_s2c>());
    }

    [Fact]
    public async Task Letters_of_a_guild_of_the_town_are_taken_from_the_start()
    {
        WithRole(PrepareRole);
        Assert.NotEqual(0, (await Ask<guild_check_code_s2c>(new guild_check_code_c2s("LMP"))).errno);
    }

    [Fact]
    public async Task Guild_mail_skips_its_writer_and_members_who_ignore_the_writer()
    {
        await FoundGuild();
        var (deaf, other) = (await CreatePlayer("Deafman"), await CreatePlayer("Other"));
        foreach (var member in (Player[])[deaf, other]) await member.Ask(new guild_join_c2s(Guild.Id));
        await deaf.Ask(new add_friend_c2s((byte)FriendType.BLACKLIST, Player.RoleId));
        await Ask<mail_send_success_s2c>(new mail_send_c2s(3, "", "Soup", "At eight."));
        Assert.Equal((0, 0, 1), (Letters(Player), Letters(deaf), Letters(other)));

        int Letters(Player player) =>
            Servers.Host.Server.Run(game => game.Role(player.RoleId).State<Mailbox>().Letters.Count(static letter => letter.Type == Letter.ToGuild));
    }

    [Fact]
    public async Task Bots_earn_marks_for_help_and_gifts()
    {
        await FoundGuild();
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        await Player.Ask(null);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        var members = (await Ask<guild_members_s2c>(new guild_query_members_c2s(Guild.Id))).list;
        var counts = WithRole(static role => role.Guild!.State<GuildFame>().Counts);
        Assert.Equal(2 * counts[(int)GuildAction.Helps] + 5 * counts[(int)GuildAction.Gifts], members.Sum(static member => member.score));
    }

    [Fact]
    public async Task Bot_that_joins_a_guild_withdraws_its_other_applications()
    {
        await FoundGuild(GuildJoinRules.ByApplication);
        var (other, person) = (await CreatePlayer("Guest"), BotPlayers.IdOf(0));
        await other.Ask(new guild_create_c2s("Stew Society", emblem, "STW", (byte)GuildJoinRules.ByApplication, 1));
        Servers.Host.Server.Run(game =>
        {
            Guild[] both = [game.Role(Player.RoleId).Guild!, game.Role(other.RoleId).Guild!];
            foreach (var guild in both) guild.Apply(person);
            both[0].Enter(person);
            Assert.DoesNotContain(both[1].Applications, waiting => waiting.Role == person);
            return 0;
        });
    }

    [Fact]
    public async Task Founder_accepts_an_applicant_and_both_help()
    {
        await FoundGuild(GuildJoinRules.ByApplication);
        var other = await CreatePlayer("Guest");
        var answer = await other.Ask(new guild_apply_c2s(Guild.Id));
        Assert.Single(answer.OfType<guild_add_applied_s2c>());
        Assert.Contains((await Ask<guild_be_applied_s2c>(new guild_query_be_applied_c2s())).list, waiting => waiting.role.roleid == other.RoleId);

        await Ask<guild_agree_apply_s2c>(new guild_agree_apply_c2s(other.RoleId));
        var messages = (await other.Ask(new guild_query_members_c2s(Guild.Id))).ToArray();
        Assert.Contains(messages.OfType<guild_update_info_s2c>(), static update => update.kvlist.Length == 18);
        Assert.Equal((byte)4, messages.OfType<guild_members_s2c>().Single().list.Single(member => member.roleid == other.RoleId).position);

        WithRole(role => role.Guild!.Ask(role.Id, 4, 1, role.Game.Now + 3600));
        Assert.Equal(2, (await other.Ask(new guild_help_all_c2s())).OfType<guild_help_all_s2c>().Single().add_score);
        Assert.Single((await other.Ask(new guild_help_all_c2s())).OfType<guild_error_s2c>());
    }

    [Fact]
    public async Task Only_open_applications_are_counted_and_new_officers_see_them()
    {
        await FoundGuild(GuildJoinRules.ByApplication);
        var (other, third) = (await CreatePlayer("Guest"), await CreatePlayer("Third"));
        foreach (var player in (Player[])[other, third]) await player.Ask(new guild_apply_c2s(Guild.Id));
        await Ask<guild_agree_apply_s2c>(new guild_agree_apply_c2s(other.RoleId));
        Assert.Equal(1, (await other.Ask(null)).OfType<guild_update_be_applied_count_s2c>().Last().be_applied_count);
        await Ask<guild_refuse_apply_s2c>(new guild_refuse_apply_c2s(third.RoleId));
        await Ask<guild_promotion_success_s2c>(new guild_promotion_c2s(other.RoleId));
        Assert.Equal(0, (await other.Ask(null)).OfType<guild_update_be_applied_count_s2c>().Last().be_applied_count);
    }

    [Fact]
    public async Task Guild_can_keep_its_own_name_for_free()
    {
        await FoundGuild();
        var gold = Gold;
        Assert.Equal(0, (await Ask<guild_check_name_s2c>(new guild_check_name_c2s("Soup Society"))).errno);
        await Ask<guild_modify_name_success_s2c>(new guild_modify_name_c2s("Soup Society"));
        Assert.Equal(gold, Gold);
    }

    [Theory]
    [InlineData("[b]Soup", "SUN", 0x01010101, 1, 1)]
    [InlineData("🥣🥣🥣", "SUN", 0x01010101, 1, 1)]
    [InlineData("S", "SUN", 0x01010101, 1, 1)]
    [InlineData("Soup", "[b]", 0x01010101, 1, 1)]
    [InlineData("Soup", "SU", 0x01010101, 1, 1)]
    [InlineData("Soup", "SUN", 0x06010101, 1, 1)]
    [InlineData("Soup", "SUN", 0x01630101, 1, 1)]
    [InlineData("Soup", "SUN", 0x01010101, 4, 1)]
    [InlineData("Soup", "SUN", 0x01010101, 1, 99)]
    public async Task Invalid_guild_is_refused_and_costs_nothing(string name, string code, long symbol, int sill, int language)
    {
        WithRole(PrepareRole);
        var gold = Gold;
        await AssertRefused<guild_error_s2c>(new guild_create_c2s(name, symbol, code, (byte)sill, (byte)language));
        Assert.Equal(gold, Gold);
        Assert.False(WithRole(static role => role.Guild is not null));
    }

    [Fact]
    public async Task Guild_name_and_code_are_unique()
    {
        await FoundGuild();
        var other = await CreatePlayer("Guest");
        Assert.Equal(GuildErrors.NameIsTaken, (await other.Ask(new guild_check_name_c2s("soup society"))).OfType<guild_check_name_s2c>().Single().errno);
        Assert.Equal(GuildErrors.CodeIsTaken, (await other.Ask(new guild_check_code_c2s("sun"))).OfType<guild_check_code_s2c>().Single().errno);
        await Ask<guild_disband_success_s2c>(new guild_disband_c2s());
        Assert.Equal(0, (await other.Ask(new guild_check_name_c2s("Soup Society"))).OfType<guild_check_name_s2c>().Single().errno);
    }

    [Fact]
    public async Task Expelled_member_is_told_and_can_join_another_guild()
    {
        await FoundGuild();
        var other = await CreatePlayer("Guest");
        await other.Ask(new guild_join_c2s(Guild.Id));
        await AssertRefused<guild_error_s2c>(new guild_quit_c2s());
        Assert.Single((await other.Ask(new guild_kick_member_c2s(Player.RoleId))).OfType<guild_error_s2c>());
        await Ask<guild_kick_member_success_s2c>(new guild_kick_member_c2s(other.RoleId));

        var messages = await other.Ask(new guild_query_list_c2s(255, 0));
        Assert.Equal([GuildDefine.GUILD_ID, GuildDefine.NEEDHELP_COUNT], messages.OfType<guild_update_info_s2c>().Last().kvlist.Select(static change => (int)change.key));
        var town = messages.OfType<guild_list_s2c>().Single().list.First(static guild => guild.sill == GuildJoinRules.Open && guild.name != "Soup Society");
        Assert.Single((await other.Ask(new guild_join_c2s(town.guildid))).OfType<guild_join_success_s2c>());
    }

    [Fact]
    public async Task Deleted_guild_leader_is_replaced_by_the_next_in_rank()
    {
        await FoundGuild();
        var other = await CreatePlayer("Guest");
        await other.Ask(new guild_join_c2s(Guild.Id));
        var guild = Guild;
        WithRole(static role =>
        {
            // Adds a simulated player with a higher score than the second real player. When the leader leaves, the leadership must still go to the
            // second real player.
            role.Guild!.Enter(Enumerable.Range(0, BotPlayers.Count).Select(BotPlayers.IdOf).First(person => !role.Guild.IsInAnyGuild(person)));
            role.Guild.Members[^1].Score = 500;
            role.Guild.Leave(role.Id);
        });
        Assert.Equal(other.RoleId, WithRole(role => new Guild(role.Game, guild.Id).Leader.Role));
    }

    /// <summary>Simulated players must not stay the leader of a guild, since its other members could then not change or disband it.</summary>
    [Fact]
    public async Task Guild_of_players_is_never_left_to_bots()
    {
        await FoundGuild();
        var (other, person) = (await CreatePlayer("Guest"), WithRole(static role => Enumerable.Range(0, BotPlayers.Count).Select(BotPlayers.IdOf).First(person => !role.Guild!.IsInAnyGuild(person))));
        WithRole(role => role.Guild!.Enter(person));
        await Ask<guild_transfer_leader_success_s2c>(new guild_transfer_leader_c2s(person));
        // If the leader hands over the guild to a simulated player, the previous leader has a day to leave the guild. After that day, the simulated
        // player returns the leadership.
        Servers.Clock.Ahead += TimeSpan.FromHours(20);
        await Player.Ask(new client_back_home_c2s());
        Assert.Equal(person, Guild.Leader.Role);
        Servers.Clock.Ahead += TimeSpan.FromHours(5);
        await Player.Ask(new client_back_home_c2s());
        Assert.Equal(Player.RoleId, Guild.Leader.Role);

        await other.Ask(new guild_join_c2s(Guild.Id));
        var guild = Guild;
        WithRole(role => guild.Leave(role.Id));
        Assert.Equal((other.RoleId, (byte)2), WithRole(_ => (guild.Leader.Role, guild.Find(person)!.Position)));
    }

    /// <summary>A leader who is away for a month becomes a deputy, unless all other members are simulated players.</summary>
    [Theory]
    [InlineData(20, true, true)]
    [InlineData(40, true, false)]
    [InlineData(1500, false, true)]
    public async Task Absent_guild_leader_is_replaced(int days, bool hasCompany, bool staysLeader)
    {
        await FoundGuild();
        var other = await CreatePlayer("Guest");
        if (hasCompany) await other.Ask(new guild_join_c2s(Guild.Id));
        await Player.Ask(new client_back_home_c2s());
        Servers.Clock.Ahead += TimeSpan.FromDays(days);
        await other.Ask(new client_back_home_c2s());
        await Player.LogIn();
        Assert.Equal((byte)(staysLeader ? 1 : 2), (await Player.Enter(Player.RoleId)).OfType<guild_init_s2c>().Single().position);
        Assert.Equal(staysLeader, WithRole(static role => role.Guild!.Leader.Role == role.Id));
        if (!staysLeader) Assert.Single((await other.Ask(new guild_kick_member_c2s(Player.RoleId))).OfType<guild_kick_member_success_s2c>());
    }

    [Fact]
    public async Task Donation_request_is_fulfilled_once_and_rewards_both_players()
    {
        await FoundGuild();
        var other = await CreatePlayer("Guest");
        await other.Ask(new guild_join_c2s(Guild.Id));
        WithRole(static role => role.Give(new rw(ResourceTypeDefine.GUILD_SCORE, 100, 0)));
        await Ask<guild_donate_publish_success_s2c>(new guild_donate_publish_c2s(1));
        await AssertRefused<guild_donate_error_s2c>(new guild_donate_publish_c2s(2));
        var (before, slot) = (WithRole(static role => role.Count(9001)), Servers.Host.Server.Run(game => game.Role(other.RoleId).Bag.Items.Find(static item => item.Proto == 9001)!.Slot));

        Assert.Equal(ResourceTypeDefine.GUILD_SCORE, (await other.Ask(new guild_donate_donate_c2s(Player.RoleId, slot))).OfType<guild_donate_donate_success_s2c>().Single().rewards[0].protoid);
        Assert.Single((await other.Ask(new guild_donate_donate_c2s(Player.RoleId, slot))).OfType<guild_donate_error_s2c>());
        Assert.Equal(before + 1, WithRole(static role => role.Count(9001)));
        Assert.Equal(19, Servers.Host.Server.Run(game => game.Role(other.RoleId).Count(9001)));

        // On the next day, the player makes a new wish, which replaces the old one. Only one sixth of the old wish was fulfilled, so the player gets
        // five sixths of its price back.
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        WithRole(static role => role.Guild!.State<BotMemberProgress>().LastQuarter = int.MaxValue);
        var marks = WithRole(static role => role.Count(ResourceTypeDefine.GUILD_SCORE));
        await Ask<guild_donate_publish_success_s2c>(new guild_donate_publish_c2s(4));
        Assert.Equal(marks + 16 - 20, WithRole(static role => role.Count(ResourceTypeDefine.GUILD_SCORE)));
    }

    [Fact]
    public async Task Daily_purchase_limits_stay_after_a_change_of_guild()
    {
        await FoundGuild();
        WithRole(static role => role.Give(new rw(ResourceTypeDefine.GUILD_SCORE, 500, 0)));
        Assert.Single((await Player.Ask(new guild_mall_buy_c2s(1, 2))).OfType<guild_mall_add_bought_s2c>());
        await Ask<guild_disband_success_s2c>(new guild_disband_c2s());
        await Ask<guild_create_success_s2c>(new guild_create_c2s("Second Try", emblem, "TRY", 1, 1));
        await AssertRefused<guild_error_s2c>(new guild_mall_buy_c2s(1, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Single((await Player.Ask(new guild_mall_buy_c2s(1, 1))).OfType<guild_mall_clear_bought_s2c>());
    }

    [Fact]
    public async Task High_level_guild_exchanges_surplus_resources()
    {
        const int copper = ResourceTypeDefine.ALPHA, ware = 25;
        await FoundGuild();
        WithRole(static role => role.Give(new rw(copper, 20_000, 0)));
        await AssertRefused<guild_error_s2c>(new guild_mall_buy_c2s(ware, 1));
        WithRole(static role => role.Guild![GuildDefine.GUILD_LEVEL] = 13);
        var (before, marks) = WithRole(static role => (role.Count(Things.StarWhetstone), role.Count(ResourceTypeDefine.GUILD_SCORE)));
        await Ask<guild_mall_buy_success_s2c>(new guild_mall_buy_c2s(ware, 1));
        Assert.Equal((before + 1, marks, 2_000), WithRole(static role => (role.Count(Things.StarWhetstone), role.Count(ResourceTypeDefine.GUILD_SCORE), role.Count(copper))));
    }

    [Fact]
    public async Task Guild_help_speeds_up_a_building_until_it_is_finished()
    {
        await FoundGuild();
        var id = WithRole(static role =>
        {
            var building = role.Town.Buildings.First(static building => building.Level > 0);
            building.WorkType = 1;
            building.WorkDuration = 36_000;
            building.WorkEndTime = role.Game.Now + 36_000;
            return building.Id;
        });
        await Ask<building_construct_ask_help_s2c>(new building_construct_ask_help_c2s(id));
        await AssertRefused<building_error_s2c>(new building_construct_ask_help_c2s(id));
        var other = await CreatePlayer("Guest");
        await other.Ask(new guild_join_c2s(Guild.Id));
        await other.Ask(new guild_help_all_c2s());
        var (helps, left) = WithRole(role => (role.Building(id).HelpCount, role.Building(id).WorkEndTime - role.Game.Now));
        Assert.Equal(1, helps);
        Assert.InRange(left, 36_000 - 360 - 60, 36_000 - 360);
    }

    [Fact]
    public async Task Guild_help_speeds_up_a_robot_and_its_rewards_have_a_daily_limit()
    {
        await FoundGuild();
        WithRole(static role => role.State<Workshop>().Makers.Add(new Maker { Status = (byte)MakerType.Work, EndTime = role.Game.Now + 36_000, Alpha = 3_000, Beta = 3_000, Gamma = 3_000 }));
        await Ask<robot_make_ask_help_s2c>(new robot_make_ask_help_c2s(1));
        var other = await CreatePlayer("Guest");
        await other.Ask(new guild_join_c2s(Guild.Id));
        var max = WithRole(static role => role.Guild!.Level.daymaxhelp_point);
        Servers.Host.Server.Run(game => game.Role(other.RoleId).Today<HelpToday>().Marks = max - 1);
        await other.Ask(new guild_help_all_c2s());
        Assert.Equal((1, max), Servers.Host.Server.Run(game => (game.Role(other.RoleId).Count(ResourceTypeDefine.GUILD_SCORE), game.Role(other.RoleId).Today<HelpToday>().Marks)));
        Assert.InRange(WithRole(static role => role.State<Workshop>().Makers[0].EndTime - role.Game.Now), 36_000 - 360 - 60, 36_000 - 360);
    }

    [Fact]
    public async Task Jobs_can_ask_each_guild_for_help_once()
    {
        await FoundGuild();
        var building = WithRole(static role =>
        {
            var ends = role.Game.Now + 36_000;
            var building = role.Town.Buildings.First(static building => building.Level > 0);
            building.WorkType = 1;
            building.WorkDuration = 36_000;
            building.WorkEndTime = ends;
            role.State<Workshop>().Makers.Add(new Maker { Status = (byte)MakerType.Work, EndTime = ends });
            role.State<ErrandBoard>().Slots[1] = new Errand { EndTime = ends,
                Data = new sally_data { id = 1, status = (byte)SallyDefine.SallyStatus.Going, heroids = [], infos = [], base_rewards = [], extra_rewards = [] } };
            return building.Id;
        });
        await AskForHelp();
        await AssertRefused<sally_error_s2c>(new sally_help_c2s(1));
        await AssertRefused<robot_error_s2c>(new robot_make_ask_help_c2s(1));
        await AssertRefused<building_error_s2c>(new building_construct_ask_help_c2s(building));

        WithRole(static role => role.Guild!.Leave(role.Id));
        await FoundGuild();
        await AskForHelp();
        // The client keeps the errand's old data when its team is called back, so it needs to know that the errand can ask again.
        Assert.Equal((byte)SallyDefine.SallyHelptag.UnSend, (await Ask<sally_help_tag_update_s2c>(new sally_abort_c2s(1))).help_tag);

        async Task AskForHelp()
        {
            await Ask<sally_help_s2c>(new sally_help_c2s(1));
            await Ask<robot_make_ask_help_s2c>(new robot_make_ask_help_c2s(1));
            await Ask<building_construct_ask_help_s2c>(new building_construct_ask_help_c2s(building));
            Assert.Equal(3, WithRole(role => role.Guild!.JobsFor(0).Count(job => job.Role == role.Id)));
        }
    }

    [Fact]
    public async Task Changing_the_guild_brings_no_additional_help()
    {
        const int duration = 36_000, maxHelps = 5;
        await FoundGuild();
        var (building, ends) = WithRole(static role =>
        {
            var building = role.Town.Buildings.First(static building => building.Level > 0);
            building.WorkType = 1;
            building.WorkDuration = duration;
            building.WorkEndTime = role.Game.Now + duration;
            return (building.Id, building.WorkEndTime);
        });
        await GetHelp();
        WithRole(static role => role.Guild!.Leave(role.Id));
        await FoundGuild();
        await GetHelp();
        Assert.Equal(maxHelps * duration / 100, ends - WithRole(role => role.Building(building).WorkEndTime));

        async Task GetHelp()
        {
            await Ask<building_construct_ask_help_s2c>(new building_construct_ask_help_c2s(building));
            WithRole(static role =>
            {
                for (var i = 0; i < maxHelps - 1; i++) role.Guild!.Help(BotPlayers.IdOf(i));
            });
        }
    }

    /// <summary>Simulated members join, work, wish and donate, whether or not the player looks at the guild.</summary>
    [Fact]
    public async Task Guild_of_a_single_player_grows_within_a_month()
    {
        await FoundGuild();
        for (var day = 0; day < 30; day++)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            var jobs = await Ask<guild_help_list_s2c>(new guild_help_list_c2s());
            if (jobs.list.Length > 0) await Player.Ask(new guild_help_all_c2s());
        }
        var (level, people, materials, marks) = WithRole(static role =>
            (role.Guild![GuildDefine.GUILD_LEVEL], role.Guild.Members.Count, role.Guild[GuildDefine.GUILD_MATERIALS], role.Count(ResourceTypeDefine.GUILD_SCORE)));
        Assert.InRange(level, 7, 11);
        Assert.InRange(people, 10, 22);
        Assert.InRange(materials, 8_000, 14_000);
        Assert.InRange(marks, 200, 1_500);
    }

    [Fact]
    public async Task Members_are_told_when_the_last_help_request_expires()
    {
        await FoundGuild();
        var other = await CreatePlayer("Guest");
        await other.Ask(new guild_join_c2s(Guild.Id));
        WithRole(static role => role.Guild!.Ask(role.Id, 4, 1, role.Game.Now + 60));
        Assert.Equal(1, Counts(await other.Ask(null)).Last());
        Servers.Clock.Ahead += TimeSpan.FromSeconds(90);
        Assert.Equal(0, Counts(await other.Ask(null)).Last());

        static IEnumerable<int> Counts(IEnumerable<base_message> messages) =>
            messages.OfType<guild_update_info_s2c>().SelectMany(static update => update.kvlist).Where(static change => change.key == GuildDefine.NEEDHELP_COUNT).Select(static change => Convert.ToInt32(change.value));
    }

    [Fact]
    public async Task All_languages_find_guilds_of_every_language()
    {
        const byte all = 0, none = 255;
        await FoundGuild();
        foreach (var language in (byte[])[all, none])
            Assert.Single((await Ask<guild_search_list_s2c>(new guild_search_c2s("Soup Society", language))).list);
    }
}
