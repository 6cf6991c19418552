using System.Diagnostics;
using System.Text.RegularExpressions;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>A published folder must contain everything that players need, regardless of the machine on which it was built.</summary>
public sealed partial class PublishTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("publish").FullName;

    [Theory(Explicit = true)]
    [InlineData("win-x64", "tinholm.exe", "SDL3.dll", "libSkiaSharp.dll", "lua54.dll", "e_sqlite3.dll")]
    [InlineData("osx-arm64", "tinholm", "libSDL3.dylib", "libSkiaSharp.dylib", "liblua54.dylib", "libe_sqlite3.dylib")]
    [InlineData("linux-x64", "tinholm", "libSDL3.so", "libSkiaSharp.so", "liblua54.so", "libe_sqlite3.so")]
    public void Published_folder_contains_the_complete_game(string system, params string[] files)
    {
        var game = Path.Combine(folder, "a game");
        var (code, output) = Run("dotnet", SourceTree.Top, "publish", "src/App", "-r", system, "-o", game, "--nologo", "-v", "quiet");
        Assert.True(code == 0, output);
        string[] content = ["package/config.ini", "package/start.bundle", "package/theme", "server/version.txt"];
        Assert.All([.. files, .. content], file => Assert.True(Path.Exists(Path.Combine(game, file)), $"{file} is missing"));
        var package = Directory.EnumerateFiles(BuiltContent.Package, "*", SearchOption.AllDirectories);
        Assert.All(package, file => Assert.True(File.Exists(Path.Combine(game, "package", Path.GetRelativePath(BuiltContent.Package, file))), $"{file} is missing"));
        if (system != "linux-x64" || !OperatingSystem.IsLinux()) return;

        // Starts the game from a different folder and with an empty home folder, as on a player's machine.
        var home = Directory.CreateDirectory(Path.Combine(folder, "home")).FullName;
        Assert.Equal(0, Run(Path.Combine(game, "tinholm"), home, "--headless", "--frames", "60").Code);
        Assert.True(File.Exists(Path.Combine(home, ".local/share/Tinholm/data/preferences.json")), "the preferences are not in ~/.local/share/Tinholm/data");
    }

    /// <summary>
    /// New systems, remote desktops and virtual machines may only have the graphics driver that comes with Windows, which is too old for the game.
    /// </summary>
    [Fact(Explicit = true)]
    public void Windows_program_reports_an_outdated_graphics_driver()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && File.Exists("/usr/bin/wine"), "This test needs Linux and Wine.");
        var game = Path.Combine(folder, "game");
        var (code, output) = Run("dotnet", SourceTree.Top, "publish", "src/App", "-r", "win-x64", "-p:EnableCompressionInSingleFile=true", "-o", game, "--nologo", "-v", "quiet");
        Assert.True(code == 0, output);

        // Ends the game after the expected message. The game also shows it in a dialog, and may wait for a click forever.
        const string start = """
            export WINEPREFIX=$PWD/wine WINEDEBUG=-all WINEDLLOVERRIDES="opengl32=" DOTNET_EnableWriteXorExecute=0
            sed '/driver is too old/q' < <(timeout 300 wine game/tinholm.exe --language en 2>&1)
            wineserver -k -w
            """;
        Assert.Contains("This computer's graphics driver is too old", Run("bash", folder, "-c", start).Told);
    }

    /// <summary>On Windows, a backslash at the end of a quoted folder would escape the closing quote.</summary>
    [Fact]
    public void No_build_command_ends_a_quoted_folder_with_a_separator()
    {
        var projects = Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src"), "*.*proj", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src"), "*.targets", SearchOption.AllDirectories));
        var commands = projects.SelectMany(file => Command().Matches(File.ReadAllText(file)).Select(found => found.Value)).ToArray();
        Assert.Contains(commands, command => command.Contains("$(OutDir)", StringComparison.Ordinal));
        Assert.All(commands, command => Assert.DoesNotMatch(@"\$\((?!PackerPath|WeaverPath|DOTNET_HOST_PATH)\w+\)&quot;", command));
    }

    [GeneratedRegex("<Exec [^>]*>")]
    private static partial Regex Command();

    (int Code, string Told) Run(string program, string folder, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardOutput = true, RedirectStandardError = true };
        // Gives the game its own home folder, so that the game does not use the files of the user who runs the test. The "dotnet" command keeps the
        // user's home folder, which contains the downloaded packages.
        start.Environment["HOME"] = program == "dotnet" ? Environment.GetEnvironmentVariable("HOME") : folder;
        start.Environment.Remove("XDG_DATA_HOME");
        using var run = Process.Start(start)!;
        var (output, complained) = (run.StandardOutput.ReadToEndAsync(), run.StandardError.ReadToEndAsync());
        run.WaitForExit();
        return (run.ExitCode, output.Result + complained.Result);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
