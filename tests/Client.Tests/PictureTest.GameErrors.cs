/*
 * Adds the lines marked as errors or exceptions in the game's written log to the errors of a
 * picture; without a log folder it adds nothing.
 */
using System.Collections.Concurrent;
using Client.Tests;

namespace Pictures;

static partial class PictureTest
{
    static partial void AddGameErrors(ConcurrentQueue<string> errors)
    {
        if (!Directory.Exists(Path.Combine(Engine.App.DataFolder, "log"))) return;
        foreach (var line in WrittenLog.Of(Engine.App.DataFolder).Split('\n'))
            if (line.Contains(" [ERROR]: ") || line.Contains(" [EXCEPT]: ")) errors.Enqueue(line);
    }
}
