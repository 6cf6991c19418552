using Engine;

namespace Client.Tests.Windows;

sealed class SampleWnd : BaseWnd
{
    public List<string> Calls { get; } = [];

    public object?[] Data { get; private set; } = [];

    /// <summary>If this is set, each new sample window calls it while it is initialised.</summary>
    public static Action<SampleWnd>? OnInit { get; set; }

    protected override void InitData(object?[] list) => Data = list;

    protected override void init()
    {
        m_closeBtn = new Node("closeBtn", Node);
        var button = m_closeBtn.Add<UIWidget>();
        button.SetSize(60, 60);
        m_closeBtn.LocalPosition = new(200, 100, 0);
        Calls.Add("init");
        OnInit?.Invoke(this);
    }

    /// <summary>Adds a title. The window then closes only after the title has moved out.</summary>
    public void SetTitle(BaseWndTitle title) => m_baseWndTitle = title;

    protected override void initWnd() => Calls.Add("initWnd");

    public override void reShowVisible() => Calls.Add("reShowVisible");

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        Calls.Add("complete");
    }
}
