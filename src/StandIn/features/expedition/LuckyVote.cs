namespace StandIn;

/// <summary>Votes by week and hero, and the winners of each week.</summary>
public sealed class Ballots
{
    public SortedDictionary<int, SortedDictionary<int, int>> Votes = [];
    public SortedDictionary<int, expedition_vote[]> Results = [];
}

/// <summary>
/// Players vote for next week's lucky heroes, who are stronger on expeditions. The three winners cannot be elected in the following three weeks.
/// </summary>
public sealed class LuckyVote(Game game) : IFeature
{
    const int WinnerCount = 3, WeeksUntilReelection = 3, DaysPerWeek = 7;

    Ballots Ballots => game.Store.Get<Ballots>("expedition-votes");

    public void Register(Routes on)
    {
        on.Msg<expedition_query_vote_c2s>((role, _) => role.Send(new expedition_vote_info_s2c(ToWire(game.Week, StandingsOf(game.Week)), PastVote(1), PastVote(2), PastVote(3))));
        on.Msg<expedition_vote_c2s>(Vote);
    }

    /// <summary>Sends the lucky heroes every day. They only change on Mondays, but the player may have been offline on Monday.</summary>
    public void NewDay(Role role) => role.Send(new expedition_update_lucky_heros_s2c(Lucky()));

    /// <summary>The kinds of heroes who are stronger on this week's expeditions. Players voted for them last week.</summary>
    public int[] Lucky() => [.. Result(game.Week - 1).Select(static winner => winner.protoid)];

    void Vote(Role role, expedition_vote_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_EXPEDITION);
        var own = role.Today<ExpeditionVote>();
        Refusal.If(own.Hero != 0, Refusal.DailyLimitReached);
        Refusal.If(!Candidates(game.Week).Contains(ask.protoid) || !role.Handbook.Heroes.Contains(ask.protoid), Refusal.Failed);
        own.Hero = ask.protoid;
        if (!Ballots.Votes.TryGetValue(game.Week, out var votes)) Ballots.Votes[game.Week] = votes = [];
        votes[ask.protoid] = votes.GetValueOrDefault(ask.protoid) + 1;
        role.Send(new expedition_update_voted_hero_s2c(ask.protoid));
        role.Send(new expedition_vote_success_s2c(ask.protoid, StandingsOf(game.Week).First(ballot => ballot.protoid == ask.protoid).votes));
    }

    expedition_history_vote PastVote(int weeksAgo) => ToWire(game.Week - weeksAgo, Result(game.Week - weeksAgo));

    static expedition_history_vote ToWire(int week, IEnumerable<expedition_vote> ballots) => new(PhaseOf(week), [.. ballots]);

    /// <summary>Returns the name of a week's vote, which is the week's number in the year.</summary>
    static string PhaseOf(int week) => $"{System.Globalization.ISOWeek.GetWeekOfYear(DateTime.UnixEpoch.AddDays((double)week * DaysPerWeek - 3))}";

    /// <summary>Returns the winners of a week. The first call saves the winners, so that they never change.</summary>
    expedition_vote[] Result(int week)
    {
        if (Ballots.Results.TryGetValue(week, out var known)) return known;
        ForgetOldVotes();
        return Ballots.Results[week] = [.. StandingsOf(week).Take(WinnerCount)];
    }

    /// <summary>Keeps the weeks that the window shows, and those before them that decide who could be elected.</summary>
    void ForgetOldVotes()
    {
        foreach (var old in Ballots.Votes.Keys.Concat(Ballots.Results.Keys).Where(week => week < game.Week - 2 * WeeksUntilReelection).ToArray())
        {
            Ballots.Votes.Remove(old);
            Ballots.Results.Remove(old);
        }
    }

    IEnumerable<expedition_vote> StandingsOf(int week) =>
        Candidates(week).Select(hero => new expedition_vote(hero, BotVotesFor(week, hero) + (Ballots.Votes.GetValueOrDefault(week)?.GetValueOrDefault(hero) ?? 0)))
        .OrderByDescending(static ballot => ballot.votes).ThenBy(static ballot => ballot.protoid);

    /// <summary>
    /// Returns the heroes who can be elected: all except the winners of the previous three weeks. The winners of each week depend on the weeks
    /// before. To end this recursion, returns all heroes if the week is at least three weeks in the past.
    /// </summary>
    int[] Candidates(int week)
    {
        var resting = week <= game.Week - WeeksUntilReelection ? []
            : Enumerable.Range(1, WeeksUntilReelection).SelectMany(ago => Result(week - ago)).Select(static winner => winner.protoid).ToHashSet();
        return [.. game.Table<expedition_lucky_proto>()._table.SelectMany(static row => row.models).Select(static model => model.list[0]).Except(resting)];
    }

    /// <summary>The number of votes grows each day until the end of the week.</summary>
    int BotVotesFor(int week, int hero)
    {
        var days = week < game.Week ? DaysPerWeek : game.Weekday;
        return new Random(week * 100_003 + hero).Next(0, BotPlayers.Count / 4) * days / DaysPerWeek;
    }
}
