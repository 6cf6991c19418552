/*
 * Each test adds a hero and some gifts to the role on the server, sends requests as the player,
 * and checks both the responses and the stored state. AddJuniper must run first, because the
 * requests need the hero's ID. Trust and levels that would take long to earn are written directly
 * through WithRole.
 */
namespace StandIn.Tests;

/// <summary>Tests how much heroes trust the player, and what changes it.</summary>
public sealed class FavourTests : RoleFixture
{
    const int Juniper = 40101, Cake = 2001, Tea = 2013, OthersDream = 2021;

    async Task<long> AddJuniper()
    {
        var hero = WithRole(static role =>
        {
            role.Give([new rw(Cake, 10, 0), new rw(Tea, 1, 0), new rw(OthersDream, 1, 0)]);
            return role.Join(Juniper).Id;
        });
        // Receives the messages about the new hero and gifts here, so that they do not appear in
        // the first response a test checks.
        await Player.Ask(null);
        return hero;
    }

    [Fact]
    public async Task Only_suitable_gifts_are_accepted_and_only_a_few_times_a_day()
    {
        var hero = await AddJuniper();
        // The server refuses both gifts: the tea needs a higher trust level, and OthersDream is for a different hero.
        foreach (var gift in (int[])[Tea, OthersDream]) await AssertRefused<intimacy_error_s2c>(new intimacy_send_gift_c2s(hero, Slot(gift)));
        // Each cake adds 10 trust, so the three rounds report 10, 20 and 30. The fourth cake is
        // refused and must not be used up, which leaves 10 - 3 = 7.
        for (var times = 1; times <= 3; times++)
        {
            var answer = await Player.Ask(new intimacy_send_gift_c2s(hero, Slot(Cake)));
            Assert.StartsWith("1803 1794 1804", string.Join(' ', answer.Select(static message => message.msgid)));
            Assert.Equal((10 * times, times), (answer.OfType<intimacy_update_intimacy_s2c>().Single().intimacy, answer.OfType<intimacy_update_day_gift_times_s2c>().Single().day_gift_times));
        }
        await AssertRefused<intimacy_error_s2c>(new intimacy_send_gift_c2s(hero, Slot(Cake)));
        Assert.Equal(7, WithRole(static role => role.Count(Cake)));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Equal(0, (await Player.Ask(null)).OfType<intimacy_update_day_gift_times_s2c>().Single().day_gift_times);
        Assert.NotEmpty((await Player.Ask(new intimacy_send_gift_c2s(hero, Slot(Cake)))).OfType<intimacy_send_gift_success_s2c>());
    }

    [Fact]
    public async Task Next_trust_level_costs_trust_and_items_and_keeps_the_rest()
    {
        var hero = await AddJuniper();
        // The list starts with an item ID at index 0 and its amount at index 1.
        var price = WithRole(static role => role.HeroRow(Juniper).favorbreakitems[0].list);
        await AssertRefused<intimacy_error_s2c>(new intimacy_break_c2s(hero));
        WithRole(role => role.Hero(hero).Trust = 105);
        // With enough trust, the missing item is the next obstacle. The error number is a base
        // value plus the item's ID.
        Assert.Equal(ResourceTypeDefine.ITEM_NOT_ENOUGH + price[0], (await Ask<intimacy_error_s2c>(new intimacy_break_c2s(hero))).errno);
        WithRole(role => role.Give(price[0], price[1]));
        // Rising to level 2 uses 100 of the 105 trust points and keeps 5.
        var risen = await Ask<intimacy_update_level_s2c>(new intimacy_break_c2s(hero));
        Assert.Equal((2, 5, 0L), (risen.level, risen.intimacy, WithRole(role => role.Count(price[0]))));
        Assert.Equal([Juniper * 100 + 51], WithRole(role => role.SkillsFromTrust(role.Hero(hero)).ToArray()));

        // Prices are indexed by level minus one, so level 3 uses index 2. The list alternates item
        // IDs and amounts, hence the pairs.
        WithRole(role =>
        {
            (role.Hero(hero).TrustLevel, role.Hero(hero).Trust) = (3, 500);
            foreach (var pair in role.HeroRow(Juniper).favorbreakitems[2].list.Chunk(2)) role.Give(pair[0], pair[1]);
        });
        Assert.Contains((await Player.Ask(new intimacy_break_c2s(hero))).OfType<biography_unlock_s2c>(), static story => story.hero_protoid == Juniper);
        WithRole(role => (role.Hero(hero).TrustLevel, role.Hero(hero).Trust) = (5, 5000));
        Assert.Equal(Refusal.MaxLevelReached, (await Ask<intimacy_error_s2c>(new intimacy_break_c2s(hero))).errno);
    }
}
