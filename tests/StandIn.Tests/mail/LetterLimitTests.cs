namespace StandIn.Tests;

public sealed class LetterLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    [Fact]
    public Task Eleventh_letter_of_a_day_is_not_sent() => AssertRefusedAtLimit(Refusal.DailyLimitReached, static (role, isEleventh) =>
    {
        role.Today<Mail.LettersWritten>().Count = isEleventh ? 10 : 9;
        return new mail_send_c2s(Letter.ToPlayer, "Other", "Soup", "At eight?");
    });

    [Fact]
    public Task Only_officers_write_to_the_whole_guild() => AssertRefusedAtLimit(Refusal.Failed, (role, isNew) =>
    {
        var guild = Other(role).Guild ?? Guild.Create(role.Game, Other(role).Id, "Testers", "TST", 0, GuildJoinRules.Open, 1);
        guild.Enter(role.Id, (byte)(isNew ? 0 : 2));
        return new mail_send_c2s(Letter.ToGuild, "", "Soup", "At eight.");
    });
}
