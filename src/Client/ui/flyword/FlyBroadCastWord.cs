namespace Client;

/// <summary>
/// Shows announcements in a strip near the top of the screen. Each text moves from right to left, and the next one follows. During battles and while
/// a loading screen is visible, no announcements are shown.
/// </summary>
public sealed class FlyBroadCastWord : BaseFlyer
{
    public const int MAX_SAVE_NUMS = 500;
    const int TopMargin = 160;

    readonly ReleasableTemplate m_castTemplate = new("BroadCastTips");
    readonly Queue<string> m_castFlyList = [];
    FlyBroadCastLabel? m_broadcast;

    static bool IsHeldBack => BattleManager.Instance.IsInbattleScene || LoadingManager.Instance.isInSceneLoading();

    public void showBroadCastTips(string? tipsTxt)
    {
        if (string.IsNullOrEmpty(tipsTxt) || m_castFlyList.Count >= MAX_SAVE_NUMS) return;
        m_castFlyList.Enqueue(tipsTxt);
        addOnChangeSceneFin();
    }

    public bool getIsBroadCastIng() => m_broadcast is not null;

    public void flyBroadCastTips()
    {
        if (IsHeldBack || m_castFlyList.Count == 0 || !m_castTemplate.IsReady) return;
        m_broadcast ??= m_castTemplate.Create(UIManager.Instance.msgLayer, new Vector3(0, UIScreen.Instance.getScreenH() / 2 - TopMargin, 0)).Add<FlyBroadCastLabel>();
        m_broadcast.setString(m_castFlyList.Dequeue());
    }

    /// <summary>Shows the next announcement, or removes the strip if there is none.</summary>
    public void onBroadCastEnd()
    {
        if (IsHeldBack || m_castFlyList.Count == 0) destoryAll();
        else flyBroadCastTips();
    }

    public override void start() => m_castTemplate.Load(addOnChangeSceneFin);

    public override void addOnChangeSceneFin()
    {
        if (!getIsBroadCastIng()) flyBroadCastTips();
    }

    /// <summary>Removes the strip, but keeps the announcements that have not been shown yet.</summary>
    public override void destoryAll()
    {
        m_broadcast?.Node.Destroy();
        m_broadcast = null;
    }

    public override void Release() => m_castTemplate.Release();
}

/// <summary>The strip for announcements. Scrolls a text from right to left, always at the same speed.</summary>
[Template("UI/BroadCastTips")]
public sealed partial class FlyBroadCastLabel : WoxComponent
{
    const int Margin = 6;
    const float UnitsPerSecond = 100;

    [Node("contentview/content")] UIWidget m_contentwd;
    [Node("contentview/content/broadcastLb")] UILabel m_broadcastLb;

    public void setString(string textinfo)
    {
        m_broadcastLb.Text = HtmlUtils.getUIEventTextWithoutEvent(textinfo);
        var distance = m_contentwd.Width + m_broadcastLb.Width;
        var from = m_broadcastLb.Node.LocalPosition with { X = m_contentwd.Width + Margin };
        UIUtils.addpositionTween(m_broadcastLb.Node, 0, 0, TweenMethod.Linear, distance / UnitsPerSecond, from, from - new Vector3(distance, 0, 0), false)
            .SetFinished(static () => FlyWordManager.Instance.p_broadcastword.onBroadCastEnd());
    }
}
