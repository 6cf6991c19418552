using static Shared.GuideDefine;

namespace Client;

/// <summary>Carries out the steps of a lesson and owns the windows that show them.</summary>
public sealed partial class GuideShow
{
    /// <summary>The maximum time, in seconds, that the camera needs to reach a building.</summary>
    const float MaxCameraTravelTime = 3;

    GuideWnd? m_guidewnd;
    /// <summary>Whether the overlay must be hidden as soon as it has loaded.</summary>
    bool m_ishidewnd;

    static GuideManager Guide => GuideManager.Instance;
    static PopWindowManager Windows => PopWindowManager.Instance;

    public GuideShow()
    {
        Windows.registFunc(WndNameDefine.GUIDE_WND_NAME, openGuideWnd, closeGuideWnd);
        registTalkWnds();
    }

    public void showGuide(int guideId)
    {
        if (guide_show_config.Instance.FindById(guideId) is not { } step) return;
        if (step.type != (int)GuideShowType.TouchArea) m_guidewnd?.Rest();
        RunStep(step);
        if (!string.IsNullOrEmpty(step.sound) && !IsUnknownScenario(step)) SoundManager.Instance.playGuideSound(step.sound);
    }

    static bool IsUnknownScenario(guide_show_configItem step) =>
        step.type == (int)GuideShowType.Scenario && new_scenario_proto.Instance.Find(step.widgit_path) is null;

    static void RunStep(guide_show_configItem step)
    {
        switch ((GuideShowType)step.type)
        {
            case GuideShowType.TouchArea: setFocus(step); break;
            case GuideShowType.OpenWnd: onOpenWnd(step); break;
            case GuideShowType.Scenario: PlayScenario(step); break;
            case GuideShowType.GotoMainCity:
                Guide.stopGuide();
                WorldManager.Instance.showMainCity(true, BackCityFrom.NORMAL);
                break;
            case GuideShowType.ClientDecision:
                SettingManager.Instance.SetNewGuideScenarioOver();
                OfferDownload(step, AppsFlyerUtils.log_download_complete);
                break;
            case GuideShowType.ClearBuilding: ResetCityView(step); break;
            case GuideShowType.ChooseBuilding: GoToBuilding(step); break;
            case GuideShowType.StopAutoBattle:
                UICenterManager.Instance.SetIsAuto(false);
                Guide.EndStep(step, GuideStepState.Skip);
                break;
        }
    }

    /// <summary>Opens the overlay that points at the step's target.</summary>
    public static void setFocus(guide_show_configItem showproto)
    {
        if (!Windows.open(WndNameDefine.GUIDE_WND_NAME, [showproto])) Guide.stopGuide();
    }

    public static void onOpenWnd(guide_show_configItem showproto)
    {
        switch (showproto.wnd_name)
        {
            case WndNameDefine.PLAYERCHANGENAME_WND: Guide.SetStepComplete(showproto.id, GuideStepState.OpenWnd); break;
            case WndNameDefine.RES_LOAD_TIP_WND: OfferDownload(showproto, null); break;
            // The step ends when the window opens. If the window cannot open, the step is skipped.
            case WndNameDefine.STAGETASK_WND when Windows.open(WndNameDefine.STAGETASK_WND): break;
            case WndNameDefine.STAGETASK_WND: Guide.EndStep(showproto, GuideStepState.Skip); break;
            default: Guide.stopGuide(); break;
        }
    }

    static void PlayScenario(guide_show_configItem step)
    {
        if (new_scenario_proto.Instance.Find(step.widgit_path) is not { } scenario)
        {
            Guide.EndStep(step, GuideStepState.Scenario);
            LoggerHelper.Error("Guide new_scenario_proto has no id " + step.widgit_path);
            return;
        }
        SoundManager.Instance.stopSceneSound();
        EndStepAfterWindow(scenario.respath, [scenario.respath], step, GuideStepState.Scenario);
    }

    static void OfferDownload(guide_show_configItem step, Action? closed)
    {
        if (DownloadResManager.Instance.canDownLoadRes()) EndStepAfterWindow(WndNameDefine.RES_LOAD_TIP_WND, [], step, GuideStepState.PanelClosed, closed);
        else Guide.EndStep(step, GuideStepState.Skip);
    }

    /// <summary>Opens a window and ends the step when it closes. If the window cannot open, the lesson continues immediately.</summary>
    static void EndStepAfterWindow(string window, object?[] list, guide_show_configItem step, GuideStepState state, Action? closed = null)
    {
        if (Windows.open(window, list)) Windows.RunWhenClosed(window, End);
        else Guide.EndStep(step, state);

        void End()
        {
            closed?.Invoke();
            if (Global.isSessionOpen) Guide.EndStep(step, state);
        }
    }

    static void ResetCityView(guide_show_configItem step)
    {
        BuildingCityManager.Instance.SetOnNoChooseBuilding();
        Windows.hideAllWithOutUIWnd();
        UICenterManager.Instance.CleanPull();
        UICenterManager.Instance.ChangeToNormalState();
        Guide.EndStep(step, GuideStepState.Skip);
    }

    static void GoToBuilding(guide_show_configItem step)
    {
        if (int.TryParse(step.widgit_path, CultureInfo.InvariantCulture, out var type) && BuildingManager.Instance.GetCanUseBuilding(type) is { } building)
        {
            BuildingCityManager.Instance.SetFocusToBuilding(building, false, true, () => Guide.EndStep(step, GuideStepState.Skip));
            GameStart.Instance.DelayCall(MaxCameraTravelTime, () => StopIfCovered(step));
        }
        else Guide.EndStep(step, GuideStepState.Skip);
    }

    /// <summary>
    /// Stops the lesson if windows cover the town, because the camera cannot move to the building while they are open. The lesson will start again
    /// later.
    /// </summary>
    static void StopIfCovered(guide_show_configItem step)
    {
        if (Global.isSessionOpen && guide_show_config.Instance.FindById(Guide.CurrentStep)?.id == step.id && Windows.IsSceneCovered) Guide.stopGuide();
    }

    public void HideCurGuideShow()
    {
        if (m_guidewnd is not null) m_guidewnd.hideCurGuideShow();
        else if (Windows.isOpen(WndNameDefine.GUIDE_WND_NAME)) m_ishidewnd = true;
    }

    public void ShowCurGuideShow()
    {
        m_ishidewnd = false;
        m_guidewnd?.ShowCurGuideShow();
    }

    public void adjustPos(bool onlyadjust) => m_guidewnd?.adjustPos(onlyadjust);

    internal UIWidget? Target => m_guidewnd?.Target;

    public bool IsTargetHidden => m_guidewnd?.IsTargetHidden == true;

    public bool ClosesWindow => m_guidewnd?.ClosesWindow == true;

    public bool IsTargetClicked => m_guidewnd?.IsTargetClicked == true;

    public bool WasTargetSeen => m_guidewnd?.WasTargetSeen == true;

    public bool IsTargetMissing => m_guidewnd?.IsTargetMissing == true;

    public UiRectangle? SpeechBubbleArea => m_guidewnd?.SpeechBubbleArea;

    public UiRectangle? Hand => m_guidewnd?.Hand;

    public bool getIsCanDrag() => m_guidewnd?.getIsCanDrag() ?? true;

    public int IsFocusWidgetActive() => m_guidewnd?.IsFocusWidgetActive() ?? GuideWnd.NoFocus;

    /// <param name="hadopentalk">Whether the lesson has opened a conversation.</param>
    public void stopGuide(bool hadopentalk)
    {
        m_ishidewnd = false;
        ResetTalkHiding();
        Windows.hide(WndNameDefine.GUIDE_WND_NAME, false);
        if (hadopentalk) Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
    }

    GuideWnd openGuideWnd(Template[] templates, object?[]? list)
    {
        m_guidewnd = templates[0].Create(UIManager.Instance.uiEffectLayer).Add<GuideWnd>();
        if (m_ishidewnd) m_guidewnd.setCompleteHide();
        m_ishidewnd = false;
        m_guidewnd.setData(list);
        return m_guidewnd;
    }

    void closeGuideWnd(object?[]? list)
    {
        m_guidewnd?.toDestory();
        m_guidewnd = null;
        // Without the overlay, the player cannot complete the step, so the lesson stops.
        if (Global.isSessionOpen) Guide.stopGuide();
    }
}
