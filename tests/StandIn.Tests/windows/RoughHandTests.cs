using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Uses each window in unexpected ways. Afterwards, there must be no errors, and the player must not be stuck. The tests only run with "--long".
/// </summary>
public sealed class RoughHandTests : WindowWalk
{
    const int ButtonsPerWindow = 8, Repetitions = 4;

    static readonly TimeSpan midnightMargin = TimeSpan.FromMinutes(2);

    /// <summary>
    /// Emojis of several characters, right-to-left text, stacked accents, markup, half a character, a very long text, and digits of other scripts.
    /// </summary>
    static readonly string[] unusualTexts =
    [
        "👨‍👩‍👧🇩🇪❤️", "שלום مرحبا", "e\u0301\u0302\u0303\u0304Z\u0489", "\u202Eabc\u200B\u2066", "[ff0000]red[-]{0}<br>%s$A_STR", "\0\t\n", "\uD83D",
        new('漢', 5000), "-1", "99999999999999999999", "٣٤", " ", "'\"\\/../..",
    ];

    readonly Random dice = new(7);

    public enum Misuse { OpenOverNight, TwoFingers, BackKeyWithTouch, ClickWhileClosing, UnusualText }

    [Theory(Explicit = true)]
    [InlineData(Misuse.OpenOverNight)]
    [InlineData(Misuse.TwoFingers)]
    [InlineData(Misuse.BackKeyWithTouch)]
    [InlineData(Misuse.ClickWhileClosing)]
    [InlineData(Misuse.UnusualText)]
    public void Every_window_survives_unexpected_input(Misuse misuse)
    {
        List<string> wrong = [];
        var windows = 0;
        foreach (var name in AllWindows().Except(ExitWindows))
        {
            if (misuse == Misuse.OpenOverNight) GoToEndOfWeek();
            if (Open(name) is not { } window) continue;
            windows++;
            var (errors, lines) = (Errors.Count, Servers.Lines.Count);
            MisuseWindow(misuse, window, name);
            Run(40);
            Assert.True(Global.gameState == GameState.GAMING, $"{name} leads out of the game");
            if (!WaitUntilFree()) wrong.Add($"{name}: {State}");
            wrong.AddRange(Errors.Skip(errors).Concat(Servers.Lines.Skip(lines).Where(static line => line.Contains("FAILED"))).Distinct().Select(fault => $"{name}: {fault}"));
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(windows >= MinWindows, $"only {windows} windows were opened");
    }

    void MisuseWindow(Misuse misuse, BaseWnd window, string name)
    {
        if (misuse == Misuse.OpenOverNight)
        {
            // Moves the clock past midnight. The client does not know of the new day yet.
            Servers.Clock.Ahead += 2 * midnightMargin;
            TouchButtons(name, ButtonsPerWindow);
        }
        else if (misuse == Misuse.UnusualText) TypeUnusualTexts(window, name);
        else for (var turn = 0; turn < Repetitions && ButtonPositions(name) is { Length: > 0 } positions && DialogManager.Instance.TopDialog is null; turn++)
        {
            if (misuse == Misuse.TwoFingers) TouchWithTwoFingers(positions[0], positions[^1]);
            else if (misuse == Misuse.BackKeyWithTouch) GoBackWhileTouching(positions[0]);
            else TouchWhileClosing(name, positions);
            Run(8);
        }
    }

    /// <summary>Moves the clock to two minutes before the start of a new week.</summary>
    void GoToEndOfWeek()
    {
        Servers.Clock.Ahead += Servers.Host.Server.Run(static game => game.Date.Date.AddDays(8 - game.Weekday) - game.Date) - midnightMargin;
        Global.httpClietnMgr.ForceHeartBeat();
        Run(90);
    }

    /// <summary>The middle of each button, in pixels and in random order.</summary>
    Vector2[] ButtonPositions(string window)
    {
        Vector2[] positions = [.. Button.FindAll(World, building: 0).Where(button => button.Window == window).Select(button => World.Ui.View.ToPixel(Hand.Middle(button.Node)))];
        dice.Shuffle(positions);
        return positions;
    }

    /// <summary>Presses two fingers, and slides the first one to the second. The first finger's press is also reported as a mouse click.</summary>
    void TouchWithTwoFingers(Vector2 first, Vector2 second)
    {
        var input = World.Ui.Input;
        input.ReportPress(first);
        input.ReportPress(first, 1);
        input.ReportPress(second, 2);
        World.Step();
        input.ReportWheel(dice.Next(-3, 4));
        input.ReportMove(second, 1);
        World.Step();
        input.ReportRelease(second, 2);
        input.ReportRelease(second, 1);
        input.ReportRelease(first);
        World.Step();
    }

    void GoBackWhileTouching(Vector2 position)
    {
        var input = World.Ui.Input;
        input.ReportPress(position);
        World.Step();
        input.ReportRelease(position);
        input.ReportBack();
        input.ReportKey(EditKey.Enter);
        World.Step();
        Windows.hide(WndNameDefine.TOP_DIALOG, false);
    }

    void TouchWhileClosing(string window, Vector2[] positions)
    {
        Windows.hide(window, false);
        for (var frame = dice.Next(12); frame > 0; frame--) World.Step();
        foreach (var (finger, position) in positions.Take(3).Index()) World.Ui.Input.ReportPress(position, finger);
        World.Step();
        foreach (var (finger, position) in positions.Take(3).Index()) World.Ui.Input.ReportRelease(position, finger);
        World.Step();
    }

    void TypeUnusualTexts(BaseWnd window, string name)
    {
        foreach (var text in unusualTexts)
        {
            if (window.IsDestroyed && Open(name) is { } next) window = next;
            if (window.IsDestroyed || window.Node.GetAll<UIInput>().Where(static field => field.Node.ActiveInHierarchy).ToArray() is not { Length: > 0 } fields)
                return;
            foreach (var field in fields)
            {
                new Hand(World).Click(field.Node);
                World.Ui.Input.ReportText(text);
                World.Step();
            }
            World.Ui.Input.ReportKey(EditKey.Enter);
            Run(5);
            TouchButtons(name, ButtonsPerWindow);
            if (!WaitUntilFree()) return;
        }
    }
}
