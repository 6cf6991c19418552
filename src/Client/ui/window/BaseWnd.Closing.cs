namespace Client;

// The ways out: the window's own buttons and the back key.
public abstract partial class BaseWnd
{
    /// <summary>Whether the back key closes the window.</summary>
    public bool GetIsCanBackClose() => IsCloseBtnShown || getIsNeedClickClose() || m_hadbackfunc;

    public virtual void OnClickBackClose()
    {
        if (IsCloseBtnShown) CloseWnd(true);
        else if (getIsNeedClickClose()) onClickOutOfSelf();
        else if (m_hadbackfunc) onClickBackFunc();
    }

    /// <summary>While a lesson runs, a tap beside the window closes it only if there is no other way out.</summary>
    protected bool MayTapAway => !GuideManager.Instance.IsTeaching || !IsCloseBtnShown;

    /// <summary>A touch beside a tip has closed it: does what a touch of this node would do, if it is a window's way out.</summary>
    internal static void LeaveBy(Node? button)
    {
        if (button?.GetInParents<BaseWnd>() is not { } window) return;
        if (button == window.m_closeBtn) window.CloseWnd(true);
        else if (button == window.m_closeToMainUIBtn) window.CloseAllWnd();
        else window.OnTouchBesideTip(button);
    }

    /// <summary>For windows that open a tip in the middle of something else: the touch may go on with that.</summary>
    protected virtual void OnTouchBesideTip(Node touched) { }

    internal bool IsWayOut(Node button) => button == m_closeBtn;

    bool IsCloseBtnShown => m_closeBtn.Exists() && m_closeBtn.ActiveInHierarchy;

    /// <summary>Once before the window's own assets are asked for, since a slow one must leave a way out, and once after.</summary>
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

    /// <summary>What is left to do once the title has moved out.</summary>
    Action? leave;

    /// <summary>The player has closed the window, and its title still moves out.</summary>
    public bool IsLeaving => leave is not null;

    /// <summary>Does not wait for the title any longer: on a covered window it stands still.</summary>
    public void LeaveNow()
    {
        var rest = leave;
        leave = null;
        rest?.Invoke();
    }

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

    /// <summary>The window goes by itself, without the effect and the sound of a way out that the player takes.</summary>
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
