using System.Text.Json;

namespace Shared;

/// <summary>Generates the check-in reward of each day from calendar.json. Every month has the same rewards.</summary>
[NotForScripts]
public sealed class CalendarRows : IRowGenerator
{
    public string File => "calendar.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var (years, days) = (file.GetProperty("years"), file.GetProperty("days"));
        var end = new DateTime(years[1].GetInt32() + 1, 1, 1);
        for (var date = new DateTime(years[0].GetInt32(), 1, 1); date < end; date = date.AddDays(1))
        {
            var reward = days[date.Day - 1];
            rows.Add("month_sign_proto", date.ToString("yyyyMMdd", CultureInfo.InvariantCulture), new { reward_item = reward[0], reward_count = reward[1] });
        }
    }
}
