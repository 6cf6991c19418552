using LoadingTransferType = Client.LoadingBaseTransferWnd.LoadingTransferType;

namespace Client;

/// <summary>
/// Blocks the player's input while the game waits for something. Shows a turning wheel or a loading screen, depending on the latest reason for
/// waiting.
/// </summary>
public sealed class LoadingManager : BaseManager<LoadingManager>
{
    public sealed record LoadJob(LoadingType p_type, object?[]? p_args);

    readonly List<LoadJob> m_loadingTypeList = [];
    LoadingWnd? m_wnd;
    LoadingBaseTransferWnd? m_transferwnd;
    LoadingTransferType m_transfertype;
    bool m_autoclose;
    Action? m_autocloseendCall;
    /// <summary>The captured image of the screen. Null once it has been passed to the transition window.</summary>
    RenderTarget? m_texture;
    bool m_isLoadingtransferWnd;
    /// <summary>Whether the transition ended before its window had loaded. The window then stays hidden.</summary>
    bool m_isdestroytransferWnd;

    /// <summary>The reasons why the player is waiting at the moment, oldest first.</summary>
    public IEnumerable<LoadingType> ActiveTypes => m_loadingTypeList.Select(job => job.p_type);

    public LoadingWnd? getWnd() => m_wnd.Exists() ? m_wnd : null;

    [ForScripts] public IReadOnlyList<LoadJob> getLoading() => m_loadingTypeList;

    /// <summary>
    /// Blocks the player's input until this reason for waiting is removed. Adding the same reason twice has no effect. Each window that is opening
    /// counts as a separate reason.
    /// </summary>
    public void ShowLoading(LoadingType type, object?[]? args = null)
    {
        if (m_loadingTypeList.Exists(job => IsSame(job, type, args))) return;
        m_loadingTypeList.Add(new LoadJob(type, args));
        refreshLoading();
    }

    public void HideLoading(LoadingType type, object?[]? args = null)
    {
        m_loadingTypeList.RemoveAll(job => IsSame(job, type, args));
        refreshLoading();
        if (type == LoadingType.CHANGE_SCENE) FlyWordManager.Instance.addOnChangeSceneFin();
    }

    public bool isInSceneLoading() => ActiveTypes.Contains(LoadingType.CHANGE_SCENE);

    public void clearAllLoading()
    {
        m_loadingTypeList.Clear();
        refreshLoading();
    }

    /// <summary>Sets the progress of the loading screen, from 0 to 100.</summary>
    public void setPercent(int p) => getWnd()?.setPercent(p);

    public void createLoadingLayer(object? asset)
    {
        if (m_wnd.Exists() || asset is not Template template) return;
        m_wnd = template.Create(UIManager.Instance.msgLayer).Add<LoadingWnd>();
        m_wnd.setShow(false);
        refreshLoading();
    }

    static bool IsSame(LoadJob job, LoadingType type, object?[]? args) =>
        job.p_type == type && (type != LoadingType.OPEN_WND || Equals(job.p_args?[0], args?[0]));

    void refreshLoading()
    {
        if (getWnd() is not { } window) return;
        if (m_loadingTypeList is not [.., var last])
        {
            if (window.isShow()) window.setShow(false);
            return;
        }
        if (!window.isShow()) window.setShow(true);
        window.setType(last.p_type, last.p_args);
    }

    /// <summary>
    /// Starts a transition to a new scene. A screenshot of the old scene covers the screen while the scene changes, and then moves away.
    /// </summary>
    /// <param name="autoclose">If true, the screenshot moves away without waiting. If false, the screenshot stays until
    /// <see cref="HideLoadingTransfer"/> is called.</param>
    /// <param name="endcall">Called after the screenshot has moved away.</param>
    public void ShowLoadTransfer(LoadingTransferType type, bool autoclose, Action? endcall)
    {
        m_isdestroytransferWnd = false;
        m_transfertype = type;
        m_autoclose = autoclose;
        m_autocloseendCall = endcall;
        if (m_transferwnd.Exists() && m_transferwnd.p_type != type) removeLoadingTransfer();
        ReleaseScreenshot();
        m_texture = CaptureBG.Instance.CaptureAllTexture();
        if (m_transferwnd.Exists()) DoPlayMoveIn();
        else if (!m_isLoadingtransferWnd) loadTransferTemplate();
    }

    public void HideLoadingTransfer()
    {
        if (!m_transferwnd.Exists() || m_isLoadingtransferWnd) m_isdestroytransferWnd = true;
        else m_transferwnd.PlayMoveOut(null);
    }

    public bool GetIsShowLoadingTransfer() => m_transferwnd.Exists() && m_transferwnd.getIsShowTransfer();

    public void removeLoadingTransfer()
    {
        ReleaseScreenshot();
        if (!m_transferwnd.Exists())
        {
            m_isdestroytransferWnd = true;
            return;
        }
        var paths = m_transferwnd.getLoadPaths() ?? [];
        m_transferwnd.Node.Destroy();
        m_transferwnd = null;
        foreach (var path in paths) GameInterface.sceneAssetMgr!.release(path);
    }

    void loadTransferTemplate()
    {
        m_isLoadingtransferWnd = true;
        var isNextBattle = m_transfertype == LoadingTransferType.BATTLE_TO_NEXTBATTLE;
        var path = isNextBattle
            ? PathManager.Instance.getUITemplatePath(LoadingBattleToBattleTransferWnd.TemplateName)
            : PathManager.Instance.getWndTemplatePath(WndNameDefine.TEARING_WND)![0];
        GameInterface.sceneAssetMgr!.getResourceInterface(path, loaded => loadTransferTemplateCompleted(loaded, isNextBattle));
    }

    void loadTransferTemplateCompleted(object? loaded, bool isNextBattle)
    {
        m_isLoadingtransferWnd = false;
        if (loaded is not Template template)
        {
            // Continues without a transition if the transition window could not be loaded.
            ReleaseScreenshot();
            if (m_autoclose) m_autocloseendCall?.Invoke();
            return;
        }
        var node = template.Create(UIManager.Instance.msgLayer);
        m_transferwnd = isNextBattle ? node.Add<LoadingBattleToBattleTransferWnd>() : node.Add<LoadingLevelToBattleTransferWnd>();
        var isOfAnotherKind = isNextBattle != (m_transfertype == LoadingTransferType.BATTLE_TO_NEXTBATTLE);
        if (m_isdestroytransferWnd)
        {
            ReleaseScreenshot();
            node.Active = false;
        }
        else if (isOfAnotherKind) ShowLoadTransfer(m_transfertype, m_autoclose, m_autocloseendCall);
        else DoPlayMoveIn();
    }

    void DoPlayMoveIn()
    {
        var image = m_texture!;
        m_texture = null;
        m_transferwnd!.PlayMoveIn(image, m_autoclose, m_autocloseendCall);
    }

    void ReleaseScreenshot()
    {
        if (m_texture is not null) CaptureBG.Instance.GiveBack(m_texture);
        m_texture = null;
    }
}
