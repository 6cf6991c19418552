using System.Net;

namespace Engine;

/// <summary>The system's proxy, except for servers on this machine: a proxy would look for them on its own machine, or refuse.</summary>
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
