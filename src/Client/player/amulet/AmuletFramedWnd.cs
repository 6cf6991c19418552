namespace Client;

/// <summary>The base of the smaller windows around one amulet.</summary>
/// <param name="title">The key of the title on the frame.</param>
public abstract partial class AmuletFramedWnd(string title) : BaseWnd
{
    [Argument] protected ItemVo m_data;
    Template frame = null!;

    public override void SetFrame(Template frame) => this.frame = frame;

    protected override void init()
    {
        AddFrame(frame, title);
        base.init();
    }
}
