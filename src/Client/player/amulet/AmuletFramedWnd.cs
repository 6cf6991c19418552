namespace Client;

/// <summary>The base class of the smaller windows about an amulet.</summary>
/// <param name="title">The text key of the window's title.</param>
public abstract partial class AmuletFramedWnd(string title) : BaseWnd
{
    [Argument] protected ItemVo m_data;

    protected amulet_protoItem? Row => amulet_proto.Instance.FindById(m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));

    public override void SetFrame(Template frame) => AddFrame(frame, title);

    protected void ShowPicture(Node texture)
    {
        if (Row is { } row) texture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getAmuletPath(row.picpath), null);
    }
}
