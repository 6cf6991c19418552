using Client;

namespace StandIn.Tests;

/// <summary>
/// Replaces individual files with versions from another day, as restoring part of a backup would. The player must still be able to log in, and the
/// following days must not cause errors.
/// </summary>
public sealed class PartialRestoreTests : RoleFixture
{
    const int Tower = 402;

    public PartialRestoreTests() => Global.isSessionOpen = false;

    string State => Path.Combine(Servers.Folder, "state");

    [Theory(Explicit = true)]
    [InlineData(true)]
    [InlineData(false)]
    public async Task One_file_from_another_day_does_not_block_the_player(bool isOlder)
    {
        var early = await ReadSaved();
        await StartActivities();
        var late = await ReadSaved();
        var (others, own) = isOlder ? (late, early) : (early, late);
        List<string> held = [];
        string[] different = [.. early.Keys.Union(late.Keys).Where(file => early.GetValueOrDefault(file) != late.GetValueOrDefault(file)).Order()];
        Assert.True(different.Length > 60, $"only {different.Length} files have changed");
        foreach (var file in different)
        {
            Servers.Lines.Clear();
            await Servers.WhileDown(() => Replace(others, file, own.GetValueOrDefault(file)));
            if (await FindProblem() is { } problem) held.Add($"{file}: {problem}");
        }
        Assert.True(held.Count == 0, string.Join('\n', held));
    }

    /// <summary>Starts an activity in most game modes, and sends a new hero on an exploration.</summary>
    async Task StartActivities()
    {
        WithRole(static role =>
        {
            role.Game.ShareTables();
            Lessons.SkipAll(role);
            role[RoleKey.Level] = 30;
            role.Place(role.Town, Tower, 1);
            role.UpgradeTown(10);
            foreach (var level in role.Game.Table<explore_section_proto>()._table) role.Journey.PassCounts[level.Number] = 1;
            for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
                if (ResourceTypeDefine.getTabType(resource) != 0) role.Give(resource, 5000);
        });
        await Player.Ask(null);
        foreach (var trial in WindowSetups.All) WithRole(trial.Prepare);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        await Player.Ask(null);
        WithRole(static role =>
        {
            var level = role.Game.Table<explore_section_proto>().First()!;
            role.Journey.Run = new Run { Level = level.Number, Floor = level.floors[0], Site = new FloorPlan(role.Game, level.floors[0]).Start, Heroes = [role.Join(30501).Id] };
        });
    }

    async Task<string?> FindProblem()
    {
        await Player.LogIn();
        if (!(await Player.Ask(new role_join_game_c2s(Player.RoleId, "device"))).OfType<role_join_game_success_s2c>().Any()) return $"the player cannot join the game: {Failure}";
        if (!(await Player.Ask(new init_module_c2s())).OfType<init_role_finish_s2c>().Any()) return $"the player's data does not load: {Failure}";
        foreach (var hours in (int[])[1, 24])
        {
            Servers.Clock.Ahead += TimeSpan.FromHours(hours);
            await Player.Ask(new hero_lock_c2s(1));
        }
        return Failure;
    }

    string? Failure => Servers.Lines.Find(static line => line.Contains("FAILED", StringComparison.Ordinal) || line.Contains("refused", StringComparison.Ordinal));

    async Task<Dictionary<string, string>> ReadSaved()
    {
        Dictionary<string, string> files = [];
        await Servers.WhileDown(() => files = Directory.GetFiles(State, "*.json", SearchOption.AllDirectories).ToDictionary(file => Path.GetRelativePath(State, file), File.ReadAllText));
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        return files;
    }

    void Replace(Dictionary<string, string> others, string file, string? own)
    {
        Directory.Delete(State, recursive: true);
        foreach (var (name, text) in others) Write(name, name == file ? own : text);
        if (!others.ContainsKey(file)) Write(file, own);
    }

    void Write(string file, string? text)
    {
        if (text is null) return;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(State, file))!);
        File.WriteAllText(Path.Combine(State, file), text);
    }
}
