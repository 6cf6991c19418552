namespace Client;

/// <summary>Rain in front of a camera. Only visible to the camera on its own node.</summary>
public sealed class MapRain : EffectView
{
    const int Max = 700;
    const float LoopSeconds = 100;
    /// <summary>The distances of the nearest and the farthest drops from the camera, in tiles.</summary>
    const float Near = 2, Far = 14;
    /// <summary>The distance that each drop falls, in tiles.</summary>
    const float Height = 12;
    const float FallSpeed = 34;

    static readonly Vector3 light = new(0.62f, 0.72f, 0.86f);

    public float Fade = 0.5f;
    /// <summary>The density of the rain, from 0 to 1.</summary>
    public float Intensity = 0.5f;
    /// <summary>How far the wind blows the rain sideways.</summary>
    public float DirectionX = 0.12f;
    public float Size = 1.5f;
    public float Speed = 0.275f;

    public float TimeX { get; private set; } = 1;

    protected override void OnAnimate()
    {
        TimeX += World.Clock.Delta;
        if (TimeX > LoopSeconds) TimeX = 0;
    }

    public override void Draw(EffectBatch batch)
    {
        // Draws the rain only for the camera on this node. Other cameras draw the same layer, but have their own weather.
        if (Vector3.DistanceSquared(batch.Eye, Node.Position) > 1e-4f) return;
        var count = (int)(Math.Clamp(Intensity, 0, 1) * Max);
        var list = batch.Sparks;
        var at = list.Reserve(count * 3, count * 3);
        var fall = Vector3.Normalize(new Vector3(DirectionX, -1, 0));
        var way = batch.Right * fall.X + Vector3.UnitY * fall.Y;
        var forward = Vector3.Normalize(batch.Forward with { Y = 0 } + new Vector3(0, 0, 1e-6f));
        for (var i = 0; i < count; i++)
        {
            var dice = new Dice(i, 17);
            var away = float.Lerp(Near, Far, MathF.Sqrt(dice.Next()));
            var side = (dice.Next() * 2 - 1) * away;
            var fallen = (dice.Next() + (TimeX - World.Clock.Lag) * Speed * FallSpeed / Height * (0.8f + 0.4f * dice.Next())) % 1;
            var top = batch.Eye + forward * away + batch.Right * side + Vector3.UnitY * (Height / 2) + way * (fallen * Height);
            var width = batch.Right * (0.006f * Size * (0.5f + away / Far));
            var strength = Fade * (1 - 0.6f * away / Far);
            // Uses premultiplied alpha. With an alpha of 0, the drops brighten the background and never darken it.
            var color = Color.From(new Vector4(light * strength, 0));
            var corner = at + 3 * i;
            list.Vertices[corner] = new SparkVertex { Position = top + width, Uv = EffectSprites.Plain, Color = color };
            list.Vertices[corner + 1] = new SparkVertex { Position = top - width, Uv = EffectSprites.Plain, Color = color };
            list.Vertices[corner + 2] = new SparkVertex { Position = top - way * (0.35f * Size), Uv = EffectSprites.Plain, Color = default };
            list.AddTriangle(corner, corner + 1, corner + 2);
        }
    }
}
