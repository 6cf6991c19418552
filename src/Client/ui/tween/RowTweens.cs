namespace Client;

/// <summary>Slides several cells in at a constant speed, each a little later than the previous one.</summary>
public sealed class PanelCellAppearTween : StepTween
{
    readonly List<(Node Cell, float Home)> m_cells = [];
    float m_distance, m_durationtime, m_intertime;
    int m_direction;

    public void PlayForwad(IReadOnlyList<Node> cells, float distance, float time, float intertime, int direction)
    {
        if (cells.Count == 0) return;
        // Ends a running animation first, so that the cells are at their final positions when these are saved.
        if (m_isplaying) StopAction();
        m_distance = distance;
        m_durationtime = time;
        m_intertime = intertime;
        m_direction = direction;
        m_cells.Clear();
        foreach (var cell in cells)
        {
            var home = On(direction, cell.LocalPosition);
            m_cells.Add((cell, home));
            Move(cell, home - distance);
        }
        Begin();
    }

    public void StopAction()
    {
        m_isplaying = false;
        foreach (var (cell, home) in m_cells) Move(cell, home);
    }

    protected override void Advance()
    {
        if (m_movetime > m_durationtime + m_intertime * (m_cells.Count - 1))
        {
            StopAction();
            return;
        }
        for (var i = 0; i < m_cells.Count; i++)
        {
            var (cell, home) = m_cells[i];
            var elapsed = m_movetime - m_intertime * i;
            if (elapsed >= 0) Move(cell, EaseFuntion.Linear(elapsed, home - m_distance, m_distance, m_durationtime));
        }
    }

    void Move(Node cell, float value)
    {
        if (cell.Exists()) cell.LocalPosition = With(m_direction, cell.LocalPosition, value);
    }
}

/// <summary>Lets a list unfold. All rows start at the position of the first one, move to their own positions and fade in.</summary>
public sealed class ListTween : StepTween
{
    public enum Dir { HORIZONTAL = 0, VERTICAL = 1 }

    readonly List<(UIWidget Widget, Vector3 Home)> m_rows = [];
    float m_duration = 0.3f, m_gapTime = 0.05f;
    Dir m_dir;

    public void Play(IReadOnlyList<UIWidget> transList, Dir dir, float duration = 0.3f, float gapTime = 0.05f)
    {
        // Ends a running animation first, so that the rows are at their final positions when these are saved.
        if (m_isplaying) End();
        m_dir = dir;
        m_duration = duration;
        m_gapTime = gapTime;
        m_rows.Clear();
        m_rows.AddRange(transList.Select(widget => (widget, widget.Node.LocalPosition)));
        foreach (var (widget, home) in m_rows) Show(widget, home, 0);
        Begin();
    }

    protected override void Advance()
    {
        if (m_movetime >= m_duration)
        {
            End();
            return;
        }
        for (var i = 0; i < m_rows.Count; i++)
        {
            var begin = m_gapTime * i;
            if (m_movetime >= begin) Show(m_rows[i].Widget, m_rows[i].Home, EaseFuntion.BackEaseOut(m_movetime - begin, 0, 1, m_duration - begin));
        }
    }

    void End()
    {
        m_isplaying = false;
        foreach (var (widget, home) in m_rows) Show(widget, home, 1);
    }

    void Show(UIWidget widget, Vector3 home, float progress)
    {
        if (!widget.Exists()) return;
        var direction = (int)m_dir;
        var first = On(direction, m_rows[0].Home);
        widget.Alpha = progress;
        widget.Node.LocalPosition = With(direction, home, float.Lerp(first, On(direction, home), progress));
    }
}

/// <summary>
/// A movement of a <see cref="CellSinAppearTween"/>. The node's coordinate is the distance multiplied by the sine of an angle, which changes from the
/// first to the last angle.
/// </summary>
/// <param name="startfrompos">The first angle, in radians.</param> <param name="entodpos">The last angle, in radians.</param>
public sealed class CellSinAppearTweenData(float distance, float durationtime, float delaytime, float startfrompos, float entodpos, int direction)
{
    public float p_distance = distance;
    public float p_durationtime = durationtime;
    public float p_delaytime = delaytime;
    public float p_startfrompos = startfrompos;
    public float p_entodpos = entodpos;
    public int p_direction = direction;

    public float getStartPos() => OffsetAt(p_startfrompos);
    public float getEndPos() => OffsetAt(p_entodpos);
    [ForScripts] public float getAppearEndTime() => p_delaytime + p_durationtime;

    internal float OffsetAt(float angle) => MathF.Sin(angle) * p_distance;
}

/// <summary>Moves its node several times in a row, each time along a part of a sine curve.</summary>
public sealed class CellSinAppearTween : StepTween
{
    IReadOnlyList<CellSinAppearTweenData> m_appeardata = [];
    int m_apperaindex;
    Action? m_endcall;

    public void PlayForwad(IReadOnlyList<CellSinAppearTweenData> data, Action? endcall)
    {
        m_appeardata = data;
        m_apperaindex = 0;
        m_endcall = endcall;
        if (data.Count > 0) MoveTo(data[0].p_direction, data[0].getStartPos());
        Begin();
    }

    public void StopAction(bool isfinish)
    {
        m_isplaying = false;
        CallOnce(ref m_endcall);
    }

    protected override void Advance()
    {
        if (m_apperaindex >= m_appeardata.Count)
        {
            StopAction(true);
            return;
        }
        var arc = m_appeardata[m_apperaindex];
        var elapsed = m_movetime - arc.p_delaytime;
        if (elapsed > arc.p_durationtime)
        {
            MoveTo(arc.p_direction, arc.getEndPos());
            m_movetime = 0;
            m_apperaindex++;
        }
        else if (elapsed > 0)
        {
            MoveTo(arc.p_direction, arc.OffsetAt(EaseFuntion.Linear(elapsed, arc.p_startfrompos, arc.p_entodpos - arc.p_startfrompos, arc.p_durationtime)));
        }
    }
}
