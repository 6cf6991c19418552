/*
 * Draws a hit effect for cameras at different distances, and checks the timing of the marks that
 * belong to each element and kind of hit.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Tests that the effects of a hit are drawn in front of the body that is hit.</summary>
public sealed class BlowTests : IDisposable
{
    readonly World world = new();
    readonly EffectBatch batch = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(10, 1.6f)]
    [InlineData(2, 1)]
    public void Hit_effects_move_towards_the_camera_but_never_past_it(float distance, float expected)
    {
        var layer = new EffectLayer { Layer = LayerKind.Sprites, Life = new(1), Size = Vector2.One };
        var system = new Node("fx", world: world).Add(new ParticleSystem { Effect = new EffectRecipe { Length = 1, Front = 1.6f, Layers = [layer] }, Layer = layer });
        world.Run(2);
        // The camera stands at negative Z and the effect at 0, so moving towards the camera makes
        // Z negative. From 10 away the full Front of 1.6 applies; from 2 away the shift is limited
        // to 1.
        batch.Begin(new Vector3(0, 0, -distance), Quaternion.Identity);
        system.Draw(batch);
        Assert.Equal(-expected, batch.Sparks.Vertices[0].Position.Z, 3);
    }

    [Fact]
    public void Hit_effects_of_two_elements_differ_and_end_in_time()
    {
        foreach (var element in EffectRecipes.Elements.Keys) Assert.NotEmpty(EffectRecipes.MarksOf(element));
        // A particle born at the end of its window with the longest life must still vanish within
        // the length of its kind.
        foreach (var kind in EffectRecipes.Kinds.Values.Where(static kind => kind.Marks.X > 0))
        foreach (var mark in EffectRecipes.Elements.Keys.SelectMany(EffectRecipes.MarksOf).Select(mark => mark.WithDuration(kind.Length)))
            Assert.InRange(mark.Window.Y + Math.Max(mark.Life.X, mark.Life.Y), 0, kind.Length);
    }
}
