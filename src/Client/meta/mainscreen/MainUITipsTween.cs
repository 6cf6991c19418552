using System.Numerics;

namespace Client;

/// <summary>A dot that glows and fades, for ever. It never goes out: whoever looks must see it.</summary>
[Template("MainUI/MainUI", "shownode/selfnode/BottomRight/pos/changeBtn/tipshownode/tips")]
public sealed partial class MainUITipsTween : WoxComponent
{
    const float Faded = 1, FadeIn = 0.1f, Shown = 2, FadeOut = 2, Faint = 0.65f;

    [Node(".")] UISprite m_fieldBtnTips;

    bool hasBegun;

    /// <summary>Whatever hides the dot ends its round.</summary>
    protected override void onEnabled()
    {
        base.onEnabled();
        if (hasBegun) Play();
    }

    public void Play()
    {
        StopDelayCall();
        hasBegun = true;
        m_fieldBtnTips.Alpha = Faint;
        Fade(Faded, FadeIn, Faint, 1).SetFinished(() =>
        {
            Node.LocalScale = Vector3.One;
            DelayCall(Shown, () =>
            {
                Fade(0, FadeOut, 1, Faint);
                DelayCall(FadeOut, Play);
            });
        });
    }

    UITweenAlpha Fade(float delay, float duration, float from, float to) =>
        UIUtils.addAlphaTween(Node, 0, delay, duration, from, to, false, TweenMethod.Linear, TweenStyle.Once);
}
