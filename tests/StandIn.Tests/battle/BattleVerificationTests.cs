using Client;
using Client.Tests.Battle;

namespace StandIn.Tests;

/// <summary>
/// Checks that the server calculates the same battle results as the client, in each mode and with everything that heroes can have, such as robots,
/// specialities and wounds.
/// </summary>
public sealed class BattleVerificationTests : RoleFixture
{
    const int Count = 1000;

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public BattleVerificationTests() => Global.isSessionOpen = false;

    [Theory(Explicit = true)]
    [InlineData(BattleType.EXPLORE)]
    [InlineData(BattleType.ZOMBIE_TIDE)]
    [InlineData(BattleType.INSTANCE_EXPLORE)]
    [InlineData(BattleType.MIRROR)]
    [InlineData(BattleType.ADVENTURE_ASSIST)]
    [InlineData(BattleType.GROUP_CHALLENGE)]
    [InlineData(BattleType.GUILD_TERRITORY)]
    [InlineData(BattleType.EXPEDITION)]
    [InlineData(BattleType.ZOMBIEBOSS)]
    [InlineData(BattleType.FLEXIBLE)]
    [InlineData(BattleType.LIMIT_ADVENTURE)]
    [InlineData(BattleType.GUILD_MYSTRAY)]
    public void Server_confirms_the_outcomes_that_players_saw(BattleType type) => WithRole(role =>
    {
        role.Game.ShareTables();
        using var world = new Engine.World();
        var field = new BattleSimulator(role.Game);
        for (var seed = 1; seed <= Count; seed++)
        {
            var dice = new Random(seed);
            GameRandom.SetSeed(seed);
            var (stage, team, amulet) = new RandomBattleSetup(role, dice).Of(type);
            var battle = new Battle { Stage = stage, Team = team, Start = field.SetUp(role, stage, team, amulet).toByteArray()! };
            var data = Fighter.DataOf(battle.ReadStart());
            var core = RandomPlayer.Play(data, type, dice, stage.LoanHeroGoalIds);
            var outcome = field.ReplayBattle(battle, MessageFraming.Read<battle_result_c2s>(Fighter.ReportOf(data).toByteArray()!));
            Assert.Equal((seed, RandomPlayer.ResultOf(core)), (seed, RandomPlayer.ResultOf((FoughtBattle)outcome)));
            Assert.Equal(core.AssistTasks.Where(core.GetAssistTaskFin).Select(static hope => hope.Number), outcome.ReachedGoals);
            Assert.All(outcome.Left.Values, static left => Assert.True(left >= 0));
        }
    });
}
