using System.Numerics;

namespace Client;

/// <summary>
/// A spider's web of values: axes around a centre, the first to the right and the others against the clock, each filled
/// by a part from 0 to 1. New values grow out of the old ones.
/// </summary>
public sealed class RadarMap : UIWidget
{
    const float FrameStep = 0.0666f;
    const float LineWidth = 3;
    const int PlainLength = 100;

    [Authored] public Color m_maincolor = new(255, 0, 0, 102);
    [Authored] public Color m_linecolor = new(255, 0, 0, 102);
    [Authored] public float scale = 1;
    /// <summary>How long a change takes; 1 is 15 frames.</summary>
    [Authored] public float m_playdurationtime = 1;

    Vector2[] vertices = [];
    float[] m_currentpercents = [], m_newpercents = [];
    Vector2[] outline = [];
    float m_movetime;
    bool m_isplaying;

    /// <param name="totalnum">The axes and the centre.</param>
    /// <param name="maxLengths">By vertex; that of the centre is not read.</param>
    /// <param name="angleOffsets">Radians by vertex, from the third on.</param>
    /// <param name="topwidget">What the chart lies in front of, if not its own node's.</param>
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

    /// <summary>A part of each axis, in their order.</summary>
    public void SetDatas(IReadOnlyList<float> percents)
    {
        var count = percents.Count + 1;
        if (vertices.Length == 0) init(count, Enumerable.Repeat(PlainLength, count).ToArray(), new float[count]);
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
        // A growing share of what is left: fast at first, slow towards the end.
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
