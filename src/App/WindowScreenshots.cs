using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>
/// Opens several windows, one after another, and takes a screenshot of each. A window that does not open in time is reported and skipped.
/// </summary>
sealed class WindowScreenshots
{
    /// <summary>The maximum number of frames until a window is open, and the number of frames in which it closes.</summary>
    const int Patience = 300, Going = 3;

    readonly WindowPreview trial;
    readonly Window window;
    readonly string folder;
    readonly IEnumerator<string?> way;

    int missing;
    bool isUnderWay;

    /// <summary>Whether there is a screenshot of every window.</summary>
    public bool IsComplete => missing == 0;

    /// <param name="folder">The folder for the screenshots, which are named after the windows.</param>
    public WindowScreenshots(WindowPreview trial, World world, Window window, string folder)
    {
        (this.trial, this.window, this.folder) = (trial, window, Directory.CreateDirectory(folder).FullName);
        window.IsUnwatched = true;
        missing = trial.Windows.Length;
        way = Go().GetEnumerator();
        // Added after the window's own handler, so that the frame has been drawn.
        world.Draw += Next;
    }

    void Next()
    {
        // Some windows only open after a click, which advances the world and calls this method again.
        if (isUnderWay || Engine.App.IsQuitting) return;
        try
        {
            isUnderWay = true;
            if (!way.MoveNext()) Engine.App.Quit();
        }
        finally
        {
            isUnderWay = false;
        }
    }

    IEnumerable<string?> Go()
    {
        foreach (var name in trial.Windows)
        {
            var frame = 0;
            for (var isThere = trial.Begin(name); !isThere && frame < Patience; frame++)
            {
                yield return null;
                isThere = WindowPreview.IsThere(name);
            }
            if (frame == Patience) Console.Error.WriteLine($"{name} does not open");
            else
                foreach (var step in Look(name)) yield return step;
            DialogManager.Instance.TopDialog?.CloseWnd(true);
            DialogManager.Instance.CommonDialog?.CloseWnd(true);
            PopWindowManager.Instance.hideAllWithOutUIWnd();
            for (frame = 0; frame < Going; frame++) yield return null;
        }
    }

    IEnumerable<string?> Look(string name)
    {
        for (var frame = 0; frame < InputScript.Settling; frame++) yield return null;
        foreach (var step in InputScript.Photograph(window, Path.Combine(folder, $"{name.Replace(' ', '-')}.png"))) yield return step;
        missing--;
    }
}
