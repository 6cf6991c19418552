using System.Collections;

namespace Client;

/// <summary>Lets icons fly to the counters of resources, and shows amounts and texts that rise and fade.</summary>
public sealed class FlyUITips : BaseFlyer
{
    /// <summary>The time in seconds between two flying icons, and between two steps of an amount that counts up.</summary>
    const float Interval = 0.05f;

    readonly ReleasableTemplate m_tipsTemplate = new("UIFlyWordTips");
    /// <summary>The nodes that are flying, with the action to run when a node arrives.</summary>
    readonly Dictionary<Node, Action?> m_tipsObjects = [];

    /// <summary>
    /// The number of times that all flying icons have been cancelled. Coroutines and delayed calls store this number when they start, and stop if it
    /// has changed.
    /// </summary>
    public int CancelCount { get; private set; }

    /// <summary>Returns the time in seconds until the first flying icon reaches its counter.</summary>
    public float getFlyTimes() => 1.05f;

    public void showFlyIcon(Node pos, int resType, Action? action, int times) => showFlyIcon(pos.Position, resType, action, times);

    public void showFlyIcon(Vector3 pos, int resType, Action? action, int times)
    {
        if (times < 2) flyIconHandler(pos, resType, action, false);
        // Runs the coroutine on GameStart, because the window that started the icons may close.
        else GameStart.Instance.StartCoroutine(flyIconHandler(pos, resType, action, times));
    }

    IEnumerator flyIconHandler(Vector3 pos, int resType, Action? action, int times)
    {
        for (var before = CancelCount; times >= 1 && before == CancelCount; times--)
        {
            flyIconHandler(pos, resType, action, true);
            action = null;
            yield return new Wait(Interval);
        }
    }

    void flyIconHandler(Vector3 pos, int resType, Action? action, bool randomPos)
    {
        if (Create(UIManager.Instance.msgLayer) is not { } node)
        {
            action?.Invoke();
            return;
        }
        var icon = Icon(node, ItemUtil.getRespath(resType));
        node.Child("Label").Active = false;
        var scatter = randomPos ? new Vector3(GameUtils.getRandomInArea(-80, 80), GameUtils.getRandomInArea(-20, 70), 0) : Vector3.Zero;
        var from = FlyWordManager.ToMessageLayer(pos) - icon.Node.LocalPosition + scatter;
        var target = FlyWordManager.Instance.getResTopRes(resType);
        var drop = UIUtils.addpositionTween(node, 0, 0, TweenMethod.EaseOut, 0.5f, from, from + new Vector3(0, -50, 0), false);
        drop.SetFinished(() => UIUtils.addpositionTween(node, 0, 0, TweenMethod.EaseIn, 0.6f, node.LocalPosition, target, false));
        Fade(node, 1.1f, 0.2f, action);
    }

    /// <summary>Shows an amount near the counter of a resource. The text floats upwards and fades out.</summary>
    /// <param name="pos">The position on the message layer.</param>
    public void flyResTips(int resValue, Vector3 pos, int resType, Action? action, int scaleTimes)
    {
        if (Create(UIManager.Instance.msgLayer) is not { } node)
        {
            action?.Invoke();
            return;
        }
        ShowIcon(node, resType);
        node.LocalPosition = pos;
        var label = node.Child("Label").Get<UILabel>()!;
        FlyWordManager.Pulse(node);
        var delay = scaleTimes * Interval + 0.2f;
        if (scaleTimes == 1) label.Text = $"+{resValue}";
        else GameStart.Instance.StartCoroutine(numChange(label, resValue, scaleTimes));
        UIUtils.addpositionTween(node, 0, delay, TweenMethod.Linear, 0.5f, 50, 0, TweenStyle.Once, false);
        Fade(node, delay, 0.7f, action);
    }

    static IEnumerator numChange(UILabel label, int totalNum, int times)
    {
        var step = Math.Max(1, totalNum / Math.Max(1, times));
        for (long value = step; value <= totalNum; value += step)
        {
            if (value >= totalNum - step + 1) value = totalNum;
            if (label.Exists()) label.Text = $"+{value}";
            yield return new Wait(Interval);
        }
    }

    public void showFlyUITips(string tipsTxt, Node pos, int resType, Action? action, float offsetY, Node? parent)
    {
        parent ??= UIManager.Instance.msgLayer;
        showFlyUITips(tipsTxt, parent?.ToLocal(pos.Position) ?? pos.Position, resType, action, offsetY, parent);
    }

    /// <summary>Shows a rising text. The position is relative to the parent. If the parent is null, it is relative to the message layer.</summary>
    public void showFlyUITips(string tipsTxt, Vector3 pos, int resType, Action? action, float offsetY, Node? parent)
    {
        if (Create(parent ?? UIManager.Instance.msgLayer) is not { } node)
        {
            action?.Invoke();
            return;
        }
        node.Child("Label").Get<UILabel>()!.Text = tipsTxt;
        ShowIcon(node, resType);
        node.LocalPosition = pos;
        UIUtils.addpositionTween(node, 0, 0, TweenMethod.Linear, 1.3f, offsetY, 0, TweenStyle.Once, false);
        UIUtils.addScaleTween(node, 0, 0.2f, 0, 1, 1.5f, TweenMethod.EaseOut, false);
        UIUtils.addScaleTween(node, 1, 0.2f, 0.08f, 1.5f, 1, TweenMethod.EaseOut, false);
        node.LocalScale = Vector3.One;
        Fade(node, 0.7f, 0.5f, action);
    }

    public override void start() => m_tipsTemplate.Load();

    /// <summary>Removes all flying icons when a window opens, since they would cover it. Runs their actions, as if the icons had arrived.</summary>
    public void Stop()
    {
        CancelCount++;
        var arrived = m_tipsObjects.Values.ToArray();
        destoryAll();
        foreach (var action in arrived) action?.Invoke();
    }

    public override void destoryAll()
    {
        foreach (var node in m_tipsObjects.Keys) node.Destroy();
        m_tipsObjects.Clear();
    }

    public override void Release() => m_tipsTemplate.Release();

    /// <summary>
    /// Creates the node for a flying icon or text. Returns null if the template is not loaded yet. In this case, the caller must skip the animation
    /// and immediately run the action that would follow the animation.
    /// </summary>
    Node? Create(Node? parent)
    {
        if (!m_tipsTemplate.IsReady) return null;
        var node = m_tipsTemplate.Create(parent);
        m_tipsObjects[node] = null;
        return node;
    }

    static void ShowIcon(Node node, int resType)
    {
        if (resType == -1) node.Child("Icon").Active = false;
        else Icon(node, ItemUtil.getIconPath(resType));
    }

    static UISprite Icon(Node node, string sprite)
    {
        var icon = node.Child("Icon").Get<UISprite>()!;
        icon.SpriteName = sprite;
        return icon;
    }

    void Fade(Node node, float delay, float time, Action? action)
    {
        m_tipsObjects[node] = action;
        UIUtils.addAlphaTween(node, 0, delay, time, 1, 0, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(() =>
        {
            m_tipsObjects.Remove(node);
            node.Destroy();
            action?.Invoke();
        });
    }
}
