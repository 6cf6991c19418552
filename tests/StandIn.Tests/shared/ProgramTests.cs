using System.Diagnostics;
using System.Net.Sockets;
using Client;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>The program itself, as "./run" starts it.</summary>
public sealed class ProgramTests : IDisposable
{
    /// <summary>Far more than anything here takes, since the machine may be busy.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(2);

    readonly string folder = Directory.CreateTempSubdirectory("program").FullName;

    string ServerFolder => folder + "/data-server";

    [Fact]
    public void A_client_brings_its_servers_gets_its_content_from_them_and_takes_them_along_when_it_is_killed()
    {
        using (var client = Start("--headless", "--data", folder + "/data"))
        {
            var port = WaitForPort();
            Assert.True(SpinWait.SpinUntil(() => File.Exists(folder + "/data/Data/data/tables.bundle"), patience), "no content came");
            client.Kill();
            client.WaitForExit();
            Assert.True(SpinWait.SpinUntil(() => !IsOpen(port), patience), "the servers are still there");
        }
        var log = WrittenLog.Of(folder + "/data");
        Assert.DoesNotContain("[ERROR]", log);
        Assert.DoesNotContain("[EXCEPT]", log);

        // Nothing is left that would keep the next client from starting.
        using var next = Start("--headless", "--frames", "10", "--data", folder + "/data");
        Assert.True(next.WaitForExit(patience));
        Assert.Equal(0, next.ExitCode);
    }

    [Fact]
    public void A_script_runs_in_the_city_without_a_window()
    {
        using var game = Start("--headless", "--frames", "1", "--data", folder + "/data", "--open", "city print('home')");
        Assert.Equal("home", game.StandardOutput.ReadToEnd().Trim());
        game.WaitForExit();
        Assert.Equal(0, game.ExitCode);
    }

    [Fact]
    public void Two_games_do_not_share_a_folder()
    {
        using var first = Start("--headless", "--data", folder + "/data");
        WaitForPort();
        using var second = Start("--headless", "--data", folder + "/data", "--language", "en");
        Assert.Contains("The game is already running", second.StandardError.ReadToEnd());
        second.WaitForExit();
        Assert.Equal((1, false), (second.ExitCode, first.HasExited));
        first.Kill();
        first.WaitForExit();
    }

    /// <summary>Nothing is loaded yet, and a player knows no options.</summary>
    [Theory]
    [InlineData("en", "The game cannot write to its own folder:\n{0}\n")]
    [InlineData("de", "Das Spiel kann nicht in seinen eigenen Ordner schreiben:\n{0}\n")]
    public void A_folder_that_cannot_be_written_to_is_named_in_the_players_language(string language, string reason)
    {
        // Nobody can make a folder in a file, not even who may do everything.
        var closed = folder + "/file/data";
        File.WriteAllText(folder + "/file", "");
        using var game = Start("--headless", "--data", closed, "--language", language);
        Assert.Contains(string.Format(reason, closed), game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }

    [Fact]
    public void Servers_that_fail_come_back_where_they_were()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The servers' process is found by Linux's means.");
        using var client = Start("--headless", "--data", folder + "/data");
        var port = WaitForPort();
        // Only then does it watch over them.
        Assert.True(SpinWait.SpinUntil(() => Directory.Exists(folder + "/data/log"), patience), "the client does not begin");
        var servers = int.Parse(File.ReadAllText($"/proc/{client.Id}/task/{client.Id}/children").Split(' ')[0]);
        Process.GetProcessById(servers).Kill();
        // At first something keeps them from starting again: another process has their folder.
        FileStream? obstacle = null;
        Assert.True(SpinWait.SpinUntil(() => (obstacle = TryToTake(ServerFolder + "/lock")) is not null, patience));
        for (var line = ""; !line.Contains($"cannot start in {ServerFolder}", StringComparison.Ordinal);)
            line = client.StandardError.ReadLine() ?? throw new InvalidOperationException("the client has ended");
        Assert.False(IsOpen(port));
        obstacle!.Dispose();
        Assert.True(SpinWait.SpinUntil(() => IsOpen(port), patience), "the servers did not come back");
        client.Kill();
        client.WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => !IsOpen(port), patience), "the servers are still there");
    }

    /// <summary>What ends them may also keep the system from starting anything: there is no memory, or the game's folder is just being replaced.</summary>
    [Fact]
    public void The_game_goes_on_while_nothing_can_be_started()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The servers' process is found by Linux's means.");
        var program = CopyGame();
        using var client = Launch(program, "", "--headless", "--data", folder + "/data");
        var port = WaitForPort();
        Assert.True(SpinWait.SpinUntil(() => Directory.Exists(folder + "/data/log"), patience), "the client does not begin");
        var servers = int.Parse(File.ReadAllText($"/proc/{client.Id}/task/{client.Id}/children").Split(' ')[0]);
        File.Move(program, program + ".away");
        Process.GetProcessById(servers).Kill();
        Assert.False(client.WaitForExit(TimeSpan.FromSeconds(5)));
        File.Move(program + ".away", program);
        Assert.True(SpinWait.SpinUntil(() => IsOpen(port), patience), "the servers did not come back");
        client.Kill();
        client.WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => !IsOpen(port), patience), "the servers are still there");
    }

    /// <summary>A virus scanner has taken it away. Without a word the game would not start, or stop on the loading screen.</summary>
    [Theory]
    [InlineData("KeraLua.dll", "de", "Ein Teil des Spiels")]
    [InlineData("Client.dll", "de", "Part of the game")]
    public void A_part_that_is_missing_is_named(string part, string language, string reason)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Links stand in for a copy of the game.");
        var program = CopyGame();
        File.Delete(Path.Combine(Path.GetDirectoryName(program)!, part));
        Publish(program);
        // Without a path it finds no box of the desktop, which would stay behind.
        using var game = Launch("/bin/sh", "", "-c", $"PATH= LANG={language} exec '{program}' --headless --frames 1 --data '{folder}/data'");
        var told = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
        Assert.StartsWith(reason, told);
        Assert.Contains(part, told);
    }

    /// <summary>With "sudo" a Mac leaves the player his own folder. What the superuser wrote there was closed to him: he had no account any more, and could keep none.</summary>
    [Fact]
    public void What_the_superuser_writes_for_a_player_stays_the_players()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess, "Only the superuser can try.");
        var program = CopyGame();
        Publish(program);
        // As earlier games left it.
        var closed = Path.Combine(Directory.CreateDirectory(folder + "/data").FullName, "preferences.json");
        File.WriteAllText(closed, "{}");
        using var game = Launch("/bin/sh", "", "-c",
            $"chown -R 4321:4321 '{folder}' && chown 0:0 '{closed}' && chmod 600 '{closed}' && '{program}' --headless --frames 10 --data '{folder}/data' >&2; find '{folder}' -user 0");
        Assert.Equal(closed + ".broken", game.StandardOutput.ReadToEnd().Trim());
        Assert.True(File.Exists(closed));
    }

    /// <summary>It takes itself for a game that was published for players.</summary>
    static void Publish(string program)
    {
        var settings = Path.ChangeExtension(program, null) + ".runtimeconfig.json";
        File.WriteAllText(settings, File.ReadAllText(settings).Replace("\"configProperties\": {", "\"configProperties\": { \"Tinholm.IsForPlayers\": true,", StringComparison.Ordinal));
    }

    /// <summary>The game in a folder of its own, where something may happen to it. It looks for all else where its own files lie.</summary>
    string CopyGame()
    {
        var (home, own) = (Path.GetDirectoryName(BuiltContent.Program)!, Path.GetFileNameWithoutExtension(BuiltContent.Program));
        Directory.CreateDirectory(folder + "/game");
        foreach (var entry in Directory.GetFileSystemEntries(home))
        {
            var copy = $"{folder}/game/{Path.GetFileName(entry)}";
            if (Path.GetFileName(entry).StartsWith(own, StringComparison.Ordinal)) File.Copy(entry, copy);
            else File.CreateSymbolicLink(copy, entry);
        }
        return $"{folder}/game/{Path.GetFileName(BuiltContent.Program)}";
    }

    [Fact]
    public void Alone_they_say_where_they_are_and_stay()
    {
        using var servers = Start("--standin", ServerFolder);
        var line = servers.StandardOutput.ReadLine();
        var port = WaitForPort();
        Assert.Matches($@"^web=http://127\.0\.0\.1:{port} push=127\.0\.0\.1:\d+$", line);
        servers.StandardInput.Close();
        Assert.False(servers.WaitForExit(TimeSpan.FromSeconds(1)));

        using var second = Start("--standin", ServerFolder);
        Assert.Contains(ServerFolder, second.StandardError.ReadToEnd());
        second.WaitForExit();
        Assert.Equal(1, second.ExitCode);
        servers.Kill();
    }

    /// <summary>A program that mends disks leaves a file there, and a disk that was taken off a link that leads nowhere: what lies behind that may come back.</summary>
    [Theory]
    [InlineData("", false, StandInProcess.FirstWord)]
    [InlineData("/state", false, StandInProcess.FirstWord)]
    [InlineData("", true, StandInProcess.FaultWord + AppConfig.VERSION_MSG_DISK_AWAY)]
    [InlineData("/state", true, StandInProcess.FaultWord + AppConfig.VERSION_MSG_DISK_AWAY)]
    public void What_stands_in_place_of_their_folder_gives_way_or_is_named(string place, bool isLink, string answer)
    {
        Assert.SkipWhen(isLink && OperatingSystem.IsWindows(), "Windows lets hardly anybody make links.");
        if (place.Length > 0) Directory.CreateDirectory(ServerFolder);
        if (isLink) File.CreateSymbolicLink(ServerFolder + place, folder + "/taken away");
        else File.WriteAllText(ServerFolder + place, "");
        using var servers = Start("--standin", ServerFolder, "--attached");
        Assert.StartsWith(answer, servers.StandardOutput.ReadLine());
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(patience));
    }

    /// <summary>As after a copy from a disc. The superuser could write all the same, so the mark itself is looked at.</summary>
    [Fact]
    public void What_nobody_may_change_can_be_written_again()
    {
        var file = new FileInfo(Path.Combine(Directory.CreateDirectory(ServerFolder).FullName, StandInProcess.ConfigurationFile));
        File.WriteAllText(file.FullName, "");
        file.IsReadOnly = true;
        using var servers = Start("--standin", ServerFolder, "--attached");
        Assert.StartsWith(StandInProcess.FirstWord, servers.StandardOutput.ReadLine());
        file.Refresh();
        Assert.False(file.IsReadOnly);
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(patience));
    }

    [Fact]
    public void A_system_that_lets_them_open_few_files_is_named()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no such limit.");
        using var servers = Launch("/bin/sh", "", "-c", $"ulimit -n 120; exec '{BuiltContent.Program}' --standin '{ServerFolder}' --attached");
        Assert.StartsWith("Too many open files", servers.StandardOutput.ReadLine());
    }

    /// <summary>A menu or a file manager starts the game in any folder, even in that of the whole disk.</summary>
    [Fact]
    public void They_heed_nothing_in_the_folder_where_the_game_was_started()
    {
        File.WriteAllText(folder + "/appsettings.json", "settings of something else");
        using var servers = StartIn(folder, "--standin", ServerFolder);
        Assert.StartsWith("web=", servers.StandardOutput.ReadLine());
        servers.Kill();
    }

    /// <summary>A terminal stays in a folder that has been deleted, or replaced by a newer game.</summary>
    [Fact]
    public void They_start_where_no_folder_is_any_more()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows keeps a folder in which somebody is.");
        using var servers = Launch("/bin/sh", Directory.CreateDirectory(folder + "/gone").FullName, "-c", $"rmdir ../gone; exec '{BuiltContent.Program}' --standin '{ServerFolder}' --attached");
        Assert.StartsWith(StandInProcess.FirstWord, servers.StandardOutput.ReadLine());
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(patience));
    }

    [Fact]
    public async Task They_wait_for_those_before_them_and_nobody_else_can_hold_their_folder()
    {
        Directory.CreateDirectory(ServerFolder);
        var file = Path.Combine(ServerFolder, "lock");
        File.WriteAllText(file, "");
        var before = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var servers = Start("--standin", ServerFolder);
        var line = servers.StandardOutput.ReadLineAsync();
        Assert.NotSame(line, await Task.WhenAny(line, Task.Delay(TimeSpan.FromSeconds(4), TestContext.Current.CancellationToken)));
        before.Dispose();
        Assert.StartsWith("web=", await line);
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        servers.Kill();
    }

    [Fact]
    public void A_game_that_is_asked_to_end_takes_them_along()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no such signal.");
        using var game = Start("--headless", "--data", folder + "/data");
        var port = WaitForPort();
        Process.Start("kill", ["-TERM", $"{game.Id}"]).WaitForExit();
        Assert.True(game.WaitForExit(patience), "the game stays");
        Assert.False(IsOpen(port));
    }

    /// <summary>Something holds them up for longer than that takes: others have their folder.</summary>
    [Fact]
    public async Task Whoever_leaves_while_they_start_takes_them_along()
    {
        Directory.CreateDirectory(ServerFolder);
        using var before = new FileStream(Path.Combine(ServerFolder, "lock"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        using var process = Start("--standin", ServerFolder, "--attached");
        process.StandardInput.Close();
        Assert.True(process.WaitForExit(patience));
        Assert.Equal(0, process.ExitCode);

        var servers = LocalServers.StartOf(BuiltContent.Program, ServerFolder, "--standin", ServerFolder, "--attached");
        var coming = Task.Run(servers.Await, TestContext.Current.CancellationToken);
        var watch = Stopwatch.StartNew();
        servers.Dispose();
        await coming.WaitAsync(patience, TestContext.Current.CancellationToken);
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 14);
    }

    /// <summary>Else all that has begun would stand still until that day comes again.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(30, 30)]
    public async Task Whoever_has_played_with_the_clock_ahead_goes_on_from_there(int ahead, int later)
    {
        Assert.Equal(ahead, await DayOf(ahead, static game => game.NewRole(game.NewAccount("early"), "Early", 1).State<RoleRecord>().LastDay = game.Today));
        Assert.Equal(later, await DayOf(0));
        Assert.Equal(40, await DayOf(40));
    }

    /// <summary>How many days the servers are ahead.</summary>
    async Task<int> DayOf(int days, Action<Game>? play = null)
    {
        var (host, _) = await StandInProcess.StartHere(ServerFolder, BuiltContent.Package, days);
        await using var servers = host;
        if (play is not null) host.Server.Run(play);
        return host.Server.Run(static game => game.Today - game.DayOf((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds()));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static Process Start(params string[] arguments) => StartIn("", arguments);

    static Process StartIn(string place, params string[] arguments) => Launch(BuiltContent.Program, place, arguments);

    static Process Launch(string program, string place, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = place, RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        var process = Process.Start(start)!;
        // Whoever waits for its last words or its end waits no longer than that.
        _ = Task.Delay(patience * 3).ContinueWith(_ => End(process), TaskScheduler.Default);
        return process;
    }

    static void End(Process process)
    {
        try
        {
            process.Kill();
        }
        catch (InvalidOperationException)
        {
            // It has ended, or the test is over.
        }
    }

    static FileStream? TryToTake(string file)
    {
        try
        {
            return new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>The web port, as the configuration for clients names it.</summary>
    int WaitForPort()
    {
        var port = 0;
        Assert.True(SpinWait.SpinUntil(() => (port = ReadPort()) != 0 && IsOpen(port), patience), "the servers did not start");
        return port;
    }

    int ReadPort()
    {
        var file = Path.Combine(ServerFolder, "config.ini");
        if (!File.Exists(file)) return 0;
        var configuration = new ConfigFileParser();
        configuration.parseWithFilePath(file);
        var address = configuration.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_ACCOUNT_SERVER);
        return address.Length == 0 ? 0 : new Uri(address).Port;
    }

    static bool IsOpen(int port)
    {
        // Asking without a pause would sooner or later take the very port for the question itself.
        Thread.Sleep(20);
        try
        {
            using var client = new TcpClient("127.0.0.1", port);
            return !Equals(client.Client.LocalEndPoint, client.Client.RemoteEndPoint);
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
