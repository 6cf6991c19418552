namespace Client;

/// <summary>The templates, styles and colours of the game's own node files.</summary>
public static class GameTemplates
{
    static readonly Lazy<TemplateLibrary> shared = new(Read);

    /// <summary>Read once, for what the game shows before its assets are there.</summary>
    public static TemplateLibrary Shared => shared.Value;

    /// <summary>
    /// Reads what the build packed, or in development the files of <see cref="App.SourceFolder"/> as they are now.
    /// </summary>
    public static TemplateLibrary Read()
    {
        var library = new TemplateLibrary();
        if (App.SourceFolder.Length == 0)
        {
            library.ReadAssembly(typeof(GameTemplates).Assembly);
            return library;
        }
        library.ReadFolder(App.SourceFolder, "content");
        library.ReadFolder(App.SourceFolder, "src/Client");
        return library;
    }
}
