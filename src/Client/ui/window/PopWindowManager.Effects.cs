namespace Client;

public sealed partial class PopWindowManager
{
    const string OpenState = "MessageBox_jin";
    const string CloseState = "MessageBox_chu";

    FrozenFrame? frozenFrame;

    /// <summary>Whether an image of the previous frame still covers the screen, completely or while it fades.</summary>
    public bool IsFrozenFrameVisible => frozenFrame.Exists() && frozenFrame.Node.Active;

    /// <summary>
    /// Captures the screen before a full-screen window opens or closes. Returns null for smaller windows, or if the program has no visible window.
    /// </summary>
    static RenderTarget? CaptureScreenBefore(string wndName) =>
        WndNameDefine.WNDS_FULL_SCREEN.Contains(wndName) && World.Current.Service<Graphics>().HasWindow ? CaptureBG.Instance.CaptureAllTexture() : null;

    /// <summary>Shows the previous frame until the next window is filled, so that the change does not flicker.</summary>
    void ShowFrozenFrame(RenderTarget? before, BaseWnd? coming)
    {
        if (before is null) return;
        if (!frozenFrame.Exists()) frozenFrame = new Node(nameof(FrozenFrame), UIManager.Instance.msgLayer).Add<FrozenFrame>();
        frozenFrame.Show(before, coming);
    }

    /// <summary>
    /// Plays the window's opening animation. Each animation has a list of window names. If several lists contain this window, the first one counts.
    /// </summary>
    void PlayOpenEffect(string wndName)
    {
        if (isWndNameIn(wndName, WndNameDefine.WNDS_OPEN_EFFECTS)) addOpenEffect(wndName);
        else if (isWndNameIn(wndName, WndNameDefine.TIPS_OPEN_EFFECTS)) addTipsOpenEffect(wndName);
        else if (isWndNameIn(wndName, WndNameDefine.WNDS_OPEN_SCALE_EFFECTS)) addScaleOpenEffect(wndName);
        else if (isWndNameIn(wndName, WndNameDefine.WNDS_OPEN_ANIMATION)) addOpenAnimEffect(wndName);
    }

    void PlayCloseEffect(string wndName, BaseWnd window, object?[] list)
    {
        StateOf(wndName).ClosingArguments = list;
        reorderDepth();
        if (isWndNameIn(wndName, WndNameDefine.WNDS_CLOSE_EFFECTS)) addCloseEffect(wndName, list);
        else if (isWndNameIn(wndName, WndNameDefine.WNDS_OPEN_SCALE_EFFECTS)) addCloseHeightEffect(wndName, list);
        else if (isWndNameIn(wndName, WndNameDefine.WNDS_OPEN_ANIMATION)) addCloseAnimEffect(wndName, list);
        else
        {
            PlayCloseUISound(wndName);
            doCloseWnd(wndName, list);
        }
    }

    public void addOpenEffect(string wndName)
    {
        if (getWndByname(wndName) is not { } window) return;
        UIUtils.addScaleTween(window.Node, 0, 0.2f, 0, 0, 1, TweenMethod.EaseOut, true);
        FadeIn(window.Node);
    }

    public void addTipsOpenEffect(string wndName)
    {
        if (getWndByname(wndName) is not { } window) return;
        FadeIn(window.Node);
        UIUtils.addScaleTween(window.Node, 0, 0.2f, 0.1f, new Vector3(1, 0.01f, 0), new Vector3(1, 1, 0), TweenMethod.EaseOut, true, TweenStyle.Once);
    }

    public void addScaleOpenEffect(string wndName)
    {
        if (getWndByname(wndName) is not { } window || window.getHeightEffectGo() is not { } ground) return;
        StartOpenEffect(window);
        ground.GetOrAdd<OpenUITweenScale>().Play(new Vector3(0.2f), Vector3.One, 0.1f, 0, () => EndOpenEffect(window));
        SoundManager.Instance.playUIEffectSound("window_open.mp3");
    }

    public void addOpenAnimEffect(string wndName)
    {
        if (getWndByname(wndName) is not { } window) return;
        window.Node.GetOrAdd<Animator>().States = p_commonActionGo;
        StartOpenEffect(window);
        SoundManager.Instance.playUIEffectSound("window_open.mp3");
        window.Node.GetOrAdd<QorPlayAnimtion>().Play(OpenState, () => EndOpenEffect(window));
    }

    public void addCloseEffect(string wndName, object?[] list)
    {
        if (getWndByname(wndName) is not { } window) return;
        window.DisableButtons();
        UIUtils.addScaleTween(window.Node, 0, 0.1f, 0, 1, 0.4f, TweenMethod.Linear, true).SetFinished(() => EndCloseEffect(wndName, window, list));
    }

    public void addCloseHeightEffect(string wndName, object?[] list)
    {
        if (getWndByname(wndName) is not { } window) return;
        if (window.getHeightEffectGo() is not { } ground)
        {
            doCloseWnd(wndName, list);
            return;
        }
        window.DisableButtons();
        SoundManager.Instance.playUIEffectSound("window_close.mp3");
        if (ground.Get<PopWndAppearTween>() is not { } tween)
        {
            doCloseWnd(wndName, list);
            return;
        }
        window.onCloseEffectStart();
        tween.PlayReverse(0.15f, () => EndCloseEffect(wndName, window, list));
    }

    public void addCloseAnimEffect(string wndName, object?[] list)
    {
        if (getWndByname(wndName) is not { } window) return;
        if (window.Node.Get<QorPlayAnimtion>() is not { } player)
        {
            doCloseWnd(wndName, list);
            return;
        }
        window.DisableButtons();
        window.onCloseEffectStart();
        SoundManager.Instance.playUIEffectSound("window_close.mp3");
        player.Play(CloseState, () => EndCloseEffect(wndName, window, list));
    }

    public static void PlayOpenUISound(string wndName)
    {
        if (wndName == WndNameDefine.COMMON_DIALOG) SoundManager.Instance.playUIEffectSound("opt_failed.mp3");
        else PlaySound(wndName, "pop_ui.mp3", "open_wnd.mp3");
    }

    public void PlayCloseUISound(string wndName) => PlaySound(wndName, "pop_ui_close.mp3", "back.mp3");

    static void PlaySound(string wndName, string pop, string defaultSound)
    {
        if (isWndNameIn(wndName, WndNameDefine.WNDS_PLAY_POP_WND_SOUND)) SoundManager.Instance.playUIEffectSound(pop);
        else if (!isWndNameIn(wndName, WndNameDefine.WNDS_DONT_PLAY_OPEN_WND_SOUND)) SoundManager.Instance.playUIEffectSound(defaultSound);
    }

    static void FadeIn(Node node) => UIUtils.addAlphaTween(node, 0, 0.1f, 0.2f, 0.36f, 1, true, TweenMethod.Linear, TweenStyle.Once);

    static void StartOpenEffect(BaseWnd window)
    {
        window.IsOpenEffectPlaying = true;
        window.onOpenEffectStart();
    }

    static void EndOpenEffect(BaseWnd window)
    {
        if (!window.IsOpenEffectPlaying) return;
        window.IsOpenEffectPlaying = false;
        window.onOpenEffectEnd();
    }

    void EndCloseEffect(string wndName, BaseWnd window, object?[] list)
    {
        if (getWndByname(wndName) == window) doCloseWnd(wndName, list);
    }

    void EndClosingEffect(string wndName)
    {
        if (m_states.GetValueOrDefault(wndName)?.ClosingArguments is { } list) doCloseWnd(wndName, list);
    }

    /// <summary>
    /// Ends all animations of a window and runs their end actions. Called before the window is hidden, since animations do not run on a hidden
    /// window.
    /// </summary>
    void EndEffects(string wndName, BaseWnd window)
    {
        EndOpenEffect(window);
        window.CloseNow();
        EndClosingEffect(wndName);
    }
}
