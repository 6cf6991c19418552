namespace Engine;

static class SpritePainter
{
    /// <summary>A sprite begins to fade after this fraction of its lifetime.</summary>
    const float FadeStart = 0.7f;

    public static void Draw(EffectBatch batch, ParticleSystem system, EffectLayer layer, in Particle particle)
    {
        ref readonly var matrix = ref system.Node.Matrix;
        var center = Vector3.Transform(particle.Position, matrix) + particle.Origin;
        var half = particle.Size / 2 * ScaleOf(matrix);
        var (right, up) = (batch.Right, batch.Up);
        if (layer.Along) AlignWithFlight(Vector3.TransformNormal(particle.Velocity, matrix), batch.ViewDirectionTo(center), ref right, ref up);
        else if (layer.Spin != 0) Rotate((particle.RandomValues.Z + layer.Spin * particle.Age) * MathF.Tau, ref right, ref up);

        var fade = layer.Still ? 1 : Math.Min((1 - particle.LifeFraction) / (1 - FadeStart), 1);
        var color = system.ColorAt(particle.Tint);
        color *= color.W * layer.Alpha * fade;
        color.W *= layer.Cover;
        var uv = EffectSprites.Uv(EffectSprites.Find(layer.Sprite));
        var below = layer.Along ? half : LowerHalfHeight(layer, center.Y - matrix.M42, up.Y, half);
        center += up * ((half - below) / 2);
        AddQuad(batch.Sparks, center, right * half, up * ((half + below) / 2), uv, Color.From(color));
    }

    /// <summary>
    /// Returns the height of a sprite's lower half. Near the ground, this half is made shorter, so that the ground does not cut it off.
    /// </summary>
    static float LowerHalfHeight(EffectLayer layer, float height, float slope, float half) =>
        layer.Y > 0 && slope > 0.1f && height > 0 ? MathF.Min(half, height / slope) : half;

    /// <summary>
    /// Turns a sprite so that its vertical axis points in the direction of flight, and its horizontal axis is perpendicular to the view.
    /// </summary>
    static void AlignWithFlight(Vector3 flight, Vector3 view, ref Vector3 right, ref Vector3 up)
    {
        var across = Vector3.Cross(flight, view);
        if (across.LengthSquared() < 1e-8f) return;
        right = Vector3.Normalize(across);
        up = Vector3.Normalize(flight);
    }

    static void Rotate(float angle, ref Vector3 right, ref Vector3 up)
    {
        var (sin, cos) = MathF.SinCos(angle);
        (right, up) = (right * cos + up * sin, up * cos - right * sin);
    }

    static void AddQuad(TriangleList<SparkVertex> list, Vector3 center, Vector3 right, Vector3 up, Vector4 uv, Color color)
    {
        var at = list.Reserve(4, 6);
        list.Vertices[at] = new SparkVertex { Position = center - right + up, Uv = new(uv.X, uv.Y), Color = color };
        list.Vertices[at + 1] = new SparkVertex { Position = center + right + up, Uv = new(uv.Z, uv.Y), Color = color };
        list.Vertices[at + 2] = new SparkVertex { Position = center + right - up, Uv = new(uv.Z, uv.W), Color = color };
        list.Vertices[at + 3] = new SparkVertex { Position = center - right - up, Uv = new(uv.X, uv.W), Color = color };
        list.AddTriangle(at, at + 1, at + 2);
        list.AddTriangle(at, at + 2, at + 3);
    }

    public static float ScaleOf(in Matrix4x4 matrix) => new Vector3(matrix.M21, matrix.M22, matrix.M23).Length();
}
