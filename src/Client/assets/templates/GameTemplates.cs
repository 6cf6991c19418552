using System.Text;

namespace Client;

/// <summary>The templates, styles and colours from the game's own node files.</summary>
public static class GameTemplates
{
    static readonly Lazy<TemplateLibrary> shared = new(Read);

    /// <summary>The game's template library. It contains the program's own templates and those of all opened bundles.</summary>
    public static TemplateLibrary Shared => shared.Value;

    /// <summary>Reads the program's own templates. In development, it reads all files in <see cref="App.SourceFolder"/> instead.</summary>
    public static TemplateLibrary Read()
    {
        var library = new TemplateLibrary { FillText = AutoSetManager.FillLabel };
        if (App.SourceFolder.Length == 0)
        {
            using var start = AssetBundle.Open(FileUtils.getAppFilePath(ContentFiles.StartBundle));
            AddBundle(library, start);
            return library;
        }
        library.ReadFolder(App.SourceFolder, "content");
        library.ReadFolder(App.SourceFolder, "src/Client");
        return library;
    }

    /// <summary>
    /// Adds the node files of a bundle, which replace earlier files of the same name. In development, skips bundles whose files were already read
    /// from the source folder.
    /// </summary>
    internal static void AddBundle(AssetBundle bundle)
    {
        if (App.SourceFolder.Length == 0 || !bundle.Names.Any(Shared.HasRead)) AddBundle(Shared, bundle);
    }

    static void AddBundle(TemplateLibrary library, AssetBundle bundle)
    {
        foreach (var name in bundle.Names.Where(TemplateLibrary.IsNodeFile)) library.Replace(Encoding.UTF8.GetString(bundle.Read(name)!), name);
    }
}
