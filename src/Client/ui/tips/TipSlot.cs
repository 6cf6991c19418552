namespace Client;

interface ITipSlot
{
    bool IsOpen { get; }
}

/// <summary>One kind of tip: its template while it is needed, and its panel, of which there is never more than one.</summary>
sealed class TipSlot<T>(string template, Func<UIManager, Node?> layer) : ITipSlot where T : Component, new()
{
    readonly ReleasableTemplate template = new(template);
    Action<T>? fill;
    T? panel;

    public T? Panel => panel.Exists() ? panel : null;
    public bool IsOpen => Panel is not null;
    public bool IsComing => template.IsLoading;

    /// <summary>Shows a panel; while one is there or on its way, nothing happens.</summary>
    public void Open(Action<T> fill)
    {
        if (!IsOpen && !template.IsLoading) Refill(fill);
    }

    /// <summary>The same, but what is there or on its way shows this instead.</summary>
    public void Refill(Action<T> fill)
    {
        this.fill = fill;
        if (IsOpen) fill(panel!);
        else if (template.IsReady) Create();
        else template.Load(Create);
    }

    /// <summary>A panel that is still on its way never appears. False when there was none.</summary>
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
        LetOut(panel.Node);
    }

    /// <summary>A tap beside a tip closes it, and with it the window whose way out lies there.</summary>
    static void LetOut(Node panel)
    {
        if ((panel.Find("clickArea") ?? panel.Find("ClickArea"))?.Get<TouchHandlers>() is not { Click: { } close } touched) return;
        touched.Click = area =>
        {
            var touch = area.World.Ui.Touch;
            close(area);
            BaseWnd.LeaveBy(touch.Pick(touch.Position, area));
        };
    }
}
