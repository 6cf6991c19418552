/*
 * Presents unlocked features through a state machine that OnUpdate advances once per call. setData
 * stores the feature and the window with its button, resets the visuals and starts at Init; the
 * states then run through Stand, Fly and Hit to End. A feature without a usable target goes
 * straight from Stand to End. Go changes the state and zeroes currentTime together, so each state
 * measures its own time. End feeds the next feature back into setData or closes the window.
 */
namespace Client;

/// <summary>
/// Announces newly unlocked game features one after the other. The icon of each feature is shown for a moment and then flies to the feature's button.
/// </summary>
[Template("NewFunc/NewFunctionWnd")]
public sealed partial class NewFuncWnd : BaseWnd
{
    public enum FlyState { None = 0, Init = 1, Stand = 2, Fly = 3, Hit = 4, End = 5 }

    // The seconds by which the animation advances per frame, however long the frame takes.
    const float TimeStep = 0.0666f;
    /// <summary>
    /// Measured in steps of TimeStep, so they amount to frame counts: standing takes 31 updates (30
    /// × 0.0666 = 1.998 is still below 2), flying 19 and the hit effect 8.
    /// </summary>
    const float standTime = 2, flyTime = 1.2f, hiteffectTime = 0.5f;
    const float IconEndScale = 0.45f;

    [Node("funcpos")] Node m_funcpos;
    [Node("funcpos/wordnode")] Node words;
    [Node("funcpos/wordnode/nameLb")] UILabel nameLb;
    [Node("funcpos/funcicon")] Node m_funcicon;
    [Node("funcpos/funcicon/Icon")] UISprite m_funciconSp;
    [Node("funcpos/funcicon/Icon/specialIcon")] UISprite m_funcSpecialIconSp;
    [Node("funcpos/funcicon/effect")] Node m_showEffectGo;
    [Node("funcpos/funcicon/hiteffect")] Node m_hitEffectGo;

    int funcID;
    IWindowFunctionOpen? showWnd;
    FunctionOpenInfo? openInfo;
    FlyState flyState;
    float currentTime;
    Vector3 flyStartPos;
    Vector3 flyTargetPos;

    /// <param name="list">The ID of the game feature, optionally followed by the window that contains the feature's button.</param>
    public override void setData(object?[]? list)
    {
        (funcID, showWnd) = (Convert.ToInt32(list![0], CultureInfo.InvariantCulture), list.ElementAtOrDefault(1) as IWindowFunctionOpen);
        base.setData([]);
        InitUI();
    }

    /// <summary>
    /// Must undo everything that an earlier flight changed, because End reuses the window: the icon
    /// was left at the target, shrunk and hidden, and the words were switched off. An ID without a
    /// row gives empty sprite names instead of failing.
    /// </summary>
    void InitUI()
    {
        var row = funcopen_proto.Instance.FindById(funcID);
        (m_funciconSp.SpriteName, m_funcSpecialIconSp.SpriteName) = (row?.icon ?? "", row?.special_icon ?? "");
        nameLb.Text = Text(row?.funcname_key);
        m_funcSpecialIconSp.Node.Active = m_funcSpecialIconSp.SpriteName.Length > 0;
        (m_funcicon.LocalPosition, m_funcicon.LocalScale) = (Vector3.Zero, Vector3.One);
        m_funciconSp.Node.Active = true;
        m_showEffectGo.Active = true;
        words.Active = true;
        m_hitEffectGo.Active = false;
        Go(FlyState.Init);
    }

    protected override void OnUpdate()
    {
        currentTime += TimeStep;
        switch (flyState)
        {
            case FlyState.Init:
                // Init lasts for a single update, so the window is told once per feature, and not
                // from within setData.
                Go(FlyState.Stand);
                showWnd?.FuncOpenShow(funcID);
                break;
            case FlyState.Stand when currentTime >= standTime:
                StartFly();
                break;
            case FlyState.Fly:
                // The last step overshoots: 19 × 0.0666 = 1.2654, or 1.05 of flyTime. The cap
                // makes the icon end exactly on the target at IconEndScale.
                var progress = Math.Min(1, currentTime / flyTime);
                m_funcicon.LocalPosition = Vector3.Lerp(flyStartPos, flyTargetPos, progress);
                m_funcicon.LocalScale = new Vector3(float.Lerp(1, IconEndScale, progress));
                if (currentTime >= flyTime) Arrive();
                break;
            case FlyState.Hit when currentTime >= hiteffectTime:
                Go(FlyState.End);
                break;
            case FlyState.End:
                End();
                break;
        }
    }

    void Go(FlyState next) => (flyState, currentTime) = (next, 0);

    void StartFly()
    {
        // Looked up only now, so the flight aims at where the button is at take-off. Without a
        // window, info or existing transform there is no flight, but End still does its
        // bookkeeping.
        openInfo = showWnd?.GetOpenFuncTarget(funcID);
        if (openInfo?.transform is not { } target || !target.Exists())
        {
            Go(FlyState.End);
            return;
        }
        // showWnd can't be null here, since openInfo was obtained through it.
        showWnd!.FlyIconStart(funcID);
        words.Active = false;
        (flyStartPos, flyTargetPos) = (m_funcicon.LocalPosition, m_funcpos.ToLocal(target.Position) + openInfo.offsetPos);
        Go(FlyState.Fly);
    }

    void Arrive()
    {
        Go(FlyState.Hit);
        m_funciconSp.Node.Active = false;
        m_showEffectGo.Active = false;
        m_hitEffectGo.Active = true;
        // An entrance that is already unlocking is left alone, so its unlocking isn't started
        // twice.
        if (openInfo?.functionLock is { IsUnlocking: false } entrance) entrance.UnlockFucntion();
        showWnd?.FlyIconComplete(funcID);
    }

    void End()
    {
        // OnUpdate has no case for None, so further updates can't run End again while the window
        // closes.
        Go(FlyState.None);
        var (functions, guide) = (FunctionOpenManager.Instance, GuideManager.Instance);
        // The order matters: the feature is removed before the next one is requested, and the
        // event is triggered before getIsGuiding is read, so that a tutorial started by this
        // feature is noticed.
        functions.RemoveWindowShowFunc(funcID);
        Event.NEW_WINDOW_FUNCTION_UNLOCKED.Publish(funcID);
        guide.TriggerEvent(GuideTriggerType.NewFuncOpen, funcID);
        // Announces the next function. If a tutorial has started, closes the window instead, because another announcement would stop the tutorial.
        if (!guide.getIsGuiding() && functions.GetNextShowFuncID(out var window) is not 0 and var next) setData([next, window]);
        else CloseWnd(false);
    }
}
