using System.Numerics;

namespace Client;

/// <summary>Lets the wind blow while its node is there. Maps do so by themselves.</summary>
public sealed class TreeHelper : Component
{
    /// <summary>Where it blows, and how far it bends the plants.</summary>
    [Authored] public Vector4 Wind = new(1, 0.05f, 1, 0.05f);
    /// <summary>How fast gusts come and go.</summary>
    [Authored] public float WindFrequency = 0.05f;

    protected override void OnUpdate() => Blow(World, Wind, WindFrequency);

    internal static void Blow(World world, Vector4 wind, float frequency)
    {
        var time = world.Clock.Time;
        var gust = 0.7f + 0.3f * MathF.Sin((float)(time * frequency * MathF.Tau));
        world.Service<RenderScene>().Wind = new Vector4(wind.AsVector3() * wind.W * gust, (float)(time % 3600));
    }
}
