using System.Text;

namespace Client.Tests.Wire;

public class PacketStreamTests
{
    static readonly string longText = new('x', 40_000);

    public static TheoryData<string, Action<PacketStream>> WriteCases => new()
    {
        { "FF FF FF FE", pack => pack.write(-2) },
        { "FF FF", pack => pack.write((short)-1) },
        { "00 00 00 00 00 00 00 01", pack => pack.write(1L) },
        { "3F 80 00 00", pack => pack.write(1f) },
        { "BF F0 00 00 00 00 00 00", pack => pack.write(-1d) },
        { "01 00", pack => { pack.write(true); pack.write(false); } },
        { "00 00", pack => pack.write(Array.Empty<int>()) },
        { "00 00", pack => pack.writeUTF("") },
        { "00 05 61 62 E2 82 AC", pack => pack.writeUTF("ab€") },
        { "00 03 01 00 01", pack => pack.write([true, false, true]) },
        { "00 02 00 01 FF FE", pack => pack.write(new short[] { 1, -2 }) },
        { "00 01 00 00 00 00 00 00 00 07", pack => pack.write(new[] { 7L }) },
        { "00 01 FF FF", pack => pack.write(new Pair<short> { first = 1, second = -1 }) },
        { "01 02 03", pack => pack.write(new Ternary<byte> { first = 1, second = 2, third = 3 }) },
        { "00 02 00 00 00 01 00 00 00 02 00 00 00 03 00 00 00 04", pack => pack.write([new Pair<int> { first = 1, second = 2 }, new Pair<int> { first = 3, second = 4 }]) },
        { "02 03", pack => pack.write([1, 2, 3, 4], 1, 2) },
        { "12 34", pack => pack.writebytes_bigendian(BitConverter.GetBytes((short)0x1234)) },

        { "0F A2 00 00 00 00 00 00 04 D2", pack => new kvobject { key = 4002, value = 1234L }.encode(pack) },
        { "13 8A 00 02 61 62", pack => new kvobject { key = 5002, value = "ab" }.encode(pack) },
        { "4E 21 00 01 03 01", pack => new kvobject { key = 20001, value = new[] { new Pair<byte> { first = 3, second = 1 } } }.encode(pack) },
        { "61 A9 00 02 00 01 00 02 00 03 FF FF 00 00 00 00", pack => new kvobject { key = 25001, value = new[] { new Ternary<short> { first = 1, second = 2, third = 3 }, new Ternary<short> { first = -1 } } }.encode(pack) },
        { "", pack => Assert.False(new kvobject { key = 28001, value = 1 }.encode(pack)) },
        { "0B BE", pack => Assert.Throws<InvalidCastException>(() => new kvobject { key = 3006, value = 1L }.encode(pack)) },
        { "00 00 00 00 00 00 00 07 00 00", pack => new o(7, []).encode(pack) },
        { "00 00 00 01 FF FF FF FF", pack => new ik(1, -1).encode(pack) },

        { "00 00 00 00 10", pack => new init_module_c2s().encode(pack) },
        { "00 00 00 02 46 65 53 F1 00 00 08 00 00 00 2F 03", pack => new server_day_change_s2c(1_700_000_000, 8, 47, 3).encode(pack) },
        { "00 00 00 00 0E 00 00 00 00 00 00 00 05 00 01 07 D2 00 1E", pack => new init_role_info_s2c(new o(5, [new kvobject { key = 2002, value = (short)30 }])).encode(pack) },
        { "00 00 00 00 53 00 00", pack => new object_update_s2c([]).encode(pack) },
    };

    [Theory]
    [MemberData(nameof(WriteCases), DisableDiscoveryEnumeration = true)]
    public void Values_are_written_as_the_servers_expect_them(string expected, Action<PacketStream> write)
    {
        var pack = new PacketStream();
        write(pack);
        Assert.Equal(expected, BitConverter.ToString(pack.getBuff()).Replace('-', ' '));
    }

    [Fact]
    public void Length_of_a_long_text_is_kept()
    {
        var pack = new PacketStream();
        pack.writeUTF(longText);
        Assert.Equal([0x9C, 0x40], pack.bytes[..2]);
        Assert.Equal(longText, new PacketStream(pack.bytes).readUTF());
    }

    [Fact]
    public void Size_is_written_over_the_first_two_bytes()
    {
        var pack = new PacketStream();
        pack.write(new byte[16], 0, 16);
        pack.wirteAtHeader(14);
        pack.write((byte)9);
        Assert.Equal([0, 0x0E, 0], pack.bytes[..3]);
        Assert.Equal(9, pack.bytes[16]);
    }

    [Fact]
    public void Truncated_data_fails_for_numbers_and_shortens_texts()
    {
        Assert.Throws<EndOfStreamException>(() => new PacketStream([1, 2, 3]).readInt());
        Assert.Throws<EndOfStreamException>(() => new PacketStream([0, 9, 1, 2, 3]).readInt32List());
        Assert.Equal("ab", new PacketStream([0, 9, (byte)'a', (byte)'b']).readUTF());
        Assert.Throws<DecoderFallbackException>(() => new PacketStream([0, 9, 0xE2, 0x82]).readUTF());
        Assert.True(new PacketStream([2]).readBoolean());
    }

    [Fact]
    public void Closed_stream_cannot_be_used()
    {
        var pack = new PacketStream([1, 2, 3, 4]);
        pack.clear();
        Assert.Throws<ObjectDisposedException>(() => pack.readByte());
        Assert.Throws<ObjectDisposedException>(() => pack.write(1));
        Assert.Throws<ObjectDisposedException>(() => pack.wirteAtHeader(1));
    }

    [Theory]
    [InlineData(0, KvConst.KV_INVALID)]
    [InlineData(1, KvConst.KV_BOOL)]
    [InlineData(1000, KvConst.KV_BOOL)]
    [InlineData(1001, KvConst.KV_INT8)]
    [InlineData(28000, KvConst.KV_TERN64LIST)]
    [InlineData(28001, KvConst.KV_INVALID)]
    public void Value_type_is_determined_by_the_key(uint key, uint kind) => Assert.Equal(kind, new kvobject { key = key }.get_type());

    [Fact]
    public void Attribute_is_decoded_once()
    {
        var pack = new PacketStream([0, 1, 1, 7]);
        var attribute = new kvobject();
        Assert.True(attribute.decode(pack));
        Assert.False(attribute.decode(pack));
        Assert.Equal(7, pack.readByte());
    }
}
