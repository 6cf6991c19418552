namespace Client;

/// <summary>A line in the list of news.</summary>
[Template("Notice/NoticeWnd", "NoticeCell")]
public sealed partial class NoticeCell : NewQorBaseCell
{
    [Node] Node bgsp;
    [Node] UILabel titleLb;
    [Node] UILabel timeLb;
    [Node] UILabel contentLb;

    NoticeVo? m_data;

    public override void SetData(object data)
    {
        m_data = data as NoticeVo;
        base.SetData(data);
    }

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.id;

    protected override void registEvent()
    {
        bgsp.GetOrAdd<QorDragScrollView>();
        bgsp.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.NOTICEINFO_WND, [m_data]));
    }

    protected override void initCell()
    {
        if (m_data is not null) (titleLb.Text, timeLb.Text, contentLb.Text) = (m_data.title, m_data.showtime, m_data.context.Split('\n')[0]);
    }
}

/// <summary>The picture of a piece of news.</summary>
[Template("Notice/NoticeWnd", "BannerCell")]
public sealed partial class NoticeBannerCell : NewQorBaseCell
{
    [Node] Node bannerTex;

    NoticeVo? m_data;

    public override void SetData(object data)
    {
        m_data = data as NoticeVo;
        base.SetData(data);
    }

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.id;

    protected override void registEvent()
    {
        bannerTex.GetOrAdd<QorDragScrollView>();
        bannerTex.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.NOTICEINFO_WND, [m_data]));
    }

    protected override void initCell()
    {
        if (m_data is not null) bannerTex.GetOrAdd<LoadWebTexture>().SetData(m_data.bannerurl);
    }
}
