namespace Client;

/// <summary>
/// A radar chart. The first axis points to the right and the others follow counterclockwise. Each axis has a value from 0 to 1, and changes are
/// animated.
/// </summary>
public sealed class RadarMap : UIWidget
{
    const float FrameStep = 0.0666f;
    const float LineWidth = 3;
    const int DefaultLength = 100;

    [Authored] public Color m_maincolor = new(255, 0, 0, 102);
    [Authored] public Color m_linecolor = new(255, 0, 0, 102);
    [Authored] public float scale = 1;
    /// <summary>The duration of an animation, in units of 15 frames.</summary>
    [Authored] public float m_playdurationtime = 1;

    Vector2[] vertices = [];
    float[] m_currentpercents = [], m_newpercents = [];
    Vector2[] outline = [];
    float m_movetime;
    bool m_isplaying;

    /// <param name="totalnum">The number of axes plus 1, for the centre.</param>
    /// <param name="maxLengths">The length of each axis. The first element is for the centre and is ignored.</param>
    /// <param name="angleOffsets">An additional rotation for each axis, in radians. The first two elements, for the centre and the first axis, are ignored.</param>
    /// <param name="topwidget">The chart is drawn in front of this widget. If it is null, the chart keeps its own depth.</param>
    public void init(int totalnum, IReadOnlyList<int> maxLengths, IReadOnlyList<float> angleOffsets, UIWidget? topwidget = null,
        bool isRect = false, int RQAdd = 1)
    {
        if (topwidget is not null) Depth = topwidget.Depth + RQAdd;
        var step = 360 / (totalnum - 1) * Angles.ToRadians;
        vertices = [.. Enumerable.Range(1, totalnum - 1).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(step * (i - 1) + (i > 1 ? angleOffsets[i] : 0));
            return new Vector2(cos, sin) * maxLengths[i];
        })];
        outline = new Vector2[totalnum];
        Repaint();
    }

    /// <summary>Sets the value of each axis, from 0 to 1.</summary>
    public void SetDatas(IReadOnlyList<float> percents)
    {
        var count = percents.Count + 1;
        if (vertices.Length == 0) init(count, Enumerable.Repeat(DefaultLength, count).ToArray(), new float[count]);
        m_newpercents = [.. percents];
        m_isplaying = m_currentpercents.Length == m_newpercents.Length;
        m_movetime = 0;
        if (!m_isplaying) m_currentpercents = [.. percents];
        Repaint();
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += FrameStep;
        m_isplaying = m_movetime <= m_playdurationtime;
        // Moves the displayed values towards the new ones. Each frame covers a larger part of the remaining distance than the one before.
        var share = m_isplaying ? m_movetime / m_playdurationtime : 1;
        for (var i = 0; i < m_currentpercents.Length; i++) m_currentpercents[i] = float.Lerp(m_currentpercents[i], m_newpercents[i], share);
        Repaint();
    }

    protected override void Build(QuadList quads, IUiArt art)
    {
        var count = Math.Min(vertices.Length, m_currentpercents.Length);
        if (count == 0) return;
        for (var i = 0; i < count; i++) outline[i] = vertices[i] * m_currentpercents[i] * scale;
        outline[count] = outline[0];
        for (var i = 0; i < count; i++) UiLine.Fill(quads, art, m_maincolor, Vector2.Zero, outline[i + 1], outline[i]);
        UiLine.Draw(quads, art, m_linecolor, outline.AsSpan(0, count + 1), LineWidth);
    }
}
