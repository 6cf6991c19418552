using System.Text;

namespace Client;

/// <summary>The templates, styles and colours of the game's own node files.</summary>
public static class GameTemplates
{
    static readonly Lazy<TemplateLibrary> shared = new(Read);

    /// <summary>The node files that the program needs before it has any content.</summary>
    public const string StartBundle = "start.bundle";

    /// <summary>The library of the game: what the program brings along, and all that opened bundles add.</summary>
    public static TemplateLibrary Shared => shared.Value;

    /// <summary>
    /// Reads what the program brings along, or in development all files of <see cref="App.SourceFolder"/> as they are now.
    /// </summary>
    public static TemplateLibrary Read()
    {
        var library = new TemplateLibrary { FillText = AutoSetManager.Fill };
        if (App.SourceFolder.Length == 0)
        {
            using var start = AssetBundle.Open(FileUtils.getAppFilePath(StartBundle));
            Take(library, start);
            return library;
        }
        library.ReadFolder(App.SourceFolder, "content");
        library.ReadFolder(App.SourceFolder, "src/Client");
        return library;
    }

    /// <summary>Adds the node files of a bundle. Those known from before give way, but not to the sources of development.</summary>
    internal static void Take(AssetBundle bundle)
    {
        if (App.SourceFolder.Length == 0 || !bundle.Names.Any(Shared.HasRead)) Take(Shared, bundle);
    }

    static void Take(TemplateLibrary library, AssetBundle bundle)
    {
        foreach (var name in bundle.Names.Where(TemplateLibrary.IsNodeFile)) library.Replace(Encoding.UTF8.GetString(bundle.Read(name)!), name);
    }
}
