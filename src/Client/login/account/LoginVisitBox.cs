/*
 * Covers the screen with a mask and routes both buttons and the back function through Answer, so
 * going back counts as cancelling.
 */
namespace Client;

/// <summary>Asks whether to play as a guest. Scripts open the window and pass the callbacks for both answers.</summary>
[Template("Login/LoginVisitMsgBox")]
public sealed partial class LoginVisitBox : BaseWnd
{
    const int Margin = 20;

    [Argument] Action? okFunc;
    [Argument] Action? cancelFunc;
    [Node] UISprite Mask;
    [Node] Node bgsp;
    [Node] UIButton BtnOk;
    [Node] UIButton BtnCancel;

    protected override void onCreated()
    {
        m_hadbackfunc = true;
        (Mask.Width, Mask.Height) = (getScreenW() + Margin, getScreenH() + Margin);
        Mask.Node.GetOrAdd<HitBox>().Size = new System.Numerics.Vector2(getScreenW(), getScreenH());
        BtnOk.Click += _ => Answer(okFunc);
        BtnCancel.Click += _ => Answer(cancelFunc);
    }

    protected override void onClickBackFunc() => Answer(cancelFunc);

    /// <summary>
    /// Hides the window before it runs the callback, so the callback can open another window
    /// without this one in front. Without a callback, the window only closes.
    /// </summary>
    static void Answer(Action? action)
    {
        PopWindowManager.Instance.hide(WndNameDefine.LOGIN_VISIT_BOX, false);
        action?.Invoke();
    }
}
