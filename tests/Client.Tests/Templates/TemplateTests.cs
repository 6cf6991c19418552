/*
 * Reads the templates of the game's and the tests' own assemblies into a new library, checks them
 * against their classes and draws one sample window.
 */
using Engine;
using Pictures;

namespace Client.Tests;

public class TemplateTests
{
    static TemplateLibrary Read()
    {
        var library = new TemplateLibrary();
        library.ReadAssembly(typeof(WoxComponent).Assembly);
        library.ReadAssembly(typeof(HeroListWnd).Assembly);
        return library;
    }

    [Fact]
    public void Every_template_can_be_made_and_has_what_its_classes_look_for()
    {
        var library = Read();
        // Both checks use the library filled from both assemblies, and their faults are joined so
        // that one run reports them together.
        string[] faults = [.. TemplateCheck.Run(library, typeof(WoxComponent).Assembly), .. TemplateCheck.Run(library, typeof(HeroListWnd).Assembly)];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_window_opens_from_its_template() => PictureTest.Draw("sample-window", world =>
    {
        var window = Read().Create("Prefabs/UI/Sample/HeroListWnd.prefab").Add<HeroListWnd>();
        window.Show("Aldous", "Brida", "Corvin", "Dagna");
        // One row for each name; the hidden cell that was copied is not counted.
        Assert.Equal(4, window.Cells.Count);
    });
}
