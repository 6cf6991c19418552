namespace Client;

interface ITipSlot
{
    bool IsOpen { get; }
}

/// <summary>Manages one type of tip. Only one tip of this type can be open at a time. The template is only loaded while it is needed.</summary>
sealed class TipSlot<T>(string template, Func<UIManager, Node?> layer) : ITipSlot where T : Component, new()
{
    readonly ReleasableTemplate template = new(template);
    Action<T>? fill;
    T? panel;

    public T? Panel => panel.Exists() ? panel : null;
    public bool IsOpen => Panel is not null;
    public bool IsBeingLoaded => template.IsLoading;

    /// <summary>Opens the tip. Does nothing if it is already open or loading.</summary>
    public void Open(Action<T> fill)
    {
        if (!IsOpen && !template.IsLoading) OpenOrUpdate(fill);
    }

    /// <summary>Opens the tip. If it is already open or loading, replaces its content.</summary>
    public void OpenOrUpdate(Action<T> fill)
    {
        this.fill = fill;
        if (IsOpen) fill(panel!);
        else if (template.IsReady) Create();
        else template.Load(Create);
    }

    /// <summary>Closes the tip, even if it is still loading. Returns false if it was not open.</summary>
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

    /// <summary>Lets a tap outside a tip also reach a window's close button, so that one tap closes both.</summary>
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
