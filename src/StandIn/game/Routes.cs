using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>Who answers which request.</summary>
public sealed class Routes
{
    readonly Dictionary<uint, Action<RequestContext, base_message>> handlers = [];

    /// <summary>The addresses of plain web requests, with what answers them.</summary>
    internal Dictionary<string, Page> Pages { get; } = [];

    /// <summary>A request of a role that is in the game. Progress is told by <see cref="Role.Send"/>, a refusal thrown.</summary>
    public void Msg<T>(Action<Role, T> answer) where T : base_message, new() =>
        Login<T>((asker, message) => answer(asker.Role ?? throw new Refusal(Refusal.Failed), message));

    /// <summary>A request of somebody who has logged in and may have no role yet.</summary>
    public void Login<T>(Action<RequestContext, T> answer) where T : base_message, new()
    {
        if (!handlers.TryAdd(new T().msgid, (asker, message) => answer(asker, (T)message)))
            throw new InvalidOperationException($"Two features answer {typeof(T).Name}");
    }

    /// <summary>A request of the web: a text is answered as it is, a file as a download, anything else as JSON, and none with 404.</summary>
    /// <param name="prepare">Work that takes long, if there is any: others are answered while it goes on. Only what is looked up for it has to wait for them.</param>
    public void Web(string path, Func<WebRequest, object?> answer, Func<WebRequest, Func<Task>?>? prepare = null) => Pages.Add(path, new Page(answer, prepare));

    internal Action<RequestContext, base_message>? Find(uint message) => handlers.GetValueOrDefault(message);

    internal bool Answers(uint message) => handlers.ContainsKey(message);
}

sealed record Page(Func<WebRequest, object?> Answer, Func<WebRequest, Func<Task>?>? Prepare);

/// <summary>The values of a web request, be they in its address or in a form.</summary>
public sealed class WebRequest(Dictionary<string, string> values, IFormFileCollection? files, Secrets secrets)
{
    /// <summary>Empty when it is missing.</summary>
    public string this[string name] => values.GetValueOrDefault(name, "");

    /// <summary>The password that came with it, once that has been worked on: as it is to be kept, and whether it is that of the account.</summary>
    internal PasswordDigest? NewPassword { get; set; }
    internal bool IsProven { get; set; }

    /// <summary>Comes from a game that knows these servers' secrets, and not from whoever else reaches this machine's ports.</summary>
    public bool IsOwn(params string[] names) => Publishers.IsSigned(this, '@', secrets.WebSignSalt, names);

    /// <summary>What was sent as a file of a form. Ask first who sends it: until then it takes no memory.</summary>
    public byte[]? File(string name)
    {
        if (files?[name] is not { } file) return null;
        using var bytes = new MemoryStream();
        file.CopyTo(bytes);
        return bytes.ToArray();
    }
}
