namespace StandIn;

/// <summary>Wounds the heroes of <see cref="SampleLogin"/> and opens the windows of the infirmary.</summary>
public sealed class SampleInfirmary : IWindowSetup
{
    static readonly int[] company = [40301, 50101, 40401, 30201, 30501];

    public bool CanOpen(string window) => window is TREAT_WND or CUREROOM_WND or QUICKCURE_WND;

    /// <summary>Gives the heroes different wounds and health, and puts one of them into a bed.</summary>
    public void Prepare(Role role)
    {
        foreach (var hero in company) role.Join(hero);
        foreach (var (i, hero) in role.Company.Heroes.AsEnumerable().Reverse().Index())
        {
            hero.Level = Math.Max(1, 40 - 3 * i);
            hero.LostHealth = HeroCondition.MaxHealth(role, hero) * Math.Min(i + 2, 9) / 10;
            for (byte wound = 1; wound <= 5 - i; wound++) hero.Wounds[wound] = (byte)(1 + wound % 3);
        }
        var state = role.State<InfirmaryState>();
        state.Beds.Add(new Bed { Hero = role.Company.Heroes[0].Id, StartTime = role.Game.Now, EndTime = role.Game.Now + 4000 });
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        var infirmary = TreatManager.Instance;
        Action cure = () => infirmary.send_cure_all_c2s(infirmary.getTreatRoomId());
        if (window == TREAT_WND) infirmary.OpenTreatWnd();
        else if (window == CUREROOM_WND) PopWindowManager.Instance.open(window, [infirmary.getTreatRoomId()]);
        else PopWindowManager.Instance.open(window, [infirmary.getAllNeedTreatHero(), cure]);
    }
}
