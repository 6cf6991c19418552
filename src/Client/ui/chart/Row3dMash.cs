namespace Client;

/// <summary>Draws the path of a thrown object as a thin line.</summary>
public sealed class Row3dMash : UIWidget
{
    const int Steps = 30;
    const float LineWidth = 3;

    [Authored] public Color m_linecolor = Color.White;

    Vector2[] line = [];

    public bool getIsReady() => line.Length > 0;

    /// <param name="angle">The launch angle in degrees above the direct line to the target.</param>
    /// <param name="totaltime">The flight time in seconds. Nothing is drawn if it is 0.</param>
    public void SetDatas(Vector3 start, Vector3 target, float angle, float totaltime)
    {
        line = totaltime > 0 ? [.. Points(start, target, angle, totaltime).Select(point => point.AsVector2())] : [];
        Repaint();
    }

    /// <summary>Returns points on the path at equal time steps, including the start but not the target.</summary>
    internal static IEnumerable<Vector3> Points(Vector3 start, Vector3 target, float angle, float totaltime)
    {
        var forward = Vector3.Distance(start, target) / totaltime;
        var up = MathF.Tan(angle * Angles.ToRadians) * forward;
        // Chooses the gravity so that the object has fallen back to its initial height exactly when it reaches the target.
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
