namespace Shared;

/// <summary>
/// A plunder war between two guilds, as stored in an entry of the guild's log. The entry's first argument is the other guild's name.
/// </summary>
/// <param name="Start">The time at which the war started. The log entries of raids contain the same time, which links them to their war.</param>
public sealed record PlunderWar(PlunderSide Enemy, PlunderSide Own, int Start)
{
    public string[] ToLogArguments() => [.. Enemy.ToLogArguments(), .. Own.ToLogArguments(), $"{Start}"];

    /// <summary>Reads a plunder war from a log entry. Returns null if the entry is not about a war.</summary>
    public static PlunderWar? Of(g_log log) =>
        (GuildLogType)log.type is GuildLogType.StartedWar or GuildLogType.WonWar or GuildLogType.LostWar or GuildLogType.TiedWar && log.args.Length == 2 * PlunderSide.ArgumentCount + 1
            ? new PlunderWar(PlunderSide.Of(log.args[..PlunderSide.ArgumentCount]), PlunderSide.Of(log.args[PlunderSide.ArgumentCount..^1]), (int)Number(log.args[^1])) : null;

    internal static long Number(string word) => long.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

/// <summary>One of the two guilds in a plunder war, with its results.</summary>
/// <param name="Values">Five numbers: the raids won, the raids lost, the materials won, the guild's prosperity, and the number of its plots.</param>
public sealed record PlunderSide(string Name, string Code, long Symbol, string Server, int[] Values)
{
    public const int Rows = 5;
    internal const int ArgumentCount = 4 + Rows;

    internal string[] ToLogArguments() => [Name, Code, $"{Symbol}", Server, .. Values.Select(static value => $"{value}")];

    internal static PlunderSide Of(string[] words) =>
        new(words[0], words[1], PlunderWar.Number(words[2]), words[3], [.. words[4..].Select(static word => (int)PlunderWar.Number(word))]);
}

/// <summary>
/// A raid in a plunder war, as an entry of the guild's log. The log shows a text with the names of both players, which are the entry's first two
/// arguments.
/// </summary>
/// <param name="War">The start time of the war.</param>
public sealed record PlunderRaid(display_role Own, display_role Enemy, int War)
{
    /// <summary>The maximum number of raids per player in a war.</summary>
    public const int Max = 3;

    const int ArgumentCount = 3 + 2 * 4;

    public string[] ToLogArguments() => [Own.rolename, Enemy.rolename, $"{War}", .. Numbers(Own), .. Numbers(Enemy)];

    /// <summary>Reads a raid from a log entry. Returns null if the entry is not about a raid.</summary>
    public static PlunderRaid? Of(g_log log) => (GuildLogType)log.type >= GuildLogType.WonRaid && log.args is { Length: ArgumentCount } words
        ? new PlunderRaid(Role(words[0], words[3..7]), Role(words[1], words[7..]), (int)PlunderWar.Number(words[2])) : null;

    static string[] Numbers(display_role role) => [$"{role.roleid}", $"{role.rolelevel}", $"{role.icon}", $"{role.frame}"];

    static display_role Role(string name, string[] numbers) =>
        new(PlunderWar.Number(numbers[0]), name, (int)PlunderWar.Number(numbers[1]), (int)PlunderWar.Number(numbers[2]), (int)PlunderWar.Number(numbers[3]), 0);
}
