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
    const int MaxOpeningFrames = 300, ClosingFrames = 3;

    readonly WindowPreview preview;
    readonly Window window;
    readonly string folder;
    readonly IEnumerator<string?> steps;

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
        steps = TakeAll().GetEnumerator();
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

    IEnumerable<string?> TakeAll()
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
                foreach (var step in Take(name)) yield return step;
            DialogManager.Instance.TopDialog?.CloseWnd(true);
            DialogManager.Instance.CommonDialog?.CloseWnd(true);
            PopWindowManager.Instance.hideAllWithOutUIWnd();
            for (frame = 0; frame < ClosingFrames; frame++) yield return null;
        }
    }

    /// <summary>Takes a screenshot of a window, and of each of its tabs.</summary>
    IEnumerable<string?> Take(string name)
    {
        foreach (var step in Photograph(name)) yield return step;
        missing--;
        var opened = PopWindowManager.Instance.getWndByname(name.Split(' ')[0]);
        foreach (var step in TakeTabs(opened?.Node, name, [])) yield return step;
    }

    /// <summary>Selects all tabs, one after another. The page of a tab can have further tabs.</summary>
    /// <param name="known">The rows of tabs that were already selected.</param>
    IEnumerable<string?> TakeTabs(Node? page, string name, HashSet<WoxIconTab> known)
    {
        foreach (var tabs in page?.GetAll<WoxIconTab>().Where(tabs => tabs.Node.ActiveInHierarchy && known.Add(tabs)).ToArray() ?? [])
        {
            var first = tabs.Crtindex;
            for (var i = 0; i < tabs.Count && !page!.IsDestroyed; i++)
            {
                if (i == first || !tabs.getIconBtn(i).p_data.p_obj.Active) continue;
                tabs.SetCrtTabIndex(i);
                foreach (var step in Photograph($"{name} {i + 1}")) yield return step;
                foreach (var step in TakeTabs(page, $"{name} {i + 1}", known)) yield return step;
            }
        }
    }

    IEnumerable<string?> Photograph(string name)
    {
        for (var frame = 0; frame < InputScript.Settling; frame++) yield return null;
        foreach (var step in InputScript.Photograph(window, Path.Combine(folder, $"{name.Replace(' ', '-')}.png"))) yield return step;
    }
}
