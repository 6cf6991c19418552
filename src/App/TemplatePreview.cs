using Client;
using Engine;

namespace App;

/// <summary>
/// Shows one template in place of the game, or one of the samples that stand beside the tests, and shows it anew whenever a
/// file of the sources has changed.
/// </summary>
sealed class TemplatePreview(string name) : Component
{
    const string Samples = "tests/Client.Tests/templates";

    Node? shown;
    DateTime latest;

    /// <returns>False when no single template bears the name; a line says so.</returns>
    public bool Show()
    {
        latest = LatestChange();
        var library = GameTemplates.Read();
        var sources = Engine.App.SourceFolder;
        if (sources.Length > 0 && Directory.Exists(Path.Combine(sources, Samples))) library.ReadFolder(sources, Samples);
        var paths = library.FindPaths(name);
        if (paths is not [var path])
        {
            Console.Error.WriteLine(paths.Length > 0
                ? $"\"{name}\" may be one of several templates: {string.Join(", ", paths)}."
                : $"There is no template \"{name}\".{Spelling.Hint(Path.GetFileName(name), library.Paths.Select(Path.GetFileName)!)}");
            return false;
        }
        shown?.Destroy();
        World.Service<RenderScene>().Quality = SceneQuality.Of(3);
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
        return new[] { "content", "src/Client", Samples }
            .Where(folder => Directory.Exists(Path.Combine(top, folder)))
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(top, folder), "*", SearchOption.AllDirectories))
            .Max(File.GetLastWriteTimeUtc);
    }
}
