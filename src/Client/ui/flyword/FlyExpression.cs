/*
 * Shows an expression at once if the template is loaded; otherwise the request waits in a list
 * until loading ends. Each request gets its own cell, and update advances the cells and ends those
 * whose time is over. When no cell is left, the template is released, so the next request loads it
 * again.
 */
namespace Client;

/// <summary>An expression, such as a smile, that appears at a position in the world for some seconds.</summary>
public sealed class ExpressionFlyVo(int expressId, Vector3 startPos, float durationTime, Action<int>? callback)
{
    public int p_expressId { get; } = expressId;
    public Vector3 p_startPos { get; } = startPos;
    /// <summary>
    /// The elapsed seconds, advanced by the cell. Nothing resets them, so each display needs a new
    /// object.
    /// </summary>
    public float p_goingtime { get; set; }
    public float p_durationTime { get; } = durationTime;
    /// <summary>Called with the expression's ID when the expression disappears.</summary>
    public Action<int>? p_callBack { get; } = callback;
}

/// <summary>
/// Shows expressions, such as a smile, in the world. Only scripts use it. They must call its update method in every frame, since
/// <see cref="FlyWordManager"/> does not do so.
/// </summary>
public sealed class FlyExpression : BaseFlyer
{
    readonly List<FlyExpressionCell> m_expressioncells = [];
    readonly List<ExpressionFlyVo> m_expressiondataList = [];
    readonly ReleasableTemplate m_expressTemplate = new("FlyExpression");

    public bool getIsResReady() => m_expressTemplate.IsReady;

    [ForScripts] public void DoFlyExpression(ExpressionFlyVo flyvo)
    {
        if (getIsResReady())
        {
            doFlyOneObject(flyvo);
            return;
        }
        m_expressiondataList.Add(flyvo);
        m_expressTemplate.Load(doFlyObjects);
    }

    void doFlyObjects()
    {
        m_expressiondataList.ForEach(doFlyOneObject);
        // Several requests may each have passed this method to Load. Emptying the list keeps a
        // repeated call from showing them twice.
        m_expressiondataList.Clear();
    }

    void doFlyOneObject(ExpressionFlyVo flydata)
    {
        var cell = m_expressTemplate.Create(UIManager.Instance.msgLayer).Add<FlyExpressionCell>();
        cell.setExpressionData(flydata);
        m_expressioncells.Add(cell);
    }

    public override void update(int time, int interval)
    {
        foreach (var cell in m_expressioncells) cell.updateCell();
        var finished = m_expressioncells.FindAll(static cell => cell.getIsFinish());
        // Finished cells leave the list before their callbacks run, because a callback may request
        // another expression, which adds to this list.
        m_expressioncells.RemoveAll(finished.Contains);
        foreach (var cell in finished) cell.End();
        // Checked after the callbacks, so an expression started by one of them keeps the template.
        // While the template is still loading, it is not released, since requests are waiting for
        // it.
        if (m_expressioncells.Count == 0 && getIsResReady()) Release();
    }

    /// <summary>
    /// Drops visible and waiting expressions without running their callbacks.
    /// </summary>
    public override void destoryAll()
    {
        foreach (var cell in m_expressioncells) cell.Node.Destroy();
        m_expressioncells.Clear();
        m_expressiondataList.Clear();
        Release();
    }

    public override void Release() => m_expressTemplate.Release();
}

[Template("UI/FlyExpression")]
public sealed partial class FlyExpressionCell : WoxComponent
{
    [Node("expressSp")] UISprite m_expressionSp;
    ExpressionFlyVo m_data = null!;

    public void setExpressionData(ExpressionFlyVo data)
    {
        m_data = data;
        initUI();
    }

    void initUI()
    {
        m_expressionSp.SpriteName = $"expression_{m_data.p_expressId}";
        Node.LocalPosition = FlyWordManager.ToMessageLayer(m_data.p_startPos);
    }

    public void updateCell() => m_data.p_goingtime += World.Clock.Delta;

    /// <summary>
    /// The comparison is strict: with a duration of 2, the cell is still shown at exactly 2
    /// seconds.
    /// </summary>
    public bool getIsFinish() => m_data.p_goingtime > m_data.p_durationTime;

    internal void End()
    {
        Node.Destroy();
        m_data.p_callBack?.Invoke(m_data.p_expressId);
    }
}
