using Engine;

namespace App;

/// <summary>Simulates a connection that is slow and loses every twentieth request.</summary>
sealed class WeakNetwork() : DelegatingHandler(WebCall.CreateNetworkHandler())
{
    const double LossRate = 0.05;

    static readonly TimeSpan delay = TimeSpan.FromMilliseconds(300);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        await Task.Delay(delay, cancel);
        if (Random.Shared.NextDouble() < LossRate) throw new HttpRequestException("The simulated slow network has lost this request");
        return await base.SendAsync(request, cancel);
    }
}
