namespace Client;

// What his figure plays. The rules only say so and never wait for it.
public sealed partial class BattleBaseController
{
    static readonly string[] ACTION_CHANGE_IMMEDIATE = [ActionNameDefine.ACTION_DISPLAY_IDLE, ActionNameDefine.ACTION_IDLE, ActionNameDefine.ACTION_MOVE];

    readonly List<int> m_actionchange = [];
    string m_curAction = "";

    public void setAction(string action)
    {
        if (isDead && action != ActionNameDefine.ACTION_DEAD) return;
        m_curAction = action;
    }

    public string getCurSetAction() => m_curAction;
    public bool isAction(string action) => m_curAction == action;

    public void setActionIdle()
    {
        if (!isAction(ActionNameDefine.ACTION_IDLE)) setAction(ActionNameDefine.ACTION_IDLE);
    }

    /// <summary>A state has him move in another way.</summary>
    public void AddChangeAction(int actionindex)
    {
        m_actionchange.Add(actionindex);
        OnCurActionChange();
    }

    public void RemoveChangeAction(int actionindex)
    {
        if (m_actionchange.Count == 0) return;
        var last = m_actionchange[^1];
        m_actionchange.Remove(actionindex);
        if (m_actionchange.Count == 0 || m_actionchange[^1] != last) OnCurActionChange();
    }

    void OnCurActionChange()
    {
        foreach (var action in ACTION_CHANGE_IMMEDIATE)
        {
            if (!m_curAction.StartsWith(action, StringComparison.Ordinal)) continue;
            setAction(action);
            return;
        }
    }
}
