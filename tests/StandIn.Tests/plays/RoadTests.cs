using System.Diagnostics;
using System.Text.Json.Nodes;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>
/// Runs the real program with a simulated player. Each script in roads/ has one action per line. After each action, a screenshot is saved in
/// artifacts/pictures/road.
/// </summary>
public sealed class RoadTests : IDisposable
{
    /// <summary>The option that runs the program without a window. The frames then run as fast as possible.</summary>
    const string NoWindow = "--headless";

    /// <summary>The maximum duration of a script. Normally, the simulated player gives up much earlier, but a busy machine can be slow.</summary>
    static readonly TimeSpan timeout = TimeSpan.FromMinutes(20);

    readonly string folder = Directory.CreateTempSubdirectory("road").FullName;

    [Fact]
    public void New_player_enters_the_city_and_later_returns_with_one_click()
    {
        Play("new-player");
        Play("return");
        AssertLogIsClean();
    }

    [Fact(Explicit = true)]
    public void The_first_hour_leads_to_level_ten()
    {
        Play("new-player", NoWindow);
        Play("first-hour", NoWindow);
        AssertLogIsClean();
    }

    [Fact(Explicit = true)]
    public void Game_works_with_a_weak_network()
    {
        Play("new-player", NoWindow, "--weak");
        Play("return", NoWindow, "--weak");
    }

    [Fact(Explicit = true)]
    public void Two_players_on_one_machine_share_no_data()
    {
        Play("new-player", NoWindow);
        Play("second-player", NoWindow);
        var accounts = ReadSaved(Account.DocumentOf(""));
        Assert.Equal(2, accounts.Length);
        Assert.All(accounts, static account => Assert.Single(account["Roles"]!.AsArray()));
    }

    [Fact]
    public void Unknown_command_fails_the_run()
    {
        var road = Path.Combine(folder, "odd.road");
        File.WriteAllText(road, "dance");
        var (code, output) = Run(road, NoWindow);
        Assert.NotEqual(0, code);
        Assert.Contains("there is no command \"dance\"", output);
    }

    void Play(string road, params string[] more)
    {
        var hasScreen = Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } || !OperatingSystem.IsLinux();
        string[] show = more.Contains(NoWindow) ? [] : hasScreen ? ["--shot", Path.Combine(SourceTree.Top, "artifacts/pictures/road", road)] : [NoWindow];
        var (code, output) = Run(Path.Combine(SourceTree.Top, "tests/StandIn.Tests/plays/roads", road + ".road"), [.. show, .. more]);
        Assert.True(code == 0, $"{road}: {output}");
    }

    (int Code, string Told) Run(string road, params string[] more)
    {
        var start = new ProcessStartInfo(BuiltContent.Program, ["--data", folder + "/data", "--play", road, .. more])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        };
        using var game = Process.Start(start)!;
        var (output, complained) = (game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync());
        if (!game.WaitForExit(timeout)) game.Kill();
        game.WaitForExit();
        return (game.ExitCode, output.Result + complained.Result);
    }

    /// <summary>Checks that the log has no errors, and no secrets with which a reader could log in as the player.</summary>
    void AssertLogIsClean()
    {
        var log = WrittenLog.Of(folder + "/data");
        var (account, secrets) = (ReadSaved(Account.DocumentOf("")).Single(), ReadSaved(Secrets.Name).Single());
        string[] secret = ["lamplight", Secrets.Digest("lamplight"), $"{account["Uid"]}", $"{account["Session"]}", $"{secrets["LoginPassword"]}"];
        Assert.All(secret, text => Assert.True(text.Length > 0 && !log.Contains(text), "a secret is empty, or the log contains it"));
        Assert.DoesNotContain("[ERROR]", log);
        Assert.DoesNotContain("EXCEPT]", log);
    }

    JsonNode[] ReadSaved(string start)
    {
        using var database = new Database(folder + "/data-server/state", survivesPowerCuts: false);
        return [.. Servers.ReadSaved(database, start).Values.Select(static text => JsonNode.Parse(text)!)];
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
