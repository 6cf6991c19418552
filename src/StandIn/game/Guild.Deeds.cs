namespace StandIn;

/// <summary>What guilds are praised for: the types of <see cref="guild_achieve_proto"/>.</summary>
public enum GuildDeed { Members = 1, Gifts = 2, Plots = 3, Helps = 4, Level = 5, Hunts = 6, Raids = 7 }

/// <summary>How far a guild has come, and when it reached what.</summary>
public sealed class GuildFame
{
    public SortedDictionary<int, int> Counts = [];
    public SortedDictionary<int, int> Reached = [];
}

public sealed partial class Guild
{
    /// <summary>The guild has done something that it is praised for. What that reaches brings experience and opens parts of emblems.</summary>
    public void Did(GuildDeed deed, int count = 1) => Reach(deed, State<GuildFame>().Counts.GetValueOrDefault((int)deed) + count);

    /// <summary>The same for what stands at a number now. It counts how far it has ever been.</summary>
    public void Reach(GuildDeed deed, int value)
    {
        var fame = State<GuildFame>();
        fame.Counts[(int)deed] = Math.Max(value, fame.Counts.GetValueOrDefault((int)deed));
        foreach (var row in game.Table<guild_achieve_proto>()._table.Where(row => row.type == (int)deed && row.value <= value && !fame.Reached.ContainsKey(row.Number)).ToArray())
        {
            // The experience of one can bring others of them.
            if (!fame.Reached.TryAdd(row.Number, game.Now)) continue;
            this[GuildDefine.GUILD_ACHIEVE] += row.achievepoint;
            Grow(row.exp);
        }
    }

    /// <summary>The last one reached comes first, then what is nearest.</summary>
    public g_achieve[] Deeds()
    {
        const byte reached = 2;
        var fame = State<GuildFame>();
        return
        [
            .. game.Table<guild_achieve_proto>()._table
                .Select(row => fame.Reached.TryGetValue(row.Number, out var time)
                    ? (Order: -1.0 - time, Deed: new g_achieve(row.Number, time, reached))
                    : (Order: 1 - Part(row), Deed: new g_achieve(row.Number, Count(row), 0)))
                .OrderBy(static each => each.Order).Select(static each => each.Deed),
        ];

        int Count(guild_achieve_protoItem row) => Math.Min(row.value, fame.Counts.GetValueOrDefault(row.type));
        double Part(guild_achieve_protoItem row) => Count(row) / (double)row.value;
    }

    /// <summary>Grounds and signs that the guild may use.</summary>
    public (int[] Grounds, int[] Signs) EmblemParts()
    {
        var (first, fame) = (game.Table<guild_symbol_proto>().First()!, State<GuildFame>());
        guild_achieve_protoItem[] rows = [.. game.Table<guild_achieve_proto>()._table.Where(row => fame.Reached.ContainsKey(row.Number))];
        return ([.. first.bgicon.Union(rows.Select(static row => row.bgindex)).Where(static part => part > 0)],
            [.. first.icon.Union(rows.Select(static row => row.iconindex)).Where(static part => part > 0)]);
    }
}
