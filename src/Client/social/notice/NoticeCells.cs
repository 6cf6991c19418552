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

    /// <param name="Text">The middle of the texts.</param>
    readonly record struct Layout(int Height, int PictureWidth, int PictureHeight, Vector3 Text, float TextScale, int TextWidth, int TextHeight);

    static readonly Layout latestLayout = new(180, 292, 164, new(-190, -41, 0), 1.05f, 640, 116), usualLayout = new(98, 146, 82, new(-340, 0, 0), 1, 830, 58);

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
        titleLb.Text = m_data.title;
        timeLb.Text = m_data.showtime;
        contentLb.Text = string.Join('\n', m_data.context.Split('\n', StringSplitOptions.RemoveEmptyEntries));
        pictureSp.SpriteName = $"news_{m_data.picture}";
        var layout = NoticeManager.Instance.getNotices() is [var latest, ..] && latest == m_data ? latestLayout : usualLayout;
        bgsp.Height = layout.Height;
        (pictureSp.Width, pictureSp.Height) = (layout.PictureWidth, layout.PictureHeight);
        (contentLb.Width, contentLb.Height) = (layout.TextWidth, layout.TextHeight);
        var top = titleLb.Node.LocalPosition.Y + titleLb.Height / 2f;
        var bottom = contentLb.Node.LocalPosition.Y - contentLb.TextSize.Y;
        text.LocalPosition = layout.Text - new Vector3(0, (top + bottom) / 2 * layout.TextScale, 0);
        text.LocalScale = new(layout.TextScale);
    }
}

[Template("Notice/NoticeWnd", "BannerCell")]
public sealed partial class NoticeBannerCell : NewsCell
{
    [Node] Node bannerTex;

    protected override Node ClickArea => bannerTex;

    protected override void initCell() => bannerTex.GetOrAdd<LoadWebTexture>().SetData(m_data.bannerurl);
}
