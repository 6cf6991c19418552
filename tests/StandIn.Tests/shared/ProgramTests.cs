using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using Client;
using Client.Tests;

namespace StandIn.Tests;

public sealed class ProgramTests : IDisposable
{
    /// <summary>This is much longer than any step takes, since the machine may be busy.</summary>
    static readonly TimeSpan stepTimeout = TimeSpan.FromMinutes(2);

    readonly string folder = Directory.CreateTempSubdirectory("program").FullName;

    string ServerFolder => folder + "/data-server";

    [Fact]
    public void Client_starts_its_servers_loads_content_from_them_and_ends_them_when_killed()
    {
        using (var client = Start("--headless", "--data", folder + "/data"))
        {
            var port = WaitForPort();
            Assert.True(SpinWait.SpinUntil(() => File.Exists(folder + "/data/Data/data/tables.bundle"), stepTimeout), "the client did not load its content");
            client.Kill();
            client.WaitForExit();
            Assert.True(SpinWait.SpinUntil(() => !IsOpen(port), stepTimeout), "the servers are still running");
        }
        var log = WrittenLog.Of(folder + "/data");
        Assert.DoesNotContain("[ERROR]", log);
        Assert.DoesNotContain("[EXCEPT]", log);

        // Starts a second client. The first one must not have left anything that prevents this.
        using var next = Start("--headless", "--frames", "10", "--data", folder + "/data");
        Assert.True(next.WaitForExit(stepTimeout));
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
    public void Two_games_cannot_use_the_same_folder()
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

    /// <summary>
    /// The error occurs before anything is loaded, but must still be in the player's language. It must not mention command-line options, which
    /// players do not know.
    /// </summary>
    [Theory]
    [InlineData("en", "The game cannot write to its own folder:\n{0}\n")]
    [InlineData("de", "Das Spiel kann nicht in seinen eigenen Ordner schreiben:\n{0}\n")]
    public void Unwritable_folder_is_reported_in_the_players_language(string language, string reason)
    {
        // Uses a folder inside a file, which not even the superuser can create.
        var closed = folder + "/file/data";
        File.WriteAllText(folder + "/file", "");
        using var game = Start("--headless", "--data", closed, "--language", language);
        Assert.Contains(string.Format(reason, closed), game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }

    [Fact]
    public void Failed_servers_restart_on_the_same_port()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs /proc, which only Linux has.");
        using var client = Start("--headless", "--data", folder + "/data");
        var port = WaitForPort();
        // Waits until the client itself has started. From then on, it restarts its servers if they fail.
        Assert.True(SpinWait.SpinUntil(() => Directory.Exists(folder + "/data/log"), stepTimeout), "the client did not start");
        var servers = int.Parse(File.ReadAllText($"/proc/{client.Id}/task/{client.Id}/children").Split(' ')[0]);
        Process.GetProcessById(servers).Kill();
        // Locks the servers' folder, as a different process might, so that the servers cannot restart at first.
        FileStream? obstacle = null;
        Assert.True(SpinWait.SpinUntil(() => (obstacle = TryLock(ServerFolder + "/lock")) is not null, stepTimeout));
        for (var line = ""; !line.Contains($"cannot start in {ServerFolder}", StringComparison.Ordinal);)
            line = client.StandardError.ReadLine() ?? throw new InvalidOperationException("the client exited before it reported the error");
        Assert.False(IsOpen(port));
        obstacle!.Dispose();
        Assert.True(SpinWait.SpinUntil(() => IsOpen(port), stepTimeout), "the servers did not restart");
        client.Kill();
        client.WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => !IsOpen(port), stepTimeout), "the servers are still running");
    }

    /// <summary>
    /// The servers may have ended for a reason that also keeps them from starting again, such as too little memory, or an update that is replacing
    /// the game's folder.
    /// </summary>
    [Fact]
    public void Game_continues_while_the_servers_cannot_be_restarted()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs /proc, which only Linux has.");
        var program = CopyGame();
        using var client = Launch(program, "", "--headless", "--data", folder + "/data");
        var port = WaitForPort();
        Assert.True(SpinWait.SpinUntil(() => Directory.Exists(folder + "/data/log"), stepTimeout), "the client did not start");
        var servers = int.Parse(File.ReadAllText($"/proc/{client.Id}/task/{client.Id}/children").Split(' ')[0]);
        File.Move(program, program + ".away");
        Process.GetProcessById(servers).Kill();
        Assert.False(client.WaitForExit(TimeSpan.FromSeconds(5)));
        File.Move(program + ".away", program);
        Assert.True(SpinWait.SpinUntil(() => IsOpen(port), stepTimeout), "the servers did not restart");
        client.Kill();
        client.WaitForExit();
        Assert.True(SpinWait.SpinUntil(() => !IsOpen(port), stepTimeout), "the servers are still running");
    }

    /// <summary>
    /// A virus scanner may have removed a file. Without an error message, the game would just not start, or stop on the loading screen.
    /// </summary>
    [Theory]
    [InlineData("runtimes", "--headless --frames 1", "Ein Teil des Spiels", "SDL3")]
    [InlineData("package", "", "Part of the game", "package")]
    public void Missing_part_of_the_game_is_reported(string part, string options, string reason, string file)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs Linux, since it copies the game with symbolic links.");
        var program = CopyGame();
        File.Delete(Path.Combine(Path.GetDirectoryName(program)!, part));
        MarkAsRelease(program);
        // Starts the game without a display, so that it prints the error. With a display, it could open a message box, which would wait for a click.
        using var game = Launch("/bin/sh", "", "-c", $"unset DISPLAY WAYLAND_DISPLAY; LC_ALL=de exec '{program}' {options}");
        var output = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
        Assert.StartsWith(reason, output);
        Assert.Contains(file, output);
    }

    /// <summary>The message must not ask the player to install the game again, since this would not help.</summary>
    [Fact]
    public void Too_old_Linux_is_reported()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test needs Linux, since it copies the game with symbolic links.");
        var program = CopyGame();
        var runtimes = Path.Combine(Path.GetDirectoryName(program)!, "runtimes");
        var libraries = Directory.GetFiles(runtimes, "libSDL3.so", SearchOption.AllDirectories).ToDictionary(static file => file, static file => File.ReadAllText(file, Encoding.Latin1));
        File.Delete(runtimes);
        foreach (var (file, content) in libraries)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // Makes SDL ask for a version of glibc that does not exist yet.
            File.WriteAllText(file, content.Replace("GLIBC_2.", "GLIBC_9.", StringComparison.Ordinal), Encoding.Latin1);
        }
        using var game = Launch("/bin/sh", "", "-c", $"LC_ALL=en exec '{program}' --headless --frames 1");
        Assert.StartsWith("This Linux is too old for the game.", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }

    /// <summary>The superuser may have started the game before, and its preferences then belong to the superuser.</summary>
    [Fact]
    public void Preferences_of_another_user_are_set_aside()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess, "This test needs Linux and root permissions.");
        var program = CopyGame();
        var closed = Path.Combine(Directory.CreateDirectory(folder + "/data").FullName, "preferences.json");
        File.WriteAllText(closed, "{}");
        File.WriteAllText(folder + "/data/running", "");
        using var game = Launch("/bin/sh", "", "-c",
            $"chown -R 4321:4321 '{folder}' && chown 0:0 '{closed}' && chmod 600 '{closed}' && setpriv --reuid 4321 --regid 4321 --clear-groups '{program}' --headless --frames 10 --data '{folder}/data' >&2; find '{folder}' -user 0");
        Assert.Equal(closed + ".broken", game.StandardOutput.ReadToEnd().Trim());
        Assert.True(File.Exists(closed));
    }

    static void MarkAsRelease(string program)
    {
        var settings = Path.ChangeExtension(program, null) + ".runtimeconfig.json";
        File.WriteAllText(settings, File.ReadAllText(settings).Replace("\"configProperties\": {", "\"configProperties\": { \"Tinholm.IsForPlayers\": true,", StringComparison.Ordinal));
    }

    /// <summary>Copies the game's own files to a folder where tests can change them, and links to all others.</summary>
    string CopyGame()
    {
        var (home, programName) = (Path.GetDirectoryName(BuiltContent.Program)!, Path.GetFileNameWithoutExtension(BuiltContent.Program));
        Directory.CreateDirectory(folder + "/game");
        foreach (var entry in Directory.GetFileSystemEntries(home))
        {
            var copy = $"{folder}/game/{Path.GetFileName(entry)}";
            if (Path.GetFileName(entry).StartsWith(programName, StringComparison.Ordinal)) File.Copy(entry, copy);
            else File.CreateSymbolicLink(copy, entry);
        }
        return $"{folder}/game/{Path.GetFileName(BuiltContent.Program)}";
    }

    [Fact]
    public void Standalone_servers_print_their_addresses_and_keep_running()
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

    /// <summary>
    /// If there is a file in place of the servers' folder, for example after a disk repair, the servers replace it. If there is a broken link, they
    /// report an error and keep it, since it may lead to a disk that will be connected again.
    /// </summary>
    [Theory]
    [InlineData("", false, StandInProcess.StartedPrefix)]
    [InlineData("/state", false, StandInProcess.StartedPrefix)]
    [InlineData("", true, StandInProcess.ErrorKeyPrefix + AppConfig.VERSION_MSG_DISK_AWAY)]
    [InlineData("/state", true, StandInProcess.ErrorKeyPrefix + AppConfig.VERSION_MSG_DISK_AWAY)]
    public void Obstacle_in_place_of_the_servers_folder_is_replaced_or_reported(string suffix, bool isLink, string answer)
    {
        Assert.SkipWhen(isLink && OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        if (suffix.Length > 0) Directory.CreateDirectory(ServerFolder);
        if (isLink) File.CreateSymbolicLink(ServerFolder + suffix, folder + "/taken away");
        else File.WriteAllText(ServerFolder + suffix, "");
        using var servers = Start("--standin", ServerFolder, "--attached");
        Assert.StartsWith(answer, servers.StandardOutput.ReadLine());
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(stepTimeout));
    }

    [Fact]
    public void Lost_game_is_reported_before_a_new_one_begins()
    {
        Directory.CreateDirectory(ServerFolder + "/state");
        File.WriteAllText(ServerFolder + "/state/game.db", "damaged");
        foreach (var answer in (string[])[StandInProcess.ErrorKeyPrefix + AppConfig.VERSION_MSG_GAME_LOST, StandInProcess.StartedPrefix])
        {
            using var servers = Start("--standin", ServerFolder, "--attached");
            Assert.StartsWith(answer, servers.StandardOutput.ReadLine());
            servers.StandardInput.Close();
            Assert.True(servers.WaitForExit(stepTimeout));
        }
    }

    [Fact]
    public void Program_that_uses_the_saved_game_is_not_taken_for_the_previous_servers()
    {
        using var editor = new Store(ServerFolder + "/state");
        using var servers = Start("--standin", ServerFolder, "--attached");
        Assert.Equal(StandInProcess.ErrorKeyPrefix + AppConfig.VERSION_MSG_FILE_IN_USE, servers.StandardOutput.ReadLine());
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(stepTimeout));
    }

    /// <summary>
    /// Files that were copied from a disc are read-only. The test checks the flag instead of writing to the file, since the superuser can write even
    /// to read-only files.
    /// </summary>
    [Fact]
    public void Read_only_file_becomes_writable()
    {
        var file = new FileInfo(Path.Combine(Directory.CreateDirectory(ServerFolder).FullName, StandInProcess.ConfigurationFile));
        File.WriteAllText(file.FullName, "");
        file.IsReadOnly = true;
        using var servers = Start("--standin", ServerFolder, "--attached");
        Assert.StartsWith(StandInProcess.StartedPrefix, servers.StandardOutput.ReadLine());
        file.Refresh();
        Assert.False(file.IsReadOnly);
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(stepTimeout));
    }

    /// <summary>Menus and file managers may start the game in any folder, even in the root folder.</summary>
    [Fact]
    public void Servers_ignore_files_in_the_working_directory()
    {
        File.WriteAllText(folder + "/appsettings.json", "settings of something else");
        using var servers = StartIn(folder, "--standin", ServerFolder);
        Assert.StartsWith("web=", servers.StandardOutput.ReadLine());
        servers.Kill();
    }

    /// <summary>The game may be started from a terminal whose current folder was deleted, for example by an update.</summary>
    [Fact]
    public void Servers_start_in_a_deleted_working_directory()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows cannot delete the working directory of a process.");
        using var servers = Launch("/bin/sh", Directory.CreateDirectory(folder + "/gone").FullName, "-c",
            """rmdir ../gone; exec "$0" --standin "$1" --attached""", BuiltContent.Program, ServerFolder);
        Assert.StartsWith(StandInProcess.StartedPrefix, servers.StandardOutput.ReadLine());
        servers.StandardInput.Close();
        Assert.True(servers.WaitForExit(stepTimeout));
    }

    [Fact]
    public async Task Servers_wait_for_the_previous_process_and_lock_their_folder()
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

    /// <summary>Systems send SIGHUP when a terminal is closed, and both signals at the end of a desktop session.</summary>
    [Theory]
    [InlineData("TERM")]
    [InlineData("HUP")]
    public void Game_that_is_asked_to_quit_ends_its_servers(string signal)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no signals.");
        Assert.SkipWhen(signal == "HUP" && IsHangUpIgnored(), "Programs that are started with nohup ignore this signal.");
        using var game = Start("--headless", "--data", folder + "/data");
        var port = WaitForPort();
        Process.Start("kill", [$"-{signal}", $"{game.Id}"]).WaitForExit();
        Assert.True(game.WaitForExit(stepTimeout), "the game did not exit");
        Assert.Equal((0, false), (game.ExitCode, IsOpen(port)));
    }

    /// <summary>Whether programs that the tests start ignore SIGHUP. Asks a shell, because the tests themselves may handle the signal.</summary>
    static bool IsHangUpIgnored()
    {
        using var shell = Process.Start("/bin/sh", ["-c", "kill -HUP $$"]);
        shell.WaitForExit();
        return shell.ExitCode == 0;
    }

    /// <summary>The game deletes, replaces and unlocks files in its own folders, so it must not use folders that have other files.</summary>
    [Theory]
    [InlineData("data", "--data")]
    [InlineData("data-server", "--data")]
    [InlineData("data", "--standin")]
    public void Folder_with_files_of_other_programs_is_refused(string foreign, params string[] options)
    {
        var file = Path.Combine(Directory.CreateDirectory($"{folder}/{foreign}/.letters").FullName, "letter.txt");
        File.WriteAllText(file, "Dear Asta");
        using var game = StartIn(Directory.CreateDirectory($"{folder}/data").FullName, ["--headless", "--frames", "1", .. options, "."]);
        Assert.Contains($"{folder}/{foreign} has files of other programs", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal((2, "Dear Asta"), (game.ExitCode, File.ReadAllText(file)));
        Assert.Equal([file], Directory.GetFiles(folder, "*", SearchOption.AllDirectories));
    }

    [Theory]
    [InlineData("--days", "3000000")]
    [InlineData("--size", "100000x750")]
    public void Numbers_beyond_the_limit_of_an_option_are_refused(string option, string value)
    {
        using var game = Start("--headless", "--frames", "1", "--data", folder + "/data", option, value);
        Assert.StartsWith($"{option} needs a number from 1 to ", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(2, game.ExitCode);
    }

    [Fact]
    public void Folder_of_a_previewed_template_can_be_used_again()
    {
        for (var times = 0; times < 2; times++)
        {
            using var preview = Start("--headless", "--frames", "10", "--data", folder + "/data", "--show", "BaseItemCell");
            Assert.True(preview.WaitForExit(stepTimeout));
            Assert.Equal((0, true), (preview.ExitCode, File.Exists(folder + "/data/preferences.json")));
        }
    }

    [Theory]
    [InlineData("--data")]
    [InlineData("--standin")]
    public void File_is_not_renamed_to_make_way_for_a_folder(string option)
    {
        var file = Path.Combine(folder, "letter.txt");
        File.WriteAllText(file, "Dear Asta");
        using var game = Start("--headless", "--frames", "1", option, file);
        Assert.Contains($"{file} is a file", game.StandardError.ReadToEnd());
        Assert.Equal([file], Directory.GetFileSystemEntries(folder));
    }

    /// <summary>The servers start slowly, since a different process has locked their folder. The game closes before they are ready.</summary>
    [Fact]
    public async Task Servers_stop_if_the_game_closes_while_they_start()
    {
        Directory.CreateDirectory(ServerFolder);
        using var before = new FileStream(Path.Combine(ServerFolder, "lock"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        using var process = Start("--standin", ServerFolder, "--attached");
        process.StandardInput.Close();
        Assert.True(process.WaitForExit(stepTimeout));
        Assert.Equal(0, process.ExitCode);

        var servers = LocalServers.StartProgram(BuiltContent.Program, ServerFolder, "--standin", ServerFolder, "--attached");
        var coming = Task.Run(servers.Await, TestContext.Current.CancellationToken);
        var watch = Stopwatch.StartNew();
        servers.Dispose();
        await coming.WaitAsync(stepTimeout, TestContext.Current.CancellationToken);
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 14);
    }

    /// <summary>The game's date must never go back. Otherwise, everything in progress would stop until the saved date is reached again.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(30, 30)]
    public async Task Saved_game_from_a_later_date_continues_from_that_date(int ahead, int later)
    {
        Assert.Equal(ahead, await DaysAheadAfterStart(ahead, static game => game.NewRole(game.NewAccount("early"), "Early", 1).State<RoleRecord>().LastActiveDay = game.Today));
        Assert.Equal(later, await DaysAheadAfterStart(0));
        Assert.Equal(40, await DaysAheadAfterStart(40));
    }

    /// <summary>Starts the servers, and returns the number of days by which their clock is ahead of the machine's.</summary>
    async Task<int> DaysAheadAfterStart(int days, Action<Game>? play = null)
    {
        var (host, _) = await StandInProcess.StartInProcess(ServerFolder, BuiltContent.Package, new BattleSource(), days);
        await using var servers = host;
        if (play is not null) host.Server.Run(play);
        return host.Server.Run(static game => game.Today - game.DayOf((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds()));
    }

    public void Dispose()
    {
        // The servers close their port before they have saved everything and released their folder.
        SpinWait.SpinUntil(AreServersGone, stepTimeout);
        Directory.Delete(folder, recursive: true);
    }

    bool AreServersGone()
    {
        using var file = TryLock(ServerFolder + "/lock");
        return file is not null || !File.Exists(ServerFolder + "/lock");
    }

    static Process Start(params string[] arguments) => StartIn("", arguments);

    static Process StartIn(string folder, params string[] arguments) => Launch(BuiltContent.Program, folder, arguments);

    static Process Launch(string program, string folder, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        var process = Process.Start(start)!;
        // Ends the process if a test waits too long for its output or its end.
        _ = Task.Delay(stepTimeout * 3).ContinueWith(_ => End(process), TaskScheduler.Default);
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
            // The process has already ended, or the test has disposed of it.
        }
    }

    static FileStream? TryLock(string file)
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

    /// <summary>Waits until the servers listen, and returns the web port from the configuration for clients.</summary>
    int WaitForPort()
    {
        var port = 0;
        Assert.True(SpinWait.SpinUntil(() => (port = ReadPort()) != 0 && IsOpen(port), stepTimeout), "the servers did not start");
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
        // Pauses, to make fewer attempts. The system chooses a local port for each attempt. If it happens to choose the tested port, the test
        // connects to itself.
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
