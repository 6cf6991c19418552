using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Settings;

public sealed class SettingTests : ContentFixture
{
    static SettingManager Settings => SettingManager.Instance;

    [Fact]
    public void Settings_are_kept_when_their_page_is_closed()
    {
        Settings.setGraphicsQuality(2);
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        World.Run(40);
        var window = PopWindowManager.Instance.getWndByname(WndNameDefine.SETTING_WND)!.Node;
        var hand = new Hand(World);

        hand.Click(window.Child("shownode/infonode/qualityNode/singleBtn/low/chooseBtn"));
        Assert.Equal(2, Settings.getGraphicsQuality());
        hand.Click(window.Child("LiftChoseNode/Tag/1"));
        World.Run(10);
        Assert.Equal(1, Settings.getGraphicsQuality());

        hand.Click(window.Child("shownode/battlenode/MoveNode/singleBtn/middle/chooseBtn"));
        PopWindowManager.Instance.hide(WndNameDefine.SETTING_WND, false);
        World.Run(30);
        Assert.False(Settings.GetUnionSkillOpen());
        Assert.True(Settings.GetBossStart());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Notices_hidden_for_today_appear_again_on_the_same_day_of_the_next_year()
    {
        Settings.SetNoticeShowChoose(true);
        Assert.False(Settings.GetIsNeedShowAutoNotice());
        var year = DateTime.Now.Year;
        Preferences.SetString(SettingDefine.NOTICESHOWTIME, Preferences.GetString(SettingDefine.NOTICESHOWTIME).Replace($"{year}", $"{year - 1}"));
        Assert.True(Settings.GetIsNeedShowAutoNotice());
    }

    [Fact]
    public void Each_battle_setting_is_saved_separately()
    {
        (Action<int> Keep, Func<int> Kept)[] choices =
        [
            (Settings.SaveUnionSkill, Settings.getUnionSkill), (Settings.SaveSkillAnimation, Settings.getSkillAnimation), (Settings.SaveBuffAnimation, Settings.getBreakThrough),
            (Settings.SaveShwoHeroPic, Settings.getShwoHeroPic), (Settings.SaveBattleChooseSkillIndex, Settings.GetBattleChooseSkillIndex),
            (Settings.SaveWeakState, Settings.getWeakState), (Settings.SaveWeakChooseState, Settings.getWeakChooseState), (Settings.setBattleSpeedTag, Settings.getBattleSpeed),
        ];
        foreach (var (i, choice) in choices.Index()) choice.Keep(10 + i);
        Assert.Equal(Enumerable.Range(10, choices.Length), choices.Select(static choice => choice.Kept()));
    }

    [Fact]
    public void Newly_won_title_can_be_worn()
    {
        Settings.recv_title_init_s2c(new([], []));
        var title = Settings.GetTitleList().First(static title => title is { p_lock: true, p_isspeical: false });
        PopWindowManager.Instance.open(WndNameDefine.CHOOSE_TITLE_WND);
        World.Run(40);
        var cell = PopWindowManager.Instance.getWndByname(WndNameDefine.CHOOSE_TITLE_WND)!.Node.GetAll<ChooseTitleCell>().Single(cell => cell.GetData() == title);
        Assert.True(cell.Node.Child("NotOpenNode").Active);
        Settings.recv_title_add_s2c(new(new title_data { title = (short)title.p_id }));
        World.Step();
        Assert.False(cell.Node.Child("NotOpenNode").Active);
    }

    [Fact]
    public void Newly_won_title_is_selected_first()
    {
        Settings.recv_title_init_s2c(new([], []));
        var title = Settings.GetTitleList().Last(static title => !title.p_isspeical);
        PopWindowManager.Instance.open(WndNameDefine.CHOOSE_TITLE_WND, [title.p_id]);
        World.Run(40);
        Assert.Equal(title.Name, PopWindowManager.Instance.getWndByname(WndNameDefine.CHOOSE_TITLE_WND)!.Node.Child("NameBg/Label").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Transfer_code_is_requested_until_it_arrives()
    {
        var answers = new Queue<string?>([null, "<html>", """{"result":"ok","content":{"code":"TIN1","pass":"lamplight","left_time":60}}"""]);
        Entry.Node.GetOrAdd<WebLoader>();
        WebCall.Transport = new FakeWebServer(_ => answers.Dequeue() is { } text ? new() { Content = new StringContent(text) } : throw new HttpRequestException("lost"));
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_INHERITINFO_URL, "http://one.example");
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_PLATFORM_NAME, "Test");
        PlatformManager.Instance.initPF(new Node("edition"));
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        World.Run(40);
        var (window, hand) = (PopWindowManager.Instance.getWndByname(WndNameDefine.SETTING_WND)!.Node, new Hand(World));
        hand.Click(window.Child("LiftChoseNode/Tag/3"));
        while (answers.Count > 0)
        {
            World.Run(60);
            hand.Click(DialogManager.Instance.CommonDialog!.Node.Child("actionnode/shownode/Bottom/BtnMid"));
        }
        World.Run(60);
        Assert.Equal("TIN1", window.Child("shownode/Inheritnode/Rerwardnode/passNode/1/Editor/Label").Get<UILabel>()!.Text);
        Assert.True(window.Child("shownode/Inheritnode/Rerwardnode").ActiveInHierarchy);
    }

    /// <summary>
    /// The server runs on each player's own computer, and does not know transfer codes from other computers. Players who move to a new computer must
    /// therefore copy a folder.
    /// </summary>
    [Fact]
    public void Transfer_window_names_the_folder_to_copy()
    {
        GameLauncher.DataLocation = "/home/wren/Tinholm";
        PopWindowManager.Instance.open(WndNameDefine.INHERIT_WND_NAME);
        World.Run(40);
        Assert.Contains(GameLauncher.DataLocation, PopWindowManager.Instance.getWndByname(WndNameDefine.INHERIT_WND_NAME)!.Node.Child("TitleLabel").Get<UILabel>()!.Text);
        PopWindowManager.Instance.open(WndNameDefine.SETTING_WND);
        World.Run(40);
        var window = PopWindowManager.Instance.getWndByname(WndNameDefine.SETTING_WND)!.Node;
        new Hand(World).Click(window.Child("LiftChoseNode/Tag/3"));
        World.Run(10);
        Assert.All(["Infonode", "Rerwardnode"], panel => Assert.Contains(GameLauncher.DataLocation, window.Child($"shownode/Inheritnode/{panel}/TitleLabel").Get<UILabel>()!.Text));
    }

    [Fact]
    public void Automatic_notices_can_be_hidden_for_the_day()
    {
        Assert.True(Settings.GetIsNeedShowAutoNotice());
        Settings.SetNoticeShowChoose(true);
        Assert.False(Settings.GetIsNeedShowAutoNotice());
        Preferences.SetString(SettingDefine.NOTICESHOWTIME, "00.00");
        Assert.True(Settings.GetIsNeedShowAutoNotice());
    }

    [Theory]
    [InlineData(60, 2, 3)]
    [InlineData(60, 3, 3)]
    [InlineData(5, 3, 1)]
    public void Recommended_quality_depends_on_the_frame_rate(float rate, int current, int recommended) =>
        Assert.Equal(recommended, PerformanceSettingWnd.Recommend(rate, current));

    public override void Dispose()
    {
        ConfigFileParser.Restore();
        GameLauncher.DataLocation = null;
        base.Dispose();
    }
}
