using Engine;
using GuideTriggerType = Shared.GuideDefine.GuideTriggerType;

namespace Client.Tests.Battle;

/// <summary>Tests the tutorial of the battle screen, which explains each part of the screen when it first appears.</summary>
public sealed class BattleSignTests : WatchedBattleFixture
{
    const int RallyLesson = 12, SparkleLesson = 21, CountdownLesson = 33, MovesLesson = 34, MixLesson = 36, LoanHeroLesson = 37, StepIdsPerLesson = 100;

    static GuideManager Guide => GuideManager.Instance;

    [Theory]
    [InlineData(CountdownLesson)]
    [InlineData(MovesLesson)]
    public void Next_round_explains_what_is_visible(int lesson)
    {
        SetCompletedLessons(each => each != lesson);
        Begin(Fight(), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        Guide.TriggerEvent(GuideTriggerType.BattleNewRoundStart, 100101, 1, 2);
        AssertExplained(lesson);
    }

    /// <summary>In the first battles, a part of the screen appears only when its lesson explains it. Later battles show all parts.</summary>
    [Theory]
    [InlineData(BattleType.PLOAT, 0)]
    [InlineData(BattleType.MAIN_QUEST, 1)]
    public void First_battles_hide_each_control_until_its_lesson(BattleType type, float before)
    {
        SetCompletedLessons(static each => each != MovesLesson);
        Begin(Fight(), type, hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var dots = Screen.FindDescendant("actiontimes")!.Get<UIWidget>()!;
        Assert.Equal((before, 1), (dots.Alpha, Screen.FindDescendant("resetBtn")!.Get<UIWidget>()!.Alpha));
        Guide.TriggerEvent(GuideTriggerType.BattleNewRoundStart, 253000001, 1, 2);
        AssertExplained(MovesLesson);
        Assert.Equal(1, dots.Alpha);
    }

    /// <summary>The button that shuffles the beads appears when no two neighbouring beads can be joined.</summary>
    [Fact]
    public void Mixing_button_is_explained_as_soon_as_it_is_useful()
    {
        SetCompletedLessons(static each => each != MixLesson);
        Begin(Fight(), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var button = Screen.FindDescendant("resetBtn")!;
        Assert.Equal(button.Active, Guide.CurrentStep != 0);
        button.Active = true;
        Guide.OnAppeared(button.Name);
        AssertExplained(MixLesson);
    }

    [Fact]
    public void Click_on_the_explained_button_presses_it()
    {
        SetCompletedLessons(static each => each != MixLesson);
        Begin(Fight(), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        var (button, taps) = (Screen.FindDescendant("resetBtn")!, 0);
        button.OnClick(() => taps++);
        button.Active = true;
        Guide.OnAppeared(button.Name);
        Run(static () => Guide.SpeechBubbleArea is not null, "the explanation did not appear");
        RunSeconds(1);
        new Hand(World).Click(button);
        Assert.Equal((0, 1), (Guide.CurrentStep, taps));
    }

    /// <summary>Healing can raise a hero's health above its value at the start of the battle. The surplus is lost after the battle.</summary>
    [Fact]
    public void Temporary_health_is_explained_when_it_first_appears()
    {
        SetCompletedLessons(static each => each != LoanHeroLesson);
        Begin(Fight(), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        NextRound();
        Assert.Equal(0, Guide.CurrentStep);
        var hero = core.getSelfTeamInfo().getWithBeSubstituteMembers()[0];
        hero.procHpFixToTemp(BattleDefine.HP_EFFECT_TYPE_CURE, hero.p_data.getCurHp() / 2, null);
        RunSeconds(1);
        NextRound();
        AssertExplained(LoanHeroLesson);

        static void NextRound() => Guide.TriggerEvent(GuideTriggerType.BattleNewRoundStart, 100101, 1, 2);
    }

    /// <summary>Beads sparkle when they have just become neighbours. Using them earns points for the team's breakthrough.</summary>
    [Fact]
    public void Sparkling_beads_are_explained_when_they_appear()
    {
        DealSparklingBeads();
        new Hand(World).Click(CentreOf(Row.First(static cell => cell.GetData().p_unit_param == 1)));
        Run(static () => Guide.CurrentStep != 0, "the lesson did not start");
        AssertExplained(SparkleLesson);
    }

    /// <summary>
    /// Automatic play uses sparkling beads by itself. The lesson about sparkling beads therefore waits until the player takes over.
    /// </summary>
    [Fact]
    public void Sparkling_beads_do_not_interrupt_automatic_play()
    {
        DealSparklingBeads();
        UICenterManager.Instance.SetIsAuto(true);
        Run(() => core.getSelfTeamInfo().GetAllActionUnits().Exists(static unit => unit.GetIsBreakSchemeState), "no beads sparkle");
        RunSeconds(2);
        Assert.Equal((0, false), (Guide.CurrentStep, Global.schedulerMgr.GetIsPause()));
    }

    [Fact]
    public void Click_on_the_breakthrough_bar_explains_it()
    {
        DealSparklingBeads();
        new Hand(World).Click(Screen.FindDescendant("breakthrough")!.Child("helpSp"));
        Assert.Contains(LanguageManager.Instance.getLanStr("BATTLE_GAUGE_TIP_STR", BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE), FlyWordManager.Instance.SystemTips);
    }

    /// <summary>Automatic play stops for the lesson, since the player has to start the breakthrough.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Breakthrough_is_explained_in_two_steps_at_the_start_of_a_round(bool isAuto)
    {
        SetCompletedLessons(static each => each != RallyLesson);
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        core.getSelfTeamInfo().AddBreakSchemePoint(BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE, 0, 0);
        if (isAuto) UICenterManager.Instance.SetIsAuto(true);
        Guide.TriggerEvent(GuideTriggerType.BattleNewRoundStart, 100201, 1, 2);
        Run(static () => Guide.SpeechBubbleArea is not null, "the bar was not explained");
        Assert.Equal((RallyLesson * StepIdsPerLesson + 2, false), (Guide.CurrentStep, core.GetIsNeedAutoChooseAction));
        new Hand(World).Click(System.Numerics.Vector2.Zero);
        Assert.Equal(RallyLesson * StepIdsPerLesson + 3, Guide.CurrentStep);
    }

    /// <summary>A breakthrough is only possible at the start of a round, so players look for it in vain when the bar fills up during a round.</summary>
    [Fact]
    public void Player_who_fills_the_breakthrough_bar_is_told_how_to_use_it()
    {
        Preferences.Delete(BattleCommandDragHint.ShownForAllKey);
        SetCompletedLessons(static _ => true);
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        new Hand(World).Click(CentreOf(Row[0]));
        Run(() => !IsMyTurn, "the selected bead was not used");
        Run(() => IsMyTurn, "the battle does not continue");
        core.getSelfTeamInfo().AddBreakSchemePoint(4, 0, 0);
        RunSeconds(2);
        Assert.DoesNotContain(Advice(), FlyWordManager.Instance.SystemTips);
        core.getSelfTeamInfo().AddBreakSchemePoint(1, 0, 0);
        RunSeconds(2);
        Assert.Contains(Advice(), FlyWordManager.Instance.SystemTips);

        static string Advice() => LanguageManager.Instance.getLanStr("BATTLE_JOINT_NEXT_STR");
    }

    [Fact]
    public void Lesson_waits_until_the_player_has_released_the_beads()
    {
        SetCompletedLessons(static each => each != MixLesson);
        Begin(Fight(100_000), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        BattleFixture.SetBeads(core.getSelfTeamInfo(), "BBABBCD");
        UICenterManager.Instance.StartNextBattle();
        World.Run(20);
        var (hand, button) = (new Hand(World), Screen.FindDescendant("resetBtn")!);
        hand.Press(CentreOf(Row[0]));
        button.Active = true;
        Guide.OnAppeared(button.Name);
        RunSeconds(1);
        hand.MoveTo(CentreOf(Row[1]));
        Assert.Equal((MixLesson * StepIdsPerLesson + 1, true), (Guide.CurrentStep, Row[1].Node.Child("choosewd/choosenode").Active));
        // Leaves the board, which cancels the selection.
        hand.MoveTo(CentreOf(Row[0]) + new System.Numerics.Vector2(0, 330));
        hand.Release(CentreOf(Row[0]) + new System.Numerics.Vector2(0, 330));
        AssertExplained(MixLesson);
    }

    void DealSparklingBeads()
    {
        SetCompletedLessons(static each => each != SparkleLesson);
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 6)]));
        Begin(Fight(), hasFigures: true);
        Run(() => IsMyTurn, "the player's turn did not begin");
        BattleFixture.SetBeads(core.getSelfTeamInfo(), "BBABBCD");
        UICenterManager.Instance.StartNextBattle();
    }

    void AssertExplained(int lesson)
    {
        Assert.Equal(lesson * StepIdsPerLesson + 1, Guide.CurrentStep);
        Run(static () => Guide.SpeechBubbleArea is not null, "the explanation did not appear");
        // Ends the lesson with a tap, which can be anywhere on the screen.
        new Hand(World).Click(System.Numerics.Vector2.Zero);
        Assert.Equal((0, true), (Guide.CurrentStep, Guide.GetIsHadGuideId(lesson)));
    }
}
