namespace Client;

/// <summary>Shows an image of the screen that tears apart and reveals a new window behind it.</summary>
[Template("Loading/TearingWnd")]
public sealed partial class TearingWnd : StepTween
{
    TornScreenshot? screenshot;
    RenderTarget? m_tearingtexture;

    public bool getIsHadTearing() => m_isplaying;

    /// <param name="texture">The image of the screen. This component releases it.</param>
    public void setTearingTexture(RenderTarget texture)
    {
        RelseTexture();
        screenshot ??= new TornScreenshot(Node);
        Node.Active = true;
        screenshot.Show(m_tearingtexture = texture);
        Begin();
    }

    public void closeTearing()
    {
        m_isplaying = false;
        RelseTexture();
        Node.Active = false;
    }

    public void RelseTexture()
    {
        if (m_tearingtexture is null) return;
        screenshot!.Clear();
        CaptureBG.Instance.GiveBack(m_tearingtexture);
        m_tearingtexture = null;
    }

    protected override void Advance()
    {
        if (screenshot!.PlayAt(m_movetime)) closeTearing();
    }

    protected override void onDestroyed() => RelseTexture();
}
