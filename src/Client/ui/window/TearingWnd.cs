namespace Client;

/// <summary>A still of the screen tears away and shows what has come up below.</summary>
[Template("Loading/TearingWnd")]
public sealed partial class TearingWnd : WoxComponent
{
    /// <summary>What a frame adds, however long it took.</summary>
    const float Step = 0.0666f;

    TornScreenshot? still;
    RenderTarget? m_tearingtexture;
    float m_goingtime;
    bool m_isplaying;

    public bool getIsHadTearing() => m_isplaying;

    /// <param name="texture">Belongs to this layer from now on.</param>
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

    /// <summary>Gives the still back.</summary>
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

    protected override void onDestroyed()
    {
        RelseTexture();
        base.onDestroyed();
    }
}
