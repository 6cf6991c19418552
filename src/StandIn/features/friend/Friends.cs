using static Client.FriendType;

namespace StandIn;

/// <summary>Friends, contacts and ignored players. Simulated players accept every friend request after a moment.</summary>
public sealed class Friends(Game game) : IFeature
{
    internal const int ListIsFull = 61, TheirListIsFull = 62, IgnoresTooMany = 63, PlayerIsBlocked = 64, HasAsked = 65;
    const string MaxFriends = "1", MaxIgnored = "3";
    const int Offered = 8, Found = 10, MaxRequests = 30;
    /// <summary>Simulated players accept a friend request after MinAcceptSeconds at the earliest, and up to ExtraAcceptSeconds later.</summary>
    const int MinAcceptSeconds = 8, ExtraAcceptSeconds = 40;
    /// <summary>
    /// Simulated players send friend requests to players whose level is at least MinLevelForRequests and who have fewer than EnoughFriends friends.
    /// </summary>
    const int MinLevelForRequests = 5, EnoughFriends = 8;

    public void Register(Routes on)
    {
        on.Msg<add_friend_c2s>(Add);
        on.Msg<delete_friend_c2s>(Delete);
        on.Msg<friend_agree_c2s>((role, ask) => Agree(role, ask.roleid));
        on.Msg<friend_refuse_c2s>((role, ask) =>
        {
            Refuse(role, ask.roleid);
            role.Send(new friend_refuse_success_s2c(ask.roleid));
        });
        on.Msg<friend_agree_all_c2s>((role, _) => AgreeAll(role));
        on.Msg<friend_refuse_all_c2s>((role, _) =>
        {
            foreach (var id in role.Bonds.Asking.Keys.ToArray()) Refuse(role, id);
            role.Send(new friend_refuse_all_success_s2c());
        });
        on.Msg<friend_query_recommend_c2s>((role, _) => role.Send(new friend_recommend_s2c([.. Strangers(role).Take(Offered).Select(id => Stranger(role, id))])));
        on.Msg<friend_search_player_c2s>((role, ask) => role.Send(new friend_search_player_result_s2c([.. Search(role, ask.name.Trim()).Select(id => Stranger(role, id))])));
    }

    public void OnLogin(Role role)
    {
        var bonds = role.Bonds;
        var known = game.Registry.Roles.Values.ToHashSet();
        bonds.All.RemoveAll(bond => !known.Contains(bond.Role));
        foreach (var id in bonds.Asking.Keys.Concat(bonds.Asked.Keys).Where(id => !known.Contains(id)).ToArray()) Drop(bonds, id);
        role.Send(new init_friend_s2c([.. bonds.All.Select(role.ToWire)], [.. bonds.Asked.Keys], [.. bonds.Asking.Keys.Select(id => Stranger(role, id))]));
        bonds.Told.Clear();
        foreach (var id in bonds.All.Select(static bond => bond.Role).Distinct()) role.Note(id, role.Seen(id));
    }

    public void CatchUp(Role role)
    {
        if (!role.IsPlaying) return;
        foreach (var (id, time) in role.Bonds.Asked.Where(asked => BotPlayers.Is(asked.Key) && game.Now - asked.Value >= MinAcceptSeconds + asked.Key % ExtraAcceptSeconds).ToArray())
        {
            role.Bonds.Asked.Remove(id);
            if (HasRoom(role) && role.BondWith(id, BLACKLIST) is null) Befriend(role, id);
            role.Send(new friend_delete_apply_s2c(id));
        }
        // Checks the friend list for changes only when the client polls the server, not at every request.
        if (game.Request is { IsPoll: true }) role.SendBonds();
    }

    /// <summary>Sends a friend request from a simulated player if the role has few friends.</summary>
    public void NewDay(Role role)
    {
        if (role[RoleKey.Level] < MinLevelForRequests || role.Bonds.Asking.Count > 0 || role.BondsOf(FRIEND).Count() >= EnoughFriends) return;
        if (Strangers(role).FirstOrDefault(BotPlayers.Is) is not (not 0 and var id)) return;
        role.Bonds.Asking[id] = game.Now;
        role.Send(new friend_be_apply_s2c(Stranger(role, id)));
    }

    public void RemoveRole(Role role)
    {
        foreach (var id in game.Players.Where(id => id != role.Id))
        {
            var other = game.Role(id);
            foreach (var type in (FriendType[])[FRIEND, STRANGER, BLACKLIST]) other.Part(role.Id, type);
            if (other.Bonds.Asking.Remove(role.Id)) other.Send(new friend_delete_be_apply_s2c(role.Id));
            if (other.Bonds.Asked.Remove(role.Id)) other.Send(new friend_delete_apply_s2c(role.Id));
        }
    }

    void Add(Role role, add_friend_c2s ask)
    {
        Refusal.If(ask.roleid == role.Id || !game.Registry.Roles.ContainsValue(ask.roleid), Refusal.Failed);
        switch ((FriendType)ask.type)
        {
            case FRIEND:
                AskFor(role, ask.roleid);
                break;
            case STRANGER:
                Refusal.If(role.IsBlocked(ask.roleid), PlayerIsBlocked);
                role.Bind(ask.roleid, STRANGER);
                break;
            case BLACKLIST:
                Ignore(role, ask.roleid);
                break;
            default:
                throw new Refusal(Refusal.Failed);
        }
    }

    void AskFor(Role role, long id)
    {
        Refusal.If(role.IsBlocked(id), PlayerIsBlocked);
        Refusal.If(role.BondWith(id, FRIEND) is not null, Refusal.Failed);
        Refusal.If(role.Bonds.Asked.ContainsKey(id), HasAsked);
        Refusal.If(!HasRoom(role), ListIsFull);
        if (role.Bonds.Asking.ContainsKey(id))
        {
            Agree(role, id);
            return;
        }
        role.Bonds.Asked[id] = game.Now;
        role.Send(new friend_add_apply_s2c(id));
        role.Send(new friend_send_request_success_s2c());
        if (BotPlayers.Is(id)) return;
        var other = game.Role(id);
        Refusal.If(other.Bonds.Asking.Count >= MaxRequests, TheirListIsFull);
        other.Bonds.Asking[role.Id] = game.Now;
        other.Send(new friend_be_apply_s2c(Stranger(other, role.Id)));
    }

    /// <summary>Adds a player to the role's list of ignored players. Ends the friendship and deletes all requests between the two players.</summary>
    void Ignore(Role role, long id)
    {
        Refusal.If(role.BondWith(id, BLACKLIST) is not null, Refusal.Failed);
        Refusal.If(role.BondsOf(BLACKLIST).Count() >= Limit(MaxIgnored), IgnoresTooMany);
        EndFriendship(role, id);
        role.Part(id, STRANGER);
        if (role.Bonds.Asking.ContainsKey(id)) Refuse(role, id);
        if (role.Bonds.Asked.Remove(id)) role.Send(new friend_delete_apply_s2c(id));
        if (!BotPlayers.Is(id) && game.Role(id).Bonds.Asking.Remove(role.Id)) game.Role(id).Send(new friend_delete_be_apply_s2c(role.Id));
        role.Bind(id, BLACKLIST);
    }

    void Delete(Role role, delete_friend_c2s ask)
    {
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
    void Agree(Role role, long id)
    {
        Refusal.If(!role.Bonds.Asking.Remove(id), Refusal.Failed);
        Refusal.If(!HasRoom(role), ListIsFull);
        Refusal.If(!BotPlayers.Is(id) && !HasRoom(game.Role(id)), TheirListIsFull);
        role.Send(new friend_delete_be_apply_s2c(id));
        Befriend(role, id);
        role.Send(new friend_agree_success_s2c(id));
        Answer(role, id);
    }

    void AgreeAll(Role role)
    {
        Refusal.If(!HasRoom(role), ListIsFull);
        foreach (var id in role.Bonds.Asking.Keys.ToArray())
            if (HasRoom(role) && (BotPlayers.Is(id) || HasRoom(game.Role(id)))) Agree(role, id);
        role.Send(new friend_agree_all_success_s2c());
    }

    void Refuse(Role role, long id)
    {
        Refusal.If(!role.Bonds.Asking.Remove(id), Refusal.Failed);
        role.Send(new friend_delete_be_apply_s2c(id));
        Answer(role, id);
    }

    void Answer(Role role, long id)
    {
        if (!BotPlayers.Is(id) && game.Role(id).Bonds.Asked.Remove(role.Id)) game.Role(id).Send(new friend_delete_apply_s2c(role.Id));
    }

    void Befriend(Role role, long id)
    {
        Gain(role, id);
        if (!BotPlayers.Is(id)) Gain(game.Role(id), role.Id);
    }

    static void Gain(Role role, long friend)
    {
        var isNew = !role.Bonds.Former.ContainsKey(friend);
        role.Bind(friend, FRIEND);
        if (isNew) role.Did(Deed.MadeFriend);
    }

    /// <summary>Returns suggestions for new friends: real players before simulated ones, and players who are online before others.</summary>
    IEnumerable<long> Strangers(Role role) => game.Registry.Roles.Values.Where(id => IsStranger(role, id))
        .OrderBy(BotPlayers.Is).ThenByDescending(id => game.Role(id).IsHere).ThenBy(_ => GameRandom.Next(int.MaxValue)).ToArray();

    bool IsStranger(Role role, long id) => id != role.Id && role.BondWith(id, FRIEND) is null && role.BondWith(id, BLACKLIST) is null
        && !role.Bonds.Asked.ContainsKey(id) && !role.Bonds.Asking.ContainsKey(id);

    /// <summary>Returns players whose names start with the text. Exact matches come first.</summary>
    IEnumerable<long> Search(Role role, string name)
    {
        var (exact, sought) = (PlayerNames.Tidy(name).ToLowerInvariant(), PlayerNames.SearchKeyOf(name));
        return sought.Length == 0 ? [] : game.Registry.Roles.Where(each => each.Value != role.Id && PlayerNames.SearchKeyOf(each.Key).StartsWith(sought, StringComparison.Ordinal))
            .OrderBy(each => !each.Key.StartsWith(exact, StringComparison.Ordinal)).ThenBy(static each => each.Key.Length).Take(Found).Select(static each => each.Value);
    }

    static f Stranger(Role role, long id) => role.ToWire(new Bond { Role = id });

    static void Drop(Bonds bonds, long id)
    {
        bonds.Asking.Remove(id);
        bonds.Asked.Remove(id);
    }

    bool HasRoom(Role role) => role.BondsOf(FRIEND).Count() < Limit(MaxFriends);

    int Limit(string row) => game.Table<friend_common_proto>().Find(row)?.value ?? 0;
}
