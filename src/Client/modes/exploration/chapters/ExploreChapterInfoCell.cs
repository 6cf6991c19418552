namespace Client;

/// <summary>A chapter's page: its landscape and levels. The levels of each difficulty are on a strip of their own, which slides into view.</summary>
public sealed partial class ExploreChapterInfoCell : NewQorBaseCell<int>
{
    const int CHAPTER_INFO_DIFFICULTY_WIDTH = 1060;
    const float CHANGE_DIFFICULTY_ACTION_TIME = 0.3f;
    const string LandPrefix = "land_";

    /// <summary>The tints of the landscape for the three difficulties: day, night, and the purple Gloom.</summary>
    static readonly Color[] landTints = [Color.White, new(0x9C, 0xA8, 0xE0), new(0xD0, 0x90, 0xC0)];

    public Func<Node, ExploreLevelCell> p_createLevelCell = null!;
    public Action<ExploreLevelCell> p_recycleLevelCell = null!;
    public Func<byte> p_getCurDifficulty = null!;
    public Action? p_ChangeDifficultyActionEnd;

    [Node("landtex")] UITexture landtex;
    [Node("explorenode/chapterinfo/chapternameLb")] UILabel chapternameLb;
    [Node("explorenode/chapterinfo/opensnode")] Node opensnode;
    [Node("explorenode/chapterinfo/opensnode/opensLb")] UILabel opensLb;
    [Node("explorenode/chapterinfo/opensnode/howLb")] UILabel howLb;
    [Node("explorenode/pos")] Node pos;

    readonly List<ExploreLevelCell> m_levelCells = [], m_willrecyclelevelCells = [];
    explore_chapter_protoItem m_currentchapterproto = null!;

    int m_chapterId => m_data;

    protected override void initCell()
    {
        m_currentchapterproto = explore_chapter_proto.Instance.FindById(m_chapterId)!;
        ShowLand();
        InitChapterName();
        InitLevelCells();
        RefreshOnChange(OnQuestUpdateProgress);
    }

    protected override void onEnabled() => World.Ui.View.Changed += WidenLand;

    protected override void onDisabled()
    {
        World.Ui.View.Changed -= WidenLand;
        base.onDisabled();
    }

    void WidenLand()
    {
        if (m_chapterId != 0 && World.Ui.View.Width > landtex.Width) ShowLand();
    }

    void ShowLand()
    {
        var land = m_currentchapterproto.bgicon;
        landtex.Width = Math.Max(landtex.Width, (int)MathF.Ceiling(World.Ui.View.Width));
        NamedPicture.Show(landtex, "codeLoad/" + (land.StartsWith(LandPrefix, StringComparison.Ordinal) ? land[LandPrefix.Length..] : land));
    }

    public ExploreLevelCell? GetLevelCell(int levelId) => m_levelCells.Find(cell => levelId.Equals(cell.GetDataId()));

    /// <summary>Shows the levels of another difficulty. The page in view slides to them, and all other pages switch immediately.</summary>
    public void OnDifficultyChange(int curchapterId)
    {
        InitChapterName();
        if (m_chapterId != curchapterId)
        {
            InitLevelCells();
            return;
        }
        m_willrecyclelevelCells.AddRange(m_levelCells);
        m_levelCells.Clear();
        initLevelCells();
        var tween = pos.GetOrAdd<QorTweenPostion>();
        tween.from = pos.LocalPosition;
        tween.to = GetCurLevelPos();
        tween.duration = CHANGE_DIFFICULTY_ACTION_TIME;
        tween.delay = 0;
        tween.SetOnFinished(OnChangeDifficultyActionEnd);
        tween.ResetToBeginning();
        tween.PlayForward();
    }

    public void OnQuestUpdateProgress()
    {
        foreach (var cell in m_levelCells.Where(static cell => !cell.GetIsShowOpenState() && ExploreManager.Instance.GetLevelIsOpen((int)cell.GetData())))
            cell.ShowNewOpenEffect();
        ShowUnlockHint();
    }

    void OnChangeDifficultyActionEnd()
    {
        m_willrecyclelevelCells.ForEach(p_recycleLevelCell);
        m_willrecyclelevelCells.Clear();
        p_ChangeDifficultyActionEnd?.Invoke();
    }

    void InitChapterName()
    {
        var difficulty = p_getCurDifficulty();
        var name = Text(explore_difficulty_proto.Instance.FindById(difficulty)?.name);
        chapternameLb.Text = Text(m_currentchapterproto.title_key) + Text("COMMON_KUOHAN_STR", name);
        landtex.Color = landTints.ElementAtOrDefault(difficulty - 1);
        ShowUnlockHint();
    }

    void ShowUnlockHint()
    {
        opensLb.Text = ExploreManager.Instance.NextUnlockText(m_chapterId, p_getCurDifficulty());
        howLb.Text = ExploreManager.Instance.LevelUpHint();
        opensnode.Active = opensLb.Text.Length > 0;
    }

    void InitLevelCells()
    {
        pos.Get<QorTweenPostion>()?.Destroy();
        pos.LocalPosition = GetCurLevelPos();
        m_willrecyclelevelCells.AddRange(m_levelCells);
        m_willrecyclelevelCells.ForEach(p_recycleLevelCell);
        m_willrecyclelevelCells.Clear();
        m_levelCells.Clear();
        initLevelCells();
    }

    void initLevelCells()
    {
        foreach (var level in explore_section_proto.Instance._table.Where(row => row.own_chapter == m_chapterId && row.difficulty == p_getCurDifficulty()))
        {
            var id = level.Number;
            var cell = p_createLevelCell(pos);
            (cell.p_getLevelPos, cell.BendOf) = (GetLevelCellPos, GetBend);
            cell.SetData(id);
            cell.Node.LocalPosition = GetLevelCellPos(id);
            m_levelCells.Add(cell);
        }
    }

    Vector3 GetCurLevelPos() => new((1 - p_getCurDifficulty()) * CHAPTER_INFO_DIFFICULTY_WIDTH, 0, 0);

    Vector3 GetLevelCellPos(int levelId) => PositionOf(levelId, "pos")!.Value;

    Vector3? GetBend(int levelId) => PositionOf(levelId, "bend");

    Vector3? PositionOf(int levelId, string kind)
    {
        var level = explore_section_proto.Instance.FindById(levelId)!;
        return Node.Find($"PosType_{m_currentchapterproto.pos_type[level.difficulty - 1]}/{kind}_{level.index}")?.LocalPosition
            + new Vector3((level.difficulty - 1) * CHAPTER_INFO_DIFFICULTY_WIDTH, 0, 0);
    }
}
