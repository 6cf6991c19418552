namespace Client;

/// <summary>Darkens everything behind the topmost window, with a short fade.</summary>
[Template("UIbg/BlackPanel")]
public sealed partial class BlackWnd : WoxComponent
{
    const float FadeStep = 0.25f;

    [Node("blacksp")] UISprite m_blackSp;
    bool isFadingIn;

    public float BlackValue => m_blackSp.Alpha;

    UIPanel Panel => Node.Get<UIPanel>()!;

    public void setBlackValue(float value) => m_blackSp.Alpha = value;

    /// <param name="depth">The depth of the dark layer. 0 fades it out.</param>
    public void Place(int depth)
    {
        isFadingIn = depth > 0;
        if (!isFadingIn) return;
        Panel.Depth = depth;
        if (Node.Active) return;
        Panel.Alpha = FadeStep;
        Node.Active = true;
    }

    protected override void OnUpdate()
    {
        Panel.Alpha = Math.Clamp(Panel.Alpha + (isFadingIn ? FadeStep : -FadeStep), 0, 1);
        if (Panel.Alpha == 0) Node.Active = false;
    }
}
