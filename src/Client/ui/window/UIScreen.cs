namespace Client;

/// <summary>Adapts the interface to the size of the screen, and provides this size in units of the interface.</summary>
public sealed class UIScreen
{
    public const float SCREEN_MANUAL_WIDTH = 1334;
    public const float SCREEN_MANUAL_HEIGHT = 750;
    public const float PICTURE_TRUE_HEIGHT = 756;

    static UIScreen? m_instance;

    UiView? root;
    int m_screenWidth = (int)SCREEN_MANUAL_WIDTH;
    int m_screenHeight = (int)SCREEN_MANUAL_HEIGHT;

    public static UIScreen Instance => m_instance ??= new UIScreen();

    /// <summary>Whether the screen's aspect ratio (width / height) is at least that of the interface's design.</summary>
    public bool isUseH { get; private set; } = true;

    public float defaultWHRate { get; private set; } = SCREEN_MANUAL_WIDTH / SCREEN_MANUAL_HEIGHT;
    public float screenWHRate { get; private set; } = SCREEN_MANUAL_WIDTH / SCREEN_MANUAL_HEIGHT;

    /// <summary>The factor by which the interface is reduced to fit into a narrow screen. 1 if it fits.</summary>
    public float changescale { get; private set; } = 1;

    /// <summary>Adapts the interface to the size of the screen, now and whenever this size changes.</summary>
    public void adaptiveUI()
    {
        var view = World.Current.Ui.View;
        if (root != view)
        {
            root?.Changed -= Adjust;
            root = view;
            root.Changed += Adjust;
        }
        Adjust();
    }

    /// <summary>
    /// Adapts the interface to the given view. On screens that are narrower than the design, the interface becomes taller, so that its full width
    /// stays visible.
    /// </summary>
    public void adjustUIScale(UiView view)
    {
        var (width, height) = ((float)view.PixelWidth, (float)view.PixelHeight);
        screenWHRate = width / height;
        isUseH = screenWHRate >= defaultWHRate;
        changescale = isUseH ? 1 : width / defaultWHRate / height;
        view.Height = isUseH ? SCREEN_MANUAL_HEIGHT : (int)(SCREEN_MANUAL_HEIGHT / changescale);
        view.MaxControlAreaHeight = SCREEN_MANUAL_HEIGHT;
        m_screenHeight = (int)view.Height;
        m_screenWidth = (int)MathF.Ceiling(view.Height / height * width);
    }

    public float GetChangeScale() => changescale;

    /// <summary>Returns the size of a pixel in units of the interface.</summary>
    [ForScripts] public float GetScale() => root is null ? 1 : root.Height / root.PixelHeight;

    /// <summary>
    /// Returns the field of view for the world's camera. It is larger on narrow screens, so that players see as much of the world as on wide ones.
    /// </summary>
    [ForScripts] public float GetCameraFov(float currentFOV) => currentFOV * (World.Current.Ui.View.Height / SCREEN_MANUAL_HEIGHT);

    public int getScreenW() => m_screenWidth;

    public int getScreenH() => m_screenHeight;

    void Adjust() => adjustUIScale(root!);
}
