namespace StandIn;

/// <summary>A seasonal check-in with three rewards, one a day and in a fixed order.</summary>
public sealed class ThreeDays(Game game) : IFeature, ISeasonalEvent
{
    const byte RunningState = 1, ClaimableTag = 1;

    internal rw[] Prizes => game.Prizes("JUGGLER");

    public Season Season => EventCalendar.CheckIn;

    /// <summary>Runs after the other features, since its message makes clients update the badges of all activities for the new day.</summary>
    public int Order => 1000;

    public void Register(Routes on) => on.Msg<three_checkin_recv_c2s>((role, _) => Claim(role));

    public void OnLogin(Role role)
    {
        var (start, end, tag) = State(role);
        var caught = Of(role).ClaimedCount;
        role.Send(new three_checkin_init_s2c(tag, start, end, Prizes[0], Prizes[1], Prizes[2], caught, ClaimTagOf(role)));
    }

    public void Begin(Role role)
    {
        var (start, end, _) = State(role);
        role.Send(new three_checkin_act_start_s2c(start, end, Prizes[0], Prizes[1], Prizes[2], 0, ClaimableTag));
    }

    /// <summary>Returns the reward that was available on the player's last day online, if the player did not claim it.</summary>
    public UnclaimedRewards Unclaimed(Role role) =>
        Of(role) is { ClaimedCount: var caught, LastClaimDay: var day } && caught < Prizes.Length && day < role.State<RoleRecord>().LastActiveDay
            ? new("MAIL_JUGGLER", Prizes[caught]) : UnclaimedRewards.Nothing;

    public void End(Role role)
    {
        role.Send(new three_checkin_act_end_s2c());
        role.Send(new three_checkin_reinit_s2c(0, new msg_date(), new msg_date(), Prizes[0], Prizes[1], Prizes[2], 0, 0));
    }

    public void NewDay(Role role) => role.Send(new three_checkin_update_recv_tag_s2c(ClaimTagOf(role)));

    ThreeDayProgress Of(Role role) => role.During<ThreeDayProgress>(Season);

    byte ClaimTagOf(Role role) =>
        SeasonalEvents.HasJoined(role, this) && Of(role) is var progress && progress.ClaimedCount < Prizes.Length && Game.IsOver(progress.LastClaimDay, game.Today) ? ClaimableTag : (byte)0;

    (msg_date Start, msg_date End, byte Tag) State(Role role)
    {
        if (!SeasonalEvents.HasJoined(role, this)) return (new msg_date(), new msg_date(), 0);
        var (start, end) = Season.Span(game);
        return (DateOf(game.DateOf(start)), DateOf(game.DateOf(end - 1)), RunningState);
    }

    internal static msg_date DateOf(DateTime date) => new(date.Year, date.Month, date.Day);

    void Claim(Role role)
    {
        var progress = SeasonalEvents.Data<ThreeDayProgress>(role, this);
        Refusal.If(ClaimTagOf(role) != ClaimableTag, Refusal.DailyLimitReached);
        var prize = Prizes[progress.ClaimedCount++];
        progress.LastClaimDay = game.Today;
        role.Give(prize);
        role.Send(new three_checkin_update_recved_day_s2c(progress.ClaimedCount));
        role.Send(new three_checkin_update_recv_tag_s2c(0));
        role.Send(new three_checkin_recv_success_s2c([prize]));
    }

    [SavedAs("Catches")]
    public sealed class ThreeDayProgress
    {
        [JsonPropertyName("Caught")] public byte ClaimedCount;
        [JsonPropertyName("Day")] public int LastClaimDay;
    }
}
