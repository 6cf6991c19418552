namespace StandIn;

/// <summary>Prepares the list of errands, with one team that is away and one that has returned.</summary>
public sealed class SampleErrands : IWindowSetup
{
    static readonly int[] heroIds = [40301, 50101, 40401, 30201, 30501];

    public bool CanOpen(string window) => window is SALLY_WND or SALLY_INFO_WND or SALLY_RESULT_WND;

    public void Prepare(Role role)
    {
        // Creates a guild, since its members can help with long errands.
        new SampleGuild().Prepare(role);
        foreach (var hero in heroIds) role.Join(hero);
        foreach (var hero in role.Company.Heroes)
        {
            hero.Level = Math.Max(hero.Level, 20);
            hero.Specialities[hero.Proto * 100 + 20] = 2;
        }
        foreach (var level in (int[])[1003, 2002, 2005]) role.Journey.PassCounts.TryAdd(level, 1);
        var errands = role.Game.Get<Errands>();
        errands.CatchUp(role);
        errands.Send(role, 1, role.Company.Heroes[0].Id);
        errands.Send(role, 2, role.Company.Heroes[1].Id);
        role.State<ErrandBoard>().Slots[1].EndTime = role.Game.Now;
        errands.CatchUp(role);
    }

    public void Open(StandInHost host, string window, string arguments) => PopWindowManager.Instance.open(window, window switch
    {
        SALLY_INFO_WND => [SallyManager.Instance.GetAllSallyLevelDatas().Find(static errand => errand.IsOffered)!],
        SALLY_RESULT_WND => [new sally_result_s2c(1, (byte)(arguments == "0" ? 0 : 1), [new rw(ResourceTypeDefine.ALPHA, 80, 0), new rw(ResourceTypeDefine.ESSENCE, 120, 0)], 1500)],
        _ => [],
    });
}
