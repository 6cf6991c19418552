using System.Text;

namespace Client;

/// <summary>The templates, styles and colours of the game's own node files.</summary>
public static class GameTemplates
{
    static readonly Lazy<TemplateLibrary> shared = new(Read);

    /// <summary>
    /// What the program carries inside, for what the game shows before its assets are there, and all that opened bundles
    /// brought.
    /// </summary>
    public static TemplateLibrary Shared => shared.Value;

    /// <summary>
    /// Reads what the build packed, or in development the files of <see cref="App.SourceFolder"/> as they are now.
    /// </summary>
    public static TemplateLibrary Read()
    {
        var library = new TemplateLibrary { FillText = AutoSet.Fill };
        if (App.SourceFolder.Length == 0)
        {
            library.ReadAssembly(typeof(GameTemplates).Assembly);
            return library;
        }
        library.ReadFolder(App.SourceFolder, "content");
        library.ReadFolder(App.SourceFolder, "src/Client");
        return library;
    }

    /// <summary>Adds the node files of a bundle. Those that are known already give way; the sources of development do not.</summary>
    internal static void Take(AssetBundle bundle)
    {
        if (App.SourceFolder.Length > 0) return;
        foreach (var name in bundle.Names.Where(TemplateLibrary.IsNodeFile)) Shared.Replace(Encoding.UTF8.GetString(bundle.Read(name)!), name);
    }
}
