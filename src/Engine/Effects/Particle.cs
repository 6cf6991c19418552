namespace Engine;

/// <summary>A particle at one moment, in the local space of its effect.</summary>
ref struct Particle
{
    public readonly float BirthTime;
    public readonly float Age;
    /// <summary>The elapsed part of the lifetime, from 0 to 1.</summary>
    public readonly float LifeFraction;
    public readonly Vector3 Position;
    public readonly Vector3 Velocity;
    public float Size;
    public readonly float Tint;
    /// <summary>Three random numbers that vary the particle's size and rotation. Each is at least 0 and less than 1.</summary>
    public readonly Vector3 RandomValues;
    public Vector3 Origin;

    public Particle(EffectLayer layer, int index, Dice dice, float effectAge, ParticleSystem system)
    {
        BirthTime = dice.Within(layer.Window);
        Age = effectAge - BirthTime;
        var life = dice.Within(layer.Life);
        LifeFraction = life > 0 ? Age / life : 1;
        if (!IsAlive) return;

        var way = layer.Ahead ? Vector3.UnitZ : Direction(layer.Up, ref dice);
        var speed = dice.Within(layer.Speed) * system.StartSpeed;
        var start = Start(layer, way, index, ref dice);
        start.Y += layer.Y * (system.HeightScale - 1);
        start *= system.StartSize;
        Tint = dice.Within(layer.Tint);
        RandomValues = new Vector3(dice.Next(), dice.Next(), dice.Next());

        // Calculates the position directly from the particle's age, including drag and gravity.
        var fall = new Vector3(0, layer.Gravity * system.Gravity, 0);
        var slowed = layer.Drag > 0 ? (1 - MathF.Exp(-layer.Drag * Age)) / layer.Drag : Age;
        Position = start + way * speed * slowed + fall * (Age * Age / 2);
        if (layer.Orbit != 0) Position = Vector3.Transform(Position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, layer.Orbit * Age * MathF.Tau));
        Velocity = way * speed * (layer.Drag > 0 ? MathF.Exp(-layer.Drag * Age) : 1) + fall * Age;
        // Chunks keep their size for most of their life and then shrink fast.
        var shrink = layer.Layer == LayerKind.Chunks ? LifeFraction * LifeFraction * LifeFraction : LifeFraction;
        Size = float.Lerp(layer.Size.X, layer.Size.Y, shrink) * system.StartSize;
        if (layer.Grow > 0) Size *= Ease.Out.At(MathF.Min(Age / layer.Grow, 1));
    }

    public readonly bool IsAlive => Age >= 0 && LifeFraction < 1;

    /// <summary>
    /// Returns a random direction. If up is given, particles fly upwards, or downwards if it is negative. The further the value is from 0, the
    /// steeper they fly.
    /// </summary>
    static Vector3 Direction(float? up, ref Dice dice)
    {
        var turn = dice.Next() * MathF.Tau;
        var random = dice.Next();
        if (up is { } bias && MathF.Abs(bias) > 5) return new Vector3(0, MathF.Sign(bias), 0);
        var y = up ?? random * 2 - 1;
        var flat = up is null ? MathF.Sqrt(1 - y * y) : 0.5f + 1.4f * random;
        return Vector3.Normalize(new Vector3(MathF.Cos(turn) * flat, y, MathF.Sin(turn) * flat));
    }

    static Vector3 Start(EffectLayer layer, Vector3 way, int index, ref Dice dice)
    {
        var start = new Vector3(0, layer.Y, 0) + way * layer.From;
        // Distributes particles evenly around the ring, so that it has no gaps.
        var turn = (index + (layer.Still ? 0 : 1) * dice.Next()) / layer.Count * MathF.Tau;
        if (layer.Ring > 0) start += new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn)) * layer.Ring;
        return start + layer.Box * new Vector3(dice.Next() - 0.5f, dice.Next() - 0.5f, dice.Next() - 0.5f);
    }
}
