using LoadingTransferType = Client.LoadingBaseTransferWnd.LoadingTransferType;

namespace Client;

public sealed partial class BuildingCityManager
{
    readonly ReleasableTemplate m_visitTemplateGo = new("Building/BuildingEditorVisitUI");
    BuildingEditorVisitUI? m_visitUI;

    /// <summary>Called when the data of a visited town has arrived. Shows the town.</summary>
    public void DoVisitOtherBuildings()
    {
        LoadingManager.Instance.ShowLoadTransfer(LoadingTransferType.VISIT_BUILDINGS, false, null);
        PopWindowManager.Instance.hideAll();
        ShowTown(BackCityFrom.VISIT_OTHER);
    }

    public void DoBackFromOtherBuildings()
    {
        LoadingManager.Instance.ShowLoadTransfer(LoadingTransferType.VISIT_BUILDINGS, false, null);
        ShowTown(BackCityFrom.NORMAL);
    }

    public void SetVisitUIVisible(bool visible) => m_visitUI?.Node.Active = visible;

    /// <summary>Opens the bar with the visited town's name and a button that leads home.</summary>
    public void OpenVisitUI(Action? endFinCall)
    {
        if (m_visitUI is not null) endFinCall?.Invoke();
        else m_visitTemplateGo.Load(() => loadVisitWndTemplateCompleted(endFinCall));
    }

    public void CloseVisitUI()
    {
        m_visitUI?.Node.Destroy();
        m_visitUI = null;
        m_visitTemplateGo.Release();
    }

    /// <summary>Shows the player's own town or a visited one. Loads the town's scene first if necessary.</summary>
    void ShowTown(BackCityFrom from)
    {
        // Loads the whole scene again if a town is still loading. If only the buildings were replaced, the callback that hides the loading screen
        // would never be called.
        if (!SceneManager.Instance.P_IsInMainCity || LoadingManager.Instance.isInSceneLoading())
        {
            WorldManager.Instance.showMainCity(false, from);
            return;
        }
        UICenterManager.Instance.changeMainUI(WorldManager.ScreenFor(from), null);
        ShowBuildings(from != BackCityFrom.VISIT_OTHER, () =>
        {
            CameraManager.Instance.ResetToInit();
            onJoinMainCity(false, true);
        }, null);
    }

    void loadVisitWndTemplateCompleted(Action? fininshCall)
    {
        m_visitUI = m_visitTemplateGo.Create(UIManager.Instance.mainUILayer).Add<BuildingEditorVisitUI>();
        m_visitUI.SetData(BuildingInfoManager.Instance.GetVisitData());
        fininshCall?.Invoke();
    }
}
