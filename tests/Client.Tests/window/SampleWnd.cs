using Engine;

namespace Client.Tests.Windows;

/// <summary>A window that says what happens to it.</summary>
sealed class SampleWnd : BaseWnd
{
    /// <summary>By name, and the arguments of the last filling.</summary>
    public List<string> Heard { get; } = [];

    public object?[] Data { get; private set; } = [];

    /// <summary>What the next windows do while they are filled.</summary>
    public static Action<SampleWnd>? WhileFilled { get; set; }

    protected override void InitData(object?[] list) => Data = list;

    protected override void init()
    {
        m_closeBtn = new Node("closeBtn", Node);
        var button = m_closeBtn.Add<UIWidget>();
        button.SetSize(60, 60);
        m_closeBtn.LocalPosition = new(200, 100, 0);
        base.init();
        Heard.Add("init");
        WhileFilled?.Invoke(this);
    }

    /// <summary>The window closes with its title.</summary>
    public void TakeTitle(BaseWndTitle title) => m_baseWndTitle = title;

    protected override void initWnd() => Heard.Add("initWnd");

    public override void reShowVisible() => Heard.Add("reShowVisible");

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        Heard.Add("complete");
    }
}
