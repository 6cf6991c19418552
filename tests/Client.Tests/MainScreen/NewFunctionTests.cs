/*
 * Follows newly opened functions from ProcessFuncID, which takes the ids, through
 * CheckFunctionOpen, which starts telling them, to the event that reports each as unlocked. The
 * constructor listens to that event, and unlocked keeps the ids in the order they came. The tests
 * count frames exactly, so a change to the length of the window's animation moves their checks.
 * Windows shows whether the window is still the same one or has closed.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.MainScreen;

public sealed class NewFunctionTests : WindowFixture
{
    readonly List<int> unlocked = [];

    [Opens(WndNameDefine.NEW_FUNC_OPEN_NAME)]
    static object?[] Pass() => [FunctionOpenDefine.FUNC_LINKAGE, null];

    /// <summary>
    /// The id arrives boxed and is unboxed as int, so another number type in the event would throw
    /// here.
    /// </summary>
    public NewFunctionTests() => EventCenterManager.Instance.register(EventCenterType.NEW_WINDOW_FUNCTION_UNLOCKED, list => unlocked.Add((int)list[0]!));

    static FunctionOpenManager Functions => FunctionOpenManager.Instance;

    [Fact]
    public void What_is_new_is_told_one_after_the_other_in_one_window()
    {
        // Of these five ids two are told: the repeated one counts once, and 99 and FUNC_CDK_CODE
        // bring no announcement.
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_LINKAGE, 99, FunctionOpenDefine.FUNC_CDK_CODE, FunctionOpenDefine.FUNC_GAINPHYSICAL, FunctionOpenDefine.FUNC_LINKAGE]);
        Functions.CheckFunctionOpen();
        World.Run(20);
        var window = Windows.getWndByname(WndNameDefine.NEW_FUNC_OPEN_NAME);
        // Asking again disturbs nothing.
        Functions.ShowFunctionOpenWnd(FunctionOpenDefine.FUNC_GAINPHYSICAL, null);
        World.Run(20);
        // After 40 frames the first is done and the second is up in the same window; after 80 both
        // are done.
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE], unlocked);
        Assert.Same(window, Windows.getWndByname(WndNameDefine.NEW_FUNC_OPEN_NAME));
        World.Run(40);
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE, FunctionOpenDefine.FUNC_GAINPHYSICAL], unlocked);
        Assert.False(Windows.isHaveOpenWnd());
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_icon_flies_to_the_entrance_on_the_main_screen()
    {
        // The main screen has to stand first, as the icon's target is a button on it.
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        World.Run(40);
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_TASK]);
        Functions.CheckFunctionOpen();
        World.Run(51);
        var icon = Windows.getWndByname(WndNameDefine.NEW_FUNC_OPEN_NAME)!.Node.Child("funcpos/funcicon");
        var entrance = UICenterManager.Instance.p_mainWnd!.Node.Child("shownode/selfnode/TopLeft/topleftpos/guidenode/guideBtn");
        // Frame 57 falls between arrival and the end: the icon is on the button with its effect
        // on, but the event has not come yet. Ten frames later it has, and the window is closed.
        World.Run(6);
        Assert.Equal(entrance.Position.X, icon.Position.X, 0.01f);
        Assert.Equal(entrance.Position.Y, icon.Position.Y, 0.01f);
        Assert.True(icon.Child("hiteffect").Active);
        Assert.Empty(unlocked);
        World.Run(10);
        Assert.Equal([FunctionOpenDefine.FUNC_TASK], unlocked);
        Assert.False(Windows.isHaveOpenWnd());
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_lesson_about_one_function_is_not_cut_short_by_the_next()
    {
        // These rows tie a guide to FUNC_LINKAGE, so its unlocking starts a lesson.
        LoadTable(new guide_trigger_config(), Samples.TableText([new guide_trigger_configItem { id = $"4_{FunctionOpenDefine.FUNC_LINKAGE}", show_type = [1] }]));
        LoadTable(new guide_show_config(), Samples.TableText([new guide_show_configItem { id = "1", type = 3 }]));
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_LINKAGE, FunctionOpenDefine.FUNC_GAINPHYSICAL]);
        Functions.CheckFunctionOpen();
        // Without a lesson 80 frames are enough for two functions, as the first test shows; here
        // the second has to wait.
        World.Run(80);
        Assert.True(GuideManager.Instance.getIsGuiding());
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE], unlocked);
        Assert.False(Windows.isOpen(WndNameDefine.NEW_FUNC_OPEN_NAME));

        GuideManager.Instance.stopGuide();
        // The waiting function was kept, not dropped, and this check brings it up once the guide
        // has stopped.
        Functions.CheckFunctionOpen();
        World.Run(40);
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE, FunctionOpenDefine.FUNC_GAINPHYSICAL], unlocked);
    }
}
