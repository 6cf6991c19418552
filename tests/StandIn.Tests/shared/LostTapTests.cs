using System.Text.RegularExpressions;
using Client;

namespace StandIn.Tests;

/// <summary>
/// Two players with the same saved game send the same requests. The first player's client keeps running. The second player's client is killed after
/// each click, sometimes together with the servers, and often repeats the click after the restart. In the end, both players must own the same things.
/// Run with "--long"; a failure shows the request.
/// </summary>
public sealed partial class LostTapTests : SweepFixture
{
    const int Requests = 1500, BetweenHours = 60, BetweenRestarts = 15, TeamSize = 4;

    static readonly Type[] fights = [typeof(battle_start_c2s), typeof(battle_result_c2s), typeof(battle_retry_c2s)];

    /// <summary>Files that are not compared, since a login resets or updates them. What the player owns and has done is still compared.</summary>
    static readonly string[] apart = ["News", "Farewell", "RoleRecord", "Bonds", "Honours", "Stool", "GroupInvitations", "Memoirs"];

    readonly SortedDictionary<string, string> different = [];
    Servers others = null!;
    Player steady = null!, unlucky = null!;

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    public async Task Reconnecting_after_each_request_changes_nothing(int seed)
    {
        var dice = new Random(seed);
        steady = await servers.CreateSettledPlayer("Matilda", new SampleGuild(), new SampleLand(), new SampleRoad(), new SamplePost(), new SampleBarge(), new SamplePass(), new SampleMarket());
        await using var second = others = await Servers.Start();
        others.Clock.Stop();
        others.Clock.Ahead += servers.Clock.GetUtcNow() - others.Clock.GetUtcNow();
        // Makes random results depend on the saved game, so that both players get the same results.
        GameRandom.Surprise();
        unlucky = Player.Known(others, steady.Uid);
        unlucky.SkipsNetwork = true;
        await CopyState();

        var forger = new RandomRequests(servers, dice);
        foreach (var message in await steady.Enter(steady.RoleId)) forger.Hear(message);
        Type[] requests = [.. forger.Requests.Except(sessionEnding).Except(fights)];
        base_message? last = null;
        for (var i = 1; i <= Requests; i++)
        {
            if (i % BetweenHours == 0) Pass(TimeSpan.FromMinutes(dice.Next(1, 900)));
            last = i % BetweenHours == 0 ? null : last is not null && dice.Next(3) == 0 ? last : forger.Make(requests[dice.Next(requests.Length)]);
            foreach (var message in await Ask(last, i % BetweenRestarts == 0)) forger.Hear(message);
            // Enters the game again after each pause, since some daily changes are only made when a player enters.
            if (last is null) await steady.Enter(steady.RoleId);
            if (!IsAlike(last)) await CopyState();
        }
        Assert.True(different.Count == 0, string.Join('\n', different.Select(static each => $"{each.Key}: {each.Value}")));
    }

    void Pass(TimeSpan time)
    {
        servers.Clock.Ahead += time;
        others.Clock.Ahead += time;
    }

    async Task CopyState()
    {
        await others.WhileDown(() =>
        {
            Directory.Delete(StateOf(others), recursive: true);
            foreach (var file in Directory.GetFiles(StateOf(servers), "*.json", SearchOption.AllDirectories))
            {
                var copy = Path.Combine(StateOf(others), Path.GetRelativePath(StateOf(servers), file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        });
        await ComeBack();
    }

    async Task ComeBack()
    {
        await unlucky.LogIn();
        await unlucky.Enter(steady.RoleId);
    }

    /// <summary>Sends a request, and also fights the battle if one is offered.</summary>
    async Task<base_message[]> Ask(base_message? request, bool serversEnd)
    {
        var answer = await Both(request, serversEnd);
        if (!answer.OfType<battle_before_info_s2c>().Any()) return answer;
        var team = servers.Host.Server.Run(game => Team(game.Role(steady.RoleId)));
        if ((await Both(new battle_start_c2s(team, 0), serversEnd)).OfType<battle_data_init_s2c>().FirstOrDefault() is not { } battle) return answer;
        return [.. answer, .. await Both(Fighter.Report(battle), serversEnd)];
    }

    async Task<base_message[]> Both(base_message? request, bool serversEnd)
    {
        var answer = await steady.Ask(request);
        await unlucky.Ask(request);
        if (serversEnd) await others.Restart();
        await ComeBack();
        return answer;
    }

    static battle_location[] Team(Role role) =>
    [
        .. role.Company.Heroes.Where(role.CanFight).OrderByDescending(static hero => hero.Level).DistinctBy(static hero => hero.Proto).Take(TeamSize)
            .Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)),
    ];

    bool IsAlike(base_message? request)
    {
        var (one, other) = (All(servers), All(others));
        string[] names = [.. one.Keys.Union(other.Keys).Where(name => one.GetValueOrDefault(name) != other.GetValueOrDefault(name))];
        // The two saved games may contain different counts of used random numbers, since one of the players sends more requests. Such a difference is
        // not reported as an error. The method still returns false, so that both players continue from the same saved game.
        foreach (var name in names.Where(static name => name != SavedName<RandomCounters>.Value))
            different.TryAdd($"{name} after {request?.GetType().Name ?? "some time"}", $"{(request is null ? "" : RandomRequests.Show(request))} without restarts: {Part(one, other, name)}; with restarts: {Part(other, one, name)}");
        return names.Length == 0;
    }

    static string Part(Dictionary<string, string> ones, Dictionary<string, string> others, string name)
    {
        var (one, other) = (ones.GetValueOrDefault(name, ""), others.GetValueOrDefault(name, ""));
        var from = Math.Max(0, one.Zip(other).TakeWhile(static pair => pair.First == pair.Second).Count() - 80);
        return from >= one.Length ? "nothing" : one[from..Math.Min(one.Length, from + 200)];
    }

    /// <summary>
    /// Returns everything to compare: what the player owns and has done, and what features store about the player for more than a day.
    /// </summary>
    Dictionary<string, string> All(Servers of)
    {
        var all = of.Host.Server.Run(game => Numbers(game.Role(steady.RoleId)));
        foreach (var file in Directory.GetFiles(Path.Combine(StateOf(of), "roles", $"{steady.RoleId}"), "*.json"))
            if (Path.GetFileNameWithoutExtension(file) is var name && !name.Contains('.') && !apart.Contains(name)) all[name] = TransientValue().Replace(File.ReadAllText(file), "");
        return all;
    }

    /// <summary>Returns what the player owns and has done. Leaves out the guild's values, which depend on when its members send requests.</summary>
    static Dictionary<string, string> Numbers(Role role)
    {
        var owned = role.CountValuables().Where(static each => !each.Key.StartsWith("guild", StringComparison.Ordinal));
        var done = role.Deeds().Select(static deed => KeyValuePair.Create($"deed {deed.Key}", deed.Value));
        return owned.Concat(done).ToDictionary(static each => each.Key, static each => $"{each.Value}");
    }

    /// <summary>Matches values that depend on when the client last received data from the server. They are ignored in comparisons.</summary>
    [GeneratedRegex("""
        "(left_sec|IsUnseen|Told\w*|IsTold\w*)":([^,{}\[\]]+|\[[^\[\]]*\]),?
        """)]
    private static partial Regex TransientValue();

    static string StateOf(Servers of) => Path.Combine(of.Folder, "state");
}
