namespace Client;

/// <summary>
/// Sets the wind in the current scene while this component's node exists. Maps do not need this component, since they have their own wind settings.
/// </summary>
public sealed class TreeHelper : Component
{
    /// <summary>X, Y and Z are the direction of the wind. W is how far the wind bends plants.</summary>
    [Authored] public Vector4 Wind = new(1, 0.05f, 1, 0.05f);
    /// <summary>Gusts per second.</summary>
    [Authored] public float WindFrequency = 0.05f;

    protected override void OnUpdate() => ApplyWind(World, Wind, WindFrequency);

    internal static void ApplyWind(World world, Vector4 wind, float frequency)
    {
        var time = world.Clock.Time;
        var gust = 0.7f + 0.3f * MathF.Sin((float)(time * frequency * MathF.Tau));
        world.Service<RenderScene>().Wind = new Vector4(wind.AsVector3() * wind.W * gust, (float)(time % 3600));
    }
}
