namespace Client;

/// <summary>Shows several short notices, one below the other.</summary>
sealed class ToastColumn(ReleasableTemplate template)
{
    const int Gap = 10;
    /// <summary>The maximum number of visible notices. Older ones are removed, since more would not fit on the screen.</summary>
    const int Max = 5;
    /// <summary>Longer texts need more time before they count as read.</summary>
    const double MinReadingSeconds = 1;

    readonly record struct Toast(Node Node, string Text, double ShownAt, int Height);

    readonly List<Toast> toasts = [];

    public bool IsEmpty => toasts.Count == 0;

    /// <summary>The position of the first notice, which is lower if a long text would leave the screen. Changing it moves all notices.</summary>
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
        foreach (var text in texts.TakeLast(Max)) Add(text);
    }

    public void Clear()
    {
        foreach (var toast in toasts) toast.Node.Destroy();
        toasts.Clear();
    }

    /// <summary>Removes all notices.</summary>
    /// <returns>The texts that were not visible long enough to be read.</returns>
    public string[] TakeUnread()
    {
        string[] unread = [.. toasts.Where(IsUnread).Select(static toast => toast.Text)];
        Clear();
        return unread;
    }

    /// <summary>Removes all notices, but only if the player has had enough time to read every one of them.</summary>
    public void ClearRead()
    {
        if (!toasts.Exists(IsUnread)) Clear();
    }

    static bool IsUnread(Toast toast) => toast.Node.World.Clock.RealTime - toast.ShownAt < Math.Max(MinReadingSeconds, ReadingTime.Of(toast.Text));

    void Add(string text)
    {
        var node = template.Create(UIManager.Instance.msgLayer);
        var label = node.Add<FlyWordLabel>();
        label.SetOnFinished(() =>
        {
            toasts.RemoveAll(toast => toast.Node == node);
            node.Destroy();
        });
        label.setString(text);
        var y = toasts is [.., var above] ? above.Node.LocalPosition.Y - (above.Height + label.Height) / 2 - Gap : Math.Min(Top, node.World.Ui.View.Height / 2f - label.Height / 2f);
        node.LocalPosition = new Vector3(0, y, 0);
        toasts.Add(new Toast(node, text, node.World.Clock.RealTime, label.Height));
    }
}
