using System.Text.Json;

namespace Client.Tests.Data;

/// <summary>
/// Tests the translations of "level". In English, the word means both a player's level and a stage of an exploration. Most languages have a different
/// word for each.
/// </summary>
public sealed class LevelWordTests
{
    static readonly string textFolder = Path.Combine(SourceTree.Top, "src/Shared");

    public static TheoryData<string> Languages => [.. TablePacker.Languages];

    [Theory, MemberData(nameof(Languages))]
    public void Locked_difficulty_names_the_players_level(string language) =>
        Assert.Equal(TextOf(language, "player/hero/growth", "COMMON_LEVEL_DIAN_NUM_LB"), TextOf(language, "modes/exploration/chapters", "EXPLORE_DIFFICULTY_LEVEL_LOCK_STR"));

    static string? TextOf(string language, string feature, string key)
    {
        using var words = JsonDocument.Parse(File.ReadAllText(Translations.PathIn(Path.Combine(textFolder, feature), language)));
        return words.RootElement.GetProperty(key)[1].GetString();
    }
}
