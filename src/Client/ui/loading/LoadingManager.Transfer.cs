using LoadingTransferType = Client.LoadingBaseTransferWnd.LoadingTransferType;

namespace Client;

// Covers a scene change with an image of what the player saw before. Only one transition runs at a time.
public sealed partial class LoadingManager
{
    LoadingBaseTransferWnd? m_transferwnd;
    LoadingTransferType m_transfertype;
    bool m_autoclose;
    Action? m_autocloseendCall;
    /// <summary>The captured image, until the transition window takes it.</summary>
    RenderTarget? m_texture;
    bool m_isLoadingtransferWnd;
    /// <summary>Whether to destroy the window as soon as it has loaded, because it is no longer needed.</summary>
    bool m_isdestroytransferWnd;

    /// <param name="autoclose">Whether the new scene is already there, so that the image moves out automatically.</param>
    /// <param name="endcall">Called after the image has moved out.</param>
    public void ShowLoadTransfer(LoadingTransferType type, bool autoclose, Action? endcall)
    {
        m_isdestroytransferWnd = false;
        (m_transfertype, m_autoclose, m_autocloseendCall) = (type, autoclose, endcall);
        if (m_transferwnd.Exists() && m_transferwnd.p_type != type) removeLoadingTransfer();
        ReleaseStill();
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
        ReleaseStill();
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
            // Continues without a transition if its template could not be loaded.
            ReleaseStill();
            if (m_autoclose) m_autocloseendCall?.Invoke();
            return;
        }
        var node = template.Create(UIManager.Instance.msgLayer);
        m_transferwnd = isNextBattle ? node.Add<LoadingBattleToBattleTransferWnd>() : node.Add<LoadingLevelToBattleTransferWnd>();
        var isOfAnotherKind = isNextBattle != (m_transfertype == LoadingTransferType.BATTLE_TO_NEXTBATTLE);
        if (m_isdestroytransferWnd)
        {
            ReleaseStill();
            node.Active = false;
        }
        else if (isOfAnotherKind) ShowLoadTransfer(m_transfertype, m_autoclose, m_autocloseendCall);
        else DoPlayMoveIn();
    }

    void DoPlayMoveIn()
    {
        var still = m_texture!;
        m_texture = null;
        m_transferwnd!.PlayMoveIn(still, m_autoclose, m_autocloseendCall);
    }

    void ReleaseStill()
    {
        if (m_texture is not null) CaptureBG.Instance.GiveBack(m_texture);
        m_texture = null;
    }
}
