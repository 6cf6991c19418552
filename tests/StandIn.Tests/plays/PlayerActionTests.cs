namespace StandIn.Tests;

public sealed class PlayerActionTests
{
    [Fact]
    public void No_two_actions_have_the_same_number() =>
        Assert.Empty(Enum.GetNames<PlayerAction>().GroupBy(Enum.Parse<PlayerAction>).Where(static same => same.Count() > 1).SelectMany(static same => same));

    [Fact]
    public void Renamed_actions_are_read_from_old_saved_games()
    {
        var saved = DocumentFormat.Read<AchievementProgress>("""{"Deeds":{"SentOut":1,"Days":3,"RobotsWorn":2}}"""u8.ToArray(), "Honours.json");
        Assert.Equal([new(PlayerAction.SentErrandTeam, 1), new(PlayerAction.LoginDays, 3), new(PlayerAction.RobotsEquipped, 2)], saved.ActionCounts);
    }
}
