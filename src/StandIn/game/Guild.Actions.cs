namespace StandIn;

/// <summary>Types of guild achievements, as in <see cref="guild_achieve_proto"/>.</summary>
public enum GuildAction { Members = 1, Gifts = 2, Plots = 3, Helps = 4, Level = 5, Hunts = 6, Raids = 7 }

/// <summary>A guild's progress by type of achievement, and the time when it reached each achievement.</summary>
public sealed class GuildFame
{
    public SortedDictionary<int, int> Counts = [];
    [JsonPropertyName("Reached")] public SortedDictionary<int, int> AchievementTimes = [];
}

public sealed partial class Guild
{
    /// <summary>Adds to the guild's progress. New achievements give experience and unlock parts of emblems.</summary>
    public void Report(GuildAction action, int count = 1) => Reach(action, State<GuildFame>().Counts.GetValueOrDefault((int)action) + count);

    public void Reach(GuildAction action, int value)
    {
        var progress = State<GuildFame>();
        progress.Counts[(int)action] = Math.Max(value, progress.Counts.GetValueOrDefault((int)action));
        foreach (var row in game.Table<guild_achieve_proto>()._table.Where(row => row.type == (int)action && row.value <= value && !progress.AchievementTimes.ContainsKey(row.Number)).ToArray())
        {
            // This achievement may already be recorded: AddExperience can raise the guild's level, which calls this method again.
            if (!progress.AchievementTimes.TryAdd(row.Number, game.Now)) continue;
            this[GuildDefine.GUILD_ACHIEVE] += row.achievepoint;
            AddExperience(row.exp);
        }
    }

    public g_achieve[] Achievements()
    {
        const byte reached = 2;
        var progress = State<GuildFame>();
        return
        [
            .. game.Table<guild_achieve_proto>()._table
                .Select(row => progress.AchievementTimes.TryGetValue(row.Number, out var time)
                    ? (Order: -1.0 - time, Achievement: new g_achieve(row.Number, time, reached))
                    : (Order: 1 - Part(row), Achievement: new g_achieve(row.Number, Count(row), 0)))
                .OrderBy(static each => each.Order).Select(static each => each.Achievement),
        ];

        int Count(guild_achieve_protoItem row) => Math.Min(row.value, progress.Counts.GetValueOrDefault(row.type));
        double Part(guild_achieve_protoItem row) => Count(row) / (double)row.value;
    }

    public (int[] Grounds, int[] Signs) EmblemParts()
    {
        var (first, progress) = (game.Table<guild_symbol_proto>().First()!, State<GuildFame>());
        guild_achieve_protoItem[] rows = [.. game.Table<guild_achieve_proto>()._table.Where(row => progress.AchievementTimes.ContainsKey(row.Number))];
        return ([.. first.bgicon.Union(rows.Select(static row => row.bgindex)).Where(static part => part > 0)],
            [.. first.icon.Union(rows.Select(static row => row.iconindex)).Where(static part => part > 0)]);
    }
}
