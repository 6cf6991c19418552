namespace Client;

/// <summary>A dot that fades in and out repeatedly.</summary>
[Template("MainUI/MainUI", "shownode/selfnode/BottomRight/pos/changeBtn/tipshownode/tips")]
public sealed partial class MainUITipsTween : WoxComponent
{
    const float Hidden = 1, FadeIn = 0.1f, Shown = 2, FadeOut = 2;

    [Node(".")] UISprite m_fieldBtnTips;

    bool hasBegun;

    /// <summary>Restarts the animation, which stops whenever the dot is hidden.</summary>
    protected override void onEnabled()
    {
        if (hasBegun) Play();
    }

    public void Play()
    {
        StopDelayCall();
        hasBegun = true;
        m_fieldBtnTips.Alpha = 0;
        Fade(Hidden, FadeIn, 0, 1).SetFinished(() =>
        {
            Node.LocalScale = Vector3.One;
            DelayCall(Shown, () =>
            {
                Fade(0, FadeOut, 1, 0);
                DelayCall(FadeOut, Play);
            });
        });
    }

    UITweenAlpha Fade(float delay, float duration, float from, float to) =>
        UIUtils.addAlphaTween(Node, 0, delay, duration, from, to, false, TweenMethod.Linear, TweenStyle.Once);
}
