namespace Client;

/// <summary>
/// Creates the root of the interface and its layers. Before <see cref="start"/> is called, all layers are null, and windows are created without a
/// parent.
/// </summary>
public sealed class UIManager : BaseManager<UIManager>
{
    public const float GlobalClipRatio = 2;

    float m_uicamere_resultpanel_dis;

    public float UICameraResultDis => m_uicamere_resultpanel_dis;

    public Node? uiRoot { get; private set; }
    /// <summary>The layer below all windows, with the main screen of the town or the battle.</summary>
    public Node? mainUILayer { get; private set; }
    /// <summary>Two layers for markers above buildings and characters in the town. The upper one is for markers that must stay readable.</summary>
    public Node? mainUIHeadLayer { get; private set; }
    public Node? mainUIUpHeadLayer { get; private set; }
    public Node? battleFlyLayer { get; private set; }
    public Node? wndBgLayer { get; private set; }
    public Node? wndLayer { get; private set; }
    public Node? popWndLayer { get; private set; }
    public Node? tipsLayer { get; private set; }
    public Node? msgLayer { get; private set; }
    public Node? uiEffectLayer { get; private set; }
    /// <summary>The parent node of effects that are shown in the interface instead of the world.</summary>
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
        // Both services use the session's managers, so they must stop when the session ends. Otherwise, a click in a dialog of the loading screen
        // between two sessions would use managers that no longer exist.
        Subscriptions.AtEnd(ClickSound.Start(World.Current));
        Subscriptions.AtEnd(DoubleTapGuard.Start(World.Current));
        if (uiCamera is not null) PlaceCamera(uiCamera);
        var view = World.Current.Ui.View;
        view.Changed += AdaptCameras;
        Subscriptions.AtEnd(() => view.Changed -= AdaptCameras);
    }

    /// <summary>
    /// Adapts the cameras when the size of the interface changes. Otherwise, the markers above buildings and characters would be in the wrong
    /// positions.
    /// </summary>
    void AdaptCameras()
    {
        // Ignores changes while the interface is being destroyed.
        if (uiCamera is { IsDestroyed: true }) return;
        if (uiCamera is not null) PlaceCamera(uiCamera);
        CameraManager.Instance.AdaptToWindow();
    }

    Node? Layer(string path) => uiRoot?.Find(path);

    /// <summary>
    /// Adapts the camera to the size of the interface. The interface is drawn without this camera, which is only used to capture images and to
    /// convert positions.
    /// </summary>
    void PlaceCamera(Camera camera)
    {
        camera.Enabled = false;
        camera.OrthographicSize = World.Current.Ui.View.Height / 2;
        var distance = camera.Orthographic ? 0 : UIScreen.Instance.getScreenH() / 2 / MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        camera.Node.LocalPosition = new(0, 0, -distance);
        m_uicamere_resultpanel_dis = distance * uiRoot!.LocalScale.X * UIScreen.Instance.changescale;
    }
}
