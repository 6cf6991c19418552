namespace StandIn;

/// <summary>
/// The game's news: the events that are running now, and a text that changes each day. There is no news yet on the day on which the first player
/// starts on this server.
/// </summary>
public sealed class Notices(Game game) : IFeature
{
    /// <summary>Events that are news while they run, with the keys of their titles and texts, and the scenes in their pictures.</summary>
    static readonly (Season Season, string Title, string Text, string Scene)[] eventNews =
    [
        (EventCalendar.EventDungeon, "CHALLENGE_7_NAME", "CHALLENGE_7_DES", "market"),
        (EventCalendar.LimitedTower, "CHALLENGE_8_NAME", "CHALLENGE_8_DES", "kilnNight"),
        (EventCalendar.NewGuests, "NEWS_GUESTS_TITLE", "NEWS_GUESTS_TEXT", "posterGuests"),
        (EventCalendar.RareItemWeeks, "NEWS_RARE_TITLE", "NEWS_RARE_TEXT", "posterCounter"),
        (EventCalendar.Kiln, "TOWER_2_NAME", "NEWS_KILN_TEXT", "towerKiln"),
        (EventCalendar.BellTower, "TOWER_3_NAME", "NEWS_BELL_TEXT", "towerBell"),
        (EventCalendar.Fair, "ACTIVITY_TITLE_STR", "NEWS_FAIR_TEXT", "posterFair"),
    ];

    /// <summary>The scenes in the pictures of the daily news, in turn.</summary>
    static readonly string[] dailyScenes = ["setOutNight", "posterNews", "townLife", "postroom"];

    public void Register(Routes on) => on.Web("/notices", ask => new { result = "ok", contents = HasNews ? News(ask["language"]).ToArray() : [] });

    bool HasNews => game.Players.DefaultIfEmpty().Min() is not 0 and var first && game.Role(first).DaysSinceCreation > 1;

    /// <summary>Returns the news, oldest first.</summary>
    IEnumerable<object> News(string language)
    {
        // Web requests use the old code "in" for Indonesian. Ignores unknown languages, since the texts of each requested language stay in memory.
        var code = language == "in" ? "id" : GameData.Languages.Contains(language) ? language : "";
        var count = Enumerable.Range(1, int.MaxValue).TakeWhile(number => game.Table<localization>().Find($"NEWS_{number}_TITLE") is not null).Count();
        var ofToday = game.Today % count + 1;
        var running = eventNews.Where(notice => notice.Season.At(game).State == Season.Running)
            .Select(notice => (Day: game.DayOf(notice.Season.Span(game).Start), notice.Title, notice.Text, notice.Scene));
        return running.Prepend((game.Today, $"NEWS_{ofToday}_TITLE", $"NEWS_{ofToday}_TEXT", dailyScenes[ofToday % dailyScenes.Length])).OrderBy(static notice => notice.Item1)
            .Select((notice, i) => new { id = i + 1, caption = game.Text(notice.Item2, code), contents = game.Text(notice.Item3, code),
                date = $"{game.Date.AddDays(notice.Item1 - game.Today):yyyy-MM-dd}", banner = "", picture = notice.Item4 });
    }
}
