using Client;
using Engine;
using Renderer;
using StandIn;

namespace App;

/// <summary>Takes a screenshot of each window and of each of its tabs. Skips and reports windows that do not open in time.</summary>
sealed class WindowScreenshots
{
    const int MaxOpeningFrames = 300, ClosingFrames = 3;

    readonly WindowPreview preview;
    readonly Window window;
    readonly string folder;
    readonly FrameSteps steps;

    int missingCount;
    bool isRunning;

    public bool IsComplete => missingCount == 0;

    /// <param name="folder">The folder for the screenshots, which are named after the windows.</param>
    public WindowScreenshots(WindowPreview preview, World world, Window window, string folder)
    {
        this.preview = preview;
        this.window = window;
        this.folder = Directory.CreateDirectory(folder).FullName;
        window.IsUnwatched = true;
        missingCount = preview.Windows.Length;
        steps = new FrameSteps(TakeAll());
        // The window registered its own handler earlier, so the frame has already been drawn when this handler runs.
        world.Draw += Next;
    }

    void Next()
    {
        // Ignores nested calls. Some windows are opened by a simulated click, which advances the world, and the world then calls this method again.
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
            var opened = name.Split(' ')[0];
            var isOpen = preview.Begin(name);
            for (var frame = 0; !isOpen && frame < MaxOpeningFrames; frame++)
            {
                yield return null;
                isOpen = WindowPreview.Advance(name);
            }
            if (!isOpen) Console.Error.WriteLine($"{name} does not open");
            else
            {
                yield return TakeScreenshot(name);
                missingCount--;
                yield return TakeTabs(PopWindowManager.Instance.getWndByname(opened)?.Node, name, []);
            }
            DialogManager.Instance.TopDialog?.CloseWnd(true);
            DialogManager.Instance.CommonDialog?.CloseWnd(true);
            PopWindowManager.Instance.hideAllWithOutUIWnd();
            // Closes the window even if it belongs to the scene's interface. The call above leaves such windows open, and they would cover the next
            // one.
            PopWindowManager.Instance.hide(opened, false);
            yield return FrameSteps.Wait(ClosingFrames);
        }
    }

    /// <summary>Selects all tabs of a page, one after another. The page of a tab can contain more tabs.</summary>
    /// <param name="known">The tab bars whose tabs were already selected.</param>
    IEnumerable<object?> TakeTabs(Node? page, string name, HashSet<WoxIconTab> known)
    {
        foreach (var tabs in page?.GetAll<WoxIconTab>().Where(tabs => tabs.Node.ActiveInHierarchy && known.Add(tabs)).ToArray() ?? [])
        {
            var first = tabs.Crtindex;
            for (var i = 0; i < tabs.Count && !page!.IsDestroyed; i++)
            {
                if (i == first || !tabs.getIconBtn(i).p_data.p_obj.Active) continue;
                tabs.SetCrtTabIndex(i);
                yield return TakeScreenshot($"{name} {i + 1}");
                yield return TakeTabs(page, $"{name} {i + 1}", known);
            }
        }
    }

    IEnumerable<object?> TakeScreenshot(string name)
    {
        yield return FrameSteps.Wait(WindowSetups.FramesToScreenshot(name.Split(' ')[0]));
        yield return ScriptedPlayer.Capture(window, Path.Combine(folder, $"{name.Replace(' ', '-')}.png"));
    }
}
