namespace Client.Tests.Wire;

public class MessageTests
{
    const int HeaderLength = 5;

    static IEnumerable<Type> ConcreteTypes<T>() =>
        typeof(base_message).Assembly.GetTypes().Where(type => type.IsAssignableTo(typeof(T)) && !type.IsInterface && type != typeof(base_message));

    [Fact]
    public void Every_message_and_record_is_decoded_as_it_was_sent()
    {
        var samples = new Samples(seed: 1);
        foreach (var type in ConcreteTypes<base_message>())
        {
            var sent = (base_message)samples.Make(type);
            var decode = MessageTable.GetDecoder(sent.msgid) ?? ClientMessageTable.GetDecoder(sent.msgid) ?? cash_recv_suc_s2c.frompacket;
            Assert.Equal(Samples.Show(sent), Samples.Show(decode(Body(sent))));
        }
        foreach (var type in ConcreteTypes<packobject>())
        {
            var sent = (packobject)samples.Make(type);
            var pack = new PacketStream();
            Assert.True(sent.encode(pack));
            var received = (packobject)Activator.CreateInstance(type)!;
            Assert.True(received.decode(new PacketStream(pack.getBuff())));
            Assert.Equal(Samples.Show(sent), Samples.Show(received));
        }
    }

    [Fact]
    public void Message_table_covers_all_ranges_of_server_messages()
    {
        uint[] ends = [176, 504, 754, 925, 1072, 1302, 1510, 1729, 1944, 2087, 2275, 2530, 2742, 2977];
        int[] expected = [66, 70, 79, 63, 61, 74, 73, 68, 74, 69, 78, 75, 79, 81];
        var known = Enumerable.Range(0, 3000).Where(id => MessageTable.GetDecoder((uint)id) is not null).ToList();

        var counts = ends.Select((end, i) => known.Count(id => id <= end && (i == 0 || id > ends[i - 1])));

        // Allows more messages than expected, since features can add their own.
        Assert.All(counts.Zip(expected), static pair => Assert.InRange(pair.First, pair.Second, int.MaxValue));
        Assert.All(known, id => Assert.NotNull(MessageTable.GetHandler((uint)id)));
        Assert.Null(MessageTable.GetDecoder(server_version_c2s.MSG_ID));
        Assert.Null(MessageTable.GetDecoder(cash_recv_suc_s2c.MSG_ID));
        Assert.IsType<server_version_c2s>(ClientMessageTable.GetDecoder(server_version_c2s.MSG_ID)!(new PacketStream()));
    }

    [Fact]
    public void Truncated_message_fails_but_extra_bytes_are_ignored()
    {
        byte[] whole = [0, 0, 0, 7, 0, 8, 9, 9, 9];
        Assert.Equal(7, ((role_deleting_s2c)role_deleting_s2c.frompacket(new PacketStream([0, 0, 0, 0, 0, 0, 0, 7, 0, 0, 0, 1, 99]))).roleid);
        Assert.Throws<EndOfStreamException>(() => server_day_change_s2c.frompacket(new PacketStream(whole)));
    }

    [Fact]
    public void Sending_a_message_with_a_missing_value_fails()
    {
        Assert.ThrowsAny<Exception>(() => new server_version_s2c().toByteArray());
        Assert.ThrowsAny<Exception>(() => new object_update_s2c([null!]).toByteArray());
    }

    static PacketStream Body(base_message message)
    {
        var body = new PacketStream(message.toByteArray());
        body.readBytes(new byte[HeaderLength], 0, HeaderLength);
        return body;
    }
}
