using System.Text.Json.Serialization;

namespace StandIn;

/// <summary>
/// What a role's client has still to hear. It travels over the push channel, numbered until the client confirms the
/// number; without a channel the next answer takes it along.
/// </summary>
[SavedAs("News")]
public sealed class PushQueue
{
    public uint LastSn;
    public List<Item> Items = [];
    /// <summary>An answer has told something since the oldest of them was pushed.</summary>
    public bool IsOvertaken;

    public sealed class Item
    {
        /// <summary>0 while it has not been pushed.</summary>
        public uint Sn;
        public byte[] Frame = [];
    }

    public void Add(base_message message) => Items.Add(new Item { Frame = MessageFraming.Encode(message) });

    /// <summary>What has never been pushed, for an answer to take along.</summary>
    public List<byte[]> TakeUnpushed()
    {
        var frames = Items.Where(item => item.Sn == 0).Select(item => item.Frame).ToList();
        if (frames.Count > 0) Items.RemoveAll(item => item.Sn == 0);
        return frames;
    }

    public void Confirm(uint sn)
    {
        Items.RemoveAll(item => item.Sn != 0 && item.Sn <= sn);
        IsOvertaken &= IsUnderWay;
    }

    /// <summary>Something was pushed and never confirmed.</summary>
    [JsonIgnore] public bool IsUnderWay => Items.Exists(static item => item.Sn != 0);

    public void Overtake() => IsOvertaken |= IsUnderWay;

    /// <summary>What was pushed and never confirmed has still to leave.</summary>
    public void Recall() => Items.ForEach(static item => item.Sn = 0);

    /// <summary>All that is new, closed by its number.</summary>
    public byte[] Push()
    {
        var due = Items.FindAll(static item => item.Sn == 0);
        if (due.Count == 0) return [];
        LastSn++;
        foreach (var item in due) item.Sn = LastSn;
        return [.. due.SelectMany(item => item.Frame), .. MessageFraming.Encode(new tcp_serial_number_s2c(LastSn))];
    }
}
