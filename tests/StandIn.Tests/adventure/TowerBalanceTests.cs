namespace StandIn.Tests;

public sealed class TowerBalanceTests : RoleFixture
{
    const int FirstTopFloor = 16, FloorsPerBoss = 5, Fights = 100, MaxDifference = 45;

    /// <summary>A team that wins about half of its fights on the first of the top floors.</summary>
    static readonly int[] team = [50101, 30401, 30101, 40101];
    const int TeamLevel = 96;

    [Fact(Explicit = true)]
    public void Top_floors_with_the_same_level_are_equally_hard()
    {
        var floors = WithRole(static role =>
        {
            role.Game.ShareTables();
            CompletedRole.Prepare(role);
            role.Company.Heroes.RemoveAll(static hero => !team.Contains(hero.Proto));
            foreach (var hero in role.Company.Heroes) (hero.Level, hero.Specialities) = (TeamLevel, new());
            var (heroes, simulator) = (EnemyScaling.UsualTeam(role), new BattleSimulator(role.Game));
            return role.Game.Table<instance_explore_level_proto>()._table.Where(static floor => floor.index >= FirstTopFloor && floor.index % FloorsPerBoss != 0)
                .Select(floor => StageOf(role.Game, floor.Number))
                .Select(stage => (stage.Outpost, StageLeader.Of(stage.Outpost)!.level, Won: Enumerable.Range(0, Fights).Count(_ => simulator.Fight(stage, heroes).IsWon))).ToArray();
        });
        Assert.Contains(floors, static floor => floor.Won is > 0 and < Fights);
        Assert.All(floors.GroupBy(static floor => floor.level), static same =>
            Assert.True(same.Max(static floor => floor.Won) - same.Min(static floor => floor.Won) <= MaxDifference, string.Join(", ", same)));
    }

    static Stage StageOf(Game game, int floor) => new()
    {
        Type = (int)BattleType.INSTANCE_EXPLORE, Outpost = ModeStages.IdOf(BattleType.INSTANCE_EXPLORE, floor), Waves = Stage.WavesOf(game, BattleType.INSTANCE_EXPLORE, floor),
    };
}
