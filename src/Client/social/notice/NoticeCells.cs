namespace Client;

public abstract class NewsCell : NewQorBaseCell<NoticeVo>
{
    protected abstract Node ClickArea { get; }

    public override object? GetDataId() => m_data?.id;

    protected override void registEvent()
    {
        ClickArea.GetOrAdd<QorDragScrollView>();
        ClickArea.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.NOTICEINFO_WND, [m_data]));
    }
}

[Template("Notice/NoticeWnd", "NoticeCell")]
public sealed partial class NoticeCell : NewsCell
{
    const int Gap = 8;

    /// <summary>The layout of the latest news item, and that of all others. Their texts are centred at the given position.</summary>
    static readonly (int Height, int PictureWidth, int PictureHeight, Vector3 Text, float TextScale, int TextWidth, int TextHeight)
        latestLayout = (180, 292, 164, new(-190, -41, 0), 1.18f, 570, 116), layout = (98, 146, 82, new(-340, 0, 0), 1, 830, 58);

    [Node] UISprite bgsp;
    [Node] UISprite pictureSp;
    [Node] Node text;
    [Node("text/titleLb")] UILabel titleLb;
    [Node("text/contentLb")] UILabel contentLb;
    [Node] UILabel timeLb;

    protected override Node ClickArea => bgsp.Node;

    public override int GetContentHeight() => bgsp.Height + Gap;

    protected override void initCell()
    {
        (titleLb.Text, timeLb.Text, contentLb.Text) = (m_data.title, m_data.showtime, string.Join('\n', m_data.context.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
        pictureSp.SpriteName = $"news_{m_data.picture}";
        var isLatest = NoticeManager.Instance.getNotices() is [var latest, ..] && latest == m_data;
        (bgsp.Height, pictureSp.Width, pictureSp.Height, var middle, var scale, contentLb.Width, contentLb.Height) = isLatest ? latestLayout : layout;
        var top = titleLb.Node.LocalPosition.Y + titleLb.Height / 2f;
        var bottom = contentLb.Node.LocalPosition.Y - contentLb.TextSize.Y;
        (text.LocalPosition, text.LocalScale) = (middle - new Vector3(0, (top + bottom) / 2 * scale, 0), new(scale));
    }
}

[Template("Notice/NoticeWnd", "BannerCell")]
public sealed partial class NoticeBannerCell : NewsCell
{
    [Node] Node bannerTex;

    protected override Node ClickArea => bannerTex;

    protected override void initCell() => bannerTex.GetOrAdd<LoadWebTexture>().SetData(m_data.bannerurl);
}
