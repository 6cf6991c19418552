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
    [Node] Node bgsp;
    [Node] UILabel titleLb;
    [Node] UILabel timeLb;
    [Node] UILabel contentLb;

    protected override Node ClickArea => bgsp;

    protected override void initCell()
    {
        titleLb.Text = m_data.title;
        timeLb.Text = m_data.showtime;
        contentLb.Text = string.Join('\n', m_data.context.Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }
}

[Template("Notice/NoticeWnd", "BannerCell")]
public sealed partial class NoticeBannerCell : NewsCell
{
    [Node] Node bannerTex;

    protected override Node ClickArea => bannerTex;

    protected override void initCell() => bannerTex.GetOrAdd<LoadWebTexture>().SetData(m_data.bannerurl);
}
