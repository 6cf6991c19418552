namespace Client;

/// <summary>The marker over the chosen level.</summary>
[Template("Explore/ExploreChapterWnd", "infonode/contentview/choosevisible/LevelChoosePosNode")]
public sealed partial class ExploreChapterCurLevelChooseUI : BaseComponent
{
    const float ChooseTime = 0.3f;

    [Node("LevelChooseNode")] Node LevelChooseNode;

    QorPlayAnimtion m_anim = null!;
    int m_levelId;
    Action? m_endCall;

    /// <param name="endCall">Comes when the marker has settled; at once when it stands over this level already.</param>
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
        // On the entry component: the marker may be hidden before the time is up.
        GameStart.Instance!.DelayCall(ChooseTime, () =>
        {
            if (!IsDestroyed) _playActionEnd();
        });
    }

    protected override void onCreated()
    {
        base.onCreated();
        m_anim = LevelChooseNode.GetOrAdd<QorPlayAnimtion>();
    }

    void _playActionEnd()
    {
        var end = m_endCall;
        m_endCall = null;
        end?.Invoke();
    }
}
