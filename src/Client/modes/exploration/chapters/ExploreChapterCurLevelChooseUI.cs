namespace Client;

/// <summary>The marker above the selected level.</summary>
[Template("Explore/ExploreChapterWnd", "infonode/contentview/choosevisible/LevelChoosePosNode")]
public sealed partial class ExploreChapterCurLevelChooseUI : BaseComponent
{
    const float ChooseTime = 0.3f;

    [Node("LevelChooseNode")] Node LevelChooseNode;

    QorPlayAnimtion m_anim = null!;
    int m_levelId;
    Action? m_endCall;

    /// <param name="endCall">Called when the marker has reached the level, or immediately if it is already there.</param>
    public void SetData(int levelId, Action? endCall)
    {
        m_endCall = endCall;
        if (m_levelId == levelId)
        {
            _playActionEnd();
            return;
        }
        m_levelId = levelId;
        m_anim.PlayAndReset("LevelChosseNode", () => m_anim.PlayAndReset("LevelChosseNode_xunhuanquan"));
        // Uses the timer of GameStart, because the node's own timers stop while it is hidden.
        GameStart.Instance!.DelayCall(ChooseTime, () =>
        {
            if (!IsDestroyed) _playActionEnd();
        });
    }

    protected override void onCreated() => m_anim = LevelChooseNode.GetOrAdd<QorPlayAnimtion>();

    void _playActionEnd() => CallOnce(ref m_endCall);
}
