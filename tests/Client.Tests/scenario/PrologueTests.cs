using Client.Tests.Windows;
using Engine;
using GalgameEvent = Client.GalgameScenario.GalgameEvent;

namespace Client.Tests.Scenario;

/// <summary>Tests for the playback of story scenes, and for the prologue that new players see first.</summary>
public sealed class PrologueTests : WindowFixture
{
    const string Path = "Prefabs/UI/StartManhua/StartScenarioWnd.prefab";

    GalgameScenarioActor actor = null!;
    int endCount;

    void Play(params string[] events)
    {
        var stage = ((Template)Assets.getResourceDirectly(Path)!).Create(UIManager.Instance.wndLayer);
        stage.Get<GalgameScenario>()!.p_event = [.. events.Select(GalgameEvent.Parse)];
        actor = stage.Add<GalgameScenarioActor>();
        actor.p_FinCall = () => endCount++;
        World.Step();
    }

    string[] VisibleLines =>
        [.. actor.Node.Child("WordComp").Children.Where(static line => line.Active).Select(static line => $"{line.GetAll<UILabel>()[0].Text} at {line.LocalPosition.Y}")];

    bool IsCaptionVisible(string caption) =>
        actor.Node.Child("Bottom/Captionnode").GetAll<UILabel>().Any(label => label.Node.ActiveInHierarchy && label.Text == caption);

    void Tap() => Hand.Click(actor.Node.Child("clickbg"));

    void LoadWords(params string[] words) =>
        LoadTable(scenario_localization.Instance, Samples.TableText(words.Select(static (word, i) => new scenario_localizationItem { id = $"JUQING_MIAOSHU_KEY_{i + 1}", word = word })));

    [Fact]
    public void Prologue_steps_run_in_order_and_end_once()
    {
        LoadWords("one", "two");
        Play("7 PLAY_CAPTION 0.99s 2", "3 PLAY_CAPTION 0.99s 1", "3 WAIT 0s");
        Assert.True(IsCaptionVisible("one"));
        World.Run(29);
        Assert.True(IsCaptionVisible("one"));
        World.Run(3);
        Assert.True(IsCaptionVisible("two"));
        World.Run(60);
        Assert.Equal(1, endCount);
        Play();
        World.Run(5);
        Assert.Equal(2, endCount);
    }

    [Fact]
    public void One_click_ends_all_steps_that_wait_for_it_but_no_later_ones()
    {
        Play("0 WAIT 0.5s", "1 WAIT tap", "1 CLEAR_WORD tap", "2 CLEAR_WORD tap");
        Tap();
        RunSeconds(1);
        Assert.True(actor.Node.Child("WaitToTap").Active);
        Tap();
        RunSeconds(1);
        Assert.Equal((false, 0), (actor.Node.Child("WaitToTap").Active, endCount));
        Tap();
        World.Run(2);
        Assert.Equal(1, endCount);
    }

    [Fact]
    public void Prologue_lines_are_shown_below_each_other_until_they_fade()
    {
        LoadWords("one", "two", "three");
        Play("0 PLAY_WORD 0s 1 3", "1 PLAY_WORD_ADDTIVE 0s 2", "2 PLAY_WORD_ADDTIVE 0.5s 3", "3 CLEAR_WORD 1s");
        World.Run(5);
        Assert.Equal(["one at 147", "two at 49", "three at -49"], VisibleLines);
        RunSeconds(1.2);
        Assert.Equal([], VisibleLines);
    }

    /// <summary>Missing assets and events that cannot be played must not stop the story.</summary>
    [Theory]
    [InlineData("PLAY_ANIMATION end nowhere any")]
    [InlineData("PLAY_FX end nowhere")]
    [InlineData("DISTROY end")]
    [InlineData("PLAY_TALK end 987654321 0")]
    [InlineData("PLAY_TALK_OPTION end 987654321")]
    [InlineData("PLAY_SOUND end no_such.mp3")]
    [InlineData("PLAY_VIDEO end no_such.mp4")]
    [InlineData("PLAY_VIDEO1 end no_such.mp4")]
    [InlineData("LOAD_THINGS end Prefabs/UI/NoSuch.prefab")]
    [InlineData("PLAY_CAPTION end word")]
    public void Missing_assets_do_not_stop_the_story(string missing)
    {
        // Stops the test's loader from responding, since the game's real loader never responds to requests for missing assets.
        Assets.IsHoldingBack = missing.StartsWith("LOAD_THINGS", StringComparison.Ordinal);
        Play("0 " + missing, "1 WAIT end");
        World.Run(10);
        Assert.Equal(1, endCount);
    }

    [Fact]
    public void Prologue_step_waits_for_its_assets_and_dialogue()
    {
        Assets.IsHoldingBack = true;
        Play("0 LOAD_THINGS 0.2s Prefabs/UI/Guide/ScenarioOptionCell.prefab", "1 PLAY_TALK end 1001101 2");
        RunSeconds(3);
        Assert.Null(actor.Node.Find("ScenarioOptionCell"));
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        RunSeconds(1);
        Assert.NotNull(actor.Node.Find("ScenarioOptionCell"));
        Assert.True(Windows.isOpen(WndNameDefine.SCENARIOTALK_WND_NAME));
        RunSeconds(3);
        Assert.Equal(0, endCount);
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        World.Run(3);
        Assert.Equal(1, endCount);
        Assert.Equal([], Errors);
    }

    /// <summary>Animations run in real time, and all other steps in game time. When the game pauses, both must stop.</summary>
    [Theory]
    [InlineData("0 PLAY_ANIMATION end curtain prologue_leave")]
    [InlineData("0 WAIT 2s")]
    public void Prologue_pauses_while_a_question_is_open(string step)
    {
        Play(step, "1 WAIT 0s");
        DialogManager.Instance.showTopDialog("Leave?", null, null);
        RunSeconds(12);
        Assert.Equal(0, endCount);
        Windows.hide(WndNameDefine.TOP_DIALOG, false);
        RunSeconds(12);
        Assert.Equal((1, 1f), (endCount, World.Clock.TimeScale));
    }

    /// <summary>If the server has sent a battle, the prologue leads to this battle. If not, it leads to the city.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(true, false)]
    public void Prologue_takes_less_than_90_seconds_and_can_be_skipped(bool isSkipped, bool hasBattle)
    {
        if (hasBattle)
            BattleManager.Instance.recv_plot_script_battle_data_s2c(new([new team_bdata(1, 1, new(), [], [], 0)], [new team_bdata(0, 0, new(), [], [], 0)], [1], 6, 0));
        Restart();
        var window = Windows.getWndByname(WndNameDefine.START_SCENARIO_WND)!.Node;
        var skip = window.Child("jumpnode");
        Assert.False(skip.Active);
        if (isSkipped)
        {
            Hand.Click(window.Child("clickbg"));
            RunSeconds(2);
            Hand.Click(window.Child("clickbg"));
            RunSeconds(2.9);
            Assert.True(skip.Active);
            RunSeconds(0.3);
            Assert.False(skip.Active);
            Hand.Click(window.Child("clickbg"));
            Hand.Click(skip.Child("jumpBtn"));
        }
        for (var second = 0; second < 90 && Windows.isOpen(WndNameDefine.START_SCENARIO_WND); second++) RunSeconds(1);
        Assert.False(Windows.isOpen(WndNameDefine.START_SCENARIO_WND));
        Assert.Equal(hasBattle, BattleManager.Instance.p_battleType == BattleType.PLOAT);
        if (!hasBattle) Assert.Equal(SceneDefine.SCENE_ID_MAINCITY, SceneManager.Instance.SceneId);
    }

    [Fact]
    public void Damaged_prologue_does_not_block_the_game()
    {
        Assets.Add(Path, "no prologue");
        Restart();
        Assert.Equal((false, SceneDefine.SCENE_ID_MAINCITY), (Windows.isOpen(WndNameDefine.START_SCENARIO_WND), SceneManager.Instance.SceneId));
    }

    /// <summary>Enters the game, and closes the window in which players choose the graphics quality. The prologue then starts.</summary>
    void Restart()
    {
        WorldManager.Instance.recv_init_role_finish_s2c(new init_role_finish_s2c(1, 1, 0));
        Settle();
        Windows.hide(WndNameDefine.PERFORMANCESETTING_WND, false);
        Settle();
    }

    /// <summary>The server must be told that the prologue has ended, or it would be shown again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Last_line_of_the_prologue_leads_to_the_city_and_is_reported_once(bool isTapped)
    {
        using var outbox = new Exploration.Outbox();
        BattleManager.Instance.p_battleType = BattleType.PLOAT;
        var window = GuideManager.Instance.Show.openFirstScenarioWnd([(Template)Assets.getResourceDirectly("Prefabs/UI/StartManhua/FirstScenarioWnd.prefab")!], null).Node;
        World.Step();
        Hand.Click(window.Child("BlackSp"));
        RunSeconds(2.2);
        Assert.Equal((true, ""), (window.Child("BlackSp/Content").Active, outbox.Read()));
        if (isTapped) Hand.Click(window.Child("BlackSp"));
        else RunSeconds(3);
        Assert.Equal("role_plot_battle_end", outbox.Read());
        Hand.Click(window.Child("BlackSp"));
        RunSeconds(5);
        Assert.Equal("", outbox.Read());
    }

    [Fact]
    public void Boss_name_appears_with_an_effect()
    {
        var window = ((Template)Assets.getResourceDirectly("Prefabs/UI/StartManhua/ScenarioBossWnd.prefab")!).Create(UIManager.Instance.uiEffectLayer).Add<ScenarioBossWnd>();
        var name = window.Node.Child("Node/BossnameLb");
        World.Step();
        window.onAddEffectCallBack();
        Assert.False(name.Active);
        window.m_effectkey = UIParticleEffectManager.Instance.addUIParticleFX("ScenarioBossWnd", "", "UI_scenarioboss", window.Node, 0, uiTop: name.Get<UILabel>());
        window.onAddEffectCallBack();
        var form = UIParticleEffectManager.Instance.getFXByKey(window.m_effectkey)!.p_go!.Child("2");
        form.LocalPosition = new(10, 20, 0);
        World.Run(2);
        Assert.Equal((true, form.LocalPosition + new System.Numerics.Vector3(0, 6, 0)), (name.Active, name.LocalPosition));
        Assert.True(name.LocalScale.X > 1.5);
        var key = window.m_effectkey;
        window.Node.Destroy();
        World.Step();
        Assert.Null(UIParticleEffectManager.Instance.getFXByKey(key));
        Assert.Equal([], Errors);
    }
}
