namespace Client;

/// <summary>
/// The root of the interface and its layers. All layers are null until <see cref="start"/> is called, so windows have no parent before.
/// </summary>
public sealed class UIManager : BaseManager<UIManager>
{
    public const float GlobalClipRatio = 2;

    float m_uicamere_resultpanel_dis;

    /// <summary>The distance between the camera and the interface.</summary>
    public float UICameraResultDis => m_uicamere_resultpanel_dis;

    public Node? uiRoot { get; private set; }
    /// <summary>The screen below all windows, in the town or in a battle.</summary>
    public Node? mainUILayer { get; private set; }
    /// <summary>The layer for markers above buildings and characters in the town, and a higher one for markers that must stay readable.</summary>
    public Node? mainUIHeadLayer { get; private set; }
    public Node? mainUIUpHeadLayer { get; private set; }
    public Node? battleFlyLayer { get; private set; }
    public Node? wndBgLayer { get; private set; }
    public Node? wndLayer { get; private set; }
    public Node? popWndLayer { get; private set; }
    public Node? tipsLayer { get; private set; }
    public Node? msgLayer { get; private set; }
    public Node? uiEffectLayer { get; private set; }
    /// <summary>The parent of particle effects among windows.</summary>
    public Node? uiEffectVector { get; private set; }
    public Camera? uiCamera { get; private set; }
    public Node? m_preventCollider { get; private set; }

    public void start()
    {
        uiRoot = World.Current.Find("UIRoot");
        mainUILayer = Layer("MainUILayer");
        mainUIHeadLayer = Layer("MainUILayer/MainUIHeadLayer");
        mainUIUpHeadLayer = Layer("MainUILayer/MainUIUpHeadLayer");
        battleFlyLayer = Layer("BattleUILayer");
        wndBgLayer = Layer("WndBgLayer");
        wndLayer = Layer("WndLayer");
        popWndLayer = Layer("PopWinLayer");
        tipsLayer = Layer("TipsLayer");
        msgLayer = Layer("MsgLayer");
        uiEffectLayer = Layer("UIEffectLayer");
        uiEffectVector = uiEffectLayer?.Find("effectvector");
        m_preventCollider = Layer("MsgLayer/preventcollider");
        uiCamera = Layer("Camera")?.Get<Camera>();
        if (AppConfig.Language == ELanguage.AR) uiCamera?.Node.Add<MirrorCamera>();
        UIScreen.Instance.adaptiveUI();
        // Starts these only for the session: the loading screen also shows dialogs between two sessions, when they would fail.
        Subscriptions.AtEnd(ClickSound.Start(World.Current));
        Subscriptions.AtEnd(DoubleTapGuard.Start(World.Current));
        if (uiCamera is not null) PlaceCamera(uiCamera);
        var view = World.Current.Ui.View;
        view.Changed += FollowWindow;
        Subscriptions.AtEnd(() => view.Changed -= FollowWindow);
    }

    /// <summary>Updates both cameras when the view of the interface changes, since the positions of markers above objects depend on them.</summary>
    void FollowWindow()
    {
        // Does nothing if the interface is being destroyed, which ends its mirroring and so changes the view once more.
        if (uiCamera is { IsDestroyed: true }) return;
        if (uiCamera is not null) PlaceCamera(uiCamera);
        CameraManager.Instance.FollowWindow();
    }

    Node? Layer(string path) => uiRoot?.Find(path);

    /// <summary>The camera is only used for captured images and to convert screen positions. The interface itself is drawn without it.</summary>
    void PlaceCamera(Camera camera)
    {
        camera.Enabled = false;
        camera.OrthographicSize = World.Current.Ui.View.Height / 2;
        var distance = camera.Orthographic ? 0 : UIScreen.Instance.getScreenH() / 2 / MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        camera.Node.LocalPosition = new(0, 0, -distance);
        m_uicamere_resultpanel_dis = distance * uiRoot!.LocalScale.X * UIScreen.Instance.changescale;
    }
}
