namespace Client;

/// <summary>The background that full-screen windows share. Its contents are made for the design's size and stay in the middle.</summary>
public sealed class BaseWndBg : WoxComponent
{
    /// <summary>Called when the background has moved in.</summary>
    public Action? OpenFinCall { get; set; }

    protected override void onCreated()
    {
        var screen = UIScreen.Instance;
        Node.Get<UIWidget>()?.SetSize(screen.getScreenW(), screen.getScreenH());
        if (Node.Find("Con") is not { } content) return;
        content.LocalPosition = new Vector3((1334 - screen.getScreenW()) / 2, (750 - screen.getScreenH()) / 2, 0);
        Play("BaseWndBgNode", () => OpenFinCall?.Invoke(), true);
    }

    /// <summary>Moves the background out and then calls the action.</summary>
    public void playCloseAni(Action? action) => Play("BaseWndBgNode_chu", action, false);

    void Play(string state, Action? finished, bool playInFixTime) =>
        Node.GetOrAdd<QorPlayAnimtion>().Play(state, finished, null, AnimatorMode.Unscaled, false, playInFixTime, false, true, false);
}
