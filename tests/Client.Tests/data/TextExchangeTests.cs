namespace Client.Tests.Data;

public sealed class TextExchangeTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();

    [Fact]
    public void Translations_keep_what_the_game_relies_on()
    {
        var feature = folder.CreateSubdirectory("src/Client/a").FullName;
        File.WriteAllText(Path.Combine(feature, "localization.json"), """{ "A": "Up to ", "B": "\"Yes.\" \"No.\"", "C": "{0} days", "D": "" }""");

        var faults = new TextExchange(folder.FullName, "fr").Take(["A | Jusqu’à", "B | « Oui. » « Non. »", "C | jours", "D | rien"]);

        Assert.Equal(["2: B: the answers stand between", "3: C: other places for arguments"], faults.Select(static fault => string.Join(' ', fault.Split(" ").Take(6))));
        Assert.Contains("[\"Up to \", \"Jusqu’à \"]", File.ReadAllText(Path.Combine(feature, "translations/fr.json")), StringComparison.Ordinal);
    }

    [Fact]
    public void Features_without_new_translations_keep_their_files_as_they_are()
    {
        const string byHand = """{ "B": [ "Roof", "Toit" ] }""";
        foreach (var (name, text) in (ReadOnlySpan<(string, string)>)[("a", "Lamp"), ("b", "Roof")])
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory($"src/Client/{name}").FullName, "localization.json"), $$"""{ "{{name.ToUpperInvariant()}}": "{{text}}" }""");
        var other = Path.Combine(folder.CreateSubdirectory("src/Client/b/translations").FullName, "fr.json");
        File.WriteAllText(other, byHand);

        Assert.Empty(new TextExchange(folder.FullName, "fr").Take(["A | Lampe"]));

        Assert.True(File.Exists(Path.Combine(folder.FullName, "src/Client/a/translations/fr.json")));
        Assert.Equal(byHand, File.ReadAllText(other));
    }

    [Fact]
    public void Every_text_belongs_to_a_feature()
    {
        var packer = new TablePacker(SourceTree.Top);
        foreach (var _ in packer.Pack()) { }
        Assert.DoesNotContain(packer.Texts, static text => text.Folder.Length == 0);
    }

    public void Dispose() => folder.Delete(recursive: true);
}
