using System.Globalization;
using Engine;
using Renderer;

namespace Bench;

/// <summary>
/// What a picture costs on each level, in the processor's time: without a graphics card all cores draw, and a busy machine
/// makes no difference.
/// </summary>
static class DrawnPlaces
{
    const int Warm = 8, Frames = 30, Rounds = 5;

    static readonly (string Name, Func<World> Make)[] places = [("the full town", static () => new FullTown().World), ("the battle", static () => new Crowd().World)];
    static readonly string[] levels = ["Light", "Good", "Full"];

    public static IEnumerable<string> Lines(int frames = Frames)
    {
        foreach (var (name, make) in places)
        {
            using var window = new Window(make(), "bench", Path.Combine(AppContext.BaseDirectory, "package", "theme"));
            for (var level = 1; level <= levels.Length; level++)
            {
                World.Current.Service<Surroundings>().Quality = SceneQuality.Of(level);
                // Plants move as they do in the game.
                World.Current.Service<Surroundings>().Wind = new(0.05f, 0, 0.05f, 1);
                // The best round counts: the compiler works beside the first ones.
                var time = Enumerable.Range(0, Rounds).Min(_ => Measure(window, frames));
                yield return string.Create(CultureInfo.InvariantCulture, $"| drawing {name} on {levels[level - 1]}, processor time | - | - | - | {time.TotalMicroseconds:0.0} µs | - |");
            }
        }
    }

    static TimeSpan Measure(Window window, int frames)
    {
        for (var i = 0; i < Warm; i++) window.DrawFrame();
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < frames; i++) window.DrawFrame();
        return (Environment.CpuUsage.TotalTime - before) / frames;
    }
}
