using Client;
using static Client.ExploreDefine;

namespace StandIn;

/// <summary>The fights on the road. A lost one ends the run, and so does a boss who is beaten.</summary>
public sealed class ExplorationFights(Game game) : IFeature, IBattleMode
{
    const int FirstPlace = 10;
    const int ExperienceOfFirst = 14, GoldOfFirst = 5;

    public int BattleType => (int)BattleManager.BattleType.EXPLORE;

    public bool MayGo(Role role, Hero hero) => role.Journey.Run is { HasEnded: false } run && run.Heroes.Contains(hero.Id) && FieldTeam.Stands(role, hero.Id);

    public void Offer(Role role, Run run) => game.Features.OfType<Battles>().Single().Offer(role, StageOf(role, run));

    public Stage? AwaitedBy(Role role) => role.Journey.Run is { Visit: Visit.Fight } run ? StageOf(role, run) : null;

    Stage StageOf(Role role, Run run)
    {
        var outpost = SiteGuards.StageOf(run.Level, run.Site, new FloorPlan(game, run.Floor).KindOf(run.Site));
        var row = game.Table<battle_outpost_proto>().Find($"{outpost}") ?? throw new InvalidDataException($"battle_outpost_proto has no row {outpost}");
        return new Stage
        {
            Type = BattleType, Place = FirstPlace + game.Table<explore_chapter_proto>().Find($"{role.Level(run.Level).own_chapter}")!.index, Outpost = outpost, Level = run.Level,
            Waves = Stage.WavesOf(row), Health = Stage.HealthOn(role.Level(run.Level), run.Heroes.Select(hero => role.HeroRow(role.Hero(hero).Proto))), HadWon = role.Journey.Passed.ContainsKey(run.Level), Finds = [.. run.Finds.Select(static find => new explore_stuff(find.id, find.stuff_id, find.points, find.level))],
            Skills = [.. run.Finds.SelectMany(find => game.Table<explore_stuff_proto>().Find($"{find.stuff_id}")!.effectIds)],
        };
    }

    public rw[] OnBattleEnd(Role role, Stage stage, bool isWon, IReadOnlyDictionary<long, long> heroes)
    {
        // A fight of an earlier run is nobody's any more.
        if (role.Journey.Run is not { Visit: Visit.Fight } run || run.Level != stage.Level) return [];
        run.Visit = Visit.None;
        FieldTeam.Suffer(role, heroes);
        role.Send(new explore_hp_changed_s2c([.. heroes.Keys]));
        UseUp(role, run, stage.Finds);
        var isEnd = new FloorPlan(game, run.Floor).KindOf(run.Site) == EXPLORE_SITE_BOSS;
        if (isWon && !isEnd) return [];
        var rewards = isWon ? Rewards(role, run) : [];
        role.NoteTrophies(rewards);
        game.Features.OfType<ExplorationChapters>().Single().EndRun(role, isWon);
        return rewards;
    }

    /// <summary>Some finds wear out in a fight.</summary>
    static void UseUp(Role role, Run run, explore_stuff[] after)
    {
        foreach (var (find, now) in run.Finds.Zip(after).Where(static pair => pair.First.points != pair.Second.points))
        {
            find.points = now.points;
            role.Send(new explore_addition_update_s2c(find));
        }
    }

    /// <summary>Experience and essence; the first victory pays far more, and twice that at a chapter's end. On harder roads there is less to learn.</summary>
    rw[] Rewards(Role role, Run run)
    {
        var level = role.Level(run.Level);
        var rewards = level.rewards.Take(2).ToDictionary(static reward => reward.list[0], static reward => reward.list[1]);
        if (!role.Journey.Passed.ContainsKey(run.Level))
        {
            var isLast = !game.Table<explore_section_proto>()._table.Any(other => other.own_chapter == level.own_chapter && other.difficulty == level.difficulty && other.index > level.index);
            var worth = isLast ? 2 * level.phy_cost : level.phy_cost;
            rewards[ResourceTypeDefine.EXPRES] = rewards.GetValueOrDefault(ResourceTypeDefine.EXPRES) + ExperienceOfFirst * worth / level.difficulty;
            rewards[ResourceTypeDefine.GOLD] = rewards.GetValueOrDefault(ResourceTypeDefine.GOLD) + GoldOfFirst * worth;
        }
        return [.. rewards.Select(static reward => new rw(reward.Key, reward.Value, 0))];
    }
}
