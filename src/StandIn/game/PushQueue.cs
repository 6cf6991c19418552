namespace StandIn;

/// <summary>
/// Messages that a role's client has not confirmed yet. They are sent over the push channel, with a number that the client confirms. Without a push
/// channel, they are included in the next response.
/// </summary>
[SavedAs("News")]
public sealed class PushQueue
{
    public uint LastSn;
    public List<Item> Items = [];
    /// <summary>
    /// Whether a response was sent before the client had confirmed all pushed messages. A pushed message may then arrive after the response, although
    /// its values are older than those in the response.
    /// </summary>
    public bool IsOvertaken;

    public sealed class Item
    {
        /// <summary>The number under which the message was pushed. 0 if it was not pushed yet.</summary>
        public uint Sn;
        public byte[] Frame = [];
    }

    public void Add(base_message message) => Items.Add(new Item { Frame = MessageFraming.Encode(message) });

    /// <summary>Removes and returns the messages that were not pushed, so that a response can include them.</summary>
    public List<byte[]> TakeUnpushed()
    {
        var frames = Items.Where(item => item.Sn == 0).Select(item => item.Frame).ToList();
        if (frames.Count > 0) Items.RemoveAll(item => item.Sn == 0);
        return frames;
    }

    public void Confirm(uint sn)
    {
        Items.RemoveAll(item => item.Sn != 0 && item.Sn <= sn);
        IsOvertaken &= HasUnconfirmedMessages;
    }

    /// <summary>Whether pushed messages are still unconfirmed.</summary>
    [JsonIgnore] public bool HasUnconfirmedMessages => Items.Exists(static item => item.Sn != 0);

    public void MarkOvertaken() => IsOvertaken |= HasUnconfirmedMessages;

    /// <summary>Marks unconfirmed messages as not pushed, so that they are sent again.</summary>
    public void Requeue() => Items.ForEach(static item => item.Sn = 0);

    /// <summary>Returns the messages that have not been pushed yet, followed by the number that the client must confirm.</summary>
    public byte[] Push()
    {
        var due = Items.FindAll(static item => item.Sn == 0);
        if (due.Count == 0) return [];
        LastSn++;
        foreach (var item in due) item.Sn = LastSn;
        return [.. due.SelectMany(item => item.Frame), .. MessageFraming.Encode(new tcp_serial_number_s2c(LastSn))];
    }
}
