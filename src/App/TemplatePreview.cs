using Client;
using Engine;
using Proto;
using StandIn;

namespace App;

/// <summary>Shows one template or test sample instead of the game. Loads it again whenever a source file has changed.</summary>
sealed class TemplatePreview(string name) : Component
{
    const string Samples = "tests/Client.Tests/templates";

    readonly localization texts = ReadTexts();
    Node? shown;
    DateTime latest;

    /// <returns>False if there is not exactly one template with this name. The reason is printed.</returns>
    public bool Show()
    {
        latest = LatestChange();
        var library = GameTemplates.Read();
        var fillText = library.FillText;
        library.FillText = (node, key) => fillText(node, texts.Find(key)?.word ?? key);
        var sources = Engine.App.SourceFolder;
        if (sources.Length > 0 && Directory.Exists(Path.Combine(sources, Samples))) library.ReadFolder(sources, Samples);
        var paths = library.FindPaths(name);
        if (paths is not [var path])
        {
            Console.Error.WriteLine(paths.Length > 0
                ? $"\"{name}\" matches several templates: {string.Join(", ", paths)}."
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

    /// <summary>Reads the texts of the last build, because no servers are running from which the game could load them.</summary>
    static localization ReadTexts()
    {
        var folder = Directory.CreateTempSubdirectory("tinholm");
        try
        {
            return new GameData(StandInProcess.ContentOf(Engine.App.PackageFolder), folder.FullName).Load<localization>(LanguageCodes.InData(AppConfig.Language));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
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
