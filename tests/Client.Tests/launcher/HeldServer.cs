using Engine;

namespace Client.Tests.Launcher;

/// <summary>A server that keeps some requests waiting until the test releases them.</summary>
sealed class HeldServer(Func<string, string?> answer, Func<string, bool> isHeld) : HttpMessageHandler
{
    readonly List<(string Address, TaskCompletionSource<HttpResponseMessage> Answer)> held = [];

    /// <summary>The number of requests that were held, including those that were released.</summary>
    public int Count => held.Count;

    public void Release(int index)
    {
        held[index].Answer.SetResult(ResponseTo(held[index].Address));
        SpinWait.SpinUntil(() => !WebCall.HasActiveRequests, 200);
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var address = request.RequestUri!.AbsoluteUri;
        if (!isHeld(address)) return Task.FromResult(ResponseTo(address));
        held.Add((address, new TaskCompletionSource<HttpResponseMessage>()));
        return held[^1].Answer.Task;
    }

    HttpResponseMessage ResponseTo(string address) => answer(address) is { } text
        ? new HttpResponseMessage { Content = new StringContent(text) }
        : new HttpResponseMessage(System.Net.HttpStatusCode.BadGateway);
}
