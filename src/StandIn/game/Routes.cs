using Microsoft.AspNetCore.Http;

namespace StandIn;

public sealed class Routes
{
    readonly Dictionary<uint, Action<RequestContext, base_message>> handlers = [];

    /// <summary>The handlers of web requests that are not batches of game messages, by path.</summary>
    internal Dictionary<string, Page> Pages { get; } = [];

    /// <summary>
    /// Registers a handler for a request of a role in the game. The handler responds with <see cref="Role.Send"/> and refuses by throwing a
    /// <see cref="Refusal"/>.
    /// </summary>
    public void Msg<T>(Action<Role, T> answer) where T : base_message, new() =>
        Login<T>((context, message) => answer(context.Role ?? throw new Refusal(Refusal.Failed), message));

    /// <summary>Registers a handler for a request of a logged-in account, which may not have a role yet.</summary>
    public void Login<T>(Action<RequestContext, T> answer) where T : base_message, new()
    {
        if (!handlers.TryAdd(new T().msgid, (context, message) => answer(context, (T)message)))
            throw new InvalidOperationException($"Two features handle {typeof(T).Name}");
    }

    /// <summary>
    /// Registers a handler for a web request. The handler's result is sent as a download if it is a file, unchanged if it is text, and as JSON
    /// otherwise. Null causes a 404 error.
    /// </summary>
    /// <param name="prepare">Returns slow work that must be done before the handler is called, such as hashing a password. Null if there is none.
    /// Other requests can be processed during this work, but not while this function runs.</param>
    public void Web(string path, Func<WebRequest, object?> answer, Func<WebRequest, Func<Task>?>? prepare = null) => Pages.Add(path, new Page(answer, prepare));

    internal Action<RequestContext, base_message>? Find(uint message) => handlers.GetValueOrDefault(message);

    internal bool HasHandler(uint message) => handlers.ContainsKey(message);
}

sealed record Page(Func<WebRequest, object?> Answer, Func<WebRequest, Func<Task>?>? Prepare);

public sealed class WebRequest(Dictionary<string, string> values, IFormFileCollection? files, Secrets secrets)
{
    public string this[string name] => values.GetValueOrDefault(name, "");

    /// <summary>
    /// NewPassword is the digest of a new account's password. IsProven is whether the request contains the correct password of an existing account.
    /// Both are calculated before the handler is called. Hashing a password is slow, and no other request can be processed while a handler runs.
    /// </summary>
    internal PasswordDigest? NewPassword { get; set; }
    internal bool IsProven { get; set; }

    /// <summary>Whether the request is signed with the servers' secret. Other programs can reach the ports, but do not know this secret.</summary>
    public bool IsOwn(params string[] names) => Publishers.IsSigned(this, '@', secrets.WebSignSalt, names);

    /// <summary>Returns a file from a form, or null. Check the sender before calling this, since it reads the whole file into memory.</summary>
    public byte[]? File(string name)
    {
        if (files?[name] is not { } file) return null;
        using var bytes = new MemoryStream();
        file.CopyTo(bytes);
        return bytes.ToArray();
    }
}
