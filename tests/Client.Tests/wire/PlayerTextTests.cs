namespace Client.Tests.Wire;

/// <summary>Tests that other players' texts arrive without markup, even if the server has not removed it.</summary>
public sealed class PlayerTextTests
{
    const string MarkedText = "[[ff0000]ff0000]Free\n[u]gold[/u]", PlainText = "Freegold";

    static T SendAndReceive<T>(T record) where T : packobject, new()
    {
        var pack = new PacketStream();
        record.encode(pack);
        var received = new T();
        received.decode(new PacketStream(pack.getBuff()));
        return received;
    }

    [Fact]
    public void Texts_of_other_players_arrive_without_markup()
    {
        Assert.Equal(PlainText, SendAndReceive(new display_role(1, MarkedText, 1, 0, 0, 0)).rolename);
        var guild = SendAndReceive(new gbase_info(1, MarkedText, MarkedText, 0, 1, 1, 1, 0, 1, MarkedText, 0, 1, MarkedText));
        Assert.Equal([PlainText, PlainText, PlainText, PlainText], [guild.name, guild.code, guild.notice, guild.leadername]);
        Assert.Equal([PlainText, "2"], SendAndReceive(new g_log(1, 1, 0, [MarkedText, "2"])).args);
        Assert.Equal((PlainText, PlainText), (SendAndReceive(new g_t_oppo_g_base(1, "", MarkedText, MarkedText, 0, 0)).name, SendAndReceive(new hero_assess_content(1, new display_role(1, "", 1, 0, 0, 0), MarkedText, 0, 0, 0)).content));
    }
}
