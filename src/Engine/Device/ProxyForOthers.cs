using System.Net;

namespace Engine;

/// <summary>The machine's proxy, for all but servers on this machine: it would look for these at its own place, or refuse.</summary>
sealed class ProxyForOthers(IWebProxy machines) : IWebProxy
{
    public ICredentials? Credentials
    {
        get => machines.Credentials;
        set => machines.Credentials = value;
    }

    public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : machines.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || machines.IsBypassed(host);
}
