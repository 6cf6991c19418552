namespace StandIn;

/// <summary>An event of a few days. Each player gets one gift, which is under a tree outside the town.</summary>
public sealed class LanternDays(Game game) : IFeature, ISeasonalEvent
{
    const byte RunningState = 1, GiftAvailable = 0, GiftTaken = 1;

    rw[] Gift => game.Prizes("LANTERNS");

    public Season Season => EventCalendar.Lanterns;

    /// <summary>New players get to know the town first.</summary>
    public int MinLevel => 5;

    public void Register(Routes on) => on.Msg<christmas_act_recv_c2s>((role, _) => Claim(role));

    public void OnLogin(Role role) => role.Send(SeasonalEvents.HasJoined(role, this)
        ? new christmas_act_init_s2c(RunningState, Season.At(game).Left, GiftStateOf(role))
        : new christmas_act_init_s2c(0, 0, GiftTaken));

    public void Begin(Role role) => role.Send(new christmas_act_reinit_s2c(RunningState, Season.At(game).Left, GiftStateOf(role)));

    public UnclaimedRewards Unclaimed(Role role) => GiftStateOf(role) == GiftAvailable ? new("MAIL_LANTERNS", Gift) : UnclaimedRewards.Nothing;

    public void End(Role role)
    {
        role.Send(new christmas_act_update_reward_state_s2c(GiftTaken));
        role.Send(new christmas_act_update_act_state_s2c(0));
    }

    byte GiftStateOf(Role role) => role.During<LanternGift>(Season).IsTaken ? GiftTaken : GiftAvailable;

    void Claim(Role role)
    {
        SeasonalEvents.RequireJoined(role, this);
        Refusal.If(GiftStateOf(role) == GiftTaken, Refusal.DailyLimitReached);
        role.During<LanternGift>(Season).IsTaken = true;
        role.Give(Gift);
        role.Send(new christmas_act_update_reward_state_s2c(GiftTaken));
        role.Send(new christmas_act_recv_suc_s2c(Gift));
    }

    [SavedAs("Unwrapped")]
    public sealed class LanternGift
    {
        [JsonPropertyName("Gift")] public bool IsTaken;
    }
}
