/*
 * Checks when settings take effect, when the news open by themselves and which quality is
 * recommended. The first test works the real window with a Hand and compares it with
 * SettingManager; the others call the manager or PerformanceSettingWnd.Recommend directly.
 */
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Settings;

public sealed class SettingTests : ContentFixture
{
    static SettingManager Settings => SettingManager.Instance;

    [Fact]
    public void Choices_are_kept_when_their_page_is_left()
    {
        // Starts from a value other than the one chosen below, so that a change can be seen.
        Settings.setGraphicsQuality(2);
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        World.Run(40);
        var window = PopWindowManager.Instance.getWndByname(WndNameDefine.SETTING_WND)!.Node;
        var hand = new Hand(World);

        hand.Click(window.Child("shownode/infonode/qualityNode/singleBtn/low/chooseBtn"));
        // A click marks the choice but leaves the setting alone; going to another tab stores it.
        Assert.Equal(2, Settings.getGraphicsQuality());
        hand.Click(window.Child("LiftChoseNode/Tag/1"));
        World.Run(10);
        Assert.Equal(1, Settings.getGraphicsQuality());

        hand.Click(window.Child("shownode/battlenode/MoveNode/singleBtn/middle/chooseBtn"));
        // Closing the window counts as leaving the page too, so the choice made just before must
        // be stored.
        PopWindowManager.Instance.hide(WndNameDefine.SETTING_WND, false);
        World.Run(30);
        Assert.False(Settings.GetUnionSkillOpen());
        Assert.True(Settings.GetBossStart());
        Assert.Empty(Errors);
    }

    [Fact]
    public void News_open_by_themselves_until_the_player_has_enough_for_today()
    {
        Assert.True(Settings.GetIsNeedShowAutoNotice());
        Settings.SetNoticeShowChoose(true);
        Assert.False(Settings.GetIsNeedShowAutoNotice());
        // No day is written 00.00, so the stored day is no longer today and the news may open
        // again.
        Preferences.SetString(SettingDefine.NOTICESHOWTIME, "00.00");
        Assert.True(Settings.GetIsNeedShowAutoNotice());
    }

    /// <summary>
    /// The highest level stays where it is at 60, and a rate of 5 drops it from 3 to 1 at once.
    /// </summary>
    [Theory]
    [InlineData(60, 2, 3)]
    [InlineData(60, 3, 3)]
    [InlineData(5, 3, 1)]
    public void The_recommended_quality_follows_how_smoothly_the_game_runs(float rate, int current, int recommended) =>
        Assert.Equal(recommended, PerformanceSettingWnd.Recommend(rate, current));
}
