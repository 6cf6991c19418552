namespace Client;

/// <summary>Shows changed attributes as floating texts, one after the other. Each text pops in, rises and fades.</summary>
public sealed class FlyAttrWord : BaseFlyer
{
    const float Interval = 0.5f;
    /// <summary>
    /// The additional time, in seconds, for which the text stays if a hero's strength has changed. Gives the player time to read it.
    /// </summary>
    const float FightValuePause = 0.12f;
    const int Gap = 4;
    /// <summary>
    /// The maximum number of changes of the same attribute that can wait to be shown. Above this number, the oldest change is dropped. This keeps the
    /// queue short when a player trains quickly.
    /// </summary>
    const int MaxQueuedChanges = 2;
    /// <summary>The height by which a text rises, in pixels.</summary>
    const int RiseHeight = 125;
    /// <summary>The height of the title bar, which texts must not reach, in pixels.</summary>
    const int TitleBarHeight = 110;

    readonly ReleasableTemplate m_attrTemplate = new("FlyAttrsTips");
    readonly List<Node> m_attrsObjects = [];
    readonly List<FlyAttr> m_attrsList = [];
    float m_lastAttrFlyTime;

    public void showAttrTips(int key, long value, int x, int y, FlyAttr.ATTR_TYPE typet)
    {
        var line = new FlyAttr(key, value, x, y, typet);
        if (value == 0 || LoadingManager.Instance.isInSceneLoading()) return;
        if (value < 0 && line.IsFightValue && typet == FlyAttr.ATTR_TYPE.ATTR_KEY) return;
        var waiting = m_attrsList.FindAll(other => other.key == key && other.type == typet);
        if (waiting.Count == MaxQueuedChanges) m_attrsList.Remove(waiting[0]);
        m_attrsList.Add(line);
        if (m_attrsObjects.Count == 0) m_lastAttrFlyTime = Interval;
    }

    public override void update(int time, int interval)
    {
        if (m_attrsList.Count == 0 || !m_attrTemplate.IsReady) return;
        m_lastAttrFlyTime += World.Current.Clock.Delta;
        if (m_lastAttrFlyTime < Interval) return;
        m_lastAttrFlyTime = 0;
        var line = m_attrsList[0];
        m_attrsList.RemoveAt(0);
        if (!line.IsFightValue) Show(line, FillAttribute);
        else if (line.value > 0)
        {
            m_lastAttrFlyTime = -FightValuePause;
            Show(line, FillFightValue);
        }
    }

    void Show(FlyAttr line, Action<Node, FlyAttr> fill)
    {
        var node = m_attrTemplate.Create(UIManager.Instance.msgLayer, new Vector3(line.x, Math.Min(line.y, World.Current.Ui.View.Height / 2 - TitleBarHeight - RiseHeight), 0));
        m_attrsObjects.Add(node);
        fill(node, line);
        UIUtils.addScaleTween(node, 0, 0.1f, 0, 0.5f, 1.4f, TweenMethod.Linear, false);
        UIUtils.addScaleTween(node, 1, 0.1f, 0.1f, 1.4f, 1, TweenMethod.Linear, false);
        node.LocalScale = new Vector3(0.5f);
        UIUtils.addpositionTween(node, 0, 0.1f, TweenMethod.EaseOut, 5.6f, 400, 0, TweenStyle.Once, false);
        UIUtils.addAlphaTween(node, 0, 1, 0.5f, 1, 0, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(() => destoryAttrObj(node));
    }

    static void FillFightValue(Node node, FlyAttr line)
    {
        node.Child("attrnode").Active = false;
        var label = node.Child("BmpLabel").Get<UILabel>()!;
        label.Node.Active = true;
        label.Text = Text("Common_Fight_Value_Str") + line.value;
    }

    static void FillAttribute(Node node, FlyAttr line)
    {
        var (name, change) = (node.Child("attrnode/attrstrLb").Get<UILabel>()!, node.Child("attrnode/attrLb").Get<UILabel>()!);
        line.makeWord(name, change);
        var left = (-name.Width - change.Width - Gap) / 2;
        name.Node.LocalPosition = name.Node.LocalPosition with { X = left };
        change.Node.LocalPosition = change.Node.LocalPosition with { X = left + name.Width + Gap };
        if (line.value < 0) name.Color = change.Color = ColorDefine.UnFinishConditionColor;
    }

    public void destoryAttrObj(Node node)
    {
        m_attrsObjects.Remove(node);
        node.Destroy();
    }

    public override void start() => m_attrTemplate.Load();

    public override void destoryAll()
    {
        foreach (var node in m_attrsObjects) node.Destroy();
        m_attrsObjects.Clear();
        m_attrsList.Clear();
    }

    public override void Release() => m_attrTemplate.Release();
}
