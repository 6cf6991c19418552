namespace Client;

/// <summary>Knows the root of the interface and its layers. Before <see cref="start"/> there are none, and windows stand free.</summary>
public sealed class UIManager : BaseManager<UIManager>
{
    /// <summary>How far in front of its camera the interface lies.</summary>
    public float UICameraResultDis;

    public Node? uiRoot { get; private set; }
    public Node? mainUILayer { get; private set; }
    public Node? mainUIHeadLayer { get; private set; }
    public Node? mainUIUpHeadLayer { get; private set; }
    public Node? battleFlyLayer { get; private set; }
    public Node? wndLayer { get; private set; }
    public Node? popWndLayer { get; private set; }
    public Node? tipsLayer { get; private set; }
    public Node? msgLayer { get; private set; }
    public Node? uiEffectLayer { get; private set; }
    public Camera? uiCamera { get; private set; }

    public void start()
    {
        uiRoot = World.Current.Find("UIRoot");
        mainUILayer = uiRoot?.Find("MainUILayer");
        mainUIHeadLayer = mainUILayer?.Find("MainUIHeadLayer");
        mainUIUpHeadLayer = mainUILayer?.Find("MainUIUpHeadLayer");
        battleFlyLayer = uiRoot?.Find("BattleUILayer");
        wndLayer = uiRoot?.Find("WndLayer");
        popWndLayer = uiRoot?.Find("PopWinLayer");
        tipsLayer = uiRoot?.Find("TipsLayer");
        msgLayer = uiRoot?.Find("MsgLayer");
        uiEffectLayer = uiRoot?.Find("UIEffectLayer");
        uiCamera = uiRoot?.Find("Camera")?.Get<Camera>();
        UIScreen.Instance.adaptiveUI();
        ClickSound.Start(World.Current);
    }
}
