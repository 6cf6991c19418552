using System.Numerics;

namespace Client;

/// <summary>One notice on its plate: it rises, stays a while and fades.</summary>
[Template("FlyTip/SysgoNewTips")]
public sealed partial class FlyWordLabel : WoxComponent
{
    const int Margin = 90;
    const float Rise = 0.18f, Stay = 1.6f, Fade = 0.3f;

    [Node("actionnode/bg/errorSp")] UISprite plate;
    [Node("actionnode/infonode/infoLb")] UILabel label;

    public void Show(string text)
    {
        label.Text = text;
        plate.Width = Math.Max(plate.Width, label.Width + Margin);
        var rise = Node.Add<UITweenPosition>();
        (rise.From, rise.To, rise.Duration, rise.Method) = (new Vector3(0, 280, 0), new Vector3(0, 328, 0), Rise, TweenMethod.EaseOut);
        rise.Restart();
        var fade = Node.Add<UITweenAlpha>();
        (fade.To, fade.Delay, fade.Duration) = (0, Rise + Stay, Fade);
        fade.SetFinished(Node.Destroy);
        fade.Restart();
    }
}
