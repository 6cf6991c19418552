using Client;

namespace StandIn.Tests;

public sealed class SpoilsTests : RoleFixture
{
    const int Robot = 14001, Shambler = 101_001;

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public SpoilsTests() => Global.isSessionOpen = false;

    [Fact]
    public async Task Victory_with_a_full_bag_shows_all_rewards_and_mails_the_rest_once()
    {
        WithRole(static role =>
        {
            while (role.HasRoomFor([new rw(Robot, 1, 0)])) role.Give(Robot, 1);
            role.Game.Features.Insert(0, new TestBattleMode { Rewards = [new rw(Robot, 2, 0), new rw(ResourceTypeDefine.ALPHA, 7, 0)] });
            role.Game.Get<Battles>().Offer(role, new Stage { Type = (int)BattleType.TESTBATTLE, Waves = [[Shambler]] });
            role.Game.ShareTables();
        });
        battle_location[] team = [.. WithRole(static role => role.Company.Heroes.Select(static hero => hero.Id).ToArray()).Select(static (id, i) => new battle_location((byte)(i + 1), id))];
        var answer = await Player.Ask(Fighter.Report(await Ask<battle_data_init_s2c>(new battle_start_c2s(team, 0))));
        Assert.Equal([(Robot, 2), (ResourceTypeDefine.ALPHA, 7)], answer.OfType<battle_result_common_s2c>().Single().result.rewards.Select(static reward => (reward.protoid, reward.count)));
        var letter = answer.OfType<mail_arrived_s2c>().Single().mail_info;
        Assert.Equal([(Robot, 2)], letter.systemitems.Select(static thing => (thing.protoid, thing.count)));

        await AssertRefused<mail_error_s2c>(new mail_obtain_addition_c2s(letter.mailid));
        WithRole(static role => role.Bag.Items.RemoveAll(static item => item.Proto == Robot && item.Id % 2 == 0));
        var left = WithRole(static role => role.Count(Robot));
        await Ask<mail_obtain_success_s2c>(new mail_obtain_addition_c2s(letter.mailid));
        await AssertRefused<mail_error_s2c>(new mail_obtain_addition_c2s(letter.mailid));
        Assert.Equal(left + 2, WithRole(static role => role.Count(Robot)));
    }
}
