using System.Runtime.CompilerServices;
using System.Text.Json;
using Client;

namespace App;

/// <summary>
/// Checks at startup whether all files of the game exist, and shows an error if not. Files are missing if a virus scanner has removed them, or if the
/// player has not unpacked the whole folder. Runs before all other code, which may itself be missing.
/// </summary>
static class InstallationCheck
{
    /// <summary>The name prefix of packages that belong to .NET. Their files are not checked, since .NET itself reports missing ones.</summary>
    const string FrameworkPrefix = "runtimepack.";

    /// <summary>
    /// The file extensions to check. The list of files also contains others, such as debug symbols, that are not part of a release build.
    /// </summary>
    static readonly string[] extensions = [".dll", ".so", ".dylib"];

    [ModuleInitializer]
    internal static void Check()
    {
        if (!PublishedBuild.IsPublished) return;
        AppDomain.CurrentDomain.UnhandledException += static (_, end) =>
        {
            if (IsVersionMismatch(end.ExceptionObject)) PublishedBuild.ReportError(ErrorTextFor(AppContext.BaseDirectory));
        };
        if (FindMissing() is not { } file) return;
        var reason = ErrorTextFor(file);
        // Command-line options mean that the game was started from a console, so the error is written there.
        if (Environment.GetCommandLineArgs().Length > 1) PublishedBuild.ReportError(reason);
        else PublishedBuild.ReportErrorInWindow(reason);
        Environment.Exit(1);
    }

    /// <summary>
    /// Whether an error means that the game's files come from different versions. This happens if a new version is unpacked into the folder of a
    /// running game.
    /// </summary>
    static bool IsVersionMismatch(object fault) => fault is TypeLoadException or MissingMemberException or BadImageFormatException or FileLoadException;

    static string? FindMissing()
    {
        var list = Path.Combine(AppContext.BaseDirectory, $"{typeof(InstallationCheck).Assembly.GetName().Name}.deps.json");
        try
        {
            using var parts = JsonDocument.Parse(File.ReadAllBytes(list));
            return parts.RootElement.GetProperty("targets").EnumerateObject().SelectMany(static target => target.Value.EnumerateObject())
                .Where(static library => !library.Name.StartsWith(FrameworkPrefix, StringComparison.Ordinal)).SelectMany(static library => FilesOf(library.Value))
                .Where(static file => extensions.Contains(Path.GetExtension(file))).Select(static file => Path.Combine(AppContext.BaseDirectory, Path.GetFileName(file)))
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
    static string ErrorTextFor(string file)
    {
        try
        {
            return LocalizedErrorText(file);
        }
        catch (Exception e) when (e is IOException or TypeInitializationException || IsVersionMismatch(e))
        {
            return $"Part of the game is missing or damaged:\n{file}\nPlease install the game again.";
        }
    }

    /// <summary>
    /// Must be a separate method. If the library with the texts is missing, the runtime cannot compile this method, and only the caller can catch the
    /// exception.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static string LocalizedErrorText(string file)
    {
        Engine.App.PackageFolder = Path.Combine(AppContext.BaseDirectory, "package");
        Engine.App.DataFolder = PublishedBuild.Folder;
        FirstLanguage.UseTemporarily(null);
        return ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, file);
    }
}
