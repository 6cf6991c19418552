namespace Client;

/// <summary>Shows an image of the screen that tears apart and reveals the new window below it.</summary>
[Template("Loading/TearingWnd")]
public sealed partial class TearingWnd : WoxComponent
{
    /// <summary>The step per frame, however long the frame takes.</summary>
    const float Step = 0.0666f;

    TornScreenshot? still;
    RenderTarget? m_tearingtexture;
    float m_goingtime;
    bool m_isplaying;

    public bool getIsHadTearing() => m_isplaying;

    /// <param name="texture">This component becomes the owner.</param>
    public void setTearingTexture(RenderTarget texture)
    {
        RelseTexture();
        still ??= new TornScreenshot(Node);
        Node.Active = true;
        still.Show(m_tearingtexture = texture);
        (m_isplaying, m_goingtime) = (true, 0);
    }

    public void closeTearing()
    {
        (m_isplaying, m_goingtime) = (false, 0);
        RelseTexture();
        Node.Active = false;
    }

    /// <summary>Returns the image to CaptureBG for reuse.</summary>
    public void RelseTexture()
    {
        if (m_tearingtexture is null) return;
        still!.Clear();
        CaptureBG.Instance.GiveBack(m_tearingtexture);
        m_tearingtexture = null;
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_goingtime += Step;
        if (still!.PlayAt(m_goingtime)) closeTearing();
    }

    protected override void onDestroyed() => RelseTexture();
}
