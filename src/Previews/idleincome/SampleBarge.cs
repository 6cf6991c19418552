namespace StandIn;

/// <summary>Prepares a barge that has been out for some hours, with a crew of three heroes.</summary>
public sealed class SampleBarge : IWindowSetup
{
    static readonly int[] heroIds = [40501, 50701, 40801, 50401, 30301];

    /// <summary>The boats' landing times, in seconds from now: one boat landed a while ago, one has just landed, and one lands soon.</summary>
    static readonly int[] near = [-34, -4, 26];

    public bool CanOpen(string window) => window is COLLECT_WND or AUTO_BENEFIT_WND or AUTO_BENEFIT_CHANGEMEMBER_WND or AUTO_BENEFIT_FAST_WND;

    public void Prepare(Role role)
    {
        foreach (var level in (int[])[1003, 2005, 3005]) role.Journey.PassCounts.TryAdd(level, 1);
        foreach (var hero in heroIds) role.Join(hero).Level = 30;
        var (barge, house) = (role.Game.Get<BargeCrew>(), role.State<Boathouse>());
        barge.ChangeCrew(role, house, role.Company.Heroes.Where(static hero => heroIds.Take(3).Contains(hero.Proto)).Select(static (hero, i) => KeyValuePair.Create(i + 1, hero.Id)));
        (house.Hour, house.LastCollectionTime) = (house.Hour - 3, house.LastCollectionTime - 3 * Season.Hour);
        barge.CatchUp(role);
        foreach (var (boat, seconds) in house.Boats.Zip(near)) boat.second = role.Game.Now % Season.Hour + seconds;
        (house.LandedBoats, house.DepartureEndTime) = (2, 0);
    }
}
