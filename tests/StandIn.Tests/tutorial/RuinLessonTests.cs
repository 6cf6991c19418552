using Client;

namespace StandIn.Tests;

/// <summary>Tests that the lesson about repairing a ruin starts again if the player closes the window without repairing it.</summary>
public sealed class RuinLessonTests : NewcomerFixture
{
    const int Yard = 103;

    static string PointedPath =>
        guide_show_config.Instance.FindById(Guide.CurrentStep) is { type: (int)GuideDefine.GuideShowType.TouchArea } step ? step.widgit_path : "";

    static GuideWnd? Overlay => PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME) as GuideWnd;

    [Fact]
    public void Ruin_selected_twice_is_explained_twice()
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } && Guide.getIsGuiding(), "no lesson begins in the city");
        Guide.stopGuide();
        var ruin = BuildingManager.Instance.GetCanUseBuilding(Yard)!;
        for (var attempt = 0; attempt < 2; attempt++)
        {
            PopWindowManager.Instance.open(WndNameDefine.BUILDING_RESTORE_WND, [ruin]);
            SpinUntil(static () => PointedPath.EndsWith("RestoreBtn", StringComparison.Ordinal), "the lesson did not point at the repair button");
            PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDING_RESTORE_WND)!.CloseWnd(true);
            SpinUntil(static () => PointedPath == $"{Yard}", "the lesson did not point at the ruin again");
            SpinUntil(static () => Overlay is not null, "the tutorial's finger did not appear");
            Assert.Null(Overlay!.SpeechBubbleArea);
        }
        Assert.Equal([], Errors);
    }

    /// <summary>The lesson must point at the finished building, since new players do not know what the tick above it means.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Finished_building_is_explained(bool hasWaited)
    {
        StartRepair(Yard);
        if (hasWaited)
            SpinUntil(static () => guide_show_config.Instance.FindById(Guide.CurrentStep) is { trigger_wnd_name: "BC_103" }, "the lesson did not wait for the end of the repair");
        else Guide.Skip();
        // If the player has waited for the construction, its last two seconds pass normally. Otherwise, the construction ends immediately.
        FinishRepair(Yard, secondsLeft: hasWaited ? 2 : 0);
        SpinUntil(static () => PointedPath == $"{Yard}", "the lesson did not point at the finished building");
        World.Run(5);
        SpinUntil(static () => Overlay is { SpeechBubbleArea: not null }, "the finished building was not explained");
        Assert.Equal([], Errors);
    }
}
