namespace Client;

// Closes the window by its own buttons and by the back key.
public abstract partial class BaseWnd
{
    public bool GetIsCanBackClose() => IsCloseBtnShown || getIsNeedClickClose() || m_hadbackfunc;

    public virtual void OnClickBackClose()
    {
        if (IsCloseBtnShown) CloseWnd(true);
        else if (getIsNeedClickClose()) onClickOutOfSelf();
        else if (m_hadbackfunc) onClickBackFunc();
    }

    /// <summary>Whether a tap outside the window may close it. During a tutorial, this requires that there is no close button.</summary>
    protected bool MayTapAway => !GuideManager.Instance.IsTeaching || !IsCloseBtnShown;

    /// <summary>
    /// Called when a touch outside a tip has closed the tip. If the touched node is a window's close button, the window closes, too.
    /// </summary>
    internal static void PressCloseButton(Node? button)
    {
        if (button?.GetInParents<BaseWnd>() is not { } window) return;
        if (button == window.m_closeBtn) window.CloseWnd(true);
        else if (button == window.m_closeToMainUIBtn) window.CloseAllWnd();
        else window.OnTouchOutsideTip(button);
    }

    /// <summary>
    /// Called when a touch outside a tip has closed the tip and hit this window. Subclasses can continue the action for which they opened the tip.
    /// </summary>
    protected virtual void OnTouchOutsideTip(Node touched) { }

    internal bool IsCloseButton(Node button) => button == m_closeBtn;

    bool IsCloseBtnShown => m_closeBtn.Exists() && m_closeBtn.ActiveInHierarchy;

    /// <summary>
    /// Connects the close buttons. Called before the window's own assets are loaded, so that the player can leave a slow window, and again
    /// afterwards.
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

    /// <summary>The rest of the closing, which runs when the title has moved out.</summary>
    Action? leave;

    /// <summary>Whether the player has closed the window, but its title is still moving out.</summary>
    public bool IsLeaving => leave is not null;

    /// <summary>Finishes the closing without waiting for the title, which does not move on a covered window.</summary>
    public void LeaveNow() => CallOnce(ref leave);

    void Close(bool formclickcloseBtn)
    {
        if (MyWndname.Length == 0 || IsLeaving) return;
        playCloseTween();
        leave = () => FinishClosing(formclickcloseBtn);
        if (!m_baseWndTitle.Exists() || !m_baseWndTitle.Node.ActiveInHierarchy)
        {
            LeaveNow();
            return;
        }
        StopTouches();
        m_baseWndTitle.playCloseAni(LeaveNow);
        if (m_baseWndBg.Exists()) m_baseWndBg.playCloseAni(null);
    }

    /// <summary>Closes the window without the effect and the sound that a player's click has.</summary>
    protected void Hide() => PopWindowManager.Instance.hide(MyWndname, false);

    void FinishClosing(bool formclickcloseBtn)
    {
        var name = MyWndname;
        PopWindowManager.Instance.hide(name, true);
        realCloseWnd(name, formclickcloseBtn);
        realCloseWndSelfAll();
    }

    void BackToMain()
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        PopWindowManager.Instance.hideAllWithOutUIWnd();
        PopWindowManager.Instance.ForgetWayBack();
        if (SceneManager.Instance.getIsInBattleScene()) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        realCloseWndSelfAll();
    }
}
