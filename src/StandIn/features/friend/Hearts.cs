/*
 * Counts the hearts that players receive and remembers whom each player has given one today. Total
 * counts are in a HeartBook shared by the whole game, while HeartsGiven belongs to one role and
 * one day. Give checks and records the gift, and Add raises the count and informs the receiver.
 */
namespace StandIn;

/// <summary>Players can give hearts to other players, at most one a day to the same player.</summary>
public sealed class Hearts(Game game) : IFeature
{
    const int AlreadyGivenError = 67;

    public void Register(Routes on) => on.Msg<like_do_c2s>(Give);

    public void OnLogin(Role role) => role.Send(new like_init_s2c(Of(game, role.Id), [.. role.Today<HeartsGiven>().Roles]));

    public void NewDay(Role role) => role.Send(new like_clear_liked_role_s2c());

    public void RemoveRole(Role role) => Book(game).Counts.Remove(role.Id);

    /// <summary>
    /// Adds the stored count, or 0 without an entry, to the number that BotPlayers supplies for the
    /// ID.
    /// </summary>
    public static int Of(Game game, long id) => BotPlayers.HeartsOf(game, id) + Book(game).Counts.GetValueOrDefault(id);

    internal static void Add(Game game, long id)
    {
        var counts = Book(game).Counts;
        counts[id] = counts.GetValueOrDefault(id) + 1;
        // Simulated players get the higher count, but no leaderboard update or message.
        if (BotPlayers.Is(id)) return;
        var liked = game.Role(id);
        liked.UpdateLeaderboard(RankDefine.RankType.BE_LIKED_TIMES);
        liked.Send(new like_update_be_liked_times_s2c(Of(game, id)));
    }

    void Give(Role role, like_do_c2s ask)
    {
        Refusal.If(ask.roleid == role.Id || !game.Registry.Roles.ContainsValue(ask.roleid), Refusal.Failed);
        var given = role.Today<HeartsGiven>().Roles;
        // The list only covers today, so the same player can get another heart tomorrow.
        Refusal.If(given.Contains(ask.roleid), AlreadyGivenError);
        given.Add(ask.roleid);
        Add(game, ask.roleid);
        role.Send(new like_do_success_s2c(ask.roleid));
        role.Send(new like_add_liked_role_s2c(ask.roleid));
        role.SendRelationships();
        role.Report(PlayerAction.GaveHeart);
    }

    static HeartBook Book(Game game) => game.Store.Get<HeartBook>("hearts");

    public sealed class HeartBook
    {
        public SortedDictionary<long, int> Counts = [];
    }

    [SavedAs("Given")]
    public sealed class HeartsGiven
    {
        public List<long> Roles = [];
    }
}
