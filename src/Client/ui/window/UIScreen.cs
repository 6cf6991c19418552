namespace Client;

/// <summary>Fits the interface to the screen.</summary>
public sealed class UIScreen
{
    public const float SCREEN_MANUAL_WIDTH = 1334;
    public const float SCREEN_MANUAL_HEIGHT = 750;

    static UIScreen? m_instance;

    public static UIScreen Instance => m_instance ??= new UIScreen();

    float changescale = 1;

    public float GetChangeScale() => changescale;

    /// <summary>The size of the screen in the units of the interface.</summary>
    public int getScreenW() => (int)MathF.Ceiling(World.Current.Ui.View.Height / Screen.Height * Screen.Width);
    public int getScreenH() => (int)MathF.Ceiling(World.Current.Ui.View.Height);

    /// <summary>A screen narrower than the design gets a taller interface, so that its full width stays in view.</summary>
    public void adaptiveUI()
    {
        const float design = SCREEN_MANUAL_WIDTH / SCREEN_MANUAL_HEIGHT;
        var shrunk = Screen.Width / design / Screen.Height;
        changescale = Math.Min(shrunk, 1);
        World.Current.Ui.View.Height = shrunk >= 1 ? SCREEN_MANUAL_HEIGHT : (int)(SCREEN_MANUAL_HEIGHT / shrunk);
    }
}
