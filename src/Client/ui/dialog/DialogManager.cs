namespace Client;

/// <summary>Asks the player to confirm something.</summary>
public sealed class DialogManager : BaseManager<DialogManager>
{
    public const string TOP_DIALOG = "top_dialog";

    public DialogManager() => PopWindowManager.Instance.registFunc(TOP_DIALOG, openTopDialog, closeTopDiglog);

    /// <summary>The box on top of everything, while it is shown.</summary>
    public MessageBox? TopDialog { get; private set; }

    /// <summary>Shows the one box on top of everything. False when it is taken: then nothing happens.</summary>
    public bool ShowTopDialog(DialogArgs args) =>
        !PopWindowManager.Instance.isOpen(TOP_DIALOG) && PopWindowManager.Instance.open(TOP_DIALOG, [args]);

    MessageBox openTopDialog(Template[] templates, object?[]? list)
    {
        TopDialog = templates[0].Create(UIManager.Instance.msgLayer).Add<MessageBox>();
        TopDialog.setData(list);
        return TopDialog;
    }

    void closeTopDiglog(object?[]? list)
    {
        TopDialog?.toDestory();
        TopDialog = null;
    }
}
