using Client;

namespace StandIn;

/// <summary>The news service. On the day on which the first captain comes, nothing has happened yet.</summary>
public sealed class Notices(Game game) : IFeature
{
    const int DaysApart = 3;

    public void Register(Routes on) => on.Web("/notices", ask => new { result = "ok", contents = HasPast ? News(ask["language"]).ToArray() : [] });

    bool HasPast =>
        game.Registry.Roles.Values.Where(static id => !Neighbours.Is(id)).DefaultIfEmpty().Min() is not 0 and var first && Game.DayOf(game.Role(first).State<RoleRecord>().Created) < game.Today;

    IEnumerable<object> News(string language)
    {
        // Two letters, of which one language has others on the web.
        var code = language == "in" ? "id" : language.Length == 2 && language.All(char.IsAsciiLetterLower) ? language : "";
        var (texts, english) = (game.Table<localization>(code), game.Table<localization>());
        string Text(string key) => texts.Find(key)?.word is { Length: > 0 } word ? word : english.Find(key)!.word;
        var count = Enumerable.Range(1, int.MaxValue).TakeWhile(number => english.Find($"NEWS_{number}_TITLE") is not null).Count();
        for (var number = 1; number <= count; number++)
        {
            var date = game.Date.AddDays((number - count) * DaysApart);
            yield return new { id = number, caption = Text($"NEWS_{number}_TITLE"), contents = Text($"NEWS_{number}_TEXT"), date = $"{date:yyyy-MM-dd}", banner = "" };
        }
    }
}
