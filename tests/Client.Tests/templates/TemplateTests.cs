using System.Text.RegularExpressions;
using Engine;
using Pictures;

namespace Client.Tests;

public class TemplateTests
{
    static TemplateLibrary Read()
    {
        var library = GameTemplates.Read();
        library.ReadAssembly(typeof(RosterWnd).Assembly);
        return library;
    }

    [Fact]
    public void Every_template_can_be_created_and_has_its_required_nodes()
    {
        var library = Read();
        string[] faults = [.. TemplateCheck.Run(library, typeof(WoxComponent).Assembly), .. TemplateCheck.Run(library, typeof(RosterWnd).Assembly)];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Every_template_sprite_is_defined_in_the_theme()
    {
        using var world = new World();
        var library = Read();
        var theme = Renderer.Theme.Load(PictureTest.ThemeFolder);
        var strangers =
            from path in library.Paths.Where(path => !path.EndsWith('*'))
            from sprite in library.Create(path, active: false).GetAll<UISprite>(includeInactive: true)
            where sprite.SpriteName.Length > 0 && !theme.Knows(sprite.SpriteName)
            select $"{sprite.Node.Path} in {path}: the theme does not define \"{sprite.SpriteName}\"";
        Assert.Equal("", string.Join('\n', strangers));
    }

    /// <summary>
    /// Names that are composed at runtime cannot be found here. They are listed in sprite-names.txt, which the renderer's tests check.
    /// </summary>
    [Fact]
    public void Every_sprite_set_by_code_is_defined_in_the_theme()
    {
        var theme = Renderer.Theme.Load(PictureTest.ThemeFolder);
        var strangers =
            from file in Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src/Client"), "*.cs", SearchOption.AllDirectories)
            from set in Regex.Matches(File.ReadAllText(file), "SpriteName = ([^;+]*);")
            from name in Regex.Matches(set.Value, "(?<!\\$)\"(\\w+)\"").Select(static name => name.Groups[1].Value)
            where !theme.Knows(name)
            select $"{Path.GetFileName(file)}: {name}";
        Assert.Equal("", string.Join('\n', strangers));
    }

    [Fact]
    public void Templates_are_read_directly_from_the_source_folders()
    {
        var top = Directory.CreateTempSubdirectory("sources");
        top.CreateSubdirectory("src/Client/ui/shop");
        top.CreateSubdirectory("content/ui");
        File.WriteAllText(Path.Combine(top.FullName, "content/ui/styles.ui"), ".big fs=40");
        File.WriteAllText(Path.Combine(top.FullName, "src/Client/ui/shop/Shop.ui"), "UI/Shop/Shop\n nameLb .big\n nameLb .bog");
        App.SourceFolder = top.FullName;
        using var world = new World();
        try
        {
            var library = GameTemplates.Read();
            Assert.Equal(40, library.Create("UI/Shop/Shop").Child("nameLb").Get<UILabel>()!.FontSize);
            Assert.Equal("src/Client/ui/shop/Shop.ui:3:9: no style \".bog\". Did you mean .big?", library.Errors.ToString());
        }
        finally
        {
            App.SourceFolder = SourceTree.Top;
            top.Delete(recursive: true);
        }
    }

    [Fact]
    public void Damaged_templates_are_reported_and_never_crash_the_game()
    {
        string[] files = [.. new[] { "src/Client", "tests/Client.Tests" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(SourceTree.Top, folder), "*.ui", SearchOption.AllDirectories)).Select(File.ReadAllText)];
        const string signs = " \n\t\"()=:<>.$@^+,x{}#-/0*";
        var dice = new Random(7);
        var toConsole = Log.ToConsole;
        Log.ToConsole = false;
        for (var round = 0; round < 200; round++)
        {
            using var world = new World();
            var library = new TemplateLibrary();
            // Tests only a few files per round, since all of them would take minutes.
            foreach (var file in dice.GetItems(files, 5))
            {
                var text = file.ToCharArray();
                for (var i = 0; i < 8; i++) text[dice.Next(text.Length)] = signs[dice.Next(signs.Length)];
                library.ReadText(new string(text), "damaged.ui");
            }
            foreach (var path in library.Paths.ToArray()) library.Create(path);
            Assert.NotEmpty(library.Errors.All);
        }
        Log.ToConsole = toConsole;
    }

    [Fact]
    public void Examples_in_the_guide_are_valid()
    {
        var library = Read();
        using var guide = new StreamReader(GetType().Assembly.GetManifestResourceStream("docs/templates.md")!);
        foreach (var example in guide.ReadToEnd().Split("```").Where((part, i) => i % 2 == 1 && part.StartsWith('\n')))
            library.ReadText(example, "docs/templates.md");
        Assert.Equal([], TemplateCheck.Run(library, typeof(WoxComponent).Assembly));
        PictureTest.Draw("notice", _ => library.Create("UI/Sample/NoticeWnd"));
        PictureTest.Draw("yard", _ => library.Create("Prefabs/Scenes/yard/yard.prefab"));
    }

    [Theory]
    [InlineData("BaseWndBagMiddleNode")]
    [InlineData("BaseWndBagSmallNode")]
    public void Screenshot_of_window_frames(string frame) => PictureTest.Draw(frame, _ =>
        Read().Create("UI/Base/" + frame).Child("shownode/titleLb").Get<UILabel>()!.Text = "Expedition rewards");

    [Fact]
    public void Screenshot_of_a_window_made_of_styles() => PictureTest.Draw("styles", _ => Read().Create("UI/Sample/HeroesWnd"));
}
