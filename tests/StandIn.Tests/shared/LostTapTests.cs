using System.Text.RegularExpressions;
using Client;

namespace StandIn.Tests;

/// <summary>
/// Two players with the same saved game send the same requests. The first player's client keeps running. The second player's client is killed after
/// each click, sometimes together with the servers, and often repeats the click after the restart. In the end, both players must own the same things.
/// Only runs with "--long". If the test fails, the message contains the request that caused the difference.
/// </summary>
public sealed partial class LostTapTests : SweepFixture
{
    const int Requests = 1500, RequestsPerClockJump = 60, RequestsPerRestart = 15, TeamSize = 4;

    static readonly Type[] fights = [typeof(battle_start_c2s), typeof(battle_result_c2s), typeof(battle_retry_c2s)];

    /// <summary>Documents that are not compared, since a login resets or updates them. What the player owns and has done is still compared.</summary>
    static readonly string[] excludedDocuments = ["News", "Farewell", "RoleRecord", "Bonds", "Honours", "Stool", "GroupInvitations", "Memoirs"];

    readonly SortedDictionary<string, string> differences = [];
    Servers otherServers = null!;
    Player steadyPlayer = null!, unluckyPlayer = null!;

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    public async Task Reconnecting_after_each_request_changes_nothing(int seed)
    {
        var dice = new Random(seed);
        steadyPlayer = await servers.CreateSettledPlayer("Matilda", new SampleGuild(), new SampleLand(), new SampleRoad(), new SamplePost(), new SampleBarge(), new SamplePass(), new SampleMarket());
        await using var second = otherServers = await Servers.Start();
        otherServers.Clock.Stop();
        otherServers.Clock.Ahead += servers.Clock.GetUtcNow() - otherServers.Clock.GetUtcNow();
        // Turns off the fixed seed of the tests. The random results then depend on the saved game, so both players get the same results.
        GameRandom.UseRandomSeed();
        unluckyPlayer = Player.FromUid(otherServers, steadyPlayer.Uid);
        unluckyPlayer.SkipsNetwork = true;
        await CopyState();

        var forger = new RandomRequests(servers, dice);
        foreach (var message in await steadyPlayer.Enter(steadyPlayer.RoleId)) forger.LearnFrom(message);
        Type[] requests = [.. forger.Requests.Except(sessionEndingRequests).Except(fights)];
        base_message? last = null;
        for (var i = 1; i <= Requests; i++)
        {
            if (i % RequestsPerClockJump == 0) AdvanceClocks(TimeSpan.FromMinutes(dice.Next(1, 900)));
            last = i % RequestsPerClockJump == 0 ? null : last is not null && dice.Next(3) == 0 ? last : forger.Make(requests[dice.Next(requests.Length)]);
            foreach (var message in await Ask(last, i % RequestsPerRestart == 0)) forger.LearnFrom(message);
            // Enters the game again after each pause, since some daily changes are only made when a player enters.
            if (last is null) await steadyPlayer.Enter(steadyPlayer.RoleId);
            if (!HasSameState(last)) await CopyState();
        }
        Assert.True(differences.Count == 0, string.Join('\n', differences.Select(static each => $"{each.Key}: {each.Value}")));
    }

    void AdvanceClocks(TimeSpan time)
    {
        servers.Clock.Ahead += time;
        otherServers.Clock.Ahead += time;
    }

    async Task CopyState()
    {
        await otherServers.WhileDown(() =>
        {
            foreach (var file in Directory.GetFiles(otherServers.StateFolder)) File.Delete(file);
            foreach (var file in Directory.GetFiles(servers.StateFolder)) File.Copy(file, Path.Combine(otherServers.StateFolder, Path.GetFileName(file)));
        });
        await LogInAgain();
    }

    async Task LogInAgain()
    {
        await unluckyPlayer.LogIn();
        await unluckyPlayer.Enter(steadyPlayer.RoleId);
    }

    /// <summary>Sends a request, and also fights the battle if one is offered.</summary>
    async Task<base_message[]> Ask(base_message? request, bool serversEnd)
    {
        var answer = await AskBoth(request, serversEnd);
        if (!answer.OfType<battle_before_info_s2c>().Any()) return answer;
        var team = servers.Host.Server.Run(game => Team(game.Role(steadyPlayer.RoleId)));
        if ((await AskBoth(new battle_start_c2s(team, 0), serversEnd)).OfType<battle_data_init_s2c>().FirstOrDefault() is not { } battle) return answer;
        return [.. answer, .. await AskBoth(Fighter.Report(battle), serversEnd)];
    }

    async Task<base_message[]> AskBoth(base_message? request, bool serversEnd)
    {
        var answer = await steadyPlayer.Ask(request);
        await unluckyPlayer.Ask(request);
        if (serversEnd) await otherServers.Restart();
        await LogInAgain();
        return answer;
    }

    static battle_location[] Team(Role role) =>
    [
        .. role.Company.Heroes.Where(role.CanFight).OrderByDescending(static hero => hero.Level).DistinctBy(static hero => hero.Proto).Take(TeamSize)
            .Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)),
    ];

    bool HasSameState(base_message? request)
    {
        var (one, other) = (All(servers), All(otherServers));
        string[] names = [.. one.Keys.Union(other.Keys).Where(name => one.GetValueOrDefault(name) != other.GetValueOrDefault(name))];
        // The two saved games may differ in how many random numbers were used, since one of the players sends more requests. This difference is not
        // reported as an error. The method still returns false, so that the caller copies one saved game to the other player.
        foreach (var name in names.Where(static name => name != SavedName<RandomCounters>.Value))
            differences.TryAdd($"{name} after {request?.GetType().Name ?? "some time"}", $"{(request is null ? "" : RandomRequests.Describe(request))} without restarts: {Excerpt(one, other, name)}; with restarts: {Excerpt(other, one, name)}");
        return names.Length == 0;
    }

    static string Excerpt(Dictionary<string, string> ones, Dictionary<string, string> others, string name)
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
        var all = of.Host.Server.Run(game => ReadValues(game.Role(steadyPlayer.RoleId)));
        foreach (var (path, text) in of.ReadSaved($"roles/{steadyPlayer.RoleId}/"))
            if (Path.GetFileName(path) is var name && !name.Contains('.') && !excludedDocuments.Contains(name)) all[name] = TransientValue().Replace(text, "");
        return all;
    }

    /// <summary>Returns what the player owns and has done. Leaves out the guild's values, which depend on when its members send requests.</summary>
    static Dictionary<string, string> ReadValues(Role role)
    {
        var owned = role.CountValuables().Where(static each => !each.Key.StartsWith("guild", StringComparison.Ordinal));
        var done = role.ActionCounts().Select(static action => KeyValuePair.Create($"deed {action.Key}", action.Value));
        return owned.Concat(done).ToDictionary(static each => each.Key, static each => $"{each.Value}");
    }

    /// <summary>Matches values that depend on when the client last received data from the server. They are ignored in comparisons.</summary>
    [GeneratedRegex("""
        "(left_sec|IsUnseen|Told\w*|IsTold\w*)":([^,{}\[\]]+|\[[^\[\]]*\]),?
        """)]
    private static partial Regex TransientValue();
}
