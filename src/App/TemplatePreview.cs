using Client;
using Engine;

namespace App;

/// <summary>Shows one template in place of the game, and shows it anew whenever a file of the sources has changed.</summary>
sealed class TemplatePreview(string name) : Component
{
    Node? shown;
    DateTime latest;

    /// <returns>False when no single template bears the name; a line says so.</returns>
    public bool Show()
    {
        latest = LatestChange();
        var library = GameTemplates.Read();
        if (library.FindPaths(name) is not [var path])
        {
            Console.Error.WriteLine($"There is no single template \"{name}\".{Spelling.Hint(name, library.Paths.Select(Path.GetFileName)!)}");
            return false;
        }
        shown?.Destroy();
        shown = library.Create(path);
        return true;
    }

    protected override void OnUpdate()
    {
        if (World.Clock.Frame % Clock.FramesPerSecond == 0 && LatestChange() > latest) Show();
    }

    static DateTime LatestChange()
    {
        var top = Engine.App.SourceFolder;
        if (top.Length == 0) return default;
        return new[] { "content", "src/Client" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(top, folder), "*", SearchOption.AllDirectories))
            .Max(File.GetLastWriteTimeUtc);
    }
}
