using System.Numerics;
using Engine;
using SkiaSharp;

namespace Renderer.Tests;

public sealed class ShaderWarmUpTests
{
    [Fact]
    public void No_shader_is_compiled_after_the_warm_up() => Stage.Run(renderer =>
    {
        using var world = new World();
        using (var warmUp = new ShaderWarmUp())
        {
            while (!warmUp.IsDone) warmUp.Next(renderer);
        }
        var before = SceneProgram.Made;
        Scenery.Build(new Node("town", world: world), "city", 0);
        Figure.Build(new Node("captain", world: world), FigureFactory.Hero("", 1));
        Blocks.Eye(world, new(0, 12, -14), default);
        new Node("lightning", world: world).Add<Thunder>();
        foreach (var level in (int[])[1, 2, 3])
        {
            world.Service<RenderScene>().Quality = SceneQuality.Of(level);
            Stage.Draw(renderer, world);
        }
        Assert.Equal(before, SceneProgram.Made);
    });

    [Fact]
    public async Task Worker_thread_gets_its_photograph_one_frame_later()
    {
        using var darkroom = new PhotoQueue { TakesOnePerFrame = true };
        var (home, frame) = (Environment.CurrentManagedThreadId, 0);
        var steps = new List<(int Thread, int Frame)>();
        var painter = Task.Run(() => darkroom.RequestPhoto(() =>
        {
            steps.Add((Environment.CurrentManagedThreadId, frame));
            return () =>
            {
                steps.Add((Environment.CurrentManagedThreadId, frame));
                return new SKBitmap(1, 1);
            };
        }), TestContext.Current.CancellationToken);
        for (; !painter.IsCompleted; frame++) darkroom.BeginFrame();
        Assert.Equal([(home, steps[0].Frame), (home, steps[0].Frame + 1)], steps);
        (await painter).Dispose();
    }

    [Fact]
    public async Task Closed_photo_queue_cancels_pending_requests()
    {
        var darkroom = new PhotoQueue();
        var painter = Task.Run(() => darkroom.RequestPhoto(static () => static () => new SKBitmap(1, 1)), TestContext.Current.CancellationToken);
        SpinWait.SpinUntil(() => darkroom.IsBusy);
        darkroom.Dispose();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => painter);
    }

    sealed class Thunder : EffectView
    {
        public override void Draw(EffectBatch batch) => batch.Add(new Flash(Vector3.UnitY, 4, Vector3.One));
    }
}
