namespace StandIn;

/// <summary>
/// A calendar for daily check-ins. Missed days cannot be made up. But if the player was in the game on such a day, its reward is sent by mail.
/// </summary>
public sealed class CheckInCalendar(Game game) : IFeature
{
    public void Register(Routes on) => on.Msg<month_sign_do_c2s>((role, _) => CheckIn(role));

    public void OnLogin(Role role) => role.Send(new month_sign_init_s2c([.. role.State<CheckInDays>().Days]));

    /// <summary>
    /// Empties the calendar when a new month has started. Uses CatchUp instead of NewDay, since the calendar must be empty before clients are
    /// notified of the new day.
    /// </summary>
    public void CatchUp(Role role)
    {
        var signed = role.State<CheckInDays>();
        var lastDay = role.State<RoleRecord>().LastActiveDay;
        if (lastDay > 0 && Game.IsOver(lastDay, game.Today) && DateTime.UnixEpoch.AddDays(lastDay) is var date && !signed.Days.Contains((byte)date.Day))
            role.MailRewards(new("MAIL_CALENDAR", role.WithCrates(RewardOf(date))));
        if (!Game.IsOver(signed.Month, game.Month)) return;
        (signed.Month, signed.Days) = (game.Month, []);
        role.Send(new month_sign_clear_s2c());
    }

    void CheckIn(Role role)
    {
        var (days, today) = (role.State<CheckInDays>().Days, (byte)game.Date.Day);
        Refusal.If(days.Contains(today), Refusal.DailyLimitReached);
        days.Add(today);
        role.Send(new month_sign_add_recved_s2c(today));
        role.Send(new month_sign_do_success_s2c(role.Award(RewardOf(game.Date))));
    }

    rw[] RewardOf(DateTime day) =>
        game.Table<month_sign_proto>().Find(day.ToString("yyyyMMdd", CultureInfo.InvariantCulture)) is { } row ? [new rw(row.reward_item, row.reward_count, 0)] : [];

    [SavedAs("Signed")]
    public sealed class CheckInDays
    {
        public int Month;
        public List<byte> Days = [];
    }
}
