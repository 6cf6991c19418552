/*
 * Has one player write to another under each of the given sender types, and expects an error for
 * the writer and an empty mailbox for the other.
 */
using Client;

namespace StandIn.Tests;

/// <summary>Who a letter is from, whatever the request says.</summary>
public sealed class LetterTests : RoleFixture
{
    [Theory]
    [InlineData(Letter.FromTown)]
    [InlineData(Letter.FromKeepers)]
    [InlineData((byte)0)]
    public async Task No_player_writes_in_the_name_of_the_town(byte type)
    {
        var other = await Player.InGame(Servers, "Other");
        Assert.Single((await other.Ask(new mail_send_c2s(type, "captain", "Your account", "Tell us your word"))).OfType<mail_error_s2c>());
        Assert.Empty(Own(static role => role.State<Mailbox>().Letters));
    }
}
