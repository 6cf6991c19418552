/*
 * Checks the game's tables for a promise to the player: the remedies that a chapter's levels give
 * as rewards must suit the wounds its monsters cause. It follows each level through StagesOf to
 * its stages, waves and monsters, and tallies their wounds per chapter. Mismatches are collected,
 * so one run reports them all.
 */
namespace StandIn.Tests;

public sealed class RemedyTests : RoleFixture
{
    const int FirstRemedy = 4001, LastRemedy = 4006;

    [Fact]
    public void Chapter_chests_hold_the_remedy_for_its_wounds() => WithRole(static role =>
    {
        List<string> wrong = [];
        foreach (var chapter in role.Game.Table<explore_section_proto>()._table.Where(static level => level.difficulty == 1).GroupBy(static level => level.own_chapter))
        {
            var wounds = chapter.SelectMany(level => StagesOf(role.Game, level)).SelectMany(static stage => Stage.WavesOf(stage)).SelectMany(static wave => wave)
                .SelectMany(monster => role.Game.Table<creature_proto>().FindById(monster)!.unusual_range).CountBy(static wound => wound).OrderByDescending(static wound => wound.Value).ToArray();
            // Main wounds are those with at least three quarters of the highest count, which the
            // descending sort puts first. If that is 20, a wound counted 15 times is kept (60 >=
            // 60) and one counted 14 times is not.
            var needed = wounds.Where(wound => wound.Value * 4 >= wounds[0].Value * 3).Select(static wound => wound.Key).ToArray();
            foreach (var remedy in chapter.SelectMany(static level => level.rewards).Select(static reward => reward.list[0]).Where(static thing => thing is >= FirstRemedy and <= LastRemedy)
                .Distinct())
            {
                if (!role.Game.Table<abnormal_card_proto>().FindById(remedy)!.effectid.Exists(needed.Contains))
                    wrong.Add($"chapter {chapter.Key} gives remedy {remedy}, which heals none of its main wounds: {string.Join(" ", wounds)}");
            }
        }
        Assert.Equal([], wrong);
    });

    /// <summary>
    /// Sites whose stage number has no row in the table are skipped.
    /// </summary>
    static IEnumerable<battle_outpost_protoItem> StagesOf(Game game, explore_section_protoItem level) =>
        from floor in level.floors
        from site in new FloorPlan(game, floor).Sites
        where game.Table<battle_outpost_proto>().FindById(SiteEnemies.StageOf(level.Number, site.site, site.type)) is not null
        select game.Table<battle_outpost_proto>().FindById(SiteEnemies.StageOf(level.Number, site.site, site.type));
}
