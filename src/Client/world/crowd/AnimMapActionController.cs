namespace Client;

/// <summary>
/// Plays animations that are stored in a texture, with one pose per row. An action repeats until another one starts. Its callback runs once, after
/// the first pass. If this callback starts another action, that action's own callback is never called.
/// </summary>
public abstract class AnimMapActionController : WoxComponent
{
    const string Idle = "idle";

    readonly Dictionary<string, ActionRange> m_actiondatas = [];
    CharacterAnimData? data;
    string m_curactionname = Idle;
    float m_curactiontime;
    Action? m_actionFinCall;
    int m_totalmapheight;

    public virtual void Init()
    {
        data = Node.GetAll<CharacterAnimData>(includeInactive: true).FirstOrDefault();
        m_totalmapheight = data?.p_totalheight ?? 0;
        foreach (var action in data?.p_animdatas ?? []) m_actiondatas.Add(action.p_actionname, new(action.p_startIndex, action.p_endindex));
    }

    public void SetAction(string actionname, Action? onActionFin)
    {
        if (m_actiondatas.ContainsKey(actionname))
        {
            m_curactionname = actionname;
            m_curactiontime = 0;
            m_actionFinCall = onActionFin;
        }
    }

    public bool IsAction(string actionname) => m_curactionname == actionname;

    /// <summary>Returns the position of the current row in the animation texture, from 0 (the first row) to 1 (the end).</summary>
    public float GetCurActionFrame() => (m_curactiontime + m_actiondatas[m_curactionname].p_startindex) / m_totalmapheight;

    protected override void OnUpdate()
    {
        if (!m_actiondatas.TryGetValue(m_curactionname, out var range)) return;
        m_curactiontime += World.Clock.Delta * CharacterAnimData.RowsPerSecond;
        if (m_curactiontime + range.p_startindex > range.p_endindex)
        {
            m_curactiontime = 0;
            m_actionFinCall?.Invoke();
            m_actionFinCall = null;
        }
        data!.Show(GetCurActionFrame());
    }

    readonly record struct ActionRange(int p_startindex, int p_endindex);
}

public sealed class AnimMapSampleCreatureActionController : AnimMapActionController;

public sealed class AnimMapCreatureActionController : AnimMapActionController;
