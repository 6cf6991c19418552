namespace StandIn;

/// <summary>A reward for each of the first seven days on which a player logs in. Rewards can be claimed later, and in any order.</summary>
public sealed class SevenDayCheckIn(Game game) : IFeature
{
    const int AlreadyClaimedError = 320, TooEarlyError = 321;

    public void Register(Routes on) => on.Msg<seven_checkin_recv_c2s>(Claim);

    public void OnLogin(Role role) => role.Send(new seven_checkin_init_s2c([.. role.State<SevenDayProgress>().ClaimedDays]));

    void Claim(Role role, seven_checkin_recv_c2s ask)
    {
        var (row, taken) = (game.Table<seven_checkin_proto>().GetOrRefuse(ask.day), role.State<SevenDayProgress>().ClaimedDays);
        Refusal.If(taken.Contains(ask.day), AlreadyClaimedError);
        Refusal.If(role.State<RoleRecord>().LoginDays < ask.day, TooEarlyError);
        taken.Add(ask.day);
        var rewards = RewardLists.All(row.rewards);
        role.Give(rewards);
        role.Send(new seven_checkin_add_recved_s2c(ask.day, rewards));
        role.Send(new seven_checkin_recv_success_s2c(ask.day));
    }

    [SavedAs("Nests")]
    public sealed class SevenDayProgress
    {
        [JsonPropertyName("Taken")] public List<byte> ClaimedDays = [];
    }
}
