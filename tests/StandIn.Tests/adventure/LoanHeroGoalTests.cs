using Client;

namespace StandIn.Tests;

/// <summary>
/// In some battles, the player borrows a hero, and gets goals that this hero should reach. Checks that every borrowed hero can reach every goal.
/// </summary>
public sealed class LoanHeroGoalTests : RoleFixture
{
    const int GoalTypeOffset = 80_000, MaxFights = 60, Level = 40;

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public LoanHeroGoalTests() => Global.isSessionOpen = false;

    [Fact]
    public void Every_goal_of_every_helper_can_be_reached() => WithRole(static role =>
    {
        role.Game.ShareTables();
        int[] goalIds = [.. role.Game.Table<quest_proto>()._table.Where(static row => row.desType > GoalTypeOffset).Select(static row => row.Number)];
        Combatant[] friends = [.. ((int[])[50101, 30401, 30101]).Select(static (proto, i) => new Hero { Id = i + 1, Proto = proto, Level = Level }).Select(hero =>
        {
            var copy = Combatant.CopyOf(role, hero);
            copy.Id = Combatant.IdOfCopy(role.Id, hero.Id);
            return copy;
        })];
        List<string> vain = [];
        foreach (var helper in role.Game.Table<dummy_hero_proto>()._table.DistinctBy(static row => row.protoId))
        {
            var lent = Combatant.Of(role, new Hero { Proto = helper.protoId, Level = Level }).Lent(helper.Number - TowerRows.FirstLoanHeroId);
            var left = goalIds.ToList();
            for (var luck = 0; luck < MaxFights && left.Count > 0; luck++)
            {
                GameRandom.SetSeed(luck);
                // Every second battle is long, since some goals need many rounds. In the other battles, the team is small, so that the helper gets a
                // chance to attack.
                var (foes, team) = luck % 2 == 0 ? (38, friends) : (20, friends[1..2]);
                int[][] waves = [[.. Enumerable.Repeat(101_000 + foes, 4)], [.. Enumerable.Repeat(103_000 + foes, 4)]];
                var outcome = new BattleSimulator(role.Game).Fight(new Stage { Type = (int)BattleType.ADVENTURE_ASSIST, Level = 110, Waves = waves, LoanHeroGoalIds = goalIds }, [.. team, lent]);
                left.RemoveAll(outcome.ReachedGoals.Contains);
            }
            vain.AddRange(left.Select(hope => $"helper {helper.protoId} never reached goal {hope}"));
        }
        Assert.Equal([], vain);
    });
}
