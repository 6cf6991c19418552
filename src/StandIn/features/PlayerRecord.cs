using System.Globalization;

namespace StandIn;

/// <summary>The clock and the player's own record.</summary>
public sealed class PlayerRecord(Game game) : IFeature
{
    /// <summary>What a new player owns.</summary>
    static readonly Dictionary<uint, long> start = new()
    {
        [RoleKey.Level] = 1, [RoleKey.NextLevelExperience] = 100, [RoleKey.Gold] = 500, [RoleKey.Stamina] = 100,
    };

    public int Order => 0;

    public void Greet(Role role)
    {
        var record = role.State<RoleRecord>();
        foreach (var (key, value) in start) record.Numbers.TryAdd(key, value);
        role.Send(Today());
        role.Send(new init_role_info_s2c(role.Attributes()));
        var days = game.Today - Game.DayOf(record.Created) + 1;
        role.Send(new role_attr_init_s2c(0, (int)role.Id, CountLogin(record), days));
    }

    server_day_init_s2c Today()
    {
        var date = DateTimeOffset.FromUnixTimeSeconds(game.Now).UtcDateTime;
        return new server_day_init_s2c(game.Now, 0, ISOWeek.GetYear(date), (byte)ISOWeek.GetWeekOfYear(date));
    }

    int CountLogin(RoleRecord record)
    {
        if (record.LastDay == game.Today) return record.LoginDays;
        record.LastDay = game.Today;
        return ++record.LoginDays;
    }
}
