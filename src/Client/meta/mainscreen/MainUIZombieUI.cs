using static Shared.ZombieTideDefine;

namespace Client;

/// <summary>Shows how soon zombies will attack the town. The bar moves from the value that the player saw last to the current one.</summary>
[Template("MainUI/MainTide")]
public sealed partial class MainUIZombieUI : WoxComponent
{
    enum TweenStep { NULL, TWEEN_TONEXT, TWEEN_TOEND }

    [Node("bgsp")] UISprite stageSp;
    [Node("bgsp/effectnode")] Node effect;
    [Node("bgsp/warntip")] Node redWarning;
    [Node("bgsp/warnytip")] Node yellowWarning;
    [Node("bar/bgbgsp")] UIProgressBar bar;
    [Node("bar/bgbgsp/bgsp")] UISprite fillSp;
    [Node("bar/barLb")] UILabel barLb;
    [Node("warningLb")] UILabel warningLb;

    ExpChangebarTween? tween;
    int m_lasttotallimit;
    bool m_hadchanged;
    TweenStep m_changestep;

    static ZombieTideManager Tide => ZombieTideManager.Instance;

    public void InitUI()
    {
        if (tween is not null) return;
        tween = stageSp.Node.Add<ExpChangebarTween>();
        tween.SetBarUI(bar, null, null);
        stageSp.Node.OnClick(OpenWindow);
        warningLb.Node.OnClick(OnBarClick);
        bar.Node.OnClick(OnBarClick);
        Subscribe(Event.ZOMBIETIDE_DANGER_UPDATE, OnDangerChange);
        Subscribe(Event.ZOMBIETIDE_DEGREE_UPDATE, ShowCurrent);
        if (Tide.GetLastDanger() is not { } last || IsClean(last) || Tide.GetCurDanger() is not { } now || (last.stage, last.danger_value) == (now.stage, now.danger_value))
        {
            ShowCurrent();
            return;
        }
        Draw(last);
        OnDangerChange();
    }

    protected override void onEnabled()
    {
        if (m_hadchanged) AnimateChange();
    }

    static void OpenWindow() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.ZOMBIE_TIDE_WND);

    /// <summary>
    /// While the bar's text is "Clear the streets", moves the camera to the remaining zombies. At all other times, opens the window about the zombie
    /// tide.
    /// </summary>
    static void OnBarClick()
    {
        if (Tide.GetCurDanger() is { } now && IsClean(now)) BuildingCityManager.Instance.SetFocusToGroup();
        else OpenWindow();
    }

    static bool IsClean(zombie_tide_danger danger) => (ZombieStage)danger.stage == ZombieStage.CLEAN;

    void ShowCurrent()
    {
        tween!.StopAction();
        m_changestep = TweenStep.NULL;
        if (Tide.GetCurDanger() is not { } now) return;
        Draw(now);
        Tide.RecoredLastDanget(now);
    }

    void Draw(zombie_tide_danger danger)
    {
        var (value, limit) = Tide.GetDangerProgressShow(danger);
        var stage = (ZombieStage)danger.stage;
        (stageSp.SpriteName, fillSp.SpriteName) = ($"jiugongge_zjm_{danger.stage}", ZombieTideManager.GetProGrogressColor(danger.stage));
        Write(value, limit);
        bar.Value = Fraction(value, limit);
        redWarning.Active = stage == ZombieStage.RED;
        effect.Active = stage == ZombieStage.RED;
        yellowWarning.Active = stage == ZombieStage.YELLOW;
        warningLb.Text = Text(stage == ZombieStage.CLEAN ? "ZOMBIETIDE_CLEAN_TIP" : "ZOMBIETIDE_WARN_TIP");
        m_lasttotallimit = limit;
    }

    /// <summary>Starts the bar's animation. If the bar is hidden or a scene is loading, the animation is postponed.</summary>
    void OnDangerChange()
    {
        if (Node.ActiveInHierarchy && !LoadingManager.Instance.isInSceneLoading()) AnimateChange();
        else m_hadchanged = true;
    }

    void AnimateChange()
    {
        m_hadchanged = false;
        Tide.send_zombie_tide_degree_refresh_c2s();
        var (now, last) = (Tide.GetCurDanger(), Tide.GetLastDanger());
        Tide.RecoredLastDanget(now);
        if (now is null || last is null || IsClean(last)) ShowCurrent();
        else if (last.stage == now.stage) MoveToEnd();
        else Move(TweenStep.TWEEN_TONEXT, 1);
    }

    void MoveToEnd()
    {
        var (value, limit) = Tide.GetCurProgressShow();
        Move(TweenStep.TWEEN_TOEND, Fraction(value, limit));
    }

    void Move(TweenStep step, float to)
    {
        m_changestep = step;
        var seconds = Math.Clamp(2 * (to - bar.Value), 1, 2);
        // The tween expects the time that it would take to fill the whole bar. Calculates this time from the duration of the current change.
        if (to > 0) tween!.PlayForwad(bar.Value, to, 0, seconds / to, OnEnd, OnStep);
        else OnEnd();
    }

    void OnStep(float fraction, int times)
    {
        var limit = m_changestep == TweenStep.TWEEN_TONEXT ? m_lasttotallimit : Tide.GetCurProgressShow().Limit;
        Write((int)(limit * fraction), limit);
    }

    void OnEnd()
    {
        if (m_changestep != TweenStep.TWEEN_TONEXT || Tide.GetCurDanger() is not { } now)
        {
            ShowCurrent();
            return;
        }
        fillSp.SpriteName = ZombieTideManager.GetProGrogressColor(now.stage);
        Write(0, Tide.GetCurProgressShow().Limit);
        bar.Value = 0;
        MoveToEnd();
    }

    void Write(int value, int limit) => barLb.Text = Text("COMMON_FENHAO_STR", value, limit);

    static float Fraction(int value, int limit) => limit > 0 ? (float)value / limit : 0;
}
