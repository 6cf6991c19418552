using System.Numerics;

namespace Client;

/// <summary>The ground that full windows share. What stands in it is made for the design's size and stays in the middle.</summary>
public sealed class BaseWndBg : WoxComponent
{
    /// <summary>Run when the ground has come in.</summary>
    public Action? OpenFinCall { get; set; }

    protected override void onCreated()
    {
        base.onCreated();
        var screen = UIScreen.Instance;
        Node.Get<UIWidget>()?.SetSize(screen.getScreenW(), screen.getScreenH());
        if (Node.Find("Con") is not { } content) return;
        content.LocalPosition = new Vector3((1334 - screen.getScreenW()) / 2, (750 - screen.getScreenH()) / 2, 0);
        Play("BaseWndBgNode", () => OpenFinCall?.Invoke(), true);
    }

    /// <summary>Moves the ground out and then calls back.</summary>
    public void playCloseAni(Action? action) => Play("BaseWndBgNode_chu", action, false);

    void Play(string state, Action? finished, bool playInFixTime) =>
        Node.GetOrAdd<QorPlayAnimtion>().Play(state, finished, null, AnimatorMode.Unscaled, false, playInFixTime, false, true, false);
}
