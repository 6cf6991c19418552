using static Shared.FriendType;

namespace StandIn.Tests;

public sealed class FriendLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    const int MaxRelationships = 50, MaxRequests = 30, TooManyTriesError = 69, MaxTries = 5;

    static readonly long stranger = BotPlayers.IdOf(MaxRelationships + 5);

    static void AddRelationships(Role role, FriendType type, int count)
    {
        for (var i = 0; i < count; i++) role.AddRelationship(BotPlayers.IdOf(i), type);
    }

    [Fact]
    public Task Full_friend_list_allows_no_request() => AssertRefusedAtLimit(Friends.ListIsFull, static (role, isFull) =>
    {
        AddRelationships(role, FRIEND, isFull ? MaxRelationships : MaxRelationships - 1);
        return new add_friend_c2s((byte)FRIEND, stranger);
    });

    [Fact]
    public Task Full_friend_list_accepts_nobody() => AssertRefusedAtLimit(Friends.ListIsFull, static (role, isFull) =>
    {
        role.Relationships.ReceivedRequests[stranger] = role.Game.Now;
        AddRelationships(role, FRIEND, isFull ? MaxRelationships : MaxRelationships - 1);
        return new friend_agree_c2s(stranger);
    });

    [Fact]
    public Task Player_with_a_full_friend_list_cannot_be_accepted() => AssertRefusedAtLimit(Friends.TheirListIsFull, (role, isFull) =>
    {
        Other(role).Relationships.All.Clear();
        AddRelationships(Other(role), FRIEND, isFull ? MaxRelationships : MaxRelationships - 1);
        role.Relationships.ReceivedRequests[Other(role).Id] = role.Game.Now;
        return new friend_agree_c2s(Other(role).Id);
    });

    [Fact]
    public Task Nobody_becomes_a_friend_without_having_asked() => AssertRefusedAtLimit(Refusal.Failed, static (role, isUnasked) =>
    {
        if (!isUnasked) role.Relationships.ReceivedRequests[stranger] = role.Game.Now;
        return new friend_agree_c2s(stranger);
    });

    [Fact]
    public Task Player_with_too_many_requests_gets_no_more() => AssertRefusedAtLimit(Friends.TheirListIsFull, (role, isFull) =>
    {
        Other(role).Relationships.ReceivedRequests.Clear();
        for (var i = 0; i < (isFull ? MaxRequests : MaxRequests - 1); i++) Other(role).Relationships.ReceivedRequests[BotPlayers.IdOf(i)] = role.Game.Now;
        return new add_friend_c2s((byte)FRIEND, Other(role).Id);
    });

    [Fact]
    public Task Full_ignore_list_takes_no_more() => AssertRefusedAtLimit(Friends.IgnoreListIsFull, static (role, isFull) =>
    {
        AddRelationships(role, BLACKLIST, isFull ? MaxRelationships : MaxRelationships - 1);
        return new add_friend_c2s((byte)BLACKLIST, stranger);
    });

    [Fact]
    public Task Ignored_player_cannot_become_a_contact() => AssertRefusedAtLimit(Friends.PlayerIsBlocked, static (role, isIgnored) =>
    {
        if (isIgnored) role.AddRelationship(stranger, BLACKLIST);
        return new add_friend_c2s((byte)STRANGER, stranger);
    });

    [Fact]
    public Task Invitation_codes_cannot_be_guessed_all_day() => AssertRefusedAtLimit(TooManyTriesError, (role, isGuessing) =>
    {
        role.Today<Invitations.TriesToday>().Count = isGuessing ? MaxTries : MaxTries - 1;
        return new friend_invite_submit_code_c2s(Other(role).State<Invitations.OwnCode>().Code);
    });
}
