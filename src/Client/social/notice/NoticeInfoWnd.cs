namespace Client;

[Template("Notice/NoticeInfoWnd")]
public sealed partial class NoticeInfoWnd : BaseWnd
{
    const int Width = 1060;

    static readonly (int TextY, int ExtraHeight) layout = (-57, 50), layoutWithBanner = (-195, 200);

    [Argument] NoticeVo m_data;

    [Node("textContentView/content")] QorGridList list;
    [Node("textContentView/content/bannerTex")] Node bannerTex;
    [Node("textContentView/content/normalNode")] Node normalNode;
    [Node("textContentView/content/normalNode/titleLb")] UILabel titleLb;
    [Node("textContentView/content/normalNode/timeLb")] UILabel timeLb;
    [Node("textContentView/content/normalNode/contentLb")] UILabel contentLb;
    [Node("bottom/btnsure")] Node btnsure;

    public override void SetFrame(Template frame) => AddFrame(frame, "Notice_Title_Str");

    protected override void init() => list.init();

    protected override void registEvent() => btnsure.OnClick(() => PopWindowManager.Instance.hide(MyWndname, true));

    protected override void initWnd()
    {
        titleLb.Text = m_data.title;
        timeLb.Text = m_data.showtime;
        contentLb.Text = m_data.context;
        bannerTex.Active = m_data.GetHadBanner();
        if (bannerTex.Active) bannerTex.GetOrAdd<LoadWebTexture>().SetData(m_data.bannerurl);
        var (y, extra) = bannerTex.Active ? layoutWithBanner : layout;
        normalNode.LocalPosition = new Vector3(0, y, 0);
        list.setContainerSize(Width, contentLb.Height + extra);
    }
}
