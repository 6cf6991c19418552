namespace Client;

interface ITipSlot
{
    bool IsOpen { get; }
}

/// <summary>A kind of tip. Its template is only loaded while it is needed, and it has at most one panel.</summary>
sealed class TipSlot<T>(string template, Func<UIManager, Node?> layer) : ITipSlot where T : Component, new()
{
    readonly ReleasableTemplate template = new(template);
    Action<T>? fill;
    T? panel;

    public T? Panel => panel.Exists() ? panel : null;
    public bool IsOpen => Panel is not null;
    public bool IsComing => template.IsLoading;

    /// <summary>Opens the panel. Does nothing if it is already open or loading.</summary>
    public void Open(Action<T> fill)
    {
        if (!IsOpen && !template.IsLoading) Refill(fill);
    }

    /// <summary>Opens the panel. If it is already open or loading, it shows the new content instead.</summary>
    public void Refill(Action<T> fill)
    {
        this.fill = fill;
        if (IsOpen) fill(panel!);
        else if (template.IsReady) Create();
        else template.Load(Create);
    }

    /// <summary>Closes the panel. A panel that is still loading does not appear. Returns false if none was open.</summary>
    public bool Close()
    {
        template.Release();
        if (!IsOpen) return false;
        panel!.Node.Destroy();
        panel = null;
        return true;
    }

    void Create()
    {
        panel = template.Create(layer(UIManager.Instance)).Add<T>();
        fill!(panel);
        PassOnToCloseButton(panel.Node);
    }

    /// <summary>Passes on a tap next to a tip, which has closed the tip. If the tap hits a window's close button, the window closes, too.</summary>
    static void PassOnToCloseButton(Node panel)
    {
        if ((panel.Find("clickArea") ?? panel.Find("ClickArea"))?.Get<TouchHandlers>() is not { Click: { } close } touched) return;
        touched.Click = area =>
        {
            var touch = area.World.Ui.Touch;
            close(area);
            BaseWnd.PressCloseButton(touch.Pick(touch.Position, area));
        };
    }
}
