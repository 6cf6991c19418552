using static Shared.ExploreDefine;

namespace StandIn;

/// <summary>The fights in a level. A defeat ends the level, and so does a victory over its boss.</summary>
public sealed class ExplorationFights(Game game) : IFeature, IBattleMode
{
    const int FirstWinExperience = 14, FirstWinGold = 5;
    /// <summary>A normal fight pays a quarter of the level's essence, an elite fight half.</summary>
    const int NormalEssenceDivisor = 4, EliteEssenceDivisor = 2;
    /// <summary>
    /// The factor by which fights in some levels pay more essence. These are the levels of the first three chapters at the first difficulty, to help
    /// new players, and the hardest levels (from the sixth chapter on, or at the third difficulty).
    /// </summary>
    const int EssenceFactor = 2;

    /// <summary>
    /// The number of entries in a level's reward list that are paid at its end: experience and essence. Chests contain the other entries.
    /// </summary>
    internal const int FinalRewardCount = 2;

    public bool Handles(BattleType type) => type == BattleType.EXPLORE;

    /// <summary>The team's heroes who have not fallen.</summary>
    public IEnumerable<Combatant> Team(Role role, Stage stage)
    {
        if (role.Journey.Run is not { HasEnded: false } run) return [];
        var lucky = ExplorationRuns.Lucky(game);
        return run.Heroes.Where(hero => HeroCondition.Stands(role, hero)).Select(role.Hero).Select(hero =>
        {
            var one = Combatant.Of(role, hero);
            one.Mood = HeroCondition.MoodOf(hero, lucky);
            return one;
        });
    }

    public void Offer(Role role, Run run) => game.Get<Battles>().Offer(role, StageOf(role, run));

    public Stage? PendingBattleOf(Role role) => role.Journey.Run is { Visit: SiteVisit.Fight } run ? StageOf(role, run) : null;

    Stage StageOf(Role role, Run run)
    {
        var outpost = SiteEnemies.StageOf(run.Level, run.Site, new FloorPlan(game, run.Floor).KindOf(run.Site));
        var row = game.Table<battle_outpost_proto>().GetRequired(outpost);
        return new Stage
        {
            Type = (int)BattleType.EXPLORE, InstanceId = BattlegroundOf(role.Level(run.Level)), Outpost = outpost, Level = run.Level,
            Waves = Stage.WavesOf(row), Health = Stage.MonsterHealthPerMille(role.Level(run.Level), row, run.Heroes.Select(hero => role.HeroRow(role.Hero(hero).Proto))),
            HasWonBefore = role.Journey.PassCounts.ContainsKey(run.Level), Finds = [.. run.Finds.Select(static find => new explore_stuff(find.id, find.stuff_id, find.points, find.level))],
            MissingTraits = [.. row.monter_pre.SelectMany(monster => game.Table<creature_proto>().FindById(monster.list[0])!.passiveskills.Except(monster.list.Skip(1)))],
            Skills = [.. run.Finds.SelectMany(find => game.Table<explore_stuff_proto>().FindById(find.stuff_id)!.effectIds)],
        };
    }

    internal int BattlegroundOf(explore_section_protoItem level)
    {
        var instanceId = Road.Level(1, level.own_chapter, level.index);
        return game.Table<instance_proto>().FindById(instanceId) is null ? Road.SceneOf(level.own_chapter) : instanceId;
    }

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        // Does not change the current run if the fight began in an earlier one.
        if (role.Journey.Run is not { Visit: SiteVisit.Fight } run || run.Level != battle.Stage.Level) return new BattleEnd(outcome.IsWon, []);
        run.Visit = SiteVisit.None;
        role.Send(new explore_hp_changed_s2c(battle.TeamIds()));
        UseUp(role, run, outcome.Data.p_stuffs);
        var foe = new FloorPlan(game, run.Floor).KindOf(run.Site);
        if (outcome.IsWon && foe != EXPLORE_SITE_BOSS) return new BattleEnd(true, FightRewards(role, run, isHard: foe == EXPLORE_SITE_ELITE));
        var rewards = outcome.IsWon ? Rewards(role, run) : [];
        role.RecordTrophies(rewards);
        game.Get<ExplorationChapters>().EndRun(role, outcome.IsWon);
        return new BattleEnd(outcome.IsWon, rewards);
    }

    /// <summary>
    /// Not used for boss fights. An elite fight pays twice as much as a normal one. After an elite fight, the player can also choose one of several
    /// items.
    /// </summary>
    rw[] FightRewards(Role role, Run run, bool isHard)
    {
        var divisor = isHard ? EliteEssenceDivisor : NormalEssenceDivisor;
        var essence = EssenceReward(role, run, divisor / (role.Level(run.Level) is { difficulty: 1, own_chapter: <= 3 } or { own_chapter: >= 6 } or { difficulty: 3 } ? EssenceFactor : 1));
        rw[] rewards = StandIn.Lessons.TakeUnpaidGold(role) is > 0 and var gold ? [essence, new rw(ResourceTypeDefine.GOLD, gold, 0)] : [essence];
        role.RecordTrophies(rewards);
        if (isHard)
        {
            ExplorationFinds.OfferChoice(game, run);
            ExplorationFinds.Show(role, run);
        }
        return rewards;
    }

    internal static rw NormalFightEssence(Role role, Run run) => EssenceReward(role, run, NormalEssenceDivisor);

    static rw EssenceReward(Role role, Run run, int divisor)
    {
        var essence = role.Level(run.Level).rewards[1].list;
        return new rw(essence[0], essence[1] / divisor, 0);
    }

    /// <summary>After a fight, updates how often the team can still use each of its items.</summary>
    static void UseUp(Role role, Run run, IReadOnlyList<explore_stuff> after)
    {
        foreach (var (find, now) in run.Finds.Zip(after).Where(static pair => pair.First.points != pair.Second.points))
        {
            find.points = now.points;
            role.Send(new explore_addition_update_s2c(find));
        }
    }

    /// <summary>
    /// Returns the experience and essence for winning a level. The first victory pays far more, and the last level of a chapter pays double. Higher
    /// difficulties give less experience.
    /// </summary>
    rw[] Rewards(Role role, Run run)
    {
        var level = role.Level(run.Level);
        var rewards = level.rewards.Take(FinalRewardCount).ToDictionary(static reward => reward.list[0], static reward => reward.list[1]);
        if (!role.Journey.PassCounts.ContainsKey(run.Level))
        {
            var isLast = !game.Table<explore_section_proto>()._table.Any(other => other.own_chapter == level.own_chapter && other.difficulty == level.difficulty && other.index > level.index);
            var worth = isLast ? 2 * level.phy_cost : level.phy_cost;
            rewards[ResourceTypeDefine.EXPRES] = rewards.GetValueOrDefault(ResourceTypeDefine.EXPRES) + FirstWinExperience * worth / level.difficulty;
            rewards[ResourceTypeDefine.GOLD] = rewards.GetValueOrDefault(ResourceTypeDefine.GOLD) + FirstWinGold * worth;
        }
        if (StandIn.Lessons.TakeUnpaidGold(role) is > 0 and var gold)
            rewards[ResourceTypeDefine.GOLD] = rewards.GetValueOrDefault(ResourceTypeDefine.GOLD) + gold;
        return [.. rewards.Select(static reward => new rw(reward.Key, reward.Value, 0))];
    }
}
