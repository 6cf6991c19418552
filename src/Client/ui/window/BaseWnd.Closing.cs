namespace Client;

// The ways out: the window's own buttons and the back key.
public abstract partial class BaseWnd
{
    /// <summary>Whether the back key closes the window.</summary>
    public bool GetIsCanBackClose() => IsCloseBtnShown || getIsNeedClickClose() || m_hadbackfunc;

    public void OnClickBackClose()
    {
        if (IsCloseBtnShown) CloseWnd(true);
        else if (getIsNeedClickClose()) onClickOutOfSelf();
        else if (m_hadbackfunc) onClickBackFunc();
    }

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

    void Close(bool formclickcloseBtn)
    {
        if (MyWndname.Length == 0) return;
        playCloseTween();
        // The title stands still once another window has covered this one: nothing would end.
        if (m_baseWndTitle.Exists() && m_baseWndTitle.Node.ActiveInHierarchy)
        {
            m_baseWndTitle.playCloseAni(() => FinishClosing(formclickcloseBtn));
            if (m_baseWndBg.Exists()) m_baseWndBg.playCloseAni(null);
        }
        else
        {
            FinishClosing(formclickcloseBtn);
        }
    }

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
        if (SceneManager.Instance.getIsInBattleScene()) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        realCloseWndSelfAll();
    }
}
