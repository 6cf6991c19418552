namespace Client;

/// <summary>A dot that fades in and out repeatedly.</summary>
[Template("MainUI/MainUI", "shownode/selfnode/BottomRight/pos/changeBtn/tipshownode/tips")]
public sealed partial class MainUITipsTween : WoxComponent
{
    const float HiddenSeconds = 1, FadeInSeconds = 0.1f, ShownSeconds = 2, FadeOutSeconds = 2;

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
        Fade(HiddenSeconds, FadeInSeconds, 0, 1).SetFinished(() =>
        {
            Node.LocalScale = Vector3.One;
            DelayCall(ShownSeconds, () =>
            {
                Fade(0, FadeOutSeconds, 1, 0);
                DelayCall(FadeOutSeconds, Play);
            });
        });
    }

    UITweenAlpha Fade(float delay, float duration, float from, float to) =>
        UIUtils.addAlphaTween(Node, 0, delay, duration, from, to, false, TweenMethod.Linear, TweenStyle.Once);
}
