namespace Client;

/// <summary>All chapters in a list on the left, the levels of the selected one, and buttons for the three difficulties.</summary>
public sealed partial class ExploreChapterWnd : BaseWnd
{
    const float AppearTime = 0.6f, PageTurnSeconds = 0.15f;
    const int NoChapter = -1;

    /// <summary>The level to select when the window opens; 0 for none.</summary>
    [Argument] int m_openwndchooseLevelId;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("bgtexture")] Node bgtexture;
    [Node("top")] Node top;
    [Node("lefttop/chapterview/content")] QorGridList m_chaptergrid;
    [Node("lefttop/chapterview/content/homeSp")] Node homeSp;
    [Node("infonode/contentview/content")] QorGridList m_chapterinfogrid;
    [Node("infonode/contentview/choosevisible")] Node choosevisible;
    [Node("toppanel/lefttop/moveunvisible")] Node rewardVisible;
    [Node("toppanel/rightbottom/moveunvisible")] Node difficultyVisible;
    [Node("toppanel/rightbottom/moveunvisible/difficulty/difficulty_{1..3}")] Node[] difficulties;

    ExploreChapterDifficultyUI[] m_difficultyChooseUIs = [];
    int m_currentChooseChapterId = NoChapter, m_currentChooseChapterIndex = NoChapter;
    byte m_curChooseChapterDifficulty = 1;
    /// <summary>
    /// Whether the list of chapters is still sliding in. During this time, the page next to the list does not change. Otherwise, the page would load
    /// the landscape of every chapter that slides past, which takes too long.
    /// </summary>
    bool isSlidingIn;

    explore_section_protoItem? requestedLevel;

    static ExploreManager Explore => ExploreManager.Instance;

    protected override void OnArguments() => requestedLevel = explore_section_proto.Instance.FindById(m_openwndchooseLevelId);

    protected override void init()
    {
        AddTitleBar(top, help: ExplainDefine.ExplainType.ExploreEnter).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_chaptergrid.OnPosChangePercent += onLeftTagDrag;
        m_chaptergrid.OnTweenEndCall += onContentTweenEnd;
        m_chaptergrid.InitWith<ExploreChapterCell>(OnCreateCell);
        m_chapterinfogrid.OnPosChangePercent += onContentDrag;
        m_chapterinfogrid.OnTweenEndCall += onContentTweenEnd;
        m_chapterinfogrid.InitWith<ExploreChapterInfoCell>(onCreateContentCallback);
        m_difficultyChooseUIs = [.. difficulties.Select(static node => node.Add<ExploreChapterDifficultyUI>())];
        foreach (var choice in m_difficultyChooseUIs)
        {
            choice.p_chooseFunc = OnChooseDifficultyGo;
            choice.p_getCurDifficulty = GetCurDifficulty;
            choice.p_getCurChaperId = GetCurChapterId;
        }
        m_curLevelChooseUI = choosePos.Add<ExploreChapterCurLevelChooseUI>();
        choosePos.Active = false;
        ShowControls(false);
    }

    protected override void initWithOutLoad()
    {
        foreach (var (i, choice) in m_difficultyChooseUIs.Index()) choice.SetData((byte)(i + 1));
    }

    protected override void registEvent()
    {
        homeSp.Add<QorDragScrollView>();
        homeSp.OnClick(() => CloseWnd(true));
        passreward.OnClick(OnClickReward);
        Subscribe(Event.EXPLORE_REINIT, initWnd);
        Subscribe(Event.EXPLORE_ADD_CHAPTER_QUEST, OnChapterOpened);
        Subscribe(Event.EXPLORE_CHAPTER_QUEST_UPDATE_PROGRESS, OnTaskChanged);
    }

    protected override void initWnd() => initLeftChapter();

    public override void CloseWnd(bool formclickcloseBtn)
    {
        base.CloseWnd(formclickcloseBtn);
        WorldManager.Instance.ReturnToTown();
    }

    void initLeftChapter()
    {
        int[] ids = [.. explore_chapter_proto.Instance._table.OrderBy(static row => row.index).Select(static row => row.Number)];
        (m_currentChooseChapterId, m_curChooseChapterDifficulty) = FindInitialChapter(ids);
        m_currentChooseChapterIndex = Array.IndexOf(ids, m_currentChooseChapterId);
        OnChapterOrDifficultyChange();
        ShowControls(false);
        isSlidingIn = true;
        object[] pages = [.. ids];
        m_chapterinfogrid.SetData(pages, m_currentChooseChapterIndex + 1, true, true);
        m_chaptergrid.SetData(pages, m_currentChooseChapterIndex + 1, true, true);
        m_chaptergrid.PlayPixEndToStartAction(AppearTime, OnFirstMoveEnd);
        // The move usually ends with its callback. If the player turns the mouse wheel during the move, the callback never comes, so the move also
        // ends after a delay.
        DelayCall(2 * AppearTime, OnFirstMoveEnd);
    }

    /// <summary>
    /// Returns the chapter of the requested level. Without a request, returns the player's current chapter, or else the first chapter with a badge.
    /// </summary>
    (int Chapter, byte Difficulty) FindInitialChapter(int[] ids)
    {
        if (requestedLevel is not null) return (requestedLevel.own_chapter, (byte)requestedLevel.difficulty);
        var (chapter, difficulty) = NextChapter(ids);
        return Explore.ChapterToShow(chapter, difficulty);
    }

    /// <summary>
    /// Returns the first chapter whose final reward at the lowest difficulty has not been claimed. If there is none, or if the player last played at
    /// a higher difficulty, returns the chapter that was played last.
    /// </summary>
    static (int Chapter, byte Difficulty) NextChapter(int[] ids)
    {
        var last = explore_section_proto.Instance.FindById(Explore.GetLastEnterSection());
        if (last is null or { difficulty: 1 } && ids.FirstOrDefault(static id => !Explore.GetChapterPassRewardIsHadGot(id, 1)) is not 0 and var open)
            return (open, 1);
        return last is null ? (ids[0], (byte)1) : (ids.Contains(last.own_chapter) ? last.own_chapter : ids[0], (byte)last.difficulty);
    }

    void OnFirstMoveEnd()
    {
        if (!isSlidingIn) return;
        isSlidingIn = false;
        onContentTweenEnd();
        if (m_openwndchooseLevelId > 0) DoChooseLevel(m_openwndchooseLevelId, null);
        m_openwndchooseLevelId = 0;
    }

    public int GetCurChapterId() => m_currentChooseChapterId;

    public bool GetIsChooseChapter(int chapterId) => chapterId == m_currentChooseChapterId;

    void OnCreateCell(ExploreChapterCell cell) => (cell.p_choosecallFunc, cell.p_getIsChooseFunc) = (OnChooseCell, GetIsChooseChapter);

    void OnChooseCell(int index)
    {
        if (!isSlidingIn) m_chaptergrid.TweentoPage(index + 1, PageTurnSeconds);
    }

    void onLeftTagDrag(float percent, int index, bool isself)
    {
        if (isSlidingIn) return;
        if (index != m_currentChooseChapterIndex && m_chaptergrid.getDatas().ElementAtOrDefault(index) is int chapter)
        {
            m_currentChooseChapterIndex = index;
            m_currentChooseChapterId = chapter;
            Explore.RememberChapter(chapter, m_curChooseChapterDifficulty);
            foreach (var cell in m_chaptergrid.GetAllCells().OfType<ExploreChapterCell>()) cell.UpdateChooseState();
            OnChapterOrDifficultyChange();
        }
        if (isself) m_chapterinfogrid.DragToPercent(percent);
    }

    void onContentDrag(float percent, int index, bool isself)
    {
        if (isSlidingIn) return;
        ShowControls(false);
        if (isself) m_chaptergrid.DragToPercent(percent);
    }

    void onContentTweenEnd()
    {
        if (isSlidingIn) return;
        ShowControls(true);
        DoChooseLevelWhenMoveEnd();
        _checkAotoChooseTask();
    }

    void ShowControls(bool isResting) => rewardVisible.Active = difficultyVisible.Active = choosevisible.Active = isResting;

    void OnChapterOrDifficultyChange()
    {
        initPassReward();
        foreach (var choice in m_difficultyChooseUIs) choice.OnChapterChanged();
        if (explore_difficulty_proto.Instance.FindById(m_curChooseChapterDifficulty) is { } row)
            bgtexture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getCodeLoadMat("explore/" + row.bg_icon), null);
    }

    void OnChapterOpened(int chapter)
    {
        (m_chaptergrid.GetCellById(chapter) as ExploreChapterCell)?.UpdateLockState();
        if (chapter != m_currentChooseChapterId) return;
        foreach (var choice in m_difficultyChooseUIs) choice.OnChapterChanged();
        _checkAotoChooseTask();
    }

    void OnTaskChanged(int chapter)
    {
        if (chapter == m_currentChooseChapterId)
        {
            _checkAotoChooseTask();
            DoChooseLevelWhenMoveEnd();
        }
        PageOf(chapter)?.OnQuestUpdateProgress();
    }

    public byte GetCurDifficulty() => m_curChooseChapterDifficulty;

    /// <summary>Selects a difficulty, even a locked one.</summary>
    void OnChooseDifficultyGo(byte difficulty)
    {
        if (m_currentChooseChapterId == NoChapter || difficulty == m_curChooseChapterDifficulty) return;
        m_curChooseChapterDifficulty = difficulty;
        Explore.RememberChapter(m_currentChooseChapterId, difficulty);
        OnChapterOrDifficultyChange();
        SetUnChooseLevel();
        foreach (var page in m_chapterinfogrid.GetAllCells().OfType<ExploreChapterInfoCell>()) page.OnDifficultyChange(m_currentChooseChapterId);
    }
}
