using System.Text.RegularExpressions;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>Tests rewards and purchases, including those that do not fit into the bag.</summary>
public sealed partial class GainTests : RoleFixture
{
    const int Gift = 2001, Robot = 14001;

    [Fact]
    public async Task Items_without_room_come_by_mail_and_are_taken_once()
    {
        WithRole(Fill);
        WithRole(role => role.Receive(Mail.NoRoom, new rw(ResourceTypeDefine.GOLD, 5, 0), new rw(Robot, 2, 0)));
        Assert.Equal((505, 0), WithRole(role => ((int)role.Count(ResourceTypeDefine.GOLD), (int)role.Count(Robot))));
        var letter = (await Ask<mail_arrived_s2c>(null!)).mail_info;
        Assert.Equal([(Robot, 2)], letter.systemitems.Select(static thing => (thing.protoid, thing.count)));
        Assert.True(letter.title_1.str_id > 0 && letter.content_1.str_id > 0);

        Assert.Equal(Refusal.BagIsFull, (await Ask<mail_error_s2c>(new mail_obtain_addition_c2s(letter.mailid))).errno);
        Assert.Equal(Refusal.BagIsFull, (await Ask<mail_error_s2c>(new mail_obtain_all_c2s(letter.type))).errno);
        WithRole(role => role.Bag.Items.RemoveRange(0, 2));
        var answer = await Player.Ask(new mail_obtain_addition_c2s(letter.mailid));
        Assert.Equal([typeof(mail_obtain_success_s2c), typeof(mail_delete_s2c)], answer.Select(static message => message.GetType()).TakeLast(2));
        await AssertRefused<mail_error_s2c>(new mail_obtain_addition_c2s(letter.mailid));
        Assert.Equal(2, WithRole(role => role.Count(Robot)));

        static void Fill(Role role)
        {
            while (role.HasRoomFor([new rw(Robot, 1, 0)])) role.Give(Robot, 1);
            Assert.Throws<Refusal>(() => role.Give(Robot, 1));
            foreach (var item in role.Bag.Items) item.Proto = item.Proto == Robot ? Robot + 1 : item.Proto;
        }
    }

    [Fact]
    public async Task Worn_robots_take_no_room_in_the_bag()
    {
        WithRole(static role =>
        {
            while (role.HasRoomFor([new rw(Robot, 1, 0)])) role.Give(Robot, 1);
        });
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(Robot), WithRole(static role => role.Company.Heroes[0].Id), 1));
        Assert.Equal((true, false), WithRole(static role => (role.HasRoomFor([new rw(Robot, 1, 0)]), role.HasRoomFor([new rw(Robot, 2, 0)]))));
    }

    /// <summary>Amounts above the limit would be negative on the client. Older saved games may contain them.</summary>
    [Theory]
    [InlineData(ResourceTypeDefine.GOLD, RoleKey.Gold)]
    [InlineData(ResourceTypeDefine.DROP_TYPE_COIN, AttrKeyDefine.ATTR_SELF_COIN)]
    public void Resource_amounts_have_a_maximum(int resource, uint key)
    {
        WithRole(role => role.Give([new rw(resource, int.MaxValue, 0), new rw(resource, int.MaxValue, 0)]));
        Assert.Equal(int.MaxValue, WithRole(role => role.Count(resource)));
        WithRole(role => role.State<RoleRecord>().Numbers[key] = 3_000_000_000);
        Assert.Equal(int.MaxValue, WithRole(role => role.Attributes().attrs.First(number => number.key == key).value));
    }

    [Fact]
    public async Task Claiming_all_mails_of_a_tab_stops_when_the_bag_is_full()
    {
        WithRole(role =>
        {
            role.Write(Mail.NoRoom, [new rw(Gift, 3, 0)]);
            role.Write(Mail.NoRoom, []);
            while (role.HasRoomFor([new rw(Robot, 1, 0)])) role.Give(Robot, 1);
            role.Write(Mail.NoRoom, [new rw(Robot, 1, 0)]);
        });
        await Player.Ask(null);
        var answer = await Player.Ask(new mail_obtain_all_c2s(1));
        Assert.Equal([(Gift, 3)], answer.OfType<mail_obtain_all_success_s2c>().Single().rewards.Select(static thing => (thing.protoid, thing.count)));
        Assert.Equal("1", string.Join(' ', answer.OfType<mail_delete_all_s2c>().Single().mailids));
        Assert.Equal("2 3", string.Join(' ', (await Ask<mail_delete_all_s2c>(new mail_delete_all_c2s(1))).mailids));
        // The client sends a separate request for each type of mail. There are no mails of the second type, so the server deletes nothing.
        Assert.Empty((await Ask<mail_delete_all_s2c>(new mail_delete_all_c2s(2))).mailids);
    }

    [Fact]
    public async Task Support_mail_needs_the_players_own_account()
    {
        foreach (var (account, text) in new[] { (Player.Uid, "Help!"), ("somebody", "Help!"), ("../registry", "Help!"), (Player.Uid, "") })
            await Player.PostForm("/mail", ("account", account), ("roleid", $"{Player.RoleId}"), ("content", text));
        Assert.Equal("Help!", WithRole(static role => role.Game.Store.Get<OperatorMail>("keepers").Letters.Single().Text));
    }

    [Fact]
    public async Task Letters_are_kept_for_ten_days()
    {
        WithRole(role => role.Write(Mail.NoRoom, []));
        var letter = (await Ask<mail_arrived_s2c>(null!)).mail_info;
        await Player.Ask(new mail_read_c2s(letter.mailid));
        Servers.Clock.Ahead += TimeSpan.FromDays(9);
        await Player.LogIn();
        Assert.Equal(1, (await Player.Enter(Player.RoleId)).OfType<mail_info_init_s2c>().Single().mail_infos.Single(each => each.mailid == letter.mailid).has_read);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Contains(letter.mailid, (await Ask<mail_delete_all_s2c>(null!)).mailids);
    }

    [GeneratedRegex(@"""(MAIL_\w+)""")]
    private static partial Regex MailKey();

    [Fact]
    public void Every_town_mail_has_a_title_and_a_text()
    {
        var known = WithRole(role => role.Game.Table<server_language>()._table.Select(static row => row.wordkey).ToHashSet());
        string[] keys = [.. ((string[])["features", "game"])
            .SelectMany(static folder => Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src/StandIn", folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(file => MailKey().Matches(File.ReadAllText(file))).Select(match => match.Groups[1].Value)];
        Assert.Contains(Mail.NoRoom, keys);
        Assert.Empty(keys.SelectMany(static key => (string[])[key, key + "_TITLE"]).Except(known));
    }

    [Theory]
    [InlineData(1, 0, Refusal.NotEnoughGold)]
    [InlineData(0, 0, Refusal.Failed)]
    [InlineData(-1, 0, Refusal.Failed)]
    [InlineData(4, 3, Refusal.SoldOut)]
    // The total price does not fit into 32 bits, and would become negative.
    [InlineData(7_158_279, 0, Refusal.NotEnoughGold)]
    public void Purchases_beyond_the_limit_or_the_gold_are_refused(int count, int max, int refusal) =>
        Assert.Equal(refusal, Assert.Throws<Refusal>(() =>
            WithRole(role => role.Buy(role.Today<PurchaseCounts>(), 1, count, max, new rw(ResourceTypeDefine.GOLD, max > 0 ? 1 : 600, 0), new rw(Gift, 1, 0)))).Number);

    [Fact]
    public async Task Price_above_the_players_gold_is_named()
    {
        WithRole(role => role.Pay(ResourceTypeDefine.GOLD, 402));
        await Player.Ask(null);
        var price = WithRole(role => role.CommonSetting(CommonValueDefine.COMMON_BUY_CHANGE_NAME_CARD_VALUE));
        await Player.Ask(new modify_name_gender_c2s("First"));
        var answer = await Player.Ask(new modify_name_gender_c2s("Second"));
        Assert.Equal(price, answer.OfType<gold_less_s2c>().Single().need_count);
    }
}
