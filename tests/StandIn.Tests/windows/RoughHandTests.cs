using System.Numerics;
using Client;
using Client.Tests;
using Engine;

namespace StandIn.Tests;

/// <summary>Uses each window in unexpected ways. Afterwards, there must be no errors, and the player must not be stuck. Run with "--long".</summary>
public sealed class RoughHandTests : WindowWalk
{
    const int Buttons = 8, Turns = 4;

    static readonly TimeSpan aroundMidnight = TimeSpan.FromMinutes(2);

    /// <summary>
    /// Emojis of several characters, right-to-left text, stacked accents, markup, half a character, a very long text, and digits of other scripts.
    /// </summary>
    static readonly string[] odd =
    [
        "👨‍👩‍👧🇩🇪❤️", "שלום مرحبا", "e\u0301\u0302\u0303\u0304Z\u0489", "\u202Eabc\u200B\u2066", "[ff0000]red[-]{0}<br>%s$A_STR", "\0\t\n", "\uD83D",
        new('漢', 5000), "-1", "99999999999999999999", "٣٤", " ", "'\"\\/../..",
    ];

    readonly Random dice = new(7);

    public enum Way { LeavesItOpenOverNight, TwoFingers, BackWithATouch, TouchesWhileClosing, WritesOddly }

    [Theory(Explicit = true)]
    [InlineData(Way.LeavesItOpenOverNight)]
    [InlineData(Way.TwoFingers)]
    [InlineData(Way.BackWithATouch)]
    [InlineData(Way.TouchesWhileClosing)]
    [InlineData(Way.WritesOddly)]
    public void Every_window_survives_unexpected_input(Way way)
    {
        List<string> wrong = [];
        var windows = 0;
        foreach (var name in AllWindows().Except(Exits))
        {
            if (way == Way.LeavesItOpenOverNight) GoToEndOfWeek();
            if (Open(name) is not { } window) continue;
            windows++;
            var (errors, lines) = (Errors.Count, Servers.Lines.Count);
            Treat(way, window, name);
            Run(40);
            Assert.True(Global.gameState == GameState.GAMING, $"{name} leads out of the game");
            if (!GetsFree()) wrong.Add($"{name}: {State}");
            wrong.AddRange(Errors.Skip(errors).Concat(Servers.Lines.Skip(lines).Where(static line => line.Contains("FAILED"))).Distinct().Select(fault => $"{name}: {fault}"));
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(windows >= MinWindows, $"only {windows} windows were opened");
    }

    void Treat(Way way, BaseWnd window, string name)
    {
        if (way == Way.LeavesItOpenOverNight)
        {
            // Moves the clock past midnight. The client does not know of the new day yet.
            Servers.Clock.Ahead += 2 * aroundMidnight;
            TouchButtons(name, Buttons);
        }
        else if (way == Way.WritesOddly) WriteInto(window, name);
        else for (var turn = 0; turn < Turns && PlacesIn(name) is { Length: > 0 } places && DialogManager.Instance.TopDialog is null; turn++)
        {
            if (way == Way.TwoFingers) TouchTogether(places[0], places[^1]);
            else if (way == Way.BackWithATouch) GoBackWith(places[0]);
            else TouchWhileClosing(name, places);
            Run(8);
        }
    }

    /// <summary>Moves the clock to two minutes before the start of a new week.</summary>
    void GoToEndOfWeek()
    {
        Servers.Clock.Ahead += Servers.Host.Server.Run(static game => game.Date.Date.AddDays(8 - game.Weekday) - game.Date) - aroundMidnight;
        Global.httpClietnMgr.ForceHeartBeat();
        Run(90);
    }

    /// <summary>The middle of each button, in pixels and in random order.</summary>
    Vector2[] PlacesIn(string window)
    {
        Vector2[] places = [.. Button.Within(World, building: 0).Where(button => button.Window == window).Select(button => World.Ui.View.ToPixel(Hand.Middle(button.Node)))];
        dice.Shuffle(places);
        return places;
    }

    /// <summary>Presses two fingers, and slides the first one to the second. The mouse button is pressed where the first finger starts.</summary>
    void TouchTogether(Vector2 first, Vector2 second)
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

    void GoBackWith(Vector2 place)
    {
        var input = World.Ui.Input;
        input.ReportPress(place);
        World.Step();
        input.ReportRelease(place);
        input.ReportBack();
        input.ReportKey(EditKey.Enter);
        World.Step();
        Windows.hide(WndNameDefine.TOP_DIALOG, false);
    }

    void TouchWhileClosing(string window, Vector2[] places)
    {
        Windows.hide(window, false);
        for (var frame = dice.Next(12); frame > 0; frame--) World.Step();
        foreach (var (finger, place) in places.Take(3).Index()) World.Ui.Input.ReportPress(place, finger);
        World.Step();
        foreach (var (finger, place) in places.Take(3).Index()) World.Ui.Input.ReportRelease(place, finger);
        World.Step();
    }

    void WriteInto(BaseWnd window, string name)
    {
        foreach (var text in odd)
        {
            if (window.IsDestroyed && Open(name) is { } next) window = next;
            if (window.IsDestroyed || window.Node.GetAll<UIInput>().Where(static field => field.Node.ActiveInHierarchy).ToArray() is not { Length: > 0 } fields) return;
            foreach (var field in fields)
            {
                new Hand(World).Click(field.Node);
                World.Ui.Input.ReportText(text);
                World.Step();
            }
            World.Ui.Input.ReportKey(EditKey.Enter);
            Run(5);
            TouchButtons(name, Buttons);
            if (!GetsFree()) return;
        }
    }
}
