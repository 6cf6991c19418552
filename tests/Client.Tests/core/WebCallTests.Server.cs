namespace Client.Tests.Core;

public partial class WebCallTests
{
    /// <summary>A web that a test answers.</summary>
    internal sealed class Server(Func<HttpRequestMessage, HttpResponseMessage> answer) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(answer(request));
    }
}
