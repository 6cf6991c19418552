using System.IO.Compression;

namespace Client.Tests.Net;

public class FramingTests : GameFixture
{
    readonly NetMsgWriter writer = new();
    readonly NetMsgReader reader = new();
    readonly List<base_message> received = [];

    public FramingTests() => LoggerHelper.ToConsole = false;

    /// <summary>Messages, each with the exact bytes of the frame that the servers expect for it.</summary>
    public static TheoryData<string, base_message> Frames => new()
    {
        { "0007 00 0023 000003E8", new heart_beat_c2s(1000) },
        { "0003 00 0010", new init_module_c2s() },
        { "0003 00 024B", new client_back_home_c2s() },
        { "0016 00 0020 01 0000000000000001 0000 0000 0000 00000000", new tcp_connect_c2s(1, 1, "", "", "", 0) },
        { "000E 00 0246 6553F100 0008 0000002F 03", new server_day_change_s2c(1_700_000_000, 8, 47, 3) },
        { "0011 00 000E 0000000000000005 0001 07D2 001E", new init_role_info_s2c(new o(5, [new kvobject { key = 2002, value = (short)30 }])) },
        { "0005 00 0053 0000", new object_update_s2c([]) },
        { "0005 00 001C 0000", new user_logout_s2c([]) },
    };

    [Theory]
    [MemberData(nameof(Frames))]
    public void Message_frames_have_a_fixed_binary_format(string expected, base_message message) =>
        Assert.Equal(expected.Replace(" ", ""), Convert.ToHexString(writer.MakeStream(message)!));

    [Fact]
    public void Message_batches_have_a_fixed_binary_format() =>
        Assert.Equal("0002" + "0001" + "0003000010" + "0002" + "000D000011" + "0000" + "0000" + "0000" + "00000001",
            Convert.ToHexString(new HttpMsgWriter().Writer([new init_module_c2s(), new user_request_info_c2s("", "", "", 1)])!));

    [Fact]
    public void Response_to_another_request_is_rejected_completely()
    {
        CollectMessages<heart_beat_s2c>(heart_beat_s2c.MSG_ID);
        var reply = new HttpMsgWriter().Writer([new heart_beat_s2c(1, 0), new user_request_info_s2c(7)])!;
        Assert.False(new HttpMsgReader().Read(reply, 8));
        MessagePump.Instance.proMsg();
        Assert.Empty(received);
        Assert.True(new HttpMsgReader().Read(reply, 7));
        MessagePump.Instance.proMsg();
        Assert.Single(received);
    }

    [Fact]
    public void Response_with_a_missing_number_or_extra_data_counts_once()
    {
        CollectMessages<heart_beat_s2c>(heart_beat_s2c.MSG_ID);
        CollectMessages<user_request_info_s2c>(user_request_info_s2c.MSG_ID);
        byte[] reply = [.. new HttpMsgWriter().Writer([new heart_beat_s2c(1, 0)])!, 0, 0, 7];
        Assert.True(new HttpMsgReader().Read(reply, 8));
        MessagePump.Instance.proMsg();
        Assert.Equal(2, received.Count);
        Assert.Equal(8u, Assert.IsType<user_request_info_s2c>(received[1]).sn);
    }

    [Fact]
    public void Failing_handler_loses_only_its_own_message()
    {
        NetMsgDispatch.Instance.AddHandler(heart_beat_s2c.MSG_ID, _ => throw new InvalidOperationException("a handler's fault"));
        CollectMessages<tcp_serial_number_s2c>(tcp_serial_number_s2c.MSG_ID);
        MessagePump.Instance.add(new heart_beat_s2c(1, 0), new tcp_serial_number_s2c(2));
        MessagePump.Instance.proMsg();
        Assert.Single(received);
        Assert.Contains(Errors, error => error.Contains("a handler's fault"));
    }

    [Fact]
    public void Too_many_messages_are_detected()
    {
        var frame = writer.MakeStream(new client_log_fetch_s2c(new string('a', 65_000)))![2..];
        for (var i = 0; i < 900; i++) MessagePump.Instance.receive(frame);
        Assert.False(MessagePump.Instance.IsFlooded);
        for (var i = 0; i < 200; i++) MessagePump.Instance.receive(frame);
        Assert.True(MessagePump.Instance.IsFlooded);
        MessagePump.Instance.proMsg();
        Assert.False(MessagePump.Instance.IsFlooded);
    }

    [Fact]
    public void Oversized_message_is_refused_and_the_rest_of_its_batch_is_sent()
    {
        // The largest possible frame. Its length field allows 65,535 bytes, 5 of which are used by the ID, the flag and the text's length.
        var largest = new client_log_fetch_s2c(new string('a', 65_530));
        Assert.Equal(65_537, writer.MakeStream(largest)!.Length);
        var tooLarge = new client_log_fetch_s2c(new string('a', 65_531));
        Assert.Null(writer.MakeStream(tooLarge));
        var batch = new HttpMsgWriter().Writer([tooLarge, new init_module_c2s()]);
        Assert.Equal("0001" + "0001" + "0003000010", Convert.ToHexString(batch!));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(100_000)]
    public void Frames_are_complete_and_in_order_however_the_data_is_split(int piece)
    {
        CollectMessages<heart_beat_s2c>(heart_beat_s2c.MSG_ID);
        CollectMessages<client_log_fetch_s2c>(client_log_fetch_s2c.MSG_ID);
        var bytes = Enumerable.Range(0, 20).SelectMany(i => writer.MakeStream(new heart_beat_s2c((uint)i, 0))!)
            .Concat(writer.MakeStream(new client_log_fetch_s2c(new string('a', 65_530)))!)
            .Concat(writer.MakeStream(new heart_beat_s2c(20, 0))!).ToArray();
        for (var at = 0; at < bytes.Length; at += piece) reader.Read(bytes, Math.Min(piece, bytes.Length - at), at);
        MessagePump.Instance.proMsg();
        Assert.Equal(Enumerable.Range(0, 21), received.OfType<heart_beat_s2c>().Select(beat => (int)beat.time));
        Assert.Equal(22, received.Count);
    }

    [Fact]
    public void Invalid_frames_are_dropped_and_the_next_one_is_processed()
    {
        CollectMessages<user_request_info_s2c>(user_request_info_s2c.MSG_ID);
        var answer = writer.MakeStream(new user_request_info_s2c(7))!;
        string[] faulty =
        [
            "0003 00 FFFF", // The message ID is unknown.
            "0003 00 0011", // Only the client sends messages with this ID.
            "0005 00 0013 0000", // The frame is cut off within its field.
            "0000", "0001 00", // The frames are too short for an ID.
            "0007 01 0013 00000007", // The frame is marked as compressed but is not, so it is read as plain data.
            "0009 00 0013 00000007 FFFF", // The frame is longer than its fields.
        ];
        foreach (var frame in faulty.Select(hex => Convert.FromHexString(hex.Replace(" ", "")))) reader.Read(frame, frame.Length, 0);
        reader.Read(answer, answer.Length, 0);
        MessagePump.Instance.proMsg();
        Assert.Equal([7u, 7, 7], received.Cast<user_request_info_s2c>().Select(answer => answer.sn));
        var log = WrittenLog.Of(DataFolder);
        Assert.Contains(" msgID=65535", log);
        Assert.Contains(" msgID=17", log);
    }

    [Fact]
    public void Uncompressed_frame_is_accepted_even_if_it_starts_like_a_compressed_one()
    {
        var frame = new PacketStream([1, 0x08, 0x7A, 0, 0, 0, 7]);
        Assert.Equal(7, Assert.IsType<zombie_interrupt_attack_success_s2c>(MessagePump.Instance.decode(frame)).id);
    }

    [Theory]
    [InlineData(1, 1000, true)]
    [InlineData(2, 60_000, true)]
    // A frame of about 40 KB that inflates to 40 MB.
    [InlineData(1, 40_000_000, false)]
    public void Compressed_frames_are_inflated_up_to_a_limit(byte flag, int size, bool arrives)
    {
        CollectMessages<client_log_fetch_s2c>(client_log_fetch_s2c.MSG_ID);
        using var packed = new MemoryStream();
        using (var zip = new ZLibStream(packed, CompressionLevel.SmallestSize, leaveOpen: true))
        {
            zip.Write([0x02, 0x4A, (byte)(size >> 8), (byte)size]);
            zip.Write(Enumerable.Repeat((byte)'a', size).ToArray());
        }
        MessagePump.Instance.receive([flag, .. packed.ToArray()]);
        MessagePump.Instance.proMsg();
        Assert.Equal(arrives ? [size] : [], received.Cast<client_log_fetch_s2c>().Select(message => message.data.Length));
    }

    [Fact]
    public void Handlers_run_in_the_order_in_which_they_were_added()
    {
        var log = new List<string>();
        void First(base_message _) => log.Add("first");
        void Second(base_message _) => log.Add("second");
        var dispatch = NetMsgDispatch.Instance;
        var message = new base_message(65_000);
        Assert.False(dispatch.DispatchEvnet(message));
        dispatch.AddHandler(message.msgid, First);
        dispatch.AddHandler(message.msgid, Second);
        dispatch.AddHandler(message.msgid, First);
        Assert.True(dispatch.DispatchEvnet(message));
        dispatch.RemoveHandler(message.msgid, First);
        dispatch.DispatchEvnet(message);
        Assert.Equal(["first", "second", "first", "first", "second"], log);
        dispatch.RemoveHandler(message.msgid, First);
        dispatch.RemoveHandler(message.msgid, Second);
        Assert.False(dispatch.DispatchEvnet(message));
    }

    void CollectMessages<T>(uint id) where T : base_message => NetMsgDispatch.Instance.AddHandler(id, message => received.Add((T)message));
}
