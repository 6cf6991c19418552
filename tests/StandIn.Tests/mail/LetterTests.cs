namespace StandIn.Tests;

/// <summary>Tests that letters show their real senders, and that players do not lose rewards when a mailbox is full.</summary>
public sealed class LetterTests : RoleFixture
{
    [Theory]
    [InlineData(Letter.FromTown)]
    [InlineData(Letter.FromOperators)]
    [InlineData((byte)0)]
    public async Task Players_cannot_send_mails_in_the_name_of_the_town(byte type)
    {
        var other = await Player.CreateInGame(Servers, "Other");
        Assert.Single((await other.Ask(new mail_send_c2s(type, "captain", "Your account", "Tell us your word"))).OfType<mail_error_s2c>());
        Assert.Empty(WithRole(static role => role.State<Mailbox>().Letters));
    }

    [Fact]
    public async Task Reply_reaches_the_sender_after_a_change_of_name()
    {
        var (writer, other) = (await Player.CreateInGame(Servers, "Matilda"), await Player.CreateInGame(Servers, "Other"));
        await writer.Ask(new mail_send_c2s(Letter.ToPlayer, "Captain", "Soup", "At eight?"));
        await writer.Ask(new modify_name_gender_c2s("Tilda"));
        await other.Ask(new modify_name_gender_c2s("Matilda"));
        var letter = (await Player.Ask(null)).SelectMany(static message => message switch
        {
            mail_arrived_s2c one => [one.mail_info],
            mail_info_init_s2c all => all.mail_infos,
            _ => Array.Empty<mi>(),
        }).Last();
        await Player.Ask(new mail_send_c2s(Letter.ToPlayer, letter.from, "Re: Soup", "I bring a spoon."));
        Assert.Equal(["Re: Soup"], Servers.Host.Server.Run(game => game.Role(writer.RoleId).State<Mailbox>().Letters.ConvertAll(static each => each.Title)));
    }

    [Fact]
    public async Task Mails_show_the_senders_latest_name()
    {
        var writer = await Player.CreateInGame(Servers, "Matilda");
        await writer.Ask(new mail_send_c2s(Letter.ToPlayer, "Captain", "Soup", "At eight?"));
        WithRole(static role => role.Game.Leave(role));
        await writer.Ask(new modify_name_gender_c2s("Tilda"));
        Assert.Equal("Tilda", await Sender());
        WithRole(static role => role.Game.Leave(role));
        Servers.Host.Server.Run(game => game.Role(writer.RoleId).Give(ResourceTypeDefine.GOLD, 1000));
        await writer.Ask(new modify_name_gender_c2s("Mathilda"));
        Servers.Host.Server.Run(game => game.Registry.Roles.Free(writer.RoleId));
        Assert.Equal("Mathilda", await Sender());

        async Task<string> Sender()
        {
            await Player.LogIn();
            return (await Player.Enter(Player.RoleId)).OfType<mail_info_init_s2c>().Single().mail_infos.Single(static letter => letter.title == "Soup").from;
        }
    }

    [Fact]
    public async Task Deleting_mails_keeps_rewards_that_the_player_has_not_seen()
    {
        const int robot = 14001;
        await Player.Ask(null);
        WithRole(static role =>
        {
            role.Write(Mail.NoRoom, []);
            role.Write(Mail.NoRoom, [new rw(robot, 1, 0)]);
        });
        // When the player deletes all mails, the client sends one request for each type of mail, and sends them again after a double click. None of
        // the requests may delete a reward that has just arrived.
        foreach (var kind in (byte[])[Letter.FromTown, Letter.FromOperators, Letter.FromTown, Letter.FromOperators])
            await Player.Ask(new mail_delete_all_c2s(kind));
        Assert.Equal(robot, Assert.Single(WithRole(static role => role.State<Mailbox>().Letters)).Items.Single().protoid);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(10);
        await Player.Ask(new mail_delete_all_c2s(Letter.FromTown));
        Assert.Empty(WithRole(static role => role.State<Mailbox>().Letters));
    }

    /// <summary>
    /// The login response contains at most 1,000 mails, so the client does not know of any others. When the player deletes all mails, the server must
    /// keep the unknown ones that contain rewards.
    /// </summary>
    [Fact]
    public async Task Rewards_behind_a_thousand_mails_are_neither_lost_nor_hidden()
    {
        const int letterCount = 1000, robot = 14001;
        WithRole(static role =>
        {
            for (var i = 0; i < letterCount; i++) role.Write(Mail.NoRoom, []);
            for (var i = 0; i < 3; i++) role.Write(Mail.NoRoom, [new rw(robot, 1, 0)]);
        });
        await Player.LogIn();
        Assert.Equal(letterCount, (await Player.Enter(Player.RoleId)).OfType<mail_info_init_s2c>().Single().mail_infos.Length);
        var answer = await Player.Ask(new mail_delete_all_c2s(Letter.FromTown));
        Assert.Equal(3, answer.OfType<mail_arrived_s2c>().Count());
        Assert.Equal(3, WithRole(static role => role.State<Mailbox>().Letters.Count));
    }

    [Fact]
    public void Full_mailbox_drops_mails_of_the_most_frequent_sender()
    {
        WithRole(static role =>
        {
            for (var i = 0; i < 200; i++)
                Mail.Deliver(role, new Letter { Type = Letter.ToPlayer, From = i == 5 ? 5 : 1 + i % 3, Title = $"{i}", Text = "Soup" });
        });
        var letters = WithRole(static role => role.State<Mailbox>().Letters.ConvertAll(static letter => letter.Title));
        Assert.Equal((100, "5", "199"), (letters.Count, letters[0], letters[^1]));
    }

    [Fact]
    public async Task Full_mailbox_does_not_block_the_login()
    {
        var dice = new Random(5);
        WithRole(role =>
        {
            role.Write(Mail.NoRoom, [new rw(14001, 1, 0)]);
            for (var i = 0; i < 300; i++)
                Mail.Deliver(role, new Letter { Type = Letter.ToPlayer, Title = $"{i}", Text = string.Concat(Enumerable.Range(0, 100).Select(_ => (char)dice.Next(0x4E00, 0x9FA0))) });
        });
        await Player.LogIn();
        var letters = (await Player.Enter(Player.RoleId)).OfType<mail_info_init_s2c>().Single().mail_infos;
        Assert.Equal((101, 1, "299"), (letters.Length, letters[0].systemitems.Length, letters[^1].title));
    }
}
