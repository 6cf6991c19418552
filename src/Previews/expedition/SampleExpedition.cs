namespace StandIn;

public sealed class SampleExpedition : IWindowSetup
{
    const int Route = 2, CampfireSite = 4, UnlockedRoutes = 3;

    static readonly int[] heroIds = [40301, 50101, 40401, 30201, 30501, 40101];
    static readonly string[] windows =
    [
        EXPEDITION_ENTER_WND, EXPEDITION_PREPARE_WND, EXPEDITION_LUCKSTARINFO_WND, EXPEDITION_ENTERSECTION_WND, EXPEDITION_TEAMINFO_WND, EXPEDITION_RESTINFO_WND,
        EXPEDITION_RECOVER_WND, EXPEDITION_MONSTERINFO_WND, EXPEDITION_RESTSHOWINFO_WND, EXPEDITION_FINALSHOWINFO_WND, EXPEDITION_FAIL_WND, EXPEDITION_VOTE_WND,
    ];

    public bool CanOpen(string window) => windows.Contains(window);

    public void Prepare(Role role)
    {
        foreach (var hero in heroIds) role.Join(hero);
        foreach (var hero in role.Company.Heroes) hero.Level = Math.Max(hero.Level, 35);
        role.State<ExpeditionRecord>().MaxDifficulty = UnlockedRoutes;
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        if (window is EXPEDITION_ENTER_WND) ExpeditionManager.Instance.OnGoEnterExpedition(false, 0);
        else if (window is EXPEDITION_PREPARE_WND) PopWindowManager.Instance.open(window, [Route]);
        else if (window is EXPEDITION_LUCKSTARINFO_WND) PopWindowManager.Instance.open(window);
        else if (window is EXPEDITION_VOTE_WND) ExpeditionManager.Instance.send_expedition_query_vote_c2s();
        else host.ChangePlayer(role => SetOut(role, window));
    }

    /// <summary>Opens the windows above the map once the map is visible.</summary>
    public bool Advance(string window, string arguments)
    {
        var (manager, windows) = (ExpeditionManager.Instance, PopWindowManager.Instance);
        if (window is EXPEDITION_ENTERSECTION_WND or EXPEDITION_ENTER_WND || !windows.IsFullyOpen(EXPEDITION_ENTERSECTION_WND) || windows.isOpen(window))
            return windows.IsFullyOpen(window);
        ExpeditionSiteVo Site(int index) => new(new expedition_site((ushort)(manager.GetCurSite() / 100 * 100 + index), 600));
        windows.open(window, window switch
        {
            EXPEDITION_TEAMINFO_WND => [],
            EXPEDITION_MONSTERINFO_WND => [Site(7)],
            EXPEDITION_FINALSHOWINFO_WND => [Site(8)],
            EXPEDITION_FAIL_WND => [new expedition_lose_s2c(9, [new expedition_monster(110035, 0, 1), new expedition_monster(112035, 900, 0), new expedition_monster(112035, 3000, 0)])],
            _ => [Site(CampfireSite)],
        });
        return false;
    }

    static void SetOut(Role role, string window)
    {
        var expeditions = role.Game.Get<Expeditions>();
        (role.State<ExpeditionRecord>().MaxDifficulty, role.Today<ExpeditionRun>().Difficulty) = (UnlockedRoutes, 0);
        expeditions.SetOut(role, new expedition_apply_c2s(Route, [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(8).Select(static hero => hero.Id)]));
        var run = role.Today<ExpeditionRun>();
        run.Site += window is EXPEDITION_RESTINFO_WND or EXPEDITION_RECOVER_WND ? CampfireSite - 1 : 2;
        run.RemainingEnemyHealth = 600;
        foreach (var (i, traveller) in run.Team.Index()) traveller.Hero.LostHealth = traveller.Hero.Health() * (i % 4) / 3;
        expeditions.OnLogin(role);
        role.Send(new expedition_update_cur_site_s2c(run.Site));
        role.Send(new expedition_update_heros_s2c([]));
    }
}
