namespace Client;

/// <summary>The base of the smaller windows around one amulet.</summary>
/// <param name="title">The key of the title on the frame.</param>
/// <param name="templates">What the window needs before it can be filled.</param>
public abstract class AmuletFramedWnd(string title, params string[] templates) : BaseWnd
{
    Template frame = null!;

    protected ItemVo m_data { get; private set; } = null!;

    public void setBgGo(Template frame) => this.frame = frame;

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.AddRange(templates.Select(PathManager.Instance.getUITemplatePath));
        base.setData(list);
    }

    protected override void InitData(object?[] list) => m_data = (ItemVo)list[0]!;

    protected override void init()
    {
        AddFrame(frame, title);
        base.init();
    }
}
