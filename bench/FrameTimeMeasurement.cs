using System.Globalization;
using System.Numerics;
using Engine;
using Renderer;

namespace Bench;

/// <summary>
/// Measures the CPU time of a frame at each quality level. The elapsed time would be less reliable, since other programs can slow the benchmark down.
/// Without a graphics card, the processor also draws the frame, and the CPU time is the sum of all its cores.
/// </summary>
static class FrameTimeMeasurement
{
    const int WarmUpFrames = 8, Frames = 30, Rounds = 5;
    const float DragStep = 0.05f;

    static readonly (string Name, Func<World> Make)[] scenes = [("the full town", static () => new FullTown().World), ("the battle", static () => new Crowd().World)];
    static readonly string[] levels = ["Low", "Medium", "High"];

    public static IEnumerable<string> Lines(int frames = Frames)
    {
        foreach (var (name, make) in scenes)
        {
            foreach (var (level, called) in levels.Index())
            {
                // Sets the quality level before the window opens, as the game does.
                var world = make();
                var scene = world.Service<RenderScene>();
                scene.Quality = SceneQuality.Of(level + 1);
                // Adds wind, so that plants move as in the game.
                scene.Wind = new(0.05f, 0, 0.05f, 1);
                using var window = new Window(world, "bench", Path.Combine(AppContext.BaseDirectory, "package", "theme"));
                // Measures several rounds and keeps the time of the best one, since compilation slows down the first ones.
                yield return Line($"{name} on {called}", window.DrawFrame);
                if (level == 0) yield return Line($"{name} on {called} while the camera moves", () => DrawWithMovingCamera(window));
            }

            string Line(string work, Action draw)
            {
                var time = Enumerable.Range(0, Rounds).Min(_ => Measure(draw, frames));
                return string.Create(CultureInfo.InvariantCulture, $"| drawing {work}, processor time | - | - | - | {time.TotalMicroseconds:0.0} µs | - |");
            }
        }
    }

    /// <summary>Draws a frame while the camera moves, as if the player dragged the map back and forth.</summary>
    static void DrawWithMovingCamera(Window window)
    {
        var camera = World.Current.Service<RenderScene>().Cameras.Find(static camera => camera.Target is null)!;
        camera.Node.LocalPosition += new Vector3(window.Frames / WarmUpFrames % 2 == 0 ? DragStep : -DragStep, 0, 0);
        window.DrawFrame();
    }

    static TimeSpan Measure(Action draw, int frames)
    {
        for (var i = 0; i < WarmUpFrames; i++) draw();
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < frames; i++) draw();
        return (Environment.CpuUsage.TotalTime - before) / frames;
    }
}
