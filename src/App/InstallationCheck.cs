using System.Runtime.CompilerServices;
using System.Text.Json;
using Client;

namespace App;

/// <summary>
/// Checks at startup that no file of the game is missing, and tells the player. Virus scanners remove files, and some players do not unpack the whole
/// folder. Runs before all other code, which may itself be missing.
/// </summary>
static class InstallationCheck
{
    /// <summary>Excludes the files of .NET, which reports missing ones itself.</summary>
    const string Framework = "runtimepack.";

    /// <summary>Limits the check to these files: packages also list others, such as symbols, which are not published.</summary>
    static readonly string[] endings = [".dll", ".so", ".dylib"];

    [ModuleInitializer]
    internal static void Check()
    {
        if (!PublishedBuild.IsPublished) return;
        AppDomain.CurrentDomain.UnhandledException += static (_, end) =>
        {
            if (IsOfMixedParts(end.ExceptionObject)) PublishedBuild.ReportError(TextOf(AppContext.BaseDirectory));
        };
        if (FindMissing() is not { } file) return;
        var reason = TextOf(file);
        // Writes to the console if there are command-line options, since the game was then started from a console.
        if (Environment.GetCommandLineArgs().Length > 1) PublishedBuild.ReportError(reason);
        else PublishedBuild.ReportErrorInWindow(reason);
        Environment.Exit(1);
    }

    /// <summary>Whether an error means that the game's files have different versions, because a newer game was unpacked over a running one.</summary>
    static bool IsOfMixedParts(object fault) => fault is TypeLoadException or MissingMemberException or BadImageFormatException or FileLoadException;

    static string? FindMissing()
    {
        var list = Path.Combine(AppContext.BaseDirectory, $"{typeof(InstallationCheck).Assembly.GetName().Name}.deps.json");
        try
        {
            using var parts = JsonDocument.Parse(File.ReadAllBytes(list));
            return parts.RootElement.GetProperty("targets").EnumerateObject().SelectMany(static target => target.Value.EnumerateObject())
                .Where(static library => !library.Name.StartsWith(Framework, StringComparison.Ordinal)).SelectMany(static library => FilesOf(library.Value))
                .Where(static file => endings.Contains(Path.GetExtension(file))).Select(static file => Path.Combine(AppContext.BaseDirectory, Path.GetFileName(file)))
                .FirstOrDefault(static file => !File.Exists(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            // Ignores errors of the check itself, which must not stop the game.
            return null;
        }
    }

    static IEnumerable<string> FilesOf(JsonElement library) =>
        ((string[])["runtime", "native"]).SelectMany(kind => library.TryGetProperty(kind, out var files) ? files.EnumerateObject().Select(static file => file.Name) : []);

    /// <summary>Returns the error message in the player's language, or in English if the texts are missing as well.</summary>
    static string TextOf(string file)
    {
        try
        {
            return InOwnLanguage(file);
        }
        catch (Exception e) when (e is IOException or TypeInitializationException || IsOfMixedParts(e))
        {
            return $"Part of the game is missing or damaged:\n{file}\nPlease install the game again.";
        }
    }

    /// <summary>A separate method, because it cannot even be compiled if the file with the texts is missing.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static string InOwnLanguage(string file)
    {
        Engine.App.PackageFolder = Path.Combine(AppContext.BaseDirectory, "package");
        Engine.App.DataFolder = PublishedBuild.Folder;
        FirstLanguage.UseTemporarily(null);
        return ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, file);
    }
}
