/*
 * FlyitemSp only moves the glow and queues the icon; update launches the queued icons, at most one
 * per frame. The icon template is loaded when icons wait and released when one lands with the
 * queue empty. The glow's template is loaded by start and stays loaded until Release.
 */
namespace Client;

/// <summary>Lets the icons of won items fly across the screen one after the other, for example into the bag.</summary>
public sealed class FlyItemTips : BaseFlyer
{
    const float Interval = 0.1f;
    const float FlightTime = 1;

    readonly List<Node> m_resObjects = [];
    readonly Queue<ItemFlyVo> m_residList = [];
    readonly ReleasableTemplate m_resTemplate = new("FlyResTips");
    readonly ReleasableTemplate m_effectTemplate = new("UIEffectContainer");
    Node? m_effectGo;
    /// <summary>
    /// Starts at the full interval so that the very first icon does not wait.
    /// </summary>
    float m_lastFlyResTime = Interval;

    static Node? Layer => UIManager.Instance.msgLayer;

    public void FlyitemSp(ItemFlyVo flyvo)
    {
        AddFlyEffect(flyvo.p_startPos);
        m_residList.Enqueue(flyvo);
    }

    public void FlyitemSp(List<ItemFlyVo> list) => list.ForEach(FlyitemSp);

    /// <summary>Shows a glow where the latest icon starts. There is only one glow at a time.</summary>
    void AddFlyEffect(Vector3 startPos)
    {
        if (!m_effectTemplate.IsReady) return;
        if (!m_effectGo.Exists()) m_effectGo = m_effectTemplate.Create(Layer);
        // A zero vector is used directly as the local position; other positions are converted from
        // world coordinates.
        m_effectGo.LocalPosition = startPos == Vector3.Zero ? startPos : FlyWordManager.ToMessageLayer(startPos);
    }

    void RemoveFlyEffect()
    {
        m_effectGo?.Destroy();
        m_effectGo = null;
    }

    public override void update(int time, int interval)
    {
        if (m_residList.Count == 0) return;
        // Runs in every frame while icons wait, because OnLanded may have released the template
        // since the last batch.
        m_resTemplate.Load();
        if (m_resTemplate.IsReady) doFlyObjectSp();
    }

    void doFlyObjectSp()
    {
        m_lastFlyResTime += World.Current.Clock.Delta;
        if (m_lastFlyResTime < Interval) return;
        // The excess is dropped: with frames of 0.04 seconds, an icon starts on every third frame,
        // 0.12 seconds apart.
        m_lastFlyResTime = 0;
        Launch(m_residList.Dequeue());
    }

    void Launch(ItemFlyVo flight)
    {
        var node = m_resTemplate.Create(Layer);
        m_resObjects.Add(node);
        var icon = node.Child("itemSp").Get<UISprite>()!;
        icon.Node.Active = true;
        icon.SpriteName = ItemUtil.getIconPath(flight.p_itemid);
        var (from, to) = (FlyWordManager.ToMessageLayer(flight.p_startPos), FlyWordManager.ToMessageLayer(flight.p_endPos));
        UIUtils.addpositionTween(node, 0, 0, TweenMethod.EaseOut, FlightTime, from, to, true).SetFinished(() => OnLanded(node, flight));
    }

    void OnLanded(Node node, ItemFlyVo flight)
    {
        m_resObjects.Remove(node);
        node.Destroy();
        // Runs before the queue is checked, so icons that the callback queues keep the template
        // and the glow.
        flight.p_callBack?.Invoke(flight.p_itemid);
        // Looks at waiting icons, not at those still in flight, so the glow disappears with the
        // first landing after the queue is empty.
        if (m_residList.Count > 0) return;
        m_resTemplate.Release();
        RemoveFlyEffect();
    }

    /// <summary>Removes all flying icons when a window opens, since they would cover it.</summary>
    public void StopFlyObjectEffect()
    {
        // Also empties the queue; the callbacks of icons that have not started never run.
        destoryAll();
        m_resTemplate.Release();
    }

    /// <summary>Returns a position beyond the upper right corner of the screen.</summary>
    [ForScripts] public Vector3 GetItemNormalEndPos()
    {
        // Measured from the centre: a screen of 1000 by 600 gives (600, 400). It is returned in
        // world coordinates because Launch converts end positions back to the message layer.
        var corner = new Vector3(UIScreen.Instance.getScreenW() / 2 + 100, UIScreen.Instance.getScreenH() / 2 + 100, 0);
        return Layer?.ToWorld(corner) ?? corner;
    }

    public override void start() => m_effectTemplate.Load();

    public override void destoryAll()
    {
        foreach (var node in m_resObjects) node.Destroy();
        m_resObjects.Clear();
        m_residList.Clear();
        RemoveFlyEffect();
    }

    public override void Release()
    {
        m_resTemplate.Release();
        m_effectTemplate.Release();
    }
}
