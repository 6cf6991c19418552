/*
 * Shows the same notices twice: a paged strip of those that have a banner, and a list of all of
 * them. initWnd loads the notices, hides the strip if none has a banner, and sizes the list to
 * fit. OnUpdate then turns the strip's pages on a timer. The tick box mirrors a stored setting,
 * which also decides whether initWnd records the time of showing.
 */
namespace Client;

[Template("Notice/NoticeWnd")]
public sealed partial class NoticeWnd : BaseWnd
{
    const float m_steptotaltime = 5, SlideSeconds = 0.15f;
    const int Width = 1060;

    /// <summary>
    /// Without banners the list gets 400 of height; with them only 260, which leaves room for the
    /// strip.
    /// </summary>
    static readonly (int Height, int Y) listLayout = (400, 208), listLayoutWithBanners = (260, 66);

    [Node] Node banner;
    [Node("banner/contentview/content")] QorGridList m_bannergrid;
    [Node("banner/contentview/tagnode")] Node tagnode;
    [Node("banner/contentview/tagnode/tagsp")] UISprite tagsp;
    [Node] Node contentview;
    [Node("contentview/content")] QorGridList m_contentgrid;
    [Node("bottom/btnsure")] Node btnsure;
    [Node("bottom/tipnode/chooseBtn")] Node chooseBtn;
    [Node("bottom/tipnode/chooseBtn/tagsp")] Node tick;

    float m_steptime;

    static SettingManager Settings => SettingManager.Instance;

    public override void SetFrame(Template frame) => AddFrame(frame, "Notice_Title_Str");

    protected override void init()
    {
        var marks = tagnode.Add<QorGridTag>();
        marks.Init(tagsp, 30);
        m_bannergrid.OnCreateCell += static node => node.GetOrAdd<NoticeBannerCell>();
        m_bannergrid.init(showtag: marks);
        m_contentgrid.OnCreateCell += static node => node.GetOrAdd<NoticeCell>();
        m_contentgrid.init();
    }

    protected override void registEvent()
    {
        btnsure.OnClick(() => PopWindowManager.Instance.hide(MyWndname, true));
        chooseBtn.OnClick(onClickTag);
    }

    protected override void initWnd()
    {
        // A null result becomes an empty array, so the code below needs no null check.
        NoticeVo[] notices = [.. NoticeManager.Instance.getNotices() ?? []];
        NoticeVo[] pictured = [.. notices.Where(static notice => notice.GetHadBanner())];
        banner.Active = pictured.Length > 0;
        if (banner.Active) m_bannergrid.SetData(pictured);
        var (height, y) = banner.Active ? listLayoutWithBanners : listLayout;
        contentview.LocalPosition = new Vector3(-Width / 2, y, 0);
        m_contentgrid.UpdateComponentSize(Width, height);
        m_contentgrid.SetData(notices);
        initTagUI();
        if (Settings.GetNoticeShowChoose()) Settings.SetRecordNoticeShowTime();
    }

    protected override void OnUpdate()
    {
        // The check of the strip comes first, so no time adds up while it is hidden.
        if (!banner.Active || (m_steptime += World.Clock.Delta) < m_steptotaltime) return;
        m_steptime = 0;
        m_bannergrid.TweentoPage(m_bannergrid.CrtPage + 1, SlideSeconds);
    }

    void initTagUI() => tick.Active = Settings.GetNoticeShowChoose();

    void onClickTag()
    {
        // The tick still shows the old state here, so its negation is the new setting; initTagUI
        // then reads it back.
        Settings.SetNoticeShowChoose(!tick.Active);
        initTagUI();
    }
}
