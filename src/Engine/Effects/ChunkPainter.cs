namespace Engine;

/// <summary>Draws the solid pieces of an effect. They shrink at the end of their life and never fade.</summary>
static class ChunkPainter
{
    const float TurnsPerSecond = 1.5f;
    /// <summary>The maximum extra size of a piece, as a fraction of its normal size. The actual extra size is random.</summary>
    const float SizeVariation = 0.5f;

    /// <summary>
    /// The mesh of each <see cref="ChunkShape"/>, in the same order. Puffs and shards have a radius of 1, and spikes have a height of 1.
    /// </summary>
    static readonly Facets[] shapes =
    [
        new BallPart { Size = new Vector3(2), Seg = 7, Rows = 5 }.On(null),
        new LathePart { Profile = [new(0, -1), new(0.5f, -0.1f), new(0, 1)], Seg = 4, Squash = 0.45f, Crease = 30 }.On(null),
        new LathePart { Profile = [new(0.26f, -0.2f), new(0.17f, 0.45f), new(0, 1)], Seg = 5, Crease = 30 }.On(null),
    ];

    public static void Draw(EffectBatch batch, ParticleSystem system, EffectLayer layer, in Particle particle)
    {
        if (particle.Size <= 0) return;
        ref readonly var matrix = ref system.Node.Matrix;
        var turn = Turn(layer.Shape, particle);
        var center = Vector3.Transform(particle.Position, matrix) + particle.Origin;
        var size = particle.Size * (1 + particle.RandomValues.Y * SizeVariation) * SpritePainter.ScaleOf(matrix);
        var color = Color.From(system.ColorAt(particle.Tint)) with { A = 255 };
        var glow = (byte)(Math.Clamp(layer.Glow, 0, 1) * 255);

        var shape = shapes[(int)layer.Shape];
        var list = batch.Solid;
        var first = list.Reserve(shape.Corners.Length, shape.Indices.Length);
        for (var i = 0; i < shape.Corners.Length; i++)
        {
            ref readonly var corner = ref shape.Corners[i];
            list.Vertices[first + i] = new Vertex
            {
                Position = center + Vector3.Transform(corner.Position, turn) * size,
                Normal = Vector3.Transform(corner.Normal, turn),
                Color = color,
                Glow = glow,
                Weight = 255,
            };
        }
        foreach (var index in shape.Indices) list.Indices[list.IndexCount++] = first + index;
    }

    /// <summary>Returns the rotation of a piece. Spikes lean outwards, shards tumble, and puffs keep their random rotation.</summary>
    static Quaternion Turn(ChunkShape shape, in Particle particle)
    {
        var randomValues = particle.RandomValues;
        if (shape == ChunkShape.Spike)
        {
            var outward = new Vector3(particle.Position.Z, 0, -particle.Position.X);
            var lean = (0.1f + 0.25f * randomValues.X) * MathF.Min(outward.Length(), 1);
            return outward.LengthSquared() < 1e-6f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(outward), lean);
        }
        var spin = shape == ChunkShape.Shard ? particle.Age * TurnsPerSecond * MathF.Tau : 0;
        return Quaternion.CreateFromYawPitchRoll(randomValues.X * MathF.Tau, randomValues.Y * MathF.Tau + spin, randomValues.Z * MathF.Tau);
    }
}
