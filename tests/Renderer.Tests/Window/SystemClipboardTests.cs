using System.Runtime.InteropServices;
using static Renderer.SystemClipboard;

namespace Renderer.Tests;

/// <summary>What another program has copied is asked of that program, which may hang.</summary>
public sealed class SystemClipboardTests
{
    const string Library = "libX11.so.6";

    [Fact]
    public async Task A_program_that_does_not_answer_is_given_up()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Other systems keep the text themselves.");
        var display = XOpenDisplay(0);
        Assert.SkipWhen(display == 0, "There is no screen.");
        var window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
        _ = XSetSelectionOwner(display, XInternAtom(display, "CLIPBOARD", 0), window, 0);
        _ = XSync(display, 0);
        Assert.Equal("", await Task.Run(SystemClipboard.Read, TestContext.Current.CancellationToken).WaitAsync(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken));
        _ = XCloseDisplay(display);
    }

    [DllImport(Library)]
    static extern int XSetSelectionOwner(nint display, nint selection, nint owner, nint time);

    [DllImport(Library)]
    static extern int XSync(nint display, int discards);

    [DllImport(Library)]
    static extern int XCloseDisplay(nint display);
}
