namespace Client.Tests.Exploration;

sealed class Outbox : IDisposable
{
    readonly List<base_message> sent = [];

    public Outbox() => SetPatch((_, arguments) =>
    {
        sent.Add((base_message)arguments[0]!);
        return null;
    });

    public IReadOnlyList<base_message> Sent => sent;

    /// <summary>Returns the messages since the last call, each with the value of its first field.</summary>
    public string Read()
    {
        var read = string.Join(", ", sent.Select(static message =>
            $"{message.GetType().Name[..^4]} {message.GetType().GetFields().Where(static field => !field.IsStatic && field.DeclaringType != typeof(base_message)).Select(field => field.GetValue(message)).FirstOrDefault()}".Trim()));
        sent.Clear();
        return read;
    }

    public void Dispose() => SetPatch(null);

    static void SetPatch(PatchBody? body)
    {
        foreach (var slot in MethodSlots.Of(typeof(NetWorkManager), nameof(NetWorkManager.SendMsg))) slot.Fill(body);
    }
}
