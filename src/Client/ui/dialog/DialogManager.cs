namespace Client;

/// <summary>Asks the player to confirm something.</summary>
public sealed class DialogManager : BaseManager<DialogManager>
{
    public const string TOP_DIALOG = "top_dialog";

    /// <summary>In front of the waiting mask: a question can be answered at any time.</summary>
    const int TopDepth = 6950;

    public DialogManager() => PopWindowManager.Instance.registFunc(TOP_DIALOG, openTopDialog, closeTopDiglog);

    /// <summary>Tells that there is no way on but to start the program anew.</summary>
    public static void AskForRestart(string info) => Instance.ReplaceTopDialog(new DialogArgs
    {
        info = info,
        showBtnType = DialogShowBtnType.ONE,
        btnMidstr = Message(AppConfig.CONFIG_OF_EXIT_GAME_DIALOG_BUTTON_OK),
        btnMidFunc = _ => App.Restart(),
        IsShowcloseBtn = false,
    });

    /// <summary>The box on top of everything, while it is shown.</summary>
    public MessageBox? TopDialog { get; private set; }

    /// <summary>Shows the one box on top of everything. False when it is taken: then nothing happens.</summary>
    public bool ShowTopDialog(DialogArgs args) =>
        !PopWindowManager.Instance.isOpen(TOP_DIALOG) && PopWindowManager.Instance.open(TOP_DIALOG, [args]);

    /// <summary>Shows a question without which the game cannot go on. Whatever was asked before no longer matters.</summary>
    public void ReplaceTopDialog(DialogArgs args)
    {
        if (PopWindowManager.Instance.isOpen(TOP_DIALOG)) PopWindowManager.Instance.hide(TOP_DIALOG, false);
        ShowTopDialog(args);
    }

    MessageBox openTopDialog(Template[] templates, object?[]? list)
    {
        TopDialog = templates[0].Create(UIManager.Instance.msgLayer).Add<MessageBox>();
        TopDialog.Node.Get<UIPanel>()!.Depth = TopDepth;
        TopDialog.setData(list);
        return TopDialog;
    }

    void closeTopDiglog(object?[]? list)
    {
        TopDialog?.toDestory();
        TopDialog = null;
    }
}
