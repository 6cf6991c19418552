namespace Client.Tests.Core;

public partial class WebCallTests
{
    /// <summary>Answers all web requests with a function of the test.</summary>
    internal sealed class Server(Func<HttpRequestMessage, HttpResponseMessage> answer) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(answer(request));
    }
}
