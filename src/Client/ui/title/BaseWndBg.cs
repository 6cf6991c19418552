namespace Client;

/// <summary>
/// The common background of windows that fill the screen. Its contents keep the size for which the interface was designed, and stay in the middle of
/// larger screens.
/// </summary>
public sealed class BaseWndBg : WoxComponent
{
    public Action? OpenFinCall { get; set; }

    protected override void onCreated()
    {
        var screen = UIScreen.Instance;
        Node.Get<UIWidget>()?.SetSize(screen.getScreenW(), screen.getScreenH());
        if (Node.Find("Con") is not { } content) return;
        content.LocalPosition = new Vector3((1334 - screen.getScreenW()) / 2, (750 - screen.getScreenH()) / 2, 0);
        Play("BaseWndBgNode", () => OpenFinCall?.Invoke(), true);
    }

    public void playCloseAni(Action? action) => Play("BaseWndBgNode_chu", action, false);

    void Play(string state, Action? finished, bool playInFixTime) =>
        Node.GetOrAdd<QorPlayAnimtion>().Play(state, finished, null, AnimatorMode.Unscaled, false, playInFixTime, false, true, false);
}
