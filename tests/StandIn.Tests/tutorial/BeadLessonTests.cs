using Client;

namespace StandIn.Tests;

/// <summary>Tests how the first battle teaches dragging to a player who only clicks.</summary>
public sealed class BeadLessonTests() : NewcomerFixture(Servers.Start().Result, static role => role.State<RoleRecord>().HasFinishedPrologue = false)
{
    const int Drag = 102, DragAgain = 1901;

    static string DragTip => LanguageManager.Instance.getLanStr("BATTLE_UNIT_DRAG_TIP_STR");

    static bool IsDragTipShown => FlyWordManager.Instance.SystemTips.Contains(DragTip);

    [Fact]
    public void First_click_explains_dragging_and_the_second_one_counts()
    {
        player.PlayUntil(static () => BattleManager.Instance.IsInbattle);
        UICenterManager.Instance.SetIsAuto(false);
        TapUntil(static () => IsDragTipShown);
        Assert.Equal(Drag, Guide.CurrentStep);
        AssertHandDrags();
        TapUntil(static () => Guide.CurrentStep != Drag);
        Assert.Single(FlyWordManager.Instance.SystemTips, DragTip);
        // The game accepts a click instead of a drag, but repeats the lesson in the next round. Only a drag ends it.
        player.PlayUntil(static () => Guide.CurrentStep == DragAgain);
        UICenterManager.Instance.SetIsAuto(false);
        SpinUntil(static () => TutorialBot.Next() is not null, "the lesson did not point at a target");
        Guide.OnEnemyChosen();
        Assert.Equal(DragAgain, Guide.CurrentStep);
        SpinUntil(() =>
        {
            if (World.Clock.Frame % 20 == 0 && TutorialBot.Next() is var (from, to)) hand.Drag(from, to);
            return Guide.CurrentStep != DragAgain;
        }, "the lesson did not end after a drag");
        Assert.Equal((false, true), (Guide.GetIsHadGuideId(Drag / 100), Guide.GetIsHadGuideId(DragAgain / 100)));
        Assert.Empty(Errors);
    }

    void AssertHandDrags()
    {
        // Waits for the tutorial's hand, which does not appear while beads are held.
        var overlay = PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME)!.Node;
        SpinUntil(() => overlay.GetAll<GuideFingerTween>().Count > 0, "the hand that shows how to drag did not appear");
        var finger = overlay.GetAll<GuideFingerTween>().Single().Node;
        List<float> positions = [];
        for (var i = 0; i < 40; i++)
        {
            World.Step();
            positions.Add(finger.LocalPosition.X);
        }
        Assert.InRange(positions.Max() - positions.Min(), 80, 100);
    }

    /// <summary>Clicks the first bead until there is a reaction. The beads may still be moving, or a dialogue may be open.</summary>
    void TapUntil(Func<bool> isAnswered) => SpinUntil(() =>
    {
        if (isAnswered()) return true;
        if (World.Clock.Frame % 20 == 0 && TutorialBot.Next() is var (first, _)) hand.Drag(first, first);
        return isAnswered();
    }, "clicks on the bead had no effect");
}
