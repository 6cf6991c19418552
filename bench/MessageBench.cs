using MemoryPack;

namespace Bench;

[Comparison("encode and decode a message with 50 records of 6 fields", "MemoryPack", aim: 1)]
public class MessageBench
{
    const int HeaderLength = 5;

    readonly robot_reinit_s2c message = new([], [.. Enumerable.Range(0, 50).Select(Record)]);
    readonly PeerMessage peerMessage = new() { self_records = [.. Enumerable.Range(0, 50).Select(Record).Select(PeerRecord.Of)] };

    static robot_make_record Record(int i) => new(i, 1000 + i, $"Player {i * 7919}", (ushort)i, (ushort)(i * 2), (ushort)(i * 3));

    [Benchmark]
    public base_message Ours()
    {
        var received = new PacketStream(message.toByteArray());
        received.MemStream.Position = HeaderLength;
        return robot_reinit_s2c.frompacket(received);
    }

    [Benchmark(Baseline = true)]
    public PeerMessage? Peer() => MemoryPackSerializer.Deserialize<PeerMessage>(MemoryPackSerializer.Serialize(peerMessage));
}

[MemoryPackable]
public partial class PeerMessage
{
    public PeerRecord[] maker_list = [];
    public PeerRecord[] self_records = [];
}

[MemoryPackable]
public partial class PeerRecord
{
    public int id;
    public int robot_protoid;
    public string rolename = "";
    public ushort alpha;
    public ushort beta;
    public ushort gamma;

    public static PeerRecord Of(robot_make_record from) => new()
    {
        id = from.id, robot_protoid = from.robot_protoid, rolename = from.rolename, alpha = from.alpha, beta = from.beta, gamma = from.gamma,
    };
}
