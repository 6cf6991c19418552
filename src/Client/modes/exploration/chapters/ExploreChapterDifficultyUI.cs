using static Shared.ExploreDefine;

namespace Client;

[Template("Explore/DifficultyCell")]
public sealed partial class ExploreChapterDifficultyUI : BaseComponent
{
    const string LockedSprite = "zhihui", ChosenSprite = "xuanzhong1";

    public Action<byte>? p_chooseFunc;
    public Func<byte>? p_getCurDifficulty;
    public Func<int>? p_getCurChaperId;

    [Node("chooseBtn")] UISprite chooseSp;
    [Node("chooseBtn/btnLb")] Node btnLb;
    [Node("chooseBtn/btnLb")] UILabel nameLb;
    [Node("chooseBtn/locknode")] Node locknode;
    [Node("chooseBtn/locknode/lockLb")] UILabel lockLb;
    [Node("chooseBtn/tipsp")] Node tipsp;

    byte m_difficulty;
    explore_difficulty_protoItem? m_protodata;

    public void SetData(byte difficulty)
    {
        m_difficulty = difficulty;
        m_protodata = explore_difficulty_proto.Instance.FindById(difficulty);
        nameLb.Text = Text(m_protodata?.name);
    }

    public void OnChapterChanged() => RefreshOnChange(InitState);

    public void InitState()
    {
        var chapter = p_getCurChaperId?.Invoke() ?? 0;
        var state = (EXPLORE_CHAPTER_LOCK_STATU)ExploreManager.Instance.GetChapterUnLockStatu(chapter, m_difficulty);
        locknode.Active = state is EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_TASK or EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_LEVEL;
        btnLb.Active = !locknode.Active;
        if (locknode.Active) lockLb.Text = $"{nameLb.Text}\n{LockReason(state, chapter)}";
        UpdateIsChoosed();
        tipsp.Active = !IsChosen && ExploreManager.Instance.HasBadge(chapter, m_difficulty);
    }

    string LockReason(EXPLORE_CHAPTER_LOCK_STATU state, int chapter) => state == EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_TASK ? Text("EXPLORE_DIFFICULTY_LOCK_STR")
        : Text("EXPLORE_DIFFICULTY_LEVEL_LOCK_STR", explore_chapter_proto.Instance.FindById(chapter)?.open_level[m_difficulty - 1]);

    public void UpdateIsChoosed() => chooseSp.SpriteName = locknode.Active ? LockedSprite : IsChosen ? ChosenSprite : m_protodata?.icon ?? "";

    bool IsChosen => p_getCurDifficulty?.Invoke() == m_difficulty;

    protected override void onCreated() => chooseSp.Node.OnClick(OnClick);

    /// <summary>Selects the difficulty, even if it is locked. If it is locked and already selected, shows what locks it.</summary>
    void OnClick()
    {
        if (IsChosen && ExploreManager.Instance.LockReason(p_getCurChaperId?.Invoke() ?? 0, m_difficulty) is { Length: > 0 } reason)
            FlyWordManager.Instance.showSystemTips(reason);
        else p_chooseFunc?.Invoke(m_difficulty);
    }
}
