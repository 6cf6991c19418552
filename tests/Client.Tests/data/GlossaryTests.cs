/*
 * Reads the glossary rows whose first column is a key in the localization table and requires their
 * second column to equal the text loaded for that key.
 */
namespace Client.Tests.Data;

public sealed class GlossaryTests : GameFixture
{
    [Fact]
    public void Terms_that_are_texts_of_the_game_match_them()
    {
        LoadGameTables();
        var terms = File.ReadLines(Path.Combine(SourceTree.Top, "docs/glossary/en.md")).Select(static line => line.Split(" | "))
            .Where(static parts => parts.Length > 1 && localization.Instance.Find(parts[0]) is not null).ToArray();
        Assert.NotEmpty(terms);
        Assert.All(terms, static parts => Assert.Equal(localization.Instance.Find(parts[0])!.word, parts[1]));
    }
}
