using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.MainScreen;

public sealed class NewFunctionTests : WindowFixture
{
    readonly List<int> unlocked = [];

    [Opens(WndNameDefine.NEW_FUNC_OPEN_NAME)]
    static object?[] NewFunctionArguments() => [FunctionOpenDefine.FUNC_LINKAGE, null];

    public NewFunctionTests() => EventCenterManager.Instance.register(EventCenterType.NEW_WINDOW_FUNCTION_UNLOCKED, list => unlocked.Add((int)list[0]!));

    static FunctionOpenManager Functions => FunctionOpenManager.Instance;

    [Fact]
    public void New_functions_are_announced_one_by_one_in_one_window()
    {
        // Turns off the tutorials, since they would interrupt the announcements.
        LoadTable(new guide_trigger_config(), "{}");
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_LINKAGE, 99, FunctionOpenDefine.FUNC_CDK_CODE, FunctionOpenDefine.FUNC_GAINPHYSICAL, FunctionOpenDefine.FUNC_LINKAGE]);
        Functions.CheckFunctionOpen();
        World.Run(20);
        var window = Windows.getWndByname(WndNameDefine.NEW_FUNC_OPEN_NAME);
        // Requests the second announcement while the first one is open. The first one must stay open, and the second one must appear only once.
        Functions.ShowFunctionOpenWnd(FunctionOpenDefine.FUNC_GAINPHYSICAL, null);
        World.Run(20);
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE], unlocked);
        Assert.Same(window, Windows.getWndByname(WndNameDefine.NEW_FUNC_OPEN_NAME));
        World.Run(40);
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE, FunctionOpenDefine.FUNC_GAINPHYSICAL], unlocked);
        Assert.False(Windows.isHaveOpenWnd());
        Assert.Empty(Errors);
    }

    [Fact]
    public void New_functions_icon_flies_to_its_entrance()
    {
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        World.Run(40);
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_TASK]);
        Functions.CheckFunctionOpen();
        World.Run(51);
        var icon = Windows.getWndByname(WndNameDefine.NEW_FUNC_OPEN_NAME)!.Node.Child("funcpos/funcicon");
        var entrance = UICenterManager.Instance.p_mainWnd!.Node.Child("shownode/selfnode/TopLeft/topleftpos/guidenode/guideBtn");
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

    sealed class Entrance(int function) : IOpenFunctionLock
    {
        public int funcID => function;
        public bool? IsUnlocking { get; private set; }
        public void UnlockFucntion() => IsUnlocking = true;
        public void UpdateLockState(bool unlocking) => IsUnlocking = unlocking;
    }

    [Fact]
    public void Entrance_is_locked_until_its_function_was_announced()
    {
        var (pass, anything) = (new Entrance(FunctionOpenDefine.FUNC_LINKAGE), new Entrance(0));
        MainCharManager.Instance.initBaseData(new o(1, [new kvobject { key = AttrKeyDefine.ATTR_LEVEL, value = (short)30 }]));
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_LINKAGE]);
        Look();
        Assert.Equal((false, true), (pass.IsUnlocking, anything.IsUnlocking));
        Assert.True(Functions.getFuncIsopen(FunctionOpenDefine.FUNC_LINKAGE));
        Functions.CheckFunctionOpen();
        World.Run(60);
        Look();
        Assert.True(pass.IsUnlocking);

        void Look() => Array.ForEach([pass, anything], Functions.CheckLockItem);
    }

    /// <summary>Stage 0 means that all stages of the story are complete.</summary>
    [Theory]
    [InlineData(5, true, false)]
    [InlineData(4, false, false)]
    [InlineData(0, true, true)]
    public void Story_progress_unlocks_functions(int stage, bool fourth, bool fifth)
    {
        LoadTable(new funcopen_proto(), Samples.TableText([
            new funcopen_protoItem { id = "4", open_type = 3, open_condition = [4] }, new funcopen_protoItem { id = "5", open_type = 3, open_condition = [5] },
        ]));
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(stage, [], []));
        Assert.Equal((fourth, fifth), (Functions.getFuncIsopen(4), Functions.getFuncIsopen(5)));
    }

    [Fact]
    public void Next_new_function_does_not_interrupt_the_lesson_about_the_previous_one()
    {
        LoadTable(new guide_trigger_config(), Samples.TableText([new guide_trigger_configItem { id = $"4_{FunctionOpenDefine.FUNC_LINKAGE}", show_type = [1] }]));
        LoadTable(new guide_show_config(), Samples.TableText([new guide_show_configItem { id = "1", type = 3 }]));
        Functions.ProcessFuncID([FunctionOpenDefine.FUNC_LINKAGE, FunctionOpenDefine.FUNC_GAINPHYSICAL]);
        Functions.CheckFunctionOpen();
        World.Run(80);
        Assert.True(GuideManager.Instance.getIsGuiding());
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE], unlocked);
        Assert.False(Windows.isOpen(WndNameDefine.NEW_FUNC_OPEN_NAME));

        GuideManager.Instance.stopGuide();
        Functions.CheckFunctionOpen();
        World.Run(40);
        Assert.Equal([FunctionOpenDefine.FUNC_LINKAGE, FunctionOpenDefine.FUNC_GAINPHYSICAL], unlocked);
    }
}
