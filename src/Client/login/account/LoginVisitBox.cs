namespace Client;

/// <summary>Asks whether to play as a guest. Scripts open it, with what either answer does.</summary>
[Template("Login/LoginVisitMsgBox")]
public sealed partial class LoginVisitBox : BaseWnd
{
    /// <summary>How far the dark ground reaches beyond the screen.</summary>
    const int Margin = 20;

    [Node] UISprite Mask;
    [Node] Node bgsp;
    [Node] UIButton BtnOk;
    [Node] UIButton BtnCancel;

    Action? okFunc;
    Action? cancelFunc;

    protected override void onCreated()
    {
        base.onCreated();
        (Mask.Width, Mask.Height) = (getScreenW() + Margin, getScreenH() + Margin);
        Mask.Node.GetOrAdd<HitBox>().Size = new System.Numerics.Vector2(getScreenW(), getScreenH());
        BtnOk.Click += _ => Answer(okFunc);
        BtnCancel.Click += _ => Answer(cancelFunc);
    }

    protected override void InitData(object?[] list)
    {
        base.InitData(list);
        setAction(list.ElementAtOrDefault(0) as Action, list.ElementAtOrDefault(1) as Action);
    }

    public void setAction(Action? okFunc, Action? cancelFunc) => (this.okFunc, this.cancelFunc) = (okFunc, cancelFunc);

    static void Answer(Action? action)
    {
        PopWindowManager.Instance.hide(WndNameDefine.LOGIN_VISIT_BOX, false);
        action?.Invoke();
    }
}
