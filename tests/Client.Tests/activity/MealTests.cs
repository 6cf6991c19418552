using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Activity;

public sealed class MealTests : WindowFixture
{
    /// <summary>The Unix time at which the current day begins.</summary>
    const int Today = 1_800_057_600;
    const int Hour = 3600, Day = 24 * Hour;

    static BuyResonManager Meals => BuyResonManager.Instance;

    static void SetClock(double hour) =>
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = Today + (int)(hour * Hour) });

    [Theory]
    [InlineData(11.9, "Today at noon", "Today at six", "At midnight")]
    [InlineData(12.1, "Today at six", "At midnight", "Tomorrow at noon")]
    [InlineData(18.1, "At midnight", "Tomorrow at noon", "Tomorrow at six")]
    public void Text_says_when_the_next_meals_are_served(double hour, params string[] texts)
    {
        SetClock(hour);
        Assert.Equal(texts, Enumerable.Range(1, 3).Select(Meals.getPhysicalStr));
    }

    /// <summary>The period of double stamina ends with the current day. Later meals, including the one at midnight, give the normal amount.</summary>
    [Theory]
    [InlineData(11.5, true, true, false)]
    [InlineData(13, true, false, false)]
    [InlineData(19, false, false, false)]
    public void Only_meals_on_double_days_are_shown_as_double(double hour, params bool[] isDouble)
    {
        SetClock(hour);
        Meals.recv_gas_init_s2c(new([], Today - Day, Today + Day - 1));
        Assert.Equal(isDouble, Enumerable.Range(0, 3).Select(Meals.testGainPhysicalValue));
        Meals.recv_gas_update_act_start_end_timestamp_s2c(new(Today + 20 * Hour, Today + 3 * Day));
        Assert.DoesNotContain(true, Enumerable.Range(0, 3).Select(Meals.testGainPhysicalValue));
    }

    [Fact]
    public void Remaining_meals_move_up_after_one_is_claimed()
    {
        SetClock(13);
        Meals.recv_gas_init_s2c(new([2, 1], 0, 0));
        Windows.open(WndNameDefine.GAIN_PHYSICAL_NAME);
        Settle();
        var window = Windows.getWndByname(WndNameDefine.GAIN_PHYSICAL_NAME)!.Node;
        Assert.Equal(["Claim 2", "Claim", "Not yet"], ButtonTextsOf(window));
        Meals.recv_gas_update_pending_list_s2c(new([1]));
        World.Run(Clock.FramesPerSecond);
        Assert.Equal(["Claim", "Not yet", "Not yet"], ButtonTextsOf(window));
        Assert.All(window.GetAll<GainPhysicalCell>(), static plate => Assert.Equal(0, plate.Node.LocalPosition.X));
        Assert.Equal([], Errors);
    }

    static IEnumerable<string> ButtonTextsOf(Node window) => window.GetAll<GainPhysicalCell>().OrderBy(static plate => plate.Node.Position.X).Select(static plate =>
        plate.Node.Child("bg/BtnNode/Label").Get<UILabel>()!.Text + (plate.Node.Child("bg/rewardpos/DoubleNode").Active ? " 2" : ""));
}
