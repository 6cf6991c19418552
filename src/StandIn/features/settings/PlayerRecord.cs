namespace StandIn;

/// <summary>Sends the server's time and the player's attributes to the client.</summary>
public sealed class PlayerRecord(Game game) : IFeature
{
    static readonly Dictionary<uint, long> start = new()
    {
        [RoleKey.Level] = 1, [RoleKey.NextLevelExperience] = 15, [RoleKey.Gold] = 500, [RoleKey.Stamina] = 100, [RoleKey.Power] = 300, [RoleKey.Frame] = Role.DefaultFrame,
    };

    public int Order => 0;

    public void OnLogin(Role role)
    {
        var record = role.State<RoleRecord>();
        foreach (var (key, value) in start) record.Numbers.TryAdd(key, value);
        record.Numbers.TryAdd(RoleKey.Icon, role.DefaultPortrait);
        record.Numbers[RoleKey.HeroCapacity] = role.HeroCapacity;
        SendClock(role);
        role.Send(new init_role_info_s2c(role.Attributes()));
        role.Send(new role_attr_init_s2c((byte)(record.HasChangedName ? 1 : 0), (int)role.Id, record.LoginDays, role.DaysSinceCreation));
    }

    public void NewDay(Role role)
    {
        var (record, today) = (role.State<RoleRecord>(), game.Date);
        record.LoginDays++;
        record.SentUtcOffset = game.Zone;
        role.Send(new server_day_change_s2c(game.Now, ClientTimeZone, ISOWeek.GetYear(today), (byte)ISOWeek.GetWeekOfYear(today)));
        role.Send(new role_login_days_update_s2c(record.LoginDays));
        role.Send(new role_update_days_after_create_s2c(role.DaysSinceCreation));
    }

    /// <summary>Sends the server's time again if the time zone has changed, because of daylight saving time or because the player travels.</summary>
    public void CatchUp(Role role)
    {
        if (role.State<RoleRecord>().SentUtcOffset != game.Zone && role.State<RoleRecord>().HasPlayed) SendClock(role);
    }

    void SendClock(Role role)
    {
        var today = game.Date;
        role.State<RoleRecord>().SentUtcOffset = game.Zone;
        role.Send(new server_day_init_s2c(game.Now, ClientTimeZone, ISOWeek.GetYear(today), (byte)ISOWeek.GetWeekOfYear(today)));
    }

    /// <summary>The time zone as clients expect it: in hours, or in minutes if it is not a whole number of hours.</summary>
    short ClientTimeZone => (short)(game.Zone % 60 == 0 ? game.Zone / 60 : game.Zone);
}
