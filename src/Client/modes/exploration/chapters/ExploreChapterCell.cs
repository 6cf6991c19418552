namespace Client;

public sealed partial class ExploreChapterCell : NewQorBaseCell<int>
{
    public const int EXPLORE_CHAPTER_WIDTH = 300, EXPLORE_CHAPTER_HEIGHT = 146;

    const float ChosenSize = 1.05f;

    public Action<int>? p_choosecallFunc;
    public Func<int, bool>? p_getIsChooseFunc;

    [Node("node")] Node node;
    [Node("node/iconsp")] UISprite iconsp;
    [Node("node/selectsp")] Node selectsp;
    [Node("node/nameSp")] Node nameSp;
    [Node("node/chapterLb")] UILabel chapterLb;
    [Node("node/locksp")] Node locksp;
    [Node("node/opensLb")] UILabel opensLb;
    [Node("node/tipsp")] Node tipsp;
    [Node("choosetagsp")] Node choosetagsp;

    int m_chapterId => m_data;

    protected override void initCell()
    {
        if (explore_chapter_proto.Instance.FindById(m_chapterId) is not { } row) return;
        chapterLb.Text = Text("EXPLORE_CHAPTER_INDEX_STR", row.index);
        iconsp.SpriteName = row.bgicon;
        RefreshOnChange(UpdateLockState);
        UpdateChooseState();
    }

    public override void OnCellClick() => p_choosecallFunc?.Invoke(index);

    /// <summary>Shows whether the chapter is locked, and why. Locked chapters can still be selected.</summary>
    public void UpdateLockState()
    {
        locksp.Active = ExploreManager.Instance.GetChapterUnLockStatu(m_chapterId, 1) != (int)ExploreDefine.EXPLORE_CHAPTER_LOCK_STATU.OPEN;
        var level = ExploreManager.Instance.UnlockLevel(m_chapterId, 1);
        opensLb.Text = level > 0 ? Text("EXPLORE_DIFFICULTY_LEVEL_LOCK_STR", level) : ExploreManager.Instance.LockReason(m_chapterId, 1);
        UpdateBadge();
    }

    public void UpdateChooseState()
    {
        var isChosen = p_getIsChooseFunc?.Invoke(m_chapterId) == true;
        selectsp.Active = choosetagsp.Active = isChosen;
        nameSp.Active = !isChosen;
        node.LocalScale = new Vector3(isChosen ? ChosenSize : 1);
        chapterLb.Color = isChosen ? ColorDefine.NEW_BLACK : ColorDefine.NORMALWHITE;
        UpdateBadge();
    }

    /// <summary>
    /// Shows the chapter's badge. The selected chapter has none, because the buttons for its difficulties show badges of their own.
    /// </summary>
    void UpdateBadge() => tipsp.Active = p_getIsChooseFunc?.Invoke(m_chapterId) != true && ExploreManager.Instance.HasBadge(m_chapterId);

    protected override void registEvent()
    {
        iconsp.Node.Add<QorDragScrollView>();
        iconsp.Node.OnClick(OnCellClick);
    }
}
