namespace StandIn.Tests;

public sealed class FriendTests : RoleFixture
{
    const byte Friend = (byte)FriendType.FRIEND, Contact = (byte)FriendType.STRANGER, Ignored = (byte)FriendType.BLACKLIST;
    const int FriendPoints = ResourceTypeDefine.FRIEND_POINT;

    static IEnumerable<string> MessageNames(IEnumerable<base_message> answer) =>
        answer.Select(static message => message.GetType().Name[..^4]).Where(static name => !name.StartsWith("quest"));

    async Task<Player> AddFriend()
    {
        var other = await Player.CreateInGame(Servers, "Other");
        Assert.Equal(["friend_add_apply", "friend_send_request_success"], MessageNames(await Player.Ask(new add_friend_c2s(Friend, other.RoleId))));
        Assert.Equal(Player.RoleId, (await other.Ask(null)).OfType<friend_be_apply_s2c>().Single().relation.roleid);
        Assert.Equal(["friend_delete_be_apply", "add_friend", "friend_agree_success"], MessageNames(await other.Ask(new friend_agree_c2s(Player.RoleId))));
        Assert.Equal(["add_friend", "friend_delete_apply"], MessageNames(await Player.Ask(null)).Where(static name => name.Contains("friend")));
        return other;
    }

    Task<base_message[]> Say(Player sender, string text, ChatChannelType channel = ChatChannelType.WORLD, long to = 0)
    {
        // Advances the clock, since the server limits how many lines a player can write in a short time.
        Servers.Clock.Ahead += TimeSpan.FromSeconds(2);
        return sender.Ask(new chat_c2s((int)channel, 1, to, text, [""], 1, ""));
    }

    [Fact]
    public async Task Player_is_found_without_the_accents_of_the_name()
    {
        var other = await Player.CreateInGame(Servers, "\u0130pek\u00E7e");
        var found = (await Player.Ask(new friend_search_player_c2s("ipek"))).OfType<friend_search_player_result_s2c>().Single();
        Assert.Equal(other.RoleId, found.list.Single().roleid);
        Assert.Empty((await Player.Ask(new mail_send_c2s(Letter.ToPlayer, "ipekce", "Soup", "At eight?"))).OfType<mail_error_s2c>());
        Assert.Equal(["Soup"], Servers.Host.Server.Run(game => game.Role(other.RoleId).State<Mailbox>().Letters.ConvertAll(static each => each.Title)).TakeLast(1));
    }

    [Fact]
    public async Task Friends_can_send_one_gift_a_day_and_end_their_friendship()
    {
        var other = await AddFriend();
        Assert.Equal(["update_friend", "friend_send_gift_success"], MessageNames(await Player.Ask(new friend_send_gift_c2s(other.RoleId))));
        await AssertRefused<friend_error_s2c>(new friend_send_gift_c2s(other.RoleId));
        var unwrapped = await other.Ask(new friend_recv_all_gift_c2s());
        Assert.Equal((FriendPoints, 2), unwrapped.OfType<friend_recv_all_gift_success_s2c>().Single().rewards.Select(static gift => (gift.protoid, gift.count)).Single());
        Assert.Single((await other.Ask(new friend_recv_gift_c2s(Player.RoleId))).OfType<friend_error_s2c>());

        Assert.Equal(["delete_friend", "friend_delete_success"], MessageNames(await other.Ask(new delete_friend_c2s(Player.RoleId, Friend))));
        Assert.Single((await Player.Ask(null)).OfType<delete_friend_s2c>());
        await AssertRefused<friend_error_s2c>(new friend_send_gift_c2s(other.RoleId));
    }

    [Fact]
    public async Task Renewed_friendship_counts_once_and_allows_no_second_gift()
    {
        var other = await AddFriend();
        await Player.Ask(new friend_send_gift_c2s(other.RoleId));
        for (var quarrel = 0; quarrel < 3; quarrel++)
        {
            await other.Ask(new delete_friend_c2s(Player.RoleId, Friend));
            await Player.Ask(new add_friend_c2s(Friend, other.RoleId));
            Assert.Single((await other.Ask(new friend_agree_c2s(Player.RoleId))).OfType<friend_agree_success_s2c>());
            await AssertRefused<friend_error_s2c>(new friend_send_gift_c2s(other.RoleId));
        }
        var counts = WithRole(static role => role.State<AchievementProgress>().ActionCounts);
        Assert.Equal((1, 1), (counts[PlayerAction.MadeFriend], counts[PlayerAction.SentPresent]));
    }

    [Fact]
    public async Task Messages_and_mails_of_ignored_players_are_blocked()
    {
        var other = await AddFriend();
        Assert.Equal(["delete_friend", "add_friend"], MessageNames(await Player.Ask(new add_friend_c2s(Ignored, other.RoleId))));
        Assert.Single((await Say(other, "Hello?", ChatChannelType.PRIVATE, Player.RoleId)).OfType<chat_failed_s2c>());
        Assert.Single((await other.Ask(new add_friend_c2s(Friend, Player.RoleId))).OfType<friend_error_s2c>());
        Assert.Single((await other.Ask(new mail_send_c2s(4, "captain", "Sorry", "Truly"))).OfType<mail_error_s2c>());
        Assert.Empty(WithRole(static role => role.State<Mailbox>().Letters));
        Assert.Single((await Say(other, "Hello, world!")).OfType<chat_s2c>());
        Assert.Empty((await Player.Ask(null)).OfType<chat_s2c>());
        Assert.Single((await Player.Ask(new delete_friend_c2s(other.RoleId, Ignored))).OfType<delete_friend_s2c>());
        Assert.Single((await other.Ask(new mail_send_c2s(4, "captain", "[[ff0000]ff0000]Sorry", "Truly"))).OfType<mail_send_success_s2c>());
        Assert.Equal("Sorry", WithRole(static role => role.State<Mailbox>().Letters.Single().Title));
    }

    [Fact]
    public async Task Private_message_adds_a_contact_and_waits_for_an_absent_player()
    {
        var other = await Player.CreateInGame(Servers, "Other");
        Assert.Equal(["add_friend", "chat"], MessageNames(await Say(Player, "Hello", ChatChannelType.PRIVATE, other.RoleId)));
        var messages = await other.Ask(null);
        Assert.Equal((Contact, "Hello"), (messages.OfType<add_friend_s2c>().Single().relation.type, messages.OfType<chat_s2c>().Single().info.msginfo));

        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        await Say(Player, "Still there?", ChatChannelType.PRIVATE, other.RoleId);
        await other.LogIn();
        var greeting = (await other.Enter(other.RoleId)).OfType<chat_info_init_s2c>().Single();
        Assert.Equal((2, (byte)0), (greeting.info_list.Length, greeting.private_list.Single().has_read));
        await other.LogIn();
        Assert.Equal(1, (await other.Enter(other.RoleId)).OfType<chat_info_init_s2c>().Single().private_list.Single().has_read);
    }

    [Fact]
    public async Task New_contact_replaces_the_least_recently_used_one()
    {
        for (var i = 0; i < 30; i++)
        {
            Servers.Clock.Ahead += TimeSpan.FromSeconds(2);
            await Player.Ask(new add_friend_c2s(Contact, BotPlayers.IdOf(i)));
        }
        await Say(Player, "Hello", ChatChannelType.PRIVATE, BotPlayers.IdOf(0));
        var messages = await Player.Ask(new add_friend_c2s(Contact, BotPlayers.IdOf(30)));
        Assert.Equal(BotPlayers.IdOf(1), messages.OfType<delete_friend_s2c>().Single().roleid);
    }

    [Fact]
    public async Task Strangers_chats_do_not_displace_contacts()
    {
        var (contact, letters) = (await Player.CreateInGame(Servers, "Contact"), "abcdefghijklmnopqrstuvwxyzäöüßéèê");
        await Say(contact, "Hello", ChatChannelType.PRIVATE, Player.RoleId);
        await Say(Player, "Hello to you", ChatChannelType.PRIVATE, contact.RoleId);
        foreach (var letter in letters) await Say(await Player.CreateInGame(Servers, $"Noisy{letter}"), "Buy!", ChatChannelType.PRIVATE, Player.RoleId);
        Assert.NotNull(WithRole(role => role.RelationshipWith(contact.RoleId, FriendType.STRANGER)));
    }

    [Fact]
    public async Task New_stranger_is_heard_after_120_answered_chats()
    {
        WithRole(static role =>
        {
            for (var partner = 1; partner <= 120; partner++)
                role.State<PrivateTalks>().Talks[-partner] = new() { Lines = [new Line { From = role.Id, Time = partner }] };
        });
        var stranger = await Player.CreateInGame(Servers, "Stranger");
        await Say(stranger, "Hello", ChatChannelType.PRIVATE, Player.RoleId);
        Assert.Equal("Hello", WithRole(role => role.State<PrivateTalks>().Talks.GetValueOrDefault(stranger.RoleId)?.Lines.Single().Text));
    }

    [Theory]
    [InlineData(ChatChannelType.SYSTEM, "The town gives gold")]
    [InlineData(ChatChannelType.GUILD, "Hello")]
    [InlineData(ChatChannelType.TEAM, "Hello")]
    [InlineData(ChatChannelType.WORLD, "[ff0000][-]")]
    [InlineData((ChatChannelType)77, "Hello")]
    public async Task Chat_in_a_channel_without_access_is_refused(ChatChannelType channel, string text) => Assert.IsType<chat_failed_s2c>(Assert.Single(await Say(Player, text, channel)));

    [Fact]
    public async Task World_chat_reaches_everybody()
    {
        var other = await Player.CreateInGame(Servers, "Other");
        Assert.Equal("Goose!", (await Say(Player, "[[ff0000]ff0000]Goose!\n")).OfType<chat_s2c>().Single().info.msginfo);
        Assert.Equal(Player.RoleId, (await other.Ask(null)).OfType<chat_s2c>().Single().info.from_role.roleid);
        Assert.Single((await (await Player.CreateInGame(Servers, "Third")).Enter(Player.RoleId + 2)).OfType<chat_info_init_s2c>().Single().info_list);
    }

    /// <summary>
    /// After a network delay, several messages can arrive at once. The server must accept them, but refuse any further ones as spam.
    /// </summary>
    [Fact]
    public async Task Delayed_messages_are_all_sent_but_spam_is_limited()
    {
        async Task<int> Heard(int lines)
        {
            var received = 0;
            for (var i = 0; i < lines; i++)
                received += (await Player.Ask(new chat_c2s((int)ChatChannelType.WORLD, 1, 0, $"Goose {i}", [""], 1, ""))).OfType<chat_s2c>().Count();
            return received;
        }
        Assert.Equal(5, await Heard(5));
        Assert.Equal(0, await Heard(3));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(1);
        Assert.Equal(1, await Heard(3));
    }

    /// <summary>
    /// At login, the server sends the chat history in a single message, whose size is limited. If the history is too long, the server must leave out
    /// some lines.
    /// </summary>
    [Fact]
    public async Task Long_chat_history_does_not_block_the_login()
    {
        var dice = new Random(1);
        for (var i = 0; i < 12; i++)
        {
            var other = await Player.CreateInGame(Servers, $"Noisy{(char)('m' + i)}");
            other.SkipsNetwork = true;
            for (var line = 0; line < 25; line++)
                Assert.Single((await Say(other, string.Concat(dice.GetItems("abcdefghijkmnopqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ0123456789+-*/=!?%&".ToCharArray(), 300)),
                    ChatChannelType.PRIVATE, Player.RoleId)).OfType<chat_s2c>());
        }
        var greeting = await Player.Enter(Player.RoleId);
        Assert.Single(greeting.OfType<init_role_finish_s2c>());
        Assert.InRange(greeting.OfType<chat_info_init_s2c>().Single().info_list.Length, 100, 200);
    }

    [Fact]
    public async Task Bots_accept_friend_requests_answer_messages_and_send_gifts()
    {
        var neighbour = BotPlayers.IdOf(3);
        await Player.Ask(new add_friend_c2s(Friend, neighbour));
        await Say(Player, "Hello!", ChatChannelType.PRIVATE, neighbour);
        Servers.Clock.Ahead += TimeSpan.FromMinutes(1);
        var messages = await Player.Ask(null);
        Assert.Equal(Friend, messages.OfType<add_friend_s2c>().Single(added => added.relation.type == Friend).relation.type);
        Assert.Equal(neighbour, messages.OfType<chat_s2c>().Single().info.from_role.roleid);
        for (var hour = 0; hour < 24; hour++, Servers.Clock.Ahead += TimeSpan.FromHours(1)) await Player.Ask(null);
        Assert.Single((await Player.Ask(new friend_recv_gift_c2s(neighbour))).OfType<friend_recv_gift_success_s2c>());
        Assert.Equal(2, WithRole(static role => role.Count(FriendPoints)));
        Assert.Empty(Servers.ReadSaved($"roles/{neighbour}/"));
    }

    [Theory]
    [InlineData("Hello, anyone real here?", 51, 54)]
    [InlineData("History repeats itself", 71, 75)]
    [InlineData("Wer ist da？", 61, 65)]
    public async Task Bots_answer_the_world_chat(string text, int first, int last)
    {
        await Say(Player, text);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(10);
        var answer = (await Player.Ask(null)).OfType<system_broadcast_s2c>().Single();
        Assert.InRange(answer.id, first, last);
        Assert.True(BotPlayers.Is(answer.caster.roleid));
    }

    [Fact]
    public async Task Small_talk_of_ignored_bots_is_not_shown()
    {
        var (ignored, other) = (BotPlayers.IdOf(3), BotPlayers.IdOf(4));
        await Player.Ask(new add_friend_c2s(Ignored, ignored));
        Servers.Host.Server.Run(game =>
        {
            foreach (var teller in (long[])[ignored, other]) BotChat.Announce(game, new system_broadcast_s2c(21, [], game.Role(teller).Display()));
        });
        Assert.Equal([other], (await Player.Ask(null)).OfType<system_broadcast_s2c>().Select(static line => line.caster.roleid));
    }

    [Fact]
    public async Task Town_announcements_are_not_repeated_within_a_day()
    {
        var broadcasts = new List<string>();
        for (var minutes = 0; minutes < 20 * 60; minutes += 3, Servers.Clock.Ahead += TimeSpan.FromMinutes(3))
            broadcasts.AddRange((await Player.Ask(null)).OfType<system_broadcast_s2c>().Select(Words));
        Assert.Equal(broadcasts.Distinct(), broadcasts);
        Assert.True(broadcasts.Count > 50, $"only {broadcasts.Count} announcements were sent");

        // Returns a text that identifies a broadcast. If the broadcast has a sender, the text only contains the broadcast's ID. The same broadcast
        // from a different sender therefore also counts as a repetition.
        static string Words(system_broadcast_s2c message) => message.caster.roleid > 0 ? $"{message.id}" : $"{message.id} {message.param[1].detail[0].value}";
    }

    [Fact]
    public async Task Other_players_can_be_liked_once_a_day()
    {
        var other = await AddFriend();
        Assert.Equal(["like_do_success", "like_add_liked_role", "update_friend"], MessageNames(await Player.Ask(new like_do_c2s(other.RoleId))));
        await AssertRefused<like_error_s2c>(new like_do_c2s(other.RoleId));
        await AssertRefused<like_error_s2c>(new like_do_c2s(Player.RoleId));
        Assert.Equal(1, (await other.Ask(null)).OfType<like_update_be_liked_times_s2c>().Single().be_liked_times);
        Assert.Equal(1, (await Ask<inspect_role_base_s2c>(new inspect_role_base_generic_c2s(other.RoleId))).be_liked_times);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Single((await Player.Ask(new like_do_c2s(other.RoleId))).OfType<like_do_success_s2c>());
    }

    [Fact]
    public async Task Invitation_code_works_once_and_rewards_its_owner_when_the_new_player_has_advanced()
    {
        var other = await Player.CreateInGame(Servers, "Other");
        var code = WithRole(static role => role.State<Invitations.OwnCode>().Code);
        Assert.Equal(7, code.Length);
        await AssertRefused<friend_invite_error_s2c>(new friend_invite_submit_code_c2s(code));
        Assert.Equal(["friend_invite_update_code_submit_tag", "friend_invite_submit_code_success"],
            MessageNames(await other.Ask(new friend_invite_submit_code_c2s(code))).Where(static name => name.StartsWith("friend")));
        Assert.Single((await other.Ask(new friend_invite_submit_code_c2s(code))).OfType<friend_invite_error_s2c>());
        await AssertRefused<friend_invite_error_s2c>(new friend_invite_recv_c2s(1));

        Servers.Host.Server.Run(game => game.Role(other.RoleId).Give(ResourceTypeDefine.EXPRES, 2000));
        Assert.Equal(1, (await Player.Ask(null)).OfType<friend_invite_update_invited_count_s2c>().Single().invited_count);
        await Ask<friend_invite_recv_success_s2c>(new friend_invite_recv_c2s(1));
        await AssertRefused<friend_invite_error_s2c>(new friend_invite_recv_c2s(1));
    }

    [Fact]
    public async Task Deleted_player_disappears_from_friend_lists()
    {
        var other = await AddFriend();
        Servers.Host.Server.Run(game =>
        {
            foreach (var feature in game.Features) feature.RemoveRole(game.Role(other.RoleId));
        });
        Assert.Empty(WithRole(static role => role.Relationships.All));
    }
}
