namespace StandIn.Tests;

/// <summary>
/// Tests the rewards for minigames during an exploration. The server pays once for each game that it has offered, regardless of what the client
/// claims.
/// </summary>
public sealed class RoadGameTests : RoleFixture
{
    const int Level = 1001, Gold = 2;

    async Task OfferGame(MINIGFAMETYPE type)
    {
        if (WithRole(static role => role.Journey.Run is null))
        {
            WithRole(static role => role.Journey.Chapters = [new() { Chapter = 1, Difficulty = 1, Task = 101_101 }]);
            await Ask<explore_enter_section_s2c>(new explore_enter_section_c2s(Level, WithRole(static role => role.Company.Heroes.Select(static hero => hero.Id).ToArray())));
        }
        WithRole(role => (role.Run.Visit, role.Run.Minigame) = (SiteVisit.Game, type));
    }

    static base_message Result(MINIGFAMETYPE type, int result) => type switch
    {
        MINIGFAMETYPE.OPENBOX => new explore_mini_game_open_box_result_c2s((byte)result),
        MINIGFAMETYPE.STONEFALL => new explore_mini_game_stone_fall_result_c2s(result),
        _ => new explore_mini_game_union_map_result_c2s((byte)result),
    };

    static rw[]? RewardsOf(base_message message) => message switch
    {
        explore_mini_game_open_box_rewards_s2c box => box.rewards,
        explore_mini_game_stone_fall_rewards_s2c stones => stones.rewards,
        explore_mini_game_union_map_rewards_s2c pipes => pipes.rewards,
        _ => null,
    };

    [Theory]
    [InlineData(MINIGFAMETYPE.OPENBOX, 1, "2:10 4:60 5:60")]
    [InlineData(MINIGFAMETYPE.OPENBOX, 2, "4:20")]
    [InlineData(MINIGFAMETYPE.STONEFALL, 1000, "2:10 6:130")]
    [InlineData(MINIGFAMETYPE.STONEFALL, 299, "2:10 6:90")]
    [InlineData(MINIGFAMETYPE.STONEFALL, 0, "2:10 6:80")]
    [InlineData(MINIGFAMETYPE.STONEFALL, -1, "6:20")]
    [InlineData(MINIGFAMETYPE.UNIONMAP, 1, "2:10 7:240")]
    [InlineData(MINIGFAMETYPE.UNIONMAP, 2, "7:60")]
    public async Task Minigame_result_is_paid_once(MINIGFAMETYPE type, int result, string prizes)
    {
        await OfferGame(type);
        var gold = WithRole(static role => role.Count(Gold));
        var rewards = (await Player.Ask(Result(type, result))).Select(RewardsOf).Single(static rewards => rewards is not null)!;
        Assert.Equal(prizes, string.Join(' ', rewards.Select(static reward => $"{reward.protoid}:{reward.count}")));
        Assert.Equal(rewards.Length, WithRole(static role => role.Run.Trophies.Count));
        await AssertRefused<explore_error_s2c>(Result(type, result));
        Assert.Equal(gold + rewards.Where(static reward => reward.protoid == Gold).Sum(static reward => reward.count), WithRole(static role => role.Count(Gold)));
    }

    [Theory]
    [InlineData(MINIGFAMETYPE.OPENBOX, MINIGFAMETYPE.OPENBOX, 0)]
    [InlineData(MINIGFAMETYPE.UNIONMAP, MINIGFAMETYPE.UNIONMAP, 3)]
    [InlineData(MINIGFAMETYPE.STONEFALL, MINIGFAMETYPE.STONEFALL, 1001)]
    [InlineData(MINIGFAMETYPE.OPENBOX, MINIGFAMETYPE.UNIONMAP, 1)]
    public async Task Impossible_game_results_are_refused(MINIGFAMETYPE offered, MINIGFAMETYPE played, int result)
    {
        await AssertRefused<explore_error_s2c>(Result(played, result));
        await OfferGame(offered);
        await AssertRefused<explore_error_s2c>(Result(played, result));
        Assert.Equal((SiteVisit.Game, 0), WithRole(static role => (role.Run.Visit, role.Run.Trophies.Count)));
    }

    [Theory]
    [InlineData(MINIGFAMETYPE.STONEFALL, 1000, 30)]
    [InlineData(MINIGFAMETYPE.OPENBOX, 1, 2)]
    [InlineData(MINIGFAMETYPE.UNIONMAP, 1, 2)]
    public async Task Results_that_come_too_early_are_refused(MINIGFAMETYPE type, int result, int seconds)
    {
        await OfferGame(type);
        await Player.Ask(new explore_return_c2s());
        await AssertRefused<explore_error_s2c>(Result(type, result));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(seconds);
        // The server offers the game again, but must keep the time of the first offer. Otherwise, it would refuse the result as too early.
        await Player.Ask(new explore_return_c2s());
        Assert.Single(await Player.Ask(Result(type, result)), static message => RewardsOf(message) is not null);
    }

    [Fact]
    public async Task Unplayed_minigame_is_offered_again_until_the_player_declines()
    {
        await OfferGame(MINIGFAMETYPE.STONEFALL);
        await Servers.Restart();
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        await Ask<explore_mini_game_stone_fall_s2c>(new explore_return_c2s());
        await Player.Ask(new explore_mini_game_open_box_quit_c2s());
        await Ask<explore_mini_game_stone_fall_s2c>(new explore_return_c2s());
        await Player.Ask(new explore_mini_game_stone_fall_quit_c2s());
        Assert.DoesNotContain(await Player.Ask(new explore_return_c2s()), static message => message is explore_mini_game_stone_fall_s2c);
        await AssertRefused<explore_error_s2c>(Result(MINIGFAMETYPE.STONEFALL, 1000));
    }
}
