/*
 * Shows the sites of one difficulty in a grid, with a marker on the chosen site and a background
 * that slides between two images. init connects the buttons and the grid, initWnd picks the first
 * site, and OnChooseDifficulty fills the grid and places the marker through DoChooseLevel.
 * m_chooseLevelId keeps the choice even when the grid has no cell for it, so the marker's
 * visibility is decided by looking the cell up again. Closing the window hands control to
 * FlexibleManager.BackFromFlexible.
 */
using static Client.Event;
using static Client.FlexibleDefine;

namespace Client;

/// <summary>The map of the event dungeon: the sites of one difficulty, the remaining time, and the buttons for the log and the shop.</summary>
public sealed partial class FlexibleEnterSectionWnd : BaseWnd
{
    const float ChoiceDelay = 0.2f, SlideTime = 0.6f;
    const string MarkerAnimation = "LevelChosseNode", MarkerLoopAnimation = "LevelChosseNode_xunhuanquan";

    /// <summary>The ID of the site whose page opens together with the map, or 0 for none. Only used when the map first opens.</summary>
    [Argument] int m_firstopenLevelId;
    [Node("bgnode")] Node bgnode;
    [Node("bgnode/bgtexture")] UITexture bgtexture;
    [Node("bgnode/nexttexture")] UITexture nexttexture;
    [Node("toppanel/top")] Node top;
    [Node("toppanel/righttop/timenode/actlefttimestrLb")] UILabel actlefttimestrLb;
    [Node("toppanel/righttop/timenode/actlefttimeLb")] UILabel actlefttimeLb;
    [Node("toppanel/righttop/timenode/tipsp")] Node warningsp;
    [Node("toppanel/righttop/tipnode")] Node tipnode;
    [Node("toppanel/righttop/tipnode/tipLb")] UILabel tipLb;
    [Node("toppanel/rightbottom/difficulty/difficulty_{1..2}")] Node[] difficulties;
    [Node("toppanel/leftbottom/recordBtn")] Node recordBtn;
    [Node("toppanel/leftbottom/recordBtn/tipsp")] Node recordTip;
    [Node("toppanel/leftbottom/exchangeBtn")] Node exchangeBtn;
    [Node("infonode/contentview/content")] QorGridList m_grid;
    [Node("infonode/contentview/content/choosevisible")] Node choosevisible;
    [Node("infonode/contentview/content/choosevisible/LevelChoosePosNode")] Node LevelChoosePosNode;
    [Node("infonode/contentview/content/choosevisible/LevelChoosePosNode/LevelChooseNode")] Node LevelChooseNode;

    FlexibleDifficultyUI[] m_difficultyChooseUIs = [];
    /// <summary>
    /// The cell of m_chooseLevelId, or null when the grid had no such cell at the time of the
    /// choice.
    /// </summary>
    FlexibleLevelCell? m_curchooseLevel;
    int m_curChooseChapterDifficulty = (int)FLEXIBLE_DIFFICULTY.NORMAL, m_chooseLevelId, m_show_tip_time;

    static FlexibleManager Market => FlexibleManager.Instance;
    static FlexibleData m_data => Market.GetData();

    protected override void init()
    {
        AddTitleBar(top).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.FLEXIBLE_SCORE);
        m_difficultyChooseUIs = [.. difficulties.Select(static node => node.Add<FlexibleDifficultyUI>())];
        // The callbacks are assigned before SetData because SetData draws the button, and drawing
        // already calls them. The index starts at 0 and the difficulty at 1, so difficulty_1 gets
        // 1 and difficulty_2 gets 2.
        foreach (var (i, choice) in m_difficultyChooseUIs.Index())
        {
            choice.p_chooseFunc = OnChooseDifficultyGo;
            choice.p_getCurDifficulty = GetCurDifficulty;
            choice.p_getDiffocultyIsOpen = m_data.GetDifficultyIsOpen;
            choice.SetData((byte)(i + 1));
        }
        // Without the row the threshold is 0, and the warning then appears only when no time is
        // left.
        m_show_tip_time = flexible_ins_common_proto.Instance.Find(FLEXIBLE_COMMON_TIP_TIME_KEY)?.value ?? 0;
        m_grid.GetCellOffsetPos += GetCellOffsetPos;
        // Hides the marker while the grid moves; onContentTweenEnd brings it back if the chosen
        // site has a cell by then.
        m_grid.OnPosChangePercent += (_, _, _) => choosevisible.Active = false;
        m_grid.OnPosChangeEndCall += onContentTweenEnd;
        m_grid.InitWith<FlexibleLevelCell>(cell => (cell.p_getLevelPos, cell.p_doChooseCall) = (GetSitePos, DoChooseLevel));
        // Loads the images of both difficulties now, so that the second one is ready when the map slides to it.
        foreach (var (picture, difficulty) in ((UITexture, FLEXIBLE_DIFFICULTY)[])[(bgtexture, FLEXIBLE_DIFFICULTY.NORMAL), (nexttexture, FLEXIBLE_DIFFICULTY.DIFFICULITY)])
            picture.Node.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(Market.GetBgTexPathByDifficulty((int)difficulty), null);
    }

    protected override void registEvent()
    {
        recordBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.FLEXIBLE_LOG_WND));
        exchangeBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.COMMON_SHOP_WND, [MallType.Flexible]));
        warningsp.OnClick(() => tipnode.Active = !tipnode.Active);
        Subscribe(FLEXIBLE_ACT_END, OnActEnd);
        Subscribe(UpdateRecordTips, FLEXIBLE_TARGETEVENT, FLEXIBLE_AWARD, FLEXIBLE_POINT_UPDATE, FLEXIBLE_EVENTUPDATE);
        EverySecond(initLeftTime);
    }

    protected override void initWnd()
    {
        m_baseWndTitle!.setTitle(Text(activity_proto.Instance.FindById(m_data.GetActId())?.name_key));
        // The requested site is only a starting point: the lookup may return another one, and it
        // is the returned site that is selected and whose page opens.
        var first = m_firstopenLevelId != 0 ? m_data.GetCurActOpenMaxLevelIdByFromLevelId(m_firstopenLevelId) : m_data.GetCurChooseSiteId();
        // If the site has no row, the grid is not filled here and the difficulty stays at NORMAL.
        if (flexible_ins_site_proto.Instance.FindById(first) is { } site) OnChooseDifficulty(site.difficulty, first);
        // Comes after the choice of difficulty, which decides the image. At opening the image is
        // placed without a slide.
        ShowPicture();
        initLeftTime();
        UpdateRecordTips();
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        // Runs after the base has opened the map, so that the announcement of a waiting event
        // follows it.
        Market.OpenEventTalkWnd();
    }

    public int GetCurDifficulty() => m_curChooseChapterDifficulty;

    public void OnChooseDifficultyGo(int difficulty)
    {
        // Without this check, a tap on the selected button would refill the grid and hide it for a
        // slide that goes nowhere.
        if (difficulty == m_curChooseChapterDifficulty) return;
        if (!m_data.GetDifficultyIsOpen(difficulty))
        {
            Notify("FLEXIBLE_UNOPEN_TIP_STR");
            return;
        }
        // The difficulty must change before the slide starts, because GetBgTexPos takes its target
        // from it. The grid stays hidden until the slide ends, so the new sites do not appear over
        // the old image.
        OnChooseDifficulty(difficulty, m_data.GetCurActOpenMaxLevelIdByDifficulty(difficulty));
        m_grid.Node.Active = false;
        SlideToPicture(() => m_grid.Node.Active = true);
    }

    void OnChooseDifficulty(int difficulty, int site)
    {
        // Set before the buttons are redrawn, because each of them asks GetCurDifficulty whether
        // it is the selected one.
        m_curChooseChapterDifficulty = difficulty;
        foreach (var choice in m_difficultyChooseUIs) choice.OnChapterChanged();
        var ids = m_data.GetCurActAllLevelIdsByDifficulty(difficulty);
        // IndexOf returns -1 for a site that is not in the list; Math.Max turns this into 0, the
        // first site. The grid must have its new data before DoChooseLevel searches it for the
        // cell.
        m_grid.SetData([.. ids], Math.Max(0, ids.IndexOf(site)), true, true);
        DoChooseLevel(site, null);
        onContentTweenEnd();
    }

    UITexture CurrentPicture => m_curChooseChapterDifficulty == (int)FLEXIBLE_DIFFICULTY.NORMAL ? bgtexture : nexttexture;

    /// <summary>
    /// Returns the position to which the background must move to show the image of the current difficulty. The images of both difficulties are next
    /// to each other.
    /// </summary>
    Vector3 GetBgTexPos() => bgnode.LocalPosition with { X = -CurrentPicture.Node.LocalPosition.X };

    /// <summary>
    /// Shows only the image of the current difficulty. The images are next to each other, so the other one could come into view if the player made
    /// the window wider.
    /// </summary>
    void ShowPicture()
    {
        bgnode.LocalPosition = GetBgTexPos();
        foreach (var picture in (UITexture[])[bgtexture, nexttexture]) picture.Node.Active = picture == CurrentPicture;
    }

    void SlideToPicture(Action then)
    {
        // During a slide both images are active and already in place. A second choice then skips
        // the layout, and the new tween starts from wherever the background is.
        if (!bgtexture.Node.Active || !nexttexture.Node.Active)
        {
            // Places the images of both difficulties next to each other. The distance depends on the current width of the screen.
            var x = nexttexture.Node.Active ? -bgtexture.Width : 0;
            // x was read before both images become active, since it depends on which one is
            // showing. With a width of 1280, a slide from the first image starts at 0 and goes to
            // -1280, where the second image lies. A slide from the second starts at -1280, which
            // keeps that image in view after the layout.
            nexttexture.Node.LocalPosition = new Vector3(bgtexture.Width, 0, 0);
            bgnode.LocalPosition = bgnode.LocalPosition with { X = x };
            (bgtexture.Node.Active, nexttexture.Node.Active) = (true, true);
        }
        addPostionTween(bgnode, SlideTime, 0, bgnode.LocalPosition, GetBgTexPos(), () =>
        {
            ShowPicture();
            then();
        }, TweenMethod.EaseInOut);
    }

    public static Vector3 GetCellOffsetPos(int cellindex) => PathStrip.Offset(cellindex);

    /// <summary>
    /// Adds the path's offset to the cell's regular place in the row: index 2 gives m_startX + 2 *
    /// cellW, plus PathStrip's offset for 2. The marker uses it too, so it lands on the cell.
    /// </summary>
    public Vector3 GetSitePos(int siteId)
    {
        var index = m_grid.getDataIndex(siteId);
        return new Vector3(m_grid.m_startX + m_grid.cellW * index, m_grid.m_startY, 0) + GetCellOffsetPos(index);
    }

    /// <summary>
    /// Moves the selection to a site. endCall runs after ChoiceDelay if the site has a cell, which
    /// leaves time for the marker's animation, and at once if it has none.
    /// </summary>
    public void DoChooseLevel(int levelId, Action? endCall)
    {
        m_chooseLevelId = levelId;
        // The previous cell may be gone after the grid was refilled, so it is unmarked only if it
        // still exists.
        if (m_curchooseLevel.Exists()) m_curchooseLevel.SetIsChoose(false);
        m_curchooseLevel = m_grid.GetCellById(levelId) as FlexibleLevelCell;
        LevelChoosePosNode.Active = m_curchooseLevel is not null;
        if (m_curchooseLevel is null)
        {
            DoChooseEndAction(endCall);
            return;
        }
        m_curchooseLevel.SetIsChoose(true);
        LevelChoosePosNode.LocalPosition = GetSitePos(levelId);
        var marker = LevelChooseNode.GetOrAdd<QorPlayAnimtion>();
        marker.PlayAndReset(MarkerAnimation, () => marker.PlayAndReset(MarkerLoopAnimation));
        DelayCall(ChoiceDelay, () => DoChooseEndAction(endCall));
    }

    void DoChooseEndAction(Action? endCall)
    {
        endCall?.Invoke();
        // Clearing the field before opening makes the page open by itself only once; later choices
        // just run endCall. The page shows m_chooseLevelId, the latest choice when the delay ends.
        if (m_firstopenLevelId == 0) return;
        m_firstopenLevelId = 0;
        PopWindowManager.Instance.open(WndNameDefine.FLEXIBLE_LEVELINFO_WND, [m_chooseLevelId]);
    }

    void onContentTweenEnd() => choosevisible.Active = m_grid.GetCellById(m_chooseLevelId) is not null;

    /// <summary>
    /// Runs at opening and then every second, so the warning appears while the map is open. With a
    /// threshold of 3600 it shows from exactly 3600 downwards.
    /// </summary>
    void initLeftTime()
    {
        var left = m_data.GetActLeftTime();
        actlefttimeLb.Text = ServerDataTimeManager.Instance.getOverDayInfoTime(left);
        warningsp.Active = left <= m_show_tip_time;
    }

    void UpdateRecordTips() => recordTip.Active = Market.ShowRecordTips();

    static void OnActEnd() => ExploreManager.ShowModeEnded("FLEXIBLE_ACT_END_TIP_STR", Market.BackFromFlexible);

    protected override void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        base.realCloseWnd(wndname, formclickcloseBtn);
        // The manager returns to the city only if the map was opened after a fight.
        Market.BackFromFlexible();
    }
}
