namespace Client;

/// <summary>A question with up to two buttons.</summary>
public sealed partial class MessageBox : BaseWnd
{
    [Node("actionnode/tipnode")] Node tipnode;
    [Node("actionnode/tipnode/titleLb")] UILabel titleLb;
    [Node("actionnode/shownode/contentnode/desLb")] UILabel desLb;
    [Node("actionnode/shownode/closeBtn")] UIButton closeBtn;
    [Node] UIButton BtnOK;
    [Node] UIButton BtnCancel;
    [Node] UIButton BtnMid;

    public DialogArgs Args { get; private set; } = new();

    public override void setData(object?[]? list)
    {
        Args = (DialogArgs)list![0]!;
        titleLb.Text = DialogTexts.Title;
        tipnode.Active = titleLb.Text.Length > 0;
        desLb.Text = Args.info ?? "";
        closeBtn.Node.Active = Args.IsShowcloseBtn || Args.showBtnType == DialogShowBtnType.NONE;
        m_closeBtn = closeBtn.Node;
        m_closeBtn.OnClick(() => CloseWnd(true));
        var isTwo = Args.showBtnType is DialogShowBtnType.TWO or DialogShowBtnType.ITEM;
        Set(BtnOK, isTwo, Args.btnLeftstr, DialogTexts.Ok, () => Args.btnLeftFunc);
        Set(BtnCancel, isTwo, Args.btnRightstr, DialogTexts.Cancel, () => Args.btnRightFunc);
        if (!string.IsNullOrEmpty(Args.btnLeftIconstr)) BtnOK.NormalSprite = Args.btnLeftIconstr;
        if (!string.IsNullOrEmpty(Args.btnRightIconstr)) BtnCancel.NormalSprite = Args.btnRightIconstr;
        Set(BtnMid, Args.showBtnType == DialogShowBtnType.ONE, Args.btnMidstr, DialogTexts.Ok, () => Args.btnMidFunc);
    }

    public override void CloseWnd(bool formclickcloseBtn) => Finish(Args.closeFunc);

    void Set(UIButton button, bool isShown, string? text, string usual, Func<Action<MessageResult>?> action)
    {
        button.Node.Active = isShown;
        button.Node.Child("btnLb").Get<UILabel>()!.Text = string.IsNullOrEmpty(text) ? usual : text;
        button.Node.OnClick(() => Finish(action()));
    }

    /// <summary>The box goes first, so that the action may show the next one.</summary>
    void Finish(Action<MessageResult>? action)
    {
        if (IsDestory) return;
        PopWindowManager.Instance.hide(MyWndname, true);
        action?.Invoke(new MessageResult());
    }
}
