using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>The connection is lost while a window stands and its buttons are touched. Once it is back, nothing holds the player.</summary>
public sealed class LostNetworkTests : WindowWalk
{
    const int Buttons = 4, Patience = 30 * Clock.FramesPerSecond;

    /// <summary>Their buttons lead out of the game.</summary>
    static readonly string[] exits = [WndNameDefine.SETTING_WND];

    readonly Network network = new();

    /// <param name="isHeard">The servers do what they are asked for, and the answer is lost.</param>
    [Theory(Explicit = true)]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_window_goes_on_once_the_network_is_back(bool isHeard)
    {
        List<string> stuck = [];
        var windows = 0;
        WebCall.Transport = network;
        foreach (var name in AllWindows().Except(exits))
        {
            if (Open(name) is null) continue;
            windows++;
            network.Fault = isHeard ? Fault.LosesAnswers : Fault.IsAway;
            Touch(name);
            Assert.True(Global.gameState == GameState.GAMING, $"{name} leads out of the game");
            network.Fault = Fault.None;
            if (!GetsFree()) stuck.Add($"{name}: {State}");
        }
        Assert.True(stuck.Count == 0, string.Join('\n', stuck));
        Assert.True(windows >= Expected, $"only {windows} windows were opened");
    }

    void Touch(string window)
    {
        foreach (var button in Button.Within(World, building: 0).Where(button => button.Window == window && !button.Name.Contains("close", StringComparison.OrdinalIgnoreCase)).Take(Buttons).ToArray())
        {
            // Its question lies over the window, with a way out of the game.
            if (DialogManager.Instance.TopDialog is not null) break;
            if (button.Node is { IsDestroyed: false, ActiveInHierarchy: true }) new Hand(World).Click(button.Node);
            Run(12);
        }
        Run(2 * Clock.FramesPerSecond);
    }

    /// <summary>The player says that he wants to go on whenever he is asked.</summary>
    bool GetsFree()
    {
        for (var frame = 1; frame <= Patience; frame++)
        {
            Run(1);
            if (Global.gameState != GameState.GAMING) return false;
            var question = DialogManager.Instance.TopDialog;
            if (question is null && !LoadingManager.Instance.Jobs.Any() && !NetWorkManager.Instance.IsWaiting) return true;
            if (question is null || frame % Clock.FramesPerSecond > 0) continue;
            string[] answers = ["BtnCancel", "BtnMid"];
            var yes = answers.Select(answer => question.Node.Find($"actionnode/shownode/Bottom/{answer}")).FirstOrDefault(static button => button is { ActiveInHierarchy: true });
            if (yes is not null) new Hand(World).Click(yes);
        }
        return false;
    }

    enum Fault { None, IsAway, LosesAnswers }

    sealed class Network() : DelegatingHandler(new SocketsHttpHandler())
    {
        public volatile Fault Fault;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            if (Fault == Fault.IsAway) throw new HttpRequestException("There is no network");
            var answer = await base.SendAsync(request, cancel);
            return Fault == Fault.None ? answer : throw new HttpRequestException("The answer was lost");
        }
    }
}
