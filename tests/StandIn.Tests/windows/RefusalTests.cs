using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// The server refuses everything that a window's buttons request. The player must not get stuck, and must be able to send the same request again.
/// </summary>
public sealed class RefusalTests : WindowWalk
{
    const int MaxButtons = 20;

    /// <summary>Windows with buttons that can lead to a logout or to a restart of the game.</summary>
    static readonly string[] excludedWindows = ["LanguageSettingWnd", "AccountInfoWnd", "AccountLogoutWnd", "PlayerMsgWnd"];

    /// <summary>
    /// Buttons that do not repeat their request if they are clicked twice in a row. A tab repeats its request only after a different tab was
    /// selected, and the list of bosses only after some seconds.
    /// </summary>
    static readonly string[] later = ["/LeftTabNode/", "/ZomFriendBossWnd/NormalNode/BottomNode/UpdateBtn"];

    readonly RequestBlocker blocker = new();

    [Fact(Explicit = true)]
    public void Refused_request_can_be_repeated()
    {
        List<string> faults = [];
        var refused = 0;
        WebCall.Transport = blocker;
        foreach (var name in AllWindows().Except(ExitWindows).Except(excludedWindows))
        {
            if (Open(name) is null) continue;
            for (var index = 0; index < MaxButtons; index++)
            {
                RandomClicker.CloseTips(World);
                // Opens the window again if the previous button has led to a different one.
                if (ButtonAt(name, index) is null) Open(name);
                if (ButtonAt(name, index) is not { } button) break;
                var label = $"{name} {button.Path}";
                blocker.IsBlocking = true;
                var first = ClickButton(button);
                refused += first.Length;
                if (first.Length > 0 && !Array.Exists(later, label.Contains) && ButtonsOf(name).Contains(button) && ClickButton(button).Length == 0)
                    faults.Add($"{label}: {first[0]} was refused, and a second click does not send it again");
                blocker.IsBlocking = false;
                if (!WaitUntilFree()) faults.Add($"{label}: {State}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.True(refused >= MinWindows, $"only {refused} requests were refused");
    }

    Node? ButtonAt(string window, int index) => ButtonsOf(window).ElementAtOrDefault(index);

    IEnumerable<Node> ButtonsOf(string window) => Button.FindAll(World, building: 0)
        .Where(button => button.Window == window && !button.Name.Contains("close", StringComparison.OrdinalIgnoreCase)).Select(static button => button.Node);

    string[] ClickButton(Node button)
    {
        blocker.BlockedRequests.Clear();
        new Hand(World).Click(button);
        Run(Clock.FramesPerSecond);
        if (blocker.BlockedRequests.IsEmpty && DialogManager.Instance.CommonDialog?.Node.Find("actionnode/shownode/Bottom/BtnOK") is { ActiveInHierarchy: true } yes)
            new Hand(World).Click(yes);
        Run(Clock.FramesPerSecond);
        return [.. blocker.BlockedRequests];
    }

    sealed class RequestBlocker() : DelegatingHandler(new SocketsHttpHandler())
    {
        public volatile bool IsBlocking;

        public System.Collections.Concurrent.ConcurrentQueue<string> BlockedRequests { get; } = new();

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            if (IsBlocking && request.Content is { } content && HttpFrames.getFrames(await content.ReadAsByteArrayAsync(cancel)) is { Count: 2 } frames
                && frames.ConvertAll(MessageFraming.Decode) is [{ } sent and not fetch_http_msg_c2s, user_request_info_c2s info] && StandIn.RefusalMessages.For(sent, Refusal.Failed) is { } error)
            {
                BlockedRequests.Enqueue(sent.GetType().Name);
                return new HttpResponseMessage { Content = new ByteArrayContent(HttpMsgWriter.Join([MessageFraming.Encode(error), MessageFraming.Encode(new user_request_info_s2c(info.sn))])) };
            }
            return await base.SendAsync(request, cancel);
        }
    }
}
