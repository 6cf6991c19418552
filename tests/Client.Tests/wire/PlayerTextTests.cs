namespace Client.Tests.Wire;

/// <summary>Tests that other players' texts arrive without markup, even if the server has not removed it.</summary>
public sealed class PlayerTextTests
{
    const string Bad = "[[ff0000]ff0000]Free\n[u]gold[/u]", Plain = "Freegold";

    static T Sent<T>(T record) where T : packobject, new()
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
        Assert.Equal(Plain, Sent(new display_role(1, Bad, 1, 0, 0, 0)).rolename);
        var guild = Sent(new gbase_info(1, Bad, Bad, 0, 1, 1, 1, 0, 1, Bad, 0, 1, Bad));
        Assert.Equal([Plain, Plain, Plain, Plain], [guild.name, guild.code, guild.notice, guild.leadername]);
        Assert.Equal([Plain, "2"], Sent(new g_log(1, 1, 0, [Bad, "2"])).args);
        Assert.Equal((Plain, Plain), (Sent(new g_t_oppo_g_base(1, "", Bad, Bad, 0, 0)).name, Sent(new hero_assess_content(1, new display_role(1, "", 1, 0, 0, 0), Bad, 0, 0, 0)).content));
    }
}
