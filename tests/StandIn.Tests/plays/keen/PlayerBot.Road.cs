using Client;
using static Shared.TaskDefine;

namespace StandIn.Tests;

// Exploration: plays the next new level if the team is strong enough. Otherwise, repeats a level that was already won.
sealed partial class PlayerBot
{
    const int MaxLevelsAbove = 1, MinHealthPercent = 70, TeamSize = 4;
    /// <summary>The player only repeats an exploration if the enemies' level is at least this much lower than the team's level.</summary>
    const int MinLevelAdvantage = 14;
    /// <summary>
    /// Instead of always repeating the same exploration, the player alternates between this many, because each has different items in its chests.
    /// </summary>
    const int FavouriteCount = 3;
    const int MaxHeroLevel = 100;
    /// <summary>
    /// The player only tries a new exploration if the enemies' level is at most slightly above the team's level. Each difficulty above the first
    /// raises this limit by this number of levels.
    /// </summary>
    const int LevelsPerDifficulty = 5;

    int levelsPlayed;
    /// <summary>
    /// For each lost level, the result of <see cref="RetryThreshold"/> at the time of the defeat. The player only tries the level again once this number has
    /// risen.
    /// </summary>
    readonly Dictionary<int, int> retryThresholds = [];

    public int Runs { get; private set; }
    public int Losses { get; private set; }
    public int Sweeps { get; private set; }

    /// <summary>
    /// Plays one level. If the player has already played as many levels as planned for this visit, spends the remaining stamina on sweeps instead,
    /// which give the rewards of a won level without playing it.
    /// </summary>
    async Task<bool> PlayLevel()
    {
        if (++levelsPlayed > runsOfVisit) return await Sweep();
        await FinishChapters();
        await Heal();
        // Uses the average level of the two weakest heroes, since one strong hero cannot make up for several weak ones.
        var strength = Team(TeamSize).Select(static hero => hero.Level).Order().Take(2).Average();
        var level = WithRole(role => Next(role, strength));
        var size = WithRole(role => role.Level(level).maxjoin_num);
        Hero[] team = [.. Team(size).Where(hero => WithRole(role => role.CanFight(role.Hero(hero.Id))))];
        var fit = WithRole(role => team.Length == 0 ? 0 : team.Min(hero => 100 - 100.0 * role.Hero(hero.Id).LostHealth / HeroCondition.MaxHealth(role, role.Hero(hero.Id))));
        if (team.Length < size && team.Length < WithRole(static role => role.Company.Heroes.Count) || fit < MinHealthPercent) return await Sweep();
        if (await Go(level, [.. team.Select(static hero => hero.Id)]) is not { } isWon) return false;
        Runs++;
        if (isWon) return true;
        Losses++;
        retryThresholds[level] = WithRole(RetryThreshold);
        return true;
    }

    async Task<bool> Sweep()
    {
        while (ChooseFavourite(WithRole(static role => role.Journey.PassCounts.Keys.Where(static level => level < 10_000).Order().ToArray()), Sweeps) is { } known && await Ask(new explore_sweep_c2s(known)))
            Sweeps++;
        return false;
    }

    /// <summary>Plays a level to its end, and returns whether it was won. Null if the server refuses to start the level.</summary>
    public async Task<bool?> Go(int level, long[] heroes)
    {
        if (!await Ask(new explore_enter_section_c2s(level, heroes))) return null;
        while (!WithRole(static role => role.Run.HasEnded)) await TouchNextSite();
        var isWon = WithRole(static role => role.Run.IsWon);
        await Ask(new explore_quit_c2s());
        return isWon;
    }

    int Next(Role role, double strength)
    {
        int[] open = [.. role.Game.Table<explore_section_proto>()._table.Where(role.IsOpen).Select(static row => row.Number).Order()];
        var next = open.Where(level => !role.Journey.PassCounts.ContainsKey(level) && EnemyLevelAt(role, level) - MaxLevelsAbove - LevelsPerDifficulty * (level / 10_000) <= strength
            && retryThresholds.GetValueOrDefault(level) < RetryThreshold(role)).OrderBy(level => EnemyLevelAt(role, level)).FirstOrDefault();
        if (next != 0) return next;
        return ChooseFavourite([.. open.Where(level => role.Journey.PassCounts.ContainsKey(level) && EnemyLevelAt(role, level) <= strength - MinLevelAdvantage)], Runs) ?? open[0];
    }

    /// <summary>
    /// Chooses a won level to repeat. The last level of each chapter gives double rewards, so the player alternates between the highest of these last
    /// levels. If none of them is won yet, returns the highest won level.
    /// </summary>
    static int? ChooseFavourite(int[] known, int turn)
    {
        int[] ends = [.. known.Where(static level => level % 1000 == Road.LevelsOf(level / 1000 % 10)).TakeLast(FavouriteCount)];
        return ends.Length > 0 ? ends[turn % ends.Length] : known.Length > 0 ? known[^1] : null;
    }

    static int BestHeroLevel(Role role) => role.Company.Heroes.Max(static hero => hero.Level);

    /// <summary>
    /// Returns a number that rises when it is time to try lost levels again. It rises with the level of the best hero. Once this hero has reached the
    /// highest level, it rises each day.
    /// </summary>
    static int RetryThreshold(Role role) => BestHeroLevel(role) is < MaxHeroLevel and var best ? best : MaxHeroLevel + role.Game.Today;

    static int EnemyLevelAt(Role role, int level) => role.Game.Table<battle_outpost_proto>().Find($"{level * 100 + 1}") is { } stage
        ? Stage.WavesOf(stage)[0].Max(static monster => monster % 1000) : int.MaxValue;

    async Task TouchNextSite()
    {
        await AskAndRecord(new explore_touch_site_c2s(WithRole(static role =>
        {
            var plan = new FloorPlan(role.Game, role.Run.Floor);
            return Game.Any(plan.Sites.Select(static site => site.site).Where(site => plan.Leads(role.Run, site)).ToArray());
        })));
        switch (WithRole(static role => role.Run.Visit))
        {
            case SiteVisit.Box: await Ask(new explore_collect_recv_c2s()); break;
            case SiteVisit.Camp: await Ask(new explore_camp_search_c2s()); break;
            case SiteVisit.Favour: await Ask(new explore_intimacy_event_option_c2s(1)); break;
            case SiteVisit.Fight: await Fight(); break;
            case SiteVisit.Game: await Play(); break;
            case SiteVisit.Shop: await BuyAtSite(); break;
        }
        if (WithRole(static role => role.Run.OfferedFinds) is { Count: > 0 } finds)
            await Ask(WithRole(static role => role.Run.IsSingleFind) ? new explore_stuff_arm_new_c2s() : new explore_stuff_options_choose_c2s(finds[0]));
    }

    Task<bool> Play()
    {
        servers.Clock.Ahead += TimeSpan.FromSeconds(30);
        return Ask(WithRole(static role => role.Run.Minigame) switch
        {
            MINIGFAMETYPE.OPENBOX => new explore_mini_game_open_box_result_c2s(1),
            MINIGFAMETYPE.STONEFALL => new explore_mini_game_stone_fall_result_c2s(500),
            _ => new explore_mini_game_union_map_result_c2s(1),
        });
    }

    /// <summary>Buys only goods that cost resources of which the town has plenty.</summary>
    async Task BuyAtSite()
    {
        const int rich = 5;
        foreach (var good in WithRole(static role => role.Run.Goods.Where(good => role.Game.Table<rand_mall_proto>().FindById(good.id)!.cost_type is not ResourceTypeDefine.GOLD and var price
            && role.Count(price) >= rich * good.price).Select(static good => good.id).ToArray()))
            await Ask(new explore_star_mall_buy_c2s(good));
    }

    async Task Fight()
    {
        var team = WithRole(static role => role.Run.Heroes.Where(hero => HeroCondition.Stands(role, hero)).OrderBy(hero => role.Hero(hero).LostHealth).Take(TeamSize).OrderBy(role.Run.Heroes.IndexOf).ToArray());
        Assert.NotNull(await Fight(team));
    }

    /// <summary>Called between two levels. Talks to people, opens chests and claims the rewards of finished chapters.</summary>
    async Task FinishChapters()
    {
        foreach (var stretch in WithRole(static role => role.Journey.Chapters.ToArray()))
        {
            if (stretch.Task == 0)
            {
                if (!stretch.IsRewarded) await Ask(new explore_recv_pass_rewards_c2s(stretch.Chapter, (byte)stretch.Difficulty));
                continue;
            }
            var task = WithRole(role => role.Task(stretch.Task));
            if (task.desType == (int)TaskType.DIALOG) await Ask(new explore_dialog_c2s(task.param[0]));
            if (task.desType == (int)TaskType.EXPLORE_BOX) await Ask(new explore_quest_recv_box_c2s(task.param[0]));
        }
    }
}
