using Client;
using Engine;
using MemoryPack;

namespace Bench;

/// <summary>
/// Measures how fast the client handles received data: it splits the stream of bytes into the protocol's frames, decodes them, and passes them to
/// their handlers.
/// </summary>
[Comparison("receive 100,000 frames and hand them to their handlers", "MemoryPack, which only decodes", aim: 2.5)]
public class FrameBench
{
    const int Count = 100_000;
    const int ReceiveSize = 65_535;

    readonly byte[] stream;
    readonly byte[][] peerFrames;
    readonly NetMsgReader reader = new();
    long idSum;

    public FrameBench()
    {
        Global.schedulerMgr = new Node("game", world: new World()).Add<SchedulerManager>();
        var writer = new NetMsgWriter();
        stream = [.. Enumerable.Range(0, Count).SelectMany(i => writer.MakeStream(Message(i))!)];
        peerFrames = [.. Enumerable.Range(0, Count).Select(i => MemoryPackSerializer.Serialize(PeerRecord.Of(Message(i).record)))];
        NetMsgDispatch.Instance.AddHandler(robot_make_record_add_s2c.MSG_ID, message => idSum += ((robot_make_record_add_s2c)message).record.id);
    }

    static robot_make_record_add_s2c Message(int i) =>
        new(1, new robot_make_record(i, 1000 + i, $"Player {i * 7919L}", (ushort)i, (ushort)(i * 2), (ushort)(i * 3)));

    [Benchmark]
    public long Ours()
    {
        for (var at = 0; at < stream.Length; at += ReceiveSize)
        {
            reader.Read(stream, Math.Min(ReceiveSize, stream.Length - at), at);
            MessagePump.Instance.proMsg();
        }
        return idSum;
    }

    [Benchmark(Baseline = true)]
    public long Peer()
    {
        foreach (var frame in peerFrames) idSum += MemoryPackSerializer.Deserialize<PeerRecord>(frame)!.id;
        return idSum;
    }
}
