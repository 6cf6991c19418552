using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>Takes a screenshot of several windows, one after another. Skips and reports a window that does not open in time.</summary>
sealed class WindowScreenshots
{
    /// <summary>The maximum number of frames until a window is open, and the number of frames in which it closes.</summary>
    const int MaxOpeningFrames = 300, ClosingFrames = 3;

    readonly WindowPreview preview;
    readonly Window window;
    readonly string folder;
    readonly FrameSteps steps;

    int missing;
    bool isRunning;

    /// <summary>Whether there is a screenshot of every window.</summary>
    public bool IsComplete => missing == 0;

    /// <param name="folder">The folder for the screenshots, which are named after the windows.</param>
    public WindowScreenshots(WindowPreview preview, World world, Window window, string folder)
    {
        (this.preview, this.window, this.folder) = (preview, window, Directory.CreateDirectory(folder).FullName);
        window.IsUnwatched = true;
        missing = preview.Windows.Length;
        steps = new FrameSteps(TakeAll());
        // Runs after the window's own handler, so that the frame has already been drawn.
        world.Draw += Next;
    }

    void Next()
    {
        // Ignores calls from inside this method: some windows only open after a click, which advances the world.
        if (isRunning || Engine.App.IsQuitting) return;
        try
        {
            isRunning = true;
            if (!steps.MoveNext()) Engine.App.Quit();
        }
        finally
        {
            isRunning = false;
        }
    }

    IEnumerable<object?> TakeAll()
    {
        foreach (var name in preview.Windows)
        {
            var frame = 0;
            for (var isThere = preview.Begin(name); !isThere && frame < MaxOpeningFrames; frame++)
            {
                yield return null;
                isThere = WindowPreview.IsThere(name);
            }
            if (frame == MaxOpeningFrames) Console.Error.WriteLine($"{name} does not open");
            else
            {
                yield return FrameSteps.Wait(ScriptedPlayer.OpeningFrames);
                yield return ScriptedPlayer.Photograph(window, Path.Combine(folder, $"{name.Replace(' ', '-')}.png"));
                missing--;
            }
            DialogManager.Instance.TopDialog?.CloseWnd(true);
            DialogManager.Instance.CommonDialog?.CloseWnd(true);
            PopWindowManager.Instance.hideAllWithOutUIWnd();
            yield return FrameSteps.Wait(ClosingFrames);
        }
    }
}
