using System.Text.Json.Nodes;
using Engine;

namespace StandIn.Tests;

public sealed class NewsTests : RoleFixture
{
    [Fact]
    public async Task Daily_notice_names_the_open_modes()
    {
        Assert.Equal("", await ReadNews());
        string? before = null;
        for (var day = 0; day < 28; day++)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            var (board, weekday) = (await ReadNews(), WithRole(static role => role.Game.Weekday));
            Assert.NotEqual(before, before = board);
            Assert.Equal((weekday <= 4, weekday >= 4, weekday >= 5), (board.Contains("|Kiln|"), board.Contains("|Bell Tower|"), board.Contains("|At the fair|")));
            Assert.InRange(board.Count(static letter => letter == '\n'), 3, 6);
            if (weekday == 4) Assert.Contains("|Glockenturm|", await ReadNews("de"));
        }
    }

    /// <summary>Returns the title and text of each news item, one per line. The latest item is last.</summary>
    async Task<string> ReadNews(string language = "en")
    {
        var notices = JsonNode.Parse(await Player.PostForm("/notices", ("language", language)))!["contents"]!.AsArray();
        var dates = notices.Select(static piece => (string)piece!["date"]!).ToArray();
        Assert.Equal(dates.Order(), dates);
        Assert.All(notices, static piece => Assert.True(Scenery.HasView((string)piece!["picture"]!)));
        return string.Concat(notices.Select(static piece => $"|{piece!["caption"]}|{piece["contents"]}\n"));
    }
}
