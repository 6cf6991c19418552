using System.Runtime.CompilerServices;
using System.Text.Json;
using Client;

namespace App;

/// <summary>
/// What virus scanners take away, or a folder lacks that was not unpacked as a whole: without a word nobody would know why nothing happens. It is looked for
/// before anything else, since the program itself can lack it.
/// </summary>
static class InstallationCheck
{
    /// <summary>A player who lacks one of .NET's own is told by that, if he needs it at all.</summary>
    const string Framework = "runtimepack.";

    /// <summary>Packages list more, such as their symbols, which stay here when the game is published.</summary>
    static readonly string[] endings = [".dll", ".so", ".dylib"];

    [ModuleInitializer]
    internal static void Check()
    {
        if (!PublishedBuild.Is) return;
        AppDomain.CurrentDomain.UnhandledException += static (_, end) =>
        {
            if (IsOfMixedParts(end.ExceptionObject)) PublishedBuild.Complain(TextOf(AppContext.BaseDirectory));
        };
        if (FindMissing() is not { } file) return;
        var reason = TextOf(file);
        // Options come from somebody who has a terminal.
        if (Environment.GetCommandLineArgs().Length > 1) PublishedBuild.Complain(reason);
        else TryToShow(reason);
        Environment.Exit(1);
    }

    /// <summary>A newer game was unpacked over one that ran, whose files could not all be replaced.</summary>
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
            // Nobody knows. What only helps must keep nobody out.
            return null;
        }
    }

    static IEnumerable<string> FilesOf(JsonElement library) =>
        ((string[])["runtime", "native"]).SelectMany(kind => library.TryGetProperty(kind, out var files) ? files.EnumerateObject().Select(static file => file.Name) : []);

    /// <summary>The texts may be what is missing.</summary>
    static string TextOf(string file)
    {
        try
        {
            return InOwnLanguage(file);
        }
        catch (Exception e) when (CanBeLack(e))
        {
            return $"Part of the game is missing or damaged:\n{file}\nPlease install the game again.";
        }
    }

    static bool CanBeLack(Exception e) => e is IOException or TypeInitializationException || IsOfMixedParts(e);

    [MethodImpl(MethodImplOptions.NoInlining)]
    static string InOwnLanguage(string file)
    {
        Engine.App.PackageFolder = Path.Combine(AppContext.BaseDirectory, "package");
        Engine.App.DataFolder = PublishedBuild.Folder;
        FirstLanguage.Borrow(null);
        return ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, file);
    }

    static void TryToShow(string reason)
    {
        try
        {
            PublishedBuild.ComplainInWindow(reason, static () => false);
        }
        catch (Exception e) when (CanBeLack(e))
        {
            // No window without it. Where the system has a box for that, it has told already.
            Console.Error.WriteLine(e.Message);
        }
    }
}
