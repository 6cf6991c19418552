using System.Numerics;

namespace Client;

/// <summary>The notices of one kind that are on screen, one below the other.</summary>
sealed class ToastColumn(HeldTemplate template)
{
    const int Step = 72;
    /// <summary>More would leave the screen; the oldest give way, as they do to every later notice.</summary>
    const int Most = 5;

    readonly List<Node> toasts = [];

    public void Show(string[] texts, float top)
    {
        Clear();
        foreach (var text in texts.TakeLast(Most)) Add(text, top - Step * toasts.Count);
    }

    public void Clear()
    {
        foreach (var toast in toasts) toast.Destroy();
        toasts.Clear();
    }

    void Add(string text, float y)
    {
        var toast = template.Create(UIManager.Instance.msgLayer, new Vector3(0, y, 0));
        toasts.Add(toast);
        var label = toast.Add<FlyWordLabel>();
        label.SetOnFinished(() =>
        {
            toasts.Remove(toast);
            toast.Destroy();
        });
        label.setString(text);
    }
}
