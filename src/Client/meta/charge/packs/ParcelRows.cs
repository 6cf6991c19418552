/*
 * Turns parcels.json into table rows when the rules are applied. Entries under "weeks" become
 * time_restrict_gift_proto rows and those under "gifts" become trigger_gift_proto rows. Both go
 * through Products.Add, which also writes the matching recharge_proto row for each edition.
 */
using System.Text.Json;

namespace Client;

/// <summary>The packs that are there for a week and the gifts after something has happened, from parcels.json.</summary>
[NotForScripts]
public sealed class ParcelRows : IRowRule
{
    const int ForAWhile = 6, Hour = 60 * 60;

    public string File => "parcels.json";

    public void Make(JsonElement file, RuledRows rows)
    {
        foreach (var pack in file.GetProperty("weeks").EnumerateObject())
        {
            // The property's name is the charge ID, so a name that is not a whole number throws.
            var (id, about) = (int.Parse(pack.Name), pack.Value);
            var icon = about.GetProperty("icon").GetString()!;
            // Only the presence of "daily" counts, not its value. It gives limit type 1, which
            // GiftPack reads as a limit per day.
            Products.Add(rows, id, ForAWhile, about.GetProperty("price").GetInt32(), $"PARCEL_{id}_NAME", icon, "time_restrict_gift_proto",
                new { chargeid = id, rewards = about.GetProperty("things"), limittype = about.TryGetProperty("daily", out _) ? 1 : 0, limittime = about.GetProperty("most").GetInt32(), icon });
        }
        foreach (var gift in file.GetProperty("gifts").EnumerateObject())
        {
            var (id, about) = (int.Parse(gift.Name), gift.Value);
            // Each thing is a pair of item and count, split below into parallel lists: [[101, 2],
            // [205, 1]] gives rewards 101, 205 and counts 2, 1.
            int[][] things = [.. about.GetProperty("things").EnumerateArray().Select(static thing => thing.EnumerateArray().Select(static number => number.GetInt32()).ToArray())];
            Products.Add(rows, id, ForAWhile, about.GetProperty("price").GetInt32(), $"PARCEL_{id}_NAME", "thing_gift_tomato", "trigger_gift_proto", new
            {
                chargeid = id, rewards = things.Select(static thing => thing[0]), rewards_count = things.Select(static thing => thing[1]), title = $"PARCEL_{id}_NAME",
                btnicon = about.GetProperty("icon").GetString(), icon = about.GetProperty("scene").GetString(),
                deslist = Enumerable.Range(1, 3).Select(line => $"PARCEL_{id}_LINE_{line}"), lefttime = about.GetProperty("hours").GetInt32() * Hour,
            });
        }
    }
}
