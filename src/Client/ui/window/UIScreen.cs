namespace Client;

/// <summary>Fits the interface to the screen.</summary>
public sealed class UIScreen
{
    public const float SCREEN_MANUAL_WIDTH = 1334;
    public const float SCREEN_MANUAL_HEIGHT = 750;

    static UIScreen? m_instance;

    public static UIScreen Instance => m_instance ??= new UIScreen();

    /// <summary>1 on a screen as wide as the design or wider, else the part of that width which it has.</summary>
    public float GetChangeScale()
    {
        const float design = SCREEN_MANUAL_WIDTH / SCREEN_MANUAL_HEIGHT;
        return Math.Min(1, Screen.Width / design / Screen.Height);
    }

    /// <summary>The screen's width in units of the interface.</summary>
    public int getScreenW() => (int)MathF.Ceiling(World.Current.Ui.View.Width);
    public int getScreenH() => (int)MathF.Ceiling(World.Current.Ui.View.Height);

    /// <summary>A screen narrower than the design gets a taller interface, so that its full width stays in view.</summary>
    public void adaptiveUI() => World.Current.Ui.View.Height = (int)(SCREEN_MANUAL_HEIGHT / GetChangeScale());
}
