namespace Client;

/// <summary>Asks the player to confirm something: one question after the other, or one on top of everything.</summary>
public sealed partial class DialogManager : BaseManager<DialogManager>
{
    public const int DIALOG_TYPE_COMMON = 1;
    public const int DIALOG_TYPE_TOP = 2;
    /// <summary>Gold that goes at one touch.</summary>
    const int MaxUnasked = 50;
    /// <summary>Seconds between two taps that mean one payment.</summary>
    const double DoubleTap = 0.5;

    /// <summary>The questions that wait, oldest first.</summary>
    readonly Queue<DialogVo> m_msgBoxList = new();
    /// <summary>Comes as soon as the box before it is gone.</summary>
    DialogVo? nextTop;
    double paidAt = double.MinValue;
    bool m_resandtimetagchoose;

    public DialogManager()
    {
        PopWindowManager.Instance.registFunc(WndNameDefine.COMMON_DIALOG, openCommonDialog, closeCommonDiglog);
        regist<MultiUseWnd>(WndNameDefine.MULTI_USE_WND, layer: ui => ui.popWndLayer);
        PopWindowManager.Instance.registFunc(WndNameDefine.TOP_DIALOG, openTopDialog, closeTopDiglog);
    }

    /// <summary>Tells that there is no way on but to start the program anew.</summary>
    public static void AskForRestart(string info) => Instance.ReplaceTopDialog(new DialogArgs
    {
        info = info,
        showBtnType = DialogShowBtnType.ONE,
        btnMidstr = Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
        btnMidFunc = _ => App.Restart(),
        IsShowcloseBtn = false,
    });

    /// <summary>The boxes that are shown.</summary>
    public MessageBox? CommonDialog { get; private set; }
    public MessageBox? TopDialog { get; private set; }

    /// <summary>Asks once all earlier questions are answered.</summary>
    public void ShowCommonDialog(DialogArgs args)
    {
        m_msgBoxList.Enqueue(Record(args, DIALOG_TYPE_COMMON));
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) infoListHandler();
    }

    /// <param name="list">Texts of the left and the right button, if not the usual ones.</param>
    public void showDialog(string infoStr, Action<MessageResult>? okFunc, Action<MessageResult>? cancelFunc, object?[]? list = null) =>
        ShowCommonDialog(TwoButtons(infoStr, okFunc, cancelFunc, list));

    /// <summary>Asks before something that cannot be had back, or undone.</summary>
    public void AskBeforeLoss(string text, Action action)
    {
        // The second of two quick taps comes before the question is there.
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) showDialog(text, _ => action(), null);
    }

    /// <summary>
    /// Whatever costs gold is paid through here, by a button of any window. A purchase with a question of its own always asks it; of the
    /// others, much gold is asked for, and little goes without a word. There, whoever has too little is not asked, but told by the action, or
    /// by the servers' refusal.
    /// </summary>
    /// <param name="question">Names the price, too.</param>
    public void AskBeforePaying(int gold, Action action, string? question = null) =>
        Ask(gold, question is not null, new DialogArgs { info = question ?? Text("COMMON_PAY_ASK_STR", NumberTexts.Of(gold)), btnLeftFunc = _ => action() });

    /// <summary>The same for a question of another kind, such as one whose price falls while it stands. Its left button pays.</summary>
    public void AskBeforePaying(int gold, DialogArgs question) => Ask(gold, isAlways: true, question);

    void Ask(int gold, bool isAlways, DialogArgs question)
    {
        var now = World.Current.Clock.RealTime;
        var canPay = MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) >= gold;
        if (isAlways ? gold > 0 : gold > MaxUnasked && canPay)
        {
            // The second of two quick taps comes before the question is there.
            if (!PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) ShowCommonDialog(question);
            return;
        }
        // Nor does it pay twice.
        if (gold > 0 && canPay && now - paidAt < DoubleTap) return;
        paidAt = gold > 0 && canPay ? now : paidAt;
        question.btnLeftFunc?.Invoke(new MessageResult());
    }

    /// <summary>Shows the one box on top of everything. False when it is taken: then nothing happens.</summary>
    public bool ShowTopDialog(DialogArgs args)
    {
        var windows = PopWindowManager.Instance;
        if (nextTop is not null || windows.IsFullyOpen(WndNameDefine.TOP_DIALOG)) return false;
        var record = Record(args, DIALOG_TYPE_TOP);
        if (!windows.isOpen(WndNameDefine.TOP_DIALOG)) return windows.open(WndNameDefine.TOP_DIALOG, [record]);
        nextTop = record;
        return true;
    }

    public void showTopDialog(string infoStr, Action<MessageResult>? okFunc, Action<MessageResult>? cancelFunc, object?[]? list = null) =>
        ShowTopDialog(TwoButtons(infoStr, okFunc, cancelFunc, list));

    /// <summary>Shows a question without which the game cannot go on. Whatever was asked before no longer matters.</summary>
    public void ReplaceTopDialog(DialogArgs args)
    {
        nextTop = null;
        PopWindowManager.Instance.hide(WndNameDefine.TOP_DIALOG, false);
        ShowTopDialog(args);
    }

    /// <summary>For scripts.</summary>
    [ForScripts] public void setResAndTimeTagChoose(bool ischoose) => m_resandtimetagchoose = ischoose;

    [ForScripts] public bool getResAndTimeTag() => m_resandtimetagchoose;

    static DialogVo Record(DialogArgs args, int type)
    {
        var record = new DialogVo();
        record.init(args, type);
        return record;
    }

    static DialogArgs TwoButtons(string info, Action<MessageResult>? ok, Action<MessageResult>? cancel, object?[]? list) => new()
    {
        info = info,
        btnLeftFunc = ok,
        btnRightFunc = cancel,
        btnLeftstr = list is [var left, ..] ? left?.ToString() : null,
        btnRightstr = list is [_, var right, ..] ? right?.ToString() : null,
    };

    void infoListHandler()
    {
        if (m_msgBoxList.TryDequeue(out var next)) PopWindowManager.Instance.open(WndNameDefine.COMMON_DIALOG, [next]);
    }

    MessageBox openCommonDialog(Template[] templates, object?[]? list) =>
        CommonDialog = Fill(templates[0].Create(UIManager.Instance.popWndLayer).Add<MessageBox>(), list);

    void closeCommonDiglog(object?[]? list)
    {
        CommonDialog?.toDestory();
        CommonDialog = null;
        GuideManager.Instance.ShowCurGuideShow(false);
        infoListHandler();
    }

    MessageBox openTopDialog(Template[] templates, object?[]? list) =>
        TopDialog = Fill(templates[0].Create(UIManager.Instance.msgLayer).Add<MessageBox>(), list);

    void closeTopDiglog(object?[]? list)
    {
        TopDialog?.toDestory();
        TopDialog = null;
        GuideManager.Instance.ShowCurGuideShow(false);
        if (nextTop is not { } next) return;
        nextTop = null;
        PopWindowManager.Instance.open(WndNameDefine.TOP_DIALOG, [next]);
    }

    static MessageBox Fill(MessageBox box, object?[]? list)
    {
        box.setData(list);
        return box;
    }
}
