/*
 * Keeps each player's friends, contacts and ignored players, and the friend requests that are
 * still open. Requests sit in two dictionaries from player ID to time. One between real players is
 * stored twice, in the sender's SentRequests and the receiver's ReceivedRequests, and accepting,
 * refusing or ignoring clears both entries. With a simulated player, only the real player's side
 * of a request or friendship is stored: CatchUp answers requests to simulated players, and NewDay
 * creates requests from them. Handlers check their conditions through Refusal, change the stored
 * state and send matching messages, so that clients stay in step.
 */
using static Shared.FriendType;

namespace StandIn;

/// <summary>Friends, contacts and ignored players. Simulated players accept every friend request after a moment.</summary>
public sealed class Friends(Game game) : IFeature
{
    /// <summary>
    /// Error codes that are passed to Refusal when a request to the server cannot be fulfilled.
    /// </summary>
    internal const int ListIsFull = 61, TheirListIsFull = 62, IgnoreListIsFull = 63, PlayerIsBlocked = 64, AlreadyRequested = 65;
    /// <summary>
    /// Keys of the rows in friend_common_proto from which Limit reads the sizes of the two lists.
    /// </summary>
    const string MaxFriendsRow = "1", MaxIgnoredRow = "3";
    const int SuggestionCount = 8, MaxSearchResults = 10, MaxRequests = 30;
    /// <summary>The shortest time after which a simulated player accepts a friend request.</summary>
    const int MinAcceptSeconds = 8;
    /// <summary>Each simulated player waits up to this much longer before accepting.</summary>
    const int ExtraAcceptSeconds = 40;
    /// <summary>Simulated players only send friend requests to players of at least this level.</summary>
    const int MinLevelForRequests = 5;
    /// <summary>Simulated players send no friend requests to players with this many friends.</summary>
    const int EnoughFriends = 8;

    /// <summary>
    /// Connects client messages to the methods below. Refusing everything works on a copy of the
    /// keys, because Refuse removes entries from the dictionary during the loop.
    /// </summary>
    public void Register(Routes on)
    {
        on.Msg<add_friend_c2s>(Add);
        on.Msg<delete_friend_c2s>(Delete);
        on.Msg<friend_agree_c2s>((role, ask) => AcceptRequest(role, ask.roleid));
        on.Msg<friend_refuse_c2s>((role, ask) =>
        {
            Refuse(role, ask.roleid);
            role.Send(new friend_refuse_success_s2c(ask.roleid));
        });
        on.Msg<friend_agree_all_c2s>((role, _) => AcceptAllRequests(role));
        on.Msg<friend_refuse_all_c2s>((role, _) =>
        {
            foreach (var id in role.Relationships.ReceivedRequests.Keys.ToArray()) Refuse(role, id);
            role.Send(new friend_refuse_all_success_s2c());
        });
        on.Msg<friend_query_recommend_c2s>((role, _) => role.Send(new friend_recommend_s2c([.. SuggestedFriends(role).Take(SuggestionCount).Select(id => StrangerToWire(role, id))])));
        on.Msg<friend_search_player_c2s>((role, ask) => role.Send(new friend_search_player_result_s2c([.. Search(role, ask.name.Trim()).Select(id => StrangerToWire(role, id))])));
    }

    /// <summary>
    /// Removes relationships and requests whose player is no longer registered, then sends the
    /// complete lists. Afterwards it rebuilds SentData from what was just sent, so that later
    /// checks for changes compare against it.
    /// </summary>
    public void OnLogin(Role role)
    {
        var relationships = role.Relationships;
        var known = game.Registry.Roles.Values.ToHashSet();
        relationships.All.RemoveAll(relationship => !known.Contains(relationship.Role));
        // The array is needed because RemoveRequests changes the dictionaries that this query
        // reads.
        foreach (var id in relationships.ReceivedRequests.Keys.Concat(relationships.SentRequests.Keys).Where(id => !known.Contains(id)).ToArray())
            RemoveRequests(relationships, id);
        role.Send(new init_friend_s2c([.. relationships.All.Select(role.ToWire)], [.. relationships.SentRequests.Keys],
            [.. relationships.ReceivedRequests.Keys.Select(id => StrangerToWire(role, id))]));
        relationships.SentData.Clear();
        // One player can have several relationships with the role, so Distinct records each ID
        // once.
        foreach (var id in relationships.All.Select(static relationship => relationship.Role).Distinct()) role.RecordSentData(id, role.FriendDataOf(id));
    }

    /// <summary>
    /// Accepts requests to simulated players once their waiting time is over. The time follows from
    /// the ID, so it stays the same at every check: for ID 1005, 1005 % 40 = 5, which gives 8 + 5 =
    /// 13 seconds.
    /// </summary>
    public void CatchUp(Role role)
    {
        if (!role.IsPlaying) return;
        foreach (var (id, time) in role.Relationships.SentRequests
                     .Where(request => BotPlayers.Is(request.Key) && game.Now - request.Value >= MinAcceptSeconds + request.Key % ExtraAcceptSeconds).ToArray())
        {
            // The request ends here even if no friendship results, because the role's list is full
            // or the role now ignores the player. The client is told in either case.
            role.Relationships.SentRequests.Remove(id);
            if (HasRoom(role) && role.RelationshipWith(id, BLACKLIST) is null) Befriend(role, id);
            role.Send(new friend_delete_apply_s2c(id));
        }
        // Checks the friend list for changes only when the client polls the server, not at every request.
        if (game.Request is { IsPoll: true }) role.SendRelationships();
    }

    /// <summary>Sends a friend request from a simulated player if the role has few friends.</summary>
    public void NewDay(Role role)
    {
        if (role[RoleKey.Level] < MinLevelForRequests || role.Relationships.ReceivedRequests.Count > 0 || role.RelationshipsOf(FRIEND).Count() >= EnoughFriends)
            return;
        // Suggestions list real players first, so this skips to the first simulated one.
        // FirstOrDefault returns 0 if there is none, and the pattern then ends the method.
        if (SuggestedFriends(role).FirstOrDefault(BotPlayers.Is) is not (not 0 and var id)) return;
        role.Relationships.ReceivedRequests[id] = game.Now;
        role.Send(new friend_be_apply_s2c(StrangerToWire(role, id)));
    }

    /// <summary>
    /// Removes the deleted role from the relationships and requests of all other players. Only
    /// those who had an open request with the role get a message about it.
    /// </summary>
    public void RemoveRole(Role role)
    {
        foreach (var id in game.Players.Where(id => id != role.Id))
        {
            var other = game.Role(id);
            foreach (var type in (FriendType[])[FRIEND, STRANGER, BLACKLIST]) other.Part(role.Id, type);
            if (other.Relationships.ReceivedRequests.Remove(role.Id)) other.Send(new friend_delete_be_apply_s2c(role.Id));
            if (other.Relationships.SentRequests.Remove(role.Id)) other.Send(new friend_delete_apply_s2c(role.Id));
        }
    }

    void Add(Role role, add_friend_c2s ask)
    {
        // Registry.Roles maps names to IDs, so this looks for the ID among the values. Later steps
        // can rely on a registered player other than the role.
        Refusal.If(ask.roleid == role.Id || !game.Registry.Roles.ContainsValue(ask.roleid), Refusal.Failed);
        switch ((FriendType)ask.type)
        {
            case FRIEND:
                RequestFriendship(role, ask.roleid);
                break;
            case STRANGER:
                Refusal.If(role.IsBlocked(ask.roleid), PlayerIsBlocked);
                role.AddRelationship(ask.roleid, STRANGER);
                break;
            case BLACKLIST:
                Ignore(role, ask.roleid);
                break;
            default:
                throw new Refusal(Refusal.Failed);
        }
    }

    /// <summary>
    /// Sends a friend request, or makes both players friends at once if the other player has
    /// already asked. In that case AcceptRequest does the remaining checks.
    /// </summary>
    void RequestFriendship(Role role, long id)
    {
        Refusal.If(role.IsBlocked(id), PlayerIsBlocked);
        Refusal.If(role.RelationshipWith(id, FRIEND) is not null, Refusal.Failed);
        Refusal.If(role.Relationships.SentRequests.ContainsKey(id), AlreadyRequested);
        Refusal.If(!HasRoom(role), ListIsFull);
        if (role.Relationships.ReceivedRequests.ContainsKey(id))
        {
            AcceptRequest(role, id);
            return;
        }
        role.Relationships.SentRequests[id] = game.Now;
        role.Send(new friend_add_apply_s2c(id));
        role.Send(new friend_send_request_success_s2c());
        // A simulated player needs no entry on the receiving side. CatchUp finds the request in
        // the role's SentRequests.
        if (BotPlayers.Is(id)) return;
        var other = game.Role(id);
        // The request is already in SentRequests here, but a refusal undoes changes, so a full
        // list on the other side leaves no half-stored request.
        Refusal.If(other.Relationships.ReceivedRequests.Count >= MaxRequests, TheirListIsFull);
        other.Relationships.ReceivedRequests[role.Id] = game.Now;
        other.Send(new friend_be_apply_s2c(StrangerToWire(other, role.Id)));
    }

    /// <summary>Adds a player to the role's list of ignored players. Ends the friendship and deletes all requests between the two players.</summary>
    void Ignore(Role role, long id)
    {
        Refusal.If(role.RelationshipWith(id, BLACKLIST) is not null, Refusal.Failed);
        Refusal.If(role.RelationshipsOf(BLACKLIST).Count() >= Limit(MaxIgnoredRow), IgnoreListIsFull);
        // Clears everything else between the two players before the new entry is added. Refuse
        // also deletes the other player's sent request, and the two steps after it delete a
        // request in the opposite direction on both sides.
        EndFriendship(role, id);
        role.Part(id, STRANGER);
        if (role.Relationships.ReceivedRequests.ContainsKey(id)) Refuse(role, id);
        if (role.Relationships.SentRequests.Remove(id)) role.Send(new friend_delete_apply_s2c(id));
        if (!BotPlayers.Is(id) && game.Role(id).Relationships.ReceivedRequests.Remove(role.Id)) game.Role(id).Send(new friend_delete_be_apply_s2c(role.Id));
        role.AddRelationship(id, BLACKLIST);
    }

    void Delete(Role role, delete_friend_c2s ask)
    {
        // A friendship ends for both players, while other types exist only on the role's side.
        // Both calls return false if there was nothing to delete, which leads to the refusal
        // below.
        var isThere = (FriendType)ask.type == FRIEND ? EndFriendship(role, ask.roleid) : role.Part(ask.roleid, (FriendType)ask.type);
        Refusal.If(!isThere, Refusal.Failed);
        role.Send(new friend_delete_success_s2c(ask.roleid, ask.type));
    }

    /// <summary>Ends a friendship for both players. Returns false if there was none.</summary>
    bool EndFriendship(Role role, long id)
    {
        if (!role.Part(id, FRIEND)) return false;
        if (!BotPlayers.Is(id)) game.Role(id).Part(role.Id, FRIEND);
        return true;
    }

    /// <summary>
    /// Accepts a friend request. Deletes the request before adding the friend, since clients would otherwise keep showing the request.
    /// </summary>
    void AcceptRequest(Role role, long id)
    {
        // Removing the entry also checks that the request exists. If one of the lists is full, the
        // refusal restores the entry, so the request can be accepted later.
        Refusal.If(!role.Relationships.ReceivedRequests.Remove(id), Refusal.Failed);
        Refusal.If(!HasRoom(role), ListIsFull);
        Refusal.If(!BotPlayers.Is(id) && !HasRoom(game.Role(id)), TheirListIsFull);
        role.Send(new friend_delete_be_apply_s2c(id));
        Befriend(role, id);
        role.Send(new friend_agree_success_s2c(id));
        RemoveSentRequest(role, id);
    }

    /// <summary>
    /// Accepts as many requests as fit. The conditions are checked again before each one, since
    /// every new friend takes a place and a refusal inside AcceptRequest would undo those already
    /// accepted. Requests that do not fit stay open.
    /// </summary>
    void AcceptAllRequests(Role role)
    {
        Refusal.If(!HasRoom(role), ListIsFull);
        foreach (var id in role.Relationships.ReceivedRequests.Keys.ToArray())
            if (HasRoom(role) && (BotPlayers.Is(id) || HasRoom(game.Role(id)))) AcceptRequest(role, id);
        role.Send(new friend_agree_all_success_s2c());
    }

    /// <summary>
    /// Deletes a received request on both sides and tells both clients. It refuses if there is no
    /// such request, so Ignore checks for one first.
    /// </summary>
    void Refuse(Role role, long id)
    {
        Refusal.If(!role.Relationships.ReceivedRequests.Remove(id), Refusal.Failed);
        role.Send(new friend_delete_be_apply_s2c(id));
        RemoveSentRequest(role, id);
    }

    /// <summary>
    /// Deletes the sender's copy of a request that the role has received. Simulated senders have no
    /// copy.
    /// </summary>
    void RemoveSentRequest(Role role, long id)
    {
        if (!BotPlayers.Is(id) && game.Role(id).Relationships.SentRequests.Remove(role.Id)) game.Role(id).Send(new friend_delete_apply_s2c(role.Id));
    }

    /// <summary>
    /// Adds the friendship to both players, or only to the role if the friend is simulated. Callers
    /// check for room beforehand.
    /// </summary>
    void Befriend(Role role, long id)
    {
        AddFriend(role, id);
        if (!BotPlayers.Is(id)) AddFriend(game.Role(id), role.Id);
    }

    static void AddFriend(Role role, long friend)
    {
        // Looked up before the relationship is added. A friend listed in EndedFriendships does not
        // count as a new one, so ending and renewing a friendship does not report MadeFriend
        // again.
        var isNew = !role.Relationships.EndedFriendships.ContainsKey(friend);
        role.AddRelationship(friend, FRIEND);
        if (isNew) role.Report(PlayerAction.MadeFriend);
    }

    /// <summary>Returns suggestions for new friends: real players before simulated ones, and players who are online before others.</summary>
    IEnumerable<long> SuggestedFriends(Role role) => game.Registry.Roles.Values.Where(id => CanBeSuggested(role, id))
        .OrderBy(BotPlayers.Is).ThenByDescending(id => game.Role(id).IsActive).ThenBy(_ => GameRandom.Next(int.MaxValue)).ToArray();

    /// <summary>
    /// Leaves out the role itself, friends, ignored players and anyone with an open request in
    /// either direction. Contacts can still be suggested.
    /// </summary>
    bool CanBeSuggested(Role role, long id) => id != role.Id && role.RelationshipWith(id, FRIEND) is null && role.RelationshipWith(id, BLACKLIST) is null
        && !role.Relationships.SentRequests.ContainsKey(id) && !role.Relationships.ReceivedRequests.ContainsKey(id);

    /// <summary>Returns players whose names start with the text. Exact matches come first.</summary>
    IEnumerable<long> Search(Role role, string name)
    {
        var (exact, sought) = (PlayerNames.Normalize(name).ToLowerInvariant(), PlayerNames.SearchKeyOf(name));
        // An empty search key would match every name, so it returns nothing. False sorts before
        // true, which puts names that start with the normalized text first, and shorter names lead
        // within each group.
        return sought.Length == 0 ? [] : game.Registry.Roles.Where(each => each.Value != role.Id && PlayerNames.SearchKeyOf(each.Key).StartsWith(sought, StringComparison.Ordinal))
            .OrderBy(each => !each.Key.StartsWith(exact, StringComparison.Ordinal)).ThenBy(static each => each.Key.Length).Take(MaxSearchResults).Select(static each => each.Value);
    }

    /// <summary>
    /// Uses a temporary relationship that is not added to the role, so players without a
    /// relationship can be sent in the same format as friends.
    /// </summary>
    static f StrangerToWire(Role role, long id) => role.ToWire(new Relationship { Role = id });

    static void RemoveRequests(Relationships relationships, long id)
    {
        relationships.ReceivedRequests.Remove(id);
        relationships.SentRequests.Remove(id);
    }

    bool HasRoom(Role role) => role.RelationshipsOf(FRIEND).Count() < Limit(MaxFriendsRow);

    /// <summary>
    /// A missing row gives 0, which means that no one can be added to that list.
    /// </summary>
    int Limit(string row) => game.Table<friend_common_proto>().Find(row)?.value ?? 0;
}
