using RankType = Shared.RankDefine.RankType;

namespace StandIn;

public interface ILeaderboardSource
{
    bool HasScoresFor(RankType type);

    /// <summary>The player's score. 0 if the player is not ranked.</summary>
    int Score(Role role, RankType type);

    /// <summary>The heroes shown next to a player's name.</summary>
    display_hero[] Heroes(Role viewer, long role) => [];
}

/// <summary>The scores of all players and the times they were reached. If two scores are equal, the earlier one ranks higher.</summary>
public sealed class RankBook
{
    public sealed class Entry
    {
        public int Score;
        [JsonPropertyName("Since")] public int ScoreTime;
    }

    /// <summary>The players' entries, by type of leaderboard and role ID.</summary>
    [JsonPropertyName("Kinds")] public SortedDictionary<int, SortedDictionary<long, Entry>> EntriesByType = [];
}

/// <summary>The leaderboards, with real and simulated players. If scores are equal, simulated players rank higher.</summary>
public sealed class Ranks(Game game) : IFeature
{
    const int MaxShown = 50;

    public void Register(Routes on) => on.Msg<rank_infos_c2s>(SendLeaderboard);

    public void RemoveRole(Role role)
    {
        foreach (var kind in Book.EntriesByType.Values) kind.Remove(role.Id);
    }

    RankBook Book => game.Store.Get<RankBook>("ranks");

    void SendLeaderboard(Role role, rank_infos_c2s ask)
    {
        var type = (RankType)ask.type;
        Refusal.If(!Enum.IsDefined(type), Refusal.Failed);
        var (source, players) = (SourceOf(type), EntriesOf(type));
        foreach (var id in game.Players) RecordScore(game.Role(id), type, source);
        (long Id, int Score, int Since)[] all =
        [
            .. players.Select(static player => (player.Key, player.Value.Score, player.Value.ScoreTime))
                .Concat(BotScores(type)).Where(static one => one.Item2 > 0).OrderByDescending(static one => one.Item2).ThenBy(static one => one.Item3).ThenBy(static one => one.Item1),
        ];
        msg_rank_info[] shown = [.. all.Take(MaxShown).Select((one, i) =>
        {
            var player = game.Role(one.Id);
            return new msg_rank_info(i + 1, one.Id, one.Score, one.Since, player.Display(), source?.Heroes(role, one.Id) ?? [], player.Circle(ChatChannelType.GUILD)?.NameOf(player) ?? "");
        })];
        var entry = players.GetValueOrDefault(role.Id);
        role.Send(new rank_infos_s2c(ask.type, shown, Array.FindIndex(all, one => one.Id == role.Id) + 1, entry?.Score ?? 0, entry?.ScoreTime ?? 0));
    }

    /// <summary>Updates a player's score right after a change, so that ties are decided by the time the score was reached.</summary>
    internal void RecordScore(Role role, RankType type) => RecordScore(role, type, SourceOf(type));

    void RecordScore(Role role, RankType type, ILeaderboardSource? source)
    {
        var (known, score) = (EntriesOf(type), source?.Score(role, type) ?? Score(role, type));
        if (!known.TryGetValue(role.Id, out var entry)) known[role.Id] = entry = new();
        if (entry.Score != score) (entry.Score, entry.ScoreTime) = (score, game.Now);
    }

    ILeaderboardSource? SourceOf(RankType type) => game.Features.OfType<ILeaderboardSource>().FirstOrDefault(feature => feature.HasScoresFor(type));

    SortedDictionary<long, RankBook.Entry> EntriesOf(RankType type)
    {
        if (!Book.EntriesByType.TryGetValue((int)type, out var known)) Book.EntriesByType[(int)type] = known = [];
        return known;
    }

    /// <summary>Returns scores for leaderboards that no other feature provides.</summary>
    int Score(Role role, RankType type) => type switch
    {
        RankType.ACHIEVE_POINT => (int)role[RoleKey.KeyOfResource(ResourceTypeDefine.ACHIEVEPOINT)],
        RankType.BE_LIKED_TIMES => Hearts.Of(game, role.Id),
        RankType.COLLECT_RATE => role.Handbook.Heroes.Count * Units.PerMille / Math.Max(1, game.Table<servant_hero_proto>()._table.Count(static row => row.Isopen == 1)),
        _ => 0,
    };

    IEnumerable<(long, int, int)> BotScores(RankType type) => BotPlayers.All(game).Select(id => (id, ScoreOfBot(id, type), 0));

    /// <summary>
    /// Returns the score of a simulated player. The scores rise about as fast as those of real players (docs/balance.md), but no simulated player
    /// ever knows all heroes. On the expedition leaderboards, their score is 0, so they are not listed there.
    /// </summary>
    int ScoreOfBot(long id, RankType type)
    {
        const int maxGlory = 6000, daysToHalfOfGlory = 45, daysToHalfOfHeroes = 12;
        var days = BotPlayers.DaysPlayed(game, id);
        return type switch
        {
            RankType.MIRROR => First(3) + days * 9 / 2,
            RankType.ACHIEVE_POINT => BotPlayers.Grow(First(45), maxGlory, days, daysToHalfOfGlory),
            RankType.BE_LIKED_TIMES => Hearts.Of(game, id),
            RankType.COLLECT_RATE => BotPlayers.Grow(First(14), Units.PerMille, days, daysToHalfOfHeroes),
            _ => 0,
        };

        int First(int perLevel) => BotPlayers.FirstLevelOf(id) * perLevel + (int)(id % 7) * perLevel / 4;
    }
}

public sealed partial class Role
{
    /// <summary>Must be called after every change that affects a leaderboard.</summary>
    internal void UpdateLeaderboard(RankType type) => Game.Get<Ranks>().RecordScore(this, type);
}
