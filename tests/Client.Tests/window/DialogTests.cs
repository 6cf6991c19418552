using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Windows;

public sealed class DialogTests : WindowFixture
{
    [Opens(WndNameDefine.COMMON_DIALOG)]
    static object?[] DialogArguments() => [new DialogVo { info = "Leave now?", dialogType = DialogManager.DIALOG_TYPE_COMMON }];

    [Opens(WndNameDefine.TOP_DIALOG)]
    static object?[] TopDialogArguments() => [new DialogVo { info = "Leave now?", dialogType = DialogManager.DIALOG_TYPE_TOP }];

    [Opens(WndNameDefine.MULTI_USE_WND)]
    static object?[] Count() => [new MultiUseVo { p_haveNum = 20, p_useLimitNum = 10 }];

    static MessageBox Common => DialogManager.Instance.CommonDialog!;
    static MessageBox Top => DialogManager.Instance.TopDialog!;

    void Press(MessageBox box, string node)
    {
        Hand.Click(box.Node.Child("actionnode/shownode/" + node));
        Settle();
    }

    [Fact]
    public void Dialogs_appear_one_by_one_and_take_one_answer_each()
    {
        var events = new List<string>();
        foreach (var name in new[] { "first", "second", "third" })
        {
            DialogManager.Instance.showDialog(name, _ => events.Add(name + " yes"), _ => events.Add(name + " no"), ["Yes"]);
        }
        Settle();
        Assert.Equal(("first", "Yes", "Cancel"), (Common.Args.info, Caption("BtnOK"), Caption("BtnCancel")));
        Hand.Click(Common.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        // The back key does nothing while the dialog is closing.
        Common.OnClickBackClose();
        Settle();
        Press(Common, "Bottom/BtnCancel");
        Assert.Equal("third", Common.Args.info);
        Press(Common, "closeBtn");
        Assert.Equal(["first yes", "second no"], events);
        Assert.False(Windows.isHaveOpenWnd());

        string Caption(string button) => Common.Node.Child($"actionnode/shownode/Bottom/{button}/btnLb").Get<UILabel>()!.Text;
    }

    [Fact]
    public void Answer_that_closes_all_windows_keeps_the_next_dialog()
    {
        var eventCount = 0;
        DialogManager.Instance.showDialog("first", _ => Windows.hideAll(), null);
        DialogManager.Instance.showDialog("second", _ => eventCount++, null);
        Settle();
        Press(Common, "Bottom/BtnOK");
        Assert.Equal("second", Common.Args.info);
        Press(Common, "Bottom/BtnOK");
        Assert.Equal(1, eventCount);
        Assert.Equal([], LoadedAssets);
    }

    [Fact]
    public void Mandatory_dialog_can_always_be_answered()
    {
        // The loading screen is active, the game is paused, and an earlier question is still closing.
        var answers = 0;
        DialogManager.Instance.showTopDialog("earlier", null, null);
        Settle();
        Hand.Click(Top.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        Global.schedulerMgr.pauseGame();
        Assert.True(DialogManager.Instance.ShowTopDialog(new DialogArgs
        {
            info = "kicked out", showBtnType = DialogShowBtnType.ONE, IsShowcloseBtn = false, btnMidFunc = _ => answers++,
        }));
        Assert.False(DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "too much" }));
        Settle();
        Windows.hideAll();
        Windows.hideAllWithOutUIWnd();
        Assert.Equal("kicked out", Top.Args.info);
        Press(Top, "Bottom/BtnMid");
        Assert.Equal(1, answers);

        DialogManager.Instance.ShowTopDialog(new DialogArgs { IsShowcloseBtn = false });
        Global.gameState = GameState.STOP;
        Windows.hideAll();
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void Second_press_of_the_back_key_does_not_repeat_a_question_that_is_still_loading()
    {
        Assets.IsHoldingBack = true;
        Assert.True(DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "Give up?" }));
        Assert.False(DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "Give up?" }));
        Assets.Deliver();
        Settle();
        Press(Top, "Bottom/BtnCancel");
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void Top_dialog_does_not_wait_for_other_windows()
    {
        Assets.IsHoldingBack = true;
        DialogManager.Instance.showDialog("common", null, null);
        DialogManager.Instance.showTopDialog("top", null, null);
        Windows.hide(WndNameDefine.COMMON_DIALOG, false);
        Assets.Deliver();
        Assert.Equal(("top", null), (Top.Args.info, DialogManager.Instance.CommonDialog));
    }

    [Fact]
    public void Dialog_marks_missing_resources_and_can_show_a_countdown()
    {
        var seconds = 3;
        MainCharManager.Instance.initBaseData(new o(1, [new kvobject { key = (uint)ResourceTypeDefine.getTabType(ResourceTypeDefine.GOLD), value = 100 }]));
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = "Rebuild the mill?", showBtnType = DialogShowBtnType.ITEM,
            showInfoType = DialogInfoType.UPDATEINFO, getInfoFunc = _ => $"{seconds--} s left",
            itemList = [new IntegerList { list = [2, 100] }, new IntegerList { list = [2, 101] }, new IntegerList { list = [310001, 1] }],
        });
        RunSeconds(1.5);
        Assert.Equal("2 s left", Common.Node.Child("actionnode/shownode/contentnode/tips/desLb").Get<UILabel>()!.Text);
        var slots = Common.Node.Child("actionnode/shownode/contentnode/itemNode");
        Assert.Equal(-214, slots.LocalPosition.X);
        var counts = slots.Children.Where(slot => slot.Active).Select(slot => slot.Child("countLb").Get<UILabel>()!).ToArray();
        Assert.Equal(["x100", "x101", "x1"], counts.Select(label => label.Text));
        Assert.Equal([ColorDefine.NORMAL_WHITE, ColorDefine.UnFinishConditionColor, ColorDefine.UnFinishConditionColor], counts.Select(label => label.Color));
    }

    [Fact]
    public void Permanent_losses_and_high_prices_need_confirmation()
    {
        var done = new List<string>();
        MainCharManager.Instance.initBaseData(new o(1, [new kvobject { key = (uint)ResourceTypeDefine.getTabType(ResourceTypeDefine.GOLD), value = 300 }]));
        DialogManager.Instance.AskBeforePaying(50, () => done.Add("little"));
        // The player has less gold than this price. The server will report this, so no question is needed.
        DialogManager.Instance.AskBeforePaying(301, () => done.Add("too much"));
        Assert.Equal(["little", "too much"], done);
        // If a payment has a question of its own, the player must always confirm it, however low the price is.
        DialogManager.Instance.AskBeforePaying(5, () => done.Add("much"), "much?");
        // Questions are ignored while another one is open, since the player may have clicked twice.
        DialogManager.Instance.AskBeforePaying(300, () => done.Add("more"));
        DialogManager.Instance.AskBeforeLoss("some", () => done.Add("some"));
        Settle();
        Assert.Equal("much?", Common.Args.info);
        Press(Common, "Bottom/BtnOK");
        DialogManager.Instance.AskBeforeLoss("all", () => done.Add("all"));
        Settle();
        Assert.Equal("all", Common.Args.info);
        Press(Common, "Bottom/BtnOK");
        Assert.Equal(["little", "too much", "much", "all"], done);
    }

    [Theory]
    [InlineData(0, 95, 20, 50, "One Ten:5 Ten:5 Less:4 LessTen:1", "Maximum: 100")]
    [InlineData(1, 0, 20, 50, "Ten:11 Ten:20 One:20 LessTen:10 Max:20", "full")]
    [InlineData(1, 0, 10, 3, "Ten:3 One:3", null)]
    [InlineData(1, 0, 10, 0, "One:1 Max:1 Less:1", null)]
    public void Amount_stays_between_one_and_the_limit(int type, int current, int limit, int owned, string steps, string? notice)
    {
        Entry.RunScript("function getLuaWndPrefabPath(name) return { 'Prefabs/UI/MessageBox/MultiUseWnd.prefab' } end");
        var (used, left) = (0, 0);
        var data = new MultiUseVo { p_type = type, p_currentNum = current, p_useLimitNum = limit, p_haveNum = owned, p_useLimtStr = "full" };
        Windows.open(WndNameDefine.MULTI_USE_WND, [data, (Action<int>)(count => used = count), (Action<int>)(count => left = count), null]);
        var window = (MultiUseWnd)Windows.getWndByname(WndNameDefine.MULTI_USE_WND)!;
        foreach (var step in steps.Split(' '))
        {
            var parts = step.Split(':');
            var button = parts[0] switch { "One" => "addonebtn", "Ten" => "addtenbtn", "Less" => "reduceonebtn", "LessTen" => "reducetenbtn", _ => "addmaxbtn" };
            window.Node.Child("node/buttonnode/addmaxbtn").Active = true;
            Hand.Click(window.Node.Child("node/buttonnode/" + button));
            if (parts.Length > 1) Assert.Equal((step, owned - int.Parse(parts[1])), ($"{parts[0]}:{window.m_willUseCount}", left));
        }
        Assert.Equal(notice, FlyWordManager.Instance.SystemTips.LastOrDefault());
        var chosen = window.m_willUseCount;
        Hand.Click(window.Node.Child("node/bottom/usebtn"));
        Assert.Equal((chosen, false), (used, Windows.isOpen(WndNameDefine.MULTI_USE_WND)));
    }
}
