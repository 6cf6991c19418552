namespace Client;

/// <summary>Shows message boxes. Common dialogs appear one after the other. A top dialog appears immediately and covers everything.</summary>
public sealed partial class DialogManager : BaseManager<DialogManager>
{
    public const int DIALOG_TYPE_COMMON = 1;
    public const int DIALOG_TYPE_TOP = 2;
    /// <summary>The highest price in Gold that the player can pay without a confirmation.</summary>
    const int MaxUnconfirmedPrice = 50;
    /// <summary>Further taps on a price are ignored during this time, so that the player does not pay twice.</summary>
    const double PaymentCooldownSeconds = 0.5;

    /// <summary>The common dialogs that have not been shown yet, oldest first.</summary>
    readonly Queue<DialogVo> m_msgBoxList = new();
    /// <summary>Set if another top dialog was requested while the previous one was closing.</summary>
    DialogVo? nextTopDialog;
    double paidAt = double.MinValue;
    bool m_resandtimetagchoose;

    public DialogManager()
    {
        PopWindowManager.Instance.registFunc(WndNameDefine.COMMON_DIALOG, openCommonDialog, closeCommonDiglog);
        regist<MultiUseWnd>(WndNameDefine.MULTI_USE_WND, layer: ui => ui.popWndLayer);
        PopWindowManager.Instance.registFunc(WndNameDefine.TOP_DIALOG, openTopDialog, closeTopDiglog);
    }

    /// <summary>Shows a message that only lets the player restart the program.</summary>
    public static void AskForRestart(string info) => Instance.ReplaceTopDialog(new DialogArgs
    {
        info = info,
        showBtnType = DialogShowBtnType.ONE,
        btnMidstr = Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
        btnMidFunc = _ => App.Restart(),
        IsShowcloseBtn = false,
    });

    public MessageBox? CommonDialog { get; private set; }
    public MessageBox? TopDialog { get; private set; }

    /// <summary>Shows a dialog after the player has answered all earlier ones.</summary>
    public void ShowCommonDialog(DialogArgs args)
    {
        m_msgBoxList.Enqueue(CreateRecord(args, DIALOG_TYPE_COMMON));
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) infoListHandler();
    }

    /// <param name="list">The texts of the left and the right button. Null uses the default texts.</param>
    public void showDialog(string infoStr, Action<MessageResult>? okFunc, Action<MessageResult>? cancelFunc = null, object?[]? list = null) =>
        ShowCommonDialog(TwoButtonDialog(infoStr, okFunc, cancelFunc, list));

    /// <summary>Asks for confirmation before an action that destroys something or cannot be undone.</summary>
    public void AskBeforeLoss(string text, Action action)
    {
        // Ignores the second tap of a double tap, which would ask the question again.
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) showDialog(text, _ => action(), null);
    }

    /// <summary>
    /// Runs an action that costs Gold. If a question is given, always asks it first. If not, only asks for confirmation if the price is high and the
    /// player can pay it. If the player cannot pay, the action or the server shows a message.
    /// </summary>
    /// <param name="question">The question, which must contain the price. Null for the standard question.</param>
    public void AskBeforePaying(int gold, Action action, string? question = null) =>
        Ask(gold, question is not null, new DialogArgs { info = question ?? Text("COMMON_PAY_ASK_STR", NumberTexts.Of(gold)), btnLeftFunc = _ => action() });

    /// <summary>
    /// Asks for confirmation before an action that costs gold, even if the price is low. The left button of the given dialog must run the action.
    /// </summary>
    public void AskBeforePaying(int gold, DialogArgs question) => Ask(gold, isAlways: true, question);

    void Ask(int gold, bool isAlways, DialogArgs question)
    {
        var now = World.Current.Clock.RealTime;
        var canPay = MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) >= gold;
        if (isAlways ? gold > 0 : gold > MaxUnconfirmedPrice && canPay)
        {
            // Ignores the second tap of a double tap, which would ask the question again.
            if (!PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG)) ShowCommonDialog(question);
            return;
        }
        // Ignores the second tap of a double tap, which would pay again.
        if (gold > 0 && canPay && now - paidAt < PaymentCooldownSeconds) return;
        paidAt = gold > 0 && canPay ? now : paidAt;
        question.btnLeftFunc?.Invoke(new MessageResult());
    }

    /// <summary>Shows a dialog on top of everything. If a top dialog is already open or loading, does nothing and returns false.</summary>
    public bool ShowTopDialog(DialogArgs args)
    {
        var windows = PopWindowManager.Instance;
        if (nextTopDialog is not null || windows.IsOpenOrLoading(WndNameDefine.TOP_DIALOG)) return false;
        var record = CreateRecord(args, DIALOG_TYPE_TOP);
        if (!windows.isOpen(WndNameDefine.TOP_DIALOG)) return windows.open(WndNameDefine.TOP_DIALOG, [record]);
        nextTopDialog = record;
        return true;
    }

    public void showTopDialog(string infoStr, Action<MessageResult>? okFunc, Action<MessageResult>? cancelFunc, object?[]? list = null) =>
        ShowTopDialog(TwoButtonDialog(infoStr, okFunc, cancelFunc, list));

    /// <summary>Shows a top dialog that the player must answer before the game can continue. Closes any other top dialog.</summary>
    public void ReplaceTopDialog(DialogArgs args)
    {
        nextTopDialog = null;
        PopWindowManager.Instance.hide(WndNameDefine.TOP_DIALOG, false);
        ShowTopDialog(args);
    }

    [ForScripts] public void setResAndTimeTagChoose(bool ischoose) => m_resandtimetagchoose = ischoose;

    [ForScripts] public bool getResAndTimeTag() => m_resandtimetagchoose;

    static DialogVo CreateRecord(DialogArgs args, int type)
    {
        var record = new DialogVo();
        record.init(args, type);
        return record;
    }

    static DialogArgs TwoButtonDialog(string info, Action<MessageResult>? ok, Action<MessageResult>? cancel, object?[]? list) => new()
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
        if (nextTopDialog is not { } next) return;
        nextTopDialog = null;
        PopWindowManager.Instance.open(WndNameDefine.TOP_DIALOG, [next]);
    }

    static MessageBox Fill(MessageBox box, object?[]? list)
    {
        box.setData(list);
        return box;
    }
}
