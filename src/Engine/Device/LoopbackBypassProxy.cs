using System.Net;

namespace Engine;

/// <summary>
/// Uses the system's proxy, except for servers on this machine. The proxy would look for those on its own machine, or refuse the request.
/// </summary>
sealed class LoopbackBypassProxy(IWebProxy machines) : IWebProxy
{
    public ICredentials? Credentials
    {
        get => machines.Credentials;
        set => machines.Credentials = value;
    }

    public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : machines.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || machines.IsBypassed(host);
}
