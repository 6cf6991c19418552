using static Shared.GameValueDefine;

namespace Client;

/// <summary>
/// The scene before a new hero appears. A guest rings the bell at the tavern's door, the player opens the door, and the light behind it shows how
/// rare the hero is. Two taps skip the scene.
/// </summary>
[Template("Bar/BarDrawScene")]
public sealed partial class BarDrawSceneController : WoxComponent
{
    const float m_waitjumptotaltime = 3, HintDelay = 0.5f, BellInterval = 0.2f;
    /// <summary>If the scene has not loaded after this many seconds, it is skipped.</summary>
    const float SceneTimeout = 8;
    const int PurpleStars = 4;
    /// <summary>
    /// The IDs of the effects for the light in the gap of the tavern's door: blue, purple and gold. The rarer the new hero, the more of these effects
    /// are shown.
    /// </summary>
    static readonly int[] gapLights = [1000113, 1000114, 1000115];
    /// <summary>The number of seconds between two effects in the gap of the door.</summary>
    const float GapLightInterval = 0.4f;
    const int ConfettiEffect = 1000116;
    const string CameraNodeName = "CameraPos", GuestNodeName = "guest", BellNodeName = "bell";

    [Node("collider")] Node m_colliderGo;
    [Node("jumpnode")] Node m_jumpnode;
    [Node("focus")] Node m_focusnode;
    [Node("focus/chooseBtn")] Node m_chooseBtn;
    [Node("focus/tipnode")] Node m_tipnode;

    readonly StepList m_steps = new();
    readonly DoorSilhouette m_guest = new();
    BaseScene? m_barDrawScene;
    bool m_scenecreateend, m_isinit, m_isshowaction, m_iswaitopendoor, m_iswaitjump;
    QorPlayAnimtion? m_platAnim, m_bellAnim;
    Camera? m_sceneCamera;
    UITexture? m_screen;
    BaseEffect? m_platGateStartOpenEffect1, m_platGateStartOpenEffect2, m_platGateGoEffect;
    int m_star, m_waitopendoorindex;
    float m_waitjumptime;
    Action? m_endCallFunc;
    AudioSourceEvent? m_audiosource;

    static Vector3 ScenePos => new(1000, 1000, 1000);

    public bool IsShowing => m_isshowaction;

    public bool GetIsGold() => m_star > PurpleStars;
    public bool GetIsPurple() => m_star == PurpleStars;

    public RenderTarget Target { get; private set; } = null!;

    /// <param name="screen">The window's texture. It stays empty until the scene starts.</param>
    public void Init(UITexture screen)
    {
        m_screen = screen;
        var (width, height) = UIUtils.GetRenderTextureSize(screen.Width, screen.Height);
        Target = new RenderTarget(width, height);
        if (m_isinit) return;
        m_colliderGo.OnClick(onClickCollider);
        m_chooseBtn.OnClick(onClickChoose);
        m_colliderGo.Active = m_jumpnode.Active = m_focusnode.Active = false;
        m_isinit = true;
    }

    /// <param name="endCallFunc">Called exactly once: when the scene ends or is skipped, or immediately if there is no scene.</param>
    /// <param name="resId">The model whose silhouette is visible in the light. 0 for none.</param>
    public void PlaySceneShowAction(int star, Action endCallFunc, int resId = 0)
    {
        (m_star, m_endCallFunc) = (star, endCallFunc);
        m_guest.Load(resId);
        if (m_barDrawScene is null) CreateScene();
        else TryBegin();
    }

    protected override void OnUpdate()
    {
        m_steps.Advance(World.Clock.Delta);
        if (!m_iswaitjump) return;
        m_waitjumptime += World.Clock.Delta;
        if (m_waitjumptime >= m_waitjumptotaltime) SetJumpTip(false);
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen)
        {
            RemoveEffects();
            m_guest.Release();
            // Destroying the scene also removes its light and, if the scene is still loading, the loading mask.
            m_barDrawScene?.Destroy();
        }
        m_barDrawScene = null;
        if (m_isinit) World.Service<Graphics>().Drop(Target);
    }

    void CreateScene()
    {
        var scene = m_barDrawScene = BarManager.Instance.TakeDoorScene();
        m_steps.After(SceneTimeout, SkipScene);
        scene.showScene(() =>
        {
            if (scene == m_barDrawScene && !IsDestroyed) OnSceneCreated(scene);
        }, null, false);
    }

    void OnSceneCreated(BaseScene scene)
    {
        m_steps.Clear();
        if (scene.p_rootGo is not { } root || root.Find(CameraNodeName)?.Get<Camera>() is not { } camera)
        {
            SkipScene();
            return;
        }
        root.Position = ScenePos;
        scene.p_templateGo?.Position = ScenePos;
        m_platAnim = root.Add<QorPlayAnimtion>();
        m_bellAnim = root.Find(BellNodeName)?.Add<QorPlayAnimtion>();
        m_sceneCamera = camera;
        camera.Target = Target;
        CameraManager.updateCameraPerformence(camera, false);
        m_scenecreateend = true;
        scene.pushRender();
        TryBegin();
    }

    /// <summary>Skips the scene, because it has not loaded in time. It is loaded again for the next hero.</summary>
    void SkipScene()
    {
        m_steps.Clear();
        m_barDrawScene?.Destroy();
        (m_barDrawScene, m_scenecreateend) = (null, false);
        End();
    }

    void TryBegin()
    {
        if (!m_isinit || !m_scenecreateend) return;
        RemoveEffects();
        m_isshowaction = m_colliderGo.Active = true;
        m_screen!.Source = Target;
        m_barDrawScene!.setEnable(true);
        m_steps.Clear();
        StopWaiting();
        m_platGateStartOpenEffect1 = Show(EFFECT_ID_BAR_DRAW_OPEN_1);
        m_platAnim!.PlayAndReset("chouka_1", WaitAtDoor);
        PlayStoppableSound(SoundDefine.NEW_BAR_PRE1_RECRUIT);
    }

    void WaitAtDoor()
    {
        (m_iswaitopendoor, m_waitopendoorindex) = (true, 0);
        m_focusnode.Active = true;
        m_tipnode.Active = false;
        m_steps.After(HintDelay, () => m_tipnode.Active = true);
        Ring(SoundDefine.NEW_BAR_DOOR_BELL_1);
    }

    void Ring(string sound)
    {
        m_bellAnim?.PlayAndReset("doorbell");
        // Pauses before the bell rings again. If the sound cannot be played, this callback runs immediately. Without the pause, Ring and RingAgain
        // would then call each other endlessly.
        SoundManager.Instance.playUIEffectSound(sound, false, () =>
        {
            if (m_iswaitopendoor && !IsDestroyed) m_steps.After(BellInterval, RingAgain);
        });
    }

    /// <summary>Rings the bell again. The second ring is still polite, all later ones are impatient.</summary>
    void RingAgain()
    {
        var sound = m_waitopendoorindex == 0 ? SoundDefine.NEW_BAR_DOOR_BELL_2 : SoundDefine.NEW_BAR_DOOR_BELL_3;
        m_waitopendoorindex = 1;
        Ring(sound);
    }

    void onClickChoose()
    {
        if (!m_iswaitopendoor) return;
        StopWaiting();
        Remove(ref m_platGateStartOpenEffect1);
        m_platGateStartOpenEffect2 = Show(EFFECT_ID_BAR_DRAW_OPEN_2);
        PlayStoppableSound(SoundDefine.NEW_BAR_PRE2_RECRUIT);
        m_guest.PlaceIn(m_barDrawScene!.p_rootGo!.Find(GuestNodeName));
        m_platAnim!.PlayAndReset("chouka_2", Reveal);
        ShowGapLights();
    }

    /// <summary>Shows blue, purple and gold light in turn, up to the colour for the guest's stars.</summary>
    void ShowGapLights()
    {
        var last = GetIsGold() ? 2 : GetIsPurple() ? 1 : 0;
        Show(gapLights[0]);
        for (var i = 1; i <= last; i++)
        {
            var light = gapLights[i];
            m_steps.After(GapLightInterval * i, () => Show(light));
        }
    }

    void Reveal()
    {
        SoundManager.Instance.playUIEffectSound(GetIsGold() ? SoundDefine.NEW_BAR_SSR_RECRUIT : SoundDefine.NEW_BAR_R_RECRUIT);
        m_platGateGoEffect?.endAndDispose();
        m_platGateGoEffect = Show(GetIsGold() ? EFFECT_ID_BAR_DRAW_GOLD : GetIsPurple() ? EFFECT_ID_BAR_DRAW_PURPLE : EFFECT_ID_BAR_DRAW_BULE);
        if (GetIsGold()) Show(ConfettiEffect);
        m_platAnim!.PlayAndReset("chouka_3", End);
    }

    void End()
    {
        // Disables the collider, so that taps reach what is below the scene.
        m_isshowaction = m_colliderGo.Active = false;
        m_barDrawScene?.setEnable(false);
        StopWaiting();
        SetJumpTip(false);
        m_guest.Release();
        CallOnce(ref m_endCallFunc);
    }

    void onClickCollider()
    {
        if (!m_isshowaction) return;
        if (!m_iswaitjump)
        {
            SetJumpTip(true);
            return;
        }
        m_audiosource?.Stop();
        End();
        // The callback in End may already have started the next scene. In this case, the current effects belong to that scene and must stay.
        if (!m_isshowaction) RemoveEffects();
    }

    void SetJumpTip(bool isShown)
    {
        m_jumpnode.Active = m_iswaitjump = isShown;
        m_waitjumptime = 0;
    }

    void StopWaiting()
    {
        m_iswaitopendoor = m_focusnode.Active = false;
        m_steps.Clear();
    }

    BaseEffect? Show(int effectId)
    {
        var effect = EffectManager.Instance.createEffectByNode(effectId, m_barDrawScene!.p_rootGo!, Vector3.Zero);
        effect?.play();
        return effect;
    }

    void PlayStoppableSound(string sound)
    {
        if (m_audiosource is null)
        {
            m_audiosource = Node.Add<AudioSourceEvent>();
            m_audiosource.init(true);
        }
        SoundManager.Instance.playUIEffectSelfControlSound(m_audiosource, sound, false);
    }

    void RemoveEffects()
    {
        Remove(ref m_platGateStartOpenEffect1);
        Remove(ref m_platGateStartOpenEffect2);
        Remove(ref m_platGateGoEffect);
    }

    static void Remove(ref BaseEffect? effect)
    {
        effect?.endAndDispose(true);
        effect = null;
    }
}
