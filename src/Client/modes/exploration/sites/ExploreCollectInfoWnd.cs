namespace Client;

/// <summary>The window of a chest. One click opens the chest, and the reward popup shows its contents.</summary>
public sealed partial class ExploreCollectInfoWnd : BaseWnd
{
    [Node] Node bgcollider;
    [Node] Node infonode;
    [Node("infonode/effectnode")] UIEffect m_effect;
    [Node("infonode/effectnode/boxnode")] Node m_boxnode;
    [Node("infonode/tipLb")] UILabel m_tipLb;

    QorPlayAnimtion m_anim = null!;
    bool m_canchoose, m_canclose;

    /// <summary>Whether the animation of the opening chest is playing. After this animation, the window closes automatically.</summary>
    public bool IsOpening { get; private set; }

    protected override void init()
    {
        m_anim = Node.GetOrAdd<QorPlayAnimtion>();
        m_canclose = false;
        infonode.Active = false;
        m_hadbackfunc = true;
    }

    protected override void registEvent()
    {
        m_boxnode.OnClick(OnClickBox);
        bgcollider.OnClick(OnClickBgCollider);
        Subscribe(Event.EXPLORE_COLLECT_RECV_SUC, OnRecvCollectSuc);
    }

    protected override void initWnd()
    {
        (m_canchoose, infonode.Active) = (false, true);
        _playAnim("ExploreCollectInfoWnd", () => m_canchoose = true);
    }

    void _playAnim(string state, Action endCall) => m_anim.Play(state, endCall);

    void OnClickBox()
    {
        if (m_canchoose) ExploreManager.Instance.send_explore_collect_recv_c2s();
    }

    void OnRecvCollectSuc(explore_collect_recv_success_s2c msg)
    {
        m_canchoose = m_tipLb.Node.Active = false;
        IsOpening = true;
        m_effect.play();
        SoundManager.Instance.playUIEffectSound("ui_baoxiang.mp3");
        _playAnim("ExploreCollectInfoWnd_dianji", () =>
        {
            m_boxnode.Active = false;
            m_canclose = true;
            // Usually, the reward popup opens now. When the player closes it, the window for choosing one of the found items appears. Without
            // rewards, there is no popup, so that window must be opened here.
            if (msg.rewards.Length == 0) ExploreManager.Instance.ShowNewStuff();
            else ItemManager.Instance.ShowRewards(msg.rewards, (int)RewardGetDefine.RewardGetType.FROM_EXPLORE_COLLECT);
            Hide();
        });
    }

    void OnClickBgCollider()
    {
        if (m_canclose) Hide();
    }

    /// <summary>
    /// Leaves the level when the player presses the back key. Otherwise, the player could not leave this window if the server refused to open the
    /// chest.
    /// </summary>
    protected override void onClickBackFunc() => ExploreManager.Instance.QuitExplore();

    public override void CloseAllWnd()
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        ExploreManager.Instance.QuitExplore();
        SoundManager.Instance.playSceneSound();
    }
}
