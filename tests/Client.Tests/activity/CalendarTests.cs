namespace Client.Tests.Activity;

/// <summary>Tests the monthly check-in calendar and the three-day check-in.</summary>
public sealed class CalendarTests : GameFixture
{
    public CalendarTests() => LoadGameTables();

    static ActivityManager Activities => ActivityManager.Instance;

    /// <summary>
    /// The expected text has one group for each week, from Sunday to Saturday. "S" is a day on which the player has checked in, "M" a missed day, "T"
    /// today, and "." a later day. A space is a day before the player's first one, and "_" an empty cell.
    /// </summary>
    [Theory]
    [InlineData("2026-02-03", 1, 60, "SMT.... ....... ....... .......")]
    [InlineData("2026-08-31", 2, 60, "______M SMMMMMM MMMMMMM MMMMMMM MMMMMMM MT_____")]
    [InlineData("2028-02-01", 29, 60, "__T.... ....... ....... ....... ...____")]
    [InlineData("2026-02-06", 4, 3, "   SMT. ....... ....... .......")] // Days before the player's first day do not count as missed.
    [InlineData("2026-02-27", 0, 1, "     T. ....... ....... .......")] // Leaves out weeks before the player's first day. The calendar shows later weeks instead.
    public void Calendar_days_are_shown_below_their_weekdays(string date, byte signed, int daysHere, string expected)
    {
        SettingManager.Instance.recv_role_update_days_after_create_s2c(new role_update_days_after_create_s2c(daysHere));
        Activities.recv_month_sign_init_s2c(new month_sign_init_s2c([signed]));
        var weeks = MonthCheckInWnd.CalendarCells(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture)).Chunk(7);
        Assert.Equal(expected, string.Join(' ', weeks.Select(static week => string.Concat(week.Select(SymbolOf)))));
    }

    static char SymbolOf(MonthCheckData leaf) => leaf.p_type switch
    {
        MonthCheckInType.None => '_', MonthCheckInType.History => 'S', MonthCheckInType.Miss => 'M', MonthCheckInType.Today => 'T', MonthCheckInType.BeforeCreation => ' ', _ => '.',
    };

    /// <summary>
    /// The expected text has one entry for each day's reward: "x" if it was claimed, "!" if it can be claimed now, and otherwise the number of days
    /// until it can be claimed.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "! 1 2")]
    [InlineData(0, 0, "1 2 3")]
    [InlineData(1, 0, "x 1 2")]
    [InlineData(2, 2, "x x 1")] // The next reward can only be claimed now if tag is 1. Here, tag is 2.
    [InlineData(3, 1, "x x x")]
    public void Next_check_in_reward_opens_when_the_server_says_so(byte claimed, byte tag, string expected)
    {
        Start(claimed, tag);
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 3).Select(static day => Activities.getThreeState(day) switch
        {
            CHECKSTATE.History => "x", CHECKSTATE.Reward => "!", _ => $"{Activities.getThreeDistance(day)}",
        })));
        Assert.Equal("2026/10/09 – 2026/10/11", Activities.getThreeContinueTime());
    }

    [Fact]
    public void Empty_state_ends_the_check_in_and_its_badge_but_keeps_the_last_data()
    {
        Start(1, 1);
        Activities.recv_three_checkin_act_end_s2c(new three_checkin_act_end_s2c());
        Activities.recv_three_checkin_reinit_s2c(new three_checkin_reinit_s2c { act_tag = 0, recv_tag = 1 });
        Assert.Equal((false, false, 1, 3), (Activities.GetIsShowThreeChick(), Activities.GetHadCanGetReward(), Activities.getThreeData().rewardday, Activities.getThreeData().rewards.Count));
        Assert.Equal([], Errors);
    }

    static void Start(byte claimed, byte tag) =>
        Activities.recv_three_checkin_act_start_s2c(new three_checkin_act_start_s2c(new msg_date(2026, 10, 9), new msg_date(2026, 10, 11), new rw(3101, 1, 0),
            new rw(3102, 1, 0), new rw(2, 5, 0), claimed, tag));
}
