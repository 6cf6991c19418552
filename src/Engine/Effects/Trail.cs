namespace Engine;

/// <summary>A ribbon of light behind a moving node. It always faces the camera.</summary>
public sealed class Trail : EffectView
{
    const int MaxPoints = 64, CurveSteps = 7;

    readonly (Vector3 Place, double Time)[] points = new (Vector3, double)[MaxPoints];
    int count;

    /// <summary>The time until a point of the ribbon disappears, in seconds.</summary>
    [Authored] public float Life { get; set; } = 0.3f;
    [Authored] public float StartWidth { get; set; } = 0.2f;
    [Authored] public float EndWidth { get; set; }
    [Authored] public float MinDistance { get; set; } = 0.05f;
    [Authored] public Color Color { get; set; } = Color.White;
    /// <summary>How the ribbon is blended: 0 only adds light, 1 covers the background.</summary>
    [Authored] public float Cover { get; set; }

    /// <summary>
    /// The centre around which the node swings, or null. If it is set, the ribbon curves around this centre between two frames, instead of running
    /// straight.
    /// </summary>
    public Node? Pivot { get; set; }

    public void Clear() => count = 0;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Clear();
    }

    /// <summary>Runs late, after everything else has moved the node.</summary>
    protected internal override void OnLateUpdate()
    {
        var now = World.Clock.Time;
        while (count > 0 && now - points[count - 1].Time > Life) count--;
        if (count > 0 && Pivot.Exists() && Vector3.Distance(points[0].Place, Node.Position) >= MinDistance)
        {
            AddCurve(points[0], Pivot.Position, now);
            return;
        }
        // Adds a point once the node is far enough from the previous one. Until then, the newest point follows the node.
        if (count < 2 || Vector3.Distance(points[1].Place, Node.Position) >= MinDistance)
            InsertPoint();
        points[0] = (Node.Position, now);
    }

    void AddCurve((Vector3 Place, double Time) last, Vector3 middle, double now)
    {
        var (from, to) = (last.Place - middle, Node.Position - middle);
        for (var i = 1; i <= CurveSteps; i++)
        {
            var share = (float)i / CurveSteps;
            var way = Vector3.Lerp(Vector3.Normalize(from), Vector3.Normalize(to), share);
            InsertPoint();
            points[0] = (middle + Vector3.Normalize(way) * float.Lerp(from.Length(), to.Length(), share), double.Lerp(last.Time, now, share));
        }
    }

    void InsertPoint()
    {
        count = Math.Min(count + 1, MaxPoints);
        Array.Copy(points, 0, points, 1, count - 1);
    }

    public override void Draw(EffectBatch batch)
    {
        var now = World.Clock.Time - World.Clock.Lag;
        // Skips points that are newer than the displayed time. In interpolated frames, this time is slightly in the past.
        var head = 0;
        while (head < count - 2 && points[head + 1].Time > now) head++;
        if (count < 2 || PlaceOf(head) == points[count - 1].Place) return;
        var list = batch.Sparks;
        var at = list.Reserve((count - head) * 2, (count - head - 1) * 6);
        var across = Vector3.Zero;
        for (var i = head; i < count; i++)
        {
            var position = PlaceOf(i);
            var way = PlaceOf(Math.Max(i - 1, head)) - PlaceOf(Math.Min(i + 1, count - 1));
            var side = Vector3.Cross(way, batch.ViewDirectionTo(position));
            if (side.LengthSquared() > 1e-10f) across = Vector3.Normalize(side);
            var age = Math.Clamp((float)(now - points[i].Time) / Life, 0, 1);
            // Also fades the ribbon along its length. Fading by age is not enough here, since all points of a short swing have nearly the same age.
            if (Pivot is not null) age = MathF.Max(age, (float)i / (count - 1));
            var half = across * (float.Lerp(StartWidth, EndWidth, age) / 2);
            var strength = Color.A / 255f * (1 - age);
            var color = Engine.Color.From((Color.ToVector() * strength) with { W = strength * Cover });
            var corner = at + 2 * (i - head);
            list.Vertices[corner] = new SparkVertex { Position = position + half, Uv = EffectSprites.Plain, Color = color };
            list.Vertices[corner + 1] = new SparkVertex { Position = position - half, Uv = EffectSprites.Plain, Color = color };
            if (i == head) continue;
            list.AddTriangle(corner - 2, corner - 1, corner);
            list.AddTriangle(corner - 1, corner + 1, corner);
        }

        Vector3 PlaceOf(int i) => i == head && World.Clock.Lag > 0 ? Node.Position : points[i].Place;
    }
}
