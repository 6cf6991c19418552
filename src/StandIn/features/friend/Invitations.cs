namespace StandIn;

/// <summary>Invitation codes. The owner of a code gets rewards once a new player who has entered it reaches a certain level.</summary>
public sealed class Invitations(Game game) : IFeature, IPlayerActionListener
{
    const int NoSuchCode = 68, TooManyTries = 69;
    const int Length = 7, MaxTriesPerDay = 5;
    const string CodeAlphabet = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    public void Register(Routes on)
    {
        on.Msg<friend_invite_submit_code_c2s>(SubmitCode);
        on.Msg<friend_invite_recv_c2s>(Claim);
    }

    public void OnLogin(Role role)
    {
        var record = role.State<OwnCode>();
        if (record.Code.Length == 0) record.Code = NewCode(role);
        role.Send(new friend_invite_init_s2c(record.Code, record.QualifiedPlayers.Count, [.. record.ClaimedRewards], (byte)(record.InvitedBy != 0 ? 1 : 0)));
    }

    public void RemoveRole(Role role) => Codes.Owners.Remove(role.State<OwnCode>().Code);

    public void Count(Role role, PlayerAction action, int count)
    {
        if (action == PlayerAction.PlayerLevel) CountInvitation(role);
    }

    CodeBook Codes => game.Store.Get<CodeBook>("codes");

    void SubmitCode(Role role, friend_invite_submit_code_c2s ask)
    {
        var (record, today) = (role.State<OwnCode>(), role.Today<TriesToday>());
        Refusal.If(record.InvitedBy != 0, Refusal.CodeIsUsed);
        Refusal.If(today.Count >= MaxTriesPerDay, TooManyTries);
        if (!Codes.Owners.TryGetValue(ask.code.ToUpperInvariant(), out var owner) || owner == role.Id)
        {
            // Sends the error as a normal response. A refusal would undo all changes, including the number of failed attempts.
            today.Count++;
            role.Send(new friend_invite_error_s2c(NoSuchCode));
            return;
        }
        record.InvitedBy = owner;
        rw[] gifts = role.Award(game.Table<friend_invite_submit_rewards_proto>().Find("1")!.rewards);
        role.Send(new friend_invite_update_code_submit_tag_s2c(1));
        role.Send(new friend_invite_submit_code_success_s2c(gifts));
        CountInvitation(role);
    }

    /// <summary>
    /// If the role has entered an invitation code and has reached the necessary level, adds the role to the successful invitations of the code's
    /// owner.
    /// </summary>
    void CountInvitation(Role role)
    {
        var by = role.State<OwnCode>().InvitedBy;
        if (by == 0 || role[RoleKey.Level] < Shared.FriendCodeData.MinInvitedLevel || !game.Registry.Roles.ContainsValue(by)) return;
        var owner = game.Role(by);
        if (owner.State<OwnCode>().QualifiedPlayers.Add(role.Id))
            owner.Send(new friend_invite_update_invited_count_s2c(owner.State<OwnCode>().QualifiedPlayers.Count));
    }

    void Claim(Role role, friend_invite_recv_c2s ask)
    {
        var record = role.State<OwnCode>();
        var row = game.Table<friend_invite_invited_reward_proto>().GetOrRefuse(ask.invited_id);
        Refusal.If(record.QualifiedPlayers.Count < ask.invited_id || !record.ClaimedRewards.Add(ask.invited_id), Refusal.TooEarly);
        rw[] prizes = role.Award(row.rewards);
        role.Send(new friend_invite_add_recved_invited_s2c(ask.invited_id));
        role.Send(new friend_invite_recv_success_s2c(ask.invited_id, prizes));
    }

    string NewCode(Role role)
    {
        string code;
        do code = System.Security.Cryptography.RandomNumberGenerator.GetString(CodeAlphabet, Length);
        while (!Codes.Owners.TryAdd(code, role.Id));
        return code;
    }

    public sealed class CodeBook
    {
        public SortedDictionary<string, long> Owners = [];
    }

    public sealed class OwnCode
    {
        public string Code = "";
        /// <summary>The role ID of the player whose code the role has entered. 0 if there is none.</summary>
        [JsonPropertyName("By")] public long InvitedBy;
        /// <summary>Players who have entered this role's code and have reached the necessary level.</summary>
        [JsonPropertyName("Grown")] public SortedSet<long> QualifiedPlayers = [];
        [JsonPropertyName("Claimed")] public SortedSet<byte> ClaimedRewards = [];
    }

    public sealed class TriesToday
    {
        public int Count;
    }
}
