using System.Numerics;

namespace Client;

/// <summary>The notices of one kind that are on screen, one below the other.</summary>
sealed class ToastColumn(ReleasableTemplate template)
{
    const int Step = 72;
    /// <summary>More would leave the screen; the oldest give way, as they do to every later notice.</summary>
    const int Max = 5;
    /// <summary>Seconds in which a notice is read.</summary>
    const double Reading = 1;

    readonly record struct Toast(Node Node, string Text, double Since);

    readonly List<Toast> toasts = [];

    public bool IsEmpty => toasts.Count == 0;

    /// <summary>Where the first one stands; all move with it.</summary>
    public float Top
    {
        get;
        set
        {
            foreach (var toast in toasts) toast.Node.LocalPosition += new Vector3(0, value - field, 0);
            field = value;
        }
    }

    public void Show(string[] texts, float top)
    {
        Clear();
        Top = top;
        foreach (var text in texts.TakeLast(Max)) Add(text, top - Step * toasts.Count);
    }

    public void Clear()
    {
        foreach (var toast in toasts) toast.Node.Destroy();
        toasts.Clear();
    }

    /// <returns>The texts that were there too short a time to be read.</returns>
    public string[] TakeBack()
    {
        string[] unread = [.. toasts.Where(IsUnread).Select(static toast => toast.Text)];
        Clear();
        return unread;
    }

    /// <summary>Leaves only what nobody can have read yet.</summary>
    public void ClearRead()
    {
        if (!toasts.Exists(IsUnread)) Clear();
    }

    static bool IsUnread(Toast toast) => toast.Node.World.Clock.RealTime - toast.Since < Reading;

    void Add(string text, float y)
    {
        var node = template.Create(UIManager.Instance.msgLayer, new Vector3(0, y, 0));
        toasts.Add(new Toast(node, text, node.World.Clock.RealTime));
        var label = node.Add<FlyWordLabel>();
        label.SetOnFinished(() =>
        {
            toasts.RemoveAll(toast => toast.Node == node);
            node.Destroy();
        });
        label.setString(text);
    }
}
