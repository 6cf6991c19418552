using System.Numerics;

namespace Client;

/// <summary>The way of something thrown, as a thin line.</summary>
public sealed class Row3dMash : UIWidget
{
    const int Steps = 30;
    const float LineWidth = 3;

    [Authored] public Color m_linecolor = Color.White;

    Vector2[] line = [];

    public bool getIsReady() => line.Length > 0;

    /// <param name="angle">Degrees above the straight way, at the start.</param>
    /// <param name="totaltime">Seconds of flight; none draws nothing.</param>
    public void SetDatas(Vector3 start, Vector3 target, float angle, float totaltime)
    {
        line = totaltime > 0 ? [.. Points(start, target, angle, totaltime).Select(point => point.AsVector2())] : [];
        Repaint();
    }

    /// <summary>Equal times of the flight, the start included and the target not.</summary>
    internal static IEnumerable<Vector3> Points(Vector3 start, Vector3 target, float angle, float totaltime)
    {
        var forward = Vector3.Distance(start, target) / totaltime;
        var up = MathF.Tan(angle * Angles.ToRadians) * forward;
        // The height is back at 0 when the target is reached.
        var fall = up / (totaltime / 2);
        var turn = Angles.Look(target - start, Vector3.UnitY);
        for (var i = 0; i < Steps; i++)
        {
            var t = totaltime * i / Steps;
            yield return start + Vector3.Transform(new Vector3(0, up * t - fall * t * t / 2, forward * t), turn);
        }
    }

    protected override void Build(QuadList quads, IUiArt art) => UiLine.Draw(quads, art, m_linecolor, line, LineWidth);
}
