namespace Client;

// The visibility of the current screen, and of the markers above characters in the scene.
public sealed partial class UICenterManager
{
    bool m_ispullcamera;
    bool m_isfocusbuilding;
    bool m_iszombieresigt;

    public void setMainUILayerActive(bool visible) => UIManager.Instance.mainUILayer?.Suspend(!visible);

    /// <summary>Called when windows open or close. Some of them cover the whole screen.</summary>
    public void onHideOrShowWndToChangeMainUI()
    {
        var isInView = !WndNameDefine.WNDS_HIDEMAINUI_SCREEN.Any(static name => PopWindowManager.Instance.getWndByname(name) is { Node.ActiveInHierarchy: true });
        p_mainWnd?.Node.Suspend(!isInView);
        p_territoryUI?.SetInfoActive(isInView);
    }

    public void SetIsPullCamera(bool ispull) => Set(ref m_ispullcamera, ispull);
    public void SetIsFocusBuilding(bool isfocus) => Set(ref m_isfocusbuilding, isfocus);
    public void SetIsInZombieRegist(bool isin) => Set(ref m_iszombieresigt, isin);

    void Set(ref bool flag, bool value)
    {
        flag = value;
        UpdateHeadLayerShow();
    }

    public void UpdateHeadLayerShow()
    {
        UIManager.Instance.mainUIUpHeadLayer?.Suspend(m_ispullcamera);
        UIManager.Instance.mainUIHeadLayer?.Suspend(m_ispullcamera || m_isfocusbuilding || m_iszombieresigt);
    }

    /// <summary>Called when the player pulls the camera to a fixed view, and when it has returned.</summary>
    public void onCameraPull(bool isPull)
    {
        p_mainWnd?.onCameraPull(isPull);
        SetIsPullCamera(isPull);
    }

    public void CleanPull()
    {
        p_mainWnd?.CleanPull();
        SetIsPullCamera(false);
    }

    public void OnCameraChange()
    {
        p_mainWnd?.OnCameraChange();
        p_territoryUI?.OnCameraChange();
    }
}
