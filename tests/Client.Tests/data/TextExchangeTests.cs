/*
 * Tests the exchange of texts with translators as plain lines of the form "key | text". Open lists
 * what a language still lacks, and Take checks the returned lines, writes the accepted ones into
 * the translation files of their features and returns the faults. Each test sets up its own
 * temporary source tree.
 */
namespace Client.Tests.Data;

public sealed class TextExchangeTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();

    [Fact]
    public void Imported_translation_keeps_spaces_and_placeholders()
    {
        var feature = folder.CreateSubdirectory("src/Shared/a").FullName;
        File.WriteAllText(Path.Combine(feature, "localization.json"), """{ "A": "Up to ", "B": "\"Yes.\" \"No.\"", "C": "{0} days", "D": "" }""");

        // The space at the end of A is restored from the English text. B must keep two separately
        // quoted answers, and C has lost its {0}, so both are refused. D has no English text and
        // is passed over without a fault. Faults start with the position of their line, counted
        // from 1.
        var faults = new TextExchange(folder.FullName, "fr").Take(["A | Jusqu’à", "B | « Oui. » « Non. »", "C | jours", "D | rien"]);

        Assert.Equal(["2: B: each answer must be", "3: C: the placeholders differ from"], faults.Select(static fault => string.Join(' ', fault.Split(" ").Take(6))));
        Assert.Contains("[\"Up to \", \"Jusqu’à \"]", File.ReadAllText(Path.Combine(feature, "translations/fr.json")), StringComparison.Ordinal);
    }

    [Fact]
    public void Features_without_new_translations_keep_their_files_as_they_are()
    {
        // The spaces inside the brackets differ from the format that Take writes, so rewriting the
        // file would show.
        const string byHand = """{ "B": [ "Roof", "Toit" ] }""";
        foreach (var (name, text) in (ReadOnlySpan<(string, string)>)[("a", "Lamp"), ("b", "Roof")])
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory($"src/Shared/{name}").FullName, "localization.json"), $$"""{ "{{name.ToUpperInvariant()}}": "{{text}}" }""");
        var other = Path.Combine(folder.CreateSubdirectory("src/Shared/b/translations").FullName, "fr.json");
        File.WriteAllText(other, byHand);

        Assert.Empty(new TextExchange(folder.FullName, "fr").Take(["A | Lampe"]));

        Assert.True(File.Exists(Path.Combine(folder.FullName, "src/Shared/a/translations/fr.json")));
        Assert.Equal(byHand, File.ReadAllText(other));
    }

    [Fact]
    public void Changed_texts_are_exported_with_their_translation_and_confirmed_when_returned()
    {
        var feature = folder.CreateSubdirectory("src/Shared/a/translations").Parent!.FullName;
        File.WriteAllText(Path.Combine(feature, "localization.json"), """{ "A": "A warm\nlamp", "B": "Roof", "C": "Door" }""");
        File.WriteAllText(Path.Combine(feature, "translations/fr.json"), """{ "A": ["A hot\nlamp", "Une lampe\nchaude"], "C": ["Door", "Porte"] }""");

        string[] lines = [.. new TextExchange(folder.FullName, "fr").Open()];

        // Changed texts come with their old and new English text and the present translation. C is
        // up to date and left out. Line breaks are written as \n, which keeps each text on one
        // line.
        Assert.Equal(["# src/Shared/a", @"# was: A hot\nlamp", @"# now: A warm\nlamp", @"A | Une lampe\nchaude", "B | Roof"], lines);
        // Returning A unchanged confirms its old translation for the new English text. The lines
        // with # are ignored, and afterwards nothing is open.
        Assert.Empty(new TextExchange(folder.FullName, "fr").Take([.. lines[..^1], "B | Toit"]));
        Assert.Empty(new TextExchange(folder.FullName, "fr").Open());
    }

    [Fact]
    public void Every_text_belongs_to_a_feature()
    {
        var packer = new TablePacker(SourceTree.Top);
        // The packer has to run to its end before its list of texts is read.
        foreach (var _ in packer.Pack()) { }
        Assert.DoesNotContain(packer.Texts, static text => text.Folder.Length == 0);
    }

    public void Dispose() => folder.Delete(recursive: true);
}
