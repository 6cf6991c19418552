using RankType = Shared.RankDefine.RankType;

namespace StandIn.Tests;

public sealed class RankOrderTests : RoleFixture
{
    /// <summary>
    /// The ranking is only requested when both players already have the same score. The server must remember when each of them reached it.
    /// </summary>
    [Fact]
    public async Task Equal_scores_are_ranked_by_time()
    {
        var (early, fan) = (await Player.CreateInGame(Servers, "Early"), await Player.CreateInGame(Servers, "Admirer"));
        // Each new player gets a heart from the first simulated visitor. Waits until both players have this heart, so that only the fan's hearts
        // decide the ranking.
        Servers.Clock.Ahead += TimeSpan.FromMinutes(10);
        await early.Ask(null);
        await Player.Ask(null);
        Servers.Host.Server.Run(game => game.Role(early.RoleId)[RoleKey.KeyOfResource(ResourceTypeDefine.ACHIEVEPOINT)] = 5000);
        await fan.Ask(new like_do_c2s(early.RoleId));
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        WithRole(static role => role[RoleKey.KeyOfResource(ResourceTypeDefine.ACHIEVEPOINT)] = 5000);
        await fan.Ask(new like_do_c2s(Player.RoleId));
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        var board = await Ask<rank_infos_s2c>(new rank_infos_c2s((byte)RankType.ACHIEVE_POINT));
        Assert.Equal([early.RoleId, Player.RoleId], board.infos.Select(static one => one.rank_id).Where(id => id == early.RoleId || id == Player.RoleId));
        foreach (var type in (RankType[])[RankType.ACHIEVE_POINT, RankType.BE_LIKED_TIMES])
        {
            var (first, second) = ((await early.Ask(new rank_infos_c2s((byte)type))).OfType<rank_infos_s2c>().Single(), await Ask<rank_infos_s2c>(new rank_infos_c2s((byte)type)));
            Assert.InRange(second.self_reach_timestamp - first.self_reach_timestamp, 3600, 3660);
        }
    }

    /// <summary>At least one simulated player has a similar score. The scores of the regular player are from docs/balance.md.</summary>
    [Fact]
    public async Task Simulated_players_keep_up_with_a_regular_player()
    {
        RankType[] boards = [RankType.MIRROR, RankType.ACHIEVE_POINT, RankType.BE_LIKED_TIMES, RankType.COLLECT_RATE];
        var today = 1;
        foreach (var (day, scores) in ((int, int[])[])[(30, [140, 3570, 48, 916]), (75, [332, 4590, 120, 1000]), (400, [1705, 5920, 640, 1000])])
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(day - today);
            today = day;
            foreach (var (board, score) in boards.Zip(scores))
            {
                var others = (await Ask<rank_infos_s2c>(new rank_infos_c2s((byte)board))).infos.Where(one => one.rank_id != Player.RoleId).Select(static one => one.rank_value);
                Assert.Contains(others, other => Math.Abs(other - score) <= score / 10);
            }
        }
    }
}
