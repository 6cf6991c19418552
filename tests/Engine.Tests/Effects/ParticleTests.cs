/*
 * Runs particle systems and trails for a number of frames, draws them into a batch and checks the
 * vertices that come out. Make builds a system with a single layer, Dots describes simple sprites
 * for it, and Draw refills the shared batch and counts the sprites. A vertex check must therefore
 * follow the drawing it refers to. A frame is a thirtieth of a second, which is where the frame
 * counts come from.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class ParticleTests : IDisposable
{
    readonly World world = new();
    readonly EffectBatch batch = new();

    public void Dispose() => world.Dispose();

    ParticleSystem Make(EffectLayer layer, bool loop = false, float length = 1, bool trail = false) => new Node("fx", world: world)
        .Add(new ParticleSystem { Effect = new EffectRecipe { Length = length, Loop = loop, Trail = trail, Layers = [layer] }, Layer = layer });

    /// <summary>
    /// Births are spread from 0 to the end of the window, in seconds. With a window of 0 all the
    /// dots appear at once.
    /// </summary>
    static EffectLayer Dots(int count, float life, float window = 0) => new()
    {
        Layer = LayerKind.Sprites, Count = count, Life = new Vector2(life), Window = new Vector2(0, window), Size = Vector2.One,
    };

    int Draw(EffectView view)
    {
        batch.Begin(new Vector3(0, 0, -10), Quaternion.Identity);
        view.Draw(batch);
        // Each sprite is a quad with four vertices.
        return batch.Sparks.VertexCount / 4;
    }

    [Fact]
    public void Effects_look_the_same_in_every_run_and_at_any_frame_rate()
    {
        foreach (var kind in EffectRecipes.Kinds.Keys)
        {
            // Six frames at normal speed and three at double speed cover the same simulated time.
            // The fixed seed makes the results comparable.
            var steady = PositionsAfter(kind, 1, 6);
            Assert.Equal(steady, PositionsAfter(kind, 1, 6));
            Assert.Equal(steady, PositionsAfter(kind, 2, 3));
        }
    }

    List<Vector3> PositionsAfter(string kind, float pace, int frames)
    {
        // This local world hides the field, so each run starts from nothing.
        using var world = new World();
        var node = new Node("fx", world: world);
        EffectGenerator.Build(node, kind, "fire", seed: 5);
        var systems = node.GetAll<ParticleSystem>();
        foreach (var system in systems) system.SimulationSpeed = pace;
        List<Vector3> seen = [];
        // Looks at three moments, since a flickering effect may be dark at one of them.
        for (var attempt = 0; attempt < 3; attempt++)
        {
            world.Run(frames);
            batch.Begin(new Vector3(0, 2, -10), Quaternion.Identity);
            foreach (var system in systems) system.Draw(batch);
            // The vertex arrays can be longer than their used part, so only the first VertexCount
            // entries count.
            seen.AddRange([.. batch.Sparks.Vertices.Take(batch.Sparks.VertexCount).Select(v => Round(v.Position)),
                .. batch.Solid.Vertices.Take(batch.Solid.VertexCount).Select(v => Round(v.Position))]);
        }
        // Without this check, two empty lists would pass as equal.
        Assert.True(seen.Count > 0, $"{kind} shows nothing");
        return seen;
    }

    /// <summary>
    /// Rounding to three decimals hides the small float differences that different step sizes
    /// cause.
    /// </summary>
    static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3));

    [Fact]
    public void Burst_ends_with_its_last_particle_and_restarts_with_its_node()
    {
        var system = Make(Dots(10, life: 0.5f));
        // 14 frames are 0.47 seconds, just within the life of 0.5; two more make 0.53.
        world.Run(14);
        Assert.Equal(10, Draw(system));
        world.Run(2);
        Assert.Equal(0, Draw(system));
        Assert.False(system.IsAlive);

        system.Node.Active = false;
        system.Node.Active = true;
        world.Step();
        Assert.Equal(10, Draw(system));
    }

    [Fact]
    public void Particles_of_a_loop_outlive_a_pass_and_die_out_after_a_stop()
    {
        var system = Make(Dots(60, life: 1.5f, window: 1), loop: true);
        world.Run(30 * 4);
        // 60 dots are born per second and live 1.5 seconds, so about 90 are alive at once.
        Assert.InRange(Draw(system), 80, 100);

        system.Stop();
        world.Run(15);
        // Half a second after the stop, only dots born in the last second before it remain, about
        // 60. After 46 frames, or 1.53 seconds, the youngest is gone too.
        Assert.InRange(Draw(system), 45, 70);
        Assert.True(system.IsAlive);
        world.Run(31);
        Assert.Equal(0, Draw(system));
        Assert.False(system.IsAlive);

        system.Play();
        world.Run(3);
        // A tenth of a second brings about 6 new dots, so playing again starts empty rather than
        // with a full loop.
        Assert.InRange(Draw(system), 1, 20);
    }

    [Fact]
    public void Particle_multipliers_and_limits_are_applied()
    {
        var system = Make(new EffectLayer { Layer = LayerKind.Sprites, Count = 50, Life = new(5), Speed = new(1), Up = 9, Size = Vector2.One });
        system.StartSpeed = 3;
        system.StartSize = 2;
        system.MaxParticles = 4;
        world.Run(30);
        Assert.Equal(4, Draw(system));
        var corners = batch.Sparks.Vertices.AsSpan(0, 4);
        // Corners 0 and 3 are the top and bottom of a sprite. Their distance is the size 1 times
        // 2, and their middle is at speed 1 times 3 after one second.
        Assert.Equal(2, corners[0].Position.Y - corners[3].Position.Y, 3);
        Assert.Equal(3, (corners[0].Position.Y + corners[3].Position.Y) / 2, 3);
    }

    [Fact]
    public void Particles_of_a_flying_effect_stay_behind()
    {
        var system = Make(Dots(30, life: 0.5f, window: 1), loop: true, trail: true);
        for (var i = 0; i < 60; i++)
        {
            system.Node.LocalPosition += new Vector3(0.1f, 0, 0);
            world.Step();
        }
        Draw(system);
        var positions = batch.Sparks.Vertices.Take(batch.Sparks.VertexCount).Select(v => v.Position.X).ToArray();
        // The node covers 3 units per second, so half a second of life leaves 1.5 units of dots.
        // The sprite width of 1 makes that about 2.5, and half of it reaches beyond the node at 6.
        Assert.InRange(positions.Max() - positions.Min(), 1.9f, 2.6f);
        Assert.InRange(positions.Max(), 6, 6.6f);
    }

    [Fact]
    public void Drawing_allocates_nothing()
    {
        var node = new Node("fx", world: world);
        EffectGenerator.Build(node, "blast", "fire");
        var systems = node.GetAll<ParticleSystem>();
        // These frames come before the measurement, so that buffers which grow on first use do not
        // count.
        for (var i = 0; i < 20; i++) Frame();
        Assert.Equal(0, Memory.Of(() =>
        {
            foreach (var system in systems) system.Restart();
            for (var i = 0; i < 20; i++) Frame();
        }));

        void Frame()
        {
            world.Step();
            batch.Begin(new Vector3(0, 2, -10), Quaternion.Identity);
            foreach (var system in systems) system.Draw(batch);
        }
    }

    [Fact]
    public void Trail_covers_its_lifetime_and_ends_at_the_node()
    {
        var trail = new Node("fx", world: world).Add(new Trail { Life = 0.5f });
        for (var i = 0; i < 60; i++)
        {
            trail.Node.LocalPosition += new Vector3(0.1f, 0, 0);
            world.Step();
        }
        Draw(trail);
        var positions = batch.Sparks.Vertices.Take(batch.Sparks.VertexCount).Select(v => v.Position.X).ToArray();
        Assert.Equal(6, positions.Max(), 2);
        // The trail keeps the last 0.5 seconds, or 15 steps of 0.1, so it begins near 6 - 1.5 =
        // 4.5. Once the node rests for 20 frames, all of it has expired.
        Assert.InRange(positions.Min(), 4.3f, 4.7f);

        world.Run(20);
        Assert.Equal(0, Draw(trail));
    }

    [Theory]
    [InlineData("UI_baozha_huo", LayerKind.Flash)]
    [InlineData("UI_dianji", LayerKind.Ring)]
    [InlineData("UI_kezhaomu_Green", LayerKind.Sprites)]
    [InlineData("hero_slash_01", LayerKind.Arc)]
    [InlineData("whatever", LayerKind.Sprites)]
    public void Effect_name_selects_its_look(string name, LayerKind first)
    {
        var node = new Node("fx", world: world);
        NodeGenerators.Find("effect")!(node, new GenArgs(new Dictionary<string, string> { ["name"] = name }));
        var systems = node.GetAll<ParticleSystem>();
        // Only the first system is compared, so the order in which the generator adds layers
        // matters. An unknown name still gets sprites.
        Assert.Equal(first, systems[0].Layer!.Layer);
    }
}
