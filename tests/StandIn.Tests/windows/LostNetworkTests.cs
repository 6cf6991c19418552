using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// The connection is lost while a window is open and its buttons are clicked. When the connection is back, the player must not be stuck.
/// </summary>
public sealed class LostNetworkTests : WindowWalk
{
    const int ButtonsPerWindow = 4;

    readonly Network network = new();

    /// <param name="isHeard">Whether requests reach the server, and only the responses are lost.</param>
    [Theory(Explicit = true)]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_window_works_again_once_the_network_is_back(bool isHeard)
    {
        List<string> stuck = [];
        var windows = 0;
        WebCall.Transport = network;
        foreach (var name in AllWindows().Except(ExitWindows))
        {
            if (Open(name) is null) continue;
            windows++;
            network.Fault = isHeard ? Fault.LoseResponses : Fault.NoNetwork;
            UseWindow(name);
            Assert.True(Global.gameState == GameState.GAMING, $"{name} leads out of the game");
            network.Fault = Fault.None;
            if (!WaitUntilFree()) stuck.Add($"{name}: {State}");
        }
        Assert.True(stuck.Count == 0, string.Join('\n', stuck));
        Assert.True(windows >= MinWindows, $"only {windows} windows were opened");
    }

    void UseWindow(string window)
    {
        TouchButtons(window, ButtonsPerWindow);
        Run(2 * Clock.FramesPerSecond);
    }

    enum Fault { None, NoNetwork, LoseResponses }

    sealed class Network() : DelegatingHandler(new SocketsHttpHandler())
    {
        public volatile Fault Fault;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            if (Fault == Fault.NoNetwork) throw new HttpRequestException("There is no network");
            var answer = await base.SendAsync(request, cancel);
            return Fault == Fault.None ? answer : throw new HttpRequestException("The answer was lost");
        }
    }
}
