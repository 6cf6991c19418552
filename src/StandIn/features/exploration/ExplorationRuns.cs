using static Shared.ExploreDefine;

namespace StandIn;

/// <summary>A team's run through a level: start, moves between sites, pause, return and end.</summary>
public sealed class ExplorationRuns(Game game) : IFeature, IHeroOccupier
{
    const int LuckyHeroesPerDay = 3;

    ExplorationSites Sites => game.Get<ExplorationSites>();

    public void Register(Routes on)
    {
        on.Msg<explore_section_prepare_c2s>(Prepare);
        on.Msg<explore_enter_section_c2s>(Enter);
        on.Msg<explore_touch_site_c2s>(MoveToSite);
        on.Msg<explore_return_c2s>(Return);
        on.Msg<explore_quit_c2s>(Leave);
        on.Msg<explore_hero_relive_c2s>(Revive);
    }

    public IEnumerable<long> BusyHeroes(Role role) => role.Journey.Run?.Heroes ?? [];

    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        if (role.Journey.Run?.Heroes is { } team && team.RemoveAll(heroes.Contains) > 0 && team.Count == 0) role.Journey.Run = null;
    }

    /// <summary>Today's lucky heroes: three kinds a day, in rotation.</summary>
    public static int[] Lucky(Game game)
    {
        int[] kinds = [.. game.Table<servant_hero_proto>()._table.Where(static hero => hero.Isopen == 1).Select(static hero => hero.Number).Order()];
        return [.. Enumerable.Range(game.Today * LuckyHeroesPerDay, LuckyHeroesPerDay).Select(turn => kinds[turn % kinds.Length])];
    }

    void Prepare(Role role, explore_section_prepare_c2s ask)
    {
        Refusal.If(role.Journey.Run is not null || !role.IsOpen(role.Level(ask.section)), Refusal.TooEarly);
        var lucky = Lucky(game);
        role.Send(new explore_section_prepare_s2c(ask.section, HeroCondition.ToWire(role.Company.Heroes, lucky), lucky));
    }

    void Enter(Role role, explore_enter_section_c2s ask)
    {
        var (journey, level) = (role.Journey, role.Level(ask.section));
        Refusal.If(journey.Run is not null || !role.IsOpen(level), Refusal.TooEarly);
        Hero[] heroes = [.. ask.heroids.Select(role.Hero)];
        Refusal.If(heroes.Length == 0 || heroes.Length > level.maxjoin_num || heroes.DistinctBy(static hero => hero.Proto).Count() < heroes.Length, Refusal.Failed);
        Refusal.If(!heroes.All(role.CanFight), Refusal.HeroIsBusy);
        role.Pay(ResourceTypeDefine.PHYSICAL, level.phy_cost, isSpent: false);
        journey.Run = new Run { Level = ask.section, Heroes = [.. ask.heroids] };
        (journey.LastLevel, journey.LastTeams[level.maxjoin_num]) = (ask.section, ask.heroids);
        EnterFloor(role.Run, level.floors[0]);
        role.Send(new explore_update_member_count_heroids_s2c(new explore_member_count_heroids((byte)level.maxjoin_num, ask.heroids)));
        role.Send(new explore_is_in_explore_update_s2c(1));
        var run = role.Run;
        role.Send(new explore_enter_section_s2c(run.Level, ToWire(run), run.Site, Team(role, run), [], new explore_stuff(), [], 0));
    }

    void EnterFloor(Run run, int floor)
    {
        run.Floor = floor;
        run.Site = new FloorPlan(game, floor).Start;
        run.Visit = SiteVisit.None;
        run.Visited = [run.Site];
    }

    explore_floor ToWire(Run run) => new(run.Floor, 1, run.Floor, new FloorPlan(game, run.Floor).Sites, [.. run.Visited]);

    battle_hero_status[] Team(Role role, Run run) => HeroCondition.ToWire(run.Heroes.Select(role.Hero), Lucky(game));

    /// <summary>
    /// Moves the team to another site, which ends the event at the current one. A fight cannot be avoided in this way: it is offered again instead.
    /// </summary>
    void MoveToSite(Role role, explore_touch_site_c2s ask)
    {
        var run = role.Run;
        Refusal.If(run.HasEnded, Refusal.TooEarly);
        if (run.Visit == SiteVisit.Fight)
        {
            Sites.Show(role, run);
            return;
        }
        Refusal.If(!run.Heroes.Exists(hero => HeroCondition.Stands(role, hero)), GameValueDefine.ERROR_EXPLORE_ALL_DEAD_ID);
        var plan = new FloorPlan(game, run.Floor);
        Refusal.If(!plan.Leads(run, ask.site), Refusal.Failed);
        if (!run.HasMoved) role.Report(PlayerAction.SpentStamina, role.Level(run.Level).phy_cost);
        run.Site = ask.site;
        run.HasMoved = true;
        run.Visit = SiteVisit.None;
        run.OfferedFinds = [];
        run.Visited.Add(ask.site);
        role.Send(new explore_cur_site_update_s2c(ask.site, (byte)EnterSiteCurUpdateType.ACTIVE_UPDATE));
        role.Send(new explore_visited_site_add_s2c(ask.site));
        var kind = plan.KindOf(ask.site);
        if (kind == EXPLORE_SITE_TRANSPORT) EnterNextFloor(role, run);
        else Sites.Begin(role, run, kind);
    }

    /// <summary>Moves the team to the next floor. After the last floor, the player has won the level.</summary>
    void EnterNextFloor(Role role, Run run)
    {
        var floors = role.Level(run.Level).floors;
        var next = floors.IndexOf(run.Floor) + 1;
        if (next == floors.Count)
        {
            game.Get<ExplorationChapters>().EndRun(role, isWon: true);
            return;
        }
        EnterFloor(run, floors[next]);
        role.Send(new explore_enter_new_floor_s2c(ToWire(run), run.Site));
    }

    /// <summary>Returns to a paused level. An unfinished fight is offered again.</summary>
    void Return(Role role, explore_return_c2s ask)
    {
        var run = role.Run;
        if (!run.HasEnded && !new FloorPlan(game, run.Floor).Holds(run)) EnterFloor(run, run.Floor);
        role.Send(new explore_return_s2c(run.Level, ToWire(run), run.Site, Team(role, run), [.. run.Trophies], new explore_stuff(), [.. run.Finds], run.RevivalCount));
        if (run.HasEnded) role.Send(new explore_section_pass_s2c(run.Level, (byte)(run.IsWon ? 1 : 0)));
        else Sites.Show(role, run);
    }

    void Leave(Role role, explore_quit_c2s ask)
    {
        var run = role.Run;
        role.Journey.Run = null;
        if (!run.HasMoved)
            role.Give(ResourceTypeDefine.PHYSICAL, Math.Min(role.ExplorationSetting(EXPLORE_COMMON_BACK_SITE_COST_PHY), role.Level(run.Level).phy_cost));
        // If the player has no infirmary yet, the heroes recover almost completely, since the player could not treat them.
        if (!Treatment.IsOpen(role)) foreach (var hero in run.Heroes) HeroCondition.Rest(role, role.Hero(hero));
        role.Send(new explore_is_in_explore_update_s2c(0));
        role.Send(new explore_quit_success_s2c());
    }

    void Revive(Role role, explore_hero_relive_c2s ask)
    {
        var run = role.Run;
        Refusal.If(run.HasEnded || !run.Heroes.Contains(ask.heroid) || HeroCondition.Stands(role, ask.heroid), Refusal.Failed);
        var prices = game.Table<explore_hero_relive_cost_proto>();
        role.Pay(ResourceTypeDefine.GOLD, (prices.FindById(run.RevivalCount + 1) ?? prices.Find("0"))!.cost_value);
        run.RevivalCount++;
        HeroCondition.Revive(role, role.Hero(ask.heroid), role.ExplorationSetting(EXPLORE_COMMON_RELIVE_HP_PERCENT));
        role.Send(new explore_hero_relived_times_update_s2c(run.RevivalCount));
        role.Send(new explore_hp_changed_s2c([ask.heroid]));
        role.Send(new explore_hero_relive_success_s2c(ask.heroid));
    }
}
