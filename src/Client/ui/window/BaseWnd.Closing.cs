namespace Client;

public abstract partial class BaseWnd
{
    public bool GetIsCanBackClose() => IsCloseBtnShown || getIsNeedClickClose() || m_hadbackfunc;

    public virtual void OnClickBackClose()
    {
        if (Node.GetAll<WoxDropMenu>().Exists(static menu => menu.Close())) return;
        if (IsCloseBtnShown) CloseWnd(true);
        else if (getIsNeedClickClose()) onClickOutOfSelf();
        else if (m_hadbackfunc) onClickBackFunc();
    }

    /// <summary>Whether a tap outside the window may close it. During a tutorial, this is only allowed if the window has no close button.</summary>
    protected bool CanCloseByTap => !GuideManager.Instance.IsTeaching || !IsCloseBtnShown;

    /// <summary>
    /// Closes a window if the given node is its close button. Called when the player has tapped outside a tip, so that one tap closes the tip and the
    /// window.
    /// </summary>
    internal static void PressCloseButton(Node? button)
    {
        if (button?.GetInParents<BaseWnd>() is not { } window) return;
        if (button == window.m_closeBtn) window.CloseWnd(true);
        else if (button == window.m_closeToMainUIBtn) window.CloseAllWnd();
        else window.OnTouchOutsideTip(button);
    }

    /// <summary>
    /// Called when the player has closed a tip by tapping this window. Subclasses can continue the action for which they opened the tip.
    /// </summary>
    protected virtual void OnTouchOutsideTip(Node touched) { }

    internal bool IsCloseButton(Node button) => button == m_closeBtn;

    bool IsCloseBtnShown => m_closeBtn.Exists() && m_closeBtn.ActiveInHierarchy;

    /// <summary>
    /// Connects the close buttons. Called before the window's own assets are loaded, so that the player can already close a slow window, and again
    /// when they have been loaded.
    /// </summary>
    void BindButtons()
    {
        m_closeBtn?.OnPress(onCloseWnd);
        m_closeToMainUIBtn?.OnClick(onClickToMainUI);
    }

    void onCloseWnd(Node node, bool pressed)
    {
        if (!pressed) CloseWnd(true);
    }

    void onClickToMainUI(Node node) => CloseAllWnd();

    /// <summary>Finishes closing the window. Runs when the window's title has moved off the screen. Null if the window is not closing.</summary>
    Action? leave;

    /// <summary>Whether the player has closed the window, but its title is still moving out.</summary>
    public bool IsClosing => leave is not null;

    /// <summary>
    /// Finishes closing the window, even if its title is still moving out of the screen. Needed if another window covers this one, because the title
    /// then stops moving.
    /// </summary>
    public void CloseNow() => CallOnce(ref leave);

    void Close(bool formclickcloseBtn)
    {
        if (MyWndname.Length == 0 || IsClosing) return;
        playCloseTween();
        leave = () => FinishClosing(formclickcloseBtn);
        if (!m_baseWndTitle.Exists() || !m_baseWndTitle.Node.ActiveInHierarchy)
        {
            CloseNow();
            return;
        }
        DisableButtons();
        m_baseWndTitle.playCloseAni(CloseNow);
        if (m_baseWndBg.Exists()) m_baseWndBg.playCloseAni(null);
    }

    /// <summary>Closes the window immediately, without the animation and the sound that follow a click.</summary>
    protected void Hide() => PopWindowManager.Instance.hide(MyWndname, false);

    void FinishClosing(bool formclickcloseBtn)
    {
        var name = MyWndname;
        PopWindowManager.Instance.hide(name, true);
        realCloseWnd(name, formclickcloseBtn);
        realCloseWndSelfAll();
    }

    void ReturnToMainScreen()
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        PopWindowManager.Instance.hideAllWithOutUIWnd();
        PopWindowManager.Instance.ClearWindowHistory();
        if (SceneManager.Instance.getIsInBattleScene()) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        realCloseWndSelfAll();
    }
}
