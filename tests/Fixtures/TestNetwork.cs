using System.Net;
using System.Runtime.CompilerServices;

namespace Client.Tests;

static class TestNetwork
{
    /// <summary>Tests only use servers on this machine. If the environment names a proxy, it would refuse these requests.</summary>
    [ModuleInitializer]
    internal static void BypassProxy() => HttpClient.DefaultProxy = new WebProxy();
}
